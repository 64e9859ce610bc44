/** A card that starts a partner's app, opens a web page or dials a number. Empty fields do nothing. */
export interface CardRecord {
  text: string;
  /** Style name of the icon */
  icon: string;
  /** The app's entry in the section `appStore` */
  appName: string;
  /** End of the name under which the use of the card is counted */
  trekkingId: string;
  webLinkUrl: string;
  phoneNumber: string;
  /** The number as it is shown */
  phoneNumberFormatted: string;
}

export interface HelpStarterCard extends CardRecord {
  /** Help button cards of the section `helpTexts`, in their order on the page */
  helpButtons: string[];
}

/** What a starter card shows and opens. Only those that lead to the help page have buttons for it. */
export type StarterCardTexts = CardRecord & Partial<HelpStarterCard>;

export interface HelpButtonCard extends CardRecord {
  /** Support topic for the contact page */
  helpContext: string;
  /** Support topic for the FAQ page, where there is no `helpContext` */
  faqTopic: string;
  /** A route, or one of the menu's actions "FAQApp", "CustomerService" and "AppSupport" */
  navigateTo: string;
}

/** What a contact card shows and where its buttons lead. */
export interface ContactTexts {
  title: string;
  text: string;
  phoneLabel: string;
  phoneNumber: string;
  mailLabel: string;
  mailAddress: string;
  mailSubject: string;
  trekkingId: string;
}

export interface SlideRecord {
  /** A name that begins with "socialmedia-" offers the links of the section `socialmedia`. */
  slideId: string;
  headerText: string;
  text: string;
  bulletPoints?: string[];
  additionalText?: string;
  /** Name of the picture */
  imageDisplayType: string;
  linkText?: string;
  linkURL?: string;
}
