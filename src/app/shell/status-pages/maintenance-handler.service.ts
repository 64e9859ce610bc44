import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppVersionCheckAdapterService } from '../../backend/app-support/app-version-check-adapter.service';
import { MaintenanceType } from '../../backend/app-support/app-support.model';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { MAINTENANCE_ROUTE_URL } from '../../core/navigation/route-paths';
import { SessionState } from '../../core/session-state/session.state';
import { RoutingHandlerService } from '../navigation/routing-handler.service';

/**
 * Decides, at the moments where it matters, whether an announced maintenance still holds, and then shows the
 * maintenance page in place of the function that the user asked for.
 */
@Injectable({ providedIn: 'root' })
export class MaintenanceHandlerService {
  static readonly COMPONENT_NAME = 'MaintenanceHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly versionCheck = inject(AppVersionCheckAdapterService);

  async initialize(): Promise<void> {
    this.logger.log(MaintenanceHandlerService.COMPONENT_NAME, 'initialize');
  }

  async displayMaintenancePage(): Promise<void> {
    await this.routingHandler.navigate([MAINTENANCE_ROUTE_URL], { replaceUrl: true });
  }

  /** Each check answers true when the caller must not go on: the maintenance page is open, or the person has signed out meanwhile. */
  checkAppMaintenanceError(): Promise<boolean> {
    return this.check(this.store.selectSnapshot(SessionState.appMaintenanceError), ['app']);
  }

  checkSubmissionMaintenanceError(): Promise<boolean> {
    return this.check(this.store.selectSnapshot(SessionState.submissionMaintenanceError), ['app', 'submission']);
  }

  checkEgaMaintenanceError(): Promise<boolean> {
    return this.check(this.store.selectSnapshot(SessionState.egaMaintenanceError), ['app', 'ega']);
  }

  private async check(announced: boolean, confirmingTypes: MaintenanceType[]): Promise<boolean> {
    if (!announced) {
      return false;
    }
    const visit = this.dataOwner.startVisit();
    const type = (await this.versionCheck.getVersionSupported())?.maintenance?.type;
    if (!visit.isCurrent()) {
      return true;
    }
    if (!type || !confirmingTypes.includes(type)) {
      return false;
    }
    await this.displayMaintenancePage();
    return true;
  }
}
