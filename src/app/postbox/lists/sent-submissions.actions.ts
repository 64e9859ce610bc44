import { Submission, UserInterventionEnum } from '../../backend/submission/submission.model';

/** The list as it was read just now, newest first. */
export class AddSentSubmissions {
  static readonly type = '[SEND_SUBMISSIONS]: AddSentSubmissions';
  constructor(readonly submissions: Submission[]) {}
}
/** Shows the user's decision before the backend has confirmed it, or takes it back. */
export class SetUserInterventionOfSubmission {
  static readonly type = '[SEND_SUBMISSIONS]: SetUserInterventionOfSubmission';
  constructor(
    readonly submissionId: string,
    readonly userIntervention: UserInterventionEnum | undefined,
    /** "DD.MM.YYYY-HH:mm:ss" */
    readonly userInterventionDate: string | undefined,
  ) {}
}
