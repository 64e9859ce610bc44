import { Directive } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective, UpdateFormValue } from '@ngxs/form-plugin';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { ToggleInputItem } from '../../ui/choices/toggle-input-item.component';
import { ImageHeaderComponent } from '../../ui/headers/image-header.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { NewSubtitleComponent } from '../../ui/text-blocks/new-subtitle.component';
import { LONGEST_STEP } from '../../shell/form-pages/account-page';
import { TermsConsentPage } from './terms-consent-page';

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
export abstract class ConsentAppUpdateForm extends TermsConsentPage {
  /** The page of the web mailbox shows the logo in place of a title. */
  protected abstract readonly hasTitle: boolean;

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

  /** Nobody else is to find it given. The page may have gone by now, and with it the link between form and store. */
  private forgetConsent(): void {
    this.form.reset();
    this.store.dispatch(new UpdateFormValue({ path: this.formPath, value: this.form.getRawValue() }));
  }

  /** Leads on when it succeeds. */
  protected abstract repeatLogin(): Promise<void>;
}
