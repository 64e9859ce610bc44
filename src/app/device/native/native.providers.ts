import { HttpBackend } from '@angular/common/http';
import { EnvironmentProviders, Provider, inject, provideAppInitializer } from '@angular/core';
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
import { noScannerKit } from '../scanner/no-scanner-kit';
import { SecureStore } from '../secure-store';
import { ServerTrust } from '../server-trust';
import { NativeAppActivity, NativeDeviceInformation, NativeDisplay, NativeKeyboard, NativeNetworkStatus } from './native-device';
import { NativeFileOpener, NativeFileSelector, NativeFileSystem, NativeShareSheet } from './native-files';
import { NativeHttpBackend } from './native-http-backend';
import { NativeServerTrust } from './native-http-client';
import { NativeKeyValueStore } from './native-key-value-store';
import { NativeAppLauncher, NativeAppRating, NativeHealthRecord, NativeWebBrowser } from './native-other-apps';
import { NativePushMessages } from './native-push-messages';
import { NativeBiometricSecretStore, NativeSecureStore } from './native-secrets';

/** The phone's own services. */
export const nativeProviders: (Provider | EnvironmentProviders)[] = [
  // Start-up waits for the device again and deals with a failure; the first page must not depend on it.
  provideAppInitializer(() =>
    inject(DeviceInformation)
      .ready()
      .catch(() => undefined),
  ),
  { provide: AppActivity, useClass: NativeAppActivity },
  { provide: AppLauncher, useClass: NativeAppLauncher },
  { provide: AppRating, useClass: NativeAppRating },
  { provide: BiometricSecretStore, useClass: NativeBiometricSecretStore },
  { provide: DeviceInformation, useClass: NativeDeviceInformation },
  { provide: Display, useClass: NativeDisplay },
  { provide: FileOpener, useClass: NativeFileOpener },
  { provide: FileSelector, useClass: NativeFileSelector },
  { provide: FileSystem, useClass: NativeFileSystem },
  { provide: HealthRecord, useClass: NativeHealthRecord },
  { provide: HttpBackend, useClass: NativeHttpBackend },
  { provide: Keyboard, useClass: NativeKeyboard },
  { provide: KeyValueStore, useClass: NativeKeyValueStore },
  { provide: NetworkStatus, useClass: NativeNetworkStatus },
  { provide: PushMessages, useClass: NativePushMessages },
  { provide: SecureStore, useClass: NativeSecureStore },
  // The vendor's kit takes this place in the phone apps' own projects.
  noScannerKit,
  { provide: ServerTrust, useClass: NativeServerTrust },
  { provide: ShareSheet, useClass: NativeShareSheet },
  { provide: WebBrowser, useClass: NativeWebBrowser },
];
