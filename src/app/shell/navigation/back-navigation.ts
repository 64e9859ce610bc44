import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { Logger } from '../../core/logging/logger';
import * as RoutePaths from '../../core/navigation/route-paths';
import { LoadingService } from '../../core/overlay/loading.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { SessionState } from '../../core/session-state/session.state';
import { SetPostboxInfoActionAtStartup } from '../../postbox/entries/timeline-entries.actions';
import { PostboxInfoAction } from '../../postbox/entries/timeline-view.model';
import { CalledFromRoutes, CalledPage } from './called-from-routes';
import { PageNavigator } from './page-navigator';
import { isNextPageChangeSeen } from './page-transition';
import { MODAL_PAGES, PAGES_WITHOUT_WAY_BACK, PARENT_PAGES } from './parent-pages';

/** Pages return to these places in this order, and forget only the one that they return to. */
const WAYS_TO_TAB_PAGE: readonly CalledPage[] = ['contactPage', 'faqPage', 'menuPage', 'forecastPage', 'page1x1'];

/** As long as a page takes to move out. */
const TIME_TO_LEAVE = 300;

/** "Back" follows the order of the pages, not the way that the user has come. */
@Injectable({ providedIn: 'root' })
export class BackNavigation {
  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly loading = inject(LoadingService);
  private readonly modalController = inject(ModalController);
  private readonly navigator = inject(PageNavigator);
  private readonly calledFrom = inject(CalledFromRoutes);
  private readonly contracts = inject(HealthContractHandlerService);
  private readonly featureToggles = inject(FeatureToggleService);

  /** Pages whose way back depends on the person, on what is switched on or on where they were opened. */
  private readonly steps: Readonly<Record<string, (() => unknown) | undefined>> = {
    // What was sent stands in the outbox, also after a way through other pages.
    [RoutePaths.SUBMISSION_OVERVIEW_ROUTE_URL]: () => this.toTimeline('outboxKeepPosition'),
    [RoutePaths.ENTER_ACTIVATION_CODE_ROUTE_URL]: () => this.toTabPage(),
    [RoutePaths.CONSENT_EVK_ROUTE_URL]: () => this.toTabPage(),
    [RoutePaths.DIGITAL_DOCUMENT_CONSENT_ROUTE_URL]: () => this.toTimeline(),
    [RoutePaths.DOCUMENT_OVERVIEW_ROUTE_URL]: () => this.toTimeline(),
    [RoutePaths.CONTRACT_ROUTE_URL]: () => this.toTimeline(),
    [RoutePaths.CONTRACT_CONTRACT_SELECTION_ROUTE_URL]: () => this.toPersonSelection(),
    [RoutePaths.MAIN_CONTRACT_ROUTE_URL]: () => this.toContractSelection(),
    [RoutePaths.REQUEST_CERTIFICATE_ROUTE_URL]: () =>
      this.navigator.backTo(this.hasCertificateMenu() ? RoutePaths.CERTIFICATE_DISPATCHER_ROUTE_URL : RoutePaths.CONTRACT_ROUTE_URL),
    [RoutePaths.CHANGE_ADDRESS_ROUTE_URL]: () => this.toPartnerSelection('changeAddress'),
    [RoutePaths.CHANGE_PARTNER_NAME_ROUTE_URL]: () => this.toPartnerSelection('changePartnerName'),
    [RoutePaths.CHANGE_PARTNER_SELECTION_ROUTE_URL]: () => this.toPartnerDataMenu(),
    [RoutePaths.OVERVIEW_1X1_ROUTE_URL]: () =>
      this.calledFrom.take('page1x1') ? this.closeTopModal() : this.navigator.backTo(RoutePaths.CONTRACT_ROUTE_URL),
    [RoutePaths.SUPPORT_FAQ_ROUTE_URL]: () => this.toCallerOf('faqPage', () => this.closeTopModal()),
    [RoutePaths.SUPPORT_CONTACT_FORM_ROUTE_URL]: () => this.toCallerOf('contactPage', () => this.closeTopModal()),
    [RoutePaths.SUPPORT_CONTACT_ROUTE_URL]: () => this.toCallerOf('contactPage', () => this.closeTopModal()),
    [RoutePaths.SUPPORT_HELP_ROUTE_URL]: () => this.toCallerOf('helpPage', () => this.toTabPageOrLogin()),
    [`/${RoutePaths.CONSENT_NPS_ROUTE_URL}`]: () => this.leaveRegistration(),
    [RoutePaths.PROCESSING_FORECAST_ROUTE_URL]: () =>
      this.toCallerOf('forecastPage', () => this.navigator.backTo(RoutePaths.HOME_ROUTE_URL)),
    [RoutePaths.HEALTH_PHONE_ROUTE_URL]: () =>
      this.navigator.backTo(
        this.store.selectSnapshot(AppState.isFullCoverage) ? RoutePaths.HEALTH_CONSULTATION_ROUTE_URL : RoutePaths.HEALTH_ROUTE_URL,
      ),
  };

  private leaving = false;

