import { DocumentMetaData } from '../../backend/documents/document.model';
import { ServiceRequest } from '../../backend/submission/service-request.model';
import { Submission } from '../../backend/submission/submission.model';
import { ToBeSentSubmission } from '../../submission/queue/to-be-sent-submission.model';
import { PaperList, PostboxInfoAction } from './timeline-view.model';

/* Each of the four builds all entries of its kind anew; the other lists tell what belongs together. */

export class ReplaceSentSubmissionsInTimeline {
  static readonly type = '[TIMELINE_ENTRIES]: ReplaceSentSubmissionsInTimeline';
  constructor(
    readonly submissions: Submission[],
    readonly documents: DocumentMetaData[],
  ) {}
}
export class ReplaceToBeSentSubmissionsInTimeline {
  static readonly type = '[TIMELINE_ENTRIES]: ReplaceToBeSentSubmissionsInTimeline';
  constructor(readonly toBeSentSubmissions: ToBeSentSubmission[]) {}
}
export class ReplaceDocumentsInTimeline {
  static readonly type = '[TIMELINE_ENTRIES]: ReplaceDocumentsInTimeline';
  constructor(
    readonly documents: DocumentMetaData[],
    readonly submissions: Submission[],
    readonly serviceRequests: ServiceRequest[],
  ) {}
}
export class ReplaceSentServiceRequestsInTimeline {
  static readonly type = '[TIMELINE_ENTRIES]: ReplaceSentServiceRequestsInTimeline';
  constructor(
    readonly serviceRequests: ServiceRequest[],
    readonly documents: DocumentMetaData[],
  ) {}
}

/** 0 is the top. */
export class SetScrollPosition {
  static readonly type = '[TIMELINE_ENTRIES]: SetScrollPosition';
  constructor(readonly scrollPosition: number) {}
}
/** Submissions or service requests are being read. */
export class SetLoadingInProgress {
  static readonly type = '[TIMELINE_ENTRIES]: SetLoadingInProgress';
  constructor(readonly inProgress: boolean) {}
}
export class HideVirtualScroll {
  static readonly type = '[TIMELINE_ENTRIES]: HideVirtualScroll';
}
export class ShowVirtualScroll {
  static readonly type = '[TIMELINE_ENTRIES]: ShowVirtualScroll';
}
/** The page leaves its list as it is when the entries change next. */
export class SetDoNotRefreshVirtualScrollForNextTick {
  static readonly type = '[TIMELINE_ENTRIES]: SetDoNotRefreshVirtualScrollForNextTick';
}
export class UnSetDoNotRefreshVirtualScrollForNextTick {
  static readonly type = '[TIMELINE_ENTRIES]: UnSetDoNotRefreshVirtualScrollForNextTick';
}

/* The lists have been read for the first time. */

export class SetSubmissionsLoadedAtStartup {
  static readonly type = '[TIMELINE_ENTRIES]: SetSubmissionsLoadedAtStartup';
}
export class SetServiceRequestsLoadedAtStartup {
  static readonly type = '[TIMELINE_ENTRIES]: SetServiceRequestsLoadedAtStartup';
}
export class SetDocumentsLoadedAtStartup {
  static readonly type = '[TIMELINE_ENTRIES]: SetDocumentsLoadedAtStartup';
}

/** Until the list is asked for again. */
export class SetListFailed {
  static readonly type = '[TIMELINE_ENTRIES]: SetListFailed';
  constructor(
    readonly list: PaperList,
    readonly hasFailed: boolean,
  ) {}
}
/** Goes before the triggers of the lists when the user has asked for them, and is to be told when they do not come. */
export class AskForListsByHand {
  static readonly type = '[TIMELINE_ENTRIES]: AskForListsByHand';
}
/** Asks for the failed lists again. */
export class ReadFailedListsAgain {
  static readonly type = '[TIMELINE_ENTRIES]: ReadFailedListsAgain';
}

/** The view in which the timeline opens next. */
export class SetPostboxInfoActionAtStartup {
  static readonly type = '[TIMELINE_ENTRIES]: SetPostboxInfoActionAtStartup';
  constructor(readonly action?: PostboxInfoAction) {}
}

/* Characters on one line of a card. They count for the entries that are built from then on. */

export class SetLineLengthTitle {
  static readonly type = '[TIMELINE_ENTRIES]: SetLineLengthTitle';
  constructor(readonly length: number) {}
}
export class SetLineLengthState {
  static readonly type = '[TIMELINE_ENTRIES]: SetLineLengthState';
  constructor(readonly length: number) {}
}
