/** What the platform itself does to the app's screen. */
export abstract class Display {
  /** Completes at once where there is no splash screen. */
  abstract hideSplashScreen(): Promise<void>;
  abstract hasTextZoom(): boolean;
  /** 1 shows texts in their own size, whatever the system's font-size setting says. */
  abstract setTextZoom(factor: number): Promise<void>;
}
