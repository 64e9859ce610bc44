/*
 * Each of these actions carries the new value of one field of the forecast state, so a sender can
 * leave out what it has not learned.
 */
import { CmsArticleResponse } from '../../backend/content/content.model';
import { ProcessingTimeStateType } from './processing-time.model';

export class SetText {
  static readonly type = '[PROCESSINGTIME]: SetText';
  constructor(readonly text: string) {}
}
export class SetExplanation {
  static readonly type = '[PROCESSINGTIME]: SetExplanation';
  constructor(readonly explanation: CmsArticleResponse) {}
}
export class SetStateType {
  static readonly type = '[PROCESSINGTIME]: SetStateType';
  constructor(readonly stateType: ProcessingTimeStateType) {}
}
