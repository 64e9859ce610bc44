/*
 * Lets the user confirm or change the address to which an unlock code goes. The constructor puts a
 * suggestion into the user name form of the store, and submitting hands over to
 * PasswordResetHandlerService, which reads the address from the store and not from this page.
 * Cancelling just goes back.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { AppState } from '../../../core/app-state/app.state';
import { isIncomplete } from '../../../core/forms/is-incomplete';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { ButtonRowContainerComponent } from '../../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../../ui/buttons/secondary-button.component';
import { InputItemComponent } from '../../../ui/fields/input-item.component';
import { ImageHeaderComponent } from '../../../ui/headers/image-header.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../../ui/text-blocks/new-pagetitle.component';
import { NewSubtitleComponent } from '../../../ui/text-blocks/new-subtitle.component';
import { LoginState } from '../../login/login.state';
import { PasswordResetHandlerService } from '../password-reset-handler.service';
import { PreAllocateEmailInUsernameForm } from '../password-reset.actions';
import { UnlockCodeRequestPage } from './unlock-code-request.page';

/** For registered phones: has an unlock code sent to the address that the user confirms. */
@Component({
  selector: 'app-confirm-reset-password-request',
  imports: [
    ButtonRowContainerComponent,
    ImageHeaderComponent,
    InputItemComponent,
    IonContent,
    NewPagetitleComponent,
    NewSubtitleComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    SecondaryButtonComponent,
    TenantPictureComponent,
    TranslatePipe,
  ],
  templateUrl: './confirm-reset-password-request.page.html',
  styleUrl: '../../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmResetPasswordRequestPage extends UnlockCodeRequestPage {
  protected override readonly pageName = 'ConfirmResetPasswordRequestPage';

  private readonly passwordReset = inject(PasswordResetHandlerService);

  /**
   * Must match the name of PasswordResetState and the key of its form. With another path the typed
   * address would not get to getUsername.
   */
  protected readonly formPath = 'passwordReset.usernameDataForm';
  protected readonly form = new FormGroup({
    username: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  /**
   * The function called here is the imported one, not this field. It needs the form, so the field
   * has to stay below it.
   */
  protected readonly isIncomplete = isIncomplete(this.form);

  constructor() {
    super();
    const storedEMail = this.store.selectSnapshot(AppState.isEMailPreset) && this.store.selectSnapshot(AppState.eMail);
    const typedEMail = this.store.selectSnapshot(LoginState.loginAccountDataFormModel).eMail;
    // Also without any: the address that was named last may be that of somebody else.
    this.store.dispatch(new PreAllocateEmailInUsernameForm(storedEMail || typedEMail));
  }

  protected async submitConfirmResetPassword(): Promise<void> {
    if (!this.isComplete(this.form)) {
      return;
    }
    await this.runAction('ConfirmReset', async () => {
      // The handler asks isAwaited before it stores the address and before it shows a failure, so
      // it has to be passed on. Refusals of the gateway are dealt with in the handler. The 950
      // appears in the message for a failure that nobody expected.
      await this.requestCode(isAwaited => this.passwordReset.requestUnlockCode(isAwaited), '950');
    });
  }

  protected async abortClicked(): Promise<void> {
    // The user name form is not reset here, since the constructor overwrites it the next time the
    // page opens.
    this.webtrekk.trackAction(`${this.pageName}.AbortReset`);
    await this.routingHandler.navigateBack();
  }
}
