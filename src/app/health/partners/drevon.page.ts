/*
 * Fills the partner frame with slides and, as content of its own, a web link whose picture opens
 * the partner's app. Taps on slides arrive in `infoSliderClicked`, which this page overrides, and
 * taps on the picture in `openDrevonApp`. Both count the tap first and then open something without
 * waiting for it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AppStoreHandlerService } from '../../core/platform/app-store-handler.service';
import { TEXTS } from '../../core/texts/text-table';
import { SlideClick } from '../info-slider/info-slide.component';
import { PartnerFrameComponent } from './partner-frame.component';
import { PartnerPage } from './partner-page';
import { WeblinkComponent } from './weblink.component';

/** The insurer's app for vital signs and care. */
@Component({
  selector: 'app-drevon-page',
  imports: [PartnerFrameComponent, WeblinkComponent],
  template: `
    <app-partner-frame picture="GirlWithRedJacket" starterType="BrowserOnly" [name]="texts.teaserPageTitle" [page]="this" [slides]="slides">
      <app-weblink [title]="texts.teaserContactTitle" [text]="texts.teaserContactText" (onLinkClickEvent)="openDrevonApp()">
        <img src="assets/pictures/partners/drevon.svg" alt="Drevon" width="88" height="88" />
      </app-weblink>
    </app-partner-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DrevonPage extends PartnerPage {
  static readonly COMPONENT_NAME = 'DrevonPage';

  readonly pageName = DrevonPage.COMPONENT_NAME;
  readonly texts = TEXTS.drevon;
  protected readonly slides = TEXTS.infoSliders.infoSlidersForDrevonPage;
  private readonly appStore = inject(AppStoreHandlerService);

  /** Its only social-media slide leads to a film. */
  override infoSliderClicked({ slideId, data }: SlideClick): void {
    // The inherited method is not called: there 1 means Facebook, here it means the film. Other
    // numbers, and slides whose id has another prefix, are neither counted nor opened.
    if (slideId.startsWith('socialmedia-') && data === 1) {
      this.webtrekk.trackAction(`${this.pageName}.DrevonVideo`);
      void this.urlOpener.openInExternalBrowser(this.texts.drevonLinkUrl);
    }
  }

  protected openDrevonApp(): void {
    this.webtrekk.trackAction(`${this.pageName}.DrevonApp`);
    // The address is the one for the web: in a browser this tap opens it and no app launcher is
    // asked.
    void this.appStore.startAppOrGotoAppStore('drevon', this.texts.appStarterCardTexts.webLinkUrl);
  }
}
