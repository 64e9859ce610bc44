import { HttpErrorResponse } from '@angular/common/http';
import { Store } from '@ngxs/store';
import { MonoTypeOperatorFunction, filter, map, merge, retry, take, throwError, timer } from 'rxjs';
import { levelConfig } from '../../core/config/level-config';
import { Visit } from '../../core/data-owner/data-owner.service';
import { SessionState } from '../../core/session-state/session.state';

const { maxRetryCount, delayUntilFirstRetryInMillis } = levelConfig.automaticRetryConfig;

/**
 * Makes a failed request again, 5, 10 and 15 seconds after its failures. It gives up, and the failure goes to
 * the caller, on the excluded HTTP statuses and as soon as the login that made the call has ended: nothing may
 * be sent late under the login of somebody else.
 */
export function retryWithLinearBackoff<T>(
  store: Store,
  visit: Visit,
  excludedStatuses: readonly number[] = [],
): MonoTypeOperatorFunction<T> {
  return retryWithLinearBackoffExceptErrorCodes(store, visit, [], excludedStatuses);
}

/** The same, giving up also on the excluded codes of the backend. */
export function retryWithLinearBackoffExceptErrorCodes<T>(
  store: Store,
  visit: Visit,
  excludedErrorCodes: readonly string[],
  excludedStatuses: readonly number[] = [],
): MonoTypeOperatorFunction<T> {
  const loginLasts = () => store.selectSnapshot(SessionState.userLoggedIn) && visit.isCurrent();
  const isExcluded = (failure: unknown) =>
    failure instanceof HttpErrorResponse &&
    (excludedStatuses.includes(failure.status) || excludedErrorCodes.includes(failure.error?.ErrorCode));

  return retry({
    count: maxRetryCount,
    delay: (failure, retryNumber) => {
      if (!loginLasts() || isExcluded(failure)) {
        return throwError(() => failure);
      }
      const loggedOut = store.select(SessionState.userLoggedIn).pipe(filter(loggedIn => !loggedIn));
      return merge(timer(retryNumber * delayUntilFirstRetryInMillis), loggedOut).pipe(
        take(1),
        map(() => {
          if (!loginLasts()) {
            throw failure;
          }
        }),
      );
    },
  });
}
