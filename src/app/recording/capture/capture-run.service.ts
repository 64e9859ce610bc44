import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { ReceiptTypeEnum } from '../../backend/submission/submission.model';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { SUBMISSION_ERROR_INFORMATION_ROUTE_URL } from '../../core/navigation/route-paths';
import { SetReceiptTypeToRecord } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { BarcodeScanResult, DocumentScannerResult } from '../../device/scanner/scanner-kit';
import { SubmissionViewBeanState } from '../../postbox/views/submission-view-beans.state';
import { skipNextPageTransition } from '../../shell/navigation/page-transition';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TimelineOpenerService } from '../../shell/navigation/timeline-opener.service';
import { SubmissionHandlerService } from '../../submission/request/submission-handler.service';
import { ABOUT_LIMITS } from '../../submission/unsent/submission-limits';
import { PdfFile, SubmissionTag, UnsentReceipt, UnsentSubmission } from '../../submission/unsent/unsent-submission.model';
import * as Unsent from '../../submission/unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../../submission/unsent/unsent-submissions.state';
import { ContractSelectionResult } from '../contract-choice/select-contract-number.model';
import { SetCurrentProcessStep, SetIsInPictureProcess } from '../record-submission.actions';
import { RecordSubmissionProcessStep } from '../record-submission.model';
import { CaptureModalsService } from './capture-modals.service';

const ACTIONS_FOR_FURTHER_RECEIPT = {
  IMAGE: Unsent.AddReceiptToSubmission,
  BARCODE: Unsent.AddBarcodeReceiptToSubmission,
  PDF: Unsent.AddPdfReceiptToSubmission,
};

/** One stay on the recording page: what it knows so far, what it adds to the submission, and its end. */
@Injectable({ providedIn: 'root' })
export class CaptureRunService {
  static readonly COMPONENT_NAME = 'CaptureRunService';

