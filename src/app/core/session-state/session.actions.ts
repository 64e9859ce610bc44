/*
 * Declares the messages by which the app reports or requests changes to its session through the
 * NGXS store. Each class carries a static `type` text, and NGXS finds the handlers by that text;
 * the constructor arguments, where there are any, travel as read-only properties. Nothing is
 * changed here: an instance takes effect only when it is dispatched and something handles it or
 * listens for it.
 */
import { AppSystemCheckResult, AppVersionCheckResult } from '../../backend/app-support/app-support.model';
import { CmsTeasableItem, ContentCard, ContentCardCollection } from '../../backend/content/content.model';
import { MaintenanceInformation, SupportTopic } from './session.model';

// Start-up and error flags
export class SetAppInitialized {
  /**
   * Has to differ from the text of every other action. A class copied without changing it would
   * set off the handlers of both.
   */
  static readonly type = '[SESSION]: SetAppInitialized';
}
export class VersionNotSupportedError {
  static readonly type = '[SESSION]: VersionNotSupportedError';
}
export class BackendIsNotAvailableError {
  static readonly type = '[SESSION]: BackendIsNotAvailableError';
  /**
   * May be left out when no reason is known; a handler then reads undefined.
   */
  constructor(readonly reason?: number) {}
}
export class SetNetworkIsAvailableError {
  static readonly type = '[SESSION]: SetNetworkIsAvailableError';
  /**
   * The flag is the reverse of what the class name suggests: true says that the network is
   * missing, false that it is there.
   */
  constructor(readonly notAvailable: boolean) {}
}

// Login and load triggers

/** Many services begin their work with it: `app.start-up.ts` tells which. */
export class UserLoggedIn {
  static readonly type = '[SESSION]: UserLoggedIn';
}
export class UserLoggedOut {
  static readonly type = '[SESSION]: UserLoggedOut';
}
export class SetRequestNewLogin {
  static readonly type = '[SESSION]: SetRequestNewLogin';
  /**
   * One type for both directions: true asks for a new login, false takes the request back.
   */
  constructor(readonly doRequest: boolean) {}
}
/**
 * Loading and stopping are separate types without payload, here and in the four pairs below, so a
 * listener can wait for one of them by its type alone.
 */
export class LoadSubmissions {
  static readonly type = '[SESSION]: LoadSubmissions';
}
export class StopLoadSubmissions {
  static readonly type = '[SESSION]: StopLoadSubmissions';
}
export class LoadServiceRequests {
  static readonly type = '[SESSION]: LoadServiceRequests';
}
export class StopLoadServiceRequests {
  static readonly type = '[SESSION]: StopLoadServiceRequests';
}
export class LoadDocuments {
  static readonly type = '[SESSION]: LoadDocuments';
}
export class StopLoadDocuments {
  static readonly type = '[SESSION]: StopLoadDocuments';
}
export class LoadContracts {
  static readonly type = '[SESSION]: LoadContracts';
}
export class StopLoadContracts {
  static readonly type = '[SESSION]: StopLoadContracts';
}
export class LoadElectronicHealthRecordStatus {
  static readonly type = '[SESSION]: LoadElectronicHealthRecordStatus';
}
export class StopLoadElectronicHealthRecordStatus {
  static readonly type = '[SESSION]: StopLoadElectronicHealthRecordStatus';
}

// Platform and app identity
export class SetIsAndroid {
  static readonly type = '[SESSION]: SetIsAndroid';
  constructor(readonly isAndroid: boolean) {}
}
export class SetIsIos {
  static readonly type = '[SESSION]: SetIsIos';
  constructor(readonly isIos: boolean) {}
}
export class SetIsBrowser {
  static readonly type = '[SESSION]: SetIsBrowser';
  constructor(readonly isBrowser: boolean) {}
}
export class SetIsDesktop {
  static readonly type = '[SESSION]: SetIsDesktop';
  constructor(readonly isDesktop: boolean) {}
}
export class SetAppId {
  static readonly type = '[SESSION]: SetAppId';
  constructor(readonly appId: string) {}
}
export class SetAppVersion {
  static readonly type = '[SESSION]: SetAppVersion';
  /**
   * This is text, so an ordinary comparison goes character by character and puts "10.0" before
   * "9.0".
   */
  constructor(readonly appVersion: string) {}
}
export class SetOcpStage {
  static readonly type = '[SESSION]: SetOcpStage';
  constructor(readonly ocpStage: string) {}
}
export class SetCmsHostName {
  static readonly type = '[SESSION]: SetCmsHostName';
  constructor(readonly cmsHostName: string) {}
}

