/*
 * Sets the browser's title after a navigation. The router hands over its snapshot, from which the
 * path of the innermost named route is taken; the table turns that path into a text key, and the
 * key becomes a text without markup, followed by the app name. Where a link of this chain yields
 * nothing, the app name stands alone. Pages that are opened without a navigation join the chain at
 * its second half by passing their text key themselves. No state is kept between calls, so the
 * last call decides the title.
 */
import { Injectable, inject } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { ActivatedRouteSnapshot, RouterStateSnapshot, TitleStrategy } from '@angular/router';
import { plainText } from '../../core/texts/markup';
import { TextKey } from '../../core/texts/text-key';
import { TextProviderService } from '../../core/texts/text-provider.service';

/**
 * Ends each title and is also the whole title where no page name is found.
 */
const APP_NAME = 'Heltrava';

/** What each page is called in the browser's tabs and history, by the path of its route. */
const PAGE_TITLES: Readonly<Record<string, TextKey>> = {
  login: 'buttonLogin',
  loginWebpostfach: 'buttonLogin',
  loginWebpostfachTanRedeem: 'tanRedeem.titleEnterBestaetigungscode',
  'consent-app-update': 'consentApp.titleUpdateConsent',
  'consent-app-update-webpostfach': 'consentApp.titleUpdateConsent',
  'register-device': 'buttonLogin',
  'account-user-data': 'buttonLogin',
  'account-user-data2': 'buttonLogin',
  'tan-redeem': 'tanRedeem.titleEnterBestaetigungscode',
  'tan-expired': 'tanExpired.titleRequestBestaetigungscode',
  'enter-activation-code': 'enterActivationCode.title',
  'register-user': 'userData.processStep1',
  'user-data': 'userData.processStep1',
  'account-data': 'accountData.processStep2',
  'consent-app': 'consentApp.processStep3',
  'consent-nps': 'consentNPS.processStep4',
  welcome: 'welcome.pageTitle',
  'confirm-reset-password-request': 'confirmResetPasswordRequest.pageTitle',
  'reset-password-new-device': 'resetPasswordNewDevice.title',
  'unlock-code-redeem': 'unlockCodeRedeem.title',
  'set-new-password': 'setNewPassword.title',
  'reset-password-not-possible': 'resetPasswordNotPossible.pageTitle',
  'digital-document-consent': 'receiveDocuments.header',
  'consent-evk': 'consentEVK.title',
  'support/topic-selection-app': 'topicSelection.titleApp',
  'support/faq': 'faq.pagetitle',
  'support/contact': 'contactForm.pagetitle',
  'support/contact2': 'contactForm.pagetitle',
  'support/contact-form': 'contactForm.title',
  'support/help': 'helpTexts.pageHeader',

  home: 'tabbar.entryTitle',
  news: 'homePage.newsLabel',
  timeline: 'timeline.title',
  'timeline/timeline': 'timeline.title',
  'timeline/submission-overview': 'submissionOverview.yourSubmission',
  'timeline/service-request-overview': 'serviceRequestOverview.serviceRequestAlreadyRequestedTitle',
  'timeline/document-overview': 'documentOverview.title',
  'timeline/submission-document-overview': 'submissionOverview.title',
  contract: 'contract.mainContractPageTitle',
  'contract/contract-person-selection': 'contract.contractPersonSelectionPageTitle',
  'contract/contract-contract-selection': 'contract.contractContractSelectionPageTitle',
  'contract/main-contract': 'contract.mainContractPageTitle',
  'contract/tariff-details': 'contract.contractDetailsPageTitle',
  'contract/wrong-auth-level': 'contract.mainContractPageTitle',
  'contract/change-partner-data-dispatcher': 'partnerData.dispatcherPageTitle',
  'contract/change-partner-selection': 'partnerData.dispatcherPageTitle',
  'contract/change-address': 'changeAddress.pageTitle',
  'contract/change-partner-name': 'changePartnerName.pageTitle',
  'contract/certificate-dispatcher': 'certificateDispatcher.certificateDispatcherPageTitle',
  'contract/wrong-auth-level-certificate': 'requestCertificate.certificatePageTitle',
  'contract/request-certificate': 'requestCertificate.requestCertificatePageTitle',
  'contract/employer': 'employer.employerPageTitle',
  'contract/tax-office': 'taxOffice.taxOfficePageTitle',
  'contract/university': 'university.universityPageTitle',
  'contract/abroad': 'abroad.abroadPageTitle',
  'contract/insurance-policy': 'insurancePolicy.insurancePolicyPageTitle',
  'contract/valdoria-card': 'valdoriaCard.valdoriaCardPageTitle',
  'contract/find-forms': 'findForms.pageTitle',
  'contract/overview-1x1': 'overview1x1.pageTitle',
  'contract/detail-1x1': 'overview1x1.pageTitle',
  health: 'healthPage.title',
  'health/ignore-loginstate': 'healthPage.title',
  'health/programs': 'healthPrograms.title',
  'health/consultation': 'healthConsultation.title',
  'health/health-phone': 'healthPhone.title',
  'health/kalvido': 'kalvido.title',
  'health/brimsola': 'brimsola.title',
  'health/tzor': 'tzor.title',
  'health/fepo': 'fepo.title',
  'health/drevon': 'drevon.title',
  'health/melvara': 'melvara.title',
  'health/terravine': 'terravine.title',
  'health/qarn': 'qarn.title',
  'health/lornaq': 'lornaq.title',
  'health/ega-onboarding': 'egaOnboarding.title',
  'health/ega-consent': 'consentEga.pageTitle',
  'health/wrong-auth-level': 'healthPage.title',
  processingForecast: 'homePage.processingForecastTitle',
  'record-submission': 'recordSubmission.pageTitle',
  'submission-error-information': 'postboxInfo.errorsCount',

  'startup-error': 'errorTitle',
  maintenance: 'maintenancePage.pageTitleMaintenance',
  deviceNotSecured: 'deviceNotSecuredPage.title',
};

