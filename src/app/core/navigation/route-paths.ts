/**
 * The places of the app. Every navigation names its target by one of these constants:
 * `import * as RoutePaths from '.../route-paths'`.
 */

// Login, registration and consents
export const LOGIN_ROUTE_URL = '/login';
/**
 * Begins with the text of `/login` but is a segment of its own, not a child of it. A check such as
 * `startsWith('/login')` is true for the login page, for this one and for the next.
 */
export const LOGIN_WEBPOSTFACH_ROUTE_URL = '/loginWebpostfach';
export const LOGIN_WEBPOSTFACH_TAN_REDEEM_ROUTE_URL = '/loginWebpostfachTanRedeem';
export const REGISTER_USER_ROUTE_URL = '/register-user';
/**
 * This path and the two after it have no leading slash. `Router.navigate` without `relativeTo`
 * resolves both forms from the root, but an address serialized by the router begins with a slash,
 * so a plain string comparison with `account-data` does not match it.
 */
export const ACCOUNT_DATA_ROUTE_URL = 'account-data';
export const CONSENT_APP_ROUTE_URL = 'consent-app';
export const CONSENT_NPS_ROUTE_URL = 'consent-nps';
export const REGISTER_DEVICE_ROUTE_URL = '/register-device';
/**
 * A true child in the address: the whole path of `REGISTER_DEVICE_ROUTE_URL` comes first, then one
 * more segment. Changing the parent's path means changing this one as well.
 */
export const ACCOUNT_USER_DATA2_ROUTE_URL = '/register-device/account-user-data2';
export const TAN_REDEEM_ROUTE_URL = '/tan-redeem';
export const TAN_EXPIRED_ROUTE_URL = '/tan-expired';
export const CONSENT_APP_UPDATE_ROUTE_URL = '/consent-app-update';
/**
 * A sibling of `/consent-app-update`, though it starts with the same text. Comparing whole
 * segments tells them apart, a prefix check does not.
 */
export const CONSENT_APP_UPDATE_WEBPOSTFACH_ROUTE_URL = '/consent-app-update-webpostfach';
export const ENTER_ACTIVATION_CODE_ROUTE_URL = '/enter-activation-code';
export const DIGITAL_DOCUMENT_CONSENT_ROUTE_URL = '/digital-document-consent';
export const CONSENT_EVK_ROUTE_URL = '/consent-evk';

// Password reset
export const CONFIRM_RESET_PASSWORD_REQUEST_ROUTE_URL = '/password-reset/confirm-reset-password-request';
/**
 * Two segments in one string. The router splits the first command of `navigate` at its slashes; as
 * a later command the same text would count as a single segment with its slash encoded.
 */
export const RESET_PASSWORD_NOT_POSSIBLE_ROUTE_URL = '/password-reset/reset-password-not-possible';
export const RESET_PASSWORD_NEW_DEVICE_ROUTE_URL = '/password-reset/reset-password-new-device';
export const UNLOCK_CODE_REDEEM_ROUTE_URL = '/password-reset/unlock-code-redeem';
export const SET_NEW_PASSWORD_ROUTE_URL = '/password-reset/set-new-password';

// Status pages
export const STARTUP_ERROR_ROUTE_URL = '/startup-error';
export const MAINTENANCE_ROUTE_URL = '/maintenance';
/**
 * Written in camel case, unlike most paths here. Angular compares segments case-sensitively, so
 * `/devicenotsecured` would not reach the same route.
 */
export const DEVICE_NOT_SECURED_ROUTE_URL = '/deviceNotSecured';

// Recording and postbox pages outside the tabs
export const RECORD_SUBMISSION_ROUTE_URL = '/record-submission';
export const SUBMISSION_ERROR_INFORMATION_ROUTE_URL = '/submission-error-information';
export const NEWS_ROUTE_URL = '/news';
export const PROCESSING_FORECAST_ROUTE_URL = '/processingForecast';

// Home and timeline tabs
export const HOME_ROUTE_URL = '/tabs/home';
/**
 * Both a target of its own and the beginning of the four overview paths below. To ask for the
 * tab's first page alone, compare the full path; a prefix check covers the overviews, too.
 */
export const TIMELINE_ROUTE_URL = '/tabs/timeline';
export const SUBMISSION_OVERVIEW_ROUTE_URL = '/tabs/timeline/submission-overview';
export const SUBMISSION_DOCUMENT_OVERVIEW_ROUTE_URL = '/tabs/timeline/submission-document-overview';
export const SERVICE_REQUEST_OVERVIEW_ROUTE_URL = '/tabs/timeline/service-request-overview';
/**
 * The path of the submission documents ends with the same words. `endsWith('document-overview')`
 * is true for both, `endsWith('/document-overview')` only for this one.
 */
export const DOCUMENT_OVERVIEW_ROUTE_URL = '/tabs/timeline/document-overview';

// Contract tab
export const CONTRACT_ROUTE_URL = '/tabs/contract';
/**
 * The paths of this group are spelled out in full, not built from `CONTRACT_ROUTE_URL`. Renaming
 * the tab's segment therefore takes a change in each of them, and the compiler reports none that
 * was forgotten.
 */
