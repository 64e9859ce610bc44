import { Store, TypedSelector, createSelector } from '@ngxs/store';
import { Observable, filter } from 'rxjs';
import { SessionState } from '../../core/session-state/session.state';

/** What waits in the push state, as soon as somebody is signed in and the list it concerns is not being loaded. */
export function selectWhenReady<T>(
  store: Store,
  waiting: TypedSelector<T | undefined>,
  ...isLoading: TypedSelector<boolean>[]
): Observable<T> {
  const ready = createSelector(
    [SessionState.userLoggedIn, waiting, ...isLoading],
    (loggedIn: boolean, value: T | undefined, loading = false) => (loggedIn && !loading ? value : undefined),
  );
  return store.select<T | undefined>(ready).pipe(filter(value => value !== undefined));
}
