/*
 * Derives everything a card shows of a submission from two fields, its status and the user's
 * decision, plus the settlements found by claim id. The status groups below carry the logic: work
 * in progress, questions, and full or partial completion. The predicates combine a group with the
 * decision, and the functions for text, class and mark build on them. A new status must therefore
 * be put into the right groups as well as into the class table.
 */
import { DocumentMetaData } from '../../backend/documents/document.model';
import { Submission, SubmissionStatusEnum, UserInterventionEnum } from '../../backend/submission/submission.model';
import { TEXTS } from '../../core/texts/text-table';
import { documentsOfSubmission } from './connections';
import { StateClass, StateIconClass, needsSecondLine } from './state-display';

type Status = SubmissionStatusEnum;

/** The insurer is still at work; the user may end the matter by marking it as done. */
const IN_WORK: readonly Status[] = ['RECEIVED', 'INBOUND_SUCCESSFUL', 'IM_SUCCESSFUL'];
/** The insurer asks back. */
const WITH_QUESTIONS: readonly Status[] = [
  'IM_FAILED',
  'INBOUND_FAILED',
  'IM_PARTLY_SUCCESSFUL',
  'FINISHED_IM_PARTLY_SUCCESSFUL',
  'FINISHED_SETTLEMENT_PARTLY_SUCCESSFUL',
];
const SUCCESSFULLY_FINISHED: readonly Status[] = ['FINISHED_IM_SUCCESSFUL', 'FINISHED_SETTLEMENT_SUCCESSFUL'];
/**
 * Both are also among the questions, so they count as errors until the user decides and as
 * finished afterwards.
 */
const PARTLY_FINISHED: readonly Status[] = ['FINISHED_IM_PARTLY_SUCCESSFUL', 'FINISHED_SETTLEMENT_PARTLY_SUCCESSFUL'];

/** Of a status whose look changes with the user's decision, both. */
const STATE_CLASSES: Record<Status, StateClass | { undecided: StateClass; decided: StateClass }> = {
  RECEIVED: 'stateTextSuccessful',
  INBOUND_SUCCESSFUL: 'stateTextSuccessful',
  IM_SUCCESSFUL: 'stateTextSuccessful',
  INBOUND_PARTLY_SUCCESSFUL: 'stateTextSuccessful',
  IM_PARTLY_SUCCESSFUL: { undecided: 'stateTextPartlySuccessful', decided: 'stateTextSuccessful' },
  INBOUND_FAILED: { undecided: 'stateTextFailed', decided: 'stateTextSuccessful' },
  IM_FAILED: { undecided: 'stateTextFailed', decided: 'stateTextSuccessful' },
  FINISHED_IM_PARTLY_SUCCESSFUL: { undecided: 'stateTextPartlySuccessful', decided: 'stateTextSettlementSuccessful' },
  FINISHED_SETTLEMENT_PARTLY_SUCCESSFUL: { undecided: 'stateTextPartlySuccessful', decided: 'stateTextSettlementSuccessful' },
  FINISHED_IM_SUCCESSFUL: 'stateTextSettlementSuccessful',
  FINISHED_SETTLEMENT_SUCCESSFUL: 'stateTextSettlementSuccessful',
};

export function isErrorStatus(status: Status): boolean {
  return WITH_QUESTIONS.includes(status);
}

export function isCancelledIntervention(intervention: UserInterventionEnum | undefined): boolean {
  return intervention === 'CANCELLED';
}

/**
 * Checks against the enum's values, so a string that arrives from elsewhere and is not one of them
 * fixes nothing.
 */
export function isFixedByUserIntervention(intervention: UserInterventionEnum | undefined): boolean {
  return !!intervention && Object.values(UserInterventionEnum).includes(intervention) && !isCancelledIntervention(intervention);
}

/**
 * Any decision counts as handling here, 'CANCELLED' included, unlike in
 * `isFixedByUserIntervention`. Without a submission there is no error.
 */
export function submissionHasUnhandledError(submission: Submission | undefined): boolean {
  return !!submission && isErrorStatus(submission.status) && !submission.userIntervention;
}

export function submissionHasHandledError({ status, userIntervention }: Submission): boolean {
  return isErrorStatus(status) && !!userIntervention;
}

