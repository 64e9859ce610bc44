import { TestBed } from '@angular/core/testing';
import { serviceRequest, submission } from '../../testing/papers';
import { startWithSentPapers } from '../../testing/sent-papers';
import { DeepLinkHandlerService } from '../backend/push/deep-link-handler.service';
import { SetGoToInbox, SetServiceRequestId, SetSubmissionId } from '../backend/push/push-notification.actions';
import { PushTargets } from '../backend/push/push-targets';
import { UserLoggedIn } from '../core/session-state/session.actions';
import { RoutingHandlerService } from '../shell/navigation/routing-handler.service';
import { TimelineViewModelState } from '../timeline/timeline-view-model.state';
import { AddSentServiceRequests } from './lists/sent-service-requests.actions';
import { AddSentSubmissions } from './lists/sent-submissions.actions';
import { PostboxPushTargets } from './postbox-push-targets';
import { ServiceRequestViewBeanState } from './views/service-request-view-beans.state';
import { SubmissionViewBeanState } from './views/submission-view-beans.state';

describe('A tapped push message', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  async function tap(target: object, hasDetailPages: boolean) {
    const { store, insurer } = startWithSentPapers('phone', [
      { provide: PushTargets, useExisting: PostboxPushTargets },
      {
        provide: RoutingHandlerService,
        useValue: { hasPage: () => hasDetailPages, mayLeavePage: async () => true, closeOverlays: async () => {} },
      },
    ]);
    await TestBed.inject(DeepLinkHandlerService).initialize();
    const submissions = [
      submission(),
      submission({ submissionId: 'asked', status: 'IM_FAILED' }),
      submission({ submissionId: 'answered', status: 'IM_FAILED', userIntervention: 'ACCEPTED' }),
    ];
    store.dispatch([new AddSentSubmissions(submissions), new AddSentServiceRequests([serviceRequest()]), new UserLoggedIn(), target]);
    await insurer.answerAll();
    return store;
  }

  it.each([
    { target: new SetSubmissionId('S1'), view: 'stateChange' },
    { target: new SetSubmissionId('asked'), view: 'questions' },
    { target: new SetSubmissionId('answered'), view: 'stateChange' },
    { target: new SetServiceRequestId('R1'), view: 'stateChange' },
    { target: new SetGoToInbox(), view: 'inbox' },
  ])('$target opens the timeline with "$view" as long as papers have no pages of their own', async ({ target, view }) => {
    const store = await tap(target, false);
    expect(store.selectSnapshot(TimelineViewModelState.postboxInfoActionAtStartup)).toBe(view);
  });

  it.each([
    { target: new SetSubmissionId('S1'), current: SubmissionViewBeanState.currentSubmissionViewBean, id: 'S1' },
    { target: new SetServiceRequestId('R1'), current: ServiceRequestViewBeanState.currentServiceRequestViewBean, id: 'R1' },
  ])('makes $id the one that its page shows', async ({ target, current, id }) => {
    const store = await tap(target, true);
    expect(store.selectSnapshot<{ id: string } | undefined>(current)?.id).toBe(id);
    expect(store.selectSnapshot(TimelineViewModelState.postboxInfoActionAtStartup)).toBe('general');
  });
});
