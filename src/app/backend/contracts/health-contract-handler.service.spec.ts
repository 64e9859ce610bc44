/*
 * Runs the contract handler against a faked backend and a faked clock, and checks what the store
 * and the map of persons hold after loading, failures, logout and renewal, and what it says about
 * premiums and consent. `start` builds the app around a list of contracts, and an `Insurer`
 * answers the open requests one after the other and returns their names in order, which the tests
 * compare. A load needs three steps in this order: sign in, move the clock by 500 ms, let the
 * insurer answer. Tests change `failing` and `contracts` of the insurer between such rounds.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { StateResetAll } from 'ngxs-reset-plugin';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { LoadContracts, UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import * as User from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { PartnerName } from '../customer/partner.model';
import { HealthContract, InsuredParty } from './contracts.model';
import { HealthContractHandlerService } from './health-contract-handler.service';

const MARA: PartnerName = { doktortitel: 'Dr.', vorname: 'Mara', nachname: 'Berg', geburtsdatum: '01.02.1980', geschlecht: 'W' };
const JONAS: PartnerName = { vorname: 'Jonas', nachname: 'Berg', geburtsdatum: '03.04.2010', geschlecht: 'M' };
const ADDRESS = { strasse: 'Hauptstr. 1', plz: '12345', ort: 'Musterstadt', laenderkennzeichen: 'D' };

function contract(contractNumber: string, names: string[], more: Partial<HealthContract> = {}): HealthContract {
  const insuredParties = names.map((name, personNumber): InsuredParty => {
    // The index becomes the person number, so the first name is the policy holder. Everybody gets
    // the same birth date and sex, Jonas too; his own stand in `JONAS`, the answer to the call for
    // his name.
    return { personNumber, insuredPerson: { name, dateOfBirth: '01.02.1980', geschlecht: '2' } };
  });
  return { contractNumber, expired: false, bkvContract: false, insuredParties, ...more };
}

/** Two contracts of Mara, the first also of Jonas, and one that has expired. */
const EXPIRED = contract('E', ['Mara Berg'], { expired: true });
const FAMILY = contract('A', ['Mara Berg', 'Jonas Berg']);
const MARA_ALONE = contract('B', ['Mara Berg']);
/**
 * The answer for B/0 has no title, which shows where a name was taken from: "Dr. Mara Berg" comes
 * from A, "Mara Berg" from B.
 */
const NAMES: Record<string, PartnerName> = { 'A/0': MARA, 'A/1': JONAS, 'B/0': { ...MARA, doktortitel: '' } };

