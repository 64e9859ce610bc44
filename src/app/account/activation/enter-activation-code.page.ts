/*
 * Activates an account with the code from a letter, or orders another letter. Both run as a step
 * under the loading overlay: the step talks to the services and returns an Outcome, a function
 * that shows the result once the overlay has gone. As the user may leave or sign out meanwhile,
 * outcomes ask isLeft whether to speak on the page or by toast, and a Visit taken at the start
 * tells whether the same user is still signed in. What must survive from one step to the next is
 * kept in isActivated and newCodeRequested.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { LoginHandlerService } from '../../backend/account/login-handler.service';
import { gatewayCode, hasGatewayCode } from '../../backend/gateway/idm-adapter.service';
import { nextPaint, prefersReducedMotion } from '../../core/common/helpers';
import { DataOwnerService, Visit } from '../../core/data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { isIncomplete } from '../../core/forms/is-incomplete';
import { ValidationService } from '../../core/forms/validation.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { hasLeftPage } from '../../core/navigation/page-steps';
import { StepOptions } from '../../core/overlay/loading-step.service';
import { SUPPORT_CONTACT_ROUTE_URL } from '../../core/navigation/route-paths';
import { SetSelectedSupportTopic } from '../../core/session-state/session.actions';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { NoLineLinkButtonComponent } from '../../ui/buttons/no-line-link-button.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { InputItemComponent } from '../../ui/fields/input-item.component';
import { ClosableHeaderComponent } from '../../ui/headers/closable-header.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { AccountPage, LONGEST_STEP } from '../../shell/form-pages/account-page';
import { ClearForm } from './account-activation.actions';
import { ActivationCodeNavigationState } from './activation-code-navigation-state.model';
import { ActivationLetterService } from './activation-letter.service';
import { AfterActivationHandlerService } from './after-activation-handler.service';

/**
 * In milliseconds, as is the duration below.
 */
const LONGEST_ORDER = 60_000;
const SCROLL_DURATION = 500;

/** The insurer has sent a new code by itself. */
const VOID_CODE: readonly string[] = [gatewayCode.wrongActivationCodeTooOften, gatewayCode.activationCodeExpired];
/**
 * These are told at the field and order nothing, so the user can correct the code and try again.
 */
const WRONG_CODE: readonly string[] = [gatewayCode.wrongActivationCode, gatewayCode.wrongActivationCodeWithOneTryLeft];

/** What the toasts about its order tell of. */
const LETTER = TEXTS.enterActivationCode.requestActivationCode;

/** What is shown once the overlay has gone, below which nobody would hear it. */
type Outcome = () => unknown;

