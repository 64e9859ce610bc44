import { Injectable, computed, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import { Store } from '@ngxs/store';
import { UserRegistrationHandlerService } from '../../account/registration/user-registration-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetUserIsVB, SetVBAccessKey } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { DataOwnerService, Wish } from '../../core/data-owner/data-owner.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { followSteps, hasLeftPage } from '../../core/navigation/page-steps';
import { CardModalService } from '../../core/overlay/card-modal.service';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { EnterVbCodeModalPage } from './enter-vb-code-modal.page';
import { PreAllocateVBCodeInSetupForm, PreAllocateVBSubmissionPresetInSetupForm } from './setup.actions';

/** Also what its notices are about. */
const TITLE = TEXTS.vbCode.pageTitle;

/**
 * The mode in which an adviser sends documents for customers, as the settings page switches it. It is on only with a code
 * that the insurer has confirmed.
 */
@Injectable()
export class AdviserMode {
  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly toaster = inject(ToasterService);
  private readonly cardModal = inject(CardModalService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly loadingStep = inject(LoadingStepService);
  private readonly registration = inject(UserRegistrationHandlerService);
  private readonly startStep = followSteps();

  readonly isOffered = inject(FeatureToggleService).featureEnabled('vBSubmission');
  private readonly isStored = this.store.selectSignal(AppState.userIsVB);
  readonly isOn = computed(() => this.isOffered && !!this.isStored());

  /** The user has moved the switch. `code` is the field in which to enter the code. */
  async change(isOn: boolean, code: FormControl<string>): Promise<void> {
    if (isOn) {
      this.track('On');
    }
    if (isOn !== this.isOn()) {
      await (isOn ? this.enter(code) : this.leave());
    }
  }

  private async enter(code: FormControl<string>): Promise<void> {
    const signal = this.startStep();
    const wish = this.dataOwner.startWish(TITLE); // a code entered before does not count any more
    const role = await this.cardModal.open({ component: EnterVbCodeModalPage, inputs: { code }, name: TITLE }, signal);
    const enteredVBCode = code.value;
    code.reset();
    this.store.dispatch(new PreAllocateVBCodeInSetupForm('')); // the form of a page that has been left does not reach the store
    if (role === 'onStartProcessClicked') {
      this.track('CodeEntered');
      await this.check(enteredVBCode, signal, wish);
      return;
    }
    if (role === 'close') {
      this.track('CodeAborted');
      this.toaster.presentToast('', TEXTS.vbCode.abortVBCode, 'Alert');
    }
    this.keep(undefined);
  }

  private async check(code: string, signal: AbortSignal, wish: Wish): Promise<void> {
    if (this.store.selectSnapshot(SessionState.networkIsNotAvailableError)) {
      this.store.dispatch(new ShowMessageAsToast(TEXTS.contract.noNetworkError, 'Alert'));
      this.keep(undefined);
      return;
    }
    const endOverlay = this.loadingStep.showOverlay(signal);
    const takeAnswer = await this.askInsurer(code, signal);
    // Before the overlay goes: nobody is to move a switch that is about to move by itself. Whoever has left the page wants
    // the mode all the same.
    if (await wish.isCurrent()) {
      takeAnswer();
    }
    await endOverlay();
  }

  private async askInsurer(code: string, signal: AbortSignal): Promise<() => void> {
    const { wrongVBCodeTitle, wrongVBCodeText } = TEXTS.vbCode;
    try {
      if (await this.registration.checkInvestmentAdvisorKey(code)) {
        return () => {
          this.keep(code);
          this.toaster.withdrawToast(TITLE); // that a code entered before was refused
        };
      }
      return () => {
        this.keep(undefined);
        this.toaster.presentToast(wrongVBCodeTitle, wrongVBCodeText, 'Error', hasLeftPage(signal) ? 'untilClosed' : undefined, TITLE);
      };
    } catch (error) {
      return () => {
        this.keep(undefined);
        this.loadingStep.showError(error, '', signal, TITLE);
      };
    }
  }

  private async leave(): Promise<void> {
    const { warningVBSubmissionRedrawTitle: title, warningVBSubmissionRedrawText: text } = TEXTS.setup;
    const answer = await this.toaster.ask(title, text, 'SetupPage.RedrawVBSubmission');
    if (answer === 'yes') {
      this.track('Off');
      this.keep(undefined);
      return;
    }
    if (answer === 'no') {
      this.track('Kept');
    }
    this.store.dispatch(new PreAllocateVBSubmissionPresetInSetupForm(this.isOn()));
  }

  /** Without a code the mode is off. */
  private keep(code: string | undefined): void {
    const isOn = code !== undefined;
    this.store.dispatch([new SetVBAccessKey(code), new SetUserIsVB(isOn), new PreAllocateVBSubmissionPresetInSetupForm(isOn)]);
  }

  private track(name: string): void {
    this.webtrekk.trackAction(`SetupPage.VBSubmission.${name}`);
  }
}
