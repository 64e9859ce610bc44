/*
 * Derives from the flags of the timeline how far the reading of each list has come, and sums this
 * up for the inbox, the outbox and the whole postbox.
 */
import { createSelector } from '@ngxs/store';
import { UserState } from '../../core/user-state/user.state';
import { TimelineViewModelState } from '../entries/timeline-view-model.state';
import { PaperList } from '../entries/timeline-view.model';

/** Nobody may be told that there are no papers before they have been read once. */
export type ListProgress = 'loading' | 'failed' | 'read';

const progressOfEach = createSelector(
  [
    TimelineViewModelState.submissionsLoadedAtStartup,
    TimelineViewModelState.serviceRequestsLoadedAtStartup,
    TimelineViewModelState.documentsLoadedAtStartup,
    TimelineViewModelState.failedLists,
    UserState.authLevel2,
  ],
  (submissions, serviceRequests, documents, failedLists, authLevel2) => {
    // Having been read once outweighs a failure: when a later read fails, the papers already there
    // still count as read.
    const progressOf = (list: PaperList, isRead: boolean): ListProgress => {
      return isRead ? 'read' : failedLists.includes(list) ? 'failed' : 'loading';
    };
    return {
      submissions: progressOf('submissions', submissions),
      // Without the second level of sign-in the insurer tells neither letters nor service requests.
      serviceRequests: progressOf('serviceRequests', serviceRequests || !authLevel2),
      documents: progressOf('documents', documents || !authLevel2),
    };
  },
);

const progressOf = (...lists: PaperList[]) =>
  createSelector([progressOfEach], (each): ListProgress => {
    const all = lists.map(list => each[list]);
    // The least finished list decides. If the documents have failed while the submissions are
    // still loading, the postbox is loading, and it turns to failed only when none is loading any
    // more.
    return (['loading', 'failed'] as const).find(progress => all.includes(progress)) ?? 'read';
  });

export const inboxProgress = progressOf('documents');
export const outboxProgress = progressOf('submissions', 'serviceRequests');
export const postboxProgress = progressOf('submissions', 'serviceRequests', 'documents');
