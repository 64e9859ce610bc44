import { Injectable, inject } from '@angular/core';
import { firstValueFrom, from, switchMap } from 'rxjs';
import { DeviceInfoWrapperService, NOT_AVAILABLE } from '../../core/platform/device-info-wrapper.service';
import {
  BackendIsNotAvailableError,
  SetAppMaintenanceCheckResult,
  SetAppVersionCheckResult,
  VersionNotSupportedError,
} from '../../core/session-state/session.actions';
import { Display } from '../../device/display';
import { RestAdapter } from '../frame/rest-adapter';
import { withTimeLimit } from '../frame/with-time-limit';
import { AppVersionCheckClient } from './app-support.clients';
import { AppVersionCheckResult } from './app-support.model';

const VERSION_CHECK_FAILED = 1;
const WEB_MAILBOX = { appId: 'WebPostfach', os: 'BROWSER', version: '1.0.0' };

/** Asks whether this version may be used, what is under maintenance and which features are on. */
@Injectable({ providedIn: 'root' })
export class AppVersionCheckAdapterService extends RestAdapter<AppVersionCheckClient> {
  static readonly COMPONENT_NAME = 'AppVersionCheckAdapterService';

  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  private readonly display = inject(Display);
  private latestCheck = 0;

  constructor() {
    super(AppVersionCheckAdapterService.COMPONENT_NAME, AppVersionCheckClient, 'public');
  }

  async getVersionSupported(): Promise<AppVersionCheckResult | undefined> {
    const answer = await firstValueFrom(
      this.call('isVersionSupportedUsingGET', tenant =>
        from(this.getAppFacts()).pipe(
          switchMap(({ appId, os, version }) => this.client.isVersionSupportedUsingGET(appId, tenant, os, version)),
          withTimeLimit(),
        ),
      ),
    );
    const result = answer ?? undefined;
    this.store.dispatch(new SetAppVersionCheckResult(result));
    this.storeMaintenance(result?.maintenance);
    return result;
  }

  /** Never fails: what stops the start-up is left in the session state. */
  async isAppVersionSupported(): Promise<boolean> {
    const check = ++this.latestCheck;
    try {
      const result = await this.getVersionSupported();
      if (!result || result.supported) {
        return true;
      }
      this.logger.log(AppVersionCheckAdapterService.COMPONENT_NAME, 'This version is not supported', result);
      this.hideSplashScreen();
      this.store.dispatch(new VersionNotSupportedError());
    } catch (error) {
      this.logger.log(AppVersionCheckAdapterService.COMPONENT_NAME, 'The version check failed', error);
      // Start-up runs again when the network returns, and the check of the lost connection may fail only then.
      if (check === this.latestCheck) {
        this.hideSplashScreen();
        this.store.dispatch(new BackendIsNotAvailableError(VERSION_CHECK_FAILED));
      }
    }
    return false;
  }

  private async getAppFacts(): Promise<{ appId: string; os: string; version: string }> {
    const appId = await this.deviceInfo.getAppId();
    if (appId === NOT_AVAILABLE) {
      return WEB_MAILBOX;
    }
    return { appId, os: await this.getOperatingSystem(), version: await this.deviceInfo.getAppVersion() };
  }

  private async getOperatingSystem(): Promise<string> {
    if (await this.deviceInfo.isAndroid()) {
      return 'ANDROID';
    }
    return (await this.deviceInfo.isIos()) ? 'IOS' : 'BROWSER';
  }

  /** A notice of an earlier check must not outlive the answer that no longer has it. */
  private storeMaintenance(maintenance: AppVersionCheckResult['maintenance']): void {
    this.store.dispatch(new SetAppMaintenanceCheckResult(undefined));
    if (maintenance) {
      const { type, headline, text } = maintenance;
      this.store.dispatch(new SetAppMaintenanceCheckResult({ type, title: headline, message: text }));
    }
  }

  private hideSplashScreen(): void {
    this.display
      .hideSplashScreen()
      .catch(error => this.logger.log(AppVersionCheckAdapterService.COMPONENT_NAME, 'The splash screen stays', error));
  }
}
