import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { Store } from '@ngxs/store';
import { ClearForm, PresetConsentInForm } from '../../account/activation/account-activation.actions';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { RemoveHiddenHint } from '../../core/app-state/app.actions';
import { HidePageValidationMessage, ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { TEXTS } from '../../core/texts/text-table';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { UserState } from '../../core/user-state/user.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../ui/buttons/secondary-button.component';
import { ToggleInputItem } from '../../ui/choices/toggle-input-item.component';
import { ClosableHeaderComponent } from '../../ui/headers/closable-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { AgreementHandlerService } from './agreement-handler.service';

const DOCUMENTS_HINT = 'documents';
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
  styleUrl: '../../ui/layout/form-page.css',
  styles: `
    app-new-text {
      display: block;
      max-width: var(--app-width-input); /* as wide as the switch below it */
      margin-inline: auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DigitalDocumentsConsentPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'DigitalDocumentsConsentPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly step = inject(LoadingStepService);
  private readonly toaster = inject(ToasterService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly agreementHandler = inject(AgreementHandlerService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly consent = new FormControl(false, { nonNullable: true });
  protected readonly form = new FormGroup({
    consentDocumentsAccepted: this.consent,
    // Not asked here, but the store would lose it: it takes over the whole form.
    consentDseAccepted: new FormControl(false, { nonNullable: true }),
  });
  protected readonly isAccepted = toSignal(this.consent.valueChanges, { initialValue: false });
  private isInProgress = false;

  constructor() {
    const isDseNeeded = this.store.selectSnapshot(UserState.dseConsentNeeded);
    this.store.dispatch(new PresetConsentInForm(this.isActivated(), !isDseNeeded));
  }

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(DigitalDocumentsConsentPage.COMPONENT_NAME);
  }

  protected async activateMailbox(): Promise<void> {
    if (!this.consent.value || this.isInProgress) {
      return;
    }
    this.isInProgress = true;
    try {
      const isDone = this.isActivated() || (await this.giveConsent());
      // Left meanwhile, the page must not take the user away from the one that follows.
      if (isDone && !this.destroyRef.destroyed) {
        await this.routingHandler.navigateBackToTabPage();
      }
    } finally {
      this.isInProgress = false;
    }
  }

  protected async onCloseButtonClickedEvent(): Promise<void> {
    this.webtrekk.trackAction(`${DigitalDocumentsConsentPage.COMPONENT_NAME}.Abort`);
    await this.routingHandler.navigateBackToTabPage();
    setTimeout(() => this.store.dispatch(new ClearForm()), TIME_TO_LEAVE);
  }

  /** False when the user is to try again, or has signed out meanwhile. */
  private giveConsent(): Promise<boolean> {
    this.webtrekk.trackAction(`${DigitalDocumentsConsentPage.COMPONENT_NAME}.Activate`);
    this.store.dispatch(new HidePageValidationMessage());
    this.toaster.closeActiveToast(); // the failure of the former attempt, which would hide the success of this one
    return this.step.loadAndShow(
      ' (4)',
      () => this.agreementHandler.setPostboxAgreement(),
      isGiven => isGiven && this.tellThatMailboxIsActivated(),
    );
  }

  private tellThatMailboxIsActivated(): void {
    // Should the postbox be closed again, the timeline offers it anew.
    this.store.dispatch([
      new RemoveHiddenHint(DOCUMENTS_HINT),
      new ShowMessageAsToast(TEXTS.receiveDocuments.activateMailboxSuccessfully, 'Success'),
    ]);
  }

  private isActivated(): boolean {
    return !!this.store.selectSnapshot(UserState.postboxActivated);
  }
}
