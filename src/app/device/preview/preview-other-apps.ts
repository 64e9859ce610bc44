/*
 * Plays the places outside the app that a phone can lead to: partner apps, the store's rating
 * prompt and a provider's health record. Each class turns a call into state or a question on the
 * shared PreviewPhone, and its settings decide which apps and whether the record exist. A method
 * that asks stays pending until the dialog is answered, unless an answer was prepared beforehand.
 */
import { Injectable, inject } from '@angular/core';
import { ListenerHandle } from '../listener-handle';
import { AppLauncher } from '../other-apps/app-launcher';
import { AppRating, RatingAnswer } from '../other-apps/app-rating';
import { HealthRecord, HealthRecordEvent } from '../other-apps/health-record';
import { PreviewPhone } from './preview-phone';

@Injectable()
export class PreviewAppLauncher extends AppLauncher {
  private readonly phone = inject(PreviewPhone);

  async canOpen(app: string): Promise<boolean> {
    return this.phone.settings.apps.includes(app);
  }
  /**
   * Does not consult canOpen, so an app missing from the settings still comes to the front.
   */
  async open(app: string): Promise<void> {
    this.phone.leaveApp(app);
  }
}

@Injectable()
export class PreviewAppRating extends AppRating {
  private readonly phone = inject(PreviewPhone);

  isAvailable(): boolean {
    return true;
  }
  /** Unlike a real store, it tells the answer. */
  async requestReview(): Promise<RatingAnswer> {
    const answer = await this.phone.ask({
      icon: 'smiley-duotone',
      title: 'Wie gefällt Ihnen die Valdoria Heltrava?',
      text: 'Auf dem Telefon fragt hier der App-Store nach einer Bewertung.',
      answers: [
        { value: 'positive', label: 'Gefällt mir' },
        { value: 'negative', label: 'Nicht wirklich' },
        { value: 'none', label: 'Schließen' },
      ],
    });
    // The Escape key gives the last answer, so it ends here as undefined too.
    return answer === 'none' ? undefined : answer;
  }
}

/** Stands in for the record of the outside provider: it asks for the token and can be left in both ways. */
@Injectable()
export class PreviewHealthRecord extends HealthRecord {
  private readonly phone = inject(PreviewPhone);
  private readonly events = new EventTarget();

  isAvailable(): boolean {
    return this.phone.settings.healthRecord;
  }
  async startEga(): Promise<void> {
    // Listeners run synchronously inside dispatchEvent, before the dialog opens; one added later
    // misses this event.
    this.events.dispatchEvent(new Event('requestConsentToken'));
    const answer = await this.phone.ask({
      icon: 'heartbeat-duotone',
      title: 'Gesundheitsakte',
      text: 'Auf dem Telefon liegt hier die Gesundheitsakte des Anbieters über der App.',
      answers: [
        { value: 'eGAClosed', label: 'Akte verlassen' },
        { value: 'logError', label: 'Mit einem Fehler enden' },
      ],
    });
    // The answer's value is itself the name of the event, 'eGAClosed' or 'logError'.
    this.events.dispatchEvent(new Event(answer));
  }
  async setConsentToken(): Promise<void> {}
  async addListener(event: HealthRecordEvent, listener: (payload: unknown) => void): Promise<ListenerHandle> {
    // Removal matches by reference, so adding and removing must share this one wrapper.
    const tell = () => listener({});
    this.events.addEventListener(event, tell);
    return { remove: async () => this.events.removeEventListener(event, tell) };
  }
}