// Backend answers and request settings
export class SetAppVersionCheckResult {
  static readonly type = '[SESSION]: SetAppVersionCheckResult';
  /**
   * Without an argument it carries undefined, so handlers have to cope with a missing result; the
   * same holds for the next two.
   */
  constructor(readonly appVersionCheckResult?: AppVersionCheckResult) {}
}
export class SetAppSystemCheckResult {
  static readonly type = '[SESSION]: SetAppSystemCheckResult';
  constructor(readonly appSystemCheckResult?: AppSystemCheckResult) {}
}
export class SetAppMaintenanceCheckResult {
  static readonly type = '[SESSION]: SetAppMaintenanceCheckResult';
  constructor(readonly maintenanceInformation?: MaintenanceInformation) {}
}
export class SetLastCalledService {
  static readonly type = '[SESSION]: SetLastCalledService';
  constructor(readonly serviceName: string) {}
}
export class SetXsrfToken {
  static readonly type = '[SESSION]: SetXsrfToken';
  constructor(readonly xsrfToken: string) {}
}
/**
 * Here the type itself is the choice and there is no flag to read, unlike `SetMenuIsOpen`.
 */
export class EnableSSLPinning {
  static readonly type = '[SESSION]: EnableSSLPinning';
}
export class DisableSSLPinning {
  static readonly type = '[SESSION]: DisableSSLPinning';
}

// Navigation memory
export class SetSelectedTabPageUrl {
  static readonly type = '[SESSION]: SetSelectedTabPageUrl';
  constructor(readonly selectedTabPage: string) {}
}
export class Set1x1PageCalledFrom {
  static readonly type = '[SESSION]: Set1x1PageCalledFrom';
  /**
   * The property has no prefix, whereas the similar actions below name theirs after the page, so
   * one handler cannot read them all by the same property.
   */
  constructor(readonly pageCalledFrom: string) {}
}
export class SetContactPageCalledFrom {
  static readonly type = '[SESSION]: SetContactPageCalledFrom';
  constructor(readonly contactPageCalledFrom: string) {}
}
export class SetFaqPageCalledFrom {
  static readonly type = '[SESSION]: SetFaqPageCalledFrom';
  constructor(readonly faqPageCalledFrom: string) {}
}
export class SetMenuPageCalledFrom {
  static readonly type = '[SESSION]: SetMenuPageCalledFrom';
  constructor(readonly menuPageCalledFrom: string) {}
}
export class SetForecastPageCalledFrom {
  static readonly type = '[SESSION]: SetForecastPageCalledFrom';
  constructor(readonly forecastPageCalledFrom: string) {}
}
export class SetHelpPageCalledFrom {
  static readonly type = '[SESSION]: SetHelpPageCalledFrom';
  constructor(readonly helpPageCalledFrom: string) {}
}
/**
 * Tells neither who asks nor how often. If two places disable routing, a single `EnableRouting`
 * does not show which of them has finished.
 */
export class DisableRouting {
  static readonly type = '[SESSION]: DisableRouting';
}
export class EnableRouting {
  static readonly type = '[SESSION]: EnableRouting';
}
export class SetMenuIsOpen {
  static readonly type = '[SESSION]: SetMenuIsOpen';
  constructor(readonly isOpen: boolean) {}
}
export class ScrollPageToTop {
  static readonly type = '[SESSION]: ScrollPageToTop';
  /**
   * Two requests for the same page carry the same name, so a listener that only watches for a
   * changed name would miss the second.
   */
  constructor(readonly pageName: string) {}
}

// Support and help
export class SetSelectedSupportTopic {
  static readonly type = '[SESSION]: SetSelectedSupportTopic';
  constructor(readonly supportTopic: SupportTopic) {}
}
export class SetHelpPageButtons {
  static readonly type = '[SESSION]: SetHelpPageButtons';
  /**
   * `readonly` protects the property, not the array behind it, so the sender should not change the
   * list after dispatching it.
   */
  constructor(readonly helpPageButtons: string[]) {}
}

