/*
 * Checks the two services that follow the login state, one keeping the backend session alive and
 * the other ending it when nobody uses the app. Both run on faked timers against a real store,
 * with the services around them replaced by recorders. `initialize` is called twice in each test
 * to show that the second call adds no further subscriptions.
 */
import { TestBed } from '@angular/core/testing';
import { Subject, of, throwError } from 'rxjs';
import { startTestApp } from '../../../testing/test-app';
import { SessionKeepAliveAdapterService } from '../../backend/app-support/session-keep-alive-adapter.service';
import { PopoverController } from '../../core/overlay/overlay-controllers';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { MenuHelper } from '../navigation/menu-helper';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { IdleDetection } from './idle-detection';
import { KeepAliveHandlerService } from './keep-alive-handler.service';
import { SessionTimeoutHandlerService } from './session-timeout-handler.service';

describe('The session', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('is kept alive once for each tick, however often start-up and login have run', async () => {
    const sessionKeepAlive = vi.fn(() => of(undefined));
    const { store } = startTestApp([{ provide: SessionKeepAliveAdapterService, useValue: { sessionKeepAlive } }]);
    const keepAlive = TestBed.inject(KeepAliveHandlerService);
    // Clears the count first, so a call made by a login just before is not included in the result.
    const callsAfter = (seconds: number) => {
      sessionKeepAlive.mockClear();
      vi.advanceTimersByTime(seconds * 1000);
      return sessionKeepAlive.mock.calls.length;
    };
    await keepAlive.initialize();
    await keepAlive.initialize();
    store.dispatch(new UserLoggedIn());
    expect(callsAfter(279)).toBe(0);
    // The period is 280 s, so the first tick comes with this last second. A second subscription
    // would make it two calls.
    expect(callsAfter(1)).toBe(1);
    store.dispatch([new UserLoggedOut(), new UserLoggedIn(), new UserLoggedOut()]);
    expect(callsAfter(280)).toBe(0);
    store.dispatch(new UserLoggedIn());
    // The timer has ticked already, so the login is combined with its latest value and calls at
    // once, without waiting for the next tick.
    expect(sessionKeepAlive).toHaveBeenCalledTimes(1);
    sessionKeepAlive.mockReturnValueOnce(throwError(() => new Error('no network')));
    // 560 s hold two ticks. The first call fails, and the second still has to come.
    expect(callsAfter(560)).toBe(2);
  });

  it('ends when nobody uses the app, whatever lies on top', async () => {
    const steps: string[] = [];
    // Notes the attempt, then rejects, which leads into the `catch` of `reactOnTimedOut`.
    const popover = { dismiss: () => Promise.reject(steps.push('popover')) };
    const idle = { watch: vi.fn(), stop: vi.fn(), configure: vi.fn(), timeout: new Subject<void>() };
    const events = { idleStart: new Subject(), idleEnd: new Subject(), timeoutWarning: new Subject() };
    const { store } = startTestApp([
      { provide: IdleDetection, useValue: { ...idle, ...events } },
      { provide: PopoverController, useValue: { getTop: async () => popover } },
      { provide: MenuHelper, useValue: { closeMenuAndAllOverlays: async () => steps.push('menu') } },
      { provide: RoutingHandlerService, useValue: { executeLogoutUserSteps: async () => steps.push('logout') } },
    ]);
    const timeouts = TestBed.inject(SessionTimeoutHandlerService);
    await timeouts.initialize();
    await timeouts.initialize();
    expect(idle.configure).toHaveBeenCalledExactlyOnceWith(900, 1);
    // This one stop comes from the signed-out state that the store reports on subscribing.
    expect(idle.stop).toHaveBeenCalledTimes(1);
    store.dispatch(new UserLoggedIn());
    // One `watch` belongs to `configureIdle`, the other to the login.
    expect(idle.watch).toHaveBeenCalledTimes(2);

    idle.timeout.next();
    // The wait lasts 1000 ms, so nothing may happen yet. The async variant also lets promises
    // continue between the timers.
    await vi.advanceTimersByTimeAsync(999);
    expect(steps).toEqual([]);
    await vi.advanceTimersByTimeAsync(1);
    // A popover that refuses to close does not keep the user signed in.
    expect(steps).toEqual(['menu', 'popover', 'logout']);
  });
});
