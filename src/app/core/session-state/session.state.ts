import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { CmsTeasableItem } from '../../backend/content/content.model';
import { MaintenanceType } from '../../backend/app-support/app-support.model';
import { ForgetUser } from '../app-state/app.actions';
import * as Session from './session.actions';
import { SessionStateModel } from './session.model';

type Context = StateContext<SessionStateModel>;

const TECHNICAL_SUPPORT_TOPICS = ['general', 'postbox', 'submit', 'activation', 'negativeAppRating', 'appSupport'];
const TOPICS_WITH_CONTACT_FORM = ['postbox', 'submit', 'activation', 'serviceRequestDetails', 'feedback'];

function isMaintenanceOf(type: MaintenanceType, state: SessionStateModel): boolean {
  return state.maintenanceInformation?.type === type;
}

function isNewsForAudience(item: CmsTeasableItem, filter: string): boolean {
  const name = item.name ?? '';
  const everyChannel = filter.length === 2 ? `a${filter[1]}` : '';
  const everyCoverage = filter.length === 2 ? `${filter[0]}a` : '';
  return [filter, everyChannel, everyCoverage, 'aa'].some(prefix => name.startsWith(prefix));
}

@State<SessionStateModel>({
  name: 'session',
  defaults: {
    initialized: false,
    versionNotSupportedError: false,
    networkIsNotAvailableError: false,
    userLoggedIn: false,
    requestNewLogin: false,
    loadSubmissions: false,
    loadServiceRequests: false,
    loadDocuments: false,
    loadContracts: false,
    loadElectronicHealthRecordStatus: false,
    isAndroid: false,
    isIos: false,
    isBrowser: false,
    isDesktop: false,
    sSLPinningEnabled: true,
    selectedTabPage: '',
    routingDisabled: false,
    menuIsOpen: false,
    pageToScrollToTop: '',
    currentNewsFilter: '',
    scrollPosition1x1: 0,
    appActive: true,
    hideKeyboard: true,
    showBiometricDialog: true,
    requestAppRatingDialog: false,
    ignoreUnsecuredDevice: false,
  },
})
@Injectable()
export class SessionState {
  static readonly COMPONENT_NAME = 'SessionState';

  // Start-up and error flags
  @Selector() static appInitialized(state: SessionStateModel) {
    return state.initialized;
  }
  @Selector() static versionNotSupportedError(state: SessionStateModel) {
    return state.versionNotSupportedError;
  }
  /** Any reason counts, 0 included. */
  @Selector() static backendIsNotAvailableError(state: SessionStateModel) {
    return state.backendIsNotAvailableError !== undefined && state.backendIsNotAvailableError !== null;
  }
  @Selector() static backendIsNotAvailableErrorCode(state: SessionStateModel) {
    return state.backendIsNotAvailableError;
  }
  @Selector() static networkIsNotAvailableError(state: SessionStateModel) {
    return state.networkIsNotAvailableError;
  }

  // Login and load triggers
  @Selector() static userLoggedIn(state: SessionStateModel) {
    return state.userLoggedIn;
  }
  @Selector() static newLoginRequested(state: SessionStateModel) {
    return state.requestNewLogin;
  }
  @Selector() static loadSubmissions(state: SessionStateModel) {
    return state.loadSubmissions;
  }
  @Selector() static loadServiceRequests(state: SessionStateModel) {
    return state.loadServiceRequests;
  }
  @Selector() static loadDocuments(state: SessionStateModel) {
    return state.loadDocuments;
  }
  @Selector() static loadContracts(state: SessionStateModel) {
    return state.loadContracts;
  }
  @Selector() static loadElectronicHealthRecordStatus(state: SessionStateModel) {
    return state.loadElectronicHealthRecordStatus;
  }

  // Platform and app identity
  @Selector() static isAndroid(state: SessionStateModel) {
    return state.isAndroid;
  }
  @Selector() static isIos(state: SessionStateModel) {
    return state.isIos;
  }
  @Selector() static isBrowser(state: SessionStateModel) {
    return state.isBrowser;
  }
  @Selector() static isDesktop(state: SessionStateModel) {
    return state.isDesktop;
  }
  @Selector() static appId(state: SessionStateModel) {
    return state.appId;
  }
  @Selector() static appVersion(state: SessionStateModel) {
    return state.appVersion;
  }
  @Selector() static getCmsHostName(state: SessionStateModel) {
    return state.cmsHostName;
  }

