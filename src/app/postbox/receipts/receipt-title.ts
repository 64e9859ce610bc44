import { ReceiptTypeEnum } from '../../backend/submission/submission.model';
import { TEXTS } from '../../core/texts/text-table';

const texts = TEXTS.recordSubmission;
const ICONS: Record<ReceiptTypeEnum, string> = { IMAGE: 'camera', BARCODE: 'barcode', PDF: 'file-pdf' };

export interface ReceiptFacts {
  type: ReceiptTypeEnum;
  pageCount: number;
  isTravelSupplement: boolean;
}

export function getReceiptIcon({ type, isTravelSupplement }: ReceiptFacts): string {
  return isTravelSupplement ? 'airplane-tilt' : ICONS[type];
}

/** "2. Dokument (3 Seiten)", or "2. Dokument" while nobody knows its pages. A document is called the same while it is recorded and after it was sent. */
export function getReceiptTitle(receiptIndex: number, { type, pageCount, isTravelSupplement }: ReceiptFacts): string {
  if (type === 'BARCODE') {
    return receiptIndex + texts.receiptTitleBarcode;
  }
  const kinds = { IMAGE: texts.receiptTitle1, PDF: isTravelSupplement ? texts.receiptTitleTravelSupplement : texts.receiptTitlePdf };
  const count = pageCount + (pageCount === 1 ? texts.receiptTitle2Single : texts.receiptTitle2);
  return receiptIndex + (pageCount ? kinds[type] + count : kinds[type].replace(' (', ''));
}
