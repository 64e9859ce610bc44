import { SubmissionViewBean } from './view-beans.model';

/** Adds it and makes it current. One that is made anew is removed before: the older one would stay current. */
export class AddViewBean {
  static readonly type = '[SUBMISSION_VIEWBEAN]: AddViewBean';
  constructor(readonly newSubmissionViewBean: SubmissionViewBean) {}
}
/** Takes the place of the one with the same id, in one step. Whichever is current stays it. */
export class ReplaceViewBean {
  static readonly type = '[SUBMISSION_VIEWBEAN]: ReplaceViewBean';
  constructor(readonly newSubmissionViewBean: SubmissionViewBean) {}
}
export class SetCurrentSubmissionViewBean {
  static readonly type = '[SUBMISSION_VIEWBEAN]: SetCurrentSubmissionViewBean';
  constructor(readonly submissionViewBean: SubmissionViewBean) {}
}
export class SetCurrentReceiptOfCurrentSubmissionViewBean {
  static readonly type = '[SUBMISSION_VIEWBEAN]: SetCurrentReceiptOfCurrentSubmissionViewBean';
  constructor(readonly receiptId: string) {}
}

/* Addresses of pictures go to pages by their place; a page beyond the end of the list gets none. */

export class MergeImageFileURIsIntoPagesOfCurrentReceiptOfCurrentSubmissionViewBean {
  static readonly type = '[SUBMISSION_VIEWBEAN]: MergeImageFileURIsIntoPagesOfCurrentReceiptOfCurrentSubmissionViewBean';
  constructor(readonly fileURIs: string[]) {}
}
export class MergeThumbnailFileURIsIntoPagesOfReceiptOfCurrentSubmissionViewBean {
  static readonly type = '[SUBMISSION_VIEWBEAN]: MergeThumbnailFileURIsIntoPagesOfReceiptOfCurrentSubmissionViewBean';
  constructor(
    readonly receiptId: string,
    readonly thumbnailURIs: string[],
  ) {}
}
export class MergeImageFileURIsIntoPagesOfErrorOfCurrentSubmissionViewBean {
  static readonly type = '[SUBMISSION_VIEWBEAN]: MergeImageFileURIsIntoPagesOfErrorOfCurrentSubmissionViewBean';
  constructor(
    readonly errorId: string,
    readonly fileURIs: string[],
  ) {}
}

/** Gives each question of the insurer the pages that it concerns. */
export class SetErrorsOfCurrentSubmissionViewBean {
  static readonly type = '[SUBMISSION_VIEWBEAN]: SetErrorsOfCurrentSubmissionViewBean';
}

export class ClearSubmissionViewBeanCache {
  static readonly type = '[SUBMISSION_VIEWBEAN]: ClearSubmissionViewBeanCache';
}
export class RemoveSubmissionViewBeanFromCache {
  static readonly type = '[SUBMISSION_VIEWBEAN]: RemoveSubmissionViewBeanFromCache';
  constructor(readonly viewBeanId: string) {}
}
/** The view beans stay until the next one is asked for. */
export class MarkSubmissionViewBeanCacheAsDirty {
  static readonly type = '[SUBMISSION_VIEWBEAN]: MarkSubmissionViewBeanCacheAsDirty';
}
/** The submission has left the send queue. */
export class DeleteToBeSentViewBean {
  static readonly type = '[SUBMISSION_VIEWBEAN]: DeleteToBeSentViewBean';
  constructor(readonly viewBeanId: string) {}
}
