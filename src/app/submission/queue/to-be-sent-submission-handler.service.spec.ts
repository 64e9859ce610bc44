import { TestBed } from '@angular/core/testing';
import { firstValueFrom, from, of, throwError } from 'rxjs';
import { startTestApp } from '../../../testing/test-app';
import { TestScannerKit } from '../../../testing/test-scanner';
import { SessionKeepAliveAdapterService } from '../../backend/app-support/session-keep-alive-adapter.service';
import { SubmissionAdapterService } from '../../backend/submission/submission-adapter.service';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { MessageState } from '../../core/messages/message.state';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { FileSystem } from '../../device/files/file-system';
import { ScannerKit } from '../../device/scanner/scanner-kit';
import { UnsentSubmission } from '../unsent/unsent-submission.model';
import { ToBeSentSubmissionHandlerService } from './to-be-sent-submission-handler.service';
import { ToBeSentSubmission } from './to-be-sent-submission.model';
import { AddToBeSentSubmission, DeleteToBeSentSubmission, IncrementRetrys, SwitchState } from './to-be-sent-submissions.actions';

const MARA = 'mara@example.org';

/** An upload that the test lets succeed or fail. */
interface Upload {
  id: string;
  succeed: () => void;
  fail: (error?: unknown) => void;
}

