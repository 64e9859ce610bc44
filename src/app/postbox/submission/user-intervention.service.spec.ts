/*
 * Runs the service against a faked insurer and a faked clock, and checks two things: what the list
 * and the user's message say at the end, and which calls led there. Each test gets its helpers
 * from `start`, which signs a user in and loads one submission before anything is decided. A test
 * then sets what the insurer will answer, calls `decide`, and lets `pass` play through the answers
 * and time limits.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { startWithSentPapers } from '../../../testing/sent-papers';
import { settle } from '../../../testing/test-app';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ShowMessageService } from '../../core/messages/show-message.service';
import { ToastList } from '../../core/messages/toast-list';
import { LoadSubmissions, UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SubmissionListService } from '../lists/submission-list.service';
import { SentSubmissionsState } from '../lists/sent-submissions.state';
import { UserInterventionService } from './user-intervention.service';

/**
 * The field `unknown` stands for anything the app has no name for: it has to come back in the PUT,
 * as the insurer gets the whole submission and not just the decision.
 */
const ASKED_BACK = {
  submissionId: 'S1',
  submissionDate: '05.03.2024-10:15:30',
  status: 'IM_FAILED',
  claimIds: [7],
  unknown: { to: 'the app' },
};
const CLOSED = { ...ASKED_BACK, userIntervention: 'ACCEPTED_IM_FAILED' };
const MARA = 'mara@example.org';
const FAILURE = 'Es ist ein Fehler aufgetreten. Bitte versuchen Sie es nochmal.';

