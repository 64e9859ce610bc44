import { ChangeDetectionStrategy, Component, ElementRef, computed, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { AccountPage } from '../../shell/form-pages/account-page';
import { focusText } from '../../core/common/focus';
import { ToasterService } from '../../core/messages/toaster.service';
import { HEALTH_IGNORE_LOGINSTATE_ROUTE_URL } from '../../core/navigation/route-paths';
import { TEXTS } from '../../core/texts/text-table';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../ui/buttons/secondary-button.component';
import { ToggleInputItem } from '../../ui/choices/toggle-input-item.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { EgaHandlerService } from './ega-handler.service';
import { EgaTerms } from './ega-terms';

/** The terms of the electronic health record. Whoever accepts them opens it. */
@Component({
  selector: 'app-ega-consent',
  imports: [
    IonContent,
    NewHeadlineComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    SecondaryButtonComponent,
    TextHeaderComponent,
    ToggleInputItem,
  ],
  providers: [EgaTerms],
  templateUrl: './ega-consent.page.html',
  styleUrls: ['../../ui/layout/form-page.css', '../../ui/layout/arriving-text.css', './ega-consent.page.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EgaConsentPage extends AccountPage {
  static readonly COMPONENT_NAME = 'EgaConsentPage';

  protected override readonly pageName = EgaConsentPage.COMPONENT_NAME;

  private readonly healthRecord = inject(EgaHandlerService);
  protected readonly terms = inject(EgaTerms);

  protected readonly texts = TEXTS.consentEga;
  protected readonly loadingText = TEXTS.loadingCmsContent;
  protected readonly formPath = 'egaRegistration.consentEgaForm';
  protected readonly consent = new FormControl(false, { nonNullable: true });
  protected readonly form = new FormGroup({ consentAccepted: this.consent });
  /** In the place of the consent while there is no text: what the user has accepted before does not show then. */
  protected readonly nothingToAccept = new FormControl({ value: false, disabled: true }, { nonNullable: true });
  private readonly isAccepted = toSignal(this.consent.valueChanges, { initialValue: false });
  protected readonly canContinue = computed(() => this.isAccepted() && !!this.terms.articles());

  private readonly articles = viewChild.required<ElementRef<HTMLElement>>('articles');
  private readonly toggle = viewChild.required(ToggleInputItem);

  constructor() {
    super();
    // It stays until it is closed, and would lie over the first lines of the terms.
    inject(ToasterService).withdrawToast(TEXTS.enterActivationCode.activationSuccessToast);
    void this.terms.load();
  }

  protected loadAgain(): void {
    void this.terms.load();
    focusText(this.articles().nativeElement); // The button vanishes.
  }

  protected back(): void {
    this.webtrekk.trackAction(`${this.pageName}.Back`);
    void this.routingHandler.navigateBack();
  }

  /** The return key sends the form, too, even when the button is disabled. */
  protected async createAccount(): Promise<void> {
    if (!this.canContinue()) {
      this.toggle().handleError();
      return;
    }
    await this.runAction('CompleteRegistration', async () => {
      const step = this.startStep();
      await this.healthRecord.startElectronicHealthRecord(step);
      // Left meanwhile, the page must not take the user away from the next one.
      if (!step.aborted) {
        // Needs no login: the record lies in front of it, and the user has been signed out.
        await this.routingHandler.navigate([HEALTH_IGNORE_LOGINSTATE_ROUTE_URL], { replaceUrl: true });
      }
    });
  }
}
