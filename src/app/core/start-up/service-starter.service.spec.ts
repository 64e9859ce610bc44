/*
 * Checks when the feature services start relative to the first page and to a login, and how often.
 * The prepare function starts the device service at once and leaves the features waiting for a
 * page; the tests then open one, log in or let the loading fail, and compare the order of names in
 * started.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { settle, startTestApp } from '../../../testing/test-app';
import { IdlePreloadingStrategy } from '../common/idle-preloading-strategy';
import { LogsState } from '../logs/logs.state';
import { ServiceStarterService } from './service-starter.service';
import { StartUpParts } from './start-up-parts';

describe('The services of the features in a browser', () => {
  function prepare() {
    const started: string[] = [];
    const service = (logName: string) => ({ logName, start: async () => started.push(logName) });
    const loadFeatureServices = vi.fn(async () => [service('lists'), service('timers')]);
    // The wildcard route lets any address open, and the replaced preloading strategy loads at once
    // instead of waiting for an idle moment.
    const { store } = startTestApp([
      provideRouter([{ path: '**', children: [] }]),
      { provide: StartUpParts, useValue: { services: () => [service('device')], loadFeatureServices } },
      { provide: IdlePreloadingStrategy, useValue: { getPreloadExecutor: () => (load: () => void) => load() } },
    ]);
    const services = TestBed.inject(ServiceStarterService);
    services.start();
    // Not awaited, since it waits for a page that the test opens later.
    void services.startFeaturesBehindFirstPage();
    return { store, started, loadFeatureServices, services, openPage: () => TestBed.inject(Router).navigateByUrl('/maintenance') };
  }

  it('start behind the first page, whichever it is, and again when start-up does', async () => {
    const { started, services, openPage } = prepare();
    await settle();
    expect(started).toEqual(['device']);
    await openPage();
    await settle();
    expect(started).toEqual(['device', 'lists', 'timers']);

    services.start();
    // The first page is already open, so this run needs no further navigation. The slice skips the
    // three names of the first run.
    await services.startFeaturesBehindFirstPage();
    expect(started.slice(3)).toEqual(['device', 'lists', 'timers']);
  });

  it('start for a login that comes before, and then only once', async () => {
    const { started, services, openPage } = prepare();
    // Two calls at the same time share one start, and the page opened afterwards adds none.
    await Promise.all([services.startFeatures(), services.startFeatures()]);
    await openPage();
    await settle();
    expect(started).toEqual(['device', 'lists', 'timers']);
  });

  it('tell a login that their file cannot be loaded, and are fetched again for the next one', async () => {
    const { store, started, loadFeatureServices, services, openPage } = prepare();
    const failure = new TypeError('Failed to fetch dynamically imported module');
    // The first rejection meets the loading behind the page, which only records it. The second
    // meets the login, which gets the error itself. The third attempt loads normally, so a failed
    // attempt is not kept.
    loadFeatureServices.mockRejectedValueOnce(failure).mockRejectedValueOnce(failure);
    await openPage();
    await settle();
    expect(store.selectSnapshot(LogsState.getLogs)[0]?.text).toContain('Error while loading the feature services');
    await expect(services.startFeatures()).rejects.toBe(failure);
    await services.startFeatures();
    expect(started).toEqual(['device', 'lists', 'timers']);
  });
});
