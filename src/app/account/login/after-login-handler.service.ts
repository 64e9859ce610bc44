import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { SetDeepLinkRequested } from '../../backend/push/deep-link.actions';
import { DeepLinkHandlerService } from '../../backend/push/deep-link-handler.service';
import { Logger } from '../../core/logging/logger';
import { HOME_ROUTE_URL } from '../../core/navigation/route-paths';
import { LoadContracts, UserLoggedIn } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { UserState } from '../../core/user-state/user.state';
import { EyecatchersHandlerService } from '../../health/eyecatchers/eyecatchers-handler.service';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { MaintenanceHandlerService } from '../../shell/status-pages/maintenance-handler.service';
import { ResetLoginForm } from './login.actions';

/** What follows on every login. */
@Injectable({ providedIn: 'root' })
export class AfterLoginHandlerService {
  static readonly COMPONENT_NAME = 'AfterLoginHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly account = inject(AccountHandlerService);
  private readonly deepLinks = inject(DeepLinkHandlerService);
  private readonly eyecatchers = inject(EyecatchersHandlerService);
  private readonly maintenance = inject(MaintenanceHandlerService);
  private readonly routingHandler = inject(RoutingHandlerService);

  /** Never fails. */
  async execute(): Promise<void> {
    await firstValueFrom(this.store.dispatch(new UserLoggedIn()));
    // First of all, as the letter with the activation code depends on the kind of customer.
    await this.account.getUserData();
    if (!this.store.selectSnapshot(UserState.authLevel1)) {
      await this.requestActivationCode();
    }
    this.store.dispatch(new LoadContracts());
    void this.eyecatchers.checkCMSEyecatchers();
  }

  /**
   * Opens the home page, unless a tapped push message or the maintenance opens another one. Says no when the user has
   * been signed out again meanwhile, which leads to the login page.
   */
  async enterApp(): Promise<boolean> {
    if (!this.store.selectSnapshot(SessionState.userLoggedIn)) {
      return false;
    }
    await firstValueFrom(this.store.dispatch(new ResetLoginForm()));
    if (this.deepLinks.isDeepLinkRequested()) {
      this.store.dispatch(new SetDeepLinkRequested(false));
    } else if (!(await this.maintenance.checkAppMaintenanceError())) {
      await this.routingHandler.navigate([HOME_ROUTE_URL], { replaceUrl: true });
    }
    return true;
  }

  /** Waited for: an answer that came later would take back the level that a code entered meanwhile has brought. */
  private async requestActivationCode(): Promise<void> {
    try {
      await this.account.requestActivationCode();
    } catch (error) {
      this.logger.log(AfterLoginHandlerService.COMPONENT_NAME, 'The activation code could not be requested', error);
    }
  }
}
