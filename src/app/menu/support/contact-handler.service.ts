import { Injectable, Signal, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, timer } from 'rxjs';
import { TextProviderService } from '../../core/texts/text-provider.service';

const MINUTE = 60_000;

@Injectable({ providedIn: 'root' })
export class ContactHandlerService {
  static readonly COMPONENT_NAME = 'ContactHandlerService';

  private readonly texts = inject(TextProviderService);

  /** For the present hour. */
  getWelcomeMessage(): string {
    const hour = new Date().getHours();
    if (hour < 1 || hour >= 18) {
      return this.texts.getText('contact.welcome1Evening') ?? '';
    }
    return this.texts.getText(hour >= 5 && hour < 11 ? 'contact.welcome1Morning' : 'contact.welcome1Day') ?? '';
  }

  /** The same for a page that stays open: it follows the clock until the page is gone. */
  followWelcomeMessage(): Signal<string> {
    return toSignal(timer(MINUTE, MINUTE).pipe(map(() => this.getWelcomeMessage())), { initialValue: this.getWelcomeMessage() });
  }
}
