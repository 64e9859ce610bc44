/*
 * Ties the idle detection to the login state: a login starts the count, a logout stops it, and a
 * timeout closes what lies on top and then runs the logout steps. The limits come from the
 * configuration.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { sleep } from '../../core/common/helpers';
import { once } from '../../core/common/once';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { Logger } from '../../core/logging/logger';
import { PopoverController } from '../../core/overlay/overlay-controllers';
import { SessionState } from '../../core/session-state/session.state';
import { MenuHelper, closeAllOf } from '../navigation/menu-helper';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { IdleDetection } from './idle-detection';

const WAIT_BEFORE_CLOSING = 1000;

/** Signs the user out after a quarter of an hour without any input. */
@Injectable({ providedIn: 'root' })
export class SessionTimeoutHandlerService {
  static readonly COMPONENT_NAME = 'SessionTimeoutHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly config = inject(HELTRAVA_CONFIG).sessionTimeoutConfig;
  private readonly idle = inject(IdleDetection);
  private readonly menuHelper = inject(MenuHelper);
  private readonly popoverController = inject(PopoverController);
  private readonly routingHandler = inject(RoutingHandlerService);

  /**
   * The selection reports the present state at once, so the count that `configureIdle` has started
   * is stopped again right away if nobody is signed in.
   */
  readonly initialize = once(async () => {
    this.configureIdle();
    this.store.select(SessionState.userLoggedIn).subscribe(isLoggedIn => (isLoggedIn ? this.restartIdle() : this.stopLogoutCounter()));
  });

  /**
   * Adds subscriptions that are never removed, so a second call would make each timeout react
   * twice; `initialize` calls it once. The limits must be set before `restartIdle`: with both
   * still 0 no time would be left, and `watch` would report a timeout immediately.
   */
  configureIdle(): void {
    this.idle.configure(this.config.idleTimeInSeconds, this.config.timeoutPeriodInSeconds);
    this.idle.idleEnd.subscribe(() => this.restartIdle());
    this.idle.timeout.subscribe(() => void this.reactOnTimedOut());
    this.idle.idleStart.subscribe(() => this.log('onIdleStart'));
    this.idle.timeoutWarning.subscribe(secondsLeft => this.log('onTimeoutWarning, countdown is', secondsLeft));
    this.restartIdle();
  }

  restartIdle(): void {
    this.idle.watch();
  }

  stopLogoutCounter(): void {
    this.idle.stop();
  }

  /**
   * The idle detection has stopped itself before it reports the timeout, so input during the wait
   * cannot call the logout off. It counts again only after another `restartIdle`, for instance at
   * the next login.
   */
  async reactOnTimedOut(): Promise<void> {
    await sleep(WAIT_BEFORE_CLOSING);
    // Closing is only an attempt. If the menu fails, the popovers are skipped too, but the logout
    // below still runs.
    try {
      await this.menuHelper.closeMenuAndAllOverlays();
      await closeAllOf(this.popoverController);
    } catch (error) {
      this.log('An overlay stays open', error);
    }
    // Unlike `logoutUser`, this asks no question, and without the argument the app is not sent to
    // the background.
    await this.routingHandler.executeLogoutUserSteps();
  }

  private log(...values: unknown[]): void {
    this.logger.log(SessionTimeoutHandlerService.COMPONENT_NAME, ...values);
  }
}
