import type { Corners } from '../../image/picture';
import { distance } from '../../image/straighten';
import type { Sight } from '../../scan-operations';

/** Milliseconds that the least sensitive setting waits. */
const LONGEST_WAIT = 5000;
/** Share of the picture that a corner may move in a hand that holds still. */
const STILL = 0.02;

/** Decides when the picture takes itself: once the page has been seen well, and held still, for a moment. */
export class AutoSnapping {
  private held?: { corners: Corners; since: number };

  /** From 0 (slow) to 1 (at once). */
  constructor(private readonly sensitivity: number) {}

  /** Answers how much of the moment is over: 1 says that it is time. */
  follow({ corners, detectionResult }: Sight, now: number): number {
    if (!corners || !isGood(detectionResult)) {
      this.held = undefined;
      return 0;
    }
    const isStill = this.held?.corners.every((corner, i) => distance(corner, corners[i]!) < STILL);
    if (!this.held || !isStill) this.held = { corners, since: now };
    // The first look alone never suffices: the hand may just be passing by.
    return this.held.since === now ? 0 : Math.min(1, (now - this.held.since) / (LONGEST_WAIT * (1 - this.sensitivity)));
  }
}

const isGood = (result: Sight['detectionResult']): boolean => result === 'OK' || result === 'OK_OFF_CENTER';
