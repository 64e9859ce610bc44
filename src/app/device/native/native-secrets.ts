/*
 * Keeps secrets in the phone's secure storage, in one store that reads without a prompt and one
 * that asks for a finger or face. Both use the same plugin and name prefix. In the biometric
 * store, plugin calls run through one translation, so callers meet the app's own failure codes
 * instead of the plugin's. There a secret must be registered before it can be loaded.
 */
import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import {
  BiometricFailure,
  BiometricKind,
  BiometricPromptTexts,
  BiometricSecretStore,
  biometricErrorCode as codes,
} from '../biometric-secret-store';
import { SECURE_STORAGE_NAME, SecureStore } from '../secure-store';

/**
 * Has the form of the names NativeSecureStore builds, so the key "biometric" there would give this
 * same name.
 */
const BIOMETRIC_KEY = `${SECURE_STORAGE_NAME}.biometric`;

@Injectable()
export class NativeSecureStore extends SecureStore {
  /** Without a screen lock anybody who holds the phone could read the secrets. */
  async isAvailable(): Promise<boolean> {
    const { NativeBiometric } = await import('@capgo/capacitor-native-biometric');
    return (await NativeBiometric.isAvailable({ useFallback: true })).deviceIsSecure;
  }
  async get(key: string): Promise<string | undefined> {
    const { NativeBiometric } = await import('@capgo/capacitor-native-biometric');
    const entry = { key: `${SECURE_STORAGE_NAME}.${key}` };
    // Asked first, so that an entry never saved is answered with undefined and getData runs only
    // for a saved one.
    const { isSaved } = await NativeBiometric.isDataSaved(entry);
    return isSaved ? (await NativeBiometric.getData(entry)).value : undefined;
  }
  async set(key: string, secret: string): Promise<void> {
    const { NativeBiometric } = await import('@capgo/capacitor-native-biometric');
    await NativeBiometric.setData({ key: `${SECURE_STORAGE_NAME}.${key}`, value: secret });
  }
  async remove(key: string): Promise<void> {
    const { NativeBiometric } = await import('@capgo/capacitor-native-biometric');
    await NativeBiometric.deleteData({ key: `${SECURE_STORAGE_NAME}.${key}` });
  }
}

/** The plugin's numbers for the reasons of a failure. */
const CODE_OF_PLUGIN_ERROR: Record<number, number> = {
  1: codes.noHardware,
  2: codes.lockedOutForGood,
  3: codes.notEnrolled,
  4: codes.lockedOut,
  10: codes.authenticationFailed,
  11: codes.cancelledBySystem,
  14: codes.noScreenLock,
  15: codes.cancelledBySystem,
  16: codes.cancelledByUser,
  17: codes.cancelledByUser,
  21: codes.noSecretFound,
};

/** Android gives these the number of another failure. */
const CODE_OF_PLUGIN_MESSAGE: Record<string, number> = {
  'Biometric enrollment changed': codes.noSecretFound,
  // The plugin gives up after a single finger that was not recognised. The phone has locked nothing then.
  'Too many failed attempts': codes.authenticationFailed,
};

interface PluginError {
  code?: string | number;
  message?: string;
}

/** iOS knows one kind of lock-out only, and says nothing to the user itself. */
export function biometricFailureOf({ code, message = '' }: PluginError, platform: string): BiometricFailure {
  // The number may come as text: "4" becomes 4. A missing code becomes NaN, which no table row
  // matches, so it ends as internalError.
  const number = Number(code);
  // Number 2 means locked out for good in the table, which holds for Android; on iOS this check
  // overrides both tables.
  const isLockOutOnIos = number === 2 && platform === 'ios';
  // The message goes first because it is more exact. Number 4 with "Too many failed attempts"
  // gives authenticationFailed, and number 4 with another text gives lockedOut.
  const known = CODE_OF_PLUGIN_MESSAGE[message] ?? CODE_OF_PLUGIN_ERROR[number] ?? codes.internalError;
  return new BiometricFailure(isLockOutOnIos ? codes.lockedOut : known);
}

@Injectable()
export class NativeBiometricSecretStore extends BiometricSecretStore {
  async getAvailableKind(): Promise<BiometricKind> {
    const { NativeBiometric, BiometryType } = await import('@capgo/capacitor-native-biometric');
    const notEnrolled = 3;
    const answer = await this.translateFailure(() => NativeBiometric.isAvailable({ useFallback: false }));
    // A phone does not trust its weaker checks, such as a simple camera picture, with secrets.
    if (!answer.strongBiometryIsAvailable) {
      // The plugin answered without failing, so the reason is taken from its answer. Where it
      // gives none, 3 stands in and the caller gets notEnrolled.
      throw biometricFailureOf({ code: answer.errorCode ?? notEnrolled }, Capacitor.getPlatform());
    }
    switch (answer.biometryType) {
      case BiometryType.TOUCH_ID:
      case BiometryType.FINGERPRINT:
        return 'finger';
      case BiometryType.FACE_ID:
      case BiometryType.FACE_AUTHENTICATION:
        return 'face';
      default:
        return 'biometric';
    }
  }

  async register(secret: string, texts: BiometricPromptTexts): Promise<void> {
    const { NativeBiometric, AccessControl } = await import('@capgo/capacitor-native-biometric');
    await this.translateFailure(async () => {
      // The PIN is not accepted here.
      await NativeBiometric.verifyIdentity({ ...this.prompt(texts), useFallback: false, maxAttempts: 5 });
      // Ties the secret to the fingers or faces enrolled now. After a change of these it can no
      // longer be read and has to be registered again.
      await NativeBiometric.setData({ key: BIOMETRIC_KEY, value: secret, accessControl: AccessControl.BIOMETRY_CURRENT_SET });
    });
  }

  async load(texts: BiometricPromptTexts): Promise<string> {
    const { NativeBiometric } = await import('@capgo/capacitor-native-biometric');
    const { value } = await this.translateFailure(() => NativeBiometric.getSecureData({ key: BIOMETRIC_KEY, ...this.prompt(texts) }));
    return value;
  }

  private prompt({ title, subtitle, description, cancelButtonTitle }: BiometricPromptTexts) {
    // The description is passed twice, as the iOS prompt takes its text from the reason.
    return { title, subtitle, description, reason: description, negativeButtonText: cancelButtonTitle };
  }

  private async translateFailure<T>(operation: () => Promise<T>): Promise<T> {
    try {
      // The await matters: without it a rejected promise would leave this method past the catch,
      // untranslated.
      return await operation();
    } catch (error) {
      throw biometricFailureOf(error as PluginError, Capacitor.getPlatform());
    }
  }
}
