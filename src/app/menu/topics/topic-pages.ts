import { InjectionToken, Type } from '@angular/core';
import { TextKey } from '../../core/texts/text-key';

/** What happens when a topic page has closed, by the role with which it closed. */
export interface Closing {
  backToMenu?: Reaction;
  closeMenu?: Reaction;
  otherwise?: Reaction;
}
type Reaction = 'unmark' | 'closeMenu' | 'closePageBelow';

const STANDARD: Closing = { backToMenu: 'unmark', closeMenu: 'closeMenu' };
const NOTHING: Closing = {};

export interface TopicPage {
  /** Loads the page. A page that is still to come has none, and the menu does not show its entry. */
  load?: () => Promise<Type<unknown>>;
  /** Its name in the list of visited pages, which goes along with support requests. */
  logText: string;
  /** What a screen reader calls the page. */
  title: TextKey;
  /** Its name in the analytics. */
  action?: string;
  closing: Closing;
  /** The page remembers where it was called, for its way back. */
  calledFrom?: 'contactPage' | 'faqPage';
  /** Takes the arguments of the operation. Without it there is one, the selector of the menu entry. */
  accept?: (...args: any[]) => Opening;
}

export interface Opening {
  /** The menu entry to mark. */
  selector?: string;
  inputs?: Record<string, unknown>;
  closing?: Closing;
}

const inMenu = (selector?: string): Opening => ({ selector, inputs: { calledFromMenu: true } });

const withPresetValue = (selector?: string, presetValue?: number): Opening => ({
  selector,
  inputs: { calledFromMenu: selector !== undefined, presetValue },
});

/**
 * The pages that open above the side menu, by the operation of `MenuPageTopicHandlerService` that opens them. Who
 * builds one of them adds its `load`, nothing else:
 * `load: async () => (await import('../settings/setup.page')).SetupPage`
 */
export const topicPages = {
  openSetupPage: { logText: 'SetupPage', title: 'menu.moreSettings', action: 'Setup', closing: STANDARD },
  openTopicSelectionAppPage: { logText: 'TopicSelectionAppPage', title: 'menu.faqApp', action: 'SupportOverview', closing: STANDARD },
  openFAQPage: { logText: 'FaqPage', title: 'faq.pagetitle', closing: NOTHING, calledFrom: 'faqPage' },
  openFeedbackDispatcherPage: {
    logText: 'FeedbackDispatcherPage',
    title: 'menu.feedback',
    action: 'FeedbackDispatcher',
    closing: STANDARD,
    accept: withPresetValue,
  },
  openFeedbackPage: {
    logText: 'FeedbackPage',
    title: 'feedback.pageTitle',
    action: 'Feedback',
    closing: STANDARD,
    accept: withPresetValue,
  },
  openDeleteAccountInfoPage: {
    logText: 'DeleteAccountInfoPage',
    title: 'setup.deleteAccount',
    action: 'DeleteAccount',
    closing: STANDARD,
  },
  openUndeleteAccountPage: {
    logText: 'UndeleteAccountPage',
    title: 'setup.undeleteAccount',
    action: 'UndeleteAccount',
    closing: STANDARD,
    // Also opened from other pages, whose menu is none of its business.
    accept: (selector?: string): Opening => ({ selector, closing: selector === undefined ? NOTHING : STANDARD }),
  },
  openLegalPage: { logText: 'LegalPage', title: 'menu.jur', action: 'LegalInformation', closing: STANDARD },
  openChangeUsernamePage: { logText: 'ChangeUsernamePage', title: 'setup.changeEMail', closing: STANDARD },
  openChangePasswordPage: { logText: 'ChangePasswordPage', title: 'setup.changePassword', closing: STANDARD },
  openManageDigitalConsentDispatcherPage: {
    logText: 'ConsentDispatcherPage',
    title: 'consentDispatcher.pageHeader',
    closing: STANDARD,
  },
  openManageDigitalConsentPage: { logText: 'ManageDigitalConsentPage', title: 'setup.changeDigitalConsent', closing: STANDARD },
  openManageDseConsentPage: { logText: 'ManageDseConsentPage', title: 'setup.changeDigitalConsent', closing: STANDARD },
  openContactPage: {
    logText: 'ContactPage',
    title: 'menu.insuranceHotline',
    action: 'ServiceHotline',
    closing: { backToMenu: 'unmark', closeMenu: 'closePageBelow' },
    calledFrom: 'contactPage',
    accept: inMenu,
  },
  openContactFormPage: {
    logText: 'ContactFormPage',
    title: 'contactForm.pagetitle',
    action: 'ContactForm',
    closing: { otherwise: 'unmark' },
    calledFrom: 'contactPage',
    accept: inMenu,
  },
  openDistributionPartnerPage: {
    logText: 'DistributionPartnerInfoPage',
    title: 'menu.distributionPartner',
    action: 'DistributionPartner',
    closing: STANDARD,
  },
  openDeleteAccountSuccessPage: {
    logText: 'DeleteAccountSuccessPage',
    title: 'setup.deleteAccount',
    closing: { closeMenu: 'closeMenu' },
    accept: (previousPostboxActivationState?: boolean): Opening => ({ inputs: { previousPostboxActivationState } }),
  },
  openDeleteAccountConfirmPage: {
    logText: 'DeleteAccountConfirmPage',
    title: 'setup.deleteAccount',
    closing: { closeMenu: 'closeMenu' },
    accept: (): Opening => ({}),
  },
} satisfies Record<string, TopicPage>;

type TopicPages = typeof topicPages;
export type TopicPageOperation = keyof TopicPages;

/** `openSetupPage('#itemSetup')` and its like: none waits until its page is shown. */
export type TopicPageOperations = {
  readonly [Name in TopicPageOperation]: TopicPages[Name] extends { accept: (...args: infer Args) => Opening }
    ? (...args: Args) => void
    : (selector?: string) => void;
};

export const TOPIC_PAGES = new InjectionToken<Record<TopicPageOperation, TopicPage>>('TOPIC_PAGES', {
  providedIn: 'root',
  factory: () => topicPages,
});