/** Takes the code from the letter, which opens the areas with personal data, or orders a new one. */
@Component({
  selector: 'app-enter-activation-code',
  imports: [
    ClosableHeaderComponent,
    IconComponent,
    InputItemComponent,
    IonContent,
    NewPagetitleComponent,
    NewTextComponent,
    NgxsFormDirective,
    NoLineLinkButtonComponent,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    TenantPictureComponent,
  ],
  templateUrl: './enter-activation-code.page.html',
  styleUrl: '../../ui/layout/form-page.css',
  styles: `
    app-new-text,
    app-no-line-link-button {
      display: block;
      max-width: var(--app-width-input); /* as wide as the field */
      margin-inline: auto;
    }
    app-no-line-link-button {
      margin-top: var(--app-space-16);
    }
    [role='status'] {
      padding-inline: var(--app-space-16);
    }
    /* Below the toast that tells of the success */
    .done {
      display: grid;
      justify-items: center;
      padding-block: 120px var(--app-space-32);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EnterActivationCodePage extends AccountPage {
  /**
   * Also the first part of the names under which actions are tracked, as in
   * EnterActivationCodePage.Abort.
   */
  protected override readonly pageName = 'EnterActivationCodePage';

  private readonly account = inject(AccountHandlerService);
  private readonly loginHandler = inject(LoginHandlerService);
  private readonly letter = inject(ActivationLetterService);
  private readonly afterActivation = inject(AfterActivationHandlerService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly toaster = inject(ToasterService);
  private readonly errorMessageMapper = inject(ErrorMessageMapperService);

  protected readonly texts = TEXTS.enterActivationCode;
  /**
   * Read while the page is created. Without any wishes it is {}, with which leadOn returns to the
   * tab page.
   */
  private readonly wanted = this.routingHandler.getRoutingExtrasState<ActivationCodeNavigationState>() ?? {};
  /**
   * Being nonNullable, the control goes back to '' on reset and not to null. Angular runs the
   * async validator only when the required one has passed, so an empty field does not reach it.
   */
  protected readonly form = new FormGroup({
    activationCode: new FormControl('', {
      nonNullable: true,
      validators: Validators.required,
      asyncValidators: inject(ValidationService).validateActivationCode,
    }),
  });
  protected readonly isIncomplete = isIncomplete(this.form);
  /**
   * Both queries throw when read before the view exists, so they are for handlers and outcomes,
   * not for the constructor.
   */
  private readonly content = viewChild.required(IonContent);
  private readonly codeField = viewChild.required(InputItemComponent);

  /**
   * Set with the success and not taken back.
   */
  protected readonly dataWasSent = signal(false);
  /**
   * Blocks submitData while it is true. awaitLetter sets it, and referToLetter takes it back when
   * the earlier letter turns out to count.
   */
  protected readonly newCodeRequested = signal(false);
  /** From then on only the login may be missing that opens the areas, and is all that is tried again. */
  private isActivated = false;
  /** The latest of the page. */
  private step!: AbortSignal;

  constructor() {
    super();
    // The store keeps the form's model beyond the life of the page, and with it the code that was
    // typed.
    inject(DestroyRef).onDestroy(() => this.store.dispatch(new ClearForm()));
  }

  protected async submitData(): Promise<void> {
    // The Enter key sends the form, too.
    if (this.newCodeRequested() || !this.isComplete(this.form)) {
      return;
    }
    // Read once, so the code named as sent is the one that is activated, whatever happens to the
    // field meanwhile.
    const code = this.form.controls.activationCode.value;
    await this.runAction('Submit', () => this.runStep({ sent: code, longestTime: LONGEST_STEP }, () => this.activate(code)));
  }

  protected async onRequestNewActivationCode(): Promise<void> {
    // The visit starts inside the step and thus with the order itself. Passing false marks it as
    // the user's own wish, which decides what a letter already on its way leads to.
    await this.runAction('RequestNewActivationCode', () =>
      this.runStep({ sent: LETTER, about: LETTER, longestTime: LONGEST_ORDER }, () =>
        this.requestNewActivationCode(false, this.dataOwner.startVisit()),
      ),
    );
  }

  protected async onCloseButtonClickedEvent(): Promise<void> {
    this.webtrekk.trackAction(`${this.pageName}.Abort`);
    await this.routingHandler.navigateBackToTabPage();
  }

  /** Whoever leaves the page meanwhile is told on the next one what has become of it, also when another code is entered. */
  private async runStep(options: StepOptions, takeStep: () => Promise<Outcome>): Promise<void> {
    // Kept in the field as well, since outcomes and late callbacks use it to find out whether the
    // page was left.
    const signal = this.startStep();
    this.step = signal;
    // The third argument receives the Outcome and runs it. A step should therefore return what it
    // wants to show instead of showing it while it runs.
    await this.loadingStep.loadAndShow('', takeStep, show => show(), { ...options, signal, tellsAnyway: this.texts.title });
  }

  private async activate(code: string): Promise<Outcome> {
    // Taken before the request, so that a sign-out during it is noticed afterwards.
    const visit = this.dataOwner.startVisit();
    try {
      // After a failed login the user submits again, and the accepted code is not sent a second
      // time.
      if (!this.isActivated) {
        await this.account.enterActivationCode(code);
        // Set before the login is tried. If that fails, the next submit finds it and goes straight
        // on to the login.
        this.isActivated = true;
      }
      return await this.openAllAreas(visit);
    } catch (refusal) {
      return this.explain(refusal, visit);
    }
  }

  /** Who has signed out meanwhile must not be signed in again. The next login opens the areas, too. */
  private async openAllAreas(visit: Visit): Promise<Outcome> {
    // Skipped, too, when the areas are open already. In both cases the outcome is still the
    // success, as the code was accepted.
    if (visit.isCurrent() && !this.store.selectSnapshot(UserState.authLevel2)) {
      await this.loginHandler.autoReloginUser();
    }
    return () => {
      this.dataWasSent.set(true);
      this.store.dispatch(new ShowMessageAsToast(this.texts.activationSuccessToast, 'SuccessPermanent'));
      if (!this.isLeft()) {
        // Not awaited, as leading on may wait for the contracts. The signal of the step ends that
        // wait when the page is left.
        void this.afterActivation.leadOn(this.wanted, this.step);
      }
    };
  }

  /**
   * Sorts refusals by what the user can do: correct the code, wait for a new letter, or read what
   * went wrong. It also receives a failed login, whose code may ask for a consent.
   */
  private async explain(refusal: unknown, visit: Visit): Promise<Outcome> {
    const isOneOf = (codes: readonly string[]) => codes.some(code => hasGatewayCode(refusal, code));
    if (isOneOf(WRONG_CODE)) {
      return () => this.tell(refusal, () => this.codeField().setError(this.errorMessageMapper.getErrorMessageFor(refusal)));
    }
    if (isOneOf(VOID_CODE)) {
      // The order is made here, still within the step, and only its display is put off. Nothing is
      // ordered for somebody who has signed out.
      const showOrder = visit.isCurrent() ? await this.requestNewActivationCode(true, visit) : () => {};
      return () =>
        this.tell(refusal, async () => {
          // The reason comes first, then the news of the letter that replaces the code.
          await this.showFailure(refusal);
          await showOrder();
        });
    }
    // When leaveForConsent leads away, as for 107, it yields true and no failure is shown.
    // Otherwise the failure appears on this page.
    return () => this.tell(refusal, async () => (await this.leaveForConsent(refusal)) || this.showFailure(refusal), this.texts.title);
  }

  /** A text that does not say what has failed needs a title on another page. */
  private tell(refusal: unknown, showHere: () => unknown, title?: string): unknown {
    // On a left page the refusal goes through loadingStep, and showHere does not run, as it would
    // act on fields that nobody sees.
    return this.isLeft() ? this.loadingStep.showError(refusal, '', this.step, title) : showHere();
  }

  /** With `requestAgain` for a code that has become void. */
  private async requestNewActivationCode(requestAgain: boolean, visit: Visit): Promise<Outcome> {
    try {
      // The request yields false when the account is activated already, which is then remembered.
      // With isActivated already true, ||= does not even send the request, and the login follows
      // at once.
      this.isActivated ||= !(await this.letter.request(requestAgain, isNewLetter => this.tellOfLateOrder(requestAgain, isNewLetter)));
      return this.isActivated ? await this.openAllAreas(visit) : () => this.awaitLetter(requestAgain);
    } catch (error) {
      // 823 means that a letter is under way. For a void code that is as good as a new order; for
      // the user's own wish it leads to the contact page.
      if (!hasGatewayCode(error, gatewayCode.activationCodeOnItsWay)) {
        // Marked with LETTER, so that a later try that succeeds can withdraw this toast.
        return () => this.loadingStep.showError(error, '', this.step, this.texts.title, LETTER);
      }
      return requestAgain ? () => this.awaitLetter(requestAgain) : () => this.tell(error, () => this.referToLetter());
    }
  }

  /** Its first try has failed, which the user has read. */
  private async tellOfLateOrder(isForVoidCode: boolean, isNewLetter: boolean): Promise<void> {
    // The callback may come long after the step, so whether the page was left is asked at that
    // moment. A letter that was not newly ordered is told of by toast even here.
    if (isNewLetter && !this.isLeft()) {
      // The failure of the first try no longer holds and must not stand beside the news.
      this.toaster.withdrawToast(LETTER);
      await this.awaitLetter(isForVoidCode);
    } else {
      this.tellOfLetter();
    }
  }

  private tellOfLetter(): void {
    this.store.dispatch(new ShowMessageAsToast(this.texts.activationCodeRequestedPage, 'SuccessPermanent', undefined, LETTER));
  }

  /** Why a void code is replaced stands at the top of the page. Otherwise the news is below the form. */
  private async awaitLetter(isForVoidCode: boolean): Promise<void> {
    // Asked here again, as the user may have left since the order was made.
    if (this.isLeft()) {
      this.tellOfLetter();
      return;
    }
    this.newCodeRequested.set(true);
    // Empties the field, whose code must not be sent while a new one is awaited.
    this.form.reset();
    if (!isForVoidCode) {
      // The news is rendered only after the signal has changed. Scrolling before that would stop
      // at the old end of the page.
      await nextPaint();
      void this.content().scrollToBottom(prefersReducedMotion() ? 0 : SCROLL_DURATION);
    }
  }

  /** The code sent before is still valid. The user learns how to get another one all the same. */
  private async referToLetter(): Promise<void> {
    // An earlier order on this page may have blocked the form. Without this the valid code could
    // not be entered.
    this.newCodeRequested.set(false);
    // Set before navigating, so that the topic is in the store when the contact page opens.
    this.store.dispatch(new SetSelectedSupportTopic({ id: 'activation' }));
    await this.routingHandler.setContactPageCalledFromRoute();
    await this.routingHandler.navigate([SUPPORT_CONTACT_ROUTE_URL], { replaceUrl: true });
  }

  private isLeft(): boolean {
    // Needs a step that has been started, as the field is unset until the first runStep.
    return hasLeftPage(this.step);
  }
}
