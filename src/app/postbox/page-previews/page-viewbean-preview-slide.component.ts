/*
 * Turns the thumbnail of a page into an address that a picture can load, and shows it as a
 * numbered card whose taps are passed on to the parent.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngxs/store';
import { FilesystemWrapperService } from '../../core/platform/filesystem-wrapper.service';
import { SessionState } from '../../core/session-state/session.state';
import { addressOfBase64 } from '../../ui/page-previews/base64-picture';
import { PageCardComponent } from '../../ui/page-previews/page-card.component';
import { PageViewBean } from '../views/view-beans.model';

/** The card of a page that was sent, or could not be sent. */
@Component({
  selector: 'app-page-viewbean-preview-slide',
  imports: [PageCardComponent],
  template: `<app-page-card [address]="address()" [pageNumber]="pageNumber()" (onClickEvent)="onClickEvent.emit()" />`,
  host: { class: 'swiper-slide' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageViewbeanPreviewSlideComponent {
  static readonly COMPONENT_NAME = 'PageViewbeanPreviewSlideComponent';

  private readonly files = inject(FilesystemWrapperService);
  /**
   * Read once when the card is created; a later change of the state has no effect on it. Outside a
   * browser the thumbnail is a file URI, in a browser it is base64 text.
   */
  private readonly hasFileURLs = !inject(Store).selectSnapshot(SessionState.isBrowser);

  readonly page = input.required<PageViewBean>();
  readonly pageNumber = input.required<number>();
  readonly onClickEvent = output<void>();

  protected readonly address = computed(() => {
    const thumbnail = this.page().thumbnailImageFileUri;
    // An empty thumbnail is passed on as it is. Converted, it would become an address without a
    // picture behind it, and the card could not tell that there is none.
    return thumbnail && (this.hasFileURLs ? this.files.toLoadableUrl(thumbnail) : addressOfBase64(thumbnail));
  });
}