describe('HealthContractHandlerService', () => {
  function start(contracts: HealthContract[] = [EXPIRED, FAMILY, MARA_ALONE]) {
    // Comes before the app is built, so that timers which start-up sets are faked ones as well.
    vi.useFakeTimers();
    const { store, backend } = startTestAppWithBackend();
    const service = TestBed.inject(HealthContractHandlerService);
    void service.initialize();
    const insurer = new Insurer(backend, contracts);
    const signIn = () => store.dispatch([new User.SetAuthLevel('2'), new UserLoggedIn(), new LoadContracts()]);
    return {
      store,
      service,
      insurer,
      signIn,
      /** Signs in, and everything is read. */
      load: async () => {
        signIn();
        vi.advanceTimersByTime(500);
        await insurer.answerAll();
      },
      // A map that is not there yet gives an empty list too, so tests that must know the
      // difference ask the service itself.
      names: () => [...(service.getAllInsuredPersons()?.keys() ?? [])].map(({ name }) => name),
    };
  }

  afterEach(() => vi.useRealTimers());

  it('reads contracts and names once, 500 ms after they were asked for, however often start-up has run', async () => {
    const { store, service, insurer, signIn } = start();
    void service.initialize();
    signIn();
    vi.advanceTimersByTime(499);
    expect(await insurer.answerAll()).toEqual([]);
    vi.advanceTimersByTime(1);
    // E has expired, so no name is asked for it. It is still the selected contract below, being
    // the first of the list.
    expect(await insurer.answerAll()).toEqual(['list', 'A/0', 'A/1', 'B/0']);
    expect(store.snapshot().user).toMatchObject({
      haelthContractsLoaded: true,
      selectedHealthContractNumber: 'E',
      selectedInsuredPartyIndex: 0,
    });

    // The list counts as loaded now, so asking again leads to no request. Only
    // `markContractsAsOutdated` changes that in the tests further down.
    store.dispatch(new LoadContracts());
    vi.advanceTimersByTime(500);
    expect(await insurer.answerAll()).toEqual([]);
  });

  it('holds a person of several contracts once, where the last of them stands', async () => {
    const { service, load } = start();
    await load();
    const persons = [...service.getAllInsuredPersons()!];
    // The names were read as A/0, A/1, B/0. Mara's two places become one entry where B/0 stood,
    // hence after Jonas, but her name with the title is that of A/0.
    expect(persons.map(([{ name, contracts }, insuredBy]) => [name, contracts, insuredBy])).toEqual([
      ['Jonas Berg', [{ contractNumber: 'A', personNumber: 1 }], [FAMILY]],
      [
        'Dr. Mara Berg',
        [
          { contractNumber: 'A', personNumber: 0 },
          { contractNumber: 'B', personNumber: 0 },
        ],
        [FAMILY, MARA_ALONE],
      ],
    ]);
  });

  it.each([
    { what: 'no contract', contracts: [], persons: [] },
    { what: 'a company scheme', contracts: [contract('C', ['Mara Berg'], { bkvContract: true })], persons: ['Mara Berg'] },
  ])('needs no names for $what', async ({ contracts, persons }) => {
    const { insurer, load, names, service } = start(contracts);
    await load();
    // Persons of a company scheme are taken from the contract itself, without a call for names.
    // The map must be there even when it is empty, as a sign that the reading is over.
    expect(insurer.calls).toEqual(['list']);
    expect(service.getAllInsuredPersons()).toBeDefined();
    expect(names()).toEqual(persons);
  });

  it('tries again a minute after each failure, and reads only what is missing', async () => {
    const { insurer, load, names } = start([FAMILY]);
    const nextTry = async () => {
      // 59,999 + 501 = 60,500 ms: the minute of waiting, then the 500 ms that any load waits. One
      // millisecond before the minute is over nothing may be asked.
      vi.advanceTimersByTime(59_999);
      expect(await insurer.answerAll()).toEqual([]);
      vi.advanceTimersByTime(501);
      return insurer.answerAll();
    };
    insurer.failing = ['list'];
    await load();
    expect(await nextTry()).toEqual(['list']);
    insurer.failing = ['A/1'];
    expect(await nextTry()).toEqual(['list', 'A/0', 'A/1']);
    // One missing name leaves nobody in the map, although A/0 was answered. The next try keeps the
    // list but asks for both names again.
    expect(names()).toEqual([]);
    insurer.failing = [];
    expect(await nextTry()).toEqual(['A/0', 'A/1']);
    expect(names()).toEqual(['Dr. Mara Berg', 'Jonas Berg']);
  });

  it('keeps the former persons while their names are read again, and when that fails', async () => {
    const { service, insurer, load, names } = start();
    await load();
    insurer.failing = ['B/0'];
    const rebuild = service.cacheAllInsuredPersons();
    expect(names()).toEqual(['Jonas Berg', 'Dr. Mara Berg']);
    // The expectation must be attached before the insurer answers: `rebuild` fails while
    // `answerAll` runs, and a rejection that nobody has taken up by then is reported as unhandled.
    await Promise.all([expect(rebuild).rejects.toThrow(), insurer.answerAll()]);
    expect(names()).toEqual(['Jonas Berg', 'Dr. Mara Berg']);
  });

  it.each(['list', 'A/0'])('drops the answer to %s after a logout, and reads anew for whoever signs in next', async lastCall => {
    const { store, service, insurer, signIn } = start([FAMILY]);
    signIn();
    vi.advanceTimersByTime(500);
    await insurer.answerUpTo(lastCall);
    store.dispatch([new UserLoggedOut(), new StateResetAll()]);
    // The open request is still answered after the logout, but must change nothing and lead to no
    // further one: after the list no name is asked for, after A/0 no A/1.
    expect(await insurer.answerAll()).toEqual([lastCall]);
    expect(store.selectSnapshot(UserState.allHealthContractsData)).toBeUndefined();
    expect(service.getAllInsuredPersons()).toBeUndefined();

    // There is no `LoadContracts` here: signing in is enough to start the reading for the next
    // user.
    store.dispatch([new User.SetAuthLevel('2'), new UserLoggedIn()]);
    vi.advanceTimersByTime(500);
    expect(await insurer.answerAll()).toEqual(['list', 'A/0', 'A/1']);
  });

  it('forgets the persons together with the contracts', async () => {
    const { store, service, load } = start();
    await load();
    store.dispatch([new UserLoggedOut(), new StateResetAll()]);
    expect(service.getAllInsuredPersons()).toBeUndefined();
  });

  it('finds the contracts of the selected person also after the record was renewed', async () => {
    const { store, service, load, insurer } = start();
    const contractNumbers = () => service.getContractsOfSelectedInsuredPerson()?.map(({ contractNumber }) => contractNumber);
    await load();
    const [jonas, mara] = [...service.getAllInsuredPersons()!.keys()];
    expect(contractNumbers()).toBeUndefined();
    store.dispatch(new User.SetSelectedReducedPerson(mara!));
    expect(service.setCachedAddress(jonas!, ADDRESS)).toEqual({ ...jonas, address: ADDRESS });
    // `toBe` checks that the returned record is itself the new key, still in last place. A `Map`
    // finds objects by identity, so whoever needs the entry has to go on with the returned record.
    expect(service.setCachedAddress(mara!, ADDRESS)).toBe([...service.getAllInsuredPersons()!.keys()].at(-1));
    expect(contractNumbers()).toEqual(['A', 'B']);

    service.clearCachedAddresses();
    expect([...service.getAllInsuredPersons()!.keys()].map(({ address }) => address)).toEqual([undefined, undefined]);
    expect(contractNumbers()).toEqual(['A', 'B']);

    void service.cacheAllInsuredPersons();
    await insurer.answerAll();
    expect(contractNumbers()).toEqual(['A', 'B']);
    // What counts is the contract together with the person number, not identity or name: a new
    // name with A/0 and B/0 still finds both contracts, a record that points to Z finds none.
    const underAnotherName = { ...mara!, name: 'Mara Neumann', contractName: 'Mara Neumann' };
    store.dispatch(new User.SetSelectedReducedPerson(underAnotherName));
    expect(contractNumbers()).toEqual(['A', 'B']);
    store.dispatch(new User.SetSelectedReducedPerson({ ...mara!, contracts: [{ contractNumber: 'Z', personNumber: 0 }] }));
    expect(contractNumbers()).toBeUndefined();
  });

  describe('when something has changed the contracts', () => {
    async function startWithOutdatedList() {
      const app = start();
      await app.load();
      const { store, service, insurer } = app;
      const readAgain = () => {
        store.dispatch(new LoadContracts());
        vi.advanceTimersByTime(500);
      };
      service.markContractsAsOutdated();
      // The new list differs in three ways: E is gone, B comes before A, and in A Jonas, person 1,
      // now stands at index 0 and Mara, person 0, at index 1.
      insurer.contracts = [MARA_ALONE, { ...FAMILY, insuredParties: FAMILY.insuredParties!.toReversed() }];
      return { ...app, readAgain, numbers: () => store.selectSnapshot(UserState.allHealthContractsData)!.map(each => each.contractNumber) };
    }

    it('reads all again, and goes on with what it has until the new is there', async () => {
      const { store, insurer, names, numbers, readAgain } = await startWithOutdatedList();
      store.dispatch(new User.UpdateHealthContractsData('B', [{ personNumber: 0, beitragVpMonatlich: 100 }]));
      readAgain();
      expect([numbers(), names()]).toEqual([
        ['E', 'A', 'B'],
        ['Jonas Berg', 'Dr. Mara Berg'],
      ]);
      // Stops half-way, with the list answered and a name still open. The contracts are the new
      // ones by then, while the persons remain the former ones until the last name has arrived.
      expect(await insurer.answerUpTo('A/1')).toEqual(['list', 'B/0']);
      expect([numbers(), names()]).toEqual([
        ['B', 'A'],
        ['Jonas Berg', 'Dr. Mara Berg'],
      ]);
      // The new list carries no premiums. The 100 that was stored for B before must be taken over,
      // although B has moved from the third place to the first.
      expect(store.selectSnapshot(UserState.allHealthContractsData)![0]!.insuredParties![0]!.beitragVpMonatlich).toBe(100);
      await insurer.answerAll();
      // Mara has lost her title because B, whose answer has none, is now the first contract that
      // names her.
      expect(names()).toEqual(['Jonas Berg', 'Mara Berg']);
      readAgain();
      expect(await insurer.answerAll()).toEqual([]);
    });

    it.each([
      { selected: ['A', 1], then: ['A', 'Jonas Berg'] },
      { selected: ['A', 0], then: ['A', 'Mara Berg'] },
      { selected: ['E', 0], then: ['B', 'Mara Berg'] },
    ] as const)('leaves contract and person selected that are still there ($selected)', async ({ selected, then }) => {
      const { store, insurer, readAgain } = await startWithOutdatedList();
      const [number, index] = selected;
      // The index is that of the old list. Jonas was at 1 in A and is at 0 afterwards, so the
      // selection has to follow the person and not the position. For E, which is gone, the first
      // contract and its first person take over.
      store.dispatch([new User.SetSelectedHealthContractNumber(number), new User.SetSelectedInsuredPartyIndex(index)]);
      readAgain();
      await insurer.answerAll();
      const { contractNumber, selectedInsuredPerson } = UserState;
      expect([store.selectSnapshot(contractNumber), store.selectSnapshot(selectedInsuredPerson)?.name]).toEqual(then);
    });

    it('keeps what it has when the new cannot be read, and tries again for what is missing', async () => {
      const { insurer, names, numbers, readAgain } = await startWithOutdatedList();
      insurer.failing = ['list'];
      readAgain();
      await insurer.answerAll();
      expect([numbers(), names()]).toEqual([
        ['E', 'A', 'B'],
        ['Jonas Berg', 'Dr. Mara Berg'],
      ]);
      insurer.failing = ['A/1'];
      vi.advanceTimersByTime(60_500);
      // Names are asked for one at a time and the first failure ends the round, so A/0 is missing
      // here. The next round starts again with B/0, but without the list, which has arrived.
      expect(await insurer.answerAll()).toEqual(['list', 'B/0', 'A/1']);
      expect([numbers(), names()]).toEqual([
        ['B', 'A'],
        ['Jonas Berg', 'Dr. Mara Berg'],
      ]);
      insurer.failing = [];
      vi.advanceTimersByTime(60_500);
      expect(await insurer.answerAll()).toEqual(['B/0', 'A/1', 'A/0']);
    });

    it('asks once more when the list was already on its way', async () => {
      const { service, insurer, readAgain } = await startWithOutdatedList();
      readAgain();
      // Falls between the request for the list and its answer. That answer may be older than the
      // change, so the list is read a second time before any name is asked for.
      service.markContractsAsOutdated();
      expect(await insurer.answerAll()).toEqual(['list', 'list', 'B/0', 'A/1', 'A/0']);
    });
  });

  it.each([
    { nameOfUser: 'Jonas Berg', holder: 'Jonas Berg' },
    { nameOfUser: 'Mara Neumann', holder: 'Dr. Mara Berg' },
  ])('finds the same policy holder for $nameOfUser while addresses arrive', async ({ nameOfUser, holder }) => {
    const { store, service, load, names } = start([contract('C', ['Tom Berg', 'Jonas Berg'], { bkvContract: true }), FAMILY]);
    // Birth date and sex are those of Jonas in both cases. With his name as well, the user is
    // found among the persons; "Mara Neumann" fits nobody, and the result is person 0 of contract
    // A.
    store.dispatch([new User.SetNameOfUser(nameOfUser), new User.SetDateOfBirth('03.04.2010'), new User.SetSex('M')]);
    await load();
    // Four and not three: the Jonas of C has the birth date and sex from `contract`, the one of A
    // those from the answer with his name, so they count as two persons.
    expect(names()).toHaveLength(4);
    for (const person of service.getAllInsuredPersons()!.keys()) {
      service.setCachedAddress(person, ADDRESS);
      expect(service.reduceVNOrGetVP('A').name).toBe(holder);
    }
  });

  it('knows the policy holder alone until the persons are there', async () => {
    const { store, service, load } = start();
    store.dispatch([new User.SetNameOfUser('Mara', 'Berg', 'Mara Berg'), new User.SetDateOfBirth('01.02.1980'), new User.SetSex('W')]);
    const policyHolder = { name: 'Mara Berg', contractName: 'Mara Berg', dateOfBirth: '01.02.1980', sex: '2' };
    const expected = { ...policyHolder, contracts: [{ contractNumber: 'A', personNumber: 0 }] };
    service.clearCachedAddresses();
    expect(service.getAllInsuredPersons()).toBeUndefined();
    // Without a map there is nowhere to keep the address: the record comes back as the same
    // object, unchanged.
    expect(service.setCachedAddress(expected, ADDRESS)).toBe(expected);
    // Even the question for person 1 gets the policy holder here, built from the user's data in
    // the store and with person number 0.
    expect([service.getReducedPerson('A', 1), service.reduceVNOrGetVP('A')]).toEqual([expected, expected]);

    await load();
    const [jonas, mara] = [...service.getAllInsuredPersons()!.keys()];
    expect(service.getReducedPerson('A', 1)).toBe(jonas);
    expect(service.reduceVNOrGetVP('')).toBe(mara);
    expect(service.isSameParty('A', FAMILY.insuredParties![1]!, jonas!)).toBe(true);
    expect(service.isSameParty('B', FAMILY.insuredParties![1]!, jonas!)).toBe(false);
    // An unknown person number gives a record with empty fields instead of undefined, so a check
    // for undefined would not notice it.
    expect(service.getReducedPerson('A', 7)).toMatchObject({ name: '', contracts: [{ contractNumber: '', personNumber: 0 }] });
  });

  it('adds the premiums that can be read, and none after a logout', async () => {
    const { store, service, insurer, load } = start();
    const readPremiums = async () => {
      void service.readAdditionalHealthContractData(store.selectSnapshot(UserState.healthContractsData));
      await insurer.answerAll();
    };
    const loaded = () => store.selectSnapshot(UserState.additionalHealthContractDataLoaded);
    await load();
    insurer.failing = ['premiums A'];
    await readPremiums();
    expect(loaded()).toBe(true);
    const premiums = store
      .selectSnapshot(UserState.healthContractsData)!
      .map(({ insuredParties }) => insuredParties!.map(party => party.beitragVpMonatlich));
    // A failed for both of its persons, B has its 100, and the premiums still count as loaded.
    // Expired E does not appear, since `healthContractsData` leaves it out, unlike
    // `allHealthContractsData`.
    expect(premiums).toEqual([[undefined, undefined], [100]]);

    store.dispatch(new User.SetAdditionalHealthContractDataLoaded(false));
    // Not awaited yet, so that the logout falls between the start of the reading and the first
    // answer.
    const reading = readPremiums();
    store.dispatch(new UserLoggedOut());
    await reading;
    expect(loaded()).toBe(false);
  });

  it('reads premiums once for all who wait for them, and waits for no answer for ever', async () => {
    const { store, service, insurer, load } = start([FAMILY]);
    const readTwice = () => {
      const contracts = store.selectSnapshot(UserState.healthContractsData);
      return Promise.all([service.readAdditionalHealthContractData(contracts), service.readAdditionalHealthContractData(contracts)]);
    };
    await load();
    void readTwice();
    expect(await insurer.answerAll()).toEqual(['premiums A']);
    const unanswered = readTwice();
    // Nobody answers this time. After 30 seconds both callers must be released, or the next line
    // would wait until the test itself runs out of time. The async variant lets promises go on
    // between the timers.
    await vi.advanceTimersByTimeAsync(30_000);
    await unanswered;
  });

  // Called without an argument it leaves `permissions` undefined, which is not the same as an
  // empty list: beside a contract with "23" the unknown one does no harm, while `[]` turns the
  // answer to false. Unknown permissions alone ask for nothing.
  const scheme = (permissions?: { id: string }[]) => contract('C', ['Mara'], { bkvContract: true, permissions });
  const consentNeeded = scheme([{ id: '16' }, { id: '23' }]);

  it.each([
    { contracts: [consentNeeded, consentNeeded], expected: true },
    { contracts: [consentNeeded, scheme()], expected: true },
    { contracts: [consentNeeded, { ...consentNeeded, expired: true }], expected: true },
    { contracts: [consentNeeded, scheme([])], expected: false },
    { contracts: [consentNeeded, contract('A', ['Mara'], { permissions: [{ id: '23' }] })], expected: false },
    { contracts: [scheme()], expected: false },
    { contracts: [], expected: false },
  ])('asks for the consent of several contracts only when all need it (%#)', async ({ contracts, expected }) => {
    const { store, service } = start();
    // The stored flag is the opposite of what the contracts say, so each answer shows its source:
    // with level "2" and `true` it is the contracts, otherwise the flag.
    store.dispatch([new User.SetHealthContractsData(contracts), new User.SetDseConsentNeeded(!expected)]);
    expect(await service.mustAcceptBkvDse(true)).toBe(!expected);
    store.dispatch(new User.SetAuthLevel('2'));
    expect(await service.mustAcceptBkvDse(true)).toBe(expected);
    expect(await service.mustAcceptBkvDse(false)).toBe(!expected);
  });

  it('asks nobody again who has given the consent, whatever the insurer still answers', async () => {
    const { store, service } = start();
    store.dispatch([
      new User.SetHealthContractsData([consentNeeded]),
      new User.SetDseConsentNeeded(true),
      new User.SetDseConsentGiven(true),
    ]);
    for (const level of ['1', '2']) {
      store.dispatch(new User.SetAuthLevel(level));
      expect([await service.mustAcceptBkvDse(false), await service.mustAcceptBkvDse(true)]).toEqual([false, false]);
    }
    // Flag and contracts have said yes all along, so both questions are answered with true again
    // as soon as the consent is no longer given.
    store.dispatch(new User.SetDseConsentGiven(false));
    expect([await service.mustAcceptBkvDse(false), await service.mustAcceptBkvDse(true)]).toEqual([true, true]);
  });

  it.each([
    { contracts: [], expected: undefined },
    { contracts: [MARA_ALONE], expected: false },
    { contracts: [EXPIRED], expected: false },
    { contracts: [FAMILY], expected: true },
    { contracts: [MARA_ALONE, EXPIRED], expected: true },
  ])('leaves a choice between contracts or persons (%#): $expected', ({ contracts, expected }) => {
    const { store, service } = start();
    store.dispatch([
      new User.SetHealthContractsData(contracts),
      new User.SetSelectedHealthContractNumber(contracts[0]?.contractNumber ?? ''),
    ]);
    // Below level "2" the answer is false whatever the contracts are. Above it, undefined means
    // that there is no contract at all, and an expired one counts as a choice: B with E gives
    // true.
    expect(service.hasMoreThanOneContractOrInsuredPerson()).toBe(false);
    store.dispatch(new User.SetAuthLevel('2'));
    expect(service.hasMoreThanOneContractOrInsuredPerson()).toBe(expected);
  });
});

