import { DocumentMetaData } from '../../backend/documents/document.model';
import { ServiceRequest } from '../../backend/submission/service-request.model';
import { Submission } from '../../backend/submission/submission.model';
import type { DocumentCategory } from '../rules/document-rules';
import type { StateClass, StateIconClass } from '../rules/state-display';
import { UnsentSubmission } from '../../submission/unsent/unsent-submission.model';
import type { FilterData } from './rules/filter-data';

export type TimelineEntryType =
  | 'ToBeSentSubmission'
  | 'SentSubmissionOpen'
  | 'SentSubmissionCompleted'
  | 'SentServiceRequestOpen'
  | 'SentServiceRequestCompleted'
  | 'Document';

interface StateLine {
  isStateDoubleLine: boolean;
  isUnread: boolean;
  hasUnhandledError: boolean;
  iconClass: string;
  stateIconClass: StateIconClass;
  stateClass: StateClass;
  stateText: string;
}

export interface SubmissionTimelineGuiData extends StateLine {
  submissionContainsClaims: boolean;
}

export interface ServiceRequestTimelineGuiData extends StateLine {
  serviceRequestContainsDocuments: boolean;
}

export interface DocumentTimelineGuiData {
  isTitleDoubleLine: boolean;
  iconClass: string;
  stateClass: '';
  stateText: '';
  documentCategory: DocumentCategory;
  hasConnectedSubmission: boolean;
  /** The kind of the service request that the document answers. */
  serviceRequestPermissionId?: string;
  /** The subject as mark-up. */
  guiBetreff: string;
}

/** One card of the timeline, with all that it shows. Which fields it has depends on its type. */
export interface TimelineViewEntry {
  entryId: string;
  /** "DD.MM.YYYY-HH:mm:ss"; parts at the end may be missing. */
  entryDate: string;
  state: string;
  type: TimelineEntryType;
  receiptCount?: number;
  pageCount?: number;
  transmissionFailedCount: number;
  transmissionFailedReason: string;
  submission?: Submission;
  unsentSubmission?: UnsentSubmission;
  serviceRequest?: ServiceRequest;
  /** Its reference number stands without leading zeros. */
  document?: DocumentMetaData;
  /** Of the card, in pixels. */
  height: number;
  submissionTimelineGuiData?: SubmissionTimelineGuiData;
  serviceRequestTimelineGuiData?: ServiceRequestTimelineGuiData;
  documentTimelineGuiData?: DocumentTimelineGuiData;
  filterData: FilterData;
  /** An adviser has sent it for a customer. */
  isVBSubmission: boolean;
}

/** What the timeline shows when it is opened next. Nothing counts as "general". */
export type PostboxInfoAction = 'general' | 'inbox' | 'inboxKeepPosition' | 'outbox' | 'outboxKeepPosition' | 'questions' | 'stateChange';

/** What the insurer tells of the papers. */
export type PaperList = 'submissions' | 'serviceRequests' | 'documents';

/** How many characters fit on one line of a card. */
export interface LineLengths {
  lineLengthTitle: number;
  lineLengthState: number;
}

export interface TimelineViewModelStateModel extends LineLengths {
  /** What waits in the send queue, then everything else, newest first. */
  timelineViewEntries: TimelineViewEntry[];
  scrollPosition: number;
  /** Submissions or service requests are being read. */
  isLoading: boolean;
  /** While the page rebuilds its list. */
  hideVirtualScroll: boolean;
  /** The page leaves its list as it is when the entries change next. */
  doNotRefreshVirtualScrollForNextTick: boolean;
  submissionsLoadedAtStartup: boolean;
  serviceRequestsLoadedAtStartup: boolean;
  documentsLoadedAtStartup: boolean;
  /** Those that could not be read when they were asked for last. */
  failedLists: readonly PaperList[];
  postboxInfoActionAtStartup?: PostboxInfoAction;
}
