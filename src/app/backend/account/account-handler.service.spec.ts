/*
 * Tests AccountHandlerService with a real store and a fake HTTP backend. Every test signs Mara in
 * through start, directly or by way of a helper that also fills a form. The usual path is to call
 * a method without awaiting it, answer its requests one by one while checking their bodies, and
 * only then await the result. Awaiting earlier would hang, since nobody but the test answers. What
 * the service has done is then read from the store.
 */
import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { SetTanValidUntil } from '../../account/login/login-webpostfach-tan-request.actions';
import { LoginWebpostfachTanRequestState } from '../../account/login/login-webpostfach-tan-request.state';
import { PreAllocateEmailInLoginForm, SetPasswordInLoginForm } from '../../account/login/login.actions';
import { SetDataOwner, SetDeviceId, SetEMailAndUserClearName, SetUnlockCodeRequested } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { HELTRAVA_CONFIG, levelConfig } from '../../core/config/level-config';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { SetIsBrowser, UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SetAuthLevel, SetDateOfAccountDeletion, SetHealthContractsData, SetPassword } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { AccountHandlerService } from './account-handler.service';

const MARA = 'mara@example.org';
/**
 * The fields that the 'v1' requests carry in addition to their own. The values are those that
 * start puts into the store; vendorId is the device id.
 */
const CREDENTIALS = { benutzername: MARA, passwort: 'Sommer2026', vendorId: 'abc' };
/**
 * The full answer of '/customers/users'. With both roles the person counts as 'VN'; a test below
 * leaves only 'BKV' and gets 'VPE'.
 */
const user = {
  firstName: 'Mara',
  lastName: 'Albrecht',
  dateOfBirth: '14.05.1984',
  geschlecht: 'W',
  userRoles: ['BKV', 'PKV'],
  contractSalesSupport: 'E',
  salesSupportContracts: [{ contractNumber: '1', contractSalesSupport: 'E' }],
  dateOfAccountDeletion: '24.12.2026',
};

/** Mara is signed in. */
function start(nevisUrlVersion = 'v4') {
  // Copies the configuration instead of changing it, so the version chosen by one test does not
  // leak into the next.
  const config = { ...levelConfig, restConfig: { ...levelConfig.restConfig, nevisUrlVersion } };
  const app = startTestAppWithBackend([{ provide: HELTRAVA_CONFIG, useValue: config }]);
  const { store, backend } = app;
  store.dispatch([
    new SetDeviceId('abc'),
    new SetDataOwner(MARA),
    new SetEMailAndUserClearName(MARA),
    new SetPassword('Sommer2026'),
    new UserLoggedIn(),
  ]);
  /** Answers the one request that is under way, which must go there, and gives its body. */
  const answer = async (end: string, body: object | null = {}, status = 200) => {
    // Lets the service get as far as sending its request; without this wait expectOne could find
    // none.
    await settle();
    // Fails unless exactly one open request matches. Only the end of the address is compared, so
    // '/v4/auth' pins the version while '/chguser' leaves it open.
    const call = backend.expectOne(({ url }) => url.endsWith(end));
    // A status outside 200 to 299 reaches the service as an error. The fake backend demands a
    // status text with any status other than 200.
    call.flush(body, { status, statusText: 'Answer' });
    await settle();
    return call.request.body;
  };
  const authLevel = () => store.selectSnapshot(UserState.authLevel);
  return { ...app, answer, authLevel, account: TestBed.inject(AccountHandlerService) };
}

