/*
 * Provides the form with the single consent switch for the pages that ask for it. The form is
 * bound by its path to the registration state, and the pages that extend this class decide what a
 * submit does.
 */
import { Directive, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { isIncomplete } from '../../core/forms/is-incomplete';
import { HidePageValidationMessage } from '../../core/messages/message.actions';
import { AccountPage } from '../../shell/form-pages/account-page';

/** Asks for the consent to the terms of use. */
@Directive()
export abstract class TermsConsentPage extends AccountPage {
  protected readonly formPath = 'userRegistration.consentAppForm';
  /**
   * requiredTrue makes the form invalid while the switch is off. With nonNullable, a reset gives
   * false and not null, which forgetConsent relies on when it writes the value to the store.
   */
  protected readonly form = new FormGroup({
    consentAppAccepted: new FormControl(false, { nonNullable: true, validators: Validators.requiredTrue }),
  });
  protected readonly isIncomplete = isIncomplete(this.form);
  protected readonly mandatoryMessage = inject(ErrorMessageMapperService).getErrorMessageFor('validateSelected');

  protected toggleConsent(): void {
    const isOn = this.form.controls.consentAppAccepted.value;
    if (isOn) {
      this.store.dispatch(new HidePageValidationMessage());
    }
    // With the switch on, ConsentAppUpdatePage tracks 'ConsentAppUpdatePage.Consent.On'.
    this.webtrekk.trackAction(`${this.pageName}.Consent.${isOn ? 'On' : 'Off'}`);
  }
}
