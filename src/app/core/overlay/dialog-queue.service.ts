import { Injectable, computed, inject, signal } from '@angular/core';
import { DataOwnerService } from '../data-owner/data-owner.service';

/**
 * Dialogs never stand on top of each other. What the app has to say by itself (notices, errors, the guided tour) waits
 * until no other dialog is open; only what the user has asked for opens at once.
 */
@Injectable({ providedIn: 'root' })
export class DialogQueueService {
  private readonly dataOwner = inject(DataOwnerService);
  private readonly openDialogs = signal(0);
  private readonly waiting: (() => void)[] = [];

  readonly isAnyOpen = computed(() => this.openDialogs() > 0);

  /** `show` opens a dialog, and is done when that has closed. */
  async showAtOnce<T>(show: () => Promise<T>): Promise<T> {
    this.openDialogs.update(count => count + 1);
    try {
      return await show();
    } finally {
      this.openDialogs.update(count => count - 1);
      this.openNext();
    }
  }

  /** Done when it has closed. It is not shown at all when the person for whom it was meant has left meanwhile. */
  showInTurn(show: () => Promise<void>): Promise<void> {
    const visit = this.dataOwner.startVisit();
    return new Promise((resolve, reject) => {
      this.waiting.push(() => (visit.isCurrent() ? this.showAtOnce(show).then(resolve, reject) : resolve()));
      this.openNext();
    });
  }

  private openNext(): void {
    while (this.waiting.length > 0 && !this.isAnyOpen()) {
      this.waiting.shift()!();
    }
  }
}
