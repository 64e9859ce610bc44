/*
 * Checks whether a submission may be corrected now and, if so, prepares the recording and opens
 * it. The checks run from the immediate ones on state and features to those that must be awaited,
 * and the first that fails ends the attempt. Refusals decided here and errors thrown on the way
 * both end in refuse(), which shows a toast. Neither the reference nor the receipt type is touched
 * before all checks have passed.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { oneAtATime } from '../../core/common/one-at-a-time';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToastType } from '../../core/messages/message.model';
import { ToasterService } from '../../core/messages/toaster.service';
import { RECORD_SUBMISSION_ROUTE_URL, SUBMISSION_ERROR_INFORMATION_ROUTE_URL } from '../../core/navigation/route-paths';
import { SetReceiptTypeToRecord } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { FreeSpaceHandlerService } from '../../recording/free-space-handler.service';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { MaintenanceHandlerService } from '../../shell/status-pages/maintenance-handler.service';
import { ToBeSentSubmissionsState } from '../../submission/queue/to-be-sent-submissions.state';
import { isComplete } from '../../submission/unsent/unsent-submission.model';
import { SetReferenceSubmissionId } from '../../submission/unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../../submission/unsent/unsent-submissions.state';

const texts = TEXTS.submissionErrorInformation;

/** Leads from the insurer's questions about a submission to the camera. What is photographed there goes out as its correction. */
@Injectable({ providedIn: 'root' })
export class ResubmissionHandlerService {
  static readonly COMPONENT_NAME = 'ResubmissionHandlerService';

  private readonly store = inject(Store);
  private readonly toaster = inject(ToasterService);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly maintenance = inject(MaintenanceHandlerService);
  private readonly freeSpace = inject(FreeSpaceHandlerService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly errorMessages = inject(ErrorMessageMapperService);
  private readonly oneAtATime = oneAtATime();

  /** Whoever cannot go on is told why. */
  async startRecording(submissionId: string): Promise<void> {
    // Further taps during a running attempt must not start a second one, or the same steps and
    // navigation would happen twice.
    await this.oneAtATime(() => this.start(submissionId));
  }

  private async start(submissionId: string): Promise<void> {
    try {
      // The route is checked last because the awaited checks before it take time. Asked earlier,
      // the answer could be out of date by the time of navigation.
      if (this.mayCorrect(submissionId) && (await this.canRecord()) && (await this.isStillAsked())) {
        // Takes back the toast that an earlier attempt for this submission may have left. It is
        // found by the id that mayCorrect() passes to refuse().
        this.toaster.withdrawToast(submissionId);
        // Has to precede the navigation, so that the recording page already finds which submission
        // is corrected and what is to be recorded.
        this.store.dispatch([new SetReferenceSubmissionId(submissionId), new SetReceiptTypeToRecord('foto')]);
        // The recording takes the place of the questions in the history, so going back does not
        // lead to them.
        await this.routingHandler.navigate([RECORD_SUBMISSION_ROUTE_URL], { replaceUrl: true });
      }
    } catch (error) {
      this.refuse(this.errorMessages.getErrorMessageFor(error), 'Error');
    }
  }

  private mayCorrect(submissionId: string): boolean {
    if (this.store.selectSnapshot(SessionState.isBrowser)) {
      return this.refuse(texts.actionNotAvailableInBrowser, 'Alert');
    }
    if (this.featureToggles.featureDisabled('submissionEnabled')) {
      return this.refuse(texts.actionNotAvailable, 'Alert');
    }
    // Comes after the two checks above, so taps where sending is impossible are not counted, but
    // taps refused further down are.
    this.webtrekk.trackAction('SubmissionErrorInformationModalPage.Resubmit');
    const isAnswered = this.store.selectSnapshot(ToBeSentSubmissionsState.isBeingCorrected(submissionId));
    return isAnswered || this.hasOtherDocuments(submissionId)
      ? this.refuse(texts.otherUnsentSubmissionExists, 'Error', submissionId)
      : true;
  }

  /** They would go out as a part of the correction. What an ended app has left without any document does not count. */
  private hasOtherDocuments(submissionId: string): boolean {
    const { unsentReceipts = [] } = this.store.selectSnapshot(UnsentSubmissionsState.currentSubmission) ?? {};
    // Complete receipts with reference S1 do not stand in the way of correcting S1, but with no
    // reference or with S2 they do. An empty list lets any submission pass, whatever the reference
    // says.
    return unsentReceipts.some(isComplete) && this.store.selectSnapshot(UnsentSubmissionsState.referenceSubmissionId) !== submissionId;
  }

  private async canRecord(): Promise<boolean> {
    // Under maintenance the free space is not asked for, and no toast is added here.
    return !(await this.maintenance.checkSubmissionMaintenanceError()) && this.freeSpace.isRoomLeft();
  }

  /** Until everything is checked, the person may have closed the questions or signed out. */
  private async isStillAsked(): Promise<boolean> {
    return (await this.routingHandler.getCurrentRoute()) === SUBMISSION_ERROR_INFORMATION_ROUTE_URL;
  }

  /**
   * The literal type false lets a check refuse and return its result in one expression.
   */
  private refuse(reason: string, type: ToastType, about?: string): false {
    this.store.dispatch(new ShowMessageAsToast(reason, type, undefined, about));
    return false;
  }
}
