import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { SetBiometricLoginPresetForTanRedeem } from '../../account/device-registration/device-registration.actions';
import { SetBiometricLoginPresetForAccountData } from '../../account/registration/user-registration.actions';
import { BiometricFailure, BiometricPromptTexts, BiometricSecretStore, biometricErrorCode } from '../../device/biometric-secret-store';
import { SetBiometricLoginPresetForSetup } from '../../menu/settings/setup.actions';
import { SetBiometricLoginPreset } from '../app-state/app.actions';
import { ErrorMessageMapperService } from '../errors/error-message-mapper.service';
import { Logger } from '../logging/logger';
import { AddLogStatement } from '../logs/logs.actions';
import { ShowMessageAsPageValidation, ShowMessageAsToast } from '../messages/message.actions';
import { DeviceInfoWrapperService } from '../platform/device-info-wrapper.service';
import { TEXTS } from '../texts/text-table';
import { reactionTo } from './biometric-errors';
import { createPasswordKey, decryptPassword, encryptPassword } from './encrypted-password';
import { recordLater } from './record-later';
import { SecureStorageHandlerService } from './secure-storage-handler.service';

/** What the device offers: "BIOMETRIC" is a kind without a name, "NONE" also stands for every browser. */
export type BiometricFeature = 'FACE' | 'FINGER' | 'BIOMETRIC' | 'NONE';

/** The texts of the device's prompt, and of the switch with which the user turns biometric login on. */
export interface BiometricDialogLabels extends BiometricPromptTexts {
  presetBiometriclabel?: string;
}

const FEATURES = { face: 'FACE', finger: 'FINGER', biometric: 'BIOMETRIC' } as const;

/**
 * Signing in by finger or face. The password lies encrypted in the secure store; its key is with the device, which
 * gives it out only after a biometric check.
 */
@Injectable({ providedIn: 'root' })
export class BiometricHandlerService {
  static readonly COMPONENT_NAME = 'BiometricHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  private readonly secretStore = inject(BiometricSecretStore);
  private readonly storage = inject(SecureStorageHandlerService);
  private readonly errorMessageMapper = inject(ErrorMessageMapperService);
  private feature: BiometricFeature = 'NONE';

  /** Never fails. */
  async initialize(): Promise<void> {
    if (await this.deviceInfo.isBrowser()) {
      this.feature = 'NONE';
    } else {
      await this.determineBiometric();
    }
  }

  retryInitialization(): Promise<void> {
    return this.initialize();
  }

  getBiometricFeature(): BiometricFeature {
    return this.feature;
  }

  /** Never fails. The user may have taught the device a finger or face since the last time. */
  async determineBiometric(): Promise<void> {
    try {
      this.feature = FEATURES[await this.secretStore.getAvailableKind()];
    } catch (error) {
      this.feature = 'NONE';
      if (codeOf(error) !== biometricErrorCode.notEnrolled) {
        void recordLater(this.store, `determineBiometrics: ${this.errorMessageMapper.getErrorMessageFor(error)}`);
      }
    }
  }

  /** For logging in, or for switching biometric login on. */
  getLabelsForBiometricDialog(forLogin = true): BiometricDialogLabels {
    const texts = TEXTS.biometric;
    switch (this.feature) {
      case 'FACE':
        return forLogin ? texts.loginFace : texts.authenticateFace;
      case 'FINGER':
        return forLogin ? texts.loginFinger : texts.authenticateFinger;
      default:
        return forLogin ? texts.loginBiometric : texts.authenticateBiometric;
    }
  }

  /** Asks for the biometric check and keeps the password, as every login sends it, for the next one. Says whether it is stored. */
  async setPassword(password: string, labels: BiometricDialogLabels): Promise<boolean> {
    const key = createPasswordKey();
    try {
      await this.secretStore.register(key, labels);
    } catch (error) {
      this.handleBiometricErrorCode(codeOf(error), true);
      return false;
    }
    const isStored = await this.storeRecord(await encryptPassword(password.trim(), key));
    if (isStored) {
      await this.deleteOldPassword(); // which a login would take first
    } else {
      this.handleBiometricErrorCode(undefined, true);
    }
    return isStored;
  }

