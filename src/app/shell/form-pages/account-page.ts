import { Directive, inject, signal, viewChildren } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { gatewayCode, hasGatewayCode } from '../../backend/gateway/idm-adapter.service';
import { keepFocus } from '../../core/common/focus';
import { sleep } from '../../core/common/helpers';
import { ErrorKey } from '../../core/errors/error-keys';
import { HeltravaFormHelperService } from '../../core/forms/heltrava-form-helper.service';
import { HidePageValidationMessage, ShowMessageAsPageValidation } from '../../core/messages/message.actions';
import { CONSENT_APP_UPDATE_ROUTE_URL } from '../../core/navigation/route-paths';
import { LoadingService } from '../../core/overlay/loading.service';
import { InputItemComponent } from '../../ui/fields/input-item.component';
import { FormPage } from './form-page';
import { StepFailureService } from './step-failure.service';

/**
 * Longer than the calls of any step may take. So a page stays covered until it knows the answer, or that there is none,
 * and nobody changes the entries with which it goes on.
 */
export const LONGEST_STEP = 100_000;

const TIME_UNTIL_PAGE_HAS_GONE = 500;

interface Sending<Answer> {
  /** Not everything needs to be sent any more when the signal says that the user has left the page. */
  send: (signal: AbortSignal) => Promise<Answer>;
  /** Leads on, or tells why it does not. */
  take: (answer: Answer, signal: AbortSignal) => unknown;
  /** Without it the page locks its form itself. */
  withOverlay?: boolean;
}

/** What the account's pages with a form have in common. */
@Directive()
export abstract class AccountPage extends FormPage {
  /**
   * For the pages that sign somebody in. They stay covered also when they are left, as an accepted login leads on in any
   * case. `loadAndShow` is not for them: it drops the outcome when somebody signs in. All others use `sendEntries`.
   */
  protected readonly loading = inject(LoadingService);
  private readonly stepFailure = inject(StepFailureService);
  private readonly formHelper = inject(HeltravaFormHelperService);
  private readonly fields = viewChildren(InputItemComponent);

  /** For the fields and the button of a form that no overlay covers while it is sent. */
  protected readonly isSending = signal(false);

  /** The page's main action, which counts as soon as it runs. */
  protected async runAction(name: string, action: () => Promise<void>): Promise<void> {
    await this.runOnce(async () => {
      this.webtrekk.trackAction(`${this.pageName}.${name}`);
      await action();
    });
  }

  /** Whoever has left the page meanwhile is neither led anywhere nor told of a failure. */
  protected async sendEntries<Answer>({ send, take, withOverlay = true }: Sending<Answer>): Promise<void> {
    const signal = this.startStep();
    const endOverlay = withOverlay ? this.loadingStep.showOverlay(signal, LONGEST_STEP) : async () => {};
    try {
      const answer = await send(signal);
      await endOverlay(true);
      if (!signal.aborted) {
        await take(answer, signal);
      }
    } catch (error) {
      await endOverlay();
      if (!signal.aborted) {
        await this.showFailure(error);
      }
    }
  }

  /** What is typed while a form is on its way would seem to count, but does not. */
  protected async lockForm(send: () => Promise<void>): Promise<void> {
    await keepFocus(async () => {
      this.isSending.set(true);
      await send().finally(() => this.isSending.set(false));
    });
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

  /**
   * For the second of two fields that must be equal, as soon as the first has been left. Its text may be older than the
   * page, and nobody would be told why the form cannot be sent.
   */
  protected checkRepeated(field: InputItemComponent): void {
    const control = field.control();
    if (control?.value) {
      control.markAsTouched();
    }
    field.handleError();
  }

  private findMissingCredentials(form: AbstractControl): ErrorKey {
    const isMissing = (field: string) => !form.get(field)?.valid;
    if (isMissing('eMail') && isMissing('password')) {
      return 'MissingCredentials';
    }
    return isMissing('eMail') ? 'MissingEMail' : 'MissingPassword';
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
