/*
 * Offers the form for a new e-mail address and hands the change to the shared submit of the base
 * class, which locks the form, sends the change and reports the outcome. The new address is
 * compared with the present one by the owner it stands for, not as plain text. While the user
 * types, the user name offered to password managers follows the new field. The biometric check
 * serves here as a yes or no, and the password comes from the user state.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { isIncomplete } from '../../core/forms/is-incomplete';
import { requiredField } from '../../core/forms/required-field';
import { ValidationService } from '../../core/forms/validation.service';
import { TEXTS } from '../../core/texts/text-table';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { UserState } from '../../core/user-state/user.state';
import { PreAllocateCurrentPasswordInSetupForm } from '../../menu/settings/setup.actions';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { HiddenUsernameComponent } from '../../ui/fields/hidden-username.component';
import { InputItemComponent } from '../../ui/fields/input-item.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { CredentialsChangePage, fieldOfOtherPage } from './credentials-change.page';

/** Replaces the e-mail address with which the user signs in. */
@Component({
  selector: 'app-change-username',
  imports: [
    ButtonRowContainerComponent,
    HiddenUsernameComponent,
    InputItemComponent,
    IonContent,
    NewHeadlineComponent,
    NewTextComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    TextHeaderComponent,
    TranslatePipe,
  ],
  templateUrl: './change-username.page.html',
  styleUrl: '../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangeUsernamePage extends CredentialsChangePage {
  protected override readonly pageName = 'ChangeUsernamePage';

  private readonly validation = inject(ValidationService);

  /**
   * The two fields for a new password carry no validators, so they cannot block this page. The
   * present password has to pass the password rules here, so one such as 'sommerblume' is not
   * sent.
   */
  protected override readonly form = new FormGroup(
    {
      newEMail: requiredField(this.validation.validateEmail),
      newEMailRepeat: requiredField(this.validation.validateEmail),
      newPassword: fieldOfOtherPage(),
      newPasswordRepeat: fieldOfOtherPage(),
      currentPassword: requiredField(this.validation.validatePassword),
    },
    this.validation.validateEMailsMatch('newEMail', 'newEMailRepeat'),
  );
  protected readonly isIncomplete = isIncomplete(this.form);
  /**
   * Undefined until the field first emits, and empty once it is cleared; in both cases `userName`
   * falls back to the present address. It has to stand below `form`, which it reads on creation.
   */
  private readonly newEMail = toSignal(this.form.controls.newEMail.valueChanges);
  /** With the present address a password manager finds the password, and with the new one it keeps it. */
  protected readonly userName = computed(() => this.newEMail() || this.eMail());

  protected startBiometricLogin(): Promise<void> {
    // Without a passed check there is no action, so what was typed stays in the field.
    return this.fillPassword(isPassed =>
      isPassed ? new PreAllocateCurrentPasswordInSetupForm(this.store.selectSnapshot(UserState.password)) : undefined,
    );
  }

  protected submitChangeUsername(): Promise<void> {
    const eMail = this.form.controls.newEMail.value.trim();
    return this.submit({
      action: 'changeUsername',
      title: TEXTS.setup.changeEMail,
      objection: DataOwnerService.ownerOf(eMail) === DataOwnerService.ownerOf(this.eMail()) && 'newEmailNeeded',
      // Nothing else has to be kept with the address, so the success is told as soon as the change
      // holds.
      send: onMade => this.account.changeUsername(onMade),
      success: TEXTS.changeUsername.eMailChanged,
    });
  }
}
