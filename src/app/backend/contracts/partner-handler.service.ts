import { Injectable, inject } from '@angular/core';
import { ContractDataAdapterServicePrivateService } from '../customer/contract-data-adapter.service';
import { AddressCheckResult, NewPartnerName, PartnerName, PartnerRole } from '../customer/partner.model';
import { DataOwnerService, Visit } from '../../core/data-owner/data-owner.service';
import { answerInTime } from '../frame/answer-in-time';
import { LONGEST_CHANGE } from '../frame/with-time-limit';
import { PartnerAddress } from './contracts.model';

/** A person on a contract as the insurer's partner data know him or her. */
export interface PartnerKey {
  contractId: string;
  role: PartnerRole;
  /** The policy holder ("VN") needs none. */
  personNumber?: string;
}

export function createPartnerKey(contractId: string, personNumber: number): PartnerKey {
  return personNumber === 0 ? { contractId, role: 'VN' } : { contractId, role: 'VPE', personNumber: String(personNumber) };
}

/**
 * Names and addresses of the persons on a contract, as the insurer holds them and as the app shows them. A change is a
 * request: it holds once the insurer has carried it out. Every failure goes to the caller.
 */
@Injectable({ providedIn: 'root' })
export class PartnerHandlerService {
  static readonly COMPONENT_NAME = 'PartnerHandlerService';

  private readonly contractData = inject(ContractDataAdapterServicePrivateService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly addressesOnTheirWay = new Map<string, { visit: Visit; address: Promise<PartnerAddress> }>();

  getName({ contractId, role, personNumber }: PartnerKey): Promise<PartnerName> {
    return answerInTime(this.contractData.getNamesForContractForTennant(contractId, role, personNumber));
  }

  /** Several pages may wait for the same one. */
  getAddress({ contractId, role, personNumber }: PartnerKey): Promise<PartnerAddress> {
    const id = [contractId, role, personNumber].join('/');
    const onItsWay = this.addressesOnTheirWay.get(id);
    if (onItsWay?.visit.isCurrent()) {
      return onItsWay.address;
    }
    const answer = answerInTime(this.contractData.getAddressForContractForTennant(contractId, role, personNumber));
    const address = answer.finally(() => this.addressesOnTheirWay.delete(id));
    this.addressesOnTheirWay.set(id, { visit: this.dataOwner.startVisit(), address });
    return address;
  }

  /** Nothing when the insurer has no remark on the address. */
  checkAddress(address: PartnerAddress): Promise<AddressCheckResult | undefined> {
    return answerInTime(this.contractData.checkAddressForTennant(address));
  }

  /** `name` is that of the person who moves, as the app shows it. */
  async changeAddress(address: PartnerAddress, { contractId, role, personNumber }: PartnerKey, name: string): Promise<void> {
    const call = this.contractData.changeAddressForContractForTennant(address, role, contractId, personNumber, name);
    await answerInTime(call, LONGEST_CHANGE);
  }

  async changeName(newName: NewPartnerName, { contractId, role, personNumber }: PartnerKey): Promise<void> {
    const call = this.contractData.changeNamesForContractForTennant(newName, role, contractId, personNumber);
    await answerInTime(call, LONGEST_CHANGE);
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
