/*
 * Runs the guards of every page below "/tabs/" against a started test app and compares where they
 * lead. `start` fills the store from a set of circumstances and records redirects instead of
 * following them in a router. The `open` it returns asks the guards of a page, then goes on to the
 * page of the redirect, until one lets the user in or a message stops the way. The later tests
 * look past the way itself, at the selection, the cached addresses and the loading flag that the
 * guards leave behind.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { HealthContract } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { SetElectronicHealthRecordStatus } from '../../core/app-state/app.actions';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { MessageState } from '../../core/messages/message.state';
import { NavigationOptions } from '../../core/navigation/app-navigator';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { SetIsBrowser, SetNetworkIsAvailableError, StopLoadContracts, UserLoggedIn } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import * as User from '../../core/user-state/user.actions';
import { BackNavigation } from '../navigation/back-navigation';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { TAB_GUARDS, TabPath } from './tab-guards';

/**
 * The signed-in user. `start` gives the account the same name and date of birth as `contract`
 * gives its persons, so Mara is the user's own entry in a contract and anybody else differs by
 * name alone.
 */
const MARA = 'Mara Albrecht';
/**
 * The messages are compared word for word with the text in the message state, so a change of
 * wording has to be made here too.
 */
const NOT_LOADED_YET = 'Vertragsdaten werden noch geladen, bitte warten Sie einen Moment und versuchen es dann erneut.';
const EXPIRED_LONG_AGO = 'Alle Ihre Verträge sind bereits seit mehr als einem Jahr abgelaufen.';
const ALL_EXPIRED = 'Alle Ihre Verträge sind bereits abgelaufen.';

/** Of a company scheme: its persons are known without asking the insurer for their names. */
function contract(contractNumber: string, names: string[], expired = false): HealthContract {
  // The index in `names` becomes the person number: in a contract of Mara and Jonas she is 0 and
  // he is 1, which is the index expected when Jonas has been selected.
  const insuredParties = names.map((name, personNumber) => {
    return { personNumber, insuredPerson: { name, dateOfBirth: '12.03.1984', geschlecht: '2' } };
  });
  return { contractNumber, expired, bkvContract: true, insuredParties };
}

/**
 * An empty object stands for a user who is signed in with level '2', online and on the home page,
 * with no feature switched off, no health record and no contracts loaded.
 */
interface Circumstances {
  signedOut?: boolean;
  authLevel?: string;
  /** Without them nothing is loaded yet. */
  contracts?: HealthContract[];
  /**
   * Looked up by name among the persons of `contracts`. A name that is not found there selects
   * nobody, and the test goes on without a selection.
   */
  selectedPerson?: string;
  switchedOff?: string[];
  hasHealthRecord?: boolean;
  offline?: boolean;
  /** The page on which the user is. */
  from?: string;
  /**
   * What the router hands to the first page. After a redirect, the state of that redirect takes
   * its place.
   */
  state?: Record<string, unknown>;
}

