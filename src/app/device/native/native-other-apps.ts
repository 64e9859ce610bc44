/*
 * Hands the app's wishes to Capacitor plugins: pages in a browser, other apps, the store's rating
 * dialog and the health record. The first three load their plugin's module when a method needs it,
 * so its code is fetched at the first use and then reused. The health record's plugin is instead
 * registered once, as this code is loaded, and its calls are passed on unchanged. A plugin's
 * failure reaches the caller as a rejected promise.
 */
import { Injectable } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';
import { ListenerHandle } from '../listener-handle';
import { AppLauncher } from '../other-apps/app-launcher';
import { AppRating } from '../other-apps/app-rating';
import { EgaStartOptions, HealthRecord, HealthRecordEvent } from '../other-apps/health-record';
import { WebBrowser, WebBrowserEvent } from '../other-apps/web-browser';

@Injectable()
export class NativeWebBrowser extends WebBrowser {
  async openOutside(url: string): Promise<void> {
    window.open(url, '_system');
  }
  async openInside(url: string, toolbarColor: string): Promise<void> {
    const { Browser } = await import('@capacitor/browser');
    await Browser.open({ url, toolbarColor });
  }
  async addListener(event: WebBrowserEvent, listener: () => void): Promise<ListenerHandle> {
    const { Browser } = await import('@capacitor/browser');
    // The plugin lists its events one by one.
    return Browser.addListener(event as 'browserFinished', listener);
  }
}

@Injectable()
export class NativeAppLauncher extends AppLauncher {
  async canOpen(app: string): Promise<boolean> {
    // Renamed on import, as the plugin has the same name as the class extended here.
    const { AppLauncher: launcher } = await import('@capacitor/app-launcher');
    return (await launcher.canOpenUrl({ url: app })).value;
  }
  async open(app: string): Promise<void> {
    const { AppLauncher: launcher } = await import('@capacitor/app-launcher');
    await launcher.openUrl({ url: app });
  }
}

@Injectable()
export class NativeAppRating extends AppRating {
  isAvailable(): boolean {
    return Capacitor.isPluginAvailable('InAppReview');
  }
  /**
   * Resolves to undefined whatever the user did, so a resolved promise does not mean that a rating
   * was given.
   */
  async requestReview(): Promise<undefined> {
    const { InAppReview } = await import('@capacitor-community/in-app-review');
    await InAppReview.requestReview();
  }
}

interface EgaPlugin {
  startEga(options: EgaStartOptions): Promise<void>;
  setConsentToken(options: { consentToken: string }): Promise<void>;
  addListener(event: HealthRecordEvent, listener: (payload: unknown) => void): Promise<ListenerHandle>;
}

/**
 * Registering gives a proxy even where the phone has no such plugin; its calls fail only when
 * made. isAvailable() asks for the same name, so both strings must change together.
 */
const egaPlugin = registerPlugin<EgaPlugin>('EgaPlugin');

@Injectable()
export class NativeHealthRecord extends HealthRecord {
  isAvailable(): boolean {
    return Capacitor.isPluginAvailable('EgaPlugin');
  }
  startEga(options: EgaStartOptions): Promise<void> {
    return egaPlugin.startEga(options);
  }
  setConsentToken(options: { consentToken: string }): Promise<void> {
    return egaPlugin.setConsentToken(options);
  }
  addListener(event: HealthRecordEvent, listener: (payload: unknown) => void): Promise<ListenerHandle> {
    return egaPlugin.addListener(event, listener);
  }
}
