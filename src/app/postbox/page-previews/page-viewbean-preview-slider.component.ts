import { ChangeDetectionStrategy, Component, DestroyRef, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { LoadingService } from '../../core/overlay/loading.service';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { BytearrayImageModalPage } from '../../ui/page-previews/image-modal/bytearray-image-modal.page';
import { FilesystemImageModalPage } from '../../ui/page-previews/image-modal/filesystem-image-modal.page';
import { ImageModalHandlerService } from '../../ui/page-previews/image-modal/image-modal-handler.service';
import { PageCardSliderComponent } from '../../ui/page-previews/page-card-slider.component';
import { PageImageHandlerService } from '../views/page-image-handler.service';
import { SetCurrentReceiptOfCurrentSubmissionViewBean } from '../views/submission-view-beans.actions';
import { ReceiptViewBean, SubmissionErrorViewBean } from '../views/view-beans.model';
import { PageViewbeanPreviewSlideComponent } from './page-viewbean-preview-slide.component';

const LONGEST_LOADING_TIME = 50_000;

/**
 * The pages of a receipt of the current submission, or those that one of the insurer's questions concerns. They are
 * loaded at full size when the user taps one.
 */
@Component({
  selector: 'app-page-viewbean-preview-slider',
  imports: [PageCardSliderComponent, PageViewbeanPreviewSlideComponent],
  template: `
    <p class="title globalFontMedium_14" [innerHTML]="title()"></p>
    @if (hasThumbnails()) {
      <app-page-card-slider [currentPagecount]="pages().length">
        @for (page of pages(); track page.id) {
          <app-page-viewbean-preview-slide [page]="page" [pageNumber]="$index + 1" (onClickEvent)="openPreview($index)" />
        }
      </app-page-card-slider>
    } @else {
      <p class="waiting globalFontRegular_14" role="status">{{ waitUntilLoadedMessage() }}</p>
    }
  `,
  styles: `
    .title {
      min-height: 1lh;
      margin: 0 16px 8px;
      overflow-wrap: anywhere;
    }

    .waiting {
      margin: 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageViewbeanPreviewSliderComponent {
  static readonly COMPONENT_NAME = 'PageViewbeanPreviewSliderComponent';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly loading = inject(LoadingService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly errorMessages = inject(ErrorMessageMapperService);
  private readonly pageImages = inject(PageImageHandlerService);
  private readonly imageModal = inject(ImageModalHandlerService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly hasFileURLs = !this.store.selectSnapshot(SessionState.isBrowser);

  /** Mark-up. */
  readonly title = input('');
  /** Shown as long as there are no thumbnails. */
  readonly waitUntilLoadedMessage = input<string>(TEXTS.submissionOverview.waitUntilImagesAreLoaded);
  readonly selectedReceipt = input<ReceiptViewBean>();
  /** Counts only without pages of a receipt. */
  readonly submissionErrorViewBean = input<SubmissionErrorViewBean>();
  readonly openPreviewCallbackEvent = output<void>();

  protected readonly pages = computed(() => this.selectedReceipt()?.pages ?? this.submissionErrorViewBean()?.pages ?? []);
  protected readonly hasThumbnails = computed(() => !!this.pages()[0]?.thumbnailImageFileUri);
  private previewIsOpen = false;

  protected async openPreview(startIndex: number): Promise<void> {
    if (this.previewIsOpen) {
      return;
    }
    this.previewIsOpen = true;
    this.webtrekk.trackAction('SubmissionOverviewPage.Preview');
    const visit = this.dataOwner.startVisit();
    // Until the pictures are there, the user may have gone away or signed out.
    const isStillWanted = () => visit.isCurrent() && !this.destroyRef.destroyed;
    try {
      const images = await this.loadImages();
      if (isStillWanted()) {
        await this.showImages(images, startIndex);
      }
    } catch (error) {
      if (isStillWanted()) {
        this.store.dispatch(new ShowMessageAsToast(this.errorMessages.getErrorMessageFor(error, ' (5)'), 'Error'));
      }
    } finally {
      this.previewIsOpen = false;
    }
  }

  private async loadImages(): Promise<string[]> {
    await this.loading.presentLoading(LONGEST_LOADING_TIME);
    try {
      const receipt = this.selectedReceipt();
      return await (receipt?.pages ? this.loadImagesOfReceipt(receipt) : this.loadImagesOfError());
    } finally {
      await this.loading.dismissLoading(true);
    }
  }

  private loadImagesOfReceipt({ id }: ReceiptViewBean): Promise<string[]> {
    this.store.dispatch(new SetCurrentReceiptOfCurrentSubmissionViewBean(id));
    return this.hasFileURLs
      ? this.pageImages.getSafeUrlsForCurrentReceiptOfCurrentSubmission()
      : this.pageImages.getFileUrlsForCurrentReceiptOfCurrentSubmission();
  }

  private loadImagesOfError(): Promise<string[]> {
    const errorId = this.submissionErrorViewBean()?.errorId ?? '';
    return this.hasFileURLs
      ? this.pageImages.getSafeUrlsForErrorOfCurrentSubmission(errorId)
      : this.pageImages.getFileUrlsForErrorOfCurrentSubmission(errorId);
  }

  private async showImages(images: string[], startIndex: number): Promise<void> {
    this.openPreviewCallbackEvent.emit();
    const page = this.hasFileURLs ? FilesystemImageModalPage : BytearrayImageModalPage;
    await this.imageModal.open(page, { images, startIndex, numberOfSlides: this.pages().length });
  }
}
