import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { once } from '../common/once';
import { ServerTrust, ServerTrustMode } from '../../device/server-trust';
import { HELTRAVA_CONFIG } from '../config/level-config';
import { Logger } from '../logging/logger';
import { SessionState } from '../session-state/session.state';
import { WriteQueue } from '../storage/write-queue';

/** Switches certificate pinning of the native HTTP client as the session state asks. */
@Injectable({ providedIn: 'root' })
export class HttpWrapperService {
  static readonly COMPONENT_NAME = 'HttpWrapperService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly serverTrust = inject(ServerTrust);
  private readonly isPinningAllowed = inject(HELTRAVA_CONFIG).sSLPinning.enabled;
  /** The platform changes its mode in the background: of two quick changes the later one must win. */
  private readonly changes = new WriteQueue();
  private readonly followSession = once(() =>
    this.store.select(SessionState.sSLPinningEnabled).subscribe(isWanted => void (isWanted ? this.enablePinning() : this.disablePinning())),
  );

  async initialize(): Promise<void> {
    if (!this.isPinningAllowed) {
      this.logger.log(HttpWrapperService.COMPONENT_NAME, 'Certificate pinning is disabled by the configuration');
      await this.disablePinning();
    }
    this.followSession();
  }

  async enablePinning(): Promise<void> {
    if (this.isPinningAllowed) {
      await this.setMode('pinned');
    } else {
      this.logger.log(HttpWrapperService.COMPONENT_NAME, 'Certificate pinning stays off');
    }
  }

  disablePinning(): Promise<void> {
    return this.setMode('default');
  }

  private async setMode(mode: ServerTrustMode): Promise<void> {
    try {
      await this.changes.add(() => this.serverTrust.setMode(mode));
    } catch (error) {
      this.logger.log(HttpWrapperService.COMPONENT_NAME, `Server trust mode "${mode}" was not set`, error);
    }
  }
}
