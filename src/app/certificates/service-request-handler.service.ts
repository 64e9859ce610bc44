import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { answerInTime } from '../backend/frame/answer-in-time';
import { LONGEST_CHANGE, isGivenUp } from '../backend/frame/with-time-limit';
import { ServiceRequestAdapterService } from '../backend/submission/service-request-adapter.service';
import { NewServiceRequest, ServiceRequest } from '../backend/submission/service-request.model';
import { FeatureToggleService } from '../core/config/feature-toggle.service';
import { answerDuring } from '../core/data-owner/answer-during';
import { DataOwnerService } from '../core/data-owner/data-owner.service';
import { Logger } from '../core/logging/logger';
import { ShowMessageAsToast } from '../core/messages/message.actions';
import { ToasterService } from '../core/messages/toaster.service';
import { LoadingStepService } from '../core/overlay/loading-step.service';
import { LoadServiceRequests, RequestAppRatingDialog, StopLoadServiceRequests } from '../core/session-state/session.actions';
import { SessionState } from '../core/session-state/session.state';
import { escapeMarkup } from '../core/texts/markup';
import { TEXTS } from '../core/texts/text-table';
import { UserState } from '../core/user-state/user.state';
import { SentListReader } from '../postbox/lists/sent-list-reader';
import { AddSentServiceRequests } from '../postbox/lists/sent-service-requests.actions';
import { TimelineOpenerService } from '../shell/navigation/timeline-opener.service';
import { SetServiceRequestsLoadedAtStartup } from '../postbox/entries/timeline-entries.actions';
import { TimelineViewModelState } from '../postbox/entries/timeline-view-model.state';
import * as Certificates from './certificate.actions';

/**
 * True: everything is requested. Null: all of it had been requested shortly before. False: something has failed. Dropped: the
 * same was asked for again, and the later try tells the outcome, or somebody else has signed in.
 */
export type RequestResult = boolean | null | 'dropped';

const ALREADY_REQUESTED = 200;

/** By the name of the form that a request page hands over. */
const RESETS = new Map<string, new () => object>([
  ['abroad', Certificates.ResetCertificateAbroadForm],
  ['employer', Certificates.ResetCertificateEmployerForm],
  ['insurancePolicy', Certificates.ResetCertificateInsurancePolicyForm],
  ['university', Certificates.ResetCertificateUniversityForm],
  ['taxOffice', Certificates.ResetCertificateTaxOfficeForm],
  ['valdoriaCard', Certificates.ResetCertificateValdoriaCardForm],
]);

const nameOf = (request: NewServiceRequest) => `Service request ${JSON.stringify(request)}`;

/** As the postbox names them, and whom they are for. Mark-up. */
function describe(requests: NewServiceRequest[]): string {
  const kinds: Record<string, string | undefined> = TEXTS.serviceRequestOverview.type;
  const titles = requests.map(({ permissionId, requestData: { name } }) => {
    const kind = kinds[permissionId] ?? TEXTS.serviceRequestOverview.yourResponse;
    return name ? `${kind}: ${escapeMarkup(name)}` : kind;
  });
  return Array.from(new Set(titles)).join('<br/>');
}

/** Reads the service requests for the timeline and posts new ones. */
@Injectable({ providedIn: 'root' })
export class ServiceRequestHandlerService {
  static readonly COMPONENT_NAME = 'ServiceRequestHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly adapter = inject(ServiceRequestAdapterService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly toaster = inject(ToasterService);
  private readonly loadingStep = inject(LoadingStepService);
  private readonly timeline = inject(TimelineOpenerService);
  private readonly list = new SentListReader<ServiceRequest>({
    name: 'serviceRequests',
    load: LoadServiceRequests,
    stopLoad: StopLoadServiceRequests,
    conditions: [SessionState.userLoggedIn, SessionState.loadServiceRequests, UserState.authLevel2],
    read: () => this.adapter.readServiceRequestsForTenant(),
    replace: AddSentServiceRequests,
    loadedAtStartup: TimelineViewModelState.serviceRequestsLoadedAtStartup,
    setLoadedAtStartup: SetServiceRequestsLoadedAtStartup,
  });

