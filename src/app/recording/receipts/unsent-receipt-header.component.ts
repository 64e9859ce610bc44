import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { SubmissionHandlerService } from '../../submission/request/submission-handler.service';
import { UnsentReceipt } from '../../submission/unsent/unsent-submission.model';
import { IconComponent } from '../../ui/icon/icon.component';

const texts = TEXTS.recordSubmission;
const ICONS: Record<UnsentReceipt['type'], string> = { IMAGE: 'camera', BARCODE: 'barcode', PDF: 'file-pdf' };

/** The row of a document in the list: a tap opens or closes it, the bin deletes it. */
@Component({
  selector: 'app-unsent-receipt-header',
  imports: [IconComponent],
  template: `
    <h2 class="figures">
      <button
        type="button"
        class="toggle"
        [class]="isExpanded() ? 'globalFontBold_17' : 'globalFontRegular_17'"
        [attr.aria-expanded]="isExpanded()"
        (click)="headerClickedEvent.emit()"
      >
        <span class="icon"><app-icon [name]="icon()" /></span>
        <span class="text">{{ title() }}</span>
      </button>
    </h2>
    <button
      type="button"
      class="bin"
      [attr.aria-label]="title() + ' löschen'"
      (click)="deleteReceiptEvent.emit({ receiptId: receipt().id })"
    >
      <app-icon name="trash" />
    </button>
    <app-icon class="arrow" [name]="isExpanded() ? 'caret-up' : 'caret-down'" [size]="20" />
  `,
  styleUrl: './unsent-receipt-header.component.css',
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
