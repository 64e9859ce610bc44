import { ChangeDetectionStrategy, Component, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { ClearForm } from '../../account/activation/account-activation.actions';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { UserState } from '../../core/user-state/user.state';
import { FormPage } from '../../shell/form-pages/form-page';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../ui/buttons/secondary-button.component';
import { ToggleInputItem } from '../../ui/choices/toggle-input-item.component';
import { ClosableHeaderComponent } from '../../ui/headers/closable-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { ConsentChangesService } from './consent-changes.service';

/** The page is still seen while it leaves. */
const TIME_TO_LEAVE = 500;

/** Here the user agrees to get the insurer's letters in the app instead of on paper. */
@Component({
  selector: 'app-digital-documents-consent',
  imports: [
    ButtonRowContainerComponent,
    ClosableHeaderComponent,
    IonContent,
    NewPagetitleComponent,
    NewTextComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    SecondaryButtonComponent,
    TenantPictureComponent,
    ToggleInputItem,
    TranslatePipe,
  ],
  templateUrl: './digital-documents-consent.page.html',
  styleUrls: ['../../ui/layout/form-page.css', './consent-page.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DigitalDocumentsConsentPage extends FormPage {
  protected override readonly pageName = 'DigitalDocumentsConsentPage';

  private readonly consents = inject(ConsentChangesService);

  protected readonly consent = new FormControl(false, { nonNullable: true });
  protected readonly form = new FormGroup({
    consentDocumentsAccepted: this.consent,
    // Not asked here, but the store would lose it: it takes over the whole form.
    consentDseAccepted: new FormControl(false, { nonNullable: true }),
  });
  protected readonly isAccepted = toSignal(this.consent.valueChanges, { initialValue: false });
  private readonly isPostboxOpen = this.store.selectSignal(UserState.postboxActivated);

  constructor() {
    super();
    this.consents.showStoredConsents();
    // Whoever has left the page while the consent was on its way, and comes back, sees its answer.
    effect(() => this.isPostboxOpen() && untracked(() => this.consents.showStoredConsents()));
  }

  protected async activateMailbox(): Promise<void> {
    if (!this.consent.value) {
      return;
    }
    await this.runOnce(async () => {
      const step = this.startStep();
      const isDone = this.isActivated() || (await this.giveConsent(step));
      // Left meanwhile, the page must not take the user away from the one that follows.
      if (isDone && !step.aborted) {
        await this.routingHandler.navigateBackToTabPage();
      }
    });
  }

  protected async onCloseButtonClickedEvent(): Promise<void> {
    this.webtrekk.trackAction(`${this.pageName}.Abort`);
    await this.routingHandler.navigateBackToTabPage();
    setTimeout(() => this.store.dispatch(new ClearForm()), TIME_TO_LEAVE);
  }

  /** False when the user is to try again, or has signed out meanwhile. */
  private giveConsent(step: AbortSignal): Promise<boolean> {
    this.webtrekk.trackAction(`${this.pageName}.Activate`);
    return this.consents.givePostboxConsent(step);
  }

  private isActivated(): boolean {
    return !!this.isPostboxOpen();
  }
}
