import { Injectable, inject } from '@angular/core';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { TEXTS } from '../../core/texts/text-table';
import { HealthRecord } from '../../device/other-apps/health-record';

/** The provider's component does not run there. */
const ANDROID_VERSION_WITHOUT_RECORD = '7.0';

/** Knows where the health record cannot be opened. */
@Injectable({ providedIn: 'root' })
export class EgaObstacleService {
  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  private readonly healthRecord = inject(HealthRecord);

  /** What to tell the user; nothing where the record opens. */
  async findObstacle(): Promise<string | undefined> {
    const { notAvailableInBrowser, notAvailableForSystemVersion, notAvailableInApp } = TEXTS.ega;
    if (await this.deviceInfo.isBrowser()) {
      return notAvailableInBrowser;
    }
    const isAndroid = await this.deviceInfo.isAndroid();
    if (isAndroid && this.deviceInfo.getOperatingSystemVersion() === ANDROID_VERSION_WITHOUT_RECORD) {
      return notAvailableForSystemVersion;
    }
    return this.healthRecord.isAvailable() ? undefined : notAvailableInApp;
  }
}
