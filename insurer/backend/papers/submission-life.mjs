// @ts-check
/**
 * What happens to papers after they have arrived: they are recognised, worked on and settled, or questions come up.
 * Time moves them on by itself; tests and the demo data move them with `moveSubmission`.
 */
import { MINUTE } from '../../dates.mjs';
import { settlementOf } from './settlements.mjs';

/** @typedef {import('../../world.mjs').World} World */
/** @typedef {import('../../world.mjs').Account} Account */
/**
 * @typedef {object} Receipt
 * @property {string} receiptId
 * @property {'IMAGE' | 'BARCODE' | 'PDF'} type
 * @property {string} status
 * @property {string[]} pageIds
 * @property {string} [filenamePdf]
 * @property {number} numberOfPages
 * @property {{ number: string, at: number, amount: number }} [invoice] what a pair of codes says
 */
/** @typedef {{ errorId: string, errorType: string, incorrectPages: string[], errorTitle: string, errorDetail: string }} Question */
/** @typedef {{ eventId: string, event: string, at: number, eventType: 'STATUS' | 'USER_INTERVENTION' }} SubmissionEvent */
/**
 * @typedef {object} Submission
 * @property {string} submissionId
 * @property {string} clientRequestId
 * @property {string} [referenceSubmissionId]
 * @property {string} contract
 * @property {number} receivedAt
 * @property {string} status
 * @property {number} movedAt
 * @property {string} [userIntervention]
 * @property {number} [decidedAt]
 * @property {boolean} read
 * @property {boolean} movesByTime what tests and the demo data put here stays as they left it
 * @property {string[]} labels
 * @property {string[]} claimIds
 * @property {Receipt[]} receipts
 * @property {Question[]} questions
 * @property {SubmissionEvent[]} events
 */

/** The way of papers that raise no question, with the time that each step takes. */
const USUAL_WAY = {
  RECEIVED: { next: 'INBOUND_SUCCESSFUL', after: MINUTE },
  INBOUND_SUCCESSFUL: { next: 'IM_SUCCESSFUL', after: 2 * MINUTE },
  IM_SUCCESSFUL: { next: 'FINISHED_SETTLEMENT_SUCCESSFUL', after: 10 * MINUTE },
};

/** What a status has behind it. */
const BEFORE = {
  INBOUND_SUCCESSFUL: 'RECEIVED',
  INBOUND_PARTLY_SUCCESSFUL: 'RECEIVED',
  INBOUND_FAILED: 'RECEIVED',
  IM_SUCCESSFUL: 'INBOUND_SUCCESSFUL',
  IM_PARTLY_SUCCESSFUL: 'INBOUND_SUCCESSFUL',
  IM_FAILED: 'INBOUND_SUCCESSFUL',
  FINISHED_IM_SUCCESSFUL: 'IM_SUCCESSFUL',
  FINISHED_IM_PARTLY_SUCCESSFUL: 'IM_PARTLY_SUCCESSFUL',
  FINISHED_SETTLEMENT_SUCCESSFUL: 'IM_SUCCESSFUL',
  FINISHED_SETTLEMENT_PARTLY_SUCCESSFUL: 'IM_PARTLY_SUCCESSFUL',
};

export const SUBMISSION_STATUSES = ['RECEIVED', ...Object.keys(BEFORE)];

const RAISES_QUESTIONS = /FAILED|IM_PARTLY|SETTLEMENT_PARTLY/;

const QUESTIONS = {
  BARCODE_FAILED: ['Barcode nicht lesbar', 'Wir konnten die Barcodes dieser Rechnung nicht auswerten.'],
  PAGES_MISSING: ['Es fehlen Seiten', 'Die Rechnung ist nicht vollständig. Bitte senden Sie uns alle Seiten.'],
  PAGES_INCOMPLETE: ['Seite abgeschnitten', 'Der Rand der Seite fehlt. Bitte fotografieren Sie die ganze Seite.'],
  SEVERAL_DOCUMENTS_IN_PHOTO: ['Mehrere Dokumente auf einem Foto', 'Bitte fotografieren Sie jedes Dokument einzeln.'],
  PAGES_NOT_READABLE: ['Seite nicht lesbar', 'Das Foto ist unscharf. Bitte fotografieren Sie die Seite bei gutem Licht noch einmal.'],
  CONTRACT_NOT_FOUND: ['Vertrag nicht gefunden', 'Wir konnten die Dokumente keinem Vertrag zuordnen.'],
};

