/*
 * Tests the rules of the timeline filter against a real store started by `startTestApp`, with the
 * clock set to noon of 31.03.2024. One fixed set of named entries serves the matching tests, so an
 * expected result is a list of names. The tests of the offered values go through the store
 * instead: the service collects from entries, dispatches `UpdateFilters`, and the result is read
 * back from `TimelineFilterState`. There the order of calls matters, since values can only go once
 * the lists count as read.
 */
import { TestBed } from '@angular/core/testing';
import { StateResetAll } from 'ngxs-reset-plugin';
import { firstValueFrom } from 'rxjs';
import { letter, serviceRequest, submission } from '../../../testing/papers';
import { startTestApp } from '../../../testing/test-app';
import { SetUserIsVB } from '../../core/app-state/app.actions';
import { SetAuthLevel } from '../../core/user-state/user.actions';
import { ToBeSentSubmission } from '../../submission/queue/to-be-sent-submission.model';
import {
  createDocumentEntry,
  createSentSubmissionEntry,
  createServiceRequestEntry,
  createToBeSentEntries,
} from '../../postbox/entries/rules/create-entries';
import {
  ReplaceSentSubmissionsInTimeline,
  SetDocumentsLoadedAtStartup,
  SetServiceRequestsLoadedAtStartup,
  SetSubmissionsLoadedAtStartup,
} from '../../postbox/entries/timeline-entries.actions';
import { TimelineViewModelState } from '../../postbox/entries/timeline-view-model.state';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { LoadFilterState, SelectFilterEntries, UpdateFilters } from './timeline-filter.actions';
import { FilterCategory, FilterCategoryType } from './timeline-filter.model';
import { FilterSelection, TimelineFilterService } from './timeline-filter.service';
import { TimelineFilterState } from './timeline-filter.state';

const LINES = { lineLengthTitle: 23, lineLengthState: 36 };
const labels = (...texts: string[]) => texts.map(labelText => ({ labelText }));
/**
 * An unread letter under "0077". The submission `settled` carries the claim "77" and is expected
 * under "unread" and "Leistungsabrechnungen", so changing either number or the flag changes those
 * rows.
 */
const settlement = letter({ ordnungsbegriff: '0077', gelesen: false });

const sent = (more: Parameters<typeof submission>[0]) => createSentSubmissionEntry(submission(more), [settlement], LINES);
/**
 * Each letter is created with one default service request at hand. That is why `answer`, with the
 * reference "R1", is expected under "Bescheinigungen" as well as under
 * "Leistungs-/Vertragsdokumente".
 */
const received = (more: Parameters<typeof letter>[0]) => createDocumentEntry(letter(more), [], [serviceRequest()], LINES);
const requested = (more: Parameters<typeof serviceRequest>[0] = {}) => createServiceRequestEntry(serviceRequest(more), [], LINES);

/** One entry for each thing that a filter can ask for. */
const timeline: Record<string, TimelineViewEntry> = {
  queued: createToBeSentEntries(
    [
      {
        id: 'Q',
        sentDate: '05.03.2024-10:00:00',
        sentState: 'UNSENT',
        submission: { labels: labels('123', 'Mara') },
      } as ToBeSentSubmission,
    ],
    LINES,
  )[0]!,
  settled: sent({ claimIds: ['77'], labels: labels('0123', 'Mara') }),
  asked: sent({ status: 'IM_FAILED', read: false, submissionDate: '31.03.2024-23:59:59', labels: labels('456', 'Jonas') }),
  answered: sent({ status: 'IM_FAILED', userIntervention: 'ACCEPTED', submissionDate: '01.04.2024-00:00:00' }),
  ofCustomer: sent({ labels: labels('Fremdeinreichung', 'VBEinreichung_Ida', 'VBEinreichung#789') }),
  request: requested({ requestDate: '29.02.2024-23:59:59', requestData: { contractId: '123', personNumber: null, name: 'Mara' } }),
  certificate: received({ betreff: 'Bescheinigung Finanzamt', ordnungsbegriff: '', vnr: '0456', versanddatum: '01.03.2024-00:00' }),
  answer: received({ betreff: 'Ihr Ausweis', ordnungsbegriff: 'R1', gelesen: false, versanddatum: 'unreadable' }),
};

