import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { PushTargetList, PushTargets } from '../backend/push/push-targets';
import { ServiceRequest } from '../backend/submission/service-request.model';
import { Submission } from '../backend/submission/submission.model';
import { SERVICE_REQUEST_OVERVIEW_ROUTE_URL, SUBMISSION_OVERVIEW_ROUTE_URL } from '../core/navigation/route-paths';
import { RoutingHandlerService } from '../shell/navigation/routing-handler.service';
import { SetPostboxInfoActionAtStartup } from '../timeline/timeline-entries.actions';
import { PostboxInfoAction } from '../timeline/timeline-view.model';
import { SentServiceRequestState } from './lists/sent-service-requests.state';
import { SentSubmissionsState } from './lists/sent-submissions.state';
import { submissionHasUnhandledError } from './rules/submission-rules';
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
    clearViews: () => this.dispatch(new ClearSubmissionViewBeanCache()),
    createView: submission => this.paperViews.createViewBeanForSubmissionWithThumbnails(submission),
    addView: view => this.dispatch(new AddViewBean(view)),
    hasDetailPage: () => this.routing.hasPage(SUBMISSION_OVERVIEW_ROUTE_URL),
    showInTimeline: submission => this.openTimelineWith(submissionHasUnhandledError(submission) ? 'questions' : 'stateChange'),
  };

  override readonly serviceRequests: PushTargetList<ServiceRequest, ServiceRequestViewBean> = {
    find: id => this.store.selectSnapshot(SentServiceRequestState.serviceRequests).find(request => request.serviceRequestId === id),
    clearViews: () => this.dispatch(new ClearServiceRequestViewBeanCache()),
    createView: async request => this.paperViews.createViewBeanForServiceRequest(request),
    addView: view => this.dispatch(new AddServiceRequestViewBean(view)),
    hasDetailPage: () => this.routing.hasPage(SERVICE_REQUEST_OVERVIEW_ROUTE_URL),
    showInTimeline: () => this.openTimelineWith('stateChange'),
  };

  override showInbox(): void {
    this.openTimelineWith('inbox');
  }

  override mayLeavePage(): Promise<boolean> {
    return this.routing.mayLeavePage();
  }

  override closeOverlays(): Promise<void> {
    return this.routing.closeOverlays();
  }

  private openTimelineWith(action: PostboxInfoAction): void {
    this.dispatch(new SetPostboxInfoActionAtStartup(action));
  }

  private dispatch(action: object): void {
    this.store.dispatch(action);
  }
}
