/*
 * Plays the retries through on fake timers, with real adapters and a test backend that fails on
 * demand. `start` logs in, subscribes to a call and returns the tools to fail it and to let a
 * waiting time pass; the tests then compare `outcome`. An `outcome` that is still empty means that
 * the call is neither answered nor given up.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngxs/store';
import { Observable } from 'rxjs';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionKeepAliveAdapterService } from '../app-support/session-keep-alive-adapter.service';
import { ServiceRequestAdapterService } from '../submission/service-request-adapter.service';
import { SubmissionAdapterService } from '../submission/submission-adapter.service';
import { retryWithLinearBackoffExceptErrorCodes } from './retry-with-linear-backoff';

describe('retryWithLinearBackoff', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  function start(call: () => Observable<unknown> = () => TestBed.inject(SessionKeepAliveAdapterService).sessionKeepAlive()) {
    const { store, backend } = startTestAppWithBackend();
    // The login has to come before the call: the operator gives up at the first failure if nobody
    // is logged in or the visit is no longer current.
    store.dispatch(new UserLoggedIn());
    const outcome: { answer?: unknown; status?: number } = {};
    call().subscribe({ next: answer => (outcome.answer = answer), error: ({ status }) => (outcome.status = status) });
    const fail = (status: number, body: object | null = null) =>
      backend.expectOne(() => true).flush(body, { status, statusText: 'Failed' });
    // Stops one millisecond early to show that nothing was sent too soon, then lets the last one
    // pass. For 5 seconds that is 4999 and 1.
    const waitingEnds = (seconds: number) => {
      vi.advanceTimersByTime(seconds * 1000 - 1);
      backend.expectNone(() => true);
      vi.advanceTimersByTime(1);
    };
    return { store, backend, outcome, fail, waitingEnds };
  }

  function failThreeTimes({ fail, waitingEnds }: ReturnType<typeof start>): void {
    // The delay is the number of the retry times the first delay, so it grows by 5 seconds each
    // time. Afterwards the fourth attempt is open and unanswered.
    for (const seconds of [5, 10, 15]) {
      fail(500);
      waitingEnds(seconds);
    }
  }

  it('waits 5, 10 and 15 seconds and hands on the answer of the fourth attempt', () => {
    const call = start();
    failThreeTimes(call);
    call.backend.expectOne(() => true).flush({ alive: true });
    expect(call.outcome).toEqual({ answer: { alive: true } });
  });

  it('hands on the fourth failure', () => {
    const call = start();
    failThreeTimes(call);
    call.fail(503);
    expect(call.outcome).toEqual({ status: 503 });
    // After the last failure no further attempt may be scheduled.
    expect(vi.getTimerCount()).toBe(0);
  });

  it.each([
    ['a submission', () => TestBed.inject(SubmissionAdapterService).createSubmissionForTenant({ submission: {} as any })],
    ['a service request', () => TestBed.inject(ServiceRequestAdapterService).createServiceRequestForTenant({} as any)],
  ])('does not repeat %s that the backend calls wrong', async (_, post) => {
    const { outcome, fail } = start(post);
    await settle();
    // A repeated call would still be waiting now and leave `outcome` empty; the status shows that
    // the failure went straight to the caller.
    fail(400);
    expect(outcome).toEqual({ status: 400 });
  });

  it('does not repeat after an excluded error code', () => {
    const refuse = (code: string) => {
      const { outcome, fail } = start(() => {
        const visit = TestBed.inject(DataOwnerService).startVisit();
        // Uses the variant that makes a single attempt, so that the operator added here is the one
        // that decides about repeating.
        const call = TestBed.inject(SessionKeepAliveAdapterService).sessionKeepAliveOnce();
        return call.pipe(retryWithLinearBackoffExceptErrorCodes(TestBed.inject(Store), visit, ['822', '823']));
      });
      fail(403, { ErrorCode: code });
      // `refuse` runs twice in this test, and the next `start` needs a fresh module.
      TestBed.resetTestingModule();
      return outcome;
    };
    expect(refuse('823')).toEqual({ status: 403 });
    // This code is not excluded, so the call is still waiting for its second attempt and has
    // reported nothing.
    expect(refuse('850')).toEqual({});
  });

  it('gives up at once while nobody is logged in', () => {
    const { store, outcome, fail } = start();
    store.dispatch(new UserLoggedOut());
    fail(500);
    expect(outcome).toEqual({ status: 500 });
  });

  it('gives up a waiting call at the logout', () => {
    const { store, backend, outcome, fail } = start();
    // The failure starts the 5 second wait. The logout then wins the `merge` against the timer,
    // and the original failure is thrown at once.
    fail(500);
    store.dispatch(new UserLoggedOut());
    expect(outcome).toEqual({ status: 500 });
    // Logging in again would allow a retry if the timer were still running. One minute is longer
    // than the three waits together, which make 30 seconds.
    store.dispatch(new UserLoggedIn());
    vi.advanceTimersByTime(60_000);
    backend.expectNone(() => true);
  });

  it('does not repeat the call of an earlier login under the next one', () => {
    const { store, outcome, fail } = start();
    // At the failure somebody is logged in again, so the login state alone would permit a retry;
    // `visit.isCurrent()` is what prevents it.
    store.dispatch([new UserLoggedOut(), new UserLoggedIn()]);
    fail(500);
    expect(outcome).toEqual({ status: 500 });
  });
});
