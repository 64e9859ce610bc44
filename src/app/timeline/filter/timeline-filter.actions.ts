import { FilterCategoryType, FilterEntry, TimelineFilterModel } from './timeline-filter.model';

/** Offers what the new model offers. What the user has selected stays selected, as far as it is still offered. */
export class UpdateFilters {
  static readonly type = '[TIMELINE_FILTER]: UpdateFilters';
  constructor(readonly newModel: TimelineFilterModel) {}
}
export class SetFilterActive {
  static readonly type = '[TIMELINE_FILTER]: SetFilterActive';
  constructor(readonly value: boolean) {}
}

/* An index that fits no stored category or value changes nothing. */

export class SetFilterCategoryActive {
  static readonly type = '[TIMELINE_FILTER]: SetFilterCategoryActive';
  constructor(
    readonly categoryIndex: number,
    readonly value: boolean,
  ) {}
}
export class SetFilterEntryActive {
  static readonly type = '[TIMELINE_FILTER]: SetFilterEntryActive';
  constructor(
    readonly categoryIndex: number,
    readonly entryIndex: number,
    readonly active: boolean,
    /** Counts only for a period that is switched on. */
    readonly newInterval: string,
  ) {}
}

/**
 * Selects these values of a category and no others, in one change. Values are found by their text and not by their
 * place: the lists may have grown since the user saw them. The category restricts the timeline if any is selected.
 */
export class SelectFilterEntries {
  static readonly type = '[TIMELINE_FILTER]: SelectFilterEntries';
  constructor(
    readonly categoryType: FilterCategoryType,
    readonly selected: readonly FilterEntry[],
  ) {}
}

export class SaveFilterState {
  static readonly type = '[TIMELINE_FILTER]: SaveFilterState';
}
export class LoadFilterState {
  static readonly type = '[TIMELINE_FILTER]: LoadFilterState';
}
