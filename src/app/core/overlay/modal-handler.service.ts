import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** What the stack needs of an open modal page. */
export interface ModalHandle {
  dismiss(data?: unknown, role?: string): Promise<boolean>;
}

const BACK_ROLE = 'backButtonClicked';

/** The open modal pages, the newest last: the back button closes the topmost, a logout all of them. */
@Injectable({ providedIn: 'root' })
export class ModalHandlerService {
  static readonly COMPONENT_NAME = 'ModalHandlerService';

  /** One has opened or closed. */
  readonly changed = new Subject<void>();

  private modals: ModalHandle[] = [];

  /** Called right after a modal page was created; its dismissal handler calls `popModal`. */
  pushModal(modal: ModalHandle): void {
    this.modals = [...this.modals, modal];
    this.changed.next();
  }

  /**
   * Takes off the topmost entry, or the given one: after `closeAllModals` the next modal page may already be
   * open when the handlers of the closed ones run.
   */
  popModal(modal = this.modals.at(-1)): void {
    this.modals = this.modals.filter(other => other !== modal);
    this.changed.next();
  }

  /** The entry stays until the modal's own dismissal handler takes it off. */
  closeTopmostModal(): boolean {
    const topmost = this.modals.at(-1);
    void topmost?.dismiss(undefined, BACK_ROLE);
    return topmost !== undefined;
  }

  closeAllModals(): boolean {
    const open = this.modals;
    this.modals = [];
    [...open].reverse().forEach(modal => void modal.dismiss(undefined, BACK_ROLE));
    return open.length > 0;
  }
}
