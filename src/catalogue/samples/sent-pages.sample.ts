/*
 * Shows the preview slider for receipts with one page, with several, and with pictures still to
 * come. The receipts are built once as fields; the template binds them to the sliders, and the
 * constructor adds the same objects to the store as one submission. Inputs and store thus describe
 * the same pages under the same ids.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { TEXTS } from '../../app/core/texts/text-table';
import { PageViewbeanPreviewSliderComponent } from '../../app/postbox/page-previews/page-viewbean-preview-slider.component';
import { AddViewBean } from '../../app/postbox/views/submission-view-beans.actions';
import { sentPhotos } from '../../testing/sent-receipts';

@Component({
  selector: 'app-sent-pages-sample',
  imports: [IonContent, PageViewbeanPreviewSliderComponent],
  template: `
    <ion-content>
      <h1 class="globalFontMedium_26">Pages of sent documents</h1>
      <h2 class="globalFontMedium_20">One page</h2>
      <app-page-viewbean-preview-slider [selectedReceipt]="onePage" />
      <h2 class="globalFontMedium_20">A PDF; one page has no small picture</h2>
      <app-page-viewbean-preview-slider title="Rechnung Praxis am Hügellicht März 2026.pdf" [selectedReceipt]="severalPages" />
      <h2 class="globalFontMedium_20">A PDF that is being prepared</h2>
      <app-page-viewbean-preview-slider
        title="Rechnung.pdf"
        [selectedReceipt]="withoutPictures"
        [waitUntilLoadedMessage]="texts.waitUntilPdfImagesAreLoaded"
      />
    </ion-content>
  `,
  styles: `
    h1,
    h2 {
      margin: 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SentPagesSample {
  protected readonly texts = TEXTS.submissionOverview;
  /**
   * The first argument becomes part of what tells the receipts apart, so each of the three gets a
   * different one.
   */
  protected readonly onePage = sentPhotos('R1', 1);
  protected readonly severalPages = sentPhotos('R2', 7, 2);
  protected readonly withoutPictures = sentPhotos('R3', 1, 1);

  constructor() {
    // Field initializers run before the constructor body, so the three receipts exist here. The
    // dispatch also comes before the first rendering, which means that the sliders find the
    // submission in the store when they are created.
    inject(Store).dispatch(
      new AddViewBean({
        id: 'S1',
        receipts: [this.onePage, this.severalPages, this.withoutPictures],
        currentReceiptViewBeanId: '',
        submissionDate: '11.03.2026-10:15:30',
        // Its pages lie on the device, so that the sample needs no insurer.
        isUnsentSubmission: true,
        isRead: true,
        isReady: false,
        labels: [],
      }),
    );
  }
}
