/*
 * Checks the gateway adapter against a test backend: addresses in two URL versions, the refusals
 * that count as answers, secrets kept out of log and addresses, logout, repeated orders and the
 * start of the OAuth authorisation. `start` builds an app with its own host, version and log
 * level. The table `operations` drives both the address test and the secrecy test, so a new row is
 * covered by the two at once.
 */
import { TestBed } from '@angular/core/testing';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { HELTRAVA_CONFIG, levelConfig } from '../../core/config/level-config';
import { VALDORIA_CORE_USER_CONFIG } from '../../core/logging/core-configuration';
import { LogLevel } from '../../core/logging/log-level';
import { UserLoggedIn } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { IdmAdapterService } from './idm-adapter.service';

const HOST = 'https://gateway.example/';
const BASE = `${HOST}valdoria/heltrava/`;
/**
 * One value serves as password, TAN, activation code, unlock code and token, so a single search
 * finds a leak of any of them.
 */
const SECRET = 'Sommer2026';
const credentials = { benutzername: 'mara@example.org', passwort: SECRET };
const device = { ...credentials, vendorId: 'abc' };

/**
 * Spreads the level configuration into new objects, so the shared one keeps its host and version
 * for other tests. The adapter is injected after the providers are set, as it reads the
 * configuration from there.
 */
function start(nevisUrlVersion = 'v4', logLevel = LogLevel.none) {
  const restConfig = { ...levelConfig.restConfig, host: HOST, nevisUrlVersion };
  const app = startTestAppWithBackend([
    { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, restConfig } },
    { provide: VALDORIA_CORE_USER_CONFIG, useValue: { logLevel } },
  ]);
  return { ...app, gateway: TestBed.inject(IdmAdapterService) };
}

/**
 * Takes the gateway as an argument because the table is built before any app exists, and each run
 * creates an adapter of its own.
 */
type Call = (gateway: IdmAdapterService) => Promise<unknown>;

/** Each operation: its call, then method, "v4" address, "v1" address and the name that it leaves for the error log. */
const operations: [name: string, call: Call, method: string, v4: string, v1: string, recorded?: string][] = [
  ['loginUser', g => g.loginUser(device), 'POST', 'v4/auth', 'v1/public/auth'],
  ['loginUserWebpostfach', g => g.loginUserWebpostfach(credentials), 'POST', 'v4/auth', 'v1/public/auth'],
  ['logoutUser', g => g.logoutUser(), 'GET', 'v4/auth?logout', 'v1/public/auth?logout', 'logoutUser'],
  ['checkUsernameExists', g => g.checkUsernameExists('a'), 'POST', 'v4/queryusername', 'v1/public/queryusername', 'queryUserName'],
  ['registerNewDevice', g => g.registerNewDevice(device), 'POST', 'v4/regnewdev', 'v1/protected/regnewdev', 'registerNewDevice'],
  ['provideTan', g => g.provideTan({ ...device, tan: SECRET }), 'POST', 'v4/regnewdev', 'v1/protected/regnewdev', 'provideTan'],
  [
    'provideWebpostfachLoginTan',
    g => g.provideWebpostfachLoginTan({ ...credentials, tan: SECRET }),
    'POST',
    'v4/auth',
    'v1/auth',
    'provideWebpostfachLoginTan',
  ],
  [
    'requestActivationCode',
    g => g.requestActivationCode({ erneut_anfordern: 'false', rolle: 'VN' }),
    'POST',
    'v4/reqauthlevel',
    'v1/public/reqauthlevel',
    'requestActivationCode',
  ],
  [
    'enterActivationCode',
    g => g.enterActivationCode({ aktivierungscode: SECRET }),
    'POST',
    'v4/confirmauthlevel',
    'v1/protected/confirmauthlevel',
    'enterActivationCode',
  ],
  ['changeUsernamePassword', g => g.changeUsernamePassword({}), 'POST', 'v4/chguser', 'v1/protected/chguser', 'changeUsernamePassword'],
  [
    'requestNewPassword',
    g => g.requestNewPassword({ benutzername: 'a', erneut_anfordern: 'false', rolle: 'VN', vendorId: 'abc' }),
    'POST',
    'v4/reqnewpw',
    'v1/protected/reqnewpw',
    'requestNewPassword',
  ],
  [
    'setNewPassword',
    g => g.setNewPassword({ benutzername: 'a', entsperrcode: SECRET, passwort: SECRET }),
    'POST',
    'v4/setnewpw',
    'v1/protected/setnewpw',
    'setNewPassword',
  ],
  [
    'createOAuthIdToken',
    g => g.createOAuthIdToken(device),
    'POST',
    'v4/createoauthidtoken',
    'v1/private/createoauthidtoken',
    'createOAuthIdToken',
  ],
  ['consentOAuth', g => g.consentOAuth('a&accept=b'), 'POST', 'v4/oauth', 'v1/private/oauth', 'consentOAuth'],
];

