/*
 * Turns the current step of a recording run into a question, a message or an action, and the
 * user's answer into the next step. Steps are set on CaptureRunService, and
 * showModalForProcessStep receives each new one and picks the handler. A handler opens its page
 * through CaptureModalsService, whose promise completes once the page is open, so the answer
 * callbacks run after the handler has returned. The handlers share the scan results kept on the
 * run, and several rely on an earlier one having left them in place.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { ScanbotAdapterService } from '../../submission/scanner/scanbot-adapter.service';
import { isEACode } from '../../submission/unsent/invoice-codes';
import { UnsentSubmissionsState } from '../../submission/unsent/unsent-submissions.state';
import { SetSendInProgress } from '../record-submission.actions';
import { RecordSubmissionProcessStep } from '../record-submission.model';
import { CaptureModalsService } from './capture-modals.service';
import { CaptureRunService } from './capture-run.service';
import { BarcodeHelper } from './codes/barcode.helper';
import { CodeCaptureService } from './codes/code-capture.service';
import { PdfCaptureService } from './pdfs/pdf-capture.service';
import { PhotoCaptureService } from './photos/photo-capture.service';

/** Leads from one document to the next. Each step of a run has its question, and each answer leads to a further step. */
@Injectable({ providedIn: 'root' })
export class CaptureChainService {
  static readonly COMPONENT_NAME = 'CaptureChainService';

  private readonly store = inject(Store);
  private readonly run = inject(CaptureRunService);
  private readonly scanner = inject(ScanbotAdapterService);
  private readonly modals = inject(CaptureModalsService);
  private readonly photos = inject(PhotoCaptureService);
  private readonly codes = inject(CodeCaptureService);
  private readonly pdfs = inject(PdfCaptureService);
  private readonly barcodeHelper = inject(BarcodeHelper);
  private readonly featureToggles = inject(FeatureToggleService);

  /**
   * The promise of the latest reaction. It starts out resolved, so that goOnWithStep has something
   * to return before the first reaction.
   */
  private reaction = Promise.resolve();

  /** Completes when what belongs to the step is done, or its question is open. */
  goOnWithStep(step: RecordSubmissionProcessStep): Promise<void> {
    // The field is read after the step has been set. A reaction that starts during setStep is then
    // the one handed back; read earlier, it would be the promise of an older step.
    this.run.setStep(step);
    return this.reaction;
  }

  /** Called with each new step in the store. */
  showModalForProcessStep(step: RecordSubmissionProcessStep): Promise<void> {
    // Storing and returning the same promise lets the caller here and the one in goOnWithStep wait
    // for the same work.
    return (this.reaction = this.react(step));
  }

  /**
   * A step without a case, such as 'initial' or 'undefined', completes at once and opens no page.
   */
  private async react(step: RecordSubmissionProcessStep): Promise<void> {
    switch (step) {
      case 'addPageToReceipt':
        return this.askForFurtherPage();
      case 'addReceiptToSubmission':
        return this.showAddReceiptToSubmissionModal(false);
      case 'addReceiptToSubmissionInitial':
        return this.showAddReceiptToSubmissionModal(true);
      case 'useBarcodeAsReceipt':
        return this.askWhetherCodesAreEnough();
      case 'addBarcodeToReceipt':
        return this.completeBarcodeReceipt();
      case 'done':
      case 'importPdfAborted':
        return this.becomeIdle();
    }
  }

  /**
   * The resting point of a run: no page is opened and no further step is set, so the chain stays
   * still until a new step arrives.
   */
  private becomeIdle(): void {
    this.run.deleteEmptyReceipts();
    this.run.setIsInPictureProcess(false);
    this.store.dispatch(new SetSendInProgress(false));
  }

  private async askForFurtherPage(): Promise<void> {
    if (this.store.selectSnapshot(UnsentSubmissionsState.maxPictureCountPerSubmissionReached)) {
      // At the maximum the question would offer a page that can no longer be added, so the run
      // goes straight to 'done' and from there to becomeIdle.
      this.run.setStep('done');
    } else {
      await this.showAddPageToReceiptModal();
    }
  }

  private async askWhetherCodesAreEnough(): Promise<void> {
    const codes = this.run.barcodeResultFromPicture;
    // Codes that were scanned before lead to a message alone, and no step is set here. Without a
    // result there is nothing to compare, and the page opens with a count of 0.
    if (codes && this.barcodeHelper.isBarcodeAlreadyScanned(codes)) {
      this.codes.showBarcodeAlreadyScanned();
    } else {
      await this.showUseBarcodeModal();
    }
  }

  private async completeBarcodeReceipt(): Promise<void> {
    if (!(await this.codes.completeReceipt())) {
      // The codes read so far are dropped before the user is asked for another one. The run's
      // firstDocumentScannerResult is left alone, because cancelling that page may still turn the
      // picture into an ordinary page.
      this.run.barcodeResultFromPicture = undefined;
      await this.showAddBarcodeModal();
    }
  }

  private showAddReceiptToSubmissionModal(initial: boolean): Promise<void> {
    // Used for the answer 'No' and for a page closed without an answer. An answer left out of the
    // object below counts as none too, so with 'pdfUpload' switched off the role
    // onNextPdfReceiptClicked would end up here.
    const close = () => this.run.closeButtonClicked();
    return this.modals.open({
      page: 'AddReceiptModalPage',
      answers: {
        onSubmissionReadyClicked: { choice: 'No', then: close },
        onNextReceiptClicked: { choice: 'Yes', then: () => this.photos.takePictureOrExit() },
        // Offered only while they can be used
        ...(this.codes.isAutomaticBarcodeHandling()
          ? {}
          : { onNextBarcodeReceiptClicked: { choice: 'YesBarcode', then: () => this.codes.takeBarcodeOrExit() } }),
        ...(this.featureToggles.featureEnabled('pdfUpload')
          ? { onNextPdfReceiptClicked: { choice: 'YesPdf', then: () => this.prepareForPdf(initial) } }
          : {}),
        closeProcess: { choice: 'Close', then: () => this.run.closeButtonClicked(true) },
      },
      otherwise: close,
    });
  }

