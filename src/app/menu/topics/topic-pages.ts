/*
 * Holds the table that leads from the name of a topic page to a function loading its class, its
 * title and the reactions to its closing. The keys of the table make up the type TopicPageName, so
 * a name without an entry does not compile. Consumers inject TOPIC_PAGES, which hands out this
 * same table unless another one is provided. Reading an entry loads no page; that takes a call of
 * its load function.
 */
import { InjectionToken, Type } from '@angular/core';
import { TextKey } from '../../core/texts/text-key';

/** What happens when a topic page has closed, by the role with which it closed. */
export interface Closing {
  backToMenu?: Reaction;
  closeMenu?: Reaction;
  otherwise?: Reaction;
}
type Reaction = 'unmark' | 'closeMenu' | 'closePageBelow';

/**
 * One object shared by the entries that name it, so a change here changes how all of them close.
 * Entries that differ bring their own object.
 */
const STANDARD: Closing = { backToMenu: 'unmark', closeMenu: 'closeMenu' };

export interface TopicPage {
  load: () => Promise<Type<unknown>>;
  /** What a screen reader calls the page. */
  title: TextKey;
  /** Its name in the analytics. */
  action?: string;
  closing: Closing;
  /** The page remembers where it was called, for its way back. */
  calledFrom?: 'contactPage' | 'faqPage';
}

/**
 * The pages that open above the side menu, by their names in the list of visited pages, which goes along with support
 * requests.
 */
export const topicPages = {
  SetupPage: {
    // The import stands inside the function so that the page's module is requested when load is
    // called, not when this table is read. Later calls get the module already loaded. A failed
    // import rejects the promise, which the caller has to handle.
    load: async () => (await import('../settings/setup.page')).SetupPage,
    title: 'menu.moreSettings',
    action: 'Setup',
    closing: STANDARD,
  },
  TopicSelectionAppPage: {
    load: async () => (await import('../support/faq/topic-selection-app.page')).TopicSelectionAppPage,
    title: 'menu.faqApp',
    action: 'SupportOverview',
    closing: STANDARD,
  },
  FaqPage: {
    // The empty closing of this entry names no reaction for any role.
    load: async () => (await import('../support/faq/faq.page')).FaqPage,
    title: 'faq.pagetitle',
    closing: {},
    calledFrom: 'faqPage',
  },
  FeedbackDispatcherPage: {
    load: async () => (await import('../feedback/feedback-dispatcher.page')).FeedbackDispatcherPage,
    title: 'menu.feedback',
    action: 'FeedbackDispatcher',
    closing: STANDARD,
  },
  FeedbackPage: {
    load: async () => (await import('../feedback/feedback.page')).FeedbackPage,
    title: 'feedback.pageTitle',
    action: 'Feedback',
    closing: STANDARD,
  },
  DeleteAccountInfoPage: {
    load: async () => (await import('../../account/deletion/delete-account-info.page')).DeleteAccountInfoPage,
    title: 'setup.deleteAccount',
    action: 'DeleteAccount',
    closing: STANDARD,
  },
  DeleteAccountConfirmPage: {
    // With the role closeMenu the page below is to close as well; for backToMenu no reaction is
    // named.
    load: async () => (await import('../../account/deletion/delete-account-confirm.page')).DeleteAccountConfirmPage,
    title: 'setup.deleteAccount',
    closing: { closeMenu: 'closePageBelow' },
  },
  DeleteAccountSuccessPage: {
    load: async () => (await import('../../account/deletion/delete-account-success.page')).DeleteAccountSuccessPage,
    title: 'setup.deleteAccount',
    closing: { backToMenu: 'closePageBelow', closeMenu: 'closeMenu' }, // the page below has asked for the deletion, which is done
  },
  UndeleteAccountPage: {
    // The key and the class name differ here. The key is what TopicPageName contains, so renaming
    // the class needs a change in this line only, while renaming the key reaches every user of the
    // name.
    load: async () => (await import('../../account/deletion/undelete-account-info.page')).UndeleteAccountInfoPage,
    title: 'setup.undeleteAccount',
    action: 'UndeleteAccount',
    closing: STANDARD,
  },
  LegalPage: {
    load: async () => (await import('../legal/legal.page')).LegalPage,
    title: 'menu.jur',
    action: 'LegalInformation',
    closing: STANDARD,
  },
  ChangeUsernamePage: {
    load: async () => (await import('../../account/credentials/change-username.page')).ChangeUsernamePage,
    title: 'setup.changeEMail',
    closing: STANDARD,
  },
  ChangePasswordPage: {
    load: async () => (await import('../../account/credentials/change-password.page')).ChangePasswordPage,
    title: 'setup.changePassword',
    closing: STANDARD,
  },
  ConsentDispatcherPage: {
    load: async () => (await import('../consents/consent-dispatcher.page')).ConsentDispatcherPage,
    title: 'consentDispatcher.pageHeader',
    closing: STANDARD,
  },
  ManageDigitalConsentPage: {
    load: async () => (await import('../consents/manage-digital-consent.page')).ManageDigitalConsentPage,
    title: 'setup.changeDigitalConsent',
    closing: STANDARD,
  },
  ManageDseConsentPage: {
    load: async () => (await import('../consents/manage-dse-consent.page')).ManageDseConsentPage,
    title: 'setup.changeDigitalConsent',
    closing: STANDARD,
  },
  ContactPage: {
    // Differs from STANDARD in closeMenu, which here asks to close the page below and not the menu
    // itself.
    load: async () => (await import('../support/contact/contact.page')).ContactPage,
    title: 'menu.insuranceHotline',
    action: 'ServiceHotline',
    closing: { backToMenu: 'unmark', closeMenu: 'closePageBelow' },
    calledFrom: 'contactPage',
  },
  ContactFormPage: {
    load: async () => (await import('../support/contact/contact-form.page')).ContactFormPage,
    title: 'contactForm.pagetitle',
    action: 'ContactForm',
    closing: { otherwise: 'unmark' },
    calledFrom: 'contactPage',
  },
  DistributionPartnerInfoPage: {
    load: async () => (await import('../../contracts/adviser/distribution-partner-info.page')).DistributionPartnerInfoPage,
    title: 'menu.distributionPartner',
    action: 'DistributionPartner',
    closing: STANDARD,
  },
} satisfies Record<string, TopicPage>;

/**
 * Works because `satisfies` checks the entries without widening the table to string keys. A new
 * entry extends this union, and a table provided for TOPIC_PAGES must then have it, too.
 */
export type TopicPageName = keyof typeof topicPages;

export const TOPIC_PAGES = new InjectionToken<Record<TopicPageName, TopicPage>>('TOPIC_PAGES', {
  providedIn: 'root',
  factory: () => topicPages,
});
