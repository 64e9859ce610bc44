/*
 * Hands the strings in images on as they are, while turning, zooming, deleting and closing are
 * inherited.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IconComponent } from '../../icon/icon.component';
import { ImageModalPage } from './image-modal.page';

/** Shows pictures by their addresses. */
@Component({
  selector: 'app-filesystem-image-modal',
  imports: [IconComponent],
  templateUrl: './image-modal.page.html',
  styleUrls: ['../../card-slider/swiper.css', './image-modal.page.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilesystemImageModalPage extends ImageModalPage {
  static readonly COMPONENT_NAME = 'FilesystemImageModalPage';

  protected readonly pageName = FilesystemImageModalPage.COMPONENT_NAME;
  /**
   * The same signal and not a copy. The fields of the base class are set before this one, so
   * images exists already.
   */
  protected readonly addresses = this.images;
}