  /** Until the page has gone, a further tap on its arrow or the phone's back button belongs to the same wish. */
  isLeaving(): boolean {
    return this.leaving;
  }

  /** Never fails. */
  async stepBack(): Promise<void> {
    if (this.leaving) {
      return;
    }
    this.leaving = true;
    const time = isNextPageChangeSeen() ? TIME_TO_LEAVE : 0;
    try {
      await this.stepBackFrom((await this.navigator.getCurrentRoute()) ?? '');
    } catch (error) {
      this.log('Error while navigate', error);
    }
    setTimeout(() => (this.leaving = false), time);
  }

  /** To the page from which support, help or the menu was opened; without one to the tab chosen last, at first to the home page. */
  async toTabPage(): Promise<void> {
    for (const page of WAYS_TO_TAB_PAGE) {
      const route = this.calledFrom.take(page);
      if (route) {
        return this.navigator.backTo(route);
      }
    }
    return this.navigator.backTo(this.store.selectSnapshot(SessionState.selectedTabPage) || RoutePaths.HOME_ROUTE_URL);
  }

  /** A person must be chosen before a change of address or name, unless the user is the only one insured. */
  isSelectionNecessary(): boolean {
    const [person, ...others] = this.contracts.getAllInsuredPersons()?.keys() ?? [];
    return !person || others.length > 0 || !this.contracts.isSameReducedPerson(person, this.contracts.reduceVN(''));
  }

  private async stepBackFrom(route: string): Promise<void> {
    const parent = PARENT_PAGES[route];
    const step = this.steps[route];
    if (PAGES_WITHOUT_WAY_BACK.includes(route)) {
      this.log('No navigation allowed on', route);
    } else if (parent) {
      await this.navigator.backTo(parent);
    } else if (step) {
      await step();
    } else if (MODAL_PAGES.includes(route)) {
      await this.closeTopModal();
    } else {
      await this.navigator.backInHistory();
    }
  }

  private toTimeline(view: PostboxInfoAction = 'general'): Promise<void> {
    this.store.dispatch(new SetPostboxInfoActionAtStartup(view));
    return this.navigator.backTo(RoutePaths.TIMELINE_ROUTE_URL);
  }

  private toPersonSelection(): Promise<void> {
    const hasChoice = (this.contracts.getAllInsuredPersons()?.size ?? 0) > 1;
    return this.navigator.backTo(hasChoice ? RoutePaths.CONTRACT_PERSON_SELECTION_ROUTE_URL : RoutePaths.CONTRACT_ROUTE_URL);
  }

  private toContractSelection(): Promise<void> {
    const hasChoice = (this.contracts.getContractsOfSelectedInsuredPerson() ?? []).length > 1;
    return hasChoice ? this.navigator.backTo(RoutePaths.CONTRACT_CONTRACT_SELECTION_ROUTE_URL) : this.toPersonSelection();
  }

  private toPartnerSelection(selectedProcess: 'changeAddress' | 'changePartnerName'): Promise<void> {
    return this.isSelectionNecessary()
      ? this.navigator.backTo(RoutePaths.CHANGE_PARTNER_SELECTION_ROUTE_URL, { selectedProcess })
      : this.toPartnerDataMenu();
  }

  private toPartnerDataMenu(): Promise<void> {
    const hasMenu = this.featureToggles.featureEnabled('changeName') && this.featureToggles.featureEnabled('changeAddress');
    return this.navigator.backTo(hasMenu ? RoutePaths.CHANGE_PARTNER_DATA_DISPATCHER_ROUTE_URL : RoutePaths.CONTRACT_ROUTE_URL);
  }

  /** Otherwise there is nothing but the certificates to choose from. */
  hasCertificateMenu(): boolean {
    return this.featureToggles.featureEnabled('forms') || this.contracts.canChangeBankAccount();
  }

  private toCallerOf(page: CalledPage, otherwise: () => unknown): unknown {
    const route = this.calledFrom.take(page);
    return route ? this.navigator.backTo(route) : otherwise();
  }

  private toTabPageOrLogin(): Promise<void> {
    return this.store.selectSnapshot(SessionState.userLoggedIn) ? this.toTabPage() : this.navigator.backTo(RoutePaths.LOGIN_ROUTE_URL);
  }

  /**
   * Not while the account is being opened, which cannot be undone. Once it is open, the user may leave the last step
   * without the consent that it asks for.
   */
  private leaveRegistration(): unknown {
    if (this.loading.isShown()) {
      return undefined;
    }
    const isSignedIn = this.store.selectSnapshot(SessionState.userLoggedIn);
    return this.navigator.backTo(isSignedIn ? RoutePaths.HOME_ROUTE_URL : `/${RoutePaths.CONSENT_APP_ROUTE_URL}`);
  }

  /** There is none when somebody has come to such a page by its address. */
  private async closeTopModal(): Promise<void> {
    const isClosed = await this.modalController.dismiss(undefined, 'backToMenu').catch(() => false);
    if (!isClosed) {
      await this.toTabPageOrLogin();
    }
  }

  private log(...values: unknown[]): void {
    this.logger.log('RoutingHandlerService', ...values);
  }
}
