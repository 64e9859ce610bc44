/** Foreground and background, and the hardware button that leads from one to the other. */
export abstract class AppActivity {
  abstract onChange(listener: (isActive: boolean) => void): Promise<void>;
  /** Rejects where an app cannot do that by itself, as on iOS and in a browser. */
  abstract moveToBackground(): Promise<void>;
  /** The platform does nothing else on a press once somebody listens. */
  abstract onBackButton(listener: () => void): Promise<void>;
}
