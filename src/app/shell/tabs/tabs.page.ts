import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, ElementRef, computed, effect, inject, signal } from '@angular/core';
import type { ViewDidEnter } from '@ionic/angular';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetShowHowTo } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { nextPaint } from '../../core/common/helpers';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { followCurrentUrl } from '../../core/navigation/current-url';
import { PageOutletDirective } from '../../core/navigation/pages-in-sight';
import { HEALTH_IGNORE_LOGINSTATE_ROUTE_URL, LOGIN_ROUTE_URL } from '../../core/navigation/route-paths';
import { DialogQueueService } from '../../core/overlay/dialog-queue.service';
import { RequestAppRatingDialog, ScrollPageToTop, SetSelectedTabPageUrl } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { UnsentSubmissionsState } from '../../submission/unsent/unsent-submissions.state';
import { SetPostboxInfoActionAtStartup, SetScrollPosition } from '../../postbox/entries/timeline-entries.actions';
import { IconComponent } from '../../ui/icon/icon.component';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { GuidedTourService } from '../../ui/tour/guided-tour.service';
import { TourStepDirective } from '../../ui/tour/tour-step.directive';
import { TourStepName } from '../../ui/tour/tour.model';
import { RecordingOpenerService } from '../navigation/recording-opener.service';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { giveFocusBack, takeOffMark } from './former-focus';
import { CONTRACT_TAB, HEALTH_TAB, HOME_TAB, TIMELINE_TAB, Tab } from './tabs';

/** Leaving one of these is a moment at which a user may like to be asked for a rating. */
const TABS_WORTH_A_RATING = ['contract', 'health'];

/** Those whose element is not on the screen are skipped. */
const TOUR_STEPS: TourStepName[] = [
  'welcomeStep',
  'submitButtonStep',
  'contractPageTabStep',
  'healthPageTabStep',
  'postboxInfoStep',
  'activateStep',
  'menuStep',
];
const DELAY_OF_TOUR = 1000;

