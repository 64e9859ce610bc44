import { TestBed } from '@angular/core/testing';
import { submission } from '../../../testing/papers';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { MessageState } from '../../core/messages/message.state';
import { UserLoggedOut } from '../../core/session-state/session.actions';
import { AddSentSubmissions } from '../lists/sent-submissions.actions';
import { SentSubmissionsState } from '../lists/sent-submissions.state';
import { UserInterventionService } from './user-intervention.service';

const RECEIVED = { submissionId: 'S1', status: 'IM_FAILED', claimIds: [7], unknown: { to: 'the app' } };
const ASKED_BACK = submission({ status: 'IM_FAILED', claimIds: ['7'], received: RECEIVED });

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
    expect(message).toMatchObject({ messageText: 'Es ist ein Fehler aufgetreten. Bitte versuchen Sie es nochmal.', toastType: 'Error' });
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
