/*
 * Answers the app's device services with what a browser page offers: Ionic's platform, the online
 * state and the visibility of the tab. Requests that a page cannot fulfil go to `notAvailable`,
 * while those that may simply be left out, such as hiding a splash screen, resolve without doing
 * anything.
 */
import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { AppActivity } from '../app-activity';
import { AppInformation, DeviceInformation, DeviceRecord } from '../device-information';
import { Display } from '../display';
import { ConnectionStatus, NetworkStatus } from '../network-status';
import { notAvailable } from './missing-services';

@Injectable()
export class BrowserDeviceInformation extends DeviceInformation {
  private readonly platform = inject(Platform);

  async ready(): Promise<void> {
    await this.platform.ready();
  }
  isNative(): boolean {
    return false;
  }
  getAppInformation(): Promise<AppInformation> {
    return notAvailable();
  }
  getDevice(): DeviceRecord | undefined {
    return undefined;
  }
  getPlatforms(): string[] {
    return this.platform.platforms();
  }
  isDesktop(): boolean {
    return this.platform.is('desktop');
  }
}

@Injectable()
export class BrowserNetworkStatus extends NetworkStatus {
  async getStatus(): Promise<ConnectionStatus> {
    // The browser tells whether there is a connection but not of which kind, hence "unknown".
    return { connected: navigator.onLine, connectionType: navigator.onLine ? 'unknown' : 'none' };
  }
  async onChange(listener: (status: ConnectionStatus) => void): Promise<void> {
    // Reads the status anew at each event, so both events can share one function. The listeners
    // stay for the life of the page, and each call adds another pair.
    const report = async () => listener(await this.getStatus());
    window.addEventListener('online', report);
    window.addEventListener('offline', report);
  }
}

/** The app counts as active while its tab can be seen. */
@Injectable()
export class BrowserAppActivity extends AppActivity {
  async onChange(listener: (isActive: boolean) => void): Promise<void> {
    document.addEventListener('visibilitychange', () => listener(!document.hidden));
  }
  moveToBackground(): Promise<void> {
    return notAvailable();
  }
  /**
   * Resolves without registering the listener, so it is never called.
   */
  async onBackButton(): Promise<void> {}
}

@Injectable()
export class BrowserDisplay extends Display {
  async hideSplashScreen(): Promise<void> {}
  hasTextZoom(): boolean {
    return false;
  }
  setTextZoom(): Promise<void> {
    return notAvailable();
  }
}
