/*
 * Runs the handler against a real store and reads the results from the timeline's state. Each test
 * begins with a queue of one failed and one running item and calls the start-up twice, so every
 * expectation also holds for a repeated start.
 */
import { TestBed } from '@angular/core/testing';
import { submission } from '../../../testing/papers';
import { startTestApp } from '../../../testing/test-app';
import { Logger } from '../../core/logging/logger';
import { AddDocuments } from '../lists/documents.actions';
import { AddSentSubmissions } from '../lists/sent-submissions.actions';
import { UnsentSubmission } from '../../submission/unsent/unsent-submission.model';
import { SetScrollPosition } from './timeline-entries.actions';
import { TimelineHandlerService } from './timeline-handler.service';
import { TimelineViewModelState } from './timeline-view-model.state';

describe('TimelineHandlerService', () => {
  async function start() {
    const { store } = startTestApp();
    const handler = TestBed.inject(TimelineHandlerService);
    const queued = (id: string, sentState: string) => ({
      id,
      sentState,
      sentDate: '05.03.2024-10:15:30',
      transmissionFailedCount: 0,
      submission: { labels: [], receipts: [] },
      unsentSubmission: { unsentReceipts: [] } as Partial<UnsentSubmission>,
    });
    const submissions = [queued('failed', 'TRANSMISSION_FAILED'), queued('running', 'IN_TRANSMISSION')];
    // The queue is in the store before start-up, because the handler's first reading of it already
    // builds the cards.
    store.reset({ ...store.snapshot(), toBeSentSubmissions: { submissions } });
    await handler.initialize();
    // The second call measures the window again but adds no subscriptions, since watch runs once.
    await handler.initialize();
    const entries = () => store.selectSnapshot(TimelineViewModelState.entries).map(({ entryId, state }) => `${entryId} ${state}`);
    return { store, handler, entries };
  }

  it('shows what changes in the queue and in the lists', async () => {
    const { store, entries } = await start();
    store.dispatch([new AddSentSubmissions([submission()]), new AddDocuments([])]);
    expect(entries()).toEqual(['failed TRANSMISSION_FAILED', 'running IN_TRANSMISSION', 'S1 RECEIVED']);
  });

  it('leaves a trace of each change in the debug log, once although start-up ran twice', async () => {
    const { store } = await start();
    // Spying begins after start-up, so the actions dispatched there are not among the calls.
    const log = vi.spyOn(TestBed.inject(Logger), 'log');
    const change = new SetScrollPosition(120);
    store.dispatch([change, new AddDocuments([])]);
    // A second subscription would log the same action twice and make this list two calls long.
    expect(log.mock.calls.filter(([, name]) => name === SetScrollPosition.type)).toEqual([
      ['TimelineHandlerService', '[TIMELINE_ENTRIES]: SetScrollPosition', change],
    ]);
    expect(log).toHaveBeenCalledWith('TimelineHandlerService', '[DOCUMENTS]: AddDocuments', expect.anything());
  });

  it('sends again only what has failed', async () => {
    const { store, handler, entries } = await start();
    // 'running' is in the queue but has not failed, and 'gone' is not in it; both pass without an
    // error and change nothing.
    for (const id of ['failed', 'running', 'gone']) await handler.resendSubmission(id);
    // The method is async, so its throw arrives as a rejected promise.
    await expect(handler.resendSubmission('')).rejects.toThrow('Can not send submission, no entryId!');
    expect(entries()).toEqual(['failed UNSENT', 'running IN_TRANSMISSION']);
    const [{ transmissionFailedCount }] = store.snapshot().toBeSentSubmissions.submissions;
    expect(transmissionFailedCount).toBe(1);
  });

  // The widths are inclusive upper bounds: 320 still takes the first row of the table, 321 already
  // the next.
  it.each([
    [320, 18, 25],
    [321, 22, 30],
    [400, 23, 32],
    [401, 26, 36],
  ])('measures the lines of the cards in a window of %i pixels', async (width, title, state) => {
    // Must come before start(), which reads the width during start-up; afterwards the lengths are
    // in the store and the stub can go.
    vi.stubGlobal('innerWidth', width);
    const { store } = await start();
    vi.unstubAllGlobals();
    expect(store.snapshot().timelineViewModel).toMatchObject({ lineLengthTitle: title, lineLengthState: state });
  });
});
