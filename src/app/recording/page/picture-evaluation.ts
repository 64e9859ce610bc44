/*
 * Turns the page types that were found on photographed receipts into counted lines for the
 * question before sending. Page types are counted by page, barcodes and PDFs by receipt.
 */
import { TEXTS } from '../../core/texts/text-table';
import { UnsentReceipt } from '../../submission/unsent/unsent-submission.model';

const texts = TEXTS.recordSubmission.evaluation;

/** Lists in mark-up what the evaluation has found on the pictures. Nothing unless the user should look at it. */
export function describeEvaluation(receipts: UnsentReceipt[]): string | undefined {
  const pageTypes = receipts.filter(({ type }) => type === 'IMAGE').flatMap(({ additionalPageInfo }) => additionalPageInfo);
  const countPages = (pageType: string) => pageTypes.filter(other => other === pageType).length;
  const countReceipts = (receiptType: UnsentReceipt['type']) => receipts.filter(({ type }) => type === receiptType).length;

  const invoices = countPages('HeilmittelRechnung');
  const prescriptions = countPages('Heilmittelverordnung');
  // Unknown pages, barcodes or PDFs alone give no text. They are listed only beside an invoice or
  // a prescription.
  if (!invoices && !prescriptions) {
    return undefined;
  }
  // These three lines stand even with a count of 0, while the optional ones below drop out then.
  const lines: [label: string, count: number][] = [
    [texts.remedyInvoices, invoices],
    [texts.remedyPrescriptions, prescriptions],
    [texts.unknownDocuments, countPages('unknown')],
  ];
  const optionalLines: typeof lines = [
    [texts.barcodeInvoices, countReceipts('BARCODE')],
    [texts.pdfs, countReceipts('PDF')],
  ];
  return [...lines, ...optionalLines.filter(([, count]) => count > 0)].map(([label, count]) => `${label}: ${count}<br/>`).join('');
}