describe('The login to the web mailbox', () => {
  // Fills the login form for a second person, Jonas, while Mara is still the owner of the data.
  // The blanks around the values are there to be trimmed.
  function startWithForms() {
    const app = start();
    app.store.dispatch([
      new PreAllocateEmailInLoginForm(' jonas@example.org'),
      new SetPasswordInLoginForm('Winter2026 '),
      new SetTanValidUntil(1),
    ]);
    // A reset replaces the whole state, so the snapshot and the login part are spread in again;
    // otherwise the e-mail and password just entered would be lost.
    app.store.reset({
      ...app.store.snapshot(),
      login: { ...app.store.snapshot().login, loginTanDataForm: { model: { tan: ' 123456 ' } } },
    });
    // 1 stands for a code that can still be entered, undefined for one that is used up.
    return { ...app, validUntil: () => app.store.selectSnapshot(LoginWebpostfachTanRequestState.tanValidUntil) };
  }

  // The answer may give the level as text or as a number; the store must hold the text '2' in both
  // cases.
  it.each(['2', 2])('ends with the code: the former person is forgotten, the new one has the level of the answer, %j', async status => {
    const { store, account, answer, authLevel, validUntil } = startWithForms();
    // Two traces of the former person, which the login has to remove: the date must become null
    // and the flag false.
    store.dispatch([new SetDateOfAccountDeletion('24.12.2026'), new SetUnlockCodeRequested(true)]);
    const login = account.provideWebpostfachLoginTan();
    expect(await answer('/v4/auth', { status })).toEqual({
      benutzername: 'jonas@example.org',
      passwort: 'Winter2026',
      tan: '123456',
    });
    expect(await login).toBe(true);
    expect(authLevel()).toBe('2');
    expect(store.selectSnapshot(UserState.dateOfAccountDeletion)).toBeNull();
    expect(store.selectSnapshot(AppState.dataOwner)).toBe('jonas@example.org');
    expect(store.selectSnapshot(AppState.userRegistered)).toBe(true);
    expect(store.selectSnapshot(AppState.unlockCodeRequested)).toBe(false);
    expect(validUntil()).toBeUndefined();
  });

  // The second refusal comes with status 200 and a key in lower case, so the service must look
  // into the body and not rely on the HTTP status.
  it.each([
    [{ ErrorCode: '318' }, 401],
    [{ errorcode: '318' }, 200],
  ])('keeps the code and the present person after the refusal %j', async (refusal, status) => {
    const { store, account, answer, validUntil } = startWithForms();
    // The expectation is attached before the answer arrives. A rejection that nobody handles yet
    // would be reported as an error of the test run.
    const outcome = expect(account.provideWebpostfachLoginTan()).rejects.toBeTruthy();
    await answer('/v4/auth', refusal, status);
    await outcome;
    expect(validUntil()).toBe(1);
    expect(store.selectSnapshot(AppState.dataOwner)).toBe(MARA);
  });
});

