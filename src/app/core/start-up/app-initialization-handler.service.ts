import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngxs/store';
import { StateResetAll } from 'ngxs-reset-plugin';
import { combineLatest, filter, firstValueFrom } from 'rxjs';
import { once } from '../common/once';
import { DeviceInformation } from '../../device/device-information';
import { Display } from '../../device/display';
import { ResetAppState, SetAutomaticBarcodeHandling, SetDeviceId, SetReenableAutomaticBarcodeHandling } from '../app-state/app.actions';
import { AppState } from '../app-state/app.state';
import { IdGeneratorService } from '../common/id-generator.service';
import { sleep } from '../common/helpers';
import { FeatureToggleService } from '../config/feature-toggle.service';
import { Logger } from '../logging/logger';
import { AddLogStatement } from '../logs/logs.actions';
import { ShowMessage, ShowMessageAsToast } from '../messages/message.actions';
import { ShowMessageService } from '../messages/show-message.service';
import { ToasterService } from '../messages/toaster.service';
import { firstPage } from '../navigation/first-page';
import { AppStateWrapperService } from '../platform/app-state-wrapper.service';
import { AppStoreHandlerService } from '../platform/app-store-handler.service';
import { DeviceInfoWrapperService } from '../platform/device-info-wrapper.service';
import { HttpWrapperService } from '../platform/http-wrapper.service';
import { KeyboardWrapperService } from '../platform/keyboard-wrapper.service';
import { NetworkStateWrapperService } from '../platform/network-state-wrapper.service';
import { BackendIsNotAvailableError, DisableSSLPinning, EnableSSLPinning, SetAppInitialized } from '../session-state/session.actions';
import { SessionState } from '../session-state/session.state';
import { PersistenceService } from '../storage/persistence.service';
import { TEXTS } from '../texts/text-table';
import { OnlyWindowService } from './only-window.service';
import { ServiceStarterService } from './service-starter.service';
import { StartUpParts } from './start-up-parts';

/** How long the version check waits for the first word on the network: a device without one gets its own page. */
const MAX_WAIT_FOR_NETWORK_STATUS = 1000;

const LONGEST_SPLASH_SCREEN = 1000;

/** Statuses of the native HTTP client for "no connection" and "time-out". */
const CONNECTION_FAILURES = [-3, -4, -6];

/**
 * Brings the app from a cold process to the point where its first page can be chosen. It does not navigate:
 * the guard of the first page waits for the flags that it sets. It runs again after a logout in the browser
 * and when the user retries during maintenance.
 */
