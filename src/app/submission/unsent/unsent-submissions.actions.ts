import { ReceiptTypeEnum } from '../../backend/submission/submission.model';
import { ScannerPage } from '../../device/scanner/scanner-kit';
import { PdfFile, SubmissionTag, UnsentReceipt, UnsentSubmission } from './unsent-submission.model';

/* A receipt in a payload says which one is meant: it is found by its id. */

export class AddSubmission {
  static readonly type = '[UNSENT_SUBMISSION]: AddSubmission';
  constructor(
    readonly typeOfFirstReceipt: ReceiptTypeEnum,
    readonly contractNumber: string | undefined,
    readonly tags: SubmissionTag[],
  ) {}
}
/** The pages stay with the scanner. */
export class DeleteSubmission {
  static readonly type = '[UNSENT_SUBMISSION]: DeleteSubmission';
}
export class AddReceiptToSubmission {
  static readonly type = '[UNSENT_SUBMISSION]: AddReceiptToSubmission';
}
export class AddBarcodeReceiptToSubmission {
  static readonly type = '[UNSENT_SUBMISSION]: AddBarcodeReceiptToSubmission';
}
export class AddPdfReceiptToSubmission {
  static readonly type = '[UNSENT_SUBMISSION]: AddPdfReceiptToSubmission';
}
export class SetCurrentReceiptForSubmission {
  static readonly type = '[UNSENT_SUBMISSION]: SetCurrentReceiptForSubmission';
  constructor(readonly receiptId: string) {}
}
export class DeleteEmptyReceiptsFromSubmission {
  static readonly type = '[UNSENT_SUBMISSION]: DeleteEmptyReceiptsFromSubmission';
}
export class DeleteReceiptFromSubmission {
  static readonly type = '[UNSENT_SUBMISSION]: DeleteReceiptFromSubmission';
  constructor(readonly receiptId: string) {}
}
export class AddPageToReceipt {
  static readonly type = '[UNSENT_SUBMISSION]: AddPageToReceipt';
  constructor(
    readonly page: ScannerPage,
    readonly additionalInfo: string,
    readonly receipt: UnsentReceipt,
  ) {}
}
/** Replaces what is known of the page. */
export class UpdatePageOfReceipt {
  static readonly type = '[UNSENT_SUBMISSION]: UpdatePageOfReceipt';
  constructor(
    readonly page: ScannerPage,
    readonly receipt: UnsentReceipt,
    readonly additionalInfo: string,
  ) {}
}
export class AddCodeToBarcodeReceipt {
  static readonly type = '[UNSENT_SUBMISSION]: AddCodeToBarcodeReceipt';
  constructor(
    readonly code: string,
    readonly receipt: UnsentReceipt,
  ) {}
}
export class AddPdfToPdfReceipt {
  static readonly type = '[UNSENT_SUBMISSION]: AddPdfToPdfReceipt';
  constructor(
    readonly pdf: PdfFile,
    readonly receipt: UnsentReceipt,
    readonly additionalPageInfo?: string,
  ) {}
}
export class DeletePageFromReceipt {
  static readonly type = '[UNSENT_SUBMISSION]: DeletePageFromReceipt';
  constructor(
    readonly page: ScannerPage,
    readonly receipt: UnsentReceipt,
  ) {}
}
export class IncrementPicturesCountOfCurrentSubmission {
  static readonly type = '[UNSENT_SUBMISSION]: IncrementPicturesCountOfCurrentSubmission';
  constructor(readonly count: number) {}
}
/** More than there are is ignored. */
export class DecrementPicturesCountOfCurrentSubmission {
  static readonly type = '[UNSENT_SUBMISSION]: DecrementPicturesCountOfCurrentSubmission';
  constructor(readonly count: number) {}
}
/** Measures the current receipt, adds up all and tells the user when a limit is near. */
export class RecalcSizeOfCurrentSubmission {
  static readonly type = '[UNSENT_SUBMISSION]: RecalcSizeOfCurrentSubmission';
  constructor(readonly submission: UnsentSubmission) {}
}
/** The same for a receipt that has lost a page, without a word to the user. */
export class RecalcSizeAfterDeletion {
  static readonly type = '[UNSENT_SUBMISSION]: RecalcSizeAfterDeletion';
  constructor(readonly receiptId: string) {}
}
export class SetSizeOfCurrentSubmission {
  static readonly type = '[UNSENT_SUBMISSION]: SetSizeOfCurrentSubmission';
  constructor(readonly size: number) {}
}
export class SetSizeOfReceipt {
  static readonly type = '[UNSENT_SUBMISSION]: SetSizeOfReceipt';
  constructor(
    readonly size: number,
    readonly receipt: UnsentReceipt,
  ) {}
}
/** Every change is stored anyway. This completes when the storage has the recording, and fails when it cannot take it. */
export class SaveUnsentSubmissionState {
  static readonly type = '[UNSENT_SUBMISSION]: SaveUnsentSubmissionState';
}
export class LoadUnsentSubmissionState {
  static readonly type = '[UNSENT_SUBMISSION]: LoadUnsentSubmissionState';
}
export class SetReferenceSubmissionId {
  static readonly type = '[UNSENT_SUBMISSION]: SetReferenceSubmissionId';
  constructor(readonly referenceSubmissionId: string) {}
}
export class ResetReferenceSubmissionId {
  static readonly type = '[UNSENT_SUBMISSION]: ResetReferenceSubmissionId';
}
/** The scanner's references to its pictures may not outlast a run of the app. */
export class RefreshPagesUrisOfCurrentSubmission {
  static readonly type = '[UNSENT_SUBMISSION]: RefreshPagesUrisOfCurrentSubmission';
  constructor(readonly currentSubmission: UnsentSubmission | undefined) {}
}
