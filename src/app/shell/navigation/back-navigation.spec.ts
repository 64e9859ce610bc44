/*
 * Checks where a step back leads from a given page. The stubs for PageNavigator and
 * ModalController write each step into one list instead of carrying it out, and the tests compare
 * that list with the expected way. What BackNavigation sees is set by a Situation: insured
 * persons, features, and session actions that are dispatched before the first step. The clock is
 * faked, because a second step counts only after some time has passed.
 */
import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { LoadingService } from '../../core/overlay/loading.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import * as Session from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { BackNavigation } from './back-navigation';
import { PageNavigator } from './page-navigator';

/**
 * Left empty, it means one insured person, who is the user and has one contract, with all features
 * on and no page called from elsewhere.
 */
interface Situation {
  /** Each with the number of his or her contracts; the first one is selected. Null before the contracts are read. */
  persons?: number[] | null;
  /**
   * If false, the selected person is somebody else, and the way back from a change leads to the
   * choice of a person even when there is only one.
   */
  isUserInsured?: boolean;
  /** Features that are switched off. */
  off?: string[];
  /** No page lies above another one. */
  isWithoutModal?: boolean;
  /**
   * Dispatched in this order before BackNavigation is first asked for.
   */
  actions?: object[];
}

describe('Back', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  function start({ persons = [1], isUserInsured = true, off = [], actions = [], isWithoutModal = false }: Situation = {}) {
    // Shared by the stubs below; its order is the order of the steps.
    const steps: string[] = [];
    let route = '';
    const contracts: Partial<HealthContractHandlerService> = {
      // Only the lengths matter: [2, 1] becomes two persons, the first with an array of length
      // two, the second of length one.
      getAllInsuredPersons: () =>
        persons ? (new Map(persons.map((count, i) => [{ name: `Person ${i}` }, Array(count)])) as any) : undefined,
      getContractsOfSelectedInsuredPerson: () => (persons ? Array(persons[0]) : undefined),
      isSameReducedPerson: () => isUserInsured,
      reduceVN: () => ({}) as any,
      canChangeBankAccount: () => false,
    };
    const navigator: Partial<PageNavigator> = {
      getCurrentRoute: async () => route,
      // A state is logged with its selectedProcess, so a row can tell
      // '/tabs/contract/change-partner-selection changeAddress' from the same page with
      // changePartnerName.
      backTo: async (page, state) => void steps.push(state ? `${page} ${state['selectedProcess']}` : page),
      backInHistory: async () => void steps.push('history'),
    };
    // Logs the role, which is why 'backToMenu' appears among the expected ways. Throwing stands
    // for the case that no modal is open; the step must then end on a page.
    const dismiss = async (_: unknown, role: string) => {
      if (isWithoutModal) {
        throw new Error('overlay does not exist');
      }
      return steps.push(role) > 0;
    };
    const { store } = startTestApp([
      { provide: HealthContractHandlerService, useValue: contracts },
      { provide: FeatureToggleService, useValue: { featureEnabled: (name: string) => !off.includes(name) } },
      { provide: ModalController, useValue: { dismiss } },
      { provide: PageNavigator, useValue: navigator },
    ]);
    store.dispatch(actions);
    const back = TestBed.inject(BackNavigation);
    // Reports only the steps of this call, since splice(0) empties the list. An empty string means
    // that nothing happened.
    const stepFrom = async (page: string) => {
      route = page;
      await back.stepBack();
      // Lets the pause after a step run out, so that the next call is not taken for a double tap.
      vi.advanceTimersByTime(300);
      return steps.splice(0).join(', ');
    };
    return { store, back, steps, stepFrom };
  }

  // Several pages occur more than once, because their way back depends on the situation. From the
  // main contract, [2] leads to the choice of a contract, [1, 1] to the choice of a person, and a
  // single contract straight to the contract tab, since a choice that was skipped on the way in
  // must be skipped on the way back.
  it.each<[from: string, to: string, situation?: Situation]>([
    ['/tabs/home', 'history'],
    ['/maintenance', ''],
    ['/tan-redeem', ''],
    ['/tabs/contract', '/tabs/timeline'],
    ['/tabs/timeline/service-request-overview', '/tabs/timeline'],
    ['/tabs/timeline/submission-document-overview', '/tabs/timeline'],
    ['/tabs/contract/valdoria-card', '/tabs/contract/request-certificate'],
    ['/tabs/health/ega-consent', '/tabs/health/ega-onboarding'],
    ['/menu-page/setup', 'backToMenu'],

    ['/account-data', '/register-user'],
    ['/consent-app', '/account-data'],
    ['/consent-nps', '/consent-app'],
    ['/consent-nps', '/tabs/home', { actions: [new Session.UserLoggedIn()] }],

    ['/tabs/contract/main-contract', '/tabs/contract/contract-contract-selection', { persons: [2] }],
    ['/tabs/contract/main-contract', '/tabs/contract/contract-person-selection', { persons: [1, 1] }],
    ['/tabs/contract/main-contract', '/tabs/contract'],
    ['/tabs/contract/main-contract', '/tabs/contract', { persons: null }],
    ['/tabs/contract/contract-contract-selection', '/tabs/contract/contract-person-selection', { persons: [2, 1] }],

    ['/tabs/contract/change-address', '/tabs/contract/change-partner-selection changeAddress', { persons: [1, 1] }],
    ['/tabs/contract/change-partner-name', '/tabs/contract/change-partner-selection changePartnerName', { isUserInsured: false }],
    ['/tabs/contract/change-address', '/tabs/contract/change-partner-data-dispatcher'],
    ['/tabs/contract/change-address', '/tabs/contract', { off: ['changeName'] }],
    ['/tabs/contract/request-certificate', '/tabs/contract/certificate-dispatcher'],
    ['/tabs/contract/request-certificate', '/tabs/contract', { off: ['forms'] }],

    ['/enter-activation-code', '/tabs/contract', { actions: [new Session.SetSelectedTabPageUrl('/tabs/contract')] }],
    ['/consent-evk', '/tabs/home'],
    ['/support/faq', 'backToMenu'],
    ['/support/faq', '/tabs/contract/abroad', { actions: [new Session.SetFaqPageCalledFrom('/tabs/contract/abroad')] }],
    ['/support/contact-form', '/tabs/home', { actions: [new Session.SetContactPageCalledFrom('/tabs/home')] }],
    ['/tabs/contract/overview-1x1', '/tabs/contract'],
    ['/tabs/contract/overview-1x1', 'backToMenu', { actions: [new Session.Set1x1PageCalledFrom('/record-submission')] }],
    ['/support/topic-selection-app', 'backToMenu'],
    ['/support/topic-selection-app', '/tabs/home', { isWithoutModal: true, actions: [new Session.UserLoggedIn()] }],
    ['/support/help', '/login'],
    ['/support/help', '/tabs/home', { actions: [new Session.UserLoggedIn()] }],
    ['/support/help', '/tabs/health', { actions: [new Session.SetHelpPageCalledFrom('/tabs/health')] }],
  ])('leads from %s to "%s"', async (from, to, situation) => {
    expect(await start(situation).stepFrom(from)).toBe(to);
  });

  it('does not leave the registration while the account is being opened', async () => {
    const { stepFrom } = start();
    // The loading indicator is what blocks the step; the same page leads to '/consent-app' without
    // it.
    await TestBed.inject(LoadingService).presentLoading();
    expect(await stepFrom('/consent-nps')).toBe('');
  });

  it('takes one step for a double tap, and another one when the page has gone', async () => {
    const { back, steps, stepFrom } = start();
    // The second call starts while the first is still running. stepFrom then moves the clock by
    // 300 ms and empties the list, so this pair leaves nothing behind in it.
    await Promise.all([stepFrom('/tabs/home'), back.stepBack()]);
    await back.stepBack();
    // The clock stands still between these two calls, so only the first of them adds 'history'.
    await back.stepBack();
    expect(steps).toEqual(['history']);
  });

  // The second step starts from the same page but finds no origin any more, and falls back to the
  // home tab.
  it('forgets where a page was opened once it has returned there', async () => {
    const { stepFrom } = start({ actions: [new Session.SetForecastPageCalledFrom('/tabs/timeline')] });
    expect(await stepFrom('/processingForecast')).toBe('/tabs/timeline');
    expect(await stepFrom('/processingForecast')).toBe('/tabs/home');
  });

  it('returns to the tab area by the first way that is remembered, and forgets only that one', async () => {
    // Both origins are set at once. The one of the contact page is used first, and the one of the
    // FAQ page has to survive that step.
    const { store, back, steps } = start({
      actions: [new Session.SetFaqPageCalledFrom('/tabs/contract'), new Session.SetContactPageCalledFrom('/support/faq')],
    });
    await back.toTabPage();
    expect(store.selectSnapshot(SessionState.faqPageCalledFrom)).toBe('/tabs/contract');
    await back.toTabPage();
    // Both origins are used up and no tab is selected yet, so this step goes home.
    await back.toTabPage();
    // With no origin left, the selected tab decides, ahead of the home tab.
    store.dispatch(new Session.SetSelectedTabPageUrl('/tabs/health'));
    await back.toTabPage();
    await settle();
    expect(steps).toEqual(['/support/faq', '/tabs/contract', '/tabs/home', '/tabs/health']);
  });
});