@Injectable({ providedIn: 'root' })
export class AppInitializationHandlerService {
  static readonly COMPONENT_NAME = 'AppInitializationHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly parts = inject(StartUpParts);
  private readonly services = inject(ServiceStarterService);
  private readonly device = inject(DeviceInformation);
  private readonly display = inject(Display);
  private readonly onlyWindow = inject(OnlyWindowService);
  private readonly persistence = inject(PersistenceService);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  private readonly idGenerator = inject(IdGeneratorService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly httpWrapper = inject(HttpWrapperService);
  private readonly keyboardWrapper = inject(KeyboardWrapperService);
  private readonly appStateWrapper = inject(AppStateWrapperService);
  private readonly networkWrapper = inject(NetworkStateWrapperService);
  private readonly showMessageService = inject(ShowMessageService);
  private readonly toasterService = inject(ToasterService);
  private readonly appStoreHandler = inject(AppStoreHandlerService);

  private readonly failed = signal(false);
  /** No first page will come: only a restart of the app helps. */
  readonly hasFailed = this.failed.asReadonly();

  async initializeApp(): Promise<void> {
    this.log('initializeApp called');
    // What kept an earlier run from its end says nothing about this one.
    this.failed.set(false);
    this.store.dispatch(new BackendIsNotAvailableError());
    await this.device.ready();
    this.hideSplashScreenInTime().catch(error => this.log('The splash screen stays', error));
    try {
      if (!(await this.runSequence())) {
        return;
      }
    } catch (error) {
      this.log('Error while loading App State', error);
      this.handleError(error);
    }
    await this.display.hideSplashScreen();
    this.deleteCorvaneApp().catch(error => this.log('Error while looking for the older app', error));
  }

  /** The start view below it tells that a slow start goes on, and a page tells why there is none. */
  private async hideSplashScreenInTime(): Promise<void> {
    await Promise.race([sleep(LONGEST_SPLASH_SCREEN), firstPage(this.router)]);
    await this.display.hideSplashScreen();
  }

  /** Every state of the store but the lasting ones returns to the value that it had when the store started. */
  resetState(): void {
    this.store.dispatch(new StateResetAll(...this.parts.lastingStates));
  }

  /** False when the run ends early: the first page then tells the user why. */
  private async runSequence(): Promise<boolean> {
    await this.initializePluginWrapper();
    this.store.dispatch(new DisableSSLPinning());
    await this.loadAppState();
    this.generateDeviceIdIfNecessary();
    const networkStatusKnown = this.initializeNetworkStateWrapperService();
    await this.initializeServices();
    await Promise.race([networkStatusKnown, sleep(MAX_WAIT_FOR_NETWORK_STATUS)]);
    if (!(await this.parts.isAppVersionSupported())) {
      return false;
    }
    if (this.display.hasTextZoom()) {
      await this.display.setTextZoom(1);
    }
    this.store.dispatch(new EnableSSLPinning());
    await this.checkDeviceIntegrity();
    this.store.dispatch(new SetAppInitialized());
    if (this.featureToggles.featureEnabled('submissionEnabled')) {
      this.checkBarcodePreferences();
    }
    return true;
  }

  async initializePluginWrapper(): Promise<void> {
    const wrappers = {
      httpWrapperService: this.httpWrapper,
      keyboardWrapperService: this.keyboardWrapper,
      appStateWrapperService: this.appStateWrapper,
    };
    for (const [name, wrapper] of Object.entries(wrappers)) {
      try {
        await wrapper.initialize();
      } catch (error) {
        this.log(`Error while initialize ${name}`, error);
      }
    }
  }

  async loadAppState(): Promise<void> {
    await this.onlyWindow.takeOver();
    await this.persistence.isReady();
    for (const LoadAction of this.parts.loadActions) {
      await firstValueFrom(this.store.dispatch(new LoadAction()), { defaultValue: undefined });
    }
    this.reportDamagedEntries();
    if (await this.deviceInfo.isBrowser()) {
      this.store.dispatch(new ResetAppState());
    }
  }

  generateDeviceIdIfNecessary(): void {
    if (!this.store.selectSnapshot(AppState.deviceId)) {
      this.store.dispatch(new SetDeviceId(this.idGenerator.generate()));
    }
  }

  initializeNetworkStateWrapperService(): Promise<void> {
    return this.services.startService('networkStateWrapperService', () => this.networkWrapper.initialize());
  }

  /** A phone has everything at hand, and its login page needs the secure store. A browser shows its login page first. */
  async initializeServices(): Promise<void> {
    this.showMessageService.initialize();
    this.services.start();
    if (await this.deviceInfo.isBrowser()) {
      void this.services.startFeaturesBehindFirstPage();
    } else {
      await this.services.startFeatures();
    }
  }

  handleError(error: unknown): void {
    if (error instanceof HttpErrorResponse && error.statusText === 'Unknown Error' && CONNECTION_FAILURES.includes(error.status)) {
      this.store.dispatch(new BackendIsNotAvailableError(error.status));
    } else {
      this.failed.set(true);
      this.showStartUpAlert();
    }
  }

  /** The guard of the first page checks the screen lock. Start-up asks nothing else of a device, so every one passes. */
  async checkDeviceIntegrity(): Promise<void> {
    this.log('checkDeviceIntegrity');
  }

  /** Barcode detection is switched on once more for users who have it off since an older version. */
  readonly checkBarcodePreferences = once(() => {
    combineLatest([
      this.store.select(SessionState.userLoggedIn),
      this.store.select(AppState.isAutomaticBarcodeHandling),
      this.store.select(AppState.isReenableAutomaticBarcodeHandling),
    ])
      .pipe(filter(([loggedIn, automatic, reenable]) => loggedIn && !automatic && reenable))
      .subscribe(() => {
        this.store.dispatch(new SetAutomaticBarcodeHandling(true));
        this.store.dispatch(new SetReenableAutomaticBarcodeHandling(false));
        this.store.dispatch(new ShowMessageAsToast(TEXTS.setup.infoReactivatedAutomaticBarcodeHandling, 'Info', 'untilClosed'));
      });
  });

  /** As long as the sister brand's older app is installed, each start asks the user to remove it. */
  async deleteCorvaneApp(): Promise<void> {
    if (!(await this.appStoreHandler.isAppInstalled('corvane'))) {
      return;
    }
    const { android, ios } = TEXTS.initialization.oldApp;
    const hint = (await this.deviceInfo.isAndroid()) ? android : (await this.deviceInfo.isIos()) ? ios : undefined;
    if (hint) {
      const trackingId = AppInitializationHandlerService.COMPONENT_NAME;
      this.toasterService.presentToastWithAcceptButton(hint.hintTitle, hint.hintText, trackingId, () => {});
    }
  }

  private reportDamagedEntries(): void {
    const damagedKeys = this.persistence.takeDamagedKeys();
    damagedKeys.forEach(key => this.store.dispatch(new AddLogStatement('EXCEPTION', `Stored entry is damaged: ${key}`)));
    if (damagedKeys.some(key => this.parts.keysWorthAnAlert.includes(key))) {
      this.showStartUpAlert();
    }
  }

  /** Also needed before the services have started, so the display of messages is started here when it is not. */
  private showStartUpAlert(): void {
    this.showMessageService.initialize();
    this.store.dispatch(new ShowMessage('errorStartingApp', true));
  }

  private log(...values: unknown[]): void {
    this.logger.log(AppInitializationHandlerService.COMPONENT_NAME, ...values);
  }
}
