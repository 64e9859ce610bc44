import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { ViewDidEnter, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { filter, skip } from 'rxjs';
import { PartnerHandlerService } from '../../backend/contracts/partner-handler.service';
import { createAddressHTMLString } from '../../backend/contracts/postal-address';
import { RequestTypeIds, isChangeRequest } from '../../backend/submission/service-request.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { isDefined } from '../../core/common/helpers';
import { trueAfter } from '../../core/common/true-after';
import { escapeMarkup } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';
import { AppStarterCardComponent } from '../../shell/starter-card/app-starter-card.component';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SetPostboxInfoActionAtStartup } from '../entries/timeline-entries.actions';
import { TimelineViewModelState } from '../entries/timeline-view-model.state';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { DocumentsHandlerService } from '../documents/documents-handler.service';
import { ShownLettersService, provideShownLetters } from '../documents/shown-letters.service';
import { StatusHistoryComponent } from '../history/status-history.component';
import { DocumentOverviewEntryComponent } from '../letter/document-overview-entry.component';
import { SentServiceRequestState } from '../lists/sent-service-requests.state';
import { createServiceRequestViewBean } from '../views/create-view-beans';
import { followAnswers } from '../views/follow-answers';
import { ServiceRequestViewBeanState } from '../views/service-request-view-beans.state';
import { ServiceRequestOverviewEntryComponent } from './service-request-overview-entry.component';
import { ShownRequestService } from './shown-request.service';

const PAGE_TITLES: Partial<Record<string, string>> = TEXTS.serviceRequestOverview.type;

/** A certificate or a change that the user has asked for, with what has become of it. */
@Component({
  selector: 'app-service-request-overview',
  imports: [
    AppStarterCardComponent,
    DocumentOverviewEntryComponent,
    IonContent,
    NewTextComponent,
    PageValidationMessageComponent,
    ServiceRequestOverviewEntryComponent,
    StatusHistoryComponent,
    TextHeaderComponent,
  ],
  providers: [provideShownLetters('ServiceRequestOverviewPage'), ShownRequestService],
  templateUrl: './service-request-overview.page.html',
  styleUrl: './service-request-overview.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ServiceRequestOverviewPage implements ViewWillEnter, ViewDidEnter, ViewWillLeave {
  static readonly COMPONENT_NAME = 'ServiceRequestOverviewPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly documentsHandler = inject(DocumentsHandlerService);
  protected readonly letters = inject(ShownLettersService);
  private readonly shownRequest = inject(ShownRequestService);
  private readonly partnerHandler = inject(PartnerHandlerService);
  private readonly content = viewChild(IonContent);

  private readonly opened$ = this.store.select(ServiceRequestViewBeanState.currentServiceRequestViewBean).pipe(filter(isDefined));
  /** Says which request it is. */
  private readonly opened = toSignal(this.opened$);
  private readonly serviceRequests = this.store.selectSignal(SentServiceRequestState.serviceRequests);
  protected readonly documents = followAnswers(() => [this.opened()?.id ?? '']);
  /** As the insurer's list knows it now. */
  protected readonly request = computed(() => {
    const opened = this.opened();
    const known = this.serviceRequests().find(({ serviceRequestId }) => serviceRequestId === opened?.id);
    return known ? createServiceRequestViewBean(known, this.documents()) : opened;
  });

  protected readonly isChange = computed(() => isChangeRequest(this.request()?.permissionId ?? ''));
  protected readonly getTextForHeaderTitle = computed(() => {
    const { yourChangeRequest, yourResponse } = TEXTS.serviceRequestOverview;
    return this.isChange() ? yourChangeRequest : yourResponse;
  });
  protected readonly getTextForPageTitle = computed(() => PAGE_TITLES[this.request()?.permissionId ?? '']);
  /** The new name or address, as mark-up. */
  protected readonly getContentTextForRequest = computed(() => {
    const { permissionId, serviceRequestData } = this.request() ?? {};
    switch (permissionId) {
      case RequestTypeIds.NAME_CHANGE:
        return escapeMarkup(this.partnerHandler.createNameString(serviceRequestData?.contractData ?? {}));
      case RequestTypeIds.ADDRESS_CHANGE:
        return createAddressHTMLString(serviceRequestData?.contractData);
      default:
        return '';
    }
  });

  protected readonly showAppNeedMoreInformation = trueAfter(500);
  protected readonly helpTexts = TEXTS.helpTexts.helpStarterCardServiceRequestsTexts;

  /** Whoever comes from the inbox looks for the insurer's answer, not for the steps that led to it. */
  protected readonly showHistory = signal(this.isHistoryWanted());
  private readonly isInSight = signal(false);

  constructor() {
    // Only a push message opens a request while the page is there. Its address stays the same, so the router is silent.
    this.opened$.pipe(skip(1), takeUntilDestroyed()).subscribe(() => this.showNextRequest());
    effect(() => {
      const [request, documents] = [this.request(), this.documents()];
      if (request && this.isInSight()) {
        untracked(() => {
          void this.letters.markDocumentsAsReceived(documents);
          void this.shownRequest.markServiceRequestAsRead(request);
        });
      }
    });
  }

  ionViewWillEnter(): void {
    this.start();
  }

  ionViewDidEnter(): void {
    this.isInSight.set(true);
    if (!this.request()) {
      // Somebody has come by the browser's own buttons.
      void this.back();
    }
  }

  ionViewWillLeave(): void {
    this.isInSight.set(false);
    this.documentsHandler.revokeDocument();
  }

  /**
   * Whoever returns from the help page finds the history open or closed as before. That way back does not say which, but
   * the view that this page has set for the timeline does.
   */
  private isHistoryWanted(): boolean {
    const state = this.routingHandler.getRoutingExtrasState<{ showHistory?: boolean }>();
    const timelineView = this.store.selectSnapshot(TimelineViewModelState.postboxInfoActionAtStartup);
    return state?.showHistory ?? timelineView === 'outboxKeepPosition';
  }

  private showNextRequest(): void {
    this.showHistory.set(true);
    if (this.isInSight()) {
      this.start();
      void this.content()?.scrollToTop();
    }
  }

  /**
   * Also sets the view for a timeline that is built anew, as after the help page. At once, because the user may go back
   * before this page has quite arrived.
   */
  private start(): void {
    this.webtrekk.trackPage(ServiceRequestOverviewPage.COMPONENT_NAME);
    this.store.dispatch(new SetPostboxInfoActionAtStartup(this.showHistory() ? 'outboxKeepPosition' : 'inboxKeepPosition'));
  }

  protected back(): Promise<void> {
    return this.routingHandler.navigateBack();
  }
}
