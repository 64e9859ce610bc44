/** The installation of the app on a device, which the backend sends push messages to. */
export interface Installation {
  /** The app's device id. */
  deviceToken: string;
  pushToken: string;
  platform: string;
  operatingSystem: string;
  osVersion: string;
  /** The same value as `operatingSystem`. */
  deviceType: string;
}
