/*
 * Decides which rows the side menu offers and carries out what a row starts. A fixed table holds
 * the candidate entries in groups; a computed signal filters it by role, login level, platform,
 * account deletion and toggles, so the visible menu follows the store. Opening an entry either
 * goes straight to the topic handler or first passes through a private method here, which picks
 * the page, asks a question or sets the support topic. Logging out stands outside the table,
 * because it runs several steps in order and marks its row meanwhile.
 */
import { Injectable, computed, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { LoginHandlerService } from '../../backend/account/login-handler.service';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { Logger } from '../../core/logging/logger';
import { ToasterService } from '../../core/messages/toaster.service';
import { SetSelectedSupportTopic } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TextKey, TextKeyIn } from '../../core/texts/text-key';
import { TextProviderService } from '../../core/texts/text-provider.service';
import { UserState } from '../../core/user-state/user.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { markItemAsSelected } from '../../ui/side-menu/side-menu';
import { MenuPageTopicHandlerService } from '../topics/menu-page-topic-handler.service';

/**
 * Prefix of the tracked action, giving "MenuPage.Logout", and the page name handed over with the
 * support question.
 */
const PAGE = 'MenuPage';
/**
 * Exported so that the page can give its button the same id that logoutUser marks.
 */
export const LOGOUT_ID = 'logoutButtonId';

interface MenuEntry {
  /** Element id, by which the entry is marked. */
  id: string;
  /**
   * A key for the text lookup, not the wording itself.
   */
  text: TextKey;
  /**
   * Without it the entry is shown to everyone. It is called inside the computed groups, so signals
   * read here become its dependencies. A signal can be called too and may therefore stand here
   * directly, as isBrowser does.
   */
  isShown?: () => boolean;
  /**
   * Gets the entry's id with a leading "#", such as "#itemChangePassword". A function given by
   * reference is not called on the topic handler, so one that relies on "this" needs an arrow
   * function around it.
   */
  open: (selector: string) => void;
}

interface MenuGroup {
  id: string;
  text: TextKey;
  entries: MenuEntry[];
}

