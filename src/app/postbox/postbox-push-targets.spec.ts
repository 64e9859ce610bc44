/*
 * Sends a push target through the real deep link handler and the postbox's own targets, then reads
 * from the store what the postbox would show. Only the routing is replaced, by one that lets every
 * page be left at once. Both papers are in their lists before the target arrives, since targets
 * are looked up there.
 */
import { TestBed } from '@angular/core/testing';
import { serviceRequest, submission } from '../../testing/papers';
import { startWithSentPapers } from '../../testing/sent-papers';
import { DeepLinkHandlerService } from '../backend/push/deep-link-handler.service';
import { SetGoToInbox, SetServiceRequestId, SetSubmissionId } from '../backend/push/push-notification.actions';
import { PushTargets } from '../backend/push/push-targets';
import { UserLoggedIn } from '../core/session-state/session.actions';
import { RoutingHandlerService } from '../shell/navigation/routing-handler.service';
import { TimelineViewModelState } from './entries/timeline-view-model.state';
import { AddSentServiceRequests } from './lists/sent-service-requests.actions';
import { AddSentSubmissions } from './lists/sent-submissions.actions';
import { PostboxPushTargets } from './postbox-push-targets';
import { ServiceRequestViewBeanState } from './views/service-request-view-beans.state';
import { SubmissionViewBeanState } from './views/submission-view-beans.state';

describe('A tapped push message', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  async function tap(target: object) {
    const { store, insurer } = startWithSentPapers('phone', [
      { provide: PushTargets, useExisting: PostboxPushTargets },
      {
        provide: RoutingHandlerService,
        useValue: { mayLeavePage: async () => true, closeOverlays: async () => {} },
      },
    ]);
    // The handler has to be set up before the target is dispatched, or there would be nothing to
    // take it up.
    await TestBed.inject(DeepLinkHandlerService).initialize();
    // The order counts: the lists are filled and the user is logged in before the target comes
    // last.
    store.dispatch([new AddSentSubmissions([submission()]), new AddSentServiceRequests([serviceRequest()]), new UserLoggedIn(), target]);
    // Making the view of a submission also asks for thumbnails, and the view is shown only once
    // that is through.
    await insurer.answerAll();
    return store;
  }

  it('about a letter opens the inbox', async () => {
    const store = await tap(new SetGoToInbox());
    expect(store.selectSnapshot(TimelineViewModelState.postboxInfoActionAtStartup)).toBe('inbox');
  });

  it.each([
    { target: new SetSubmissionId('S1'), current: SubmissionViewBeanState.currentSubmissionViewBean, id: 'S1' },
    { target: new SetServiceRequestId('R1'), current: ServiceRequestViewBeanState.currentServiceRequestViewBean, id: 'R1' },
  ])('makes $id the one that its page shows', async ({ target, current, id }) => {
    const store = await tap(target);
    expect(store.selectSnapshot<{ id: string } | undefined>(current)?.id).toBe(id);
    // Unlike a letter, a paper with a page of its own leaves the start of the postbox at
    // "general".
    expect(store.selectSnapshot(TimelineViewModelState.postboxInfoActionAtStartup)).toBe('general');
  });
});