/** Questions end with any decision of the user, work in progress only when the user marks it as done. */
export function isCompleted({ status, userIntervention }: Submission): boolean {
  if (SUCCESSFULLY_FINISHED.includes(status)) {
    return true;
  }
  // 'INBOUND_PARTLY_SUCCESSFUL' is not shown as an error but still ends with any decision.
  // 'IM_SUCCESSFUL' with 'ACCEPTED' stays open; with 'CANCELLED' it is completed.
  const endsWithAnyDecision = isErrorStatus(status) || status === 'INBOUND_PARTLY_SUCCESSFUL';
  return endsWithAnyDecision ? !!userIntervention : isCancelledIntervention(userIntervention);
}

export function isMarkedAsDone({ status, userIntervention }: Submission): boolean {
  // Restricted to work in progress: a failed submission that is cancelled counts as one with
  // answered questions instead.
  return IN_WORK.includes(status) && isCancelledIntervention(userIntervention);
}

export function hasClaimDocuments(submission: Submission, documents: readonly DocumentMetaData[] | undefined): boolean {
  return documentsOfSubmission(submission, documents).length > 0;
}

/** Without `read` it counts as read. */
export function isSubmissionUnread(
  submission: Submission,
  containsClaims: boolean,
  documents: readonly DocumentMetaData[] | undefined,
): boolean {
  // An unread settlement makes a read submission unread again. Settlements are looked up only if
  // `containsClaims` is true, and one without `gelesen` counts as read.
  return (
    submission.read === false || (containsClaims && documentsOfSubmission(submission, documents).some(({ gelesen }) => gelesen === false))
  );
}

export function getSubmissionStateText(submission: Submission): string {
  const { status } = submission;
  // Widened to string keys, because the key below is put together at run time.
  const texts: Partial<Record<string, string>> = TEXTS.timeline.state;
  // The class table doubles as the list of known statuses. Asking it first keeps an unknown status
  // visible by name rather than as an empty line.
  if (!Object.hasOwn(STATE_CLASSES, status)) {
    return `Ungemappter Status der Einreichung ${status}`;
  }
  // Has to come before the lookup by status, or a cancelled 'RECEIVED' would still read as
  // received.
  if (isMarkedAsDone(submission)) {
    return TEXTS.timeline.state.CANCELLED;
  }
  // 'IM_FAILED' with a decision is looked up as 'USER_INTERACTION_WHEN_IM_FAILED', without one as
  // 'IM_FAILED'. A key without a text gives an empty line.
  return texts[submissionHasHandledError(submission) ? `USER_INTERACTION_WHEN_${status}` : status] ?? '';
}

export function getSubmissionStateClass(submission: Submission): StateClass {
  if (isMarkedAsDone(submission)) {
    return 'stateTextSettlementSuccessful';
  }
  // The fallback is for a status unknown to the type, which would otherwise give undefined and
  // fail below.
  const stateClass = STATE_CLASSES[submission.status] ?? 'stateTextFailed';
  if (typeof stateClass === 'string') {
    return stateClass;
  }
  // Here, too, any decision will do; which one the user took makes no difference to the class.
  return submission.userIntervention ? stateClass.decided : stateClass.undecided;
}

export function getSubmissionStateIconClass(submission: Submission, containsClaims: boolean): StateIconClass {
  const { status } = submission;
  const isPartlyFinished = PARTLY_FINISHED.includes(status);
  // Open questions go first. Further down, a partly finished status is treated like a fully
  // finished one, which is right only once the user has decided.
  if (submissionHasUnhandledError(submission)) {
    return isPartlyFinished ? 'PartlySuccess' : 'Error';
  }
  if (isPartlyFinished || SUCCESSFULLY_FINISHED.includes(status)) {
    return containsClaims ? 'Pdf' : 'Success';
  }
  // Decided failures get 'Success'. 'IM_PARTLY_SUCCESSFUL' is left without a mark, because its
  // text then says that work goes on, as for submissions in work.
  return submissionHasHandledError(submission) && status !== 'IM_PARTLY_SUCCESSFUL' ? 'Success' : '';
}

export function isSubmissionStateDoubleLine(submission: Submission, lineLengthState: number): boolean {
  return needsSecondLine(getSubmissionStateText(submission), lineLengthState);
}

/** `isVBSubmission`: an adviser has sent it for a customer. */
export function getIconClassForSubmission(isVBSubmission: boolean): 'vBSubmissionIcon' | 'submissionIcon' {
  return isVBSubmission ? 'vBSubmissionIcon' : 'submissionIcon';
}
