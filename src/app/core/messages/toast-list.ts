import { Injectable, computed, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { Toast } from './toast.model';

/** The toasts in the order in which they were asked for. The first is on the screen, the others wait. */
@Injectable({ providedIn: 'root' })
export class ToastList {
  private readonly toasts = signal<readonly Toast[]>([]);
  readonly current = computed<Toast | undefined>(() => this.toasts()[0]);
  readonly closed = new Subject<Toast>();
  private timer?: ReturnType<typeof setTimeout>;

  /**
   * A notice whose text is already shown or waiting is not added; the result is the toast that has it.
   * A toast with buttons is always added, or its answer would never come.
   */
  add(toast: Toast): Toast {
    const same = toast.kind === 'plain' && this.toasts().find(({ message }) => message === toast.message);
    if (same) {
      return same;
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

  clear(): void {
    this.change([]);
  }

  private change(toasts: readonly Toast[]): void {
    const before = this.current();
    this.toasts.set(toasts);
    const toast = this.current();
    if (toast === before) {
      return;
    }
    clearTimeout(this.timer);
    if (toast?.kind === 'plain' && toast.duration > 0) {
      this.timer = setTimeout(() => this.remove(toast), toast.duration);
    }
  }
}
