/*
 * Runs the start-up handler in a test app whose storage is in memory and whose splash screen is a
 * mock, then reads the outcome from the store, the stored entries and the recorded calls. Each
 * test gets a fresh setup from prepare, whose options replace the version check, the feature
 * services or the phone. What a run is to find has to be in place between prepare and
 * initializeApp, since the handler reads storage and network status only during the run. Several
 * tests call initializeApp twice, because a logout or a retry does so in the app.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { settle, startTestApp } from '../../../testing/test-app';
import { AppActivity } from '../../device/app-activity';
import { browserProviders } from '../../device/browser/browser.providers';
import { DeviceInformation } from '../../device/device-information';
import { Display } from '../../device/display';
import { KeyValueStore } from '../../device/key-value-store';
import { NetworkStatus } from '../../device/network-status';
import { MemoryKeyValueStore } from '../../../testing/memory-stores';
import { LoadAppState } from '../app-state/app.actions';
import { AppState } from '../app-state/app.state';
import { LoadLogsState } from '../logs/logs.actions';
import { LogsState } from '../logs/logs.state';
import { ShowMessageService } from '../messages/show-message.service';
import { ToasterService } from '../messages/toaster.service';
import { SessionKeepAlive } from '../platform/session-keep-alive';
import { UserLoggedIn, UserLoggedOut } from '../session-state/session.actions';
import { SessionState } from '../session-state/session.state';
import { AppInitializationHandlerService } from './app-initialization-handler.service';
import { StartUpParts } from './start-up-parts';

describe('AppInitializationHandlerService', () => {
  const phone: Partial<DeviceInformation> = {
    ready: async () => {},
    isNative: () => true,
    getAppInformation: async () => ({ id: 'example.app', name: 'Heltrava', version: '7.2.0', build: '1' }),
    getDevice: () => ({ platform: 'android', operatingSystem: 'android', osVersion: '16', manufacturer: 'Maker', model: 'Model' }),
    getPlatforms: () => ['android'],
    isDesktop: () => false,
  };

  // Defaults describe a phone with a supported version and no feature services. The keys of
  // services become the log names that turn up in the recorded failures.
  function prepare({
    isPhone = true,
    isAppVersionSupported = async () => true,
    services = {} as Record<string, () => Promise<unknown>>,
  } = {}) {
    const storage = new MemoryKeyValueStore();
    const hideSplashScreen = vi.fn(async () => {});
    // Only the key 'app' is worth an alert here, so damaged logs are recorded without one. The
    // services list stays empty, which leaves the feature services as the only ones a test has to
    // follow.
    const parts: StartUpParts = {
      keysWorthAnAlert: ['app'],
      lastingStates: [],
      loadActions: [LoadAppState, LoadLogsState],
      services: () => [],
      loadFeatureServices: async () => Object.entries(services).map(([logName, start]) => ({ logName, start })),
      isAppVersionSupported,
    };
    // For the same token the last provider wins, so the replacements must come after
    // browserProviders.
    const { store } = startTestApp([
      ...browserProviders,
      ...(isPhone ? [{ provide: DeviceInformation, useValue: phone }] : []),
      // The document that would tell it outlives the test, and with it every listener.
      { provide: AppActivity, useValue: { onChange: async () => {} } },
      { provide: KeyValueStore, useValue: storage },
      { provide: Display, useValue: { hideSplashScreen, hasTextZoom: () => false } },
      { provide: SessionKeepAlive, useValue: {} },
      { provide: StartUpParts, useValue: parts },
    ]);
    // Replaced before the run, so that an alert is counted and nothing waits for somebody to close
    // it.
    const showErrorAlert = vi.spyOn(TestBed.inject(ShowMessageService), 'showErrorAlert').mockResolvedValue();
    const startUp = TestBed.inject(AppInitializationHandlerService);
    const exceptions = () =>
      store
        .selectSnapshot(LogsState.getLogs)
        .filter(({ type }) => type === 'EXCEPTION')
        .map(({ text }) => text);
    const isInitialized = () => store.selectSnapshot(SessionState.appInitialized);
    return { store, storage, hideSplashScreen, showErrorAlert, startUp, exceptions, isInitialized };
  }

  it('loads the stored states, gives the installation an id and lets the first page open', async () => {
    const { store, storage, startUp, hideSplashScreen, isInitialized } = prepare();
    storage.entries.set('app', JSON.stringify({ deviceId: '', eMail: 'mara@example.org' }));
    await startUp.initializeApp();
    expect(store.selectSnapshot(AppState.eMail)).toBe('mara@example.org');
    expect(store.selectSnapshot(AppState.deviceId)).toMatch(/^[0-9a-f]{64}$/);
    // Pinning is switched off at the beginning of a run and on again only after the version check,
    // so true means that the run got past it.
    expect(store.selectSnapshot(SessionState.sSLPinningEnabled)).toBe(true);
    expect(isInitialized()).toBe(true);
    // Both the end of the run and the timer of hideSplashScreenInTime hide the splash screen. This
    // run ends before the second is over, so one call has been made by now.
    expect(hideSplashScreen).toHaveBeenCalledOnce();
  });

  it('starts every service although one fails, and records that one', async () => {
    const started: string[] = [];
    const { startUp, exceptions, isInitialized } = prepare({
      services: {
        first: async () => started.push('first'),
        broken: () => Promise.reject(new Error('no storage')),
        // Throws before there is a promise, so a catch on the returned promise alone would miss
        // it.
        thrower: () => {
          throw new Error('at once');
        },
        last: async () => started.push('last'),
      },
    });
    // On a phone the run awaits the feature services, so their results are complete here without
    // further waiting.
    await startUp.initializeApp();
    expect(started).toEqual(['first', 'last']);
    // Sorted, so the order in which the two failures are recorded does not matter.
    expect(exceptions().sort()).toEqual([
      expect.stringMatching(/^Error while initialize broken - .*no storage/),
      expect.stringMatching(/^Error while initialize thrower - .*at once/),
    ]);
    expect(isInitialized()).toBe(true);
  });

  it.each([
    { when: 'a second', uncover: () => vi.advanceTimersByTimeAsync(1000) },
    { when: 'a page that tells why it takes so long', uncover: () => TestBed.inject(Router).navigateByUrl('/') },
  ])('does not hide the start behind the splash screen after $when', async ({ uncover }) => {
    // Must precede the run, or its sleep would use the real clock.
    vi.useFakeTimers();
    // A version check that never settles keeps the run from its own call at the end, so the call
    // counted below can only come from hideSplashScreenInTime.
    const { startUp, hideSplashScreen } = prepare({ isAppVersionSupported: () => new Promise(() => {}) });
    void startUp.initializeApp();
    // One millisecond short of LONGEST_SPLASH_SCREEN. The first case then moves the clock to 1999,
    // while the second opens a page instead.
    await vi.advanceTimersByTimeAsync(999);
    expect(hideSplashScreen).not.toHaveBeenCalled();
    await uncover();
    await settle();
    expect(hideSplashScreen).toHaveBeenCalledOnce();
    vi.useRealTimers();
  });

  it('ends when the version check says so', async () => {
    const { store, startUp, isInitialized } = prepare({ isAppVersionSupported: async () => false });
    await startUp.initializeApp();
    expect(isInitialized()).toBe(false);
    // The run returns at the version check, before the step that would switch pinning on again.
    expect(store.selectSnapshot(SessionState.sSLPinningEnabled)).toBe(false);
  });

  it('knows whether there is a network before it asks for the version', async () => {
    const { store, startUp } = prepare({
      isAppVersionSupported: async () => {
        expect(store.selectSnapshot(SessionState.networkIsNotAvailableError)).toBe(true);
        return false;
      },
    });
    // The network is asked during the run, so replacing getStatus after the handler was created is
    // early enough.
    vi.spyOn(TestBed.inject(NetworkStatus), 'getStatus').mockResolvedValue({ connected: false, connectionType: 'none' });
    await startUp.initializeApp();
    // The expectation sits in a callback. Without this count the test would also pass if the
    // version was never asked for.
    expect.assertions(1);
  });

  // Status -4 counts as a connection failure only together with the text 'Unknown Error'. The
  // third case has the same status with another text and is therefore treated like the broken
  // disk: an alert and no error code.
  it.each([
    { failure: new Error('disk is broken'), alerts: 1, reason: undefined },
    { failure: new HttpErrorResponse({ status: -4, statusText: 'Unknown Error' }), alerts: 0, reason: -4 },
    { failure: new HttpErrorResponse({ status: -4, statusText: 'Gateway Timeout' }), alerts: 1, reason: undefined },
  ])('tells the user when the stored states cannot be read ($failure.message)', async ({ failure, alerts, reason }) => {
    const { store, storage, startUp, showErrorAlert, hideSplashScreen, isInitialized } = prepare();
    vi.spyOn(storage, 'ready').mockRejectedValue(failure);
    await startUp.initializeApp();
    expect(showErrorAlert).toHaveBeenCalledTimes(alerts);
    expect(store.selectSnapshot(SessionState.backendIsNotAvailableErrorCode)).toBe(reason);
    // A caught error does not skip the end of initializeApp, so the splash screen goes and the
    // alert can be seen.
    expect(hideSplashScreen).toHaveBeenCalledOnce();
    expect([isInitialized(), startUp.hasFailed()]).toEqual([false, alerts > 0]);

    // The retry reads from working storage. It has to clear both traces of the first run, the
    // failed flag and the error code, which initializeApp does before anything else.
    vi.mocked(storage.ready).mockRestore();
    await startUp.initializeApp();
    expect([isInitialized(), startUp.hasFailed()]).toEqual([true, false]);
    expect(store.selectSnapshot(SessionState.backendIsNotAvailableError)).toBe(false);
  });

  it.each([
    { key: 'app', alerts: 1 },
    { key: 'logs', alerts: 0 },
  ])('goes on with the defaults when the stored "$key" is damaged', async ({ key, alerts }) => {
    const { storage, startUp, showErrorAlert, exceptions, isInitialized } = prepare();
    // Cut off in the middle of a string, so it cannot be parsed as JSON.
    storage.entries.set(key, '{"half');
    await startUp.initializeApp();
    // The unreadable text is kept under a second key, for example app.damaged.
    expect(storage.entries.get(`${key}.damaged`)).toBe('{"half');
    expect(exceptions()).toContain(`Stored entry is damaged: ${key}`);
    expect(showErrorAlert).toHaveBeenCalledTimes(alerts);
    expect(isInitialized()).toBe(true);
  });

  it('switches barcode detection on once more for users who have it off since an older version', async () => {
    const { store, storage, startUp } = prepare();
    const presentToast = vi.spyOn(TestBed.inject(ToasterService), 'presentToast');
    storage.entries.set('app', JSON.stringify({ automaticBarcodeHandling: false }));
    await startUp.initializeApp();
    // The second run must not subscribe again: checkBarcodePreferences is wrapped in once.
    await startUp.initializeApp();
    // Nobody is logged in yet, so the filter lets nothing through.
    expect(presentToast).not.toHaveBeenCalled();
    // The first login switches detection on and clears the re-enable flag, so the second one finds
    // nothing left to do and shows no second toast.
    store.dispatch([new UserLoggedIn(), new UserLoggedOut(), new UserLoggedIn()]);
    expect(store.selectSnapshot(AppState.isAutomaticBarcodeHandling)).toBe(true);
    expect(presentToast).toHaveBeenCalledExactlyOnceWith(
      '',
      'Die automatische Barcodeerkennung wurde aktiviert.',
      'Info',
      'untilClosed',
      undefined,
    );
  });

  it('starts the web mailbox again after a logout, as another installation with the same presets', async () => {
    const { store, storage, startUp, isInitialized } = prepare({ isPhone: false });
    storage.entries.set('app', JSON.stringify({ deviceId: 'stored', userRegisteredWithBackend: true, eMail: 'mara@example.org' }));
    await startUp.initializeApp();
    const firstId = store.selectSnapshot(AppState.deviceId);
    // In a browser ResetAppState follows the loading, so the stored registration does not count.
    expect(store.selectSnapshot(AppState.userRegistered)).toBe(false);

    // With no lasting states in the parts, this also takes back the initialized flag, and the next
    // run has to set it anew.
    startUp.resetState();
    expect(isInitialized()).toBe(false);
    await startUp.initializeApp();
    expect(isInitialized()).toBe(true);
    expect(store.selectSnapshot(AppState.deviceId)).toMatch(/^[0-9a-f]{64}$/);
    // Three different ids: the stored one, that of the first run and that of the second. Had
    // either run kept the id before it, the set would have only two.
    expect(new Set(['stored', firstId, store.selectSnapshot(AppState.deviceId)]).size).toBe(3);
    expect(store.selectSnapshot(AppState.eMail)).toBe('mara@example.org');
  });
});
