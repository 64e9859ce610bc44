/*
 * Shows the account form with the ways to a new password and to a registration, and decides where
 * a forgotten password leads. Sending the form is inherited from AccountUserDataForm. In the app,
 * creating the page also loads the state of the code request, while a browser skips this.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { AppState } from '../../../core/app-state/app.state';
import { DataOwnerService } from '../../../core/data-owner/data-owner.service';
import { RESET_PASSWORD_NEW_DEVICE_ROUTE_URL, UNLOCK_CODE_REDEEM_ROUTE_URL } from '../../../core/navigation/route-paths';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { LinkComponent } from '../../../ui/buttons/link.component';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { InputItemWithBackgroundComponent } from '../../../ui/fields/input-item-with-background.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { CompanyLogoComponent } from '../../../ui/pictured-page/company-logo.component';
import { PhotoBackgroundComponent } from '../../../ui/pictured-page/photo-background.component';
import { UserWelcomeComponent } from '../../../ui/pictured-page/user-welcome.component';
import { LoadTanRequestState } from '../tan-request.actions';
import { AccountUserDataForm } from './account-user-data-form';

/** The first page on a new phone. */
@Component({
  selector: 'app-account-user-data',
  imports: [
    CompanyLogoComponent,
    InputItemWithBackgroundComponent,
    IonContent,
    LinkComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PhotoBackgroundComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    TranslatePipe,
    UserWelcomeComponent,
  ],
  templateUrl: './account-user-data.page.html',
  styles: `
    /* Lies below the light of the picture */
    app-user-welcome {
      padding-top: 56px;
    }
    form {
      padding-top: 32px;
    }
    app-primary-button {
      margin-top: 36px;
    }
    .registration {
      margin-top: 28px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccountUserDataPage extends AccountUserDataForm {
  protected override readonly pageName = 'AccountUserDataPage';

  constructor() {
    super();
    // The signal isBrowser is a field of the base class, so it can be read only after super() has
    // returned.
    if (!this.isBrowser()) {
      this.store.dispatch(new LoadTanRequestState());
    }
  }

  /** A code that has been requested is entered first, but not by another person than the one who has got it. */
  protected async onForgotPasswordClicked(): Promise<void> {
    this.webtrekk.trackAction(`${this.pageName}.ResetPassword`);
    const typedOwner = DataOwnerService.ownerOf(this.accountUserDataForm.controls.eMail.value);
    // The address that the unlock code was requested for, which can differ from the one typed now.
    const codeEMail = this.store.selectSnapshot(AppState.unlockCodeEMail);
    // With a code for mara, an empty field or mara's address leads to the entry of the code, and
    // sofia's address to a new request. Without a stored address it is always a new request,
    // whatever has been typed.
    const isRequested = !!codeEMail && (!typedOwner || typedOwner === DataOwnerService.ownerOf(codeEMail));
    // Does not replace the URL, unlike the step to the code after sending the form, so the way
    // back to this page remains.
    await this.routingHandler.navigate([isRequested ? UNLOCK_CODE_REDEEM_ROUTE_URL : RESET_PASSWORD_NEW_DEVICE_ROUTE_URL]);
  }
}
