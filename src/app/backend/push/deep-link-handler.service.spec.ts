import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { LogsState } from '../../core/logs/logs.state';
import { MessageState } from '../../core/messages/message.state';
import { AppNavigator } from '../../core/navigation/app-navigator';
import { LoadingService } from '../../core/overlay/loading.service';
import * as Session from '../../core/session-state/session.actions';
import { DeepLinkHandlerService } from './deep-link-handler.service';
import { SetGoToInbox, SetServiceRequestId, SetSubmissionId } from './push-notification.actions';
import { PushTargets } from './push-targets';

describe('DeepLinkHandlerService', () => {
  // The route is what the navigator reports until a navigation succeeds. A path in brokenRoutes
  // can be navigated to without an error, but the route stays as it was.
  async function start({ route = '/login', brokenRoutes = [] as string[], isBusy = false } = {}) {
    /** What happens, in its order. */
    const steps: string[] = [];
    // Looked up at each call, so an id that a test adds later is found from then on: s1 is there
    // at once, s9 only after the push.
    const entries: Record<string, string[]> = { submissions: ['s1'], serviceRequests: ['r1'] };
    // The lists call whatever this variable holds at that moment, so makeViewsBy still takes
    // effect after the service has been created.
    let createView = async (entry: unknown) => entry;
    const list = (name: string) => ({
      find: (id: string) => (entries[name]!.includes(id) ? { id } : undefined),
      createView: (entry: { id: string }) => createView(entry),
      showView: ({ id }: { id: string }) => void steps.push(`show ${id}`),
    });
    const postbox = {
      submissions: list('submissions'),
      serviceRequests: list('serviceRequests'),
      showInbox: () => void steps.push('inbox'),
      mayLeavePage: async () => !isBusy,
      closeOverlays: async () => void steps.push('close what lies above'),
    };
    const { store } = startTestApp([
      { provide: PushTargets, useValue: postbox },
      {
        provide: LoadingService,
        useValue: {
          presentLoading: async (maxTime: number) => void steps.push(`cover ${maxTime}`),
          dismissLoading: async () => void steps.push('uncover'),
        },
      },
      {
        provide: AppNavigator,
        useValue: {
          getCurrentRoute: async () => route,
          navigate: async ([path]: string[], { state }: { state?: object }) => {
            // Without a state JSON.stringify gives undefined, so the fallback and the trim leave a
            // plain "go to /tabs/home".
            steps.push(`go to ${path} ${JSON.stringify(state) ?? ''}`.trim());
            route = brokenRoutes.includes(path!) ? route : path!;
          },
        },
      },
    ]);
    const service = TestBed.inject(DeepLinkHandlerService);
    await service.initialize();
    // A second call must not subscribe again, or a target could be opened twice and the recorded
    // steps would no longer match.
    await service.initialize();
    return {
      store,
      steps,
      entries,
      service,
      finishWork: () => void (isBusy = false),
      makeViewsBy: (create: typeof createView) => (createView = create),
      dispatch: async (...actions: object[]) => {
        store.dispatch(actions);
        await settle();
      },
      // Counts the targets that are still stored; the service deletes each one as it starts to
      // open it.
      waiting: () => Object.values(store.snapshot().pushNotification).filter(Boolean),
      logTexts: () => store.selectSnapshot(LogsState.getLogs).map(({ type, text }) => `${type} ${text}`),
    };
  }

  it.each([
    {
      target: new SetSubmissionId('s1'),
      load: new Session.LoadSubmissions(),
      loaded: new Session.StopLoadSubmissions(),
      steps: ['cover 50000', 'show s1', 'close what lies above', 'go to /tabs/timeline/submission-overview {"deepLink":true}', 'uncover'],
    },
    {
      target: new SetServiceRequestId('r1'),
      load: new Session.LoadServiceRequests(),
      loaded: new Session.StopLoadServiceRequests(),
      steps: [
        'cover 50000',
        'show r1',
        'close what lies above',
        'go to /tabs/timeline/service-request-overview {"deepLink":true,"showHistory":true}',
        'uncover',
      ],
    },
    {
      target: new SetGoToInbox(),
      load: new Session.LoadDocuments(),
      loaded: new Session.StopLoadDocuments(),
      steps: ['cover 50000', 'inbox', 'close what lies above', 'go to /tabs/timeline', 'uncover'],
    },
  ])('opens $target once, after the login and when its list has been loaded', async ({ target, load, loaded, steps }) => {
    const app = await start();
    // The loading flag is set before the target arrives, so the login alone cannot release it.
    await app.dispatch(load, target);
    await app.dispatch(new Session.UserLoggedIn());
    expect([app.steps, app.waiting().length]).toEqual([[], 1]);
    await app.dispatch(loaded);
    expect([app.steps, app.waiting().length]).toEqual([steps, 0]);
    // Opening a target sets this flag, and enterApp, which takes it back, has not been called
    // here.
    expect(app.service.isDeepLinkRequested()).toBe(true);
    // The target was deleted when it was opened, so a further reload of the same list finds
    // nothing to open.
    await app.dispatch(load, loaded);
    expect(app.steps).toEqual(steps);
  });

  // The first two routes are the ones the service regards as login pages and leaves for the home
  // page. On any other route the user stays where they are.
  it.each([
    { route: '/login', end: ['go to /tabs/home'] },
    { route: '/consent-app-update', end: ['go to /tabs/home'] },
    { route: '/record-submission', end: [] },
  ])('does not strand a user on $route when the target is not in the list', async ({ route, end }) => {
    const app = await start({ route });
    await app.dispatch(new Session.UserLoggedIn(), new SetSubmissionId('s9'));
    expect(app.logTexts()).toEqual(['EXCEPTION Submission from push not found s9']);
    expect(app.steps).toEqual(['cover 50000', ...end, 'uncover']);

    // The entry turns up after its target has been used up. A target gets one attempt, so the
    // later reload must not show it.
    app.entries['submissions']!.push('s9');
    await app.dispatch(new Session.LoadSubmissions(), new Session.StopLoadSubmissions());
    expect(app.steps).not.toContain('show s9');
  });

  it('leads home when the view cannot be made, and says that something has failed', async () => {
    const app = await start();
    // The rejection is caught while the view is being prepared. No destination results, and the
    // check for the login page then leads home.
    app.makeViewsBy(async () => Promise.reject({ status: 500 }));
    await app.dispatch(new Session.UserLoggedIn(), new SetSubmissionId('s1'));
    expect(app.logTexts()).toContain('EXCEPTION Error while navigating to submission overview after push {"status":500}');
    expect(app.store.selectSnapshot(MessageState.messageData)).toMatchObject({ showAsToast: true, toastType: 'Error' });
    expect(app.steps.slice(-2)).toEqual(['go to /tabs/home', 'uncover']);
  });

  it.each([
    { page: '/tabs/timeline/submission-overview', target: new SetSubmissionId('s1') },
    { page: '/tabs/timeline', target: new SetGoToInbox() },
  ])('leads home when $page does not open', async ({ page, target }) => {
    // The navigation resolves although the route has not changed, so only looking at the route
    // again afterwards reveals that the user is still at the login page.
    const app = await start({ brokenRoutes: [page] });
    await app.dispatch(new Session.UserLoggedIn(), target);
    expect(app.steps.slice(-2)).toEqual(['go to /tabs/home', 'uncover']);
  });

  it('opens nothing when its person has signed out meanwhile', async () => {
    const app = await start();
    let finish = () => {};
    // Holds the view back, so that the sign-out falls between finding the entry and showing it.
    app.makeViewsBy(entry => new Promise(resolve => (finish = () => resolve(entry))));
    await app.dispatch(new Session.UserLoggedIn(), new SetSubmissionId('s1'));
    await app.dispatch(new Session.UserLoggedOut());
    finish();
    await settle();
    // The visit is no longer current, so the finished view is neither shown nor navigated to, and
    // not even the home page is opened. The overlay still goes, because no later opening has taken
    // it over.
    expect(app.steps).toEqual(['cover 50000', 'uncover']);
  });

  describe('makes the user wait no longer than necessary', () => {
    beforeEach(() => vi.useFakeTimers());
    afterEach(() => vi.useRealTimers());

    it('and waits itself while the user is in the middle of something, for the last one that was tapped', async () => {
      const app = await start({ route: '/record-submission', isBusy: true });
      await app.dispatch(new Session.UserLoggedIn(), new SetSubmissionId('s1'), new SetServiceRequestId('r1'));
      // With a look every 500 ms this makes about 200 looks, and none of them may even bring up
      // the overlay.
      await vi.advanceTimersByTimeAsync(100_000);
      expect(app.steps).toEqual([]);
      app.finishWork();
      // The next look comes at most 500 ms after the work is finished, so one second is enough.
      await vi.advanceTimersByTimeAsync(1000);
      expect(app.steps.filter(step => step.startsWith('show'))).toEqual(['show r1']);
    });

    // The event is dispatched one millisecond before the time in "after" is up. Without an event,
    // the 15,000 ms limit itself ends the wait.
    it.each([
      {
        when: 'its list has been read',
        event: new Session.StopLoadSubmissions(),
        after: 5000,
        end: 'go to /tabs/timeline/submission-overview',
      },
      { when: 'its list does not come', after: 15_000, end: 'go to /tabs/home' },
      { when: 'the session ends', event: new Session.UserLoggedOut(), after: 5000, end: 'cover' },
    ])('after a login, which it covers: when $when', async ({ event, after, end }) => {
      const app = await start();
      // The list starts loading before the login, which keeps the target back while enterApp
      // waits.
      await app.dispatch(new Session.LoadSubmissions(), new Session.UserLoggedIn(), new SetSubmissionId('s1'));
      const entered = vi.fn();
      void app.service.enterApp().then(entered);
      await vi.advanceTimersByTimeAsync(after - 1);
      // At 4,999 or 14,999 ms there is only the overlay, and enterApp has not completed.
      expect([app.steps, entered.mock.calls.length]).toEqual([['cover 50000'], 0]);
      if (event) app.store.dispatch(event);
      await vi.advanceTimersByTimeAsync(1000);
      // After a sign-out nothing is navigated to, so the step before the last is the covering
      // itself.
      expect(app.steps.slice(-2)).toEqual([expect.stringContaining(end), 'uncover']);
      expect(entered).toHaveBeenCalledOnce();

      // A list that is read this late must not leave the overlay standing.
      await app.dispatch(new Session.StopLoadSubmissions());
      await vi.advanceTimersByTimeAsync(1000);
      expect(app.steps.at(-1)).toBe('uncover');
    });

    it('and leads nobody away with what comes after that', async () => {
      const app = await start();
      let finish = () => {};
      app.makeViewsBy(entry => new Promise(resolve => (finish = () => resolve(entry))));
      await app.dispatch(new Session.UserLoggedIn(), new SetSubmissionId('s1'));
      void app.service.enterApp();
      // Reaches the limit exactly: enterApp forgets the target, leads home and uncovers while the
      // view is still being made.
      await vi.advanceTimersByTimeAsync(15_000);
      const { length } = app.steps;
      finish();
      await vi.advanceTimersByTimeAsync(1000);
      // An unchanged length shows that the late view adds no step at all, not even a second
      // uncovering.
      expect([app.steps.at(-2), app.steps.length]).toEqual(['go to /tabs/home', length]);
    });
  });
});
