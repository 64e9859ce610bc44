/*
 * Plays whole runs of photographing, queueing and sending against storage, files and a scanner
 * kept in memory, with an insurer in place of the network. A run is cut off or held up at a chosen
 * moment; then the app is started again from what the phone still holds, or another user signs in.
 * Afterwards the stored documents, the remaining pictures and the received submissions are
 * compared. Fake timers drive it all, so work that is not awaited moves on only when a test
 * advances the clock.
 */
import { HttpBackend, HttpErrorResponse, HttpRequest, HttpResponse, provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngxs/store';
import { Observable, delay, mergeMap, of, throwError } from 'rxjs';
import { MemoryKeyValueStore } from '../../testing/memory-stores';
import { startTestApp } from '../../testing/test-app';
import { MemoryFileSystem, TestScannerKit } from '../../testing/test-scanner';
import { NewSubmission } from '../backend/submission/submission.model';
import { sleep } from '../core/common/helpers';
import { DataOwnerService } from '../core/data-owner/data-owner.service';
import { ModalController } from '../core/overlay/overlay-controllers';
import { DeviceInfoWrapperService } from '../core/platform/device-info-wrapper.service';
import { UserLoggedIn, UserLoggedOut } from '../core/session-state/session.actions';
import { FileSelector } from '../device/files/file-selector';
import { FileSystem } from '../device/files/file-system';
import { KeyValueStore } from '../device/key-value-store';
import { ScannerKit } from '../device/scanner/scanner-kit';
import { RoutingHandlerService } from '../shell/navigation/routing-handler.service';
import { ToBeSentSubmissionHandlerService } from '../submission/queue/to-be-sent-submission-handler.service';
import { ToBeSentSubmissionsStateModel } from '../submission/queue/to-be-sent-submission.model';
import { LoadToBeSentSubmissionState } from '../submission/queue/to-be-sent-submissions.actions';
import { ToBeSentSubmissionsState } from '../submission/queue/to-be-sent-submissions.state';
import { UnsentSubmission, UnsentSubmissionsStateModel } from '../submission/unsent/unsent-submission.model';
import { LoadUnsentSubmissionState } from '../submission/unsent/unsent-submissions.actions';
import { CaptureLogService } from './capture/capture-log.service';
import { PhotoCaptureService } from './capture/photos/photo-capture.service';
import { RecordSubmissionHandlerService } from './capture/record-submission-handler.service';

const MARA = 'mara@example.org';
const JONAS = 'jonas@example.org';
/**
 * In milliseconds of the fake clock: far more than the delays used here, so that what can still
 * happen has happened.
 */
const AN_HOUR = 3_600_000;

/** A phone whose app ends in the middle of a write: that one and all later ones never happen. */
class EndingStore extends MemoryKeyValueStore {
  constructor(
    former: Iterable<[string, string]>,
    private writesLeft: number,
  ) {
    // The entries are copied without set, so they use up none of the writes, and the former
    // phone's map stays as it was.
    super();
    for (const [key, text] of former) this.entries.set(key, text);
  }
  override set(key: string, text: string): Promise<void> {
    // With 2 writes left, the first and second are stored and the third never settles. It does not
    // reject, because an ended app gets no answer and must not run its error handling either.
    // Infinity stays Infinity when counted down.
    return this.writesLeft-- > 0 ? super.set(key, text) : new Promise(() => {});
  }
  get hasEnded(): boolean {
    // Below zero only after a write has been swallowed. At exactly zero the allowed writes are
    // used up, but nothing was cut off.
    return this.writesLeft < 0;
  }
}

/**
 * Two of these look alike to the app, both with status 0: with no network the submission never
 * arrived, with a lost answer it did. A refusal is status 400 and nothing is kept.
 */
type Trouble = 'none' | 'no network' | 'answer lost' | 'refused';

/** Keeps what it is sent. The first uploads may meet trouble. */
class Insurer implements HttpBackend {
  readonly received: NewSubmission[] = [];
  /**
   * Used up from the front, one per upload, so a caller that needs its list again has to hand over
   * a copy.
   */
  constructor(private readonly troubles: Trouble[]) {}

  handle(request: HttpRequest<unknown>): Observable<HttpResponse<unknown>> {
    // The answer is worked out only after the delay, so a request that is cancelled before then
    // never reaches the insurer.
    return of(undefined).pipe(
      delay(100),
      mergeMap(() => this.answer(request)),
    );
  }

  private answer({ method, url, body }: HttpRequest<unknown>): Observable<HttpResponse<unknown>> {
    const ok = of(new HttpResponse({ status: 200, body: [] }));
    // Other requests get an empty list at once and use up no trouble.
    if (method !== 'POST' || !url.endsWith('/submissions')) return ok;
    const trouble = this.troubles.shift() ?? 'none';
    if (trouble === 'none' || trouble === 'answer lost') this.receive(body as NewSubmission);
    return trouble === 'none' ? ok : throwError(() => new HttpErrorResponse({ status: trouble === 'refused' ? 400 : 0, url }));
  }

  /** A repeated request is known by its id. */
  private receive(submission: NewSubmission): void {
    // An upload repeated after a lost answer therefore counts once, while the same pages under a
    // new id count as another submission.
    if (!this.received.some(({ clientRequestId }) => clientRequestId === submission.clientRequestId)) {
      this.received.push(submission);
    }
  }
}

function startApp(storage: MemoryKeyValueStore, kit: TestScannerKit, insurer: Insurer) {
  const { store } = startTestApp([
    provideHttpClient(),
    { provide: HttpBackend, useValue: insurer },
    { provide: KeyValueStore, useValue: storage },
    { provide: FileSystem, useValue: kit.files },
    { provide: ScannerKit, useValue: kit },
    { provide: DeviceInfoWrapperService, useValue: { isBrowser: async () => false } },
    // What an ended app was doing fails; it can no longer log that.
    { provide: CaptureLogService, useValue: { record: () => {} } },
    ...[ModalController, RoutingHandlerService, FileSelector].map(provide => ({ provide, useValue: {} })),
  ]);
  // Signs the former user out first. signedIn is awaited before UserLoggedIn is dispatched, so
  // that what reacts to the login finds the change of owner completed.
  const signIn = async (eMail: string) => {
    store.dispatch(new UserLoggedOut());
    await TestBed.inject(DataOwnerService).signedIn(eMail);
    store.dispatch(new UserLoggedIn());
  };
  // The order of a start: the stored recording and queue are loaded, then the queue's handler is
  // initialized, and only then does the user sign in. Advancing by 0 lets work that is already due
  // run without moving the clock.
  const begin = async () => {
    store.dispatch([new LoadUnsentSubmissionState(), new LoadToBeSentSubmissionState()]);
    await vi.advanceTimersByTimeAsync(0);
    await TestBed.inject(ToBeSentSubmissionHandlerService).initialize();
    await signIn(MARA);
    await vi.advanceTimersByTimeAsync(0);
  };
  return { begin, signIn };
}

/** Two pages, photographed and sent. */
async function record(): Promise<void> {
  // Fetched at each call, because every start builds new services and those of an ended app must
  // not be used again.
  const photos = TestBed.inject(PhotoCaptureService);
  await photos.takePicture();
  await photos.handleAddPageToReceipt();
  await TestBed.inject(RecordSubmissionHandlerService).sendSubmission();
}

/**
 * What a phone holds at a given moment: the document being recorded, if there is one, and those
 * waiting to be sent.
 */
interface Stored {
  recording?: UnsentSubmission;
  queue: UnsentSubmission[];
}

function readStored({ entries }: MemoryKeyValueStore): Stored {
  // A missing entry reads like an emptied one, which is stored as an empty object: no recording
  // and an empty queue.
  const read = <T>(key: string) => JSON.parse(entries.get(key) ?? '{}') as Partial<T>;
  const { submissions = [] } = read<ToBeSentSubmissionsStateModel>('toBeSentSubmissions');
  return {
    recording: read<UnsentSubmissionsStateModel>('unsentSubmissions').unsentSubmission,
    queue: submissions.map(({ unsentSubmission }) => unsentSubmission),
  };
}

/**
 * Wraps an operation so that it begins only ten seconds after the call. That leaves a test time to
 * sign somebody else in after one second, and it still ends well within the hour.
 */
const takesAWhile =
  <Values extends unknown[], Result>(operation: (...values: Values) => Promise<Result>) =>
  async (...values: Values) => {
    await sleep(10_000);
    return operation(...values);
  };

/**
 * Searches the JSON text, so it finds page names at any depth of a stored or a received
 * submission, each once. Without a match the set is empty. The value must not be undefined, for
 * which there is no text to search.
 */
const pagesNamedIn = (value: unknown) => [...new Set(JSON.stringify(value).match(/page\d+/g))];

/**
 * Keeps order and repetitions, unlike pagesNamedIn; a missing submission adds no pages.
 */
const pagesOf = (submissions: (UnsentSubmission | undefined)[]) =>
  submissions.flatMap(submission => submission?.unsentReceipts.flatMap(({ pages }) => pages.map(({ pageId }) => pageId)) ?? []);

describe('documents', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  /** Ends the app at its n-th write, starts it again and signs in: gives whether the first run came to its end. */
  async function endAtWrite(n: number, troubles: Trouble[]): Promise<boolean> {
    // A copy, since the insurer empties its list and the caller passes the same troubles for the
    // next n.
    const insurer = new Insurer([...troubles]);
    const files = new MemoryFileSystem();
    const firstPhone = new EndingStore([], n);
    const firstKit = new TestScannerKit(files);
    await startApp(firstPhone, firstKit, insurer).begin();
    // Not awaited: once a write is swallowed, this may never come to an end.
    void record();
    await vi.advanceTimersByTimeAsync(AN_HOUR);
    // Read before the second start, as the measure of what must not get lost.
    const before = readStored(firstPhone);
    const ended = firstPhone.hasEnded;
    // Removes the first app with its services. The second gets only what outlives an app: the
    // entries, the files and the pictures.
    TestBed.resetTestingModule();

    const phone = new EndingStore(firstPhone.entries, Infinity);
    const kit = new TestScannerKit(files, firstKit.pages);
    await startApp(phone, kit, insurer).begin();
    await vi.advanceTimersByTimeAsync(AN_HOUR);
    const { recording, queue } = readStored(phone);
    TestBed.resetTestingModule();

    const situation = `ended at write ${n}, ${troubles.join(', ')}`;
    const received = insurer.received.map(({ clientRequestId }) => clientRequestId);
    expect(queue, `${situation}: everything queued is sent`).toEqual([]);
    // One document was recorded, so it may be found once at most. It may also be nowhere, if the
    // app ended before anything was stored. The filter drops the undefined of a missing recording.
    expect([...received, recording?.id].filter(Boolean).length, `${situation}: once, here or there`).toBeLessThanOrEqual(1);
    const wereStored = [before.recording?.id, ...before.queue.map(({ id }) => id)].filter(id => id !== undefined);
    // The id of a recording comes back as clientRequestId at the insurer, so a stored document can
    // be looked for in both places.
    expect([...received, recording?.id], `${situation}: nothing stored is lost`).toEqual(expect.arrayContaining(wereStored));
    // A recording that is still there has as many pages as before the end; one that was sent has
    // left none behind.
    expect(pagesOf([recording]).length, `${situation}: no page is lost`).toBe(recording ? pagesOf([before.recording]).length : 0);
    // Checks both directions: a missing picture would make a page unusable, a surplus one would
    // stay on the phone for good.
    expect([...kit.pages], `${situation}: pictures stay as long as they are needed, and no longer`).toEqual(pagesOf([recording]));
    // Only a run that was not cut off is sure to have photographed and sent both pages.
    if (!ended) {
      expect(
        insurer.received.map(({ receipts }) => receipts),
        'all pages have arrived',
      ).toMatchObject([[{ numberOfPages: 2 }]]);
    }
    return !ended;
  }

  // The inner array of a case is its list of arguments, hence the double brackets: the first case
  // hands over one empty list, which means no trouble.
  it.each<Trouble[][]>([[[]], [['no network', 'no network', 'no network', 'no network']], [['answer lost']], [['refused', 'answer lost']]])(
    'are on the phone or at the insurer, wherever the app ends (%j)',
    async troubles => {
      let writes = 0;
      // Tries n = 0, 1, 2 and so on until no write was cut off. If a run needs 12 writes, it is
      // ended at n = 0 to 11 and gets through at 12, so each gap between two writes has been
      // tried.
      while (!(await endAtWrite(writes, troubles))) {
        writes++;
      }
      // Recording, queueing and sending write more than this often.
      expect(writes).toBeGreaterThan(10);
    },
  );

  // The storage has to forget a document before its pictures go. Ended before that, the document
  // is complete and is sent at the next start; ended after it, nothing is sent and the next start
  // removes the leftover pictures.
  it.each([
    { moment: 'the storage has forgotten them', isSent: true },
    { moment: 'their pictures are removed', isSent: false },
  ])('are discarded with their pictures or not at all, also when the app ends before $moment', async ({ isSent }) => {
    const files = new MemoryFileSystem();
    const firstPhone = new MemoryKeyValueStore();
    const firstKit = new TestScannerKit(files);
    // The single refusal leaves the submission in the queue, where it can be discarded.
    await startApp(firstPhone, firstKit, new Insurer(['refused'])).begin();
    await record();
    await vi.advanceTimersByTimeAsync(1000);
    const never = () => new Promise<never>(() => {});
    if (isSent) {
      vi.spyOn(firstPhone, 'set').mockImplementation(never);
    } else {
      vi.spyOn(firstKit, 'removePage').mockImplementation(never);
    }
    const [failed] = TestBed.inject(Store).selectSnapshot(ToBeSentSubmissionsState.toBeSentSubmissions);
    // What an ended app was doing fails.
    void TestBed.inject(ToBeSentSubmissionHandlerService)
      .discard(failed!.id)
      .catch(() => {});
    await vi.advanceTimersByTimeAsync(1000);
    // Both pictures are still there in either case, since the app ended before it could remove
    // them.
    expect(firstKit.pages.size).toBe(2);
    TestBed.resetTestingModule();

    const phone = new EndingStore(firstPhone.entries, Infinity);
    const kit = new TestScannerKit(files, firstKit.pages);
    const insurer = new Insurer([]);
    await startApp(phone, kit, insurer).begin();
    await vi.advanceTimersByTimeAsync(AN_HOUR);
    expect(insurer.received.length).toBe(isSent ? 1 : 0);
    expect(readStored(phone)).toEqual({ recording: undefined, queue: [] });
    expect(kit.pages.size).toBe(0);
  });

  const photograph = () => TestBed.inject(PhotoCaptureService).takePicture();
  const send = () => TestBed.inject(RecordSubmissionHandlerService).sendSubmission();

  // Two moments at which sending is held up: while the picture is turned into a TIFF and while the
  // storage is written.
  it.each(['they are made ready', 'the queue is written'])('stay with their owner when somebody else signs in while %s', async moment => {
    const insurer = new Insurer([]);
    const phone = new MemoryKeyValueStore();
    const kit = new TestScannerKit();
    const { begin, signIn } = startApp(phone, kit, insurer);
    await begin();
    await photograph();
    if (moment === 'the queue is written') {
      // The spy is in place before phone.set is bound, so the delayed call goes through the spy
      // again. That works because the one-time implementation is used up by then and the real
      // method follows.
      vi.spyOn(phone, 'set').mockImplementationOnce(takesAWhile(phone.set.bind(phone)));
    } else {
      vi.spyOn(kit, 'createTiff').mockImplementationOnce(takesAWhile(kit.createTiff.bind(kit)));
    }
    void send();
    await vi.advanceTimersByTimeAsync(1000);
    await signIn(JONAS);
    await photograph();
    await vi.advanceTimersByTimeAsync(AN_HOUR);
    // Mara's document must not go out while Jonas is signed in, and he has sent nothing himself.
    expect(insurer.received).toEqual([]);
    expect(pagesNamedIn(readStored(phone).recording)).toEqual(['page2']);

    await signIn(MARA);
    await vi.advanceTimersByTimeAsync(AN_HOUR);
    // Whether her document was put back or sent is left open; it must exist once and hold her page
    // only.
    const found = [readStored(phone).recording, ...insurer.received].filter(Boolean);
    expect(found.length).toBe(1);
    expect(pagesNamedIn(found)).toEqual(['page1']);
  });

  it('are not recorded for somebody else who signs in while a page is filtered', async () => {
    const phone = new MemoryKeyValueStore();
    const kit = new TestScannerKit();
    const { begin, signIn } = startApp(phone, kit, new Insurer([]));
    await begin();
    // The page is held up between photograph and recording, so its owner has to be settled before
    // the filter ends.
    vi.spyOn(kit, 'applyImageFilter').mockImplementationOnce(takesAWhile(kit.applyImageFilter.bind(kit)));
    void photograph();
    await vi.advanceTimersByTimeAsync(1000);
    await signIn(JONAS);
    await photograph();
    await vi.advanceTimersByTimeAsync(AN_HOUR);
    // Shows that the recording of Jonas exists; without it the next check would prove nothing.
    expect(pagesNamedIn(readStored(phone).recording)).toContain('page2');
    expect(pagesNamedIn(readStored(phone).recording)).not.toContain('page1');
  });

  it('do not come back after they were sent, although the storage once refused to forget them', async () => {
    const phone = new MemoryKeyValueStore();
    await startApp(phone, new TestScannerKit(), new Insurer([])).begin();
    await photograph();
    // Bound before the spy is set. Taken afterwards it would be the spy itself, which would call
    // itself without end.
    const write = phone.set.bind(phone);
    let refusals = 1;
    vi.spyOn(phone, 'set').mockImplementation(async (key, text) => {
      // Only emptying an entry counts: the first attempt brings refusals from 1 to 0 and fails, a
      // later one finds 0 and is written.
      if (text === '{}' && refusals-- > 0) throw new Error('The storage is busy');
      return write(key, text);
    });
    void send();
    await vi.advanceTimersByTimeAsync(AN_HOUR);
    // Makes sure that the refusal did take place, else the test would pass without having tried
    // anything.
    expect(refusals).toBeLessThan(1);
    expect(readStored(phone)).toEqual({ recording: undefined, queue: [] });
  });

  it('arrive with a page more when the storage shows them once again after they were sent', async () => {
    const insurer = new Insurer([]);
    const files = new MemoryFileSystem();
    const firstPhone = new MemoryKeyValueStore();
    const firstKit = new TestScannerKit(files);
    await startApp(firstPhone, firstKit, insurer).begin();
    await photograph();
    const write = firstPhone.set.bind(firstPhone);
    vi.spyOn(firstPhone, 'set').mockImplementation(async (key, text) => {
      // Here emptying fails each time, so the recording stays in the storage although it has been
      // sent.
      if (text === '{}') throw new Error('The storage is busy');
      return write(key, text);
    });
    void send();
    await vi.advanceTimersByTimeAsync(AN_HOUR);
    expect(insurer.received.length).toBe(1);
    // The picture has to outlast the sending as long as the stored recording still names it.
    expect([...firstKit.pages], 'without its picture no page can be sent').toEqual(['page1']);
    TestBed.resetTestingModule();

    // The same insurer goes on, so it still knows the id of the first submission.
    await startApp(new EndingStore(firstPhone.entries, Infinity), new TestScannerKit(files, firstKit.pages), insurer).begin();
    await TestBed.inject(PhotoCaptureService).handleAddPageToReceipt();
    void send();
    await vi.advanceTimersByTimeAsync(AN_HOUR);
    // The second submission, now with two pages, must carry a new id: under the old one the
    // insurer would take it for a repetition and drop the added page.
    expect(insurer.received.map(({ receipts }) => receipts)).toMatchObject([[{ numberOfPages: 1 }], [{ numberOfPages: 2 }]]);
  });
});
