/*
 * Describes one phone twice: as the app's device service answers, and as the report to support
 * carries it. Both are written out by hand, so a change in one needs the same change in the other.
 */
import { DeviceInfoWrapperService } from '../app/core/platform/device-info-wrapper.service';

/** What a phone tells of itself. */
export const phoneInformation: Partial<DeviceInfoWrapperService> = {
  getAppVersion: async () => '2.1.0',
  getVersionCode: async () => '42',
  getManufacturer: async () => 'Maker',
  getDeviceModel: () => 'Model',
  getOperatingSystem: () => 'android',
  getOperatingSystemVersion: () => '15',
  getPlatforms: () => ['android', 'mobile'],
  getNetworkStatus: async () => ({ connected: true, connectionType: 'wifi' }),
};

/** The same as the insurer's support gets it. */
export const phoneForSupport = {
  appClientConfiguration: { appVersion: '2.1.0 (42)', manufacturer: 'Maker', model: 'Model', os: 'android', osVersion: '15' },
  additionalClientData: { platforms: 'android mobile', 'network-connection-type': 'wifi' },
};
