/** Where a capture run stands. Setting another step makes the capture process do what belongs to it. */
export const RecordSubmissionProcessStep = {
  /** No run is under way. */
  UNDEFINED: 'undefined',
  /** The questions before the first receipt. */
  INITIAL: 'initial',
  TAKE_PICTURE: 'takePicture',
  SCAN_BARCODE: 'scanBarcode',
  IMPORT_PDF: 'importPdf',
  /** A page was added: are there more? */
  ADD_PAGE_TO_RECEIPT: 'addPageToReceipt',
  /** Which kind of receipt comes next? */
  ADD_RECEIPT_TO_SUBMISSION: 'addReceiptToSubmission',
  ADD_RECEIPT_TO_SUBMISSION_INITIAL: 'addReceiptToSubmissionInitial',
  /** The photo shows the codes of an invoice: are they enough? */
  USE_BARCODE_AS_RECEIPT: 'useBarcodeAsReceipt',
  /** One code of an invoice is there: where is the other? */
  ADD_BARCODE_TO_RECEIPT: 'addBarcodeToReceipt',
  /** The run is idle until the user asks for more. */
  DONE: 'done',
  IMPORT_PDF_ABORTED: 'importPdfAborted',
} as const;
export type RecordSubmissionProcessStep = (typeof RecordSubmissionProcessStep)[keyof typeof RecordSubmissionProcessStep];

export interface RecordSubmissionStateModel {
  /** The camera, the code scanner or the choice of a PDF is open. */
  isInPictureProcess: boolean;
  /** The submission is on its way into the send queue. */
  sendInProgress: boolean;
  currentProcessStep: RecordSubmissionProcessStep;
}
