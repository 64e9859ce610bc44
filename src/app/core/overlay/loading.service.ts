import { Injectable, inject, signal } from '@angular/core';
import { sleep } from '../common/helpers';
import { ToastList } from '../messages/toast-list';

const SHORTEST_TIME = 300;
const TIME_TO_DISAPPEAR = 550;

/** Covers the page with the loading overlay while a step runs. However often it is started, there is one. */
@Injectable({ providedIn: 'root' })
export class LoadingService {
  static readonly COMPONENT_NAME = 'LoadingService';

  private readonly toasts = inject(ToastList);

  private readonly shown = signal(false);
  readonly isShown = this.shown.asReadonly();

  private shownSince = 0;
  /** Longest time of the running step, 0 for none; nothing when no step runs. */
  private maxTime?: number;
  private timer?: ReturnType<typeof setTimeout>;

  /** Without a maximum (null or 0) the overlay stays until it is dismissed. */
  async presentLoading(maxTime: number | null = 3000): Promise<void> {
    clearTimeout(this.timer);
    this.toasts.removeRead(); // what was said about the former try
    if (!this.shown()) {
      this.shownSince = performance.now();
      this.shown.set(true);
    }
    this.maxTime ??= maxTime ?? 0;
    if (this.maxTime > 0) {
      this.timer = setTimeout(() => this.stop(), this.maxTime);
    }
  }

  /** `wait` for callers whose next step must not begin before the overlay has gone. */
  async dismissLoading(wait = false): Promise<void> {
    this.stop();
    if (wait) {
      await sleep(TIME_TO_DISAPPEAR);
    }
  }

  async presentAndExecuteActionOnDismiss(maxTime: number | null = 3000, delay = 0, action: () => unknown): Promise<void> {
    const withOverlay = (maxTime ?? 0) > 0;
    if (withOverlay) {
      await this.presentLoading(maxTime);
    }
    try {
      if (delay > 0) {
        await sleep(delay);
      }
      await action();
    } finally {
      if (withOverlay) {
        await this.dismissLoading();
      }
    }
  }

  private stop(): void {
    clearTimeout(this.timer);
    this.maxTime = undefined;
    const rest = this.shownSince + SHORTEST_TIME - performance.now();
    if (this.shown() && rest > 0) {
      this.timer = setTimeout(() => this.shown.set(false), rest);
    } else {
      this.shown.set(false);
    }
  }
}
