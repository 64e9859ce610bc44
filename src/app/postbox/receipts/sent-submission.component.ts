import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output, signal } from '@angular/core';
import { DateFormatPipe } from '../../core/forms/date-format.pipe';
import { TEXTS } from '../../core/texts/text-table';
import { ExpandableComponent } from '../../ui/expandable/expandable.component';
import { DocumentTitleComponent } from '../parts/document-title.component';
import { countMostPages } from '../rules/page-count';
import { ReceiptViewBean } from '../views/view-beans.model';
import { SentReceiptContentComponent } from './sent-receipt-content.component';
import { SentReceiptHeaderComponent } from './sent-receipt-header.component';

/** So many pages lie side by side in the narrow column. */
const PAGES_OF_NARROW_COLUMN = 2;

/** The documents of a submission, at most one of them open. */
@Component({
  selector: 'app-sent-submission-component',
  imports: [DateFormatPipe, DocumentTitleComponent, ExpandableComponent, SentReceiptContentComponent, SentReceiptHeaderComponent],
  template: `
    <app-document-title
      [title]="title()"
      [date]="submissionDate() | dateFormat: 'DD.MM.YYYY-HH:mm:ss' : 'DD.MM.YYYY'"
      [id1]="submissionId()"
      [idList]="claimIds()"
      [indented]="!isNarrow()"
    />
    <div class="receipts">
      @for (receipt of currentReceiptViewBeans(); track receipt.id) {
        @let isExpanded = expandedReceipt() === receipt.id;
        <app-sent-receipt-header-component
          [receiptViewBean]="receipt"
          [receiptIndex]="$index + 1"
          [isExpanded]="isExpanded"
          (headerClickedEvent)="toggleReceipt(receipt.id)"
        />
        <app-expandable withTransition transitionFast [expanded]="isExpanded">
          @if (openedReceipts().has(receipt.id)) {
            <app-sent-receipt-content-component
              [receiptViewBean]="receipt"
              [submissionDate]="submissionDate()"
              [hasPreview]="!isUnsentSubmission()"
              (useReceiptEvent)="useReceiptEvent.emit()"
              (refreshEvent)="refreshEvent.emit()"
            />
          }
        </app-expandable>
      }
    </div>
  `,
  styleUrl: './sent-submission.component.css',
  host: { '[class.narrow]': 'isNarrow()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SentSubmissionComponent {
  static readonly COMPONENT_NAME = 'SentSubmissionComponent';

  readonly currentReceiptViewBeans = input.required<ReceiptViewBean[]>();
  /** It waits in the send queue. */
  readonly isUnsentSubmission = input(false, { transform: booleanAttribute });
  /** "DD.MM.YYYY-HH:mm:ss" */
  readonly submissionDate = input.required<string>();
  readonly submissionId = input<string | undefined>('');
  readonly claimIds = input<string[] | undefined>([]);
  /** Something is about to happen with a document: the page makes this submission the current one now. */
  readonly useReceiptEvent = output<void>();
  /** The user wants to see what the insurer knows by now. */
  readonly refreshEvent = output<void>();

  /** The id of the open document, if any. */
  protected readonly expandedReceipt = signal('');
  /** A closed document is drawn when it is opened for the first time: there may be many, with many pages. */
  protected readonly openedReceipts = signal<ReadonlySet<string>>(new Set());

  protected readonly title = computed(() => {
    const { sentReceipt, sentReceipts } = TEXTS.submissionOverview;
    if (this.isUnsentSubmission()) {
      return TEXTS.timeline.documentsFrom;
    }
    return this.currentReceiptViewBeans().length === 1 ? sentReceipt : sentReceipts;
  });
  protected readonly isNarrow = computed(() => countMostPages(this.currentReceiptViewBeans()) <= PAGES_OF_NARROW_COLUMN);

  protected toggleReceipt(receiptId: string): void {
    this.openedReceipts.update(opened => new Set(opened).add(receiptId));
    this.expandedReceipt.update(expanded => (expanded === receiptId ? '' : receiptId));
  }
}
