import { PDFDocument, PDFFont, PDFPage, PageSizes, StandardFonts } from '@cantoo/pdf-lib';
import { TEXTS } from '../../core/texts/text-table';
import { TravelReceiptData } from '../../recording/travel/travel-receipt.model';

const POINTS_PER_CM = 72 / 2.54;
const FONT_SIZE = 16;

// In centimetres
const LEFT = 2;
const TOP = 2;
const BOTTOM = 2;
const TEXT_WIDTH = 17;
const LINE_HEIGHT = 0.7;

/** What the standard font lacks and what has no simpler form of its own. */
const similar: Partial<Record<string, string>> = {
  ł: 'l',
  Ł: 'L',
  đ: 'd',
  Đ: 'D',
  ı: 'i',
  μ: 'µ',
  '‐': '-',
  '−': '-',
  '≤': '<=',
  '≥': '>=',
};

/** One A4 sheet with the details of a journey, more for a long diagnosis. */
export async function writeTravelSupplement(travel: TravelReceiptData): Promise<PDFDocument> {
  const texts = TEXTS.recordSubmission.travelInformation;
  const document = await PDFDocument.create();
  const font = await document.embedFont(StandardFonts.Helvetica);
  const show = makeShowable(font);
  const widthOf = (text: string) => font.widthOfTextAtSize(text, FONT_SIZE) / POINTS_PER_CM;
  let page = document.addPage(PageSizes.A4);

  draw(page, font, texts.travelDocumentId, 19 - widthOf(texts.travelDocumentId), 2);
  const facts: [title: string, value: string, top: number][] = [
    [texts.travelDocumentVNr, travel.contractNumber, 4],
    [texts.travelDocumentPerson, travel.treatedPerson, 6],
    [texts.travelDocumentDates, `${travel.travelStart} - ${travel.travelEnd}`, 8],
  ];
  for (const [title, value, top] of facts) {
    draw(page, font, title, LEFT, top);
    draw(page, font, show(value), LEFT, top + LINE_HEIGHT);
  }

  let top = 10;
  draw(page, font, texts.travelDocumentDiagnosis, LEFT, top);
  for (const line of splitIntoLines(travel.diagnosis, show, widthOf)) {
    top += LINE_HEIGHT;
    if (top > page.getHeight() / POINTS_PER_CM - BOTTOM) {
      page = document.addPage(PageSizes.A4);
      top = TOP;
    }
    draw(page, font, line, LEFT, top);
  }
  return document;
}

/** The place of the text's base line, in centimetres from the upper left corner. */
function draw(page: PDFPage, font: PDFFont, text: string, left: number, top: number): void {
  page.drawText(text, { x: left * POINTS_PER_CM, y: page.getHeight() - top * POINTS_PER_CM, size: FONT_SIZE, font });
}

/** Names and illnesses come from all over the world, the font from Western Europe: "Čapek" becomes "Capek". */
function makeShowable(font: PDFFont): (text: string) => string {
  const known = new Set(font.getCharacterSet());
  const isKnown = (text: string) => [...text].every(character => known.has(character.codePointAt(0)!));
  return text =>
    [...text.normalize('NFC').replace(/\s/g, ' ')]
      .map(character => {
        const simpler = similar[character] ?? character.normalize('NFKD').replace(/\p{M}|\p{Cf}/gu, '');
        return [character, simpler].find(isKnown) ?? '?';
      })
      .join('');
}

/** Between words where that is possible; a word that is wider than the sheet goes on in the next line. */
function splitIntoLines(text: string, show: (text: string) => string, widthOf: (text: string) => number): string[] {
  return text.split(/\r\n|\r|\n/).flatMap(paragraph => {
    const lines: string[] = [];
    let line = '';
    const add = (piece: string) => {
      if (line && widthOf((line + piece).trimEnd()) > TEXT_WIDTH) {
        lines.push(line.trimEnd());
        line = '';
      }
      line += piece;
    };
    for (const word of show(paragraph).split(/(?<= )/)) {
      const pieces = widthOf(word) > TEXT_WIDTH ? [...word] : [word];
      pieces.forEach(add);
    }
    return [...lines, line.trimEnd()];
  });
}
