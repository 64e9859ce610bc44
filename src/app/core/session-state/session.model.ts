import { AppSystemCheckResult, AppVersionCheckResult, MaintenanceType } from '../../backend/app-support/app-support.model';
import { CmsTeasableItem, ContentCard, ContentCardCollection } from '../../backend/content/content.model';

export interface MaintenanceInformation {
  type: MaintenanceType;
  title: string;
  message: string;
}

export interface SupportTopic {
  id: string;
  /** Content-service id of the topic's questions and answers. */
  cmsId?: string;
}

/** Memory of the running app and the present login; never stored. */
export interface SessionStateModel {
  // Start-up and error flags
  initialized: boolean;
  versionNotSupportedError: boolean;
  /** 1 version check failed, 2 system check not "UP", or the status of a request that failed during start-up. */
  backendIsNotAvailableError?: number;
  networkIsNotAvailableError: boolean;

  // Login and load triggers
  userLoggedIn: boolean;
  requestNewLogin: boolean;
  loadSubmissions: boolean;
  loadServiceRequests: boolean;
  loadDocuments: boolean;
  loadContracts: boolean;
  loadElectronicHealthRecordStatus: boolean;

  // Platform and app identity
  isAndroid: boolean;
  isIos: boolean;
  isBrowser: boolean;
  isDesktop: boolean;
  appId?: string;
  appVersion?: string;
  ocpStage?: string;
  cmsHostName?: string;

  // Backend answers and request settings
  appVersionCheckResult?: AppVersionCheckResult;
  appSystemCheckResult?: AppSystemCheckResult;
  maintenanceInformation?: MaintenanceInformation;
  lastCalledService?: string;
  xsrfToken?: string;
  sSLPinningEnabled: boolean;

  // Navigation memory
  selectedTabPage: string;
  page1x1CalledFrom?: string;
  contactPageCalledFrom?: string;
  faqPageCalledFrom?: string;
  menuPageCalledFrom?: string;
  forecastPageCalledFrom?: string;
  helpPageCalledFrom?: string;
  routingDisabled: boolean;
  menuIsOpen: boolean;
  pageToScrollToTop: string;

  // Support and help
  selectedSupportTopic?: SupportTopic;
  helpPageButtons?: string[];

  // Content caches
  contentForNewsCard?: CmsTeasableItem[];
  currentNewsCardId?: string | number;
  currentNewsFilter: string;
  content1x1?: ContentCardCollection;
  subContent1x1?: (ContentCardCollection | undefined)[];
  selectedContentFor1x1?: ContentCard;
  selectedContentTitleFor1x1?: string;
  scrollPosition1x1: number;

  // Screens and processes
  appActive: boolean;
  hideKeyboard: boolean;
  closedHints?: string[];
  receiptTypeToRecord?: string;
  showBiometricDialog: boolean;
  requestAppRatingDialog: boolean;
  mimicEgaTimeout?: number;
  ignoreUnsecuredDevice: boolean;
}
