import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { DeviceInformation } from '../../device/device-information';
import { NetworkStatus } from '../../device/network-status';
import { AppLauncher } from '../../device/other-apps/app-launcher';
import { WebBrowser } from '../../device/other-apps/web-browser';
import { WebtrekkService } from '../analytics/webtrekk.service';
import { SetAppVersionCheckResult } from '../session-state/session.actions';
import { TEXTS } from '../texts/text-table';
import { AppStoreHandlerService } from './app-store-handler.service';

describe('AppStoreHandlerService', () => {
  const { appId_Android, appId_IOS, storeId_Android, storeId_IOS } = TEXTS.appStore.qarn;

  /** `system` is missing in a browser. */
  function start(system?: string, isInstalled = false) {
    const steps: string[] = [];
    const launcher = {
      canOpen: async (app: string) => (steps.push(`ask ${app}`), isInstalled),
      open: async (app: string) => void steps.push(`start ${app}`),
    };
    const device = {
      getAppInformation: () => (system ? Promise.resolve({ id: 'example.app' }) : Promise.reject(new Error('NOT_AVAILABLE'))),
      getDevice: () => system && { platform: system },
    };
    const { store } = startTestApp([
      { provide: DeviceInformation, useValue: device },
      { provide: NetworkStatus, useValue: {} },
      { provide: AppLauncher, useValue: launcher },
      { provide: WebBrowser, useValue: { openOutside: async (url: string) => void steps.push(`open ${url}`) } },
    ]);
    return { store, steps, handler: TestBed.inject(AppStoreHandlerService) };
  }

  it.each([
    { place: 'Android with the app', system: 'android', isInstalled: true, app: appId_Android, toStore: 'start', toUrl: 'start' },
    {
      place: 'Android without it',
      system: 'android',
      app: appId_Android,
      toStore: `open ${storeId_Android}`,
      toUrl: 'open https://a.example',
    },
    { place: 'iOS without it', system: 'ios', app: appId_IOS, toStore: `open ${storeId_IOS}`, toUrl: 'open https://a.example' },
  ])('starts another app or opens its replacement on $place', async ({ system, isInstalled, app, toStore, toUrl }) => {
    const { handler, steps } = start(system, isInstalled);
    const withApp = (step: string) => [`ask ${app}`, step === 'start' ? `start ${app}` : step];
    await handler.startAppOrGotoAppStore('qarn', 'https://a.example');
    expect(steps.splice(0)).toEqual(withApp(toStore));
    await handler.startAppOrOpenUrl('qarn', 'https://a.example');
    expect(steps.splice(0)).toEqual(withApp(toUrl));
    await handler.startApp('qarn');
    expect(steps).toEqual(isInstalled ? withApp('start') : [`ask ${app}`]);
  });

  it('asks for no app in a browser, and opens web addresses alone', async () => {
    const { store, handler, steps } = start();
    store.dispatch(new SetAppVersionCheckResult({ supported: false, downloadURL: 'https://store.example' }));
    expect(await handler.isAppInstalled('corvane')).toBe(false);
    await handler.startApp('qarn');
    await handler.goToAppStore();
    expect(steps).toEqual([]);
    await handler.startAppOrOpenUrl('qarn', 'https://a.example');
    await handler.startAppOrGotoAppStore('qarn', 'https://b.example');
    await handler.startAppOrGotoAppStore('qarn');
    expect(steps).toEqual(['open https://a.example', 'open https://b.example', `open ${storeId_IOS}`]);
  });

  it("leads to this app's own store page, reported only after a page has been", async () => {
    const { store, handler, steps } = start('ios');
    const webtrekk = TestBed.inject(WebtrekkService);
    const trackAction = vi.spyOn(webtrekk, 'trackAction').mockReturnValue();
    const setStore = (downloadURL: string) => store.dispatch(new SetAppVersionCheckResult({ supported: false, downloadURL }));
    setStore('https://store.example');
    await handler.goToAppStore();
    expect(trackAction).not.toHaveBeenCalled();
    vi.spyOn(webtrekk, 'isInitialized').mockReturnValue(true);
    setStore('https://new-store.example');
    await handler.goToAppStore();
    expect(trackAction).toHaveBeenCalledExactlyOnceWith('AppStoreHandlerService.AppStore.IOS');
    expect(steps).toEqual(['open https://store.example', 'open https://new-store.example']);
  });
});
