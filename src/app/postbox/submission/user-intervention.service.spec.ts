import { TestBed } from '@angular/core/testing';
import { submission } from '../../../testing/papers';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { MessageState } from '../../core/messages/message.state';
import { ToasterService } from '../../core/messages/toaster.service';
import { StopLoadSubmissions, UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { AddSentSubmissions } from '../lists/sent-submissions.actions';
import { SentSubmissionsState } from '../lists/sent-submissions.state';
import { UserInterventionService } from './user-intervention.service';

const RECEIVED = { submissionId: 'S1', status: 'IM_FAILED', claimIds: [7], unknown: { to: 'the app' } };
const ASKED_BACK = submission({ status: 'IM_FAILED', claimIds: ['7'], received: RECEIVED });
const FAILURE = 'Es ist ein Fehler aufgetreten. Bitte versuchen Sie es nochmal.';

describe('UserInterventionService', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  async function decide(status: number, meanwhile: (store: ReturnType<typeof startTestAppWithBackend>['store']) => void = () => {}) {
    const { store, backend } = startTestAppWithBackend();
    store.dispatch(new AddSentSubmissions([ASKED_BACK]));
    const intervention = () => store.selectSnapshot(SentSubmissionsState.submissions)[0]?.userIntervention;
    const decided = TestBed.inject(UserInterventionService).decide('S1', 'ACCEPTED');
    await settle();
    const atOnce = intervention();
    meanwhile(store);
    const bodies = new Set<string>();
    for (let calls = backend.match(() => true); calls.length > 0; calls = backend.match(() => true)) {
      calls.forEach(call => {
        bodies.add(`${call.request.method} ${call.request.url.replace(/.*\/03\//, '')} ${JSON.stringify(call.request.body)}`);
        call.flush({}, { status, statusText: 'Answer' });
      });
      await vi.advanceTimersByTimeAsync(20_000);
    }
    return {
      isStored: await decided,
      atOnce,
      intervention: intervention(),
      bodies,
      message: store.selectSnapshot(MessageState.messageData),
    };
  }

  it('shows the decision at once, and sends the submission back as it came', async () => {
    const { isStored, atOnce, intervention, bodies } = await decide(200);
    expect([isStored, atOnce, intervention]).toEqual([true, 'ACCEPTED', 'ACCEPTED']);
    expect([...bodies]).toEqual([`PUT submissions/S1 ${JSON.stringify({ ...RECEIVED, userIntervention: 'ACCEPTED' })}`]);
  });

  it('takes back what the insurer refuses, and tells the user', async () => {
    const { isStored, intervention, message } = await decide(500);
    expect([isStored, intervention]).toEqual([false, undefined]);
    expect(message).toMatchObject({ messageText: FAILURE, toastType: 'Error' });
  });

  it('gives up after a minute without an answer, and withdraws its complaint when the insurer has the decision', async () => {
    const { store, backend } = startTestAppWithBackend();
    store.dispatch([new AddSentSubmissions([ASKED_BACK]), new StopLoadSubmissions()]);
    const withdrawToast = vi.spyOn(TestBed.inject(ToasterService), 'withdrawToast');
    const decided = TestBed.inject(UserInterventionService).decide('S1', 'ACCEPTED');
    await vi.advanceTimersByTimeAsync(60_000);
    const [call] = backend.match(({ method }) => method === 'PUT');
    expect([await decided, call!.cancelled]).toEqual([false, true]);
    expect(store.selectSnapshot(SentSubmissionsState.submissions)).toEqual([ASKED_BACK]);
    expect(store.selectSnapshot(MessageState.messageData)?.messageText).toBe(FAILURE);
    expect(store.selectSnapshot(SessionState.loadSubmissions)).toBe(true);
    expect(withdrawToast).not.toHaveBeenCalled();
    store.dispatch([new AddSentSubmissions([{ ...ASKED_BACK, userIntervention: 'ACCEPTED_IM_FAILED' }]), new StopLoadSubmissions()]);
    await settle();
    expect(withdrawToast).toHaveBeenCalledWith(FAILURE);
  });

  it('leaves alone what a newer list tells', async () => {
    const newer = { ...ASKED_BACK, userIntervention: 'RESUBMITTED_IM_FAILED' } as const;
    expect((await decide(500, store => store.dispatch(new AddSentSubmissions([newer])))).intervention).toBe('RESUBMITTED_IM_FAILED');
  });

  it('tells nobody else how it ended', async () => {
    const { isStored, message } = await decide(500, store => store.dispatch(new UserLoggedOut()));
    expect([isStored, message?.messageText]).toEqual([false, undefined]);
  });
});
