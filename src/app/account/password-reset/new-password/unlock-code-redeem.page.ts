/*
 * Takes the e-mailed code and hands it to the next page through the store, without asking the
 * gateway. On creation it drops an earlier code, and leads away if no account is known to which a
 * code could have been sent. Submitting only checks that the code consists of digits and then
 * navigates. Whether the code is right shows only after the new password was sent, and
 * SetNewPasswordPage may lead back here.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AbstractControl, FormControl, FormGroup, ReactiveFormsModule, ValidationErrors } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { AppState } from '../../../core/app-state/app.state';
import { isIncomplete } from '../../../core/forms/is-incomplete';
import {
  CONFIRM_RESET_PASSWORD_REQUEST_ROUTE_URL,
  RESET_PASSWORD_NEW_DEVICE_ROUTE_URL,
  SET_NEW_PASSWORD_ROUTE_URL,
} from '../../../core/navigation/route-paths';
import { escapeMarkup } from '../../../core/texts/markup';
import { TEXTS } from '../../../core/texts/text-table';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { InputItemComponent } from '../../../ui/fields/input-item.component';
import { TextHeaderComponent } from '../../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../../ui/picture/tenant-picture.component';
import { NewHeadlineComponent } from '../../../ui/text-blocks/new-headline.component';
import { NewPagetitleComponent } from '../../../ui/text-blocks/new-pagetitle.component';
import { NewSubtitleComponent } from '../../../ui/text-blocks/new-subtitle.component';
import { AccountPage } from '../../../shell/form-pages/account-page';
import { PasswordResetHandlerService } from '../password-reset-handler.service';
import { ResetUnlockCodeData } from '../password-reset.actions';
import { SupportContactComponent } from '../support/support-contact.component';

/** Blanks come along when a code is pasted. They are not sent. */
function digitsOnly({ value }: AbstractControl<string>): ValidationErrors | null {
  // Trimmed for the check only; the control keeps what was typed. ' 12345678 ' becomes '12345678'
  // and passes, while '1234 5678' keeps its inner blank and gives a pattern error.
  const code = value.trim();
  // Checked first, as an empty code would also fail the pattern and then get the message about
  // digits instead of the one about an empty field.
  if (!code) {
    return { required: true };
  }
  return /^\d+$/.test(code) ? null : { pattern: true };
}

/** Takes the e-mailed code. The gateway checks it together with the new password, for which the next page asks. */
@Component({
  selector: 'app-unlock-code-redeem',
  imports: [
    InputItemComponent,
    IonContent,
    NewHeadlineComponent,
    NewPagetitleComponent,
    NewSubtitleComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    SupportContactComponent,
    TenantPictureComponent,
    TextHeaderComponent,
    TranslatePipe,
  ],
  templateUrl: './unlock-code-redeem.page.html',
  styleUrl: '../../../ui/layout/form-page.css',
  styles: `
    section {
      max-width: var(--app-width-component);
      margin: var(--app-space-40) auto 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnlockCodeRedeemPage extends AccountPage {
  protected override readonly pageName = 'UnlockCodeRedeemPage';

  private readonly passwordReset = inject(PasswordResetHandlerService);

  /**
   * Has to stand below passwordReset, because fields are initialised in order and createHint uses
   * the service. The text is made once and does not follow later changes of the account.
   */
  protected readonly hint = this.createHint();
  protected readonly supportContact = TEXTS.unlockCodeRedeem.supportContact;
  protected readonly formPath = 'passwordReset.unlockCodeDataForm';
  protected readonly form = new FormGroup({ unlockCode: new FormControl('', { nonNullable: true, validators: digitsOnly }) });
  protected readonly isIncomplete = isIncomplete(this.form);

  constructor() {
    super();
    // Removes the code of an earlier visit before the template binds the form to the store.
    // Otherwise the old code would appear in the field again.
    this.store.dispatch(new ResetUnlockCodeData());
    // Without an account there is no address to show and none for which a password could be set.
    if (!this.passwordReset.getAccount()) {
      void this.routingHandler.navigate([this.findFirstPage()], { replaceUrl: true });
    }
  }

  protected async submitUnlockCode(): Promise<void> {
    if (!this.isComplete(this.form)) {
      return;
    }
    // The code is not passed along: SetNewPasswordPage looks for it in the store. replaceUrl keeps
    // this page out of the history.
    await this.routingHandler.navigate([SET_NEW_PASSWORD_ROUTE_URL], { replaceUrl: true });
  }

  private createHint(): string {
    const { hintSicherheitscodeValidTime1, hintSicherheitscodeValidTime2 } = TEXTS.unlockCodeRedeem;
    // The hint is mark-up while the account may be text that the user typed, so it is escaped:
    // tags in it are shown as characters and do not become elements.
    const address = escapeMarkup(this.passwordReset.getAccount());
    return `${hintSicherheitscodeValidTime1}<strong>${address}</strong> ${hintSicherheitscodeValidTime2}`;
  }

  /** For somebody who has come here without having named an account. */
  private findFirstPage(): string {
    // A registered phone starts at the confirmation of the request, another one at the page for
    // new devices.
    return this.store.selectSnapshot(AppState.userRegistered)
      ? CONFIRM_RESET_PASSWORD_REQUEST_ROUTE_URL
      : RESET_PASSWORD_NEW_DEVICE_ROUTE_URL;
  }
}
