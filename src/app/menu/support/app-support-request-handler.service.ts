/*
 * Gathers a support request from the contact form, the session, the logs and the device, and hands
 * it to the backend with a limit on the waiting time. The two flags decide whether the client data
 * and the logs go along; what is not wanted is left out as a key, not sent empty. The store is
 * read by snapshot at the time of the call, so the form must have reached it before.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppSupportRequestAdapterService } from '../../backend/app-support/app-support-request-adapter.service';
import { AdditionalClientData, AppClientConfiguration, AppSupportRequest } from '../../backend/app-support/app-support.model';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { AppState } from '../../core/app-state/app.state';
import { LogsState } from '../../core/logs/logs.state';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SessionState } from '../../core/session-state/session.state';
import { sendOnce } from './send-once';
import { SupportState } from './support.state';

/** The logs may take their time on a slow connection. */
const LONGEST_TIME = 60_000;

/** Sends what stands in the contact form. Failures are the caller's to tell. */
@Injectable({ providedIn: 'root' })
export class AppSupportRequestHandlerService {
  private readonly store = inject(Store);
  private readonly adapter = inject(AppSupportRequestAdapterService);
  private readonly device = inject(DeviceInfoWrapperService);

  private readonly send = sendOnce((request: AppSupportRequest) =>
    answerInTime(this.adapter.createAppSupportRequest(request), LONGEST_TIME),
  );

  /**
   * The data are complete before the sending starts: if the device fails to answer, the promise
   * rejects and no request goes out.
   */
  async sendAppSupportRequest(withClientData: boolean, withLogs: boolean): Promise<void> {
    await this.send(await this.createAppSupportRequestData(withClientData, withLogs));
  }

  async createAppSupportRequestData(withClientData: boolean, withLogs: boolean): Promise<AppSupportRequest> {
    const form = this.store.selectSnapshot(SupportState.contactFormModel);
    // An empty scope counts as none, hence || and not ??. With scope "" and the selected topic
    // "appSupport" the topic is "appSupport"; with neither it is "general". The form was read
    // before the first wait, while the logs are read after the device has answered.
    return {
      topic: form.contactScope || this.store.selectSnapshot(SessionState.selectedSupportTopic)?.id || 'general',
      text: `E-Mail: ${form.email}\nVertragsnummer(n): ${form.contractNumber}\n${form.concern}`,
      ...(form.mobileNumber ? { phoneNumber: form.mobileNumber } : {}),
      ...(withClientData
        ? { appClientConfiguration: await this.getAppClientConfiguration(), additionalClientData: await this.getAdditionalClientData() }
        : {}),
      ...(withLogs ? { logs: this.store.selectSnapshot(LogsState.getLogStatements) } : {}),
    };
  }

  async getAppClientConfiguration(withDeviceId = true): Promise<AppClientConfiguration> {
    const { device } = this;
    // Version "1.2" with code "34" becomes "1.2 (34)".
    return {
      ...(withDeviceId ? { deviceId: this.store.selectSnapshot(AppState.deviceId) } : {}),
      appVersion: `${await device.getAppVersion()} (${await device.getVersionCode()})`,
      manufacturer: await device.getManufacturer(),
      model: device.getDeviceModel(),
      os: device.getOperatingSystem(),
      osVersion: device.getOperatingSystemVersion(),
    };
  }

  async getAdditionalClientData(): Promise<AdditionalClientData> {
    // The platforms go out as one string: ["ios", "mobile"] becomes "ios mobile".
    const { connectionType } = await this.device.getNetworkStatus();
    return { platforms: this.device.getPlatforms().join(' '), 'network-connection-type': connectionType };
  }
}
