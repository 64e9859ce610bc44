import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { filter, take } from 'rxjs';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { SubmissionAdapterService } from '../../backend/submission/submission-adapter.service';
import { Submission, UserInterventionEnum } from '../../backend/submission/submission.model';
import { formatDate } from '../../core/common/dates';
import { answerDuring } from '../../core/data-owner/answer-during';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { LoadSubmissions } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { SetUserInterventionOfSubmission } from '../lists/sent-submissions.actions';
import { SentSubmissionsState } from '../lists/sent-submissions.state';

/** Of a decision with all its attempts. */
export const LONGEST_DECISION = 60_000;

const failure = TEXTS.submissionOverview.errorWhileAcceptingErrors;

/** What the user has decided about sent documents: to close the insurer's questions, or that the matter is done. */
@Injectable({ providedIn: 'root' })
export class UserInterventionService {
  static readonly COMPONENT_NAME = 'UserInterventionService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly adapter = inject(SubmissionAdapterService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly toaster = inject(ToasterService);

  /** True when the insurer knows. Otherwise the list says what it said before, and the user is told. */
  async decide(submissionId: string, userIntervention: 'ACCEPTED' | 'CANCELLED'): Promise<boolean> {
    const former = this.find(submissionId);
    if (!former) {
      this.logger.log(UserInterventionService.COMPONENT_NAME, 'There is no such submission', submissionId);
      return false;
    }
    const visit = this.dataOwner.startVisit();
    this.store.dispatch(new SetUserInterventionOfSubmission(submissionId, userIntervention, formatDate(new Date(), 'DD.MM.YYYY-HH:mm:ss')));
    try {
      await answerDuring(visit, answerInTime(this.adapter.updateSubmissionForTenant({ ...former, userIntervention }), LONGEST_DECISION));
      return true;
    } catch (error) {
      this.logger.error(UserInterventionService.COMPONENT_NAME, 'The decision was not stored', error);
      if (visit.isCurrent()) {
        this.takeBack(former, userIntervention);
        this.store.dispatch(new ShowMessageAsToast(failure, 'Error', 'untilClosed'));
        this.checkWhetherItArrived(former);
      }
      return false;
    }
  }

  /** It may be the answer alone that was lost. */
  private checkWhetherItArrived({ submissionId, userIntervention }: Submission): void {
    this.store.dispatch(new LoadSubmissions());
    this.store
      .select(SessionState.loadSubmissions)
      .pipe(
        filter(isLoading => !isLoading),
        take(1),
      )
      .subscribe(() => {
        if (this.find(submissionId)?.userIntervention !== userIntervention) {
          this.toaster.withdrawToast(failure);
        }
      });
  }

  /** Unless a list read since tells something newer. */
  private takeBack({ submissionId, userIntervention, userInterventionDate }: Submission, refused: UserInterventionEnum): void {
    if (this.find(submissionId)?.userIntervention === refused) {
      this.store.dispatch(new SetUserInterventionOfSubmission(submissionId, userIntervention, userInterventionDate));
    }
  }

  private find(id: string): Submission | undefined {
    return this.store.selectSnapshot(SentSubmissionsState.submissions).find(({ submissionId }) => submissionId === id);
  }
}
