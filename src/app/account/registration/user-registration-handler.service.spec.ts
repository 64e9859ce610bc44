/*
 * Checks the registration service against a faked backend: which requests it sends, in which order
 * and with which bodies, and how it reads the answers. Each test starts a call without awaiting
 * it, answers the requests one after the other and only then looks at the result. Awaiting the
 * call first would block the test, since nobody would answer. Much of it is about an account that
 * was opened although its answer got lost.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { SetDeviceId } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { SetDistributionChannel } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { AfterLoginHandlerService } from '../login/after-login-handler.service';
import { formatInsuranceNumber, getFormatedUserDateOfBirth } from './customer-identity';
import { UserRegistrationHandlerService } from './user-registration-handler.service';

/**
 * What the backend has to receive. The forms below hold the same person with blanks, a prefix
 * before the number and an ISO date, so a match proves that the service tidies the entries.
 */
const IDA = { contractNumber: '12345678', dateOfBirth: '17.05.1980', firstName: 'Ida', lastName: 'Falk' };

describe('UserRegistrationHandlerService', () => {
  function start() {
    // Stands in for the work after a sign-in, so that its own requests do not mix with those under
    // test.
    const execute = vi.fn(async () => {});
    const app = startTestAppWithBackend([withNgxsFormPlugin(), { provide: AfterLoginHandlerService, useValue: { execute } }]);
    const { store, backend } = app;
    const type = (path: string, value: object) => store.dispatch(new UpdateFormValue({ path, value }));
    const person = { insuranceNumber: '123/12345678', firstName: ' Ida', lastName: 'Falk ', dateOfBirth: '1980-05-17' };
    type('userRegistration.userDataForm', person);
    type('userRegistration.accountDataForm', { eMail: ' ida@example.org', password: ' Sommer2026 ' });
    type('userRegistration.consentNpsForm', { consentNpsAccepted: true });
    // The form for resetting a password gets the same person, because the request for an unlock
    // code in the last test has to carry these data.
    type('passwordReset.resetPasswordNewDeviceDataForm', { ...person, eMail: 'ida@example.org' });
    store.dispatch([new SetDeviceId('abc'), new SetDistributionChannel('E')]);
    // Answers the one open request whose address ends like this and returns its body for checking.
    // No such request, or two of them, fails the test. The waiting before lets the service get as
    // far as sending, the waiting after lets it work on the answer.
    const answer = async (end: string, body: object = {}, status = 200) => {
      await settle();
      const call = backend.expectOne(({ urlWithParams }) => urlWithParams.endsWith(end));
      call.flush(body, { status, statusText: 'Answer' });
      await settle();
      return call.request.body;
    };
    return { ...app, answer, execute, handler: TestBed.inject(UserRegistrationHandlerService) };
  }

  // What stands before a slash is dropped. Without a slash the length decides: 11 and 12 digits
  // lose the first three, so '12312345678' becomes '12345678', while the 9 and 10 digits in the
  // second and last rows are kept whole once the blanks are gone.
  it.each([
    ['123/12345678', '12345678'],
    [' 123 4567 89', '123456789'],
    ['/12345678', '12345678'],
    ['12312345678', '12345678'],
    ['123123456789', '123456789'],
    ['12 34567890', '1234567890'],
  ])('takes the contract number out of "%s"', (typed, contractNumber) => expect(formatInsuranceNumber(typed)).toBe(contractNumber));

  // The 31st of February does not exist, so the text is passed on as typed, only without the blank
  // in front.
  it('leaves a date that it cannot read to the customer service', () =>
    expect(getFormatedUserDateOfBirth(' 31.02.1980')).toBe('31.02.1980'));

  it('learns from one refusal that the person has an account', async () => {
    const { handler, answer } = start();
    const isPossible = handler.checkUserAccountCreationPossible();
    expect(await answer('/user-account-creation-checks')).toEqual(IDA);
    expect(await isPossible).toBe(true);

    const hasAccount = handler.checkUserAccountCreationPossible();
    // This code alone is turned into false. The next one, CUSTOMER_003, has to come through as an
    // error.
    await answer('/user-account-creation-checks', { ErrorCode: 'CUSTOMER_002' }, 400);
    expect(await hasAccount).toBe(false);

    // The expectation is attached before the answer is given, so the rejection already has someone
    // to handle it when it happens.
    const refusal = expect(handler.checkUserAccountCreationPossible()).rejects.toMatchObject({ error: { ErrorCode: 'CUSTOMER_003' } });
    await answer('/user-account-creation-checks', { ErrorCode: 'CUSTOMER_003' }, 400);
    await refusal;
  });

  // Only status 400 is a verdict on the key. A server error, or status 0 for no connection at all,
  // says nothing about it and has to reject instead of returning false.
  it.each([
    { status: 400, isValid: false },
    { status: 500, isValid: 'not known' },
    { status: 0, isValid: 'not known' },
  ])("knows after the status $status of an adviser's key: $isValid", async ({ status, isValid }) => {
    const { handler, answer } = start();
    const key = handler.checkInvestmentAdvisorKey('VB+1').catch(() => 'not known');
    // The plus sign must arrive as %2B, because a bare one in a query is commonly read as a blank.
    await answer('/investment-advisor?key=VB%2B1', {}, status);
    expect(await key).toBe(isValid);
  });

  // The two calls fail differently: the channel can be done without and becomes undefined, whereas
  // an unanswered question about the address must not pass for a yes or a no.
  it('knows no channel and no free address when it gets no answer', async () => {
    const { handler, answer } = start();
    const channel = handler.getDistributionChannel();
    await answer('/user-contract-sales-support?contractNumber=12345678', {}, 500);
    expect(await channel).toBeUndefined();
    const isFree = expect(handler.checkAccountCreatable()).rejects.toBeInstanceOf(HttpErrorResponse);
    await answer('/queryusername', {}, 500);
    await isFree;
  });

  it('opens the account, signs in with the accepted terms and consents for the new customer', async () => {
    const { handler, answer, execute, store } = start();
    const creation = handler.createAccount();
    const credentials = { benutzername: 'ida@example.org', passwort: 'Sommer2026', vendorId: 'abc' };
    expect(await answer('/user-accounts')).toEqual({ ...IDA, userName: 'ida@example.org', password: 'Sommer2026', deviceId: 'abc' });
    // Before signing in the service ends any older session, so a logout comes between opening the
    // account and the sign-in.
    await answer('/auth?logout');
    expect(await answer('/auth', { status: '0' })).toEqual({ ...credentials, nutzungsbedingungenakzeptiert: 'true' });
    expect(await creation).toBe(true);
    expect(execute).toHaveBeenCalledOnce();
    expect([store.selectSnapshot(AppState.userRegistered), store.selectSnapshot(UserState.password)]).toEqual([true, 'Sommer2026']);
    expect([store.selectSnapshot(AppState.userClearName), store.selectSnapshot(UserState.nameOfUser)]).toEqual(['Ida Falk', 'Ida Falk']);

    const consent = handler.acceptNPS();
    // The consent uses other field names than the account but the same tidied values, and the
    // channel 'E' comes from the store.
    expect(await answer('/customer-consents/nps-werbung')).toEqual({
      email: 'ida@example.org',
      keeInputData: { consent: true, gebDat: '17.05.1980', name: 'Falk', vertriebsweg: 'E', vnr: '12345678', vorname: 'Ida' },
    });
    await consent;
  });

  // All three rows begin with the refusal that an account exists. A sign-in that works shows that
  // it is the customer's own, a 401 gives back the first refusal, and a 503 leaves the question
  // open and reports its own code.
  it.each([
    { account: 'that was opened although the answer was lost', login: 200, body: { status: '0' }, failure: undefined },
    { account: 'of somebody else', login: 401, body: { ErrorCode: '102' }, failure: 'CUSTOMER_002' },
    { account: 'that cannot be told from others now', login: 503, body: { ErrorCode: '850' }, failure: '850' },
  ])('tries to sign in to an account $account', async ({ login, body, failure }) => {
    const { handler, answer, store } = start();
    // Turns success into undefined and a failure into its code, so that one comparison serves all
    // three rows.
    const creation = handler.createAccount().then(
      () => undefined,
      error => error.error.ErrorCode,
    );
    await answer('/user-accounts', { ErrorCode: 'CUSTOMER_002' }, 400);
    await answer('/auth?logout');
    await answer('/auth', body, login);
    expect(await creation).toBe(failure);
    expect(store.selectSnapshot(AppState.userRegistered)).toBe(!failure);
  });

  it('signs nobody in whose account could not be asked for', async () => {
    const { handler, answer, backend } = start();
    const failure = expect(handler.createAccount()).rejects.toMatchObject({ status: 504 });
    await answer('/user-accounts', {}, 504);
    await failure;
    // Fails if a request is still open, which proves that no sign-in was tried after the 504.
    backend.verify();
  });

  it('lets nobody stumble over their own account who checks the entries because an answer was lost', async () => {
    const { handler, answer } = start();
    const isPossible = async () => {
      const check = handler.checkUserAccountCreationPossible();
      await answer('/user-account-creation-checks', { ErrorCode: 'CUSTOMER_002' }, 400);
      return check;
    };
    // Before any try to open an account the refusal is taken at its word.
    expect(await isPossible()).toBe(false);
    void handler.createAccount().catch(() => {});
    await answer('/user-accounts', {}, 504);
    // After the lost answer the same refusal no longer counts against the customer, because the
    // account may be their own. The question about the address is answered without a request;
    // otherwise this line would wait for good.
    expect([await isPossible(), await handler.checkAccountCreatable()]).toEqual([true, true]);

    void handler.createAccount().catch(() => {});
    await answer('/user-accounts', { ErrorCode: 'CUSTOMER_002' }, 400);
    await answer('/auth?logout');
    await answer('/auth', { ErrorCode: '102' }, 401);
    // The failed sign-in with 401 has shown that the account belongs to somebody else, so the
    // leniency ends and the refusal counts again.
    expect(await isPossible()).toBe(false);
  });

  it('has an unlock code sent to who proves to be the customer', async () => {
    const { handler, answer } = start();
    const request = handler.requestNewPasswordForUserAccount();
    expect(await answer('/user-accounts/request-new-passwords')).toEqual({ ...IDA, email: 'ida@example.org' });
    expect(await request).toBe(true);
  });
});
