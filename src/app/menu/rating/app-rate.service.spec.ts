/*
 * Follows a request for a rating from the store through `AppRateService` to the review dialog of
 * the device, and on to the contact form. `start` builds the app around fakes that record what
 * happens, switches to a fake clock and starts the service. A test then dispatches sign-in and
 * store data, lets one or more successes run through their three seconds, and looks at the calls
 * of `requestReview`, at the recorded steps or at the session state. The fakes read `isBusy` when
 * they are called, so a test can change it halfway.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetShowHowTo } from '../../core/app-state/app.actions';
import { HELTRAVA_CONFIG, levelConfig } from '../../core/config/level-config';
import { DialogQueueService } from '../../core/overlay/dialog-queue.service';
import { ModalController, PopoverController } from '../../core/overlay/overlay-controllers';
import * as Session from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { AppRating, RatingAnswer } from '../../device/other-apps/app-rating';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { AppRateService } from './app-rate.service';

/**
 * `UserLoggedIn` is what releases a pending request: the service acts when signed in and requested
 * are both true.
 */
const SIGNED_IN = [new Session.UserLoggedIn(), new SetShowHowTo(false)];
/**
 * `AppRateService` looks only at whether there is a result, not at its fields.
 */
const STORE = new Session.SetAppVersionCheckResult({ supported: true, appId: '4711', downloadURL: 'https://store.example' });