/**
 * Selects every value that it lists. With `active` false the values stay selected and only the
 * category is off.
 */
const category = (type: FilterCategoryType, values: string[], active = true): FilterCategory => ({
  type,
  active,
  entries: values.map(value => ({ type, value, active: true })),
});

/**
 * Only `Date` is faked, so promises and timers of the store run as usual. The clock must be set
 * before the app starts. The day counts in the tests of periods, where a start on 01.04.2024 is
 * refused.
 */
function prepare({ isAdviser = false } = {}) {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 2, 31, 12) });
  const { store } = startTestApp();
  // With level "2" all three lists have to be read before the postbox counts as complete; the last
  // test of the offered values lowers it to "1".
  store.dispatch([new SetUserIsVB(isAdviser), new SetAuthLevel('2')]);
  const service = TestBed.inject(TimelineFilterService);
  // Reads the store anew at each call and keeps the order of the categories, which one test checks
  // through `Object.keys`.
  const offered = () =>
    Object.fromEntries(store.selectSnapshot(TimelineFilterState.getFilters).map(({ type, entries }) => [type, entries.map(e => e.value)]));
  // Brings `postboxProgress` to "read". From then on `collectAllFilterEntries` replaces what is
  // offered instead of adding to it.
  const listsAreRead = () =>
    store.dispatch([new SetSubmissionsLoadedAtStartup(), new SetServiceRequestsLoadedAtStartup(), new SetDocumentsLoadedAtStartup()]);
  return { store, service, offered, listsAreRead };
}

// Without this the faked date would stay in force for later tests.
afterEach(() => vi.useRealTimers());

describe('matching of entries', () => {
  // The order of the first six parameters of `createMatcher`, which is not that of
  // `CATEGORY_TYPES`. The cast below keeps the compiler from noticing a wrong place.
  const ORDER = ['Interval', 'EntryState', 'EntryType', 'ContractNumber', 'InsuredPerson', 'VBCustomer'];

  // Each row gives a category, its selected values and the entries found, in the order of
  // `timeline`. The period includes both its days: 01.03. 00:00 and 31.03. 23:59:59 are in, 29.02.
  // 23:59:59 and 01.04. 00:00:00 are out, as is an unreadable date. `queued` is found by neither
  // period nor state, though it was sent on 05.03. States must hold together, so "unread" with
  // "userinteraction" leaves `asked` alone, while persons are alternatives. The contract "123"
  // also finds "0123", but "Id" does not find "Ida".
  it.each<[FilterCategoryType, string[], string[]]>([
    ['Interval', ['01.03.2024 bis 31.03.2024'], ['settled', 'asked', 'ofCustomer', 'certificate']],
    ['Interval', ['gestern'], []],
    ['EntryState', [], ['settled', 'asked', 'answered', 'ofCustomer', 'request', 'certificate', 'answer']],
    ['EntryState', ['read'], ['answered', 'ofCustomer', 'request', 'certificate']],
    ['EntryState', ['unread'], ['settled', 'asked', 'answer']],
    ['EntryState', ['failed'], ['answered']],
    ['EntryState', ['unread', 'userinteraction'], ['asked']],
    ['EntryType', [], Object.keys(timeline)],
    ['EntryType', ['Leistungsabrechnungen'], ['settled']],
    ['EntryType', ['Bescheinigungen'], ['request', 'certificate', 'answer']],
    ['EntryType', ['Leistungs-/Vertragsdokumente'], ['answer']],
    ['EntryType', ['Fremdeinreichungen', 'Eigene Dokumente'], ['ofCustomer']],
    ['EntryType', ['Eigene Dokumente', 'Leistungsabrechnungen'], ['settled']],
    ['ContractNumber', ['123'], ['queued', 'settled', 'request']],
    ['ContractNumber', [], []],
    ['InsuredPerson', ['Mara', 'Jonas'], ['queued', 'settled', 'asked', 'request']],
    ['VBCustomer', ['789'], ['ofCustomer']],
    ['VBCustomer', ['Id'], []],
    ['VBCustomer', [''], ['ofCustomer']],
  ])('%s %o finds %o', (type, values, found) => {
    const { service } = prepare();
    const active = category(type, values);
    // For the other types this is `undefined`, from which the service derives false for
    // `hasVBFilterActive` and true for `onlyVBFilterActive`. An empty "EntryType" gives the same
    // pair, because `every` holds for no values; that is why its row finds the whole timeline.
    const entryType = type === 'EntryType' ? active : undefined;
    // `map` yields an array of unknown length, so the tuple type has to be forced.
    const selection = [
      ...ORDER.map(name => (name === type ? active : undefined)),
      service.hasVBFilterActive(entryType),
      service.onlyVBFilterActive(entryType),
    ] as unknown as FilterSelection;
    const matching = Object.keys(timeline).filter(name => service.createMatcher(...selection)(timeline[name]!));
    expect(matching).toEqual(found);
  });

  // March alone finds `settled`, `asked`, `ofCustomer` and `certificate`; Mara alone finds
  // `queued`, `settled` and `request`. Only `settled` is in both. The contract category has no
  // values and would let nothing through if it were on, as its row above shows.
  it('asks nothing of a category that is switched off, and everything of several', () => {
    const { service } = prepare();
    const march = category('Interval', ['01.03.2024 bis 31.03.2024']);
    const mara = category('InsuredPerson', ['Mara']);
    const nobody = category('ContractNumber', [], false);
    const matches = service.createMatcher(march, undefined, undefined, nobody, mara, undefined, false, true);
    expect(Object.keys(timeline).filter(name => matches(timeline[name]!))).toEqual(['settled']);
  });
});

