/*
 * Shows a sent document as a row with icon and numbered title. The view bean is condensed into
 * ReceiptFacts, from which the shared title functions derive both. The row keeps no state: a tap
 * is only passed on, and the parent answers through isExpanded.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { TEXTS } from '../../core/texts/text-table';
import { ExpandableRowComponent } from '../../ui/expandable/expandable-row.component';
import { ReceiptViewBean } from '../views/view-beans.model';
import { ReceiptFacts, getReceiptIcon, getReceiptTitle } from './receipt-title';

const NAME_OF_TRAVEL_SUPPLEMENT = TEXTS.recordSubmission.travelInformation.travelDocumentFilename;

/** The row of a document that was sent: a tap opens or closes it. */
@Component({
  selector: 'app-sent-receipt-header-component',
  imports: [ExpandableRowComponent],
  template: `
    <app-expandable-row
      [icon]="icon()"
      [text]="headerLine()"
      [isExpanded]="isExpanded()"
      (headerClickedEvent)="headerClickedEvent.emit()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SentReceiptHeaderComponent {
  static readonly COMPONENT_NAME = 'SentReceiptHeaderComponent';

  private readonly featureToggles = inject(FeatureToggleService);

  readonly receiptViewBean = input.required<ReceiptViewBean>();
  readonly isExpanded = input(false, { transform: booleanAttribute });
  /** Counts from 1. */
  readonly receiptIndex = input.required<number>();
  readonly headerClickedEvent = output<void>();

  /**
   * May use facts although that field is declared further down, since a computed first runs when
   * it is read, after all fields are set.
   */
  protected readonly icon = computed(() => getReceiptIcon(this.facts()));
  protected readonly headerLine = computed(() => getReceiptTitle(this.receiptIndex(), this.facts()));

  private readonly facts = computed<ReceiptFacts>(() => {
    const { type, pages, pageCountPdf } = this.receiptViewBean();
    // Photos are counted by their page list, PDFs by the number they bring along. With 0 the title
    // drops the count: "2. Dokument" instead of "2. Dokument (3 Seiten)".
    const pageCount = type === 'PDF' ? pageCountPdf : (pages?.length ?? 0);
    return { type, pageCount, isTravelSupplement: this.isTravelSupplement() };
  });

  /** Of a sent document nothing but its name tells. */
  private readonly isTravelSupplement = computed(() => {
    const { type, filenamePdf } = this.receiptViewBean();
    // A PDF without a file name gives undefined here, which the return below turns into false.
    const isNamedSo = type === 'PDF' && filenamePdf?.startsWith(NAME_OF_TRAVEL_SUPPLEMENT);
    return !!isNamedSo && this.featureToggles.featureEnabled('travelSubmission');
  });
}