/**
 * Being provided in root lets others inject the class to call setTitle, but does not make the
 * router use it: for that it must also be provided as TitleStrategy, as the spec does. With
 * useClass this gives a second instance, which does no harm as long as the class holds no state of
 * its own.
 */
@Injectable({ providedIn: 'root' })
export class PageTitleStrategy extends TitleStrategy {
  private readonly title = inject(Title);
  private readonly texts = inject(TextProviderService);

  /**
   * The router calls this once a navigation has succeeded. A title set in a route's own
   * configuration has no effect, because buildTitle is not called here. The lookup takes the path
   * of a single route and not the full address: '/register-device/tan-redeem' is found under
   * 'tan-redeem'. Routes with the same path in different groups therefore share a title. A path
   * without an entry gives undefined in spite of the table's type, and setTitle accepts that.
   */
  override updateTitle({ root }: RouterStateSnapshot): void {
    this.setTitle(PAGE_TITLES[pathOf(root)]);
  }

  /** For pages above others, which have no address. */
  setTitle(key: TextKey | undefined): void {
    // Without a key no text is asked for; a missing key and an empty text both lead to the app
    // name alone.
    const name = key && this.texts.getText(key);
    // Markup is taken out because a document title shows tags as plain characters. With the key
    // 'timeline.title' and the text 'Postfach' the result is 'Postfach – Heltrava'.
    this.title.setTitle(name ? `${plainText(name)} – ${APP_NAME}` : APP_NAME);
  }
}

/** That of the innermost route that has one: a page may stand at the address of its group. */
function pathOf(route: ActivatedRouteSnapshot): string {
  // The deepest level is asked first, and only the first child is followed at each level. The
  // operator after the child's answer must be || and not ??, since an empty path has to fall
  // through to the parent: a child '' below 'register-device' gives 'register-device', whereas ??
  // would keep '' and lose the title. The root has no route configuration and ends the search with
  // ''.
  return (route.firstChild && pathOf(route.firstChild)) || (route.routeConfig?.path ?? '');
}
