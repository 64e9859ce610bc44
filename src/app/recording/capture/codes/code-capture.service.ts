import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { AppState } from '../../../core/app-state/app.state';
import { ToasterService } from '../../../core/messages/toaster.service';
import { TEXTS } from '../../../core/texts/text-table';
import { BarcodeScanResult, ScannedCode } from '../../../device/scanner/scanner-kit';
import { SubmissionHandlerService } from '../../../submission/request/submission-handler.service';
import { isEACode, isEPCode } from '../../../submission/unsent/invoice-codes';
import { UnsentReceipt } from '../../../submission/unsent/unsent-submission.model';
import { AddCodeToBarcodeReceipt } from '../../../submission/unsent/unsent-submissions.actions';
import { CaptureRunService } from '../capture-run.service';
import { DocumentScanService } from '../photos/document-scan.service';
import { BarcodeHelper } from './barcode.helper';

/** Records an invoice by its two codes in place of photographs. */
@Injectable({ providedIn: 'root' })
export class CodeCaptureService {
  static readonly COMPONENT_NAME = 'CodeCaptureService';

  private readonly store = inject(Store);
  private readonly run = inject(CaptureRunService);
  private readonly scan = inject(DocumentScanService);
  private readonly barcodeHelper = inject(BarcodeHelper);
  private readonly submissionHandler = inject(SubmissionHandlerService);
  private readonly toaster = inject(ToasterService);
  private readonly webtrekk = inject(WebtrekkService);

  isAutomaticBarcodeHandling(): boolean {
    return this.store.selectSnapshot(AppState.isAutomaticBarcodeHandling);
  }

  async takeBarcodeOrExit(): Promise<void> {
    if (!(await this.takeBarcode())) {
      await this.run.closeButtonClicked();
    }
  }

  /** With automatic handling a photograph shows whether there are codes. */
  private async takeBarcode(): Promise<boolean> {
    if (this.isAutomaticBarcodeHandling()) {
      return false;
    }
    this.run.barcodeResultFromPicture = undefined;
    this.run.setIsInPictureProcess(true);
    return this.scanBarcode(true);
  }

  /** Takes a code that is at hand, or opens the scanner. */
  async scanBarcode(createReceipt: boolean): Promise<boolean> {
    this.run.setStep('scanBarcode');
    const held = createReceipt ? undefined : this.run.currentReceipt();
    const result = findMissingCode(this.run.barcodeResultFromPicture, held)
      ? this.run.barcodeResultFromPicture!
      : await this.scan.scanBarcode();
    // The scanner may have seen both codes at once.
    const code = findMissingCode(result, held) ?? result.barcodes[0];
    if (result.status !== 'OK' || !code) {
      return this.cancelBarcodeScan(false);
    }
    this.run.barcodeResultFromPicture = result;
    if (this.barcodeHelper.isBarcodeAlreadyScanned(result)) {
      this.showBarcodeAlreadyScanned();
      return false;
    }
    if (createReceipt) {
      await this.run.addNewReceipt('BARCODE');
    }
    const receipt = this.run.currentReceipt();
    if (!receipt || !this.barcodeHelper.checkBarcodeValidity(code.text)) {
      return this.cancelBarcodeScan(!this.isAutomaticBarcodeHandling());
    }
    await firstValueFrom(this.store.dispatch(new AddCodeToBarcodeReceipt(code.text, receipt)));
    await this.run.recalculateSize();
    this.run.setStep('addBarcodeToReceipt');
    return true;
  }

  /** The reaction to the step "done" removes the receipt that has stayed empty. */
  private cancelBarcodeScan(result: boolean): boolean {
    this.webtrekk.trackAction('RecordSubmission.NativeBarcodeScan.Cancel');
    this.run.setStep('done');
    return result;
  }

  /** What follows a code: the other one, if it is at hand. False when the user has to be asked for it. */
  async completeReceipt(): Promise<boolean> {
    const receipt = this.run.currentReceipt();
    const { eACode, ePCode, type } = receipt ?? {};
    if (type === 'BARCODE' && !(eACode && ePCode)) {
      const isAtHand = findMissingCode(this.run.barcodeResultFromPicture, receipt) !== undefined;
      if (isAtHand) {
        await this.scanBarcode(false);
      }
      return isAtHand;
    }
    if (type === 'BARCODE' && !this.barcodeHelper.barcodesHaveSameInvoiceNumber(eACode!, ePCode!)) {
      this.showBarcodeInvoiceNumberDoesntMatch();
    }
    this.run.barcodeResultFromPicture = undefined;
    this.run.setStep('done');
    return true;
  }

  async removeIncompleteBarcodeReceipt(): Promise<void> {
    const receipt = this.run.currentReceipt();
    if (receipt) {
      await this.submissionHandler.deleteReceipt(receipt.id);
    }
  }

  showBarcodeAlreadyScanned(): void {
    const { duplicateBarcodeHeader, duplicateBarcodeText } = TEXTS.recordSubmission;
    this.notify(duplicateBarcodeHeader, duplicateBarcodeText);
  }

  private showBarcodeInvoiceNumberDoesntMatch(): void {
    const { barcodeInvoiceNumberDoesntMatchHeader, barcodeInvoiceNumberDoesntMatchText } = TEXTS.recordSubmission;
    this.notify(barcodeInvoiceNumberDoesntMatchHeader, barcodeInvoiceNumberDoesntMatchText);
  }

  /** The step ends at once: the back button closes a notice without an answer, and the page must not stay hidden. */
  private notify(title: string, text: string): void {
    const wasAskedSomething = this.toaster.closeActiveToastWithYesNoButtons();
    this.run.barcodeResultFromPicture = undefined;
    this.run.setStep('done');
    if (!wasAskedSomething) {
      this.toaster.presentToastWithAcceptButton(title, text, 'RecordSubmissionHandlerService', () => {}, true);
    }
  }
}

/** A code of the kind that the receipt does not hold yet. */
function findMissingCode(result: BarcodeScanResult | undefined, { eACode, ePCode }: Partial<UnsentReceipt> = {}): ScannedCode | undefined {
  const codes = result?.status === 'OK' ? result.barcodes : [];
  return codes.find(({ text }) => (isEACode(text) && !eACode) || (isEPCode(text) && !ePCode));
}
