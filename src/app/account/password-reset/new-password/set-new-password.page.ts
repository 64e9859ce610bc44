/*
 * Asks for a new password, sends it and leads on according to the outcome. The code comes from the
 * page before by way of the store, so the constructor goes back there if none is found.
 * submitChangePassword checks the form, runs one request at a time and locks the form meanwhile;
 * setNewPassword then either finishes, goes back for another code or stays. Only a success reaches
 * finish, which updates the biometric login, empties the passwords in the store and navigates
 * last.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { SetEMailAndUserClearName, SetUnlockCodeRequested } from '../../../core/app-state/app.actions';
import { AppState } from '../../../core/app-state/app.state';
import { DataOwnerService } from '../../../core/data-owner/data-owner.service';
import { isIncomplete } from '../../../core/forms/is-incomplete';
import { ValidationService } from '../../../core/forms/validation.service';
import { HidePageValidationMessage, ShowMessageAsToast } from '../../../core/messages/message.actions';
import { ACCOUNT_USER_DATA2_ROUTE_URL, LOGIN_ROUTE_URL, UNLOCK_CODE_REDEEM_ROUTE_URL } from '../../../core/navigation/route-paths';
import { BiometricHandlerService } from '../../../core/secrets/biometric-handler.service';
import { TEXTS } from '../../../core/texts/text-table';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { HiddenUsernameComponent } from '../../../ui/fields/hidden-username.component';
import { InputItemComponent } from '../../../ui/fields/input-item.component';
import { TextHeaderComponent } from '../../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../../ui/text-blocks/new-pagetitle.component';
import { PresetUsernameForAccountUserData } from '../../device-registration/device-registration.actions';
import { AccountPage } from '../../../shell/form-pages/account-page';
import { SetPasswordInLoginForm } from '../../login/login.actions';
import { PasswordResetHandlerService } from '../password-reset-handler.service';
import { ResetNewPasswordData } from '../password-reset.actions';
import { PasswordResetState } from '../password-reset.state';

/** Takes the new password, and sends it with the code of the page before. */
@Component({
  selector: 'app-set-new-password',
  imports: [
    HiddenUsernameComponent,
    InputItemComponent,
    IonContent,
    NewPagetitleComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    TenantPictureComponent,
    TextHeaderComponent,
    TranslatePipe,
  ],
  templateUrl: './set-new-password.page.html',
  styleUrl: '../../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SetNewPasswordPage extends AccountPage {
  protected override readonly pageName = 'SetNewPasswordPage';

  private readonly passwordReset = inject(PasswordResetHandlerService);
  private readonly biometrics = inject(BiometricHandlerService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly validation = inject(ValidationService);

  /**
   * Read once when the page is made, so finish hands on the address with which the page began.
   */
  protected readonly eMail = this.passwordReset.getAccount();
  protected readonly formPath = 'passwordReset.newPasswordDataForm';
  /**
   * The comparison belongs to the group because it needs both fields, and it runs again when
   * either of them changes. Angular starts asynchronous validators only after the synchronous ones
   * have passed, so validatePassword is not asked about an empty password.
   */
  protected readonly form = new FormGroup(
    {
      newPassword: new FormControl('', {
        nonNullable: true,
        validators: Validators.required,
        asyncValidators: this.validation.validatePassword,
      }),
      newPasswordRepeat: new FormControl('', { nonNullable: true }),
    },
    { validators: this.validation.validatePasswordsMatch('newPassword', 'newPasswordRepeat') },
  );
  protected readonly isIncomplete = isIncomplete(this.form);
  /** Of both fields. */
  protected readonly showPassword = signal(false);

  constructor() {
    super();
    // The password can only be sent together with a code. The navigation is not awaited, since a
    // constructor cannot wait, so the page is still built.
    if (!this.store.selectSnapshot(PasswordResetState.unlockCodeDataFormModel).unlockCode) {
      void this.navigateToUnlockCode(); // as after a restart
    }
  }

  protected passwordHasFocus(): void {
    this.store.dispatch(new HidePageValidationMessage());
  }

  protected togglePassword({ showPassword }: { showPassword: boolean }): void {
    this.showPassword.set(showPassword);
  }

  protected async submitChangePassword(): Promise<void> {
    if (!this.isComplete(this.form)) {
      return;
    }
    await this.runOnce(async () => {
      // Taken before the request, so that the biometric login later gets the password that was
      // submitted. getRawValue includes disabled controls, which value would leave out.
      const { newPassword } = this.form.getRawValue();
      await this.lockForm(() => this.setNewPassword(newPassword));
    });
  }

  /**
   * STAY_ON_PAGE matches no branch: nothing is reset and the user can try again with what was
   * typed. The two outcomes that need another code also leave the password in the store.
   */
  private async setNewPassword(newPassword: string): Promise<void> {
    const outcome = await this.passwordReset.setNewPassword();
    if (outcome === 'CONTINUE_TO_NEXT_PAGE') {
      await this.finish(newPassword);
    } else if (outcome === 'REENTER_UNLOCK_CODE') {
      await this.navigateToUnlockCode();
    } else if (outcome === 'REQUEST_NEW_UNLOCK_CODE') {
      // The gateway has already replaced the void code. It refuses this request of a phone that it does not know.
      await this.passwordReset.requestUnlockCode(() => false);
      // Leads back whichever answer the request gave, as the user has to enter another code in
      // either case.
      await this.navigateToUnlockCode();
    }
  }

  /**
   * To be called only after the gateway has accepted the password. Whether the phone is registered
   * is read once, and decides both who gets the address and where the page leads.
   */
  private async finish(newPassword: string): Promise<void> {
    this.store.dispatch(new SetUnlockCodeRequested(false));
    const isRegistered = this.store.selectSnapshot(AppState.userRegistered);
    if (isRegistered) {
      this.store.dispatch(new SetEMailAndUserClearName(this.eMail)); // which the login page shows
      await this.updateBiometricLogin(newPassword);
    } else {
      // An unregistered phone goes on to its registration, whose form gets the address instead of
      // the app state. There is no finger to update on this path.
      this.store.dispatch(new PresetUsernameForAccountUserData(this.eMail));
    }
    // Leaves no password in the store: neither the two typed here nor one that was still in the
    // login form. This happens before the navigation, so the login page begins with an empty
    // password.
    this.store.dispatch([
      new ShowMessageAsToast(TEXTS.changePassword.passwordChanged, 'Success'),
      new ResetNewPasswordData(),
      new SetPasswordInLoginForm(''),
    ]);
    // replaceUrl takes this page out of the history, so that going back does not return to a form
    // whose code has been used.
    await this.routingHandler.navigate([isRegistered ? LOGIN_ROUTE_URL : ACCOUNT_USER_DATA2_ROUTE_URL], { replaceUrl: true }, true);
  }

  /** The finger signs in the owner of the phone. The password may be that of another account. */
  private async updateBiometricLogin(newPassword: string): Promise<void> {
    const isOwner = DataOwnerService.ownerOf(this.eMail) === DataOwnerService.ownerOf(this.dataOwner.ownerEMail());
    if (isOwner && this.store.selectSnapshot(AppState.isBiometricLoginPreset)) {
      await this.biometrics.replacePassword(newPassword, this.biometrics.getLabelsForBiometricDialog(false));
    }
  }

  private async navigateToUnlockCode(): Promise<void> {
    await this.routingHandler.navigate([UNLOCK_CODE_REDEEM_ROUTE_URL], { replaceUrl: true }, true);
  }
}
