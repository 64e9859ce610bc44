/*
 * Lets the user reload, save or share one sent document. These three go through begin(), which
 * refuses while the loading overlay is shown and otherwise emits useReceiptEvent, so that the
 * parent can make the submission current. Save and share then select the receipt in the store,
 * because the PDF handler works on whatever is current there. In the browser, saving creates the
 * PDF, turns it into an address and hands that to the download link; elsewhere the handler does it
 * all. A queued PDF is opened straight from the send queue.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output, viewChild } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { DateFormatPipe } from '../../core/forms/date-format.pipe';
import { Logger } from '../../core/logging/logger';
import { followSteps } from '../../core/navigation/page-steps';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { LoadingService } from '../../core/overlay/loading.service';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { ToBeSentSubmissionsState } from '../../submission/queue/to-be-sent-submissions.state';
import { PdfTileComponent } from '../../ui/picture/pdf-tile.component';
import { DocumentsHandlerService } from '../documents/documents-handler.service';
import { DownloadLinkComponent } from '../documents/download-link.component';
import { LONGEST_DOWNLOAD } from '../documents/longest-download';
import { PageViewbeanPreviewSliderComponent } from '../page-previews/page-viewbean-preview-slider.component';
import { ReceiptPdfHandlerService } from '../pdf/receipt-pdf-handler.service';
import { showFileName } from '../views/file-names';
import { SetCurrentReceiptOfCurrentSubmissionViewBean } from '../views/submission-view-beans.actions';
import { ReceiptViewBean } from '../views/view-beans.model';
import { BarcodeDataComponent } from './barcode-data.component';
import { ReceiptToolComponent } from './receipt-tool.component';

/**
 * The format in which submissionDate arrives. Sharing parses with it, so "05.03.2024-10:15:30"
 * becomes "05.03.2024 10:15:30".
 */
const SENT_AT = 'DD.MM.YYYY-HH:mm:ss';