  // Backend answers and request settings
  @Selector() static getAppVersionCheckResult(state: SessionStateModel) {
    return state.appVersionCheckResult;
  }
  @Selector() static getAppSystemCheckResult(state: SessionStateModel) {
    return state.appSystemCheckResult;
  }
  @Selector() static getAppMaintenanceCheckResult(state: SessionStateModel) {
    return state.maintenanceInformation;
  }
  @Selector() static maintenanceError(state: SessionStateModel) {
    return !!state.maintenanceInformation;
  }
  @Selector() static appMaintenanceError(state: SessionStateModel) {
    return isMaintenanceOf('app', state);
  }
  @Selector() static submissionMaintenanceError(state: SessionStateModel) {
    return isMaintenanceOf('submission', state);
  }
  @Selector() static egaMaintenanceError(state: SessionStateModel) {
    return isMaintenanceOf('ega', state);
  }
  @Selector() static lastCalledService(state: SessionStateModel) {
    return state.lastCalledService;
  }
  /** A request may leave while the store is still being set up. */
  @Selector() static xsrfToken(state: SessionStateModel | undefined) {
    return state?.xsrfToken;
  }
  @Selector() static sSLPinningEnabled(state: SessionStateModel) {
    return state.sSLPinningEnabled;
  }

  // Navigation memory
  @Selector() static selectedTabPage(state: SessionStateModel) {
    return state.selectedTabPage;
  }
  @Selector() static page1x1CalledFrom(state: SessionStateModel) {
    return state.page1x1CalledFrom;
  }
  @Selector() static contactPageCalledFrom(state: SessionStateModel) {
    return state.contactPageCalledFrom;
  }
  @Selector() static faqPageCalledFrom(state: SessionStateModel) {
    return state.faqPageCalledFrom;
  }
  @Selector() static menuPageCalledFrom(state: SessionStateModel) {
    return state.menuPageCalledFrom;
  }
  @Selector() static forecastPageCalledFrom(state: SessionStateModel) {
    return state.forecastPageCalledFrom;
  }
  @Selector() static helpPageCalledFrom(state: SessionStateModel) {
    return state.helpPageCalledFrom;
  }
  @Selector() static routingDisabled(state: SessionStateModel) {
    return state.routingDisabled;
  }
  @Selector() static isMenuOpen(state: SessionStateModel) {
    return state.menuIsOpen;
  }
  @Selector() static pageToScrollToTop(state: SessionStateModel) {
    return state.pageToScrollToTop;
  }

  // Support and help
  @Selector() static selectedSupportTopic(state: SessionStateModel) {
    return state.selectedSupportTopic;
  }
  @Selector() static isTechnicalSupportTopicSelected(state: SessionStateModel) {
    return TECHNICAL_SUPPORT_TOPICS.includes(state.selectedSupportTopic?.id ?? '');
  }
  @Selector() static hasContactForm(state: SessionStateModel) {
    return TOPICS_WITH_CONTACT_FORM.includes(state.selectedSupportTopic?.id ?? '');
  }
  @Selector() static helpPageButtons(state: SessionStateModel) {
    return state.helpPageButtons;
  }

  // Content caches
  // Selectors that build a list read single fields: otherwise every change of the session would hand out a new list.
  @Selector() private static allNews(state: SessionStateModel) {
    return state.contentForNewsCard;
  }
  @Selector() private static newsFilter(state: SessionStateModel) {
    return state.currentNewsFilter;
  }
  @Selector([SessionState.allNews, SessionState.newsFilter])
  static getContentForNewsCard(news: CmsTeasableItem[] | undefined, filter: string) {
    return news?.filter(item => isNewsForAudience(item, filter));
  }
  @Selector() static getContentForCurrentNewsCardIndex(state: SessionStateModel) {
    const { currentNewsCardId } = state;
    return currentNewsCardId === undefined
      ? undefined
      : state.contentForNewsCard?.find(({ id }) => String(id) === String(currentNewsCardId));
  }
  @Selector() static hasContentForNewsCard(state: SessionStateModel) {
    return !!state.contentForNewsCard;
  }
  @Selector() static content1x1(state: SessionStateModel) {
    return state.content1x1;
  }
  @Selector() static subContent1x1(state: SessionStateModel) {
    return state.subContent1x1;
  }
  @Selector() static selectedContentFor1x1(state: SessionStateModel) {
    return state.selectedContentFor1x1;
  }
  @Selector() static selectedContentTitleFor1x1(state: SessionStateModel) {
    return state.selectedContentTitleFor1x1;
  }
  @Selector() static scrollPosition1x1(state: SessionStateModel) {
    return state.scrollPosition1x1;
  }

