// @ts-check
import { ScanCanvas, textWidth } from './canvas.mjs';
import { writePng } from './png.mjs';

/**
 * @typedef {object} Page
 * @property {string} title
 * @property {string[]} [lines] a tab puts the rest of the line at the right margin; an empty line leaves a gap
 * @property {number} [page]
 * @property {number} [pages]
 * @property {number} [width] in pixels
 */

/** A4 at 200 dots per inch. */
const SHEET = { width: 1654, height: 2339 };
const MARGIN = 165;
const LINE = 48;
const LAST_LINE = SHEET.height - 2 * MARGIN;

const SAMPLE_LINES = [
  'Praxis am Hügellicht, Lindenstieg 12, 10000 Berlin',
  '',
  'Diagnose: Kontrolluntersuchung',
  '',
  'Für die ärztliche Behandlung berechnen wir nach der Gebührenordnung für Ärzte (GOÄ):',
  '',
  'Beratung (Ziffer 1)\t10,72 €',
  'Untersuchung (Ziffer 5)\t10,72 €',
  'Blutentnahme (Ziffer 250)\t4,20 €',
  'Blutbild (Ziffer 3550)\t4,02 €',
  '',
  'Rechnungsbetrag\t29,66 €',
  '',
  'Bitte überweisen Sie den Betrag innerhalb von 30 Tagen.',
  '',
  'Mit freundlichen Grüßen',
  'Ihr Praxisteam',
];

const THUMBNAIL_WIDTH = 150;
const CACHE_SIZE = 60;
/** @type {Map<string, Buffer>} */
const cache = new Map();

/** A scanned page as PNG. @param {Page} page */
export const pageImage = ({ width = SHEET.width, ...page }) => remember({ ...page, width }, () => draw(page, width));

/** The same page as a small preview. @param {Page} page */
export const thumbnail = page => pageImage({ ...page, width: THUMBNAIL_WIDTH });

/** Lists ask for the same previews again and again. @param {Page} page @param {() => Buffer} make */
function remember(page, make) {
  const key = JSON.stringify([page.title, page.lines, page.page, page.pages, page.width]);
  const image = cache.get(key) ?? make();
  cache.delete(key);
  cache.set(key, image);
  for (const oldest of cache.keys()) if (cache.size > CACHE_SIZE) cache.delete(oldest);
  return image;
}

/** @param {Page} page @param {number} width */
function draw(page, width) {
  const canvas = typeset(page);
  if (width === SHEET.width) return writePng(width, SHEET.height, 1, canvas.pixels);
  const height = Math.round((width * SHEET.height) / SHEET.width);
  return writePng(width, height, 8, canvas.resize(width, height));
}

/** @param {Page} page */
function typeset({ title, lines = SAMPLE_LINES, page = 1, pages = 1 }) {
  const canvas = new ScanCanvas(SHEET.width, SHEET.height);
  const right = SHEET.width - MARGIN;
  let y = MARGIN;
  for (const line of wrap('title', title, right - MARGIN)) {
    canvas.write(MARGIN, y, line, 'title');
    y += 74;
  }
  canvas.fill(MARGIN, y + 10, right - MARGIN, 3);
  y += 70;

  for (const line of lines) {
    const [text = '', amount = ''] = line.split('\t');
    const rows = wrap('text', text, right - MARGIN - (amount ? textWidth('text', amount) + 40 : 0));
    for (const [index, row] of rows.entries()) {
      if (y > LAST_LINE) break;
      canvas.write(MARGIN, y, row);
      if (amount && index === rows.length - 1) canvas.write(right - textWidth('text', amount), y, amount);
      y += LINE;
    }
  }

  const footer = `Seite ${page} von ${pages}`;
  canvas.write(right - textWidth('text', footer), SHEET.height - MARGIN, footer);
  return canvas;
}

/** @param {'text' | 'title'} style @param {string} text @param {number} width @returns {string[]} at least one line */
function wrap(style, text, width) {
  /** @type {string[]} */
  const rows = [];
  let row = '';
  for (const word of text.split(' ')) {
    const longer = row ? `${row} ${word}` : word;
    if (row && textWidth(style, longer) > width) {
      rows.push(row);
      row = word;
    } else {
      row = longer;
    }
  }
  return [...rows, row];
}
