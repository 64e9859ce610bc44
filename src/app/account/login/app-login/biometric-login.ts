import { Injectable, computed, inject, signal } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppState } from '../../../core/app-state/app.state';
import { ErrorMessageMapperService } from '../../../core/errors/error-message-mapper.service';
import { AddLogStatement } from '../../../core/logs/logs.actions';
import { ShowMessageAsToast } from '../../../core/messages/message.actions';
import { ToasterService } from '../../../core/messages/toaster.service';
import { BiometricFeature, BiometricHandlerService } from '../../../core/secrets/biometric-handler.service';
import { TEXTS } from '../../../core/texts/text-table';
import { UserState } from '../../../core/user-state/user.state';

/** What one login page knows of finger and face: whether they are offered, and whether their password is still right. */
@Injectable()
export class BiometricLogin {
  private readonly store = inject(Store);
  private readonly toaster = inject(ToasterService);
  private readonly errorMessageMapper = inject(ErrorMessageMapperService);
  private readonly handler = inject(BiometricHandlerService);

  private readonly isPreset = this.store.selectSignal(AppState.isBiometricLoginPreset);
  private readonly isPasswordStored = signal(false);

  readonly biometricFeature = signal<BiometricFeature>('NONE');
  /** Ends by itself when the device turns out to have lost its secret. */
  readonly biometricsSwitchedOn = computed(() => this.isPasswordStored() && this.isPreset());
  /** The stored password is outdated: the next one that is typed and accepted takes its place. */
  readonly reactivateBiometrics = signal(false);

  async initBiometricHandling(): Promise<void> {
    await this.handler.determineBiometric();
    this.biometricFeature.set(this.handler.getBiometricFeature());
    if (!this.isPreset() || this.biometricFeature() === 'NONE') {
      return;
    }
    if ((await this.handler.hasPassword()) || (await this.handler.hasOldPassword())) {
      this.isPasswordStored.set(true);
    } else {
      await this.handler.switchOffBiometric();
    }
  }

  /** Asks for the biometric check. Nothing is answered when it fails. */
  getPassword(): Promise<string | undefined> {
    return this.handler.getPasswordWithBiometricLogin(this.handler.getLabelsForBiometricDialog());
  }

  showPasswordChangedMessage(): void {
    this.reactivateBiometrics.set(true);
    const { biometricLoginErrorTitle, biometricLoginErrorHint } = TEXTS.login;
    this.toaster.presentToastWithCloseButton(biometricLoginErrorTitle, biometricLoginErrorHint, 'LoginPage.PasswordChanged');
  }

  /** After a login with a typed password. Never fails: the user is signed in, with or without it. */
  async updateBiometricLogin(): Promise<void> {
    // When somebody else has signed in, the biometric login of the former person is switched off by now.
    if (!this.reactivateBiometrics() || !this.isPreset()) {
      return;
    }
    this.reactivateBiometrics.set(false);
    try {
      const password = this.store.selectSnapshot(UserState.password);
      if (await this.handler.replacePassword(password, this.handler.getLabelsForBiometricDialog())) {
        this.store.dispatch(new ShowMessageAsToast(TEXTS.login.usernamePasswordChanged, 'Success'));
      }
    } catch (error) {
      const text = this.errorMessageMapper.getErrorMessageFor(error);
      this.store.dispatch(new AddLogStatement('EXCEPTION', `updateBiometricLogin${text}`));
    }
  }
}
