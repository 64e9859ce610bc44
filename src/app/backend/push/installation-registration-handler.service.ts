import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { SetDeviceRegisteredWithBackend } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { Logger } from '../../core/logging/logger';
import { DeviceInformation } from '../../device/device-information';
import { DevicesAdapterService } from '../devices/devices-adapter.service';
import { Installation } from '../devices/installation.model';

/** Tells the backend where push messages for the person who is signed in are to go. */
@Injectable({ providedIn: 'root' })
export class InstallationRegistrationHandlerService {
  static readonly COMPONENT_NAME = 'InstallationRegistrationHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly devices = inject(DevicesAdapterService);
  private readonly deviceInformation = inject(DeviceInformation);
  private running = false;

  /** Completes at once while a registration is running: that one sends again when something has changed meanwhile. */
  async registerInstallation(): Promise<void> {
    if (this.running) {
      this.logger.log(InstallationRegistrationHandlerService.COMPONENT_NAME, 'A registration is running already');
      return;
    }
    this.running = true;
    try {
      await this.sendPresentInstallation();
    } finally {
      this.running = false;
    }
  }

  async createInstallationObject(): Promise<Installation> {
    const device = this.deviceInformation.getDevice();
    const operatingSystem = device?.operatingSystem ?? '';
    return {
      deviceToken: this.store.selectSnapshot(AppState.deviceId),
      pushToken: this.store.selectSnapshot(AppState.pushToken),
      platform: device?.platform ?? '',
      operatingSystem,
      osVersion: device?.osVersion ?? '',
      deviceType: operatingSystem,
    };
  }

  /** The device counts as registered only when the accepted token, and its person, are still the present ones. */
  private async sendPresentInstallation(): Promise<void> {
    const pushToken = this.store.selectSnapshot(AppState.pushToken);
    const owner = this.store.selectSnapshot(AppState.dataOwner);
    const isOutdated = () =>
      pushToken !== this.store.selectSnapshot(AppState.pushToken) || owner !== this.store.selectSnapshot(AppState.dataOwner);
    try {
      await firstValueFrom(this.devices.registerInstallation(await this.createInstallationObject()));
    } catch (error) {
      if (!isOutdated()) {
        throw error;
      }
    }
    if (isOutdated()) {
      return this.sendPresentInstallation();
    }
    this.store.dispatch(new SetDeviceRegisteredWithBackend(true));
  }
}