export const CONTRACT_PERSON_SELECTION_ROUTE_URL = '/tabs/contract/contract-person-selection';
export const CONTRACT_CONTRACT_SELECTION_ROUTE_URL = '/tabs/contract/contract-contract-selection';
export const MAIN_CONTRACT_ROUTE_URL = '/tabs/contract/main-contract';
export const TARIFF_DETAILS_ROUTE_URL = '/tabs/contract/tariff-details';
export const WRONG_AUTH_LEVEL_ROUTE_URL = '/tabs/contract/wrong-auth-level';
/**
 * Continues the previous path with a hyphen, not a slash, so it is a separate page beside it. A
 * prefix check for `wrong-auth-level` catches both.
 */
export const WRONG_AUTH_LEVEL_CERTIFICATE_ROUTE_URL = '/tabs/contract/wrong-auth-level-certificate';
export const CHANGE_PARTNER_DATA_DISPATCHER_ROUTE_URL = '/tabs/contract/change-partner-data-dispatcher';
export const CHANGE_PARTNER_SELECTION_ROUTE_URL = '/tabs/contract/change-partner-selection';
export const CHANGE_ADDRESS_ROUTE_URL = '/tabs/contract/change-address';
export const CHANGE_PARTNER_NAME_ROUTE_URL = '/tabs/contract/change-partner-name';
export const OVERVIEW_1X1_ROUTE_URL = '/tabs/contract/overview-1x1';
export const DETAIL_1X1_ROUTE_URL = '/tabs/contract/detail-1x1';
export const CERTIFICATE_DISPATCHER_ROUTE_URL = '/tabs/contract/certificate-dispatcher';
export const FIND_FORMS_ROUTE_URL = '/tabs/contract/find-forms';
export const REQUEST_CERTIFICATE_ROUTE_URL = '/tabs/contract/request-certificate';
export const EMPLOYER_ROUTE_URL = '/tabs/contract/employer';
export const TAX_OFFICE_ROUTE_URL = '/tabs/contract/tax-office';
export const UNIVERSITY_ROUTE_URL = '/tabs/contract/university';
export const ABROAD_ROUTE_URL = '/tabs/contract/abroad';
export const INSURANCE_POLICY_ROUTE_URL = '/tabs/contract/insurance-policy';
export const VALDORIA_CARD_ROUTE_URL = '/tabs/contract/valdoria-card';

// Health tab
export const HEALTH_ROUTE_URL = '/tabs/health';
/**
 * Ends in the same segment as `WRONG_AUTH_LEVEL_ROUTE_URL` of the contract tab. Only the tab's
 * segment before it tells the two apart, so the last segment alone does not identify the page.
 */
export const HEALTH_WRONG_AUTH_LEVEL_ROUTE_URL = '/tabs/health/wrong-auth-level';
export const HEALTH_IGNORE_LOGINSTATE_ROUTE_URL = '/tabs/health/ignore-loginstate';
/**
 * Repeats the tab's name in its last segment, while `HEALTH_PROGRAMS_ROUTE_URL` ends in plain
 * `programs`. A path cannot be derived from the name of its constant.
 */
export const HEALTH_PHONE_ROUTE_URL = '/tabs/health/health-phone';
export const KALVIDO_ROUTE_URL = '/tabs/health/kalvido';
export const BRIMSOLA_ROUTE_URL = '/tabs/health/brimsola';
export const TZOR_ROUTE_URL = '/tabs/health/tzor';
export const FEPO_ROUTE_URL = '/tabs/health/fepo';
export const DREVON_ROUTE_URL = '/tabs/health/drevon';
export const MELVARA_ROUTE_URL = '/tabs/health/melvara';
export const TERRAVINE_ROUTE_URL = '/tabs/health/terravine';
export const QARN_ROUTE_URL = '/tabs/health/qarn';
export const LORNAQ_ROUTE_URL = '/tabs/health/lornaq';
export const EGA_ONBOARDING_ROUTE_URL = '/tabs/health/ega-onboarding';
export const EGA_CONSENT_ROUTE_URL = '/tabs/health/ega-consent';
export const HEALTH_PROGRAMS_ROUTE_URL = '/tabs/health/programs';
export const HEALTH_CONSULTATION_ROUTE_URL = '/tabs/health/consultation';

// Support pages
export const SUPPORT_TOPIC_SELECTION_APP_ROUTE_URL = '/support/topic-selection-app';
export const SUPPORT_FAQ_ROUTE_URL = '/support/faq';
export const SUPPORT_CONTACT_FORM_ROUTE_URL = '/support/contact-form';
/**
 * Its text is also the beginning of `/support/contact-form` and `/support/contact2`, and its last
 * segment is that of `/menu-page/contact`. Only the full path is unambiguous.
 */
export const SUPPORT_CONTACT_ROUTE_URL = '/support/contact';
export const SUPPORT_CONTACT2_ROUTE_URL = '/support/contact2';
export const SUPPORT_HELP_ROUTE_URL = '/support/help';

// Menu topic pages
export const MENU_CONTACT_ROUTE_URL = '/menu-page/contact';
export const MENU_SETUP_ROUTE_URL = '/menu-page/setup';
export const MENU_CHANGE_USERNAME_ROUTE_URL = '/menu-page/change-username';
export const MENU_CHANGE_PASSWORD_ROUTE_URL = '/menu-page/change-password';
export const MENU_FEEDBACK_ROUTE_URL = '/menu-page/feedback';
export const MENU_LEGAL_ROUTE_URL = '/menu-page/legal';
export const MENU_MANAGE_DIGITAL_DOCUMENTS_CONSENT_ROUTE_URL = '/menu-page/manage-digital-documents-consent';
