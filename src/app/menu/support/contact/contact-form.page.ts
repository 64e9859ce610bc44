/*
 * Takes down a message to the insurer, sends it as a support request and then switches to its
 * success title. Whether the message concerns the app or a contract is settled first, by the
 * selected topic in the constructor or by a question on entering; both ways end in fillForm, which
 * prefills the fields from the store. From there submitData checks the form, send hands it over
 * and confirm marks it as sent. The stored draft outlives the page, so isSent and isGivenUp decide
 * on destruction whether it is cleared.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective, UpdateFormValue } from '@ngxs/form-plugin';
import { AccountPage, LONGEST_STEP } from '../../../shell/form-pages/account-page';
import { AppState } from '../../../core/app-state/app.state';
import { focusText } from '../../../core/common/focus';
import { nextPaint } from '../../../core/common/helpers';
import { once } from '../../../core/common/once';
import { isIncomplete } from '../../../core/forms/is-incomplete';
import { requiredField } from '../../../core/forms/required-field';
import { ShowMessageAsToast } from '../../../core/messages/message.actions';
import { ToasterService } from '../../../core/messages/toaster.service';
import { SessionState } from '../../../core/session-state/session.state';
import { TEXTS } from '../../../core/texts/text-table';
import { UserState } from '../../../core/user-state/user.state';
import { MenuHelper } from '../../../shell/navigation/menu-helper';
import { ButtonRowContainerComponent } from '../../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { CheckboxItem } from '../../../ui/choices/checkbox-item.component';
import { ComboboxItemComponent } from '../../../ui/choices/combobox-item.component';
import { EMPTY_CHOICE } from '../../../ui/choices/key-value-entry.model';
import { InputItemComponent } from '../../../ui/fields/input-item.component';
import { MultiLineInputItemComponent } from '../../../ui/fields/multi-line-input-item.component';
import { InfoTableLineComponent } from '../../../ui/info/info-table-line.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { NewHeadlineComponent } from '../../../ui/text-blocks/new-headline.component';
import { NewTextComponent } from '../../../ui/text-blocks/new-text.component';
import { AppSupportRequestHandlerService } from '../app-support-request-handler.service';
import { SupportHeaderComponent } from '../support-header.component';
import { ClearForm, PreAllocateEmailAndContractNumber, SetContactScope } from '../support.actions';
import { SupportState } from '../support.state';
import { CONTACT_SCOPES, SCOPE_OF_TOPIC } from './contact-scopes';

const FORM_PATH = 'support.contactForm';
/**
 * Shared by the validator and the counter: at 1000 characters charactersLeft is 0 and the text
 * still passes, at 1001 it is -1 and maxLength fails.
 */
const LONGEST_MESSAGE = 1000;

/**
 * Writes to the insurer. Questions about the app go to its support, with a description of the phone; those about a
 * contract to the customer service, which has to know whose it is.
 */
