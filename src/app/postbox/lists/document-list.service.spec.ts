/*
 * Runs the service for the list of letters against a test backend with fake timers. start()
 * initialises it, then sets the level of sign-in and logs in, after which a request waits if the
 * level allows it. The tests answer the requests by hand and look at the resulting list, at the
 * flags of the timeline and at further requests after a failure, an overtaken answer or a logout.
 */
import { TestBed } from '@angular/core/testing';
import { letter } from '../../../testing/papers';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { MessageState } from '../../core/messages/message.state';
import { LoadDocuments, UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SetAuthLevel } from '../../core/user-state/user.actions';
import { ReadFailedListsAgain } from '../entries/timeline-entries.actions';
import { TimelineViewModelState } from '../entries/timeline-view-model.state';
import { DocumentListService } from './document-list.service';
import { DocumentsState } from './documents.state';

describe('DocumentListService', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  async function start(authLevel = '2') {
    const { store, backend } = startTestAppWithBackend();
    const service = TestBed.inject(DocumentListService);
    // Sets the trigger and starts watching before anyone is logged in, so the first read begins
    // only with the actions that follow.
    await service.initialize();
    store.dispatch([new SetAuthLevel(authLevel), new UserLoggedIn()]);
    await settle();
    // Asking for reads() also takes the waiting requests off the backend, so a later call returns
    // only those that came since.
    return {
      store,
      service,
      /** The reads that wait for their answer. */
      reads: () => backend.match(({ url }) => url.endsWith('/customer-documents')),
      ids: () => store.selectSnapshot(DocumentsState.documents).map(({ documentid }) => documentid),
    };
  }

  const failed = { status: 503, statusText: 'Service Unavailable' };

  it('reads once for each time that it is asked, as soon as the person may see letters', async () => {
    const { store, service, reads, ids } = await start('1');
    // At level 1 the trigger stays set without a read. Raising the level is then enough to start
    // one.
    expect(reads()).toEqual([]);
    store.dispatch(new SetAuthLevel('2'));
    const [read, ...others] = reads();
    expect(others).toEqual([]);
    read!.flush([letter()]);
    await settle();
    expect(ids()).toEqual(['D1']);
    expect(store.selectSnapshot(TimelineViewModelState.documentsLoadedAtStartup)).toBe(true);

    // As after a logout in the browser
    await service.initialize();
    // A second initialize sets the trigger again but does not watch twice; otherwise two requests
    // would wait here.
    expect(reads()).toHaveLength(1);
  });

  it('says nothing of a failure and tries again after a minute, once for several failures', async () => {
    const { store, reads, ids } = await start();
    store.dispatch(new LoadDocuments());
    // Two reads are running, and both fail. Each failure replaces the timer of the one before, so
    // a single attempt is left.
    reads().forEach(read => read.flush(null, failed));
    await vi.advanceTimersByTimeAsync(59_000);
    // One second before the minute is over there is neither a new request nor a message.
    expect([reads(), store.selectSnapshot(MessageState.messageData)]).toEqual([[], undefined]);
    await vi.advanceTimersByTimeAsync(1000);
    const again = reads();
    expect(again).toHaveLength(1);
    again[0]!.flush([letter()]);
    // Twice the waiting time passes without a request, because a success sets no timer.
    await vi.advanceTimersByTimeAsync(120_000);
    expect([ids(), reads()]).toEqual([['D1'], []]);
  });

  it('tries again at once when a page asks for what has failed', async () => {
    const { store, reads, ids } = await start();
    // An answer without a body counts as a failure, even though the request itself succeeded.
    reads()[0]!.flush(null);
    await settle();
    expect(store.selectSnapshot(TimelineViewModelState.failedLists)).toEqual(['documents']);
    store.dispatch(new ReadFailedListsAgain());
    // The request is already there, without any time having passed, so it does not come from the
    // timer.
    reads()[0]!.flush([letter()]);
    await settle();
    expect([ids(), store.selectSnapshot(TimelineViewModelState.failedLists)]).toEqual([['D1'], []]);
  });

  it('keeps the newest list when an older answer comes late', async () => {
    const { store, reads, ids } = await start();
    store.dispatch(new LoadDocuments());
    const [older, newer] = reads();
    newer!.flush([letter({ documentid: 'new' })]);
    await settle();
    // The newer answer was read number 2. This one is number 1, which is not above 2, and so its
    // list is dropped.
    older!.flush([letter({ documentid: 'old' })]);
    await settle();
    expect(ids()).toEqual(['new']);
  });

  it.each([{ answer: 200 }, { answer: 401 }])('drops the answer $answer that comes after a logout', async ({ answer }) => {
    const { store, reads, ids } = await start();
    const [read] = reads();
    store.dispatch(new UserLoggedOut());
    read!.flush([letter()], { status: answer, statusText: 'Answer' });
    store.dispatch(new UserLoggedIn());
    // The login alone reads nothing, as the trigger was taken back when the first read began. A
    // timer left over from the failed answer would show itself as a request within this minute.
    await vi.advanceTimersByTimeAsync(60_000);
    expect([ids(), reads()]).toEqual([[], []]);
  });
});
