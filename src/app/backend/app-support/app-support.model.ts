/** The kind of function that is closed: the whole app, sending of submissions, or the health record. */
export type MaintenanceType = 'app' | 'submission' | 'ega';

export interface AppVersionCheckResult {
  supported?: boolean;
  maintenance?: { type: MaintenanceType; headline: string; text: string };
  /** Features that the backend switches at run time. */
  featureToggles?: { name: string; toggle: boolean }[];
  /** The app's identifier in the iOS app store. */
  appId?: string;
  /** Address of the app's store page. */
  downloadURL?: string;
}

export interface AppSystemCheckResult {
  /** "UP" while the backend is available. */
  code: string;
  description?: string;
}

export interface AppClientConfiguration {
  deviceId?: string;
  appVersion: string;
  manufacturer: string;
  model: string;
  os: string;
  osVersion: string;
}

export interface AdditionalClientData {
  platforms: string;
  'network-connection-type': string;
}

export interface AppSupportRequest {
  topic: string;
  text: string;
  phoneNumber?: string;
  appClientConfiguration?: AppClientConfiguration;
  additionalClientData?: AdditionalClientData;
  logs?: string[];
}

export interface AppFeedback {
  appClientConfiguration?: AppClientConfiguration;
  additionalClientData?: AdditionalClientData;
  allowContact: boolean;
  contactData: string;
  feedbackScope: string;
  /** Two digits, with a leading zero below 10. */
  feedbackScore: string;
  feedbackText: string;
}
