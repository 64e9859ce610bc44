/*
 * Supplies the base class with data addresses made from Base64 strings, while turning, zooming,
 * deleting and closing are inherited.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { IconComponent } from '../../icon/icon.component';
import { addressOfBase64 } from '../base64-picture';
import { ImageModalPage } from './image-modal.page';

/** Shows pictures that are given as Base64, as they are in a browser. */
@Component({
  selector: 'app-bytearray-image-modal',
  imports: [IconComponent],
  templateUrl: './image-modal.page.html',
  styleUrls: ['../../card-slider/swiper.css', './image-modal.page.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BytearrayImageModalPage extends ImageModalPage {
  static readonly COMPONENT_NAME = 'BytearrayImageModalPage';

  protected readonly pageName = BytearrayImageModalPage.COMPONENT_NAME;
  /**
   * Follows the input when it changes. map also passes the index, which addressOfBase64 ignores; a
   * second parameter there would receive it.
   */
  protected readonly addresses = computed(() => this.images().map(addressOfBase64));
}
