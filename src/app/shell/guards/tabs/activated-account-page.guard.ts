import { inject } from '@angular/core';
import { HealthContractHandlerService } from '../../../backend/contracts/health-contract-handler.service';
import { FeatureName } from '../../../core/config/feature-toggles';
import { ShowMessageAsToast } from '../../../core/messages/message.actions';
import { CONTRACT_ROUTE_URL, WRONG_AUTH_LEVEL_ROUTE_URL } from '../../../core/navigation/route-paths';
import { LoadContracts } from '../../../core/session-state/session.actions';
import { TEXTS } from '../../../core/texts/text-table';
import { SetSelectedReducedPerson } from '../../../core/user-state/user.actions';
import { UserState } from '../../../core/user-state/user.state';
import { SignedInPageGuard } from './signed-in-page.guard';

export interface Access {
  /** Without it the page stays closed. Nothing when the navigation does not say what the page is wanted for. */
  feature: FeatureName | undefined;
  /** Where the way leads while the feature is off. */
  withoutFeature: string;
  /** What an account sees that is not activated yet. Without one the asked page is that hint itself. */
  hintPage?: string;
}

export const CONTRACT_ACCESS: Access = {
  feature: 'contractEnabled',
  withoutFeature: CONTRACT_ROUTE_URL,
  hintPage: WRONG_AUTH_LEVEL_ROUTE_URL,
};

/** For pages that show contracts, and for the hints that stand in their place until the account is activated. */
export abstract class ActivatedAccountPageGuard extends SignedInPageGuard {
  protected readonly contracts = inject(HealthContractHandlerService);

  protected abstract readonly access: Access;

  protected abstract decideForActivatedAccount(): boolean;

  protected override decide(): boolean {
    const { feature, withoutFeature, hintPage } = this.access;
    if (feature && this.featureToggles.featureDisabled(feature)) {
      return this.leadTo(withoutFeature);
    }
    if (this.store.selectSnapshot(UserState.authLevel2)) {
      return this.decideForActivatedAccount();
    }
    return hintPage ? this.leadOnTo(hintPage) : true;
  }

  /** Otherwise tells the user why there is nothing to show. */
  protected hasContractData(): boolean {
    if (this.store.selectSnapshot(UserState.selectedHealthContractData) && this.contracts.getAllInsuredPersons()) {
      return true;
    }
    if (this.store.selectSnapshot(UserState.allContractsExpired)) {
      return this.alert(TEXTS.contract.allContractsExpiredLonger);
    }
    // They may be missing because the last attempt to read them has failed: the next one begins at once.
    this.store.dispatch(new LoadContracts());
    return this.alert(TEXTS.contract.notLoadedYet);
  }

  /** Otherwise tells the user why there is nothing to choose. */
  protected hasActiveContracts(): boolean {
    if (!this.hasContractData()) {
      return false;
    }
    const numberOfContracts = this.store.selectSnapshot(UserState.numberOfHealthContractsData);
    return numberOfContracts > 0 || this.alert(TEXTS.contract.allContractsExpired);
  }

  protected alert(text: string): false {
    this.store.dispatch(new ShowMessageAsToast(text, 'Alert'));
    return false;
  }

  /** True when there is nobody to choose between; the only person is selected then. */
  protected selectOnlyPerson(): boolean {
    const [person, ...others] = this.contracts.getAllInsuredPersons()?.keys() ?? [];
    if (others.length > 0) {
      return false;
    }
    if (person) {
      this.store.dispatch(new SetSelectedReducedPerson(person));
    }
    return true;
  }
}
