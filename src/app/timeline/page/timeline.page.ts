/*
 * Runs the postbox page, which shows entries under an inbox and an outbox tab and leads the user
 * to the right place when it opens. The constructor turns the action found in the store into a
 * start view, starts the list service with its tab and subscribes to later changes. The start view
 * then waits as a pending goal until the list is loaded, visible and not behind another page;
 * whichever event makes that true triggers the scroll, which clears the goal first. Tab changes
 * and rebuilds go through the list service, whose signals the page hands to its template. Jumps to
 * a single entry switch the tab first and scroll after the next render.
 */
import { ChangeDetectionStrategy, Component, Injector, afterNextRender, computed, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { Store } from '@ngxs/store';
import { addIcons } from 'ionicons';
import { syncOutline } from 'ionicons/icons';
import { filter, first, firstValueFrom, skip } from 'rxjs';
import { AccountDeletionHintComponent } from '../../account/deletion/account-deletion-hint.component';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { isDefined } from '../../core/common/helpers';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { Logger } from '../../core/logging/logger';
import { HidePageValidationMessage, ShowMessageAsToast } from '../../core/messages/message.actions';
import { LoadDocuments, LoadServiceRequests, LoadSubmissions, ScrollPageToTop } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { UserState } from '../../core/user-state/user.state';
import { DocumentsState } from '../../postbox/lists/documents.state';
import { inboxProgress, outboxProgress, postboxProgress } from '../../postbox/lists/list-progress';
import { ToBeSentSubmissionHandlerService } from '../../submission/queue/to-be-sent-submission-handler.service';
import { ScrollToTopButtonComponent } from '../../ui/buttons/scroll-to-top-button.component';
import { SecondaryButtonComponent } from '../../ui/buttons/secondary-button.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { VirtualListComponent } from '../../ui/virtual-list/virtual-list.component';
import { RowLayout } from '../../ui/virtual-list/virtual-rows';
import { CardPlaceholdersComponent } from '../cards/card-placeholders.component';
import { TimelineEntryComponent } from '../cards/timeline-entry.component';
import { FilterComponent } from '../filter/controls/filter.component';
import { SetFilterActive } from '../filter/timeline-filter.actions';
import { TimelineFilterState } from '../filter/timeline-filter.state';
import { ProcessingTimeForecastComponent } from '../forecast/processing-time-forecast.component';
import { ProcessingTimeHandlerService } from '../forecast/processing-time-handler.service';
import {
  AskForListsByHand,
  ReadFailedListsAgain,
  SetPostboxInfoActionAtStartup,
  SetScrollPosition,
} from '../../postbox/entries/timeline-entries.actions';
import { TimelineHandlerService } from '../../postbox/entries/timeline-handler.service';
import { TimelineViewModelState } from '../../postbox/entries/timeline-view-model.state';
import { PostboxInfoAction, TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { describeWaysToSend, explainEmptyTab } from './empty-texts';
import { EntryDetailsService } from './entry-details.service';
import { FirstTimeHintsService } from './first-time-hints.service';
import { GroupHeader, headerForTimelineGroup } from './group-headers';
import { TimelineTab } from './list-builder';
import { PostboxHintComponent } from './postbox-hint.component';
import { RefreshButtonComponent } from './refresh-button.component';
import { StartTarget, StartView, getStartView } from './start-views';
import { TimelineListService } from './timeline-list.service';
import { TimelineTabsComponent } from './timeline-tabs.component';

/**
 * Handed to the virtual list as the height of a group's header, next to the height that an entry
 * brings along itself. Header styles and this number have to change together.
 */
const HEIGHT_OF_GROUP_HEADER = 60;

/** The postbox: everything that was sent, asked for and received. */
@Component({
  selector: 'app-timeline',
  imports: [
    AccountDeletionHintComponent,
    CardPlaceholdersComponent,
    FilterComponent,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    NewPagetitleComponent,
    NewTextComponent,
    PageValidationMessageComponent,
    PostboxHintComponent,
    ProcessingTimeForecastComponent,
    RefreshButtonComponent,
    ScrollToTopButtonComponent,
    SecondaryButtonComponent,
    TenantPictureComponent,
    TextHeaderComponent,
    TimelineEntryComponent,
    TimelineTabsComponent,
    TranslatePipe,
    VirtualListComponent,
  ],
  providers: [FirstTimeHintsService, TimelineListService],
  templateUrl: './timeline.page.html',
  styleUrl: './timeline.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimelinePage implements ViewWillEnter, ViewDidLeave {
  /**
   * Serves as page name in tracking, as prefix of the tracked actions and as source in the log, so
   * a new value also renames what the statistics collect.
   */
  static readonly COMPONENT_NAME = 'TimelinePage';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  /**
   * Kept for reveal(), which calls afterNextRender outside of an injection context and has to pass
   * an injector itself.
   */
  private readonly injector = inject(Injector);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly timelineHandler = inject(TimelineHandlerService);
  private readonly sendQueue = inject(ToBeSentSubmissionHandlerService);
  private readonly hints = inject(FirstTimeHintsService);
  private readonly lists = inject(TimelineListService);
  private readonly details = inject(EntryDetailsService);

  /**
   * A required view query throws when it is read before the view exists, so neither this nor the
   * button below may be read while fields are initialized.
   */
  private readonly content = viewChild.required(IonContent);
  private readonly scrollToTopButton = viewChild.required(ScrollToTopButtonComponent);
  /**
   * Not required, because the template may have no list at the moment; reveal() then does nothing.
   */
  private readonly entryList = viewChild<VirtualListComponent<TimelineViewEntry, GroupHeader>>(VirtualListComponent);

  protected readonly list = this.lists.list;
  protected readonly selectedTab = this.lists.selectedTimelineFilterTab;
  protected readonly isListHidden = this.store.selectSignal(TimelineViewModelState.hideVirtualScroll);

  protected readonly filtersActive = this.store.selectSignal(TimelineFilterState.filtersActive);
  protected readonly filtersSelected = this.store.selectSignal(TimelineFilterState.filtersSelected);
  protected readonly filterCategories = this.store.selectSignal(TimelineFilterState.getFilters);

  /**
   * Read once for the lifetime of the page, while postboxActivated is a signal. receivesLetters
   * therefore changes only with the activation.
   */
  private readonly authLevel2 = this.store.selectSnapshot(UserState.authLevel2);
  private readonly postboxActivated = this.store.selectSignal(UserState.postboxActivated);
  /**
   * An activation that is not known yet (undefined) counts as false here. followLateConsent()
   * corrects the tab once the answer is there.
   */
  private readonly receivesLetters = computed(() => this.authLevel2 && !!this.postboxActivated());
  private readonly documents = this.store.selectSignal(DocumentsState.documents);
  private readonly progressOfAll = this.store.selectSignal(postboxProgress);
  /**
   * The keys are the values of TimelineTab, so that progress can look up the signal with the
   * selected tab.
   */
  private readonly progressOfTabs = { input: this.store.selectSignal(inboxProgress), output: this.store.selectSignal(outboxProgress) };
  /** Everything has been read, and there is nothing. */
  protected readonly isEmpty = computed(() => !this.list().timelineHasEntries && this.progressOfAll() === 'read');
  /**
   * One document is enough for tabs, even for a user who does not receive letters: with
   * receivesLetters false and documents.length 1 the result is true, unless the page counts as
   * empty.
   */
  protected readonly hasTabs = computed(() => !this.isEmpty() && (this.receivesLetters() || this.documents().length > 0));
  /** Of what is in sight. */
  protected readonly progress = computed(() => (this.hasTabs() ? this.progressOfTabs[this.selectedTab()]() : this.progressOfAll()));
  protected readonly emptyTabText = computed(() => explainEmptyTab(this.list(), this.selectedTab()));

  protected readonly hasForecast = this.featureToggles.featureEnabled('processingTimeForecast');
  protected readonly emptyTimelineText2 = describeWaysToSend(
    this.store.selectSnapshot(SessionState.isBrowser),
    this.featureToggles.featureEnabled('pdfUpload'),
  );
  /**
   * Tells the virtual list how to identify and measure rows without rendering them. The entryId
   * has to be unique within the list.
   */
  protected readonly layout: RowLayout<TimelineViewEntry, GroupHeader> = {
    keyOf: ({ entryId }) => entryId,
    heightOf: ({ height }) => height,
    headerOf: headerForTimelineGroup,
    headerHeight: HEIGHT_OF_GROUP_HEADER,
  };

  /**
   * Stays set after startView has been used up, because a late consent needs the action once more
   * to work out the tab.
   */
  private startAction = this.store.selectSnapshot(TimelineViewModelState.postboxInfoActionAtStartup);
  /** Where the page still has to go, as soon as its list is in sight. */
  private startView?: StartView;
  /**
   * Ionic keeps a page alive while another one lies on top of it. Lists may arrive in that time,
   * and this flag holds back the scrolling until the page is in front again.
   */
  private isBehindAnotherPage = false;

  constructor() {
    addIcons({ syncOutline });
    // The forecast service is only created when the feature is switched on. Calling inject() here
    // is allowed because the constructor is an injection context.
    if (this.hasForecast) {
      void inject(ProcessingTimeHandlerService).initializeProcessingTimeForecast();
    }
    // Has to be set before the subscriptions below: the store hands over its current value on
    // subscribing, and a list that is already visible would otherwise find no goal.
    this.startView = getStartView(this.startAction, this.receivesLetters());
    this.lists.start(this.startView.tab);
    // This and the following methods have to be called from the constructor, since
    // takeUntilDestroyed() without an argument needs its injection context.
    this.followLateConsent(this.startView.tab);
    this.followWishesToStartAgain();
    this.followArrivalOfList();
    this.followTapsOnTabInFront();
    this.followAnswerToHint();
  }

  /**
   * Runs on each entry, also when the user comes back to a living page, whereas the constructor
   * runs once. The flag is cleared before the attempt to scroll, which would otherwise give up at
   * once. If the list is still loading, startView stays set and the arrival of the list finishes
   * the start.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(TimelinePage.COMPONENT_NAME);
    this.isBehindAnotherPage = false;
    this.readFailedListsAgain();
    this.scrollToFirstElementOnStartup();
    if (!this.startView) {
      // The page is there as the user left it. The view that a detail page has set is for a timeline that is built anew.
      this.store.dispatch(new SetPostboxInfoActionAtStartup());
    }
  }

  ionViewDidLeave(): void {
    this.isBehindAnotherPage = true;
  }

  // What the page follows as long as it is there

  /** A login is followed by the user's consents a moment later. Only then it is known with which tab the page starts. */
  private followLateConsent(startTab: TimelineTab): void {
    // Only undefined means that the answer is still missing. With true or false the constructor
    // has already chosen the right tab, and no subscription is needed.
    if (this.postboxActivated() !== undefined) {
      return;
    }
    this.store
      .select(UserState.postboxActivated)
      .pipe(first(isDefined), takeUntilDestroyed())
      .subscribe(isActivated => {
        // Unless the user has gone to the other one meanwhile.
        if (this.selectedTab() === startTab) {
          // Uses the emitted value together with the same start action as before. Only the tab is
          // taken from the new view; the target in startView stays as it is.
          this.lists.selectTab(getStartView(this.startAction, this.authLevel2 && isActivated).tab);
        }
      });
  }

  private followWishesToStartAgain(): void {
    // The first value is the action that the constructor has already used. Without skip(1) the
    // page would start twice.
    this.store
      .select(TimelineViewModelState.postboxInfoActionAtStartup)
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(action => this.startAgain(action));
  }

  private followArrivalOfList(): void {
    // Here the current value counts as well, so there is no skip: a list that is visible from the
    // beginning gets its scroll too.
    this.store
      .select(TimelineViewModelState.hideVirtualScroll)
      .pipe(takeUntilDestroyed())
      .subscribe(isHidden => !isHidden && this.scrollToFirstElementOnStartup());
  }

  /** Whoever taps the tab that is in front already wants to see the top of its page. */
  private followTapsOnTabInFront(): void {
    // The tap may have led here from a page below the same tab. A new page is at its top.
    this.store.dispatch(new ScrollPageToTop(''));
    this.store
      .select(SessionState.pageToScrollToTop)
      .pipe(
        filter(page => page === 'timeline'),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        void this.scrollToTopButton().scrollToTop();
        // Emptied after use, because select() only emits changes: a second tap would set
        // 'timeline' again and go unnoticed. The empty value itself is stopped by the filter.
        this.store.dispatch(new ScrollPageToTop(''));
      });
  }

  /** The hint tells of a new kind of entry, and offers to show the first one. */
  private followAnswerToHint(): void {
    // The hints service is provided by this component and ends with it. The tab is selected
    // directly in the list service, so this switch is not tracked as a use of the filter.
    this.hints.documentsAsked$.subscribe(() => {
      this.lists.selectTab('input');
      void this.hints.openFirstDocuments(this.store.selectSnapshot(TimelineViewModelState.entries));
    });
  }

  // Tabs and filter

  protected postboxFilterChanged(tab: TimelineTab): void {
    // Choosing the tab that is already selected neither tracks nor rebuilds anything, which lets
    // the jumps below call this without checking first. A jump that does change the tab is tracked
    // as 'Filter' too.
    if (tab !== this.selectedTab()) {
      this.trackAction('Filter');
      this.lists.selectTab(tab);
    }
  }

  protected labelSelectionChanged(): void {
    this.lists.build();
  }

  /** Whoever is led to certain papers has to find them. What the user has selected stays selected. */
  private withoutFilter(lead: () => void): void {
    // Without an active filter the callback runs at once. Otherwise it waits for the store and for
    // the rebuilt list, because it looks up its entry there and could miss one that the filter had
    // hidden.
    if (!this.filtersActive()) {
      return lead();
    }
    this.store.dispatch(new SetFilterActive(false)).subscribe(() => {
      this.lists.build();
      lead();
    });
  }

  // Scrolling

  /** The page is there already when a push message or the home page asks for something. Otherwise it stays as it was left. */
  private startAgain(action: PostboxInfoAction): void {
    // The new goal replaces one that is still pending. If the page is behind another one, the
    // attempt to scroll ends early and ionViewWillEnter() repeats it.
    const view = getStartView(action, this.receivesLetters());
    if (view.target !== 'lastPosition') {
      this.startAction = action;
      this.startView = view;
      this.postboxFilterChanged(view.tab);
      this.scrollToFirstElementOnStartup();
    }
  }

  /** Once for each start, whatever changes later. */
  private scrollToFirstElementOnStartup(): void {
    const isListInSight = this.lists.loadingComplete && !this.isListHidden() && !this.isBehindAnotherPage;
    if (!this.startView || !isListInSight) {
      return;
    }
    const { target } = this.startView;
    // Cleared before any scrolling: dispatching and rebuilding can lead back into this method, and
    // the second call then returns at the first check.
    this.startView = undefined;
    if (target === 'lastPosition') {
      // The stored position was measured in the list as the user saw it, so the filter stays on
      // here, unlike for the other targets.
      this.scrollViewport();
    } else {
      this.withoutFilter(() => this.scrollToStartTarget(target));
    }
    this.store.dispatch(new SetPostboxInfoActionAtStartup());
  }

  /**
   * Goes to the top first, so that a target without a matching entry leaves the page at its
   * beginning.
   */
  private scrollToStartTarget(target?: StartTarget): void {
    void this.content().scrollToPoint(0, 0);
    switch (target) {
      case 'firstDocument':
        return this.scrollToFirstDocument();
      case 'firstErroneousSubmission':
        return this.reveal('output', this.list().firstErroneousSubmission);
      case 'firstNewState':
        return this.reveal('output', this.list().firstNewState);
    }
  }

  private scrollViewport(): void {
    // Position 0 needs no call; 840 scrolls down to 840.
    const position = this.store.selectSnapshot(TimelineViewModelState.scrollPosition);
    if (position > 0) {
      void this.content().scrollToPoint(0, position);
    }
  }

  /** Not without tabs: there would be no way back to the outbox. */
  private scrollToFirstDocument(): void {
    // The tab is switched before the first row is read, because the rows are those of the selected
    // tab. This relies on selectTab() updating the list at once.
    if (this.hasTabs()) {
      this.postboxFilterChanged('input');
      this.reveal('input', this.list().timelineViewEntriesForVirtualScroll[0]);
    }
  }

  protected scrollToFirstErroneousSubmission(): void {
    this.trackAction('scrollToError');
    this.reveal('output', this.list().firstErroneousSubmission, true);
  }

  /** What has failed leads the list. */
  protected scrollToFirstUnsentSubmission(): void {
    this.trackAction('scrollToUnsentSubmission');
    // The order matters: filter off, tab to 'output', then read row 0. The switch inside reveal()
    // then finds the tab already selected and does nothing.
    this.withoutFilter(() => {
      this.postboxFilterChanged('output');
      this.reveal('output', this.list().timelineViewEntriesForVirtualScroll[0], true);
    });
  }

  /** `isAsked`: by the user, who goes on from there. */
  private reveal(tab: TimelineTab, entry: TimelineViewEntry | undefined, isAsked = false): void {
    // A new tab brings new rows, which exist only after rendering, so the scroll waits for the
    // next render. Without an entry just the tab changes.
    this.postboxFilterChanged(tab);
    afterNextRender(() => entry && this.entryList()?.reveal(entry, isAsked), { injector: this.injector });
  }

  // Entries

  protected async executeActionForCardClick(entry: TimelineViewEntry): Promise<void> {
    // The position is read and stored before the details open, so that scrollViewport() can return
    // to it when the page is built anew.
    const { scrollTop } = await this.content().getScrollElement();
    this.store.dispatch(new SetScrollPosition(scrollTop));
    this.trackAction('SubmissionOverview');
    await this.details.open(entry, this.selectedTab() !== 'input');
  }

  protected async executeActionForButtonClick({ entryId, state }: TimelineViewEntry): Promise<void> {
    this.trackAction('RetrySending');
    // The tap is tracked in any case, but only a failed transmission is sent again.
    if (state !== 'TRANSMISSION_FAILED') {
      return;
    }
    // Removes an old message before the new attempt. A failure ends in the log and a toast and is
    // not passed on to the caller.
    this.store.dispatch(new HidePageValidationMessage());
    try {
      await this.timelineHandler.resendSubmission(entryId);
    } catch (error) {
      this.logger.log(TimelinePage.COMPONENT_NAME, 'The documents could not be sent again', entryId, error);
      this.store.dispatch(new ShowMessageAsToast(TEXTS.submissionOverview.errorWhileSending, 'Error'));
    }
  }

  // Refreshing

  protected readFailedListsAgain(): void {
    this.store.dispatch(new ReadFailedListsAgain());
  }

  /** The lists arrive later; the control closes as soon as they have been asked for. */
  protected async doRefresh(refresher?: { complete(): Promise<void> }): Promise<void> {
    this.store.dispatch(new HidePageValidationMessage());
    this.trackAction('ManualRefresh');
    // Not awaited yet, so that the retry of failed submissions starts alongside. An error of that
    // retry is only logged and does not hold up the refresh.
    const listsAreAsked = this.triggerLoadSubmissions();
    this.sendQueue
      .startAutomaticRetryOfFailedSubmissions()
      .catch(error => this.logger.log(TimelinePage.COMPONENT_NAME, 'The failed documents could not be sent again', error));
    // The control closes even if asking for the lists fails; the error still reaches the caller.
    // Without a refresher, closing is skipped.
    try {
      await listsAreAsked;
    } finally {
      await refresher?.complete();
    }
  }

  private async triggerLoadSubmissions(): Promise<void> {
    this.timelineHandler.setLineLengthFromWindowSize();
    // One after the other: the next action is dispatched when the previous dispatch has completed,
    // beginning with AskForListsByHand. An error ends the loop, and the remaining actions are not
    // dispatched.
    for (const trigger of [new AskForListsByHand(), new LoadSubmissions(), new LoadDocuments(), new LoadServiceRequests()]) {
      await firstValueFrom(this.store.dispatch(trigger));
    }
  }

  /**
   * Builds names such as 'TimelinePage.ManualRefresh'.
   */
  private trackAction(action: string): void {
    this.webtrekk.trackAction(`${TimelinePage.COMPONENT_NAME}.${action}`);
  }
}
