/*
 * Turns the scanner's screens into results that the recording can act on: a picture, codes, or a
 * cropped and filtered page. A picture from takePicture can be handed to scanDocument, which crops
 * and filters it and returns a result that addPageToCurrentReceipt stores. Leaving a screen comes
 * back as status CANCELED. A failure comes back the same way from takePicture and scanBarcode, but
 * scanDocument logs it and throws it on. The code setting, the data owner and the current receipt
 * are read from the store at the moment of use, since they can change while a screen is open.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { AppState } from '../../../core/app-state/app.state';
import { Logger } from '../../../core/logging/logger';
import { ShowMessageAsToast } from '../../../core/messages/message.actions';
import { LoadingService } from '../../../core/overlay/loading.service';
import { computedTextKey } from '../../../core/texts/text-key';
import { TextProviderService } from '../../../core/texts/text-provider.service';
import { BarcodeScanResult, CroppingResult, DocumentScannerResult, ScannerPage } from '../../../device/scanner/scanner-kit';
import { ScanbotAdapterService } from '../../../submission/scanner/scanbot-adapter.service';
import { isEACode, isEPCode } from '../../../submission/unsent/invoice-codes';
import { AddPageToReceipt, AddReceiptToSubmission } from '../../../submission/unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../../../submission/unsent/unsent-submissions.state';
import { ScanDocumentResult } from './scan-document-result.model';

const LONGEST_FILTERING = 10_000;
/**
 * One object is shared by the cancelled outcomes of scanDocument, so callers must not change it.
 * It carries no page.
 */
const CANCELLED: ScanDocumentResult = { croppingResult: { status: 'CANCELED' }, additionalInfo: '' };

/** Leads the user from the camera to a finished page. Leaving one of the scanner's screens is an answer, not a failure. */
@Injectable({ providedIn: 'root' })
export class DocumentScanService {
  static readonly COMPONENT_NAME = 'DocumentScanService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly scanner = inject(ScanbotAdapterService);
  private readonly loading = inject(LoadingService);
  private readonly texts = inject(TextProviderService);

  takePicture(): Promise<DocumentScannerResult> {
    return this.scan(() => this.scanner.startDocumentScanner(), { status: 'CANCELED', pages: [] });
  }

  scanBarcode(): Promise<BarcodeScanResult> {
    return this.scan(() => this.scanner.startBarcodeScanner(), { status: 'CANCELED', barcodes: [] });
  }

  private async scan<Result extends { status: string }>(start: () => Promise<Result>, cancelled: Result): Promise<Result> {
    try {
      // Awaited inside the try, so that a rejected scanner call ends here as cancelled. Below, a
      // status other than OK is replaced as well, which lets callers compare with CANCELED alone.
      const result = await start();
      void this.loading.dismissLoading(true);
      return result.status === 'OK' ? result : cancelled;
    } catch (error) {
      this.logger.error(DocumentScanService.COMPONENT_NAME, 'Error while scanning', error);
      void this.loading.dismissLoading();
      return cancelled;
    }
  }

  /**
   * Crops a picture, or first takes one. Whoever wants the picture taken anew gets the camera again, unless
   * `stopAfterCancelledCropping` says that the caller sees to it.
   */
  async scanDocument(taken?: DocumentScannerResult, stopAfterCancelledCropping = false): Promise<ScanDocumentResult> {
    try {
      // The picture handed in serves the first round only. After a cancelled cropping `picture` is
      // undefined, so the next round opens the camera.
      for (let picture = taken; ; picture = undefined) {
        const { status, pages } = picture ?? (await this.scanner.startDocumentScanner());
        const [page] = pages;
        if (status !== 'OK' || !page) {
          return CANCELLED;
        }
        const croppingResult = await this.scanner.startCroppingScreen(page);
        if (croppingResult.status === 'OK') {
          // The await keeps the finally block from dismissing the loading indicator while the
          // filter still runs, and lets the catch log a failed filter.
          return await this.finishPage(croppingResult);
        }
        if (stopAfterCancelledCropping) {
          return CANCELLED;
        }
      }
    } catch (error) {
      this.logger.error(DocumentScanService.COMPONENT_NAME, 'Error while scanning a document', error);
      throw error;
    } finally {
      void this.loading.dismissLoading(true);
    }
  }

  private async finishPage(croppingResult: CroppingResult): Promise<ScanDocumentResult> {
    void this.loading.presentLoading(LONGEST_FILTERING);
    this.handleCroppingResult(croppingResult);
    // A function, because the owner is read both before and after the filter: with A before and B
    // after, the finished page is given up as CANCELLED.
    const owner = () => this.store.selectSnapshot(AppState.dataOwner);
    const photographer = owner();
    const filtered = await this.scanner.applyImageFilter(croppingResult);
    // Whoever has signed in meanwhile must not find the page in the own recording.
    return owner() === photographer ? { croppingResult: filtered, additionalInfo: '' } : CANCELLED;
  }

  /** Tells the user what the scanner finds wrong with the photograph, such as too little light. */
  private handleCroppingResult({ page }: CroppingResult): void {
    const notice = page && this.texts.getText(computedTextKey('croppingResult', page.detectionResult));
    if (notice) {
      this.store.dispatch(new ShowMessageAsToast(notice, 'Info'));
    }
  }

  async detectBarcodesOnScannedPage(page: ScannerPage): Promise<BarcodeScanResult | undefined> {
    // With the setting off the image is not searched, and the answer is undefined.
    return this.isAutomaticBarcodeHandling() ? this.scanner.startDetectBarcodesOnImage(page) : undefined;
  }

  /** Codes of invoices only. */
  countBarcodesOnScannedPage(result: BarcodeScanResult | undefined): number {
    const codes = this.isAutomaticBarcodeHandling() ? (result?.barcodes ?? []) : [];
    // An eP code, an eA code and some other text count as 2. A missing result counts as 0, and so
    // does any result while the setting is off.
    return codes.filter(({ text }) => isEACode(text) || isEPCode(text)).length;
  }

  async addPageToCurrentReceipt({ croppingResult: { page }, additionalInfo }: ScanDocumentResult): Promise<void> {
    const currentReceipt = () => this.store.selectSnapshot(UnsentSubmissionsState.currentReceiptOfCurrentSubmission);
    if (!currentReceipt()) {
      // Awaited, so that the second read of the current receipt finds the new one.
      await firstValueFrom(this.store.dispatch(new AddReceiptToSubmission()));
    }
    const receipt = currentReceipt();
    if (page && receipt) {
      await firstValueFrom(this.store.dispatch(new AddPageToReceipt(page, additionalInfo, receipt)));
    }
  }

  private isAutomaticBarcodeHandling(): boolean {
    return this.store.selectSnapshot(AppState.isAutomaticBarcodeHandling);
  }
}
