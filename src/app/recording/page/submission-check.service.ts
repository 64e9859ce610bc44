/*
 * Decides from the current submission whether it is sent at once, after a question, or not at all.
 * A submission made up of travel supplements alone stops with a message; a remark on the pictures
 * lets the user choose between looking again and sending; otherwise it goes out directly. Both
 * ways of sending end in sendSubmission, which moves on to the timeline only after success.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { ToasterService } from '../../core/messages/toaster.service';
import { LoadingService } from '../../core/overlay/loading.service';
import { TEXTS } from '../../core/texts/text-table';
import { skipNextPageTransition } from '../../shell/navigation/page-transition';
import { TimelineOpenerService } from '../../shell/navigation/timeline-opener.service';
import { SubmissionHandlerService } from '../../submission/request/submission-handler.service';
import { UnsentReceipt } from '../../submission/unsent/unsent-submission.model';
import { UnsentSubmissionsState } from '../../submission/unsent/unsent-submissions.state';
import { RecordSubmissionHandlerService } from '../capture/record-submission-handler.service';
import { describeEvaluation } from './picture-evaluation';

/** Looks through the documents before they are sent, and then shows them in the timeline. */
@Injectable({ providedIn: 'root' })
export class SubmissionCheckService {
  static readonly COMPONENT_NAME = 'SubmissionCheckService';

  private readonly store = inject(Store);
  private readonly toaster = inject(ToasterService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly loading = inject(LoadingService);
  private readonly timeline = inject(TimelineOpenerService);
  private readonly submissionHandler = inject(SubmissionHandlerService);
  private readonly recordSubmissionHandler = inject(RecordSubmissionHandlerService);

  async checkSubmissionContentAndSend(): Promise<void> {
    const receipts = this.store.selectSnapshot(UnsentSubmissionsState.currentSubmission)?.unsentReceipts ?? [];
    // False while the feature is switched off, and then the receipts are not evaluated at all. An
    // empty description counts as no remark.
    const evaluation = this.featureToggles.featureEnabled('imageTypeEvaluation') && describeEvaluation(receipts);
    // Asked first, so the question about the pictures does not appear for a submission that cannot
    // go out yet.
    if (this.isTravelSupplementAlone(receipts)) {
      this.askForDocuments();
    } else if (evaluation) {
      this.askAboutEvaluation(evaluation);
    } else {
      await this.sendSubmission();
    }
  }

  /**
   * The length is checked because every is true for an empty list. No receipts give false here,
   * one supplement gives true, and a supplement with one other document gives false.
   */
  private isTravelSupplementAlone(receipts: UnsentReceipt[]): boolean {
    return receipts.length > 0 && receipts.every(receipt => this.submissionHandler.unsentReceiptIsTravelSupplement(receipt));
  }

  private askForDocuments(): void {
    const { travelSubmissionErrorTitle, travelSubmissionErrorMessage, travelSubmissionErrorButton } = TEXTS.recordSubmission;
    this.toaster.presentToastWithAcceptButton(
      travelSubmissionErrorTitle,
      travelSubmissionErrorMessage,
      'RecordSubmissionPage.TravelSubmissionError',
      () => {},
      false,
      travelSubmissionErrorButton,
    );
  }

  /**
   * The callbacks stand in the order of the button labels: the first leaves the user on the page
   * to check, the second sends regardless of the remark.
   */
  private askAboutEvaluation(evaluation: string): void {
    const { title, check, send } = TEXTS.recordSubmission.evaluation;
    this.toaster.presentToastWithYesNoButtons(
      title,
      evaluation,
      'RecordSubmissionPage.ImageTypeEvaluation',
      () => {},
      () => void this.sendSubmission(),
      check,
      send,
    );
  }

  /** After a failure, of which the user has been told, the documents are still on the page. */
  private async sendSubmission(): Promise<void> {
    if (await this.recordSubmissionHandler.sendSubmission()) {
      // Has to be set before the timeline is opened, since it applies to the next page change. The
      // loading indicator goes last and so covers that change.
      skipNextPageTransition();
      await this.timeline.open('outbox');
      await this.loading.dismissLoading();
    }
  }
}
