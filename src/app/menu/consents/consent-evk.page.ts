import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective, UpdateFormValue } from '@ngxs/form-plugin';
import { ClearForm } from '../../account/activation/account-activation.actions';
import { ActivationCodeNavigationState } from '../../account/activation/activation-code-navigation-state.model';
import { AfterActivationHandlerService } from '../../account/activation/after-activation-handler.service';
import { AccountPage, LONGEST_STEP } from '../../shell/form-pages/account-page';
import { AppState } from '../../core/app-state/app.state';
import { focusText, focusedElement } from '../../core/common/focus';
import { ToastList } from '../../core/messages/toast-list';
import { escapeMarkup } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { ConsentCheckboxItem } from '../../ui/choices/consent-checkbox-item.component';
import { ClosableHeaderComponent } from '../../ui/headers/closable-header.component';
import { InfoTableLineComponent } from '../../ui/info/info-table-line.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { AgreementHandlerService } from './agreement-handler.service';
import { ConsentText, EvkTexts } from './evk-texts';

/** The page is still seen while it leaves. */
const TIME_TO_LEAVE = 500;
/** Between the two taps of somebody who taps twice on whatever they want to open. */
const LONGEST_DOUBLE_TAP = 600;

/** After the activation: whether contract documents may come by e-mail. Whatever the answer, the way goes on. */
@Component({
  selector: 'app-consent-evk',
  imports: [
    ClosableHeaderComponent,
    ConsentCheckboxItem,
    InfoTableLineComponent,
    IonContent,
    NewHeadlineComponent,
    NewTextComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
  ],
  providers: [EvkTexts],
  templateUrl: './consent-evk.page.html',
  styleUrls: ['../../ui/layout/form-page.css', '../../ui/layout/arriving-text.css'],
  styles: `
    .column {
      padding-top: var(--app-space-8);
    }
    .column.below-message {
      padding-top: 120px;
    }
    form {
      padding-top: 0;
    }
    .revocation {
      margin-top: var(--app-space-32);
    }
    /* The message has one line more */
    @media (width < 360px) {
      .column.below-message {
        padding-top: 144px;
      }
    }
    @media (width >= 768px) {
      .column {
        max-width: calc(var(--app-width-input) + 2 * var(--app-space-16));
        margin-inline: auto;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsentEvkPage extends AccountPage {
  protected override readonly pageName = 'ConsentEvkPage';

  private readonly agreementHandler = inject(AgreementHandlerService);
  private readonly afterActivation = inject(AfterActivationHandlerService);
  private readonly injector = inject(Injector);
  private readonly toasts = inject(ToastList);
  protected readonly articles = inject(EvkTexts);

  protected readonly texts = TEXTS.consentEVK;
  protected readonly eMail = escapeMarkup(this.store.selectSnapshot(AppState.eMail));
  private readonly wanted = this.routingHandler.getRoutingExtrasState<ActivationCodeNavigationState>() ?? {};

  protected readonly formPath = 'userRegistration.consentEvkForm';
  protected readonly consent = new FormControl(false, { nonNullable: true });
  protected readonly form = new FormGroup({ consentEvkAccepted: this.consent });
  private readonly isTicked = toSignal(this.consent.valueChanges, { initialValue: false });
  /** What somebody has agreed to stays as it was read, even if the editors' text arrives only then. */
  protected readonly consentText = linkedSignal<{ article: ConsentText; isTicked: boolean }, ConsentText>({
    source: () => ({ article: this.articles.consent(), isTicked: this.isTicked() }),
    computation: ({ article, isTicked }, former) => (isTicked && former ? former.value : article),
  });

  /** The page has done its part. What the user wants next comes with the contracts, which are on their way. */
  protected readonly dataWasSent = signal(false);
  private readonly title = viewChild.required<unknown, ElementRef<HTMLElement>>(NewHeadlineComponent, { read: ElementRef });
  /** The message of the activation stays until it is closed. Nobody shall consent to what they cannot read below it. */
  protected readonly isBelowMessage = computed(() => {
    const toast = this.toasts.current();
    return toast?.kind === 'plain' && toast.type === 'SuccessPermanent';
  });

  constructor() {
    super();
    // The store still has what the former person has ticked on this device.
    this.store.dispatch(new UpdateFormValue({ path: this.formPath, value: this.form.getRawValue() }));
  }

  protected toggleConsentEvk(): void {
    this.webtrekk.trackAction(`${this.pageName}.Evk.${this.consent.value ? 'On' : 'Off'}`);
  }

  protected async consentEvk(): Promise<void> {
    await this.runAction('CompleteRegistration', async () => {
      const step = this.startStep();
      await this.loadingStep.loadAndShow(
        '',
        () => this.giveConsent(step),
        goOn => goOn(),
        { signal: step, tellsAnyway: this.texts.title, longestTime: LONGEST_STEP },
      );
    });
  }

  /** Goes on without the consent. Who does not want to wait for what follows returns to the tab page. */
  protected async onCloseButtonClickedEvent(): Promise<void> {
    await this.runOnce(() => (this.dataWasSent() ? this.routingHandler.navigateBackToTabPage() : this.navigateToNextPage()));
    setTimeout(() => this.store.dispatch(new ClearForm()), TIME_TO_LEAVE);
  }

  /**
   * Gives what the page does once the overlay has gone, below which nobody would hear a message. Whoever has left the page
   * is led nowhere, but must not believe that the insurer has a consent which it has not got.
   */
  private async giveConsent(step: AbortSignal): Promise<() => unknown> {
    try {
      if (this.consent.value) {
        await this.agreementHandler.setEvkAgreement();
      }
      return () => !step.aborted && this.navigateToNextPage();
    } catch (error) {
      return () => (step.aborted ? this.loadingStep.showError(error, '', step, this.texts.title) : this.showFailure(error));
    }
  }

  /** Done when the page has been left, or has begun to wait. */
  private navigateToNextPage(): Promise<void> {
    return new Promise((resolve, reject) => {
      const showWait = () => {
        this.dataWasSent.set(true);
        afterNextRender(() => this.goOnAtTitle(), { injector: this.injector });
        // The second tap on the X must not end the wait that the first one has begun.
        setTimeout(resolve, LONGEST_DOUBLE_TAP);
      };
      this.afterActivation.leadOn(this.wanted, this.startStep(), showWait).then(resolve, reject);
    });
  }

  /** For keyboard and screen reader, when the button that was pressed has gone with the form. */
  private goOnAtTitle(): void {
    if (!focusedElement()) {
      focusText(this.title().nativeElement);
    }
  }
}
