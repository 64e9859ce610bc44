/*
 * Tests the page on which a person is picked for a change of name or address. Names are answered
 * at once, but each address request stays open until the test resolves or rejects it, so that
 * waiting, failing and leaving can be played through step by step. The store and the contract
 * handler are real; the partner service is spied on and the routing is a stub. What counts is who
 * is listed, who has to wait and for whom the next page opens.
 */
import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { HealthContract, PartnerAddress } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { PartnerHandlerService, PartnerKey } from '../../backend/contracts/partner-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import * as User from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { ChangePartnerSelectionPage } from './change-partner-selection.page';
import { PartnerProcessNavigationState } from './partner-process.model';

/**
 * The index is the person number: 0 is Katharina, 1 is Ella and 2 is Theo.
 */
const NAMES = ['Katharina', 'Ella', 'Theo'];
const HOME: PartnerAddress = { strasse: 'Waldstraße 15', plz: '20095', ort: 'Hamburg', laenderkennzeichen: 'D' };

/**
 * Person numbers must be indexes of NAMES. The third argument makes it a company contract.
 */
function contract(contractNumber: string, personNumbers: number[], bkvContract = false): HealthContract {
  const insuredParties = personNumbers.map(personNumber => {
    return { personNumber, insuredPerson: { name: NAMES[personNumber]!, dateOfBirth: '', geschlecht: '2' } };
  });
  return { contractNumber, expired: false, bkvContract, insuredParties };
}

const FAMILY = contract('A', [0, 1, 2]);

