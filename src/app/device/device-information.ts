/** What the app's package says about itself. */
export interface AppInformation {
  /** Package id */
  id: string;
  name: string;
  version: string;
  build: string;
}

export interface DeviceRecord {
  /** "android" or "ios" */
  platform: string;
  operatingSystem: string;
  osVersion: string;
  manufacturer: string;
  model: string;
}

/** Facts about the device and the installed app. A browser has neither. */
export abstract class DeviceInformation {
  /** Completes when the device services can be used. Nothing of the app runs before. */
  abstract ready(): Promise<void>;
  /** The app runs as an installed phone app. */
  abstract isNative(): boolean;
  /** Rejects in a browser, where no app is installed. */
  abstract getAppInformation(): Promise<AppInformation>;
  abstract getDevice(): DeviceRecord | undefined;
  /** Names of the kinds of platform that the app runs on, such as "android", "hybrid" or "desktop". */
  abstract getPlatforms(): string[];
  abstract isDesktop(): boolean;
}
