import { ServiceRequestViewBean } from './view-beans.model';

/* Their types begin with "[SUBMISSION_VIEWBEAN]", as those for submissions do. */

/** Adds it and makes it current. One that is made anew is removed before: the older one would stay current. */
export class AddServiceRequestViewBean {
  static readonly type = '[SUBMISSION_VIEWBEAN]: AddServiceRequestViewBean';
  constructor(readonly newServiceRequestViewBean: ServiceRequestViewBean) {}
}
export class SetCurrentServiceRequestViewBean {
  static readonly type = '[SUBMISSION_VIEWBEAN]: SetCurrentServiceRequestViewBean';
  constructor(readonly serviceRequestViewBean: ServiceRequestViewBean) {}
}
export class ClearServiceRequestViewBeanCache {
  static readonly type = '[SUBMISSION_VIEWBEAN]: ClearServiceRequestViewBeanCache';
}
export class RemoveServiceRequestViewBeanFromCache {
  static readonly type = '[SUBMISSION_VIEWBEAN]: RemoveServiceRequestViewBeanFromCache';
  constructor(readonly viewBeanId: string) {}
}
/** The view beans stay until the next one is asked for. */
export class MarkServiceRequestViewBeanCacheAsDirty {
  static readonly type = '[SUBMISSION_VIEWBEAN]: MarkServiceRequestViewBeanCacheAsDirty';
}
