import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { filter } from 'rxjs';
import { AppState } from '../../core/app-state/app.state';
import { Logger } from '../../core/logging/logger';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { PopoverController } from '../../core/overlay/overlay-controllers';
import { SessionState } from '../../core/session-state/session.state';
import { RecordSubmissionState } from '../../recording/record-submission.state';
import type { EyecatcherResult } from '../../ui/eyecatcher/eyecatcher-modal.page';
import { DeleteEyecatcher, EyecatcherClosed, HideEyecatcher } from './eyecatchers.actions';
import { Eyecatcher } from './eyecatchers.model';
import { EyecatchersState } from './eyecatchers.state';

/** Shows the notices that wait, one at a time. */
@Injectable({ providedIn: 'root' })
export class EyecatcherPopoverService {
  static readonly COMPONENT_NAME = 'EyecatcherPopoverService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly popoverController = inject(PopoverController);
  private readonly modalHandler = inject(ModalHandlerService);

  private wantedId?: string;
  private isShowing = false;
  private isNextDue = false;

  /** Nobody is disturbed before the login or during the guided tour, which is still to be decided on while unset. */
  mayShow(): boolean {
    return this.store.selectSnapshot(SessionState.userLoggedIn) && this.store.selectSnapshot(AppState.isShowHowTo) === false;
  }

  /** The wanted notice or the first one. What becomes due while one is open follows it. */
  async showNext(wantedId?: string): Promise<void> {
    this.wantedId = wantedId;
    this.isNextDue = true;
    if (this.isShowing) {
      return;
    }
    this.isShowing = true;
    try {
      while (this.isNextDue && this.mayShow()) {
        this.isNextDue = false;
        const notice = this.findNext();
        if (notice) {
          await this.show(notice);
        }
      }
    } catch (error) {
      this.logger.error(EyecatcherPopoverService.COMPONENT_NAME, 'The notice could not be shown', error);
    } finally {
      this.isShowing = false;
    }
  }

  /** While documents are being photographed only what the pages themselves have to say may come in between. */
  private findNext(): Eyecatcher | undefined {
    const waiting = this.store.selectSnapshot(EyecatchersState.getEyecatchers);
    const isPhotographing = this.store.selectSnapshot(RecordSubmissionState.isInPictureProcess);
    return waiting.find(({ id }) => id === this.wantedId) ?? (isPhotographing ? undefined : waiting[0]);
  }

  private isWaiting(id: string): boolean {
    return this.store.selectSnapshot(EyecatchersState.getEyecatchers).some(notice => notice.id === id);
  }

  /** Ends when the notice has closed. */
  private async show({ id, title, text, timestamp, image, closeButtonTitle, canHide, hideAllways }: Eyecatcher): Promise<void> {
    const { EYECATCHER_CLOSED_ROLE, eyecatcherPopover } = await import('../../ui/eyecatcher/eyecatcher-modal.page');
    const popover = await this.popoverController.create(
      eyecatcherPopover({
        eyecatcherId: id,
        informationTitle: title,
        informationText: text,
        informationDate: timestamp,
        informationPicture: image,
        closeButtonTitle,
        canHide,
      }),
    );
    if (!this.isWaiting(id)) {
      popover.remove(); // Its page has closed meanwhile.
      return;
    }
    if (id === this.wantedId) {
      // Its page asks again when it needs it. At the next login nobody would know why it is there.
      this.store.dispatch(new DeleteEyecatcher(id));
    }
    // Now, because a logout or the page below may close it.
    if (hideAllways) {
      this.store.dispatch(new HideEyecatcher(id));
    }
    this.modalHandler.pushModal(popover);
    await popover.present();
    const signOut = this.store
      .select(SessionState.userLoggedIn)
      .pipe(filter(loggedIn => !loggedIn))
      .subscribe(() => void popover.dismiss());
    const { role, data } = await popover.onDidDismiss<EyecatcherResult>();
    signOut.unsubscribe();
    this.modalHandler.popModal(popover);
    if (role === EYECATCHER_CLOSED_ROLE && data) {
      if (data.hideEyecatcher) {
        this.store.dispatch(new HideEyecatcher(data.eyecatcherId));
      }
      this.store.dispatch(new EyecatcherClosed(data.eyecatcherId, data.buttonClicked));
    }
  }
}
