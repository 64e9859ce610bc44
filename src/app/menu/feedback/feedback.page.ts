/*
 * Collects score, topic, text and consent to contact in a reactive form that is mirrored in
 * FeedbackState, and sends them on submit. The form starts from a reset with the preset score; on
 * submit it is checked, and the handler service then builds the payload from the store, not from
 * the form object. Success empties the form, closes the pages and thanks the user, while a failure
 * leaves the input in place. If the page is left before the answer, only the message remains to be
 * shown.
 */
import { ChangeDetectionStrategy, Component, OnInit, booleanAttribute, inject, input, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { RequestFormPage } from '../../shell/form-pages/request-form-page';
import { HeltravaFormHelperService } from '../../core/forms/heltrava-form-helper.service';
import { isIncomplete } from '../../core/forms/is-incomplete';
import { requiredField } from '../../core/forms/required-field';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { TEXTS } from '../../core/texts/text-table';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { LinkComponent } from '../../ui/buttons/link.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { EMPTY_CHOICE } from '../../ui/choices/key-value-entry.model';
import { ToggleInputItem } from '../../ui/choices/toggle-input-item.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { MenuTopicHeaderComponent } from '../topics/menu-topic-header.component';
import { AppFeedbackHandlerService } from './app-feedback-handler.service';
import { ResetFeedbackForm } from './feedback.actions';
import { NetPromoterComponent } from './net-promoter.component';
import { TextFeedbackComponent } from './text-feedback.component';

const BEST_SCORE = 10;
/**
 * The blank entry has to stay first, because TextFeedbackComponent takes the first entry when it
 * checks for a missing choice.
 */
const SCOPES = [EMPTY_CHOICE, 'Allgemein', 'Postfach', 'Senden von Dokumenten', 'Vertrag', 'Sonstiges'];

/** How the user likes the app, and why. It opens above the menu, and after the deletion of an account without it. */
@Component({
  selector: 'app-feedback',
  imports: [
    ButtonRowContainerComponent,
    IonContent,
    LinkComponent,
    MenuTopicHeaderComponent,
    NetPromoterComponent,
    NewHeadlineComponent,
    NgxsFormDirective,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    TextFeedbackComponent,
    ToggleInputItem,
    TranslatePipe,
  ],
  templateUrl: './feedback.page.html',
  styleUrl: '../../ui/layout/form-page.css',
  styles: `
    p {
      margin: 0 0 var(--app-space-16);
      color: var(--app-text-lighter);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FeedbackPage extends RequestFormPage implements OnInit {
  protected override readonly pageName = 'FeedbackPage';

  private readonly formHelper = inject(HeltravaFormHelperService);
  private readonly feedback = inject(AppFeedbackHandlerService);
  private readonly menuHelper = inject(MenuHelper);
  private readonly toaster = inject(ToasterService);

  readonly calledFromMenu = input(false, { transform: booleanAttribute });
  /**
   * Handles undefined being passed explicitly, where the input's initial value would not apply.
   * Only a missing score becomes 10; 5 stays 5.
   */
  readonly presetValue = input(BEST_SCORE, { transform: (score?: number) => score ?? BEST_SCORE });

  /**
   * Made up of the name of FeedbackState and the key in its model; renaming either there means
   * changing it here.
   */
  protected readonly formPath = 'feedback.feedbackForm';
  /**
   * The controls bear the same names as the fields of Feedback, so that values fit when they pass
   * between form and store.
   */
  protected readonly form = new FormGroup({
    feedbackScore: new FormControl(BEST_SCORE, { nonNullable: true }),
    feedbackText: requiredField(),
    feedbackScope: requiredField(),
    allowContact: new FormControl(false, { nonNullable: true }),
  });
  protected readonly isIncomplete = isIncomplete(this.form);
  /**
   * Key and value are the same, so the wording on display is also what gets sent: choosing
   * 'Vertrag' sends 'Vertrag'.
   */
  protected readonly scopeKVList = SCOPES.map(scope => ({ key: scope, value: scope }));
  /** From the first attempt to send on, the fields tell what is missing. */
  protected readonly checkSelection = signal(false);

  /**
   * Inputs are not yet set in the constructor, so the preset score can be read here at the
   * earliest. The reset also drops what an earlier visit left in the store.
   */
  ngOnInit(): void {
    this.store.dispatch(new ResetFeedbackForm(this.presetValue()));
  }

  protected showFeedbackInfo(): void {
    const { feedbackInfoTitle, feedbackInfoText } = TEXTS.feedback;
    this.webtrekk.trackAction(`${this.pageName}.FeedbackInfo`);
    // Accepting the information needs no further action, hence the empty callback.
    this.toaster.presentToastWithAcceptButton(feedbackInfoTitle, feedbackInfoText, this.pageName, () => {});
  }

  protected async submitFeedback(): Promise<void> {
    // Set before the check, so that a failed attempt shows the messages too. It stays set until a
    // successful sending.
    this.checkSelection.set(true);
    if (this.formHelper.checkValidityOfForm(this.form)) {
      this.webtrekk.trackAction(`${this.pageName}.feedback.Send`);
      await this.runRequest(step => this.send(step));
    }
  }

  /** Whoever has left the page is told the outcome all the same. */
  private async send(step: AbortSignal): Promise<void> {
    const send = () => this.feedback.sendAppFeedback(true);
    // The callback for success gets the signal, because it has to behave differently once the page
    // has been left. The text is read now, before the form can be emptied.
    await this.loadingStep.loadAndShow('', send, () => this.thank(step), {
      signal: step,
      tellsAnyway: TEXTS.feedback.pageTitle,
      sent: this.form.controls.feedbackText.value,
    });
  }

  private thank(step: AbortSignal): void {
    // An aborted step means that this page is no longer the current one: closing overlays or
    // resetting the form would then hit whatever the user has opened since.
    if (!step.aborted) {
      this.checkSelection.set(false); // while it closes, the empty form is nobody's mistake
      this.store.dispatch(new ResetFeedbackForm(this.presetValue()));
      // Not awaited, so the thanks do not wait for the pages to close.
      void this.menuHelper.closeAllOverlays();
    }
    this.store.dispatch(new ShowMessageAsToast(TEXTS.feedback.feedbackSent, 'SuccessPermanent'));
  }
}
