import { Injectable, inject } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import { ResetDeviceRegistrationState } from '../../account/device-registration/device-registration.actions';
import { WebpostfachResetTanRequestState } from '../../account/login/login-webpostfach-tan-request.actions';
import { LoginHandlerService } from '../../backend/account/login-handler.service';
import { ResetAppState } from '../../core/app-state/app.actions';
import { once } from '../../core/common/once';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { ToasterService } from '../../core/messages/toaster.service';
import * as RoutePaths from '../../core/navigation/route-paths';
import { LoadingService } from '../../core/overlay/loading.service';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { AlertController, ModalController, PopoverController } from '../../core/overlay/overlay-controllers';
import { AppStateWrapperService } from '../../core/platform/app-state-wrapper.service';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import {
  LoadDocuments,
  LoadServiceRequests,
  LoadSubmissions,
  SetRequestNewLogin,
  SetShowBiometricDialog,
} from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { AppInitializationHandlerService } from '../../core/start-up/app-initialization-handler.service';
import { TEXTS } from '../../core/texts/text-table';
import { AppActivity } from '../../device/app-activity';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { GuidedTourService } from '../../ui/tour/guided-tour.service';
import { BackNavigation } from './back-navigation';
import { CalledFromRoutes } from './called-from-routes';
import { KnowledgeOverlayService } from './knowledge-overlay.service';
import { PageNavigator } from './page-navigator';
import { hidePresentPage, skipNextPageTransition } from './page-transition';

/** The first pages of the tabs: behind them there is only the way out of the app. */
const TAB_BASE_PAGES: readonly string[] = [
  RoutePaths.HOME_ROUTE_URL,
  RoutePaths.TIMELINE_ROUTE_URL,
  RoutePaths.CONTRACT_ROUTE_URL,
  RoutePaths.HEALTH_ROUTE_URL,
  RoutePaths.HEALTH_IGNORE_LOGINSTATE_ROUTE_URL,
];

/** Somebody who waits there for the health record, or for the way back from it, does not want to leave the app. */
const HEALTH_PAGES: readonly string[] = [RoutePaths.HEALTH_ROUTE_URL, RoutePaths.HEALTH_IGNORE_LOGINSTATE_ROUTE_URL];

const FIRST_PAGES: readonly string[] = [RoutePaths.LOGIN_ROUTE_URL, RoutePaths.REGISTER_DEVICE_ROUTE_URL];

/** A logout ends on one of these pages. They show nothing of the person, so none has to be hidden while it runs. */
const PAGES_AFTER_LOGOUT: readonly string[] = [
  ...FIRST_PAGES,
  RoutePaths.LOGIN_WEBPOSTFACH_ROUTE_URL,
  RoutePaths.STARTUP_ERROR_ROUTE_URL,
  RoutePaths.MAINTENANCE_ROUTE_URL,
  RoutePaths.DEVICE_NOT_SECURED_ROUTE_URL,
];

/** Pages in the middle of a step that must be finished or cancelled with their own buttons. */
const PAGES_THAT_STAY: readonly string[] = [
  RoutePaths.SET_NEW_PASSWORD_ROUTE_URL,
  RoutePaths.UNLOCK_CODE_REDEEM_ROUTE_URL,
  RoutePaths.REGISTER_USER_ROUTE_URL,
];

/** Changes the page for every screen, guard and handler, answers the hardware back button and signs the user out. */
@Injectable({ providedIn: 'root' })
export class RoutingHandlerService extends PageNavigator {
  static readonly COMPONENT_NAME = 'RoutingHandlerService';

  private readonly toaster = inject(ToasterService);
  private readonly modalHandler = inject(ModalHandlerService);
  private readonly modalController = inject(ModalController);
  private readonly alertController = inject(AlertController);
  private readonly popoverController = inject(PopoverController);
  private readonly sideMenu = inject(SideMenuService);
  private readonly tour = inject(GuidedTourService);
  private readonly events = inject(EventEmitterService);
  private readonly appActivity = inject(AppActivity);
  private readonly appState = inject(AppStateWrapperService);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  private readonly startUp = inject(AppInitializationHandlerService);
  private readonly loginHandler = inject(LoginHandlerService);
  private readonly backNavigation = inject(BackNavigation);
  private readonly calledFrom = inject(CalledFromRoutes);
  private readonly loading = inject(LoadingService);
  private readonly knowledgeOverlay = inject(KnowledgeOverlayService);