/** Answers for the backend; "list" is the list of contracts, "A/1" the name of person 1 of contract A. */
class Insurer {
  /**
   * Collects the calls of the whole test, added when a round ends; `answerUpTo` returns only those
   * of its own round.
   */
  readonly calls: string[] = [];
  failing: string[] = [];

  constructor(
    private readonly backend: HttpTestingController,
    public contracts: HealthContract[],
  ) {}

  /** Answers until the app asks no more, and tells what it has asked for. */
  async answerAll(): Promise<string[]> {
    return this.answerUpTo(undefined);
  }

  /** Leaves the given call without an answer. */
  async answerUpTo(lastCall: string | undefined): Promise<string[]> {
    const answered: string[] = [];
    // Settles before each look, because an answer may lead to the next request; the round ends
    // when none has come.
    for (await settle(); ; await settle()) {
      // `match` takes the requests it finds out of the controller. The one named by `lastCall`
      // does not match and so stays open for a later round.
      const [request, ...others] = this.backend.match(({ urlWithParams }) => this.nameOf(urlWithParams) !== lastCall);
      if (!request) {
        this.calls.push(...answered);
        return answered;
      }
      // Keeps the rule that the app has at most one request open at a time; two at once fail the
      // test here.
      expect(others).toEqual([]);
      const name = this.nameOf(request.request.urlWithParams);
      answered.push(name);
      if (this.failing.includes(name)) {
        request.flush('', { status: 500, statusText: 'Internal Server Error' });
      } else {
        request.flush(this.answerTo(name));
      }
    }
  }

  private nameOf(url: string): string {
    // `contracts/A/names?rolle=VPE&personennummer=1` gives "A" and "1", so the name is "A/1"; a
    // person number may have one digit only. A URL that is neither this nor the list counts as
    // premiums, with the word before the `?` as the contract.
    const [, number, person] = /contracts\/(\w+)\/names\?rolle=VPE&personennummer=(\d)$/.exec(url) ?? [];
    return number ? `${number}/${person}` : url.endsWith('?loadExpiredContracts=true') ? 'list' : `premiums ${/(\w+)\?/.exec(url)?.[1]}`;
  }

  private answerTo(name: string): object {
    // A name that is not in `NAMES` gets the premium answer, which has 100 for person 0 and
    // nothing for others.
    return name === 'list' ? this.contracts : (NAMES[name] ?? [{ personNumber: 0, beitragVpMonatlich: 100 }]);
  }
}
