import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { IdmAdapterService, gatewayCode, hasGatewayCode, isAnswered } from '../../backend/gateway/idm-adapter.service';
import { IdmSetNewPasswordInputDto } from '../../backend/gateway/idm.model';
import { SetEMailAndUserClearName, SetUnlockCodeRequested } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { SetTanValidUntil } from '../device-registration/tan-request.actions';
import { validFromNow } from '../login/code-validity';
import { LoginState } from '../login/login.state';
import { StepFailureService } from '../../shell/form-pages/step-failure.service';
import { PasswordResetState } from './password-reset.state';
import { SetUnlockCodeLocked } from './unlock-code-request.actions';
import { UnlockCodeRequestState } from './unlock-code-request.state';

const LONGEST_LOGOUT = 5000;
/** What the toasts tell of. */
const NEW_PASSWORD = 'new password';

/** Where the page of the new password leads. */
export type PasswordResetOutcome = 'CONTINUE_TO_NEXT_PAGE' | 'REENTER_UNLOCK_CODE' | 'REQUEST_NEW_UNLOCK_CODE' | 'STAY_ON_PAGE';

/** Replaces a forgotten password with the help of an e-mailed code. Never fails: it tells the user itself what went wrong. */
@Injectable({ providedIn: 'root' })
export class PasswordResetHandlerService {
  static readonly COMPONENT_NAME = 'PasswordResetHandlerService';

  private readonly store = inject(Store);
  private readonly gateway = inject(IdmAdapterService);
  private readonly stepFailure = inject(StepFailureService);
  private readonly toaster = inject(ToasterService);
  private readonly errorMessageMapper = inject(ErrorMessageMapperService);
  private readonly tanValidity = inject(HELTRAVA_CONFIG).tanValidityConfig;
  /** The gateway may have set its password although the answer was lost. */
  private unansweredRequest?: IdmSetNewPasswordInputDto;

  /**
   * True when the user has a code to enter, be it an earlier one. Where it has gone is remembered for those who start the app
   * anew before they enter it. `isAwaited` is asked before that, and before a failure is shown: neither means anything to
   * somebody who has left the page, or who has got a code without it.
   */
  async requestUnlockCode(isAwaited = () => true): Promise<boolean> {
    const benutzername = this.getUsername();
    try {
      await this.gateway.requestNewPassword({
        benutzername,
        erneut_anfordern: this.store.selectSnapshot(UnlockCodeRequestState.unlockCodeLocked) ? 'true' : 'false',
        rolle: 'VN',
        vendorId: this.store.selectSnapshot(AppState.deviceId),
      });
      if (isAwaited()) {
        this.store.dispatch([new SetEMailAndUserClearName(benutzername), new SetUnlockCodeRequested(true, benutzername)]);
      }
      return true;
    } catch (error) {
      if (hasGatewayCode(error, gatewayCode.unlockCodeOnItsWay)) {
        if (isAwaited()) {
          this.store.dispatch(new SetEMailAndUserClearName(benutzername));
        }
        return true;
      }
      if (isAwaited()) {
        await this.stepFailure.show(error);
      }
      return false;
    }
  }

  /** With the code and the password in the forms. The gateway checks the code only now. */
  async setNewPassword(): Promise<PasswordResetOutcome> {
    this.toaster.withdrawToast(NEW_PASSWORD);
    try {
      await this.sendNewPassword(this.createNewPasswordRequest());
      this.unansweredRequest = undefined;
      this.store.dispatch(new SetUnlockCodeLocked(false));
      return 'CONTINUE_TO_NEXT_PAGE';
    } catch (error) {
      return this.handleRefusal(error);
    }
  }

  /** The address of the account whose password is replaced. Empty as long as nobody has named one. */
  getAccount(): string {
    if (this.store.selectSnapshot(AppState.userRegistered)) {
      return this.getUsername();
    }
    const eMail =
      this.store.selectSnapshot(AppState.unlockCodeEMail) ||
      this.store.selectSnapshot(PasswordResetState.resetPasswordNewDeviceDataFormModel)?.eMail ||
      this.store.selectSnapshot(AppState.eMail);
    return eMail.trim();
  }

