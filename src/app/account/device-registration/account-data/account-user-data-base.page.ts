/*
 * Shows the account form with a back arrow and fills in the address that was used for a password
 * reset. Validation, sending and the way to the code page come from AccountUserDataForm; this
 * class adds only the preset on entry. The address travels from the password reset state through
 * an action into the form, not through the route.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { InputItemComponent } from '../../../ui/fields/input-item.component';
import { ImageHeaderComponent } from '../../../ui/headers/image-header.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { NewPagetitleComponent } from '../../../ui/text-blocks/new-pagetitle.component';
import { BackArrowComponent } from '../../login/back-arrow.component';
import { PasswordResetState } from '../../password-reset/password-reset.state';
import { PresetUsernameForAccountUserData } from '../device-registration.actions';
import { AccountUserDataForm } from './account-user-data-form';

/** The same without the ways to elsewhere: after a reset password, and for customers who turn out to have an account. */
@Component({
  selector: 'app-account-user-data-base',
  imports: [
    BackArrowComponent,
    ImageHeaderComponent,
    InputItemComponent,
    IonContent,
    NewPagetitleComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './account-user-data-base.page.html',
  styleUrl: '../../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccountUserDataBasePage extends AccountUserDataForm {
  protected override readonly pageName = 'AccountUserDataBasePage';

  override ionViewWillEnter(): void {
    // The inherited steps of the entry run first, and the preset comes on top of them.
    super.ionViewWillEnter();
    // The model may be missing when no password has been reset, hence the optional access.
    const eMail = this.store.selectSnapshot(PasswordResetState.resetPasswordNewDeviceDataFormModel)?.eMail;
    // An empty address is skipped as well, so it cannot overwrite what the form already holds.
    if (eMail) {
      this.store.dispatch(new PresetUsernameForAccountUserData(eMail));
    }
  }
}
