/*
 * Turns a question into an icon and one line of text for an expandable row. It holds no state of
 * its own: whether the row is open comes in from the parent, and a tap goes out as an event for
 * the parent to act on.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { ExpandableRowComponent } from '../../ui/expandable/expandable-row.component';
import { SubmissionErrorViewBean } from '../views/view-beans.model';

const texts = TEXTS.submissionErrorInformation;

/** Says which document a question is about. A tap opens or closes what the insurer has to say. */
@Component({
  selector: 'app-receipt-error-header-component',
  imports: [ExpandableRowComponent],
  template: `<app-expandable-row
    [icon]="icon()"
    [text]="headerLine()"
    [isExpanded]="isExpanded()"
    (headerClickedEvent)="headerClicked()"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReceiptErrorHeaderComponent {
  static readonly COMPONENT_NAME = 'ReceiptErrorHeaderComponent';

  readonly submissionErrorViewBean = input.required<SubmissionErrorViewBean>();
  /**
   * The transform lets a bare attribute without a value count as true.
   */
  readonly isExpanded = input(false, { transform: booleanAttribute });
  readonly headerClickedEvent = output<void>();

  private readonly isBarcode = computed(() => this.submissionErrorViewBean().errorType === 'BARCODE_FAILED');
  protected readonly icon = computed(() => (this.isBarcode() ? 'barcode' : 'camera'));
  protected readonly headerLine = computed(() => {
    if (this.isBarcode()) {
      return texts.receiptTitleBarcode;
    }
    // Missing pages count as none. One page gives "Dokument (1 Seite)", while none and three give
    // "Dokument (0 Seiten)" and "Dokument (3 Seiten)".
    const { pages = [] } = this.submissionErrorViewBean();
    return `${texts.receiptTitle1}${pages.length}${pages.length === 1 ? texts.receiptTitle2Single : texts.receiptTitle2}`;
  });

  protected headerClicked(): void {
    this.headerClickedEvent.emit();
  }
}
