import { NewSubmission } from '../../backend/submission/submission.model';
import { UnsentSubmission } from '../unsent/unsent-submission.model';

export type SentState = 'UNSENT' | 'IN_TRANSMISSION' | 'TRANSMISSION_FAILED';

/** What goes into the send queue. */
export interface NewToBeSentSubmission {
  /** The request as it is posted, without the adviser's key. */
  submission: NewSubmission;
  /** Raised when the item is set back for another attempt. */
  transmissionFailedCount: number;
  transmissionFailedReason: string;
  /** What it was made of: shown while the item waits, and its pages are removed after the upload. */
  unsentSubmission: UnsentSubmission;
}

export interface ToBeSentSubmission extends NewToBeSentSubmission {
  sentState: SentState;
  /** When the user sent it, "DD.MM.YYYY-HH:mm:ss". */
  sentDate: string;
  id: string;
  /** Only its owner sees and sends it; without one it belongs to whoever signs in next. */
  dataOwner?: string;
}

export interface ToBeSentSubmissionsStateModel {
  submissions: ToBeSentSubmission[];
}
