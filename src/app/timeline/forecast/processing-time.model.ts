import { CmsArticleResponse } from '../../backend/content/content.model';

export type ProcessingTimeStateType = 'OK' | 'DELAYED';

export interface ProcessingTimeStateModel {
  /** In a few words, without tags. */
  text: string;
  /** As the content service has given it. */
  explanation?: CmsArticleResponse;
  stateType: ProcessingTimeStateType;
}