describe('The data of the user', () => {
  const nameOf = ({ store }: Pick<ReturnType<typeof start>, 'store'>) => store.selectSnapshot(UserState.nameOfUser);

  it('are stored where the app looks for them', async () => {
    const { store, account, answer } = start();
    const reading = account.getUserData();
    await answer('/customers/users', user);
    await reading;
    // Some fields change their names on the way: geschlecht becomes sex, and contractSalesSupport
    // becomes distributionChannel.
    expect(store.snapshot().user).toMatchObject({
      nameOfUser: 'Mara Albrecht',
      firstName: 'Mara',
      lastName: 'Albrecht',
      dateOfBirth: '14.05.1984',
      sex: 'W',
      userIsVPE: false,
      distributionChannel: 'E',
      salesSupportContracts: user.salesSupportContracts,
      dateOfAccountDeletion: '24.12.2026',
    });
    expect(store.snapshot().app).toMatchObject({ userClearName: 'Mara Albrecht', userRoles: ['BKV', 'PKV'] });
  });

  // Without a last name the result is 'Mara', with no blank or 'undefined' behind it. Such an
  // answer is not enough to identify the owner of the data.
  it('with a gap still name the person, whom nobody is taken for then', async () => {
    const { store, account, answer } = start();
    const identify = vi.spyOn(TestBed.inject(DataOwnerService), 'identify');
    const reading = account.getUserData();
    await answer('/customers/users', { firstName: 'Mara' });
    await reading;
    expect([store.selectSnapshot(UserState.nameOfUser), store.selectSnapshot(AppState.userClearName)]).toEqual(['Mara', 'Mara']);
    expect(identify).not.toHaveBeenCalled();
  });

  it('leave no date of deletion when they cannot be read', async () => {
    const { store, account, answer } = start();
    store.dispatch(new SetDateOfAccountDeletion('24.12.2026'));
    const reading = account.getUserData();
    // The failure is swallowed: the reading resolves, and the old date is cleared rather than
    // kept.
    await answer('/customers/users', null, 500);
    await reading;
    expect(store.selectSnapshot(UserState.dateOfAccountDeletion)).toBeNull();
  });

  it('are dropped when their person has signed out meanwhile', async () => {
    const { store, account, answer } = start();
    const reading = account.getUserData();
    // Somebody is signed in again when the answer arrives, so asking whether there is a login
    // would not be enough. The answer has to belong to the session that requested it.
    store.dispatch([new UserLoggedOut(), new UserLoggedIn()]);
    await answer('/customers/users', user);
    await reading;
    expect(store.selectSnapshot(UserState.nameOfUser)).toBeUndefined();
  });

  it('take the name from the first contract as soon as there is one, once', async () => {
    const app = start();
    const { store, backend, account, answer } = app;
    store.dispatch(new SetAuthLevel('2'));
    // Read twice on purpose. The later name replaces the earlier one, and the contract must still
    // cause one request for names, not one for each reading.
    for (const firstName of ['Maria', 'Mara']) {
      const reading = account.getUserData();
      await answer('/customers/users', { ...user, firstName });
      await reading;
    }
    expect(nameOf(app)).toBe('Mara Albrecht');

    store.dispatch(new SetHealthContractsData([{ contractNumber: '1' }]));
    // The same contract with a new premium must not ask for the names again; expectOne would find
    // two requests.
    store.dispatch(new SetHealthContractsData([{ contractNumber: '1', monthlyPremiumTotal: 5 }]));
    await answer('/customers/contracts/1/names', { doktortitel: 'Dr.', vorname: 'Mara', adelstitel: 'von', nachname: 'Albrecht' });
    expect(nameOf(app)).toBe('Dr. Mara von Albrecht');
    backend.verify();

    // A contract marked bkvContract causes no request, and the name falls back from 'Dr. Mara von
    // Albrecht' to that of the user data.
    store.dispatch(new SetHealthContractsData([{ contractNumber: '2', bkvContract: true }]));
    expect(nameOf(app)).toBe('Mara Albrecht');

    store.dispatch(new SetHealthContractsData([{ contractNumber: '3' }]));
    // A failed request for names has the same result: the name from the user data stands.
    await answer('/customers/contracts/3/names', null, 500);
    expect(nameOf(app)).toBe('Mara Albrecht');

    store.dispatch(new UserLoggedOut());
    // After the logout a new contract must no longer trigger a request, which verify confirms.
    store.dispatch(new SetHealthContractsData([{ contractNumber: '4' }]));
    backend.verify();
  });
});

