import { Injectable, computed, effect, inject, signal } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppState } from '../app-state/app.state';
import { HELTRAVA_CONFIG } from '../config/level-config';
import { SessionState } from '../session-state/session.state';

/** So long, in ms, pages keep a place free for what depends on the answer. */
const PATIENCE = 3000;

/**
 * Whether the person who uses the app has full coverage. The insurer tells it after the login; until then what it has
 * told before counts. At somebody's first login there is nothing yet: a page then leaves out what depends on it, so that
 * nobody is told what is wrong for them and nothing moves away from under a finger.
 */
@Injectable({ providedIn: 'root' })
export class CoverageService {
  private readonly store = inject(Store);
  /** Customers of the sister brand never have full coverage, so the insurer is not asked. */
  private readonly isOstrela = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';

  private readonly status = this.store.selectSignal(AppState.electronicHealthRecordStatus);
  private readonly hasFullCoverage = this.store.selectSignal(AppState.isFullCoverage);
  private readonly isSignedIn = this.store.selectSignal(SessionState.userLoggedIn);
  private readonly isMissing = computed(() => !this.status() && this.isSignedIn() && !this.isOstrela);
  private readonly hasTakenLong = signal(false);

  /** Nothing while it is not known. */
  readonly isFullCoverage = computed(() => (this.status() || this.isOstrela ? this.hasFullCoverage() : undefined));
  /** It will probably be known in a moment. */
  readonly isAwaited = computed(() => this.isMissing() && !this.hasTakenLong());

  constructor() {
    effect(onCleanup => {
      this.hasTakenLong.set(false);
      if (this.isMissing()) {
        const timer = setTimeout(() => this.hasTakenLong.set(true), PATIENCE);
        onCleanup(() => clearTimeout(timer));
      }
    });
  }
}
