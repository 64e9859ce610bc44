/** Starts other apps of the device by their package id (Android) or address (iOS). */
export abstract class AppLauncher {
  abstract canOpen(app: string): Promise<boolean>;
  abstract open(app: string): Promise<void>;
}
