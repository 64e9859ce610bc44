import { ReceiptTypeEnum } from '../../backend/submission/submission.model';
import { ScannerPage } from '../../device/scanner/scanner-kit';

/** A PDF in memory. */
export interface PdfFile {
  /** Base64 of the file. */
  content: string;
  fileName: string;
  numberOfPages: number;
  /** Only known of a file that the user has selected. */
  encrypted?: boolean;
}

/** What the questions before the recording have found out. The values travel with the submission as its labels. */
export interface SubmissionTag {
  key: 'contractType' | 'insuredPersonName' | 'receiptType' | 'contractNumber';
  value: string;
}

/** One document that is being recorded; which fields it has depends on its type. */
export interface UnsentReceipt {
  /** The photographed pages of an IMAGE. */
  pages: ScannerPage[];
  /** IMAGE: what is known of each page, in the order of the pages. PDF: "TravelSupplement" or nothing. */
  additionalPageInfo: string[];
  id: string;
  type: ReceiptTypeEnum;
  /** The two codes of a BARCODE, empty until they have been scanned. */
  eACode?: string;
  ePCode?: string;
  /** Read from the code that was scanned last. */
  barcodeInvoiceNumber?: string;
  pdf?: PdfFile;
  /** Estimated share of the submission's size, in bytes as they are sent. */
  size: number;
  /** The name of the PDF without mark-up. */
  secureFilename?: string;
}

/** The one submission that a person is recording. */
export interface UnsentSubmission {
  unsentReceipts: UnsentReceipt[];
  /** Further pages go into this receipt; empty without receipts. */
  currentReceiptId: string;
  /** Also the id of the request, the same at every attempt to send it. */
  id: string;
  picturesCount: number;
  /** Estimated, in bytes as they are sent. */
  size: number;
  contractNumber?: string;
  tags: SubmissionTag[];
}

/** What one person has recorded and not sent. */
export interface Recording {
  unsentSubmission?: UnsentSubmission;
  /** The sent submission with errors that this one corrects. */
  referenceSubmissionId?: string;
}

/** The recording of the person who signed in last; those of others wait until their owners sign in again. */
export interface UnsentSubmissionsStateModel extends Recording {
  dataOwner?: string;
  recordingsOfOthers?: Record<string, Recording>;
}

/** Only complete receipts can be sent. */
export function isComplete({ type, pages, eACode, ePCode, pdf }: UnsentReceipt): boolean {
  switch (type) {
    case 'IMAGE':
      return pages.length > 0;
    case 'BARCODE':
      return !!eACode && !!ePCode;
    case 'PDF':
      return pdf !== undefined;
  }
}

/** Stays the same when only a size was measured late, or a reference was renewed. */
export function describeContent(receipts: UnsentReceipt[]): string {
  return receipts.map(receipt => `${receipt.id} ${receipt.pages.length} ${isComplete(receipt)}`).join();
}

export function countPages({ type, pages, pdf }: UnsentReceipt): number {
  return type === 'PDF' ? (pdf?.numberOfPages ?? 0) : pages.length;
}

/** The remaining receipts, one of which is the current one. */
export function withReceipts({ currentReceiptId }: UnsentSubmission, unsentReceipts: UnsentReceipt[]): Partial<UnsentSubmission> {
  const isCurrentThere = unsentReceipts.some(({ id }) => id === currentReceiptId);
  return { unsentReceipts, currentReceiptId: isCurrentThere ? currentReceiptId : (unsentReceipts[0]?.id ?? '') };
}
