import { submissionHasUnhandledError } from '../../postbox/rules/submission-rules';
import { isDocumentEntry, isSentServiceRequestEntry, isSentSubmissionEntry, isUnreadEntry } from '../../postbox/entries/rules/entry-rules';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';

/** Letters of the insurer, or what the user has sent and asked for. */
export type TimelineTab = 'input' | 'output';

/** What the page shows of all entries. The counts of unread entries and of all entries know nothing of the filter. */
export interface TimelineList {
  timelineViewEntriesForVirtualScroll: TimelineViewEntry[];
  totalTimelineEntries: number;
  timelineHasEntries: boolean;
  filteredTimelineEntries: number;
  filteredCountInput: number;
  filteredCountOutput: number;
  unfilteredCountInput: number;
  unfilteredCountOutput: number;
  unreadItemsInput: number;
  unreadItemsOutput: number;
  timelineHasFailedUnsentSubmissions: boolean;
  timelineHasSubmissionsWithUnhandledErrors: boolean;
  /** Where the outbox shows the first questions of the insurer, whichever tab is selected. */
  firstErroneousSubmission?: TimelineViewEntry;
  /** The first unread change in the outbox that asks nothing. */
  firstNewState?: TimelineViewEntry;
}

export interface ListFilter {
  passes: (entry: TimelineViewEntry) => boolean;
  /** The entry could not be examined. It is shown all the same, whatever its tab: rather too much than a paper too little. */
  failed: (entry: TimelineViewEntry, error: unknown) => void;
}

interface ExaminedEntry {
  entry: TimelineViewEntry;
  tab: TimelineTab;
  passes: boolean;
  isUnread: boolean;
}

export function buildTimelineList(entries: readonly TimelineViewEntry[], selectedTab: TimelineTab, filter: ListFilter): TimelineList {
  const shown: TimelineViewEntry[] = [];
  const examined: ExaminedEntry[] = [];
  for (const entry of entries) {
    const result = examine(entry, filter);
    if (result) {
      examined.push(result);
    }
    if (!result || (result.passes && result.tab === selectedTab)) {
      shown.push(entry);
    }
  }
  const count = (tab: TimelineTab, property?: 'passes' | 'isUnread') =>
    examined.filter(entry => entry.tab === tab && (!property || entry[property])).length;
  const filteredCount = { input: count('input', 'passes'), output: count('output', 'passes'), [selectedTab]: shown.length };
  const sent = examined.filter(({ tab, passes }) => tab === 'output' && passes).map(({ entry }) => entry);
  const firstErroneousSubmission = sent.find(hasQuestions);
  return {
    timelineViewEntriesForVirtualScroll: shown,
    totalTimelineEntries: entries.length,
    timelineHasEntries: entries.length > 0,
    filteredTimelineEntries: filteredCount.input + filteredCount.output,
    filteredCountInput: filteredCount.input,
    filteredCountOutput: filteredCount.output,
    unfilteredCountInput: count('input'),
    unfilteredCountOutput: count('output'),
    unreadItemsInput: count('input', 'isUnread'),
    unreadItemsOutput: count('output', 'isUnread'),
    timelineHasFailedUnsentSubmissions: entries.some(({ state }) => state === 'TRANSMISSION_FAILED'),
    timelineHasSubmissionsWithUnhandledErrors: !!firstErroneousSubmission,
    firstErroneousSubmission,
    firstNewState: sent.find(hasNewState),
  };
}

function examine(entry: TimelineViewEntry, filter: ListFilter): ExaminedEntry | undefined {
  try {
    return { entry, tab: isDocumentEntry(entry) ? 'input' : 'output', passes: filter.passes(entry), isUnread: isUnread(entry) };
  } catch (error) {
    filter.failed(entry, error);
    return undefined;
  }
}

/** Only an explicit false counts. Questions that wait for an answer are never done with. */
function isUnread({ submission, serviceRequest, document }: TimelineViewEntry): boolean {
  return (
    submission?.read === false || submissionHasUnhandledError(submission) || serviceRequest?.read === false || document?.gelesen === false
  );
}

function hasQuestions(entry: TimelineViewEntry): boolean {
  return isSentSubmissionEntry(entry) && submissionHasUnhandledError(entry.submission);
}

function hasNewState(entry: TimelineViewEntry): boolean {
  return (isSentSubmissionEntry(entry) || isSentServiceRequestEntry(entry)) && isUnreadEntry(entry) && !hasQuestions(entry);
}
