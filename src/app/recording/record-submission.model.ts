/** Where a capture run stands. Setting another step makes the capture process do what belongs to it. */
export type RecordSubmissionProcessStep =
  /** No run is under way. */
  | 'undefined'
  /** The questions before the first receipt. */
  | 'initial'
  | 'takePicture'
  | 'scanBarcode'
  | 'importPdf'
  /** A page was added: are there more? */
  | 'addPageToReceipt'
  /** Which kind of receipt comes next? */
  | 'addReceiptToSubmission'
  | 'addReceiptToSubmissionInitial'
  /** The photo shows the codes of an invoice: are they enough? */
  | 'useBarcodeAsReceipt'
  /** One code of an invoice is there: where is the other? */
  | 'addBarcodeToReceipt'
  /** The run is idle until the user asks for more. */
  | 'done'
  | 'importPdfAborted';

export interface RecordSubmissionStateModel {
  /** The camera, the code scanner or the choice of a PDF is open. */
  isInPictureProcess: boolean;
  /** The submission is on its way into the send queue. */
  sendInProgress: boolean;
  currentProcessStep: RecordSubmissionProcessStep;
}
