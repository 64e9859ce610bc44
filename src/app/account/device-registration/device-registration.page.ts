import { Directive, inject } from '@angular/core';
import { ViewWillEnter } from '@ionic/angular';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { HidePageValidationMessage, ShowMessageAsPageValidation } from '../../core/messages/message.actions';
import { REGISTER_DEVICE_ROUTE_URL } from '../../core/navigation/route-paths';
import { StartHideKeyboard } from '../../core/session-state/session.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { DeviceRegistrationHandlerService, isRefusalOfAccountData } from './device-registration-handler.service';

/** What the pages of the device registration have in common. */
@Directive()
export abstract class DeviceRegistrationPage implements ViewWillEnter {
  protected readonly store = inject(Store);
  protected readonly webtrekk = inject(WebtrekkService);
  protected readonly routingHandler = inject(RoutingHandlerService);
  protected readonly deviceRegistration = inject(DeviceRegistrationHandlerService);

  protected actionInProgress = false;

  /** Its name in the analytics. */
  protected abstract readonly pageName: string;

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(this.pageName);
  }

  /** The page's main action. A second tap starts nothing while it runs. */
  protected async runAction(name: string, action: () => Promise<void>): Promise<void> {
    if (this.actionInProgress) {
      return;
    }
    this.actionInProgress = true;
    try {
      this.store.dispatch([new StartHideKeyboard(), new HidePageValidationMessage()]);
      this.webtrekk.trackAction(`${this.pageName}.${name}`);
      await action();
    } finally {
      this.actionInProgress = false;
    }
  }

  protected showFailure(failure: unknown): void {
    this.store.dispatch(new ShowMessageAsPageValidation(failure, true));
  }

  /** The next page shows the message: this one would take it along when it goes. */
  protected async leaveWithFailure(route: string, failure: unknown): Promise<void> {
    await this.routingHandler.navigate([route], { replaceUrl: true });
    this.showFailure(failure);
  }

  /** For the pages behind the account data, which can only be corrected where they were entered. */
  protected async showFailureOfCode(failure: unknown): Promise<void> {
    if (isRefusalOfAccountData(failure)) {
      await this.leaveWithFailure(REGISTER_DEVICE_ROUTE_URL, failure);
    } else {
      this.showFailure(failure);
    }
  }
}
