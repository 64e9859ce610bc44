interface BiometricErrorReaction {
  meaning: string;
  /** The user knows already, or could do nothing about it. */
  silent?: true;
  /** The stored password cannot be opened any more. */
  endsBiometricLogin?: true;
}

const UNEXPECTED = { code: -114, meaning: 'unexpected' };

const reactions: Readonly<Record<number, BiometricErrorReaction>> = {
  [-100]: { meaning: 'BIOMETRIC_CANCELLED', silent: true },
  [-101]: { meaning: 'BIOMETRIC_NOT_AVAILABLE', silent: true },
  [-102]: { meaning: 'BIOMETRIC_AUTHENTICATION_FAILED', silent: true },
  [-103]: { meaning: 'BIOMETRIC_SDK_NOT_SUPPORTED' },
  [-104]: { meaning: 'BIOMETRIC_HARDWARE_NOT_SUPPORTED' },
  [-105]: { meaning: 'BIOMETRIC_PERMISSION_NOT_GRANTED' },
  [-106]: { meaning: 'BIOMETRIC_NOT_ENROLLED' },
  [-107]: { meaning: 'BIOMETRIC_INTERNAL_PLUGIN_ERROR' },
  [-108]: { meaning: 'BIOMETRIC_CANCELLED_BY_USER', silent: true },
  [-109]: { meaning: 'BIOMETRIC_PIN_OR_PATTERN_DISMISSED', endsBiometricLogin: true },
  [-110]: { meaning: 'BIOMETRIC_SCREEN_GUARD_UNSECURED', endsBiometricLogin: true },
  [-111]: { meaning: 'BIOMETRIC_LOCKED_OUT' },
  [-112]: { meaning: 'BIOMETRIC_LOCKED_OUT_PERMANENT', silent: true },
  [-113]: { meaning: 'BIOMETRIC_NO_SECRET_FOUND', endsBiometricLogin: true },
  3: { meaning: 'BIOMETRIC_TIMEOUT' },
};

/** What the app does about a failure of the device's biometric check. The texts for the user belong to the answered code. */
export function reactionTo(code?: number): BiometricErrorReaction & { code: number } {
  const reaction = code === undefined ? undefined : reactions[code];
  return code !== undefined && reaction ? { code, ...reaction } : UNEXPECTED;
}
