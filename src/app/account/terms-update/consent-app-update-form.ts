import { Directive, inject } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { isIncomplete } from '../../core/forms/is-incomplete';
import { HidePageValidationMessage } from '../../core/messages/message.actions';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { ToggleInputItem } from '../../ui/choices/toggle-input-item.component';
import { ImageHeaderComponent } from '../../ui/headers/image-header.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { NewSubtitleComponent } from '../../ui/text-blocks/new-subtitle.component';
import { AccountPage, LONGEST_STEP } from '../login/account-page';

/** What the template that both pages share is made of. */
export const CONSENT_PAGE_PARTS = [
  ImageHeaderComponent,
  IonContent,
  NewPagetitleComponent,
  NewSubtitleComponent,
  NgxsFormDirective,
  PageValidationMessageComponent,
  PrimaryButtonComponent,
  ReactiveFormsModule,
  TextHeaderComponent,
  ToggleInputItem,
  TranslatePipe,
];

/** Asks for the consent to changed terms of use, and repeats with it the login that was refused without. */
@Directive()
export abstract class ConsentAppUpdateForm extends AccountPage {
  /** The page of the web mailbox shows the logo in place of a title. */
  protected abstract readonly hasTitle: boolean;

  protected readonly formPath = 'userRegistration.consentAppForm';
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
    this.webtrekk.trackAction(`${this.pageName}.Consent.${isOn ? 'On' : 'Off'}`);
  }

  protected async acceptCustomerConsent(): Promise<void> {
    if (this.form.invalid) {
      return;
    }
    await this.runAction('CompleteRegistration', async () => {
      void this.loading.presentLoading(LONGEST_STEP);
      try {
        await this.repeatLogin();
        this.forgetConsent();
      } catch (error) {
        await this.showFailure(error);
      } finally {
        await this.loading.dismissLoading();
      }
    });
  }

  /** Nobody else is to find it given. */
  private forgetConsent(): void {
    this.form.reset();
    this.storeForm(this.formPath, this.form);
  }

  /** Leads on when it succeeds. */
  protected abstract repeatLogin(): Promise<void>;
}
