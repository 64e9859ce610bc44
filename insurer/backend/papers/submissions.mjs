// @ts-check
/** Papers that customers send: received exactly once, shown with their pages, questions and history. */
import { ADVISER_KEY } from '../../data/accounts.mjs';
import { dayAndSecond } from '../../dates.mjs';
import { pageImage, thumbnail } from '../../documents/index.mjs';
import { Answer, refuse } from '../../web/answers.mjs';
import { addReceivedSubmission, readReceipts } from './received-papers.mjs';
import { decide } from './submission-life.mjs';

/** @typedef {import('../../router.mjs').SignedInCall} SignedInCall */
/** @typedef {import('./submission-life.mjs').Submission} Submission */
/** @typedef {import('./submission-life.mjs').Receipt} Receipt */

/** @type {import('../../router.mjs').SignedInRoutes} */
export const submissionRoutes = {
  'GET protected/submissions': ({ account }) => account.submissions.map(submissionRecord),
  'POST protected/submissions': receive,
  'GET protected/submissions/{id}': call => submissionRecord(submissionOf(call)),
  'PUT protected/submissions/{id}': takeDecision,

  // Whoever looks at the receipts has opened the submission.
  'GET protected/submissions/{id}/receipts': call => {
    const submission = submissionOf(call);
    // moveSubmission sets this back to false with each new status, so the mark means that the
    // receipts were opened since the last change.
    submission.read = true;
    return submission.receipts.map(receiptRecord);
  },
  'GET protected/submissions/{id}/errors': call => submissionOf(call).questions,
  'GET protected/submissions/{id}/events': call =>
    submissionOf(call).events.map(({ at, ...event }) => ({ ...event, eventDate: dayAndSecond(at) })),

  'GET protected/submissions/{id}/receipts/{receiptId}/pages': call => {
    const receipt = submissionOf(call).receipts.find(({ receiptId }) => receiptId === call.parameters.receiptId);
    // A receipt that holds no page ids gives an empty list, not a refusal.
    return receipt ? pages(receipt, receipt.pageIds, pageImage) : refuse(404, '150', 'there is no such receipt');
  },
  'GET protected/submissions/{id}/errors/{errorId}/pages': call => {
    const submission = submissionOf(call);
    const question =
      submission.questions.find(({ errorId }) => errorId === call.parameters.errorId) ?? refuse(404, '150', 'there is no such question');
    // A question names pages without saying which receipt they belong to, so each receipt picks
    // out its own. Receipts that are not concerned add nothing. A question about a barcode names
    // no pages and gives an empty list.
    return submission.receipts.flatMap(receipt => {
      const wanted = receipt.pageIds.filter(pageId => question.incorrectPages.includes(pageId));
      return pages(receipt, wanted, pageImage);
    });
  },

  'POST protected/submissions-detectimagetype': ({ world, body }) =>
    body?.pageTiff ? { detectedType: world.settings.detectedImageType } : refuse(400, '150', 'pageTiff is missing'),
};

/** The same papers may arrive again when their first answer was lost: they count once. @param {SignedInCall} call */
function receive({ world, account, body }) {
  // The last condition matters when no id is sent: two missing ids are equal, and without it the
  // second such sending would be taken for a repetition. The check stands before the receipts are
  // read, so a repetition leaves nothing behind.
  if (account.submissions.some(({ clientRequestId }) => clientRequestId === body?.clientRequestId && clientRequestId)) {
    return new Answer(200, { json: {} });
  }
  const receipts = readReceipts(world, body);
  const { clientRequestId, contractNumber, labels, referenceSubmissionId, investmentAdvisorKey } = body;
  // The key may be left out. Only one that is sent and differs is refused.
  if (investmentAdvisorKey !== undefined && investmentAdvisorKey !== ADVISER_KEY) refuse(400, '150', 'unknown adviser key');
  // The search covers this account's submissions alone, so a reference to somebody else's papers
  // is refused in the next line just like an invented one.
  const corrected = account.submissions.find(({ submissionId }) => submissionId === referenceSubmissionId);
  if (referenceSubmissionId !== undefined && !corrected) refuse(400, '150', 'referenceSubmissionId is no submission of this account');
  // Without a contract number the papers go to the first contract of the account. The reference is
  // only stored when the submission it names was found. Labels arrive as objects and are kept as
  // plain texts.
  addReceivedSubmission(world, account, {
    clientRequestId,
    ...(corrected && { referenceSubmissionId }),
    contract: contractNumber ?? account.contracts[0]?.number ?? '',
    labels: labels.map((/** @type {{ labelText: string }} */ { labelText }) => labelText),
    receipts,
    movesByTime: world.settings.papersMove,
  });
  // The older submission is closed only after the new one is stored, and a decision already taken
  // on it stays. For one in IM_FAILED, decide records RESUBMITTED_IM_FAILED, for one in RECEIVED
  // just RESUBMITTED. From then on time no longer moves it.
  if (corrected && !corrected.userIntervention) decide(world, corrected, 'RESUBMITTED');
  return new Answer(201, { json: {} });
}

