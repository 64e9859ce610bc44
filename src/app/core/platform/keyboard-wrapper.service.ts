/*
 * Applies keyboard settings on iOS and turns hide requests in the session state into calls to the
 * device's keyboard. The two subscriptions meet in the store: one asks for hiding when the app's
 * active state emits, the other carries the request out and then takes it back. Outside a native
 * app nothing is set up. Failed device calls end in the log and do not reach the caller.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { filter, switchMap, timer } from 'rxjs';
import { once } from '../common/once';
import { DeviceInformation } from '../../device/device-information';
import { Keyboard } from '../../device/keyboard';
import { Logger } from '../logging/logger';
import { StartHideKeyboard, StopHideKeyboard } from '../session-state/session.actions';
import { SessionState } from '../session-state/session.state';
import { DeviceInfoWrapperService } from './device-info-wrapper.service';

const TIME_UNTIL_FIRST_HIDING = 2000;

/** Sets up a phone's on-screen keyboard and hides it whenever the session state asks for it. */
@Injectable({ providedIn: 'root' })
export class KeyboardWrapperService {
  static readonly COMPONENT_NAME = 'KeyboardWrapperService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly device = inject(DeviceInformation);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  private readonly keyboard = inject(Keyboard);
  private readonly followSession = once(() => {
    this.subscribeToAppActive();
    this.subscribeToHideKeyboard();
  });

  async initialize(): Promise<void> {
    if (!this.device.isNative()) {
      return;
    }
    // Comes before the first await, so following the session depends neither on the platform check
    // nor on the iOS settings.
    this.followSession();
    if (await this.deviceInfo.isIos()) {
      await this.attempt('setAccessoryBarVisible', () => this.keyboard.setAccessoryBarVisible(true));
      await this.attempt('setLightStyle', () => this.keyboard.setLightStyle());
      await this.attempt('setScrollingEnabled', () => this.keyboard.setScrollingEnabled(true));
    }
  }

  /** The keyboard must neither stay over the app in the background nor come back with it. */
  subscribeToAppActive(): void {
    this.store.select(SessionState.appActive).subscribe(() => this.store.dispatch(new StartHideKeyboard()));
  }

  subscribeToHideKeyboard(): void {
    // The state is selected after the delay, not before it. A request that is still set by then is
    // emitted at once on subscription, so it is carried out late rather than lost.
    timer(TIME_UNTIL_FIRST_HIDING)
      .pipe(
        switchMap(() => this.store.select(SessionState.hideKeyboard)),
        filter(isWanted => isWanted),
      )
      .subscribe(() => {
        void this.hideKeyboard();
        // Takes the request back, so that the next one is a change from false to true again and
        // passes the filter.
        this.store.dispatch(new StopHideKeyboard());
      });
  }

  hideKeyboard(): Promise<void> {
    return this.attempt('hideKeyboard', () => this.keyboard.hide());
  }

  /**
   * Catches per operation, so one refused setting does not keep the following ones from being
   * tried.
   */
  private async attempt(name: string, operation: () => Promise<void>): Promise<void> {
    try {
      await operation();
    } catch (error) {
      this.logger.log(KeyboardWrapperService.COMPONENT_NAME, `${name} failed`, error);
    }
  }
}
