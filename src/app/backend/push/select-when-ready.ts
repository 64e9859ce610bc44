import { Store, TypedSelector, createSelector } from '@ngxs/store';
import { EMPTY, Observable, map, of, switchMap } from 'rxjs';
import { SessionState } from '../../core/session-state/session.state';

interface Conditions {
  /** The list that it concerns is being read. */
  isLoading?: TypedSelector<boolean>;
  /** Emits once when it can be dealt with. */
  isFree?: Observable<unknown>;
}

/** What waits in the push state, as soon as somebody is signed in and the conditions are met. */
export function selectWhenReady<T>(
  store: Store,
  waiting: TypedSelector<T | undefined>,
  { isLoading, isFree = of(true) }: Conditions = {},
): Observable<T> {
  const ready = createSelector(
    [SessionState.userLoggedIn, waiting, ...(isLoading ? [isLoading] : [])],
    (loggedIn: boolean, value: T | undefined, loading = false) => (loggedIn && !loading ? value : undefined),
  );
  return store.select<T | undefined>(ready).pipe(switchMap(value => (value === undefined ? EMPTY : isFree.pipe(map(() => value)))));
}
