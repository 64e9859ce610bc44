import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { DeepLinkHandlerService } from '../../backend/push/deep-link-handler.service';
import { sleep } from '../../core/common/helpers';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { HOME_ROUTE_URL } from '../../core/navigation/route-paths';
import { LoadContracts, UserLoggedIn } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { UserState } from '../../core/user-state/user.state';
import { EyecatchersHandlerService } from '../../notices/eyecatchers-handler.service';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { MaintenanceHandlerService } from '../../shell/status-pages/maintenance-handler.service';
import { ActivationLetterService } from '../activation/activation-letter.service';
import { ResetLoginForm } from './login.actions';

/** What comes later still counts, but nobody waits for it. */
const LONGEST_PREPARATION = 10_000;

/** What follows on every login. */
@Injectable({ providedIn: 'root' })
export class AfterLoginHandlerService {
  static readonly COMPONENT_NAME = 'AfterLoginHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly account = inject(AccountHandlerService);
  private readonly activationLetter = inject(ActivationLetterService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly deepLinks = inject(DeepLinkHandlerService);
  private readonly eyecatchers = inject(EyecatchersHandlerService);
  private readonly maintenance = inject(MaintenanceHandlerService);
  private readonly routingHandler = inject(RoutingHandlerService);

  /** Never fails. */
  async execute(): Promise<void> {
    await firstValueFrom(this.store.dispatch(new UserLoggedIn()));
    await Promise.race([this.prepareAccount(), sleep(LONGEST_PREPARATION)]);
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
      await this.deepLinks.enterApp();
    } else if (!(await this.maintenance.checkAppMaintenanceError())) {
      await this.routingHandler.navigate([HOME_ROUTE_URL], { replaceUrl: true });
    }
    return this.store.selectSnapshot(SessionState.userLoggedIn);
  }

  private async prepareAccount(): Promise<void> {
    const visit = this.dataOwner.startVisit();
    // First of all, as the letter with the activation code depends on the kind of customer.
    await this.account.getUserData();
    if (visit.isCurrent() && !this.store.selectSnapshot(UserState.authLevel1)) {
      await this.requestActivationCode();
    }
  }

  /** When the first try fails, the others follow while the user is already in the app. */
  private async requestActivationCode(): Promise<void> {
    try {
      await this.activationLetter.request();
    } catch (error) {
      this.logger.log(AfterLoginHandlerService.COMPONENT_NAME, 'The activation code could not be requested', error);
    }
  }
}
