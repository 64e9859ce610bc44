import { Injectable, inject } from '@angular/core';
import { CanActivate, Router } from '@angular/router';
import { Store } from '@ngxs/store';
import { combineLatest, filter, firstValueFrom } from 'rxjs';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import {
  DEVICE_NOT_SECURED_ROUTE_URL,
  LOGIN_WEBPOSTFACH_ROUTE_URL,
  MAINTENANCE_ROUTE_URL,
  REGISTER_DEVICE_ROUTE_URL,
  STARTUP_ERROR_ROUTE_URL,
} from '../../core/navigation/route-paths';
import { BiometricHandlerService } from '../../core/secrets/biometric-handler.service';
import { SecureStorageHandlerService } from '../../core/secrets/secure-storage-handler.service';
import { SessionState } from '../../core/session-state/session.state';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { MaintenanceHandlerService } from '../status-pages/maintenance-handler.service';

/**
 * Chooses the first page after every start, and again whenever the app returns to the login: it waits until
 * start-up has finished or has found a reason why it cannot.
 */
@Injectable({ providedIn: 'root' })
export class StartupPageGuard implements CanActivate {
  static readonly COMPONENT_NAME = 'StartupPageGuard';

  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly maintenanceHandler = inject(MaintenanceHandlerService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly secureStorageHandler = inject(SecureStorageHandlerService);
  private readonly biometricHandler = inject(BiometricHandlerService);

  async canActivate(): Promise<boolean> {
    const { noNetwork, versionNotSupported, backendNotAvailable, maintenance } = await this.outcomeOfStartUp();
    if (noNetwork) {
      return this.refuse(STARTUP_ERROR_ROUTE_URL, { noNetworkAvailable: true });
    }
    if (versionNotSupported) {
      return this.refuse(STARTUP_ERROR_ROUTE_URL, { versionNotSupported: true });
    }
    if (backendNotAvailable) {
      return this.refuse(MAINTENANCE_ROUTE_URL);
    }
    if (maintenance && (await this.isUnderMaintenance())) {
      return false;
    }
    return this.startApp();
  }

  /** An announced maintenance alone does not end the wait. */
  private async outcomeOfStartUp() {
    const session = combineLatest({
      initialized: this.store.select(SessionState.appInitialized),
      noNetwork: this.store.select(SessionState.networkIsNotAvailableError),
      versionNotSupported: this.store.select(SessionState.versionNotSupportedError),
      backendNotAvailable: this.store.select(SessionState.backendIsNotAvailableError),
      maintenance: this.store.select(SessionState.appMaintenanceError),
    });
    return firstValueFrom(
      session.pipe(
        filter(
          ({ initialized, noNetwork, versionNotSupported, backendNotAvailable }) =>
            initialized || noNetwork || versionNotSupported || backendNotAvailable,
        ),
      ),
    );
  }

  /** Asks the backend once more. When even that fails, the announced maintenance counts. */
  private async isUnderMaintenance(): Promise<boolean> {
    try {
      return await this.maintenanceHandler.checkAppMaintenanceError();
    } catch {
      await this.maintenanceHandler.displayMaintenancePage();
      return true;
    }
  }

  private async startApp(): Promise<boolean> {
    if (this.store.selectSnapshot(SessionState.isBrowser)) {
      return this.goOnTo(LOGIN_WEBPOSTFACH_ROUTE_URL);
    }
    if (this.featureToggles.featureEnabled('securedDevice') && !this.isDeviceSecured()) {
      return this.refuse(DEVICE_NOT_SECURED_ROUTE_URL);
    }
    if (this.store.selectSnapshot(AppState.userRegistered)) {
      return true;
    }
    return this.goOnTo(REGISTER_DEVICE_ROUTE_URL);
  }

  /** Medical papers need a device with a lock. On an iPhone without one there is no biometric method either. */
  private isDeviceSecured(): boolean {
    const lacksLock = this.store.selectSnapshot(SessionState.isIos) && this.biometricHandler.getBiometricFeature() === 'NONE';
    return this.secureStorageHandler.checkDeviceSecured() && !lacksLock;
  }

  /**
   * Opens another page than the asked one, but replaces the present page in the history just as that one would have:
   * a maintenance page must not stay there, where the back button and the next maintenance would find it with its old words.
   */
  private async goOnTo(route: string): Promise<false> {
    await this.routingHandler.navigate([route], { replaceUrl: this.router.currentNavigation()?.extras.replaceUrl });
    return false;
  }

  private async refuse(route: string, state?: Record<string, boolean>): Promise<false> {
    await this.routingHandler.navigate([route], { replaceUrl: true, state });
    return false;
  }
}
