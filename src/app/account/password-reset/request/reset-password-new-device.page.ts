/*
 * Collects the customer's identity and e-mail address before an unlock code is asked for. A submit
 * must first pass isComplete; then runAction wraps requestCode of the base class, which runs the
 * request handed over here and goes on to the redeem page when that resolves to true. The
 * registration service is called without arguments, and the address goes to the store once the
 * call has succeeded. Cancelling resets the entries and then leads to device registration.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { SetEMailAndUserClearName, SetUnlockCodeRequested } from '../../../core/app-state/app.actions';
import { isIncomplete } from '../../../core/forms/is-incomplete';
import { requiredField } from '../../../core/forms/required-field';
import { ValidationService } from '../../../core/forms/validation.service';
import { HidePageValidationMessage } from '../../../core/messages/message.actions';
import { REGISTER_DEVICE_ROUTE_URL } from '../../../core/navigation/route-paths';
import { SessionState } from '../../../core/session-state/session.state';
import { TEXTS } from '../../../core/texts/text-table';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { ButtonRowContainerComponent } from '../../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../../ui/buttons/secondary-button.component';
import { InputItemComponent } from '../../../ui/fields/input-item.component';
import { TextHeaderComponent } from '../../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { BirthDateFieldComponent } from '../../registration/birth-date-field.component';
import { identityFields } from '../../registration/identity-fields';
import { UserRegistrationHandlerService } from '../../registration/user-registration-handler.service';
import { ResetResetPasswordNewDeviceData } from '../password-reset.actions';
import { UnlockCodeRequestPage } from './unlock-code-request.page';

/** For phones that are not registered: who proves to be the customer has an unlock code sent. */
@Component({
  selector: 'app-reset-password-new-device',
  imports: [
    BirthDateFieldComponent,
    ButtonRowContainerComponent,
    InputItemComponent,
    IonContent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    SecondaryButtonComponent,
    TextHeaderComponent,
    TranslatePipe,
  ],
  templateUrl: './reset-password-new-device.page.html',
  styleUrl: '../../../ui/layout/form-page.css',
  styles: `
    p {
      max-width: var(--app-width-input);
      margin: 0 auto var(--app-space-24);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ResetPasswordNewDevicePage extends UnlockCodeRequestPage {
  protected override readonly pageName = 'ResetPasswordNewDevicePage';

  private readonly registration = inject(UserRegistrationHandlerService);
  private readonly validation = inject(ValidationService);
  /**
   * Both view queries are required: reading them before the view has been rendered throws, so they
   * are read in handlers and not in initialisers.
   */
  private readonly birthDateField = viewChild.required(BirthDateFieldComponent);
  private readonly insuranceNumberField = viewChild.required<InputItemComponent>('insuranceNumber');

  protected readonly formPath = 'passwordReset.resetPasswordNewDeviceDataForm';
  /**
   * Five controls: the four that identityFields builds, and the address.
   */
  protected readonly form = new FormGroup({
    ...identityFields(this.validation),
    eMail: requiredField(this.validation.validateEmail),
  });
  /**
   * Must stay below the form, since initialisers run from top to bottom.
   */
  protected readonly isIncomplete = isIncomplete(this.form);
  /** Of the app support. */
  protected readonly placeholders = {
    phoneNumber: this.store.selectSnapshot(SessionState.isIos) ? TEXTS.contact.phoneNumberIos : TEXTS.contact.phoneNumberAndroid,
  };

  /**
   * An unfinished date just hides the page message; a full one also moves the focus on to the
   * insurance number.
   */
  protected birthdayValueChanged(isDate: boolean): void {
    this.store.dispatch(new HidePageValidationMessage());
    if (isDate) {
      this.insuranceNumberField().setFocus();
    }
  }

  protected async submitUserData(): Promise<void> {
    if (!this.isComplete(this.form)) {
      // The birth date field sets its message itself. If something was typed but the control has
      // no value, it reports a wrong date instead of the control's first error.
      this.birthDateField().handleError();
      return;
    }
    await this.runAction('Next', async () => {
      // Read before the request starts, so the address stored afterwards is the one at the time of
      // submitting, even if the field changes meanwhile.
      const { eMail } = this.form.getRawValue();
      await this.requestCode(async isAwaited => {
        await this.registration.requestNewPasswordForUserAccount();
        // False once the signal of sendEntries is aborted: a late answer then leaves the store as
        // it is.
        if (isAwaited()) {
          this.store.dispatch([new SetEMailAndUserClearName(eMail), new SetUnlockCodeRequested(true, eMail)]);
        }
        // Failures come as a rejection, not as false. No failure key is passed to requestCode, so
        // the original error reaches sendEntries.
        return true;
      });
    });
  }

  protected async abortPasswordReset(): Promise<void> {
    this.webtrekk.trackAction(`${this.pageName}.Cancel`);
    this.store.dispatch(new ResetResetPasswordNewDeviceData());
    await this.routingHandler.navigate([REGISTER_DEVICE_ROUTE_URL], { replaceUrl: true }, true);
  }
}