  /**
   * For a changed password. Without the biometric check the former one would stay, and lock the account after some
   * logins: rather no biometric login at all. Says whether the new one is stored.
   */
  async replacePassword(password: string, labels: BiometricDialogLabels): Promise<boolean> {
    const isStored = await this.setPassword(password, labels);
    if (!isStored) {
      await this.switchOffBiometric();
    }
    return isStored;
  }

  /** Asks for the biometric check. Nothing is answered when it fails; the user has then been told what there is to tell. */
  async getPasswordWithBiometricLogin(labels: BiometricDialogLabels, errorsAsToast = false): Promise<string | undefined> {
    try {
      if (await this.hasOldPassword()) {
        return await this.migrateOldPassword(labels);
      }
      const key = await this.secretStore.load(labels);
      const record = await this.storage.getEncryptedPasswordFromSecureStorage();
      return await decryptPassword(record ?? '', key);
    } catch (error) {
      this.handleBiometricErrorCode(codeOf(error), errorsAsToast);
      return undefined;
    }
  }

  hasPassword(): Promise<boolean> {
    return this.storage.hasPassword();
  }

  hasOldPassword(): Promise<boolean> {
    return this.storage.hasOldPassword();
  }

  getOldPassword(): Promise<string | undefined> {
    return this.storage.getOldPasswordFromSecureStorage();
  }

  async deleteOldPassword(): Promise<void> {
    await this.storage.deleteOldPassword();
  }

  /** Older versions kept the password as it is. It stays until it is stored encrypted. */
  async migrateOldPassword(labels: BiometricDialogLabels): Promise<string | undefined> {
    const password = await this.getOldPassword();
    return password && (await this.setPassword(password, labels)) ? password : undefined;
  }

  /** The device keeps its key until the next one replaces it; without the password it opens nothing. */
  async switchOffBiometric(): Promise<void> {
    this.store.dispatch([
      new SetBiometricLoginPreset(false),
      new SetBiometricLoginPresetForSetup(false),
      new SetBiometricLoginPresetForTanRedeem(false),
      new SetBiometricLoginPresetForAccountData(false),
    ]);
    await this.deleteStoredPasswords();
  }

  handleBiometricErrorCode(code: number | undefined, asToast: boolean): void {
    const { code: knownCode, meaning, silent, endsBiometricLogin } = reactionTo(code);
    this.logger.log(BiometricHandlerService.COMPONENT_NAME, 'handleBiometricErrorCode', code, meaning);
    if (endsBiometricLogin) {
      this.store.dispatch(new SetBiometricLoginPreset(false));
      void this.deleteStoredPasswords();
    }
    if (silent) {
      const text = this.errorMessageMapper.getErrorMessageFor(knownCode);
      this.store.dispatch(new AddLogStatement('ADDITIONAL_INFO', `handleBiometricErrorCode(silently): ${text}`));
    } else if (asToast) {
      this.store.dispatch(new ShowMessageAsToast(this.errorMessageMapper.getErrorMessageFor(knownCode), 'Error'));
    } else {
      this.store.dispatch(new ShowMessageAsPageValidation(knownCode, true));
    }
  }

  /** A store that does not take the record may do so when it is emptied and opened anew. */
  private async storeRecord(record: string): Promise<boolean> {
    if (await this.storage.setEncryptedPassword(record)) {
      return true;
    }
    await this.storage.clearSecureStorage();
    await this.storage.initialize();
    return this.storage.setEncryptedPassword(record);
  }

  private async deleteStoredPasswords(): Promise<void> {
    await this.storage.deletePassword();
    await this.storage.deleteOldPassword();
  }
}

/** Other failures, such as a damaged record, have no code that the user's texts know. */
function codeOf(error: unknown): number | undefined {
  return error instanceof BiometricFailure ? error.code : undefined;
}
