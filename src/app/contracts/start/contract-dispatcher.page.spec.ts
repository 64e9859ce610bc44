/*
 * Checks which tiles the contract start page offers, where each one leads and when the basics
 * carry a badge. The open helper builds the page under given circumstances and writes tracked
 * actions and navigations into one shared list, so the tests can check their order as well.
 * Toggles, analytics, side menu and routing are stubs, while the store is real and is looked at
 * after a press.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetInsurance1x1MarkerState, SetUserRoles } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { FeatureName } from '../../core/config/feature-toggles';
import { SetIsBrowser } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { ContractDispatcherPage } from './contract-dispatcher.page';

/**
 * What differs from the plain case: features switched off, a user of a company scheme, and further
 * actions for the store. Whatever is left out means that everything is on, the role is PKV and
 * nothing more is dispatched.
 */
interface Circumstances {
  off?: FeatureName[];
  isUserBKV?: boolean;
  actions?: object[];
}

describe('ContractDispatcherPage', () => {
  async function open({ off = [], isUserBKV = false, actions = [] }: Circumstances = {}) {
    // Shared by the analytics and the routing stub, so entries stand in the order in which the
    // page made the calls.
    const steps: string[] = [];
    const { store } = startTestApp([
      { provide: FeatureToggleService, useValue: { featureEnabled: (name: FeatureName) => !off.includes(name) } },
      { provide: WebtrekkService, useValue: { trackPage: () => {}, trackAction: (name: string) => steps.push(name) } },
      { provide: SideMenuService, useValue: { prepare: () => {} } },
      {
        provide: RoutingHandlerService,
        useValue: {
          // Decides where the certificates tile leads: the menu exists when forms are on or the
          // user is BKV. With forms off, PKV gets false and BKV still gets true.
          hasCertificateMenu: () => !off.includes('forms') || isUserBKV,
          navigate: async ([page]: string[]) => steps.push(page!),
          clear1x1PageCalledFromRoute: () => {},
          // Leaves a mark of its own, so that a test can tell that the origin is remembered before
          // the contact page opens.
          setContactPageCalledFromRoute: async () => steps.push('remember'),
        },
      },
    ]);
    // Roles come first, then the actions of the test, and both before the page is created.
    store.dispatch([new SetUserRoles([isUserBKV ? 'BKV' : 'PKV']), ...actions]);
    const fixture = TestBed.createComponent(ContractDispatcherPage);
    await fixture.whenStable();
    const element: HTMLElement = fixture.nativeElement;
    // A function and not a fixed list, so that each call sees the tiles as they are after the
    // latest rendering.
    const tiles = () => [...element.querySelectorAll('app-image-navigation-item')];
    return {
      store,
      element,
      titles: () => tiles().map(tile => tile.querySelector('button')!.textContent.trim()),
      // Finds the tile by part of its text, because a tile may hold more than its title. A title
      // that is not on offer makes this throw.
      press: async (title: string) => {
        tiles()
          .find(tile => tile.textContent.includes(title))!
          .querySelector('button')!
          .click();
        await fixture.whenStable();
        // Hands over the steps and empties the list, so that a second press does not report the
        // first one again.
        return steps.splice(0);
      },
    };
  }

  // The forms and certificates titles belong to the same place on the page: the first shows with
  // forms on, the second with forms off.
  const [contracts, changes, forms, certificates, basics, questions] = [
    'Verträge und Tarife einsehen',
    'Persönliche Daten ändern',
    'Bescheinigungen und Formulare',
    'Bescheinigungen anfordern',
    'Das 1x1 Ihrer Versicherung',
    'Fragen zu Ihrer Versicherung',
  ];

  // A tile goes away only when nothing is left for it to do. With changeAddress off, the tile for
  // changes stays and its text speaks of the name alone; with changeName off as well it
  // disappears. The company scheme does not get that tile at all.
  it.each<Circumstances & { titles: string[]; says?: string }>([
    { titles: [contracts, changes, forms, basics, questions], says: 'Sind Sie umgezogen oder hat sich Ihr Name geändert?' },
    { off: ['changeName', 'forms'], titles: [contracts, changes, certificates, basics, questions], says: 'Sind Sie umgezogen? Dann' },
    { off: ['changeAddress'], titles: [contracts, changes, forms, basics, questions], says: 'Hat sich Ihr Name geändert? Dann' },
    { off: ['changeAddress', 'changeName', 'contractEnabled', 'requestCertificate'], titles: [basics, questions] },
    { isUserBKV: true, titles: [contracts, forms, basics, questions] },
  ])('offers $titles without $off, company scheme: $isUserBKV', async ({ titles, says = '', ...circumstances }) => {
    const page = await open(circumstances);
    expect(page.titles()).toEqual(titles);
    expect(page.element.textContent).toContain(says);
  });

  // The two cases for certificates differ in the role alone. Title and target are decided
  // separately: forms off gives both users the same title, yet BKV is led to the dispatcher and
  // PKV straight to the request.
  it.each<Circumstances & { title: string; leadsTo: string }>([
    { title: contracts, leadsTo: 'MainContractPage, /tabs/contract/contract-person-selection' },
    { title: changes, leadsTo: 'ChangePartnerDispatcherPage, /tabs/contract/change-partner-data-dispatcher' },
    { title: forms, leadsTo: 'RequestCertificate, /tabs/contract/certificate-dispatcher' },
    { title: certificates, off: ['forms'], leadsTo: 'RequestCertificate, /tabs/contract/request-certificate' },
    { title: certificates, off: ['forms'], isUserBKV: true, leadsTo: 'RequestCertificate, /tabs/contract/certificate-dispatcher' },
    { title: questions, leadsTo: 'remember, ContractDispatcherPage.Contact, /support/contact2' },
  ])('leads from "$title" without $off to $leadsTo', async ({ title, leadsTo, ...circumstances }) => {
    const page = await open(circumstances);
    // Compared as one joined text, so the order counts, while a prefix of the action name or an
    // earlier step may come before the expected part.
    expect((await page.press(title)).join(', ')).toContain(leadsTo);
    // Just the questions tile may set a support topic; after any other press it must still be
    // undefined.
    expect(page.store.selectSnapshot(SessionState.selectedSupportTopic)?.cmsId).toBe(
      title === questions ? 'faqsupport/004-schutz-faq' : undefined,
    );
  });

  // The marker is set to true in both halves, so the web mailbox is the one difference that hides
  // the badge.
  it('marks the basics until somebody has opened them, but not in the web mailbox', async () => {
    const badge = 'Wichtige Informationen - jetzt lesen!';
    const phone = await open({ actions: [new SetInsurance1x1MarkerState(true)] });
    expect(phone.element.textContent).toContain(badge);
    // Compared exactly here: one tracked action, then one navigation, and nothing else.
    expect(await phone.press(basics)).toEqual(['ContractDispatcherPage.NewCustomerInfo', '/tabs/contract/overview-1x1']);
    expect(phone.element.textContent).not.toContain(badge);
    // The press must reset the marker in the store too, and not merely hide the badge on this
    // page.
    expect(phone.store.selectSnapshot(AppState.insurance1x1MarkerState)).toBe(false);

    // Angular does not let a testing module be configured again once it has been used, so the
    // second page needs a fresh one.
    TestBed.resetTestingModule();
    const mailbox = await open({ actions: [new SetInsurance1x1MarkerState(true), new SetIsBrowser(true)] });
    expect(mailbox.element.textContent).not.toContain(badge);
  });
});
