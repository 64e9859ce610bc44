import { Injectable, inject } from '@angular/core';
import { Store, TypedSelector } from '@ngxs/store';
import { Observable, concatMap, first, firstValueFrom, interval, merge, startWith, timer } from 'rxjs';
import { once } from '../../core/common/once';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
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
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { LoadingService } from '../../core/overlay/loading.service';
import { SetSelectedTabPageUrl } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { SetDeepLinkRequested } from './deep-link.actions';
import { DeepLinkState } from './deep-link.state';
import { DeleteServiceRequestId, DeleteSubmissionId, DisableGoToInbox } from './push-notification.actions';
import { PushNotificationState } from './push-notification.state';
import { PushTargetList, PushTargets } from './push-targets';
import { selectWhenReady } from './select-when-ready';

const LONGEST_LOADING_TIME = 50_000;
/** Shorter than usual: after a login the user sees nothing but the loading overlay until the page opens. */
const LONGEST_WAIT_AFTER_LOGIN = 15_000;
const PAUSE_BETWEEN_LOOKS = 500;

interface Destination {
  route: string;
  state?: NavigationOptions['state'];
}
interface DetailPage extends Destination {
  /** The two log statements that name the page. */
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

/** Looks again and again, for conditions whose change no event reports, such as a form that the user has left. */
function whenever(isTrue: () => Promise<boolean>): Observable<boolean> {
  return interval(PAUSE_BETWEEN_LOOKS).pipe(startWith(0), concatMap(isTrue), first(Boolean));
}

/**
 * Opens what a tapped push message points to, once somebody is signed in, the list that holds it is there, and the user
 * is not in the middle of something.
 */
@Injectable({ providedIn: 'root' })
export class DeepLinkHandlerService {
  static readonly COMPONENT_NAME = 'DeepLinkHandlerService';

  private readonly store = inject(Store);
  private readonly loading = inject(LoadingService);
  private readonly step = inject(LoadingStepService);
  private readonly navigator = inject(AppNavigator);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly targets = inject(PushTargets);

  /** The last one counts; what comes of an earlier one later is dropped. */
  private opening?: symbol;

  readonly initialize = once(async () => {
    this.selectTarget(PushNotificationState.submissionId, SessionState.loadSubmissions).subscribe(id => {
      void this.navigateToPageOfSubmission(id);
      this.store.dispatch(new DeleteSubmissionId());
    });
    this.selectTarget(PushNotificationState.serviceRequestId, SessionState.loadServiceRequests).subscribe(id => {
      void this.navigateToPageOfServiceRequest(id);
      this.store.dispatch(new DeleteServiceRequestId());
    });
    this.selectTarget(PushNotificationState.goToInbox, SessionState.loadDocuments).subscribe(() => {
      void this.navigateToInbox();
      this.store.dispatch(new DisableGoToInbox());
    });
  });

  /** Asked by the login flows: true when they are to leave the navigation to this service, with `enterApp`. */
  isDeepLinkRequested(): boolean {
    return this.store.selectSnapshot(DeepLinkState.deepLinkRequested);
  }

  /** Ends when the login page has been left: for what was tapped, or for the home page when that does not come. */
  async enterApp(): Promise<void> {
    this.store.dispatch(new SetDeepLinkRequested(false));
    const visit = this.dataOwner.startVisit();
    const hasEntered = async () => !(await this.isAtLogin());
    if (await hasEntered()) {
      return;
    }
    await this.loading.presentLoading(LONGEST_LOADING_TIME);
    await firstValueFrom(
      merge(
        whenever(async () => !visit.isCurrent() || (await hasEntered())),
        timer(LONGEST_WAIT_AFTER_LOGIN),
      ),
    );
    if (await hasEntered()) {
      return;
    }
    if (visit.isCurrent()) {
      this.forgetTarget();
      await this.leaveLogin();
    }
    await this.loading.dismissLoading();
  }