describe('ToBeSentSubmissionHandlerService', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  async function start() {
    const kit = new TestScannerKit();
    const uploads: Upload[] = [];
    const post = vi.fn(({ submission }: ToBeSentSubmission) =>
      from(new Promise((succeed, fail) => uploads.push({ id: submission.clientRequestId, succeed: () => succeed([]), fail }))),
    );
    const { store } = startTestApp([
      { provide: ScannerKit, useValue: kit },
      { provide: FileSystem, useValue: kit.files },
      { provide: DeviceInfoWrapperService, useValue: { isBrowser: async () => false } },
      { provide: SessionKeepAliveAdapterService, useValue: { sessionKeepAlive: () => of(undefined) } },
      {
        provide: SubmissionAdapterService,
        useValue: { createSubmissionForTenant: post, detectImageTypeForTenant: () => throwError(() => new Error('no network')) },
      },
    ]);
    const handler = TestBed.inject(ToBeSentSubmissionHandlerService);
    const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds);
    const signIn = async (eMail = MARA) => {
      await TestBed.inject(DataOwnerService).signedIn(eMail);
      store.dispatch(new UserLoggedIn());
      await pass();
    };
    const send = async (id: string) => {
      const { pages } = await kit.startDocumentScanner();
      const unsentSubmission = { id, unsentReceipts: [{ type: 'IMAGE', pages }] } as UnsentSubmission;
      const submission = { clientRequestId: id, labels: [], receipts: [] };
      const item = { submission, transmissionFailedCount: 0, transmissionFailedReason: '', unsentSubmission };
      await firstValueFrom(store.dispatch(new AddToBeSentSubmission(item)));
      await pass();
    };
    const items = () => store.snapshot().toBeSentSubmissions.submissions as ToBeSentSubmission[];
    const queue = () =>
      items().map(({ submission, sentState, transmissionFailedCount }) => [submission.clientRequestId, sentState, transmissionFailedCount]);
    const toast = () => store.selectSnapshot(MessageState.messageData)?.messageText;
    await handler.initialize();
    await signIn();
    return { store, handler, kit, uploads, pass, signIn, send, items, queue, toast };
  }

  it('uploads at once what is queued, side by side, and tidies up after each success', async () => {
    const { uploads, send, queue, kit, toast, store, pass } = await start();
    await send('a');
    await send('b');
    expect(queue()).toEqual([
      ['a', 'IN_TRANSMISSION', 0],
      ['b', 'IN_TRANSMISSION', 0],
    ]);
    uploads[1]!.succeed();
    await pass();
    expect(queue()).toEqual([['a', 'IN_TRANSMISSION', 0]]);
    expect([...kit.pages]).toEqual(['page1']);
    expect(toast()).toBe('Dokumente wurden gesendet');
    expect(store.selectSnapshot(SessionState.loadSubmissions)).toBe(true);
  });

  it('tries what has failed again at the next login, ten seconds apart', async () => {
    const { uploads, send, queue, toast, store, signIn, pass, kit } = await start();
    for (const id of ['a', 'b', 'c']) await send(id);
    uploads.forEach(({ fail }) => fail(new Error('Kein Netz')));
    await pass();
    expect(queue().map(([, state]) => state)).toEqual(Array(3).fill('TRANSMISSION_FAILED'));
    expect(toast()).toBe('Kein Netz');
    expect(kit.pages.size).toBe(3);

    store.dispatch(new UserLoggedOut());
    await signIn();
    const started = () => uploads.slice(3).map(({ id }) => id);
    expect(started()).toEqual(['a']);
    await pass(10_000);
    expect(started()).toEqual(['a', 'b']);
    store.dispatch(new DeleteToBeSentSubmission(store.snapshot().toBeSentSubmissions.submissions[2].id));
    await pass(10_000);
    expect(started()).toEqual(['a', 'b']);
    expect(queue()).toEqual([
      ['a', 'IN_TRANSMISSION', 1],
      ['b', 'IN_TRANSMISSION', 1],
    ]);
  });

  it('starts no upload twice, neither by a login nor by the user', async () => {
    const { uploads, send, store, signIn, items, pass, queue } = await start();
    await send('a');
    store.dispatch(new UserLoggedOut());
    await signIn();
    store.dispatch([new IncrementRetrys(items()[0]!.id), new SwitchState(items()[0]!.id, 'UNSENT')]);
    await pass(60_000);
    expect(uploads.length).toBe(1);
    uploads[0]!.succeed();
    await pass();
    expect(queue()).toEqual([]);
  });

  it('takes up what an earlier run of the app has left in the middle', async () => {
    const { uploads, send, store, items, handler, queue, pass } = await start();
    store.dispatch(new UserLoggedOut());
    await send('a');
    store.dispatch(new SwitchState(items()[0]!.id, 'IN_TRANSMISSION'));
    store.dispatch(new UserLoggedIn());
    await pass(1);
    expect(queue()).toEqual([['a', 'IN_TRANSMISSION', 1]]);
    expect(uploads.length).toBe(1);
    await handler.sendSubmission(items()[0]!);
    expect(uploads.length).toBe(1);
  });

  it('sends nothing under the login of somebody else, and tells nobody else of it', async () => {
    const { uploads, send, store, signIn, toast, pass, queue } = await start();
    await send('a');
    store.dispatch(new UserLoggedOut());
    await send('b');
    await signIn('jonas@example.org');
    uploads[0]!.fail(new Error('Kein Netz'));
    await pass(60_000);
    expect(uploads.length).toBe(1);
    expect(toast()).toBeUndefined();
    store.dispatch(new UserLoggedOut());
    await signIn();
    await pass(20_000);
    expect(uploads.slice(1).map(({ id }) => id)).toEqual(['b', 'a']);
    expect(queue().length).toBe(2);
  });

  it('detects what a page shows only when that is wanted, and never disturbs the recording', async () => {
    const { handler, kit } = await start();
    const page = (await kit.startDocumentScanner()).pages[0]!;
    const createTiff = vi.spyOn(kit, 'createTiff');
    expect(await handler.detectImageType(page, '12345678')).toEqual({ detectedType: '' });
    expect(createTiff).not.toHaveBeenCalled();
    vi.spyOn(TestBed.inject(FeatureToggleService), 'featureDisabled').mockReturnValue(false);
    expect(await handler.detectImageType(page, '12345678')).toEqual({ detectedType: 'undefined' });
    expect(kit.files.entries.size).toBe(0);
  });
});
