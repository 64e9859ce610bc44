import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ContractDataAdapterServicePrivateService } from '../customer/contract-data-adapter.service';
import { NewPartnerName, PartnerName, PartnerRole } from '../customer/partner.model';

/** Names of the persons on a contract, as the insurer holds them and as the app shows them. */
@Injectable({ providedIn: 'root' })
export class PartnerHandlerService {
  static readonly COMPONENT_NAME = 'PartnerHandlerService';

  private readonly contractData = inject(ContractDataAdapterServicePrivateService);

  /** The policy holder needs no person number when asked for as "VN". */
  getName(contractId: string, role: PartnerRole, personNumber?: string): Promise<PartnerName> {
    return firstValueFrom(this.contractData.getNamesForContractForTennant(contractId, role, personNumber));
  }

  /** "Dr. Anna von Berg" */
  createNameString({ doktortitel, vorname, adelstitel, nachname }: Partial<NewPartnerName>): string {
    return joinPresent(doktortitel, vorname, adelstitel, nachname);
  }

  /** "Anna Berg": without any title. */
  createContractNameString({ vorname, nachname }: Partial<NewPartnerName>): string {
    return joinPresent(vorname, nachname);
  }
}

function joinPresent(...parts: (string | undefined)[]): string {
  return parts.filter(Boolean).join(' ');
}
