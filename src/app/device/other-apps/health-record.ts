import { ListenerHandle } from '../listener-handle';

export interface EgaStartOptions {
  oAuthClientId: string;
  keycloakIdentityProviderHint: string;
  isPKV: boolean;
  authCode: string;
  environment: string;
  consentURL: string;
}

export type HealthRecordEvent = 'requestConsentToken' | 'logError' | 'eGAClosed';

/** The provider's component that shows the electronic health record in front of the app. */
export abstract class HealthRecord {
  abstract isAvailable(): boolean;
  abstract startEga(options: EgaStartOptions): Promise<void>;
  abstract setConsentToken(options: { consentToken: string }): Promise<void>;
  abstract addListener(event: HealthRecordEvent, listener: (payload: unknown) => void): Promise<ListenerHandle>;
}
