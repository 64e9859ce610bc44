// @ts-check
/** Turns the body of a sent submission into what the insurer keeps of it, and refuses what is no submission. */
import { DAY } from '../../dates.mjs';
import { pagesOfTiff } from '../../web/tiff.mjs';
import { addEvent } from './submission-life.mjs';
import { refuse } from '../../web/answers.mjs';

/** @typedef {import('../../world.mjs').World} World */
/** @typedef {import('../../world.mjs').Account} Account */
/** @typedef {import('./submission-life.mjs').Receipt} Receipt */

/** @param {World} world @param {Receipt['type']} type @param {number} pages @param {Partial<Receipt>} [more] @returns {Receipt} */
export function receiptOf(world, type, pages, more = {}) {
  const receiptId = world.nextId();
  const invoice = { number: `RE-${receiptId}`, at: world.now() - 12 * DAY, amount: 45 + ((Number(receiptId) * 53) % 300) + 0.35 };
  return {
    receiptId,
    type,
    status: 'RECEIVED',
    pageIds: Array.from({ length: pages }, () => world.nextId()),
    numberOfPages: pages,
    ...(type === 'BARCODE' && { invoice }),
    ...(type === 'PDF' && { filenamePdf: 'Rechnung.pdf' }),
    ...more,
  };
}

/**
 * @param {World} world @param {Account} account
 * @param {{ clientRequestId: string, referenceSubmissionId?: string, contract: string, labels: string[], receipts: Receipt[], at?: number, movesByTime?: boolean }} received
 */
export function addReceivedSubmission(world, account, { at = world.now(), movesByTime = false, ...received }) {
  /** @type {import('./submission-life.mjs').Submission} */
  const submission = {
    submissionId: world.nextId(),
    receivedAt: at,
    status: 'RECEIVED',
    movedAt: at,
    read: true,
    movesByTime,
    claimIds: [],
    questions: [],
    events: [],
    ...received,
  };
  addEvent(world, submission, 'RECEIVED', 'STATUS', at);
  account.submissions.push(submission);
  return submission;
}

/**
 * The receipts of a submission as it arrived. Whatever a real backend could not work with is refused.
 * @param {World} world @param {any} body @returns {Receipt[]}
 */
export function readReceipts(world, body) {
  if (!/^S:[0-9a-f]{64}$/.test(body?.clientRequestId ?? '')) refuse(400, '150', 'clientRequestId is not "S:" and 64 hexadecimal digits');
  if (!Array.isArray(body.labels) || body.labels.some((/** @type {any} */ label) => typeof label?.labelText !== 'string')) {
    refuse(400, '150', 'labels is no list of texts');
  }
  if (!Array.isArray(body.receipts) || body.receipts.length === 0) refuse(400, '150', 'there are no receipts');
  return body.receipts.map((/** @type {any} */ receipt) => readReceipt(world, receipt));
}

/** @param {World} world @param {any} receipt @returns {Receipt} */
function readReceipt(world, { type, numberOfPages, pagesTif, pagesPdf, filenamePdf, eACode, ePCode, additionalInfo }) {
  if (typeof additionalInfo !== 'string') refuse(400, '150', 'additionalInfo is missing');
  if (type === 'IMAGE') {
    const pages = pagesOfTiff(Buffer.from(String(pagesTif), 'base64'));
    if (pages === 0 || pages !== numberOfPages) refuse(400, '150', `the TIFF holds ${pages} pages, numberOfPages is ${numberOfPages}`);
    return receiptOf(world, 'IMAGE', pages);
  }
  if (type === 'PDF') {
    if (!Buffer.from(String(pagesPdf), 'base64').subarray(0, 1024).includes('%PDF-')) refuse(400, '150', 'pagesPdf is no PDF');
    if (!(Number.isInteger(numberOfPages) && numberOfPages > 0 && filenamePdf)) refuse(400, '150', 'a PDF without name or number of pages');
    return receiptOf(world, 'PDF', numberOfPages, { filenamePdf });
  }
  if (type === 'BARCODE') {
    if (!String(eACode).startsWith('eA') || !String(ePCode).startsWith('eP')) refuse(400, '150', 'a pair of codes is incomplete');
    return receiptOf(world, 'BARCODE', 0);
  }
  return refuse(400, '150', `there is no receipt type "${type}"`);
}
