import { Directive, inject } from '@angular/core';
import { ViewWillEnter } from '@ionic/angular';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { HidePageValidationMessage, ShowMessageAsPageValidation } from '../../core/messages/message.actions';
import { StartHideKeyboard } from '../../core/session-state/session.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';

/** What the pages of the device registration and of the login to the web mailbox have in common. */
@Directive()
export abstract class AccountPage implements ViewWillEnter {
  protected readonly store = inject(Store);
  protected readonly webtrekk = inject(WebtrekkService);
  protected readonly routingHandler = inject(RoutingHandlerService);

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
}