/** Which entries the side menu has for this person, and what they do. */
@Injectable({ providedIn: 'root' })
export class MenuHandlerService {
  static readonly COMPONENT_NAME = 'MenuHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly topics = inject(MenuPageTopicHandlerService);
  private readonly contracts = inject(HealthContractHandlerService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly loginHandler = inject(LoginHandlerService);
  private readonly toaster = inject(ToasterService);
  private readonly texts = inject(TextProviderService);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly featureToggles = inject(FeatureToggleService);

  /**
   * Signals rather than snapshots: the table is built only once, and groups has to follow when the
   * person signs in or the deletion date changes later.
   */
  private readonly isUserPKV = this.store.selectSignal(AppState.isUserPKV);
  private readonly isUserBKV = this.store.selectSignal(AppState.isUserBKV);
  private readonly authLevel2 = this.store.selectSignal(UserState.authLevel2);
  private readonly dateOfAccountDeletion = this.store.selectSignal(UserState.dateOfAccountDeletion);
  private readonly isDistributionChannelExclusive = this.store.selectSignal(UserState.isDistributionChannelExclusive);
  private readonly isBrowser = this.store.selectSignal(SessionState.isBrowser);

  // Toggles are read once: no entry comes or goes while the app runs.
  private readonly isVBSubmissionAllowed = this.featureToggles.featureEnabled('vBSubmission');
  private readonly hasPartnerInfo = this.featureToggles.featureEnabled('distributionPartnerInfo');
  private readonly hasFeedback = this.featureToggles.featureEnabled('feedback');

  /**
   * With the toggle off this stays false whatever the sales channel is.
   */
  readonly isPartnerShown = computed(() => this.hasPartnerInfo && this.isDistributionChannelExclusive());

  /**
   * Candidates in display order. The initializer reads topics, isBrowser and isPartnerShown
   * straight away, so those fields have to be declared above it. Two ids occur twice,
   * itemAccountHandling and itemFaqApp; their conditions are exact opposites, so that an id is in
   * the menu only once.
   */
  private readonly allGroups: MenuGroup[] = [
    {
      id: 'settingsGroupId',
      text: 'menu.accountSettings',
      entries: [
        { id: 'itemChangeEMail', text: 'setup.changeEMail', open: this.topics.openChangeUsernamePage },
        { id: 'itemChangePassword', text: 'setup.changePassword', open: this.topics.openChangePasswordPage },
        {
          id: 'itemChangeDigitalConsent',
          text: 'setup.changeDigitalConsent',
          // Role BKV is enough at any level, while role PKV needs level 2 as well: PKV at level 1
          // does not see the entry, BKV at level 1 does. A deletion date hides it from both.
          isShown: () => (this.isUserBKV() || (this.isUserPKV() && this.authLevel2())) && !this.dateOfAccountDeletion(),
          open: selector => this.actionChangeDigitalConsent(selector),
        },
        {
          id: 'itemSetup',
          text: 'menu.moreSettings',
          // Outside the browser it is there regardless of the toggle; in the browser the toggle
          // decides.
          isShown: () => !this.isBrowser() || this.isVBSubmissionAllowed,
          open: this.topics.openSetupPage,
        },
        {
          id: 'itemAccountHandling',
          text: 'setup.deleteAccount',
          // No date offers the deletion; a date such as 31.12.2026 offers to take it back through
          // the next entry.
          isShown: () => !this.dateOfAccountDeletion(),
          open: this.topics.openDeleteAccountInfoPage,
        },
        {
          id: 'itemAccountHandling',
          text: 'setup.undeleteAccount',
          isShown: () => !!this.dateOfAccountDeletion(),
          open: this.topics.openUndeleteAccountPage,
        },
      ],
    },
    {
      id: 'supportGroupId',
      text: 'menu.support',
      entries: [
        {
          id: 'itemFaqApp',
          text: 'menu.faqApp',
          isShown: () => !this.isBrowser(),
          open: this.topics.openTopicSelectionAppPage,
        },
        {
          id: 'itemFaqApp',
          text: 'menu.faqWebpostfach',
          isShown: this.isBrowser,
          open: this.topics.openTopicSelectionAppPage,
        },
        { id: 'itemInsuranceHotline', text: 'menu.insuranceHotline', open: () => this.actionOpenServiceHotline() },
        {
          id: 'itemAppSupport',
          text: 'menu.appSupport',
          // Asks first; the selector is used only if the answer is the app.
          open: selector => this.actionOpenAppSupport(selector),
        },
        {
          id: 'itemDistributionPartner',
          text: 'menu.distributionPartner',
          isShown: this.isPartnerShown,
          open: this.topics.openDistributionPartnerPage,
        },
        {
          id: 'itemFeedback',
          text: 'menu.feedback',
          isShown: () => this.hasFeedback,
          open: this.topics.openFeedbackDispatcherPage,
        },
      ],
    },
    {
      id: 'otherGroupId',
      text: 'menu.other',
      entries: [
        { id: 'itemLegal', text: 'menu.jur', open: this.topics.openLegalPage },
        { id: 'itemImprint', text: 'menu.imprint', open: selector => this.topics.openImprint(selector) },
        { id: 'itemVersion', text: 'menu.version', open: selector => this.topics.openVersionPopUp(selector) },
      ],
    },
  ];

  /** A group without entries falls away. */
  readonly groups = computed(() =>
    this.allGroups
      .map(group => ({ ...group, entries: group.entries.filter(({ isShown }) => !isShown || isShown()) }))
      .filter(({ entries }) => entries.length > 0),
  );

  /** A person may have given consents for a private insurance, for a company scheme, or for both. */
  private actionChangeDigitalConsent(selector: string): void {
    // Tested again although the entry is visible, since it may be there for the company scheme
    // alone.
    const isPrivate = this.isUserPKV() && this.authLevel2() && !this.dateOfAccountDeletion();
    // A snapshot is enough, because the contracts matter only at the moment of the tap.
    const contracts = this.store.selectSnapshot(UserState.allHealthContractsData);
    // Someone without the BKV role counts too, once at level 2 and with such a contract. PKV at
    // level 2 with one therefore has both kinds and gets the dispatcher.
    const isCompanyScheme = this.isUserBKV() || (this.authLevel2() && this.contracts.hasBKVContracts(contracts));
    // Has to come first, as either of the later branches would also match a person with both. The
    // entry's own condition ensures that at least one of the two holds.
    if (isPrivate && isCompanyScheme) {
      this.topics.openManageDigitalConsentDispatcherPage(selector);
    } else if (isCompanyScheme) {
      this.topics.openManageDseConsentPage(selector);
    } else if (isPrivate) {
      this.topics.openManageDigitalConsentPage(selector);
    }
  }

  private actionOpenServiceHotline(): void {
    // Dispatched before the page opens, so that the topic is already chosen by then.
    this.store.dispatch(new SetSelectedSupportTopic({ id: 'contractDontAsk' }));
    // The selector is fixed because the support question leads here too, and then it is still the
    // hotline entry that belongs to the page.
    this.topics.openContactPage('#itemInsuranceHotline');
  }

  /** Many who look for help with the app have a question about their contract. */
  private actionOpenAppSupport(selector: string): void {
    const text = (name: TextKeyIn<'contactForm'>) => this.texts.getText(`contactForm.${name}`) ?? '';
    // "Yes" stands for the contract and "no" for the app, as the two labels at the end say.
    // Leaving the question unanswered runs neither callback, so no topic is set and no page opens.
    this.toaster.presentToastWithYesNoButtons(
      text('contractQuestionHeader'),
      text('contractQuestionText'),
      PAGE,
      () => this.actionOpenServiceHotline(),
      () => {
        this.store.dispatch(new SetSelectedSupportTopic({ id: 'appSupport' }));
        this.topics.openContactFormPage(selector);
      },
      text('contract'),
      text('app'),
    );
  }

  /** While the person is asked, the app learns whether the next login will need a newer version. */
  async logoutUser(): Promise<void> {
    // Comes first, so that the row is marked while the steps below are still running.
    markItemAsSelected(`#${LOGOUT_ID}`);
    this.webtrekk.trackAction(`${PAGE}.Logout`);
    await this.routingHandler.logoutUser();
    try {
      await this.loginHandler.checkVersionAndMaintenanceBeforeLogin();
    } catch (error) {
      // The login checks again. Only at the start does a backend out of reach close the app.
      this.logger.log(MenuHandlerService.COMPONENT_NAME, 'The version check failed', error);
    }
    // Reached after a failed check as well, since the catch only logs; otherwise the logout row
    // would stay marked.
    markItemAsSelected('');
  }
}
