import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { IdmAdapterService } from '../../backend/gateway/idm-adapter.service';
import { IdmNewDeviceTanInputDto, IdmRegisterNewDeviceInputDto, LoginDto } from '../../backend/gateway/idm.model';
import { SetEMailAndUserClearName, SetUserRegistered } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { levelConfig } from '../../core/config/level-config';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { escapeMarkup } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';
import { SetPassword } from '../../core/user-state/user.actions';
import { DeviceRegistrationState } from './device-registration.state';
import { ResetTanRequestState, SetTanValidUntil } from './tan-request.actions';
import { TanRequestState } from './tan-request.state';

const MINUTE = 60_000;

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

  // How long an e-mailed code counts, in milliseconds since 1970. The web mailbox asks for codes of the same kind.

  static generateTanExpiryDateInMillisecondsFromNow(): number {
    return Date.now() + levelConfig.tanValidityConfig.minutes * MINUTE;
  }

  static isTanExpiryDateReached(validUntil: number): boolean {
    return Date.now() > validUntil;
  }

  /** The minutes to show as left: the running one counts. 0 means that the code has expired. */
  getPeriodOfValidityOfTan(validUntil: number | undefined): number {
    const timeLeft = (validUntil ?? 0) - Date.now();
    return timeLeft > 0 ? Math.floor(timeLeft / MINUTE) + 1 : 0;
  }

  checkAccountExists(): Promise<boolean> {
    return this.gateway.checkUsernameExists(this.createLoginDto().benutzername);
  }

  /** A code that still counts is asked for again only by somebody else. */
  isTanPending(): boolean {
    const validUntil = this.store.selectSnapshot(TanRequestState.tanValidUntil);
    const isOwn = this.store.selectSnapshot(TanRequestState.eMail) === DataOwnerService.ownerOf(this.accountData().eMail);
    return isOwn && !!validUntil && !DeviceRegistrationHandlerService.isTanExpiryDateReached(validUntil);
  }

  /** Has a code sent and remembers until when it counts. */
  async requestTan(resend = false): Promise<void> {
    this.store.dispatch(new ResetTanRequestState());
    if (await this.registerNewDevice(resend)) {
      const validUntil = DeviceRegistrationHandlerService.generateTanExpiryDateInMillisecondsFromNow();
      this.store.dispatch(new SetTanValidUntil(validUntil, DataOwnerService.ownerOf(this.accountData().eMail)));
    }
  }

  /** With `resend`, a toast tells where the new code has gone. */
  async registerNewDevice(resend = false): Promise<boolean> {
    const isSent = await this.gateway.registerNewDevice(this.createIdmRegisterNewDeviceInputDto());
    if (isSent && resend) {
      const { defaultNoEmail, tanWasResent1, tanWasResent2 } = TEXTS.tanRedeem;
      const address = escapeMarkup(this.accountData().eMail || defaultNoEmail);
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

  private accountData() {
    return this.store.selectSnapshot(DeviceRegistrationState.accountUserDataFormModel);
  }
}
