/*
 * Runs the contract page against a real store and a fake HTTP backend, so that what is checked is
 * the rendered text, the overlay and the navigation. The open helper fills the store, creates the
 * page and calls Ionic's lifecycle hooks by hand; each test then decides when and how the premium
 * request is answered. Contracts are built from small factories whose defaults describe one
 * person, Mara, in the active contract A at 1250 a month.
 */
import { registerLocaleData } from '@angular/common';
import { HttpTestingController } from '@angular/common/http/testing';
import localeDe from '@angular/common/locales/de';
import { ApplicationRef, LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { HealthContract, InsuredParty, Tariff } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { LoadingService } from '../../core/overlay/loading.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import * as User from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { MainContractPage } from './main-contract.page';

/**
 * Later keys win in the spread, so a test names just what differs from the default person.
 */
const party = (personNumber: number, name: string, more: Partial<InsuredParty> = {}): InsuredParty => ({
  personNumber,
  insuredPerson: { name, dateOfBirth: '01.02.1980', geschlecht: '2', beginPerson: '01.04.2015' },
  ...more,
});
const MARA = party(0, 'Mara Berg');
const JONAS = party(1, 'Jonas Berg');
/**
 * The number A is also the one that open selects, so a contract with another number would be in
 * the store without being the selected one.
 */
const contract = (more: Partial<HealthContract> = {}): HealthContract => ({
  contractNumber: 'A',
  expired: false,
  bkvContract: false,
  insuredParties: [MARA],
  monthlyPremiumTotal: 1250,
  ...more,
});

/** Words of different parts stand apart. */
function textOf({ children, textContent }: Element): string {
  // With two or more children the texts are joined by a space, and text directly between the
  // children is left out; otherwise the whole text counts. The pattern also matches non-breaking
  // spaces, so an amount formatted as 1.250,00 and EUR can be compared with an ordinary space in
  // it.
  return (children.length > 1 ? Array.from(children, textOf).join(' ') : textContent).replace(/\s+/g, ' ').trim();
}

describe('MainContractPage', () => {
  // The currency pipe needs the German locale data before the first page is rendered; without it
  // the pipe throws for the locale de.
  registerLocaleData(localeDe);

  async function open(contracts: HealthContract[], { selectedParty = 0 } = {}) {
    const navigate = vi.fn();
    const { store, backend } = startTestAppWithBackend([
      provideIonic({ useSetInputAPI: true }),
      { provide: LOCALE_ID, useValue: 'de' },
      { provide: WebtrekkService, useValue: { trackAction: () => {}, trackPage: () => {} } },
      { provide: RoutingHandlerService, useValue: { navigate } },
      { provide: SideMenuService, useValue: { prepare: () => {} } },
    ]);
    // The store is filled before the page is created, as the page decides on entering whether
    // there is a contract to wait for.
    store.dispatch([new User.SetNameOfUser('Mara', 'Berg', 'Mara Berg'), new User.SetSelectedInsuredPartyIndex(selectedParty)]);
    // An empty list leaves the store without contracts and without a selection, which is the case
    // of somebody who comes by the browser's buttons.
    if (contracts.length > 0) {
      store.dispatch([new User.SetHealthContractsData(contracts), new User.SetSelectedHealthContractNumber('A')]);
    }
    const fixture = TestBed.createComponent(MainContractPage);
    const element: HTMLElement = fixture.nativeElement;
    // No Ionic outlet is involved here, so the class that it would put on a page is set by hand,
    // and so are the two lifecycle calls below.
    element.classList.add('ion-page');
    await fixture.whenStable();
    fixture.componentInstance.ionViewWillEnter();
    fixture.componentInstance.ionViewDidEnter();
    const textsOf = (selector: string) => Array.from(element.querySelectorAll(selector), textOf);
    return {
      store,
      element,
      navigate,
      backend,
      textsOf,
      isWaiting: () => TestBed.inject(LoadingService).isShown(),
      // Leaving out the premium makes the request fail. Passing 0 is a proper answer, which is why
      // the check below is for undefined and not for a falsy value.
      answerPremiums: async (premium?: number) => {
        // match takes the requests it finds off the list of open ones, so a second call finds
        // those that came later. If there is none, flush on undefined makes the test fail.
        const [request] = backend.match(({ url }) => url.includes('/health-contracts/'));
        if (premium === undefined) {
          request!.flush('', { status: 500, statusText: 'Internal Server Error' });
        } else {
          request!.flush([{ personNumber: selectedParty, beitragVpMonatlich: premium }]);
        }
        // First the promises behind the answer have to run and reach the store, then the view has
        // to be rendered again.
        await settle();
        await fixture.whenStable();
      },
    };
  }

  const since = 'Versichert seit dem 01.04.2015';
  const whole = 'monatlicher Beitrag Vertrag 1.250,00 EUR';

  // The rows tell when a premium is shown. The person's share appears from two persons on, an
  // amount of 0 hides its line, an unknown one keeps the label without an amount, and a company
  // scheme shows neither even though premiums arrive.
  it.each<{ what: string; more: Partial<HealthContract>; premium?: number; facts: string[] }>([
    { what: 'one person', more: {}, premium: 1250, facts: [since, whole] },
    {
      what: 'several persons',
      more: { insuredParties: [MARA, JONAS] },
      premium: 85.5,
      facts: [since, whole, 'monatlicher Beitrag Person 85,50 EUR'],
    },
    { what: 'premiums that cost nothing', more: { insuredParties: [MARA, JONAS], monthlyPremiumTotal: 0 }, premium: 0, facts: [since] },
    {
      what: 'premiums that nobody knows',
      more: { insuredParties: [MARA, JONAS], monthlyPremiumTotal: undefined },
      facts: [since, 'monatlicher Beitrag Vertrag', 'monatlicher Beitrag Person'],
    },
    { what: 'a company scheme', more: { insuredParties: [MARA, JONAS], bkvContract: true }, premium: 10, facts: [since] },
  ])('tells the facts of a contract with $what', async ({ more, premium, facts }) => {
    const { textsOf, answerPremiums, isWaiting } = await open([contract(more)]);
    // Checked before the answer, to prove that the overlay comes up with the request and not after
    // it.
    expect(isWaiting()).toBe(true);
    await answerPremiums(premium);
    expect(textsOf('dl > div')).toEqual(facts);
    // The overlay may take a moment longer than the data to go, hence the polling.
    await vi.waitFor(() => expect(isWaiting()).toBe(false));
  });

  it('takes the overlay along when the page is left', async () => {
    const { element, isWaiting } = await open([contract()]);
    // The premium request is still unanswered here, so it is leaving alone that ends the overlay.
    element.dispatchEvent(new Event('ionViewWillLeave'));
    await vi.waitFor(() => expect(isWaiting()).toBe(false));
  });

  it('reads the premiums of contracts that come anew without a word', async () => {
    const { store, textsOf, answerPremiums, isWaiting } = await open([contract({ insuredParties: [MARA, JONAS] })]);
    await answerPremiums(10);
    await vi.waitFor(() => expect(isWaiting()).toBe(false));
    // The same contract again, but as a new object without premiums: this makes the page's effect
    // read them once more.
    store.dispatch(new User.SetHealthContractsData([contract({ insuredParties: [MARA, JONAS] })]));
    // Effects run with the application's change detection, so the new request exists only after
    // this wait.
    await TestBed.inject(ApplicationRef).whenStable();
    expect(isWaiting()).toBe(false);
    await answerPremiums(20);
    // The 10 of the first answer must have given way to the 20 of the second.
    expect(textsOf('dl > div').at(-1)).toBe('monatlicher Beitrag Person 20,00 EUR');
  });

  it('bears the name in the contract until the persons are known, and follows theirs from then on', async () => {
    const { textsOf, backend, answerPremiums } = await open([contract({ insuredParties: [MARA, JONAS] })], { selectedParty: 1 });
    await answerPremiums(10);
    // No names have been read yet, so this one comes from the insured party in the contract.
    expect(textsOf('h2')).toContain('Jonas Berg');
    const rename = async (nachname: string) => {
      const renewed = TestBed.inject(HealthContractHandlerService).cacheAllInsuredPersons();
      // The names are asked for one after the other. Each turn lets the next request go out and
      // answers it; expectOne would fail if both were open at once.
      for (const vorname of ['Mara', 'Jonas']) {
        await settle();
        backend.expectOne(({ url }) => url.endsWith('/names')).flush({ vorname, nachname, geburtsdatum: '01.02.1980', geschlecht: 'M' });
      }
      await renewed;
    };
    // The first round brings the name that is shown already, the second a new one, so the heading
    // has to follow a change and not just the first arrival.
    for (const name of ['Berg', 'Neumann']) {
      await rename(name);
      await vi.waitFor(() => expect(textsOf('h2')).toContain(`Jonas ${name}`));
    }
  });

  const tariff = (more: Partial<Tariff>): Tariff => ({ name: 'Komfort', label: 'Vollversicherung', type: 'VV', ...more });

  it('heads each tariff with what has to be known of it', async () => {
    // In order: an amount with an alternative name, 0 for type VV with an empty alternative, 0 for
    // another type, and no label. All four share the name Komfort.
    const tariffList = [
      tariff({ deductible: 300, alternativeName: 'Komfort&nbsp;Plus' }),
      tariff({ deductible: 0, alternativeName: '' }),
      tariff({ deductible: 0, type: 'ZV' }),
      tariff({ label: undefined }),
    ];
    const { store, element, textsOf, navigate } = await open([contract({ insuredParties: [{ ...MARA, tariffList }] })]);
    // The entity in Komfort&nbsp;Plus is turned into a space by innerHTML and textOf, and the
    // button's own text is cut off the end.
    expect(textsOf('app-tariff-header').map(text => text.replace(/ ?Details$/, ''))).toEqual([
      'Vollversicherung Komfort Plus 300,00 EUR Selbstbeteiligung',
      'Vollversicherung Komfort ohne Selbstbeteiligung',
      'Vollversicherung Komfort',
      'Komfort',
    ]);
    // Each header has a button with this id; querySelector takes the first, which belongs to the
    // first tariff.
    element.querySelector<HTMLButtonElement>('#detailBenefitsButtonId')!.click();
    await vi.waitFor(() => expect(navigate).toHaveBeenCalledExactlyOnceWith(['/tabs/contract/tariff-details'], { replaceUrl: true }));
    // toBe asks for the very object of the list, not an equal one.
    expect(store.selectSnapshot(UserState.selectedTariff)).toBe(tariffList[0]);
  });

  it('says so when all contracts have ended, and asks for no premiums', async () => {
    const { element, textsOf, isWaiting } = await open([contract({ expired: true })]);
    expect(isWaiting()).toBe(false);
    expect(element.querySelector('app-disclaimer')).toBeNull();
    expect(textsOf('.empty')).toEqual(['Sie haben keine aktiven Verträge. Daher ist diese Seite leer']);
    // verify fails if any request is still open, which proves that none was sent for the expired
    // contract.
    TestBed.inject(HttpTestingController).verify();
  });

  it('leads on whoever comes without a selected contract', async () => {
    const { navigate, isWaiting } = await open([]);
    // Exactly one navigation is expected, and no overlay, since there is nothing to load.
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/tabs/contract'], { replaceUrl: true }, true);
    expect(isWaiting()).toBe(false);
  });
});