describe('IdmAdapterService', () => {
  // In "v4" the operation follows the version directly. In "v1" an access segment comes between
  // them, except for `provideWebpostfachLoginTan`, which goes to "v1/auth".
  it.each(operations)('sends %s to the address of each version', async (_name, call, method, v4, v1, recorded) => {
    for (const [version, address] of Object.entries({ v4, v1 })) {
      const { store, backend, gateway } = start(version);
      const answer = call(gateway);
      // The URL is compared as a whole, including the query, so "?logout" has to match as well.
      backend.expectOne({ method, url: BASE + address }).flush({});
      await answer;
      // The two rows without a recorded name expect undefined: these logins must leave no name
      // behind.
      expect(store.selectSnapshot(SessionState.lastCalledService)).toBe(recorded);
      TestBed.resetTestingModule();
    }
  });

  // The last column is what the promise resolves to when the gateway refuses with that code. So
  // 716 makes `checkUsernameExists` answer false, while 108 and 317 count as success for their
  // operations.
  it.each<[string, Call, code: string, meaning: boolean]>([
    ['loginUserWebpostfach', g => g.loginUserWebpostfach(credentials), '108', true],
    ['checkUsernameExists', g => g.checkUsernameExists('mara@example.org'), '716', false],
    ['registerNewDevice', g => g.registerNewDevice(device), '317', true],
  ])('takes the one refusal of %s that is an answer, and no other', async (_name, call, code, meaning) => {
    const { backend, gateway } = start();
    const answerTo = (body: object | null, status: number) => {
      const answer = call(gateway);
      backend.expectOne(() => true).flush(body, { status, statusText: 'Answer' });
      return answer;
    };
    expect(await answerTo({}, 200)).toBe(true);
    expect(await answerTo({ ErrorCode: code }, 401)).toBe(meaning);
    // Both the status 401 and the operation's own code are needed. Another code, the same code
    // with a 500, or a 401 without a body has to reach the caller as a failure.
    await expect(answerTo({ ErrorCode: '102' }, 401)).rejects.toMatchObject({ error: { ErrorCode: '102' } });
    await expect(answerTo({ ErrorCode: code }, 500)).rejects.toMatchObject({ status: 500 });
    await expect(answerTo(null, 401)).rejects.toMatchObject({ status: 401 });
  });

  it('puts no password, code or token into the log or an address', async () => {
    const printed = vi.spyOn(console, 'log').mockReturnValue();
    // At the debug level the adapter's log lines reach the console, where the spy catches them
    // without printing.
    const { backend, gateway } = start('v4', LogLevel.debug);
    // Not part of the table, as its address carries a query that the exact comparison there does
    // not provide for. Its token must not turn up in that query.
    const startOfOAuth: Call = g => g.initializeOAuth({ oauth_id_token: SECRET, eHealthRecordAccountExists: true });
    for (const call of [...operations.map(([, call]) => call), startOfOAuth]) {
      // Each call is refused, so that what is logged on failure is searched, too. How the call
      // ends does not matter here, hence the empty `catch`.
      const outcome = call(gateway).catch(() => {});
      const sent = backend.expectOne(() => true);
      sent.flush({ ErrorCode: '102' }, { status: 401, statusText: 'Refused' });
      await outcome;
      expect(sent.request.urlWithParams).not.toContain(SECRET);
    }
    // The records are taken out and the console is restored before the expectations, since a
    // failing one would otherwise leave it silenced.
    const log = JSON.stringify(printed.mock.calls);
    printed.mockRestore();
    // Proves that something was logged at all; with an empty log the next expectation would pass
    // without meaning anything.
    expect(log).toContain('setNewPassword');
    expect(log).not.toContain(SECRET);
  });

  it('never fails to log out', async () => {
    const { backend, gateway } = start();
    // A 401 resolves to true, the same as a logout that worked, while a lost connection resolves
    // to false. In neither case does the promise reject, so callers need no error handling.
    const withoutSession = gateway.logoutUser();
    backend.expectOne(() => true).flush(null, { status: 401, statusText: 'Unauthorized' });
    expect(await withoutSession).toBe(true);

    const withoutNetwork = gateway.logoutUser();
    backend.expectOne(() => true).error(new ProgressEvent('error'));
    expect(await withoutNetwork).toBe(false);
  });

  it('orders the activation code again until the gateway has taken the order', async () => {
    vi.useFakeTimers();
    const { store, backend, gateway } = start();
    const order = () => gateway.requestActivationCode({ erneut_anfordern: 'false', rolle: 'VN' });
    const refuse = (code: string) => backend.expectOne(() => true).flush({ ErrorCode: code }, { status: 401, statusText: 'No' });

    // Without a login the retry operator gives up at the first failure, whatever the code, so this
    // order is rejected without a wait.
    const withoutLogin = order();
    refuse('850');
    await expect(withoutLogin).rejects.toMatchObject({ status: 401 });

    // Has to precede the second order, which is repeated only under a login that lasts. Code 850
    // then leads to a new attempt after 5 seconds, and 823 on that attempt ends the repetition and
    // reaches the caller.
    store.dispatch(new UserLoggedIn());
    const repeated = order();
    refuse('850');
    vi.advanceTimersByTime(5000);
    refuse('823');
    await expect(repeated).rejects.toMatchObject({ error: { ErrorCode: '823' } });
    vi.useRealTimers();
  });

  // An existing account asks for the read scope, a missing one for the write scope.
  it.each([
    [true, 'e-health-record:reference-id:read'],
    [false, 'e-health-record:reference-id:write'],
  ])('starts the authorisation for the health record (account exists: %s)', async (eHealthRecordAccountExists, scope) => {
    const { backend, gateway } = start();
    const answer = gateway.initializeOAuth({ oauth_id_token: 'token', eHealthRecordAccountExists });
    // Matches on the address without its query, which is examined separately below.
    const call = backend.expectOne(({ url }) => url === `${BASE}v4/oauth`);
    const { request } = call;
    // The token is sent as it is, with no scheme such as "Bearer" in front.
    expect(request.headers.get('Authorization')).toBe('token');
    // Compares the decoded parameters, so their order and encoding do not matter, but an
    // additional or missing one fails the test. The redirect address lies below the base without
    // the gateway version.
    expect(Object.fromEntries(new URL(request.urlWithParams).searchParams)).toEqual({
      response_type: 'code',
      client_id: 'heltrava-local',
      redirect_uri: `${BASE}public/03/e-health-records/http-response-conversions`,
      scope,
    });
    call.flush({ code: 'c' });
    expect(await answer).toEqual({ code: 'c' });
  });
});