  private readonly store = inject(Store);
  private readonly toaster = inject(ToasterService);
  private readonly modals = inject(CaptureModalsService);
  private readonly timeline = inject(TimelineOpenerService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly submissionHandler = inject(SubmissionHandlerService);

  /** For whom the next new submission is; nothing below level 2. */
  selection?: ContractSelectionResult;
  /** The photograph that was taken last. */
  firstDocumentScannerResult?: DocumentScannerResult;
  /** Codes of an invoice that were read together; while they are here, none has to be scanned. */
  barcodeResultFromPicture?: BarcodeScanResult;
  /** The submission whose questions have led the user here. */
  private corrected?: string;
  /** The user has been told that the device does not store the documents. */
  private isWarned = false;

  /** The user has come to the recording page. */
  arrive(): void {
    const isCorrection = this.store.selectSnapshot(SessionState.receiptTypeToRecord) === 'foto';
    this.corrected = isCorrection ? this.store.selectSnapshot(UnsentSubmissionsState.referenceSubmissionId) : undefined;
  }

  begin(): void {
    this.isWarned = false;
    this.selection = undefined;
    this.firstDocumentScannerResult = undefined;
    this.barcodeResultFromPicture = undefined;
    // Left over when the app has ended between an invoice's two codes: nobody could complete it any more.
    this.deleteEmptyReceipts();
    this.setStep('initial');
  }

  /** Sets going what `CaptureChainService.react` has for the step, mostly the next question. Nobody waits for it. */
  setStep(step: RecordSubmissionProcessStep): void {
    this.store.dispatch(new SetCurrentProcessStep(step));
  }

  setIsInPictureProcess(inProgress: boolean): void {
    this.store.dispatch(new SetIsInPictureProcess(inProgress));
  }

  clearReceiptType(): void {
    this.store.dispatch(new SetReceiptTypeToRecord());
  }

  currentSubmission(): UnsentSubmission | undefined {
    return this.store.selectSnapshot(UnsentSubmissionsState.currentSubmission);
  }

  currentReceipt(): UnsentReceipt | undefined {
    return this.store.selectSnapshot(UnsentSubmissionsState.currentReceiptOfCurrentSubmission);
  }

  deleteEmptyReceipts(): void {
    this.store.dispatch(new Unsent.DeleteEmptyReceiptsFromSubmission());
  }

  /** The submission begins with its first receipt. */
  async addNewReceipt(type: ReceiptTypeEnum): Promise<void> {
    const { selectedContractType, selectedContractNumber, selectedPerson } = this.selection ?? {};
    const action = this.currentSubmission()
      ? new ACTIONS_FOR_FURTHER_RECEIPT[type]()
      : new Unsent.AddSubmission(type, selectedContractNumber, this.getSubmissionTags(selectedContractType, selectedPerson));
    await firstValueFrom(this.store.dispatch(action));
  }

  getSubmissionTags(contractType?: string, personName?: string, receiptType?: string): SubmissionTag[] {
    const facts = { contractType, insuredPersonName: personName, receiptType };
    return Object.entries(facts).flatMap(([key, value]) => (value ? [{ key: key as SubmissionTag['key'], value }] : []));
  }

  async addPdfToCurrentReceipt(pdf: PdfFile, additionalPageInfo?: string): Promise<void> {
    const receipt = this.currentReceipt();
    if (receipt) {
      await firstValueFrom(this.store.dispatch(new Unsent.AddPdfToPdfReceipt(pdf, receipt, additionalPageInfo)));
      void this.recalculateSize();
    }
  }

  async recalculateSize(): Promise<void> {
    const submission = this.currentSubmission();
    if (submission) {
      await firstValueFrom(this.store.dispatch(new Unsent.RecalcSizeOfCurrentSubmission(submission)));
    }
  }

  /** Ends the run. With documents left the page stays open, unless the user wants to leave. */
  async closeButtonClicked(force = false): Promise<void> {
    this.modals.closeAll();
    await this.submissionHandler.deleteSubmissionIfEmpty();
    this.forgetFormerSubmission();
    if (!this.currentSubmission()) {
      this.leaveWithoutDocuments();
    } else if (force && (await this.mayLeaveDocuments())) {
      this.leaveForTimeline();
    }
    this.setStep('done');
  }

  /** They must be there at the next start. Where the device does not store them, the user decides, having read so. */
  private async mayLeaveDocuments(): Promise<boolean> {
    const wasWarned = this.isWarned;
    try {
      await firstValueFrom(this.store.dispatch(new Unsent.SaveUnsentSubmissionState()), { defaultValue: undefined });
      return true;
    } catch {
      this.isWarned = true;
      if (!wasWarned) {
        this.store.dispatch(new ShowMessageAsToast(TEXTS.recordSubmission.notStored, 'Error'));
      }
      return wasWarned;
    }
  }

  /** What is recorded next must not be taken for the correction of a former submission, nor go with its person. */
  forgetFormerSubmission(isCorrection = false): void {
    const corrected = isCorrection ? this.store.selectSnapshot(UnsentSubmissionsState.referenceSubmissionId) : undefined;
    const submission = this.currentSubmission();
    if (submission?.unsentReceipts.length === 0) {
      this.store.dispatch(new Unsent.DeleteSubmission());
    }
    if (!this.currentSubmission()) {
      this.store.dispatch(corrected ? new Unsent.SetReferenceSubmissionId(corrected) : new Unsent.ResetReferenceSubmissionId());
    }
  }

  /** The questions of the insurer that are still open come back into sight. */
  private leaveWithoutDocuments(): void {
    const shown = this.store.selectSnapshot(SubmissionViewBeanState.currentSubmissionViewBean);
    if (shown && shown.id === this.corrected) {
      this.leave(() => this.routingHandler.navigate([SUBMISSION_ERROR_INFORMATION_ROUTE_URL], { replaceUrl: true }, true));
    } else {
      this.leaveForTimeline();
    }
  }

  leaveForTimeline(): void {
    this.leave(() => this.timeline.open('general', true));
  }

  /** A logout leads elsewhere; it also closes the pages of the run. */
  private leave(leadOn: () => Promise<unknown>): void {
    this.toaster.withdrawToast(ABOUT_LIMITS);
    if (this.store.selectSnapshot(SessionState.userLoggedIn)) {
      skipNextPageTransition();
      void leadOn();
    }
  }
}
