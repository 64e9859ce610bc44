export type ReceiptType = 'IMAGE' | 'BARCODE' | 'PDF';

export interface SubmissionLabel {
  /** Given by the backend. */
  labelId?: string;
  labelText: string;
}

export interface NewImageReceipt {
  type: 'IMAGE';
  /** Base64 of one black-and-white TIFF with all pages. */
  pagesTif: string;
  numberOfPages: number;
  /** What is known of the pages, each behind a line break. */
  additionalInfo: string;
}

export interface NewBarcodeReceipt {
  type: 'BARCODE';
  eACode: string;
  ePCode: string;
  additionalInfo: '';
}

export interface NewPdfReceipt {
  type: 'PDF';
  filenamePdf: string;
  /** Base64 of the file. */
  pagesPdf: string;
  numberOfPages: number;
  additionalInfo: '';
}

export type NewReceipt = NewImageReceipt | NewBarcodeReceipt | NewPdfReceipt;

export interface NewSubmission {
  /** The id of the unsent submission, the same at every repeat. */
  clientRequestId: string;
  contractNumber: string;
  labels: SubmissionLabel[];
  receipts: NewReceipt[];
  /** The sent submission that this one corrects. */
  referenceSubmissionId?: string;
  /** A credential of the adviser: never stored with the submission, where it is empty while it waits elsewhere. */
  investmentAdvisorKey?: string;
}

export type SubmissionStatus =
  | 'RECEIVED'
  | 'INBOUND_SUCCESSFUL'
  | 'INBOUND_PARTLY_SUCCESSFUL'
  | 'INBOUND_FAILED'
  | 'FINISHED_IM_SUCCESSFUL'
  | 'IM_SUCCESSFUL'
  | 'FINISHED_IM_PARTLY_SUCCESSFUL'
  | 'IM_PARTLY_SUCCESSFUL'
  | 'IM_FAILED'
  | 'FINISHED_SETTLEMENT_SUCCESSFUL'
  | 'FINISHED_SETTLEMENT_PARTLY_SUCCESSFUL';

/** What the user decided on a submission with errors. */
export type UserIntervention =
  | 'ACCEPTED'
  | 'RESUBMITTED'
  | 'ACCEPTED_INBOUND_FAILED'
  | 'ACCEPTED_IM_PARTLY_SUCCESSFUL'
  | 'ACCEPTED_IM_FAILED'
  | 'RESUBMITTED_INBOUND_FAILED'
  | 'RESUBMITTED_IM_PARTLY_SUCCESSFUL'
  | 'RESUBMITTED_IM_FAILED'
  | 'CANCELLED';

/** A sent submission. Points in time are "DD.MM.YYYY-HH:mm:ss". */
export interface Submission {
  submissionId: string;
  referenceSubmissionId?: string;
  submissionDate: string;
  status: SubmissionStatus;
  userIntervention?: UserIntervention;
  userInterventionDate?: string;
  /** Unread only when this is exactly false. */
  read?: boolean;
  labels?: SubmissionLabel[];
  /** Reference numbers of the settlements made from it. */
  claimIds?: string[];
  numberOfReceipts: number;
  numberOfPages: number;
}

export type ReceiptStatus = 'RECEIVED' | 'INBOUND_SUCCESSFUL' | 'INBOUND_FAILED' | 'IM_SUCCESSFUL' | 'IM_PARTLY_SUCCESSFUL' | 'IM_FAILED';

/** A receipt of a sent submission; which fields it has depends on its type. */
export interface Receipt {
  receiptId: string;
  type: ReceiptType;
  status: ReceiptStatus;
  /** Images and PDFs; thumbnails are Base64. */
  pages?: { pageId: string; thumbnail: string }[];
  filenamePdf?: string;
  numberOfPages?: number;
  invoiceNumber?: string;
  invoiceDate?: string;
  /** In euros. */
  invoiceAmount?: number;
}

export type SubmissionErrorType =
  'BARCODE_FAILED' | 'PAGES_MISSING' | 'PAGES_INCOMPLETE' | 'SEVERAL_DOCUMENTS_IN_PHOTO' | 'PAGES_NOT_READABLE' | 'CONTRACT_NOT_FOUND';

export interface SubmissionError {
  errorId: string;
  errorType: SubmissionErrorType;
  /** Page ids. */
  incorrectPages: string[];
  errorTitle: string;
  errorDetail: string;
}

export interface SubmissionEvent {
  eventId: string;
  event: SubmissionStatus | UserIntervention;
  eventDate: string;
  eventType: 'STATUS' | 'USER_INTERVENTION';
}

export interface ImageTypeDetectionRequest {
  /** Base64 of a black-and-white TIFF of the one page. */
  pageTiff: string;
  contractNumber: string;
}

export interface ImageTypeDetectionResult {
  detectedType: string;
}
