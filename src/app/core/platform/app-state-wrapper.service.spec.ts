/*
 * Checks what happens to the session when the app returns to the foreground, above all when logins
 * and logouts overlap with the question whether it is still valid. The store is real, while the
 * device's activity and the keep-alive request are replaced. Each request is a `Subject` in
 * `calls`, in the order of asking, so a test decides when and how it is answered.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { settle, startTestApp } from '../../../testing/test-app';
import { AppActivity } from '../../device/app-activity';
import { UserLoggedIn, UserLoggedOut } from '../session-state/session.actions';
import { SessionState } from '../session-state/session.state';
import { AppStateWrapperService } from './app-state-wrapper.service';
import { SessionKeepAlive } from './session-keep-alive';

describe('AppStateWrapperService', () => {
  async function start() {
    const listeners: ((isActive: boolean) => void)[] = [];
    const calls: Subject<void>[] = [];
    const sessionKeepAliveOnce = () => {
      const call = new Subject<void>();
      calls.push(call);
      return call;
    };
    const { store } = startTestApp([
      { provide: AppActivity, useValue: { onChange: async (listener: (isActive: boolean) => void) => void listeners.push(listener) } },
      { provide: SessionKeepAlive, useValue: { sessionKeepAliveOnce } },
    ]);
    await TestBed.inject(AppStateWrapperService).initialize();
    // A second initialization must not add a listener, or each return to the foreground would ask
    // twice and the counts of calls below would be wrong.
    await TestBed.inject(AppStateWrapperService).initialize();
    const show = (isActive: boolean) => listeners.forEach(listener => listener(isActive));
    const state = () => ({
      loggedIn: store.selectSnapshot(SessionState.userLoggedIn),
      newLogin: store.selectSnapshot(SessionState.newLoginRequested),
    });
    return { store, calls, show, state };
  }

  it('only notes the change while nobody is logged in, and on the way to the background', async () => {
    const { store, calls, show } = await start();
    show(false);
    expect(store.selectSnapshot(SessionState.appActive)).toBe(false);
    show(true);
    expect(store.selectSnapshot(SessionState.appActive)).toBe(true);
    store.dispatch(new UserLoggedIn());
    show(false);
    expect(calls).toEqual([]);
  });

  it('asks once for the session on return, and logs out when it is void', async () => {
    const { store, calls, show, state } = await start();
    store.dispatch(new UserLoggedIn());
    show(true);
    // Completes without a value, which has to count as a valid session. It relies on the
    // `defaultValue` in the service, without which `firstValueFrom` would reject.
    calls[0]?.complete();
    await settle();
    expect(state()).toEqual({ loggedIn: true, newLogin: false });
    show(true);
    calls[1]?.error(new Error('no network'));
    await settle();
    expect(state()).toEqual({ loggedIn: false, newLogin: true });
    expect(calls).toHaveLength(2);
  });

  it('waits for the end of a silent login, and does not take the gap between two sessions for the end of the visit', async () => {
    const { store, calls, show, state } = await start();
    const appState = TestBed.inject(AppStateWrapperService);
    store.dispatch(new UserLoggedIn());
    show(true);
    await settle();
    let logIn!: () => void;
    const renewal = appState.changeSession(() => new Promise(resolve => (logIn = resolve)));
    // This request began before the renewal, so its failure may concern the former session.
    // Instead of logging out, the service waits for the renewal and asks again.
    calls[0]!.error(new Error('nobody is signed in'));
    show(true);
    await settle();
    expect(calls).toHaveLength(1);
    logIn();
    await renewal;
    await settle();
    // Three calls: the first one, its repetition, and the one for the second return, which had
    // waited for the login too.
    expect([calls.length, state()]).toEqual([3, { loggedIn: true, newLogin: false }]);
    calls[1]!.error(new Error('nobody is signed in'));
    await settle();
    expect(state()).toEqual({ loggedIn: false, newLogin: true });
  });

  // The check waits for the logout first and then finds the visit ended, so it sends no request
  // and asks for no new login.
  it('concludes nothing from a session that ends with a logout which is under way', async () => {
    const { store, calls, show, state } = await start();
    store.dispatch(new UserLoggedIn());
    let logOut!: () => void;
    const logout = TestBed.inject(AppStateWrapperService).changeSession(() => new Promise(resolve => (logOut = resolve)));
    show(true);
    store.dispatch(new UserLoggedOut());
    logOut();
    await logout;
    await settle();
    expect([calls, state()]).toEqual([[], { loggedIn: false, newLogin: false }]);
  });

  // Somebody is logged in again when the answer comes, so the login state alone would not tell;
  // the visit taken before the request does.
  it('leaves a new login alone when the answer to the former one arrives late', async () => {
    const { store, calls, show, state } = await start();
    store.dispatch(new UserLoggedIn());
    show(true);
    store.dispatch(new UserLoggedOut());
    store.dispatch(new UserLoggedIn());
    calls[0]?.error(new Error('session expired'));
    await settle();
    expect(state()).toEqual({ loggedIn: true, newLogin: false });
  });
});
