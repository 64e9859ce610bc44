// @ts-check
import { LETTER_TEXTS } from './letter-texts.mjs';
import { ADDRESS, INSURER, Paper } from './paper.mjs';

/**
 * @typedef {object} Letter
 * @property {import('./letter-texts.mjs').LetterKind} kind
 * @property {string} title the subject
 * @property {string} date
 * @property {string} reference
 * @property {{ name: string, street: string, city: string }} recipient
 * @property {string} contractNumber
 * @property {string[]} [lines] paragraphs in place of the usual text
 * @property {{ label: string, amount: number }[]} [items]
 * @property {number} [total]
 */

const euros = new Intl.NumberFormat('de-DE', { style: 'currency', currency: 'EUR' });

/** A letter as the insurer sends it. @param {Letter} letter @returns {Promise<Buffer>} */
export async function letterPdf(letter) {
  const { lines, items = [], total } = letter;
  const text = LETTER_TEXTS[letter.kind] ?? LETTER_TEXTS.letter;
  const paper = await Paper.create(letter.title);
  writeHead(paper, letter);

  for (const paragraph of lines ?? text.before(letter)) paper.write(paragraph, { after: 8 });
  if (items.length) {
    paper.row(...text.columns, { bold: true, size: 9 });
    for (const { label, amount } of items) paper.row(label, euros.format(amount));
  }
  if (total !== undefined) paper.row(text.total, euros.format(total), { bold: true });
  paper.write('', { size: 9 });
  for (const paragraph of lines ? [] : text.after(letter)) paper.write(paragraph, { after: 8 });

  paper.keepTogether(60);
  paper.write('Freundliche Grüße', { after: 12 });
  paper.write(`Ihre ${INSURER}`);
  return paper.save();
}

/** Address field and reference block stand where the window of the envelope expects them. @param {Paper} paper @param {Letter} letter */
function writeHead(paper, { title, date, reference, recipient, contractNumber }) {
  paper.moveTo(47);
  paper.write(`${INSURER} · ${ADDRESS}`, { size: 7, grey: true, after: 8 });
  for (const line of [recipient.name, recipient.street, recipient.city]) paper.write(line);

  paper.moveTo(50);
  const facts = { Datum: date, Vertragsnummer: contractNumber, 'Unser Zeichen': reference, Telefon: '030-23125-200' };
  for (const [label, value] of Object.entries(facts)) {
    paper.write(label, { left: 135, size: 7.5, grey: true });
    paper.write(value, { left: 135, size: 9.5, width: 155, after: 3 });
  }

  paper.moveTo(98);
  paper.write(title, { bold: true, size: 13, after: 12 });
  paper.write(`Guten Tag ${recipient.name},`, { after: 8 });
}
