/*
 * Messages that change the state of a capture run. Three carry the new value of one field, and the
 * reset clears all of them. NGXS finds the handler by the static type, so each string has to be
 * unique.
 */
import { RecordSubmissionProcessStep } from './record-submission.model';

export class SetIsInPictureProcess {
  static readonly type = '[RECORD_SUBMISSION]: SetIsInPictureProcess';
  constructor(readonly inProgress: boolean) {}
}
export class SetSendInProgress {
  static readonly type = '[RECORD_SUBMISSION]: SetSendInProgress';
  constructor(readonly inProgress: boolean) {}
}
export class SetCurrentProcessStep {
  static readonly type = '[RECORD_SUBMISSION]: SetCurrentProcessStep';
  constructor(readonly currentProcessStep: RecordSubmissionProcessStep) {}
}
export class ResetRecordSubmissionState {
  static readonly type = '[RECORD_SUBMISSION]: ResetRecordSubmissionState';
}
