// @ts-check
import { readFileSync } from 'node:fs';
import { PDFDocument, StandardFonts, rgb } from '@cantoo/pdf-lib';

/** @typedef {import('@cantoo/pdf-lib').PDFFont} PDFFont */
/** @typedef {{ bold?: boolean, size?: number, grey?: boolean, after?: number }} TextStyle */

export const INSURER = 'Valdoria Deutschland Krankenversicherung';
export const ADDRESS = 'Hügellichtallee 7, 10000 Berlin';

const MM = 72 / 25.4;
const A4 = { width: 210 * MM, height: 297 * MM };
const LEFT = 25 * MM;
const RIGHT = A4.width - 20 * MM;
const BOTTOM = 32 * MM;
const COLOURS = { text: rgb(0.11, 0.13, 0.19), grey: rgb(0.35, 0.38, 0.47), line: rgb(0.85, 0.86, 0.89) };

/** The brand's logo as shapes with their colours. @type {{ colour: ReturnType<typeof rgb>, path: string }[]} */
const LOGO = [
  ...readFileSync(new URL('../../src/assets/pictures/valdoria/brand/logo.svg', import.meta.url), 'utf8').matchAll(
    /fill="#(\w{6})" d="([^"]+)"/g,
  ),
].map(([, colour = '', path = '']) => {
  const [red = 0, green = 0, blue = 0] = [...Buffer.from(colour, 'hex')].map(value => value / 255);
  return { colour: rgb(red, green, blue), path };
});

/** Sheets of A4 that are written from top to bottom; a new one begins when the last is full. */
export class Paper {
  /** The next free height, from the top as a letter is measured. */
  y = 0;

  /** @param {PDFDocument} pdf @param {{ regular: PDFFont, bold: PDFFont }} fonts */
  constructor(pdf, fonts) {
    this.pdf = pdf;
    this.fonts = fonts;
    this.characters = new Set(fonts.regular.getCharacterSet());
    this.page = this.#newPage();
  }

  /** @param {string} title shown by the reader in its window */
  static async create(title) {
    const pdf = await PDFDocument.create();
    const fonts = { regular: await pdf.embedFont(StandardFonts.Helvetica), bold: await pdf.embedFont(StandardFonts.HelveticaBold) };
    pdf.setTitle(title, { showInWindowTitleBar: true });
    pdf.setAuthor(INSURER);
    pdf.setLanguage('de-DE');
    return new Paper(pdf, fonts);
  }

  #newPage() {
    const page = this.pdf.addPage([A4.width, A4.height]);
    for (const { colour, path } of LOGO) page.drawSvgPath(path, { x: RIGHT - 123, y: A4.height - 15 * MM, scale: 0.43, color: colour });
    this.y = 45 * MM;
    return page;
  }

  /** Goes on at a fixed height. @param {number} millimetres from the top */
  moveTo(millimetres) {
    this.y = millimetres * MM;
  }

  /** @param {number} height what comes next must not be torn apart */
  keepTogether(height) {
    if (this.y + height > A4.height - BOTTOM) this.page = this.#newPage();
  }

  /** @param {string} text @param {TextStyle & { left?: number, width?: number }} [style] `left` in millimetres from the edge */
  write(text, { bold = false, size = 10.5, grey = false, after = 0, left = 0, width = RIGHT - LEFT } = {}) {
    const font = bold ? this.fonts.bold : this.fonts.regular;
    const lineHeight = size * 1.4;
    for (const line of this.#wrap(text, font, size, width)) {
      this.keepTogether(lineHeight);
      this.#draw(line, left ? left * MM : LEFT, this.y + size, font, size, grey);
      this.y += lineHeight;
    }
    this.y += after;
  }

  /** A row with its value at the right margin and a line below. @param {string} label @param {string} value @param {TextStyle} [style] */
  row(label, value, { bold = false, size = 10.5 } = {}) {
    const font = bold ? this.fonts.bold : this.fonts.regular;
    const valueWidth = font.widthOfTextAtSize(this.#printable(value), size);
    const lines = this.#wrap(label, font, size, RIGHT - LEFT - valueWidth - 20);
    this.keepTogether(lines.length * size * 1.4 + 10);
    const top = this.y;
    this.#draw(value, RIGHT - valueWidth, top + 5 + size, font, size, false);
    lines.forEach((line, index) => this.#draw(line, LEFT, top + 5 + size + index * size * 1.4, font, size, false));
    this.y = top + lines.length * size * 1.4 + 10;
    this.#line(this.y);
  }

  /** Numbers the pages and closes the document. */
  async save() {
    const pages = this.pdf.getPages();
    pages.forEach((page, index) => {
      this.page = page;
      const top = A4.height - 22 * MM;
      this.#line(top);
      this.#draw(`${INSURER} · ${ADDRESS} · www.valdoria.example`, LEFT, top + 14, this.fonts.regular, 7.5, true);
      const number = `Seite ${index + 1} von ${pages.length}`;
      this.#draw(number, RIGHT - this.fonts.regular.widthOfTextAtSize(number, 7.5), top + 14, this.fonts.regular, 7.5, true);
    });
    return Buffer.from(await this.pdf.save());
  }

  /** @param {string} text @param {number} x @param {number} y from the top @param {PDFFont} font @param {number} size @param {boolean} grey */
  #draw(text, x, y, font, size, grey) {
    this.page.drawText(this.#printable(text), { x, y: A4.height - y, font, size, color: grey ? COLOURS.grey : COLOURS.text });
  }

  /** @param {number} y */
  #line(y) {
    this.page.drawLine({ start: { x: LEFT, y: A4.height - y }, end: { x: RIGHT, y: A4.height - y }, thickness: 0.6, color: COLOURS.line });
  }

  /** The built-in fonts know Western European letters only; others lose their accent. @param {string} text */
  #printable(text) {
    const known = [...text.replace(/\u00ad/g, '').replace(/\s/g, ' ')].map(char => {
      const plain = char.normalize('NFD').charAt(0);
      return [char, plain].find(each => this.characters.has(each.codePointAt(0) ?? 0)) ?? '?';
    });
    return known.join('');
  }

  /** @param {string} text @param {PDFFont} font @param {number} size @param {number} width @returns {string[]} */
  #wrap(text, font, size, width) {
    /** @param {string} line */
    const fits = line => font.widthOfTextAtSize(line, size) <= width;
    const lines = [''];
    for (const word of this.#printable(text).split(' ')) {
      const line = lines.at(-1) ?? '';
      const longer = line ? `${line} ${word}` : word;
      if (fits(longer)) lines[lines.length - 1] = longer;
      else lines.push(...breakWord(word, fits));
    }
    return lines.filter((line, index) => line || index > 0 || lines.length === 1);
  }
}

/** A word that is wider than the paper, such as a long file name, goes on in the next line. @param {string} word @param {(text: string) => boolean} fits */
function breakWord(word, fits) {
  const parts = [''];
  for (const char of word) {
    if (fits((parts.at(-1) ?? '') + char)) parts[parts.length - 1] += char;
    else parts.push(char);
  }
  return parts;
}
