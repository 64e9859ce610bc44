/*
 * Binds the app's abstract device services to their preview or browser versions and puts the
 * phone's screen on the page. Classes that are also injected under their own name are listed once
 * and bound with useExisting, so both tokens give the same instance; with useClass, PushMessages
 * would get a second queue that the test hook never sees. At startup the initializer publishes the
 * hook and readies the device information, and after bootstrap the listener adds the screen.
 */
import { HttpBackend } from '@angular/common/http';
import {
  APP_BOOTSTRAP_LISTENER,
  ApplicationRef,
  EnvironmentInjector,
  EnvironmentProviders,
  Provider,
  createComponent,
  inject,
  provideAppInitializer,
} from '@angular/core';
import { AppActivity } from '../app-activity';
import { BiometricSecretStore } from '../biometric-secret-store';
import { BrowserFileSelector } from '../browser/browser-file-selector';
import { BrowserKeyValueStore } from '../browser/browser-key-value-store';
import { BrowserWebBrowser } from '../browser/browser-web-browser';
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
import { ownScannerKitProviders } from '../scanner/scanner-kit.providers';
import { SecureStore } from '../secure-store';
import { ServerTrust } from '../server-trust';
import {
  PreviewAppActivity,
  PreviewDeviceInformation,
  PreviewDisplay,
  PreviewKeyboard,
  PreviewNetworkStatus,
  PreviewServerTrust,
} from './preview-device';
import { PreviewFileOpener, PreviewFileSystem, PreviewShareSheet } from './preview-files';
import { PreviewHook } from './preview-hook';
import { PreviewHttpBackend } from './preview-http-backend';
import { PreviewAppLauncher, PreviewAppRating, PreviewHealthRecord } from './preview-other-apps';
import { PreviewPhone } from './preview-phone';
import { PreviewPushMessages } from './preview-push-messages';
import { PreviewScreenComponent } from './preview-screen.component';
import { PreviewBiometricSecretStore, PreviewSecrets, PreviewSecureStore } from './preview-secrets';
import { IndexedDbPreviewStore, PreviewStore } from './preview-store';

/**
 * Creates the screen by hand, because it belongs to no template of the app. It needs the
 * environment injector to reach the same PreviewPhone as the services.
 */
function showPhoneScreen(app: ApplicationRef, environmentInjector: EnvironmentInjector): void {
  const screen = createComponent(PreviewScreenComponent, { environmentInjector });
  // Placed directly in the body, beside the app's own root element, so that the app's layout does
  // not contain it.
  document.body.append(screen.location.nativeElement);
  // Without this the view is in the page but takes no part in change detection, and changes of the
  // phone's signals would not be drawn.
  app.attachView(screen.hostView);
}

/**
 * The phone app in a desktop browser, to develop and test with. A build of its own takes this file in the place
 * of the real providers, so nothing of it is part of what is deployed.
 */
export const deviceProviders: (Provider | EnvironmentProviders)[] = [
  PreviewFileSystem,
  PreviewPhone,
  PreviewPushMessages,
  PreviewSecrets,
  ...ownScannerKitProviders,
  { provide: PreviewStore, useClass: IndexedDbPreviewStore },
  provideAppInitializer(() => {
    // Set before the device information is awaited, so a script can reach the phone while the app
    // is still starting. Creating PreviewPushMessages here also starts loading its stored messages
    // and subscribes it to tapped notifications.
    window.heltravaPreview = new PreviewHook(inject(PreviewPhone), inject(PreviewPushMessages));
    // Injected synchronously, as the injection context ends with this function's synchronous part.
    // Angular holds back the bootstrap until a returned promise has settled.
    return inject(DeviceInformation).ready();
  }),
  {
    provide: APP_BOOTSTRAP_LISTENER,
    multi: true,
    // The default parameters are evaluated when Angular calls the factory, where inject is
    // allowed. The inner function runs later, after a component was bootstrapped, and uses what
    // they captured.
    useFactory:
      (app = inject(ApplicationRef), injector = inject(EnvironmentInjector)) =>
      () =>
        showPhoneScreen(app, injector),
  },
  { provide: AppActivity, useClass: PreviewAppActivity },
  { provide: AppLauncher, useClass: PreviewAppLauncher },
  { provide: AppRating, useClass: PreviewAppRating },
  { provide: BiometricSecretStore, useClass: PreviewBiometricSecretStore },
  { provide: DeviceInformation, useClass: PreviewDeviceInformation },
  { provide: Display, useClass: PreviewDisplay },
  { provide: FileOpener, useClass: PreviewFileOpener },
  { provide: FileSelector, useClass: BrowserFileSelector },
  { provide: FileSystem, useExisting: PreviewFileSystem },
  { provide: HealthRecord, useClass: PreviewHealthRecord },
  { provide: HttpBackend, useClass: PreviewHttpBackend },
  { provide: Keyboard, useClass: PreviewKeyboard },
  { provide: KeyValueStore, useClass: BrowserKeyValueStore },
  { provide: NetworkStatus, useClass: PreviewNetworkStatus },
  { provide: PushMessages, useExisting: PreviewPushMessages },
  { provide: SecureStore, useClass: PreviewSecureStore },
  { provide: ServerTrust, useClass: PreviewServerTrust },
  { provide: ShareSheet, useClass: PreviewShareSheet },
  { provide: WebBrowser, useClass: BrowserWebBrowser },
];
