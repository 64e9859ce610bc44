/*
 * Drives PasswordResetHandlerService against a fake gateway and checks both what the handler sends
 * and what it makes of the answers. start fills the store and the forms, and answer then plays the
 * gateway for one call at a time. A test starts a handler call without awaiting it, answers the
 * gateway calls in the order in which the handler sends them, and only then awaits the outcome or
 * looks at the store.
 */
import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { SetDeviceId, SetEMailAndUserClearName, SetUserRegistered } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { MessageState } from '../../core/messages/message.state';
import { PreAllocateEmailInLoginForm } from '../login/login.actions';
import { PasswordResetHandlerService, PasswordResetOutcome } from './password-reset-handler.service';
import { PreAllocateEmailInUsernameForm } from './password-reset.actions';

describe('PasswordResetHandlerService', () => {
  function start({ isRegistered = true } = {}) {
    const app = startTestAppWithBackend([withNgxsFormPlugin()]);
    const { store, backend } = app;
    const type = (form: string, value: object) => store.dispatch(new UpdateFormValue({ path: `passwordReset.${form}`, value }));
    store.dispatch([new SetDeviceId('abc'), new SetEMailAndUserClearName(' stored@example.org')]);
    type('unlockCodeDataForm', { unlockCode: ' 12345678 ' });
    type('newPasswordDataForm', { newPassword: ' Winter2027 ' });
    if (isRegistered) {
      store.dispatch(new SetUserRegistered());
    }
    /** The code "" is no answer of the gateway. */
    const answer = async (end: string, code?: string, status = code ? 401 : code === '' ? 504 : 200) => {
      // Gives the handler time to send its call, because expectOne throws unless exactly one open
      // call matches. endsWith keeps '/auth' and '/auth?logout' apart.
      await settle();
      const call = backend.expectOne(({ url }) => url.endsWith(end));
      // Code '502' goes out as an ErrorCode with status 401, no code as an empty body with 200,
      // and '' as an empty body with 504, which the handler takes for a lost answer.
      call.flush(code ? { ErrorCode: code } : {}, { status, statusText: 'Answer' });
      await settle();
      return call.request.body;
    };
    const message = () => store.selectSnapshot(MessageState.messageData);
    return { ...app, type, answer, message, handler: TestBed.inject(PasswordResetHandlerService) };
  }

  it('asks for the code of the named account, else of the one at the login', async () => {
    const { store, handler, answer } = start();
    const requestedFor = async () => {
      // Awaiting this call would hang, since it ends only after the gateway has answered, and that
      // happens in the next line.
      void handler.requestUnlockCode();
      return (await answer('/reqnewpw')).benutzername;
    };
    expect(await requestedFor()).toBe(' stored@example.org');
    store.dispatch(new PreAllocateEmailInLoginForm('login@example.org'));
    // Two blanks are trimmed to an empty name, so getUsername goes on to the address of the login
    // form.
    store.dispatch(new PreAllocateEmailInUsernameForm('  '));
    expect(await requestedFor()).toBe('login@example.org');
    store.dispatch(new PreAllocateEmailInUsernameForm('named@example.org '));
    expect(await requestedFor()).toBe('named@example.org');
  });

  // With 423 an earlier code can still be entered: the address is stored, but
  // SetUnlockCodeRequested is not dispatched, so isRequested is false. With 403 the stored address
  // stays as it was.
  it.each([
    { code: undefined, isSent: true, isRequested: true, text: undefined },
    { code: '423', isSent: true, isRequested: false, text: undefined },
    { code: '403', isSent: false, isRequested: false, text: 'Die E-Mail-Adresse gehört nicht zu diesem Benutzerkonto.' },
  ])('takes the answer $code for a code on its way: $isSent', async ({ code, isSent, isRequested, text }) => {
    const { store, handler, answer, message } = start();
    store.dispatch(new PreAllocateEmailInUsernameForm('changed.elsewhere@example.org'));
    const request = handler.requestUnlockCode();
    await answer('/reqnewpw', code);
    expect(await request).toBe(isSent);
    expect(store.selectSnapshot(AppState.eMail)).toBe(isSent ? 'changed.elsewhere@example.org' : ' stored@example.org');
    expect(store.selectSnapshot(AppState.unlockCodeRequested)).toBe(isRequested);
    expect(message()?.messageText).toBe(text);
  });

  it.each([
    { isRegistered: true, eMail: 'mara@example.org' },
    { isRegistered: false, eMail: 'mara@example.org' },
  ])(
    'remembers where a code has gone, whoever is refused meanwhile, until somebody signs in: $isRegistered',
    async ({ isRegistered, eMail }) => {
      const { store, handler, answer } = start({ isRegistered });
      store.dispatch(new PreAllocateEmailInUsernameForm(eMail));
      void handler.requestUnlockCode();
      await answer('/reqnewpw');
      const signIn = async (code?: string) => {
        store.dispatch(new SetEMailAndUserClearName('paul@example.org')); // as every login does before it asks
        const login = TestBed.inject(AccountHandlerService).loginUser({ benutzername: 'paul@example.org', passwort: 'Sommer2026' });
        // The catch is attached before the answers come. Otherwise the refused login would reject
        // while nobody listens, and the test run would report it.
        const outcome = login.catch(() => undefined);
        // loginUser logs out before it logs in, so the answers must come in this order.
        await answer('/auth?logout');
        await answer('/auth', code);
        await outcome;
      };
      await signIn('102');
      // AppState.eMail is paul's by now. A registered phone still finds the account through the
      // user name form, an unregistered one through unlockCodeEMail.
      expect([store.selectSnapshot(AppState.unlockCodeEMail), handler.getAccount()]).toEqual([eMail, eMail]);
      await signIn();
      expect(store.selectSnapshot(AppState.unlockCodeEMail)).toBeUndefined();
    },
  );

  it.each<{ code: string; status?: number; outcome: PasswordResetOutcome; asToast: boolean }>([
    { code: '502', outcome: 'REENTER_UNLOCK_CODE', asToast: true },
    { code: '504', outcome: 'REENTER_UNLOCK_CODE', asToast: true },
    { code: '505', outcome: 'REQUEST_NEW_UNLOCK_CODE', asToast: true },
    { code: '515', outcome: 'STAY_ON_PAGE', asToast: false },
    { code: '', outcome: 'STAY_ON_PAGE', asToast: true },
  ])('answers the refusal "$code" with $outcome', async ({ code, status, outcome, asToast }) => {
    const { handler, answer, message } = start();
    const change = handler.setNewPassword();
    await answer('/setnewpw', code, status);
    // After 505 the handler tries a login to learn whether the password is set after all. The 102
    // says that it is not, so the refusal reaches handleRefusal.
    if (code === '505') {
      await answer('/auth', '102');
    }
    expect(await change).toBe(outcome);
    expect(message()).toMatchObject({ messageText: expect.stringMatching(/./), showAsToast: asToast });
  });

  // A login that succeeds is followed by a logout, and the password counts as set. 107 and 317
  // count as set too, without a logout. After 102 or 302 the password is sent again, and if that
  // brings 505, a second login decides.
  it.each([
    { isRegistered: true, calls: [['/auth'], ['/auth?logout']] },
    { isRegistered: true, calls: [['/auth', '107']] },
    { isRegistered: true, calls: [['/auth', '102'], ['/setnewpw']] },
    { isRegistered: true, calls: [['/auth', '102'], ['/setnewpw', '505'], ['/auth'], ['/auth?logout']] },
    { isRegistered: false, calls: [['/regnewdev', '317']] },
    { isRegistered: false, calls: [['/regnewdev', '302'], ['/setnewpw']] },
  ])('finds out by a login whether a password is set whose answer was lost: $calls', async ({ isRegistered, calls }) => {
    const { handler, answer, backend, message } = start({ isRegistered });
    const lost = handler.setNewPassword();
    await answer('/setnewpw', '');
    expect(await lost).toBe('STAY_ON_PAGE');
    const text = message()?.messageText;
    // Same account and same password as in the lost request, so the handler begins with the login
    // and not with '/setnewpw'.
    const change = handler.setNewPassword();
    for (const [end, code] of calls) {
      await answer(end!, code);
    }
    expect(await change).toBe('CONTINUE_TO_NEXT_PAGE');
    // The refusals met on the way are not shown: the text is still the one of the lost answer.
    expect(message()?.messageText).toBe(text);
    // Fails if a call is still open, so it also proves that a password found to be set is not sent
    // a second time.
    backend.verify();
  });

  it('asks for another code only as long as the last one is void', async () => {
    const { store, handler, answer } = start();
    store.dispatch(new PreAllocateEmailInUsernameForm('named@example.org'));
    const isAskedAgain = async () => {
      void handler.requestUnlockCode();
      return (await answer('/reqnewpw')).erneut_anfordern;
    };
    void handler.setNewPassword();
    await answer('/setnewpw', '505');
    await answer('/auth', '102');
    // Asking for a new code does not lift the lock. Only a password that has been set does, which
    // is why the last request says 'false'.
    expect(await isAskedAgain()).toBe('true');
    // The 505 was an answer, so no request is remembered as lost, and '/setnewpw' comes first
    // again without a login before it.
    const change = handler.setNewPassword();
    const sent = { entsperrcode: '12345678', passwort: 'Winter2027', benutzername: 'named@example.org', vendorId: 'abc' };
    expect(await answer('/setnewpw')).toEqual(sent);
    expect(await change).toBe('CONTINUE_TO_NEXT_PAGE');
    expect(await isAskedAgain()).toBe('false');
  });

  it('does not name a phone that is not registered', async () => {
    const { type, handler, answer } = start({ isRegistered: false });
    void handler.setNewPassword();
    const sent = { entsperrcode: '12345678', passwort: 'Winter2027', benutzername: 'stored@example.org' };
    expect(await answer('/setnewpw')).toEqual(sent);
    // No code has been requested here, so unlockCodeEMail is empty and getAccount takes the
    // address of this form before the stored one.
    type('resetPasswordNewDeviceDataForm', { eMail: 'new@example.org ' });
    void handler.setNewPassword();
    expect(await answer('/setnewpw')).toEqual({ ...sent, benutzername: 'new@example.org' });
  });
});
