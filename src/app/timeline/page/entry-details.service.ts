import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { DocumentMetaData } from '../../backend/documents/document.model';
import { ServiceRequest } from '../../backend/submission/service-request.model';
import { Submission } from '../../backend/submission/submission.model';
import { HidePageValidationMessage } from '../../core/messages/message.actions';
import {
  DOCUMENT_OVERVIEW_ROUTE_URL,
  SERVICE_REQUEST_OVERVIEW_ROUTE_URL,
  SUBMISSION_DOCUMENT_OVERVIEW_ROUTE_URL,
  SUBMISSION_OVERVIEW_ROUTE_URL,
} from '../../core/navigation/route-paths';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { SentServiceRequestState } from '../../postbox/lists/sent-service-requests.state';
import { SentSubmissionsState } from '../../postbox/lists/sent-submissions.state';
import { serviceRequestOfDocument, submissionsOfDocument } from '../../postbox/rules/connections';
import { SetCurrentMetadata } from '../../postbox/views/document-view-bean.actions';
import { getFileNameForMetadata } from '../../postbox/views/file-names';
import { PaperViewsService } from '../../postbox/views/paper-views.service';
import { AddViewBean, SetCurrentSubmissionViewBean } from '../../postbox/views/submission-view-beans.actions';
import { SubmissionViewBeanState } from '../../postbox/views/submission-view-beans.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TimelineViewEntry } from '../timeline-view.model';

/**
 * Leads from a card of the timeline to its page. That page is told nothing: it shows what is the current record of its
 * kind. It lies above the timeline, which is there again as it was when the user comes back.
 */
@Injectable({ providedIn: 'root' })
export class EntryDetailsService {
  static readonly COMPONENT_NAME = 'EntryDetailsService';

  private readonly store = inject(Store);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly paperViews = inject(PaperViewsService);
  private readonly step = inject(LoadingStepService);

  /** Whoever taps a second card wants nothing of the first any more, however late that comes. */
  private opening = new AbortController();

  /** `showHistory`: of a service request also tells how it came to its present state. */
  async open(entry: TimelineViewEntry, showHistory: boolean): Promise<void> {
    this.opening.abort();
    this.opening = new AbortController();
    if (entry.document) {
      await this.openDocument(entry.document, showHistory);
    } else if (entry.serviceRequest) {
      await this.openServiceRequest(entry.serviceRequest, showHistory);
    } else if (entry.submission) {
      await this.openSubmission(entry.submission);
    } else if (entry.state === 'TRANSMISSION_FAILED') {
      await this.openUnsentSubmission(entry);
    }
  }

  private async openSubmission(submission: Submission): Promise<void> {
    if (await this.paperViews.getSubmissionViewbeanWithThumbnails(submission, this.opening.signal)) {
      await this.routingHandler.navigate([SUBMISSION_OVERVIEW_ROUTE_URL]);
    }
  }

  private async openServiceRequest(request: ServiceRequest, showHistory: boolean): Promise<void> {
    if (await this.paperViews.getServiceRequestViewbeanWithThumbnails(request)) {
      await this.routingHandler.navigate([SERVICE_REQUEST_OVERVIEW_ROUTE_URL], { replaceUrl: true, state: { showHistory } });
    }
  }

  private async openUnsentSubmission(entry: TimelineViewEntry): Promise<void> {
    this.store.dispatch(new HidePageValidationMessage());
    if (await this.step.loadAndShow(' (6)', async () => this.makeUnsentSubmissionCurrent(entry))) {
      await this.routingHandler.navigate([SUBMISSION_OVERVIEW_ROUTE_URL]);
    }
  }

  private makeUnsentSubmissionCurrent({ unsentSubmission, entryDate, entryId }: TimelineViewEntry): void {
    const known = this.store.selectSnapshot(SubmissionViewBeanState.submissionViewBeanWithId(entryId));
    this.store.dispatch(
      known
        ? new SetCurrentSubmissionViewBean(known)
        : new AddViewBean(this.paperViews.createViewBeanForUnsentSubmissionWithThumbnails(unsentSubmission!, entryDate, entryId)),
    );
  }

  /** An answer opens together with what it answers. */
  private async openDocument(document: DocumentMetaData, showHistory: boolean): Promise<void> {
    this.store.dispatch(new SetCurrentMetadata(document, getFileNameForMetadata(document)));
    const request = serviceRequestOfDocument(document, this.store.selectSnapshot(SentServiceRequestState.serviceRequests));
    if (request) {
      await this.openServiceRequest(request, showHistory);
      return;
    }
    const answersSubmission = submissionsOfDocument(document, this.store.selectSnapshot(SentSubmissionsState.submissions)).length > 0;
    await this.routingHandler.navigate([answersSubmission ? SUBMISSION_DOCUMENT_OVERVIEW_ROUTE_URL : DOCUMENT_OVERVIEW_ROUTE_URL]);
  }
}
