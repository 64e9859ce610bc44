/*
 * Frames the adviser's contact card and the help cards as a page with a header that can go back or
 * close. The content comes from the two child components; the page itself hands the help texts
 * down and handles the header's events. Both ways out reset the check-password data in the store
 * before the menu helper takes over, and closing is tracked as well.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { TEXTS } from '../../core/texts/text-table';
import { ResetCheckPasswordData } from '../../menu/settings/setup.actions';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { HelpCardsComponent } from './help-cards.component';
import { ZelvPartnerComponent } from './zelv-partner.component';

/** How customers of the exclusive channel reach their financial adviser. A page of the side menu. */
@Component({
  selector: 'app-distribution-partner-info',
  imports: [HelpCardsComponent, IonContent, TextHeaderComponent, ZelvPartnerComponent],
  template: `
    <app-text-header
      headerType="CLOSABLE_HEADER"
      backButtonType="MANUAL_BACK"
      pageId="distributionPartnerInfoHeaderId"
      [pageTitle]="texts.pageTitle"
      (manualBackButtonClickedEvent)="backToMenu()"
      (closeButtonClickedEvent)="closeMenu()"
    />
    <ion-content id="distributionPartnerInfoPageId">
      <app-zelv-partner />
      <app-help-cards [texts]="texts.helpStarterCardTexts" />
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: var(--app-surface-alt);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DistributionPartnerInfoPage implements ViewWillEnter {
  /**
   * Prefix of the names under which this page is tracked; changing it changes those names.
   */
  static readonly COMPONENT_NAME = 'DistributionPartnerInfoPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly menuHelper = inject(MenuHelper);

  protected readonly texts = TEXTS.distributionPartnerInfo;

  constructor() {
    // `inject` works here because a constructor runs in an injection context. The promise is not
    // awaited, so the page is built without waiting for it.
    void inject(RoutingHandlerService).setHelpPageCalledFromRoute();
  }

  /**
   * Ionic calls this each time the page is about to come into view, also when it returns to a page
   * kept in the stack, where the constructor would not run again.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(DistributionPartnerInfoPage.COMPONENT_NAME);
  }

  protected backToMenu(): void {
    this.store.dispatch(new ResetCheckPasswordData());
    void this.menuHelper.onManualBackButtonClickedEvent(true);
  }

  protected closeMenu(): void {
    // Yields `DistributionPartnerInfoPage.NeinAbbrBut`. Going back has no such entry of its own
    // here.
    this.webtrekk.trackAction(`${DistributionPartnerInfoPage.COMPONENT_NAME}.NeinAbbrBut`);
    this.store.dispatch(new ResetCheckPasswordData());
    void this.menuHelper.onCloseButtonClickedEvent(true);
  }
}
