/*
 * Asks for consent to the terms of use and leads on to the next consent page. The form, its path
 * in the store and the handling of the switch are inherited; this class adds the template and the
 * submit. The negative debounce makes the form plugin write changes to the store without delay, so
 * the consent is there before the page is left.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { ShowMessageAsPageValidation } from '../../../core/messages/message.actions';
import { CONSENT_NPS_ROUTE_URL } from '../../../core/navigation/route-paths';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { ToggleInputItem } from '../../../ui/choices/toggle-input-item.component';
import { ImageHeaderComponent } from '../../../ui/headers/image-header.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { LONGEST_STEP } from '../../../shell/form-pages/account-page';
import { TermsConsentPage } from '../../terms-update/terms-consent-page';
import { ProcessIndicatorComponent } from './process-indicator.component';

/** The third step: the terms of use. The first login takes the consent along. */
@Component({
  selector: 'app-consent-app',
  imports: [
    ImageHeaderComponent,
    IonContent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ProcessIndicatorComponent,
    ReactiveFormsModule,
    ToggleInputItem,
    TranslatePipe,
  ],
  template: `
    <app-image-header>
      <app-process-indicator [index]="3" [stepname]="'consentApp.processStep3' | translate" />
    </app-image-header>
    <ion-content #content>
      <form ngxsFormDebounce="-1" [ngxsForm]="formPath" [formGroup]="form" (ngSubmit)="createAccount()">
        <app-page-validation-message [scrollToTopOf]="content" />
        <app-toggle-input-item
          id="consentAppId"
          isMandatory
          [label]="'consentApp.labelAcceptNutzungsbedingungen' | translate"
          [linkText]="'consentApp.labelAcceptNutzungsbedingungenLinkText' | translate"
          [linkURL]="'menu.dsgvoLink' | translate"
          [errorMessage]="mandatoryMessage"
          [webtrekkCaller]="pageName"
          [control]="form.controls.consentAppAccepted"
          (onChangeEvent)="toggleConsent()"
        />
        <app-primary-button
          id="continueButtonId"
          type="submit"
          [label]="'consentApp.labelButtonContinueRegistration' | translate"
          [disabled]="isIncomplete()"
        />
      </form>
    </ion-content>
  `,
  styleUrl: '../../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsentAppPage extends TermsConsentPage {
  /**
   * Also handed to the switch in the template as its webtrekkCaller.
   */
  protected override readonly pageName = 'ConsentAppPage';

  /**
   * Opens no account, despite its name: it checks the consent and navigates.
   */
  protected async createAccount(): Promise<void> {
    // Checked here as well as by the disabled button, so that a submit does not depend on the
    // button alone. Marking the controls as touched lets them show their errors, while the message
    // appears at the top of the form. The return comes before runAction, so a refused submit does
    // not run as CompleteRegistration.
    if (this.form.invalid) {
      this.form.markAllAsTouched();
      this.store.dispatch(new ShowMessageAsPageValidation('validateSelected'));
      return;
    }
    await this.runAction('CompleteRegistration', async () => {
      // Nothing is sent. The overlay keeps the second tap of a double tap from the button of the next page, which opens
      // the account.
      void this.loading.presentLoading(LONGEST_STEP);
      // Presenting is not awaited but dismissing is: the navigation starts once the dismissal has
      // finished.
      await this.loading.dismissLoading(true);
      // Replaces this step in the history instead of adding an entry, as the step before does.
      await this.routingHandler.navigate([CONSENT_NPS_ROUTE_URL], { replaceUrl: true });
    });
  }
}
