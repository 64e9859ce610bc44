import { Directive, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { StarterCardTexts } from '../../core/texts/text-records.model';
import { TEXTS } from '../../core/texts/text-table';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SlideClick } from '../info-slider/info-slide.component';

/** What the text table has for every partner. */
interface PartnerTexts {
  title: string;
  teaserPageText: string;
  appStarterCardTexts: StarterCardTexts;
  /** Above the slides */
  infosLabel?: string;
}

/** The networks on a social-media slide, by their number. */
const NETWORKS: Partial<Record<number, string>> = {
  1: TEXTS.socialmedia.facebookLinkUrl,
  2: TEXTS.socialmedia.instagramLinkUrl,
  3: TEXTS.socialmedia.youtubeLinkUrl,
};

/** Presents a health service or a partner of the insurer. What such pages look like says `PartnerFrameComponent`. */
@Directive()
export abstract class PartnerPage implements ViewWillEnter {
  protected readonly webtrekk = inject(WebtrekkService);
  protected readonly urlOpener = inject(UrlOpenerService);
  private readonly routingHandler = inject(RoutingHandlerService);

  /** Its name in the analytics. */
  abstract readonly pageName: string;
  abstract readonly texts: PartnerTexts;

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(this.pageName);
  }

  async back(): Promise<void> {
    await this.routingHandler.navigateBack();
  }

  infoSliderClicked({ slideId, data }: SlideClick): void {
    const address = data && NETWORKS[data];
    if (slideId.startsWith('socialmedia-') && address) {
      this.webtrekk.trackAction(`${this.pageName}.socialmedia.${data}`);
      void this.urlOpener.openInExternalBrowser(address);
    }
  }
}
