import { DOCUMENT, Injectable, inject } from '@angular/core';
import { sleep } from '../common/helpers';
import { once } from '../common/once';
import { DeviceInfoWrapperService } from '../platform/device-info-wrapper.service';
import { PersistenceService } from '../storage/persistence.service';

const NAME = 'heltrava-window';
/** For the last writes of a window that leaves. One that takes longer hangs. */
const LONGEST_FAREWELL = 5000;
const PAGE_OF_OTHERS = 'assets/other-window.html';

/**
 * Of all windows of a browser only the one opened last is the web mailbox. The session is a cookie of the whole browser,
 * so what is sent from a second window would go to whoever has signed in last; and each window writes the stored papers
 * from its own memory.
 */
@Injectable({ providedIn: 'root' })
export class OnlyWindowService {
  private readonly document = inject(DOCUMENT);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  private readonly persistence = inject(PersistenceService);

  /** To be awaited before anything stored is read: no other window writes from then on. */
  readonly takeOver = once(async () => {
    if (!(await this.deviceInfo.isBrowser())) {
      return;
    }
    this.startAnewAfterReturn();
    // Only pages with a secure connection have locks, and the mailbox is served as nothing else.
    if (!('locks' in navigator)) {
      return;
    }
    const openedAt = Date.now() + Math.random();
    const channel = new BroadcastChannel(NAME);
    channel.onmessage = ({ data }) => {
      if (data > openedAt) {
        void this.leave();
      }
    };
    channel.postMessage(openedAt);
    await this.lock({ signal: AbortSignal.timeout(LONGEST_FAREWELL) }).catch(() => this.lock({ steal: true }));
  });

  /** Browsers keep a page that was left for another site. Whoever steps back would find it with somebody signed in. */
  private startAnewAfterReturn(): void {
    addEventListener('pagehide', () => (this.document.documentElement.hidden = true));
    addEventListener('pageshow', ({ persisted }) => persisted && this.document.location.reload());
  }

  /** Held until the page is gone, also when it crashes. */
  private lock(options: LockOptions): Promise<void> {
    return new Promise((resolve, reject) => {
      let isHeld = false;
      const hold = () => {
        isHeld = true;
        resolve();
        return new Promise<never>(() => {});
      };
      navigator.locks.request(NAME, options, hold).catch(error => (isHeld ? this.leave() : reject(error)));
    });
  }

  private readonly leave = once(async () => {
    await Promise.race([this.persistence.finishWrites(), sleep(LONGEST_FAREWELL)]);
    this.document.location.replace(new URL(PAGE_OF_OTHERS, this.document.baseURI));
  });
}