describe('AppRateService', () => {
  interface Circumstances {
    /** As the storage has it. */
    stored?: string;
    appRating?: boolean;
    isAvailable?: boolean;
    answer?: RatingAnswer;
  }

  async function start({ stored, appRating = true, isAvailable = true, answer }: Circumstances = {}) {
    const steps: string[] = [];
    const isBusy = { withModal: false, withForm: false };
    // Without an `answer` it resolves to undefined, as for a store that does not tell what the
    // user did.
    const requestReview = vi.fn(async () => answer);
    const app = startTestApp([
      { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, featureToggles: { ...levelConfig.featureToggles, appRating } } },
      { provide: AppRating, useValue: { isAvailable: () => isAvailable, requestReview } },
      { provide: PopoverController, useValue: {} },
      { provide: ModalController, useValue: { getTop: async () => (isBusy.withModal ? {} : undefined) } },
      { provide: WebtrekkService, useValue: { trackAction: (name: string) => steps.push(name) } },
      {
        provide: RoutingHandlerService,
        useValue: {
          mayLeavePage: async () => !isBusy.withForm,
          setContactPageCalledFromRoute: async () => steps.push('remember'),
          // Keeps the first part of the route and drops the options, so `replaceUrl` is not
          // covered by `steps`.
          navigate: async ([route]: string[]) => steps.push(route!),
        },
      },
    ]);
    // A raw string, so that a case can also store something that is not JSON.
    if (stored) {
      app.storage.entries.set('appRating', stored);
    }
    // Has to come before the first request, or the service would sleep on the real clock and
    // `wait` would not move it.
    vi.useFakeTimers();
    await TestBed.inject(AppRateService).initialize();
    const { store } = app;
    const request = () => store.dispatch(new Session.RequestAppRatingDialog(true));
    // The default is the service's own delay. The async variant also lets promises run on, so what
    // follows the sleep is done as well.
    const wait = (milliseconds = 3000) => vi.advanceTimersByTimeAsync(milliseconds);
    return {
      ...app,
      steps,
      isBusy,
      requestReview,
      request,
      wait,
      // Waits out the delay after each request, so that the uses are counted one after the other.
      succeed: async (times: number) => {
        for (let use = 0; use < times; use++) {
          request();
          await wait();
        }
      },
      isRequested: () => store.selectSnapshot(SessionState.appRatingDialogRequested),
      topic: () => store.selectSnapshot(SessionState.selectedSupportTopic)?.id,
    };
  }

  afterEach(() => vi.useRealTimers());

  // The prompt needs 5 uses. With 3 stored, the first success makes 4 and the second 5. Whatever
  // holds no usable number counts as 0, so five successes are needed.
  it.each([
    { stored: undefined, uses: 5 },
    { stored: '{"uses":3}', uses: 2 },
    { stored: '{"uses":"many"}', uses: 5 },
    { stored: 'null', uses: 5 },
    { stored: 'no record', uses: 5 },
  ])('asks once in a run, after $uses successes when the storage has $stored', async ({ stored, uses }) => {
    const { store, storage, succeed, requestReview } = await start({ stored });
    store.dispatch([...SIGNED_IN, STORE]);
    await succeed(uses - 1);
    expect(requestReview).not.toHaveBeenCalled();
    // The first of the two reaches 5 and asks. The second makes 6, which is still counted but does
    // not ask again, as the next two expectations show.
    await succeed(2);
    expect(requestReview).toHaveBeenCalledOnce();
    expect(JSON.parse(storage.entries.get('appRating')!).uses).toBeGreaterThan(5);
  });

  it('counts on without a storage', async () => {
    const { store, storage, succeed, requestReview } = await start();
    // Early enough although the service already runs: the former uses are read at the first count,
    // not at `initialize`.
    vi.spyOn(storage, 'get').mockRejectedValue(new Error('broken'));
    vi.spyOn(storage, 'set').mockRejectedValue(new Error('full'));
    store.dispatch([...SIGNED_IN, STORE]);
    await succeed(5);
    expect(requestReview).toHaveBeenCalledOnce();
  });

  it('lets a request wait for the next login, and then three seconds', async () => {
    // One success makes 10, well past the limit, so the count plays no part in this test or in
    // those below.
    const { store, request, wait, isRequested, topic, requestReview } = await start({ stored: '{"uses":9}' });
    request();
    expect([isRequested(), topic()]).toEqual([true, undefined]);
    store.dispatch([...SIGNED_IN, STORE]);
    // The request is taken back and the topic chosen before the three seconds begin.
    expect([isRequested(), topic()]).toEqual([false, 'negativeAppRating']);
    await wait(2999);
    expect(requestReview).not.toHaveBeenCalled();
    await wait(1);
    expect(requestReview).toHaveBeenCalledOnce();
  });

  // The topic tells how far the service got. The toggle and the desktop end it before the topic is
  // set; a missing store is noticed only after the delay, when the topic is already there.
  it.each<Circumstances & { where: string; before?: object[]; topic?: string }>([
    { where: 'where it is switched off', appRating: false },
    { where: 'on a desktop', before: [new Session.SetIsDesktop(true)] },
    { where: 'on a device without store', isAvailable: false, topic: 'negativeAppRating' },
    { where: 'before the store is known', before: [new Session.SetAppVersionCheckResult(undefined!)], topic: 'negativeAppRating' },
  ])('asks nobody $where', async ({ before = [], topic, ...circumstances }) => {
    const page = await start({ stored: '{"uses":9}', ...circumstances });
    // `before` comes last, so that a case can overwrite the version check result from `STORE`.
    page.store.dispatch([...SIGNED_IN, STORE, ...before]);
    await page.succeed(1);
    expect([page.isRequested(), page.topic(), page.requestReview.mock.calls]).toEqual([false, topic, []]);
  });

  it.each<{ who: string; meanwhile: (page: Awaited<ReturnType<typeof start>>) => unknown }>([
    { who: 'has signed out', meanwhile: ({ store }) => store.dispatch(new Session.UserLoggedOut()) },
    { who: 'has opened the menu', meanwhile: ({ store }) => store.dispatch(new Session.SetMenuIsOpen(true)) },
    { who: 'has left the app', meanwhile: ({ store }) => store.dispatch(new Session.ChangeAppActiveState(false)) },
    { who: 'reads a letter', meanwhile: ({ isBusy }) => (isBusy.withModal = true) },
    { who: 'fills in a form', meanwhile: ({ isBusy }) => (isBusy.withForm = true) },
  ])('does not disturb somebody who $who', async ({ meanwhile }) => {
    const page = await start({ stored: '{"uses":9}' });
    page.store.dispatch([...SIGNED_IN, STORE]);
    page.request();
    // Falls within the three seconds: the request has been taken up, but the checks on the user
    // are still to come.
    await meanwhile(page);
    await page.wait();
    expect(page.requestReview).not.toHaveBeenCalled();
  });

  it('waits until a question has been answered', async () => {
    const { store, succeed, wait, requestReview } = await start({ stored: '{"uses":9}' });
    store.dispatch([...SIGNED_IN, STORE]);
    // Replaced by the resolver as soon as the queue opens the dialog below. Until it is called,
    // that dialog holds the queue.
    let answer = () => {};
    void TestBed.inject(DialogQueueService).showAtOnce(() => new Promise<void>(resolve => (answer = resolve)));
    await succeed(1);
    expect(requestReview).not.toHaveBeenCalled();
    answer();
    // The delay has already passed, so the clock stands still and only the waiting promises run
    // on.
    await wait(0);
    expect(requestReview).toHaveBeenCalledOnce();
  });

  // `steps` also fixes the order: the action is tracked, the origin of the contact page
  // remembered, and then the route opened.
  it.each<Circumstances & { steps: string[] }>([
    { answer: 'negative', steps: ['AppRateService.negativeAppRating.ContactForm', 'remember', '/support/contact-form'] },
    { answer: 'positive', steps: [] },
    { answer: undefined, steps: [] },
  ])('leads on to $steps after the answer "$answer"', async ({ steps, ...circumstances }) => {
    const page = await start({ stored: '{"uses":9}', ...circumstances });
    page.store.dispatch([...SIGNED_IN, STORE]);
    await page.succeed(1);
    expect(page.steps).toEqual(steps);
  });
});
