/*
 * Builds timeline entries for tests by filling in plain model objects and passing them through the
 * app's own create functions, so the entries follow the real rules. Each builder takes what a test
 * cares about, and most accept further fields that override the defaults. All entries share the
 * same line lengths.
 */
import { DocumentMetaData } from '../app/backend/documents/document.model';
import { ServiceRequest } from '../app/backend/submission/service-request.model';
import { Submission } from '../app/backend/submission/submission.model';
import { ToBeSentSubmission } from '../app/submission/queue/to-be-sent-submission.model';
import * as create from '../app/postbox/entries/rules/create-entries';
import { TimelineViewEntry } from '../app/postbox/entries/timeline-view.model';

/** As on a usual phone */
const LINES = { lineLengthTitle: 23, lineLengthState: 32 };

/** Answers the submissions that are given its reference as claim. */
export const SETTLEMENT = letter('Ihre Leistungsabrechnung', { ordnungsbegriff: '4711', gelesen: false });

/** One that was read, where nothing else is said. */
export function letter(betreff: string, more: Partial<DocumentMetaData> = {}): DocumentMetaData {
  const sent = { versanddatum: '11.03.2026-10:15', versandzeit: '10:15' };
  // The subject doubles as the document id, so two letters with one subject need different ids
  // through the overrides, which are spread last and win.
  return { documentid: betreff, betreff, ...sent, ordnungsbegriff: '', gelesen: true, vnr: '1', ...more };
}

export function letterEntry(betreff: string, more: Partial<DocumentMetaData> = {}, requests: ServiceRequest[] = []): TimelineViewEntry {
  return create.createDocumentEntry(letter(betreff, more), [], requests, LINES);
}

/**
 * The status doubles as the submission id. Two entries of the same status in one list need an id
 * of their own in the overrides.
 */
export function submissionEntry(status: Submission['status'], more: Partial<Submission> = {}): TimelineViewEntry {
  const size = { numberOfReceipts: 1, numberOfPages: 2, received: {} };
  // Overrides replace whole fields: a given received object takes the place of the empty one and
  // is not merged.
  const submission = { submissionId: status, submissionDate: '09.03.2026-10:15:30', status, ...size, ...more };
  return create.createSentSubmissionEntry(submission, [SETTLEMENT], LINES);
}

export function serviceRequest(permissionId: string, status: ServiceRequest['status'], more: Partial<ServiceRequest> = {}): ServiceRequest {
  const requestData = { date: '05.03.2026', contractId: '1', personNumber: '1', name: 'Mara Albrecht' };
  return { serviceRequestId: permissionId, permissionId, status, requestDate: '05.03.2026-10:15:30', requestData, ...more };
}

/**
 * Borrowing the parameter list keeps this signature in step with serviceRequest.
 */
export function serviceRequestEntry(...request: Parameters<typeof serviceRequest>): TimelineViewEntry {
  return create.createServiceRequestEntry(serviceRequest(...request), [letter('Bescheinigung', { ordnungsbegriff: '18' })], LINES);
}

export function waitingEntry(sentState: ToBeSentSubmission['sentState'], transmissionFailedCount = 0): TimelineViewEntry {
  // Holds just these five fields; the cast below keeps the type checker from reporting others the
  // model requires.
  const item = { id: sentState, sentState, sentDate: '12.03.2026-10:15:30', transmissionFailedCount, transmissionFailedReason: '' };
  // One item goes in and its first entry is taken. The assertion relies on the create function
  // returning at least one.
  return create.createToBeSentEntries([item as ToBeSentSubmission], LINES)[0]!;
}