describe('The activation code', () => {
  // Restores the clock even if a test fails before it does so itself.
  afterEach(() => void vi.useRealTimers());

  // With 'v4' the level rises to '1' after the request and to '2' after the entry. With 'v1' it
  // stays at '0' both times, and the bodies carry the credentials.
  it.each([
    ['v4', {}, '1', '2'],
    ['v1', CREDENTIALS, '0', '0'],
  ])('raises the auth level where the gateway does not tell it (%s)', async (version, credentials, afterRequest, afterEntry) => {
    const { account, answer, authLevel } = start(version);
    const request = account.requestActivationCode(true);
    expect(await answer('/reqauthlevel')).toEqual({ ...credentials, erneut_anfordern: 'true', rolle: 'VN' });
    await request;
    expect(authLevel()).toBe(afterRequest);

    const entry = account.enterActivationCode('12345678');
    expect(await answer('/confirmauthlevel')).toEqual({ ...credentials, aktivierungscode: '12345678' });
    await entry;
    expect(authLevel()).toBe(afterEntry);
  });

  it('takes no level back that was reached while its order waited for an answer', async () => {
    const { account, answer, authLevel } = start();
    const onFailedTry = vi.fn();
    // Only these timers are replaced, so promises keep running while the test holds back the next
    // try.
    vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'Date'] });
    const order = account.requestActivationCode(false, onFailedTry);
    // Code 850 does not end the order: the callback reports the failed try, and the promise stays
    // open until a later one.
    await answer('/reqauthlevel', { ErrorCode: '850' }, 401);
    expect(onFailedTry).toHaveBeenCalledTimes(1);
    const entry = account.enterActivationCode('12345678');
    await answer('/confirmauthlevel');
    await entry;
    // Moves the clock far enough for the second try to be sent.
    vi.advanceTimersByTime(5000);
    vi.useRealTimers();
    // On its own this success would set level '1', as in the test above. Since the entry has
    // reached '2' meanwhile, the higher level must stay.
    await answer('/reqauthlevel');
    await order;
    expect(authLevel()).toBe('2');
  });

  it('is requested for an insured person of a company scheme as such', async () => {
    const { account, answer } = start();
    const reading = account.getUserData();
    await answer('/customers/users', { ...user, userRoles: ['BKV'] });
    await reading;
    // Only the body sent matters here, so the result is not awaited.
    void account.requestActivationCode();
    expect(await answer('/reqauthlevel')).toEqual({ erneut_anfordern: 'false', rolle: 'VPE' });
  });

  // The first code of each pair counts as settled: the call resolves and the level stays '0'. The
  // second code is a real refusal and must reach the caller unchanged.
  it.each<[string, (account: AccountHandlerService) => Promise<unknown>, ignored: string, passedOn: string]>([
    ['/reqauthlevel', account => account.requestActivationCode(), '822', '823'],
    ['/confirmauthlevel', account => account.enterActivationCode('1'), '922', '918'],
  ])('is not needed twice (%s)', async (end, call, ignored, passedOn) => {
    const { account, answer, authLevel } = start();
    const superfluous = call(account);
    await answer(end, { ErrorCode: ignored }, 401);
    await superfluous;
    expect(authLevel()).toBe('0');

    const outcome = expect(call(account)).rejects.toMatchObject({ error: { ErrorCode: passedOn } });
    await answer(end, { ErrorCode: passedOn }, 401);
    await outcome;
  });

  it.each([
    { isBrowser: true, level: '2' },
    { isBrowser: false, level: '0' },
  ])('opens all areas for who has entered it elsewhere: at once without a silent login ($isBrowser)', async ({ isBrowser, level }) => {
    const { store, account, answer, authLevel } = start();
    // In the browser the refusals 922 and 822 raise the level to '2' at once. Elsewhere it stays
    // what it was: '0' after the entry, '1' after the order.
    store.dispatch(new SetIsBrowser(isBrowser));
    const entry = account.enterActivationCode(' 12345678');
    expect(await answer('/confirmauthlevel', { ErrorCode: '922' }, 401)).toEqual({ aktivierungscode: '12345678' });
    await entry;
    expect(authLevel()).toBe(level);

    store.dispatch(new SetAuthLevel('1'));
    const onFailedTry = vi.fn();
    const order = account.requestActivationCode(false, onFailedTry);
    await answer('/reqauthlevel', { ErrorCode: '822' }, 401);
    expect(onFailedTry).not.toHaveBeenCalled();
    // The order resolves to false without another try, so the callback is never used.
    expect([await order, authLevel()]).toEqual([false, isBrowser ? '2' : '1']);
  });
});

describe('Changed credentials', () => {
  // Puts the form straight into the setup state. Each value has blanks around it, which must be
  // missing from the bodies.
  function startWithForm(version: string) {
    const app = start(version);
    const model = { newEMail: ' new@example.org ', newPassword: ' Herbst2027 ', currentPassword: ' Sommer2026 ' };
    app.store.reset({ ...app.store.snapshot(), setup: { changeUsernamePasswordDataForm: { model } } });
    return app;
  }

  // With 'v1' the body has a field for the new password too; as only the address changes, it
  // repeats the current one, 'Sommer2026'.
  it.each([
    ['v4', { benutzernameneu: 'new@example.org', passwort: 'Sommer2026' }],
    ['v1', { ...CREDENTIALS, benutzernameneu: 'new@example.org', passwortneu: 'Sommer2026' }],
  ])('take the data of the user along to a new address (%s)', async (version, body) => {
    const { store, account, answer } = startWithForm(version);
    const change = account.changeUsername();
    expect(await answer('/chguser')).toEqual(body);
    await change;
    expect(store.selectSnapshot(AppState.dataOwner)).toBe('new@example.org');
  });

  // The counterpart for the password: here 'v1' repeats the present address as benutzernameneu.
  it.each([
    ['v4', { benutzername: MARA, passwort: 'Sommer2026', passwortneu: 'Herbst2027' }],
    ['v1', { ...CREDENTIALS, benutzernameneu: MARA, passwortneu: 'Herbst2027' }],
  ])('send a new password without the blanks around it (%s)', async (version, body) => {
    const { account, answer } = startWithForm(version);
    const change = account.changePassword();
    expect(await answer('/chguser')).toEqual(body);
    await change;
  });

  it('leave everything as it is when the gateway refuses them', async () => {
    const { store, account, answer } = startWithForm('v4');
    // The caller gets the refusal 609 only after the second request below has been answered as
    // well.
    const outcome = expect(account.changeUsername()).rejects.toMatchObject({ error: { ErrorCode: '609' } });
    await answer('/chguser', { ErrorCode: '609' }, 401);
    await answer('/queryusername'); // the present address is still known
    await outcome;
    expect(store.selectSnapshot(AppState.dataOwner)).toBe(MARA);
  });

  it('are compared with those of the last login', () => {
    const { account } = start();
    // The blank at the end is ignored, but upper and lower case count.
    expect(account.checkPassword('Sommer2026 ')).toBe(true);
    expect(account.checkPassword('sommer2026')).toBe(false);
  });
});

