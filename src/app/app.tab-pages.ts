/*
 * Lists the pages of the tabs, each as a function that fetches the code of its page and returns
 * the component class. Reading the table loads no page; an import runs only when its function is
 * called, and a repeated call gets the module that is already loaded. The table has the type
 * TabPages, which comes from the same module as the token whose value the app routes pass on to
 * tabRoutes. Keys are a bare name such as 'contract', or such a name with a page after the slash,
 * such as 'contract/employer'.
 */
import { TabPages } from './shell/tabs/tab-pages';

/**
 * A constant because two keys share it: 'timeline' and 'timeline/timeline' lead to the same
 * component class, and a change here reaches both.
 */
const timeline = async () => (await import('./timeline/page/timeline.page')).TimelinePage;
/**
 * Shared by 'health' and 'health/ignore-loginstate'. The table gives both the same page, so a
 * difference in behaviour between the two addresses cannot come from here.
 */
const health = async () => (await import('./health/hub/health.page')).HealthPage;

/** Each feature adds its pages here. */
export const tabPages: TabPages = {
  // For a new entry, keep the import path a literal string: the bundler has to read it to split
  // the page into a chunk of its own. The class is picked by its export name after the await, so
  // 'contract/employer' loads employer.page and returns EmployerPage. A renamed class must be
  // changed here as well.
  home: async () => (await import('./home/home.page')).HomePage,
  timeline,
  'timeline/timeline': timeline,
  'timeline/submission-overview': async () => (await import('./postbox/submission/submission-overview.page')).SubmissionOverviewPage,
  'timeline/service-request-overview': async () =>
    (await import('./postbox/service-request/service-request-overview.page')).ServiceRequestOverviewPage,
  'timeline/document-overview': async () => (await import('./postbox/letter/document-overview.page')).DocumentOverviewPage,
  'timeline/submission-document-overview': async () =>
    (await import('./postbox/letter/submission-document-overview.page')).SubmissionDocumentOverviewPage,
  // The key is independent of the folder: the contract entries below also draw on the certificates
  // and knowledge folders, as 'contract/detail-1x1' does. The part before the slash must stay,
  // because it tells apart pages with the same ending: 'contract/wrong-auth-level' and
  // 'health/wrong-auth-level' load different classes.
  contract: async () => (await import('./contracts/start/contract-dispatcher.page')).ContractDispatcherPage,
  'contract/contract-person-selection': async () =>
    (await import('./contracts/persons/contract-person-selection.page')).ContractPersonSelectionPage,
  'contract/contract-contract-selection': async () =>
    (await import('./contracts/persons/contract-contract-selection.page')).ContractContractSelectionPage,
  'contract/main-contract': async () => (await import('./contracts/overview/main-contract.page')).MainContractPage,
  'contract/tariff-details': async () => (await import('./contracts/tariff-details/tariff-details.page')).TariffDetailsPage,
  'contract/change-partner-data-dispatcher': async () =>
    (await import('./contracts/persons/change-partner-data-dispatcher.page')).ChangePartnerDataDispatcherPage,
  'contract/change-partner-selection': async () =>
    (await import('./contracts/persons/change-partner-selection.page')).ChangePartnerSelectionPage,
  'contract/change-address': async () => (await import('./contracts/changes/address/change-address.page')).ChangeAddressPage,
  'contract/change-partner-name': async () => (await import('./contracts/changes/name/change-partner-name.page')).ChangePartnerNamePage,
  'contract/certificate-dispatcher': async () =>
    (await import('./certificates/menu/certificate-dispatcher.page')).CertificateDispatcherPage,
  'contract/request-certificate': async () => (await import('./certificates/menu/request-certificate.page')).RequestCertificatePage,
  'contract/employer': async () => (await import('./certificates/kinds/employer.page')).EmployerPage,
  'contract/tax-office': async () => (await import('./certificates/kinds/tax-office.page')).TaxOfficePage,
  'contract/university': async () => (await import('./certificates/kinds/university.page')).UniversityPage,
  'contract/abroad': async () => (await import('./certificates/kinds/abroad.page')).AbroadPage,
  'contract/insurance-policy': async () => (await import('./certificates/kinds/insurance-policy.page')).InsurancePolicyPage,
  'contract/valdoria-card': async () => (await import('./certificates/kinds/valdoria-card.page')).ValdoriaCardPage,
  'contract/find-forms': async () => (await import('./certificates/menu/find-forms.page')).FindFormsPage,
  'contract/wrong-auth-level': async () => (await import('./contracts/start/wrong-auth-level.page')).WrongAuthLevelPage,
  'contract/wrong-auth-level-certificate': async () =>
    (await import('./contracts/start/wrong-auth-level-certificate.page')).WrongAuthLevelCertificatePage,
  'contract/overview-1x1': async () => (await import('./knowledge/overview-1x1.page')).Overview1x1Page,
  'contract/detail-1x1': async () => (await import('./knowledge/detail-1x1.page')).Detail1x1Page,
  health,
  'health/ignore-loginstate': health,
  'health/programs': async () => (await import('./health/hub/health-programs.page')).HealthProgramsPage,
  'health/consultation': async () => (await import('./health/hub/health-consultation.page')).HealthConsultationPage,
  'health/health-phone': async () => (await import('./health/partners/health-phone.page')).HealthPhonePage,
  'health/kalvido': async () => (await import('./health/partners/kalvido.page')).KalvidoPage,
  'health/brimsola': async () => (await import('./health/partners/brimsola.page')).BrimsolaPage,
  'health/tzor': async () => (await import('./health/partners/tzor.page')).TzorPage,
  'health/fepo': async () => (await import('./health/partners/fepo.page')).FepoPage,
  'health/drevon': async () => (await import('./health/partners/drevon.page')).DrevonPage,
  'health/melvara': async () => (await import('./health/partners/melvara.page')).MelvaraPage,
  'health/terravine': async () => (await import('./health/partners/terravine.page')).TerravinePage,
  'health/qarn': async () => (await import('./health/partners/qarn.page')).QarnPage,
  'health/lornaq': async () => (await import('./health/partners/lornaq.page')).LornaqPage,
  'health/ega-onboarding': async () => (await import('./health/record/ega-onboarding.page')).EgaOnboardingPage,
  'health/ega-consent': async () => (await import('./health/record/ega-consent.page')).EgaConsentPage,
  'health/wrong-auth-level': async () => (await import('./health/record/wrong-auth-level-health.page')).WrongAuthLevelHealthPage,
};
