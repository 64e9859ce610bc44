import { MonoTypeOperatorFunction, throwError, timeout } from 'rxjs';

const LONGEST_WAIT = 30_000;
/** For what somebody asks for. The insurer takes its time with that, and what it accepts late is not to be told as failed. */
export const LONGEST_CHANGE = 60_000;
const TIMEOUT = 'TIMEOUT';

/**
 * Gives a call up that is not answered; browsers alone would wait for minutes. Its answer can do nothing any more.
 * For calls that the user waits for.
 */
export function withTimeLimit<Answer>(limit = LONGEST_WAIT): MonoTypeOperatorFunction<Answer> {
  return timeout({ first: limit, with: () => throwError(() => new Error(TIMEOUT)) });
}

/** Whether a call was given up because no answer came. */
export function isGivenUp(failure: unknown): boolean {
  return failure instanceof Error && failure.message === TIMEOUT;
}
