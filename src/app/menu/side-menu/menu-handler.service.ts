import { Injectable, computed, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppVersionCheckAdapterService } from '../../backend/app-support/app-version-check-adapter.service';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { ToasterService } from '../../core/messages/toaster.service';
import { SetSelectedSupportTopic } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TextKeyIn } from '../../core/texts/text-key';
import { TextProviderService } from '../../core/texts/text-provider.service';
import { UserState } from '../../core/user-state/user.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { markItemAsSelected } from '../../ui/side-menu/side-menu';
import { MenuPageTopicHandlerService } from '../topics/menu-page-topic-handler.service';
import { MenuAction, MenuEntry, MenuFacts, MenuGroup, menuGroups } from './menu-entries';

const PAGE = 'MenuPage';
export const LOGOUT_ID = 'logoutButtonId';

/** Which entries the side menu has for this person, and what they do. */
@Injectable({ providedIn: 'root' })
export class MenuHandlerService implements Record<MenuAction, (selector: string) => void> {
  static readonly COMPONENT_NAME = 'MenuHandlerService';

  private readonly store = inject(Store);
  private readonly topics = inject(MenuPageTopicHandlerService);
  private readonly contracts = inject(HealthContractHandlerService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly versionCheck = inject(AppVersionCheckAdapterService);
  private readonly toaster = inject(ToasterService);
  private readonly texts = inject(TextProviderService);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly featureToggles = inject(FeatureToggleService);

  private readonly isUserPKV = this.store.selectSignal(AppState.isUserPKV);
  private readonly isUserBKV = this.store.selectSignal(AppState.isUserBKV);
  private readonly authLevel2 = this.store.selectSignal(UserState.authLevel2);
  private readonly dateOfAccountDeletion = this.store.selectSignal(UserState.dateOfAccountDeletion);
  private readonly isDistributionChannelExclusive = this.store.selectSignal(UserState.isDistributionChannelExclusive);
  private readonly isBrowser = this.store.selectSignal(SessionState.isBrowser);

  // Toggles are read once: the menu stands from the start on, and no entry comes or goes while the app runs.
  private readonly isVBSubmissionAllowed = this.featureToggles.featureEnabled('vBSubmission');
  private readonly hasPartnerInfo = this.featureToggles.featureEnabled('distributionPartnerInfo');
  private readonly existingGroups = withEntries(
    ({ feature, opens }) => (!feature || this.featureToggles.featureEnabled(feature)) && opens.every(page => this.topics.hasPage(page)),
  );

  private readonly facts = computed<MenuFacts>(() => ({
    isUserPKV: this.isUserPKV(),
    isUserBKV: this.isUserBKV(),
    authLevel2: this.authLevel2(),
    isDeletionPlanned: !!this.dateOfAccountDeletion(),
    isDistributionChannelExclusive: this.isDistributionChannelExclusive(),
    isBrowser: this.isBrowser(),
    isVBSubmissionAllowed: this.isVBSubmissionAllowed,
  }));

  readonly groups = computed(() => withEntries(({ isShown }) => !isShown || isShown(this.facts()), this.existingGroups));
  readonly isPartnerShown = computed(() => this.hasPartnerInfo && this.isDistributionChannelExclusive());

  choose({ id, opens, action }: MenuEntry): void {
    if (action) {
      this[action](`#${id}`);
    } else {
      this.topics[opens[0]!](`#${id}`);
    }
  }

  actionImprint(selector: string): void {
    void this.topics.openImprint(selector);
  }

  actionVersion(selector: string): void {
    void this.topics.openVersionPopUp(selector);
  }

  /** A person may have given consents for a private insurance, for a company scheme, or for both. */
  actionChangeDigitalConsent(selector: string): void {
    const isPrivate = this.isUserPKV() && this.authLevel2() && !this.dateOfAccountDeletion();
    const contracts = this.store.selectSnapshot(UserState.allHealthContractsData);
    const isCompanyScheme = this.isUserBKV() || (this.authLevel2() && this.contracts.hasBKVContracts(contracts));
    if (isPrivate && isCompanyScheme) {
      this.topics.openManageDigitalConsentDispatcherPage(selector);
    } else if (isCompanyScheme) {
      this.topics.openManageDseConsentPage(selector);
    } else if (isPrivate) {
      this.topics.openManageDigitalConsentPage(selector);
    }
  }

  actionOpenServiceHotline(): void {
    this.store.dispatch(new SetSelectedSupportTopic({ id: 'contractDontAsk' }));
    this.topics.openContactPage('#itemInsuranceHotline');
  }

  /** Many who look for help with the app have a question about their contract. */
  actionOpenAppSupport(selector: string): void {
    const text = (name: TextKeyIn<'contactForm'>) => this.texts.getText(`contactForm.${name}`) ?? '';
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
    markItemAsSelected(`#${LOGOUT_ID}`);
    this.webtrekk.trackAction(`${PAGE}.Logout`);
    await this.routingHandler.logoutUser();
    await this.versionCheck.isAppVersionSupported();
    markItemAsSelected('');
  }
}

/** A group without entries falls away. */
function withEntries(isWanted: (entry: MenuEntry) => boolean, groups = menuGroups): MenuGroup[] {
  return groups.map(group => ({ ...group, entries: group.entries.filter(isWanted) })).filter(({ entries }) => entries.length > 0);
}
