import { sortableTime } from '../../../core/common/dates';
import { isDocumentTitleDoubleLine } from '../../rules/document-rules';
import { isServiceRequestStateDoubleLine } from '../../rules/service-request-rules';
import { isSubmissionStateDoubleLine } from '../../rules/submission-rules';
import { CARD_GAP } from '../card-gap';
import { LineLengths, TimelineEntryType, TimelineViewEntry } from '../timeline-view.model';

/** In pixels, with the gap below the card. */
const HEIGHTS = {
  singleLine: 99 + CARD_GAP,
  twoLinesOfState: 117 + CARD_GAP,
  twoLinesOfTitle: 125 + CARD_GAP,
  failedTransmission: 168 + CARD_GAP,
  /** Waits for its turn: it takes its place, but shows no card. */
  waiting: 99,
};

type Entry = Pick<TimelineViewEntry, 'type'> | undefined;

const isOneOfTypes = (entry: Entry, ...types: TimelineEntryType[]) => !!entry && types.includes(entry.type);

export function isSentSubmissionEntry(entry: Entry): boolean {
  return isOneOfTypes(entry, 'SentSubmissionOpen', 'SentSubmissionCompleted');
}
export function isToBeSentSubmissionEntry(entry: Entry): boolean {
  return isOneOfTypes(entry, 'ToBeSentSubmission');
}
export function isSentServiceRequestEntry(entry: Entry): boolean {
  return isOneOfTypes(entry, 'SentServiceRequestOpen', 'SentServiceRequestCompleted');
}
export function isDocumentEntry(entry: Entry): boolean {
  return isOneOfTypes(entry, 'Document');
}

/** A state that has changed since the user looked. Letters are counted for themselves. */
export function isUnreadEntry({ submissionTimelineGuiData, serviceRequestTimelineGuiData }: TimelineViewEntry): boolean {
  return !!(submissionTimelineGuiData?.isUnread || serviceRequestTimelineGuiData?.isUnread);
}

export function getEntryHeight(entry: Omit<TimelineViewEntry, 'height'>, { lineLengthTitle, lineLengthState }: LineLengths): number {
  const { document, submission, serviceRequest, state } = entry;
  if (document) {
    return isDocumentTitleDoubleLine(document, lineLengthTitle) ? HEIGHTS.twoLinesOfTitle : HEIGHTS.singleLine;
  }
  if (submission) {
    return isSubmissionStateDoubleLine(submission, lineLengthState) ? HEIGHTS.twoLinesOfState : HEIGHTS.singleLine;
  }
  if (serviceRequest) {
    const { permissionId, status } = serviceRequest;
    return isServiceRequestStateDoubleLine(permissionId, status, lineLengthState) ? HEIGHTS.twoLinesOfState : HEIGHTS.singleLine;
  }
  if (state === 'TRANSMISSION_FAILED') {
    return HEIGHTS.failedTransmission;
  }
  return state === 'IN_TRANSMISSION' ? HEIGHTS.singleLine : HEIGHTS.waiting;
}

/** Newest first. Of the same second those that stood first stay first; an entry whose date nobody can read stands at the end. */
export function mergeAndSort(first: TimelineViewEntry[], second: TimelineViewEntry[]): TimelineViewEntry[] {
  return [...first, ...second]
    .map(entry => ({ entry, time: sortableTime(entry.entryDate) }))
    .sort((one, other) => (one.time === other.time ? 0 : one.time < other.time ? 1 : -1))
    .map(({ entry }) => entry);
}
