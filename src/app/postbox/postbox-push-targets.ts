/*
 * Gives the push handling what it needs to know about the postbox: how to find a paper by its id,
 * build its view and make that view the current one. For both kinds of paper the three steps build
 * on each other, each taking the result of the one before. Papers come from the lists in the
 * store, so one that is not in them yet is not found.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { PushTargetList, PushTargets } from '../backend/push/push-targets';
import { ServiceRequest } from '../backend/submission/service-request.model';
import { Submission } from '../backend/submission/submission.model';
import { RoutingHandlerService } from '../shell/navigation/routing-handler.service';
import { SetPostboxInfoActionAtStartup } from './entries/timeline-entries.actions';
import { SentServiceRequestState } from './lists/sent-service-requests.state';
import { SentSubmissionsState } from './lists/sent-submissions.state';
import { PaperViewsService } from './views/paper-views.service';
import { AddServiceRequestViewBean, ClearServiceRequestViewBeanCache } from './views/service-request-view-beans.actions';
import { AddViewBean, ClearSubmissionViewBeanCache } from './views/submission-view-beans.actions';
import { ServiceRequestViewBean, SubmissionViewBean } from './views/view-beans.model';

/** Where push messages lead to in the postbox. */
@Injectable({ providedIn: 'root' })
export class PostboxPushTargets extends PushTargets {
  private readonly store = inject(Store);
  private readonly routing = inject(RoutingHandlerService);
  private readonly paperViews = inject(PaperViewsService);

  override readonly submissions: PushTargetList<Submission, SubmissionViewBean> = {
    find: id => this.store.selectSnapshot(SentSubmissionsState.submissions).find(({ submissionId }) => submissionId === id),
    // Waits for the thumbnails too, so the view is complete before it is shown.
    createView: submission => this.paperViews.createViewBeanForSubmissionWithThumbnails(submission),
    // The cache is emptied first; the other way round, the new view would be thrown out with the
    // old ones.
    showView: view => this.store.dispatch([new ClearSubmissionViewBeanCache(), new AddViewBean(view)]),
  };

  override readonly serviceRequests: PushTargetList<ServiceRequest, ServiceRequestViewBean> = {
    find: id => this.store.selectSnapshot(SentServiceRequestState.serviceRequests).find(request => request.serviceRequestId === id),
    // `async` makes a promise of the result and turns an error thrown on the way into a rejection,
    // so both kinds can be awaited alike.
    createView: async request => this.paperViews.createViewBeanForServiceRequest(request),
    showView: view => this.store.dispatch([new ClearServiceRequestViewBeanCache(), new AddServiceRequestViewBean(view)]),
  };

  override showInbox(): void {
    // Only notes in the store what the postbox is to begin with; it does not change the page
    // itself.
    this.store.dispatch(new SetPostboxInfoActionAtStartup('inbox'));
  }

  override mayLeavePage(): Promise<boolean> {
    return this.routing.mayLeavePage();
  }

  override closeOverlays(): Promise<void> {
    return this.routing.closeOverlays();
  }
}
