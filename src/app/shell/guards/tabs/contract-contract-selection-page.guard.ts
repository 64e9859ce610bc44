import { Injectable, inject } from '@angular/core';
import { HealthContract, ReducedPerson } from '../../../backend/contracts/contracts.model';
import { ErrorMessageMapperService } from '../../../core/errors/error-message-mapper.service';
import { MAIN_CONTRACT_ROUTE_URL } from '../../../core/navigation/route-paths';
import { SetSelectedHealthContractNumber, SetSelectedInsuredPartyIndex } from '../../../core/user-state/user.actions';
import { UserState } from '../../../core/user-state/user.state';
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
    const person = this.store.selectSnapshot(UserState.selectedReducedPerson);
    const [contract, ...others] = this.contracts.getContractsOfSelectedInsuredPerson() ?? [];
    if (!person || !contract) {
      return this.alert(this.errorMessages.getErrorMessageFor('noActiveContract'));
    }
    if (others.length > 0) {
      return true;
    }
    this.selectContract(contract, person);
    return this.leadOnTo(MAIN_CONTRACT_ROUTE_URL);
  }

  private selectContract({ contractNumber, insuredParties = [] }: HealthContract, person: ReducedPerson): void {
    const index = insuredParties.findLastIndex(party => this.contracts.isSameParty(contractNumber, party, person));
    this.store.dispatch([new SetSelectedHealthContractNumber(contractNumber), new SetSelectedInsuredPartyIndex(index)]);
  }
}
