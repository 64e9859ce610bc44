/*
 * Checks what is forgotten and what is kept when people take turns on one device. The usual start
 * signs Mara in and fills the states with her data; a test then lets her or Jonas sign in, or logs
 * out, and reads the store, the two storages, or the visits and wishes handed out by the service.
 * Signing in runs in two steps, first the typed address and password into the store, then
 * signedIn, and several tests depend on the gap between them.
 */
import { TestBed } from '@angular/core/testing';
import { StateResetAll } from 'ngxs-reset-plugin';
import { firstValueFrom } from 'rxjs';
import { settle, startTestApp } from '../../../testing/test-app';
import * as App from '../app-state/app.actions';
import { AppState } from '../app-state/app.state';
import { AddLogStatement } from '../logs/logs.actions';
import { LogsState } from '../logs/logs.state';
import { AddClosedHint, UserLoggedIn, UserLoggedOut } from '../session-state/session.actions';
import { SessionState } from '../session-state/session.state';
import * as User from '../user-state/user.actions';
import { UserState } from '../user-state/user.state';
import { DataOwnerService } from './data-owner.service';

const MARA = 'mara@example.org';
const JONAS = 'jonas@example.org';

describe('DataOwnerService', () => {
  /** Mara has signed in and left her traces. */
  async function start() {
    const app = startTestApp();
    const dataOwner = TestBed.inject(DataOwnerService);
    const { store } = app;
    /** As every login does: address and password are stored before the gateway is asked. */
    const signIn = async (eMail: string, password = `password of ${eMail}`) => {
      // The newcomer's address and password are thus in the store before the former person's data
      // is cleared, and must survive that. The password contains the address, so that a test can
      // tell whose it is.
      store.dispatch([new App.SetEMailAndUserClearName(eMail), new User.SetPassword(password)]);
      await dataOwner.signedIn(eMail);
    };
    await signIn(MARA);
    // After the sign-in, because the first one drops names that were typed earlier. The push token
    // and auto-snapping are the two entries here that are expected to outlast a change of person.
    store.dispatch([
      new App.SetUserClearName('Mara Albrecht'),
      new App.SetPushToken('token'),
      new App.SetDeviceRegisteredWithBackend(true),
      new App.SetBiometricLoginPreset(true),
      new App.SetVBAccessKey('4711'),
      new App.SetAutoSnapping(true),
      new App.SetIgnoreFlatrateBenefitHint('12345678', 'Mara Albrecht'),
      new AddClosedHint('authlevel'),
      new User.SetAuthLevel('2'),
      new User.SetHealthContractsData([{ contractNumber: '12345678' }]),
      new AddLogStatement('VISITED_PAGE', '[/contracts/12345678]'),
    ]);
    await settle();
    return { ...app, dataOwner, signIn };
  }

  it('forgets everything of the former person when another one signs in', async () => {
    const { store, storage, secureStorage, signIn } = await start();
    // Planted by hand, so that its absence at the end proves a removal and not merely that nobody
    // wrote it.
    storage.entries.set('user', '{}');
    await signIn(JONAS);
    await settle();

    // Compares the whole state, so a new field that keeps a value of the former person fails here.
    // The auth level has gone from '2' back to '0'.
    expect(store.snapshot().user).toEqual({
      dateOfBirth: '',
      sex: '',
      authLevel: '0',
      password: `password of ${JONAS}`,
      userIsVPE: false,
    });
    // Only the listed keys are compared. The last two belong to the device and stay, the others
    // are Jonas's own or back at their start values.
    expect(JSON.parse(storage.entries.get('app')!)).toMatchObject({
      dataOwner: JONAS,
      eMail: JONAS,
      userClearName: '',
      deviceRegisteredWithBackend: false,
      biometricLoginPreset: false,
      ignoreFlatrateBenefitHint: [],
      pushToken: 'token',
      autoSnapping: true,
    });
    expect(secureStorage.entries.size).toBe(0);
    expect(store.selectSnapshot(SessionState.closedHints)).toEqual([]);
    // The statement from start carries Mara's contract number in its path, so the log has to go as
    // well.
    expect(store.selectSnapshot(LogsState.getLogs)).toEqual([]);
    expect(store.selectSnapshot(SessionState.loadElectronicHealthRecordStatus)).toBe(true);
    expect(storage.entries.has('user')).toBe(false);
  });

  it('tells caches outside the store, once the store has forgotten', async () => {
    const { store, dataOwner, signIn } = await start();
    const contractsHeld: unknown[] = [];
    // Reads the contracts at the very moment of the notice. Undefined shows that the store was
    // already emptied, and a single entry after two sign-ins shows that Mara's own return sends no
    // notice.
    dataOwner.personChanged$.subscribe(() => contractsHeld.push(store.selectSnapshot(UserState.allHealthContractsData)));
    await signIn(MARA);
    await signIn(JONAS);
    expect(contractsHeld).toEqual([undefined]);
  });

  // Each case leaves Mara the owner. A failed login stores the typed address but never reaches
  // signedIn, and capitals or surrounding spaces make nobody another person.
  it.each([
    { who: 'the same person in another spelling', next: async ({ signIn }: Started) => signIn(' Mara@Example.org ') },
    {
      who: 'the same person after a logout',
      // The comma runs the logout first and returns the promise of the sign-in, which the test
      // awaits.
      next: async ({ store, signIn }: Started) => (store.dispatch(new UserLoggedOut()), signIn(MARA)),
    },
    {
      who: 'the same person with a new address',
      // The service has to hear of the new address first; otherwise the sign-in would look like
      // that of somebody else.
      next: async ({ dataOwner, signIn }: Started) => (
        await dataOwner.eMailChanged('mara.new@example.org'),
        signIn('mara.new@example.org')
      ),
    },
    { who: 'somebody whose login has failed', next: async ({ store }: Started) => store.dispatch(new App.SetEMailAndUserClearName(JONAS)) },
  ])('forgets nothing for $who', async ({ next }) => {
    const app = await start();
    await next(app);
    // One value from the user state and one from the app state, since a change of person clears
    // both.
    expect(app.store.selectSnapshot(UserState.allHealthContractsData)).toHaveLength(1);
    expect(app.store.selectSnapshot(AppState.getVBAccessKey)).toBe('4711');
  });

  it('leaves no trace of a person who has left no papers', async () => {
    const { storage, dataOwner, signIn } = await start();
    await dataOwner.identify('Mara Albrecht');
    await signIn(JONAS);
    await dataOwner.identify('Jonas Albrecht');
    await settle();
    // Both were identified, yet only Jonas's address is left as a key.
    expect(Object.keys(JSON.parse(storage.entries.get('app')!).knownPeople)).toEqual([JONAS]);
  });

  it('calls the first person by no name that was typed before, and the same person as before', async () => {
    const { store } = startTestApp();
    const names = () => [UserState.nameOfUser, UserState.lastName, AppState.userClearName].map(name => store.selectSnapshot<unknown>(name));
    const name = [new User.SetNameOfUser('Ida', 'Falk', 'Ida Falk'), new App.SetUserClearName('Ida Falk')];
    store.dispatch(name);
    await TestBed.inject(DataOwnerService).signedIn(MARA);
    // The cleared names are undefined in the user state but an empty text in the app state.
    expect(names()).toEqual([undefined, undefined, '']);
    // The same names again, now that Mara is the owner: this time her next sign-in keeps them.
    store.dispatch(name);
    await TestBed.inject(DataOwnerService).signedIn(MARA);
    expect(names()).toEqual(['Ida Falk', 'Falk', 'Ida Falk']);
  });

  it('gives stored data without an owner to whoever signs in next', async () => {
    const { store, storage } = startTestApp();
    // The record has an address but no dataOwner. The address alone does not make Mara the owner,
    // so Jonas takes over the read news.
    storage.entries.set('app', JSON.stringify({ eMail: MARA, readNews: ['7'] }));
    // Waits until loading has ended, or the sign-in could meet a store that does not know the
    // record yet.
    await firstValueFrom(store.dispatch(new App.LoadAppState()));
    await TestBed.inject(DataOwnerService).signedIn(JONAS);
    expect(store.selectSnapshot(AppState.getReadNews)).toEqual(['7']);
    expect(store.selectSnapshot(AppState.dataOwner)).toBe(JONAS);
  });

  // Stands for a failed login: the address is stored, but no owner is set.
  const refuseJonas = new App.SetEMailAndUserClearName(JONAS);

  // The address given along with the owner wins. Without one, the record's eMail counts if it
  // differs from the owner only in spelling; if it is Jonas's, the owner's own key is used, and
  // without an owner the eMail is all there is.
  it.each([
    {
      when: 'somebody else was refused since',
      actions: [new App.SetDataOwner(MARA, 'Mara@example.org'), refuseJonas],
      eMail: 'Mara@example.org',
    },
    {
      when: 'the user name was changed',
      actions: [new App.RenameDataOwner(MARA, 'm@example.org', 'M@example.org')],
      eMail: 'M@example.org',
    },
    { when: 'an old record lacks it', record: { dataOwner: MARA, eMail: 'Mara@example.org' }, eMail: 'Mara@example.org' },
    { when: 'an old record has that of another person', record: { dataOwner: MARA, eMail: JONAS }, eMail: MARA },
    { when: 'an older record does not say who that was', record: { eMail: MARA }, eMail: MARA },
  ])('knows with which address the person was let in when $when', async ({ record, actions = [], eMail }) => {
    const { store, storage } = startTestApp();
    storage.entries.set('app', JSON.stringify(record ?? {}));
    await firstValueFrom(store.dispatch(new App.LoadAppState()));
    store.dispatch(actions);
    expect(TestBed.inject(DataOwnerService).ownerEMail()).toBe(eMail);
  });

  it('ends a visit at logout and when another person signs in', async () => {
    const { store, dataOwner, signIn } = await start();
    const first = dataOwner.startVisit();
    expect(first.isCurrent()).toBe(true);
    store.dispatch(new UserLoggedOut());
    expect(first.isCurrent()).toBe(false);

    // Begun after the logout and before the sign-in. Mara's return does not end it, only Jonas's
    // arrival does.
    const second = dataOwner.startVisit();
    await signIn(MARA);
    expect(second.isCurrent()).toBe(true);
    await signIn(JONAS);
    expect(second.isCurrent()).toBe(false);
  });

  it('keeps a wish for the next login of the same person, until the same is asked for again', async () => {
    const { store, dataOwner, signIn } = await start();
    store.dispatch(new UserLoggedIn());
    // Two wishes with different keys, to show later that repeating one leaves the other alone.
    const [move, name] = ['new address', 'new name'].map(what => dataOwner.startWish(what));
    expect(await move!.isCurrent()).toBe(true);
    const told = vi.fn();
    store.dispatch(new UserLoggedOut());
    // Not awaited, because after the logout the promise stays open until the same person is logged
    // in again; awaiting it here would block the test.
    void move!.isCurrent().then(told);
    await settle();
    expect(told).not.toHaveBeenCalled();
    await signIn(MARA);
    store.dispatch(new UserLoggedIn());
    await settle();
    expect(told).toHaveBeenCalledExactlyOnceWith(true);
    // The same key again: the older wish for the address turns false, while the one for the name
    // and the new one hold.
    const again = dataOwner.startWish('new address');
    expect(await Promise.all([move!, name!, again].map(wish => wish.isCurrent()))).toEqual([false, true, true]);
  });

  it.each([
    { storage: 'keeps', forget: () => {} },
    { storage: 'has refused', forget: ({ store }: Started) => store.dispatch(new StateResetAll()) },
  ])('forgets the wishes of a person when another one signs in, also where the storage $storage who that was', async ({ forget }) => {
    const app = await start();
    app.store.dispatch(new UserLoggedIn());
    const wish = app.dataOwner.startWish('new address');
    app.store.dispatch(new UserLoggedOut());
    // In the second case this empties the store, so the wish has to end although the state no
    // longer says that Mara was the owner.
    forget(app);
    await app.signIn(JONAS);
    app.store.dispatch(new UserLoggedIn());
    expect(await wish.isCurrent()).toBe(false);
  });

  it('does not wait for a login with what can be asked for without one', async () => {
    const { dataOwner } = await start();
    // Nobody has dispatched UserLoggedIn here, so a wish that waited for a login would leave this
    // await hanging.
    expect(await dataOwner.startWish('message').isCurrent()).toBe(true);
  });

  // A type may be used above its declaration, which is why the case tables can already refer to
  // it.
  type Started = Awaited<ReturnType<typeof start>>;
});
