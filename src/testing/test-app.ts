/*
 * Sets up Angular's test bed with the app's real states and texts, and with memory, browser or
 * idle versions of what lies around them. Storages are made anew on each call and returned with
 * the store, so a test can look into them. `settle` goes with it for work that hangs on promises
 * alone.
 */
import { EnvironmentProviders, Provider, importProvidersFrom, provideZonelessChangeDetection } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store, provideStore } from '@ngxs/store';
import { withNgxsResetPlugin } from 'ngxs-reset-plugin';
import { ownersOfPapers, states, userBoundStates } from '../app/app.states';
import { tabPages } from '../app/app.tab-pages';
import { PushTargets } from '../app/backend/push/push-targets';
import { OWNERS_OF_PAPERS, USER_BOUND_STATES } from '../app/core/data-owner/data-owner.service';
import { VALDORIA_CORE_USER_CONFIG } from '../app/core/logging/core-configuration';
import { LogLevel } from '../app/core/logging/log-level';
import { AppNavigator } from '../app/core/navigation/app-navigator';
import { TextProviderModule } from '../app/core/texts/text-provider.module';
import { TEXTS } from '../app/core/texts/text-table';
import { BrowserDeviceInformation, BrowserNetworkStatus } from '../app/device/browser/browser-device';
import { DeviceInformation } from '../app/device/device-information';
import { KeyValueStore } from '../app/device/key-value-store';
import { NetworkStatus } from '../app/device/network-status';
import { SecureStore } from '../app/device/secure-store';
import { TAB_PAGES } from '../app/shell/tabs/tab-pages';
import { MemoryKeyValueStore, MemorySecureStore } from './memory-stores';

/**
 * Reports success for each navigation but goes nowhere, and knows no current route.
 */
const standingStill: AppNavigator = { navigate: async () => true, getCurrentRoute: async () => undefined };

/** The real store with its states, on storages in memory, in a browser. Further edges are replaced by the given providers. */
export function startTestApp(providers: (Provider | EnvironmentProviders)[] = []) {
  const storage = new MemoryKeyValueStore();
  const secureStorage = new MemorySecureStore();
  // The given providers stand at the end of the list, and for the same token Angular takes the
  // last one; that is how a test replaces an edge. `suppressErrors: false` lets an error in a
  // selector come out instead of turning into undefined.
  TestBed.configureTestingModule({
    providers: [
      provideZonelessChangeDetection(),
      { provide: VALDORIA_CORE_USER_CONFIG, useValue: { logLevel: LogLevel.none } },
      importProvidersFrom(TextProviderModule.forRoot({ translationTexts: TEXTS })),
      { provide: KeyValueStore, useValue: storage },
      { provide: SecureStore, useValue: secureStorage },
      { provide: DeviceInformation, useClass: BrowserDeviceInformation },
      { provide: NetworkStatus, useClass: BrowserNetworkStatus },
      { provide: USER_BOUND_STATES, useValue: userBoundStates },
      { provide: OWNERS_OF_PAPERS, useValue: ownersOfPapers },
      { provide: AppNavigator, useValue: standingStill },
      { provide: PushTargets, useValue: {} },
      { provide: TAB_PAGES, useValue: tabPages },
      provideStore(states, { developmentMode: true, selectorOptions: { suppressErrors: false } }, withNgxsResetPlugin()),
      ...providers,
    ],
  });
  // Injecting the store builds the test module, and from then on the test bed accepts no further
  // providers. So they have to be passed to this function and can't be configured afterwards.
  return { store: TestBed.inject(Store), storage, secureStorage };
}

/** Lets everything that waits only for finished promises run. */
export async function settle(): Promise<void> {
  // Each turn lets the callbacks that are due run, and those may queue the next ones; a chain of
  // three awaits needs only a few of the hundred turns. No timer is involved, so this works under
  // a faked time too, but whatever waits for a timer goes on waiting.
  for (let turn = 0; turn < 100; turn++) {
    await Promise.resolve();
  }
}
