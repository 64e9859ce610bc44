import { Actions, Store, ofActionDispatched } from '@ngxs/store';
import { MonoTypeOperatorFunction, Observable, filter, throwError, timeout } from 'rxjs';
import { ReadFailedListsAgain } from '../../timeline/timeline-entries.actions';
import { TimelineViewModelState } from '../../timeline/timeline-view-model.state';
import { PaperList } from '../../timeline/timeline-view.model';

const LONGEST_WAIT = 30_000;

/** A list that does not come is one that could not be read. Otherwise nobody could ask for it again. */
export function failWhenLate<T>(): MonoTypeOperatorFunction<T> {
  return timeout({ first: LONGEST_WAIT, with: () => throwError(() => new Error('TIMEOUT')) });
}

/** Tells when the list, having failed, is to be read again. */
export function askedAgainAfterFailure(store: Store, actions: Actions, list: PaperList): Observable<unknown> {
  return actions.pipe(
    ofActionDispatched(ReadFailedListsAgain),
    filter(() => store.selectSnapshot(TimelineViewModelState.failedLists).includes(list)),
  );
}
