/*
 * Offers the form for a new password and turns it into the description of a change that the shared
 * submit of the base class carries out. The account handler gets no password as an argument, only
 * the callback for the moment the change holds. What this page adds is the comparison with the
 * present password, the copy behind the biometric login and the check whether the new one is
 * already in use. These callbacks hold the trimmed password themselves, so they still work after
 * the page has gone and its form has been emptied.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { isIncomplete } from '../../core/forms/is-incomplete';
import { requiredField } from '../../core/forms/required-field';
import { ValidationService } from '../../core/forms/validation.service';
import { TEXTS } from '../../core/texts/text-table';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { PreAllocateCurrentPasswordInSetupForm } from '../../menu/settings/setup.actions';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { HiddenUsernameComponent } from '../../ui/fields/hidden-username.component';
import { InputItemComponent } from '../../ui/fields/input-item.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { CredentialsChangePage, fieldOfOtherPage } from './credentials-change.page';

/** Replaces the password with which the user signs in, the one behind finger and face included. */
@Component({
  selector: 'app-change-password',
  imports: [
    ButtonRowContainerComponent,
    HiddenUsernameComponent,
    InputItemComponent,
    IonContent,
    NewHeadlineComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    TextHeaderComponent,
    TranslatePipe,
  ],
  templateUrl: './change-password.page.html',
  styleUrl: '../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangePasswordPage extends CredentialsChangePage {
  protected override readonly pageName = 'ChangePasswordPage';

  private readonly validation = inject(ValidationService);

  /**
   * Field initializers run in order, so `validation` has to stand above the form and
   * `isIncomplete` below it. The match is checked on the group, since it needs two fields at once.
   */
  protected override readonly form = new FormGroup(
    {
      newEMail: fieldOfOtherPage(),
      newEMailRepeat: fieldOfOtherPage(),
      newPassword: requiredField(this.validation.validatePassword),
      newPasswordRepeat: requiredField(this.validation.validatePassword),
      currentPassword: requiredField(),
    },
    this.validation.validatePasswordsMatch('newPassword', 'newPasswordRepeat'),
  );
  protected readonly isIncomplete = isIncomplete(this.form);
  /** Of all three fields together. */
  protected readonly showPasswords = signal(false);

  protected togglePassword({ showPassword }: { showPassword: boolean }): void {
    this.showPasswords.set(showPassword);
  }

  protected startBiometricLogin(): Promise<void> {
    // A check that brings nothing fills in an empty text, so a password typed before is
    // overwritten.
    return this.fillPassword(password => new PreAllocateCurrentPasswordInSetupForm(password ?? ''));
  }

  protected submitChangePassword(): Promise<void> {
    const { newPassword, currentPassword } = this.form.getRawValue();
    // 'Sommer2026 ' against a present 'Sommer2026' counts as no change and is objected to before
    // anything is sent.
    const password = newPassword.trim();
    return this.submit({
      action: 'changePassword',
      title: TEXTS.setup.changePassword,
      objection: password === currentPassword.trim() && 'newPasswordNeeded',
      send: onMade => this.account.changePassword(onMade),
      keep: () => this.keepBehindFinger(password),
      // Asked after a failure once the visit has ended: if true, the failure is reported as a
      // success.
      isInUse: () => this.account.checkPassword(password),
      success: TEXTS.changePassword.passwordChanged,
    });
  }

  /**
   * Awaited before the success is told, so a failing replacement keeps that message from
   * appearing.
   */
  private async keepBehindFinger(password: string): Promise<void> {
    if (this.biometricsSwitchedOn()) {
      await this.biometrics.replacePassword(password, this.biometricLabels);
    }
  }
}
