/*
 * Lists number, date and amount of an invoice as labelled lines, or offers a button to load again
 * when no number is known. Everything visible hangs on one computed value: a list leads to the
 * figures, undefined to the note with the button. Loading itself is left to the parent, which is
 * told by an event.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { isSet } from '../../core/common/helpers';
import { DateFormatPipe } from '../../core/forms/date-format.pipe';
import { TEXTS } from '../../core/texts/text-table';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { BarcodeViewBean } from '../views/view-beans.model';
import { ReceiptToolComponent } from './receipt-tool.component';

/**
 * Built once and shared, with German separators: 1234.5 becomes "1.234,50 €".
 */
const euros = new Intl.NumberFormat('de', { style: 'currency', currency: 'EUR' });

/** What the insurer has read from the codes of an invoice. */
@Component({
  selector: 'app-barcode-data',
  imports: [ReceiptToolComponent, TranslatePipe],
  template: `
    @if (lines(); as lines) {
      <div class="known">
        <dl class="figures">
          @for (line of lines; track line.label) {
            <div class="line">
              <dt class="globalFontRegular_14">{{ line.label }}</dt>
              <dd class="globalFontRegular_16">{{ line.value }}</dd>
            </div>
          }
        </dl>
        <p class="globalFontRegular_14" [innerHTML]="'submissionOverview.barcodeNoPreview' | translate"></p>
      </div>
    } @else {
      <div class="unknown">
        <p class="globalFontRegular_14">{{ 'submissionOverview.barcodeNoData' | translate }}</p>
        <app-receipt-tool icon="arrow-clockwise" alt="save" [label]="texts.reload" (onClickEvent)="refreshClickedEvent.emit()" />
      </div>
    }
  `,
  styleUrl: './barcode-data.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BarcodeDataComponent {
  readonly barcode = input<BarcodeViewBean>();
  readonly refreshClickedEvent = output<void>();

  protected readonly texts = TEXTS.submissionOverview;
  /** Nothing without the invoice's number. */
  protected readonly lines = computed(() => {
    // A missing barcode is treated like one without any fields, which ends in undefined below.
    const { invoiceNumber, invoiceDate, invoiceAmount } = this.barcode() ?? {};
    const lines = [
      { label: this.texts.invoiceNumber, value: invoiceNumber },
      { label: this.texts.invoiceDate, value: new DateFormatPipe().transform(invoiceDate, 'DD.MM.YYYY-HH:mm:ss', 'DD.MM.YYYY') },
      { label: this.texts.invoiceAmount, value: isSet(invoiceAmount) && euros.format(invoiceAmount) },
    ];
    // Lines without a value are left out, so a number and an amount without a date give two lines.
    // The result has to be undefined and not an empty list when the number is missing, because an
    // empty array is truthy and would open the branch with the figures.
    return invoiceNumber ? lines.filter(({ value }) => value) : undefined;
  });
}
