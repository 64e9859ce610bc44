import { Injectable, Type, inject } from '@angular/core';
import { DialogQueueService } from './dialog-queue.service';
import { ModalHandlerService } from './modal-handler.service';
import { ModalController } from './overlay-controllers';

export interface CardModal {
  component: Type<unknown>;
  inputs?: Record<string, unknown>;
  /** What a screen reader calls it. Plain text. */
  name: string;
  /** Otherwise it is a card in the middle of the page. */
  isFullPage?: boolean;
}

/** Opens a card or another page above the present one, on which the user confirms something or reads more. */
@Injectable({ providedIn: 'root' })
export class CardModalService {
  private readonly modalController = inject(ModalController);
  private readonly modalHandler = inject(ModalHandlerService);
  private readonly dialogs = inject(DialogQueueService);

  /**
   * Done when the card has closed, with the role that its page has given. Whoever closes it in another way (by its icon,
   * the phone's back button, a logout, or because the page below is left) has not confirmed anything.
   */
  open(modal: CardModal, signal?: AbortSignal): Promise<string | undefined> {
    return this.dialogs.showAtOnce(() => this.show(modal, signal));
  }

  private async show({ component, inputs, name, isFullPage }: CardModal, signal?: AbortSignal): Promise<string | undefined> {
    const modal = await this.modalController.create({
      component,
      componentProps: inputs,
      cssClass: isFullPage ? 'full-height' : 'center-modal-with-tabbar',
      animated: false,
      htmlAttributes: { 'aria-label': name },
    });
    if (signal?.aborted) {
      modal.remove();
      return undefined;
    }
    const close = () => void modal.dismiss();
    this.modalHandler.pushModal(modal);
    signal?.addEventListener('abort', close);
    const closed = modal.onDidDismiss();
    await modal.present();
    const { role } = await closed;
    signal?.removeEventListener('abort', close);
    this.modalHandler.popModal(modal);
    return role;
  }
}
