import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { IdmAdapterService, gatewayCode, hasGatewayCode, isAnswered } from '../../backend/gateway/idm-adapter.service';
import { IdmNewDeviceTanInputDto, IdmRegisterNewDeviceInputDto, LoginDto } from '../../backend/gateway/idm.model';
import { SetEMailAndUserClearName, SetUserRegistered } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { SetPassword } from '../../core/user-state/user.actions';
import { textOfNewCode } from '../login/code-hint';
import { minutesLeft, validFromNow } from '../login/code-validity';
import { DeviceRegistrationState } from './device-registration.state';
import { ResetTanRequestState, SetTanValidUntil } from './tan-request.actions';
import { TanRequestState } from './tan-request.state';

/** Wrong, wrong with one try left before the account is locked, and locked. */
const REFUSALS_OF_ACCOUNT_DATA = ['302', '304', '305'];

export function isRefusalOfAccountData(failure: unknown): boolean {
  return REFUSALS_OF_ACCOUNT_DATA.some(code => hasGatewayCode(failure, code));
}

/**
 * Brings an account to a new device: the gateway e-mails a code, and whoever enters it may sign in here from then on.
 * Failures reach the pages as they are.
 */
@Injectable({ providedIn: 'root' })
export class DeviceRegistrationHandlerService {
  static readonly COMPONENT_NAME = 'DeviceRegistrationHandlerService';

  private readonly store = inject(Store);
  private readonly gateway = inject(IdmAdapterService);
  private readonly accountHandler = inject(AccountHandlerService);
  private readonly tanValidity = inject(HELTRAVA_CONFIG).tanValidityConfig;

  checkAccountExists(): Promise<boolean> {
    return this.gateway.checkUsernameExists(this.createLoginDto().benutzername);
  }

  /** Of the code that was sent last; 0 when none is valid. */
  getPeriodOfValidityOfTan(): number {
    return minutesLeft(this.store.selectSnapshot(TanRequestState.tanValidUntil), this.tanValidity.minutes);
  }

  /** A valid code is used again, but not by another person than the one who has got it. */
  isTanPending(): boolean {
    return this.getPeriodOfValidityOfTan() > 0 && this.store.selectSnapshot(TanRequestState.eMail) === this.owner();
  }

  /** Has a code sent and remembers until when it counts. */
  async requestTan(resend = false): Promise<void> {
    const owner = this.owner();
    this.store.dispatch(new ResetTanRequestState());
    if (await this.registerNewDevice(resend)) {
      this.store.dispatch(new SetTanValidUntil(validFromNow(this.tanValidity.minutes), owner));
    }
  }

  /** With `resend`, a toast tells where the new code has gone. */
  async registerNewDevice(resend = false): Promise<boolean> {
    const text = textOfNewCode(this.accountData().eMail);
    const isSent = await this.gateway.registerNewDevice(this.createIdmRegisterNewDeviceInputDto());
    if (isSent && resend) {
      this.store.dispatch(new ShowMessageAsToast(text, 'Success', 5000));
    }
    return isSent;
  }

  /**
   * A code can be used once, also by a request whose answer was lost, and browsers repeat such a request by themselves. So
   * that it is void does not tell whether the device is registered. A login does.
   */
  async provideTan(): Promise<boolean> {
    try {
      await this.gateway.provideTan(this.createIdmNewDeviceTanInputDto());
    } catch (refusal) {
      const isDoubtful = !isAnswered(refusal) || hasGatewayCode(refusal, gatewayCode.wrongCodeTooOften);
      if (!isDoubtful || !(await this.isRegistered())) {
        throw refusal;
      }
    }
    this.store.dispatch([new SetUserRegistered(), new ResetTanRequestState()]);
    return true;
  }

  /** The session that this opens ends with the first login, which follows. */
  private async isRegistered(): Promise<boolean> {
    try {
      const { errorcode } = await this.gateway.loginUser(this.createLoginDto());
      return !errorcode;
    } catch (failure) {
      if (!isAnswered(failure)) {
        throw failure;
      }
      return false;
    }
  }

  /** The first login on this device. */
  async loginUser(): Promise<void> {
    const login = this.createLoginDto();
    await firstValueFrom(this.store.dispatch([new SetEMailAndUserClearName(login.benutzername), new SetPassword(login.passwort)]));
    await this.accountHandler.loginUser(login);
  }

  createLoginDto(): LoginDto {
    return this.createIdmRegisterNewDeviceInputDto();
  }

  createIdmRegisterNewDeviceInputDto(): IdmRegisterNewDeviceInputDto {
    const { eMail, password } = this.accountData();
    return { benutzername: eMail.trim(), passwort: password.trim(), vendorId: this.store.selectSnapshot(AppState.deviceId).trim() };
  }

  createIdmNewDeviceTanInputDto(): IdmNewDeviceTanInputDto {
    const { tan } = this.store.selectSnapshot(DeviceRegistrationState.tanDataFormModel);
    return { ...this.createIdmRegisterNewDeviceInputDto(), tan: tan.trim() };
  }

  private owner(): string {
    return DataOwnerService.ownerOf(this.accountData().eMail);
  }

  private accountData() {
    return this.store.selectSnapshot(DeviceRegistrationState.accountUserDataFormModel);
  }
}
