/*
 * Answers the device, network, activity, keyboard and display services of an installed phone app
 * by passing calls on to Capacitor and Ionic. The classes do not depend on each other, and a
 * plugin's module is loaded by the call that needs it. Only NativeDeviceInformation keeps
 * something between calls: ready() must have completed before getDevice() has a record to give.
 * The handles of registered listeners are dropped, so callers cannot take a listener off again.
 */
import { Injectable, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Platform } from '@ionic/angular/platform';
import { AppActivity } from '../app-activity';
import { AppInformation, DeviceInformation, DeviceRecord } from '../device-information';
import { Display } from '../display';
import { Keyboard } from '../keyboard';
import { ConnectionStatus, NetworkStatus } from '../network-status';

// A plugin must never be the result of a promise: it answers to every name, "then" included, and the promise
// would wait for ever. So each operation takes it out of its module itself.

@Injectable()
export class NativeDeviceInformation extends DeviceInformation {
  private readonly platform = inject(Platform);
  private device?: DeviceRecord;

  async ready(): Promise<void> {
    await this.platform.ready();
    const { Device } = await import('@capacitor/device');
    // A ready() after a completed one keeps the record and does not ask again. If getInfo()
    // rejects, the field stays undefined and the next call tries anew.
    this.device ??= await Device.getInfo();
  }
  isNative(): boolean {
    return true;
  }
  async getAppInformation(): Promise<AppInformation> {
    const { App } = await import('@capacitor/app');
    return App.getInfo();
  }
  /**
   * Waits for nothing and reads only the field, hence undefined until ready() has completed.
   */
  getDevice(): DeviceRecord | undefined {
    return this.device;
  }
  getPlatforms(): string[] {
    return this.platform.platforms();
  }
  isDesktop(): boolean {
    return this.platform.is('desktop');
  }
}

@Injectable()
export class NativeNetworkStatus extends NetworkStatus {
  async getStatus(): Promise<ConnectionStatus> {
    const { Network } = await import('@capacitor/network');
    return Network.getStatus();
  }
  async onChange(listener: (status: ConnectionStatus) => void): Promise<void> {
    const { Network } = await import('@capacitor/network');
    await Network.addListener('networkStatusChange', listener);
  }
}

@Injectable()
export class NativeAppActivity extends AppActivity {
  async onChange(listener: (isActive: boolean) => void): Promise<void> {
    const { App } = await import('@capacitor/app');
    await App.addListener('appStateChange', ({ isActive }) => listener(isActive));
  }
  async moveToBackground(): Promise<void> {
    const { App } = await import('@capacitor/app');
    await App.minimizeApp();
  }
  async onBackButton(listener: () => void): Promise<void> {
    const { App } = await import('@capacitor/app');
    // With a backButton listener registered, Capacitor no longer goes back in the web view by
    // itself, so the listener has to do all that the button should do.
    await App.addListener('backButton', () => listener());
  }
}

@Injectable()
export class NativeKeyboard extends Keyboard {
  async hide(): Promise<void> {
    // Renamed, or the plugin would hide the abstract class of the same name inside this method.
    const { Keyboard: keyboard } = await import('@capacitor/keyboard');
    await keyboard.hide();
  }
  async setAccessoryBarVisible(isVisible: boolean): Promise<void> {
    const { Keyboard: keyboard } = await import('@capacitor/keyboard');
    await keyboard.setAccessoryBarVisible({ isVisible });
  }
  async setLightStyle(): Promise<void> {
    const { Keyboard: keyboard, KeyboardStyle } = await import('@capacitor/keyboard');
    await keyboard.setStyle({ style: KeyboardStyle.Light });
  }
  async setScrollingEnabled(isEnabled: boolean): Promise<void> {
    const { Keyboard: keyboard } = await import('@capacitor/keyboard');
    // The plugin counts the other way round: isEnabled true becomes isDisabled false.
    await keyboard.setScroll({ isDisabled: !isEnabled });
  }
}

@Injectable()
export class NativeDisplay extends Display {
  async hideSplashScreen(): Promise<void> {
    const { SplashScreen } = await import('@capacitor/splash-screen');
    await SplashScreen.hide();
  }
  hasTextZoom(): boolean {
    // Answers without loading the plugin's module, which keeps the method synchronous.
    return Capacitor.isPluginAvailable('TextZoom');
  }
  async setTextZoom(factor: number): Promise<void> {
    const { TextZoom } = await import('@capacitor/text-zoom');
    await TextZoom.set({ value: factor });
  }
}
