import { MonoTypeOperatorFunction, throwError, timeout } from 'rxjs';

const LONGEST_WAIT = 30_000;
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