/** @param {SignedInCall} call */
function takeDecision(call) {
  const submission = submissionOf(call);
  const { submissionId, userIntervention } = call.body ?? {};
  // The body has to repeat the id of the path, otherwise nothing is decided.
  if (submissionId !== submission.submissionId) refuse(400, '150', 'the body is another submission');
  // RESUBMITTED cannot be chosen here. It comes about in receive, when new papers refer to this
  // submission.
  if (userIntervention !== 'ACCEPTED' && userIntervention !== 'CANCELLED') refuse(400, '150', `"${userIntervention}" is no decision`);
  // The first decision counts. A second call changes nothing, adds no event and gets the record as
  // it stands.
  if (!submission.userIntervention) decide(call.world, submission, userIntervention);
  return submissionRecord(submission);
}

/** @param {SignedInCall} call */
function submissionOf({ account, parameters }) {
  return (
    account.submissions.find(({ submissionId }) => submissionId === parameters.id) ?? refuse(404, '150', 'there is no such submission')
  );
}

/** @param {Submission} submission */
function submissionRecord({
  submissionId,
  referenceSubmissionId,
  receivedAt,
  status,
  userIntervention,
  decidedAt,
  read,
  labels,
  claimIds,
  receipts,
}) {
  // Labels have no id of their own, so one is made from their place: the second label of
  // submission 12 is "12-2". These ids hold as long as the order of the labels does. The date of
  // the decision is missing until there is one.
  return {
    submissionId,
    referenceSubmissionId,
    submissionDate: dayAndSecond(receivedAt),
    status,
    userIntervention,
    userInterventionDate: decidedAt && dayAndSecond(decidedAt),
    read,
    labels: labels.map((labelText, place) => ({ labelId: `${submissionId}-${place + 1}`, labelText })),
    claimIds,
    numberOfReceipts: receipts.length,
    numberOfPages: receipts.reduce((sum, { numberOfPages }) => sum + numberOfPages, 0),
  };
}

/** @param {Receipt} receipt */
function receiptRecord(receipt) {
  const { receiptId, type, status, pageIds, filenamePdf, numberOfPages, invoice } = receipt;
  if (type === 'BARCODE') {
    // A barcode receipt is described by what its codes say and not by pages. When no invoice is
    // known, the three invoice fields stay undefined.
    return {
      receiptId,
      type,
      status,
      invoiceNumber: invoice?.number,
      invoiceDate: invoice && dayAndSecond(invoice.at),
      invoiceAmount: invoice?.amount,
    };
  }
  // The thumbnails come back in the order of pageIds, and the pairing by place below depends on
  // that.
  const thumbnails = pages(receipt, pageIds, thumbnail);
  return {
    receiptId,
    type,
    status,
    pages: pageIds.map((pageId, place) => ({ pageId, thumbnail: thumbnails[place] })),
    ...(type === 'PDF' && { filenamePdf, numberOfPages }),
  };
}

/** @param {Receipt} receipt @param {string[]} pageIds @param {typeof pageImage} draw @returns {string[]} Base64 */
function pages({ receiptId, type, pageIds: all }, pageIds, draw) {
  const title = `${type === 'PDF' ? 'Dokument' : 'Rechnung'} ${receiptId}`;
  // The number is counted within the whole receipt, even when only some pages are wanted. If just
  // the last of three pages is in question, it is drawn as page 3 of 3, not 1 of 1.
  return pageIds.map(pageId => draw({ title, page: all.indexOf(pageId) + 1, pages: all.length }).toString('base64'));
}
