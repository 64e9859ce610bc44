import { Directive, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { AppSystemCheckAdapterService } from '../../../backend/app-support/app-system-check-adapter.service';
import { isIncomplete } from '../../../core/forms/is-incomplete';
import { REGISTER_USER_ROUTE_URL, TAN_REDEEM_ROUTE_URL } from '../../../core/navigation/route-paths';
import { BiometricHandlerService } from '../../../core/secrets/biometric-handler.service';
import { BackendIsNotAvailableError } from '../../../core/session-state/session.actions';
import { SessionState } from '../../../core/session-state/session.state';
import { DeviceRegistrationPage } from '../device-registration.page';

const BACKEND_IS_DOWN = 2;

/** Asks for the account that is to come to this device, and has its code sent. */
@Directive()
export abstract class AccountUserDataForm extends DeviceRegistrationPage {
  private readonly biometrics = inject(BiometricHandlerService);
  private readonly systemCheck = inject(AppSystemCheckAdapterService);
  protected readonly isBrowser = this.store.selectSignal(SessionState.isBrowser);

  protected readonly accountUserDataForm = new FormGroup({
    eMail: new FormControl('', { nonNullable: true, validators: Validators.required }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly isIncomplete = isIncomplete(this.accountUserDataForm);

  protected async startDeviceRegistration(): Promise<void> {
    if (!this.isComplete(this.accountUserDataForm)) {
      return;
    }
    await this.runAction('RegisterUser', () =>
      this.sendEntries({
        send: signal => this.requestTan(signal),
        take: (hasAccount, signal) => (hasAccount ? this.navigateToTanRedeem() : this.leadToRegistration(signal)),
      }),
    );
  }

  protected async startUserRegistration(): Promise<void> {
    await this.runAction('RegisterDevice', () =>
      this.sendEntries({
        send: () => this.checkSystem(),
        take: () => this.routingHandler.navigate([REGISTER_USER_ROUTE_URL], { replaceUrl: true }),
      }),
    );
  }

  /** The guard of the registration leads elsewhere when the backend cannot open accounts at the moment. */
  private async checkSystem(): Promise<void> {
    const { code } = await this.systemCheck.performSystemCheck();
    this.store.dispatch(new BackendIsNotAvailableError(code === 'UP' ? undefined : BACKEND_IS_DOWN));
  }

  /** False when there is no such account. Whoever has left the page meanwhile gets no code. */
  private async requestTan(signal: AbortSignal): Promise<boolean> {
    const hasAccount = await this.deviceRegistration.checkAccountExists();
    if (hasAccount && !signal.aborted) {
      // The page of the code stores a password for the finger, which stays when the code is never entered.
      await this.biometrics.switchOffBiometric();
      if (!this.deviceRegistration.isTanPending()) {
        await this.deviceRegistration.requestTan();
      }
    }
    return hasAccount;
  }

  /** An account can be opened in the app alone. */
  private async leadToRegistration(signal: AbortSignal): Promise<void> {
    if (this.isBrowser()) {
      await this.showFailure('716a');
      return;
    }
    await this.showFailure('716');
    await this.checkSystem();
    if (!signal.aborted) {
      await this.leaveWithHint(REGISTER_USER_ROUTE_URL, '716a');
    }
  }

  private async navigateToTanRedeem(): Promise<void> {
    await this.routingHandler.navigate([TAN_REDEEM_ROUTE_URL], { replaceUrl: true });
  }
}
