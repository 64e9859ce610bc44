/*
 * Lets the registration open unless the store knows of a missing backend or of maintenance for the
 * whole app; otherwise it leads to the maintenance page with a text for this case. Maintenance of
 * submissions alone does not close it.
 */
import { Injectable } from '@angular/core';
import { MAINTENANCE_ROUTE_URL } from '../../core/navigation/route-paths';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { RedirectingGuard } from './redirecting.guard';

/** Nobody begins a registration that the backend could not take. */
@Injectable({ providedIn: 'root' })
export class RegisterUserPageGuard extends RedirectingGuard {
  static readonly COMPONENT_NAME = 'RegisterUserPageGuard';

  override canActivate(): boolean {
    const isBackendMissing = this.store.selectSnapshot(SessionState.backendIsNotAvailableError);
    if (!isBackendMissing && !this.store.selectSnapshot(SessionState.appMaintenanceError)) {
      return true;
    }
    // An error code of 2 ends the text with " (2)"; plain maintenance adds nothing.
    const reason = isBackendMissing ? ` (${this.store.selectSnapshot(SessionState.backendIsNotAvailableErrorCode)})` : '';
    return this.leadTo(MAINTENANCE_ROUTE_URL, {
      maintenanceTitle: TEXTS.maintenancePage.pageTitleMaintenance,
      maintenanceInfoText: `${TEXTS.maintenancePage.infoTextUserRegistration}${reason}`,
    });
  }
}
