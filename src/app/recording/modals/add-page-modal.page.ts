/*
 * Shows the pages of the receipt that was current when the modal opened, and closes with the wish
 * for another page or with the word that the receipt is ready. The store may move on to another
 * receipt while the modal is open, so the id is kept from the start and everything shown is
 * derived from the receipt with that id. Changes of the current receipt also trigger a new
 * measurement of the free space, whose result the page offers as morePicturesPossible.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngxs/store';
import { filter, firstValueFrom, merge } from 'rxjs';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { AddReceiptToSubmission } from '../../submission/unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../../submission/unsent/unsent-submissions.state';
import { TertiaryButtonComponent } from '../../ui/buttons/tertiary-button.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { FreeSpaceHandlerService } from '../free-space-handler.service';
import { PagePreviewSliderComponent } from '../page-previews/page-preview-slider.component';
import { RecordSubmissionState } from '../record-submission.state';
import { CAPTURE_MODAL_PARTS, CaptureModalPage } from './capture-modal-page';
import { PhotoTipsService } from './photo-tips.service';

/** So many pages fit beside each other in the width of the texts. */
const PAGES_IN_NARROW_SLIDER = 2;

/** After each photographed page: is it legible, and are there more? */
@Component({
  selector: 'app-add-page-modal',
  imports: [CAPTURE_MODAL_PARTS, IconComponent, NewHeadlineComponent, PagePreviewSliderComponent, TertiaryButtonComponent],
  templateUrl: './add-page-modal.page.html',
  styleUrls: ['./capture-modal-page.css', './add-page-modal.page.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddPageModalPage extends CaptureModalPage<'onNextPageClicked' | 'onReceiptReadyClicked'> {
  static readonly COMPONENT_NAME = 'AddPageModalPage';

  private readonly store = inject(Store);
  private readonly freeSpace = inject(FreeSpaceHandlerService);
  private readonly photoTips = inject(PhotoTipsService);
  private readonly webtrekk = inject(WebtrekkService);

  private readonly currentReceipt = this.store.selectSignal(UnsentSubmissionsState.currentReceiptOfCurrentSubmission);
  /**
   * Read once while the page is constructed, outside any computed, so it keeps its value when the
   * store's current receipt changes. The comparison in receipt depends on that.
   */
  private readonly receiptId = this.currentReceipt()?.id;

  protected readonly name = AddPageModalPage.COMPONENT_NAME;
  protected readonly morePicturesPossible = this.freeSpace.morePicturesPossible;
  /** The document that is asked about. Nothing once its last page is deleted, even if another document is the current one then. */
  protected readonly receipt = computed(() => (this.currentReceipt()?.id === this.receiptId ? this.currentReceipt() : undefined));
  protected readonly maxPages = computed(() => this.receipt()?.pages.length ?? 0);
  /**
   * Three pages give 2. Without pages the bare subtraction would give -1, which Math.max raises to
   * 0.
   */
  protected readonly lastIndex = computed(() => Math.max(this.maxPages() - 1, 0));
  /**
   * One or two pages count as narrow, three no longer do.
   */
  protected readonly isNarrow = computed(() => this.maxPages() <= PAGES_IN_NARROW_SLIDER);

  constructor() {
    super();
    const receipt$ = this.store.select(UnsentSubmissionsState.currentReceiptOfCurrentSubmission);
    const done$ = this.store.select(RecordSubmissionState.currentProcessStep).pipe(filter(step => step === 'done'));
    // The store emits its present value on subscription, so a first check runs as soon as the page
    // is built. Later ones follow when the current receipt changes or the process step becomes
    // 'done'. As check() catches its own errors, its promise can be left alone.
    merge(receipt$, done$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.freeSpace.check());
  }

  protected showQualityEyecatcher(): void {
    this.webtrekk.trackAction(`RecordSubmission.${this.name}.ShowTipps`);
    this.photoTips.showOnRequest();
  }

  protected async addPage(): Promise<void> {
    // True only when another receipt has taken the place of the one asked about. With no current
    // receipt at all, nothing is added here and the answer is given at once.
    if (this.currentReceipt() && !this.receipt()) {
      // The user photographs again what was deleted: that page must not end up among those of another document.
      await firstValueFrom(this.store.dispatch(new AddReceiptToSubmission()));
    }
    // Comes after the awaited dispatch, so that the new receipt is current before the run goes on
    // to the next photograph.
    this.answer('onNextPageClicked');
  }
}
