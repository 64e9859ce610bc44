/*
 * Shows the current submission with its questions and offers two ways out: to the camera for new
 * photographs, or back. What is shown derives from one linked signal on the store, which takes
 * over refreshed data but holds on to the submission it began with. From the user's decision on it
 * follow the wording of the hint, the starting state of the rows and the name of the tracked
 * action. Checking and starting a recording is left to the resubmission handler.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import type { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { TEXTS } from '../../core/texts/text-table';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { skipNextPageTransition } from '../../shell/navigation/page-transition';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TimelineOpenerService } from '../../shell/navigation/timeline-opener.service';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { TertiaryButtonComponent } from '../../ui/buttons/tertiary-button.component';
import { ClosableHeaderComponent } from '../../ui/headers/closable-header.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { FormInputRowContainerComponent } from '../../ui/layout/form-input-row-container.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { insertDay } from '../rules/insert-day';
import { isFixedByUserIntervention } from '../rules/submission-rules';
import { SubmissionViewBeanState } from '../views/submission-view-beans.state';
import { SubmissionViewBean } from '../views/view-beans.model';
import { PageMessageComponent } from './page-message.component';
import { ResubmissionHandlerService } from './resubmission-handler.service';
import { SubmissionErrorInformationEntryComponent } from './submission-error-information-entry.component';

/**
 * The insurer's questions about a sent submission, and the way to photograph its documents anew. Questions that were
 * answered can still be read.
 */
@Component({
  selector: 'app-submission-error-information-modal',
  imports: [
    ButtonRowContainerComponent,
    ClosableHeaderComponent,
    FormInputRowContainerComponent,
    IconComponent,
    IonContent,
    PageMessageComponent,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    SubmissionErrorInformationEntryComponent,
    TertiaryButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './submission-error-information-modal.page.html',
  styleUrl: './submission-error-information-modal.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubmissionErrorInformationModalPage implements ViewWillEnter, ViewDidEnter {
  static readonly COMPONENT_NAME = 'SubmissionErrorInformationModalPage';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly timeline = inject(TimelineOpenerService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly resubmission = inject(ResubmissionHandlerService);

  protected readonly isOstrela = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';
  /** Follows what is refreshed meanwhile. When another paper becomes current, this page is about to be left. */
  protected readonly viewBean = linkedSignal<SubmissionViewBean | undefined, SubmissionViewBean | undefined>({
    source: inject(Store).selectSignal(SubmissionViewBeanState.currentSubmissionViewBean),
    // Beginning with S1, a refreshed S1 replaces the value, while S2 or undefined keeps the former
    // S1. Without a former value the current one is taken, so a submission that arrives late still
    // appears. Otherwise the questions would change or vanish before the eyes of someone leaving.
    computation: (current, former) => (former?.value && former.value.id !== current?.id ? former.value : current),
  });
  /**
   * Must be declared after viewBean and before expandedReceipt, since class fields are set up in
   * order and expandedReceipt reads this one at once.
   */
  protected readonly userHasFixedError = computed(() => isFixedByUserIntervention(this.viewBean()?.userIntervention));
  protected readonly hintMessage = computed(() => {
    const { pageMessageResolved, pageMessage } = TEXTS.submissionErrorInformation;
    // Puts the day into the sentence: "09.03.2026-10:15:30" appears there as 09.03.2026. It is
    // computed anew when a refresh changes the decision or the date.
    return insertDay(this.userHasFixedError() ? pageMessageResolved : pageMessage, this.viewBean()?.submissionDate);
  });
  /** Only at first: what the user has opened since then stays open. */
  protected readonly expandedReceipt = this.userHasFixedError() ? '' : 'all';

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(SubmissionErrorInformationModalPage.COMPONENT_NAME);
  }

  /** Without a paper, as in the history of a browser, there is nothing to ask about. */
  ionViewDidEnter(): void {
    // Asks the held value and not the store, so a submission that was merely replaced in the store
    // does not send the user to the timeline.
    if (!this.viewBean()) {
      void this.timeline.open('general', true);
    }
  }

  protected async onStartErrorProcessingClicked(): Promise<void> {
    const viewBean = this.viewBean();
    // Without a submission a tap has no effect. Failures while starting need no handling here, as
    // the handler turns them into toasts.
    if (viewBean) {
      await this.resubmission.startRecording(viewBean.id);
    }
  }

  protected async onAbortClicked(): Promise<void> {
    // "Close" stands for leaving answered questions, "EditLater" for leaving open ones.
    this.webtrekk.trackAction(`SubmissionErrorInformationModalPage.${this.userHasFixedError() ? 'Close' : 'EditLater'}`);
    // Comes before navigateBack(), so that the transition to be skipped is the one of this return.
    skipNextPageTransition();
    await this.routingHandler.navigateBack();
  }
}
