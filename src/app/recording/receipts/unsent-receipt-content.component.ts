/*
 * Shows the content of one receipt that the parent hands in, and reports to the parent what the
 * user wants done with it. Whether a further page can be offered depends on the parent's
 * permission and on two limits from the store. These concern the submission as a whole, so a
 * receipt with one page can be affected by the pages of the others.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngxs/store';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { keepTogether } from '../../core/texts/unbroken.pipe';
import { ReceiptPdfHandlerService } from '../../postbox/pdf/receipt-pdf-handler.service';
import { UnsentReceipt } from '../../submission/unsent/unsent-submission.model';
import { UnsentSubmissionsState } from '../../submission/unsent/unsent-submissions.state';
import { TertiaryButtonComponent } from '../../ui/buttons/tertiary-button.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { PdfTileComponent } from '../../ui/picture/pdf-tile.component';
import { PagePreviewSliderComponent } from '../page-previews/page-preview-slider.component';
import { sizeText } from './size-text';

/** What is in a document: its photographed pages, its PDF, or what its codes tell. */
@Component({
  selector: 'app-unsent-receipt-content',
  imports: [IconComponent, PagePreviewSliderComponent, PdfTileComponent, TertiaryButtonComponent, TranslatePipe],
  templateUrl: './unsent-receipt-content.component.html',
  styleUrls: ['../../postbox/receipts/receipt-content.css', './unsent-receipt-content.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnsentReceiptContentComponent {
  static readonly COMPONENT_NAME = 'UnsentReceiptContentComponent';

  private readonly store = inject(Store);
  private readonly pdfHandler = inject(ReceiptPdfHandlerService);

  readonly receipt = input.required<UnsentReceipt>();
  /**
   * Off unless the parent allows it; the limits below can still withhold the button.
   */
  readonly addPagePossible = input(false, { transform: booleanAttribute });
  readonly addPageEvent = output<{ receiptId: string }>();
  /**
   * The list answers by keeping the document open. For that the event has to arrive before the
   * list handles the changed submission.
   */
  readonly pictureDeletedEvent = output<{ receiptId: string }>();
  readonly openPreviewCallbackEvent = output<void>();

  /**
   * Reached at 30 pages, counted over all receipts.
   */
  protected readonly maxPictureCountReached = this.store.selectSignal(UnsentSubmissionsState.maxPictureCountPerSubmissionReached);
  /**
   * Reached at 5,000,000 bytes, also for the whole submission.
   */
  protected readonly maxSizeReached = this.store.selectSignal(UnsentSubmissionsState.maxSizePerSubmissionReached);
  /**
   * Follows the receipt, so a size measured later shows up by itself.
   */
  protected readonly sizeText = computed(() => keepTogether(sizeText(this.receipt().size)));

  /**
   * Reads the receipt at the moment of the tap, so it opens the PDF of the present input.
   */
  protected openPdf(): Promise<void> {
    return this.pdfHandler.openUploadedPdf(this.receipt().pdf);
  }
}
