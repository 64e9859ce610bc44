/** The names are those of the analytics service. */
export interface TrackerSettings {
  contentId: string;
  linkTrack: string;
  trackId: string;
  trackDomain: string;
  cookie: string;
  forceHTTPS: string;
}

declare global {
  /** Defaults of every tracker; the page sets it before the app is loaded. */
  var webtrekkConfig: Partial<TrackerSettings> | undefined;
}

/** Reports one page, and what users do on it, to the collector of the analytics service. */
export class PageTracker {
  private readonly settings: TrackerSettings;

  constructor(settings: TrackerSettings) {
    this.settings = { ...globalThis.webtrekkConfig, ...settings };
  }

  sendPage(): void {
    this.send({});
  }

  sendAction(linkId: string): void {
    this.send({ linkId });
  }

  private send(more: Record<string, string>): void {
    if (!navigator.onLine) {
      return; // it would be lost anyway, and the browser would complain in its console
    }
    const query = new URLSearchParams({ ...this.settings, ...more });
    // Neither cookies nor the page's address go along. Nobody waits for the answer, and nobody misses a lost one.
    fetch(`${this.collector()}?${query}`, { mode: 'no-cors', credentials: 'omit', referrerPolicy: 'no-referrer', keepalive: true }).catch(
      () => undefined,
    );
  }

  /** A path is a collector behind the page's own address. */
  private collector(): string {
    const { trackDomain } = this.settings;
    return trackDomain.startsWith('/') ? trackDomain : `https://${trackDomain}/`;
  }
}