  initialize(): Promise<void> {
    return this.list.initialize();
  }

  readServiceRequest(): Promise<void> {
    return this.list.read();
  }

  /** Fails when the backend does; the list is not read again by itself. */
  async setServiceRequestToRead(serviceRequestId: string): Promise<void> {
    await answerDuring(this.dataOwner.startVisit(), this.adapter.setServiceRequestToReadForTenant(serviceRequestId));
  }

  /**
   * One after the other, also after a refusal, but none behind one that is not answered at all. Never fails itself; its
   * result is for `handleReturnValue`. Whoever tries again asks for all of them: the insurer makes none of them twice.
   */
  async createAllServiceRequests(serviceRequests: NewServiceRequest[]): Promise<RequestResult> {
    if (serviceRequests.length === 0 || this.store.selectSnapshot(SessionState.networkIsNotAvailableError)) {
      return false;
    }
    const wishes = serviceRequests.map(request => ({ request, wish: this.dataOwner.startWish(nameOf(request)) }));
    const results: RequestResult[] = [];
    let isAnswered = true;
    for (const { request, wish } of wishes) {
      const result: boolean | null | undefined = isAnswered && (await wish.isCurrent()) && (await this.createServiceRequest(request));
      isAnswered &&= result !== undefined;
      if (await wish.isCurrent()) {
        results.push(result === undefined ? false : result);
      }
    }
    if (results.length === 0) {
      return 'dropped';
    }
    return !results.includes(false) && (results.includes(true) || null);
  }

  /** Nothing when no answer has come. */
  private async createServiceRequest(request: NewServiceRequest): Promise<boolean | null | undefined> {
    try {
      const { status } = await answerInTime(this.adapter.createServiceRequestForTenant(request), LONGEST_CHANGE);
      return status === ALREADY_REQUESTED ? null : true;
    } catch (error) {
      this.logger.log(ServiceRequestHandlerService.COMPONENT_NAME, 'Error while creating a service request', error);
      return isGivenUp(error) ? undefined : false;
    }
  }

  /**
   * Tells the user what has become of the requests. After a failure the form and its page stay as they are. Whoever has
   * left the page, as its signal says, is told all the same, but stays where he or she is.
   */
  async handleReturnValue(
    result: RequestResult | undefined,
    formName: string,
    signal?: AbortSignal,
    requests: NewServiceRequest[] = [],
  ): Promise<void> {
    if (result === 'dropped') {
      return;
    }
    const { documentsRequested, documentsRequestedError } = TEXTS.serviceRequestOverview;
    const title = describe(requests);
    const about = requests.map(nameOf).join();
    if (result) {
      this.store.dispatch(new ShowMessageAsToast(documentsRequested, 'Success', undefined, about));
      if (this.featureToggles.featureEnabled('appRating')) {
        this.store.dispatch(new RequestAppRatingDialog(true));
      }
      this.finish(formName, signal);
    } else if (result === false) {
      this.loadingStep.showFailure(documentsRequestedError, signal, about, title);
    } else {
      this.toaster.withdrawToast(about);
      this.tellThatItIsAlreadyRequested(() => this.finish(formName, signal));
    }
  }

  resetForm(formName: string): void {
    const reset = RESETS.get(formName);
    if (reset) {
      this.store.dispatch(new reset());
    }
  }

  private finish(formName: string, signal?: AbortSignal): void {
    if (!signal?.aborted) {
      this.resetForm(formName);
    }
    void this.showRequestsInTimeline(signal);
  }

  /** What the user has asked for stands in the outbox as soon as the list has been read again. */
  async showRequestsInTimeline(signal?: AbortSignal): Promise<void> {
    const opened = signal?.aborted ? undefined : this.timeline.open('outbox', true);
    this.store.dispatch(new LoadServiceRequests());
    await opened;
  }

  private tellThatItIsAlreadyRequested(accept: () => void): void {
    const { serviceRequestAlreadyRequestedTitle: title, serviceRequestAlreadyRequestedText: text } = TEXTS.serviceRequestOverview;
    this.toaster.presentToastWithAcceptButton(title, text, ServiceRequestHandlerService.COMPONENT_NAME, accept, true);
  }
}
