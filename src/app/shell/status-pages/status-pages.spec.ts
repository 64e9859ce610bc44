/*
 * Opens the maintenance page and the start-up error page in a test app and drives them through
 * button clicks and store actions. Start-up, logout and routing are mocks, so `navigate` does not
 * leave the page under test; this lets the tests see a page that stays open and takes over a new
 * notice or reason. The store is prepared before `open`, since both pages read part of their state
 * once, when they are built.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { LoginHandlerService } from '../../backend/account/login-handler.service';
import { AppStoreHandlerService } from '../../core/platform/app-store-handler.service';
import {
  SetAppMaintenanceCheckResult,
  SetNetworkIsAvailableError,
  VersionNotSupportedError,
} from '../../core/session-state/session.actions';
import { AppInitializationHandlerService } from '../../core/start-up/app-initialization-handler.service';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { MaintenancePage } from './maintenance.page';
import { StartupErrorPage } from './startup-error.page';

describe('status pages', () => {
  // `extras` is what the page gets as the routing state of its opener; left out, the page finds
  // none.
  function start(extras?: object) {
    const initializeApp = vi.fn(async () => {});
    const logoutUser = vi.fn(async () => {});
    const navigate = vi.fn(async () => true);
    const { store } = startTestApp([
      { provide: AppInitializationHandlerService, useValue: { initializeApp } },
      { provide: AppStoreHandlerService, useValue: {} },
      { provide: LoginHandlerService, useValue: { logoutUser } },
      { provide: RoutingHandlerService, useValue: { navigate, getRoutingExtrasState: () => extras } },
    ]);
    const open = async (page: Type<unknown>): Promise<HTMLElement> => {
      const fixture = TestBed.createComponent(page);
      await fixture.whenStable();
      return fixture.nativeElement;
    };
    return { store, initializeApp, logoutUser, navigate, open };
  }

  it('signs out before it starts again, and starts once for two taps', async () => {
    const { store, initializeApp, logoutUser, navigate, open } = start();
    store.dispatch(new SetAppMaintenanceCheckResult({ type: 'app', title: 'Wartung', message: 'Bis 18 Uhr' }));
    const page = await open(MaintenancePage);
    const button = page.querySelector<HTMLElement>('#retryButtonId')!;
    button.click();
    // The second tap finds the retry still running and gets the same promise, so logout, start and
    // navigation happen once.
    button.click();
    await vi.waitFor(() => expect(navigate).toHaveBeenCalledExactlyOnceWith(['/login'], { replaceUrl: true }));
    expect(initializeApp).toHaveBeenCalledExactlyOnceWith();
    expect(logoutUser).toHaveBeenCalledBefore(initializeApp);
  });

  it('has a way out for who only could not register', async () => {
    // No notice is in the store, so the words come from the opener's state and the page counts as
    // refused.
    const { navigate, open } = start({ maintenanceTitle: 'Wartung', maintenanceInfoText: 'Die Registrierung ist nicht möglich' });
    const page = await open(MaintenancePage);
    page.querySelector<HTMLElement>('#retryButtonId')!.click();
    await vi.waitFor(() => expect(navigate).toHaveBeenCalledExactlyOnceWith(['/login'], { replaceUrl: true }));
  });

  it('tries to go on each time that the network returns, as it may be gone again before the start is over', async () => {
    const { store, initializeApp, navigate, open } = start({ noNetworkAvailable: true });
    // Set before opening: the store emits its current value on subscribing, and without the error
    // the page would try to leave at once.
    store.dispatch(new SetNetworkIsAvailableError(true));
    await open(StartupErrorPage);
    expect(navigate).not.toHaveBeenCalled();
    // Each round lets one value through the filter: `false` starts an attempt, `true` is dropped.
    // The mock does not mark the app as initialized, so start-up is called again and both counts
    // go to 1, then 2.
    for (const attempt of [1, 2]) {
      store.dispatch(new SetNetworkIsAvailableError(false));
      store.dispatch(new SetNetworkIsAvailableError(true));
      await settle();
      expect([initializeApp.mock.calls.length, navigate.mock.calls.length]).toEqual([attempt, attempt]);
    }
  });

  it('shows the present notice when a retry leads back to the maintenance', async () => {
    const { store, initializeApp, open } = start();
    const announce = (message: string) => store.dispatch(new SetAppMaintenanceCheckResult({ type: 'app', title: 'Wartung', message }));
    announce('Bis 18 Uhr');
    const page = await open(MaintenancePage);
    // The retry clears the old notice before start-up; this announces the new one during it, in
    // time for the page to look again after navigating.
    initializeApp.mockImplementation(async () => void announce('Bis 20 Uhr'));
    page.querySelector<HTMLElement>('#retryButtonId')!.click();
    // The announced text has a plain space; the page shows a non-breaking one between number and
    // word.
    await vi.waitFor(() => expect(page.textContent).toContain('Bis 20\u00a0Uhr'));
  });

  it('asks for an update when the version turns out too old once the network has returned', async () => {
    const { store, initializeApp, open } = start({ noNetworkAvailable: true });
    store.dispatch(new SetNetworkIsAvailableError(true));
    const page = await open(StartupErrorPage);
    initializeApp.mockImplementation(async () => void store.dispatch(new VersionNotSupportedError()));
    store.dispatch(new SetNetworkIsAvailableError(false));
    await vi.waitFor(() => expect(page.querySelector('h1')?.textContent).toBe('Update erforderlich!'));
    // By now the reason is the version and no longer the network, so this further return ends at
    // the first test in `goOn`.
    store.dispatch([new SetNetworkIsAvailableError(true), new SetNetworkIsAvailableError(false)]);
    await settle();
    expect(initializeApp).toHaveBeenCalledOnce();
  });
});
