/*
 * Reads the current submission and the state of the recording process from the store as signals
 * and derives from them what is shown and what may be done. The constructor resets the process
 * state and subscribes to the store and the back button; each time the page is entered,
 * ionViewWillEnter starts the process. User actions are tracked and passed on to the handler
 * services, whose effects come back through the store signals. The one state the page owns is
 * isInitializing, which together with isBusy and the receipts decides whether the content is
 * visible.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, afterRenderEffect, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { sleep } from '../../core/common/helpers';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { ToasterService } from '../../core/messages/toaster.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { TEXTS } from '../../core/texts/text-table';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { SubmissionHandlerService } from '../../submission/request/submission-handler.service';
import { SubmissionTag, describeContent } from '../../submission/unsent/unsent-submission.model';
import { SetCurrentReceiptForSubmission } from '../../submission/unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../../submission/unsent/unsent-submissions.state';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../ui/buttons/secondary-button.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { RecordSubmissionHandlerService } from '../capture/record-submission-handler.service';
import { focusTitle } from '../focus-title';
import { FreeSpaceHandlerService } from '../free-space-handler.service';
import { LargeTertiaryButtonComponent } from '../receipts/large-tertiary-button.component';
import { SubmissionInfoComponent } from '../receipts/submission-info.component';
import { UnsentSubmissionComponent } from '../receipts/unsent-submission.component';
import { ResetRecordSubmissionState, SetCurrentProcessStep } from '../record-submission.actions';
import { RecordSubmissionProcessStep } from '../record-submission.model';
import { RecordSubmissionState } from '../record-submission.state';
import { SubmissionCheckService } from './submission-check.service';

const texts = TEXTS.recordSubmission;
/**
 * In milliseconds. The wait applies only when the page is entered without a submission.
 */
const DELAY_OF_FIRST_QUESTION = 400;
/**
 * While the process is at one of these, followProcess leaves isInitializing alone; a step that is
 * not listed ends it. The first entry is the string 'undefined', not the missing value.
 */
const STEPS_BEFORE_FIRST_RECEIPT: RecordSubmissionProcessStep[] = ['undefined', 'initial', 'addReceiptToSubmissionInitial'];

/**
 * Here a person collects documents and sends them. The questions and the scanner open above this page; it shows what
 * they have brought.
 */
