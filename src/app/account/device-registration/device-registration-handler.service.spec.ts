/*
 * Runs the handler against a store and a test backend, so that requests, their answers and the
 * states they leave are checked together. start fills the forms as a user would and returns the
 * tools. Where a request is expected, a test calls the handler without awaiting it, feeds the
 * request through answer and only then awaits the outcome: awaited earlier, the call would hang
 * for want of an answer. The clock stands at 0 unless a test moves it, so points in time read like
 * durations.
 */
import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { SetDeviceId } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { MessageState } from '../../core/messages/message.state';
import { UserState } from '../../core/user-state/user.state';
import { DeviceRegistrationHandlerService } from './device-registration-handler.service';
import { LoadTanRequestState, ResetTanRequestState, SetTanValidUntil } from './tan-request.actions';
import { TanRequestState } from './tan-request.state';

const MINUTE = 60_000;

describe('DeviceRegistrationHandlerService', () => {
  // The default address has blanks and a capital, and password and code have blanks, too, so the
  // tests can see what is trimmed and what is kept.
  function start(eMail = ' Mara@example.org ') {
    const app = startTestAppWithBackend([withNgxsFormPlugin()]);
    const typeAccount = (eMail: string) =>
      app.store.dispatch(
        new UpdateFormValue({ path: 'deviceRegistration.accountUserDataForm', value: { eMail, password: 'Sommer2026 ' } }),
      );
    typeAccount(eMail);
    app.store.dispatch([
      new SetDeviceId('abc'),
      new UpdateFormValue({ path: 'deviceRegistration.tanDataForm', value: { tan: ' 123456', biometricLoginPreset: false } }),
    ]);
    // Lets the work up to the next request finish, then answers it. expectOne fails unless exactly
    // one open request ends like this, so /auth does not match /auth?logout. The returned body is
    // what the handler sent.
    const answer = async (end: string, body: object, status = 200) => {
      await settle();
      const call = app.backend.expectOne(({ url }) => url.endsWith(end));
      call.flush(body, { status, statusText: 'Answer' });
      return call.request.body;
    };
    return { ...app, typeAccount, answer, handler: TestBed.inject(DeviceRegistrationHandlerService) };
  }

  // Only Date is faked; timers and promises go on as usual.
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: 0 }));
  afterEach(() => vi.useRealTimers());

  const device = { benutzername: 'Mara@example.org', passwort: 'Sommer2026', vendorId: 'abc' };

  it('asks for a code, confirms it and signs in, each time without the blanks that were typed', async () => {
    const { handler, answer, store } = start();
    const request = handler.requestTan();
    // This 401 counts as a code that was sent: the validity is set afterwards, 30 minutes from 0.
    expect(await answer('/regnewdev', { ErrorCode: '317' }, 401)).toEqual(device);
    await request;
    expect(store.selectSnapshot(TanRequestState.tanValidUntil)).toBe(30 * MINUTE);

    const confirmation = handler.provideTan();
    expect(await answer('/regnewdev', {})).toEqual({ ...device, tan: '123456' });
    await confirmation;
    expect([store.selectSnapshot(AppState.userRegistered), store.selectSnapshot(TanRequestState.tanValidUntil)]).toEqual([true, undefined]);

    const login = handler.loginUser();
    // The login sends a logout first; both must be answered in this order.
    await answer('/auth?logout', {});
    expect(await answer('/auth', { status: '1' })).toEqual(device);
    await login;
    expect([store.selectSnapshot(AppState.eMail), store.selectSnapshot(UserState.password)]).toEqual(['Mara@example.org', 'Sommer2026']);
  });

  it('keeps the code and the registration as they are when the code is refused', async () => {
    const { handler, answer, store } = start();
    store.dispatch(new SetTanValidUntil(MINUTE, 'mara@example.org'));
    // The expectation is attached before the answer comes, so the rejection does not go unhandled.
    const outcome = expect(handler.provideTan()).rejects.toMatchObject({ error: { ErrorCode: '318' } });
    await answer('/regnewdev', { ErrorCode: '318' }, 401);
    await outcome;
    expect([store.selectSnapshot(AppState.userRegistered), handler.isTanPending()]).toEqual([false, true]);
  });

  // Each row gives the answer to the code, then to the login that follows. With 320 and 103 the
  // login was refused, so the first refusal, 320, comes out. With 320 and a 504 at the login, the
  // login's own failure comes out, which carries no ErrorCode.
  it.each([
    { code: '', login: undefined, isRegistered: true },
    { code: '320', login: undefined, isRegistered: true },
    { code: '320', login: '103', refusal: '320' },
    { code: '320', login: '107', refusal: '320' }, // which does not tell
    { code: '', login: '103', refusal: undefined },
    { code: '320', login: '', refusal: undefined },
  ])('finds out by a login what has become of a code with the answer "$code": "$login"', async row => {
    const { handler, answer, store, backend } = start();
    const outcome = handler.provideTan().catch(({ error }) => ({ refusal: error.ErrorCode }));
    // A code gives a 401, a blank one a 504, which does not count as an answer of the gateway, and
    // none at all a plain 200.
    const end = (code?: string) => [code ? { ErrorCode: code } : {}, code ? 401 : code === '' ? 504 : 200] as const;
    await answer('/regnewdev', ...end(row.code));
    expect(await answer('/auth', ...end(row.login))).toEqual(device);
    expect(await outcome).toEqual(row.isRegistered ?? { refusal: row.refusal });
    expect(store.selectSnapshot(AppState.userRegistered)).toBe(!!row.isRegistered);
    backend.verify();
  });

  it('remembers whom the code was sent to, not what was typed since', async () => {
    const { handler, answer, typeAccount, store } = start();
    const request = handler.requestTan(true);
    // Lets the request go out with the first address before another is typed.
    await settle();
    typeAccount('paul@example.org');
    await answer('/regnewdev', {});
    await request;
    expect(store.selectSnapshot(TanRequestState.eMail)).toBe('mara@example.org');
    expect(store.selectSnapshot(MessageState.messageData)?.messageText).toContain('Mara@example.org');
  });

  it.each([
    ['mara@example.org<b>', 'mara@example.org&#60;b&#62;'],
    ['', 'Ihre E-Mail-Adresse'],
  ])('tells where the new code for "%s" has gone', async (eMail, address) => {
    const { handler, answer, store } = start(eMail);
    const request = handler.requestTan(true);
    await answer('/regnewdev', {});
    await request;
    const toast = { messageText: `Wir haben einen neuen Bestätigungscode an ${address} gesendet.`, toastType: 'Success', duration: 5000 };
    expect(store.selectSnapshot(MessageState.messageData)).toMatchObject(toast);
  });

  // With 29 minutes left 30 are still shown, with half a minute 1, and at the very end 0, when the
  // code stops being pending, too.
  it.each([
    { elapsed: 0, minutes: 30 },
    { elapsed: 1, minutes: 30 },
    { elapsed: MINUTE, minutes: 30 },
    { elapsed: 29.5 * MINUTE, minutes: 1 },
    { elapsed: 30 * MINUTE, minutes: 0 },
  ])('shows $minutes minutes after $elapsed ms', ({ elapsed, minutes }) => {
    const { handler, store } = start();
    store.dispatch(new SetTanValidUntil(30 * MINUTE, 'mara@example.org'));
    vi.setSystemTime(elapsed);
    expect([handler.getPeriodOfValidityOfTan(), handler.isTanPending()]).toEqual([minutes, minutes > 0]);
  });

  it('remembers a code for its person alone, also when the app starts anew', async () => {
    const { handler, store, storage, typeAccount } = start();
    const restartWith = async (record: string) => {
      storage.entries.set('tanRequest', record);
      store.dispatch(new LoadTanRequestState());
      await settle();
      return handler.isTanPending();
    };
    store.dispatch(new SetTanValidUntil(MINUTE, 'mara@example.org'));
    // The state does not await its saving, so the record is there only after this. The same holds
    // for the reset below, whose late save could overwrite the record that is put back by hand.
    await settle();
    const record = storage.entries.get('tanRequest')!;
    store.dispatch(new ResetTanRequestState());
    await settle();
    expect(await restartWith(record)).toBe(true);
    expect(await restartWith('{"tanValidUntil":60000}')).toBe(false); // of an older version: nobody knows whose it is
    await restartWith(record);
    typeAccount('paul@example.org');
    expect(handler.isTanPending()).toBe(false);
  });
});
