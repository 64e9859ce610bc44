/*
 * Provides unsent receipts of the three kinds, photographed, PDF and barcode, without camera or
 * files. Photographed pages get an SVG drawn on the spot and carried in a data URL, so they can be
 * displayed with nothing stored. Dates, sizes and widths are fixed or calculated, never random,
 * which keeps the output the same on each run.
 */
import { ScannerPage } from '../app/device/scanner/scanner-kit';
import { UnsentReceipt } from '../app/submission/unsent/unsent-submission.model';

/** A drawn page stands in for a photograph. */
export function samplePicture(title: string, lines = 14): string {
  const rows = Array.from({ length: lines }, (_, row) => {
    // Varies the widths like lines of text: 320, 457, 424, 391 and so on. The remainder stays
    // below 170, so a bar ends at 549 at most, short of the column at 600.
    const width = 320 + ((row * 137) % 170);
    return `<rect x="60" y="${210 + row * 34}" width="${width}" height="7"/><rect x="600" y="${210 + row * 34}" width="70" height="7"/>`;
  });
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="744" height="1052"><rect width="744" height="1052" fill="#fff"/>
    <text x="60" y="110" font-family="sans-serif" font-size="30" font-weight="bold">${title}</text>
    <text x="60" y="160" font-family="sans-serif" font-size="20">Mara Albrecht, 11.03.2026</text>${rows.join('')}</svg>`;
  // Encoding is required: the raw # of the fill colour would otherwise start a URL fragment and
  // cut the picture off.
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
}

function samplePage(receiptId: string, index: number): ScannerPage {
  // Gives neighbouring pages different lengths: 20, 14 and 8 lines, then 20 again from the fourth
  // page.
  const picture = samplePicture(`Rechnung, Seite ${index + 1}`, 20 - (index % 3) * 6);
  return {
    pageId: `${receiptId}.${index}`,
    originalImageFileUri: picture,
    documentImageFileUri: picture,
    documentPreviewImageFileUri: picture,
    detectionResult: 'OK',
  };
}

/**
 * The page info has one empty entry per page, in the same order, and the size grows with the
 * count: two pages make 104,000.
 */
export function photoReceipt(id: string, pageCount: number): UnsentReceipt {
  const pages = Array.from({ length: pageCount }, (_, index) => samplePage(id, index));
  return { id, type: 'IMAGE', pages, additionalPageInfo: pages.map(() => ''), size: 52_000 * pageCount };
}

/**
 * The page count lives in the pdf object, while pages stays empty.
 */
export function pdfReceipt(id: string, fileName: string, numberOfPages: number, additionalPageInfo: string[] = []): UnsentReceipt {
  const pdf = { content: '', fileName, numberOfPages };
  return { id, type: 'PDF', pages: [], additionalPageInfo, pdf, secureFilename: fileName, size: 187_400 };
}

export function barcodeReceipt(id: string, barcodeInvoiceNumber: string): UnsentReceipt {
  return { id, type: 'BARCODE', pages: [], additionalPageInfo: [], eACode: 'eA1', ePCode: 'eP1', barcodeInvoiceNumber, size: 180 };
}

/**
 * Built once when the module loads, so importers share these objects and a change made by one is
 * seen by the others.
 */
export const sampleReceipts: UnsentReceipt[] = [
  photoReceipt('R:photo', 2),
  barcodeReceipt('R:barcode', '4711'),
  pdfReceipt('R:pdf', 'Rechnung Dr. Sommerfeld, Praxis für Physiotherapie.pdf', 1),
  pdfReceipt('R:travel', 'RKV-Beiblatt-MaraAlbrecht-02.03.2026-09.03.2026.pdf', 2, ['TravelSupplement']),
];