// Content caches
export class SetContentForNewsCard {
  static readonly type = '[SESSION]: SetContentForNewsCard';
  /**
   * A missing list and an empty one stay distinguishable: undefined against an array of length 0.
   */
  constructor(readonly contentForNewsCard?: CmsTeasableItem[]) {}
}
export class SetCurrentNewsCardId {
  static readonly type = '[SESSION]: SetCurrentNewsCardId';
  /**
   * Ids come as text or as numbers, and 7 === "7" is false; bring both to one type before
   * comparing.
   */
  constructor(readonly id: string | number) {}
}
export class SetCurrentNewsFilter {
  static readonly type = '[SESSION]: SetCurrentNewsFilter';
  /**
   * The last two may be undefined but not left out, so each caller has to decide on them.
   * `isFullCoverage` has three values: testing `!isFullCoverage` would mix up false with not yet
   * known.
   */
  constructor(
    readonly filterIsOn: boolean,
    readonly distributionChannel: string | undefined,
    /** Missing until the insurer has told it: then only the news for every coverage are shown. */
    readonly isFullCoverage: boolean | undefined,
  ) {}
}
export class SetContentFor1x1 {
  static readonly type = '[SESSION]: SetContentFor1x1';
  constructor(readonly collection?: ContentCardCollection) {}
}
/** One for each topic. Those that have not been read are missing. */
export class SetSubContentFor1x1 {
  static readonly type = '[SESSION]: SetSubContentFor1x1';
  /**
   * Gaps are allowed inside the list: with the second of three topics unread it is [a, undefined,
   * c], and c keeps index 2. Filtering the gaps out would shift it to 1.
   */
  constructor(readonly collections?: (ContentCardCollection | undefined)[]) {}
}
export class SetSelectedContentFor1x1 {
  static readonly type = '[SESSION]: SetSelectedContentFor1x1';
  /**
   * Dispatched without a card, it expresses that none is selected.
   */
  constructor(readonly contentCard?: ContentCard) {}
}
export class SetSelectedContentTitleFor1x1 {
  static readonly type = '[SESSION]: SetSelectedContentTitleFor1x1';
  constructor(readonly title: string) {}
}
export class SetScrollPosition1x1 {
  static readonly type = '[SESSION]: SetScrollPosition1x1';
  /**
   * 0 is a valid position, so a check for a missing one must not rely on truthiness.
   */
  constructor(readonly scrollPosition1x1: number) {}
}

// Screens and processes
export class ChangeAppActiveState {
  static readonly type = '[SESSION]: ChangeAppActiveState';
  constructor(readonly appActive: boolean) {}
}
export class StartHideKeyboard {
  static readonly type = '[SESSION]: StartHideKeyboard';
}
export class StopHideKeyboard {
  static readonly type = '[SESSION]: StopHideKeyboard';
}
export class AddClosedHint {
  static readonly type = '[SESSION]: AddClosedHint';
  /**
   * Carries one hint at a time. `ClearClosedHints` takes no argument, so it cannot name a single
   * hint to take back.
   */
  constructor(readonly closedHint: string) {}
}
export class ClearClosedHints {
  static readonly type = '[SESSION]: ClearClosedHints';
}
export class SetReceiptTypeToRecord {
  static readonly type = '[SESSION]: SetReceiptTypeToRecord';
  constructor(readonly value?: string) {}
}
export class SetShowBiometricDialog {
  static readonly type = '[SESSION]: SetShowBiometricDialog';
  constructor(readonly showBiometricDialog: boolean) {}
}
export class RequestAppRatingDialog {
  static readonly type = '[SESSION]: RequestAppRatingDialog';
  constructor(readonly requestAppRatingDialog: boolean) {}
}
export class SetMimicEgaTimeout {
  static readonly type = '[SESSION]: SetMimicEgaTimeout';
  /**
   * Undefined and 0 are different values, and a plain truth test would treat them alike. The type
   * states no unit.
   */
  constructor(readonly mimicEgaTimeout?: number) {}
}
export class SetIgnoreUnsecuredDevice {
  static readonly type = '[SESSION]: SetIgnoreUnsecuredDevice';
  /**
   * `checkDeviceSecured` in the secure storage handler reads a session flag of this name. While
   * that is true, a device that has refused its store still counts as secured, but the store stays
   * closed: reads give undefined and writes answer false.
   */
  constructor(readonly ignoreUnsecuredDevice: boolean) {}
}
