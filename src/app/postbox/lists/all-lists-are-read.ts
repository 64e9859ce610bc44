import { createSelector } from '@ngxs/store';
import { UserState } from '../../core/user-state/user.state';
import { TimelineViewModelState } from '../../timeline/timeline-view-model.state';

/** Once since start-up. Without the second level of sign-in the insurer tells neither letters nor service requests. */
export const allListsAreRead = createSelector(
  [
    UserState.authLevel2,
    TimelineViewModelState.submissionsLoadedAtStartup,
    TimelineViewModelState.serviceRequestsLoadedAtStartup,
    TimelineViewModelState.documentsLoadedAtStartup,
  ],
  (authLevel2, submissions, serviceRequests, documents) => submissions && (!authLevel2 || (serviceRequests && documents)),
);
