/*
 * Follows a refused call from an adapter down to the session state. The tests log in, start a
 * call, answer the pending requests by hand and read from the store what became of the login. A
 * case takes one or two requests: the call itself and, where a 401 raises the doubt, the question
 * about the session.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { SessionKeepAlive } from '../../core/platform/session-keep-alive';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { AppActivity } from '../../device/app-activity';
import { SessionKeepAliveAdapterService } from '../app-support/session-keep-alive-adapter.service';
import { IdmAdapterService } from '../gateway/idm-adapter.service';
import { SubmissionAdapterService } from '../submission/submission-adapter.service';

describe('A call that is refused', () => {
  const callers = {
    list: () => firstValueFrom(TestBed.inject(SubmissionAdapterService).readSubmissionForTenant()),
    'keep-alive': () => firstValueFrom(TestBed.inject(SessionKeepAliveAdapterService).sessionKeepAlive()),
    gateway: () => TestBed.inject(IdmAdapterService).checkUsernameExists('mara@example.org'),
  };

  /** `session` is the answer to the question whether the session still lives; without one it must not be asked. */
  it.each<{ caller: keyof typeof callers; status: number; session?: number; loggedIn: boolean }>([
    { caller: 'list', status: 401, session: 401, loggedIn: false },
    { caller: 'keep-alive', status: 401, session: 401, loggedIn: false },
    { caller: 'list', status: 401, session: 200, loggedIn: true },
    { caller: 'list', status: 500, loggedIn: true },
    { caller: 'gateway', status: 401, loggedIn: true },
  ])('asks for a new login only when the session is void: $caller, $status, $session', async ({ caller, status, session, loggedIn }) => {
    const { store, backend } = startTestAppWithBackend([
      { provide: AppActivity, useValue: {} },
      { provide: SessionKeepAlive, useExisting: SessionKeepAliveAdapterService },
    ]);
    store.dispatch(new UserLoggedIn());
    // `expectOne` fails unless exactly one request is pending. The wait afterwards lets a
    // follow-up request go out before the next answer is due.
    const answer = async (status: number) => {
      backend.expectOne(() => true).flush(null, { status, statusText: 'Answer' });
      await settle();
    };
    let isLoggedInAtFailure: boolean | undefined;
    // Reads the login at the moment the caller hears of the failure, as the session must have
    // ended by then. If the call does not fail, the value stays undefined and matches neither true
    // nor false.
    callers[caller]().catch(() => (isLoggedInAtFailure = store.selectSnapshot(SessionState.userLoggedIn)));
    await answer(status);
    if (session) {
      await answer(session);
    }
    // In rows without `session`, a question that was sent all the same is still open here and
    // fails the test.
    backend.verify();
    expect(isLoggedInAtFailure).toBe(loggedIn);
    expect(store.selectSnapshot(SessionState.newLoginRequested)).toBe(!loggedIn);
  });

  it('says nothing about the next login', async () => {
    const { store, backend } = startTestAppWithBackend();
    store.dispatch(new UserLoggedIn());
    const outcome = expect(callers.list()).rejects.toMatchObject({ status: 401 });
    // The login ends and a new one begins while the call is open. The user is logged in again when
    // the 401 comes, so only the visit taken at the start of the call shows that the refusal
    // belongs to the earlier login.
    store.dispatch([new UserLoggedOut(), new UserLoggedIn()]);
    backend.expectOne(() => true).flush(null, { status: 401, statusText: 'Answer' });
    await outcome;
    expect(store.selectSnapshot(SessionState.userLoggedIn)).toBe(true);
  });
});
