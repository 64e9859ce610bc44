import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { once } from '../../core/common/once';
import { DataOwnerService, Visit } from '../../core/data-owner/data-owner.service';
import { describeError } from '../../core/errors/describe-error';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { HidePageValidationMessage } from '../../core/messages/message.actions';
import { AppNavigator, NavigationOptions } from '../../core/navigation/app-navigator';
import {
  CONSENT_APP_UPDATE_ROUTE_URL,
  HOME_ROUTE_URL,
  LOGIN_ROUTE_URL,
  SERVICE_REQUEST_OVERVIEW_ROUTE_URL,
  SUBMISSION_OVERVIEW_ROUTE_URL,
  TIMELINE_ROUTE_URL,
} from '../../core/navigation/route-paths';
import { LoadingService } from '../../core/overlay/loading.service';
import { SetSelectedTabPageUrl } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { DeepLinkState } from './deep-link.state';
import { DeleteServiceRequestId, DeleteSubmissionId, DisableGoToInbox } from './push-notification.actions';
import { PushNotificationState } from './push-notification.state';
import { PushTargetList, PushTargets } from './push-targets';
import { selectWhenReady } from './select-when-ready';

const LONGEST_LOADING_TIME = 50_000;

interface Destination {
  route: string;
  state?: NavigationOptions['state'];
}
interface DetailPage extends Destination {
  /** Its name in the two log statements. */
  notFound: string;
  failed: string;
}

const SUBMISSION_PAGE: DetailPage = {
  route: SUBMISSION_OVERVIEW_ROUTE_URL,
  state: { deepLink: true },
  notFound: 'Submission from push not found',
  failed: 'Error while navigating to submission overview after push',
};
const SERVICE_REQUEST_PAGE: DetailPage = {
  route: SERVICE_REQUEST_OVERVIEW_ROUTE_URL,
  state: { deepLink: true, showHistory: true },
  notFound: 'ServiceRequest from push not found',
  failed: 'Error while navigating to ServiceRequest overview after push',
};

/** Opens what a tapped push message points to, once somebody is signed in and the list that holds it is there. */
@Injectable({ providedIn: 'root' })
export class DeepLinkHandlerService {
  static readonly COMPONENT_NAME = 'DeepLinkHandlerService';

  private readonly store = inject(Store);
  private readonly loading = inject(LoadingService);
  private readonly navigator = inject(AppNavigator);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly targets = inject(PushTargets);

  readonly initialize = once(async () => {
    selectWhenReady(this.store, PushNotificationState.submissionId, SessionState.loadSubmissions).subscribe(id => {
      void this.navigateToPageOfSubmission(id);
      this.store.dispatch(new DeleteSubmissionId());
    });
    selectWhenReady(this.store, PushNotificationState.serviceRequestId, SessionState.loadServiceRequests).subscribe(id => {
      void this.navigateToPageOfServiceRequest(id);
      this.store.dispatch(new DeleteServiceRequestId());
    });
    selectWhenReady(this.store, PushNotificationState.goToInbox, SessionState.loadDocuments).subscribe(() => {
      void this.navigateToInbox();
      this.store.dispatch(new DisableGoToInbox());
    });
  });

  /** Asked by the login flows: true when they are to leave the navigation to this service. */
  isDeepLinkRequested(): boolean {
    return this.store.selectSnapshot(DeepLinkState.deepLinkRequested);
  }

  navigateToPageOfSubmission(submissionId: string): Promise<void> {
    return this.openDetailPage(SUBMISSION_PAGE, this.targets.submissions, submissionId);
  }

  navigateToPageOfServiceRequest(serviceRequestId: string): Promise<void> {
    return this.openDetailPage(SERVICE_REQUEST_PAGE, this.targets.serviceRequests, serviceRequestId);
  }

  async navigateToInbox(): Promise<void> {
    this.store.dispatch(new HidePageValidationMessage());
    const visit = this.dataOwner.startVisit();
    this.targets.showInbox();
    this.store.dispatch(new SetSelectedTabPageUrl(TIMELINE_ROUTE_URL));
    await this.loading.presentLoading(LONGEST_LOADING_TIME);
    await this.loading.dismissLoading(true);
    if (visit.isCurrent()) {
      await this.navigator.navigate([TIMELINE_ROUTE_URL], { replaceUrl: true });
      await this.leaveLoginPage();
    }
  }

  private async openDetailPage<Entry extends object>(page: DetailPage, list: PushTargetList<Entry>, id: string): Promise<void> {
    const visit = this.dataOwner.startVisit();
    this.store.dispatch(new HidePageValidationMessage());
    await this.loading.presentLoading(LONGEST_LOADING_TIME);
    try {
      const destination = await this.prepareView(page, list, id, visit);
      if (!destination) {
        this.logException(`${page.notFound} ${id}`);
      }
      await this.loading.dismissLoading(true);
      if (destination && visit.isCurrent()) {
        await this.navigator.navigate([destination.route], { replaceUrl: true, state: destination.state });
      }
    } catch (error) {
      await this.loading.dismissLoading();
      this.logException(`${page.failed} ${describeError(error)}`);
    }
    if (visit.isCurrent()) {
      await this.leaveLoginPage();
    }
  }

  /** Where the entry is shown then; nowhere when the list does not hold it. */
  private async prepareView<Entry extends object>(
    page: DetailPage,
    list: PushTargetList<Entry>,
    id: string,
    visit: Visit,
  ): Promise<Destination | undefined> {
    list.clearViews();
    const entry = list.find(id);
    if (!entry) {
      return undefined;
    }
    if (!list.hasDetailPage()) {
      list.showInTimeline(entry);
      this.store.dispatch(new SetSelectedTabPageUrl(TIMELINE_ROUTE_URL));
      return { route: TIMELINE_ROUTE_URL };
    }
    const view = await list.createView(entry);
    if (visit.isCurrent()) {
      list.addView(view);
    }
    return page;
  }

  /** The login flow has left the navigation to this service: whatever could not be opened must not end there. */
  private async leaveLoginPage(): Promise<void> {
    const route = (await this.navigator.getCurrentRoute()) ?? '';
    if ([LOGIN_ROUTE_URL, CONSENT_APP_UPDATE_ROUTE_URL].some(page => route.startsWith(page))) {
      await this.navigator.navigate([HOME_ROUTE_URL], { replaceUrl: true });
    }
  }

  private logException(text: string): void {
    this.store.dispatch(new AddLogStatement('EXCEPTION', text));
  }
}