/** @param {string} status @returns {string[]} from the arrival to this status */
export function wayTo(status) {
  const before = BEFORE[/** @type {keyof typeof BEFORE} */ (status)];
  return before ? [...wayTo(before), status] : [status];
}

/**
 * Gives a submission its next status, with the event, the questions and the settlement that belong to it.
 * @param {World} world @param {Account} account @param {Submission} submission @param {string} status
 * @param {{ at?: number, question?: string, amounts?: number[] }} [details]
 */
export function moveSubmission(world, account, submission, status, { at = world.now(), question, amounts } = {}) {
  if (!SUBMISSION_STATUSES.includes(status)) {
    throw new Error(`There is no submission status "${status}"`);
  }
  submission.status = status;
  submission.movedAt = at;
  submission.read = false;
  addEvent(world, submission, status, 'STATUS', at);
  const receiptStatus = status.replace(/^FINISHED_(IM_)?(SETTLEMENT_)?/, 'IM_').replace('INBOUND_PARTLY_SUCCESSFUL', 'INBOUND_SUCCESSFUL');
  submission.receipts.forEach(receipt => (receipt.status = receiptStatus));
  if (RAISES_QUESTIONS.test(status) && submission.questions.length === 0) {
    submission.questions.push(askAbout(world, submission, question));
  }
  if (status.startsWith('FINISHED_SETTLEMENT')) {
    const claimId = world.nextId('00');
    submission.claimIds.push(claimId);
    world.addLetter(account, {
      subject: 'Ihre Leistungsabrechnung',
      at,
      contract: submission.contract,
      reference: claimId,
      settlement: settlementOf(submission, amounts),
    });
  }
}

/** @param {Submission} submission @returns {{ next: string, after: number } | undefined} */
const nextStep = ({ status }) => USUAL_WAY[/** @type {keyof typeof USUAL_WAY} */ (status)];

/** Moves on what time has moved on since the last look. @param {World} world @param {Account} account */
export function moveSubmissionsByTime(world, account) {
  for (const submission of account.submissions.filter(({ movesByTime, userIntervention }) => movesByTime && !userIntervention)) {
    let step = nextStep(submission);
    while (step && world.now() >= submission.movedAt + step.after) {
      moveSubmission(world, account, submission, step.next, { at: submission.movedAt + step.after });
      step = nextStep(submission);
    }
  }
}

/**
 * The customer closes the questions, sends the papers anew or marks the matter as done.
 * @param {World} world @param {Submission} submission @param {'ACCEPTED' | 'RESUBMITTED' | 'CANCELLED'} decision
 */
export function decide(world, submission, decision) {
  const precise = `${decision}_${submission.status}`;
  const intervention = /^(ACCEPTED|RESUBMITTED)_(INBOUND_FAILED|IM_PARTLY_SUCCESSFUL|IM_FAILED)$/.test(precise) ? precise : decision;
  submission.userIntervention = intervention;
  submission.decidedAt = world.now();
  addEvent(world, submission, intervention, 'USER_INTERVENTION', submission.decidedAt);
}

/** @param {World} world @param {Submission} submission @param {string} event @param {SubmissionEvent['eventType']} eventType @param {number} at */
export function addEvent(world, submission, event, eventType, at) {
  submission.events.push({ eventId: world.nextId(), event, at, eventType });
}

/** @param {World} world @param {Submission} submission @param {string} [errorType] @returns {Question} */
function askAbout(world, submission, errorType) {
  const withPages = submission.receipts.find(receipt => receipt.pageIds.length > 0);
  const type = errorType ?? (withPages ? 'PAGES_NOT_READABLE' : 'BARCODE_FAILED');
  const texts = QUESTIONS[/** @type {keyof typeof QUESTIONS} */ (type)];
  if (!texts) {
    throw new Error(`There is no question "${type}"`);
  }
  return {
    errorId: world.nextId(),
    errorType: type,
    incorrectPages: type === 'BARCODE_FAILED' || !withPages ? [] : withPages.pageIds.slice(-1),
    errorTitle: texts[0],
    errorDetail: texts[1],
  };
}
