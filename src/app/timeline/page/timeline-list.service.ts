import { AfterRenderRef, DestroyRef, Injectable, Injector, afterNextRender, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngxs/store';
import { asapScheduler, debounceTime, filter, skip } from 'rxjs';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { Logger } from '../../core/logging/logger';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { SessionState } from '../../core/session-state/session.state';
import { CUSTOMER_SUBMISSION } from '../../submission/request/submission-labels';
import { FilterCategoryType } from '../filter/timeline-filter.model';
import { TimelineFilterService } from '../filter/timeline-filter.service';
import { TimelineFilterState } from '../filter/timeline-filter.state';
import {
  HideVirtualScroll,
  ShowVirtualScroll,
  UnSetDoNotRefreshVirtualScrollForNextTick,
} from '../../postbox/entries/timeline-entries.actions';
import { TimelineViewModelState } from '../../postbox/entries/timeline-view-model.state';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { FirstTimeHintsService } from './first-time-hints.service';
import { ListFilter, TimelineTab, buildTimelineList } from './list-builder';

const EMPTY_LIST = buildTimelineList([], 'input', { passes: () => true, failed: () => {} });

/** What a timeline page lists: builds it anew whenever entries, tab or filter change. Each page has one of its own. */
@Injectable()
export class TimelineListService {
  static readonly COMPONENT_NAME = 'TimelineListService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly filterService = inject(TimelineFilterService);
  private readonly hints = inject(FirstTimeHintsService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);

  private readonly tab = signal<TimelineTab>('input');
  readonly selectedTimelineFilterTab = this.tab.asReadonly();
  private readonly content = signal(EMPTY_LIST);
  readonly list = this.content.asReadonly();
  /** The list has been built at least once. */
  loadingComplete = false;

  /** It still shows papers that have left the send queue. */
  private isOutdated = false;
  private showing?: AfterRenderRef;

  constructor() {
    // The store remembers that the list is hidden. A page that is left meanwhile would hand that on to the next one.
    this.destroyRef.onDestroy(() => this.showing && this.show());
  }

  /** From now on the list follows the entries. */
  start(tab: TimelineTab): void {
    this.tab.set(tab);
    this.store
      .select(TimelineViewModelState.entries)
      // One answer of the insurer changes the entries of all kinds, one after the other.
      .pipe(
        debounceTime(0, asapScheduler),
        // At a logout in a browser they are forgotten before the page leaves.
        filter(() => this.store.selectSnapshot(SessionState.userLoggedIn)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(entries => this.takeEntries(entries));
    // When the insurer's list could not be read, the entries do not change: papers would seem to be on their way for ever.
    this.store
      .select(SessionState.loadSubmissions)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(isAsked => !isAsked && this.isOutdated && this.build());
    if (this.featureToggles.featureEnabled('vBSubmission')) {
      this.store
        .select(AppState.userIsVB)
        .pipe(skip(1), takeUntilDestroyed(this.destroyRef))
        .subscribe(() => this.filterService.collectAllFilterEntries(this.entries()));
    }
  }

  selectTab(tab: TimelineTab): void {
    if (tab !== this.tab()) {
      this.tab.set(tab);
      this.build();
    }
  }

  build(): void {
    const entries = this.entries();
    this.hints.check(entries);
    this.store.dispatch(new HideVirtualScroll());
    this.content.set(buildTimelineList(entries, this.tab(), this.createFilter()));
    this.loadingComplete = true;
    this.isOutdated = false;
    // Not before it has its height: the page may then scroll to an entry further down.
    this.showing?.destroy();
    this.showing = afterNextRender(() => this.show(), { injector: this.injector });
  }

  private takeEntries(entries: readonly TimelineViewEntry[]): void {
    this.filterService.collectAllFilterEntries(entries);
    if (this.store.selectSnapshot(TimelineViewModelState.doNotRefreshVirtualScrollForNextTick)) {
      this.store.dispatch(new UnSetDoNotRefreshVirtualScrollForNextTick());
      // What was sent stays in sight until the insurer lists it.
      if (this.list().timelineHasEntries) {
        this.isOutdated = true;
        return;
      }
    }
    this.build();
  }

  private show(): void {
    this.showing = undefined;
    this.store.dispatch(new ShowVirtualScroll());
  }

  private entries(): readonly TimelineViewEntry[] {
    return this.store.selectSnapshot(TimelineViewModelState.entries);
  }

  private createFilter(): ListFilter {
    const isAdviser = this.filterService.isAdviser();
    const matches = this.store.selectSnapshot(TimelineFilterState.filtersActive) ? this.createMatcher(isAdviser) : () => true;
    return {
      passes: entry => (isAdviser || !entry.filterData.personNames.includes(CUSTOMER_SUBMISSION)) && matches(entry),
      failed: (entry, error) => this.reportFailure(entry, error),
    };
  }

  private createMatcher(isAdviser: boolean): (entry: TimelineViewEntry) => boolean {
    const categories = this.store.selectSnapshot(TimelineFilterState.getFilters);
    const active = (wanted: FilterCategoryType) => categories.find(({ type, active }) => type === wanted && active);
    const entryType = active('EntryType');
    return this.filterService.createMatcher(
      active('Interval'),
      active('EntryState'),
      entryType,
      active('ContractNumber'),
      active('InsuredPerson'),
      isAdviser ? active('VBCustomer') : undefined,
      this.filterService.hasVBFilterActive(entryType),
      this.filterService.onlyVBFilterActive(entryType),
    );
  }

  private reportFailure({ entryId, state, type, submission }: TimelineViewEntry, error: unknown): void {
    this.logger.log(TimelineListService.COMPONENT_NAME, 'The entry could not be examined', entryId, error);
    const content = submission ? 'with submission' : 'without submission';
    this.store.dispatch(new AddLogStatement('EXCEPTION', `Error in Timelinefilter ${entryId} : ${state} : ${type} : ${content}`));
  }
}
