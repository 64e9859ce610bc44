import { Injectable, computed, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { Toast } from './toast.model';

export const isAboutPage = (toast: Toast) => toast.kind === 'plain' && toast.isOfPage;

/** The toasts in the order in which they were asked for. One is on the screen, the others wait. */
@Injectable({ providedIn: 'root' })
export class ToastList {
  private readonly toasts = signal<readonly Toast[]>([]);
  /** A toast with buttons goes first: behind a notice that stays, nobody would know of it. */
  readonly current = computed<Toast | undefined>(() => this.toasts().find(({ kind }) => kind !== 'plain') ?? this.toasts()[0]);
  /** What went wrong. Whatever opens by itself would lie below it. */
  readonly isFailureShown = computed(() => {
    const toast = this.current();
    return toast?.kind === 'plain' && (toast.type === 'Error' || toast.type === 'Alert');
  });
  readonly closed = new Subject<Toast>();

  /** Milliseconds left to each notice that a toast with buttons has pushed aside. */
  private readonly timeLeft = new WeakMap<Toast, number>();
  private stopTimer = () => {};
  private readonly seen = new WeakSet<Toast>();

  /**
   * A notice whose text is already shown or waiting is not added; the result is the toast that has it.
   * A toast with buttons is always added, or its answer would never come.
   */
  add(toast: Toast): Toast {
    const same = toast.kind === 'plain' && this.toasts().find(({ message }) => message === toast.message);
    if (same) {
      this.seen.delete(same); // It has happened again.
      return same;
    }
    // The newest says what holds now.
    if (isAboutPage(toast)) {
      this.removeAll(isAboutPage);
    } else if (toast.kind === 'plain' && toast.goesWithPage) {
      this.removeWhatGoesWithPage();
    }
    this.change([...this.toasts(), toast]);
    return toast;
  }

  remove(toast: Toast): void {
    if (this.toasts().includes(toast)) {
      this.change(this.toasts().filter(other => other !== toast));
      this.closed.next(toast);
    }
  }

  removeAll(isMeant: (toast: Toast) => boolean = () => true): void {
    this.toasts()
      .filter(isMeant)
      .forEach(toast => this.remove(toast));
  }

  /** Whoever does something has the toast on the screen in sight. */
  markCurrentAsSeen(): void {
    const toast = this.current();
    if (toast) {
      this.seen.add(toast);
    }
  }

  /** Where the app has led on by itself, nobody has read it yet: it then goes with the next page. */
  removeWhatGoesWithPage(): void {
    this.removeAll(toast => toast.kind === 'plain' && toast.goesWithPage && this.seen.has(toast));
  }

  private change(toasts: readonly Toast[]): void {
    const before = this.current();
    this.toasts.set(toasts);
    if (this.current() !== before) {
      this.stopTimer();
      this.stopTimer = this.startTimer(this.current());
    }
  }

  private startTimer(toast: Toast | undefined): () => void {
    if (toast?.kind !== 'plain' || toast.duration === 0) {
      return () => {};
    }
    const timeLeft = this.timeLeft.get(toast) ?? toast.duration;
    const start = performance.now();
    const timer = setTimeout(() => this.remove(toast), timeLeft);
    return () => {
      clearTimeout(timer);
      this.timeLeft.set(toast, timeLeft - (performance.now() - start));
    };
  }
}