  // Screens and processes
  @Selector() static appActive(state: SessionStateModel) {
    return state.appActive;
  }
  @Selector() static hideKeyboard(state: SessionStateModel) {
    return state.hideKeyboard;
  }
  @Selector() static closedHints(state: SessionStateModel) {
    return state.closedHints;
  }
  @Selector() static receiptTypeToRecord(state: SessionStateModel) {
    return state.receiptTypeToRecord;
  }
  @Selector() static showBiometricDialog(state: SessionStateModel) {
    return state.showBiometricDialog;
  }
  @Selector() static appRatingDialogRequested(state: SessionStateModel) {
    return state.requestAppRatingDialog;
  }
  @Selector() static mimicEgaTimeout(state: SessionStateModel) {
    return state.mimicEgaTimeout;
  }
  /** The device-lock checks always run in full, also after the user has pressed "retry". */
  @Selector() static isIgnoreUnsecuredDevice() {
    return false;
  }

  /** Actions whose payload fields bear the names of the state's fields. */
  @Action([
    Session.SetIsAndroid,
    Session.SetIsIos,
    Session.SetIsBrowser,
    Session.SetIsDesktop,
    Session.SetAppId,
    Session.SetAppVersion,
    Session.SetOcpStage,
    Session.SetCmsHostName,
    Session.SetAppVersionCheckResult,
    Session.SetAppSystemCheckResult,
    Session.SetAppMaintenanceCheckResult,
    Session.SetXsrfToken,
    Session.SetSelectedTabPageUrl,
    Session.SetContactPageCalledFrom,
    Session.SetFaqPageCalledFrom,
    Session.SetMenuPageCalledFrom,
    Session.SetForecastPageCalledFrom,
    Session.SetHelpPageCalledFrom,
    Session.SetHelpPageButtons,
    Session.SetScrollPosition1x1,
    Session.ChangeAppActiveState,
    Session.SetShowBiometricDialog,
    Session.RequestAppRatingDialog,
    Session.SetMimicEgaTimeout,
    Session.SetIgnoreUnsecuredDevice,
  ])
  storePayload(context: Context, payload: Partial<SessionStateModel>) {
    context.patchState({ ...payload });
  }

  // Start-up and error flags
  @Action(Session.SetAppInitialized) setAppInitialized(context: Context) {
    context.patchState({ initialized: true });
  }
  @Action(Session.VersionNotSupportedError) setVersionNotSupported(context: Context) {
    context.patchState({ versionNotSupportedError: true });
  }
  @Action(Session.BackendIsNotAvailableError) setBackendIsNotAvailable(context: Context, { reason }: Session.BackendIsNotAvailableError) {
    context.patchState({ backendIsNotAvailableError: reason });
  }
  @Action(Session.SetNetworkIsAvailableError) setNetwork(context: Context, { notAvailable }: Session.SetNetworkIsAvailableError) {
    context.patchState({ networkIsNotAvailableError: notAvailable });
  }

  // Login and load triggers
  @Action(Session.UserLoggedIn) userLoggedIn(context: Context) {
    context.patchState({ userLoggedIn: true });
  }
  @Action(Session.UserLoggedOut) userLoggedOut(context: Context) {
    context.patchState({ userLoggedIn: false });
  }
  @Action(Session.SetRequestNewLogin) setRequestNewLogin(context: Context, { doRequest }: Session.SetRequestNewLogin) {
    context.patchState({ requestNewLogin: doRequest });
  }
  @Action(Session.LoadSubmissions) loadSubmissions(context: Context) {
    context.patchState({ loadSubmissions: true });
  }
  @Action(Session.StopLoadSubmissions) stopLoadSubmissions(context: Context) {
    context.patchState({ loadSubmissions: false });
  }
  @Action(Session.LoadServiceRequests) loadServiceRequests(context: Context) {
    context.patchState({ loadServiceRequests: true });
  }
  @Action(Session.StopLoadServiceRequests) stopLoadServiceRequests(context: Context) {
    context.patchState({ loadServiceRequests: false });
  }
  @Action(Session.LoadDocuments) loadDocuments(context: Context) {
    context.patchState({ loadDocuments: true });
  }
  @Action(Session.StopLoadDocuments) stopLoadDocuments(context: Context) {
    context.patchState({ loadDocuments: false });
  }
  @Action(Session.LoadContracts) loadContracts(context: Context) {
    context.patchState({ loadContracts: true });
  }
  @Action(Session.StopLoadContracts) stopLoadContracts(context: Context) {
    context.patchState({ loadContracts: false });
  }
  @Action(Session.LoadElectronicHealthRecordStatus) loadElectronicHealthRecordStatus(context: Context) {
    context.patchState({ loadElectronicHealthRecordStatus: true });
  }
  @Action(Session.StopLoadElectronicHealthRecordStatus) stopLoadElectronicHealthRecordStatus(context: Context) {
    context.patchState({ loadElectronicHealthRecordStatus: false });
  }