  private prepareForPdf(initial: boolean): Promise<void> {
    // Set before the page opens; leaving that page takes it back when the run goes on.
    this.run.setIsInPictureProcess(true);
    return this.showAddPdfModal(initial);
  }

  /** `initial`: nothing has been recorded before, so that leaving this page ends the run. */
  showAddPdfModal(initial: boolean): Promise<void> {
    const leave = async () => {
      if (initial) {
        await this.run.closeButtonClicked();
      } else {
        // Takes back what prepareForPdf has set. The step 'done' then also removes receipts that
        // have stayed empty.
        this.run.setIsInPictureProcess(false);
        this.run.setStep('done');
      }
    };
    return this.modals.open({
      page: 'AddPdfModalPage',
      cssClass: 'pdf-modal',
      answers: {
        onStartPictureProcessClicked: {
          choice: 'Submit',
          // Without a scanner the user returns to the choice of document kinds. `initial` is
          // passed along, so that leaving the PDF page on a second visit has the same effect as on
          // the first.
          then: () => (this.scanner.isAvailable() ? this.photos.takePictureOrExit() : this.showAddReceiptToSubmissionModal(initial)),
        },
        onStartPdfSelectionClicked: { choice: 'Add', then: () => this.choosePdf() },
        closeProcess: { choice: 'Close', then: leave },
      },
      otherwise: leave,
    });
  }

  private choosePdf(): Promise<void> {
    // This is a step with the name 'undefined', not a missing value. It has no case in react, so
    // no question opens on account of it while the PDF is being imported.
    this.run.setStep('undefined');
    return this.pdfs.importPdf();
  }

  private showAddPageToReceiptModal(): Promise<void> {
    // 'No' and closing from outside both finish the receipt through becomeIdle, whereas 'Close'
    // goes to closeButtonClicked.
    const done = () => this.run.setStep('done');
    return this.modals.open({
      page: 'AddPageModalPage',
      answers: {
        onReceiptReadyClicked: { choice: 'No', then: done },
        onNextPageClicked: { choice: 'Yes', then: () => this.photos.handleAddPageToReceipt() },
        closeProcess: { choice: 'Close', then: () => this.run.closeButtonClicked(true) },
      },
      otherwise: done,
    });
  }

  private showUseBarcodeModal(): Promise<void> {
    const { barcodes = [] } = this.run.barcodeResultFromPicture ?? {};
    const [first] = barcodes;
    // Describes the first code only: none gives 'none', otherwise isEACode decides between 'eA'
    // and 'eP'. The input below replaces this by 'both' for exactly two codes, whatever their
    // kinds; with three codes the first one decides again.
    const onlyCode = first ? (isEACode(first.text) ? 'eA' : 'eP') : 'none';
    return this.modals.open({
      page: 'UseBarcodeModalPage',
      inputs: {
        numberOfDetectedBarcodes: barcodes.length,
        detectedBarcode: barcodes.length === 2 ? 'both' : onlyCode,
        barcodeError: this.barcodeHelper.checkClearingCenter(barcodes),
      },
      answers: {
        onUseBarcodeClicked: { choice: 'Yes', then: () => this.codes.scanBarcode(true) },
        onUsePictureClicked: { choice: 'No', then: () => this.usePictureAsPage(false) },
        closeProcess: { choice: 'Close', then: () => this.run.closeButtonClicked(true) },
      },
      otherwise: () => this.run.setStep('done'),
    });
  }

  /**
   * Tracked under the name of the other barcode page, so cancelling is reported as
   * RecordSubmission.UseBarcodeModalPage.Cancel.
   */
  private showAddBarcodeModal(): Promise<void> {
    const done = () => this.run.setStep('done');
    return this.modals.open({
      page: 'AddBarcodeModalPage',
      trackedAs: 'UseBarcodeModalPage',
      answers: {
        onAbortClicked: {
          choice: 'Cancel',
          // With automatic handling the picture already taken is kept as a page, and `true` asks
          // for empty receipts to be deleted first. Otherwise the run simply goes to 'done'.
          then: () => (this.codes.isAutomaticBarcodeHandling() ? this.usePictureAsPage(true) : done()),
        },
        onNextBarcodeClicked: { choice: 'Add', then: () => this.codes.scanBarcode(false) },
        closeProcess: { choice: 'Close', then: () => this.leaveIncompleteReceipt() },
      },
      otherwise: done,
    });
  }

  /**
   * Works on the scanner result held by the run, so that result must outlast the barcode
   * questions.
   */
  private usePictureAsPage(deleteEmptyFirst: boolean): Promise<boolean> {
    return this.photos.handleScanDocumentWithAlreadyScannedDocument(this.run.firstDocumentScannerResult, deleteEmptyFirst, false);
  }

  private async leaveIncompleteReceipt(): Promise<void> {
    // The removal has to finish before the run is closed. If it fails, closing is skipped, and
    // CaptureModalsService reports the error and falls back to 'done'.
    await this.codes.removeIncompleteBarcodeReceipt();
    await this.run.closeButtonClicked(true);
  }
}
