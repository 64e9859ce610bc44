/*
 * Renders pages that offer choices in a test app and checks which buttons appear for given
 * features, roles and contracts, and where pressing them leads. The helper `open` replaces
 * tracking, toggles, routing, the external browser and the side menu with mocks, fills the store,
 * creates the page and hands back ways to press and to list its items. A test then compares the
 * ids found in the DOM, or the calls that the mocks have recorded. The store has to be filled
 * before the page is created, because a page may read it just once while it is built.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { HealthContract, TariffType } from '../../backend/contracts/contracts.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetUserRoles } from '../../core/app-state/app.actions';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SetIsBrowser } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { SetHealthContractsData } from '../../core/user-state/user.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { CertificateDispatcherPage } from './certificate-dispatcher.page';
import { FindFormsPage } from './find-forms.page';
import { RequestCertificatePage } from './request-certificate.page';

/**
 * What a test may vary; `open` fills the gaps with no features, the role PKV and no contracts.
 */
interface World {
  features?: string[];
  roles?: string[];
  contracts?: HealthContract[];
}

/**
 * The ids become permissions of the contract, the types become tariffs of its one insured person.
 * The two work separately: `contract(['20', '999'], ['VV'])` has two permissions and a single
 * tariff, while `contract([], ['VV'])` is insured but permits nothing.
 */
const contract = (ids: string[], types: TariffType[] = [], expired = false): HealthContract => ({
  contractNumber: 'A',
  expired,
  permissions: ids.map(id => ({ id })),
  insuredParties: [
    {
      personNumber: 0,
      insuredPerson: { name: 'Mara', dateOfBirth: '14.05.1984', geschlecht: '2' },
      tariffList: types.map(type => ({ name: type, type })),
    },
  ],
});

async function open(page: Type<unknown>, { features = [], roles = ['PKV'], contracts = [] }: World) {
  const trackAction = vi.fn();
  const navigate = vi.fn(async () => true);
  const openInExternalBrowser = vi.fn(async () => {});
  const setFaqPageCalledFromRoute = vi.fn(async () => {});
  const { store } = startTestApp([
    provideIonic({ useSetInputAPI: true }),
    { provide: WebtrekkService, useValue: { trackAction, trackPage: () => {} } },
    { provide: FeatureToggleService, useValue: { featureEnabled: (name: string) => features.includes(name) } },
    { provide: RoutingHandlerService, useValue: { navigate, setFaqPageCalledFromRoute } },
    { provide: UrlOpenerService, useValue: { openInExternalBrowser } },
    { provide: SideMenuService, useValue: { prepare: () => {} } },
  ]);
  // Has to precede `createComponent`: RequestCertificatePage takes its snapshots of the store in
  // field initialisers, so contracts set later would not reach its list.
  store.dispatch([new SetUserRoles(roles), new SetIsBrowser(true), new SetHealthContractsData(contracts)]);
  const fixture = TestBed.createComponent(page);
  await fixture.whenStable();
  const element: HTMLElement = fixture.nativeElement;
  // Takes the place of what an earlier test has put into the document, so the ids of two pages
  // never stand there side by side. `markItemAsSelected` is given a selector with such an id, not
  // an element.
  document.body.replaceChildren(element);
  const press = async (selector: string) => {
    // With no match the click throws a TypeError, so a test cannot go on after pressing a button
    // that is not there.
    element.querySelector<HTMLElement>(selector)!.click();
    await fixture.whenStable();
  };
  // The ids come in the order of the DOM, so comparing them with `toEqual` also checks the order
  // of the entries.
  const items = () => [...element.querySelectorAll('app-selection-item button')].map(({ id }) => id);
  return { store, element, items, press, trackAction, navigate, openInExternalBrowser, setFaqPageCalledFromRoute };
}

/**
 * Matches whatever string begins with "https:", which keeps the tests independent of the exact
 * addresses.
 */
const ADDRESS = expect.stringMatching(/^https:/);

describe('The menu of certificates', () => {
  // The second row differs from the first by the additional role PKV alone, and that is enough to
  // take the bank account away although its feature is on. The third shows that the certificates
  // need neither feature.
  it.each([
    { features: ['forms', 'changeBank'], roles: ['BKV'], items: ['itemCertificate', 'itemForms', 'itemBankAccount'] },
    { features: ['forms', 'changeBank'], roles: ['PKV', 'BKV'], items: ['itemCertificate', 'itemForms'] },
    { features: [], roles: ['BKV'], items: ['itemCertificate'] },
  ])('offers $items with $features to customers of $roles', async ({ items, ...world }) => {
    expect((await open(CertificateDispatcherPage, world)).items()).toEqual(items);
  });

  it('leads on to a page, which takes its place, or leaves it behind the browser', async () => {
    const { press, element, ...did } = await open(CertificateDispatcherPage, { features: ['changeBank'], roles: ['BKV'] });
    await press('#itemBankAccount');
    expect(did.openInExternalBrowser).toHaveBeenCalledExactlyOnceWith(ADDRESS);
    // An entry with a link takes the way to the browser and must not navigate as well. The page
    // therefore stays, and the next item can be pressed on it.
    expect(did.navigate).not.toHaveBeenCalled();
    await press('#itemCertificate');
    expect(did.navigate).toHaveBeenCalledExactlyOnceWith(['/tabs/contract/request-certificate'], { replaceUrl: true });
    expect(element.querySelector('.selectedMenuItem')?.id).toBe('itemCertificate');
    // Both presses are tracked, in their order, whether they stay in the app or leave it.
    expect(did.trackAction.mock.calls).toEqual([['CertificateDispatcherPage.BankAccount'], ['CertificateDispatcherPage.Certificate']]);
  });
});