describe('what the timeline can be filtered by', () => {
  it('follows the entries', () => {
    const { service, offered, listsAreRead } = prepare();
    listsAreRead();
    service.collectAllFilterEntries(Object.values(timeline));
    expect(offered()).toEqual({
      Interval: ['01.03.2024 bis 31.03.2024'],
      EntryState: ['read', 'unread', 'failed', 'userinteraction'],
      ContractNumber: ['123', '456'],
      InsuredPerson: ['Mara', 'Jonas'],
      EntryType: ['Bescheinigungen', 'Leistungs-/Vertragsdokumente'],
    });
    // Only Mara is named in these two entries, and the categories of person, contract and type go.
    // They can go because the lists are read and the new collection replaces the old one.
    service.collectAllFilterEntries([timeline['settled']!, timeline['certificate']!]);
    expect(Object.keys(offered())).toEqual(['Interval', 'EntryState']);
    // Once all is read, an empty timeline is a result like any other and is stored.
    service.collectAllFilterEntries([]);
    expect(offered()).toEqual({});
  });

  it('names the customers of an adviser, and nobody else', () => {
    const { service, offered, listsAreRead } = prepare({ isAdviser: true });
    listsAreRead();
    service.collectAllFilterEntries([sent({ labels: labels('VBEinreichung', 'VBEinreichung_', 'VBEinreichung_Ida', 'Fremdeinreichung') })]);
    // The match is partial, as other categories may be offered beside these two.
    expect(offered()).toMatchObject({ VBCustomer: ['', 'Ida'], EntryType: ['Eigene Dokumente', 'Fremdeinreichungen'] });
    expect(offered()).not.toHaveProperty('InsuredPerson');
  });

  it('loses nothing before all lists have been read', async () => {
    const { store, service, offered, listsAreRead } = prepare();
    const selected = { type: 'InsuredPerson' as const, value: 'Ida' };
    // `category` marks both persons as selected; the second action then leaves only Ida selected.
    store.dispatch([
      new UpdateFilters({ categories: [category('InsuredPerson', ['Ida', 'Mara'])] }),
      new SelectFilterEntries('InsuredPerson', [selected]),
    ]);
    await service.initialize();
    // Nothing was collected and the lists are still unread, so the service returns without
    // dispatching.
    service.collectAllFilterEntries([]);
    expect(offered()).toEqual({ InsuredPerson: ['Ida', 'Mara'] });
    const submissions = [submission({ labels: labels('Mara') }), submission({ labels: labels('Jonas') })];
    // The last step collects from the entries of the store, so the submissions have to be there
    // and not only in the call below.
    store.dispatch(new ReplaceSentSubmissionsInTimeline(submissions, []));
    service.collectAllFilterEntries([sent({ labels: labels('Mara') }), sent({ labels: labels('Jonas') })]);
    // Mara is already known, so only Jonas is added at the end. Ida stays although no entry names
    // her, and so does her selection.
    expect(offered()).toMatchObject({ InsuredPerson: ['Ida', 'Mara', 'Jonas'] });
    expect(store.selectSnapshot(TimelineFilterState.filtersSelected)).toBe(true);
    listsAreRead();
    // Now the collection is complete and replaces the rest. Ida goes and takes the only selection
    // with her.
    service.collectAllFilterEntries(store.selectSnapshot(TimelineViewModelState.entries));
    expect(offered()).toMatchObject({ InsuredPerson: ['Mara', 'Jonas'] });
    expect(store.selectSnapshot(TimelineFilterState.filtersSelected)).toBe(false);
  });

  it('outlasts a logout in the browser, which empties the timeline before the app starts anew', async () => {
    const { store, service, offered, listsAreRead } = prepare();
    listsAreRead();
    store.dispatch(new UpdateFilters({ categories: [category('InsuredPerson', ['Ida'])] }));
    // Puts every state back to its defaults, including the progress of the lists. What
    // `UpdateFilters` has saved stays in the storage.
    store.dispatch(new StateResetAll());
    // If this call dispatched `UpdateFilters`, the empty filter would be saved over the stored one
    // and the load below would find no Ida.
    service.collectAllFilterEntries([]);
    await firstValueFrom(store.dispatch(new LoadFilterState()));
    expect(offered()).toEqual({ InsuredPerson: ['Ida'] });
  });

  it('waits for no list that the first level of sign-in does not get', () => {
    const { store, service, offered } = prepare();
    store.dispatch([new UpdateFilters({ categories: [category('InsuredPerson', ['Ida'])] }), new SetAuthLevel('1')]);
    // At level "1" this one list is enough for "read", so the empty collection removes Ida.
    store.dispatch(new SetSubmissionsLoadedAtStartup());
    service.collectAllFilterEntries([]);
    expect(offered()).toEqual({});
  });
});

