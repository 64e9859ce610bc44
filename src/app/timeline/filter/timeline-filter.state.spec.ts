/*
 * Tests how the stored filter changes through actions, and how it is saved and loaded. Each test
 * dispatches to a store with a storage in memory and then looks at the selectors, the snapshot or
 * the stored text. The categories are made without flags, which in a merge means that the stored
 * flags stay. Saving runs on after a dispatch has completed, so a test that reads the storage has
 * to wait for it.
 */
import { firstValueFrom } from 'rxjs';
import { settle, startTestApp } from '../../../testing/test-app';
import {
  LoadFilterState,
  SelectFilterEntries,
  SetFilterActive,
  SetFilterCategoryActive,
  SetFilterEntryActive,
  UpdateFilters,
} from './timeline-filter.actions';
import { FilterCategory, FilterCategoryType } from './timeline-filter.model';
import { TimelineFilterState } from './timeline-filter.state';

const category = (type: FilterCategoryType, ...values: string[]): FilterCategory => ({
  type,
  entries: values.map(value => ({ type, value })),
});
const period = (text: string) => category('Interval', text);

describe('TimelineFilterState', () => {
  // Offers the first categories to an empty filter, where they are taken over as they are.
  // `filters` and `selected` read the store at each call and therefore show the state after the
  // latest action.
  function prepare(...categories: FilterCategory[]) {
    const { store, storage } = startTestApp();
    const offer = (...offered: FilterCategory[]) => store.dispatch(new UpdateFilters({ categories: offered }));
    const filters = () => store.selectSnapshot(TimelineFilterState.getFilters);
    const selected = () => filters().flatMap(({ entries }) => entries.filter(({ active }) => active).map(({ value }) => value));
    offer(...categories);
    return { store, storage, offer, filters, selected };
  }

  it('keeps what is selected as long as it is offered, and the period of the user', () => {
    const { store, offer, selected, filters } = prepare(period('01.03.2024 bis 31.03.2024'), category('InsuredPerson', 'Mara', 'Jonas'));
    // The January period was never offered. Selecting it writes its text into the one entry that
    // the category has.
    store.dispatch([
      new SelectFilterEntries('Interval', [{ type: 'Interval', value: '01.01.2024 bis 31.01.2024' }]),
      new SelectFilterEntries('InsuredPerson', [{ type: 'InsuredPerson', value: 'Jonas' }]),
    ]);
    // Both the order and the neighbours of Jonas change here, so he can only be recognised by his
    // text. The period is recognised by its type and keeps January.
    offer(period('02.04.2024 bis 02.05.2024'), category('InsuredPerson', 'Ida', 'Jonas', 'Mara'));
    expect(selected()).toEqual(['01.01.2024 bis 31.01.2024', 'Jonas']);
    offer(period('02.04.2024 bis 02.05.2024'), category('InsuredPerson', 'Ida', 'Mara'));
    expect(selected()).toEqual(['01.01.2024 bis 31.01.2024']);
    // The flag of the category outlives its last selected value, because the merge takes it from
    // the stored category.
    expect(filters()[1]?.active).toBe(true);
    offer(period('02.04.2024 bis 02.05.2024'));
    // A category that is no longer offered goes as a whole.
    expect(filters().map(({ type }) => type)).toEqual(['Interval']);
  });

  it('changes nothing for a place that no longer exists, nor for a value that has gone', () => {
    const { store, filters } = prepare(category('EntryState', 'read', 'unread'));
    // A copy, so that a change made in place would show up in the comparison.
    const before = structuredClone(filters());
    // Three of these miss the category: places 1 and 3 do not exist, and no place is found for
    // "InsuredPerson". The other one meets category 0 but no entry at place 2, so an equal copy is
    // stored; hence the comparison by content.
    store.dispatch([
      new SetFilterCategoryActive(1, true),
      new SetFilterEntryActive(3, 0, true, ''),
      new SetFilterEntryActive(0, 2, true, ''),
      new SelectFilterEntries('InsuredPerson', [{ type: 'InsuredPerson', value: 'Mara' }]),
    ]);
    expect(filters()).toEqual(before);
    // This category exists, so the action does take effect: no text matches, every entry is
    // switched off and the category with them.
    store.dispatch(new SelectFilterEntries('EntryState', [{ type: 'EntryState', value: 'gone' }]));
    expect(filters()[0]?.active).toBe(false);
  });

  it('outlasts a restart', async () => {
    const { store, storage, selected, filters } = prepare(period('01.03.2024 bis 31.03.2024'), category('EntryState', 'read', 'unread'));
    // Place 1 is "EntryState" and its entry 1 is "unread". The empty text is ignored for any type
    // but "Interval".
    store.dispatch([new SetFilterActive(true), new SetFilterEntryActive(1, 1, true, ''), new SetFilterCategoryActive(1, true)]);
    const before = filters();
    // The save is started but not awaited by the action, so the storage is read only after this.
    await settle();
    expect(JSON.parse(storage.entries.get('timelineFilter')!)).toEqual({
      active: true,
      categories: [period('01.03.2024 bis 31.03.2024'), { ...before[1], active: true }],
    });
    // Stands for the restart: the state goes back to its defaults while the storage keeps its
    // text.
    store.reset({ ...store.snapshot(), timelineFilter: { categories: [], active: false } });
    await firstValueFrom(store.dispatch(new LoadFilterState()));
    expect(selected()).toEqual(['unread']);
    expect(store.selectSnapshot(TimelineFilterState.filtersActive)).toBe(true);
  });

  it.each([
    '{"categories":',
    '[]',
    '{"active":true}',
    '{"active":"yes","categories":[]}',
    '{"active":true,"categories":[null]}',
    '{"active":true,"categories":[{"type":"Weather","entries":[]}]}',
    '{"active":true,"categories":[{"type":"EntryState"}]}',
    '{"active":true,"categories":[{"type":"EntryState","entries":[{"type":"EntryState","value":7}]}]}',
    '{"active":true,"categories":[{"type":"Interval","active":true,"entries":[{"type":"Interval","value":"01.03.2024","active":true}]}]}',
  ])('starts with the default filter when %s is stored', async text => {
    const { store, storage } = startTestApp();
    // Written past the state, since its own actions could not produce such texts. The rows go from
    // broken JSON through wrong shapes to a period with only one day.
    storage.entries.set('timelineFilter', text);
    await firstValueFrom(store.dispatch(new LoadFilterState()));
    // The load has to complete without an error and leave the defaults untouched, even where parts
    // of the record could be read.
    expect(store.snapshot().timelineFilter).toEqual({ categories: [], active: false });
  });
});
