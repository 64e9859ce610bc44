import * as RoutePaths from '../../core/navigation/route-paths';

/** Pages without a way back: their step cannot be taken again, or there is nothing behind them. */
export const PAGES_WITHOUT_WAY_BACK: readonly string[] = [
  RoutePaths.TAN_REDEEM_ROUTE_URL,
  RoutePaths.LOGIN_WEBPOSTFACH_TAN_REDEEM_ROUTE_URL,
  RoutePaths.TAN_EXPIRED_ROUTE_URL,
  RoutePaths.STARTUP_ERROR_ROUTE_URL,
  RoutePaths.MAINTENANCE_ROUTE_URL,
];

/** Pages that are shown above the side menu or above another page. */
export const MODAL_PAGES: readonly string[] = [
  RoutePaths.MENU_CHANGE_USERNAME_ROUTE_URL,
  RoutePaths.MENU_CHANGE_PASSWORD_ROUTE_URL,
  RoutePaths.MENU_MANAGE_DIGITAL_DOCUMENTS_CONSENT_ROUTE_URL,
  RoutePaths.SUPPORT_TOPIC_SELECTION_APP_ROUTE_URL,
  RoutePaths.MENU_SETUP_ROUTE_URL,
  RoutePaths.MENU_LEGAL_ROUTE_URL,
  RoutePaths.MENU_FEEDBACK_ROUTE_URL,
];

const childrenOf = (parent: string, ...pages: string[]) => Object.fromEntries(pages.map(page => [page, parent]));

// The routes of these steps are named without the slash with which every address begins.
const ACCOUNT_DATA = `/${RoutePaths.ACCOUNT_DATA_ROUTE_URL}`;
const CONSENT_APP = `/${RoutePaths.CONSENT_APP_ROUTE_URL}`;

/** Pages that always return to the same one. */
export const PARENT_PAGES: Readonly<Record<string, string | undefined>> = {
  ...childrenOf(
    RoutePaths.CONTRACT_ROUTE_URL,
    RoutePaths.CERTIFICATE_DISPATCHER_ROUTE_URL,
    RoutePaths.CONTRACT_PERSON_SELECTION_ROUTE_URL,
    RoutePaths.SUPPORT_CONTACT2_ROUTE_URL,
    RoutePaths.WRONG_AUTH_LEVEL_CERTIFICATE_ROUTE_URL,
    RoutePaths.WRONG_AUTH_LEVEL_ROUTE_URL,
    RoutePaths.CHANGE_PARTNER_DATA_DISPATCHER_ROUTE_URL,
  ),
  ...childrenOf(RoutePaths.CERTIFICATE_DISPATCHER_ROUTE_URL, RoutePaths.FIND_FORMS_ROUTE_URL),
  ...childrenOf(
    RoutePaths.REQUEST_CERTIFICATE_ROUTE_URL,
    RoutePaths.EMPLOYER_ROUTE_URL,
    RoutePaths.TAX_OFFICE_ROUTE_URL,
    RoutePaths.UNIVERSITY_ROUTE_URL,
    RoutePaths.ABROAD_ROUTE_URL,
    RoutePaths.INSURANCE_POLICY_ROUTE_URL,
    RoutePaths.VALDORIA_CARD_ROUTE_URL,
  ),
  ...childrenOf(RoutePaths.OVERVIEW_1X1_ROUTE_URL, RoutePaths.DETAIL_1X1_ROUTE_URL),
  ...childrenOf(RoutePaths.MAIN_CONTRACT_ROUTE_URL, RoutePaths.TARIFF_DETAILS_ROUTE_URL),
  // Where the timeline is to open in another view than it was left in, these pages have told it so before.
  ...childrenOf(
    RoutePaths.TIMELINE_ROUTE_URL,
    RoutePaths.SERVICE_REQUEST_OVERVIEW_ROUTE_URL,
    RoutePaths.SUBMISSION_DOCUMENT_OVERVIEW_ROUTE_URL,
  ),
  ...childrenOf(RoutePaths.SUBMISSION_OVERVIEW_ROUTE_URL, RoutePaths.SUBMISSION_ERROR_INFORMATION_ROUTE_URL),
  ...childrenOf(RoutePaths.LOGIN_ROUTE_URL, RoutePaths.CONFIRM_RESET_PASSWORD_REQUEST_ROUTE_URL),
  // Whoever does not know the password on this page finds the link for a forgotten one on the first page.
  ...childrenOf(RoutePaths.REGISTER_DEVICE_ROUTE_URL, RoutePaths.ACCOUNT_USER_DATA2_ROUTE_URL),
  ...childrenOf(RoutePaths.REGISTER_USER_ROUTE_URL, ACCOUNT_DATA),
  ...childrenOf(ACCOUNT_DATA, CONSENT_APP),
  ...childrenOf(RoutePaths.HOME_ROUTE_URL, RoutePaths.NEWS_ROUTE_URL),
  ...childrenOf(RoutePaths.HEALTH_CONSULTATION_ROUTE_URL, RoutePaths.KALVIDO_ROUTE_URL),
  ...childrenOf(
    RoutePaths.HEALTH_ROUTE_URL,
    RoutePaths.BRIMSOLA_ROUTE_URL,
    RoutePaths.TZOR_ROUTE_URL,
    RoutePaths.FEPO_ROUTE_URL,
    RoutePaths.DREVON_ROUTE_URL,
    RoutePaths.MELVARA_ROUTE_URL,
    RoutePaths.QARN_ROUTE_URL,
    RoutePaths.LORNAQ_ROUTE_URL,
    RoutePaths.EGA_ONBOARDING_ROUTE_URL,
    RoutePaths.HEALTH_PROGRAMS_ROUTE_URL,
    RoutePaths.HEALTH_CONSULTATION_ROUTE_URL,
    RoutePaths.TERRAVINE_ROUTE_URL,
  ),
  ...childrenOf(RoutePaths.EGA_ONBOARDING_ROUTE_URL, RoutePaths.EGA_CONSENT_ROUTE_URL, RoutePaths.HEALTH_WRONG_AUTH_LEVEL_ROUTE_URL),
};
