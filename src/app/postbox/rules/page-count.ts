import { ReceiptViewBean } from '../views/view-beans.model';

/** Of all these documents, the pages of the largest. A barcode counts as one. */
export function countMostPages(receipts: readonly ReceiptViewBean[]): number {
  return Math.max(0, ...receipts.map(({ hasPages, pages = [] }) => (hasPages ? pages.length : 1)));
}
