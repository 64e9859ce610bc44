import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { filter, skip } from 'rxjs';
import { once } from '../../core/common/once';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { Logger } from '../../core/logging/logger';
import { ShowMessage } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { LoadingService } from '../../core/overlay/loading.service';
import { SessionState } from '../../core/session-state/session.state';
import { SubmissionHandlerService } from '../../submission/request/submission-handler.service';
import { ScanbotAdapterService } from '../../submission/scanner/scanbot-adapter.service';
import { SetSendInProgress } from '../record-submission.actions';
import { RecordSubmissionState } from '../record-submission.state';
import { CaptureChainService } from './capture-chain.service';
import { CaptureLogService } from './capture-log.service';
import { CaptureModalsService, CaptureStep } from './capture-modals.service';
import { CaptureQuestionsService } from './capture-questions.service';
import { CaptureRunService } from './capture-run.service';
import { CodeCaptureService } from './codes/code-capture.service';
import { PhotoCaptureService } from './photos/photo-capture.service';

const LONGEST_SENDING = 500_000;

/** The recording behind its page: questions first, then document after document, until the user sends them. */
@Injectable({ providedIn: 'root' })
export class RecordSubmissionHandlerService {
  static readonly COMPONENT_NAME = 'RecordSubmissionHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly run = inject(CaptureRunService);
  private readonly modals = inject(CaptureModalsService);
  private readonly questions = inject(CaptureQuestionsService);
  private readonly chain = inject(CaptureChainService);
  private readonly photos = inject(PhotoCaptureService);
  private readonly codes = inject(CodeCaptureService);
  private readonly captureLog = inject(CaptureLogService);
  private readonly submissionHandler = inject(SubmissionHandlerService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly scanner = inject(ScanbotAdapterService);
  private readonly toaster = inject(ToasterService);
  private readonly loading = inject(LoadingService);

  readonly initialize = once(async () => {
    this.run.setStep('initial');
    this.store
      .select(RecordSubmissionState.currentProcessStep)
      .pipe(skip(1))
      .subscribe(step => void this.chain.showModalForProcessStep(step));
    this.store
      .select(SessionState.userLoggedIn)
      .pipe(filter(loggedIn => !loggedIn))
      .subscribe(() => this.scanner.closeScreens());
  });

  /** The user has come to the page. The process begins with the first question, a moment later. */
  arrive(): CaptureStep {
    this.run.arrive();
    return this.modals.startStep();
  }

  /** False when the run cannot begin. True does not mean that the user has answered anything yet. */
  startProcess(): Promise<boolean> {
    return this.questions.startProcess();
  }

  showBkvDseModal(fromContractSelection = false): Promise<true> {
    return this.questions.showBkvDseModal(fromContractSelection);
  }

  /** Without PDFs and with codes found on photographs there is nothing to choose. */
  async addReceipt(): Promise<void> {
    if (this.isCapturing()) {
      return;
    }
    if (this.featureToggles.featureDisabled('pdfUpload') && this.codes.isAutomaticBarcodeHandling()) {
      await this.photos.takePicture();
    } else {
      this.run.setStep('addReceiptToSubmission');
    }
  }

  async addPageToCurrentReceipt(): Promise<void> {
    if (!this.isCapturing()) {
      await this.photos.handleAddPageToReceipt();
    }
  }

  /** The second of two quick taps may reach the page before it is hidden. */
  private isCapturing(): boolean {
    return this.store.selectSnapshot(RecordSubmissionState.isInPictureProcess);
  }

  closeButtonClicked(force = false): Promise<void> {
    return this.run.closeButtonClicked(force);
  }

  /**
   * True when the send queue has the documents. The page is empty then: the overlay covers it until the caller has led on.
   * Otherwise they stay on the page, and the user is told.
   */
  async sendSubmission(): Promise<boolean> {
    this.toaster.closeActiveToastWithYesNoButtons();
    if (this.store.selectSnapshot(RecordSubmissionState.sendInProgress)) {
      return false;
    }
    const start = performance.now();
    this.store.dispatch(new SetSendInProgress(true));
    void this.loading.presentLoading(LONGEST_SENDING);
    try {
      const { unsentSubmission } = await this.submissionHandler.sendSubmission();
      // Somebody else may have signed in while the queue was written; the owner's next login then removes it.
      if (this.run.currentSubmission()?.id === unsentSubmission.id) {
        await this.submissionHandler.deleteUnsentSubmission(false);
      }
      return true;
    } catch (error) {
      this.captureLog.record(error);
      const isNotStored = error instanceof Error && error.message === 'errorStoringSubmission';
      this.store.dispatch(new ShowMessage(isNotStored ? error : 'errorSendingSubmission', true));
      void this.loading.dismissLoading();
      return false;
    } finally {
      this.store.dispatch(new SetSendInProgress(false));
      this.logger.log(RecordSubmissionHandlerService.COMPONENT_NAME, 'sendSubmission took', performance.now() - start, 'ms');
    }
  }
}
