import { inject } from '@angular/core';
import { Observable } from 'rxjs';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { LONGEST_CHANGE, isGivenUp } from '../../backend/frame/with-time-limit';
import { isAnswered } from '../../backend/gateway/idm-adapter.service';
import { DataOwnerService, Visit, Wish } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';

interface Consent {
  name: string;
  /** Asks the insurer, and hands the answer to what `startReading` gave. Called after a lost answer. */
  read: () => Promise<void>;
  /** What the insurer says when nothing is unclear. A consent that was just given takes a while to appear there. */
  believe: (isGiven: boolean) => void;
  /** What holds from now on. */
  keep: (isGiven: boolean) => void;
}

interface Change {
  isGiving: boolean;
  isDone: Promise<void>;
  /** Nobody waits for a call of a login that has ended. */
  visit: Visit;
}

/**
 * A consent that the user gives and revokes. Its changes reach the insurer one after the other, so that the last one holds.
 * When an answer is lost, the insurer says what has become of the change.
 */
export class ChangingConsent {
  static readonly COMPONENT_NAME = 'ChangingConsent';

  private readonly logger = inject(Logger);
  private readonly dataOwner = inject(DataOwnerService);

  /** As long as it is on its way. */
  private latest?: Change;
  /** An answer was lost, and the insurer could not say yet what holds. */
  private unclear = false;
  private isGiven?: boolean;
  /** What was read before one of them is outdated. */
  private changes = 0;

  constructor(private readonly consent: Consent) {
    this.dataOwner.personChanged$.subscribe(() => {
      this.latest = undefined;
      this.unclear = false;
    });
  }

  get isUnclear(): boolean {
    return this.unclear;
  }

  /** To be called before a read. What it gives takes the answer: nothing when the insurer does not name the consent. */
  startReading(): (isGiven: boolean | undefined) => void {
    const { changes } = this;
    return isGiven => {
      if (isGiven === undefined || changes !== this.changes) {
        return;
      }
      if (this.unclear) {
        this.settle(isGiven);
      } else {
        this.consent.believe(isGiven);
      }
    };
  }

  /**
   * Fails unless the insurer has done it. Whoever asks for the same again before the answer gets that answer. What a logout
   * has cut off is found out at the same person's next login.
   */
  change(isGiving: boolean, send: () => Observable<unknown>): Promise<void> {
    const former = this.latest?.visit.isCurrent() ? this.latest : undefined;
    this.unclear ||= !!this.latest && !former;
    if (former?.isGiving === isGiving) {
      return former.isDone;
    }
    const isDone = this.changeAfter(former, isGiving, send).finally(() => {
      if (this.latest?.isDone === isDone) {
        this.latest = undefined;
      }
    });
    this.latest = { isGiving, isDone, visit: this.dataOwner.startVisit() };
    return isDone;
  }

  private async changeAfter(former: Change | undefined, isGiving: boolean, send: () => Observable<unknown>): Promise<void> {
    const wish = this.dataOwner.startWish(this.consent.name);
    if (former) {
      await former.isDone.catch(() => {});
      if (!(await wish.isCurrent())) {
        throw new Error('The user has asked for something else since');
      }
    }
    // What became of the former change was not kept, and a refusal may mean that the consent was changed already.
    const isRefusalClear = !former && !this.unclear;
    try {
      await answerInTime(send(), LONGEST_CHANGE);
    } catch (failure) {
      this.logger.log(ChangingConsent.COMPONENT_NAME, 'A change got no good answer', this.consent.name, failure);
      if ((isAnswered(failure) && isRefusalClear) || !(await this.isDoneAllTheSame(isGiving, wish))) {
        this.unclear ||= isGivenUp(failure); // the insurer may still do it
        throw failure;
      }
      return;
    }
    if (await wish.isCurrent()) {
      this.settle(isGiving);
    }
  }

  private async isDoneAllTheSame(isGiving: boolean, wish: Wish): Promise<boolean> {
    if (!(await wish.isCurrent())) {
      return false;
    }
    this.unclear = true;
    this.changes++;
    await this.consent.read().catch(() => {}); // then the next read tells
    return !this.unclear && this.isGiven === isGiving;
  }

  private settle(isGiven: boolean): void {
    this.unclear = false;
    this.changes++;
    this.isGiven = isGiven;
    this.consent.keep(isGiven);
  }
}