describe('the text of a period', () => {
  // The columns are the start, the end and both together. The first two judge one day each:
  // "31.03.2024 bis 01.03.2024" passes both and fails only by its order. The third does not look
  // at today, so April passes it although its start lies in the future. The 30.02. is no day and
  // fails as start and in the third column, and so does a side left empty.
  it.each([
    ['01.03.2024 bis 31.03.2024', true, true, true],
    ['2024-03-01 bis 2024-03-31', true, true, true],
    ['31.03.2024 bis 01.03.2024', true, true, false],
    ['01.04.2024 bis 30.04.2024', false, true, true],
    ['01.12.1999 bis 31.12.1999', true, false, true],
    ['30.02.2024 bis 31.03.2024', false, true, false],
    [' bis 31.03.2024', false, false, false],
    ['01.03.2024 bis ', true, false, false],
  ])('%s', (text, start, end, order) => {
    const { service } = prepare();
    expect([service.isIntervalStartOk(text), service.isIntervalEndOk(text), service.isIntervalOk(text)]).toEqual([start, end, order]);
  });

  it('is written as users read it', () => {
    const { service } = prepare();
    const entry = { type: 'Interval' as const, value: '2024-03-01 bis 2024-03-31' };
    // The entry is changed in place and nothing is returned, so the test looks at the object it
    // passed in.
    service.fixIntervalIfNecessary(entry);
    expect(entry.value).toBe('01.03.2024 bis 31.03.2024');
  });
});
