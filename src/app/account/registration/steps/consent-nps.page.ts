/*
 * Takes the optional consent and, on submit, opens the account. A submit has two halves: the
 * sending half creates the account, stores the settings for the first visit and passes on the
 * consent, and the half that takes the answer shows the hint about the confirmation e-mail or goes
 * straight home. Whether the customer has consented is decided once, before anything is sent, and
 * both halves use that one value. The entries lie in the store under the form path and are cleared
 * when the page is left by a registered user.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import type { ViewDidLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { SetEMailPreset, SetInsurance1x1MarkerState, SetShowHowTo } from '../../../core/app-state/app.actions';
import { AppState } from '../../../core/app-state/app.state';
import { FeatureToggleService } from '../../../core/config/feature-toggle.service';
import { ToasterService } from '../../../core/messages/toaster.service';
import { HOME_ROUTE_URL } from '../../../core/navigation/route-paths';
import { escapeMarkup } from '../../../core/texts/markup';
import { TextProviderService } from '../../../core/texts/text-provider.service';
import { TEXTS } from '../../../core/texts/text-table';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { SetAdvertisingConsented, SetAuthLevel, SetNpsConsented } from '../../../core/user-state/user.actions';
import { UserState } from '../../../core/user-state/user.state';
import { AccountPage } from '../../../shell/form-pages/account-page';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { ConsentCheckboxItem } from '../../../ui/choices/consent-checkbox-item.component';
import { ImageHeaderComponent } from '../../../ui/headers/image-header.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { ResetRegistrationForms } from '../user-registration.actions';
import { UserRegistrationState } from '../user-registration.state';
import { NpsTexts } from './nps-texts';
import { ProcessIndicatorComponent } from './process-indicator.component';
import { UserRegistrationHandlerService } from '../user-registration-handler.service';

/** The last step: asks for the consent to surveys and advertising, which is free, and opens the account. */
@Component({
  selector: 'app-consent-nps',
  imports: [
    ConsentCheckboxItem,
    ImageHeaderComponent,
    IonContent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ProcessIndicatorComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  providers: [NpsTexts],
  templateUrl: './consent-nps.page.html',
  styleUrls: ['../../../ui/layout/form-page.css', '../../../ui/layout/arriving-text.css', './consent-nps.page.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsentNpsPage extends AccountPage implements ViewDidLeave {
  protected override readonly pageName = 'ConsentNpsPage';

  private readonly registration = inject(UserRegistrationHandlerService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly textProvider = inject(TextProviderService);
  private readonly toaster = inject(ToasterService);
  protected readonly texts = inject(NpsTexts);

  /**
   * Read once when the page is created, so a later change of the address in the store does not
   * show here. The blanks around the typed address are cut off before it is escaped.
   */
  protected readonly userName = escapeMarkup(this.store.selectSnapshot(UserRegistrationState.accountDataFormModel).eMail.trim());
  protected readonly formPath = 'userRegistration.consentNpsForm';
  /**
   * Starts unticked, so that nothing counts as consent until the customer or the stored form sets
   * it. With nonNullable a reset gives false and not null, which keeps the value a plain boolean.
   */
  protected readonly form = new FormGroup({ consentNpsAccepted: new FormControl(false, { nonNullable: true }) });
  private readonly consentControl = this.form.controls.consentNpsAccepted;

  /** Not while the page moves out, with its entries still to be seen. */
  ionViewDidLeave(): void {
    // Going back to the step before also ends here, but then nobody is registered yet and the
    // entries must stay for the next try. Without this check one step back would empty the forms.
    if (this.store.selectSnapshot(AppState.userRegistered)) {
      this.store.dispatch(new ResetRegistrationForms());
    }
  }

  protected toggleConsentNps(): void {
    // Builds the name from the value the control has at this moment, for example
    // ConsentNpsPage.Nps.On for a ticked box.
    this.webtrekk.trackAction(`${this.pageName}.Nps.${this.consentControl.value ? 'On' : 'Off'}`);
  }

  protected async consentNps(): Promise<void> {
    await this.runAction('CompleteRegistration', async () => {
      // A box that was ticked before counts only while its text can be read.
      const hasConsented = !!this.texts.consent() && this.consentControl.value;
      await this.sendEntries({
        send: () => this.completeRegistration(hasConsented),
        take: () => (hasConsented ? this.showEMailConfirmationMessage() : this.openHomePage()),
      });
    });
  }

  /**
   * The order matters: if the account cannot be created, the error leaves here and neither the
   * first visit nor the consent is touched. If only the consent fails, the account exists and the
   * first visit is prepared, but the consent flags stay unset.
   */
  private async completeRegistration(hasConsented: boolean): Promise<void> {
    await this.registration.createAccount();
    this.prepareFirstVisit();
    if (hasConsented) {
      await this.registration.acceptNPS();
      // Set only after acceptNPS has succeeded, so the store does not claim a consent that was not
      // accepted. The one box covers surveys and advertising, hence both flags.
      this.store.dispatch([new SetNpsConsented(true), new SetAdvertisingConsented(true)]);
    }
  }

  /** Before the consent is sent: if that fails, the customer may go home without it. */
  private prepareFirstVisit(): void {
    // A level that the sign-in has already set is kept: after a sign-in that set '2' it remains
    // '2', and without one it becomes '1'.
    if (!this.store.selectSnapshot(UserState.authLevel1)) {
      this.store.dispatch(new SetAuthLevel('1'));
    }
    this.store.dispatch([new SetEMailPreset(true), new SetInsurance1x1MarkerState(true)]);
    if (this.featureToggles.featureEnabled('newCustomerInfo')) {
      this.store.dispatch(new SetShowHowTo(true));
    }
  }

  private showEMailConfirmationMessage(): void {
    const username = this.store.selectSnapshot(AppState.eMail);
    const title = TEXTS.consentNPS.eMailConfirmationTitle;
    // When no text is found, the toast gets an empty string instead of undefined.
    const text = this.textProvider.getText('consentNPS.eMailConfirmationText', { username }) ?? '';
    this.toaster.closeActiveToastWithYesNoButtons();
    // Going home is handed over as a callback, so the page stays open behind the toast until the
    // toaster calls it.
    this.toaster.presentToastWithAcceptButton(title, text, `${this.pageName}.EMailConfirmation`, () => this.openHomePage(), true);
  }

  private async openHomePage(): Promise<void> {
    // Home takes the place of this step in the history, so that going back does not lead into a
    // finished registration.
    await this.routingHandler.navigate([HOME_ROUTE_URL], { replaceUrl: true });
  }
}
