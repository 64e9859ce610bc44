import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { IdmAdapterService, hasGatewayCode } from '../../backend/gateway/idm-adapter.service';
import { IdmNewDeviceTanInputDto, IdmRegisterNewDeviceInputDto, LoginDto } from '../../backend/gateway/idm.model';
import { SetEMailAndUserClearName, SetUserRegistered } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { escapeMarkup } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';
import { SetPassword } from '../../core/user-state/user.actions';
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
    const { defaultNoEmail, tanWasResent1, tanWasResent2 } = TEXTS.tanRedeem;
    const address = escapeMarkup(this.accountData().eMail || defaultNoEmail);
    const isSent = await this.gateway.registerNewDevice(this.createIdmRegisterNewDeviceInputDto());
    if (isSent && resend) {
      this.store.dispatch(new ShowMessageAsToast(tanWasResent1 + address + tanWasResent2, 'Success', 5000));
    }
    return isSent;
  }

  async provideTan(): Promise<boolean> {
    const isAccepted = await this.gateway.provideTan(this.createIdmNewDeviceTanInputDto());
    this.store.dispatch([new SetUserRegistered(), new ResetTanRequestState()]);
    return isAccepted;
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
