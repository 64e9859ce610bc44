import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { SubmissionHandlerService } from '../../submission/request/submission-handler.service';
import { UnsentReceipt } from '../../submission/unsent/unsent-submission.model';
import { ExpandableRowComponent } from '../../ui/expandable/expandable-row.component';
import { IconComponent } from '../../ui/icon/icon.component';

const texts = TEXTS.recordSubmission;
const ICONS: Record<UnsentReceipt['type'], string> = { IMAGE: 'camera', BARCODE: 'barcode', PDF: 'file-pdf' };

/** The row of a document in the list: a tap opens or closes it, the bin deletes it. */
@Component({
  selector: 'app-unsent-receipt-header',
  imports: [ExpandableRowComponent, IconComponent],
  template: `
    <app-expandable-row [icon]="icon()" [text]="title()" [isExpanded]="isExpanded()" (headerClickedEvent)="headerClickedEvent.emit()">
      <button type="button" [attr.aria-label]="title() + ' löschen'" (click)="deleteReceiptEvent.emit({ receiptId: receipt().id })">
        <app-icon name="trash" />
      </button>
    </app-expandable-row>
  `,
  styles: `
    button {
      z-index: 1; /* above the row, which opens the document */
      display: grid;
      flex: none;
      place-items: center;
      width: 44px;
      height: 44px;
      padding: 0;
      background: none;
      color: var(--app-text-lighter);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnsentReceiptHeaderComponent {
  static readonly COMPONENT_NAME = 'UnsentReceiptHeaderComponent';

  private readonly submissionHandler = inject(SubmissionHandlerService);

  readonly receipt = input.required<UnsentReceipt>();
  readonly isExpanded = input(false, { transform: booleanAttribute });
  /** Counts from 1. */
  readonly receiptIndex = input.required<number>();
  readonly headerClickedEvent = output<void>();
  readonly deleteReceiptEvent = output<{ receiptId: string }>();

  protected readonly isTravelSupplement = computed(() => this.submissionHandler.unsentReceiptIsTravelSupplement(this.receipt()));
  protected readonly icon = computed(() => (this.isTravelSupplement() ? 'airplane-tilt' : ICONS[this.receipt().type]));
  protected readonly title = computed(() => `${this.receiptIndex()}${this.headerLine()}`);

  private readonly headerLine = computed(() => {
    const { type, pages, pdf } = this.receipt();
    switch (type) {
      case 'BARCODE':
        return texts.receiptTitleBarcode;
      case 'PDF':
        return (
          (this.isTravelSupplement() ? texts.receiptTitleTravelSupplement : texts.receiptTitlePdf) + countPages(pdf?.numberOfPages ?? 0)
        );
      case 'IMAGE':
        return texts.receiptTitle1 + countPages(pages.length);
    }
  });
}

function countPages(count: number): string {
  return `${count}${count === 1 ? texts.receiptTitle2Single : texts.receiptTitle2}`;
}
