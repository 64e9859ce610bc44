/*
 * Turns a receipt and its position into a row with icon, title and bin. Both icon and title are
 * derived from the same facts about the receipt, so they cannot disagree on what kind of document
 * it is. The row neither opens nor deletes anything itself: it emits an event, and the parent
 * answers with new inputs.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { ReceiptFacts, getReceiptIcon, getReceiptTitle } from '../../postbox/receipts/receipt-title';
import { SubmissionHandlerService } from '../../submission/request/submission-handler.service';
import { UnsentReceipt, countPages } from '../../submission/unsent/unsent-submission.model';
import { ExpandableRowComponent } from '../../ui/expandable/expandable-row.component';
import { IconComponent } from '../../ui/icon/icon.component';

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
  /**
   * Set by the parent alone; a tap does not change it here.
   */
  readonly isExpanded = input(false, { transform: booleanAttribute });
  /** Counts from 1. */
  readonly receiptIndex = input.required<number>();
  readonly headerClickedEvent = output<void>();
  /**
   * The bin's label contains the title, so screen readers can tell the bins of several rows apart.
   */
  readonly deleteReceiptEvent = output<{ receiptId: string }>();

  /**
   * May refer to facts although that field is declared further down: a computed signal runs when
   * it is first read, and by then all fields are set.
   */
  protected readonly icon = computed(() => getReceiptIcon(this.facts()));
  /**
   * A photo receipt with three pages at position 2 reads "2. Dokument (3 Seiten)".
   */
  protected readonly title = computed(() => getReceiptTitle(this.receiptIndex(), this.facts()));

  /**
   * Gathers what icon and title depend on, and is worked out again when the receipt input changes.
   */
  private readonly facts = computed<ReceiptFacts>(() => {
    const receipt = this.receipt();
    // Not a matter of the receipt alone: with the travel feature disabled, a supplement is shown
    // as a plain document.
    const isTravelSupplement = this.submissionHandler.unsentReceiptIsTravelSupplement(receipt);
    return { type: receipt.type, pageCount: countPages(receipt), isTravelSupplement };
  });
}
