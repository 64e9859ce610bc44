/*
 * Lays out the building blocks of the recording page side by side: submission info, receipt
 * headers with their contents, and large buttons. The loop draws each receipt as an expanded
 * header with its content below, numbered from 1 because $index starts at 0. The receipts are
 * created once with the component and nothing reacts to events, so the page stays as first drawn.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { LargeTertiaryButtonComponent } from '../../app/recording/receipts/large-tertiary-button.component';
import { SubmissionInfoComponent } from '../../app/recording/receipts/submission-info.component';
import { UnsentReceiptContentComponent } from '../../app/recording/receipts/unsent-receipt-content.component';
import { UnsentReceiptHeaderComponent } from '../../app/recording/receipts/unsent-receipt-header.component';
import { IconComponent } from '../../app/ui/icon/icon.component';
import { barcodeReceipt, photoReceipt, sampleReceipts } from '../../testing/unsent-receipts';

@Component({
  selector: 'app-recording-sample',
  imports: [
    IconComponent,
    IonContent,
    LargeTertiaryButtonComponent,
    SubmissionInfoComponent,
    UnsentReceiptContentComponent,
    UnsentReceiptHeaderComponent,
  ],
  template: `
    <ion-content>
      <app-submission-info
        title="Dokumente prüfen und absenden"
        infoTitle="Reise"
        infoText="Bitte denken Sie an alle Unterlagen."
        person="Mara Albrecht"
        insurance="Vollversicherung (412307856)"
      />
      <app-submission-info person="Mara Albrecht" />
      <br />
      @for (receipt of receipts; track receipt.id) {
        <app-unsent-receipt-header isExpanded [receipt]="receipt" [receiptIndex]="$index + 1" />
        <app-unsent-receipt-content addPagePossible [receipt]="receipt" />
      }
      <app-unsent-receipt-header [receipt]="closed" [receiptIndex]="30" />
      <app-large-tertiary-button hasIcon label="Weiteres Dokument hinzufügen?">
        <app-icon name="plus-bold" [size]="20" />
      </app-large-tertiary-button>
      <app-large-tertiary-button hasIcon disabled label="Weiteres Dokument hinzufügen?">
        <app-icon name="plus-bold" [size]="20" />
      </app-large-tertiary-button>
      <app-large-tertiary-button label="Ohne Symbol" />
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecordingSample {
  /**
   * Drawn outside the loop as a header without isExpanded and without content. Its number, 30, is
   * written in the template and has nothing to do with the list.
   */
  protected readonly closed = photoReceipt('R:closed', 3);
  /**
   * The order here sets the numbers shown: 'R:one' gets 1, and the sample receipts follow from 2
   * on. The loop tracks by receipt.id, so an added receipt needs an id that none of the others
   * has.
   */
  protected readonly receipts = [photoReceipt('R:one', 1), ...sampleReceipts, barcodeReceipt('R:code', ''), photoReceipt('R:many', 12)];
}