describe('The deletion of the account', () => {
  it('is marked and withdrawn, and its date read again', async () => {
    const { store, account, answer } = start();
    const mark = account.markAccountForDeletion();
    expect(await answer('/customers/user-accounts')).toEqual({ markForDeletion: true, email: MARA });
    // Each change is followed by a new reading of the user data, which supplies the date.
    await answer('/customers/users', user);
    expect(await mark).toBe(true);
    expect(store.selectSnapshot(UserState.dateOfAccountDeletion)).toBe('24.12.2026');

    const withdrawal = account.withdrawAccountDeletion();
    // Status 500 counts as a refusal: the result is false, although the date is read again.
    expect(await answer('/customers/user-accounts', {}, 500)).toEqual({ markForDeletion: false, email: MARA });
    await answer('/customers/users', user);
    expect(await withdrawal).toBe(false);
  });

  // Status 504 leaves open whether the change took place, so the service reads the user data to
  // find out. The first reading shows a date and settles that the mark holds; the second is the
  // usual one after a change.
  it('holds as the insurer has noted it when the answer was lost', async () => {
    const { account, answer } = start();
    const mark = account.markAccountForDeletion();
    await answer('/customers/user-accounts', {}, 504);
    await answer('/customers/users', user);
    await answer('/customers/users', user);
    expect(await mark).toBe(true);

    const withdrawal = account.withdrawAccountDeletion();
    await answer('/customers/user-accounts', {}, 504);
    // If this reading fails too, nothing confirms the withdrawal, and the result is false.
    await answer('/customers/users', {}, 504);
    expect(await withdrawal).toBe(false);
  });

  it('is looked into at the next login when the answer was lost with the session', async () => {
    const { store, backend, account, answer } = start();
    const mark = account.markAccountForDeletion();
    store.dispatch(new UserLoggedOut());
    await answer('/customers/user-accounts', {}, 504);
    // While nobody is signed in the question must wait: no request may be open until the next
    // login.
    backend.verify();
    store.dispatch(new UserLoggedIn());
    await answer('/customers/users', user);
    await answer('/customers/users', user);
    expect(await mark).toBe(true);
  });

  it.each([
    { call: 'markAccountForDeletion', date: '14.01.2027' },
    { call: 'withdrawAccountDeletion', date: null },
  ] as const)('is known after $call also when its date cannot be read: $date', async ({ call, date }) => {
    // Month 11 is December. 21 days after the 24th is 14.01.2027: seven days to the 31st and
    // fourteen more. The late hour shows that the local day is what counts. Only Date is replaced,
    // so timers run on.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 24, 23, 30) });
    // Restores the clock even when an expectation below fails.
    onTestFinished(() => void vi.useRealTimers());
    const { store, account, answer } = start();
    const change = account[call]();
    await answer('/customers/user-accounts');
    // The date cannot be read, so the store must get one worked out on the device, or null after a
    // withdrawal.
    await answer('/customers/users', {}, 500);
    expect(await change).toBe(true);
    expect(store.selectSnapshot(UserState.dateOfAccountDeletion)).toBe(date);
  });
});
