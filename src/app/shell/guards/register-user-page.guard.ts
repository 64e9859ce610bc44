import { Injectable, inject } from '@angular/core';
import { MAINTENANCE_ROUTE_URL } from '../../core/navigation/route-paths';
import { SessionState } from '../../core/session-state/session.state';
import { TextProviderService } from '../../core/texts/text-provider.service';
import { RedirectingGuard } from './redirecting.guard';

/** Nobody begins a registration that the backend could not take. */
@Injectable({ providedIn: 'root' })
export class RegisterUserPageGuard extends RedirectingGuard {
  static readonly COMPONENT_NAME = 'RegisterUserPageGuard';

  private readonly texts = inject(TextProviderService);

  override canActivate(): boolean {
    const isBackendMissing = this.store.selectSnapshot(SessionState.backendIsNotAvailableError);
    if (!isBackendMissing && !this.store.selectSnapshot(SessionState.appMaintenanceError)) {
      return true;
    }
    const reason = isBackendMissing ? ` (${this.store.selectSnapshot(SessionState.backendIsNotAvailableErrorCode)})` : '';
    return this.leadTo(MAINTENANCE_ROUTE_URL, {
      maintenanceTitle: this.texts.getText('maintenancePage.pageTitleMaintenance'),
      maintenanceInfoText: `${this.texts.getText('maintenancePage.infoTextUserRegistration')}${reason}`,
    });
  }
}
