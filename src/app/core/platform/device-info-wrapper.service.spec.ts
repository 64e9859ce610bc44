import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { DeviceInformation } from '../../device/device-information';
import { NetworkStatus } from '../../device/network-status';
import { SessionState } from '../session-state/session.state';
import { DeviceInfoWrapperService } from './device-info-wrapper.service';

describe('DeviceInfoWrapperService', () => {
  const phone = (system: string) => ({
    getAppInformation: async () => ({ id: 'example.app', name: 'Heltrava', version: '4.2.0', build: '17' }),
    getDevice: () => ({ platform: system, operatingSystem: system, osVersion: '15', manufacturer: 'Maker', model: 'Model' }),
    isDesktop: () => false,
  });
  const browser = {
    getAppInformation: () => Promise.reject(new Error('NOT_AVAILABLE')),
    getDevice: () => undefined,
    isDesktop: () => true,
  };

  function start(device: object) {
    const providers = [
      { provide: DeviceInformation, useValue: device },
      { provide: NetworkStatus, useValue: {} },
    ];
    const { store } = startTestApp(providers);
    return { store, service: TestBed.inject(DeviceInfoWrapperService) };
  }

  it.each([
    { name: 'Android', device: phone('android'), flags: [true, false, false] },
    { name: 'iOS', device: phone('ios'), flags: [false, true, false] },
    { name: 'the browser', device: browser, flags: [false, false, true] },
  ])('knows $name before and after its start', async ({ device, flags }) => {
    const { store, service } = start(device);
    const answers = () => Promise.all([service.isAndroid(), service.isIos(), service.isBrowser()]);
    expect(await answers()).toEqual(flags);
    await service.initialize();
    expect(await answers()).toEqual(flags);
    const selectors = [SessionState.isAndroid, SessionState.isIos, SessionState.isBrowser];
    expect(selectors.map(selector => store.selectSnapshot(selector))).toEqual(flags);
  });

  it.each([
    {
      name: 'a phone',
      device: phone('android'),
      appId: 'example.app',
      facts: ['Heltrava', '4.2.0', '17', 'Maker', 'Model', 'android', '15'],
    },
    { name: 'the browser', device: browser, appId: 'NOT_AVAILABLE', facts: Array(7).fill('NOT_AVAILABLE') },
  ])('tells the facts of $name', async ({ device, appId, facts }) => {
    const { store, service } = start(device);
    await service.initialize();
    expect(store.selectSnapshot(SessionState.appId)).toBe(appId);
    expect(store.selectSnapshot(SessionState.appVersion)).toBe(facts[1]);
    expect([
      await service.getAppName(),
      await service.getAppVersion(),
      await service.getVersionCode(),
      await service.getManufacturer(),
      service.getDeviceModel(),
      service.getOperatingSystem(),
      service.getOperatingSystemVersion(),
    ]).toEqual(facts);
  });
});
