/*
 * Checks AppState through a test app: a record is put into the storage under 'app', LoadAppState
 * is dispatched, then actions change the state, and the tests compare selectors with what the
 * plain and the secure store hold. The handlers start their writes without waiting for them, so a
 * test awaits settle() before it looks into a store. Much of it concerns the adviser's code, which
 * is kept apart from the plain record and must survive failing reads and writes.
 */
import { firstValueFrom } from 'rxjs';
import { settle, startTestApp } from '../../../testing/test-app';
import * as App from './app.actions';
import { AppState } from './app.state';

describe('AppState', () => {
  // Without an argument nothing is stored, so the load leaves the defaults in place. The returned
  // record is a function because it has to parse what is stored at the time of the call; with
  // nothing stored it gives an empty object.
  async function start(stored?: object) {
    const app = startTestApp();
    if (stored) {
      app.storage.entries.set('app', JSON.stringify(stored));
    }
    await firstValueFrom(app.store.dispatch(new App.LoadAppState()));
    const record = () => JSON.parse(app.storage.entries.get('app') ?? '{}');
    return { ...app, record };
  }

  afterEach(() => vi.useRealTimers());

  // The marker state is false here by default, whereas a loaded record without that field counts
  // as true, as the next test shows.
  it('keeps its defaults on a fresh installation', async () => {
    const { store } = await start();
    expect(store.selectSnapshot(AppState.isEMailPreset)).toBe(true);
    expect(store.selectSnapshot(AppState.deviceId)).toBe('');
    expect(store.selectSnapshot(AppState.insurance1x1MarkerState)).toBe(false);
  });

  // Loading uses setState, not patchState: a field missing in the record loses its default, and
  // the selector decides what the gap means.
  it('replaces the whole record, carries unknown fields along and answers for missing ones', async () => {
    const { store, record } = await start({ eMail: 'a@example.org', fromLaterVersion: 7 });
    expect(store.selectSnapshot(AppState.insurance1x1MarkerState)).toBe(true);
    expect(store.selectSnapshot(AppState.isReenableAutomaticBarcodeHandling)).toBe(true);
    expect(store.selectSnapshot(AppState.isAutoSnapping)).toBe(false);
    expect(store.selectSnapshot(AppState.getReadNews)).toEqual([]);
    expect(store.selectSnapshot(AppState.isUserBKV)).toBe(false);

    store.dispatch(new App.SetShowHowTo(true));
    await settle();
    // Only eMail and userClearName are filled in by the load. Defaults such as eMailPreset do not
    // come back, and undefined fields vanish in the JSON.
    expect(record()).toEqual({ eMail: 'a@example.org', userClearName: '', fromLaterVersion: 7, showHowTo: true });
  });

  it.each([
    { stored: { unlockCodeRequested: true, unlockCodeEMail: 'a@example.org', eMail: 'b@example.org' }, eMail: 'a@example.org' },
    { stored: { unlockCodeRequested: true, eMail: 'b@example.org' }, eMail: 'b@example.org' }, // of an older version
    { stored: { unlockCodeRequested: false, eMail: 'b@example.org' }, eMail: undefined },
  ])('knows where a code has gone, until somebody else signs in: $stored', async ({ stored, eMail }) => {
    const { store, record } = await start(stored);
    store.dispatch(new App.SetEMailAndUserClearName('refused@example.org'));
    expect(store.selectSnapshot(AppState.unlockCodeEMail)).toBe(eMail);
    store.dispatch(new App.ForgetUser());
    await settle();
    expect([store.selectSnapshot(AppState.unlockCodeEMail), record().unlockCodeEMail]).toEqual([undefined, undefined]);
  });

  it("keeps the adviser's code in the secure store alone", async () => {
    const { store, secureStorage, record } = await start();
    store.dispatch(new App.SetVBAccessKey('4711'));
    await settle();
    expect(secureStorage.entries.get('vBAccessKey')).toBe('4711');
    expect(record()).not.toHaveProperty('vBAccessKey');

    // The handler marks the code as changed, so the save acts on undefined as well and removes the
    // entry.
    store.dispatch(new App.SetVBAccessKey(undefined));
    await settle();
    expect(secureStorage.entries.has('vBAccessKey')).toBe(false);
  });

  // The empty record lacks userIsVB, so the load does try the secure store. The failed read leaves
  // the code undefined in the state but not marked as changed; otherwise the next save would
  // delete 4711.
  it("does not remove an adviser's code that it could not read", async () => {
    const app = startTestApp();
    app.storage.entries.set('app', '{}');
    app.secureStorage.entries.set('vBAccessKey', '4711');
    vi.spyOn(app.secureStorage, 'get').mockRejectedValueOnce(new Error('locked'));
    await firstValueFrom(app.store.dispatch(new App.LoadAppState()));
    app.store.dispatch(new App.SetAutoSnapping(true));
    await settle();
    expect(app.secureStorage.entries.get('vBAccessKey')).toBe('4711');
  });

  it("keeps an adviser's code that is not stored yet when start-up runs again", async () => {
    const { store, secureStorage } = await start();
    // The failed write marks the code as changed again, so a later save repeats it. The second
    // load finds no code in the plain record and keeps the one in the state.
    vi.spyOn(secureStorage, 'set').mockRejectedValueOnce(new Error('locked'));
    store.dispatch([new App.SetUserIsVB(true), new App.SetVBAccessKey('4711')]);
    await firstValueFrom(store.dispatch(new App.LoadAppState()));
    store.dispatch(new App.SetAutoSnapping(true));
    await settle();
    expect(store.selectSnapshot(AppState.getVBAccessKey)).toBe('4711');
    expect(secureStorage.entries.get('vBAccessKey')).toBe('4711');
  });

  it('loses no change that is made while the secure store answers', async () => {
    const { store, storage, secureStorage } = startTestApp();
    storage.entries.set('app', JSON.stringify({ pushToken: 'old', userIsVB: true }));
    let answer = (_accessKey: string) => {};
    // The promise calls its executor at once, so answer is the real resolver from here on and the
    // test decides when the read ends.
    vi.spyOn(secureStorage, 'get').mockReturnValueOnce(new Promise(resolve => (answer = resolve)));
    const loaded = firstValueFrom(store.dispatch(new App.LoadAppState()));
    // Lets the load get as far as the secure store. The record is in the state by then, and the
    // later answer patches only the code, so the new push token stays.
    await settle();
    store.dispatch(new App.SetPushToken('new'));
    answer('4711');
    await loaded;
    expect(store.selectSnapshot(AppState.pushToken)).toBe('new');
    expect(store.selectSnapshot(AppState.getVBAccessKey)).toBe('4711');
  });

  // An unavailable store yields no code, and a set userIsVB is then turned off.
  it('ends the adviser mode with the run where no store keeps its code', async () => {
    const { store, storage, secureStorage } = startTestApp();
    storage.entries.set('app', JSON.stringify({ userIsVB: true }));
    secureStorage.available = false;
    await firstValueFrom(store.dispatch(new App.LoadAppState()));
    expect(store.selectSnapshot(AppState.userIsVB)).toBe(false);
  });

  // The first start finds no record and returns before it reads the secure store. The save then
  // stores userIsVB as false, which keeps the second start from reading the old code as well.
  it("leaves an adviser's code alone that a former installation has left behind", async () => {
    const { store, secureStorage } = startTestApp();
    const start = () => firstValueFrom(store.dispatch(new App.LoadAppState()));
    secureStorage.entries.set('vBAccessKey', '4711');
    await start();
    store.dispatch(new App.SetAutoSnapping(true));
    await start();
    expect(store.selectSnapshot(AppState.getVBAccessKey)).toBeUndefined();
  });

  // The load marks a code from the plain record as changed, so any next save, here that of
  // SetAutoSnapping, writes it to the secure store and leaves it out of the record.
  it("moves an adviser's code out of the plain record of an older version", async () => {
    const { store, secureStorage, record } = await start({ vBAccessKey: '4711' });
    expect(store.selectSnapshot(AppState.getVBAccessKey)).toBe('4711');
    store.dispatch(new App.SetAutoSnapping(true));
    await settle();
    expect(secureStorage.entries.get('vBAccessKey')).toBe('4711');
    expect(record()).not.toHaveProperty('vBAccessKey');
  });

  it('remembers an ignored flat-rate hint once for each calendar year', async () => {
    // Months count from 0, so this is 31 December 2026. Only Date is faked; timers keep running
    // for the code that waits on them.
    vi.useFakeTimers({ now: new Date(2026, 11, 31), toFake: ['Date'] });
    const { store } = await start();
    const ignore = () => store.dispatch(new App.SetIgnoreFlatrateBenefitHint('12345678', 'Mara Albrecht'));
    ignore();
    ignore();
    vi.setSystemTime(new Date(2027, 0, 1));
    ignore();
    expect(store.selectSnapshot(AppState.getIgnoreFlatrateBenefitHints)).toEqual([
      '2026;12345678;Mara Albrecht',
      '2027;12345678;Mara Albrecht',
    ]);
  });

  // Each new hint goes to the front, duplicates included. The removal only patches the state, so
  // after settle() the record still has all three entries.
  it('removes every entry of a hidden hint, which only the next save stores', async () => {
    const { store, record } = await start();
    store.dispatch([new App.AddHiddenHint('documents'), new App.AddHiddenHint('documents'), new App.AddHiddenHint('postbox')]);
    store.dispatch(new App.RemoveHiddenHint('documents'));
    await settle();
    expect(store.selectSnapshot(AppState.hiddenHints)).toEqual(['postbox']);
    expect(record().hiddenHints).toEqual(['postbox', 'documents', 'documents']);
  });

  it('counts a company-scheme customer with private insurance as a private one', async () => {
    const { store } = await start();
    store.dispatch(new App.SetUserRoles(['BKV', 'PKV']));
    expect(store.selectSnapshot(AppState.isUserPKV)).toBe(true);
    expect(store.selectSnapshot(AppState.isUserBKV)).toBe(false);
  });
});
