import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { combineLatest, filter, firstValueFrom, interval } from 'rxjs';
import { SessionKeepAliveAdapterService } from '../../backend/app-support/session-keep-alive-adapter.service';
import { once } from '../../core/common/once';
import { Logger } from '../../core/logging/logger';
import { SessionState } from '../../core/session-state/session.state';

const PERIOD = 280_000;

/** Keeps the backend's session alive while a user reads or records without calling it. */
@Injectable({ providedIn: 'root' })
export class KeepAliveHandlerService {
  static readonly COMPONENT_NAME = 'KeepAliveHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly keepAlive = inject(SessionKeepAliveAdapterService);

  /** The timer runs from start-up on, so a login after its first tick makes a call at once. */
  readonly initialize = once(async () => {
    combineLatest([this.store.select(SessionState.userLoggedIn), interval(PERIOD)])
      .pipe(filter(([isLoggedIn]) => isLoggedIn))
      .subscribe(() => {
        this.logger.log(KeepAliveHandlerService.COMPONENT_NAME, 'Keep-alive timer tick');
        void this.tickBackend();
      });
  });

  /** A failure changes nothing: the next tick calls again. */
  async tickBackend(): Promise<void> {
    try {
      await firstValueFrom(this.keepAlive.sessionKeepAlive(), { defaultValue: undefined });
    } catch (error) {
      this.logger.log(KeepAliveHandlerService.COMPONENT_NAME, 'error is', error);
    }
  }
}
