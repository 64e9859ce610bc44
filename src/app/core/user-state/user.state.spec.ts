/*
 * Drives the user state through a store: each test starts a new test app, dispatches user actions
 * and compares the selectors' snapshots with what it expects. The contracts and parties built at
 * the top are shared input, so what the tests expect depends on their numbers, marks and
 * permissions. The tenant is handed in through the config token where a test depends on it.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { HealthContract, InsuredParty } from '../../backend/contracts/contracts.model';
import { FeatureToggleService } from '../config/feature-toggle.service';
import { HELTRAVA_CONFIG, Tenant, levelConfig } from '../config/level-config';
import * as User from './user.actions';
import { UserState } from './user.state';

const party = (personNumber: number): InsuredParty => ({
  personNumber,
  insuredPerson: { name: `Person ${personNumber}`, dateOfBirth: '01.02.1980', geschlecht: '1' },
  tariffList: [{ name: 'Komfort' }],
});
/**
 * One contract for each value of the mark: `false`, `true` and missing. Contract "1" alone has
 * insured parties, so the tests that select a person or a tariff need it.
 */
const contracts: HealthContract[] = [
  { contractNumber: '1', expired: false, permissions: [{ id: '14' }, { id: '15' }], insuredParties: [party(0), party(1)] },
  { contractNumber: '2', expired: true, permissions: [{ id: '14' }] },
  { contractNumber: '3' },
];

