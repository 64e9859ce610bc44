/*
 * Shows a card and, when it is started, picks the action by comparing the `type` word with fixed
 * lists. Types left to the page just emit the output; the others are tracked first and then lead
 * to the help page or out of the app. The same lists decide how the card is shown, so a new word
 * affects both look and action. Link, icon name and help buttons come from the one `texts` record.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { followWindowWidth } from '../../core/common/window-width';
import { SUPPORT_HELP_ROUTE_URL } from '../../core/navigation/route-paths';
import { AppStoreHandlerService, AppStoreKey } from '../../core/platform/app-store-handler.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SetHelpPageButtons } from '../../core/session-state/session.actions';
import { StarterCardTexts } from '../../core/texts/text-records.model';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { IconComponent } from '../../ui/icon/icon.component';
import { STARTER_CARD_ICONS, STARTER_CARD_PICTURES } from './starter-card-icons';

const LEFT_TO_THE_PAGE: readonly string[] = ['PageNavigation', 'PageNavigationTop', 'MenuTopic'];
const HELP: readonly string[] = ['Help', 'HelpSmall'];
const OPENED_ELSEWHERE: readonly string[] = ['AppOrAppStore', 'AppOrBrowser', 'BrowserOnly'];
/**
 * "HelpSmall" and the two "PageNavigation" types are absent on purpose of width alone: they behave
 * like their neighbours but do not get the full-width class.
 */
const AS_WIDE_AS_THE_PAGE: readonly string[] = ['Help', 'MenuTopic'];

/**
 * A card that starts one thing, by its type:
 * - "AppOrAppStore", "AppOrBrowser", "BrowserOnly": a partner's app, or where to get it; a web page
 * - "Help", "HelpSmall": the help page
 * - "PageNavigation", "PageNavigationTop", "MenuTopic": what the page does on `onClickEvent`
 * - "Telephone", and any other word: a call
 */
@Component({
  selector: 'app-app-starter-card',
  imports: [IconComponent, NgTemplateOutlet, UnbrokenPipe],
  templateUrl: './app-starter-card.component.html',
  styleUrl: './app-starter-card.component.css',
  host: {
    '[class.floating]': 'floating()',
    '[class.full-width]': 'isFullWidth()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AppStarterCardComponent {
  static readonly COMPONENT_NAME = 'AppStarterCardComponent';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly appStore = inject(AppStoreHandlerService);
  private readonly urlOpener = inject(UrlOpenerService);
  private readonly routingHandler = inject(RoutingHandlerService);

  readonly type = input('AppOrBrowser');
  /** Overlaps what stands above it by half its height. */
  readonly floating = input(true, { transform: booleanAttribute });
  readonly texts = input.required<StarterCardTexts>();
  readonly onClickEvent = output<void>();

  private readonly windowWidth = followWindowWidth();
  /**
   * The limit itself belongs to the larger icon: a width of 767 gives 24, 768 gives 32.
   */
  protected readonly iconSize = computed(() => (this.windowWidth() < 768 ? 24 : 32));
  protected readonly icon = computed(() => STARTER_CARD_ICONS[this.texts().icon]);
  /**
   * Icon and picture are looked up by the same name in separate tables: "iconQarn" has a picture
   * and no icon, "iconHelp" the reverse, and an unknown name gives undefined for both.
   */
  protected readonly picture = computed(() => STARTER_CARD_PICTURES[this.texts().icon]);
  /**
   * A call is whatever none of the three lists holds: "Telephone" gives true, "HelpSmall" false. A
   * new type that is no call must therefore be added to one of them.
   */
  protected readonly isCall = computed(() => ![...LEFT_TO_THE_PAGE, ...HELP, ...OPENED_ELSEWHERE].includes(this.type()));
  protected readonly isFullWidth = computed(() => AS_WIDE_AS_THE_PAGE.includes(this.type()));

  protected async startApp(): Promise<void> {
    const type = this.type();
    // Returns before trackAction, so this path records nothing itself.
    if (LEFT_TO_THE_PAGE.includes(type)) {
      this.onClickEvent.emit();
      return;
    }
    this.trackAction();
    await (HELP.includes(type) ? this.openHelpPage() : this.openElsewhere(type));
  }

  protected trackAction(): void {
    this.webtrekk.trackAction(`${AppStarterCardComponent.COMPONENT_NAME}.${this.texts().trekkingId}`);
  }

  private async openHelpPage(): Promise<void> {
    // Sent before the page opens, and as an empty list when the texts name no buttons.
    this.store.dispatch(new SetHelpPageButtons(this.texts().helpButtons ?? []));
    // Awaited before navigating, because afterwards the current route would be the help page
    // itself.
    await this.routingHandler.setHelpPageCalledFromRoute();
    await this.routingHandler.navigate([SUPPORT_HELP_ROUTE_URL], { replaceUrl: true });
  }

  private async openElsewhere(type: string): Promise<void> {
    const { appName, webLinkUrl } = this.texts();
    if (type === 'BrowserOnly') {
      await this.urlOpener.openInExternalBrowser(webLinkUrl);
    } else if (type === 'AppOrAppStore') {
      await this.appStore.startAppOrGotoAppStore(appName as AppStoreKey, webLinkUrl);
    } else {
      // Reached by "AppOrBrowser", the default, and by any word not tested above.
      await this.appStore.startAppOrOpenUrl(appName as AppStoreKey, webLinkUrl);
    }
  }
}
