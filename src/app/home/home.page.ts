/*
 * Supplies the home page's template with a greeting, hints and news from the store, and turns taps
 * into tracking, actions and navigation. What is displayed is read through signals, so a changed
 * state reaches the page without further calls. The choice of news runs the other way: an effect
 * sends the tenant, channel and coverage to the store, and the page reads the news back from
 * there. Apart from the timeline, which has its own opener, the routes are reached through one
 * private method.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { Store } from '@ngxs/store';
import { AccountDeletionHintComponent } from '../account/deletion/account-deletion-hint.component';
import { WebtrekkService } from '../core/analytics/webtrekk.service';
import { AppState } from '../core/app-state/app.state';
import { FeatureToggleService } from '../core/config/feature-toggle.service';
import { HELTRAVA_CONFIG } from '../core/config/level-config';
import { DIGITAL_DOCUMENT_CONSENT_ROUTE_URL, ENTER_ACTIVATION_CODE_ROUTE_URL, NEWS_ROUTE_URL } from '../core/navigation/route-paths';
import { SetCurrentNewsCardId, SetCurrentNewsFilter } from '../core/session-state/session.actions';
import { SessionState } from '../core/session-state/session.state';
import { escapeMarkup } from '../core/texts/markup';
import { TranslatePipe } from '../core/texts/translate.pipe';
import { UserState } from '../core/user-state/user.state';
import { ContactHandlerService } from '../menu/support/contact-handler.service';
import { RoutingHandlerService } from '../shell/navigation/routing-handler.service';
import { TimelineOpenerService } from '../shell/navigation/timeline-opener.service';
import { ReadFailedListsAgain } from '../postbox/entries/timeline-entries.actions';
import { PostboxInfoAction } from '../postbox/entries/timeline-view.model';
import { ActionHintComponent } from '../ui/action-hint/action-hint.component';
import { PicturedBackgroundHeaderPageComponent } from '../ui/pictured-page/pictured-background-header-page.component';
import { TourStepDirective } from '../ui/tour/tour-step.directive';
import { CoverageService } from '../core/user-state/coverage.service';
import { NewsSliderComponent } from './news/news-slider.component';
import { PostboxInfoComponent } from './postbox-info/postbox-info.component';

/** The hint of this page, and the one that says the same in the place of protected pages */
const AUTH_LEVEL_HINTS = ['authlevelHomepage', 'authlevel'];

/** The first page after signing in: what has happened to one's papers, what is left to do, and news. */
@Component({
  selector: 'app-home-page',
  imports: [
    AccountDeletionHintComponent,
    ActionHintComponent,
    NewsSliderComponent,
    PicturedBackgroundHeaderPageComponent,
    PostboxInfoComponent,
    TourStepDirective,
    TranslatePipe,
  ],
  templateUrl: './home.page.html',
  styleUrl: './home.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomePage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'HomePage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly timeline = inject(TimelineOpenerService);
  private readonly featureToggles = inject(FeatureToggleService);

  /**
   * Read once, as the tenant comes from the configuration and not from a signal.
   */
  protected readonly isOstrela = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';
  protected readonly greeting = inject(ContactHandlerService).followWelcomeMessage();
  private readonly nameOfUser = this.store.selectSignal(UserState.nameOfUser);
  /** Empty when the person's data could not be read: the greeting does without. */
  protected readonly name = computed(() => {
    const name = this.nameOfUser();
    // Escaped because the name may contain characters that would otherwise count as markup. The
    // comma is part of the value, so that an empty name leaves no lone comma behind.
    return name ? `${escapeMarkup(name)},` : '';
  });

  protected readonly isUserPKV = this.store.selectSignal(AppState.isUserPKV);
  protected readonly authLevel2 = this.store.selectSignal(UserState.authLevel2);
  protected readonly postboxActivated = this.store.selectSignal(UserState.postboxConsented);
  private readonly dateOfAccountDeletion = this.store.selectSignal(UserState.dateOfAccountDeletion);
  private readonly closedHints = this.store.selectSignal(SessionState.closedHints);
  /**
   * Needs an account below level 2, no deletion date and neither hint closed. Closing "authlevel"
   * on a protected page therefore hides the request here too. If there is no list of closed hints,
   * none counts as closed.
   */
  protected readonly authLevelHintVisible = computed(
    () => !this.authLevel2() && !this.dateOfAccountDeletion() && !AUTH_LEVEL_HINTS.some(hint => this.closedHints()?.includes(hint)),
  );

  /** Absent until they have been read. */
  protected readonly news = this.store.selectSignal(SessionState.getContentForNewsCard);

  private readonly distributionChannel = this.store.selectSignal(UserState.distributionChannel);
  protected readonly coverage = inject(CoverageService);

  constructor() {
    // The channel and the coverage are read inside the effect, so a change of either sends a new
    // filter. For OSTRELA the first argument is false. NGXS carries out a dispatch without a
    // subscription.
    effect(() =>
      this.store.dispatch(new SetCurrentNewsFilter(!this.isOstrela, this.distributionChannel(), this.coverage.isFullCoverage())),
    );
  }

  /**
   * Ionic calls this each time the page is about to appear, also when it was kept in the
   * background and the constructor does not run again. Work that belongs to each visit has its
   * place here.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(HomePage.COMPONENT_NAME);
    this.store.dispatch(new ReadFailedListsAgain());
  }

  /**
   * The action ends up in the tracked name and also goes to the timeline: "general" is counted as
   * "HomePage.Dashboard.general".
   */
  protected goToTimelinePageForNotification(action: PostboxInfoAction): void {
    this.webtrekk.trackAction(`${HomePage.COMPONENT_NAME}.Dashboard.${action}`);
    void this.timeline.open(action);
  }

  /** Accounts that are not activated yet are led to the activation code first. */
  protected startPostboxAuthorization(): void {
    this.open(DIGITAL_DOCUMENT_CONSENT_ROUTE_URL);
  }

  protected startAuthorization(): void {
    // The flags travel as navigation state and not in the address. The first follows the feature
    // toggle, so with "hasEvk" switched on it is true.
    this.open(ENTER_ACTIVATION_CODE_ROUTE_URL, {
      continueToEvkConsent: this.featureToggles.featureEnabled('hasEvk'),
      continueToDocumentConsent: false,
    });
  }

  protected openNewsModal(id: string): void {
    this.webtrekk.trackAction(`${HomePage.COMPONENT_NAME}.News`);
    // Has to come before the navigation, because the route itself does not say which item was
    // tapped.
    this.store.dispatch(new SetCurrentNewsCardId(id));
    this.open(NEWS_ROUTE_URL);
  }

  /**
   * Without a state the option is passed as undefined. With replaceUrl the router replaces the
   * current history entry instead of adding one. The result is discarded, so callers cannot wait
   * for the navigation to end.
   */
  private open(route: string, state?: Record<string, unknown>): void {
    void this.routingHandler.navigate([route], { replaceUrl: true, state });
  }
}
