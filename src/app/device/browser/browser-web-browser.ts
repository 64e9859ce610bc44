import { Injectable } from '@angular/core';
import { ListenerHandle } from '../listener-handle';
import { WebBrowser, WebBrowserEvent } from '../other-apps/web-browser';

/** Opens everything in a tab of its own, which then cannot reach into the app. */
@Injectable()
export class BrowserWebBrowser extends WebBrowser {
  private readonly events = new EventTarget();

  async openOutside(url: string): Promise<void> {
    window.open(url, '_blank', 'noopener');
  }
  /** The other tab tells nothing about itself: it counts as loaded at once, and as left when the app is seen again. */
  async openInside(url: string): Promise<void> {
    await this.openOutside(url);
    setTimeout(() => this.events.dispatchEvent(new Event('browserPageLoaded')));
    const onReturn = () => {
      if (!document.hidden) {
        document.removeEventListener('visibilitychange', onReturn);
        this.events.dispatchEvent(new Event('browserFinished'));
      }
    };
    document.addEventListener('visibilitychange', onReturn);
  }
  async addListener(event: WebBrowserEvent, listener: () => void): Promise<ListenerHandle> {
    this.events.addEventListener(event, listener);
    return { remove: async () => this.events.removeEventListener(event, listener) };
  }
}