describe('ChangePartnerSelectionPage', () => {
  /** Each address is on its way until the test answers for it. */
  async function open(
    selectedProcess: PartnerProcessNavigationState['selectedProcess'],
    { contracts = [FAMILY], nameOfUser = 'Katharina' } = {},
  ) {
    const navigate = vi.fn();
    // Each entry keeps the key that was asked for together with the means to answer it, in the
    // order of the requests.
    const calls: (PartnerKey & { resolve: (address: PartnerAddress) => void; reject: (error: Error) => void })[] = [];
    const { store } = startTestApp([
      provideIonic(),
      { provide: WebtrekkService, useValue: { trackAction: () => {}, trackPage: () => {} } },
      { provide: SideMenuService, useValue: { prepare: () => {} } },
      { provide: RoutingHandlerService, useValue: { navigate, getRoutingExtrasState: () => ({ selectedProcess }) } },
    ]);
    const partners = TestBed.inject(PartnerHandlerService);
    // Spied on before the names are cached below, otherwise that call would go to the real
    // service.
    vi.spyOn(partners, 'getName').mockImplementation(async ({ personNumber }) => ({
      vorname: NAMES[Number(personNumber)]!,
      nachname: '',
      geburtsdatum: '',
      geschlecht: 'W',
    }));
    vi.spyOn(partners, 'getAddress').mockImplementation(
      key => new Promise((resolve, reject) => void calls.push({ ...key, resolve, reject })),
    );
    // The first contract of the list becomes the selected one, so the order in a test's contracts
    // matters.
    store.dispatch([
      new User.SetNameOfUser(nameOfUser),
      new User.SetHealthContractsData(contracts),
      new User.SetSelectedHealthContractNumber(contracts[0]!.contractNumber),
    ]);
    const handler = TestBed.inject(HealthContractHandlerService);
    // The persons are complete before the page is created, which leaves the addresses as the one
    // thing still to come.
    await handler.cacheAllInsuredPersons();
    const fixture = TestBed.createComponent(ChangePartnerSelectionPage);
    const element: HTMLElement = fixture.nativeElement;
    await fixture.whenStable();
    // A function, not a list, since rows may be rendered anew after each update.
    const rows = () => [...element.querySelectorAll('app-insured-person-selector')];
    const texts = (selector: string) => Array.from(element.querySelectorAll(selector), ({ textContent }) => textContent.trim());
    // Lets pending promises finish first and then waits for the view that results from them.
    const update = async () => {
      await settle();
      await fixture.whenStable();
    };
    return {
      handler,
      calls,
      texts,
      update,
      page: fixture.componentInstance,
      isWaiting: () => element.querySelector('[role=status]')!.textContent === 'Bitte warten',
      // One boolean per row, true while the address of that person is still awaited.
      placeholders: () => rows().map(row => !!row.querySelector('.to-come')),
      tap: async (name: string) => {
        rows()
          .find(({ textContent }) => textContent.includes(name))!
          .querySelector('button')!
          .click();
        await update();
      },
      /** The page that has opened, and for whom. */
      opened: () => {
        // Read when the test asks, not when the navigation happened, so it tells the person
        // selected at that moment.
        const person = store.selectSnapshot(UserState.selectedReducedPerson);
        return navigate.mock.calls.map(([[route]]) => [route, person?.name, person?.address]);
      },
    };
  }

  // The heading of the second section is singular for one person and missing for none. A child
  // insured alone still gets the policy holder as a row of her own, and a user called Katharina
  // Winter is not listed a second time beside the Katharina of the contract.
  it.each([
    { case: 'a family', sections: ['Versicherungsnehmer', 'Versicherte Personen'], names: ['Katharina', 'Ella', 'Theo'] },
    {
      case: 'one child',
      contracts: [contract('A', [0, 1])],
      sections: ['Versicherungsnehmer', 'Versicherte Person'],
      names: ['Katharina', 'Ella'],
    },
    {
      case: 'a child insured alone',
      contracts: [contract('A', [1])],
      sections: ['Versicherungsnehmer', 'Versicherte Person'],
      names: ['Katharina', 'Ella'],
    },
    {
      case: 'a new name',
      contracts: [contract('A', [0])],
      nameOfUser: 'Katharina Winter',
      sections: ['Versicherungsnehmer'],
      names: ['Katharina'],
    },
  ])('shows everybody once, the policy holder first: $case', async ({ sections, names, ...family }) => {
    const { texts } = await open('changePartnerName', family);
    expect(texts('h3')).toEqual(sections);
    expect(texts('app-insured-person-selector button')).toEqual(names);
  });

  it('lets the policy holder wait for the addresses of those who may move along, also when one fails', async () => {
    const { calls, tap, isWaiting, placeholders, opened, update, texts } = await open('changeAddress');
    // All three addresses are open, so each row shows its placeholder.
    expect(placeholders()).toEqual([true, true, true]);
    calls[0]!.resolve(HOME);
    calls[1]!.resolve(HOME);
    // Two of three addresses are there, but Theo might move along too, so the tap is remembered
    // and nothing opens yet.
    await tap('Katharina');
    expect([isWaiting(), opened()]).toEqual([true, []]);
    // A failure ends the waiting just as an answer does; otherwise one lost request would hold the
    // policy holder back for good.
    calls[2]!.reject(new Error('TIMEOUT'));
    await update();
    expect([isWaiting(), placeholders()]).toEqual([false, [false, false, false]]);
    // The page opens by itself after the last answer, without another tap.
    expect(opened()).toEqual([['/tabs/contract/change-address', 'Katharina', HOME]]);
    // textContent joins the lines without a space, hence KatharinaWaldstraße. Theo has no address,
    // as his request failed.
    expect(texts('app-insured-person-selector button')).toEqual([
      'KatharinaWaldstraße 1520095 Hamburg',
      'EllaWaldstraße 1520095 Hamburg',
      'Theo',
    ]);
  });

  it('lets nobody else wait', async () => {
    const { tap, opened } = await open('changeAddress');
    await tap('Ella');
    // All requests are still open, so Ella's page opens with her address undefined.
    expect(opened()).toEqual([['/tabs/contract/change-address', 'Ella', undefined]]);
  });

  it('leads nobody on who has left the page meanwhile', async () => {
    const { calls, tap, page, update, opened } = await open('changeAddress');
    await tap('Katharina');
    // The hook is called directly, as there is no outlet here that would do it.
    page.ionViewWillLeave();
    // Answering everything would have led on a moment ago, so an empty result shows that leaving
    // has cancelled the waiting tap.
    calls.forEach(({ resolve }) => resolve(HOME));
    await update();
    expect(opened()).toEqual([]);
  });

  it('reads each address once, through a contract that has one, and again when it may have changed', async () => {
    // Ella is in both contracts, and the company contract C comes first and is selected. Her
    // address must nevertheless be asked for once, through A.
    const { calls, update, handler } = await open('changeAddress', { contracts: [contract('C', [1], true), FAMILY] });
    // Takes the calls off the list, so the second comparison sees just the requests made after the
    // cache was cleared.
    const keys = () => calls.splice(0).map(({ contractId, role, personNumber }) => [contractId, role, personNumber]);
    const all = [
      ['A', 'VN', undefined],
      ['A', 'VPE', '1'],
      ['A', 'VPE', '2'],
    ];
    // All are answered first, so the later requests cannot be leftovers that were still on their
    // way.
    calls.forEach(({ resolve }) => resolve(HOME));
    await update();
    // Sorting compares the keys as text, where A,VN comes before A,VPE,1, so the order of the
    // requests does not matter.
    expect(keys().sort()).toEqual(all);
    // The page is still open and has to notice by itself that the addresses are gone.
    handler.clearCachedAddresses();
    await update();
    expect(keys().sort()).toEqual(all);
  });
});