describe('The guards of the tabs', () => {
  async function start(circumstances: Circumstances) {
    const { authLevel = '2', contracts, switchedOff = [], from = '/tabs/home' } = circumstances;
    // Filled by the routing stub and emptied by `open` after each page, so a redirect is never
    // counted for a later page.
    const redirects: { route: string; state?: Circumstances['state']; back: boolean }[] = [];
    let state = circumstances.state;
    const routingHandler: Partial<RoutingHandlerService> = {
      navigate: async ([route]: string[], options: NavigationOptions = {}, back = false) => {
        // Guards have to replace the history entry. Otherwise the refused page would stay in the
        // history, and going back would ask its guards again. A call without options fails here as
        // well, because they default to an empty object.
        expect(options.replaceUrl).toBe(true);
        // `push` returns the new length, which is at least 1, so the guard is told `true`, as
        // after a navigation that succeeded.
        return !!redirects.push({ route: route!, state: options.state, back });
      },
      // Reads the variable at the time of the call, so the guards of a following page see the
      // state that their redirect brought along.
      getRoutingExtrasState: <T extends object>() => state as T | undefined,
      // The real rule decides, not the stub. It is injected on the call, because doing so while
      // this object is built would come before the providers are set up.
      isSelectionNecessary: () => TestBed.inject(BackNavigation).isSelectionNecessary(),
    };
    const { store } = startTestAppWithBackend([
      { provide: RoutingHandlerService, useValue: routingHandler },
      { provide: ModalController, useValue: {} },
    ]);
    // The address stays the same along the whole way. That is why each redirect from
    // "/enter-activation-code" is expected as "back to", not just the first.
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue(from);
    store.dispatch([
      new User.SetAuthLevel(authLevel),
      new User.SetNameOfUser(MARA),
      new User.SetDateOfBirth('12.03.1984'),
      new User.SetSex('W'),
      new SetNetworkIsAvailableError(!!circumstances.offline),
      new SetElectronicHealthRecordStatus({ electronicHealthPermission: !!circumstances.hasHealthRecord }),
      ...(circumstances.signedOut ? [] : [new UserLoggedIn()]),
    ]);
    switchedOff.forEach(feature => TestBed.inject(FeatureToggleService).disableRuntimeFeature(feature));
    const handler = TestBed.inject(HealthContractHandlerService);
    // An empty list is not the same as none: `[]` is stored and leads to the message about
    // contracts that expired long ago, while `undefined` leaves the state of "still loading".
    if (contracts) {
      // The first contract is preselected even if it has expired. A guard that picks the only
      // active one therefore has something to change, as from 'A' to 'B' in the selection test.
      store.dispatch([
        new User.SetHealthContractsData(contracts),
        new User.SetSelectedHealthContractNumber(contracts[0]?.contractNumber ?? ''),
      ]);
      // Has to be finished before the selected person is looked up below, since the lookup goes
      // through the persons the handler knows.
      await handler.cacheAllInsuredPersons();
    }
    const selected = [...(handler.getAllInsuredPersons()?.keys() ?? [])].find(({ name }) => name === circumstances.selectedPerson);
    if (selected) {
      store.dispatch(new User.SetSelectedReducedPerson(selected));
    }

    /** As the router does: asks all guards of a page, and of their redirects the last one counts. */
    const open = async (route: string): Promise<string[]> => {
      // Targets such as "/login" or "/startup-error" are no keys of the table. They get an empty
      // list, nothing redirects any further, and the recursion ends.
      const guards = TAB_GUARDS[route.replace('/tabs/', '') as TabPath] ?? [];
      // The guards get no route and no router state, so one that began to read its arguments would
      // fail here.
      const answers = guards.map(guard => TestBed.inject(guard).canActivate(undefined!, undefined!));
      await settle();
      const redirect = redirects.splice(0).at(-1);
      // Without a redirect there are two outcomes: an empty way when the page opens, or the one
      // message that explains the refusal. "refused" shows a guard that said no without telling
      // the user why.
      if (!redirect) {
        const alert = store.selectSnapshot(MessageState.messageData)?.messageText;
        return answers.every(Boolean) ? [] : [alert ?? 'refused'];
      }
      state = redirect.state;
      // For a single person with a single contract, the person selection yields the contract
      // selection, that yields the main contract, and that page adds nothing: a way of two
      // entries.
      return [redirect.back ? `back to ${redirect.route}` : redirect.route, ...(await open(redirect.route))];
    };
    return { store, open: (path: string) => open(`/tabs/${path}`) };
  }

  it('open nothing to somebody who has not signed in, but the health page behind the health record', async () => {
    const { open } = await start({ signedOut: true, contracts: [contract('A', [MARA])], selectedPerson: MARA, hasHealthRecord: true });
    const opened: string[] = [];
    // One path after the other, because all calls of `open` share the recorded redirects and the
    // state. A page added to the table without a guard for signed-out users turns up in `opened`.
    for (const path of Object.keys(TAB_GUARDS)) {
      const way = await open(path);
      if (way.at(-1) !== '/login') {
        opened.push(path);
      }
    }
    expect(opened).toEqual(['health/ignore-loginstate']);
  });

  const onePerson = [contract('A', [MARA])];
  // One contract with two persons, so only the person is open to choice. `twoContracts` is the
  // reverse: one person, and a choice between contracts.
  const family = [contract('A', [MARA, 'Jonas Albrecht'])];
  const twoContracts = [contract('A', [MARA]), contract('B', [MARA])];
  const onlyExpired = [contract('A', [MARA], true)];
  const toHint = '/tabs/contract/wrong-auth-level';
  // The state that tells the partner selection which change was asked for. Both values are used
  // with that page, as it refuses or goes on depending on the process.
  const forAddress = { selectedProcess: 'changeAddress' };
  const forName = { selectedProcess: 'changePartnerName' };

  // An empty way means that the page opens. Entries beginning with "/" or "back to" are redirects
  // in their order, and any other text is the message shown to the user.
  it.each<[path: TabPath, circumstances: Circumstances, way: string[]]>([
    ['home', {}, []],
    ['contract', {}, []],
    ['health', {}, []],
    ['health', { switchedOff: ['healthAreaEnabled'] }, ['/tabs/home']],

    // Persons and contracts are chosen only where there is a choice.
    ['contract/contract-person-selection', { contracts: family }, []],
    ['contract/contract-person-selection', { contracts: twoContracts }, ['/tabs/contract/contract-contract-selection']],
    [
      'contract/contract-person-selection',
      { contracts: onePerson },
      ['/tabs/contract/contract-contract-selection', '/tabs/contract/main-contract'],
    ],
    [
      'contract/contract-person-selection',
      { contracts: onePerson, from: '/enter-activation-code' },
      ['back to /tabs/contract/contract-contract-selection', 'back to /tabs/contract/main-contract'],
    ],
    ['contract/contract-contract-selection', { contracts: family, selectedPerson: 'Jonas Albrecht' }, ['/tabs/contract/main-contract']],
    [
      'contract/contract-contract-selection',
      { contracts: family },
      ['Sie haben keinen aktiven Vertrag. Daher können Sie auch keine Informationen dazu einsehen.'],
    ],

    // What is missing
    ['contract/contract-person-selection', {}, [NOT_LOADED_YET]],
    ['contract/contract-person-selection', { contracts: [] }, [EXPIRED_LONG_AGO]],
    ['contract/contract-person-selection', { contracts: onlyExpired }, [ALL_EXPIRED]],
    ['contract/contract-person-selection', { authLevel: '1' }, [toHint]],
    ['contract/contract-person-selection', { authLevel: '1', from: '/enter-activation-code' }, [`back to ${toHint}`]],
    ['contract/contract-person-selection', { switchedOff: ['contractEnabled'] }, ['/tabs/contract']],
    ['contract/contract-contract-selection', { authLevel: '1' }, [toHint]],

    // Certificates need contracts, but no active one.
    ['contract/certificate-dispatcher', { contracts: onlyExpired }, []],
    ['contract/find-forms', {}, [NOT_LOADED_YET]],
    ['contract/certificate-dispatcher', { authLevel: '1' }, ['/tabs/contract/wrong-auth-level-certificate']],
    ['contract/request-certificate', {}, [NOT_LOADED_YET]],
    ['contract/request-certificate', { authLevel: '1' }, ['/tabs/contract/wrong-auth-level-certificate']],
    ['contract/certificate-dispatcher', { switchedOff: ['requestCertificate'] }, ['/tabs/home']],

    // The hints lead on as soon as the account is activated.
    ['contract/wrong-auth-level', { contracts: family }, ['/tabs/contract/contract-person-selection']],
    ['contract/wrong-auth-level', { contracts: onePerson }, ['/tabs/contract/main-contract']],
    ['contract/wrong-auth-level', {}, [NOT_LOADED_YET]],
    ['contract/wrong-auth-level', { switchedOff: ['contractEnabled'] }, ['/tabs/home']],
    ['contract/wrong-auth-level-certificate', { contracts: onePerson }, ['/tabs/contract/request-certificate']],
    ['health/wrong-auth-level', { hasHealthRecord: true }, ['/tabs/health/ega-consent']],
    ['health/wrong-auth-level', { switchedOff: ['contractEnabled'] }, ['/tabs/health']],

    // Changes of address and name
    ['contract/change-partner-data-dispatcher', {}, []],
    [
      'contract/change-partner-data-dispatcher',
      { contracts: onePerson, switchedOff: ['changeName'] },
      ['/tabs/contract/change-partner-selection', '/tabs/contract/change-address'],
    ],
    [
      'contract/change-partner-data-dispatcher',
      { contracts: onePerson, switchedOff: ['changeAddress'] },
      ['/tabs/contract/change-partner-selection', '/tabs/contract/change-partner-name'],
    ],
    ['contract/change-partner-selection', { contracts: family, state: forAddress }, []],
    ['contract/change-partner-selection', { contracts: [contract('A', ['Jonas Albrecht'])], state: forAddress }, []],
    ['contract/change-partner-selection', { contracts: onlyExpired, state: forAddress }, [ALL_EXPIRED]],
    ['contract/change-partner-selection', { state: forName, switchedOff: ['changeName'] }, ['/tabs/contract']],
    ['contract/change-partner-selection', { state: forName, authLevel: '1' }, [toHint]],
    ['contract/change-partner-selection', { offline: true }, ['/startup-error']],
    ['contract/change-address', {}, ['/tabs/contract']],
    ['contract/change-partner-name', { contracts: family, selectedPerson: MARA }, []],

    // The electronic health record
    ['health/ega-onboarding', {}, ['/tabs/health']],
    ['health/ega-onboarding', { hasHealthRecord: true }, []],
    ['health/ega-consent', {}, ['/tabs/health']],
    ['health/ega-consent', { hasHealthRecord: true }, []],
    ['health/ega-consent', { hasHealthRecord: true, authLevel: '1' }, ['/tabs/health/wrong-auth-level']],
  ])('lead from %s with %o to %j', async (path, circumstances, way) => {
    const { open } = await start(circumstances);
    expect(await open(path)).toEqual(way);
  });

  // The selection is the name of the person, the number of the contract and the index of the
  // insured party. In the first case 'A' has expired, which leaves Mara in 'B' at index 0. The
  // last two cases expect that no index is set.
  it.each<[path: TabPath, circumstances: Circumstances, selection: unknown[]]>([
    ['contract/contract-person-selection', { contracts: [...onlyExpired, contract('B', [MARA])] }, [MARA, 'B', 0]],
    ['contract/contract-contract-selection', { contracts: family, selectedPerson: 'Jonas Albrecht' }, ['Jonas Albrecht', 'A', 1]],
    ['contract/wrong-auth-level', { contracts: onePerson }, [MARA, 'A', undefined]],
    ['contract/change-partner-selection', { contracts: onePerson }, [MARA, 'A', undefined]],
  ])('select on the way from %s what there is no choice of', async (path, circumstances, selection) => {
    const { store, open } = await start(circumstances);
    await open(path);
    const { selectedReducedPerson, selectedHealthContractNumber, selectedInsuredPartyIndex } = store.snapshot().user;
    expect([selectedReducedPerson.name, selectedHealthContractNumber, selectedInsuredPartyIndex]).toEqual(selection);
  });

  it.each([
    { isBrowser: true, path: 'contract/change-partner-data-dispatcher', contracts: onePerson, isForgotten: true },
    { isBrowser: true, path: 'contract/change-partner-selection', contracts: family, isForgotten: true },
    { isBrowser: false, path: 'contract/change-partner-selection', contracts: family, isForgotten: false },
  ])('have the addresses read anew in the mailbox, however it gets there: %o', async ({ isBrowser, path, contracts, isForgotten }) => {
    // With the change of name switched off, the dispatcher has one process left and leads on to
    // the partner selection by itself. The first case thus arrives by redirect, the others
    // directly.
    const { store, open } = await start({ contracts, state: forAddress, switchedOff: ['changeName'] });
    store.dispatch(new SetIsBrowser(isBrowser));
    const handler = TestBed.inject(HealthContractHandlerService);
    const [person] = handler.getAllInsuredPersons()!.keys();
    // Only the first person gets an address. In the family, one address that is kept is enough to
    // make `every` below false, which is what the app outside the browser expects.
    handler.setCachedAddress(person!, { strasse: 'Waldstr. 5', plz: '20095', ort: 'Hamburg', laenderkennzeichen: 'D' });
    await open(path);
    // The persons are fetched again instead of reusing `person`, so the check also holds if the
    // handler replaces its entries.
    expect([...handler.getAllInsuredPersons()!.keys()].every(({ address }) => !address)).toBe(isForgotten);
  });

  it('have the contracts read at once when somebody has asked for them in vain', async () => {
    const { store, open } = await start({});
    // Comes before the page is opened, so the flag has to be raised again by the guard of that
    // page, even though it refuses to open it for now.
    store.dispatch(new StopLoadContracts());
    await open('contract/find-forms');
    expect(store.selectSnapshot(SessionState.loadContracts)).toBe(true);
  });
});