  // Request settings and navigation memory
  @Action(Session.SetLastCalledService) setLastCalledService(context: Context, { serviceName }: Session.SetLastCalledService) {
    context.patchState({ lastCalledService: serviceName });
  }
  @Action(Session.EnableSSLPinning) enableSSLPinning(context: Context) {
    context.patchState({ sSLPinningEnabled: true });
  }
  @Action(Session.DisableSSLPinning) disableSSLPinning(context: Context) {
    context.patchState({ sSLPinningEnabled: false });
  }
  @Action(Session.Set1x1PageCalledFrom) set1x1PageCalledFrom(context: Context, { pageCalledFrom }: Session.Set1x1PageCalledFrom) {
    context.patchState({ page1x1CalledFrom: pageCalledFrom });
  }
  @Action(Session.DisableRouting) disableRouting(context: Context) {
    context.patchState({ routingDisabled: true });
  }
  @Action(Session.EnableRouting) enableRouting(context: Context) {
    context.patchState({ routingDisabled: false });
  }
  @Action(Session.SetMenuIsOpen) setMenuIsOpen(context: Context, { isOpen }: Session.SetMenuIsOpen) {
    context.patchState({ menuIsOpen: isOpen });
  }
  @Action(Session.ScrollPageToTop) scrollPageToTop(context: Context, { pageName }: Session.ScrollPageToTop) {
    context.patchState({ pageToScrollToTop: pageName });
  }

  // Support and content
  @Action(Session.SetSelectedSupportTopic) setSupportTopic(context: Context, { supportTopic }: Session.SetSelectedSupportTopic) {
    context.patchState({ selectedSupportTopic: supportTopic });
  }
  @Action(Session.SetContentForNewsCard) setNews(context: Context, { contentForNewsCard }: Session.SetContentForNewsCard) {
    context.patchState({ contentForNewsCard, currentNewsCardId: undefined });
  }
  @Action(Session.SetCurrentNewsCardId) setCurrentNewsCardId(context: Context, { id }: Session.SetCurrentNewsCardId) {
    context.patchState({ currentNewsCardId: id });
  }
  @Action(Session.SetCurrentNewsFilter) setNewsFilter(context: Context, action: Session.SetCurrentNewsFilter) {
    const channel = (action.distributionChannel || 'a').toLowerCase();
    const coverage = action.isFullCoverage === undefined ? 'a' : action.isFullCoverage ? 'f' : 's';
    context.patchState({ currentNewsFilter: action.filterIsOn ? channel + coverage : '' });
  }
  @Action(Session.SetContentFor1x1) setContentFor1x1(context: Context, { collection }: Session.SetContentFor1x1) {
    context.patchState({ content1x1: collection });
  }
  @Action(Session.SetSubContentFor1x1) setSubContentFor1x1(context: Context, { collections }: Session.SetSubContentFor1x1) {
    context.patchState({ subContent1x1: collections });
  }
  @Action(Session.SetSelectedContentFor1x1) setSelected1x1(context: Context, { contentCard }: Session.SetSelectedContentFor1x1) {
    context.patchState({ selectedContentFor1x1: contentCard });
  }
  @Action(Session.SetSelectedContentTitleFor1x1) setTitle1x1(context: Context, { title }: Session.SetSelectedContentTitleFor1x1) {
    context.patchState({ selectedContentTitleFor1x1: title });
  }
  /** The articles that somebody has read may tell of an illness, so the next person must not find them. */
  @Action(ForgetUser) forgetReader(context: Context) {
    context.patchState({
      content1x1: undefined,
      subContent1x1: undefined,
      selectedContentFor1x1: undefined,
      selectedContentTitleFor1x1: undefined,
      scrollPosition1x1: 0,
    });
  }

  // Screens and processes
  @Action(Session.StartHideKeyboard) startHideKeyboard(context: Context) {
    context.patchState({ hideKeyboard: true });
  }
  @Action(Session.StopHideKeyboard) stopHideKeyboard(context: Context) {
    context.patchState({ hideKeyboard: false });
  }
  @Action(Session.AddClosedHint) addClosedHint(context: Context, { closedHint }: Session.AddClosedHint) {
    context.patchState({ closedHints: [closedHint, ...(context.getState().closedHints ?? [])] });
  }
  @Action(Session.ClearClosedHints) clearClosedHints(context: Context) {
    context.patchState({ closedHints: [] });
  }
  @Action(Session.SetReceiptTypeToRecord) setReceiptType(context: Context, { value }: Session.SetReceiptTypeToRecord) {
    context.patchState({ receiptTypeToRecord: value });
  }
}
