import { Injectable, inject } from '@angular/core';
import { CanActivate } from '@angular/router';
import { Store } from '@ngxs/store';
import { MAINTENANCE_ROUTE_URL } from '../../core/navigation/route-paths';
import { SessionState } from '../../core/session-state/session.state';
import { TextProviderService } from '../../core/texts/text-provider.service';
import { RoutingHandlerService } from '../navigation/routing-handler.service';

/** Nobody begins a registration that the backend could not take. */
@Injectable({ providedIn: 'root' })
export class RegisterUserPageGuard implements CanActivate {
  static readonly COMPONENT_NAME = 'RegisterUserPageGuard';

  private readonly store = inject(Store);
  private readonly texts = inject(TextProviderService);
  private readonly routingHandler = inject(RoutingHandlerService);

  canActivate(): boolean {
    const isBackendMissing = this.store.selectSnapshot(SessionState.backendIsNotAvailableError);
    if (!isBackendMissing && !this.store.selectSnapshot(SessionState.appMaintenanceError)) {
      return true;
    }
    const reason = isBackendMissing ? ` (${this.store.selectSnapshot(SessionState.backendIsNotAvailableErrorCode)})` : '';
    void this.routingHandler.navigate([MAINTENANCE_ROUTE_URL], {
      replaceUrl: true,
      state: {
        maintenanceTitle: this.texts.getText('maintenancePage.pageTitleMaintenance'),
        maintenanceInfoText: `${this.texts.getText('maintenancePage.infoTextUserRegistration')}${reason}`,
      },
    });
    return false;
  }
}
