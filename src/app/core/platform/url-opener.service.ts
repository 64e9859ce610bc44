import { Injectable, inject } from '@angular/core';
import { ListenerHandle } from '../../device/listener-handle';
import { WebBrowser } from '../../device/other-apps/web-browser';
import { HELTRAVA_CONFIG } from '../config/level-config';
import { Logger } from '../logging/logger';

const TIME_FOR_SECOND_TAP = 1000;

/** Opens web addresses, in the system's browser or on top of the app. */
@Injectable({ providedIn: 'root' })
export class UrlOpenerService {
  static readonly COMPONENT_NAME = 'UrlOpenerService';

  private readonly logger = inject(Logger);
  private readonly browser = inject(WebBrowser);
  private justOpened?: string;
  private readonly toolbarColor = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA' ? '#003f5d' : '#C21B17';

  /** The second tap of a double tap does not open the page once more. */
  async openInExternalBrowser(url: string): Promise<void> {
    if (url !== this.justOpened) {
      this.justOpened = url;
      setTimeout(() => (this.justOpened = undefined), TIME_FOR_SECOND_TAP);
      await this.attempt(url, () => this.browser.openOutside(url));
    }
  }

  /** Who passes a callback removes its listener through the handle that comes back. */
  async openInInternalBrowser(
    url: string,
    pageLoaded?: () => void,
    finished?: () => void,
  ): Promise<[ListenerHandle | undefined, ListenerHandle | undefined]> {
    const handles: [ListenerHandle | undefined, ListenerHandle | undefined] = [
      pageLoaded && (await this.browser.addListener('browserPageLoaded', pageLoaded)),
      finished && (await this.browser.addListener('browserFinished', finished)),
    ];
    // Not awaited: a quick page would be loaded before the caller has the handles that its callbacks need.
    void this.attempt(url, () => this.browser.openInside(url, this.toolbarColor));
    return handles;
  }

  private async attempt(url: string, open: () => Promise<void>): Promise<void> {
    try {
      await open();
    } catch (error) {
      this.logger.error(UrlOpenerService.COMPONENT_NAME, 'Address was not opened', url, error);
    }
  }
}
