import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { HELTRAVA_CONFIG } from '../../../core/config/level-config';
import { ShowMessage } from '../../../core/messages/message.actions';
import { ToasterService } from '../../../core/messages/toaster.service';
import { TEXTS } from '../../../core/texts/text-table';
import { BarcodeScanResult, ScannedCode } from '../../../device/scanner/scanner-kit';
import * as Codes from '../../../submission/unsent/invoice-codes';
import { UnsentSubmissionsState } from '../../../submission/unsent/unsent-submissions.state';

/** What the app demands of the two codes that stand for an invoice in the place of its photographed pages. */
@Injectable({ providedIn: 'root' })
export class BarcodeHelper {
  static readonly COMPONENT_NAME = 'BarcodeHelper';

  private readonly store = inject(Store);
  private readonly toaster = inject(ToasterService);
  private readonly wrongClearingCenters = inject(HELTRAVA_CONFIG).wrongClearingCenter.ids;

  /** A pair is looked at whole, of any other number of codes only the first. */
  static barcodeMatchesEA(barcodes: ScannedCode[], eACode: string): boolean {
    const [first, second] = barcodes;
    return first?.text === eACode || (barcodes.length === 2 && second?.text === eACode);
  }

  static barcodeMatchesEP(barcodes: ScannedCode[], ePCode: string): boolean {
    const candidates = barcodes.length === 2 ? barcodes : barcodes.slice(0, 1);
    const candidate = candidates.find(({ text }) => Codes.isEPCode(text));
    return candidate !== undefined && Codes.isSameEPCode(candidate.text, ePCode);
  }

  barcodesHaveSameInvoiceNumber(eACode: string | undefined, ePCode: string | undefined): boolean {
    return Codes.getEAInvoiceNumber(eACode) === Codes.getEPInvoiceNumber(ePCode);
  }

  /** Whether the code may be stored. When not, the user is told why. */
  checkBarcodeValidity(code: string): boolean {
    if (Codes.isEACode(code)) {
      return true;
    }
    const version = Codes.getEPVersion(code);
    if (code.length !== version?.length) {
      this.store.dispatch(new ShowMessage(version ? 'barcodeInvalidEP' : 'barcodeInvalid', true));
      return false;
    }
    if (this.isOfWrongClearingCenter(code)) {
      this.openErrorModal();
      return false;
    }
    return true;
  }

  /** Whether the insurer cannot process one of the codes; true also without any list of codes. */
  checkClearingCenter(barcodes: ScannedCode[] | undefined): boolean {
    return barcodes?.some(({ text }) => this.isOfWrongClearingCenter(text)) ?? true;
  }

  /** Only complete receipts count: an incomplete one waits for its second code. */
  isBarcodeAlreadyScanned({ status, barcodes = [] }: BarcodeScanResult): boolean {
    const receipts = this.store.selectSnapshot(UnsentSubmissionsState.currentSubmission)?.unsentReceipts ?? [];
    return (
      status === 'OK' &&
      receipts.some(
        ({ type, eACode, ePCode }) =>
          type === 'BARCODE' &&
          !!eACode &&
          !!ePCode &&
          (BarcodeHelper.barcodeMatchesEA(barcodes, eACode) || BarcodeHelper.barcodeMatchesEP(barcodes, ePCode)),
      )
    );
  }

  /** Leaves the codes of one invoice. With those of several invoices on a page nobody knows which belong together. */
  cleanupBarcodeResults(result: BarcodeScanResult): BarcodeScanResult {
    // A scanner that has found nothing may leave the list out.
    const barcodes = (result as Partial<BarcodeScanResult>).barcodes ?? [];
    const eACodes = barcodes.filter(({ text }) => Codes.isEACode(text));
    const ePCodes = barcodes.filter(({ text }) => Codes.isEPCode(text));
    if (eACodes.length > 1 || ePCodes.length > 1) {
      result.status = 'CANCELED';
    } else if (barcodes.length) {
      result.barcodes = [...eACodes, ...ePCodes];
    }
    return result;
  }

  openErrorModal(): void {
    const { barcodeInvalidClearingCenterTitle: title, barcodeInvalidClearingCenter: text } = TEXTS.recordSubmission;
    this.toaster.presentToastWithAcceptButton(title, text, BarcodeHelper.COMPONENT_NAME, () => undefined);
  }

  private isOfWrongClearingCenter(code: string): boolean {
    return this.wrongClearingCenters.includes(Codes.getEPClearingCenterId(code));
  }
}
