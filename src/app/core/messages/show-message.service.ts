/*
 * Watches the pending message of the store, hands toasts to the toaster and alerts to the alert
 * controller, and then has the message deleted so that the slot is free. Messages with an empty
 * text or with neither flag set are left in the store. The show methods can also be called
 * directly, without the store.
 */
import { Injectable, SecurityContext, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import type { AlertOptions } from '@ionic/angular';
import { Store } from '@ngxs/store';
import { once } from '../common/once';
import { Logger } from '../logging/logger';
import { AlertController } from '../overlay/overlay-controllers';
import { TEXTS } from '../texts/text-table';
import { keepTogether } from '../texts/unbroken.pipe';
import * as Message from './message.actions';
import { MessageData, ToastDuration, ToastType } from './message.model';
import { MessageState } from './message.state';
import { ToasterService } from './toaster.service';

/** Shows the messages of the message state that do not belong to a page: toasts and alerts. */
@Injectable({ providedIn: 'root' })
export class ShowMessageService {
  static readonly COMPONENT_NAME = 'ShowMessageService';

  private readonly logger = inject(Logger);
  private readonly alertController = inject(AlertController);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly store = inject(Store);
  private readonly toasterService = inject(ToasterService);

  /**
   * The selection emits its present value on subscribing, so a message dispatched before this call
   * is shown too.
   */
  readonly initialize = once(() => {
    this.store.select(MessageState.messageData).subscribe(message => {
      if (message?.messageText && (message.showAsToast || message.showAsAlert)) {
        this.take(message);
      }
    });
  });

  showAlert(text: string, cssClass?: string): Promise<void> {
    return this.present({ message: text, cssClass, htmlAttributes: { 'aria-label': 'Hinweis' } });
  }

  showErrorAlert(text: string, header: string = TEXTS.errorTitle, subHeader: string = TEXTS.errorSubtitle): Promise<void> {
    return this.present({ message: text, header, subHeader });
  }

  showAsToast(text: string, type?: ToastType, duration?: ToastDuration, about?: string): void {
    this.toasterService.presentToast('', text, type, duration, about);
  }

  private take(message: MessageData): void {
    this.logger.log(ShowMessageService.COMPONENT_NAME, 'take', message);
    // The slot is freed even when presenting throws, as it does for an unsupported toast type. The
    // error still goes on to the subscription.
    try {
      if (message.showAsToast) {
        this.showAsToast(message.messageText, message.toastType, message.duration, message.about);
      } else {
        // Nobody waits for the alert, so the message is deleted while the alert may still be open
        // or waiting its turn.
        void (message.isError ? this.showErrorAlert(message.messageText) : this.showAlert(message.messageText));
      }
    } finally {
      // At once, so that the next message is not taken for this one and deleted with it.
      this.store.dispatch(new Message.DeleteMessage());
    }
  }

  private present(options: AlertOptions & { message: string }): Promise<void> {
    // Sanitizing comes last, so whatever keepTogether returns passes through it as well. The
    // sanitizer may return null, which becomes an empty text.
    return this.alertController.showInTurn({
      ...options,
      message: this.sanitizer.sanitize(SecurityContext.HTML, keepTogether(options.message)) ?? '',
      buttons: [{ text: TEXTS.closeTitle, cssClass: 'secondary', role: 'cancel' }],
    });
  }
}
