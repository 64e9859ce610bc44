import { ListenerHandle } from '../listener-handle';

/** "browserPageLoaded": a page has been loaded; "browserFinished": the user is back in the app. */
export type WebBrowserEvent = 'browserPageLoaded' | 'browserFinished';

export abstract class WebBrowser {
  /** In the system's own browser. */
  abstract openOutside(url: string): Promise<void>;
  /** On top of the app. */
  abstract openInside(url: string, toolbarColor: string): Promise<void>;
  abstract addListener(event: WebBrowserEvent, listener: () => void): Promise<ListenerHandle>;
}
