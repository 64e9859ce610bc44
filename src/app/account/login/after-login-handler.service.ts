import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { Logger } from '../../core/logging/logger';
import { LoadContracts, UserLoggedIn } from '../../core/session-state/session.actions';
import { UserState } from '../../core/user-state/user.state';

/** What follows on every login, before its page leads on. */
@Injectable({ providedIn: 'root' })
export class AfterLoginHandlerService {
  static readonly COMPONENT_NAME = 'AfterLoginHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly account = inject(AccountHandlerService);

  /** Never fails. */
  async execute(): Promise<void> {
    await firstValueFrom(this.store.dispatch(new UserLoggedIn()));
    // First of all, as the letter with the activation code depends on the kind of customer.
    await this.account.getUserData();
    if (!this.store.selectSnapshot(UserState.authLevel1)) {
      await this.requestActivationCode();
    }
    this.store.dispatch(new LoadContracts());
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