@Component({
  selector: 'app-record-submission',
  imports: [
    ButtonRowContainerComponent,
    IconComponent,
    IonContent,
    LargeTertiaryButtonComponent,
    NewTextComponent,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    SecondaryButtonComponent,
    SubmissionInfoComponent,
    TextHeaderComponent,
    TranslatePipe,
    UnsentSubmissionComponent,
  ],
  templateUrl: './record-submission.page.html',
  styleUrl: './record-submission.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecordSubmissionPage {
  /**
   * Part of the names given to tracking and to the yes/no questions, so a change here renames
   * those as well.
   */
  static readonly COMPONENT_NAME = 'RecordSubmissionPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly toaster = inject(ToasterService);
  private readonly freeSpace = inject(FreeSpaceHandlerService);
  private readonly modalController = inject(ModalController);
  private readonly submissionHandler = inject(SubmissionHandlerService);
  private readonly recordSubmissionHandler = inject(RecordSubmissionHandlerService);
  private readonly submissionCheck = inject(SubmissionCheckService);
  /**
   * Asked after the waits in ionViewWillEnter, because an awaited call goes on even when the page
   * has been destroyed.
   */
  private readonly destroyRef = inject(DestroyRef);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  private readonly submission = this.store.selectSignal(UnsentSubmissionsState.currentSubmission);
  private readonly isInPictureProcess = this.store.selectSignal(RecordSubmissionState.isInPictureProcess);
  private readonly sendInProgress = this.store.selectSignal(RecordSubmissionState.sendInProgress);
  protected readonly canSendSubmissions = this.store.selectSignal(UnsentSubmissionsState.canSendSubmissions);
  protected readonly pageLimitReached = this.store.selectSignal(UnsentSubmissionsState.maxPictureCountPerSubmissionReached);
  protected readonly pageLimitExceeded = this.store.selectSignal(UnsentSubmissionsState.maxPictureCountPerSubmissionExceeded);
  protected readonly sizeLimitReached = this.store.selectSignal(UnsentSubmissionsState.maxSizePerSubmissionReached);
  protected readonly sizeLimitExceeded = this.store.selectSignal(UnsentSubmissionsState.maxSizePerSubmissionExceeded);

  /** The device has room for further pages. */
  protected readonly morePicturesPossible = this.freeSpace.morePicturesPossible;
  /** The run has not come to the first document yet. */
  protected readonly isInitializing = signal(true);
  protected readonly isBusy = computed(() => this.isInPictureProcess() || this.sendInProgress());
  /**
   * Without a submission this is an empty list, so the signals built on it need no case of their
   * own for that.
   */
  private readonly receipts = computed(() => this.submission()?.unsentReceipts ?? []);
  protected readonly hasReceipts = computed(() => this.receipts().length > 0);
  /**
   * Receipts outweigh initializing, but nothing outweighs busy. With isInitializing true, one
   * receipt makes the page visible and none keeps it hidden; during a picture process or while
   * sending it is hidden in both cases.
   */
  protected readonly isVisible = computed(() => !this.isBusy() && (!this.isInitializing() || this.hasReceipts()));
  private readonly content = computed(() => describeContent(this.receipts()));
  /**
   * Any one of the three conditions is enough to bar another document. The limits count once they
   * are reached, not only when they are exceeded.
   */
  protected readonly canAddReceipt = computed(() => this.morePicturesPossible() && !this.pageLimitReached() && !this.sizeLimitReached());

  protected readonly personLine = computed(() => this.tag('insuredPersonName'));
  /**
   * Empty without a contractType tag. With the type "Zahnschutz" and the number 412307856 it reads
   * "Zahnschutz (412307856)".
   */
  protected readonly contractLine = computed(() => {
    const contractType = this.tag('contractType');
    return contractType && `${contractType} (${this.submission()?.contractNumber ?? ''})`;
  });
  private readonly isTravelSubmission = computed(() => this.tag('receiptType') === 'travelReceipt');
  protected readonly submissionTitleInfoTitle = computed(() => (this.isTravelSubmission() ? texts.submissionTitleInfoTitle : ''));
  protected readonly submissionTitleInfoText = computed(() => (this.isTravelSubmission() ? texts.submissionTitleInfoText : ''));
  /** Of one document. */
  protected readonly maxPages = computed(() =>
    Math.max(0, ...this.receipts().map(({ type, pages }) => (type === 'IMAGE' ? pages.length : 1))),
  );

  /**
   * The subscriptions are made here because takeUntilDestroyed without an argument works only in
   * an injection context, and so does inject.
   */
  constructor() {
    // Has to come before the subscriptions: select delivers the current value at once, and
    // followProcess would otherwise act on the step that the state held before the reset.
    this.store.dispatch(new ResetRecordSubmissionState());
    // Without a submission the back button does nothing here. With one it takes the same way as
    // closing the page, including the question about leaving.
    inject(EventEmitterService)
      .backButtonClicked.pipe(takeUntilDestroyed())
      .subscribe(() => this.submission() && this.closeButtonClicked());
    // Runs once on subscribing and again with each change of the submission, since added and
    // deleted pages change the space that is left.
    this.store
      .select(UnsentSubmissionsState.currentSubmission)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.freeSpace.check());
    this.store
      .select(RecordSubmissionState.currentProcessStep)
      .pipe(takeUntilDestroyed())
      .subscribe(step => this.followProcess(step));
    // Last of all, when a question that closes has given the focus back to what it was asked from, if that still exists.
    afterRenderEffect({ read: () => this.findLostFocus() });
  }

  /**
   * Ionic calls this on each entry, whereas the constructor runs once per instance; therefore the
   * state is reset here again.
   */
  async ionViewWillEnter(): Promise<void> {
    this.store.dispatch(new ResetRecordSubmissionState());
    // Taken before the first wait, so that isCurrent can tell afterwards whether this arrival
    // still counts.
    const step = this.recordSubmissionHandler.arrive();
    if (!this.submission()) {
      await sleep(DELAY_OF_FIRST_QUESTION);
    }
    // The user may have closed the page meanwhile, or a logout have taken it away.
    if (this.destroyRef.destroyed || !step.isCurrent()) {
      return;
    }
    // This can take long, so the page may be gone when it returns. Tracking comes after the check
    // that follows, and a destroyed page is not counted.
    const hasStarted = await this.recordSubmissionHandler.startProcess();
    if (this.destroyRef.destroyed) {
      return;
    }
    this.webtrekk.trackPage(RecordSubmissionPage.COMPONENT_NAME);
    // A process that did not start closes the page. One that started ends the initializing here
    // only if there is a submission or no overlay is open. If an overlay is open without a
    // submission, isInitializing stays true until followProcess sees a step beyond the first ones.
    if (!hasStarted) {
      await this.recordSubmissionHandler.closeButtonClicked(true);
    } else if (step.isCurrent() && (this.submission() || !(await this.modalController.getTop()))) {
      // Nothing was asked that would lead to a first document.
      this.isInitializing.set(false);
    }
  }

  // What the user does

  protected async addReceipt(): Promise<void> {
    // Checked again at the moment of the call; when no document can be added, nothing is tracked
    // either.
    if (this.canAddReceipt()) {
      this.trackAction('AddReceipt');
      await this.recordSubmissionHandler.addReceipt();
    }
  }

  protected async setCurrentReceiptAndAddPage({ receiptId }: { receiptId: string }): Promise<void> {
    this.trackAction('AddPage');
    // Must precede the next call, which is given no id and works on the receipt that is current.
    this.store.dispatch(new SetCurrentReceiptForSubmission(receiptId));
    await this.recordSubmissionHandler.addPageToCurrentReceipt();
  }

  /**
   * Only asks; the deletion happens in the first callback, which belongs to the delete button. An
   * id that is not found leads to the general wording, not to that for a travel supplement.
   */
  protected deleteReceipt({ receiptId }: { receiptId: string }): void {
    const receipt = UnsentSubmissionsState.receiptOfSubmission(this.submission(), receiptId);
    const isTravelSupplement = receipt !== undefined && this.submissionHandler.unsentReceiptIsTravelSupplement(receipt);
    // A question that is still open makes way first, as it may concern another receipt.
    this.toaster.closeActiveToastWithYesNoButtons();
    this.toaster.presentToastWithYesNoButtons(
      isTravelSupplement ? texts.deleteTravelSupplementHeader : texts.deleteReceiptHeader,
      isTravelSupplement ? texts.deleteTravelSupplementText : texts.deleteReceiptText,
      `${RecordSubmissionPage.COMPONENT_NAME}.DeleteReceipt`,
      () => {
        this.trackAction('Delete');
        // Started without waiting for its end, so the step below is set while the deletion may
        // still be running.
        void this.submissionHandler.deleteReceipt(receiptId);
        // Through followProcess this step ends isInitializing. After the last receipt is deleted,
        // the page therefore stays visible with 0 receipts as soon as it is not busy.
        this.store.dispatch(new SetCurrentProcessStep('done'));
      },
      () => {},
      TEXTS.deleteTitle,
      TEXTS.abortTitle,
    );
  }

  protected receiptToggled(): void {
    this.toaster.closeActiveToastWithYesNoButtons();
  }

  protected previewOpened(): void {
    this.trackAction('Preview');
    this.toaster.closeActiveToastWithYesNoButtons();
  }

  protected async initiateSendSubmission(): Promise<void> {
    this.trackAction('Send');
    await this.submissionCheck.checkSubmissionContentAndSend();
  }

  protected async pauseSubmission(): Promise<void> {
    this.trackAction('Pause');
    await this.recordSubmissionHandler.closeButtonClicked(true);
  }

  /**
   * Also called by the back button. An open question takes the first press for itself, and only
   * the next one concerns the page.
   */
  protected async closeButtonClicked(): Promise<void> {
    if (this.toaster.closeActiveToastWithYesNoButtons()) {
      return;
    }
    // With no documents there is nothing to lose, so the page closes without asking.
    if (!this.hasReceipts()) {
      await this.recordSubmissionHandler.closeButtonClicked(true);
      return;
    }
    this.toaster.presentToastWithYesNoButtons(
      texts.abortQuestionHeader,
      texts.abortQuestionText,
      `${RecordSubmissionPage.COMPONENT_NAME}.Back`,
      () => {
        this.trackAction('Add');
        void this.recordSubmissionHandler.closeButtonClicked(true);
      },
      () => {},
    );
  }

  // What happens meanwhile

  private followProcess(step: RecordSubmissionProcessStep): void {
    // Works in one direction only: no step sets isInitializing back to true.
    if (!STEPS_BEFORE_FIRST_RECEIPT.includes(step)) {
      this.isInitializing.set(false);
    }
    // An aborted import closes the page only when it would be left empty. With one receipt already
    // there, the user stays and can go on.
    if (step === 'importPdfAborted' && !this.hasReceipts()) {
      void this.recordSubmissionHandler.closeButtonClicked(true);
    }
  }

  /** The scanner, a question or a deleted document may have taken it with them. */
  private findLostFocus(): void {
    // Read only as a dependency: the effect then runs again when the content changes while
    // isVisible keeps its value. The browser reports body as the active element once the focused
    // one is removed, so a match below means lost focus, and a focus that the user has set
    // elsewhere is left in place.
    this.content();
    // A closed question keeps it until it has faded out.
    if (this.isVisible() && document.activeElement?.matches('body, dialog:not([open]), dialog:not([open]) *')) {
      focusTitle(this.element);
    }
  }

  /**
   * A missing submission and a missing tag both give an empty string, which callers can test like
   * a boolean. If a key occurs twice, the first tag counts.
   */
  private tag(key: SubmissionTag['key']): string {
    return this.submission()?.tags.find(tag => tag.key === key)?.value ?? '';
  }

  /**
   * The action "Send" becomes "RecordSubmission.RecordSubmissionPage.Send".
   */
  private trackAction(action: string): void {
    this.webtrekk.trackAction(`RecordSubmission.${RecordSubmissionPage.COMPONENT_NAME}.${action}`);
  }
}
