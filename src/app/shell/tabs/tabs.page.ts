import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular';
import { RouterState } from '@ngxs/router-plugin';
import { Store } from '@ngxs/store';
import { AppState } from '../../core/app-state/app.state';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { RECORD_SUBMISSION_ROUTE_URL } from '../../core/navigation/route-paths';
import {
  RequestAppRatingDialog,
  ScrollPageToTop,
  SetReceiptTypeToRecord,
  SetSelectedTabPageUrl,
} from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { SetPostboxInfoActionAtStartup, SetScrollPosition } from '../../timeline/timeline-entries.actions';
import { IconComponent } from '../../ui/icon/icon.component';
import { markItemAsSelected } from '../../ui/side-menu/side-menu';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { MaintenanceHandlerService } from '../status-pages/maintenance-handler.service';
import { TAB_PAGES } from './tab-pages';
import { CONTRACT_TAB, HEALTH_TAB, HOME_TAB, TIMELINE_TAB, Tab } from './tabs';

/** Leaving one of these is a moment at which a user may like to be asked for a rating. */
const TABS_WORTH_A_RATING = ['contract', 'health'];

/** The frame of every page with the tab bar: along the bottom of a phone, at the left of a wide window. */
@Component({
  selector: 'app-tabs',
  imports: [IconComponent, IonRouterOutlet, NgTemplateOutlet, TranslatePipe],
  templateUrl: './tabs.page.html',
  styleUrl: './tabs.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabsPage {
  static readonly COMPONENT_NAME = 'TabsPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly maintenanceHandler = inject(MaintenanceHandlerService);
  private readonly errorMessages = inject(ErrorMessageMapperService);
  private readonly sideMenu = inject(SideMenuService);
  private readonly pages = inject(TAB_PAGES);

  protected readonly isOstrela = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';
  protected readonly isBrowser = this.store.selectSnapshot(SessionState.isBrowser);
  protected readonly submissionEnabled =
    this.featureToggles.featureEnabled('submissionEnabled') &&
    inject(Router).config.some(({ path }) => `/${path}` === RECORD_SUBMISSION_ROUTE_URL);

  protected readonly tabsBeforePlus = this.existing(HOME_TAB, TIMELINE_TAB);
  protected readonly tabsAfterPlus = this.existing(
    this.featureToggles.featureEnabled('contractEnabled') && CONTRACT_TAB,
    this.featureToggles.featureEnabled('healthAreaEnabled') && !this.isOstrela && HEALTH_TAB,
  );

  private readonly url = this.store.selectSignal(RouterState.url);
  protected readonly selectedTab = computed(() => this.url()?.split(/[/?]/)[2]);
  protected readonly hasNewBasics = this.store.selectSignal(AppState.insurance1x1MarkerState);
  protected readonly hasUnsentSubmission = this.store.selectSignal(
    (state: { unsentSubmissions?: { unsentSubmission?: unknown } }) => !!state.unsentSubmissions?.unsentSubmission,
  );

  protected async handleTabClick(tab: Tab): Promise<void> {
    const selectedTab = this.selectedTab();
    this.webtrekk.trackAction(tab.trackingName);
    this.store.dispatch(new SetSelectedTabPageUrl(tab.path));
    if (selectedTab === tab.name) {
      await this.returnToTop(tab);
      return;
    }
    this.checkAppRatingRequest(selectedTab);
    if (tab === TIMELINE_TAB) {
      this.store.dispatch(new SetPostboxInfoActionAtStartup('general'));
    }
    await this.routingHandler.navigate([tab.path], { replaceUrl: true });
  }

  /** The recording page then asks for the kind of receipt. */
  protected async handleFotoClick(): Promise<void> {
    this.webtrekk.trackAction('tabbar.RecordSubmission');
    try {
      if (await this.maintenanceHandler.checkSubmissionMaintenanceError()) {
        return;
      }
    } catch (error) {
      this.store.dispatch(new ShowMessageAsToast(this.errorMessages.getErrorMessageFor(error), 'Error'));
      return;
    }
    this.store.dispatch(new SetReceiptTypeToRecord('selection'));
    await this.routingHandler.navigate([RECORD_SUBMISSION_ROUTE_URL], { replaceUrl: true });
  }

  protected async handleOstrelaMenuClick(): Promise<void> {
    await this.routingHandler.setMenuPageCalledFromRoute();
    markItemAsSelected('');
    await this.sideMenu.open();
  }

  /** The selected tab was chosen again. */
  private async returnToTop(tab: Tab): Promise<void> {
    if (tab === TIMELINE_TAB) {
      this.store.dispatch([new ScrollPageToTop('timeline'), new SetScrollPosition(0)]);
    }
    if (this.url() !== tab.path) {
      await this.routingHandler.navigate([tab.path], { replaceUrl: true }, true);
    }
  }

  private checkAppRatingRequest(leftTab = ''): void {
    if (this.featureToggles.featureEnabled('appRating') && TABS_WORTH_A_RATING.includes(leftTab)) {
      this.store.dispatch(new RequestAppRatingDialog(true));
    }
  }

  private existing(...tabs: (Tab | false)[]): Tab[] {
    return tabs.filter(tab => tab !== false).filter(({ name }) => name in this.pages);
  }
}