describe('The list of kinds', () => {
  // Pieces of the two texts between which the page chooses: the hint when something can be
  // requested, the apology when nothing can.
  const HINT = 'Posteingang der Heltrava';
  const NOTHING = 'können leider keine Bescheinigungen';

  // The tariff VV brings the tax office without the id 22, as the second row shows, but not when
  // the contracts permit nothing, as in the fifth. In the third row an expired contract still
  // contributes its id. The ids 15 and 23 count as requestable without belonging to a kind in the
  // list, hence the hint with no items.
  it.each([
    { contracts: [contract(['22'])], items: ['itemTaxOffice'], text: HINT },
    { contracts: [contract(['20', '999'], ['VV'])], items: ['itemTaxOffice', 'itemUniversity', 'itemValdoriaCard'], text: HINT },
    {
      contracts: [contract(['14', '21']), contract(['16'], [], true)],
      items: ['itemEmployer', 'itemAbroad', 'itemInsurancePolicy'],
      text: HINT,
    },
    { contracts: [contract(['15', '23'])], items: [], text: HINT },
    { contracts: [contract([], ['VV'])], items: [], text: NOTHING },
    { contracts: [], items: [], text: NOTHING },
  ])('offers $items', async ({ contracts, items, text }) => {
    const page = await open(RequestCertificatePage, { contracts });
    // The filter keeps those of the two texts that are on the page. Comparing with `[text]` thus
    // demands the one and rules out the other.
    expect([page.items(), [HINT, NOTHING].filter(known => page.element.textContent?.includes(known))]).toEqual([items, [text]]);
  });

  it('leads to the questions about certificates when there is nothing to request', async () => {
    const { store, press, ...did } = await open(RequestCertificatePage, { roles: ['BKV'] });
    await press('app-tertiary-button button');
    expect(store.selectSnapshot(SessionState.selectedSupportTopic)).toEqual({
      id: 'serviceRequestDetails',
      cmsId: 'faqsupportwebpostfach/006-bescheinigungen',
    });
    // The FAQ page has to be told where it was called from before it opens, so the order of the
    // two calls is part of the check.
    expect(did.setFaqPageCalledFromRoute).toHaveBeenCalledBefore(did.navigate);
    expect(did.navigate).toHaveBeenCalledExactlyOnceWith(['/support/faq'], { replaceUrl: true });
  });
});

describe('The forms finder', () => {
  const care = ['itemPrimaryApplicationCare', 'itemMoreApplicationsCare'];
  const incapacity = ['itemPrimaryReportIncapacity', 'itemMoreApplicationsIncapacity'];
  const treatment = [
    'itemApplicationOutpatientPsychotherapy',
    'itemApplicationStationaryPsychotherapy',
    'itemFormApplicationFollowUpTreatment',
  ];

  // VV leads to the treatment forms, PV and KT to those for care and incapacity, ZV to none. KT
  // stands in two contracts of the second row, one of them expired, yet its items appear once.
  // `tracked` is three booleans written together without a separator; the last is true where the
  // treatment forms are offered.
  it.each([
    { contracts: [contract([], ['VV'])], items: treatment, tracked: 'falsefalsetrue' },
    {
      contracts: [contract([], ['PV', 'KT'], true), contract([], ['KT', 'ZV'])],
      items: [...care, ...incapacity],
      tracked: 'truetruefalse',
    },
    { contracts: [contract([], ['ZV'])], items: [], tracked: 'falsefalsefalse' },
  ])('offers $items', async ({ contracts, items, tracked }) => {
    const page = await open(FindFormsPage, { contracts });
    expect(page.items()).toEqual(items);
    expect(page.element.textContent?.includes('keine Formulare')).toBe(items.length === 0);
    // These items open the browser and leave the page in place, so all of them can be pressed one
    // after the other.
    for (const item of items) {
      await page.press(`#${item}`);
    }
    await page.press('#abortButtonId');
    const addresses = page.openInExternalBrowser.mock.calls.flat();
    expect(addresses).toEqual([...items, 'website'].map(() => ADDRESS));
    // A set drops duplicates, so its size falls short as soon as two buttons share an address. The
    // comparison with `ADDRESS` would not notice that.
    expect(new Set(addresses).size).toBe(addresses.length);
    expect(page.trackAction).toHaveBeenLastCalledWith(`FindFormsPage.Website.${tracked}`);
  });
});
