import { ToastDuration } from './message.model';

/** Whoever does something sooner cannot have read what has just appeared. */
const TIME_TO_READ = 1000;

/** For what a notice holds, and whether it has been read. */
export class NoticeStay {
  private timeInSight = 0;
  private wasInSight = false;
  /** It holds as long as any of its subjects does, and as firmly. */
  private readonly subjects = new Map<string, ToastDuration>();

  /** What comes when nobody waits for it has been read only when it was closed. */
  get isRead(): boolean {
    return this.wasInSight && !this.mustBeClosed;
  }

  get mustBeClosed(): boolean {
    return this.durations().includes('untilClosed');
  }

  /** Milliseconds until it closes by itself. Nothing when it does not. */
  get timeLeft(): number | undefined {
    const durations = this.durations().map(Number);
    return durations.every(duration => duration > 0) ? Math.max(...durations) - this.timeInSight : undefined;
  }

  /** It has happened, maybe again: nobody has read that yet. */
  tellOf(about: string, duration: ToastDuration): void {
    this.subjects.set(about, duration);
    this.timeInSight = 0;
    this.wasInSight = false;
  }

  /** True when nothing is left for which it would hold. */
  forget(about: string): boolean {
    return this.subjects.delete(about) && this.subjects.size === 0;
  }

  /** So many milliseconds more. */
  spend(time: number): void {
    this.timeInSight += time;
  }

  noteUserAction(): void {
    this.wasInSight ||= this.timeInSight >= TIME_TO_READ;
  }

  private durations(): ToastDuration[] {
    return Array.from(this.subjects.values());
  }
}
