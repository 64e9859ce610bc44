// @ts-check
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { inflateSync } from 'node:zlib';
import { PDFDocument } from '@cantoo/pdf-lib';
import { letterPdf, pageImage, tariffPdf, thumbnail } from './index.mjs';

/** @typedef {import('./letter.mjs').Letter} Letter */

/** @param {Partial<Letter>} changes @returns {Letter} */
const letter = changes => ({
  kind: 'letter',
  title: 'Ihre Nachricht',
  date: '05.03.2026',
  reference: '000123',
  recipient: { name: 'Mara Albrecht', street: 'Lindenstieg 4', city: '10000 Berlin' },
  contractNumber: '12345678',
  ...changes,
});
/**
 * Amounts climb by 10.5 from zero, so three items give 0, 10.5 and 21, which add up to the 31.5
 * that the settlement case states. letterPdf prints the total it is handed and adds nothing up,
 * which is why 50 items can go with a total of 100.
 */
const items = (/** @type {number} */ count) => Array.from({ length: count }, (_, i) => ({ label: `Rechnung ${i}`, amount: i * 10.5 }));

/** @type {[name: string, pages: number, make: () => Promise<Buffer>][]} */
const pdfs = [
  ['settlement', 1, () => letterPdf(letter({ kind: 'settlement', items: items(3), total: 31.5 }))],
  ['settlement without a payment', 1, () => letterPdf(letter({ kind: 'settlement', items: items(1), total: 0 }))],
  ['long settlement', 3, () => letterPdf(letter({ kind: 'settlement', items: items(50), total: 100 }))],
  ['policy', 1, () => letterPdf(letter({ kind: 'policy', items: items(2), total: 10.5 }))],
  ['premium adjustment', 1, () => letterPdf(letter({ kind: 'premium-adjustment', items: items(2), total: 10.5 }))],
  ['certificate', 1, () => letterPdf(letter({ kind: 'certificate' }))],
  ['letter with own words and foreign letters', 1, () => letterPdf(letter({ lines: ['Łódź, 東京\nund Größe: 5 €', ''] }))],
  ['tariff', 2, () => tariffPdf('ST-100_Beschreibung.pdf')],
  ['tariff with a hostile name', 2, () => tariffPdf(`../../etc/passwd\0${'x'.repeat(300)}`)],
];
for (const [name, pages, make] of pdfs) {
  test(`${name}: a PDF that opens, with ${pages} page(s) of A4`, async () => {
    // The PDF is made inside the test, so an exception while drawing fails this case alone.
    const pdf = await PDFDocument.load(await make());
    assert.equal(pdf.getPageCount(), pages);
    // A4 is 595.28 by 841.89 points, hence the rounding. The size is checked on the first page
    // only.
    assert.deepEqual(Object.values(pdf.getPage(0).getSize()).map(Math.round), [595, 842]);
  });
}

/** @param {Buffer} png */
function readPng(png) {
  assert.equal(png.toString('latin1', 1, 4), 'PNG');
  // The signature takes 8 bytes and the whole header chunk 25, so the next chunk has its length at
  // 33 and its data at 41. This holds only while the pixel data follows the header directly and in
  // one chunk.
  const [width, height] = [png.readUInt32BE(16), png.readUInt32BE(20)];
  const data = png.subarray(41, 41 + png.readUInt32BE(33));
  return { width, height, rows: inflateSync(data) };
}

test('a scanned page has the asked size and shows its words', () => {
  const page = { title: 'Rechnung 17', lines: ['Füllung\t48,20 €'], page: 1, pages: 2 };
  const sizes = [pageImage(page), pageImage({ ...page, width: 827 }), thumbnail(page)]
    .map(readPng)
    .map(({ width, height }) => [width, height]);
  assert.deepEqual(sizes, [
    [1654, 2339],
    [827, 1170],
    [150, 212],
  ]);

  // A glyph missing from the font would make two pictures equal: ü would fall back to u, and € and
  // ß would both become a question mark.
  const variants = ['Füllung\t48,20 €', 'Fullung\t48,20 €', 'Füllung\t48,20 ß', ''].map(line => pageImage({ ...page, lines: [line] }));
  assert.equal(new Set(variants.map(png => readPng(png).rows.toString('latin1'))).size, variants.length);
});
