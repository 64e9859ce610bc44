import { Injectable } from '@angular/core';
import { CHANGE_ADDRESS_ROUTE_URL, CHANGE_PARTNER_NAME_ROUTE_URL, STARTUP_ERROR_ROUTE_URL } from '../../../core/navigation/route-paths';
import { SessionState } from '../../../core/session-state/session.state';
import { Access, ActivatedAccountPageGuard, CONTRACT_ACCESS } from './activated-account-page.guard';

/** What is to be changed; each navigation to the page says it. */
const PROCESSES = {
  changeAddress: { feature: 'changeAddress', page: CHANGE_ADDRESS_ROUTE_URL },
  changePartnerName: { feature: 'changeName', page: CHANGE_PARTNER_NAME_ROUTE_URL },
} as const;

/** Skips the choice of a person when the user is the only one insured. */
@Injectable({ providedIn: 'root' })
export class ChangePartnerSelectionPageGuard extends ActivatedAccountPageGuard {
  static readonly COMPONENT_NAME = 'ChangePartnerSelectionPageGuard';

  protected get access(): Access {
    return { ...CONTRACT_ACCESS, feature: this.getProcess()?.feature };
  }

  protected override decide(): boolean {
    const isOffline = this.store.selectSnapshot(SessionState.networkIsNotAvailableError);
    return isOffline ? this.leadTo(STARTUP_ERROR_ROUTE_URL, { noNetworkAvailable: true }) : super.decide();
  }

  protected override decideForActivatedAccount(): boolean {
    if (!this.hasActiveContracts()) {
      return false;
    }
    if (this.store.selectSnapshot(SessionState.isBrowser) && this.getProcess() === PROCESSES.changeAddress) {
      this.contracts.clearCachedAddresses(); // phones learn of a change that has been carried out
    }
    if (this.routingHandler.isSelectionNecessary()) {
      return true;
    }
    this.selectOnlyPerson();
    return this.leadOnTo((this.getProcess() ?? PROCESSES.changePartnerName).page);
  }

  private getProcess() {
    const selectedProcess = this.routingHandler.getRoutingExtrasState<{ selectedProcess?: keyof typeof PROCESSES }>()?.selectedProcess;
    return selectedProcess && PROCESSES[selectedProcess];
  }
}
