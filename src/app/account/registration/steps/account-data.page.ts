/*
 * Takes the e-mail address and password of a new account, each typed twice, and the wish to sign
 * in by finger or face. Turning the switch on stores the password with the biometric service at
 * once, before anything is submitted. Submitting checks whether the account can be created, then
 * brings the stored password in line with the form, and only then opens the consent page. The
 * field storedPassword remembers what this page instance has stored, which saves a second
 * biometric check when nothing has changed.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { SetBiometricLoginPreset } from '../../../core/app-state/app.actions';
import { isIncomplete } from '../../../core/forms/is-incomplete';
import { requiredField } from '../../../core/forms/required-field';
import { ValidationService } from '../../../core/forms/validation.service';
import { CONSENT_APP_ROUTE_URL } from '../../../core/navigation/route-paths';
import { BiometricHandlerService } from '../../../core/secrets/biometric-handler.service';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { AccountPage } from '../../../shell/form-pages/account-page';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { ToggleInputItem } from '../../../ui/choices/toggle-input-item.component';
import { InputItemComponent } from '../../../ui/fields/input-item.component';
import { ImageHeaderComponent } from '../../../ui/headers/image-header.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { ProcessIndicatorComponent } from './process-indicator.component';
import { UserRegistrationHandlerService } from '../user-registration-handler.service';

/** The second step: with what the new customer will sign in. */
@Component({
  selector: 'app-account-data',
  imports: [
    ImageHeaderComponent,
    InputItemComponent,
    IonContent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ProcessIndicatorComponent,
    ReactiveFormsModule,
    ToggleInputItem,
    TranslatePipe,
  ],
  templateUrl: './account-data.page.html',
  styleUrls: ['../../../ui/layout/form-page.css', './registration-step.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccountDataPage extends AccountPage {
  protected override readonly pageName = 'AccountDataPage';

  private readonly registration = inject(UserRegistrationHandlerService);
  private readonly biometrics = inject(BiometricHandlerService);
  private readonly validation = inject(ValidationService);

  protected readonly hasBiometrics = this.biometrics.getBiometricFeature() !== 'NONE';
  protected readonly labels = this.biometrics.getLabelsForBiometricDialog(false);
  protected readonly formPath = 'userRegistration.accountDataForm';
  /**
   * The group validators find their controls by name: renaming a control means changing the
   * strings below as well.
   */
  protected readonly accountDataForm = new FormGroup(
    {
      eMail: requiredField(this.validation.validateEmail),
      eMailRepeat: requiredField(this.validation.validateEmail),
      password: requiredField(this.validation.validatePassword),
      passwordRepeat: requiredField(this.validation.validatePassword),
      biometricLoginPreset: new FormControl(false, { nonNullable: true }),
    },
    {
      validators: [
        this.validation.validateEMailsMatch('eMail', 'eMailRepeat'),
        this.validation.validatePasswordsMatch('password', 'passwordRepeat'),
      ],
    },
  );
  protected readonly isIncomplete = isIncomplete(this.accountDataForm);
  protected readonly isPasswordShown = signal(false);

  /** The one that finger or face would give out. Not known when it was stored by an earlier visit of this page. */
  private storedPassword?: string;

  /** Each change of the switch. */
  protected async presetBiometricLogin(): Promise<void> {
    // Reads the control and not an event, so the control must already hold the new position when
    // this is called.
    const isOn = this.accountDataForm.controls.biometricLoginPreset.value;
    this.webtrekk.trackAction(`${this.pageName}.Biometric.${isOn ? 'On' : 'Off'}`);
    // The result of storePassword is not needed here: after a refusal it has already called
    // forgetPassword.
    await (isOn ? this.storePassword() : this.forgetPassword());
  }

  protected async submitAccountData(): Promise<void> {
    if (!this.isComplete(this.accountDataForm)) {
      return;
    }
    await this.runAction('Next', async () => {
      await this.lockForm(() =>
        this.sendEntries({
          // Resolves to whether the account is free. If it is not, the failure is shown and the
          // page stays open.
          send: () => this.registration.checkAccountCreatable(),
          take: isFree => (isFree ? this.goOn() : this.showFailure('Account bereits vergeben')),
          withOverlay: false,
        }),
      );
    });
  }

  /** Stays when the user refuses the biometric check: the switch is off then, which nobody should learn later. */
  private async goOn(): Promise<void> {
    // False means that the biometric check was refused, and the user can then submit again.
    if (await this.followSwitch()) {
      await this.routingHandler.navigate([CONSENT_APP_ROUTE_URL], { replaceUrl: true });
    }
  }

  /** An abandoned registration, or a password that was changed since, must not leave another one for finger or face. */
  private async followSwitch(): Promise<boolean> {
    // Unlike value, getRawValue includes disabled controls, so the result does not depend on what
    // lockForm does to them.
    const { biometricLoginPreset, password } = this.accountDataForm.getRawValue();
    // Forgets even if this instance has stored nothing, because an earlier visit may have.
    if (!this.hasBiometrics || !biometricLoginPreset) {
      await this.forgetPassword();
      return true;
    }
    // Stored "A" and typed "A": goes on without asking again. Typed "B", or nothing known as
    // stored: the password is stored now, and the answer decides whether the page is left.
    return password === this.storedPassword || this.storePassword();
  }

  /**
   * Tells whether the password was stored. Only then is it remembered and the preset turned on;
   * otherwise an older stored password is removed too, so that it cannot outlive the refusal.
   */
  private async storePassword(): Promise<boolean> {
    const { password } = this.accountDataForm.getRawValue();
    const isStored = await this.biometrics.setPassword(password, this.labels);
    if (isStored) {
      this.storedPassword = password;
      this.store.dispatch(new SetBiometricLoginPreset(true));
    } else {
      await this.forgetPassword();
    }
    return isStored;
  }

  private async forgetPassword(): Promise<void> {
    // Cleared before the wait, so that a submit in the meantime does not take the old password for
    // stored.
    this.storedPassword = undefined;
    await this.biometrics.switchOffBiometric();
  }
}
