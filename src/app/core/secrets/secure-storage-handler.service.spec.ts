/*
 * These tests run the secure storage handler against the test app's device store, whose
 * availability, entries and failures each test sets. `start` builds a fresh app and hands out the
 * handler together with a reader for the recorded log texts. The handler's operations are queued,
 * and a failed opening is recorded only after a delay, so the tests open the store first and let
 * timers or pending work run out before they look at logs or entries.
 */
import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { DataOwnerService } from '../data-owner/data-owner.service';
import { LogsState } from '../logs/logs.state';
import { DeviceInfoWrapperService } from '../platform/device-info-wrapper.service';
import { SecureStorageHandlerService } from './secure-storage-handler.service';

describe('SecureStorageHandlerService', () => {
  function start({ available = true, browser = false } = {}) {
    const app = startTestApp([{ provide: DeviceInfoWrapperService, useValue: { isBrowser: async () => browser } }]);
    app.secureStorage.available = available;
    // Takes a snapshot at each call, so it has to be called again after anything that may have
    // added a log statement.
    const logs = () => app.store.selectSnapshot(LogsState.getLogs).map(({ text }) => text);
    return { ...app, logs, handler: TestBed.inject(SecureStorageHandlerService) };
  }

  afterEach(() => vi.useRealTimers());

  it('calls a device unsecured once it has refused the store, until a retry succeeds', async () => {
    vi.useFakeTimers();
    const { handler, secureStorage, logs } = start({ available: false });
    // Before the first opening `isInitialized` is still false, which counts as secured.
    expect(handler.checkDeviceSecured()).toBe(true);
    await handler.initialize();
    expect(handler.checkDeviceSecured()).toBe(false);
    // With the store closed, writing answers false and reading answers undefined; neither rejects.
    expect(await handler.setUserName('Mara Albrecht')).toBe(false);
    expect(await handler.getUserNameFromKeyChain()).toBeUndefined();
    // `recordLater` waits 2000 ms before it dispatches; without this step the list would still be
    // empty.
    await vi.advanceTimersByTimeAsync(2000);
    expect(logs()).toEqual([expect.stringMatching(/^while creating secure storage object\{/)]);

    secureStorage.available = true;
    // Opens again only because the first attempt left `isOpen` false.
    await handler.retryInitialization();
    expect(handler.checkDeviceSecured()).toBe(true);
  });

  it('asks a browser for nothing', async () => {
    vi.useFakeTimers();
    const { handler, logs } = start({ available: false, browser: true });
    await handler.initialize();
    // Lets a delayed log statement come out if there were one, so that the empty list proves
    // something.
    await vi.runAllTimersAsync();
    expect(logs()).toEqual([]);
    expect(await handler.hasPassword()).toBe(false);
  });

  it('reads, writes and removes its entries, and tells failures apart from missing entries', async () => {
    const { handler, secureStorage, logs } = start();
    await handler.initialize();
    expect(await handler.hasUserName()).toBe(false);
    // Nothing lies under the key, so nothing is removed and the answer is false, without a
    // failure.
    expect(await handler.deleteValue('username')).toBe(false);
    expect(await handler.setUserName('Mara Albrecht')).toBe(true);
    expect(await handler.getUserNameFromKeyChain()).toBe('Mara Albrecht');

    // From here on reading fails: the getter passes the error on, while `hasUserName` turns it
    // into false.
    vi.spyOn(secureStorage, 'get').mockRejectedValue(new Error('locked'));
    await expect(handler.getUserNameFromKeyChain()).rejects.toThrow('locked');
    expect(await handler.hasUserName()).toBe(false);
    vi.spyOn(secureStorage, 'set').mockRejectedValue(new Error('full'));
    expect(await handler.setEncryptedPassword('record')).toBe(false);
    // Failed reads and writes go to the logger alone; a failed removal also reaches the recorded
    // logs.
    expect(logs()).toEqual([]);
    vi.spyOn(secureStorage, 'remove').mockRejectedValue(new Error('locked'));
    // Reading still rejects here, so the entry is taken to exist and its removal is tried.
    expect(await handler.deleteValue('username')).toBe(false);
    expect(logs()).toEqual([expect.stringMatching(/^while deleteValue from keychain\{/)]);
  });

  it('removes what belongs to a former person, not what the next one stores at once nor the entries of others', async () => {
    const { handler, secureStorage } = start();
    const { entries } = secureStorage;
    await handler.initialize();
    const dataOwner = TestBed.inject(DataOwnerService);
    // Put in past the handler, as left by an earlier run. The first sign-in takes the name only,
    // since the password may just have been stored by the one signing in.
    entries.set('username', 'of somebody who has given up the registration').set('encrypted_password', 'of Mara');
    await dataOwner.signedIn('mara@example.org');
    await settle();
    expect(Object.fromEntries(entries)).toEqual({ encrypted_password: 'of Mara' });
    ['username', 'encrypted_password', 'password', 'somethingElse'].forEach(key => entries.set(key, 'of Mara'));

    await dataOwner.signedIn('jonas@example.org');
    // Queued behind the removals that the change of person has asked for, so the new name survives
    // them.
    await handler.setUserName('Jonas Kern');
    await settle();
    expect(Object.fromEntries(entries)).toEqual({ username: 'Jonas Kern', somethingElse: 'of Mara' });
  });
});