  private runningLogout?: Promise<void>;

  readonly initialize = once(async () => {
    this.store
      .select(SessionState.newLoginRequested)
      .pipe(filter(isRequested => isRequested))
      .subscribe(() => {
        this.store.dispatch(new SetRequestNewLogin(false));
        void this.executeLogoutUserSteps();
      });
    await this.appActivity.onBackButton(() => void this.handleAndroidBackButtonClick());
  });

  // Back

  navigateBack(): Promise<void> {
    return this.backNavigation.stepBack();
  }

  async navigateBackToTabPage(): Promise<void> {
    void this.closeMenuIfOpen();
    await this.backNavigation.toTabPage();
  }

  isSelectionNecessary(): boolean {
    return this.backNavigation.isSelectionNecessary();
  }

  hasCertificateMenu(): boolean {
    return this.backNavigation.hasCertificateMenu();
  }

  async handleAndroidBackButtonClick(): Promise<void> {
    this.toaster.noteUserAction();
    try {
      await this.answerBackButton((await this.getCurrentRoute()) ?? '');
    } catch (error) {
      this.log('Error while handleBackButtonClick', error);
    }
  }

  /**
   * Dialogs go first. After them the order matters: the recording answers before its own questions, but not for the
   * knowledge base above them.
   */
  private async answerBackButton(route: string): Promise<void> {
    if (this.store.selectSnapshot(SessionState.routingDisabled)) {
      this.log('Routing is disabled!');
      return;
    }
    if (this.runningLogout) {
      return;
    }
    if (document.fullscreenElement) {
      await document.exitFullscreen(); // of a film
      return;
    }
    if (FIRST_PAGES.includes(route) && (await this.deviceInfo.isAndroid())) {
      await this.appState.moveToBackground();
    }
    if (
      this.tour.close() ||
      this.toaster.abortActiveToastWithButtons() ||
      (await this.closeDialogOfToolkit()) ||
      this.knowledgeOverlay.closeTopmost()
    ) {
      return;
    }
    if (route === RoutePaths.RECORD_SUBMISSION_ROUTE_URL) {
      this.events.emitBackButtonClicked();
    } else if (await this.sideMenu.isOpen()) {
      await this.closeMenuIfOpen();
    } else if (!this.modalHandler.closeTopmostModal()) {
      await this.leavePage(route);
    }
  }

  private async closeDialogOfToolkit(): Promise<boolean> {
    const dialog = (await this.alertController.getTop()) ?? (await this.popoverController.getTop());
    return dialog?.dismiss(undefined, 'backButtonClicked') ?? false;
  }

  private async leavePage(route: string): Promise<void> {
    if (this.backNavigation.isLeaving()) {
      return;
    }
    if (HEALTH_PAGES.includes(route) && this.loading.isShown()) {
      this.events.emitBackButtonClicked();
    } else if (TAB_BASE_PAGES.includes(route)) {
      // Whoever has gone to the health record is signed out already.
      await (this.store.selectSnapshot(SessionState.userLoggedIn) ? this.logoutUser() : this.backTo(RoutePaths.LOGIN_ROUTE_URL));
    } else if (!PAGES_THAT_STAY.includes(route)) {
      if (route === RoutePaths.SUBMISSION_ERROR_INFORMATION_ROUTE_URL) {
        skipNextPageTransition();
      }
      await this.navigateBack();
    }
  }

  /** True when something was closed: the page above the menu, or else the menu itself. */
  async closeMenuIfOpen(): Promise<boolean> {
    if (!(await this.sideMenu.isOpen())) {
      return false;
    }
    const page = await this.modalController.getTop();
    if (page) {
      await page.dismiss(undefined, 'backToMenu');
      return true;
    }
    return this.sideMenu.close();
  }

  // Leading elsewhere without being asked

  /** Documents that are being recorded, and forms with entries, are the user's to leave. */
  async mayLeavePage(): Promise<boolean> {
    const isRecording = (await this.getCurrentRoute())?.startsWith(RoutePaths.RECORD_SUBMISSION_ROUTE_URL);
    const forms = Array.from(document.querySelectorAll('form.ng-dirty'));
    return !isRecording && !forms.some(form => form.getClientRects().length > 0);
  }

