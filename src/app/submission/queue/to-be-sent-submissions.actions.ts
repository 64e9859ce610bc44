import { NewToBeSentSubmission, SentState } from './to-be-sent-submission.model';

/* An id that is not in the queue changes nothing. */

/** Completes when the queue with the new item has been written to the storage, and fails when it cannot be. */
export class AddToBeSentSubmission {
  static readonly type = '[TO_BE_SENT_SUBMISSION]: AddToBeSentSubmission';
  constructor(readonly submission: NewToBeSentSubmission) {}
}
export class SwitchState {
  static readonly type = '[TO_BE_SENT_SUBMISSION]: SwitchState';
  constructor(
    readonly toBeSentSubmissionId: string,
    readonly sentState: SentState,
  ) {}
}
export class IncrementRetrys {
  static readonly type = '[TO_BE_SENT_SUBMISSION]: IncrementRetrys';
  constructor(readonly toBeSentSubmissionId: string) {}
}
/** The insurer has it: it leaves the queue whatever the storage says. */
export class DeleteToBeSentSubmission {
  static readonly type = '[TO_BE_SENT_SUBMISSION]: DeleteToBeSentSubmission';
  constructor(readonly toBeSentSubmissionId: string) {}
}
/** Completes when the queue without the item has been written to the storage. When it cannot be, it fails and the item stays. */
export class DiscardToBeSentSubmission {
  static readonly type = '[TO_BE_SENT_SUBMISSION]: DiscardToBeSentSubmission';
  constructor(readonly toBeSentSubmissionId: string) {}
}
export class SaveToBeSentSubmissionState {
  static readonly type = '[TO_BE_SENT_SUBMISSION]: SaveToBeSentSubmissionState';
}
export class LoadToBeSentSubmissionState {
  static readonly type = '[TO_BE_SENT_SUBMISSION]: LoadToBeSentSubmissionState';
}
/** The scanner's references to its pictures may not outlast a run of the app. */
export class RefreshPagesUrisOfToBeSentSubmissions {
  static readonly type = '[TO_BE_SENT_SUBMISSION]: RefreshPagesUrisOfToBeSentSubmissions';
}
