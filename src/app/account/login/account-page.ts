import { Directive, inject } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { ViewWillEnter } from '@ionic/angular';
import { UpdateFormValue } from '@ngxs/form-plugin';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { HidePageValidationMessage, ShowMessageAsPageValidation } from '../../core/messages/message.actions';
import { LoadingService } from '../../core/overlay/loading.service';
import { StartHideKeyboard } from '../../core/session-state/session.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';

/** What the login pages and those of the device registration have in common. */
@Directive()
export abstract class AccountPage implements ViewWillEnter {
  protected readonly store = inject(Store);
  protected readonly webtrekk = inject(WebtrekkService);
  protected readonly routingHandler = inject(RoutingHandlerService);
  protected readonly loading = inject(LoadingService);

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

  /** To be called before a form is sent: the store follows it only when the user pauses. */
  protected storeForm(path: string, form: AbstractControl): void {
    this.store.dispatch(new UpdateFormValue({ path, value: form.getRawValue() }));
  }

  /** Below the overlay nobody would hear the message, and a field that gets the focus back could take it away. */
  protected async showFailure(failure: unknown): Promise<void> {
    if (this.loading.isShown()) {
      await this.loading.dismissLoading(true);
    }
    this.store.dispatch(new ShowMessageAsPageValidation(failure, true));
  }
}
