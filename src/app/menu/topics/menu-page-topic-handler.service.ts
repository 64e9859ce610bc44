/*
 * Turns a tap on a menu entry, or a call from another page, into a modal page. Each opener ends in
 * open, which marks the entry, loads the page and creates its modal, and goes on to show only if
 * the user has not chosen otherwise meanwhile. From then on the page is held in openPages, which
 * decides the window's title and how long a place of call is remembered. When the modal closes,
 * afterClosing tidies up and lets the role pick a reaction from the page's settings. The imprint
 * and the version open no such page and just borrow the marking and tracking.
 */
import { ErrorHandler, Injectable, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { Store } from '@ngxs/store';
import { combineLatest, filter, map, pairwise, startWith } from 'rxjs';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { AppState } from '../../core/app-state/app.state';
import { sleep } from '../../core/common/helpers';
import { once } from '../../core/common/once';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SetSelectedSupportTopic } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { escapeMarkup, plainText } from '../../core/texts/markup';
import { TextProviderService } from '../../core/texts/text-provider.service';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { CalledFromRoutes } from '../../shell/navigation/called-from-routes';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { PageTitleStrategy } from '../../shell/navigation/page-title-strategy';
import { markItemAsSelected } from '../../ui/side-menu/side-menu';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { shutOffPagesBelow } from './pages-below';
import { Closing, TOPIC_PAGES, TopicPage, TopicPageName } from './topic-pages';

/**
 * Angular sets ng-dirty once the user has changed a control. Checkboxes are left out, so a tick
 * alone does not hold a page open.
 */
const TYPED_TEXT = 'textarea.ng-dirty, input.ng-dirty:not([type=checkbox])';
const FEEDBACK_AFTER_DELETION = 5;
/**
 * In milliseconds, counted from when the call that opens the browser has returned.
 */
const IMPRINT_OPENS_WITHIN = 1000;

/** Opens what the entries of the side menu stand for; other pages lead to the same places through it. */
@Injectable({ providedIn: 'root' })
export class MenuPageTopicHandlerService {
  static readonly COMPONENT_NAME = 'MenuPageTopicHandlerService';