/** What is in a document that was sent: its pages, to be saved and shared as PDF, or what its codes tell. */
@Component({
  selector: 'app-sent-receipt-content-component',
  imports: [BarcodeDataComponent, DownloadLinkComponent, PageViewbeanPreviewSliderComponent, PdfTileComponent, ReceiptToolComponent],
  templateUrl: './sent-receipt-content.component.html',
  styleUrls: ['./receipt-content.css', './sent-receipt-content.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SentReceiptContentComponent {
  static readonly COMPONENT_NAME = 'SentReceiptContentComponent';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly loading = inject(LoadingService);
  private readonly step = inject(LoadingStepService);
  private readonly documentsHandler = inject(DocumentsHandlerService);
  private readonly pdfHandler = inject(ReceiptPdfHandlerService);
  private readonly dates = new DateFormatPipe();
  /**
   * Called anew for each save or share; the signal it returns is handed to the PDF handler.
   */
  private readonly startStep = followSteps();

  readonly receiptViewBean = input.required<ReceiptViewBean>();
  /** "DD.MM.YYYY-HH:mm:ss" */
  readonly submissionDate = input.required<string>();
  /** A PDF that waits in the send queue has none. */
  readonly hasPreview = input(true, { transform: booleanAttribute });
  /** Something is about to happen with this document: its submission has to be the current one now. */
  readonly useReceiptEvent = output<void>();
  readonly refreshEvent = output<void>();

  protected readonly texts = TEXTS.submissionOverview;
  /**
   * Read once when the component is created, so the platform has to be in the session state by
   * then. It decides which way save() takes.
   */
  protected readonly hasFileURLs = !this.store.selectSnapshot(SessionState.isBrowser);
  /**
   * Only the first page counts: a missing or empty page list gives false, and so does a first page
   * without a thumbnail, whatever the later pages have.
   */
  protected readonly hasThumbnail = computed(() => !!this.receiptViewBean().pages?.[0]?.thumbnailImageFileUri);
  /** Mark-up: long names break between their parts. */
  protected readonly fileName = computed(() => showFileName(this.receiptViewBean().filenamePdf));
  protected readonly waitingText = computed(() => {
    const { waitUntilImagesAreLoaded, waitUntilPdfImagesAreLoaded } = this.texts;
    return this.receiptViewBean().type === 'PDF' ? waitUntilPdfImagesAreLoaded : waitUntilImagesAreLoaded;
  });

  /**
   * Undefined as long as the template draws no link; saveDocument() then saves nothing.
   */
  private readonly downloadLink = viewChild(DownloadLinkComponent);

  /**
   * Leaves the current receipt as it is. The parent gets useReceiptEvent first and refreshEvent
   * second.
   */
  protected refresh(): void {
    if (this.begin()) {
      this.refreshEvent.emit();
    }
  }

  protected async save(): Promise<void> {
    if (this.begin()) {
      this.webtrekk.trackAction('SubmissionOverviewPage.Save');
      // Has to follow begin(): outputs call their listeners synchronously, so the parent has
      // switched the submission by now. Earlier, the receipt's id would be set on the submission
      // that was current before.
      this.makeReceiptCurrent();
      await (this.hasFileURLs ? this.pdfHandler.save(this.startStep()) : this.saveDocument());
    }
  }

  protected async share(): Promise<void> {
    if (this.begin()) {
      this.webtrekk.trackAction('SubmissionOverviewPage.Share');
      this.makeReceiptCurrent();
      const text = this.texts.shareTitle + this.dates.transform(this.submissionDate(), SENT_AT, 'DD.MM.YYYY HH:mm:ss');
      await this.pdfHandler.share(text, text, this.startStep());
    }
  }

  /**
   * Searches the receipts of all queued submissions by id and makes nothing current. If the
   * receipt has left the queue, the handler gets undefined.
   */
  protected async openQueuedPdf(): Promise<void> {
    const queue = this.store.selectSnapshot(ToBeSentSubmissionsState.toBeSentSubmissions);
    const receipts = queue.flatMap(({ unsentSubmission }) => unsentSubmission.unsentReceipts);
    await this.pdfHandler.openUploadedPdf(receipts.find(({ id }) => id === this.receiptViewBean().id)?.pdf);
  }

  /** False for a tap that came before the overlay of the former one was drawn. */
  private begin(): boolean {
    const isFree = !this.loading.isShown();
    if (isFree) {
      this.useReceiptEvent.emit();
    }
    return isFree;
  }

  private makeReceiptCurrent(): void {
    this.store.dispatch(new SetCurrentReceiptOfCurrentSubmissionViewBean(this.receiptViewBean().id));
  }

  private async saveDocument(): Promise<void> {
    // Taken before the download starts, so the name belongs to the submission that was current at
    // the tap.
    const fileName = this.pdfHandler.createPdfFileNameFromCurrentSubmission();
    await this.downloadLink()?.save(fileName, signal => this.createPdfAddress(signal));
  }

  /** Nothing when the user was told why there is none. */
  private async createPdfAddress(signal: AbortSignal): Promise<string | undefined> {
    // Filled by toAddress, because the result of loadAndShow is only used to tell whether the step
    // succeeded. If it did not, an address that was set all the same is not returned.
    let address: string | undefined;
    const toAddress = async (pdf: string) => (address = await this.documentsHandler.getDocumentAsBlobFromSubmission(pdf));
    const options = { signal, longestTime: LONGEST_DOWNLOAD };
    return (await this.step.loadAndShow('', () => this.createPdf(), toAddress, options)) ? address : undefined;
  }

  private async createPdf(): Promise<string> {
    try {
      return await this.pdfHandler.createPfdFromCurrentSubmission();
    } catch (error) {
      this.logger.error(SentReceiptContentComponent.COMPONENT_NAME, 'Error while creating a PDF', error);
      // The original error is logged and kept as the cause, while callers get the same message for
      // each failure.
      throw new Error('errorWhileCreatingPdf', { cause: error });
    }
  }
}
