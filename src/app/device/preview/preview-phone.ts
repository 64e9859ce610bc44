import { Injectable, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { PushNotificationPayload } from '../push-messages';
import { readPreviewSettings } from './preview-settings';

/** A dialog of the phone's system, which lies over the app. */
export interface SystemQuestion<Answer extends string = string> {
  icon: string;
  title: string;
  subtitle?: string;
  text: string;
  /** The first one is the main button, the last one also answers for the Escape key. */
  answers: { value: Answer; label: string }[];
}

/** The phone that the preview plays: what its user does to it, and what its screen shows besides the app. */
@Injectable()
export class PreviewPhone {
  readonly settings = readPreviewSettings();

  readonly splashScreen = signal(true);
  /** What the user sees in place of the app while it is in the background. */
  readonly inFront = signal<string | undefined>(undefined);
  readonly notifications = signal<PushNotificationPayload[]>([]);
  readonly question = signal<SystemQuestion | undefined>(undefined);

  readonly activity = new Subject<boolean>();
  readonly connection = new Subject<boolean>();
  readonly backButton = new Subject<void>();
  readonly tappedNotification = new Subject<PushNotificationPayload>();

  private isOffline = false;
  private preparedAnswer?: string;
  private giveAnswer?: (answer: string) => void;

  constructor() {
    document.addEventListener('visibilitychange', () => {
      if (this.inFront() === undefined) {
        this.activity.next(!document.hidden);
      }
    });
    window.addEventListener('online', () => this.connection.next(this.isOnline()));
    window.addEventListener('offline', () => this.connection.next(false));
  }

  isOnline(): boolean {
    return navigator.onLine && !this.isOffline;
  }

  switchNetwork(isOn: boolean): void {
    this.isOffline = !isOn;
    this.connection.next(this.isOnline());
  }

  /** Another app, or the home screen, comes to the front. */
  leaveApp(inFront = 'Startbildschirm'): void {
    const wasActive = this.inFront() === undefined;
    this.inFront.set(inFront);
    if (wasActive) {
      this.activity.next(false);
    }
  }

  returnToApp(): void {
    if (this.inFront() !== undefined) {
      this.inFront.set(undefined);
      this.activity.next(true);
    }
  }

  ask<Answer extends string>(question: SystemQuestion<Answer>): Promise<Answer> {
    const prepared = question.answers.find(({ value }) => value === this.preparedAnswer);
    this.preparedAnswer = undefined;
    if (prepared) {
      return Promise.resolve(prepared.value);
    }
    this.cancelQuestion();
    return new Promise(resolve => {
      this.question.set(question);
      this.giveAnswer = answer => resolve(answer as Answer);
    });
  }

  /** Answers the open question, or the next one. */
  answer(answer: string): void {
    if (!this.question()) {
      this.preparedAnswer = answer;
      return;
    }
    this.question.set(undefined);
    this.giveAnswer?.(answer);
  }

  cancelQuestion(): void {
    const cancel = this.question()?.answers.at(-1);
    if (cancel) {
      this.answer(cancel.value);
    }
  }
}
