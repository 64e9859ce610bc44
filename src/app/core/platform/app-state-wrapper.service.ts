import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { AppActivity } from '../../device/app-activity';
import { once } from '../common/once';
import { DataOwnerService } from '../data-owner/data-owner.service';
import { Logger } from '../logging/logger';
import { ChangeAppActiveState, SetRequestNewLogin, UserLoggedOut } from '../session-state/session.actions';
import { SessionState } from '../session-state/session.state';
import { SessionKeepAlive } from './session-keep-alive';

/** Follows the app between foreground and background, and checks the session when it comes back. */
@Injectable({ providedIn: 'root' })
export class AppStateWrapperService {
  static readonly COMPONENT_NAME = 'AppStateWrapperService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly appActivity = inject(AppActivity);
  private readonly keepAlive = inject(SessionKeepAlive);
  private readonly dataOwner = inject(DataOwnerService);

  private lastChange?: Promise<void>;

  readonly initialize = once(() => this.appActivity.onChange(isActive => this.appActiveChanged(isActive)));

  /**
   * Runs a logout, or a login in the middle of a visit. The insurer may call the session void meanwhile, which is no reason
   * to sign the person out: `logoutIfSessionIsVoid` waits until the change has ended.
   */
  async changeSession(change: () => Promise<void>): Promise<void> {
    const running = change();
    this.lastChange = running.catch(() => {});
    await running;
  }

  async logoutIfSessionIsVoid(): Promise<void> {
    const visit = this.dataOwner.startVisit();
    const { lastChange } = this;
    if (lastChange) {
      await lastChange;
      if (!visit.isCurrent()) {
        return;
      }
    }
    try {
      await firstValueFrom(this.keepAlive.sessionKeepAliveOnce(), { defaultValue: undefined });
    } catch (error) {
      this.logger.log(AppStateWrapperService.COMPONENT_NAME, 'The session is void', error);
      // An answer to a login that has ended says nothing about the present one.
      if (!visit.isCurrent()) {
        return;
      }
      await (lastChange === this.lastChange ? this.executeLogoutUserSteps() : this.logoutIfSessionIsVoid());
    }
  }

  async executeLogoutUserSteps(): Promise<void> {
    await firstValueFrom(this.store.dispatch(new UserLoggedOut()));
    await firstValueFrom(this.store.dispatch(new SetRequestNewLogin(true)));
  }

  async moveToBackground(): Promise<void> {
    try {
      await this.appActivity.moveToBackground();
    } catch (error) {
      this.logger.log(AppStateWrapperService.COMPONENT_NAME, 'The app cannot move to the background', error);
    }
  }

  private appActiveChanged(isActive: boolean): void {
    this.store.dispatch(new ChangeAppActiveState(isActive));
    if (isActive && this.store.selectSnapshot(SessionState.userLoggedIn)) {
      void this.logoutIfSessionIsVoid();
    }
  }
}
