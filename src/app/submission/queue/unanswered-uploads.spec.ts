/*
 * Tests what becomes of a queued upload that fails or stays unanswered, with the handler and the
 * queue at work and HTTP answered by hand. The setup signs a person in, queues one item and
 * returns the uploads seen so far with helpers that move the fake clock. After each answer or
 * error a test has to let time pass, because new requests, states and notices follow only then.
 */
import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { startWithSentPapers } from '../../../testing/sent-papers';
import { TestScannerKit } from '../../../testing/test-scanner';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ShowMessageService } from '../../core/messages/show-message.service';
import { ToastList } from '../../core/messages/toast-list';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { ScannerKit } from '../../device/scanner/scanner-kit';
import { UnsentSubmission } from '../unsent/unsent-submission.model';
import { ToBeSentSubmissionHandlerService } from './to-be-sent-submission-handler.service';
import { AddToBeSentSubmission } from './to-be-sent-submissions.actions';
import { ToBeSentSubmissionsState } from './to-be-sent-submissions.state';

const MARA = 'mara@example.org';
const SENT = 'Dokumente wurden gesendet';
const FAILED = expect.stringContaining('Fehler');

describe('An upload without an answer', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  async function start() {
    const { store } = startWithSentPapers('phone', [{ provide: ScannerKit, useClass: TestScannerKit }]);
    const backend = TestBed.inject(HttpTestingController);
    TestBed.inject(ShowMessageService).initialize();
    await TestBed.inject(ToBeSentSubmissionHandlerService).initialize();
    const uploads: TestRequest[] = [];
    /** All but the uploads is answered at once. */
    const pass = async (seconds = 1) => {
      // Goes second by second, because the answer to one call, such as the keep-alive, leads to
      // the next, which only a later round can collect.
      for (let second = 0; second < seconds; second++) {
        await vi.advanceTimersByTimeAsync(1000);
        backend.match(({ url, method }) => method !== 'POST' || !url.endsWith('/submissions')).forEach(call => call.flush({}));
        // match takes requests out of the open ones, so only uploads are left here and none is
        // collected twice.
        uploads.push(...backend.match(() => true));
      }
    };
    const signIn = async (eMail: string) => {
      await TestBed.inject(DataOwnerService).signedIn(eMail);
      store.dispatch(new UserLoggedIn());
      await pass(3);
    };
    const submission = { clientRequestId: 'C1', labels: [], receipts: [] };
    const unsentSubmission = { id: 'C1', unsentReceipts: [] as unknown } as UnsentSubmission;
    await signIn(MARA);
    store.dispatch(new AddToBeSentSubmission({ submission, unsentSubmission, transmissionFailedCount: 0, transmissionFailedReason: '' }));
    await pass(3);
    const notice = TestBed.inject(ToastList).current;
    return {
      uploads,
      pass,
      // The logout must come first: select reports only changed values, so a second login alone
      // would not reach the handler.
      signInAgain: (eMail: string) => (store.dispatch(new UserLoggedOut()), signIn(eMail)),
      // Looks at the items of all persons, so that the first person's item is still seen while
      // somebody else is signed in.
      outcome: () => [store.selectSnapshot(ToBeSentSubmissionsState.allSubmissions).map(({ sentState }) => sentState), notice()?.message],
    };
  }

  it('is told as failed, and no more when the documents arrive at the next login', async () => {
    const { uploads, pass, signInAgain, outcome } = await start();
    // Nobody signs in here, so the handler starts nothing anew: uploads two to four come from
    // within its one call of the adapter. Each pause leaves time for the next to appear, and the
    // fourth error ends the call.
    for (const pause of [6, 11, 16, 1]) {
      uploads.at(-1)!.error(new ProgressEvent('error'));
      await pass(pause);
    }
    expect([uploads.length, ...outcome()]).toEqual([4, ['TRANSMISSION_FAILED'], FAILED]);
    await signInAgain(MARA);
    uploads.at(-1)!.flush({});
    await pass();
    expect([uploads.length, ...outcome()]).toEqual([5, [], SENT]);
    expect(new Set(uploads.map(({ request }) => request.body.clientRequestId))).toEqual(new Set(['C1']));
  });

  it.each([
    { who: 'its owner', eMail: MARA, isGivenUp: true, uploads: 2 },
    { who: 'somebody else', eMail: 'jonas@example.org', isGivenUp: false, uploads: 1 },
  ])('is given up when $who signs in: $isGivenUp', async ({ eMail, isGivenUp, uploads: count }) => {
    const { uploads, pass, signInAgain, outcome } = await start();
    await pass(300);
    expect(outcome()).toEqual([['IN_TRANSMISSION'], undefined]);
    await signInAgain(eMail);
    // For the owner the open request is cancelled and a second one made. For somebody else the
    // item is not in the visible queue, so the first request goes on alone.
    expect([uploads[0]!.cancelled, uploads.length]).toEqual([isGivenUp, count]);
    uploads.at(-1)!.flush({});
    await pass();
    // The item leaves the queue either way, but notify compares the owners, so somebody else is
    // told nothing.
    expect(outcome()).toEqual([[], isGivenUp ? SENT : undefined]);
  });
});