  /**
   * A code can be used once, also by a request whose answer was lost, and browsers repeat such a request by themselves. So
   * that it is void does not tell whether the password is set. A login does.
   */
  private async sendNewPassword(request: IdmSetNewPasswordInputDto): Promise<void> {
    const { benutzername, passwort } = this.unansweredRequest ?? {};
    const isRepeated = benutzername === request.benutzername && passwort === request.passwort;
    if (isRepeated && (await this.isPasswordSet(request))) {
      return;
    }
    this.unansweredRequest = request;
    try {
      await this.gateway.setNewPassword(request);
    } catch (error) {
      if (hasGatewayCode(error, gatewayCode.wrongUnlockCodeTooOften) && (await this.isPasswordSet(request))) {
        return;
      }
      this.unansweredRequest = isAnswered(error) ? undefined : request;
      throw error;
    }
  }

  /** Signs nobody in. A new phone is sent the code instead for which the next page asks. */
  private async isPasswordSet({ benutzername, passwort }: IdmSetNewPasswordInputDto): Promise<boolean> {
    const login = { benutzername, passwort, vendorId: this.store.selectSnapshot(AppState.deviceId) };
    try {
      if (!this.store.selectSnapshot(AppState.userRegistered)) {
        await this.gateway.registerNewDevice(login);
        this.store.dispatch(new SetTanValidUntil(validFromNow(this.tanValidity.minutes), DataOwnerService.ownerOf(benutzername)));
        return true;
      }
      const { errorcode } = await this.gateway.loginUser(login);
      await this.gateway.logoutUser(LONGEST_LOGOUT);
      return !errorcode;
    } catch (error) {
      if (!isAnswered(error)) {
        throw error;
      }
      return hasGatewayCode(error, gatewayCode.termsNotAccepted);
    }
  }

  private async handleRefusal(refusal: unknown): Promise<PasswordResetOutcome> {
    const isCode = (code: string) => hasGatewayCode(refusal, code);
    if (isCode(gatewayCode.wrongUnlockCodeTooOften)) {
      this.store.dispatch(new SetUnlockCodeLocked(true));
      this.showToast(refusal);
      return 'REQUEST_NEW_UNLOCK_CODE';
    }
    if (isCode(gatewayCode.wrongUnlockCode) || isCode(gatewayCode.wrongUnlockCodeWithOneTryLeft)) {
      this.showToast(refusal);
      return 'REENTER_UNLOCK_CODE';
    }
    if (isAnswered(refusal)) {
      await this.stepFailure.show(refusal);
    } else {
      this.showToast(refusal);
    }
    return 'STAY_ON_PAGE';
  }

  /** Only a registered phone may name itself. */
  private createNewPasswordRequest(): IdmSetNewPasswordInputDto {
    const { unlockCode } = this.store.selectSnapshot(PasswordResetState.unlockCodeDataFormModel);
    const { newPassword } = this.store.selectSnapshot(PasswordResetState.newPasswordDataFormModel);
    const secrets = { entsperrcode: unlockCode.trim(), passwort: newPassword.trim() };
    const login = { ...secrets, benutzername: this.getAccount() };
    return this.store.selectSnapshot(AppState.userRegistered)
      ? { ...login, vendorId: this.store.selectSnapshot(AppState.deviceId) }
      : login;
  }

  /** Who has come without naming an account means that of the login page. */
  private getUsername(): string {
    return (
      this.store.selectSnapshot(PasswordResetState.usernameDataFormModel).username.trim() ||
      this.store.selectSnapshot(LoginState.loginAccountDataFormModel).eMail ||
      this.store.selectSnapshot(AppState.eMail)
    );
  }

  private showToast(failure: unknown): void {
    this.store.dispatch(new ShowMessageAsToast(this.errorMessageMapper.getErrorMessageFor(failure), 'Error', undefined, NEW_PASSWORD));
  }
}
