import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngxs/store';
import { filter, firstValueFrom, merge } from 'rxjs';
import { AppState } from '../core/app-state/app.state';
import { Logger } from '../core/logging/logger';
import { ToastList } from '../core/messages/toast-list';
import { RECORD_SUBMISSION_ROUTE_URL } from '../core/navigation/route-paths';
import { DialogQueueService } from '../core/overlay/dialog-queue.service';
import { ModalHandlerService } from '../core/overlay/modal-handler.service';
import { PopoverController } from '../core/overlay/overlay-controllers';
import { SessionState } from '../core/session-state/session.state';
import type { EyecatcherResult } from '../ui/eyecatcher/eyecatcher-modal.page';
import { DeleteEyecatcher, EyecatcherClosed, HideEyecatcher } from './eyecatchers.actions';
import { Eyecatcher } from './eyecatchers.model';
import { EyecatchersState } from './eyecatchers.state';

/** Shows the notices that wait, each when no other dialog is open, and no error above it. */
@Injectable({ providedIn: 'root' })
export class EyecatcherPopoverService {
  static readonly COMPONENT_NAME = 'EyecatcherPopoverService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly popoverController = inject(PopoverController);
  private readonly dialogs = inject(DialogQueueService);
  private readonly modalHandler = inject(ModalHandlerService);
  private readonly toasts = inject(ToastList);

  /** Nobody is disturbed in the menu, while recording, or during the guided tour, which is still to be decided on while unset. */
  mayShowNext(): boolean {
    const isBusy = this.router.url.startsWith(RECORD_SUBMISSION_ROUTE_URL) || this.store.selectSnapshot(SessionState.isMenuOpen);
    return this.store.selectSnapshot(AppState.isShowHowTo) === false && !isBusy;
  }

  /** The first notice that waits. */
  showNext(): Promise<void> {
    return this.showInTurn(() => (this.mayShowNext() ? this.waiting()[0] : undefined));
  }

  /** For a notice of the present page. When the user has gone to another one before its turn, it is dropped. */
  showOfPage(id: string): Promise<void> {
    return this.showInTurn(() => this.waiting().find(notice => notice.id === id), this.router.url);
  }

  private waiting(): Eyecatcher[] {
    return this.store.selectSnapshot(EyecatchersState.getEyecatchers);
  }

  /** Chosen only when it can be shown. Never fails; no notice is worth a message to the user. */
  private async showInTurn(choose: () => Eyecatcher | undefined, pageUrl?: string): Promise<void> {
    try {
      while (this.toasts.isFailureShown()) {
        await firstValueFrom(this.toasts.closed);
      }
      await this.dialogs.showInTurn(async () => {
        if (this.toasts.isFailureShown()) {
          void this.showInTurn(choose, pageUrl); // It has come while another dialog was open.
          return;
        }
        const notice = choose();
        if (notice) {
          await this.show(notice, pageUrl);
        }
      });
    } catch (error) {
      this.logger.error(EyecatcherPopoverService.COMPONENT_NAME, 'The notice could not be shown', error);
    }
  }

  /** Ends when the notice has closed. */
  private async show(notice: Eyecatcher, pageUrl?: string): Promise<void> {
    const { EYECATCHER_CLOSED_ROLE, eyecatcherPopover } = await import('../ui/eyecatcher/eyecatcher-modal.page');
    const popover = await this.popoverController.create(
      eyecatcherPopover({
        eyecatcherId: notice.id,
        informationTitle: notice.title,
        informationText: notice.text,
        informationDate: notice.timestamp,
        informationPicture: notice.image,
        closeButtonTitle: notice.closeButtonTitle,
        canHide: notice.canHide,
      }),
    );
    const isWithdrawn = !this.waiting().some(({ id }) => id === notice.id);
    const isOutOfPlace = () => !this.store.selectSnapshot(SessionState.userLoggedIn) || (pageUrl ?? this.router.url) !== this.router.url;
    if (pageUrl) {
      // Its page puts it up again when needed. If it stayed, it would appear at the next login, where nobody would know why.
      this.store.dispatch(new DeleteEyecatcher(notice.id));
    }
    if (isWithdrawn || isOutOfPlace()) {
      popover.remove();
      return;
    }
    // Not only when the user closes it: a logout or another page may do so before.
    if (notice.hideAllways) {
      this.store.dispatch(new HideEyecatcher(notice.id));
    }
    this.modalHandler.pushModal(popover);
    await popover.present();
    const leaving = merge(this.store.select(SessionState.userLoggedIn), this.router.events)
      .pipe(filter(isOutOfPlace))
      .subscribe(() => void popover.dismiss());
    const { role, data } = await popover.onDidDismiss<EyecatcherResult>();
    leaving.unsubscribe();
    this.modalHandler.popModal(popover);
    if (role === EYECATCHER_CLOSED_ROLE && data) {
      if (data.hideEyecatcher) {
        this.store.dispatch(new HideEyecatcher(data.eyecatcherId));
      }
      this.store.dispatch(new EyecatcherClosed(data.eyecatcherId, data.buttonClicked));
    }
  }
}
