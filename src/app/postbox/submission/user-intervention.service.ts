import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { filter, firstValueFrom } from 'rxjs';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { LONGEST_CHANGE } from '../../backend/frame/with-time-limit';
import { SubmissionAdapterService } from '../../backend/submission/submission-adapter.service';
import { Submission } from '../../backend/submission/submission.model';
import { formatDate } from '../../core/common/dates';
import { DataOwnerService, Wish } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { hasLeftPage } from '../../core/navigation/page-steps';
import { LoadSubmissions } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { underTitle } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';
import { ToBeSentSubmissionsState } from '../../submission/queue/to-be-sent-submissions.state';
import { SetUserInterventionOfSubmission } from '../lists/sent-submissions.actions';
import { SentSubmissionsState } from '../lists/sent-submissions.state';
import { isFixedByUserIntervention } from '../rules/submission-rules';

export type Decision = 'ACCEPTED' | 'CANCELLED';

/** Of a decision, with the list that is read afterwards. */
export const LONGEST_DECISION = 90_000;

const TITLES: Record<Decision, string> = {
  ACCEPTED: TEXTS.hints.documentErrorProcessing.acceptButton,
  CANCELLED: TEXTS.submissionEventInformation.buttonSetCancelled,
};

/** What the user has decided about sent documents: to close the insurer's questions, or that the matter is done. */
@Injectable({ providedIn: 'root' })
export class UserInterventionService {
  static readonly COMPONENT_NAME = 'UserInterventionService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly adapter = inject(SubmissionAdapterService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly toaster = inject(ToasterService);

  /**
   * Done when the list says what the insurer has made of the decision. One that has not arrived is taken back, and the user
   * told, also after the page of the `step` was left. What a logout has cut off goes on at the same person's next login.
   */
  async decide(submissionId: string, decision: Decision, step?: AbortSignal): Promise<void> {
    const submission = this.find(submissionId);
    if (!submission) {
      this.logger.log(UserInterventionService.COMPONENT_NAME, 'There is no such submission', submissionId);
      return;
    }
    this.toaster.withdrawToast(submissionId);
    const wish = this.dataOwner.startWish(`Decision about submission ${submissionId}`);
    const visit = this.dataOwner.startVisit();
    this.store.dispatch(new SetUserInterventionOfSubmission(submissionId, decision, formatDate(new Date(), 'DD.MM.YYYY-HH:mm:ss')));
    const isAccepted = await this.send(submission, decision);
    if (!(await this.readList(wish)) || isAccepted || this.hasArrived(submissionId, decision)) {
      return;
    }
    if (visit.isCurrent()) {
      this.takeBack(submissionId);
      const text = TEXTS.submissionOverview.errorWhileAcceptingErrors;
      const message = hasLeftPage(step) ? underTitle(TITLES[decision], text) : text;
      this.store.dispatch(new ShowMessageAsToast(message, 'Error', 'untilClosed', submissionId));
    } else {
      await this.decide(submissionId, decision, step);
    }
  }

  private async send(submission: Submission, userIntervention: Decision): Promise<boolean> {
    try {
      await answerInTime(this.adapter.updateSubmissionForTenant({ ...submission, userIntervention }), LONGEST_CHANGE);
      return true;
    } catch (error) {
      this.logger.error(UserInterventionService.COMPONENT_NAME, 'The decision was not stored', error);
      return false;
    }
  }

  /** It may be the answer alone that was lost. False when nobody waits for the outcome any more. */
  private async readList(wish: Wish): Promise<boolean> {
    while (await wish.isCurrent()) {
      const visit = this.dataOwner.startVisit();
      this.store.dispatch(new LoadSubmissions());
      await firstValueFrom(this.store.select(SessionState.loadSubmissions).pipe(filter(isLoading => !isLoading)));
      if (visit.isCurrent()) {
        return wish.isCurrent();
      }
    }
    return false;
  }

  /** Or the user has answered the questions meanwhile, which closes them, too. */
  private hasArrived(submissionId: string, decision: Decision): boolean {
    const known = this.find(submissionId)?.received.userIntervention;
    const isBeingAnswered = this.store.selectSnapshot(ToBeSentSubmissionsState.isBeingCorrected(submissionId));
    return known === decision || isFixedByUserIntervention(known) || isBeingAnswered;
  }

  private takeBack(submissionId: string): void {
    const { userIntervention, userInterventionDate } = this.find(submissionId)?.received ?? {};
    this.store.dispatch(new SetUserInterventionOfSubmission(submissionId, userIntervention, userInterventionDate));
  }

  private find(id: string): Submission | undefined {
    return this.store.selectSnapshot(SentSubmissionsState.submissions).find(({ submissionId }) => submissionId === id);
  }
}
