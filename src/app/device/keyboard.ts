/** The on-screen keyboard of a phone. */
export abstract class Keyboard {
  abstract hide(): Promise<void>;
  /** iOS only, as are the next two. */
  abstract setAccessoryBarVisible(isVisible: boolean): Promise<void>;
  abstract setLightStyle(): Promise<void>;
  abstract setScrollingEnabled(isEnabled: boolean): Promise<void>;
}
