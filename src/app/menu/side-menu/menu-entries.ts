/*
 * Describes the menu as data: groups of entries, each with its text, its conditions and what a tap
 * leads to. Conditions are functions of `MenuFacts` alone, so they need neither store nor
 * services. An entry names the pages it may open, and an action where a tap has to do more than
 * open one page.
 */
import { FeatureName } from '../../core/config/feature-toggles';
import { TextKey } from '../../core/texts/text-key';
import { TopicPageOperation } from '../topics/topic-pages';

/** What decides which entries a person sees. */
export interface MenuFacts {
  isUserPKV: boolean;
  isUserBKV: boolean;
  authLevel2: boolean;
  isDeletionPlanned: boolean;
  isDistributionChannelExclusive: boolean;
  isBrowser: boolean;
  isVBSubmissionAllowed: boolean;
}

/** The operations that are more than opening one page. */
export type MenuAction =
  'actionChangeDigitalConsent' | 'actionOpenServiceHotline' | 'actionOpenAppSupport' | 'actionImprint' | 'actionVersion';

/**
 * An entry that lists several pages, or none, needs an `action`, since there is then no single
 * page for a tap to open.
 */
export interface MenuEntry {
  /** Element id, by which the entry is marked. */
  id: string;
  /**
   * A key into the text table, not the text itself.
   */
  text: TextKey;
  feature?: FeatureName;
  /**
   * Left out when the entry does not depend on the person.
   */
  isShown?: (facts: MenuFacts) => boolean;
  /** The pages to which the entry may lead; it is shown once all of them exist. */
  opens: Exclude<TopicPageOperation, 'openDeleteAccountSuccessPage' | 'openDeleteAccountConfirmPage'>[];
  /** Without it, a tap opens the page named above. */
  action?: MenuAction;
}

export interface MenuGroup {
  id: string;
  text: TextKey;
  entries: MenuEntry[];
}

export const menuGroups: MenuGroup[] = [
  {
    id: 'settingsGroupId',
    text: 'menu.accountSettings',
    entries: [
      { id: 'itemChangeEMail', text: 'setup.changeEMail', opens: ['openChangeUsernamePage'] },
      { id: 'itemChangePassword', text: 'setup.changePassword', opens: ['openChangePasswordPage'] },
      {
        id: 'itemChangeDigitalConsent',
        text: 'setup.changeDigitalConsent',
        // A BKV user sees this at any level, a PKV user only with `authLevel2`. A planned deletion
        // hides it from both, which is why the "or" stands in brackets.
        isShown: user => (user.isUserBKV || (user.isUserPKV && user.authLevel2)) && !user.isDeletionPlanned,
        opens: ['openManageDigitalConsentDispatcherPage', 'openManageDseConsentPage', 'openManageDigitalConsentPage'],
        action: 'actionChangeDigitalConsent',
      },
      {
        id: 'itemSetup',
        text: 'menu.moreSettings',
        // Hidden only in a browser where VB submission is not allowed; outside the browser it is
        // shown whatever that second fact says.
        isShown: ({ isBrowser, isVBSubmissionAllowed }) => !isBrowser || isVBSubmissionAllowed,
        opens: ['openSetupPage'],
      },
      {
        id: 'itemAccountHandling',
        text: 'setup.deleteAccount',
        // Shares its id with the next entry. The two conditions are exact opposites, so one of
        // them holds at a time and the id stays unique on screen. Change them only together. The
        // two `itemFaqApp` entries below work the same way with `isBrowser`.
        isShown: ({ isDeletionPlanned }) => !isDeletionPlanned,
        opens: ['openDeleteAccountInfoPage'],
      },
      {
        id: 'itemAccountHandling',
        text: 'setup.undeleteAccount',
        // With a deletion planned, this takes the place of the entry for deleting the account.
        isShown: ({ isDeletionPlanned }) => isDeletionPlanned,
        opens: ['openUndeleteAccountPage'],
      },
    ],
  },
  {
    id: 'supportGroupId',
    text: 'menu.support',
    entries: [
      { id: 'itemFaqApp', text: 'menu.faqApp', isShown: ({ isBrowser }) => !isBrowser, opens: ['openTopicSelectionAppPage'] },
      { id: 'itemFaqApp', text: 'menu.faqWebpostfach', isShown: ({ isBrowser }) => isBrowser, opens: ['openTopicSelectionAppPage'] },
      { id: 'itemInsuranceHotline', text: 'menu.insuranceHotline', opens: ['openContactPage'], action: 'actionOpenServiceHotline' },
      { id: 'itemAppSupport', text: 'menu.appSupport', opens: ['openContactPage', 'openContactFormPage'], action: 'actionOpenAppSupport' },
      {
        id: 'itemDistributionPartner',
        text: 'menu.distributionPartner',
        feature: 'distributionPartnerInfo',
        // Comes on top of the feature named above: the toggle concerns the app, this fact the
        // person.
        isShown: ({ isDistributionChannelExclusive }) => isDistributionChannelExclusive,
        opens: ['openDistributionPartnerPage'],
      },
      { id: 'itemFeedback', text: 'menu.feedback', feature: 'feedback', opens: ['openFeedbackDispatcherPage'] },
    ],
  },
  {
    id: 'otherGroupId',
    text: 'menu.other',
    entries: [
      { id: 'itemLegal', text: 'menu.jur', opens: ['openLegalPage'] },
      { id: 'itemImprint', text: 'menu.imprint', opens: [], action: 'actionImprint' },
      { id: 'itemVersion', text: 'menu.version', opens: [], action: 'actionVersion' },
    ],
  },
];
