/*
 * Checks which requests WebtrekkService sends for pages and actions, and that failures end in the
 * log instead of reaching the caller. The global fetch is replaced by a mock, so nothing leaves
 * the test, and the requests helper turns the recorded addresses back into objects that can be
 * compared. Each test starts the app with its own tracking settings.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { HELTRAVA_CONFIG, levelConfig } from '../config/level-config';
import { Logger } from '../logging/logger';
import { WebtrekkService } from './webtrekk.service';

describe('WebtrekkService', () => {
  let fetchMock: ReturnType<typeof vi.fn>;

  // A new mock for each test, so that calls counted in one do not show up in the next.
  beforeEach(() => vi.stubGlobal('fetch', (fetchMock = vi.fn(async () => new Response()))));
  afterEach(() => vi.unstubAllGlobals());

  function start(settings: Partial<typeof levelConfig.webtrekk> = {}) {
    // The given settings come last and win over the level's own and the fixed track id.
    const webtrekk = { ...levelConfig.webtrekk, webtrekkTrackID: '4711', ...settings };
    startTestApp([{ provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, webtrekk } }]);
    return TestBed.inject(WebtrekkService);
  }

  const requests = () =>
    fetchMock.mock.calls.map(([address]) => {
      const [collector, query] = String(address).split('?');
      return { collector, ...Object.fromEntries(new URLSearchParams(query)) };
    });

  it('reports a page, and an action under the page reported last', () => {
    const service = start({ webtrekkTrackDomain: 'collector.example' });
    expect(service.isInitialized()).toBe(false);
    service.trackPage('LoginPage');
    service.trackPage('YesNoToast.LoginPage');
    service.trackAction('LoginPage.Next');
    expect(service.isInitialized()).toBe(true);
    const page = {
      collector: 'https://collector.example/',
      contentId: 'zyv-heltrava.LoginPage',
      linkTrack: 'standard',
      trackId: '4711',
      trackDomain: 'collector.example',
      cookie: '3',
      forceHTTPS: '1',
    };
    const toast = { ...page, contentId: 'zyv-heltrava.YesNoToast.LoginPage' };
    // The action carries the contentId of the toast, although its own name speaks of LoginPage:
    // what counts is the page reported last.
    expect(requests()).toEqual([page, toast, { ...toast, linkId: 'zyv-heltrava.LoginPage.Next' }]);
    expect(fetchMock.mock.calls[0]?.[1]).toMatchObject({ credentials: 'omit', referrerPolicy: 'no-referrer' });
  });

  it('takes a path for a collector behind the own address, and survives a blocked request', async () => {
    fetchMock.mockRejectedValue(new TypeError('blocked'));
    start({ webtrekkTrackDomain: '/tracking' }).trackPage('LoginPage');
    // Waits until the request has failed. The catch here just lets the test go on; the tracker has
    // to handle the rejection itself.
    await fetchMock.mock.results[0]?.value.catch(() => undefined);
    expect(requests()[0]?.collector).toBe('/tracking');
  });

  it('logs a report that fails, and never stops its caller', () => {
    const service = start();
    const error = vi.spyOn(TestBed.inject(Logger), 'error');
    // No page has been reported yet, so this throws within the service, which catches and logs it.
    // The empty name below is logged without an exception, hence the reason without "Error:" in
    // front.
    service.trackAction('LoginPage.Next');
    service.trackPage('');
    expect(service.isInitialized()).toBe(false);
    expect(fetchMock).not.toHaveBeenCalled();
    // Throws at once instead of returning a rejected promise, so the tracker's own catch does not
    // see it and the one in track must.
    fetchMock.mockImplementation(() => {
      throw new TypeError('blocked');
    });
    service.trackPage('LoginPage');
    expect(error.mock.calls.map(([, reason]) => String(reason))).toEqual([
      'Error: No Tracking page for link tracking available! linkId is: LoginPage.Next',
      'no key to track is provided!',
      'TypeError: blocked',
    ]);
  });

  // The switch is tested before a tracker is created, so even an action without a page raises no
  // error.
  it('does nothing when switched off', () => {
    const service = start({ enabled: false });
    service.trackAction('LoginPage.Next');
    service.trackPage('LoginPage');
    expect(service.isInitialized()).toBe(false);
    expect(fetchMock).not.toHaveBeenCalled();
  });
});
