import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { IdmAdapterService, gatewayCode, hasGatewayCode } from '../../backend/gateway/idm-adapter.service';
import { IdmSetNewPasswordInputDto } from '../../backend/gateway/idm.model';
import { SetUnlockCodeRequested } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { LoginState } from '../login/login.state';
import { StepFailureService } from '../../shell/form-pages/step-failure.service';
import { PasswordResetState } from './password-reset.state';
import { SetUnlockCodeLocked } from './unlock-code-request.actions';
import { UnlockCodeRequestState } from './unlock-code-request.state';

/** Where the page of the new password leads. */
export type PasswordResetOutcome = 'CONTINUE_TO_NEXT_PAGE' | 'REENTER_UNLOCK_CODE' | 'REQUEST_NEW_UNLOCK_CODE' | 'STAY_ON_PAGE';

/** Replaces a forgotten password with the help of an e-mailed code. Never fails: it tells the user itself what went wrong. */
@Injectable({ providedIn: 'root' })
export class PasswordResetHandlerService {
  static readonly COMPONENT_NAME = 'PasswordResetHandlerService';

  private readonly store = inject(Store);
  private readonly gateway = inject(IdmAdapterService);
  private readonly stepFailure = inject(StepFailureService);
  private readonly errorMessageMapper = inject(ErrorMessageMapperService);

  /**
   * True when the user has a code to enter, be it an earlier one. `isAwaited` is asked before a failure is shown: it means
   * nothing to somebody who has left the page, or who has got a code without it.
   */
  async requestUnlockCode(isAwaited = () => true): Promise<boolean> {
    try {
      await this.gateway.requestNewPassword({
        benutzername: this.getUsername(),
        erneut_anfordern: this.store.selectSnapshot(UnlockCodeRequestState.unlockCodeLocked) ? 'true' : 'false',
        rolle: 'VN',
        vendorId: this.store.selectSnapshot(AppState.deviceId),
      });
      this.store.dispatch(new SetUnlockCodeRequested(true));
      return true;
    } catch (error) {
      if (hasGatewayCode(error, gatewayCode.unlockCodeOnItsWay)) {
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
    try {
      await this.gateway.setNewPassword(this.createNewPasswordRequest());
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
      this.store.selectSnapshot(PasswordResetState.resetPasswordNewDeviceDataFormModel)?.eMail || this.store.selectSnapshot(AppState.eMail);
    return eMail.trim();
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
    if (refusal instanceof HttpErrorResponse && refusal.error?.ErrorCode) {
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
    this.store.dispatch(new ShowMessageAsToast(this.errorMessageMapper.getErrorMessageFor(failure), 'Error'));
  }
}
