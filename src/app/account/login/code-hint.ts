import { computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngxs/store';
import { filter, interval, merge } from 'rxjs';
import { SessionState } from '../../core/session-state/session.state';
import { escapeMarkup } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';
import { MINUTE } from './code-validity';

interface CodePage {
  /** Where the code was sent. */
  eMail: string;
  /** 0 when there is no valid code. */
  minutesLeft: () => number;
  /** A code is being checked or was accepted: its answer says where the page leads, not the clock. */
  isDecided: () => boolean;
  leaveForNewCode: () => unknown;
}

/** Mark-up, for the one that takes the place of a void code. */
export function textOfNewCode(eMail: string): string {
  const { defaultNoEmail, tanWasResent1, tanWasResent2 } = TEXTS.tanRedeem;
  return tanWasResent1 + escapeMarkup(eMail || defaultNoEmail) + tanWasResent2;
}

/** Tells on a page that takes an e-mailed code where it was sent and how long it counts. Belongs into a field of the page. */
export class CodeHint {
  private readonly store = inject(Store);
  private readonly minutesLeft = signal(0);

  /** Mark-up. */
  readonly text = computed(() => {
    const texts = TEXTS.tanRedeem;
    const address = escapeMarkup(this.page.eMail || texts.defaultNoEmail);
    const timeLeft = texts.hintBestaetigungscodeValidTime3a + this.minutesLeft() + texts.hintBestaetigungscodeValidTime3b;
    return [
      `${texts.hintBestaetigungscodeValidTime1} <strong>${address}</strong>${texts.hintBestaetigungscodeValidTime2}`,
      `<strong>${timeLeft}</strong>${texts.hintBestaetigungscodeValidTime4}`,
    ].join('');
  });

  constructor(private readonly page: CodePage) {}

  /**
   * To be called once in the constructor of the page, which may leave at once. Looks at the clock each minute, and when
   * the user returns: the timers stand still while the app is in the background or the computer sleeps.
   */
  follow(): void {
    const returns = this.store.select(SessionState.appActive).pipe(filter(isActive => isActive));
    merge(returns, interval(MINUTE))
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.check());
  }

  check(): void {
    if (this.page.isDecided()) {
      return;
    }
    if (this.page.minutesLeft() === 0) {
      this.page.leaveForNewCode();
    } else {
      this.showTimeLeft();
    }
  }

  showTimeLeft(): void {
    this.minutesLeft.set(this.page.minutesLeft());
  }
}
