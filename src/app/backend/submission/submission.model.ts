/* The values of an enumeration are those of the backend, each under its name without underscores. */

export const ReceiptTypeEnum = {
  IMAGE: 'IMAGE',
  BARCODE: 'BARCODE',
  PDF: 'PDF',
} as const;
export type ReceiptTypeEnum = (typeof ReceiptTypeEnum)[keyof typeof ReceiptTypeEnum];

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
  contractNumber?: string;
  labels: SubmissionLabel[];
  receipts: NewReceipt[];
  /** The sent submission that this one corrects. */
  referenceSubmissionId?: string;
  /** A credential of the adviser: never stored with the submission, where it is empty while it waits elsewhere. */
  investmentAdvisorKey?: string;
}

export const SubmissionStatusEnum = {
  RECEIVED: 'RECEIVED',
  INBOUNDSUCCESSFUL: 'INBOUND_SUCCESSFUL',
  INBOUNDPARTLYSUCCESSFUL: 'INBOUND_PARTLY_SUCCESSFUL',
  INBOUNDFAILED: 'INBOUND_FAILED',
  FINISHEDIMSUCCESSFUL: 'FINISHED_IM_SUCCESSFUL',
  IMSUCCESSFUL: 'IM_SUCCESSFUL',
  FINISHEDIMPARTLYSUCCESSFUL: 'FINISHED_IM_PARTLY_SUCCESSFUL',
  IMPARTLYSUCCESSFUL: 'IM_PARTLY_SUCCESSFUL',
  IMFAILED: 'IM_FAILED',
  FINISHEDSETTLEMENTSUCCESSFUL: 'FINISHED_SETTLEMENT_SUCCESSFUL',
  FINISHEDSETTLEMENTPARTLYSUCCESSFUL: 'FINISHED_SETTLEMENT_PARTLY_SUCCESSFUL',
} as const;
export type SubmissionStatusEnum = (typeof SubmissionStatusEnum)[keyof typeof SubmissionStatusEnum];

/** What the user decided on a submission with errors. */
export const UserInterventionEnum = {
  ACCEPTED: 'ACCEPTED',
  RESUBMITTED: 'RESUBMITTED',
  ACCEPTEDINBOUNDFAILED: 'ACCEPTED_INBOUND_FAILED',
  ACCEPTEDIMPARTLYSUCCESSFUL: 'ACCEPTED_IM_PARTLY_SUCCESSFUL',
  ACCEPTEDIMFAILED: 'ACCEPTED_IM_FAILED',
  RESUBMITTEDINBOUNDFAILED: 'RESUBMITTED_INBOUND_FAILED',
  RESUBMITTEDIMPARTLYSUCCESSFUL: 'RESUBMITTED_IM_PARTLY_SUCCESSFUL',
  RESUBMITTEDIMFAILED: 'RESUBMITTED_IM_FAILED',
  CANCELLED: 'CANCELLED',
} as const;
export type UserInterventionEnum = (typeof UserInterventionEnum)[keyof typeof UserInterventionEnum];

/** A sent submission. Points in time are "DD.MM.YYYY-HH:mm:ss". */
export interface Submission {
  submissionId: string;
  referenceSubmissionId?: string;
  submissionDate: string;
  status: SubmissionStatusEnum;
  userIntervention?: UserInterventionEnum;
  userInterventionDate?: string;
  /** Unread only when this is exactly false. */
  read?: boolean;
  labels?: SubmissionLabel[];
  /** Reference numbers of the settlements made from it. */
  claimIds?: string[];
  numberOfReceipts?: number;
  numberOfPages?: number;
  /** All of it as the insurer has sent it, to whom it goes back with a decision. Tells which one the insurer knows of. */
  received: { userIntervention?: UserInterventionEnum; userInterventionDate?: string };
}

export const ReceiptStatusEnum = {
  RECEIVED: 'RECEIVED',
  INBOUNDSUCCESSFUL: 'INBOUND_SUCCESSFUL',
  INBOUNDFAILED: 'INBOUND_FAILED',
  IMSUCCESSFUL: 'IM_SUCCESSFUL',
  IMPARTLYSUCCESSFUL: 'IM_PARTLY_SUCCESSFUL',
  IMFAILED: 'IM_FAILED',
} as const;
export type ReceiptStatusEnum = (typeof ReceiptStatusEnum)[keyof typeof ReceiptStatusEnum];

/** A receipt of a sent submission; which fields it has depends on its type. */
export interface Receipt {
  receiptId: string;
  type: ReceiptTypeEnum;
  status: ReceiptStatusEnum;
  /** Images and PDFs; thumbnails are Base64. */
  pages?: { pageId: string; thumbnail: string }[];
  filenamePdf?: string;
  numberOfPages?: number;
  invoiceNumber?: string;
  invoiceDate?: string;
  /** In euros. */
  invoiceAmount?: number;
}

export const ErrorTypeEnum = {
  BARCODEFAILED: 'BARCODE_FAILED',
  PAGESMISSING: 'PAGES_MISSING',
  PAGESINCOMPLETE: 'PAGES_INCOMPLETE',
  SEVERALDOCUMENTSINPHOTO: 'SEVERAL_DOCUMENTS_IN_PHOTO',
  PAGESNOTREADABLE: 'PAGES_NOT_READABLE',
  CONTRACTNOTFOUND: 'CONTRACT_NOT_FOUND',
} as const;
export type ErrorTypeEnum = (typeof ErrorTypeEnum)[keyof typeof ErrorTypeEnum];

export interface SubmissionError {
  errorId: string;
  errorType: ErrorTypeEnum;
  /** Page ids. */
  incorrectPages: string[];
  errorTitle: string;
  errorDetail: string;
}

export const EventEnum = { ...SubmissionStatusEnum, ...UserInterventionEnum };
export type EventEnum = (typeof EventEnum)[keyof typeof EventEnum];

export const EventTypeEnum = {
  STATUS: 'STATUS',
  USERINTERVENTION: 'USER_INTERVENTION',
} as const;
export type EventTypeEnum = (typeof EventTypeEnum)[keyof typeof EventTypeEnum];

export interface SubmissionEvent {
  eventId: string;
  event: EventEnum;
  eventDate: string;
  eventType: EventTypeEnum;
}

export interface ImageTypeDetectionRequest {
  /** Base64 of a black-and-white TIFF of the one page. */
  pageTiff: string;
  contractNumber: string;
}

export interface ImageTypeDetectionResult {
  detectedType: string;
}
