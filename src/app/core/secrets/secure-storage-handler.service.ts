import { Injectable, inject } from '@angular/core';
import { Actions, Store, ofActionDispatched } from '@ngxs/store';
import { SecureStore } from '../../device/secure-store';
import { ForgetNameOfStranger } from '../app-state/app.actions';
import { DataOwnerService } from '../data-owner/data-owner.service';
import { describeError } from '../errors/describe-error';
import { Logger } from '../logging/logger';
import { AddLogStatement } from '../logs/logs.actions';
import { DeviceInfoWrapperService } from '../platform/device-info-wrapper.service';
import { SessionState } from '../session-state/session.state';
import { WriteQueue } from '../storage/write-queue';
import { recordLater } from './record-later';

/**
 * The sign-in's three entries in the device's secure store: the encrypted password of the biometric login, the
 * password that older versions left there, and the display name. Others keep entries of their own in that store.
 */
@Injectable({ providedIn: 'root' })
export class SecureStorageHandlerService {
  static readonly COMPONENT_NAME = 'SecureStorageHandlerService';
  static readonly ENCRYPTED_PASSWORD_KEY = 'encrypted_password';
  static readonly OLD_PASSWORD_KEY = 'password';
  static readonly USER_NAME_KEY = 'username';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly secureStore = inject(SecureStore);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  /**
   * Opening included, everything runs in the order in which it was asked for. So what is removed for a former person
   * cannot take away what the next one stores at once.
   */
  private readonly operations = new WriteQueue();
  private isInitialized = false;
  private isOpen = false;

  constructor() {
    inject(DataOwnerService).personChanged$.subscribe(() => this.clearSecureStorage());
    // Beside it lies the password that the one who signs in now may have stored for the finger just before.
    inject(Actions)
      .pipe(ofActionDispatched(ForgetNameOfStranger))
      .subscribe(() => this.deleteValue(SecureStorageHandlerService.USER_NAME_KEY));
  }

  /** Never fails. A browser has no such store, and misses nothing by it. */
  initialize(): Promise<void> {
    return this.operations.add(async () => {
      if (!(await this.deviceInfo.isBrowser())) {
        await this.createOrOpenSecureStorageObject();
      }
    });
  }

  async retryInitialization(): Promise<void> {
    if (!this.isOpen) {
      await this.initialize();
    }
  }

  /** A device without screen lock refuses the store. As long as it has not answered, it gets the benefit of the doubt. */
  checkDeviceSecured(): boolean {
    return this.store.selectSnapshot(SessionState.isIgnoreUnsecuredDevice) || !this.isInitialized || this.isOpen;
  }

  getEncryptedPasswordFromSecureStorage(): Promise<string | undefined> {
    return this.getValueFromKeyChain(SecureStorageHandlerService.ENCRYPTED_PASSWORD_KEY);
  }
  getOldPasswordFromSecureStorage(): Promise<string | undefined> {
    return this.getValueFromKeyChain(SecureStorageHandlerService.OLD_PASSWORD_KEY);
  }
  getUserNameFromKeyChain(): Promise<string | undefined> {
    return this.getValueFromKeyChain(SecureStorageHandlerService.USER_NAME_KEY);
  }

  setEncryptedPassword(record: string): Promise<boolean> {
    return this.setValue(SecureStorageHandlerService.ENCRYPTED_PASSWORD_KEY, record);
  }
  setUserName(name: string): Promise<boolean> {
    return this.setValue(SecureStorageHandlerService.USER_NAME_KEY, name);
  }

  deletePassword(): Promise<boolean> {
    return this.deleteValue(SecureStorageHandlerService.ENCRYPTED_PASSWORD_KEY);
  }
  deleteOldPassword(): Promise<boolean> {
    return this.deleteValue(SecureStorageHandlerService.OLD_PASSWORD_KEY);
  }

  hasPassword(): Promise<boolean> {
    return this.hasValue(SecureStorageHandlerService.ENCRYPTED_PASSWORD_KEY);
  }
  hasOldPassword(): Promise<boolean> {
    return this.hasValue(SecureStorageHandlerService.OLD_PASSWORD_KEY);
  }
  hasUserName(): Promise<boolean> {
    return this.hasValue(SecureStorageHandlerService.USER_NAME_KEY);
  }

  /** Removes the three entries of the sign-in. */
  async clearSecureStorage(): Promise<void> {
    const { ENCRYPTED_PASSWORD_KEY, OLD_PASSWORD_KEY, USER_NAME_KEY } = SecureStorageHandlerService;
    await Promise.all([ENCRYPTED_PASSWORD_KEY, OLD_PASSWORD_KEY, USER_NAME_KEY].map(key => this.deleteValue(key)));
  }

  /** Fails when the entry cannot be read; one that does not exist is nothing. */
  async getValueFromKeyChain(key: string): Promise<string | undefined> {
    try {
      return await this.operations.add(async () => (this.isOpen ? this.secureStore.get(key) : undefined));
    } catch (error) {
      this.log('Error while reading', key, error);
      throw error;
    }
  }

  async hasValue(key: string): Promise<boolean> {
    try {
      return !!(await this.getValueFromKeyChain(key));
    } catch {
      return false;
    }
  }

  /** Never fails; says whether the value is stored. */
  async setValue(key: string, value: string): Promise<boolean> {
    try {
      return await this.operations.add(async () => {
        if (this.isOpen) {
          await this.secureStore.set(key, value);
        }
        return this.isOpen;
      });
    } catch (error) {
      this.log('Error while writing', key, error);
      return false;
    }
  }

  /** Never fails; says whether something was removed. */
  async deleteValue(key: string): Promise<boolean> {
    try {
      return await this.operations.add(async () => {
        const exists = this.isOpen && (await this.mayExist(key));
        if (exists) {
          await this.secureStore.remove(key);
        }
        return exists;
      });
    } catch (error) {
      this.store.dispatch(new AddLogStatement('EXCEPTION', `while deleteValue from keychain${describeError(error)}`));
      return false;
    }
  }

  /** An entry that cannot be read has to go all the same. */
  private async mayExist(key: string): Promise<boolean> {
    try {
      return (await this.secureStore.get(key)) !== undefined;
    } catch {
      return true;
    }
  }

  private async createOrOpenSecureStorageObject(): Promise<void> {
    try {
      this.isOpen = await this.secureStore.isAvailable();
      if (!this.isOpen) {
        throw new Error('The device refuses its secure store');
      }
    } catch (error) {
      void recordLater(this.store, `while creating secure storage object${describeError(error)}`);
    }
    this.isInitialized = true;
  }

  private log(...values: unknown[]): void {
    this.logger.log(SecureStorageHandlerService.COMPONENT_NAME, ...values);
  }
}