describe('UserState', () => {
  // Replaces nothing but the tenant in the level's config. The state reads the token when it is
  // created, so the tenant has to be settled before the store starts.
  function start(tenant: Tenant = 'VALDORIA') {
    return startTestApp([{ provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } }]).store;
  }

  // One test below replaces the clock. It is put back here so that this happens even when an
  // expectation fails.
  afterEach(() => vi.useRealTimers());

  it.each([
    { authLevel: '0', levels: [false, false] },
    { authLevel: '1', levels: [true, false] },
    { authLevel: '2', levels: [true, true] },
  ])('reads the auth level $authLevel', ({ authLevel, levels }) => {
    const store = start();
    store.dispatch(new User.SetAuthLevel(authLevel));
    expect([store.selectSnapshot(UserState.authLevel1), store.selectSnapshot(UserState.authLevel2)]).toEqual(levels);
  });

  it('counts a contract without the mark "expired" neither as active nor as expired', () => {
    const store = start();
    store.dispatch(new User.SetHealthContractsData(contracts));
    expect(store.selectSnapshot(UserState.numberOfHealthContractsData)).toBe(1);
    expect(store.selectSnapshot(UserState.numberOfExpiredHealthContractsData)).toBe(1);
    expect(store.selectSnapshot(UserState.allHealthContractsData)).toHaveLength(3);
    // Expired contracts count here too: "14" and "15" come from contract "1", the second "14" from
    // contract "2". Duplicates stay, and a contract without permissions adds nothing.
    expect(store.selectSnapshot(UserState.requestableCertificateTypes)).toEqual(['14', '15', '14']);
  });

  it('hands out the same contracts until they change', () => {
    const store = start();
    store.dispatch(new User.SetHealthContractsData(contracts));
    const before = store.selectSnapshot(UserState.healthContractsData);
    store.dispatch(new User.SetPostboxActivated(true));
    // `toBe` compares identity. The filtered list may be built anew only when the contract list
    // itself is replaced, and the postbox flag leaves that list alone.
    expect(store.selectSnapshot(UserState.healthContractsData)).toBe(before);
  });

  it('finds all contracts expired only when an empty list has been read completely', () => {
    const store = start();
    // Nothing has been read yet, so the list is undefined and not empty. After the last dispatch
    // below the empty list is still there, but it no longer counts because loading has begun
    // again.
    expect(store.selectSnapshot(UserState.allContractsExpired)).toBe(false);
    store.dispatch(new User.SetHealthContractsData([]));
    expect(store.selectSnapshot(UserState.allContractsExpired)).toBe(true);
    store.dispatch(new User.SetHealthContractsLoadingStarted());
    expect(store.selectSnapshot(UserState.allContractsExpired)).toBe(false);
  });

  it.each([
    { index: 1, person: 'Person 1', tariff: 'Komfort' },
    { index: 2, person: undefined, tariff: undefined },
  ])('selects the insured party $index', ({ index, person, tariff }) => {
    const store = start();
    // Contract "1" has parties at the indexes 0 and 1. Index 2 finds nobody, and then the tariff
    // is missing as well, although its name is selected.
    store.dispatch([
      new User.SetHealthContractsData(contracts),
      new User.SetSelectedHealthContractNumber('1'),
      new User.SetSelectedInsuredPartyIndex(index),
      new User.SetSelectedTariffName('Komfort'),
    ]);
    expect(store.selectSnapshot(UserState.selectedInsuredPerson)?.name).toBe(person);
    expect(store.selectSnapshot(UserState.selectedTariff)?.name).toBe(tariff);
  });

  it('fills in the monthly premiums of one contract, the last entry of a person counting', () => {
    const store = start();
    const premiums = () =>
      store
        .selectSnapshot(UserState.allHealthContractsData)
        ?.map(contract => contract.insuredParties?.map(each => each.beitragVpMonatlich));
    // Both contracts share the same party objects. If the premium were written into them instead
    // of into copies, the second contract would show 120 too.
    store.dispatch(new User.SetHealthContractsData([contracts[0]!, { ...contracts[0]!, contractNumber: '2' }]));
    // Person 0 gets 100 and then 120, so 120 stays. Person 1 has no entry and stays undefined, and
    // person 9 belongs to no party and is passed over.
    store.dispatch(
      new User.UpdateHealthContractsData('1', [
        { personNumber: 0, beitragVpMonatlich: 100 },
        { personNumber: 0, beitragVpMonatlich: 120 },
        { personNumber: 9, beitragVpMonatlich: 7 },
      ]),
    );
    expect(premiums()).toEqual([
      [120, undefined],
      [undefined, undefined],
    ]);
  });

  it('changes only the shown name when the last name is missing', () => {
    const store = start();
    // The second action carries one name only. It becomes the shown name, while the first and last
    // name of the first action stay.
    store.dispatch([new User.SetNameOfUser('Mara', 'Albrecht', 'Mara Albrecht'), new User.SetNameOfUser('Mara A.')]);
    const { nameOfUser, firstName, lastName } = UserState;
    expect([nameOfUser, firstName, lastName].map(selector => store.selectSnapshot(selector))).toEqual(['Mara A.', 'Mara', 'Albrecht']);
  });

  it.each([
    { deletion: undefined, date: null, days: 0 },
    { deletion: '27.03.2027', date: '27.03.2027', days: 0 },
    // The clock is put forward in this night: the day has 23 hours.
    { deletion: '29.03.2027', date: '29.03.2027', days: 2 },
    { deletion: '26.03.2027', date: '26.03.2027', days: -1 },
  ])('counts $days calendar days until the account is deleted on $deletion', ({ deletion, date, days }) => {
    // Only `Date` is replaced, so timers go on running. At 23:30 the midnight that begins 29 March
    // is less than 24 hours away where the clock changes, yet two calendar days lie between;
    // dividing the elapsed time would give too few.
    vi.useFakeTimers({ now: new Date(2027, 2, 27, 23, 30), toFake: ['Date'] });
    const store = start();
    if (deletion) {
      store.dispatch(new User.SetDateOfAccountDeletion(deletion));
    }
    expect(store.selectSnapshot(UserState.dateOfAccountDeletion)).toBe(date);
    expect(store.selectSnapshot(UserState.daysUntilAccountDeletion)).toBe(days);
  });

  it.each([
    { tenant: 'VALDORIA', channel: undefined },
    { tenant: 'OSTRELA', channel: 'D' },
  ] as const)('stores the channel $channel when $tenant names none', ({ tenant, channel }) => {
    const store = start(tenant);
    // The action is created without a channel, so the state falls back on what the tenant
    // prescribes.
    store.dispatch(new User.SetDistributionChannel());
    expect(store.selectSnapshot(UserState.distributionChannel)).toBe(channel);
  });

  it('knows the exclusive partner of a contract and of the user', () => {
    const store = start();
    const isExclusive = () => store.selectSnapshot(UserState.isContractDistributionChannelExclusive);
    const betreuerDaten = { nachname: 'Lindhelm' };
    // The entry for contract "2" comes first but has no `betreuerDaten`, so the partner is taken
    // from the entry for contract "1".
    store.dispatch([
      new User.SetHealthContractsData(contracts),
      new User.SetSalesSupportContracts([
        { contractNumber: '2', contractSalesSupport: 'E' },
        { contractNumber: '1', contractSalesSupport: 'E', betreuerDaten },
      ]),
    ]);
    // No contract is selected yet. Contract "3" below is selected but has no sales support entry,
    // which also counts as not exclusive.
    expect(isExclusive()).toBe(false);
    store.dispatch(new User.SetSelectedHealthContractNumber('3'));
    expect(isExclusive()).toBe(false);
    store.dispatch(new User.SetSelectedHealthContractNumber('1'));
    expect(isExclusive()).toBe(true);
    expect(store.selectSnapshot(UserState.getDistributionPartner)).toEqual(betreuerDaten);
  });

  it.each([
    { support: [], changeable: true },
    { support: ['D', 'B'], changeable: true },
    { support: ['D', 'E'], changeable: false },
  ] as const)('lets a customer with the sales support $support change address and name: $changeable', ({ support, changeable }) => {
    const store = start();
    const toggles = TestBed.inject(FeatureToggleService);
    // Both features are switched off first, so that an enabled one can only come from the action
    // below.
    toggles.disableRuntimeFeature('changeAddress');
    toggles.disableRuntimeFeature('changeName');
    store.dispatch(
      new User.SetSalesSupportContracts(
        support.map((contractSalesSupport, index) => ({ contractNumber: `${index}`, contractSalesSupport })),
      ),
    );
    expect([toggles.featureEnabled('changeAddress'), toggles.featureEnabled('changeName')]).toEqual([changeable, changeable]);
  });
});
