export const MINUTE = 60_000;

/** Until when a code that is e-mailed now can be used, in milliseconds since 1970. */
export function validFromNow(minutes: number): number {
  return Date.now() + minutes * MINUTE;
}

/**
 * A minute that has begun counts as a whole one, so 0 says that there is no valid code. A new code begins with all its
 * minutes, not with another that has begun.
 */
export function minutesLeft(validUntil: number | undefined, minutesAtFirst: number): number {
  const timeLeft = (validUntil ?? 0) - Date.now();
  return timeLeft > 0 ? Math.min(Math.floor(timeLeft / MINUTE) + 1, minutesAtFirst) : 0;
}
