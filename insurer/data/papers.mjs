// @ts-check
/**
 * Papers in the few words in which the demo accounts and tests describe them, and how they get into an account:
 * letters of the insurer, sent papers, and requests for certificates or changes.
 */
import { onDay } from '../dates.mjs';
import { fullName } from './person.mjs';
import { moveSubmission, wayTo } from '../backend/papers/submission-life.mjs';
import { addReceivedSubmission, receiptOf } from '../backend/papers/received-papers.mjs';
import { settlement } from '../backend/papers/settlements.mjs';
import { addServiceRequest, moveServiceRequest } from '../backend/papers/request-life.mjs';

/** @typedef {{ daysAgo: number, time?: string, contract?: string }} When `time` is "HH:mm" */
/** @typedef {{ claim?: string }} Claim a letter answers all sent papers with the same one */
/** @typedef {When & Claim & { letter: string, unread?: boolean, bills?: number[] }} LetterPaper bills make it a settlement */
/**
 * @typedef {When & Claim & {
 *   sent: string, person?: string, photos?: number[], pdfs?: number[], barcodes?: number, question?: string, unread?: boolean
 * }} SentPaper `sent` is the status; photos and PDFs are given by their page counts
 */
/** @typedef {When & { request: string, status: 'RECEIVED' | 'BACKOFFICE' | 'FINISHED', person?: string, unread?: boolean }} RequestPaper `request` is the request type id */
/** @typedef {LetterPaper | SentPaper | RequestPaper} Paper */

/** @typedef {import('../world.mjs').World} World */
/** @typedef {import('../world.mjs').Account} Account */

/** @param {World} world @param {Account} account @param {Paper[]} papers */
export function filePapers(world, account, papers) {
  for (const paper of papers) {
    const at = Math.min(onDay(world.now(), -paper.daysAgo, paper.time), world.now());
    const contract = paper.contract ?? account.contracts[0]?.number ?? '';
    if ('letter' in paper) {
      fileLetter(world, account, paper, contract, at);
    } else if ('sent' in paper) {
      fileSent(world, account, paper, contract, at);
    } else {
      fileRequest(world, account, paper, contract, at);
    }
  }
  account.submissions.sort((a, b) => a.receivedAt - b.receivedAt);
  account.serviceRequests.sort((a, b) => a.requestedAt - b.requestedAt);
}

/** @param {World} world @param {Account} account @param {LetterPaper} paper @param {string} contract @param {number} at */
function fileLetter(world, account, paper, contract, at) {
  world.addLetter(account, {
    subject: paper.letter,
    at,
    contract,
    reference: paper.claim,
    read: !paper.unread,
    anyway: true,
    settlement: paper.bills && settlement(paper.bills.map((amount, place) => ({ amount, at: onDay(at, -9 - place) }))),
  });
}

/** @param {World} world @param {Account} account @param {SentPaper} paper @param {string} contract @param {number} at */
function fileSent(world, account, paper, contract, at) {
  const { photos = [], pdfs = [], barcodes = 0, person, question, unread = false } = paper;
  const receipts = [
    ...photos.map(pages => receiptOf(world, 'IMAGE', pages)),
    ...pdfs.map(pages => receiptOf(world, 'PDF', pages)),
    ...Array.from({ length: barcodes }, () => receiptOf(world, 'BARCODE', 0)),
  ];
  const fullCover = account.contracts.some(
    ({ number, parties }) => number === contract && parties.some(({ tariffs }) => tariffs?.some(name => name.startsWith('Komfort'))),
  );
  const labels = [fullCover ? 'Vollversicherung' : 'Zusatzversicherung', person, contract];
  const kinds = [photos.length > 0 && 'Foto', pdfs.length > 0 && 'Pdf', barcodes > 0 && 'Barcode'];
  const submission = addReceivedSubmission(world, account, {
    clientRequestId: '',
    contract,
    labels: [...labels, ...kinds].filter(label => typeof label === 'string' && label !== '').map(String),
    receipts,
    at,
  });
  wayTo(paper.sent)
    .slice(1)
    .forEach((status, step) => {
      const reached = Math.min(onDay(at, step + 1, '11:00'), world.now());
      moveSubmission(world, account, submission, status, { at: reached, question });
    });
  submission.read = !unread;
  if (!unread) {
    account.letters.filter(letter => submission.claimIds.includes(letter.ordnungsbegriff)).forEach(letter => (letter.gelesen = true));
  }
  if (paper.claim) {
    submission.claimIds.push(paper.claim);
  }
}

/** @param {World} world @param {Account} account @param {RequestPaper} paper @param {string} contract @param {number} at */
function fileRequest(world, account, paper, contract, at) {
  const owner = account.contracts.find(({ number }) => number === contract)?.parties[0]?.person;
  const change = {
    20001: owner?.address,
    20002: owner && { adelstitel: '', doktortitel: '', vorname: owner.firstName, nachname: owner.lastName },
  };
  const name = paper.person ?? (paper.request in change && owner ? fullName(owner) : null);
  const contractData = change[/** @type {keyof typeof change} */ (Number(paper.request))];
  const request = addServiceRequest(world, account, {
    permissionId: paper.request,
    requestData: {
      contractId: contract,
      personNumber: null,
      name,
      ...(contractData && { contractData: { ...contractData } }),
    },
    at,
  });
  if (paper.status !== 'RECEIVED') {
    moveServiceRequest(world, account, request, paper.status, Math.min(onDay(at, 1, '07:45'), world.now()));
  }
  request.read = !paper.unread;
  account.letters.filter(letter => letter.ordnungsbegriff === request.serviceRequestId).forEach(letter => (letter.gelesen = !paper.unread));
}

/**
 * So many papers, spread evenly over the days: what a large family gathers. Counts what the timeline shows, so the
 * letters that answer sent papers and requests count too.
 * @param {{ count: number, days: number, contract: string, persons: string[] }} wanted
 * @returns {Paper[]}
 */
export function many({ count, days, contract, persons }) {
  /** @type {Paper[]} */
  const papers = [];
  let entries = 0;
  for (let i = 0; entries < count; i++) {
    const when = {
      contract,
      daysAgo: 2 + Math.floor((entries * days) / count),
      time: `${String(7 + (i % 12)).padStart(2, '0')}:${10 + (i % 50)}`,
    };
    const person = persons[i % persons.length];
    const kind = count - entries === 1 ? 4 : i % 5;
    if (kind === 0) papers.push({ ...when, sent: 'FINISHED_SETTLEMENT_SUCCESSFUL', person, photos: [1 + (i % 3)] });
    if (kind === 1) papers.push({ ...when, sent: 'FINISHED_SETTLEMENT_SUCCESSFUL', person, barcodes: 1 + (i % 2) });
    if (kind === 2) papers.push({ ...when, sent: 'FINISHED_IM_SUCCESSFUL', person, pdfs: [2] });
    if (kind === 3) papers.push({ ...when, request: ['16', '19', '20', '22'][i % 4], person, status: 'FINISHED' });
    if (kind === 4)
      papers.push({
        ...when,
        letter: i % 2 ? 'Ihre Leistungsabrechnung' : 'Ihre Beitragsbescheinigung',
        ...(i % 2 && { bills: [40 + i] }),
      });
    entries += kind === 2 || kind === 4 ? 1 : 2;
  }
  return papers;
}
