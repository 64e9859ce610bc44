/*
 * Shows one photographed page as a card and passes a click on it to the parent, which knows the
 * position of the page. The class on the host makes the element itself a slide, so it has to stand
 * directly in the slider's wrapper.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { FilesystemWrapperService } from '../../core/platform/filesystem-wrapper.service';
import { ScannerPage } from '../../device/scanner/scanner-kit';
import { PageCardComponent } from '../../ui/page-previews/page-card.component';

/** The card of a photographed page that has not been sent. */
@Component({
  selector: 'app-page-preview-slide',
  imports: [PageCardComponent],
  template: `<app-page-card
    [address]="address()"
    [pageNumber]="pageNumber()"
    [addition]="addition()"
    (onClickEvent)="onClickEvent.emit()"
  />`,
  host: { class: 'swiper-slide' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PagePreviewSlideComponent {
  static readonly COMPONENT_NAME = 'PagePreviewSlideComponent';

  private readonly files = inject(FilesystemWrapperService);
  /**
   * Asked once, when the card is created. A toggle that changes later does not alter a card that
   * already stands.
   */
  private readonly showsPageType = inject(FeatureToggleService).featureEnabled('imageTypeEvaluation');

  readonly page = input.required<ScannerPage>();
  /** What the evaluation of the picture has found. */
  readonly pageType = input('');
  readonly pageNumber = input.required<number>();
  readonly onClickEvent = output<void>();

  protected readonly address = computed(() => this.files.toLoadableUrl(this.page().documentPreviewImageFileUri));
  /**
   * With the toggle on, the type "unknown" becomes " (unknown)". Otherwise the card gets an empty
   * text.
   */
  protected readonly addition = computed(() => (this.showsPageType ? ` (${this.pageType()})` : ''));
}
