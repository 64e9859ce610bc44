/*
 * Opens an image modal and turns its closing into a promise. The overlay is created, registered
 * with the modal handler, presented and awaited, in this order. While it is open, a finished
 * navigation dismisses it too.
 */
import { Injectable, Type, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';
import { ModalHandlerService } from '../../../core/overlay/modal-handler.service';
import { ModalController } from '../../../core/overlay/overlay-controllers';
import { TEXTS } from '../../../core/texts/text-table';
import { ImageModalResult, ImageSliderModalParams } from './image-modal.model';
import { ImageModalPage } from './image-modal.page';

/** Shows pages at full size above the present screen. */
@Injectable({ providedIn: 'root' })
export class ImageModalHandlerService {
  static readonly COMPONENT_NAME = 'ImageModalHandlerService';

  private readonly modalController = inject(ModalController);
  private readonly router = inject(Router);
  private readonly modalHandler = inject(ModalHandlerService);

  /** Completes with the user's decision once the pictures are closed. */
  async open(component: Type<ImageModalPage>, params: ImageSliderModalParams): Promise<ImageModalResult> {
    const modal = await this.modalController.create({
      component,
      componentProps: { ...params },
      cssClass: 'preview-modal',
      htmlAttributes: { 'aria-label': TEXTS.iconNames.viewPages },
    });
    this.modalHandler.pushModal(modal);
    // The browser's own buttons change the page below.
    const leaving = this.router.events.pipe(filter(event => event instanceof NavigationEnd)).subscribe(() => void modal.dismiss());
    try {
      await modal.present();
      // Look at the role before the data: a dismissal by navigation passes neither.
      return await modal.onDidDismiss();
    } finally {
      // Runs also when presenting fails, so that neither the subscription nor the entry in the
      // modal handler outlives the modal.
      leaving.unsubscribe();
      this.modalHandler.popModal(modal);
    }
  }
}