  async closeOverlays(): Promise<void> {
    this.tour.close();
    this.toaster.closeActiveToastWithYesNoButtons();
    this.modalHandler.closeAllModals();
    await this.sideMenu.close();
  }

  // Signing out

  /** Asks first. A second press takes the question back. */
  async logoutUser(): Promise<void> {
    if (this.toaster.closeActiveToastWithYesNoButtons()) {
      return;
    }
    this.toaster.presentToastWithYesNoButtons(
      TEXTS.attention,
      TEXTS.logoutQuestion,
      `${RoutingHandlerService.COMPONENT_NAME}.Logout`,
      () => {
        this.store.dispatch(new SetShowBiometricDialog(false));
        void this.executeLogoutUserSteps(true);
      },
      () => {},
    );
  }

  /** Ends with the login page. Whoever asks for it while the steps run waits for the same end. */
  executeLogoutUserSteps(moveToBackground = false): Promise<void> {
    return (this.runningLogout ??= this.logout(moveToBackground).finally(() => (this.runningLogout = undefined)));
  }

  private async logout(moveToBackground: boolean): Promise<void> {
    if (!PAGES_AFTER_LOGOUT.includes((await this.getCurrentRoute()) ?? '')) {
      // Gateway and backend may take half a minute. Until then nobody is to read what the person has left.
      hidePresentPage();
    }
    await this.sideMenu.close();
    await this.loginHandler.logoutUser();
    if (this.store.selectSnapshot(SessionState.isBrowser)) {
      await this.startAfresh();
    }
    this.toaster.closeActiveToastWithYesNoButtons();
    this.modalHandler.closeAllModals();
    if (this.store.selectSnapshot(SessionState.routingDisabled)) {
      // The page about the insecure connection stays until the app is started again.
      return;
    }
    await this.navigate([RoutePaths.LOGIN_ROUTE_URL], {
      replaceUrl: true,
      state: { moveToBackground: moveToBackground && (await this.deviceInfo.isAndroid()) },
    });
  }

  /** A browser starts as if the page had been loaded anew. */
  private async startAfresh(): Promise<void> {
    this.startUp.resetState();
    await this.startUp.initializeApp();
    await firstValueFrom(this.store.dispatch([new LoadSubmissions(), new LoadDocuments(), new LoadServiceRequests()]));
    await this.reInitializeAppAfterLogoutInBrowser();
  }

  async reInitializeAppAfterLogoutInBrowser(): Promise<void> {
    if (this.store.selectSnapshot(SessionState.isBrowser)) {
      this.store.dispatch([new ResetAppState(), new WebpostfachResetTanRequestState(), new ResetDeviceRegistrationState()]);
      this.startUp.generateDeviceIdIfNecessary();
    }
  }

  // Where a page was opened that returns there

  set1x1PageCalledFromRoute(): Promise<void> {
    return this.calledFrom.remember('page1x1');
  }
  setContactPageCalledFromRoute(): Promise<void> {
    return this.calledFrom.remember('contactPage');
  }
  setFaqPageCalledFromRoute(): Promise<void> {
    return this.calledFrom.remember('faqPage');
  }
  setMenuPageCalledFromRoute(): Promise<void> {
    return this.calledFrom.remember('menuPage');
  }
  setForecastPageCalledFromRoute(): Promise<void> {
    return this.calledFrom.remember('forecastPage');
  }
  setHelpPageCalledFromRoute(): Promise<void> {
    return this.calledFrom.remember('helpPage');
  }
  clear1x1PageCalledFromRoute(): void {
    this.calledFrom.clear('page1x1');
  }
  clearContactPageCalledFromRoute(): void {
    this.calledFrom.clear('contactPage');
  }
  clearFaqPageCalledFromRoute(): void {
    this.calledFrom.clear('faqPage');
  }
  clearMenuPageCalledFromRoute(): void {
    this.calledFrom.clear('menuPage');
  }
  clearForecastPageCalledFromRoute(): void {
    this.calledFrom.clear('forecastPage');
  }
  clearHelpPageCalledFromRoute(): void {
    this.calledFrom.clear('helpPage');
  }

  private log(...values: unknown[]): void {
    this.logger.log(RoutingHandlerService.COMPONENT_NAME, ...values);
  }
}
