import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { PreAllocateEmailInLoginForm, SetPasswordInLoginForm } from '../../account/login/login.actions';
import { SetDeviceId } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { SessionKeepAlive } from '../../core/platform/session-keep-alive';
import {
  AddClosedHint,
  SetAppMaintenanceCheckResult,
  StopLoadDocuments,
  StopLoadServiceRequests,
  StopLoadSubmissions,
  UserLoggedIn,
} from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { SetAuthLevel } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { AppActivity } from '../../device/app-activity';
import { Display } from '../../device/display';
import { LoginHandlerService } from './login-handler.service';

const MARA = 'mara@example.org';

describe('LoginHandlerService', () => {
  function start() {
    const app = startTestAppWithBackend([
      { provide: Display, useValue: {} },
      { provide: AppActivity, useValue: {} },
      { provide: SessionKeepAlive, useValue: {} },
    ]);
    const { store, backend } = app;
    store.dispatch([new SetDeviceId('abc'), new PreAllocateEmailInLoginForm(` ${MARA} `), new SetPasswordInLoginForm('Sommer2026 ')]);

    /** The one request that is under way, which must go there. */
    const requestTo = async (end: string) => {
      await settle();
      const call = backend.expectOne(() => true);
      expect(call.request.url.endsWith(end), `${call.request.url} ends in ${end}`).toBe(true);
      return call;
    };
    const answer = async (end: string, body: object, status = 200) => {
      const call = await requestTo(end);
      call.flush(body, { status, statusText: 'Answer' });
      await settle();
      return call.request.body;
    };
    return { ...app, requestTo, answer, logins: TestBed.inject(LoginHandlerService) };
  }

  afterEach(() => void vi.useRealTimers());

  const snapshot = ({ store }: Pick<ReturnType<typeof start>, 'store'>) => ({
    loggedIn: store.selectSnapshot(SessionState.userLoggedIn),
    authLevel: store.selectSnapshot(UserState.authLevel),
    eMail: store.selectSnapshot(AppState.eMail),
    password: store.selectSnapshot(UserState.password),
  });

  it('checks the version, ends an open session, then logs in with the trimmed form', async () => {
    const app = start();
    app.store.dispatch(new AddClosedHint('authlevel'));
    const login = app.logins.loginUser();
    await app.answer('/app-version-check', { supported: false });
    await app.answer('/auth?logout', {}, 500);
    const body = await app.answer('/auth', { status: '2' });
    await login;

    expect(body).toEqual({ benutzername: MARA, passwort: 'Sommer2026', vendorId: 'abc', nutzungsbedingungenakzeptiert: 'false' });
    expect(snapshot(app)).toEqual({ loggedIn: true, authLevel: '2', eMail: MARA, password: 'Sommer2026' });
    expect(app.store.selectSnapshot(AppState.dataOwner)).toBe(MARA);
    expect(app.store.selectSnapshot(SessionState.versionNotSupportedError)).toBe(true);
    expect(app.store.selectSnapshot(SessionState.closedHints)).toEqual([]);
  });

  it('sends and keeps nothing when the version check fails, but what was announced before', async () => {
    const app = start();
    app.store.dispatch(new SetAppMaintenanceCheckResult({ type: 'submission', title: 'Wartung', message: '' }));
    const login = app.logins.biometricLoginUser(MARA, 'Sommer2026');
    const outcome = expect(login).rejects.toMatchObject({ status: 503 });
    await app.answer('/app-version-check', {}, 503);
    await outcome;
    app.backend.verify();
    expect(snapshot(app)).toEqual({ loggedIn: false, authLevel: '0', eMail: '', password: '' });
    expect(app.store.selectSnapshot(SessionState.submissionMaintenanceError)).toBe(true);
  });

  it.each([
    ['an HTTP failure', { ErrorCode: '102' }, 401, { error: { ErrorCode: '102' } }],
    ['a success with an error code', { errorcode: '102', status: '2' }, 200, { message: 'login fehlgeschlagen 102' }],
  ])('logs nobody in after a refusal by %s, but remembers the address', async (_, body, status, failure) => {
    const app = start();
    const outcome = expect(app.logins.biometricLoginUser(MARA, 'x')).rejects.toMatchObject(failure);
    await app.answer('/app-version-check', { supported: true });
    await app.answer('/auth?logout', {});
    await app.answer('/auth', body, status);
    await outcome;
    expect(snapshot(app)).toEqual({ loggedIn: false, authLevel: '0', eMail: MARA, password: 'x' });
    expect(app.store.selectSnapshot(AppState.dataOwner)).toBeUndefined();
  });

  it('logs in again without a version check, with the terms accepted when the user has done so', async () => {
    const app = start();
    const first = app.logins.biometricLoginUser(MARA, 'Sommer2026');
    await app.answer('/app-version-check', { supported: true });
    await app.answer('/auth?logout', {});
    await app.answer('/auth', { status: '1' });
    await first;

    for (const [relogin, accepted] of [
      [() => app.logins.autoReloginUser(), 'false'],
      [() => app.logins.autoReloginUserWithAcceptedConsent(), 'true'],
    ] as const) {
      const login = relogin();
      await app.answer('/auth?logout', {});
      const body = await app.answer('/auth', { status: '2' });
      await login;
      expect(body).toMatchObject({ benutzername: MARA, passwort: 'Sommer2026', nutzungsbedingungenakzeptiert: accepted });
    }
  });

  it('logs out even when the gateway does not, and has the lists read afresh next time', async () => {
    const app = start();
    const { store } = app;
    store.dispatch([new StopLoadSubmissions(), new StopLoadDocuments(), new StopLoadServiceRequests()]);
    const logout = app.logins.logoutUser();
    await app.answer('/auth?logout', {}, 500);
    await logout;
    expect(store.snapshot().session).toMatchObject({
      userLoggedIn: false,
      loadSubmissions: true,
      loadDocuments: true,
      loadServiceRequests: true,
    });
  });

  it('waits only for a while for a gateway that is silent', async () => {
    vi.useFakeTimers();
    const app = start();
    app.store.dispatch(new UserLoggedIn());
    const logout = app.logins.logoutUser();
    await vi.advanceTimersByTimeAsync(5000);
    await logout;
    expect(snapshot(app).loggedIn).toBe(false);
  });

  it('does not let a login in that is answered after a logout, and ends its session', async () => {
    const app = start();
    app.store.dispatch(new SetAuthLevel('1'));
    const outcome = expect(app.logins.autoReloginUser()).rejects.toThrow('login fehlgeschlagen');
    await app.answer('/auth?logout', {});
    const late = await app.requestTo('/auth');
    const logout = app.logins.logoutUser();
    await app.answer('/auth?logout', {});
    await logout;
    late.flush({ status: '2' });
    await app.answer('/auth?logout', {});
    await outcome;
    expect(snapshot(app)).toMatchObject({ loggedIn: false, authLevel: '1' });
  });
});
