import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SetAppVersionCheckResult } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { Display } from '../../device/display';
import { AppSystemCheckAdapterService } from './app-system-check-adapter.service';
import { AppVersionCheckAdapterService } from './app-version-check-adapter.service';

function start({ appId = 'NOT_AVAILABLE', android = false, ios = false } = {}) {
  const display = { hideSplashScreen: vi.fn(async () => {}) };
  const deviceInfo = {
    getAppId: async () => appId,
    isAndroid: async () => android,
    isIos: async () => ios,
    getAppVersion: async () => '7.2.0',
    getDeviceModel: () => 'Model',
  };
  const app = startTestAppWithBackend([
    { provide: Display, useValue: display },
    { provide: DeviceInfoWrapperService, useValue: deviceInfo },
  ]);
  return { ...app, display, adapter: TestBed.inject(AppVersionCheckAdapterService) };
}

describe('AppVersionCheckAdapterService', () => {
  it.each([
    [{}, 'appId=WebPostfach&os=BROWSER&version=1.0.0'],
    [{ appId: 'example.app', android: true }, 'appId=example.app&os=ANDROID&version=7.2.0'],
    [{ appId: 'example.app', ios: true }, 'appId=example.app&os=IOS&version=7.2.0'],
    [{ appId: 'example.app' }, 'appId=example.app&os=BROWSER&version=7.2.0'],
  ])('asks for the app on %j', async (device, query) => {
    const { store, backend, adapter } = start(device);
    const result = adapter.getVersionSupported();
    expect(store.selectSnapshot(SessionState.lastCalledService)).toBe('isVersionSupportedUsingGET');
    await settle();
    backend.expectOne(`/valdoria/heltrava/public/03/app-version-check?${query}`).flush({ supported: true });
    await expect(result).resolves.toEqual({ supported: true });
    expect(store.selectSnapshot(SessionState.getAppVersionCheckResult)).toEqual({ supported: true });
  });

  const notice = { type: 'submission', headline: 'Wartung', text: 'Bis 18 Uhr' };

  it.each([
    { answer: { supported: true, maintenance: notice }, goesOn: true, notSupported: false },
    { answer: null, goesOn: true, notSupported: false },
    { answer: { supported: false }, goesOn: false, notSupported: true },
    { answer: { appId: '1' }, goesOn: false, notSupported: true },
  ])('lets start-up go on: $goesOn, after the answer $answer', async ({ answer, goesOn, notSupported }) => {
    const { store, backend, adapter, display } = start();
    const result = adapter.isAppVersionSupported();
    await settle();
    backend.expectOne(() => true).flush(answer);
    await expect(result).resolves.toBe(goesOn);
    expect(store.selectSnapshot(SessionState.versionNotSupportedError)).toBe(notSupported);
    expect(display.hideSplashScreen).toHaveBeenCalledTimes(goesOn ? 0 : 1);
  });

  it('keeps the notice of the last answer alone', async () => {
    const { store, backend, adapter } = start();
    const answerWith = async (maintenance?: object) => {
      const result = adapter.getVersionSupported();
      await settle();
      backend.expectOne(() => true).flush({ supported: true, maintenance });
      await result;
      return store.selectSnapshot(SessionState.getAppMaintenanceCheckResult);
    };
    expect(await answerWith(notice)).toEqual({ type: 'submission', title: 'Wartung', message: 'Bis 18 Uhr' });
    expect(await answerWith()).toBeUndefined();
  });

  it('reports a failed check as missing backend, even when the splash screen will not go', async () => {
    const { store, backend, adapter, display } = start();
    const earlier = { supported: true };
    store.dispatch(new SetAppVersionCheckResult(earlier));
    display.hideSplashScreen.mockRejectedValue(new Error('no splash screen'));
    const result = adapter.isAppVersionSupported();
    await settle();
    backend.expectOne(() => true).error(new ProgressEvent('error'));
    await expect(result).resolves.toBe(false);
    expect(store.selectSnapshot(SessionState.backendIsNotAvailableErrorCode)).toBe(1);
    expect(store.selectSnapshot(SessionState.getAppVersionCheckResult)).toEqual(earlier);
  });

  it('reports a backend that does not answer as missing', async () => {
    vi.useFakeTimers();
    try {
      const { store, adapter } = start();
      const result = adapter.isAppVersionSupported();
      await vi.advanceTimersByTimeAsync(30_000);
      await expect(result).resolves.toBe(false);
      expect(store.selectSnapshot(SessionState.backendIsNotAvailableErrorCode)).toBe(1);
    } finally {
      vi.useRealTimers();
    }
  });

  it('reports no missing backend when the check of a former start-up fails behind a newer one', async () => {
    const { store, backend, adapter } = start();
    const checks = [adapter.isAppVersionSupported(), adapter.isAppVersionSupported()];
    await settle();
    const [former, latest] = backend.match(() => true);
    latest!.flush({ supported: true });
    former!.error(new ProgressEvent('error'));
    expect(await Promise.all(checks)).toEqual([false, true]);
    expect(store.selectSnapshot(SessionState.backendIsNotAvailableError)).toBe(false);
  });
});

describe('AppSystemCheckAdapterService', () => {
  it('keeps and returns whatever the backend says', async () => {
    const { store, backend } = start();
    const result = TestBed.inject(AppSystemCheckAdapterService).performSystemCheck();
    backend.expectOne('/valdoria/heltrava/public/03/app-system-check').flush({ code: 'DOWN' });
    await expect(result).resolves.toEqual({ code: 'DOWN' });
    expect(store.selectSnapshot(SessionState.getAppSystemCheckResult)).toEqual({ code: 'DOWN' });
    expect(store.selectSnapshot(SessionState.lastCalledService)).toBe('performSystemCheckUsingGET');
  });
});
