/*
 * Takes the user through photographing a receipt: the first page with takePicture, further ones
 * with handleAddPageToReceipt, both by way of addPageToReceipt. A first picture is searched for
 * invoice codes before it is cropped, and one or two codes lead to the step useBarcodeAsReceipt in
 * place of a page. The state of the recording lies in CaptureRunService: the step, the flag for a
 * running picture process, the first picture and its codes. A failed scan is recorded in the
 * capture log and answered with false or a message, not thrown on to the caller.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { FeatureToggleService } from '../../../core/config/feature-toggle.service';
import { ShowMessage, ShowMessageAsToast } from '../../../core/messages/message.actions';
import { ToasterService } from '../../../core/messages/toaster.service';
import { SessionState } from '../../../core/session-state/session.state';
import { TEXTS } from '../../../core/texts/text-table';
import { BarcodeScanResult, DocumentScannerResult, ScannerPage } from '../../../device/scanner/scanner-kit';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { ToBeSentSubmissionHandlerService } from '../../../submission/queue/to-be-sent-submission-handler.service';
import { ABOUT_LIMITS } from '../../../submission/unsent/submission-limits';
import { UpdatePageOfReceipt } from '../../../submission/unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../../../submission/unsent/unsent-submissions.state';
import { CaptureLogService } from '../capture-log.service';
import { CaptureRunService } from '../capture-run.service';
import { BarcodeHelper } from '../codes/barcode.helper';
import { DocumentScanService } from './document-scan.service';
import { ScanDocumentResult } from './scan-document-result.model';

/** Photographs documents page by page. */
@Injectable({ providedIn: 'root' })
export class PhotoCaptureService {
  static readonly COMPONENT_NAME = 'PhotoCaptureService';