  /**
   * Comes through a token, so a test can put in a table whose pages load something simpler.
   */
  private readonly pages = inject(TOPIC_PAGES);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly modalController = inject(ModalController);
  private readonly modalHandler = inject(ModalHandlerService);
  private readonly calledFromRoutes = inject(CalledFromRoutes);
  private readonly menuHelper = inject(MenuHelper);
  private readonly pageTitle = inject(PageTitleStrategy);
  private readonly sideMenu = inject(SideMenuService);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly texts = inject(TextProviderService);
  private readonly toaster = inject(ToasterService);
  private readonly urlOpener = inject(UrlOpenerService);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);

  /**
   * A Map keeps the order of insertion, so the last value is the topmost page. A page is entered
   * before it is presented and taken out first thing after it has closed.
   */
  private readonly openPages = new Map<HTMLIonModalElement, TopicPage>();
  /**
   * Set from the start of show until the page is there. While a page is still loading it is not
   * set; then the newest choice wins instead.
   */
  private pageMovingIn?: TopicPageName;

  /**
   * The menu and the support pages remember where they were called, for their way back. When the last of them has been
   * left, no later page may close to that place.
   */
  readonly initialize = once(async () => {
    // The address after redirects is used, so plain '/support' counts as the topic selection it
    // leads to. The first false is needed because combineLatest stays silent until both sources
    // have given a value.
    const isSupportRoute$ = this.router.events.pipe(
      filter(event => event instanceof NavigationEnd),
      map(({ urlAfterRedirects }) => urlAfterRedirects.startsWith('/support/')),
      startWith(false),
    );
    // Menu and support pages count as one area, and the places are cleared on the step out of it.
    // From '/support/help' to '/support/faq' the pair is true, true and nothing happens; on to
    // '/tabs/timeline' it is true, false and all three are forgotten.
    combineLatest([this.store.select(SessionState.isMenuOpen), isSupportRoute$])
      .pipe(
        map(([isMenuOpen, isSupportRoute]) => isMenuOpen || isSupportRoute),
        pairwise(),
        filter(([before, now]) => before && !now),
      )
      .subscribe(() => (['contactPage', 'faqPage', 'menuPage'] as const).forEach(page => this.calledFromRoutes.clear(page)));
  });

  // The pages. Those with a selector mark the menu entry that it names; none waits until its page is shown.
  readonly openSetupPage = this.opener('SetupPage');
  readonly openTopicSelectionAppPage = this.opener('TopicSelectionAppPage', { calledFromMenu: true });
  readonly openFAQPage = this.opener('FaqPage', { calledFromMenu: true });
  readonly openDeleteAccountInfoPage = this.opener('DeleteAccountInfoPage');
  readonly openLegalPage = this.opener('LegalPage');
  readonly openChangeUsernamePage = this.opener('ChangeUsernamePage');
  readonly openChangePasswordPage = this.opener('ChangePasswordPage');
  readonly openManageDigitalConsentDispatcherPage = this.opener('ConsentDispatcherPage');
  readonly openManageDigitalConsentPage = this.opener('ManageDigitalConsentPage');
  readonly openManageDseConsentPage = this.opener('ManageDseConsentPage');
  readonly openDistributionPartnerPage = this.opener('DistributionPartnerInfoPage');
  readonly openContactPage = this.opener('ContactPage', { calledFromMenu: true });
  readonly openContactFormPage = this.opener('ContactFormPage', { calledFromMenu: true });
  /**
   * Whether the page was called from the menu is read from the selector: anything but undefined
   * means yes, even one that matches no entry.
   */
  readonly openFeedbackDispatcherPage = (selector?: string, presetValue?: number) =>
    void this.open('FeedbackDispatcherPage', selector, { calledFromMenu: selector !== undefined, presetValue });
  readonly openFeedbackPage = (selector?: string, presetValue?: number) =>
    void this.open('FeedbackPage', selector, { calledFromMenu: selector !== undefined, presetValue });
  /** Without a selector another page opens it, and the menu is none of its business. */
  readonly openUndeleteAccountPage = (selector?: string) =>
    void this.open('UndeleteAccountPage', selector, {}, selector === undefined ? {} : undefined);
  readonly openDeleteAccountConfirmPage = () => void this.open('DeleteAccountConfirmPage');
  readonly openDeleteAccountSuccessPage = (previousPostboxActivationState?: boolean) =>
    void this.open('DeleteAccountSuccessPage', undefined, { previousPostboxActivationState });

  /**
   * The topic is put into the store first, so that it is there when the form is created. Without a
   * selector the mark in the menu stays where it is.
   */
  openAppSupportPage(): void {
    this.store.dispatch(new SetSelectedSupportTopic({ id: 'general' }));
    this.openContactFormPage();
  }

  /**
   * The menu is closed before the form opens, so the closing cannot take the new page along. The
   * form is then told that it was not called from the menu.
   */
  async closeOpenPopUpsAndOpenFeedbackPage(): Promise<void> {
    await this.menuHelper.onCloseButtonClickedEvent(true);
    this.openFeedbackPage(undefined, FEEDBACK_AFTER_DELETION);
  }

  /**
   * Also calls off a page that is still loading: its wish no longer holds, so it is not shown
   * later over a closed menu.
   */
  closeMenuOverlay(): Promise<boolean> {
    return this.sideMenu.close();
  }

  /** The entry stays marked until the other page is there, at most for a second: not every browser tells. */
  async openImprint(selector?: string): Promise<void> {
    markItemAsSelected(selector);
    this.trackAction('Impressum');
    // Makes one callback for each of the two listeners; each takes the mark off and removes its
    // own listener.
    const unmark = (listener: 0 | 1) => () => {
      markItemAsSelected('');
      void listeners[listener]?.remove();
    };
    const listeners = await this.urlOpener.openInInternalBrowser(TEXTS.menu.imprintLink, unmark(0), unmark(1));
    await sleep(IMPRINT_OPENS_WITHIN);
    markItemAsSelected('');
  }

  /**
   * The mark is set at once, before the version has been gathered, and the toast receives the
   * callback that takes it off.
   */
  async openVersionPopUp(selector?: string): Promise<void> {
    markItemAsSelected(selector);
    this.trackAction('Version');
    const unmark = () => markItemAsSelected('');
    this.toaster.presentToastWithAcceptButton(
      TEXTS.versioninfo.title,
      await this.getVersion(),
      MenuPageTopicHandlerService.COMPONENT_NAME,
      unmark,
      true,
    );
  }

  /** As mark-up. */
  async getVersion(): Promise<string> {
    // A missing channel becomes an empty string, which is not among the known letters and so shows
    // as a question mark.
    const channel = this.store.selectSnapshot(UserState.distributionChannel) ?? '';
    const program = this.store.selectSnapshot(SessionState.isBrowser) ? 'Webpostfach' : await this.getAppWithVersion();
    // Escaped before the advisor's text is added, because that text brings its own mark-up, which
    // has to stay. In the app this gives 'Heltrava - 2.1.0 (42) - E', in the browser 'Webpostfach
    // - B'.
    const version = escapeMarkup(`${program} - ${['D', 'B', 'E'].includes(channel) ? channel : '?'}`);
    return version + (this.store.selectSnapshot(AppState.userIsVB) ? TEXTS.vbCode.versionInfoAdditionalText : '');
  }

  private async getAppWithVersion(): Promise<string> {
    const { deviceInfo } = this;
    return `${await deviceInfo.getAppName()} - ${await deviceInfo.getAppVersion()} (${await deviceInfo.getVersionCode()})`;
  }

  /**
   * Returns an arrow function, so the openers keep their object when they are handed on as
   * callbacks.
   */
  private opener(name: TopicPageName, inputs?: Record<string, unknown>): (selector?: string) => void {
    return selector => void this.open(name, selector, inputs);
  }

  private async open(name: TopicPageName, selector?: string, inputs?: Record<string, unknown>, closing?: Closing): Promise<void> {
    if (name === this.pageMovingIn) {
      return; // an impatient second tap
    }
    // The returned check holds until another page is chosen or the menu is closed. It has to be
    // taken before the loading starts, since it covers just what happens afterwards.
    const isWanted = this.sideMenu.choose();
    // Without a selector the present mark is left alone, while an empty string takes it off.
    markItemAsSelected(selector);
    const modal = await this.create(name, inputs).catch(error => {
      // If the user has moved on, the failure concerns nobody and the mark already belongs to
      // another entry. Otherwise an opener with a selector takes its mark off, and one without
      // leaves the menu as it was. The catch yields no modal, so nothing is shown.
      if (isWanted()) {
        markItemAsSelected(selector && '');
        this.errorHandler.handleError(error);
      }
    });
    if (modal && isWanted()) {
      await this.show(modal, name, closing);
    } else {
      // Ionic puts a modal into the document when it is created, so one that will not be presented
      // has to be taken out again.
      modal?.remove();
    }
  }

  private async show(modal: HTMLIonModalElement, name: TopicPageName, closing?: Closing): Promise<void> {
    const page = this.pages[name];
    this.pageMovingIn = name;
    // The flag is lifted even if a step fails; otherwise this page could not be opened again.
    try {
      if (page.action) {
        this.trackAction(page.action);
      }
      // The place is noted while the page is not yet on the stack. For the other kinds it is not
      // noted here.
      if (page.calledFrom === 'contactPage') {
        await this.calledFromRoutes.remember(page.calledFrom);
      }
      this.store.dispatch(new AddLogStatement('VISITED_PAGE', name));
      this.openPages.set(modal, page);
      this.modalHandler.pushModal(modal);
      // Waits until the modal is about to appear, and runs once for each modal.
      modal.addEventListener('ionModalWillPresent', () => shutOffPagesBelow(modal), { once: true });
      // Asked for before presenting, so that no closing is missed, and not awaited, because it
      // settles only when the page closes. A given closing replaces the page's own, even an empty
      // one, which then means no reaction.
      void modal.onDidDismiss().then(({ role }) => this.afterClosing(modal, page, closing ?? page.closing, role));
      this.showTitleOfTopmostPage();
      await modal.present();
    } finally {
      this.pageMovingIn = undefined;
    }
  }

  private async create(name: TopicPageName, inputs?: Record<string, unknown>): Promise<HTMLIonModalElement> {
    const { load, title } = this.pages[name];
    // The page is loaded before the modal exists. canDismiss may name the constant inside its own
    // assignment because it runs only when somebody wants to close.
    const modal: HTMLIonModalElement = await this.modalController.create({
      component: await load(),
      componentProps: inputs,
      cssClass: ['full-height', 'menu-modal'],
      animated: false,
      htmlAttributes: { 'aria-label': plainText(this.texts.getText(title) ?? '') },
      // A click beside the page is soon done, and must not throw away what somebody has typed.
      canDismiss: async (_, role) => role !== 'backdrop' || !modal.querySelector(TYPED_TEXT),
    });
    return modal;
  }

  private async afterClosing(modal: HTMLIonModalElement, page: TopicPage, closing: Closing, role?: string): Promise<void> {
    // The page leaves both lists before anything else, because the title and the place of call
    // depend on what is still open, and so does the page found on top for the last reaction.
    this.modalHandler.popModal(modal);
    this.openPages.delete(modal);
    this.showTitleOfTopmostPage();
    this.forgetWhereCalled(page);
    // With the Escape key the user steps back as with the arrow.
    const reaction = closing[(role === 'backdrop' ? 'backToMenu' : role) as keyof Closing] ?? closing.otherwise;
    // A role without an entry of its own falls back to otherwise; if that is missing too, nothing
    // happens and the mark stays.
    if (reaction === 'unmark') {
      markItemAsSelected('');
    } else if (reaction === 'closeMenu') {
      await this.closeMenuOverlay();
    } else if (reaction === 'closePageBelow') {
      // Its own reaction closes the menu.
      await (await this.modalController.getTop())?.dismiss(undefined, 'closeMenu');
    }
  }

  private showTitleOfTopmostPage(): void {
    // The page opened last lies on top. When none is left, the title of the current route comes
    // back.
    const page = [...this.openPages.values()].at(-1);
    if (page) {
      this.pageTitle.setTitle(page.title);
    } else {
      this.pageTitle.updateTitle(this.router.routerState.snapshot);
    }
  }

  /** A page of the same kind may still lie below, as the contact page does below its form. */
  private forgetWhereCalled({ calledFrom }: TopicPage): void {
    // The closed page must already be out of openPages, or it would find itself here and the place
    // would never be cleared. With the contact page still open below its form, the place stays.
    if (calledFrom && ![...this.openPages.values()].some(page => page.calledFrom === calledFrom)) {
      this.calledFromRoutes.clear(calledFrom);
    }
  }

  /**
   * Puts the component's name in front, so 'Setup' is counted as
   * 'MenuPageTopicHandlerService.Setup'.
   */
  private trackAction(name: string): void {
    this.webtrekk.trackAction(`${MenuPageTopicHandlerService.COMPONENT_NAME}.${name}`);
  }
}
