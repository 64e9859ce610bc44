import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { DocumentMetaData } from '../../backend/documents/document.model';
import { ServiceRequest } from '../../backend/submission/service-request.model';
import { HidePageValidationMessage } from '../../core/messages/message.actions';
import { NavigationOptions } from '../../core/navigation/app-navigator';
import {
  DOCUMENT_OVERVIEW_ROUTE_URL,
  SERVICE_REQUEST_OVERVIEW_ROUTE_URL,
  SUBMISSION_DOCUMENT_OVERVIEW_ROUTE_URL,
  SUBMISSION_OVERVIEW_ROUTE_URL,
} from '../../core/navigation/route-paths';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { SentServiceRequestState } from '../../postbox/lists/sent-service-requests.state';
import { SentSubmissionsState } from '../../postbox/lists/sent-submissions.state';
import { serviceRequestOfDocument, submissionsOfDocument } from '../../postbox/rules/connections';
import { SetCurrentMetadata } from '../../postbox/views/document-view-bean.actions';
import { getFileNameForMetadata } from '../../postbox/views/file-names';
import { PaperViewsService } from '../../postbox/views/paper-views.service';
import { AddViewBean, SetCurrentSubmissionViewBean } from '../../postbox/views/submission-view-beans.actions';
import { SubmissionViewBeanState } from '../../postbox/views/submission-view-beans.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';

interface DetailPage {
  url: string;
  options?: NavigationOptions;
}

const SUBMISSION_PAGE: DetailPage = { url: SUBMISSION_OVERVIEW_ROUTE_URL };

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
  private readonly modalHandler = inject(ModalHandlerService);

  private opening = new AbortController();

  /**
   * Not for somebody who has gone elsewhere until the page is ready, has tapped another card, or has taken it back with
   * the phone's button. `showHistory`: of a service request also tells how it came to its present state.
   */
  async open(entry: TimelineViewEntry, showHistory: boolean): Promise<void> {
    this.opening.abort();
    const opening = (this.opening = new AbortController());
    const backButton = { dismiss: async () => (opening.abort(), true) };
    this.modalHandler.pushModal(backButton);
    const place = this.routingHandler.getCurrentRoute();
    const page = await this.prepare(entry, showHistory, opening.signal);
    this.modalHandler.popModal(backButton);
    if (page && !opening.signal.aborted && (await place) === (await this.routingHandler.getCurrentRoute())) {
      await this.routingHandler.navigate([page.url], page.options);
    }
  }

  /** Makes what the page will show the current record of its kind. Nothing when that has failed, which the user was told. */
  private async prepare(entry: TimelineViewEntry, showHistory: boolean, signal: AbortSignal): Promise<DetailPage | undefined> {
    const { document, serviceRequest, submission, state } = entry;
    if (document) {
      return this.prepareDocument(document, showHistory, signal);
    }
    if (serviceRequest) {
      return this.prepareServiceRequest(serviceRequest, showHistory, signal);
    }
    if (submission) {
      return (await this.paperViews.getSubmissionViewbeanWithThumbnails(submission, signal)) ? SUBMISSION_PAGE : undefined;
    }
    return state === 'TRANSMISSION_FAILED' ? this.prepareUnsentSubmission(entry, signal) : undefined;
  }

  private async prepareServiceRequest(request: ServiceRequest, showHistory: boolean, signal: AbortSignal): Promise<DetailPage | undefined> {
    const isReady = await this.paperViews.getServiceRequestViewbeanWithThumbnails(request, signal);
    return isReady ? { url: SERVICE_REQUEST_OVERVIEW_ROUTE_URL, options: { state: { showHistory } } } : undefined;
  }

  private async prepareUnsentSubmission(entry: TimelineViewEntry, signal: AbortSignal): Promise<DetailPage | undefined> {
    this.store.dispatch(new HidePageValidationMessage());
    const isReady = await this.step.loadAndShow(' (6)', async () => this.makeUnsentSubmissionCurrent(entry), undefined, { signal });
    return isReady ? SUBMISSION_PAGE : undefined;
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
  private async prepareDocument(document: DocumentMetaData, showHistory: boolean, signal: AbortSignal): Promise<DetailPage | undefined> {
    this.store.dispatch(new SetCurrentMetadata(document, getFileNameForMetadata(document)));
    const request = serviceRequestOfDocument(document, this.store.selectSnapshot(SentServiceRequestState.serviceRequests));
    if (request) {
      return this.prepareServiceRequest(request, showHistory, signal);
    }
    const answersSubmission = submissionsOfDocument(document, this.store.selectSnapshot(SentSubmissionsState.submissions)).length > 0;
    return { url: answersSubmission ? SUBMISSION_DOCUMENT_OVERVIEW_ROUTE_URL : DOCUMENT_OVERVIEW_ROUTE_URL };
  }
}
