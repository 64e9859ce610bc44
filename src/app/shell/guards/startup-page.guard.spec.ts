/*
 * Pins down which page StartupPageGuard opens for each outcome of start-up. The tests build an app
 * with stubs for device, version check and routing, bring the session into a state by dispatching
 * actions, and then let the guard decide. The navigate stub records a page instead of opening it,
 * so the result is read in two places: the boolean from canActivate and the calls of navigate. The
 * state has to be set before decide() is called, except where the waiting itself is tested.
 */
import { TestBed } from '@angular/core/testing';
import { Navigation, Router } from '@angular/router';
import { settle, startTestApp } from '../../../testing/test-app';
import { AppVersionCheckAdapterService } from '../../backend/app-support/app-version-check-adapter.service';
import { SetUserRegistered } from '../../core/app-state/app.actions';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { BiometricHandlerService } from '../../core/secrets/biometric-handler.service';
import { SecureStorageHandlerService } from '../../core/secrets/secure-storage-handler.service';
import * as Session from '../../core/session-state/session.actions';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { StartupPageGuard } from './startup-page.guard';

describe('StartupPageGuard', () => {
  // Only 'app' sends the guard to the fresh check; with 'submission' start-up goes on as usual.
  const maintenance = (type: 'app' | 'submission') => new Session.SetAppMaintenanceCheckResult({ type, title: '', message: '' });

  function start(getVersionSupported: () => Promise<unknown> = async () => ({ supported: true })) {
    const navigate = vi.fn(async () => true);
    // The stubs read this object at each call, so a test can still change the lock or the
    // biometrics after start() has returned.
    const device = { hasLock: true, biometrics: 'FACE' };
    const { store } = startTestApp([
      { provide: SecureStorageHandlerService, useValue: { checkDeviceSecured: () => device.hasLock } },
      { provide: BiometricHandlerService, useValue: { getBiometricFeature: () => device.biometrics } },
      { provide: RoutingHandlerService, useValue: { navigate } },
      { provide: AppVersionCheckAdapterService, useValue: { getVersionSupported } },
    ]);
    return { store, navigate, device, decide: () => TestBed.inject(StartupPageGuard).canActivate() };
  }

  // Rows with two errors show the precedence: no network wins over an old version, and an old
  // version over an absent backend. The first two rows do without SetAppInitialized, because an
  // error ends the wait by itself.
  it.each([
    {
      outcome: 'no network',
      page: '/startup-error',
      actions: [new Session.VersionNotSupportedError(), new Session.SetNetworkIsAvailableError(true)],
    },
    {
      outcome: 'an old version',
      page: '/startup-error',
      actions: [new Session.BackendIsNotAvailableError(1), new Session.VersionNotSupportedError()],
    },
    { outcome: 'no backend', page: '/maintenance', actions: [new Session.SetAppInitialized(), new Session.BackendIsNotAvailableError(1)] },
    { outcome: 'a browser', page: '/loginWebpostfach', actions: [new Session.SetIsBrowser(true), new Session.SetAppInitialized()] },
    { outcome: 'a new phone', page: '/register-device', actions: [new Session.SetAppInitialized()] },
    { outcome: 'another maintenance', page: '/register-device', actions: [maintenance('submission'), new Session.SetAppInitialized()] },
    { outcome: 'a registered phone', page: undefined, actions: [new SetUserRegistered(), new Session.SetAppInitialized()] },
  ])('leads to $page after $outcome', async ({ page, actions }) => {
    const { store, navigate, decide } = start();
    store.dispatch(actions);
    // Without a page the guard lets the asked one open; in the other rows it must return false,
    // having navigated itself.
    expect(await decide()).toBe(page === undefined);
    // The first argument of navigate is an array of route parts, hence the nested brackets.
    expect(navigate.mock.calls.map(([[path]]: any) => path)).toEqual(page ? [page] : []);
  });

  // A missing lock refuses a phone, while 'NONE' counts only on iOS: the second row is refused
  // despite hasLock: true, the third goes on to the registration. The browser has neither and is
  // still let through, because startApp asks for isBrowser first.
  it.each([
    { page: '/deviceNotSecured', hasLock: false, biometrics: 'FACE', actions: [] },
    { page: '/deviceNotSecured', hasLock: true, biometrics: 'NONE', actions: [new Session.SetIsIos(true)] },
    { page: '/register-device', hasLock: true, biometrics: 'NONE', actions: [] },
    { page: '/loginWebpostfach', hasLock: false, biometrics: 'NONE', actions: [new Session.SetIsBrowser(true)] },
  ])('leads to $page when devices must have a lock: $hasLock, $biometrics', async ({ page, actions, ...found }) => {
    const { store, navigate, device, decide } = start();
    Object.assign(device, found);
    vi.spyOn(TestBed.inject(FeatureToggleService), 'featureEnabled').mockImplementation(name => name === 'securedDevice');
    store.dispatch([...actions, new Session.SetAppInitialized()]);
    expect(await decide()).toBe(false);
    expect(navigate.mock.calls.map(([[path]]: any) => path)).toEqual([page]);
  });

  it('leaves no replaced page below the one that it chooses', async () => {
    const { store, navigate, decide } = start();
    store.dispatch(new Session.SetAppInitialized());
    // goOnTo copies replaceUrl from the running navigation. Without one it would pass undefined,
    // and the expectation below would fail.
    vi.spyOn(TestBed.inject(Router), 'currentNavigation').mockReturnValue({ extras: { replaceUrl: true } } as Navigation);
    await decide();
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/register-device'], { replaceUrl: true });
  });

  it('waits for the end of start-up although maintenance is announced', async () => {
    const { store, navigate, decide } = start(async () => ({ maintenance: { type: 'app' } }));
    store.dispatch(maintenance('app'));
    // Not awaited, because the promise stays open until SetAppInitialized is dispatched below.
    const decision = decide();
    await settle();
    expect(navigate).not.toHaveBeenCalled();
    store.dispatch(new Session.SetAppInitialized());
    expect(await decision).toBe(false);
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/maintenance'], { replaceUrl: true });
  });

  // The announced maintenance is only a reason to ask again: a good answer overrules it, a failed
  // request leaves it standing.
  it.each([
    { answer: 'says that it is over', check: async () => ({ supported: true }), page: '/register-device' },
    { answer: 'fails', check: () => Promise.reject(new Error('offline')), page: '/maintenance' },
  ])('leads to $page when the fresh check of the maintenance $answer', async ({ check, page }) => {
    const { store, navigate, decide } = start(check);
    store.dispatch([maintenance('app'), new Session.SetAppInitialized()]);
    expect(await decide()).toBe(false);
    expect(navigate.mock.calls.map(([[path]]: any) => path)).toEqual([page]);
  });
});
