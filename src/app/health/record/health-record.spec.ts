/*
 * Follows the health record from the first tap to the return, with a fake backend, a fake clock
 * and a test double for the provider's component. `start` builds an app with a user signed in at
 * level 2 and returns the helpers. A test answers the requests in the order in which the handler
 * sends them: token, code, then the logout once the component has started. Between these steps the
 * clock has to be moved by hand, or the code under test waits forever. The last group covers the
 * status of the record, which is read at login and kept when reading fails.
 */
import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { SetDeviceId, SetElectronicHealthRecordStatus, SetEMailAndUserClearName } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { LogsState } from '../../core/logs/logs.state';
import { MessageState } from '../../core/messages/message.state';
import { ShowMessageService } from '../../core/messages/show-message.service';
import { ToastList } from '../../core/messages/toast-list';
import { LoadingService } from '../../core/overlay/loading.service';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SessionKeepAlive } from '../../core/platform/session-keep-alive';
import { ChangeAppActiveState, SetIsAndroid, SetIsIos, UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { SetAuthLevel, SetPassword } from '../../core/user-state/user.actions';
import { AppActivity } from '../../device/app-activity';
import { Display } from '../../device/display';
import { HealthRecord, HealthRecordEvent } from '../../device/other-apps/health-record';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { EgaHandlerService } from './ega-handler.service';

const MARA = 'mara@example.org';
const PASSWORD = 'Sommer2026';
/**
 * Fifteen minutes in milliseconds. The tests below measure it from the start of the component, not
 * from the logout.
 */
const IDLE_TIME = 900_000;
/**
 * Both texts that are sent on contain a space and an ampersand, which shows which of them gets
 * encoded. `accept` comes first here although it is sent last: the elements are found by name, not
 * by position.
 */
const CONSENT_FORM = {
  elements: [
    { name: 'accept', value: 'accept', label: 'Zustimmen & weiter' },
    { name: 'consentInformation', value: 'a b&c', label: 'Einwilligung' },
  ],
};

interface Phone {
  system: 'android' | 'ios' | 'browser';
  version: string;
  hasComponent: boolean;
}

/** The provider's component. It starts as long as nothing else is said. */
class TestHealthRecord extends HealthRecord {
  /**
   * Stays pending, because a component that has not refused within a second counts as started.
   * Tests of a refusal replace this promise.
   */
  readonly started = vi.fn<(options: object) => Promise<void>>(() => new Promise(() => {}));
  readonly token = vi.fn();
  private readonly listeners = new Map<HealthRecordEvent, (payload: unknown) => void>();

  constructor(private readonly isThere: boolean) {
    super();
  }
  isAvailable() {
    return this.isThere;
  }
  startEga(options: object) {
    return this.started(options);
  }
  async setConsentToken(options: object) {
    this.token(options);
  }
  /**
   * A second listener for the same event fails the test. As `remove` leaves the map untouched,
   * this also holds when the record is opened twice in one app.
   */
  async addListener(event: HealthRecordEvent, listener: (payload: unknown) => void) {
    expect(this.listeners.has(event)).toBe(false);
    this.listeners.set(event, listener);
    return { remove: async () => {} };
  }
  tell(event: HealthRecordEvent) {
    // The payload contains a word that the log must not show. Without a registered listener this
    // line throws, so an event cannot get lost unnoticed.
    this.listeners.get(event)!({ secret: 'payload' });
  }
}

function start({ system, version, hasComponent }: Phone = { system: 'android', version: '15', hasComponent: true }) {
  const record = new TestHealthRecord(hasComponent);
  const device: Partial<DeviceInfoWrapperService> = {
    isAndroid: async () => system === 'android',
    isBrowser: async () => system === 'browser',
    getOperatingSystemVersion: () => version,
    getDeviceModel: () => 'Model',
    getAppVersion: async () => '1',
    getAppId: async () => 'app',
  };
  // `navigate` writes the route that `getCurrentRoute` reads, so a test can set where the user is
  // and see where the app has led.
  const page = {
    route: '/tabs/health',
    getCurrentRoute: async () => page.route,
    navigate: async ([route]: string[]) => (page.route = route!),
  };
  const app = startTestAppWithBackend([
    { provide: DeviceInfoWrapperService, useValue: device },
    { provide: HealthRecord, useValue: record },
    { provide: RoutingHandlerService, useValue: page },
    { provide: SessionKeepAlive, useValue: {} },
    { provide: AppActivity, useValue: {} },
    { provide: Display, useValue: {} },
  ]);
  const { store, backend } = app;
  const service = TestBed.inject(EgaHandlerService);
  // The address, the password and the device id end up in the token request, and without level 2
  // the handler returns before it sends anything. `UserLoggedIn` comes last, when all of that is
  // in place.
  store.dispatch([
    new SetIsAndroid(system === 'android'),
    new SetIsIos(system === 'ios'),
    new SetDeviceId('phone'),
    new SetEMailAndUserClearName(MARA),
    new SetPassword(PASSWORD),
    new SetAuthLevel('2'),
    new UserLoggedIn(),
  ]);

  /** The one request that is under way, which must go there. */
  const requestTo = async (end: string) => {
    await settle();
    // Matches whatever is open, so a second request at the same time fails here too, not just a
    // wrong address. The request then no longer counts as open for `verify`, even while it is
    // unanswered.
    const call = backend.expectOne(() => true);
    expect(call.request.url.endsWith(end), `${call.request.url} ends in ${end}`).toBe(true);
    return call;
  };
  // A status outside the 200s reaches the code as an error. The request is returned for checks of
  // its body and headers.
  const answer = async (end: string, body: object | null, status = 200) => {
    const call = await requestTo(end);
    call.flush(body, { status, statusText: 'Answer' });
    await settle();
    return call.request;
  };
  const pass = async (time: number) => {
    await vi.advanceTimersByTimeAsync(time);
    await settle();
  };
  /** Until the record lies in front of the app and nobody is signed in there. */
  const openRecord = async () => {
    // Not awaited until the end, since the promise depends on the answers and on the time that
    // follow. The two waits add up to 1550 ms after the start of the component, which the tests of
    // the idle time subtract.
    const opening = service.startElectronicHealthRecord();
    await answer('/createoauthidtoken', { oauth_id_token: 'id-token' });
    await answer('/oauth', { code: 'secret-code' });
    await pass(1000);
    await answer('/auth?logout', {});
    await pass(550);
    await opening;
  };
  const state = () => ({
    isLoggedIn: store.selectSnapshot(SessionState.userLoggedIn),
    isAway: store.selectSnapshot(SessionState.mimicEgaTimeout) !== undefined,
    isLoading: TestBed.inject(LoadingService).isShown(),
    message: store.selectSnapshot(MessageState.messageData)?.messageText,
  });
  // The whole log as one string, so a secret is found in whichever field it sits.
  const log = () => JSON.stringify(store.selectSnapshot(LogsState.getLogStatements));
  return { ...app, service, record, page, requestTo, answer, pass, openRecord, state, log };
}

// Installed before the app is built, so its timers and its dates use the fake clock.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2027-01-02T10:00:00') }));
afterEach(() => void vi.useRealTimers());

describe('the way to the health record', () => {
  // Android 7.1 passes, as the version is compared for equality with 7.0. The iOS row has the
  // version 7.0 as well, but gets the message about the missing component, because the version
  // counts on Android alone. The browser has no component either and is still told about the
  // browser, which is asked first.
  it.each<[string, Phone, string | undefined]>([
    ['the web mailbox', { system: 'browser', version: '1', hasComponent: false }, TEXTS.ega.notAvailableInBrowser],
    ['Android 7.0', { system: 'android', version: '7.0', hasComponent: true }, TEXTS.ega.notAvailableForSystemVersion],
    ['Android 7.1', { system: 'android', version: '7.1', hasComponent: true }, undefined],
    ['an app without the component', { system: 'ios', version: '7.0', hasComponent: false }, TEXTS.ega.notAvailableInApp],
  ])('knows before any call whether it ends well in %s', async (_name, phone, obstacle) => {
    const { service, state, backend } = start(phone);
    expect(await service.canOpenRecordHere()).toBe(!obstacle);
    expect(state().message).toBe(obstacle);
    if (obstacle) {
      // Starting asks for obstacles itself, so it ends here with the same message and without a
      // request. Where nothing is in the way it would wait for the gateway, hence the condition.
      await service.startElectronicHealthRecord();
      expect(state()).toEqual({ isLoggedIn: true, isAway: false, isLoading: false, message: obstacle });
    }
    backend.verify();
  });

  it('is closed below level 2', async () => {
    const { service, state, store, backend } = start();
    store.dispatch(new SetAuthLevel('1'));
    // The level is checked before the obstacles, which is why no message appears either.
    await service.startElectronicHealthRecord();
    expect(state()).toEqual({ isLoggedIn: true, isAway: false, isLoading: false, message: undefined });
    backend.verify();
  });

  it('gives a consent the first time, starts the component, and signs out when that has not refused', async () => {
    const { service, record, answer, pass, state, store } = start({ system: 'ios', version: '18', hasComponent: true });
    const opening = service.startElectronicHealthRecord();
    // Gets the promise of the first tap. A second run would send its own token request, and
    // `answer` would find two.
    const secondTap = service.startElectronicHealthRecord();
    const { body } = await answer('/createoauthidtoken', { oauth_id_token: 'id-token' });
    expect(body).toEqual({ benutzername: MARA, passwort: PASSWORD, vendorId: 'phone' });
    const { headers, params } = await answer('/oauth', CONSENT_FORM);
    expect([headers.get('Authorization'), params.get('scope')]).toEqual(['id-token', 'e-health-record:reference-id:write']);
    // The information `a b&c` becomes `a%20b%26c`, while the label of `accept` follows as it is,
    // with its spaces and its ampersand.
    expect((await answer('/oauth', { code: 'secret-code' })).body).toBe('a%20b%26c&accept=Zustimmen & weiter');

    expect(record.started).toHaveBeenCalledExactlyOnceWith({
      oAuthClientId: 'corvane-ios-app',
      keycloakIdentityProviderHint: 'corvaneoauth',
      isPKV: true,
      authCode: 'secret-code',
      environment: 'PROD',
      consentURL: expect.stringContaining('v4/oauth?client_id='),
    });
    // The component asks for the token after its start and receives the one from the first
    // request.
    record.tell('requestConsentToken');
    expect(record.token).toHaveBeenCalledWith({ consentToken: 'id-token' });
    // One millisecond before the second is over the user is still signed in. With the next one the
    // component counts as started and the logout is sent.
    await pass(999);
    expect(state()).toMatchObject({ isLoggedIn: true, isLoading: true });
    await pass(1);
    await answer('/auth?logout', {});
    await pass(550);
    await Promise.all([opening, secondTap]);
    expect(state()).toEqual({ isLoggedIn: false, isAway: true, isLoading: false, message: undefined });
    // 1000 ms and 550 ms have passed since the component was started, so the limit is that moment
    // plus the idle time.
    expect(store.selectSnapshot(SessionState.mimicEgaTimeout)).toBe(Date.now() - 1550 + IDLE_TIME);
  });

  // Each function leads the app to the point of failure. The test behind the table waits for the
  // end and checks what is common to all of them.
  const refusals: [string, (app: ReturnType<typeof start>) => Promise<unknown>][] = [
    ['gives no token', ({ answer }) => answer('/createoauthidtoken', null)],
    [
      'gives no code',
      async ({ answer }) => {
        await answer('/createoauthidtoken', { oauth_id_token: 'id-token' });
        // Neither a code nor a consent form: building the form throws, so no second request goes
        // to the gateway.
        await answer('/oauth', { elements: [] });
      },
    ],
    [
      'never answers',
      async ({ requestTo, pass, state }) => {
        await requestTo('/createoauthidtoken');
        // The wait for the token ends after 30 seconds. The overlay is still there just before,
        // though the one the page has shown was limited to 20 seconds: the handler closes that one
        // and opens its own without a limit.
        await pass(29_999);
        expect(state().isLoading).toBe(true);
        await pass(1);
      },
    ],
    [
      'does its part, but not the component',
      async ({ answer, record, pass }) => {
        // Refuses after 900 ms, within the second in which a refusal still counts as a failed
        // start. Its message contains the code, which must not get into the log.
        record.started.mockImplementation(() => new Promise((_, reject) => setTimeout(() => reject(new Error('no secret-code')), 900)));
        await answer('/createoauthidtoken', { oauth_id_token: 'id-token' });
        await answer('/oauth', { code: 'secret-code' });
        // It tells of its failure in both ways.
        record.tell('logError');
        await pass(900);
      },
    ],
  ];
  it.each(refusals)('leaves the user signed in and says what to do when the gateway %s', async (_name, refuse) => {
    const app = start();
    // The page's own overlay, which would not last
    void TestBed.inject(LoadingService).presentLoading(20_000);
    const opening = app.service.startElectronicHealthRecord();
    await refuse(app);
    await app.pass(550);
    await opening;
    // Long enough to show that nothing comes later, such as a logout for a component that has
    // refused.
    await app.pass(10_000);
    expect(app.state()).toEqual({ isLoggedIn: true, isAway: false, isLoading: false, message: TEXTS.ega.notStarted });
    expect(app.log()).toContain('EXCEPTION');
    expect(app.log()).not.toMatch(/secret|id-token|Sommer/);
    app.backend.verify();
  });

  it('says nothing more of a failure when the user tries again', async () => {
    const { service, answer, pass, requestTo } = start();
    // Connects the messages in the store with the list of toasts, which the other tests do not
    // need as they read the store.
    TestBed.inject(ShowMessageService).initialize();
    const { current } = TestBed.inject(ToastList);
    const opening = service.startElectronicHealthRecord();
    await answer('/createoauthidtoken', null);
    await pass(550);
    await opening;
    expect(current()).toMatchObject({ message: TEXTS.ega.notStarted });
    // Not awaited, as this attempt stays unanswered. The old toast has to be gone by the time the
    // token is requested.
    void service.startElectronicHealthRecord();
    await requestTo('/createoauthidtoken');
    expect(current()).toBeUndefined();
  });

  // The three ways differ inside: logout and abort end the waiting at once, while another owner
  // just makes the visit outdated, so that the answer is dropped when it arrives.
  it.each<[string, (app: ReturnType<typeof start>, page: AbortController) => unknown]>([
    ['has signed out', ({ store }) => store.dispatch(new UserLoggedOut())],
    ['has made room for somebody else', () => TestBed.inject(DataOwnerService).signedIn('helga@example.org')],
    ['has left the page', (_app, page) => page.abort()],
  ])('leads nowhere when the user %s before the gateway has answered', async (_name, leave) => {
    const app = start();
    // Makes Mara the owner first, so that the sign-in of somebody else is a change of owner.
    await TestBed.inject(DataOwnerService).signedIn(MARA);
    const page = new AbortController();
    const opening = app.service.startElectronicHealthRecord(page.signal);
    await app.answer('/createoauthidtoken', { oauth_id_token: 'id-token' });
    const call = await app.requestTo('/oauth');
    await leave(app, page);
    // Flushing a cancelled request would throw. Where it is still open, the answer asks for a
    // consent: if the handler still followed it, another request would go out and `verify` would
    // fail.
    if (!call.cancelled) {
      call.flush(CONSENT_FORM);
    }
    await app.pass(550);
    await opening;
    // No message, since leaving is not a failure.
    expect(app.state()).toMatchObject({ isAway: false, isLoading: false, message: undefined });
    expect(app.record.started).not.toHaveBeenCalled();
    app.backend.verify();
  });

  it('is free at once for a user who has left the page and comes back', async () => {
    const { service, requestTo, pass, openRecord, state } = start();
    const page = new AbortController();
    const firstTap = service.startElectronicHealthRecord(page.signal);
    await requestTo('/createoauthidtoken');
    page.abort();
    // Resolves although the token request has no answer: the abort ends the wait and clears the
    // running start. Otherwise `openRecord` would get the old promise and no new request would be
    // sent.
    await firstTap;
    await pass(300);
    expect(state().isLoading).toBe(false);
    await openRecord();
    expect(state().isAway).toBe(true);
  });
});

describe('the way back from the health record', () => {
  // The requests of a return, in their order: a logout, a login with the stored credentials, then
  // the data of the user.
  const signIn = async ({ answer }: ReturnType<typeof start>) => {
    await answer('/auth?logout', {});
    const { body } = await answer('/auth', { status: '2' });
    expect(body).toMatchObject({ benutzername: MARA, passwort: PASSWORD, vendorId: 'phone' });
    await answer('/customers/users', { firstName: 'Mara', lastName: 'Albrecht', userRoles: ['PKV'], salesSupportContracts: [] });
  };
  const back = { isLoggedIn: true, isAway: false, isLoading: false };

  it.each<[string, (app: ReturnType<typeof start>) => unknown]>([
    ['leaves it', ({ record }) => record.tell('eGAClosed')],
    ['loses it by an error, of which it tells twice', ({ record }) => (record.tell('logError'), record.tell('eGAClosed'))],
    ['returns to the app on Android', ({ store }) => store.dispatch([new ChangeAppActiveState(false), new ChangeAppActiveState(true)])],
  ])('signs a user in again who %s', async (_name, comeBack) => {
    const app = start();
    await app.openRecord();
    // With the 1550 ms of `openRecord` this is exactly the idle time, the last moment at which the
    // user is signed in again.
    await app.pass(IDLE_TIME - 1550);
    comeBack(app);
    await signIn(app);
    await app.pass(550);
    expect([app.state(), app.page.route]).toEqual([{ ...back, message: undefined }, '/tabs/health']);
    // The user is back, so further signs of a return must not cause another login.
    app.record.tell('eGAClosed');
    app.store.dispatch([new ChangeAppActiveState(false), new ChangeAppActiveState(true)]);
    await settle();
    app.backend.verify();
  });

  it('takes a late refusal of the component for a return', async () => {
    const app = start();
    let refuse!: (reason: Error) => void;
    // The refusal is kept in hand, so that it can come after the second in which it would have
    // been a failed start.
    app.record.started.mockReturnValue(new Promise((_, reject) => (refuse = reject)));
    await app.openRecord();
    // By now the user has been signed out, so the refusal is handled like `eGAClosed` and not as
    // an error.
    refuse(new Error('closed'));
    await signIn(app);
    expect(app.state().isLoggedIn).toBe(true);
  });

  it('leads to the login after the idle time, and when the user cannot be signed in again', async () => {
    const app = start();
    await app.openRecord();
    // One millisecond more than in the test above, 900 001 ms in all: the return leads to the
    // login without any request.
    await app.pass(IDLE_TIME - 1549);
    app.record.tell('eGAClosed');
    await app.pass(550);
    expect([app.state(), app.page.route]).toEqual([{ ...back, isLoggedIn: false, message: undefined }, '/login']);
    app.backend.verify();

    // Sets the route and the login back for a second round in the same app, this time within the
    // idle time but with a rejected login.
    app.page.route = '/tabs/health';
    app.store.dispatch(new UserLoggedIn());
    await app.openRecord();
    app.record.tell('eGAClosed');
    await app.answer('/auth?logout', {});
    await app.answer('/auth', { ErrorCode: '102' }, 401);
    await app.pass(550);
    expect([app.state(), app.page.route]).toEqual([{ ...back, isLoggedIn: false, message: undefined }, '/login']);
  });

  it('waits for a logout that still runs, and takes that back when it is not answered', async () => {
    const app = start();
    const opening = app.service.startElectronicHealthRecord();
    await app.answer('/createoauthidtoken', { oauth_id_token: 'id-token' });
    await app.answer('/oauth', { code: 'secret-code' });
    // Comes before the component counts as started. It does not stop the start, as the promise of
    // `startEga` is still pending, but it is remembered as a return.
    app.record.tell('logError');
    await app.pass(1000);
    const logout = await app.requestTo('/auth?logout');
    // The logout gets five seconds. Until they are over no login may be sent, which `verify`
    // shows; the logout itself has been taken out by `requestTo`.
    await app.pass(4999);
    app.backend.verify();
    await app.pass(1);
    expect(logout.cancelled).toBe(true);
    await opening;
    // Nobody is to tap on the page before they are signed in again.
    expect(app.state()).toMatchObject({ isLoggedIn: false, isLoading: true });
    // Begins with a logout again, because the first one was cancelled without an answer.
    await signIn(app);
    await app.pass(550);
    expect(app.state()).toEqual({ ...back, message: undefined });
  });

  it.each(['android', 'ios'] as const)('leaves alone who has signed in by hand meanwhile (%s)', async system => {
    const app = start({ system, version: '15', hasComponent: true });
    await app.openRecord();
    app.store.dispatch(new ChangeAppActiveState(false));
    // Signed in by hand while the app is in the background. Coming to the front and the event of
    // the component must both find that there is nothing left to do.
    app.store.dispatch([new SetEMailAndUserClearName('helga@example.org'), new SetPassword('x'), new UserLoggedIn()]);
    app.store.dispatch(new ChangeAppActiveState(true));
    app.record.tell('eGAClosed');
    await app.pass(20_000);
    expect(app.state()).toEqual({ ...back, message: undefined });
    app.backend.verify();
  });

  it('hears on an iPhone only of the component', async () => {
    const app = start({ system: 'ios', version: '18', hasComponent: true });
    await app.openRecord();
    // The same two actions bring an Android user back. Here the app waits for an event of the
    // component and the user stays away.
    app.store.dispatch([new ChangeAppActiveState(false), new ChangeAppActiveState(true)]);
    await app.pass(1000);
    expect(app.state()).toMatchObject({ isLoggedIn: false, isAway: true });
    app.backend.verify();
  });
});

describe('the status of the health record', () => {
  const FULL = { electronicHealthPermission: true, electronicHealthRecord: false };

  async function startWithStatus() {
    const app = start();
    // `start` has signed the user in. Without this logout, `initialize` would read the status at
    // once instead of at the next login.
    app.store.dispatch(new UserLoggedOut());
    await app.service.initialize();
    await settle();
    app.backend.verify();
    const status = () => app.store.selectSnapshot(AppState.electronicHealthRecordStatus);
    const logIn = () => void app.store.dispatch(new UserLoggedIn());
    return { ...app, status, logIn };
  }

  it('is read at the first login of a run, then after the record, and for somebody else', async () => {
    const { store, service, logIn, answer, status, backend, openRecord, record, pass } = await startWithStatus();
    await TestBed.inject(DataOwnerService).signedIn(MARA);
    logIn();
    await answer('/customers/e-health-record-status', FULL);
    expect(status()).toEqual(FULL);
    store.dispatch(new UserLoggedOut());
    logIn();
    // The status has been read in this run, so the second login asks for nothing.
    await settle();
    backend.verify();

    await openRecord();
    record.tell('eGAClosed');
    await answer('/auth?logout', {});
    await answer('/auth', { status: '2' });
    // Several requests are open after the return, so `answer` with its single request does not
    // fit. The others are taken out unanswered by the next line.
    const [readAgain] = backend.match(({ url }) => url.endsWith('/e-health-record-status'));
    backend.match(() => true);
    readAgain!.flush({ ...FULL, electronicHealthRecord: true });
    await pass(550);
    expect(store.selectSnapshot(AppState.isEgaRegistered)).toBe(true);

    // A browser starts the app again after each logout.
    store.dispatch(new UserLoggedOut());
    // Called a second time in the same app: it asks for a new reading, but the logins are not
    // watched twice. Two watchers would send two requests, and `answer` below would fail.
    await service.initialize();
    await TestBed.inject(DataOwnerService).signedIn('helga@example.org');
    // A new owner must not see the status of the former one, not even until their own has been
    // read.
    expect(status()).toBeUndefined();
    logIn();
    await answer('/customers/e-health-record-status', { electronicHealthPermission: false });
    expect(store.selectSnapshot(AppState.isFullCoverage)).toBe(false);
  });

  it('is read again at the next login, and not before, when it could not be read', async () => {
    const { store, logIn, answer, requestTo, status, backend, log } = await startWithStatus();
    // What was known before has to survive the failures that follow.
    store.dispatch(new SetElectronicHealthRecordStatus(FULL));
    logIn();
    await answer('/customers/e-health-record-status', {}, 500);
    expect(log()).toContain('e-health-record-status');
    // No second attempt on the spot. The logout asks for a new reading, and the next login carries
    // it out.
    backend.verify();
    store.dispatch(new UserLoggedOut());
    logIn();
    // An empty answer is a failure too and does not replace the stored status.
    await answer('/customers/e-health-record-status', null);
    expect(status()).toEqual(FULL);

    store.dispatch(new UserLoggedOut());
    logIn();
    // Left open over a logout. A status still under way counts as missing, so the next login sends
    // a new request.
    const late = await requestTo('/customers/e-health-record-status');
    store.dispatch(new UserLoggedOut());
    logIn();
    const latest = await requestTo('/customers/e-health-record-status');
    latest.flush({ electronicHealthPermission: false });
    // The older answer arrives last and belongs to a visit that is over, so it must not overwrite
    // the newer status.
    late.flush({ ...FULL, electronicHealthRecord: true });
    await settle();
    expect(status()).toEqual({ electronicHealthPermission: false });
  });
});
