export interface NavigationOptions {
  /** Takes the place of the current entry in the history, as nearly every navigation of the app does. */
  replaceUrl?: boolean;
  /** Handed to the target page. */
  state?: Record<string, unknown>;
}

/** What core and backend need of the navigation; the shell's routing handler is the one that does it. */
export abstract class AppNavigator {
  /** Never fails. `commands` holds one route path; `back` lets the page leave the way it came. */
  abstract navigate(commands: string[], options?: NavigationOptions, back?: boolean): Promise<boolean>;
  /** Address of the current route; nothing before the router has reached one. */
  abstract getCurrentRoute(): Promise<string | undefined>;
}
