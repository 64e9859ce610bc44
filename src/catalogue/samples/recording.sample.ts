import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular';
import { PagePreviewSliderComponent } from '../../app/recording/page-previews/page-preview-slider.component';
import { imageReceipt } from '../sample-receipts';

@Component({
  selector: 'app-recording-sample',
  imports: [IonContent, PagePreviewSliderComponent],
  template: `
    <ion-content>
      <h1 class="globalFontMedium_26">Recording</h1>
      @for (receipt of receipts; track receipt.id) {
        <h2 class="globalFontMedium_20">{{ receipt.pages.length }} pages</h2>
        <app-page-preview-slider [selectedReceipt]="receipt" />
      }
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
export class RecordingSample {
  protected readonly receipts = [1, 2, 3, 12].map(pages => imageReceipt(`R:${pages}`, pages));
}
