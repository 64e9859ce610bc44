/*
 * Turns the general request to read failed lists again into a signal for one list.
 */
import { Actions, Store, ofActionDispatched } from '@ngxs/store';
import { Observable, filter } from 'rxjs';
import { ReadFailedListsAgain } from '../entries/timeline-entries.actions';
import { TimelineViewModelState } from '../entries/timeline-view-model.state';
import { PaperList } from '../entries/timeline-view.model';

/** Tells when the list, having failed, is to be read again. */
export function askedAgainAfterFailure(store: Store, actions: Actions, list: PaperList): Observable<unknown> {
  // The failure is looked up anew at each request, so a list that has been read successfully in
  // the meantime stays silent.
  return actions.pipe(
    ofActionDispatched(ReadFailedListsAgain),
    filter(() => store.selectSnapshot(TimelineViewModelState.failedLists).includes(list)),
  );
}
