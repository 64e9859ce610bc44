/*
 * Keeps the filter of the timeline in the store and on the device. Changes by the user and newly
 * offered values both end in `change`, which patches the state and then dispatches the save. The
 * static builders merge new values into the stored ones without altering either. Loading takes the
 * other way round: the record is checked down to each entry and then replaces the whole state,
 * without being saved again.
 */
import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { Logger } from '../../core/logging/logger';
import { PersistenceService } from '../../core/storage/persistence.service';
import { sortableDaysOf } from './interval';
import * as Filter from './timeline-filter.actions';
import { CATEGORY_TYPES, FilterCategory, FilterEntry, TimelineFilterModel } from './timeline-filter.model';

type Context = StateContext<TimelineFilterModel>;

/**
 * Names the part of the store as well as the record on the device. Under another name, filters
 * stored before would not be found.
 */
const STORAGE_KEY = 'timelineFilter';

/** By what the timeline is filtered. Kept over a restart. */
@State<TimelineFilterModel>({ name: STORAGE_KEY, defaults: { categories: [], active: false } })
@Injectable()
export class TimelineFilterState {
  static readonly COMPONENT_NAME = 'TimelineFilterState';

  private readonly logger = inject(Logger);
  private readonly persistence = inject(PersistenceService);

  @Selector() static filtersActive({ active }: TimelineFilterModel): boolean {
    return active === true;
  }
  @Selector() static getFilters({ categories }: TimelineFilterModel): FilterCategory[] {
    return categories;
  }
  /**
   * Looks at the flags of the entries alone. A selection counts even while its category or the
   * master switch is off.
   */
  @Selector([TimelineFilterState.getFilters]) static filtersSelected(categories: FilterCategory[]): boolean {
    return categories.some(({ entries }) => entries.some(({ active }) => active));
  }

  /**
   * `??` lets an explicit false switch the filter off, while a missing flag keeps the stored one.
   */
  static buildUpdatedModel(stored: TimelineFilterModel, { categories, active }: TimelineFilterModel): TimelineFilterModel {
    return {
      categories: TimelineFilterState.buildUpdatedCategories(stored.categories, categories),
      active: active ?? stored.active,
    };
  }

  /**
   * Goes through the offered categories, so they decide the order and what remains. A stored
   * category that is not offered is dropped together with its selection; a new one is taken as it
   * is.
   */
  static buildUpdatedCategories(stored: FilterCategory[], offered: FilterCategory[]): FilterCategory[] {
    return offered.map(category => {
      const known = stored.find(({ type }) => type === category.type);
      const entries = TimelineFilterState.buildUpdatedEntries(known?.entries ?? [], category.entries);
      return known ? { ...known, active: category.active ?? known.active, entries } : category;
    });
  }

  /** The user's period stays as it is; other values are known by their text. */
  static buildUpdatedEntries(stored: FilterEntry[], offered: FilterEntry[]): FilterEntry[] {
    // If a text occurs twice, the last entry stands for it.
    const storedByText = new Map(stored.map(entry => [entry.value, entry]));
    return offered.map(entry => {
      const isPeriod = entry.type === 'Interval';
      // The text of a period differs from one offer to the next, so it cannot serve as a key. If
      // "01.01.2024 bis 31.01.2024" is stored and "02.04.2024 bis 02.05.2024" is offered, the
      // search by type still finds January.
      const known = isPeriod ? stored.find(({ type }) => type === 'Interval') : storedByText.get(entry.value);
      // An offered entry with a flag of its own wins, even against a stored period. Without one, a
      // copy of the stored entry is used, including its text.
      return known && entry.active === undefined ? { ...known } : entry;
    });
  }

