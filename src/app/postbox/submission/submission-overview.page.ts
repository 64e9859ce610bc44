/*
 * Shows one submission and lets the user act on it: answer or close the insurer's questions, send
 * or discard what got stuck, open letters. What is shown derives from the current view bean in the
 * store, so actions change the store and the page follows through signals. The constructor starts
 * watchers of the queue, the list, the bean's id and the router. A decision travels from the
 * question in the toast through `decide` to the insurer, then back by way of the reloaded list and
 * `refreshCurrentSubmissionViewBean`. `isInFront` and `isCovered` keep the watchers quiet while
 * somebody is elsewhere.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, computed, effect, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import type { ViewDidEnter, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { distinctUntilChanged, filter, map, skip } from 'rxjs';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { oneAtATime } from '../../core/common/one-at-a-time';
import { trueAfter } from '../../core/common/true-after';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { HidePageValidationMessage, ShowMessage, ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { followSteps } from '../../core/navigation/page-steps';
import {
  SUBMISSION_ERROR_INFORMATION_ROUTE_URL,
  SUBMISSION_OVERVIEW_ROUTE_URL,
  TIMELINE_ROUTE_URL,
} from '../../core/navigation/route-paths';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { LoadSubmissions } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { AppStarterCardComponent } from '../../shell/starter-card/app-starter-card.component';
import { SubmissionInfoComponent } from '../../recording/receipts/submission-info.component';
import { skipNextPageTransition } from '../../shell/navigation/page-transition';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { ToBeSentSubmissionHandlerService } from '../../submission/queue/to-be-sent-submission-handler.service';
import { ToBeSentSubmissionsState } from '../../submission/queue/to-be-sent-submissions.state';
import { TimelineHandlerService } from '../entries/timeline-handler.service';
import { TimelineViewModelState } from '../entries/timeline-view-model.state';
import { ActionHintComponent } from '../../ui/action-hint/action-hint.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { DocumentsHandlerService } from '../documents/documents-handler.service';
import { ShownLettersService, provideShownLetters } from '../documents/shown-letters.service';
import { StatusHistoryComponent } from '../history/status-history.component';
import { OpenDocumentEvent } from '../parts/open-document.model';
import { SentSubmissionComponent } from '../receipts/sent-submission.component';
import { insertDay } from '../rules/insert-day';
import { countMostPages } from '../rules/page-count';
import { describeOwner } from '../rules/paper-owner';
import { isCancelledIntervention, isErrorStatus, isFixedByUserIntervention } from '../rules/submission-rules';
import { DocumentsComponent } from '../settlement/documents.component';
import { followAnswers } from '../views/follow-answers';
import { PaperViewsService } from '../views/paper-views.service';
import { SetErrorsOfCurrentSubmissionViewBean } from '../views/submission-view-beans.actions';
import { SubmissionViewBeanState } from '../views/submission-view-beans.state';
import { UnsentSubmissionHeaderComponent } from './unsent-submission-header.component';
import { Decision, LONGEST_DECISION, UserInterventionService } from './user-intervention.service';

const texts = TEXTS.submissionOverview;

/** Documents that were sent, or could not be sent, and all that has become of them. The timeline says which. */
@Component({
  selector: 'app-submission-overview',
  imports: [
    ActionHintComponent,
    AppStarterCardComponent,
    DocumentsComponent,
    IonContent,
    NewTextComponent,
    PageValidationMessageComponent,
    SentSubmissionComponent,
    StatusHistoryComponent,
    SubmissionInfoComponent,
    TextHeaderComponent,
    TranslatePipe,
    UnsentSubmissionHeaderComponent,
  ],
  providers: [provideShownLetters('SubmissionOverviewPage')],
  templateUrl: './submission-overview.page.html',
  styleUrl: './submission-overview.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubmissionOverviewPage implements ViewWillEnter, ViewDidEnter, ViewWillLeave {
  static readonly COMPONENT_NAME = 'SubmissionOverviewPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly toaster = inject(ToasterService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly step = inject(LoadingStepService);
  private readonly paperViews = inject(PaperViewsService);
  private readonly documentsHandler = inject(DocumentsHandlerService);
  protected readonly letters = inject(ShownLettersService);
  private readonly interventions = inject(UserInterventionService);
  private readonly timelineHandler = inject(TimelineHandlerService);
  private readonly sendQueue = inject(ToBeSentSubmissionHandlerService);

  protected readonly isOstrela = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';
  protected readonly showAppNeedMoreInformation = trueAfter(500);
  protected readonly helpTexts = TEXTS.helpTexts.helpStarterCardSubmissionTexts;

  private readonly content = viewChild.required(IonContent);

  /**
   * Undefined if nothing was opened before, for example after arriving by the browser's buttons.
   * The values derived from it therefore need a fallback.
   */
  protected readonly viewBean = this.store.selectSignal(SubmissionViewBeanState.currentSubmissionViewBean);
  protected readonly owner = computed(() => describeOwner(this.viewBean()?.labels, this.featureToggles.featureEnabled('vBSubmission')));
  /**
   * Stays false without a view bean or status, so that no questions flash up before it is known
   * what is shown.
   */
  protected readonly submissionHasError = computed(() => {
    const { status } = this.viewBean() ?? {};
    return !!status && isErrorStatus(status);
  });
  protected readonly userHasFixedError = computed(() => isFixedByUserIntervention(this.viewBean()?.userIntervention));
  protected readonly submissionIsCancelled = computed(() => isCancelledIntervention(this.viewBean()?.userIntervention));
  protected readonly hint = computed(() => this.describeQuestions());
  protected readonly maxPages = computed(() => countMostPages(this.viewBean()?.receipts ?? []));

  protected readonly documents = followAnswers(() => this.viewBean()?.claimIds);

  private readonly queue = this.store.selectSignal(ToBeSentSubmissionsState.toBeSentSubmissions);
  /**
   * The view bean of unsent documents carries the id of their queue item. Undefined means that the
   * queue does not hold them, or not any longer.
   */
  private readonly queueItem = computed(() => this.queue().find(({ id }) => id === this.viewBean()?.id));
  /** The queue may have taken the documents up again by itself. */
  protected readonly isWaitingForUser = computed(() => this.queueItem()?.sentState === 'TRANSMISSION_FAILED');

  /**
   * True from `ionViewDidEnter` to `ionViewWillLeave`. Ionic can keep a page alive in the
   * background, so its watchers go on running there and have to ask this first. It is a signal so
   * that the effect on the queue also runs again when the page comes to the front.
   */
  private readonly isInFront = signal(false);
  /**
   * True while another route lies above the page although Ionic has not reported that it was left.
   * Only the subscriptions read it, so a plain field is enough.
   */
  private isCovered = false;
  private readonly startStep = followSteps();
  /**
   * Aborted when the page is destroyed. It ends a running refresh through its signal and turns
   * those still waiting in the chain into no-ops.
   */
  private readonly life = new AbortController();
  /**
   * The end of the chain of refreshes. A new one is appended here, and `decide` waits for it.
   */
  private refreshed = Promise.resolve();
  private readonly oneAtATime = oneAtATime();

  /**
   * The watchers must be started from here: `effect`, `inject` and `takeUntilDestroyed` without an
   * argument work only in an injection context, which a later hook does not offer.
   */
  constructor() {
    inject(DestroyRef).onDestroy(() => this.life.abort());
    // Runs again when the list of letters changes, so an answer that arrives while the page is
    // open is marked too.
    effect(() => void this.letters.markDocumentsAsReceived(this.documents()));
    this.leaveWhenQueueIsDone();
    this.followListOfSubmissions();
    this.followChangeOfDocuments();
    this.followReturns();
  }

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(SubmissionOverviewPage.COMPONENT_NAME);
  }

  /**
   * Also called by `enterAgain`, so it has to bear being run repeatedly without a leave in
   * between.
   */
  ionViewDidEnter(): void {
    this.isInFront.set(true);
    this.refreshIfSubmissionIsUnread();
    if (!this.viewBean()) {
      // Somebody has come by the browser's own buttons.
      void this.back();
    }
  }

  /**
   * `isCovered` needs no reset here: the next finished navigation sets it to false, as the page is
   * then no longer in front.
   */
  ionViewWillLeave(): void {
    this.isInFront.set(false);
    this.store.dispatch(new HidePageValidationMessage());
    this.documentsHandler.revokeDocument();
  }

  protected back(): Promise<void> {
    return this.routingHandler.navigateBack();
  }

  // What the page follows as long as it is there

  /** Sent after all, or discarded: there is nothing left to show. */
  private leaveWhenQueueIsDone(): void {
    effect(() => {
      // Each condition is needed. Without the first, a page in the background would navigate away
      // from whatever is in sight; without the second, sent documents, which have no queue item,
      // would close at once.
      if (this.isInFront() && this.viewBean()?.isUnsentSubmission && !this.queueItem()) {
        void this.back();
      }
    });
  }

  /** What the timeline has opened is as new as its list. Behind a push message there may be something newer. */
  private followListOfSubmissions(): void {
    // The store emits its present value upon subscription. Normally that one is skipped, so a
    // refresh waits for the next finished loading. With a deep link nothing is skipped, and a list
    // that has already been loaded triggers a refresh immediately.
    const isDeepLink = this.routingHandler.getRoutingExtrasState<{ deepLink?: boolean }>()?.deepLink;
    this.store
      .select(SessionState.loadSubmissions)
      .pipe(
        skip(isDeepLink ? 0 : 1),
        filter(isLoading => !isLoading && !this.hasListFailed()),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.refreshCurrentSubmissionViewBean());
  }

  /** Then there is nothing newer to show, and one more failure would hide what was said about a decision. */
  private hasListFailed(): boolean {
    return this.store.selectSnapshot(TimelineViewModelState.failedLists).includes('submissions');
  }

  /** A tapped push message may lead to other documents while these are being read. */
  private followChangeOfDocuments(): void {
    // A refresh replaces the view bean but keeps its id, so comparing ids separates new data from
    // other documents: S1, S1, S2 leads to one reaction. `skip(1)` drops the bean that was there
    // when the page was created. A missing id is ignored, and so are changes in the background,
    // where the next regular entry takes care of them.
    this.store
      .select(SubmissionViewBeanState.currentSubmissionViewBean)
      .pipe(
        map(viewBean => viewBean?.id),
        distinctUntilChanged(),
        skip(1),
        filter(id => !!id && this.isInFront()),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        void this.content().scrollToTop();
        // While the questions cover the page, `followReturns` enters it upon the return. Entering
        // here as well would count the visit twice.
        if (!this.isCovered) {
          this.enterAgain();
        }
      });
  }

  /** The questions lie above the tabs. The toolkit tells the tabs alone when somebody returns from there. */
  private followReturns(): void {
    inject(Router)
      .events.pipe(
        filter(event => event instanceof NavigationEnd),
        takeUntilDestroyed(),
      )
      .subscribe(({ urlAfterRedirects: url }) => {
        // Remembered before it is overwritten, since the return is recognised by the change from
        // covered to uncovered.
        const wasCovered = this.isCovered;
        // From the overview to the questions this becomes true, and on the way back false with
        // `wasCovered` true, which enters the page again. After a regular leave it is false for
        // any address, so coming back over another tab does not enter the page a second time.
        this.isCovered = this.isInFront() && !url.startsWith(TIMELINE_ROUTE_URL);
        if (wasCovered && this.isInFront() && url === SUBMISSION_OVERVIEW_ROUTE_URL) {
          this.enterAgain();
        }
      });
  }

  private enterAgain(): void {
    this.ionViewWillEnter();
    this.ionViewDidEnter();
  }

  // What the insurer knows

  private refreshIfSubmissionIsUnread(): void {
    // The strict comparison leaves out a missing view bean and an unknown state. The loaded list
    // comes back through `followListOfSubmissions`, which refreshes without checking this again,
    // so submissions that stay unread cause no loop.
    if (this.viewBean()?.isRead === false) {
      this.store.dispatch(new LoadSubmissions());
    }
  }

  protected async refreshSubmission(): Promise<void> {
    // This overlay spans the whole wait, including refreshes that were queued earlier. That is why
    // the refresh itself is told to show none.
    const endOverlay = this.step.showOverlay(this.startStep());
    await this.refreshCurrentSubmissionViewBean();
    await endOverlay();
  }

  /** One after the other, so that the newest state is shown last. */
  private refreshCurrentSubmissionViewBean(): Promise<void> {
    // The view bean is read when the turn comes, not when the refresh was ordered. If S2 has
    // replaced S1 by then, S2 is refreshed and the old documents are not brought back.
    return (this.refreshed = this.refreshed.then(async () => {
      const viewBean = this.viewBean();
      // Unsent documents are unknown to the insurer, so there is nothing to fetch for them.
      if (viewBean && !viewBean.isUnsentSubmission && !this.life.signal.aborted) {
        await this.paperViews.refreshSubmissionViewBean(viewBean, { signal: this.life.signal, withOverlay: false });
      }
    }));
  }

  // Questions of the insurer

  private describeQuestions(): Record<'message' | 'actionButton' | 'acceptButton', string> {
    // The day belongs to the state: settled questions name the intervention, open ones the
    // sending. The spread brings the button texts along, and the message after it replaces the
    // template with the filled-in sentence. '07.03.2024-09:00:00' becomes 'am 07.03.2024'.
    const { userInterventionDate, submissionDate } = this.viewBean() ?? {};
    const isFixed = this.userHasFixedError();
    const hint = TEXTS.hints[isFixed ? 'documentErrorProcessed' : 'documentErrorProcessing'];
    return { ...hint, message: insertDay(hint.message, isFixed ? userInterventionDate : submissionDate) };
  }

  protected async showErrorInformationModal(): Promise<void> {
    // The errors are put into the store before the navigation, so that they are there when the
    // next page is built.
    this.store.dispatch([new HidePageValidationMessage(), new SetErrorsOfCurrentSubmissionViewBean()]);
    skipNextPageTransition();
    await this.routingHandler.navigate([SUBMISSION_ERROR_INFORMATION_ROUTE_URL]);
  }

  /**
   * The obstacles are checked from the general to the particular: the browser, the switched-off
   * feature, then a correction of this submission that waits in the queue. The first one that
   * applies is explained, and the user is asked for confirmation only if there is none. A view
   * bean must exist.
   */
  protected onAcceptErrorClicked(): void {
    const { id: submissionId } = this.viewBean()!;
    this.toaster.closeActiveToastWithYesNoButtons();
    if (this.store.selectSnapshot(SessionState.isBrowser)) {
      this.store.dispatch(new ShowMessageAsToast(texts.actionNotAvailableInBrowser, 'Alert'));
    } else if (this.featureToggles.featureDisabled('submissionEnabled')) {
      this.store.dispatch(new ShowMessageAsToast(texts.actionNotAvailable, 'Alert'));
    } else if (this.store.selectSnapshot(ToBeSentSubmissionsState.isBeingCorrected(submissionId))) {
      const { otherUnsentSubmissionExists } = TEXTS.submissionErrorInformation;
      this.store.dispatch(new ShowMessageAsToast(otherUnsentSubmissionExists, 'Error', undefined, submissionId));
    } else {
      this.ask(texts.acceptErrorsTitle, texts.acceptErrorsMessage, id => this.decide(id, 'ACCEPTED'));
    }
  }

  /**
   * Takes the id from the caller and asks no question first, unlike closing the questions.
   */
  protected changeEventState(id: string): Promise<void> {
    return this.decide(id, 'CANCELLED');
  }

  /** The overlay stays until the page shows what the insurer has made of the decision. */
  private async decide(id: string, decision: Decision): Promise<void> {
    await this.oneAtATime(async () => {
      const step = this.startStep();
      const endOverlay = this.step.showOverlay(step, LONGEST_DECISION);
      try {
        await this.interventions.decide(id, decision, step);
        // `refreshed` must be read after the decision. The list loaded in its course makes
        // `followListOfSubmissions` append a refresh and replace the field; a promise taken
        // earlier would end the overlay over outdated data.
        await this.refreshed;
      } finally {
        // In `finally`, so that a failed decision does not leave the page blocked by its overlay.
        await endOverlay();
      }
    });
  }

  // Documents that were not sent

  protected sendSubmission(): Promise<void> {
    this.trackAction('RetrySending');
    const { id } = this.viewBean() ?? {};
    this.store.dispatch(new HidePageValidationMessage());
    // Not awaited, because the page goes back at once. A failure is therefore reported through the
    // store, where it can still be shown after the page has been left.
    this.timelineHandler.resendSubmission(id).catch(() => this.store.dispatch(new ShowMessage(texts.errorWhileSending, true)));
    return this.back();
  }

  protected deleteSubmission(): void {
    this.ask(texts.reallyDeleteTitle, texts.reallyDeleteText, async id => {
      this.trackAction('DeleteHangingSubmission');
      this.store.dispatch(new HidePageValidationMessage());
      try {
        // False means that the queue would not give the documents up any more, so the user is told
        // that they are being sent. After a success nothing is said: once the item has gone from
        // the queue, `leaveWhenQueueIsDone` closes the page.
        if (!(await this.sendQueue.discard(id))) {
          this.store.dispatch(new ShowMessageAsToast(TEXTS.timeline.state.sent, 'Info', undefined, id));
        }
      } catch {
        this.store.dispatch(new ShowMessageAsToast(texts.errorWhileAcceptingErrors, 'Error', undefined, id));
      }
    });
  }

  /** The answer is about the documents that were in sight then. */
  private ask(title: string, text: string, yesAction: (id: string) => Promise<void>): void {
    // Read when the question is asked, not when it is answered. If a push message brings S2 into
    // sight meanwhile, a yes still concerns S1. A view bean must exist at this point; declining
    // does nothing.
    const { id } = this.viewBean()!;
    this.toaster.presentToastWithYesNoButtons(
      title,
      text,
      SubmissionOverviewPage.COMPONENT_NAME,
      () => void yesAction(id),
      () => {},
    );
  }

  // Letters

  protected async openDocument(event: OpenDocumentEvent): Promise<void> {
    await this.letters.openDocument(event);
    // Checked after the opening, for the whole set of letters shown and not just the opened one.
    // An undefined `gelesen` counts as read, so the list is loaded again only when a letter is
    // expressly unread.
    if (this.documents().some(({ metaData }) => metaData.gelesen === false)) {
      this.store.dispatch(new LoadSubmissions());
    }
  }

  /**
   * Puts the page's name in front, as in 'SubmissionOverviewPage.RetrySending', so that equal
   * actions of different pages stay apart.
   */
  private trackAction(action: string): void {
    this.webtrekk.trackAction(`${SubmissionOverviewPage.COMPONENT_NAME}.${action}`);
  }
}
