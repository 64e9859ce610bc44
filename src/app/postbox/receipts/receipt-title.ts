import { ReceiptTypeEnum } from '../../backend/submission/submission.model';
import { TEXTS } from '../../core/texts/text-table';

const texts = TEXTS.recordSubmission;
/** A newer backend may know further types. */
const ICONS: Partial<Record<string, string>> = { IMAGE: 'camera', BARCODE: 'barcode', PDF: 'file-pdf' };

export interface ReceiptFacts {
  type: ReceiptTypeEnum;
  pageCount: number;
  isTravelSupplement: boolean;
}

export function getReceiptIcon({ type, isTravelSupplement }: ReceiptFacts): string {
  return isTravelSupplement ? 'airplane-tilt' : (ICONS[type] ?? 'file-text-duotone');
}

/** "2. Dokument (3 Seiten)", or "2. Dokument" while nobody knows its pages. A document is called the same while it is recorded and after it was sent. */
export function getReceiptTitle(receiptIndex: number, { type, pageCount, isTravelSupplement }: ReceiptFacts): string {
  if (type === 'BARCODE') {
    return receiptIndex + texts.receiptTitleBarcode;
  }
  const pdfTitle = isTravelSupplement ? texts.receiptTitleTravelSupplement : texts.receiptTitlePdf;
  const title = type === 'PDF' ? pdfTitle : texts.receiptTitle1;
  const count = pageCount + (pageCount === 1 ? texts.receiptTitle2Single : texts.receiptTitle2);
  return receiptIndex + (pageCount ? title + count : title.replace(' (', ''));
}
