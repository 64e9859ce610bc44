import { Directive, Signal, effect, inject, untracked } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { oneAtATime } from '../../core/common/one-at-a-time';
import { ToasterService } from '../../core/messages/toaster.service';
import { followSteps } from '../../core/navigation/page-steps';
import { TEXTS } from '../../core/texts/text-table';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { ToggleInputItem } from '../../ui/choices/toggle-input-item.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { MenuTopicHeaderComponent } from '../topics/menu-topic-header.component';
import { ConsentChangesService } from './consent-changes.service';

export const MANAGE_CONSENT_PARTS = [
  IonContent,
  MenuTopicHeaderComponent,
  NewPagetitleComponent,
  NewTextComponent,
  NgxsFormDirective,
  PageValidationMessageComponent,
  ReactiveFormsModule,
  TenantPictureComponent,
  ToggleInputItem,
];

/** With the labels of its buttons. */
export interface Question {
  title: string;
  text: string;
  yes: string;
  no: string;
}

/** A page above the menu with the switch of one consent. Nothing changes before the user has answered a question. */
@Directive()
export abstract class ManageConsentPage implements ViewWillEnter {
  private readonly webtrekk = inject(WebtrekkService);
  private readonly toaster = inject(ToasterService);
  private readonly menuHelper = inject(MenuHelper);
  protected readonly store = inject(Store);
  private readonly startStep = followSteps();
  protected readonly consents = inject(ConsentChangesService);

  /** Its name in the analytics. */
  protected abstract readonly pageName: string;
  /** Nothing as long as that is not known. */
  protected abstract readonly isGiven: Signal<boolean | undefined>;
  /** If need be. */
  protected abstract readConsent(step: AbortSignal): Promise<void>;

  protected readonly pageTitle = TEXTS.setup.changeDigitalConsent;
  protected readonly formPath = 'accountActivation.consentDocumentsForm';
  /** Each page shows one of them, but the store takes over the whole form. */
  protected readonly form = new FormGroup({
    consentDocumentsAccepted: new FormControl(false, { nonNullable: true }),
    consentDseAccepted: new FormControl(false, { nonNullable: true }),
  });
  private readonly oneAtATime = oneAtATime();
  private isAsking = false;

  constructor() {
    // The page may open before the insurer has told which consents it has.
    effect(() => {
      this.isGiven();
      untracked(() => this.showWhatHolds());
    });
  }

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(this.pageName);
    void this.readConsent(this.startStep());
  }

  /** Without a yes, or when the change fails, the switch returns to what holds. */
  protected async ask({ title, text, yes, no }: Question, change: () => Promise<void>): Promise<void> {
    // Whoever switches back while the question is open has answered it.
    const isWithdrawn = this.toaster.closeActiveToastWithYesNoButtons();
    if (!isWithdrawn) {
      this.isAsking = true;
      const answer = await this.toaster.ask(title, text, this.pageName, yes, no);
      this.isAsking = false;
      if (answer === 'yes') {
        await change();
      }
    }
    this.consents.showStoredConsents();
  }

  private showWhatHolds(): void {
    if (this.isAsking) {
      // The consent has changed meanwhile: the open question asks to give what is given already, or to revoke what is not.
      this.toaster.closeActiveToastWithYesNoButtons();
    }
    this.consents.showStoredConsents();
  }

  protected async change(action: string, change: (step: AbortSignal) => Promise<boolean>): Promise<void> {
    await this.oneAtATime(async () => {
      this.webtrekk.trackAction(`${this.pageName}.${action}`);
      const step = this.startStep();
      const isDone = await change(step);
      // Left meanwhile, the page must not close what the user does now.
      if (isDone && !step.aborted) {
        await this.menuHelper.onCloseButtonClickedEvent(true);
      }
    });
  }
}
