import { Directive, inject, signal, viewChildren } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { UpdateFormValue } from '@ngxs/form-plugin';
import { Store } from '@ngxs/store';
import { gatewayCode, hasGatewayCode } from '../../backend/gateway/idm-adapter.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { focusedElement, returnFocusWhenEnabled } from '../../core/common/focus';
import { sleep } from '../../core/common/helpers';
import { ErrorKey } from '../../core/errors/error-keys';
import { HeltravaFormHelperService } from '../../core/forms/heltrava-form-helper.service';
import { HidePageValidationMessage, ShowMessageAsPageValidation } from '../../core/messages/message.actions';
import { CONSENT_APP_UPDATE_ROUTE_URL } from '../../core/navigation/route-paths';
import { LoadingService } from '../../core/overlay/loading.service';
import { StartHideKeyboard } from '../../core/session-state/session.actions';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { InputItemComponent } from '../../ui/fields/input-item.component';
import { StepFailureService } from './step-failure.service';

/**
 * Longer than the calls of any step may take. So a page stays covered until it knows the answer, or that there is none,
 * and nobody changes the entries with which it goes on.
 */
export const LONGEST_STEP = 100_000;

const TIME_UNTIL_PAGE_HAS_GONE = 500;

/** What the account's pages with a form have in common. */
@Directive()
export abstract class AccountPage implements ViewWillEnter {
  protected readonly store = inject(Store);
  protected readonly webtrekk = inject(WebtrekkService);
  protected readonly routingHandler = inject(RoutingHandlerService);
  protected readonly loading = inject(LoadingService);
  private readonly stepFailure = inject(StepFailureService);
  private readonly formHelper = inject(HeltravaFormHelperService);
  private readonly fields = viewChildren(InputItemComponent);

  protected actionInProgress = false;
  /** For the fields and the button of a form that no overlay covers while it is sent. */
  protected readonly isSending = signal(false);

  /** Its name in the analytics. */
  protected abstract readonly pageName: string;

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(this.pageName);
  }

  /** The page's main action, which counts as soon as it runs. */
  protected async runAction(name: string, action: () => Promise<void>): Promise<void> {
    await this.runOnce(async () => {
      this.webtrekk.trackAction(`${this.pageName}.${name}`);
      await action();
    });
  }

  /** A second tap starts nothing while it runs. */
  protected async runOnce(action: () => Promise<void>): Promise<void> {
    if (this.actionInProgress) {
      return;
    }
    this.actionInProgress = true;
    try {
      this.store.dispatch([new StartHideKeyboard(), new HidePageValidationMessage()]);
      await action();
    } finally {
      this.actionInProgress = false;
    }
  }

  /** What is typed while a form is on its way would seem to count, but does not. */
  protected async lockForm(send: () => Promise<void>): Promise<void> {
    const focused = focusedElement();
    this.isSending.set(true);
    try {
      await send();
    } finally {
      this.isSending.set(false);
      void returnFocusWhenEnabled(focused);
    }
  }

  /** Asked before a form is sent. Each field tells what is wrong with it; those on a photograph leave that to the page. */
  protected isComplete(form: AbstractControl): boolean {
    const isComplete = this.formHelper.checkValidityOfForm(form);
    if (!isComplete && this.fields().length > 0) {
      this.fields().forEach(field => field.handleError());
    } else if (!isComplete) {
      this.store.dispatch(new ShowMessageAsPageValidation(this.findMissingCredentials(form), true));
    }
    return isComplete;
  }

  private findMissingCredentials(form: AbstractControl): ErrorKey {
    const isMissing = (field: string) => !form.get(field)?.valid;
    if (isMissing('eMail') && isMissing('password')) {
      return 'MissingCredentials';
    }
    return isMissing('eMail') ? 'MissingEMail' : 'MissingPassword';
  }

  /** To be called before a form is sent: the store follows it only when the user pauses. */
  protected storeForm(path: string, form: AbstractControl): void {
    this.store.dispatch(new UpdateFormValue({ path, value: form.getRawValue() }));
  }

  /**
   * A login that is refused for changed terms of use is repeated by the page that asks for the consent. Says whether it
   * was refused for them.
   */
  protected async leaveForConsent(refusal: unknown, route = CONSENT_APP_UPDATE_ROUTE_URL): Promise<boolean> {
    const isRefusedForTerms = hasGatewayCode(refusal, gatewayCode.termsNotAccepted);
    if (isRefusedForTerms) {
      await this.loading.dismissLoading();
      await this.routingHandler.navigate([route], { replaceUrl: true });
    }
    return isRefusedForTerms;
  }

  /** The next page says why it has opened. Before the present one has gone, that would take the message along. */
  protected async leaveWithHint(route: string, hint: ErrorKey): Promise<void> {
    await this.routingHandler.navigate([route], { replaceUrl: true });
    await sleep(TIME_UNTIL_PAGE_HAS_GONE);
    if ((await this.routingHandler.getCurrentRoute()) === route) {
      this.store.dispatch([new HidePageValidationMessage(), new ShowMessageAsPageValidation(hint)]);
    }
  }

  protected showFailure(failure: unknown): Promise<void> {
    return this.stepFailure.show(failure);
  }
}
