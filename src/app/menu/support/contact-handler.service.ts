import { Injectable, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, timer } from 'rxjs';
import { TEXTS } from '../../core/texts/text-table';

const MINUTE = 60_000;

@Injectable({ providedIn: 'root' })
export class ContactHandlerService {
  static readonly COMPONENT_NAME = 'ContactHandlerService';

  /** For the present hour. It ends in a blank: a name follows. */
  getWelcomeMessage(): string {
    const { welcome1Evening, welcome1Morning, welcome1Day } = TEXTS.contact;
    const hour = new Date().getHours();
    if (hour < 1 || hour >= 18) {
      return welcome1Evening;
    }
    return hour >= 5 && hour < 11 ? welcome1Morning : welcome1Day;
  }

  /** The same for a page that stays open: it follows the clock until the page is gone. */
  followWelcomeMessage(): Signal<string> {
    return toSignal(timer(MINUTE, MINUTE).pipe(map(() => this.getWelcomeMessage())), { initialValue: this.getWelcomeMessage() });
  }
}