describe('UserInterventionService', () => {
  // Time limits and repeated attempts would otherwise make the tests wait in real time.
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  async function start() {
    const { store, insurer } = startWithSentPapers('phone');
    TestBed.inject(ShowMessageService).initialize();
    await TestBed.inject(SubmissionListService).initialize();
    // The data owner is told first and awaited, so that the login action finds the new person
    // already in place.
    const signIn = async (eMail = MARA) => {
      await TestBed.inject(DataOwnerService).signedIn(eMail);
      store.dispatch(new UserLoggedIn());
    };
    const notice = TestBed.inject(ToastList).current;
    // The list has to be loaded before a test decides: `decide` looks the submission up in the
    // store and returns without any call when it isn't there.
    insurer.answers['submissions'] = [ASKED_BACK];
    await signIn();
    await insurer.answerAll();
    /** From now on, and the list says so as soon as it has arrived. */
    const acceptDecision = () => {
      const accept = () => {
        insurer.answers['submissions'] = [CLOSED];
        return {};
      };
      // A getter instead of a plain value, because looking up the answer to S1 is what switches
      // the list to CLOSED. A list read before that still shows the submission without a decision.
      Object.defineProperty(insurer.answers, 'S1', { get: accept });
    };
    return {
      insurer: Object.assign(insurer, { acceptDecision }),
      signIn,
      signOut: () => store.dispatch([new UserLoggedOut(), new LoadSubmissions()]),
      decide: (page?: AbortSignal) => TestBed.inject(UserInterventionService).decide('S1', 'ACCEPTED', page),
      /** With all attempts, and until the app has given up what is not answered. */
      pass: async () => {
        const calls: string[] = [];
        // 18 rounds of 5 seconds, 90 seconds in all, which is as long as LONGEST_DECISION.
        // Answering in every round also catches calls that only start after an earlier one was
        // answered or given up.
        for (let seconds = 0; seconds < 90; seconds += 5) {
          calls.push(...(await insurer.answerAll()));
          await vi.advanceTimersByTimeAsync(5000);
        }
        return calls;
      },
      /** What the list says, and what the user reads. */
      outcome: () => [store.selectSnapshot(SentSubmissionsState.submissions)[0]?.userIntervention, notice()?.message],
    };
  }

  // The PUT is left unanswered, so the promise of `decide` is not awaited. What the list shows
  // here can only come from the app itself.
  it('shows the decision at once, and sends the submission back as it came', async () => {
    const { decide, outcome } = await start();
    void decide();
    await settle();
    expect(outcome()).toEqual(['ACCEPTED', undefined]);
    const { request } = TestBed.inject(HttpTestingController).expectOne(({ method }) => method === 'PUT');
    expect(request.body).toEqual({ ...ASKED_BACK, userIntervention: 'ACCEPTED' });
  });

  // For 'refused' neither `if` on the answer applies: S1 simply has no entry among the answers.
  // `arrives` alone decides the outcome, whatever became of the PUT.
  it.each([
    { what: 'it has arrived', answer: 'given', arrives: true, outcome: ['ACCEPTED_IM_FAILED', undefined] },
    { what: 'only its answer was lost', answer: 'lost', arrives: true, outcome: ['ACCEPTED_IM_FAILED', undefined] },
    { what: 'it was refused, as a former try had arrived', answer: 'refused', arrives: true, outcome: ['ACCEPTED_IM_FAILED', undefined] },
    { what: 'it was lost', answer: 'lost', arrives: false, outcome: [undefined, FAILURE] },
    { what: 'it was refused', answer: 'refused', arrives: false, outcome: [undefined, FAILURE] },
  ])('reads the list before it tells what has become of a decision: $what', async ({ answer, arrives, outcome: expected }) => {
    const { insurer, decide, pass, outcome } = await start();
    if (answer === 'given') insurer.answers['S1'] = {};
    if (answer === 'lost') insurer.unanswered.add('S1');
    if (arrives) insurer.answers['submissions'] = [CLOSED];
    const decided = decide();
    // The list must be the last call, as `decide` judges a failed PUT by what was read after it.
    expect((await pass()).at(-1)).toBe('submissions');
    await decided;
    expect(outcome()).toEqual(expected);
  });

  it('takes back the decision also when nobody knows what has become of it', async () => {
    const { insurer, decide, pass, outcome } = await start();
    // Neither the PUT nor the list gets a good answer now. The store then still holds what the
    // insurer said before, without a decision, and so the user is told of a failure.
    delete insurer.answers['submissions'];
    void decide();
    await pass();
    expect(outcome()).toEqual([undefined, FAILURE]);
  });

  it('takes back its complaint as soon as the same is tried again', async () => {
    const { insurer, decide, pass, outcome } = await start();
    void decide();
    await pass();
    expect(outcome()).toEqual([undefined, FAILURE]);
    insurer.acceptDecision();
    void decide();
    // Checked without any waiting: `decide` withdraws the message and shows the decision before
    // its first `await`.
    expect(outcome()).toEqual(['ACCEPTED', undefined]);
    await pass();
    expect(outcome()).toEqual(['ACCEPTED_IM_FAILED', undefined]);
  });

  it('names what has failed to whoever has left the page', async () => {
    const { decide, pass, outcome } = await start();
    // The signal is aborted from the start, which counts as having left the page. The message then
    // needs a title, since the reader no longer sees what it refers to.
    void decide(AbortSignal.abort());
    await pass();
    expect(outcome()).toEqual([undefined, `<b>Rückfragen schließen</b><br/>${FAILURE}`]);
  });

  // The calls tell the cases apart. Trying again leaves one PUT and one list, as the first attempt
  // gives way to the second. After a new login of the same person the list still lacks the
  // decision, so `decide` sends it once more: S1 stands between list reads. For another person
  // only the list is loaded, and S1 must not be sent.
  it.each([
    { what: 'asks for the same again', next: undefined, calls: ['S1', 'submissions'], outcome: ['ACCEPTED_IM_FAILED', undefined] },
    {
      what: 'signs out and in again',
      next: MARA,
      calls: ['submissions', 'submissions', 'S1', 'submissions'],
      outcome: ['ACCEPTED_IM_FAILED', undefined],
    },
    { what: 'makes room for somebody else', next: 'jonas@example.org', calls: ['submissions'], outcome: [undefined, undefined] },
  ])('complains of no lost decision when its user $what', async ({ next, calls, outcome: expected }) => {
    const { insurer, decide, pass, outcome, signIn, signOut } = await start();
    insurer.unanswered.add('S1');
    void decide();
    // The first PUT has to be on its way before S1 becomes answerable again, otherwise nothing
    // would be lost.
    await insurer.answerAll();
    insurer.unanswered.clear();
    insurer.acceptDecision();
    if (next) {
      signOut();
      await signIn(next);
    } else {
      void decide();
    }
    expect(await pass()).toEqual(calls);
    expect(outcome()).toEqual(expected);
  });
});
