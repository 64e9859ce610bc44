/*
 * Exercises the queue of submissions waiting to be sent, with the handler running in a test app
 * whose scanner, files, device info, keep-alive and submission backend are fakes. A test puts
 * items in with send(), which makes the handler post them; every post lands in the uploads list,
 * where the test decides when and how it ends. The effects are then read from the state, the
 * storage, the scanner's pages and the messages. Time is faked, so timers and pending work move on
 * only through pass(), and start() has to come first in each test.
 */
import { TestBed } from '@angular/core/testing';
import { StateResetAll } from 'ngxs-reset-plugin';
import { Observable, delay, firstValueFrom, from, of, throwError } from 'rxjs';
import { submission } from '../../../testing/papers';
import { startTestApp } from '../../../testing/test-app';
import { TestScannerKit } from '../../../testing/test-scanner';
import { AppStartUpParts } from '../../app.start-up';
import { SessionKeepAliveAdapterService } from '../../backend/app-support/session-keep-alive-adapter.service';
import { SubmissionAdapterService } from '../../backend/submission/submission-adapter.service';
import { ResetAppState } from '../../core/app-state/app.actions';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { MessageState } from '../../core/messages/message.state';
import { ShowMessageService } from '../../core/messages/show-message.service';
import { ToastList } from '../../core/messages/toast-list';
import { sleep } from '../../core/common/helpers';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { StopLoadSubmissions, UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { FileSystem } from '../../device/files/file-system';
import { ScannerKit } from '../../device/scanner/scanner-kit';
import { AddSentSubmissions } from '../../postbox/lists/sent-submissions.actions';
import { SentSubmissionsState } from '../../postbox/lists/sent-submissions.state';
import { UnsentSubmission } from '../unsent/unsent-submission.model';
import { ToBeSentSubmissionHandlerService } from './to-be-sent-submission-handler.service';
import { ToBeSentSubmission } from './to-be-sent-submission.model';
import {
  AddToBeSentSubmission,
  DeleteToBeSentSubmission,
  IncrementRetrys,
  LoadToBeSentSubmissionState,
  SwitchState,
} from './to-be-sent-submissions.actions';

const MARA = 'mara@example.org';

/** An upload that the test lets succeed or fail. */
interface Upload {
  /**
   * The clientRequestId of the posted submission. A repeated attempt adds a further entry with the
   * same id, so the position in the list tells the attempts apart.
   */
  id: string;
  succeed: () => void;
  fail: (error?: unknown) => void;
}

describe('ToBeSentSubmissionHandlerService', () => {
  // Has to happen before start(), so that the pauses between attempts run on the fake clock and a
  // minute passes in no time.
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // Builds the app and brings it to the point where the queue is loaded, the handler listens and
  // Mara is signed in. Tests that need another situation sign out or change the fakes afterwards.
  async function start() {
    const kit = new TestScannerKit();
    const uploads: Upload[] = [];
    // The promise's executor runs at once, so the entry is in the list as soon as the backend is
    // called. The upload then stays open until the test settles it.
    const post = vi.fn(({ submission }: ToBeSentSubmission) =>
      from(new Promise((succeed, fail) => uploads.push({ id: submission.clientRequestId, succeed: () => succeed([]), fail }))),
    );
    const keepAlive = vi.fn((): Observable<unknown> => of(undefined));
    const { store, storage, secureStorage } = startTestApp([
      { provide: ScannerKit, useValue: kit },
      { provide: FileSystem, useValue: kit.files },
      { provide: DeviceInfoWrapperService, useValue: { isBrowser: async () => false } },
      { provide: SessionKeepAliveAdapterService, useValue: { sessionKeepAlive: keepAlive } },
      {
        provide: SubmissionAdapterService,
        useValue: { createSubmissionForTenant: post, detectImageTypeForTenant: () => throwError(() => new Error('no network')) },
      },
    ]);
    const handler = TestBed.inject(ToBeSentSubmissionHandlerService);
    // Even with 0 milliseconds it lets pending promises run, which is why it follows nearly each
    // dispatch and each settled upload.
    const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds);
    // The data owner is set before the login is announced, so that whatever reacts to UserLoggedIn
    // already finds the right owner.
    const signIn = async (eMail = MARA) => {
      await TestBed.inject(DataOwnerService).signedIn(eMail);
      store.dispatch(new UserLoggedIn());
      await pass();
    };
    // Scans a new document for each item and queues it the way the app does, through the store.
    // The item has no id or sentState here; tests read both back from the state. When somebody is
    // signed in, the upload has normally started by the time this returns.
    const send = async (id: string, referenceSubmissionId?: string) => {
      const { pages } = await kit.startDocumentScanner();
      const unsentSubmission = { id, unsentReceipts: [{ type: 'IMAGE', pages }] } as UnsentSubmission;
      const submission = { clientRequestId: id, labels: [], receipts: [], referenceSubmissionId };
      const item = { submission, transmissionFailedCount: 0, transmissionFailedReason: '', unsentSubmission };
      await firstValueFrom(store.dispatch(new AddToBeSentSubmission(item)));
      await pass();
    };
    const items = () => store.snapshot().toBeSentSubmissions.submissions as ToBeSentSubmission[];
    // Shortens each item to its request id, state and retry count, for example ['a',
    // 'IN_TRANSMISSION', 0].
    const queue = () =>
      items().map(({ submission, sentState, transmissionFailedCount }) => [submission.clientRequestId, sentState, transmissionFailedCount]);
    const toast = () => store.selectSnapshot(MessageState.messageData)?.messageText;
    // The order matters: the stored queue is loaded before the handler is initialized, and the
    // login comes last because it is what sets off the sending of waiting items.
    store.dispatch(new LoadToBeSentSubmissionState());
    await pass();
    await handler.initialize();
    await signIn();
    return { store, storage, secureStorage, keepAlive, handler, kit, uploads, pass, signIn, send, items, queue, toast };
  }

  it('uploads at once what is queued, side by side, and tidies up after each success', async () => {
    const { uploads, send, queue, kit, toast, store, pass } = await start();
    await send('a');
    await send('b');
    // Both are under way although neither has been answered, so one upload does not wait for the
    // other.
    expect(queue()).toEqual([
      ['a', 'IN_TRANSMISSION', 0],
      ['b', 'IN_TRANSMISSION', 0],
    ]);
    uploads[1]!.succeed();
    await pass();
    expect(queue()).toEqual([['a', 'IN_TRANSMISSION', 0]]);
    // The page of "b" is deleted with it, while "page1" stays because "a" still needs it.
    expect([...kit.pages]).toEqual(['page1']);
    expect(toast()).toBe('Dokumente wurden gesendet');
    expect(store.selectSnapshot(SessionState.loadSubmissions)).toBe(true);
  });

  it('tries what has failed again at the next login, ten seconds apart', async () => {
    const { uploads, send, queue, toast, store, signIn, pass, kit, items } = await start();
    for (const id of ['a', 'b', 'c', 'd']) await send(id);
    uploads.forEach(({ fail }) => fail(new Error('Kein Netz')));
    await pass();
    expect(queue().map(([, state]) => state)).toEqual(Array(4).fill('TRANSMISSION_FAILED'));
    expect(toast()).toContain('Kein Netz');
    expect(kit.pages.size).toBe(4);

    store.dispatch(new UserLoggedOut());
    await signIn();
    // The first four entries are the failed attempts; what follows them are the retries.
    const started = () => uploads.slice(4).map(({ id }) => id);
    expect(started()).toEqual(['a']);
    await pass(10_000);
    expect(started()).toEqual(['a', 'b']);
    // The user is faster.
    const [, , c, d] = items();
    // Takes "c" out and starts "d" by hand while both still wait for their turn. Setting an item
    // to UNSENT is enough to have it uploaded.
    store.dispatch([new DeleteToBeSentSubmission(c!.id), new IncrementRetrys(d!.id), new SwitchState(d!.id, 'UNSENT')]);
    // With the 10 seconds before, this covers the turns at 0, 10, 20 and 30 seconds. Those of "c"
    // and "d" must find nothing left to do, or "d" would be posted twice.
    await pass(30_000);
    expect(started()).toEqual(['a', 'b', 'd']);
    // The count goes up with a retry, not with the failure itself: "a" and "b" got their 1 from
    // the login, "d" from the IncrementRetrys above.
    expect(queue()).toEqual([
      ['a', 'IN_TRANSMISSION', 1],
      ['b', 'IN_TRANSMISSION', 1],
      ['d', 'IN_TRANSMISSION', 1],
    ]);
  });

  it('lets an upload go on after a logout, and makes it anew when it is still not answered at the next login', async () => {
    const { uploads, send, store, signIn, items, pass, queue, toast } = await start();
    await send('a');
    await send('b');
    store.dispatch(new UserLoggedOut());
    uploads[0]!.succeed();
    await pass();
    // The success of "a" is dealt with although nobody is signed in; "b" keeps its state until the
    // next login.
    expect(queue()).toEqual([['b', 'IN_TRANSMISSION', 0]]);
    await signIn();
    // Neither the user nor a late answer leads to a third one.
    store.dispatch([new IncrementRetrys(items()[0]!.id), new SwitchState(items()[0]!.id, 'UNSENT')]);
    // This is the first attempt for "b", which the login has already replaced by uploads[2]. Its
    // failure must not touch the state of the newer attempt.
    uploads[1]!.fail(new Error('Kein Netz'));
    await pass(60_000);
    expect(uploads.map(({ id }) => id)).toEqual(['a', 'b', 'b']);
    uploads[2]!.succeed();
    await pass();
    expect([queue(), toast()]).toEqual([[], 'Dokumente wurden gesendet']);
  });

  it('takes back what it has said of a failure when the documents are sent again, or discarded', async () => {
    const { uploads, send, signIn, store, handler, items, pass } = await start();
    TestBed.inject(ShowMessageService).initialize();
    // The toast on show is read here instead of the message state, because the test is about a
    // notice that disappears again.
    const notice = TestBed.inject(ToastList).current;
    await send('a');
    uploads[0]!.fail(new Error('Kein Netz'));
    await pass();
    expect(notice()?.message).toContain('Kein Netz');
    store.dispatch(new UserLoggedOut());
    await signIn();
    // The new attempt that the login starts is enough to withdraw the notice, before its outcome
    // is known.
    expect(notice()).toBeUndefined();
    uploads[1]!.fail(new Error('Kein Netz'));
    await pass(20_000);
    expect(notice()?.message).toContain('Kein Netz');
    await handler.discard(items()[0]!.id);
    expect(notice()).toBeUndefined();
  });

  it('counts a correction as the answer to the insurer’s questions as soon as it has arrived', async () => {
    const { uploads, send, store, pass } = await start();
    const asked = ['S1', 'S2'].map(submissionId => submission({ submissionId, status: 'IM_FAILED' }));
    store.dispatch(new AddSentSubmissions(asked));
    const decisions = () => store.selectSnapshot(SentSubmissionsState.submissions).map(({ userIntervention }) => userIntervention);
    // The correction refers to "S2" only. Queuing it changes neither decision; the mark is set
    // once the upload has succeeded, and "S1" stays open.
    await send('a', 'S2');
    expect(decisions()).toEqual([undefined, undefined]);
    uploads[0]!.succeed();
    await pass();
    expect(decisions()).toEqual([undefined, 'RESUBMITTED']);
  });

  it('takes up what an earlier run of the app has left in the middle', async () => {
    const { uploads, send, store, items, handler, queue, pass, kit } = await start();
    // Signed out, so that "a" is queued without being posted. Forcing its state to IN_TRANSMISSION
    // then gives what an interrupted run leaves behind: an item marked as under way with no upload
    // behind it.
    store.dispatch(new UserLoggedOut());
    await send('a');
    store.dispatch(new SwitchState(items()[0]!.id, 'IN_TRANSMISSION'));
    const [page] = items()[0]!.unsentSubmission.unsentReceipts[0]!.pages;
    const renewed = [{ ...page!, documentPreviewImageFileUri: 'of this run' }];
    // Stands for page addresses that are renewed in each run; the item has to take them over
    // before it is sent.
    vi.spyOn(kit, 'refreshPages').mockResolvedValue({ pages: renewed });
    store.dispatch(new UserLoggedIn());
    await pass(1);
    expect(items()[0]!.unsentSubmission.unsentReceipts[0]!.pages).toEqual(renewed);
    // The interrupted attempt is made again as a retry, hence the 1 although no failure was
    // reported.
    expect(queue()).toEqual([['a', 'IN_TRANSMISSION', 1]]);
    expect(uploads.length).toBe(1);
    // A direct call for an item that is already under way must not post it a second time.
    await handler.sendSubmission(items()[0]!);
    expect(uploads.length).toBe(1);
  });

  it('sends nothing under the login of somebody else, and tells nobody else of it', async () => {
    const { uploads, send, store, signIn, toast, pass, queue } = await start();
    await send('a');
    store.dispatch(new UserLoggedOut());
    // Queued while nobody is signed in, yet it belongs to Mara, the last one who was: it stays put
    // under the next login and goes out under hers.
    await send('b');
    await signIn('jonas@example.org');
    uploads[0]!.fail(new Error('Kein Netz'));
    await pass(60_000);
    expect(uploads.length).toBe(1);
    // The failure of Mara's upload arrives while Jonas is signed in, so he must not see a message
    // about it.
    expect(toast()).toBeUndefined();
    store.dispatch(new UserLoggedOut());
    await signIn();
    await pass(20_000);
    expect(uploads.slice(1).map(({ id }) => id)).toEqual(['b', 'a']);
    expect(queue().length).toBe(2);
  });

  it('leaves an upload to its owner who signs out before it is posted', async () => {
    const { uploads, send, signIn, store, keepAlive, pass, queue } = await start();
    // Holds back the first keep-alive for five seconds. The handler posts only after it, which
    // leaves a gap in which the owner can sign out.
    keepAlive.mockReturnValueOnce(of(undefined).pipe(delay(5000)));
    await send('a');
    store.dispatch(new UserLoggedOut());
    await signIn('jonas@example.org');
    await pass(60_000);
    expect(uploads).toEqual([]);
    // The item returns to UNSENT with its count at 0, since nothing was posted; it does not stay
    // marked as under way.
    expect(queue()).toEqual([['a', 'UNSENT', 0]]);
  });

  it('lets an upload wait for the next login when the session has ended in the middle of it, without a word', async () => {
    const { uploads, send, signIn, store, toast, pass, queue } = await start();
    await send('a');
    store.dispatch(new UserLoggedOut());
    uploads[0]!.fail(new Error('Nobody is signed in'));
    await pass();
    // A failure during a login gives TRANSMISSION_FAILED and a message. Here the session is over,
    // so the item goes back to UNSENT, uncounted and without a toast.
    expect([queue(), toast()]).toEqual([[['a', 'UNSENT', 0]], undefined]);
    await signIn();
    expect(uploads.length).toBe(2);
  });

  it('keeps a change that falls into the writing of a new item', async () => {
    const { uploads, send, storage, pass, queue } = await start();
    await send('a');
    const write = storage.set.bind(storage);
    // Only the next write is slow. It begins with "b" at 0 and ends at 1000 milliseconds, and the
    // success of "a" falls into it at 500.
    vi.spyOn(storage, 'set').mockImplementationOnce((key, text) => sleep(1000).then(() => write(key, text)));
    // Not awaited: it cannot finish before the clock moves, and only the following pass() moves
    // it.
    void send('b');
    await pass(500);
    uploads[0]!.succeed();
    await pass(1000);
    // If the slow write put back the list it had started with, "a" would return here or in the
    // storage.
    expect(queue()).toEqual([['b', 'IN_TRANSMISSION', 0]]);
    expect(JSON.parse(storage.entries.get('toBeSentSubmissions')!).submissions.length).toBe(1);
  });

  it('keeps its items when a logout in the browser resets the app', async () => {
    const { uploads, send, store, storage, signIn, pass, queue } = await start();
    for (const id of ['a', 'b', 'c']) await send(id);
    uploads[1]!.fail(new Error('Kein Netz'));
    await pass();
    // From now on memory knows more than the storage.
    vi.spyOn(storage, 'set').mockRejectedValue(new Error('The storage is full'));
    // "c" has arrived and leaves the queue in memory, but its removal cannot be written.
    uploads[2]!.succeed();
    await pass();
    // The states passed to StateResetAll are the ones it spares. The queue has to be among them,
    // and the loading that follows must not replace it with the outdated stored list.
    store.dispatch([new UserLoggedOut(), new StateResetAll(...TestBed.inject(AppStartUpParts).lastingStates)]);
    store.dispatch([new LoadToBeSentSubmissionState(), new ResetAppState()]);
    await pass();
    await signIn();
    // After the login only "b", which had failed, and "a", which was interrupted, are posted
    // again. A second "c" would mean that the stored list had won.
    expect(uploads.map(({ id }) => id)).toEqual(['a', 'b', 'c', 'b', 'a']);
    uploads[4]!.succeed();
    await pass();
    expect(queue()).toEqual([['b', 'IN_TRANSMISSION', 1]]);
  });

  describe('discards', () => {
    /** Three items, all of which have failed; the first two show one page together. */
    async function startWithFailed() {
      const app = await start();
      const { kit, send, uploads, pass } = app;
      await send('a');
      const shared = app.items()[0]!.unsentSubmission.unsentReceipts[0]!.pages;
      const scan = kit.startDocumentScanner.bind(kit);
      // Applies to the next scan only, that of "b", which gets its own page and that of "a". So
      // "a" has page1, "b" has page2 and page1, and "c" has page3.
      vi.spyOn(kit, 'startDocumentScanner').mockImplementationOnce(async () => {
        const { status, pages } = await scan();
        return { status, pages: [...pages, ...shared] };
      });
      await send('b');
      await send('c');
      uploads.forEach(({ fail }) => fail(new Error('Kein Netz')));
      await pass();
      // Throws once the item has left the queue, so a test that needs an id after that has to
      // fetch it beforehand.
      const idOf = (name: string) => app.items().find(({ submission }) => submission.clientRequestId === name)!.id;
      const stored = () => {
        const { submissions } = JSON.parse(app.storage.entries.get('toBeSentSubmissions')!) as { submissions: ToBeSentSubmission[] };
        return submissions.map(({ submission }) => submission.clientRequestId);
      };
      return { ...app, idOf, stored };
    }

    it('an item first, then its photographs and the adviser’s key, but no page of another one', async () => {
      const { handler, idOf, stored, store, storage, secureStorage, kit, queue } = await startWithFailed();
      // Clears the request to reload, so that the true at the end can only come from the discard.
      store.dispatch(new StopLoadSubmissions());
      await secureStorage.set('investmentAdvisorKey.b', 'secret');
      const write = storage.set.bind(storage);
      const duringWrite: unknown[] = [];
      // Takes a snapshot at the moment of writing: pages, queue and key must still be complete.
      // Were they removed earlier, a refused write would leave an item without its photographs.
      vi.spyOn(storage, 'set').mockImplementationOnce((key, text) => {
        duringWrite.push([...kit.pages], queue().length, secureStorage.entries.size);
        return write(key, text);
      });
      expect(await handler.discard(idOf('b'))).toBe(true);
      expect(duringWrite).toEqual([['page1', 'page2', 'page3'], 3, 1]);
      expect(stored()).toEqual(['a', 'c']);
      expect(queue().map(([id]) => id)).toEqual(['a', 'c']);
      // Only page2 goes. page1 belonged to "b" as well, but "a" still shows it.
      expect([...kit.pages]).toEqual(['page1', 'page3']);
      expect(secureStorage.entries.size).toBe(0);
      // It may have arrived all the same.
      expect(store.selectSnapshot(SessionState.loadSubmissions)).toBe(true);
    });

    it('nothing when the storage refuses, and the item can be sent as before', async () => {
      const { handler, idOf, stored, storage, store, kit, uploads, pass } = await startWithFailed();
      vi.spyOn(storage, 'set').mockImplementationOnce(() => sleep(1000).then(() => Promise.reject(new Error('The storage is full'))));
      // The expectation is attached before the clock moves, so the rejection already has a handler
      // when it comes.
      const refused = expect(handler.discard(idOf('a'))).rejects.toThrow('The storage is full');
      await pass(500);
      // As a refresh of the timeline does it.
      store.dispatch(new SwitchState(idOf('a'), 'UNSENT'));
      await pass();
      // Still the three failed attempts: while the discard is undecided, the item is not sent even
      // though it is UNSENT. The upload starts after the write has been refused at 1000
      // milliseconds.
      expect(uploads.length).toBe(3);
      await pass(500);
      await refused;
      expect(uploads.slice(3).map(({ id }) => id)).toEqual(['a']);
      expect(stored()).toEqual(['a', 'b', 'c']);
      expect(kit.pages.size).toBe(3);
    });

    it('nothing that the insurer gets or has, and nothing of somebody else', async () => {
      const { handler, idOf, store, uploads, kit, pass, signIn, queue } = await startWithFailed();
      const [a, b] = [idOf('a'), idOf('b')];
      store.dispatch(new SwitchState(a, 'UNSENT'));
      await pass();
      // Under way, so the insurer may be receiving it. The second refusal below is for an item
      // that has arrived and is no longer in the queue.
      expect(await handler.discard(a)).toBe(false);
      expect(queue()[0]).toEqual(['a', 'IN_TRANSMISSION', 0]);
      uploads[3]!.succeed();
      await pass();
      expect(await handler.discard(a)).toBe(false);
      store.dispatch(new UserLoggedOut());
      await signIn('jonas@example.org');
      expect(await handler.discard(b)).toBe(false);
      expect(queue().map(([id]) => id)).toEqual(['b', 'c']);
      // Even page1 is left after the success of "a", because "b" shows it too.
      expect(kit.pages.size).toBe(3);
    });

    it('one while another one is added, and both are stored at every moment', async () => {
      const { handler, idOf, stored, storage, send, pass } = await startWithFailed();
      const write = storage.set.bind(storage);
      // Each write takes a second, so adding "d" and discarding "a" overlap, and a list written
      // from an old copy would lose one of the changes.
      vi.spyOn(storage, 'set').mockImplementation((key, text) => sleep(1000).then(() => write(key, text)));
      void send('d');
      const discarded = handler.discard(idOf('a'));
      const seen: string[][] = [];
      for (let second = 0; second < 10; second++) {
        await pass(1000);
        seen.push(stored());
      }
      expect(await discarded).toBe(true);
      // Once "d" has been stored, no later write may drop it. If it never appeared, findIndex
      // would give -1, slice would keep the last list, and the check below would fail.
      const added = seen.slice(seen.findIndex(ids => ids.includes('d')));
      expect(added.every(ids => ids.includes('d'))).toBe(true);
      expect(seen.at(-1)).toEqual(['b', 'c', 'd']);
    });
  });

  it('detects what a page shows only when that is wanted, and never disturbs the recording', async () => {
    const { handler, kit } = await start();
    const page = (await kit.startDocumentScanner()).pages[0]!;
    const createTiff = vi.spyOn(kit, 'createTiff');
    // With the feature off, the answer is an empty type and no TIFF is made.
    expect(await handler.detectImageType(page, '12345678')).toEqual({ detectedType: '' });
    expect(createTiff).not.toHaveBeenCalled();
    vi.spyOn(TestBed.inject(FeatureToggleService), 'featureDisabled').mockReturnValue(false);
    // The fake backend fails, and the handler answers with the text 'undefined' instead of
    // rejecting, so the recording can go on. The next check shows that no file is left behind.
    expect(await handler.detectImageType(page, '12345678')).toEqual({ detectedType: 'undefined' });
    expect(kit.files.entries.size).toBe(0);
  });
});