/** The frame of every page with the tab bar: along the bottom of a phone, at the left of a wide window. */
@Component({
  selector: 'app-tabs',
  imports: [IconComponent, IonRouterOutlet, NgTemplateOutlet, PageOutletDirective, TourStepDirective, TranslatePipe],
  templateUrl: './tabs.page.html',
  styleUrl: './tabs.page.css',
  host: { '(focusin)': 'takeOffMark($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabsPage implements ViewDidEnter {
  static readonly COMPONENT_NAME = 'TabsPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly recordingOpener = inject(RecordingOpenerService);
  private readonly sideMenu = inject(SideMenuService);
  private readonly tour = inject(GuidedTourService);
  private readonly dialogs = inject(DialogQueueService);

  protected readonly isOstrela = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';
  protected readonly isBrowser = this.store.selectSnapshot(SessionState.isBrowser);
  protected readonly submissionEnabled = this.featureToggles.featureEnabled('submissionEnabled');

  protected readonly tabsBeforePlus = [HOME_TAB, TIMELINE_TAB];
  protected readonly tabsAfterPlus = [
    ...(this.featureToggles.featureEnabled('contractEnabled') ? [CONTRACT_TAB] : []),
    ...(this.featureToggles.featureEnabled('healthAreaEnabled') && !this.isOstrela ? [HEALTH_TAB] : []),
  ];

  private readonly url = followCurrentUrl();
  private readonly tabInSight = computed(() => this.url()?.split(/[/?]/)[2]);
  /** Its page is being made, which takes a slow phone half a second. */
  private readonly tappedTab = signal<Tab['name'] | undefined>(undefined);
  protected readonly selectedTab = computed(() => this.tappedTab() ?? this.tabInSight());
  protected readonly hasNewBasics = this.store.selectSignal(AppState.insurance1x1MarkerState);
  protected readonly unsentSubmission = this.store.selectSignal(UnsentSubmissionsState.currentSubmission);

  private readonly isTourWanted = this.store.selectSignal(AppState.isShowHowTo);
  private readonly isMenuOpen = this.store.selectSignal(SessionState.isMenuOpen);
  /** Only while its page is in sight. Whoever has left that, or opened something above it, meets the tour there later. */
  private readonly isTourDue = computed(
    () => !!this.isTourWanted() && this.url() === HOME_TAB.path && !this.isMenuOpen() && !this.dialogs.isAnyOpen(),
  );

  protected readonly takeOffMark = takeOffMark;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    this.prepareGuidedTour();
  }

  ionViewDidEnter(): void {
    giveFocusBack(this.host);
  }

  protected async handleTabClick(tab: Tab): Promise<void> {
    if (tab.name === this.tappedTab()) {
      return;
    }
    const tabInSight = this.tabInSight();
    this.webtrekk.trackAction(tab.trackingName);
    this.store.dispatch(new SetSelectedTabPageUrl(tab.path));
    if (tabInSight === tab.name) {
      this.tappedTab.set(undefined);
      await this.returnToTop(tab);
      return;
    }
    this.checkAppRatingRequest(tabInSight);
    if (tab === TIMELINE_TAB) {
      this.store.dispatch(new SetPostboxInfoActionAtStartup('general'));
    }
    await this.openTab(tab);
  }

  /** It is marked first. When its page is refused or cannot be loaded, the mark goes back. */
  private async openTab({ name, path }: Tab): Promise<void> {
    const url = this.url();
    this.tappedTab.set(name);
    await nextPaint();
    if (this.tappedTab() !== name) {
      return; // Another one was tapped meanwhile.
    }
    // A logout, a push message or the back button may have led elsewhere.
    if (this.url() === url) {
      await this.routingHandler.navigate([path], { replaceUrl: true });
    }
    this.tappedTab.update(tapped => (tapped === name ? undefined : tapped));
  }

  protected async handleFotoClick(): Promise<void> {
    this.tappedTab.set(undefined);
    this.webtrekk.trackAction('tabbar.RecordSubmission');
    await this.recordingOpener.open();
  }

  protected async handleOstrelaMenuClick(): Promise<void> {
    await this.routingHandler.setMenuPageCalledFromRoute();
    await this.sideMenu.open();
  }

  /** The selected tab was chosen again. */
  private async returnToTop(tab: Tab): Promise<void> {
    if (!this.store.selectSnapshot(SessionState.userLoggedIn)) {
      // Signed out in favour of the health record, with the page behind it still there. Every other tab leads to the login, too.
      await this.routingHandler.navigate([LOGIN_ROUTE_URL], { replaceUrl: true }, true);
      return;
    }
    if (tab === TIMELINE_TAB) {
      this.store.dispatch([new ScrollPageToTop('timeline'), new SetScrollPosition(0)]);
    }
    // The health tab has a second address for its first page.
    if (![tab.path, HEALTH_IGNORE_LOGINSTATE_ROUTE_URL].includes(this.url() ?? '')) {
      await this.routingHandler.navigate([tab.path], { replaceUrl: true }, true);
    }
  }

  /** Once after a first registration. Web mailbox and sister brand go without, and so does an account that never asked for it. */
  private prepareGuidedTour(): void {
    if (this.isBrowser || this.isOstrela || this.isTourWanted() === undefined) {
      this.store.dispatch(new SetShowHowTo(false));
    }
    effect(onCleanup => {
      if (this.isTourDue()) {
        const start = () => void this.tour.start(TOUR_STEPS, { doneButton: 'fertig', isDue: this.isTourDue });
        const timer = setTimeout(start, DELAY_OF_TOUR);
        onCleanup(() => clearTimeout(timer));
      }
    });
  }

  private checkAppRatingRequest(leftTab = ''): void {
    if (this.featureToggles.featureEnabled('appRating') && TABS_WORTH_A_RATING.includes(leftTab)) {
      this.store.dispatch(new RequestAppRatingDialog(true));
    }
  }
}
