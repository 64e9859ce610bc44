/*
 * Plays the phone's device services in a browser. Most classes are thin adapters around one shared
 * PreviewPhone: its state answers the questions, its streams feed the listeners, and calls such as
 * leaving the app are passed back to it. What a browser has no counterpart for is an empty method,
 * so callers need not tell preview and phone apart.
 */
import { Injectable, inject } from '@angular/core';
import { AppActivity } from '../app-activity';
import { AppInformation, DeviceInformation, DeviceRecord } from '../device-information';
import { Display } from '../display';
import { Keyboard } from '../keyboard';
import { ConnectionStatus, NetworkStatus } from '../network-status';
import { ServerTrust } from '../server-trust';
import { PreviewFileSystem } from './preview-files';
import { PreviewPhone } from './preview-phone';

const OS_VERSION = { android: '15', ios: '18.5' };

@Injectable()
export class PreviewDeviceInformation extends DeviceInformation {
  private readonly files = inject(PreviewFileSystem);
  /**
   * Read once, at creation. A later change of the setting shows only after the app has started
   * again.
   */
  private readonly platform = inject(PreviewPhone).settings.platform;

  ready(): Promise<void> {
    // Being ready means that the files are known, since their loadable addresses are asked for
    // without waiting.
    return this.files.ready();
  }
  /**
   * Answers as a phone does, although a browser runs the code.
   */
  isNative(): boolean {
    return true;
  }
  async getAppInformation(): Promise<AppInformation> {
    return { id: 'example.valdoria.heltrava', name: 'Valdoria Heltrava', version: '1.0.0', build: '1' };
  }
  getDevice(): DeviceRecord {
    return {
      platform: this.platform,
      operatingSystem: this.platform,
      osVersion: OS_VERSION[this.platform],
      manufacturer: 'Heltrava',
      model: 'Preview',
    };
  }
  getPlatforms(): string[] {
    return [this.platform, 'capacitor', 'mobile', 'hybrid'];
  }
  isDesktop(): boolean {
    return false;
  }
}

@Injectable()
export class PreviewNetworkStatus extends NetworkStatus {
  private readonly phone = inject(PreviewPhone);

  async getStatus(): Promise<ConnectionStatus> {
    return statusOf(this.phone.isOnline());
  }
  async onChange(listener: (status: ConnectionStatus) => void): Promise<void> {
    this.phone.connection.subscribe(connected => listener(statusOf(connected)));
  }
}

/**
 * Shared by the single question and the listener, so both describe a state alike: true gives
 * "wifi", false gives "none".
 */
function statusOf(connected: boolean): ConnectionStatus {
  return { connected, connectionType: connected ? 'wifi' : 'none' };
}

@Injectable()
export class PreviewAppActivity extends AppActivity {
  private readonly phone = inject(PreviewPhone);

  async onChange(listener: (isActive: boolean) => void): Promise<void> {
    this.phone.activity.subscribe(listener);
  }
  async moveToBackground(): Promise<void> {
    this.phone.leaveApp();
  }
  async onBackButton(listener: () => void): Promise<void> {
    this.phone.backButton.subscribe(listener);
  }
}

@Injectable()
export class PreviewKeyboard extends Keyboard {
  /** Only a computer with a touch screen has one. The fields keep the focus, as on Android. */
  async hide(): Promise<void> {
    // Not every browser has this interface, nor do the standard types list it; without it the call
    // does nothing.
    (navigator as { virtualKeyboard?: { hide(): void } }).virtualKeyboard?.hide();
  }
  async setAccessoryBarVisible(): Promise<void> {}
  async setLightStyle(): Promise<void> {}
  async setScrollingEnabled(): Promise<void> {}
}

@Injectable()
export class PreviewDisplay extends Display {
  private readonly phone = inject(PreviewPhone);

  async hideSplashScreen(): Promise<void> {
    this.phone.splashScreen.set(false);
  }
  hasTextZoom(): boolean {
    return true;
  }
  async setTextZoom(factor: number): Promise<void> {
    // The factor is a multiple of the normal size: 1.5 becomes "150%".
    document.documentElement.style.setProperty('text-size-adjust', `${factor * 100}%`);
  }
}

/** The browser checks certificates itself. */
@Injectable()
export class PreviewServerTrust extends ServerTrust {
  async setMode(): Promise<void> {}
}
