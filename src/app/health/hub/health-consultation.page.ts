/*
 * Offers ways to get medical advice: two pages inside the app and two websites outside it. A tap
 * is tracked under this page's name first, and then the routing handler or the URL opener is given
 * the target. Coverage is read from the store as a signal, so the template can add offers while
 * the page is open.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { AppState } from '../../core/app-state/app.state';
import { HEALTH_PHONE_ROUTE_URL, KALVIDO_ROUTE_URL } from '../../core/navigation/route-paths';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { TEXTS } from '../../core/texts/text-table';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { ImageNavigationItemComponent } from '../../ui/info/image-navigation-item.component';

/** Where medical questions are answered: by phone for everybody, in other ways with full coverage. */
@Component({
  selector: 'app-health-consultation-page',
  imports: [IconComponent, ImageNavigationItemComponent, IonContent, TextHeaderComponent],
  templateUrl: './health-consultation.page.html',
  styles: `
    app-icon {
      color: var(--app-text-title);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HealthConsultationPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'HealthConsultationPage';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly urlOpener = inject(UrlOpenerService);
  private readonly routingHandler = inject(RoutingHandlerService);

  protected readonly texts = TEXTS.healthConsultation;
  /**
   * A signal rather than a snapshot, because the coverage may be told after the first rendering.
   * The page then goes from one navigation item to two.
   */
  protected readonly isFullCoverage = inject(Store).selectSignal(AppState.isFullCoverage);

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(HealthConsultationPage.COMPONENT_NAME);
  }

  protected goToHealthphonePage(): void {
    this.leadTo(HEALTH_PHONE_ROUTE_URL, 'StartHealthPhonePage');
  }

  protected goToKalvidoPage(): void {
    this.leadTo(KALVIDO_ROUTE_URL, 'StartKalvidoPage');
  }

  /**
   * The address comes from the text table, while the tracked name is fixed here. Changing one does
   * not change the other.
   */
  protected openSpecialistsPage(): void {
    this.track('Sundrelo');
    void this.urlOpener.openInExternalBrowser(this.texts.teaserSpecialistsLink);
  }

  protected openDrugsPage(): void {
    this.track('Velkaro');
    void this.urlOpener.openInExternalBrowser(this.texts.teaserDrugsLink);
  }

  protected back(): void {
    void this.routingHandler.navigateBack();
  }

  /**
   * Tracking comes before navigation, and the spec compares that order. In Angular's router,
   * replaceUrl overwrites the current history entry instead of adding one, so the way back is left
   * to the routing handler in back().
   */
  private leadTo(page: string, trackedAs: string): void {
    this.track(trackedAs);
    void this.routingHandler.navigate([page], { replaceUrl: true });
  }

  /**
   * Joins page and action with a dot, as in HealthConsultationPage.StartKalvidoPage.
   */
  private track(action: string): void {
    this.webtrekk.trackAction(`${HealthConsultationPage.COMPONENT_NAME}.${action}`);
  }
}