@Component({
  selector: 'app-contact-form',
  imports: [
    ButtonRowContainerComponent,
    CheckboxItem,
    ComboboxItemComponent,
    InfoTableLineComponent,
    InputItemComponent,
    IonContent,
    MultiLineInputItemComponent,
    NewHeadlineComponent,
    NewTextComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    SupportHeaderComponent,
  ],
  templateUrl: './contact-form.page.html',
  styleUrl: '../../../ui/layout/form-page.css',
  styles: `
    main {
      max-width: calc(var(--app-width-input) + 2 * var(--app-space-16)); /* as wide as the fields */
      margin-inline: auto;
    }
    form {
      padding: 0;
    }
    app-info-table-line,
    app-multi-line-input-item {
      margin-bottom: var(--app-space-24);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContactFormPage extends AccountPage {
  protected override readonly pageName = 'ContactFormPage';

  private readonly menuHelper = inject(MenuHelper);
  private readonly toaster = inject(ToasterService);
  private readonly requests = inject(AppSupportRequestHandlerService);
  private readonly destroyRef = inject(DestroyRef);

  /** The page lies above the side menu. Otherwise it has an address of its own. */
  readonly calledFromMenu = input(false, { transform: booleanAttribute });

  protected readonly texts = TEXTS.contactForm;
  protected readonly backTitle = TEXTS.backTitle;
  protected readonly scopes = CONTACT_SCOPES;
  protected readonly formPath = FORM_PATH;
  protected readonly longestMessage = LONGEST_MESSAGE;
  /**
   * Email and contract number start out optional; fillForm adds the required validator to both
   * when the message is about a contract.
   */
  protected readonly form = new FormGroup({
    concern: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.maxLength(LONGEST_MESSAGE)] }),
    contactScope: requiredField(),
    mobileNumber: new FormControl('', { nonNullable: true }),
    email: new FormControl('', { nonNullable: true }),
    contractNumber: new FormControl('', { nonNullable: true }),
    sendLogs: new FormControl(false, { nonNullable: true }),
  });
  protected readonly isIncomplete = isIncomplete(this.form);
  /**
   * valueChanges emits nothing on subscription, hence the initial value. As a signal it lets
   * charactersLeft follow the typing.
   */
  private readonly concern = toSignal(this.form.controls.concern.valueChanges, { initialValue: '' });
  protected readonly charactersLeft = computed(() => LONGEST_MESSAGE - this.concern().length);
  /**
   * Undefined as long as the template does not show the combobox, which is why submitData calls it
   * with ?.
   */
  private readonly scopeField = viewChild(ComboboxItemComponent);
  /**
   * Read as ElementRef because focusText gets the DOM element, not the component. Being required,
   * it throws if read before the headline is rendered.
   */
  private readonly headline = viewChild.required<NewHeadlineComponent, ElementRef<HTMLElement>>(NewHeadlineComponent, { read: ElementRef });

  /**
   * Read once, so the page keeps its topic while it is open. Without a selected topic it is '',
   * which has no entry in SCOPE_OF_TOPIC.
   */
  private readonly topic = this.store.selectSnapshot(SessionState.selectedSupportTopic)?.id ?? '';
  protected readonly isAppRating = this.topic === 'negativeAppRating';
  protected readonly isAboutContract = signal(false);
  /** Before, there is nothing to fill in. */
  protected readonly isModeKnown = signal(false);
  /** The user has tried to send the form: each field says what it lacks. */
  protected readonly isChecked = signal(false);
  protected readonly isSent = signal(false);
  /**
   * Success outranks the topic: after sending, a page opened for a bad rating shows titleSuccess,
   * too.
   */
  protected readonly title = computed(() => {
    const { titleSuccess, appRatingTitle, title } = this.texts;
    return this.isSent() ? titleSuccess : this.isAppRating ? appRatingTitle : title;
  });
  protected readonly successMessage = computed(() =>
    this.isAboutContract() ? this.texts.successMessageContract : this.texts.successMessage,
  );
  /**
   * Holds addContractNumbers back until fillForm has run, which itself takes the numbers known by
   * then. It is a plain field, so setting it does not rerun the effect.
   */
  private isPreset = false;
  /**
   * Set in leave() alone. back() does not touch it, and so an unsent draft stays in the store.
   */
  private isGivenUp = false;

  private readonly authLevel2 = this.store.selectSignal(UserState.authLevel2);
  private readonly contracts = this.store.selectSignal(UserState.healthContractsData);
  /** Of the contracts that have not ended. Who has not proved yet who they are has to enter them. */
  private readonly contractNumbers = computed(() => {
    // Two contracts '123' and '456' become '123; 456'. With authLevel2 false, or while no
    // contracts are loaded, the result is '', which fillForm and addContractNumbers treat as not
    // known.
    const contracts = this.authLevel2() ? this.contracts() : undefined;
    return (contracts ?? []).map(({ contractNumber }) => contractNumber).join('; ');
  });

  constructor() {
    super();
    // The stored draft may come from an earlier visit, but sending the logs has to be chosen anew
    // whenever the page is created.
    this.store.dispatch(new UpdateFormValue({ path: FORM_PATH, propertyPath: 'sendLogs', value: false }));
    // These topics answer the question in advance: 'contractDontAsk' means a contract, a technical
    // topic the app. For others the mode stays open until ionViewWillEnter asks.
    if (this.topic === 'contractDontAsk') {
      this.fillForm(true);
    } else if (this.store.selectSnapshot(SessionState.isTechnicalSupportTopicSelected)) {
      this.fillForm(false);
    }
    // Runs again when the joined numbers change, for instance from '' to '123' because the
    // contracts arrive after fillForm.
    effect(() => this.addContractNumbers(this.contractNumbers()));
    this.destroyRef.onDestroy(() => this.forgetMessage());
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    void this.checkFormMode();
  }

  /**
   * Skips the question if fillForm has run already. Anything but 'yes', the answer labelled with
   * the contract text, opens the form for the app. The page can be destroyed while the question is
   * open, and then the stored draft must not be touched.
   */
  private readonly checkFormMode = once(async () => {
    if (!this.isModeKnown()) {
      const { contractQuestionHeader, contractQuestionText, contract, app } = this.texts;
      const answer = await this.toaster.ask(contractQuestionHeader, contractQuestionText, this.pageName, contract, app);
      if (!this.destroyRef.destroyed) {
        this.fillForm(answer === 'yes');
        await nextPaint(); // until then the question shuts off the page
        this.focusHeadline();
      }
    }
  });

  /** What the user has typed before into a field for which nothing is known stays. */
  private fillForm(isAboutContract: boolean): void {
    // Taken before the dispatch, so that the old values can serve as fallback. With || an empty
    // string counts as unknown, too: if the app state has no email, the one from the stored form
    // is written back unchanged.
    const { email, contractNumber } = this.store.selectSnapshot(SupportState.contactFormModel);
    this.store.dispatch([
      new SetContactScope(SCOPE_OF_TOPIC[this.topic] ?? ''),
      new PreAllocateEmailAndContractNumber(this.store.selectSnapshot(AppState.eMail) || email, this.contractNumbers() || contractNumber),
    ]);
    if (isAboutContract) {
      this.form.controls.email.addValidators(Validators.required);
      this.form.controls.contractNumber.addValidators(Validators.required);
    }
    this.isPreset = true;
    this.isAboutContract.set(isAboutContract);
    this.isModeKnown.set(true);
  }

  /** The contracts may still be loading when the page opens. */
  private addContractNumbers(numbers: string): void {
    const { contractNumber } = this.form.controls;
    // The check for pristine respects a field that the user has emptied: after typing '9' and
    // deleting it the value is '', but the control is dirty and gets no numbers. A field with
    // content is left alone as well.
    if (this.isPreset && numbers && !contractNumber.value && contractNumber.pristine) {
      contractNumber.setValue(numbers);
    }
  }

  protected async submitData(): Promise<void> {
    // An incomplete form is neither tracked nor sent. The combobox is given the chosen scope
    // again, or EMPTY_CHOICE if there is none.
    if (!this.isComplete(this.form)) {
      this.isChecked.set(true);
      this.scopeField()?.updateValue(this.form.controls.contactScope.value || EMPTY_CHOICE);
      return;
    }
    // Tracked before the request, so attempts that fail are counted, too.
    this.track('Send');
    await this.runOnce(() => this.send());
  }

  private async send(): Promise<void> {
    const step = this.startStep();
    // The first argument is true for a question about the app, the reverse of isAboutContract.
    const send = () => this.requests.sendAppSupportRequest(!this.isAboutContract(), this.form.controls.sendLogs.value);
    await this.loadingStep.loadAndShow('', send, () => this.confirm(step), {
      signal: step,
      tellsAnyway: this.title(),
      sent: this.form.controls.concern.value,
      longestTime: LONGEST_STEP,
    });
  }

  /** Whoever has left the page is told, too, and does not find the message again as if it were still to be sent. */
  private confirm(step: AbortSignal): void {
    // Comes first because the title, the close button and forgetMessage depend on it. With an
    // aborted step the page may have been destroyed while isSent was still false, so that its
    // destroy hook kept the draft; it is therefore removed here. Otherwise that waits until the
    // page goes.
    this.isSent.set(true);
    if (step.aborted) {
      this.store.dispatch(new ShowMessageAsToast(this.successMessage(), 'Success'));
      this.forgetKeptMessage();
    } else {
      this.focusHeadline();
    }
  }

  /** The form may be open once more, and keeps what it was filled with. */
  private forgetKeptMessage(): void {
    const { concern, contactScope, email, contractNumber } = this.store.selectSnapshot(SupportState.contactFormModel);
    // A different text in the store is another draft and stays. The snapshot is taken before
    // ClearForm, so that scope, email and contract number can be put back after it; in the reverse
    // order they would be cleared as well.
    if (concern === this.form.controls.concern.value) {
      this.store.dispatch([
        new ClearForm(),
        new SetContactScope(contactScope),
        new PreAllocateEmailAndContractNumber(email, contractNumber),
      ]);
    }
  }

  /** What had the focus has vanished. */
  private focusHeadline(): void {
    focusText(this.headline().nativeElement);
  }

  protected back(): void {
    void this.menuHelper.onManualBackButtonClickedEvent(this.calledFromMenu());
  }

  protected async onCloseButtonClickedEvent(): Promise<void> {
    if (this.toaster.isToastWithYesNoButtonsOpen()) {
      return; // the second of two quick taps, which must not take the question back
    }
    // Contract numbers filled in by addContractNumbers do not lead to the question, since setValue
    // leaves a control pristine.
    if (this.isSent() || !this.form.dirty) {
      this.track('Close');
      await this.leave();
      return;
    }
    const { abortQuestionHeader, abortQuestionText, leave, abort } = this.texts;
    // Here 'yes' means leaving. With another answer the page stays as it is and nothing is
    // tracked.
    if ((await this.toaster.ask(abortQuestionHeader, abortQuestionText, this.pageName, leave, abort)) === 'yes') {
      this.track('Back');
      await this.leave();
    }
  }

  private async leave(): Promise<void> {
    // Must be set before navigating, because the destroy hook reads it to decide about the draft.
    this.isGivenUp = true;
    this.routingHandler.clearContactPageCalledFromRoute();
    this.routingHandler.clearFaqPageCalledFromRoute();
    await (this.calledFromMenu() ? this.menuHelper.closeMenuAndAllOverlays() : this.routingHandler.navigateBackToTabPage());
  }

  /** Only whoever steps back finds the message again. */
  private forgetMessage(): void {
    if (this.isSent() || this.isGivenUp) {
      this.store.dispatch(new ClearForm());
    }
  }

  private track(action: string): void {
    // Sending with the topic 'contract' gives 'ContactFormPage.contract.Send'.
    this.webtrekk.trackAction(`${this.pageName}.${this.topic}.${action}`);
  }
}
