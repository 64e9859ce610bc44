import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { Logger } from '../../core/logging/logger';
import { postboxProgress } from '../../postbox/lists/list-progress';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { addCategories, collectCategories } from './collect-categories';
import * as match from './entry-matcher';
import * as interval from './interval';
import { UpdateFilters } from './timeline-filter.actions';
import { CUSTOMER_DOCUMENTS, FilterCategory, FilterEntry, OWN_DOCUMENTS } from './timeline-filter.model';
import { TimelineFilterState } from './timeline-filter.state';

/** The active category of each type, where there is one, and whether values are selected that only advisers have. */
export type FilterSelection = [
  interval: FilterCategory | undefined,
  entryState: FilterCategory | undefined,
  entryType: FilterCategory | undefined,
  contractNumber: FilterCategory | undefined,
  insuredPerson: FilterCategory | undefined,
  vBCustomer: FilterCategory | undefined,
  hasAdviserValues: boolean,
  hasOnlyAdviserValues: boolean,
];

/** The rules by which the timeline is filtered. What the user has selected is kept by `TimelineFilterState`. */
@Injectable({ providedIn: 'root' })
export class TimelineFilterService {
  static readonly COMPONENT_NAME = 'TimelineFilterService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly featureToggles = inject(FeatureToggleService);

  readonly isIntervalStartOk = interval.isIntervalStartOk;
  readonly isIntervalEndOk = interval.isIntervalEndOk;
  readonly isIntervalOk = interval.isIntervalOk;

  async initialize(): Promise<void> {
    this.logger.log(TimelineFilterService.COMPONENT_NAME, 'initialize');
  }

  /** Offers what the entries can be filtered by. Until all lists have been read, nothing that was offered before goes. */
  collectAllFilterEntries(entries: readonly TimelineViewEntry[]): void {
    const collected = collectCategories(entries, this.isAdviser());
    const isComplete = this.store.selectSnapshot(postboxProgress) === 'read';
    if (!isComplete && !collected.length) {
      // Nor may anything be saved: after a logout in the browser the stored filter is still to be loaded again.
      return;
    }
    const offered = this.store.selectSnapshot(TimelineFilterState.getFilters);
    this.store.dispatch(new UpdateFilters({ categories: isComplete ? collected : addCategories(offered, collected) }));
  }

  /** Tells which entries the selection lets through. It is read once, and not once for each of them. */
  createMatcher(...selection: FilterSelection): match.EntryMatcher {
    const [period, entryState, entryType, contractNumber, insuredPerson, vBCustomer, hasAdviserValues, hasOnlyAdviserValues] = selection;
    const isSplit = hasAdviserValues && this.featureToggles.featureEnabled('vBSubmission');
    return match.allOf(
      match.matchAdviserSplit(isSplit ? entryType : undefined),
      match.matchInterval(period),
      match.matchEntryState(entryState),
      match.matchEntryType(hasOnlyAdviserValues ? undefined : entryType),
      match.matchContractNumber(contractNumber),
      match.matchInsuredPerson(insuredPerson),
      match.matchCustomer(vBCustomer),
    );
  }

  hasVBFilterActive(entryType: FilterCategory | undefined): boolean {
    return !!entryType?.active && [...match.selectedValues(entryType)].some(isAdviserValue);
  }

  onlyVBFilterActive(entryType: FilterCategory | undefined): boolean {
    return !entryType?.active || [...match.selectedValues(entryType)].every(isAdviserValue);
  }

  fixIntervalIfNecessary(entry: FilterEntry): void {
    entry.value = interval.canonicalInterval(entry.value);
  }

  isAdviser(): boolean {
    return this.featureToggles.featureEnabled('vBSubmission') && this.store.selectSnapshot(AppState.userIsVB);
  }
}

const isAdviserValue = (value: string) => value === OWN_DOCUMENTS || value === CUSTOMER_DOCUMENTS;