  private readonly store = inject(Store);
  private readonly run = inject(CaptureRunService);
  private readonly captureLog = inject(CaptureLogService);
  private readonly scan = inject(DocumentScanService);
  private readonly barcodeHelper = inject(BarcodeHelper);
  private readonly queueHandler = inject(ToBeSentSubmissionHandlerService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly toaster = inject(ToasterService);
  private readonly webtrekk = inject(WebtrekkService);

  async takePictureOrExit(): Promise<void> {
    if (!(await this.takePicture())) {
      await this.run.closeButtonClicked();
    }
  }

  /** The first page of a new receipt. False when the user has left the camera. */
  async takePicture(): Promise<boolean> {
    try {
      for (;;) {
        // Set anew in each round, because a cancelled or failed cropping has ended the picture
        // process before the loop opens the camera again.
        this.run.setIsInPictureProcess(true);
        const picture = await this.scan.takePicture();
        // Kept on the run, because a picture with codes returns below without being cropped. It
        // can still become a page when it is handed to
        // handleScanDocumentWithAlreadyScannedDocument.
        this.run.firstDocumentScannerResult = picture;
        if (picture.status === 'CANCELED') {
          this.endPictureProcess();
          return false;
        }
        if (await this.showsCodesOfInvoice(picture)) {
          this.run.setStep('useBarcodeAsReceipt');
          return true;
        }
        // The last argument makes scanDocument return after a cancelled cropping instead of
        // opening the camera itself. The next picture is then taken by this loop and so is
        // searched for codes too.
        if (await this.handleScanDocumentWithAlreadyScannedDocument(picture, false, true)) {
          return true;
        }
      }
    } catch (error) {
      this.captureLog.record(error);
      this.endPictureProcess();
      return false;
    }
  }

  private async showsCodesOfInvoice({ pages: [page] }: DocumentScannerResult): Promise<boolean> {
    const codes = page && (await this.findCodes(page));
    // Overwritten for each picture, with undefined when there is no page, the search is switched
    // off or it has failed. Codes of an earlier picture are therefore not mistaken for codes of
    // this one.
    this.run.barcodeResultFromPicture = codes && this.barcodeHelper.cleanupBarcodeResults(codes);
    const count = this.scan.countBarcodesOnScannedPage(this.run.barcodeResultFromPicture);
    // One code or a pair is taken for an invoice. With none, or with three and more, the picture
    // goes on to the cropping screen.
    return this.run.barcodeResultFromPicture?.status === 'OK' && (count === 1 || count === 2);
  }

  /** The picture is worth a page also when the search for codes has failed. */
  private async findCodes(page: ScannerPage): Promise<BarcodeScanResult | undefined> {
    try {
      return await this.scan.detectBarcodesOnScannedPage(page);
    } catch (error) {
      this.captureLog.record(error);
      return undefined;
    }
  }

  /** True when the picture has become a page. Without a picture the camera opens. */
  async handleScanDocumentWithAlreadyScannedDocument(
    picture: DocumentScannerResult | undefined,
    deleteEmptyFirst: boolean,
    stopAfterCancelledCropping: boolean,
  ): Promise<boolean> {
    let added = false;
    try {
      if (deleteEmptyFirst) {
        this.run.deleteEmptyReceipts();
      }
      const page = await this.scan.scanDocument(picture, stopAfterCancelledCropping);
      if (page.croppingResult.status === 'OK') {
        added = await this.addPageToReceipt(true, page);
        this.run.setStep('addPageToReceipt');
      } else {
        this.endPictureProcess();
      }
    } catch (error) {
      this.captureLog.record(error);
      this.endPictureProcess();
    }
    return added;
  }

  /** A further page. */
  async handleAddPageToReceipt(): Promise<void> {
    this.run.setStep('takePicture');
    try {
      // The login and the documents are looked at here only when no page was added, as after a
      // cancelled scan.
      if ((await this.scanDocumentAndAddPageToReceipt()) || (await this.isStillRecording())) {
        this.run.setStep('addPageToReceipt');
      }
    } catch (error) {
      this.captureLog.record(error);
      this.store.dispatch(new ShowMessage('errorScanningDocument', true));
      this.endPictureProcess();
    }
  }

  private async scanDocumentAndAddPageToReceipt(): Promise<boolean> {
    this.toaster.closeActiveToastWithYesNoButtons();
    this.run.setIsInPictureProcess(true);
    return this.addPageToReceipt(false, await this.scan.scanDocument());
  }

  /** The user has left the camera: with documents the question for more pages comes again. */
  private async isStillRecording(): Promise<boolean> {
    if (!(await this.checkUserLoggedIn())) {
      return false;
    }
    const hasDocuments = this.run.currentSubmission() !== undefined;
    if (!hasDocuments) {
      this.run.leaveForTimeline();
    }
    return hasDocuments;
  }

  async addPageToReceipt(createReceipt: boolean, page: ScanDocumentResult): Promise<boolean> {
    if (page.croppingResult.status !== 'OK') {
      return false;
    }
    if (createReceipt) {
      // The new receipt has to be there before the page is added, because addPageToCurrentReceipt
      // puts the page into whichever receipt is current.
      await this.run.addNewReceipt('IMAGE');
    }
    await this.scan.addPageToCurrentReceipt(page);
    await this.run.recalculateSize();
    // Not awaited, so the next page need not wait for the detection. The method catches its own
    // errors, since a rejection would have nobody to handle it here.
    void this.checkImageTypeAndUpdateAdditionalInfo(page);
    this.noticePageCount();
    await this.checkUserLoggedIn();
    // True says that the page was confirmed in the cropping screen, even if the login has ended
    // meanwhile.
    return true;
  }

  private noticePageCount(): void {
    // Both flags are read after the new page was added, so the notices can take it into account.
    if (this.store.selectSnapshot(UnsentSubmissionsState.pictureCountForHintPerSubmissionReached)) {
      this.webtrekk.trackAction('RecordSubmission.AddPageModalPage.MaxPictureCount.AlmostReached');
      this.store.dispatch(new ShowMessageAsToast(TEXTS.hintOnly5PagesLeft, 'Info', undefined, ABOUT_LIMITS));
    }
    if (this.store.selectSnapshot(UnsentSubmissionsState.maxPictureCountPerSubmissionReached)) {
      this.webtrekk.trackAction('RecordSubmission.AddPageModalPage.MaxPictureCount.Reached');
      this.store.dispatch(new ShowMessageAsToast(TEXTS.errorMaxPagesPerSubmissionReached, 'Info', undefined, ABOUT_LIMITS));
      this.run.setStep('done');
    }
  }

  /** Runs beside the recording; an answer for a page that is gone is dropped. */
  private async checkImageTypeAndUpdateAdditionalInfo({ croppingResult: { page } }: ScanDocumentResult): Promise<void> {
    // Taken before the request, so that the answer goes to this receipt even if another one has
    // become current by then.
    const receipt = this.run.currentReceipt();
    if (!page || !receipt || this.featureToggles.featureDisabled('imageTypeDetection')) {
      return;
    }
    try {
      const contractNumber = this.run.currentSubmission()?.contractNumber ?? '';
      const { detectedType } = await this.queueHandler.detectImageType(page, contractNumber);
      // Detection and evaluation are switched separately. With detection alone the request is
      // made, but its answer is not stored.
      if (this.featureToggles.featureEnabled('imageTypeEvaluation')) {
        await firstValueFrom(this.store.dispatch(new UpdatePageOfReceipt(page, receipt, detectedType)));
      }
    } catch (error) {
      this.captureLog.record(error);
    }
  }

  /** The login can end while the camera is open. */
  private async checkUserLoggedIn(): Promise<boolean> {
    const loggedIn = this.store.selectSnapshot(SessionState.userLoggedIn);
    if (!loggedIn) {
      await this.routingHandler.executeLogoutUserSteps();
    }
    return loggedIn;
  }

  private endPictureProcess(): void {
    this.run.setIsInPictureProcess(false);
    this.run.setStep('done');
  }
}
