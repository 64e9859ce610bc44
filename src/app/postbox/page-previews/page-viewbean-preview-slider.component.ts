/*
 * Shows the thumbnails of a receipt or of a question as cards, or a waiting text while there are
 * none. A tap has the parent make the submission the current one, loads the pages at full size
 * beneath a loading overlay and then opens them in a modal at the tapped page. The platform
 * decides both how the images are fetched and which modal shows them, and the two choices have to
 * match: loadable URLs for the one, base64 text for the other.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { oneAtATime } from '../../core/common/one-at-a-time';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { followSteps } from '../../core/navigation/page-steps';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { LoadingService } from '../../core/overlay/loading.service';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { BytearrayImageModalPage } from '../../ui/page-previews/image-modal/bytearray-image-modal.page';
import { FilesystemImageModalPage } from '../../ui/page-previews/image-modal/filesystem-image-modal.page';
import { ImageModalHandlerService } from '../../ui/page-previews/image-modal/image-modal-handler.service';
import { PageCardSliderComponent } from '../../ui/page-previews/page-card-slider.component';
import { LONGEST_DOWNLOAD } from '../documents/longest-download';
import { PageImageHandlerService } from '../views/page-image-handler.service';
import { SetCurrentReceiptOfCurrentSubmissionViewBean } from '../views/submission-view-beans.actions';
import { ReceiptViewBean, SubmissionErrorViewBean } from '../views/view-beans.model';
import { PageViewbeanPreviewSlideComponent } from './page-viewbean-preview-slide.component';

/**
 * The pages of a receipt of the current submission, or those that one of the insurer's questions concerns. They are
 * loaded at full size when the user taps one.
 */
@Component({
  selector: 'app-page-viewbean-preview-slider',
  imports: [PageCardSliderComponent, PageViewbeanPreviewSlideComponent],
  template: `
    @if (title()) {
      <p class="title globalFontMedium_14" [innerHTML]="title()"></p>
    }
    @if (hasThumbnails()) {
      <app-page-card-slider besideTabBar [currentPagecount]="pages().length">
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
      margin: 0 16px 8px;
      overflow-wrap: anywhere;
    }

    .waiting {
      margin: 0 16px 8px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageViewbeanPreviewSliderComponent {
  static readonly COMPONENT_NAME = 'PageViewbeanPreviewSliderComponent';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly loading = inject(LoadingService);
  private readonly step = inject(LoadingStepService);
  private readonly pageImages = inject(PageImageHandlerService);
  private readonly imageModal = inject(ImageModalHandlerService);
  private readonly startStep = followSteps();
  /**
   * Taken once at creation, so that loading and showing rest on the same answer.
   */
  private readonly hasFileURLs = !this.store.selectSnapshot(SessionState.isBrowser);

  /** Mark-up. */
  readonly title = input('');
  /** Shown as long as there are no thumbnails. */
  readonly waitUntilLoadedMessage = input<string>(TEXTS.submissionOverview.waitUntilImagesAreLoaded);
  readonly selectedReceipt = input<ReceiptViewBean>();
  /** Counts only without pages of a receipt. */
  readonly submissionErrorViewBean = input<SubmissionErrorViewBean>();
  /** The pages are about to be loaded: their submission has to be the current one now. */
  readonly useReceiptEvent = output<void>();
  readonly openPreviewCallbackEvent = output<void>();

  /**
   * A receipt with an empty list of pages still wins over the question, as `??` passes over null
   * and undefined only.
   */
  protected readonly pages = computed(() => this.selectedReceipt()?.pages ?? this.submissionErrorViewBean()?.pages ?? []);
  /**
   * The first page decides for all: if it has no thumbnail, the waiting text is shown even when
   * the second has one. If only a later one is missing, all cards are shown.
   */
  protected readonly hasThumbnails = computed(() => !!this.pages()[0]?.thumbnailImageFileUri);
  /**
   * Covers the time in which the modal is open or being opened, when the loading overlay may be
   * gone already.
   */
  private readonly oneAtATime = oneAtATime();

  protected async openPreview(startIndex: number): Promise<void> {
    // A second tap may come before the overlay is drawn, or the pictures are.
    if (this.loading.isShown() || this.oneAtATime.isRunning()) {
      return;
    }
    // Has to come before the loading: the parent's handlers run within `emit()`, and the images
    // are then fetched for whichever submission is the current one.
    this.useReceiptEvent.emit();
    this.webtrekk.trackAction('SubmissionOverviewPage.Preview');
    // The signal belongs to the step the user is in: after leaving the page or signing out,
    // nothing is opened and no message appears. `longestTime` limits how long the overlay can
    // stay.
    await this.step.loadAndShow(
      ' (5)',
      () => this.loadImages(),
      images => this.showImages(images, startIndex),
      { signal: this.startStep(), longestTime: LONGEST_DOWNLOAD },
    );
  }

  /**
   * Chooses by the same rule as `pages`, so that `startIndex` points into the list that the cards
   * were made from.
   */
  private loadImages(): Promise<string[]> {
    const receipt = this.selectedReceipt();
    return receipt?.pages ? this.loadImagesOfReceipt(receipt) : this.loadImagesOfError();
  }

  private loadImagesOfReceipt({ id }: ReceiptViewBean): Promise<string[]> {
    // The calls below take no receipt id but work on the current receipt in the store, so it has
    // to be set first.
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
    // Only the tapped page has to be there. With one image for two pages, a tap on the second card
    // gives the message, while a tap on the first opens the modal.
    if (!images[startIndex]) {
      this.store.dispatch(new ShowMessageAsToast(this.waitUntilLoadedMessage(), 'Info'));
      return;
    }
    // The returned promise of `open` keeps the lock, so that further taps are ignored until it
    // settles.
    await this.oneAtATime(() => {
      this.openPreviewCallbackEvent.emit();
      const page = this.hasFileURLs ? FilesystemImageModalPage : BytearrayImageModalPage;
      // Counts the pages, not the images that came: two pages with one image make two slides, and
      // the modal can say that the second is still to come.
      return this.imageModal.open(page, { images, startIndex, numberOfSlides: this.pages().length });
    });
  }
}
