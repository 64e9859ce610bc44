/*
 * Lays out the pages of the selected receipt as cards and leads from a tapped card to the pictures
 * at full size. The viewer answers with a role and the index then in sight, and only the role
 * "deletePage" leads on to the deletion. The receipt itself is not changed here: the submission
 * handler is asked to delete, and the cards follow the input.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input, output } from '@angular/core';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { oneAtATime } from '../../core/common/one-at-a-time';
import { FilesystemWrapperService } from '../../core/platform/filesystem-wrapper.service';
import { SubmissionHandlerService } from '../../submission/request/submission-handler.service';
import { UnsentReceipt } from '../../submission/unsent/unsent-submission.model';
import { FilesystemImageModalPage } from '../../ui/page-previews/image-modal/filesystem-image-modal.page';
import { ImageModalHandlerService } from '../../ui/page-previews/image-modal/image-modal-handler.service';
import { PageCardSliderComponent } from '../../ui/page-previews/page-card-slider.component';
import { PagePreviewSlideComponent } from './page-preview-slide.component';

/** The photographed pages of a document that has not been sent. Seen at full size, a page can be deleted. */
@Component({
  selector: 'app-page-preview-slider',
  imports: [PageCardSliderComponent, PagePreviewSlideComponent],
  template: `
    @if (selectedReceipt(); as receipt) {
      <app-page-card-slider [currentPagecount]="receipt.pages.length" [initialSlide]="initialSlide()">
        @for (page of receipt.pages; track page.pageId) {
          <app-page-preview-slide
            [page]="page"
            [pageType]="receipt.additionalPageInfo[$index] ?? ''"
            [pageNumber]="$index + 1"
            (onClickEvent)="openPreview($index)"
          />
        }
      </app-page-card-slider>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PagePreviewSliderComponent {
  static readonly COMPONENT_NAME = 'PagePreviewSliderComponent';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly files = inject(FilesystemWrapperService);
  private readonly imageModal = inject(ImageModalHandlerService);
  private readonly submissionHandler = inject(SubmissionHandlerService);

  readonly selectedReceipt = input<UnsentReceipt>();
  /**
   * As an attribute without a value it counts as true, and the text "false" turns it off.
   */
  readonly hasDeleteOption = input(true, { transform: booleanAttribute });
  readonly initialSlide = input(0);
  /** A page is about to be deleted. */
  readonly deletePageEvent = output<void>();
  readonly openPreviewCallbackEvent = output<void>();

  /**
   * Shared by all cards, so that a second tap does not open another viewer over the first.
   */
  private readonly oneAtATime = oneAtATime();

  protected async openPreview(startIndex: number): Promise<void> {
    // Taken once per tap. The viewer's answer is an index into this receipt's pages, so showing
    // and deleting must use the same one even if the input changes meanwhile.
    const receipt = this.selectedReceipt();
    if (receipt) {
      await this.oneAtATime(() => this.showPages(receipt, startIndex));
    }
  }

  private async showPages(receipt: UnsentReceipt, startIndex: number): Promise<void> {
    this.webtrekk.trackAction('RecordSubmission.AddPageModalPage.Preview');
    this.openPreviewCallbackEvent.emit();
    const { data, role } = await this.imageModal.open(FilesystemImageModalPage, {
      images: receipt.pages.map(page => this.files.toLoadableUrl(page.documentImageFileUri)),
      startIndex,
      numberOfSlides: receipt.pages.length,
      hasDeleteOption: this.hasDeleteOption(),
    });
    // Closing the viewer in another way ends here without a change.
    if (role === 'deletePage' && data) {
      // The user may have moved on since the tap, so the viewer's index counts and not startIndex.
      this.deletePage(receipt, data.currentIndex);
    }
  }

  private deletePage(receipt: UnsentReceipt, index: number): void {
    const page = receipt.pages[index];
    // An index beyond the pages gives undefined, and then nothing is tracked, announced or
    // deleted.
    if (page) {
      this.webtrekk.trackAction('RecordSubmission.AddPageModalPage.DeletePage');
      // Sent before the deletion starts, so that listeners hear of it while the page is still in
      // the receipt.
      this.deletePageEvent.emit();
      void this.submissionHandler.deletePageFromReceipt(page, receipt, true);
    }
  }
}
