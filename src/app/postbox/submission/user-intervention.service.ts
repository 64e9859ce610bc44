import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { SubmissionAdapterService } from '../../backend/submission/submission-adapter.service';
import { Submission, UserInterventionEnum } from '../../backend/submission/submission.model';
import { formatDate } from '../../core/common/dates';
import { answerDuring } from '../../core/data-owner/answer-during';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { TEXTS } from '../../core/texts/text-table';
import { SetUserInterventionOfSubmission } from '../lists/sent-submissions.actions';
import { SentSubmissionsState } from '../lists/sent-submissions.state';

/** What the user has decided about sent documents: to close the insurer's questions, or that the matter is done. */
@Injectable({ providedIn: 'root' })
export class UserInterventionService {
  static readonly COMPONENT_NAME = 'UserInterventionService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly adapter = inject(SubmissionAdapterService);
  private readonly dataOwner = inject(DataOwnerService);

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
      await answerDuring(visit, this.adapter.updateSubmissionForTenant({ ...former, userIntervention }));
      return true;
    } catch (error) {
      this.logger.error(UserInterventionService.COMPONENT_NAME, 'The decision was not stored', error);
      if (visit.isCurrent()) {
        this.takeBack(former, userIntervention);
        this.store.dispatch(new ShowMessageAsToast(TEXTS.submissionOverview.errorWhileAcceptingErrors, 'Error'));
      }
      return false;
    }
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
