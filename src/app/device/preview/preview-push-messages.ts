/*
 * Plays the push service on top of PreviewPhone and PreviewStore. A pushed message goes to the
 * app's listener while the app is in front, and otherwise becomes a notification that a tap later
 * turns into a delivery. Both the notifications and the undelivered messages are written to the
 * store, and public entry points wait for the initial load before they touch either list.
 */
import { Injectable, inject } from '@angular/core';
import { PushListeners, PushMessages, PushNotificationPayload } from '../push-messages';
import { PreviewPhone } from './preview-phone';
import { PreviewStore } from './preview-store';

interface WaitingMessage {
  event: 'received' | 'tapped';
  message: PushNotificationPayload;
}

const NOTIFICATIONS = 'push.notifications';
const WAITING = 'push.waiting';
const TOKEN = 'push.token';

/**
 * Messages that a developer or a test sends. What the app has not been told yet waits for it, also over a
 * reload: a message that arrived in the background, and a tap before anybody listens.
 */
@Injectable()
export class PreviewPushMessages extends PushMessages {
  private readonly phone = inject(PreviewPhone);
  private readonly store = inject(PreviewStore);
  /**
   * Must stand below the store field, which load uses at once. The empty array assigned to waiting
   * afterwards does no harm, because load fills it only after its first await.
   */
  private readonly stored = this.load();
  private waiting: WaitingMessage[] = [];
  private listeners?: PushListeners;
  private isRegistered = false;

  constructor() {
    super();
    this.phone.tappedNotification.subscribe(message => void this.tap(message));
  }

  isAvailable(): boolean {
    return true;
  }
  async requestPermission(): Promise<unknown> {
    return { receive: 'granted' };
  }
  async register(): Promise<void> {
    this.isRegistered = true;
    await this.reportToken();
  }
  async listen(listeners: PushListeners): Promise<void> {
    this.listeners = listeners;
    await this.reportToken();
    await this.deliver();
  }

  async push(message: PushNotificationPayload): Promise<void> {
    await this.stored;
    if (this.phone.inFront() === undefined) {
      await this.deliver({ event: 'received', message });
    } else {
      await this.showNotifications([message, ...this.phone.notifications()]);
    }
  }

  /** Without a message, the latest notification is tapped. */
  async tap(message?: PushNotificationPayload): Promise<void> {
    await this.stored;
    const tapped = message ?? this.phone.notifications()[0];
    if (tapped) {
      // Compares by identity, so another notification with the same content stays.
      await this.showNotifications(this.phone.notifications().filter(notification => notification !== tapped));
      // The app becomes active before it hears of the tap.
      this.phone.returnToApp();
      await this.deliver({ event: 'tapped', message: tapped });
    }
  }

  private async load(): Promise<void> {
    this.waiting = (await this.store.get<WaitingMessage[]>(WAITING)) ?? [];
    this.phone.notifications.set((await this.store.get<PushNotificationPayload[]>(NOTIFICATIONS)) ?? []);
  }

  private async showNotifications(notifications: PushNotificationPayload[]): Promise<void> {
    this.phone.notifications.set(notifications);
    await this.store.set(NOTIFICATIONS, notifications);
  }

  private async reportToken(): Promise<void> {
    // Called by both register and listen, so their order is free: the token goes out with
    // whichever comes second.
    if (this.isRegistered && this.listeners) {
      const token = (await this.store.get<string>(TOKEN)) ?? crypto.randomUUID();
      await this.store.set(TOKEN, token);
      this.listeners.token(token);
    }
  }

  private async deliver(...messages: WaitingMessage[]): Promise<void> {
    await this.stored;
    this.waiting.push(...messages);
    if (this.listeners) {
      // Emptying the queue while reading it means that a message is handed over once.
      for (const { event, message } of this.waiting.splice(0)) {
        if (event === 'tapped') {
          this.listeners.tapped({ notification: message });
        } else {
          this.listeners.received(message);
        }
      }
    }
    // Without a listener this stores the still waiting messages, with one the emptied queue.
    await this.store.set(WAITING, [...this.waiting]);
  }
}
