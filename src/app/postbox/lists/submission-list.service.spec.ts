/*
 * Tests how the sent submissions get from the insurer into the store, against simulated answers. A
 * test sets what `insurer.answers` holds, initialises the service and dispatches the actions that
 * ask for the list. `answerAll()` then has the open calls answered and returns their names, so an
 * empty array means that nothing was read. The outcome is checked in the store: the list itself,
 * the flag that asks for it, the loading state and the failed lists.
 */
import { TestBed } from '@angular/core/testing';
import { StateResetAll } from 'ngxs-reset-plugin';
import { submission } from '../../../testing/papers';
import { startWithSentPapers } from '../../../testing/sent-papers';
import { DeleteMessage } from '../../core/messages/message.actions';
import { MessageState } from '../../core/messages/message.state';
import { ShowMessageService } from '../../core/messages/show-message.service';
import { ToastList } from '../../core/messages/toast-list';
import { LoadSubmissions, UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { AskForListsByHand, ReadFailedListsAgain } from '../entries/timeline-entries.actions';
import { TimelineViewModelState } from '../entries/timeline-view-model.state';
import { SentSubmissionsState } from './sent-submissions.state';
import { SubmissionListService } from './submission-list.service';

describe('The list of sent submissions', () => {
  function start() {
    // Comes before the app is started, so that timers set from then on are moved by the test and
    // not by the clock.
    vi.useFakeTimers();
    const { store, insurer } = startWithSentPapers('phone');
    const service = TestBed.inject(SubmissionListService);
    return { store, insurer, service, message: () => store.selectSnapshot(MessageState.messageData)?.messageText };
  }

  afterEach(() => vi.useRealTimers());

  it('is read at each login and whenever it is asked for, however often start-up has run', async () => {
    const { store, service, insurer } = start();
    insurer.answers['submissions'] = [submission({ submissionId: 'old' }), submission({ submissionId: 'new' })];
    await service.initialize();
    await service.initialize();
    // Initialising reads nothing by itself, as nobody is logged in yet. The single call after the
    // login shows that the second `initialize()` has not doubled the reading.
    expect(await insurer.answerAll()).toEqual([]);
    store.dispatch(new UserLoggedIn());
    expect(store.selectSnapshot(TimelineViewModelState.isLoading)).toBe(true);
    expect(await insurer.answerAll()).toEqual(['submissions']);
    // The answer had 'old' before 'new'; the store holds them the other way round.
    expect(store.selectSnapshot(SentSubmissionsState.submissions).map(({ submissionId }) => submissionId)).toEqual(['new', 'old']);
    expect(store.snapshot().timelineViewModel).toMatchObject({ isLoading: false, submissionsLoadedAtStartup: true });
    expect(store.selectSnapshot(SessionState.loadSubmissions)).toBe(false);
    store.dispatch(new LoadSubmissions());
    expect(await insurer.answerAll()).toEqual(['submissions']);
  });

  it('is read once more when something was sent while it was being read', async () => {
    const { store, service, insurer } = start();
    await service.initialize();
    store.dispatch(new UserLoggedIn());
    store.dispatch([new LoadSubmissions(), new LoadSubmissions()]);
    // The login starts the first read, and both requests fall into it. One further read serves
    // them together: two calls, not three.
    expect(await insurer.answerAll()).toEqual(['submissions', 'submissions']);
    expect(store.selectSnapshot(SessionState.loadSubmissions)).toBe(false);
  });

  it.each([
    { reason: 'the call fails', answer: undefined },
    { reason: 'the answer is no list', answer: { message: 'null' } },
  ])('stays as it was when it cannot be read: $reason', async ({ answer }) => {
    const { store, service, insurer, message } = start();
    insurer.answers['submissions'] = [submission()];
    await service.initialize();
    store.dispatch(new UserLoggedIn());
    await insurer.answerAll();
    insurer.answers['submissions'] = answer;
    // Asking by hand comes first, so that the read that follows counts as wanted by the user and
    // its failure is told.
    store.dispatch([new AskForListsByHand(), new LoadSubmissions()]);
    await insurer.answerAll();
    expect(message()).toMatch(/^Es ist ein Fehler aufgetreten. \(Fehlercode 999\)/);
    expect(store.selectSnapshot(SentSubmissionsState.submissions)).toHaveLength(1);
    // A failed read ends the request and the loading state as well, while the entry read before
    // stays in the list.
    expect(store.selectSnapshot(SessionState.loadSubmissions)).toBe(false);
    expect(store.selectSnapshot(TimelineViewModelState.isLoading)).toBe(false);
  });

  it('tells of a failure only who has asked by hand, as the pages say themselves what is missing', async () => {
    const { store, service, insurer, message } = start();
    const read = async (...actions: object[]) => {
      // The message of an earlier read is removed first, so that the second value returned tells
      // of this read alone.
      store.dispatch([new DeleteMessage(), ...actions]);
      return [await insurer.answerAll(), !!message(), store.selectSnapshot(TimelineViewModelState.failedLists)];
    };
    await service.initialize();
    delete insurer.answers['submissions'];
    expect(await read(new UserLoggedIn())).toEqual([['submissions'], false, ['submissions']]);
    expect(await read(new AskForListsByHand(), new LoadSubmissions())).toEqual([['submissions'], true, ['submissions']]);
    // Having asked by hand holds for one read: the next failure is silent again, though the list
    // stays among the failed ones.
    expect(await read(new LoadSubmissions())).toEqual([['submissions'], false, ['submissions']]);
    expect(await read(new ReadFailedListsAgain())).toEqual([['submissions'], false, ['submissions']]);
    insurer.answers['submissions'] = [];
    expect(await read(new ReadFailedListsAgain())).toEqual([['submissions'], false, []]);
    // The read before this one succeeded, so no failed list is left and no call is made.
    expect(await read(new ReadFailedListsAgain())).toEqual([[], false, []]);
  });

  it('takes back the word on its failure as soon as it has been read', async () => {
    const { store, service, insurer } = start();
    const shown = TestBed.inject(ToastList).current;
    TestBed.inject(ShowMessageService).initialize();
    delete insurer.answers['submissions'];
    await service.initialize();
    store.dispatch([new AskForListsByHand(), new UserLoggedIn()]);
    await insurer.answerAll();
    expect(shown()).toMatchObject({ type: 'Error' });
    insurer.answers['submissions'] = [];
    store.dispatch(new LoadSubmissions());
    await insurer.answerAll();
    expect(shown()).toBeUndefined();
  });

  it('has failed when it does not come for too long', async () => {
    const { store, service } = start();
    await service.initialize();
    store.dispatch(new UserLoggedIn());
    // `answerAll()` is not called here, so the read stays open. After 29 seconds it is still
    // waited for, after 30 it counts as failed.
    await vi.advanceTimersByTimeAsync(29_000);
    expect(store.selectSnapshot(TimelineViewModelState.failedLists)).toEqual([]);
    await vi.advanceTimersByTimeAsync(1000);
    expect(store.selectSnapshot(TimelineViewModelState.failedLists)).toEqual(['submissions']);
  });

  it('of a person who has signed out is dropped, and the next one gets an own', async () => {
    const { store, service, insurer } = start();
    insurer.answers['submissions'] = [submission()];
    await service.initialize();
    store.dispatch(new UserLoggedIn());
    // The sign-out comes while the call is still open. Its answer arrives only afterwards and must
    // not fill the emptied list.
    store.dispatch([new UserLoggedOut(), new StateResetAll()]);
    await insurer.answerAll();
    expect(store.selectSnapshot(SentSubmissionsState.submissions)).toEqual([]);
    await service.initialize();
    store.dispatch(new UserLoggedIn());
    expect(await insurer.answerAll()).toEqual(['submissions']);
    expect(store.selectSnapshot(SentSubmissionsState.submissions)).toHaveLength(1);
  });
});
