export type BiometricKind = 'face' | 'finger' | 'biometric';

export interface BiometricPromptTexts {
  title: string;
  subtitle: string;
  description: string;
  fallbackButtonTitle: string;
  cancelButtonTitle: string;
}

/** Failures of the store, as the app's error texts know them. */
export const biometricErrorCode = {
  cancelledBySystem: -100,
  authenticationFailed: -102,
  noHardware: -104,
  notEnrolled: -106,
  internalError: -107,
  cancelledByUser: -108,
  noScreenLock: -110,
  lockedOut: -111,
  lockedOutForGood: -112,
  noSecretFound: -113,
} as const;

/** No `Error`: the text shown to the user belongs to the code, not to a message. */
export class BiometricFailure {
  constructor(readonly code: number) {}
}

/**
 * Keeps one secret that the device gives out only after a biometric check, never for its PIN, and that is lost
 * when the enrolled fingers or faces change. Every operation rejects with a `BiometricFailure`.
 */
export abstract class BiometricSecretStore {
  abstract getAvailableKind(): Promise<BiometricKind>;
  /** Asks for the biometric check, then stores the secret in place of the former one. */
  abstract register(secret: string, texts: BiometricPromptTexts): Promise<void>;
  abstract load(texts: BiometricPromptTexts): Promise<string>;
}
