/*
 * Decides by the number of contracts of the selected person: none gives an alert, one is selected
 * and skipped over, several open the page.
 */
import { Injectable, inject } from '@angular/core';
import { ErrorMessageMapperService } from '../../../core/errors/error-message-mapper.service';
import { MAIN_CONTRACT_ROUTE_URL } from '../../../core/navigation/route-paths';
import { ActivatedAccountPageGuard, CONTRACT_ACCESS } from './activated-account-page.guard';

/** Skips the choice of a contract when the selected person has only one. */
@Injectable({ providedIn: 'root' })
export class ContractContractSelectionPageGuard extends ActivatedAccountPageGuard {
  static readonly COMPONENT_NAME = 'ContractContractSelectionPageGuard';

  private readonly errorMessages = inject(ErrorMessageMapperService);

  protected readonly access = CONTRACT_ACCESS;

  protected override decideForActivatedAccount(): boolean {
    if (!this.hasActiveContracts()) {
      return false;
    }
    // An undefined list is treated like an empty one and ends in the alert below.
    const [contract, ...others] = this.contracts.getContractsOfSelectedInsuredPerson() ?? [];
    if (!contract) {
      return this.alert(this.errorMessages.getErrorMessageFor('noActiveContract'));
    }
    if (others.length > 0) {
      return true;
    }
    // The selection comes before the redirect, so that the main contract page finds its contract
    // already chosen.
    this.contracts.selectContract(contract);
    return this.leadOnTo(MAIN_CONTRACT_ROUTE_URL);
  }
}