  /**
   * Like the other changes it returns the dispatch of the save, so the action completes after the
   * save has been started, not after it has been written.
   */
  @Action(Filter.UpdateFilters) updateFilters(context: Context, { newModel }: Filter.UpdateFilters) {
    return this.change(context, TimelineFilterState.buildUpdatedModel(context.getState(), newModel));
  }
  @Action(Filter.SetFilterActive) setFilterActive(context: Context, { value }: Filter.SetFilterActive) {
    return this.change(context, { active: value });
  }
  @Action(Filter.SetFilterCategoryActive)
  setFilterCategoryActive(context: Context, { categoryIndex, value }: Filter.SetFilterCategoryActive) {
    return this.changeCategory(context, categoryIndex, category => ({ ...category, active: value }));
  }
  @Action(Filter.SetFilterEntryActive)
  setFilterEntryActive(context: Context, { categoryIndex, entryIndex, active, newInterval }: Filter.SetFilterEntryActive) {
    // A place beyond the entries matches none of them: the content stays as it was, but it is
    // saved again.
    return this.changeCategory(context, categoryIndex, category => ({
      ...category,
      entries: category.entries.map((entry, index) => (index === entryIndex ? withFlag(entry, active, newInterval) : entry)),
    }));
  }
  @Action(Filter.SelectFilterEntries)
  selectFilterEntries(context: Context, { categoryType, selected }: Filter.SelectFilterEntries) {
    // Gives -1 if the category is not offered, and `changeCategory` then does nothing.
    const index = context.getState().categories.findIndex(({ type }) => type === categoryType);
    const texts = new Set(selected.map(({ value }) => value));
    return this.changeCategory(context, index, category => {
      // The user's period usually differs from the stored text, so any selected value at all
      // selects it. Other values have to match by text.
      const isSelected = ({ type, value }: FilterEntry) => (type === 'Interval' ? selected.length > 0 : texts.has(value));
      // Sets every entry, so one that is not in `selected` is switched off. With an empty list the
      // text falls back to '', which `withFlag` ignores because the entry is then off.
      const entries = category.entries.map(entry => withFlag(entry, isSelected(entry), selected[0]?.value ?? ''));
      // The category follows its entries: texts that match nothing switch it off.
      return { ...category, active: entries.some(({ active }) => active), entries };
    });
  }

  /**
   * Not awaited, so that a slow storage does not hold up the action that caused the save.
   */
  @Action(Filter.SaveFilterState) save(context: Context) {
    void this.persistence.saveState(STORAGE_KEY, context.getState(), TimelineFilterState.COMPONENT_NAME);
  }
  /**
   * If nothing is stored, the state stays as it is. A record with a wrong shape is only logged,
   * and the next change overwrites it.
   */
  @Action(Filter.LoadFilterState) async load(context: Context) {
    const record = await this.persistence.loadState<TimelineFilterModel>(STORAGE_KEY, TimelineFilterState.COMPONENT_NAME);
    if (record && isFilterModel(record)) {
      context.setState(record);
    } else if (record) {
      this.logger.error(TimelineFilterState.COMPONENT_NAME, 'The stored filter has a wrong shape and is left out');
    }
  }

  private changeCategory(context: Context, index: number, change: (category: FilterCategory) => FilterCategory) {
    const { categories } = context.getState();
    // Catches both a place past the end and the -1 of a failed search. Neither the state nor the
    // storage is touched then.
    if (!categories[index]) {
      return undefined;
    }
    // Builds a new array, as state of the store must not be changed in place. The other categories
    // remain the same objects.
    return this.change(context, { categories: categories.map((category, place) => (place === index ? change(category) : category)) });
  }

  /**
   * The order matters: the save reads the state again and would otherwise store the values from
   * before the change.
   */
  private change(context: Context, values: Partial<TimelineFilterModel>) {
    context.patchState(values);
    return context.dispatch(new Filter.SaveFilterState());
  }
}

function withFlag(entry: FilterEntry, active: boolean, newInterval: string): FilterEntry {
  // Switching a period off keeps its text, so it is still there when the user looks again. Only
  // switching it on writes `newInterval`.
  return { ...entry, active, value: active && entry.type === 'Interval' ? newInterval : entry.value };
}

// What the device has stored may be of an older version, or damaged.

type Unchecked<Type> = { [Key in keyof Type]?: unknown } | null;

/**
 * A missing flag is valid, because JSON leaves out what is `undefined`.
 */
const isFlag = (value: unknown) => value === undefined || typeof value === 'boolean';
const isCategoryType = (value: unknown) => CATEGORY_TYPES.some(type => type === value);
/**
 * An empty list passes, as it does for a filter before anything is offered.
 */
const isListOf = (isItem: (item: never) => boolean, list: unknown) => Array.isArray(list) && list.every(item => isItem(item as never));

/**
 * Takes the record apart at once, so `load` has to rule out a missing one first.
 */
function isFilterModel({ active, categories }: NonNullable<Unchecked<TimelineFilterModel>>): boolean {
  return isFlag(active) && isListOf(isCategory, categories);
}
function isCategory(category: Unchecked<FilterCategory>): boolean {
  // `null` is valid JSON inside a list and has to be caught before its fields are read.
  return !!category && isCategoryType(category.type) && isFlag(category.active) && isListOf(isEntry, category.entries);
}
function isEntry(entry: Unchecked<FilterEntry>): boolean {
  return !!entry && isCategoryType(entry.type) && isFlag(entry.active) && isValue(entry);
}
/** A period that nobody can read would hide the whole timeline, at every start. */
function isValue({ type, value }: Unchecked<FilterEntry> & object): boolean {
  // The type of the value is tested first, so `sortableDaysOf` is only given text.
  return typeof value === 'string' && (type !== 'Interval' || !!sortableDaysOf(value));
}
