import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

const INPUTS = ['mousemove', 'mousedown', 'wheel', 'touchstart', 'touchmove', 'keydown', 'scroll'];
const LISTENING = { capture: true, passive: true };
const SECOND = 1000;

/**
 * Notices that nobody uses the app. It compares clocks instead of trusting a timer: timers stand still while the
 * phone sleeps, and the tap that wakes it must not count as use.
 */
@Injectable({ providedIn: 'root' })
export class IdleDetection {
  /** The idle time has passed. */
  readonly idleStart = new Subject<void>();
  /** Seconds left. */
  readonly timeoutWarning = new Subject<number>();
  /** Input came within the last period. */
  readonly idleEnd = new Subject<void>();
  readonly timeout = new Subject<void>();

  private idleTime = 0;
  private timeoutPeriod = 0;
  private lastInput = 0;
  private isIdle = false;
  private timer?: ReturnType<typeof setTimeout>;

  configure(idleSeconds: number, timeoutSeconds: number): void {
    this.idleTime = idleSeconds * SECOND;
    this.timeoutPeriod = timeoutSeconds * SECOND;
  }

  /** Starts, or begins to count anew. */
  watch(): void {
    this.stop();
    this.lastInput = Date.now();
    INPUTS.forEach(input => document.addEventListener(input, this.onInput, LISTENING));
    document.addEventListener('visibilitychange', this.check);
    this.check();
  }

  stop(): void {
    clearTimeout(this.timer);
    this.isIdle = false;
    INPUTS.forEach(input => document.removeEventListener(input, this.onInput, LISTENING));
    document.removeEventListener('visibilitychange', this.check);
  }

  private readonly onInput = () => {
    if (this.timeLeft() <= 0) {
      this.check();
      return;
    }
    this.lastInput = Date.now();
    if (this.isIdle) {
      this.isIdle = false;
      this.idleEnd.next();
    }
  };

  private readonly check = () => {
    const timeLeft = this.timeLeft();
    if (timeLeft <= 0) {
      this.stop();
      this.timeout.next();
    } else if (timeLeft <= this.timeoutPeriod) {
      this.warn(timeLeft);
    } else {
      this.checkIn(timeLeft - this.timeoutPeriod);
    }
  };

  private warn(timeLeft: number): void {
    if (!this.isIdle) {
      this.isIdle = true;
      this.idleStart.next();
    }
    this.timeoutWarning.next(Math.ceil(timeLeft / SECOND));
    this.checkIn(Math.min(timeLeft, SECOND));
  }

  private checkIn(delay: number): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(this.check, delay);
  }

  private timeLeft(): number {
    return this.lastInput + this.idleTime + this.timeoutPeriod - Date.now();
  }
}
