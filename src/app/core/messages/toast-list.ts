import { Injectable, computed, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { ToastDuration } from './message.model';
import { NoticeStay } from './notice-stay';
import { ButtonToast, PlainToast, Toast } from './toast.model';

/**
 * The toasts that have been asked for. One is on the screen. The newest notice covers the others: it says what holds now.
 * Those that nobody has read come back afterwards.
 */
@Injectable({ providedIn: 'root' })
export class ToastList {
  private readonly toasts = signal<readonly Toast[]>([]);
  /** What waits for its person's next login. */
  private readonly setAside = signal<readonly Toast[]>([]);
  private readonly visible = computed(() => this.toasts().filter(toast => !this.setAside().includes(toast)));
  /** A toast with buttons goes first: behind a notice that stays, nobody would know of it. */
  readonly current = computed<Toast | undefined>(() => this.visible().find(({ kind }) => kind !== 'plain') ?? this.visible().at(-1));
  /** What went wrong. Whatever opens by itself would lie below it. */
  readonly isFailureShown = computed(() => {
    const toast = this.current();
    return toast?.kind === 'plain' && (toast.type === 'Error' || toast.type === 'Alert');
  });
  readonly closed = new Subject<Toast>();

  /** Of the notices. */
  private readonly stays = new WeakMap<Toast, NoticeStay>();
  private isAppInSight = true;
  private stopClock = () => {};

  /** A notice with the same text comes to the top instead. What was said before about the same is taken back. */
  addNotice(toast: PlainToast, about: string, duration: ToastDuration): void {
    const notice = this.toasts().find(other => other.kind === 'plain' && other.message === toast.message) ?? toast;
    const stay = this.stays.get(notice) ?? new NoticeStay();
    this.removeRead();
    this.withdraw(about);
    stay.tellOf(about, duration);
    this.stays.set(notice, stay);
    this.setAside.update(toasts => toasts.filter(other => other !== notice));
    this.change([...this.toasts().filter(other => other !== notice), notice]);
  }

  /** Always added, or its answer would never come. */
  addDialog(toast: ButtonToast): void {
    this.change([...this.toasts(), toast]);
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

  /** What was said about it does not hold any more. */
  withdraw(about: string): void {
    this.removeAll(toast => !!this.stays.get(toast)?.forget(about));
    this.restartClock(); // a notice that still holds for something else may have less time now
  }

  /** For whatever the user turns to next. */
  removeRead(): void {
    this.removeAll(toast => !!this.stays.get(toast)?.isRead);
  }

  /** What closes by itself does so on the next page. */
  leavePage(): void {
    this.removeAll(toast => {
      const stay = this.stays.get(toast);
      return !!stay?.isRead && stay.timeLeft === undefined;
    });
  }

  /** What has been in sight before the user does something has been read. */
  noteUserAction(): void {
    this.restartClock();
    this.currentStay()?.noteUserAction();
  }

  /** Nobody reads anything while the app is in the background. */
  setAppInSight(isInSight: boolean): void {
    this.restartClock(() => (this.isAppInSight = isInSight));
  }

  /** Everybody can read what stands above the login page. What had to be closed comes back at the same person's next login. */
  setSignedIn(isSignedIn: boolean): void {
    const setAside = isSignedIn ? [] : this.toasts().filter(toast => this.stays.get(toast)?.mustBeClosed);
    this.restartClock(() => this.setAside.set(setAside));
  }

  private change(toasts: readonly Toast[]): void {
    this.restartClock(() => this.toasts.set(toasts));
  }

  /** Each notice has its own time: what changes the one in sight happens in between. */
  private restartClock(change: () => unknown = () => {}): void {
    this.stopClock();
    change();
    this.startClock();
  }

  private currentStay(): NoticeStay | undefined {
    const toast = this.current();
    return toast && this.stays.get(toast);
  }

  /** Counts the time of the notice on the screen, and removes it when that is over. */
  private startClock(): void {
    const toast = this.current();
    const stay = this.currentStay();
    this.stopClock = () => {};
    if (toast && stay && this.isAppInSight) {
      const start = performance.now();
      const timer = stay.timeLeft === undefined ? undefined : setTimeout(() => this.remove(toast), stay.timeLeft);
      this.stopClock = () => {
        clearTimeout(timer);
        stay.spend(performance.now() - start);
      };
    }
  }
}
