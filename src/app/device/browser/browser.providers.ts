import { Provider } from '@angular/core';
import { AppActivity } from '../app-activity';
import { BiometricSecretStore } from '../biometric-secret-store';
import { DeviceInformation } from '../device-information';
import { Display } from '../display';
import { FileOpener } from '../files/file-opener';
import { FileSelector } from '../files/file-selector';
import { FileSystem } from '../files/file-system';
import { ShareSheet } from '../files/share-sheet';
import { KeyValueStore } from '../key-value-store';
import { Keyboard } from '../keyboard';
import { NetworkStatus } from '../network-status';
import { AppLauncher } from '../other-apps/app-launcher';
import { AppRating } from '../other-apps/app-rating';
import { HealthRecord } from '../other-apps/health-record';
import { WebBrowser } from '../other-apps/web-browser';
import { PushMessages } from '../push-messages';
import { SecureStore } from '../secure-store';
import { ServerTrust } from '../server-trust';
import { BrowserAppActivity, BrowserDeviceInformation, BrowserDisplay, BrowserNetworkStatus } from './browser-device';
import { BrowserFileSelector } from './browser-file-selector';
import { BrowserKeyValueStore } from './browser-key-value-store';
import { BrowserWebBrowser } from './browser-web-browser';
import * as missing from './missing-services';

/** What a desktop browser has of a phone's services. */
export const browserProviders: Provider[] = [
  { provide: AppActivity, useClass: BrowserAppActivity },
  { provide: AppLauncher, useClass: missing.MissingAppLauncher },
  { provide: AppRating, useClass: missing.MissingAppRating },
  { provide: BiometricSecretStore, useClass: missing.MissingBiometricSecretStore },
  { provide: DeviceInformation, useClass: BrowserDeviceInformation },
  { provide: Display, useClass: BrowserDisplay },
  { provide: FileOpener, useClass: missing.MissingFileOpener },
  { provide: FileSelector, useClass: BrowserFileSelector },
  { provide: FileSystem, useClass: missing.MissingFileSystem },
  { provide: HealthRecord, useClass: missing.MissingHealthRecord },
  { provide: Keyboard, useClass: missing.MissingKeyboard },
  { provide: KeyValueStore, useClass: BrowserKeyValueStore },
  { provide: NetworkStatus, useClass: BrowserNetworkStatus },
  { provide: PushMessages, useClass: missing.MissingPushMessages },
  { provide: SecureStore, useClass: missing.MissingSecureStore },
  { provide: ServerTrust, useClass: missing.MissingServerTrust },
  { provide: ShareSheet, useClass: missing.MissingShareSheet },
  { provide: WebBrowser, useClass: BrowserWebBrowser },
];
