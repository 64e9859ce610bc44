/*
 * Joins the values fixed in the code with those from the deployment's settings into one object,
 * built once when the module loads. The rest of the app gets it through the injection token at the
 * end, so a consumer depends on the LevelConfig shape and not on where a value comes from.
 * Tenant-dependent looks are decided here too.
 */
import { InjectionToken } from '@angular/core';
import { LogLevel } from '../logging/log-level';
import { CmsServiceConfig } from '../logging/stage-config.service';
import { deploymentSettings } from './deployment-settings';
import { FeatureToggles, buildFeatureToggles } from './feature-toggles';
import { ScannerKitConfig, scannerKitConfig } from './scanner-kit-config';

export type Tenant = 'VALDORIA' | 'OSTRELA';

/**
 * What is fixed for a build of the app. What a deployment decides itself (hosts, accounts, authorizations)
 * comes from its settings file.
 */
export interface LevelConfig {
  tenant: Tenant;
  production: boolean;
  useStageConfig: boolean;
  logLevel: LogLevel;
  /**
   * The version is written a second time in the consent URL below; changing it here does not
   * change it there.
   */
  restConfig: { host: string; domain: string; mandant: string; nevisUrlVersion: string };
  /**
   * The upper limit for FeatureToggleService: what is off here cannot be switched on while the app
   * runs.
   */
  featureToggles: FeatureToggles;
  /** Day and month of the window in which the daily-sickness-allowance hint may be shown. */
  ktCheckInterval: { start: string; end: string };
  pushConfig: { authorizationAndroid: string; authorizationIOS: string };
  scanbotConfig: ScannerKitConfig;
  webtrekk: { enabled: boolean; webtrekkContentIDPrefix: string; webtrekkTrackID: string; webtrekkTrackDomain: string };
  cmsServiceConfig: CmsServiceConfig;
  sSLPinning: { enabled: boolean };
  egaConfig: { eGAEnvironment: string; consentURL: string };
  loadingSpinner: { logoUrl: string; fgsColor: string; logoSize: number; gap: number; hasProgressBar: boolean };
  /**
   * Units differ between neighbours: this delay is in milliseconds (5000 is five seconds), the TAN
   * validity in minutes, the session times in seconds (900 is a quarter of an hour).
   */
  automaticRetryConfig: { maxRetryCount: number; delayUntilFirstRetryInMillis: number };
  tanValidityConfig: { minutes: number };
  sessionTimeoutConfig: { idleTimeInSeconds: number; timeoutPeriodInSeconds: number };
  logConfig: { maxLogStatementCount: number };
  /** Where the insurer publishes documents, and the file name of the brochure on company schemes. */
  tariffDocument: { baseURL: string; extraURL: string; companySchemeBrochure: string };
  /** The travel tariffs that insure so many days, not so many euros. */
  travelTariffNames: readonly string[];
  /** Clearing centres whose invoice codes the app refuses. */
  wrongClearingCenter: { ids: string[] };
}

/**
 * Joined directly with the domain in the consent URL, so the setting has to end with its own
 * slash, as the domain does.
 */
const host = deploymentSettings.backendHost;
const domain = 'valdoria/heltrava/';
/**
 * Needs the exact spelling. Any other tenant gets the Valdoria logo and colour without an error.
 */
const isOstrela = deploymentSettings.tenant === 'OSTRELA';

/**
 * Only the client id is encoded here. The redirect address is already written in encoded form, and
 * encoding it again would turn %3A into %253A.
 */
const egaConsentQuery = [
  `client_id=${encodeURIComponent(deploymentSettings.egaClientId)}`,
  'redirect_uri=ega%3A%2F%2Fcorvane-e-health-record-create-service-history-request',
  'scope=e-health-record:service-history-request:write',
  'response_type=code',
].join('&');

/**
 * Has to stand below the constants it reads, since they have no value before their own lines have
 * run. The tenant is cast and not checked, so a misspelt one in the settings gets past the
 * compiler.
 */
export const levelConfig: LevelConfig = {
  tenant: deploymentSettings.tenant as Tenant,
  production: true,
  useStageConfig: deploymentSettings.useStageConfig,
  logLevel: LogLevel.error,
  restConfig: { host, domain, mandant: '03', nevisUrlVersion: 'v4' },
  featureToggles: buildFeatureToggles,
  ktCheckInterval: { start: '01.01.', end: '01.02.' },
  pushConfig: {
    authorizationAndroid: deploymentSettings.pushAuthorizationAndroid,
    authorizationIOS: deploymentSettings.pushAuthorizationIos,
  },
  scanbotConfig: scannerKitConfig,
  webtrekk: {
    enabled: true,
    webtrekkContentIDPrefix: 'zyv-heltrava.',
    webtrekkTrackID: deploymentSettings.trackingAccountId,
    webtrekkTrackDomain: deploymentSettings.trackingDomain,
  },
  cmsServiceConfig: {
    hostname: deploymentSettings.contentHost,
    servicenamearticle: '/caas/v1/articlebypath',
    servicenamecollection: '/caas/v1/collectionbypath',
    content: '/plivendo-zyv-startpage--content-valdoria',
    imagehost: deploymentSettings.contentImageHost,
  },
  sSLPinning: { enabled: true },
  egaConfig: { eGAEnvironment: 'PROD', consentURL: `${host}${domain}v4/oauth?${egaConsentQuery}` },
  loadingSpinner: {
    logoUrl: isOstrela ? 'assets/pictures/ostrela/brand/sign.svg' : 'assets/img/valdoria-logo-big-svg-data.svg',
    fgsColor: isOstrela ? '#003F5D' : '#C5281C',
    logoSize: 100,
    gap: 24,
    hasProgressBar: false,
  },
  automaticRetryConfig: { maxRetryCount: 3, delayUntilFirstRetryInMillis: 5000 },
  tanValidityConfig: { minutes: 30 },
  sessionTimeoutConfig: { idleTimeInSeconds: 900, timeoutPeriodInSeconds: 1 },
  logConfig: { maxLogStatementCount: 500 },
  tariffDocument: {
    baseURL: deploymentSettings.tariffDocumentBaseUrl,
    extraURL: deploymentSettings.tariffDocumentExtraUrl,
    companySchemeBrochure: deploymentSettings.companySchemeBrochure,
  },
  travelTariffNames: deploymentSettings.travelTariffNames,
  wrongClearingCenter: { ids: ['8101'] },
};

/**
 * Hands out the object itself, not a copy, so a change to it would be seen by whoever injects it.
 * No provider entry is needed; one for this token, as in a test, takes precedence.
 */
export const HELTRAVA_CONFIG = new InjectionToken<LevelConfig>('HELTRAVA_CONFIG', { providedIn: 'root', factory: () => levelConfig });