  navigateToPageOfSubmission(submissionId: string): Promise<void> {
    return this.openDetailPage(SUBMISSION_PAGE, this.targets.submissions, submissionId);
  }

  navigateToPageOfServiceRequest(serviceRequestId: string): Promise<void> {
    return this.openDetailPage(SERVICE_REQUEST_PAGE, this.targets.serviceRequests, serviceRequestId);
  }

  navigateToInbox(): Promise<void> {
    return this.open(async () => {
      this.targets.showInbox();
      this.store.dispatch(new SetSelectedTabPageUrl(TIMELINE_ROUTE_URL));
      return { route: TIMELINE_ROUTE_URL };
    });
  }

  private openDetailPage<Entry extends object>(page: DetailPage, list: PushTargetList<Entry>, id: string): Promise<void> {
    return this.open(async isWanted => {
      try {
        const destination = await this.prepareView(page, list, id, isWanted);
        if (!destination) {
          this.logException(`${page.notFound} ${id}`);
        }
        return destination;
      } catch (error) {
        this.logException(`${page.failed} ${describeError(error)}`);
        if (isWanted()) {
          this.step.showError(error, ' (5)');
        }
        return undefined;
      }
    });
  }

  /** The overlay stays until the page is there. */
  private async open(prepare: (isWanted: () => boolean) => Promise<Destination | undefined>): Promise<void> {
    const visit = this.dataOwner.startVisit();
    const opening = (this.opening = Symbol());
    const isLast = () => opening === this.opening;
    const isWanted = () => visit.isCurrent() && isLast();
    // A login that is still running must not lead home afterwards.
    this.store.dispatch([new SetDeepLinkRequested(true), new HidePageValidationMessage()]);
    await this.loading.presentLoading(LONGEST_LOADING_TIME);
    try {
      const destination = await prepare(isWanted);
      if (destination && isWanted() && (await this.mayLeavePage())) {
        await this.targets.closeOverlays();
        await this.navigator.navigate([destination.route], { replaceUrl: true, state: destination.state });
      }
      if (isWanted()) {
        await this.leaveLogin();
      }
    } finally {
      if (isLast()) {
        await this.loading.dismissLoading();
      }
    }
  }

  /** Where the entry is shown then; nowhere when the list does not hold it. */
  private async prepareView<Entry extends object>(
    page: DetailPage,
    list: PushTargetList<Entry>,
    id: string,
    isWanted: () => boolean,
  ): Promise<Destination | undefined> {
    const entry = list.find(id);
    if (!entry) {
      return undefined;
    }
    const view = await list.createView(entry);
    if (isWanted()) {
      list.showView(view);
    }
    return page;
  }

  private selectTarget<T>(target: TypedSelector<T | undefined>, isLoading: TypedSelector<boolean>): Observable<T> {
    return selectWhenReady(this.store, target, { isLoading, isFree: whenever(() => this.mayLeavePage()) });
  }

  private forgetTarget(): void {
    this.opening = undefined;
    this.store.dispatch([new DeleteSubmissionId(), new DeleteServiceRequestId(), new DisableGoToInbox()]);
  }

  private async mayLeavePage(): Promise<boolean> {
    return (await this.isAtLogin()) || this.targets.mayLeavePage();
  }

  private async isAtLogin(): Promise<boolean> {
    const route = (await this.navigator.getCurrentRoute()) ?? '';
    return [LOGIN_ROUTE_URL, CONSENT_APP_UPDATE_ROUTE_URL].some(page => route.startsWith(page));
  }

  /** The login flow has left the navigation to this service: whatever could not be opened must not end there. */
  private async leaveLogin(): Promise<void> {
    if (await this.isAtLogin()) {
      await this.navigator.navigate([HOME_ROUTE_URL], { replaceUrl: true });
    }
  }

  private logException(text: string): void {
    this.store.dispatch(new AddLogStatement('EXCEPTION', text));
  }
}
