/*
 * Drives the service through the store of a test app with fake timers. Each test takes start,
 * which initializes the service and hands back answer; answer puts a version check result into the
 * store and moves the clock on. What counts is then read from featureEnabled and featureDisabled,
 * so the tests cover the waiting time, the choice of the answer and the limits set by the build
 * together.
 */
import { TestBed } from '@angular/core/testing';
import { StateResetAll } from 'ngxs-reset-plugin';
import { startTestApp } from '../../../testing/test-app';
import { SetAppVersionCheckResult, UserLoggedOut } from '../session-state/session.actions';
import { FeatureToggleService } from './feature-toggle.service';
import { FeatureName } from './feature-toggles';

/** Of a newer backend. */
const UNKNOWN = 'unknown' as FeatureName;

describe('FeatureToggleService', () => {
  async function start() {
    vi.useFakeTimers();
    const { store } = startTestApp();
    const service = TestBed.inject(FeatureToggleService);
    await service.initialize();
    return {
      store,
      service,
      /** The version check answers, and nothing else for the given time. */
      answer: (toggles: Record<string, boolean> | undefined, waiting = 500) => {
        // Turns a short record into the backend's list, so { forms: false } becomes [{ name:
        // 'forms', toggle: false }]. Undefined stays undefined and stands for an answer without
        // toggles.
        const featureToggles = toggles && Object.entries(toggles).map(([name, toggle]) => ({ name, toggle }));
        store.dispatch(new SetAppVersionCheckResult({ supported: true, featureToggles }));
        // The default of 500 is just the service's debounce time, so an answer has taken effect
        // when this returns.
        vi.advanceTimersByTime(waiting);
      },
    };
  }

  afterEach(() => vi.useRealTimers());

  it('lets the backend switch a feature off, but none on that the build does not have', async () => {
    const { service, answer } = await start();
    answer({ changeBank: false, ktHint: true, unknown: true }, 499);
    // After 499 ms the answer is still held back; the one millisecond that follows lets it
    // through.
    expect(service.featureEnabled('changeBank')).toBe(true);
    vi.advanceTimersByTime(1);
    const features = ['changeBank', 'ktHint', UNKNOWN, 'forms'] as const;
    // The backend said true for ktHint and the unknown name, yet both stay off; forms was not
    // mentioned and keeps the build's value.
    expect(features.map(name => service.featureEnabled(name))).toEqual([false, false, false, true]);
    expect(service.featureDisabled(UNKNOWN)).toBe(true);
    expect(service.enableRuntimeFeature(UNKNOWN)).toBe(false);
  });

  it.each([
    { name: 'of two answers in a burst the second', answers: [[{ changeBank: false }, 100], [{ forms: false }]], off: ['forms'] },
    { name: 'the first answer of a run alone', answers: [[{ changeBank: false }], [{ forms: false }]], off: ['changeBank'] },
    { name: 'also an answer without toggles', answers: [[undefined], [{ forms: false }]], off: [] },
  ] as { name: string; answers: [Record<string, boolean> | undefined, number?][]; off: string[] }[])(
    'applies $name',
    async ({ answers, off }) => {
      const { service, answer } = await start();
      // In the burst the second answer comes after 100 ms and replaces the first. In the other
      // cases 500 ms pass, so the first is applied and uses up the only chance.
      answers.forEach(each => answer(...each));
      expect((['changeBank', 'forms'] as const).filter(name => service.featureDisabled(name))).toEqual(off);
    },
  );

  it('follows the first answer also when start-up has run again on an emptied store', async () => {
    const { store, service, answer } = await start();
    store.dispatch(new StateResetAll());
    // This second call sets up nothing new; the subscription from start has to survive the emptied
    // store.
    await service.initialize();
    answer({ changeAddress: false });
    expect(service.featureEnabled('changeAddress')).toBe(false);
    expect(service.enableRuntimeFeature('changeAddress')).toBe(true);
    expect(service.featureEnabled('changeAddress')).toBe(true);
  });

  it('opens a feature to one person, and not to whoever signs in next', async () => {
    const { store, service, answer } = await start();
    answer({ changeAddress: false });
    service.enableForPerson('changeAddress');
    expect(service.featureEnabled('changeAddress')).toBe(true);
    store.dispatch(new UserLoggedOut());
    expect(service.featureEnabled('changeAddress')).toBe(false);
  });
});
