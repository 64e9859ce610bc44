/*
 * Checks how the list builder sorts entries into two tabs, counts them and picks the places to
 * scroll to, and how month headers are drawn. One array of seven entries feeds most of the tests.
 * `build` runs `buildTimelineList` on it with a filter that hides entries by their id, and boils
 * the result down to ids and plain numbers. The headers are tested by mapping entries straight
 * through `headerForTimelineGroup`.
 */
import { letterEntry, serviceRequestEntry, submissionEntry, waitingEntry } from '../../../testing/timeline-entries';
import { Submission } from '../../backend/submission/submission.model';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { getHeaderForEntry, headerForTimelineGroup } from './group-headers';
import { TimelineTab, buildTimelineList } from './list-builder';

const sent = (submissionId: string, { status = 'RECEIVED', ...more }: Partial<Submission> = {}) =>
  submissionEntry(status, { submissionId, ...more });
const waiting = waitingEntry('UNSENT');
const failedToSend = waitingEntry('TRANSMISSION_FAILED');

describe('The list of the timeline', () => {
  const failed = vi.fn();

  /** `hidden`: what the filter does not let pass. */
  function build(entries: TimelineViewEntry[], tab: TimelineTab = 'output', hidden: string[] = []) {
    const { timelineViewEntriesForVirtualScroll, firstErroneousSubmission, firstNewState, ...facts } = buildTimelineList(entries, tab, {
      // The length is never below 0, so this part hides nothing. It is there to read `filterData`:
      // an entry without it throws a TypeError here, and the test with the damaged entry relies on
      // that.
      passes: ({ entryId, filterData }) => filterData.personNames.length >= 0 && !hidden.includes(entryId),
      failed,
    });
    const shown = timelineViewEntriesForVirtualScroll.map(({ entryId }) => entryId).join(' ');
    return { ...facts, shown, question: firstErroneousSubmission?.entryId, news: firstNewState?.entryId };
  }

  // D1 and D2 belong to the inbox, the other five to the outbox. Unread there are S1, because its
  // question is open, 14 and S2. S3 has failed too, but its question is answered, so it does not
  // count. The order matters for the test of the first question and the first news.
  const entries = [
    waiting,
    letterEntry('D1', { gelesen: false }),
    sent('S1', { status: 'IM_FAILED' }),
    letterEntry('D2'),
    serviceRequestEntry('14', 'RECEIVED', { read: false }),
    sent('S2', { read: false }),
    sent('S3', { status: 'IM_FAILED', userIntervention: 'ACCEPTED' }),
  ];

  it('shows the entries of the selected tab that pass the filter, and counts those of both', () => {
    const counts = {
      totalTimelineEntries: 7,
      timelineHasEntries: true,
      filteredTimelineEntries: 5,
      filteredCountInput: 1,
      filteredCountOutput: 4,
      unfilteredCountInput: 2,
      unfilteredCountOutput: 5,
      unreadItemsInput: 1,
      unreadItemsOutput: 3,
    };
    // Hiding D1 and S3 leaves 1 of 2 and 4 of 5 entries. D1 still counts as unread, since those
    // counts pass over the filter.
    expect(build(entries, 'input', ['D1', 'S3'])).toMatchObject({ ...counts, shown: 'D2' });
    expect(build(entries, 'output', ['D1', 'S3'])).toMatchObject({ ...counts, shown: 'UNSENT S1 14 S2' });
    expect(build([])).toMatchObject({ shown: '', totalTimelineEntries: 0, timelineHasEntries: false, unreadItemsInput: 0 });
  });

  it('knows the first question and the first news of the outbox, whatever tab is selected', () => {
    // S1 is unread as well and stands before 14, but what asks a question is not news.
    const facts = { timelineHasSubmissionsWithUnhandledErrors: true, question: 'S1', news: '14' };
    expect(build(entries, 'input')).toMatchObject(facts);
    expect(build(entries, 'output')).toMatchObject(facts);
    // Without S1 no question is left, as that of S3 is answered.
    expect(build(entries, 'input', ['S1', '14'])).toMatchObject({ timelineHasSubmissionsWithUnhandledErrors: false, news: 'S2' });
  });

  it('tells of documents that could not be sent, even when the filter hides them', () => {
    const papers = [failedToSend, ...entries];
    expect(build(papers, 'output', ['TRANSMISSION_FAILED']).timelineHasFailedUnsentSubmissions).toBe(true);
    expect(build(entries).timelineHasFailedUnsentSubmissions).toBe(false);
  });

  it('shows an entry that cannot be examined in either tab, and reports it', () => {
    const damaged = { ...letterEntry('damaged'), filterData: undefined } as unknown as TimelineViewEntry;
    expect(build([sent('S1'), damaged], 'output').shown).toBe('S1 damaged');
    expect(build([sent('S1'), damaged], 'input').shown).toBe('damaged');
    expect(failed).toHaveBeenCalledWith(damaged, expect.any(TypeError));
  });

  it('draws a header above each month and above what could not be sent', () => {
    const papers = [
      failedToSend,
      sent('S1', { submissionDate: '05.03.2024-10:00:00' }),
      sent('S2', { submissionDate: '01.03.2024-10:00' }),
      sent('S3', { submissionDate: '29.02.2024' }),
    ];
    // `map` hands over entry, index and array, just what the function takes. S2 gets no header
    // because its text equals that of S1. The three ways to write a date make no difference: day,
    // month and year at the beginning are enough.
    expect(papers.map(headerForTimelineGroup)).toEqual([
      { css: 'textColorError', text: 'Dokumente nicht gesendet' },
      { css: 'textColorBlack', text: 'März 2024' },
      undefined,
      { css: 'textColorBlack', text: 'Februar 2024' },
    ]);
    const thisMonth = new Date().toLocaleDateString('de', { month: 'long', year: 'numeric' });
    // A date that cannot be read falls into the current month.
    expect(getHeaderForEntry(sent('S4', { submissionDate: 'gestern' }))).toBe(thisMonth);
  });
});
