import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { BiometricFailure, BiometricSecretStore, biometricErrorCode } from '../../device/biometric-secret-store';
import { sleep } from '../common/helpers';
import { ErrorMessageMapperService } from '../errors/error-message-mapper.service';
import { AddLogStatement } from '../logs/logs.actions';
import { DeviceInfoWrapperService } from '../platform/device-info-wrapper.service';

/** What the device offers: "BIOMETRIC" is a kind without a name, "NONE" also stands for every browser. */
export type BiometricFeature = 'FACE' | 'FINGER' | 'BIOMETRIC' | 'NONE';

const FEATURES = { face: 'FACE', finger: 'FINGER', biometric: 'BIOMETRIC' } as const;
/** Start-up has enough to do; what it could not find out is recorded when it is over. */
const DELAY_OF_LOG_STATEMENT = 2000;

/** Signing in by finger or face. */
@Injectable({ providedIn: 'root' })
export class BiometricHandlerService {
  static readonly COMPONENT_NAME = 'BiometricHandlerService';

  private readonly store = inject(Store);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  private readonly secretStore = inject(BiometricSecretStore);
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
      if (!(error instanceof BiometricFailure && error.code === biometricErrorCode.notEnrolled)) {
        this.recordLater(`determineBiometrics: ${this.errorMessageMapper.getErrorMessageFor(error)}`);
      }
    }
  }

  private async recordLater(text: string): Promise<void> {
    await sleep(DELAY_OF_LOG_STATEMENT);
    this.store.dispatch(new AddLogStatement('EXCEPTION', text));
  }
}
