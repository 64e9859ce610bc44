/*
 * Keeps secrets encrypted in PreviewStore and offers them through two stores, one plain and one
 * behind a biometric question. PreviewSecrets does the encryption for both with a single AES-GCM
 * key, made on first use and kept in the same database. The biometric store asks through
 * PreviewPhone before it saves or hands out its secret, and every refusal becomes a
 * BiometricFailure with a code.
 */
import { Injectable, inject } from '@angular/core';
import { BiometricFailure, BiometricKind, BiometricPromptTexts, BiometricSecretStore, biometricErrorCode } from '../biometric-secret-store';
import { SecureStore } from '../secure-store';
import { PreviewPhone } from './preview-phone';
import { PreviewStore } from './preview-store';

/**
 * Lacks the 'secret:' prefix of the encrypted entries, so no secret's name can overwrite the key.
 */
const ENCRYPTION_KEY = 'secretKey';

/**
 * The iv is kept beside the cipher because decryption needs the same one.
 */
interface EncryptedSecret {
  iv: Uint8Array<ArrayBuffer>;
  cipher: ArrayBuffer;
}

/** Texts that lie in the database only encrypted, with a key that no script can read out of the browser. */
@Injectable()
export class PreviewSecrets {
  private readonly store = inject(PreviewStore);
  private key?: Promise<CryptoKey>;

  async get(name: string): Promise<string | undefined> {
    const secret = await this.store.get<EncryptedSecret>(`secret:${name}`);
    if (!secret) {
      return undefined;
    }
    const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: secret.iv }, await this.getKey(), secret.cipher);
    return new TextDecoder().decode(text);
  }

  async set(name: string, text: string): Promise<void> {
    // AES-GCM must not use an iv twice with the same key, so each write draws a new one, also for
    // an unchanged name.
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const cipher = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await this.getKey(), new TextEncoder().encode(text));
    await this.store.set(`secret:${name}`, { iv, cipher } satisfies EncryptedSecret);
  }

  remove(name: string): Promise<void> {
    return this.store.remove(`secret:${name}`);
  }

  private getKey(): Promise<CryptoKey> {
    // Caches the promise and not the key, so calls that overlap share one key. Otherwise two first
    // calls could each make a key, and texts encrypted with the overwritten one would be lost.
    return (this.key ??= this.loadOrMakeKey());
  }

  private async loadOrMakeKey(): Promise<CryptoKey> {
    const stored = await this.store.get<CryptoKey>(ENCRYPTION_KEY);
    if (stored) {
      return stored;
    }
    // The false makes the key non-extractable. IndexedDB can still store the CryptoKey object
    // itself.
    const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
    await this.store.set(ENCRYPTION_KEY, key);
    return key;
  }
}

@Injectable()
export class PreviewSecureStore extends SecureStore {
  private readonly phone = inject(PreviewPhone);
  private readonly secrets = inject(PreviewSecrets);

  async isAvailable(): Promise<boolean> {
    return this.phone.settings.screenLock;
  }
  get(key: string): Promise<string | undefined> {
    // The 'entry.' prefix keeps a key named 'biometric' apart from the biometric secret:
    // 'secret:entry.biometric' against 'secret:biometric'.
    return this.secrets.get(`entry.${key}`);
  }
  set(key: string, secret: string): Promise<void> {
    return this.secrets.set(`entry.${key}`, secret);
  }
  remove(key: string): Promise<void> {
    return this.secrets.remove(`entry.${key}`);
  }
}

const BIOMETRIC_SECRET = 'biometric';

/** Asks in a dialog like the one of a phone, whose buttons stand for what the finger or face does. */
@Injectable()
export class PreviewBiometricSecretStore extends BiometricSecretStore {
  private readonly phone = inject(PreviewPhone);
  private readonly secrets = inject(PreviewSecrets);

  async getAvailableKind(): Promise<BiometricKind> {
    const { biometrics, screenLock } = this.phone.settings;
    // Comes first, so a phone with neither lock nor biometrics reports noScreenLock.
    if (!screenLock) {
      throw new BiometricFailure(biometricErrorCode.noScreenLock);
    }
    if (biometrics === 'none') {
      throw new BiometricFailure(biometricErrorCode.notEnrolled);
    }
    return biometrics;
  }

  async register(secret: string, texts: BiometricPromptTexts): Promise<void> {
    // A refused check throws here, and a secret registered earlier stays as it was.
    await this.check(texts);
    await this.secrets.set(BIOMETRIC_SECRET, secret);
  }

  async load(texts: BiometricPromptTexts): Promise<string> {
    const secret = await this.secrets.get(BIOMETRIC_SECRET);
    // Reported before any dialog, so a prepared answer is not used up.
    if (secret === undefined) {
      throw new BiometricFailure(biometricErrorCode.noSecretFound);
    }
    await this.check(texts);
    return secret;
  }

  private async check({ title, subtitle, description, cancelButtonTitle }: BiometricPromptTexts): Promise<void> {
    const isFace = (await this.getAvailableKind()) === 'face';
    const answer = await this.phone.ask({
      icon: isFace ? 'scan-smiley' : 'fingerprint',
      title,
      subtitle,
      text: description,
      answers: [
        { value: 'ok', label: isFace ? 'Gesicht erkannt' : 'Finger erkannt' },
        { value: 'wrong', label: 'Nicht erkannt' },
        { value: 'cancel', label: cancelButtonTitle },
      ],
    });
    if (answer !== 'ok') {
      const { authenticationFailed, cancelledByUser } = biometricErrorCode;
      throw new BiometricFailure(answer === 'wrong' ? authenticationFailed : cancelledByUser);
    }
  }
}
