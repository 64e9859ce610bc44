import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppInformation, DeviceInformation, DeviceRecord } from '../../device/device-information';
import { ConnectionStatus, NetworkStatus } from '../../device/network-status';
import { Logger } from '../logging/logger';
import { SetAppId, SetAppVersion, SetIsAndroid, SetIsBrowser, SetIsDesktop, SetIsIos } from '../session-state/session.actions';

/** Stands for every fact that cannot be had, as all of them in a browser. */
export const NOT_AVAILABLE = 'NOT_AVAILABLE';

/** Facts about the device and the installed app. */
@Injectable({ providedIn: 'root' })
export class DeviceInfoWrapperService {
  static readonly COMPONENT_NAME = 'DeviceInfoWrapperService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly device = inject(DeviceInformation);
  private readonly network = inject(NetworkStatus);
  private flags?: { isAndroid: boolean; isIos: boolean; isBrowser: boolean };

  async initialize(): Promise<void> {
    const appId = await this.getAppId();
    const isBrowser = appId === NOT_AVAILABLE;
    const flags = {
      isAndroid: !isBrowser && (await this.isAndroid()),
      isIos: !isBrowser && (await this.isIos()),
      isBrowser,
    };
    this.flags = flags;
    this.store.dispatch(new SetIsAndroid(flags.isAndroid));
    this.store.dispatch(new SetIsIos(flags.isIos));
    this.store.dispatch(new SetIsBrowser(flags.isBrowser));
    this.store.dispatch(new SetIsDesktop(this.device.isDesktop()));
    this.store.dispatch(new SetAppId(appId));
    this.store.dispatch(new SetAppVersion(await this.getAppVersion()));
  }

  async isAndroid(): Promise<boolean> {
    return this.flags?.isAndroid ?? this.runsOn('android');
  }

  async isIos(): Promise<boolean> {
    return this.flags?.isIos ?? (this.runsOn('ios') || this.device.getDevice()?.operatingSystem === 'mac');
  }

  async isBrowser(): Promise<boolean> {
    if (this.flags) {
      return this.flags.isBrowser;
    }
    return (await this.getAppId()) === NOT_AVAILABLE || !((await this.isAndroid()) || (await this.isIos()));
  }

  getAppId(): Promise<string> {
    return this.getAppFact('id');
  }

  getAppName(): Promise<string> {
    return this.getAppFact('name');
  }

  getAppVersion(): Promise<string> {
    return this.getAppFact('version');
  }

  getVersionCode(): Promise<string> {
    return this.getAppFact('build');
  }

  async getDeviceInfo(): Promise<DeviceRecord | undefined> {
    return this.device.getDevice();
  }

  async getManufacturer(): Promise<string> {
    return (await this.isBrowser()) ? NOT_AVAILABLE : (this.device.getDevice()?.manufacturer ?? '');
  }

  getDeviceModel(): string {
    return this.device.getDevice()?.model ?? NOT_AVAILABLE;
  }

  getOperatingSystem(): string {
    return this.device.getDevice()?.platform ?? NOT_AVAILABLE;
  }

  getOperatingSystemVersion(): string {
    return this.device.getDevice()?.osVersion ?? NOT_AVAILABLE;
  }

  getPlatforms(): string[] {
    return this.device.getPlatforms();
  }

  getNetworkStatus(): Promise<ConnectionStatus> {
    return this.network.getStatus();
  }

  private runsOn(system: string): boolean {
    const device = this.device.getDevice();
    return device?.operatingSystem === system || device?.platform === system;
  }

  private async getAppFact(name: keyof AppInformation): Promise<string> {
    try {
      return (await this.device.getAppInformation())[name];
    } catch (error) {
      this.logger.log(DeviceInfoWrapperService.COMPONENT_NAME, `App information "${name}" is not available`, error);
      return NOT_AVAILABLE;
    }
  }
}
