/*
 * Runs the push service against the real store, with the device's push plugin and the backend
 * adapter replaced by fakes. A test seeds the stored token and flag through start(), lets start-up
 * and login run, and then plays the platform by handing tokens to the registered listeners. Calls
 * to the backend stay open until answer() or fail() ends them by their index, so that a test can
 * place events before, during and after a call. settle() follows each step to let pending promises
 * run before anything is expected.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { settle, startTestApp } from '../../../testing/test-app';
import { SetDeviceId, SetDeviceRegisteredWithBackend, SetPushToken } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { LogsState } from '../../core/logs/logs.state';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { DeviceInformation } from '../../device/device-information';
import { PushListeners, PushMessages } from '../../device/push-messages';
import { DevicesAdapterService } from '../devices/devices-adapter.service';
import { Installation } from '../devices/installation.model';
import { PushNotificationService } from './push-notification.service';

/**
 * Collects the listeners of each listen() call instead of replacing them, so the length of the
 * array tells how often the service has subscribed.
 */
class FakePushMessages extends PushMessages {
  available = true;
  readonly listeners: PushListeners[] = [];
  readonly register = vi.fn(async () => {});
  /**
   * Refusal is the default answer: that register() is still called in these tests shows that the
   * answer has no say in it.
   */
  readonly requestPermission = vi.fn(async (): Promise<unknown> => ({ receive: 'denied' }));
  isAvailable = () => this.available;
  listen = async (listeners: PushListeners) => void this.listeners.push(listeners);
  /**
   * Plays the platform: the token reaches the listeners synchronously, but what they set off still
   * needs a settle().
   */
  token = (token?: string) => this.listeners.forEach(each => each.token(token));
}

describe('PushNotificationService', () => {
  // The defaults describe a device that has had no token and is unknown to the backend.
  function start({ token = '', registered = false } = {}) {
    const push = new FakePushMessages();
    /** Calls to the backend in their order; each waits for its answer. */
    const calls: { installation: Installation; answer: Subject<unknown> }[] = [];
    const registerInstallation = (installation: Installation) => {
      // Each call gets a Subject of its own, so two calls can be open together and be ended
      // separately.
      const answer = new Subject<unknown>();
      calls.push({ installation, answer });
      return answer;
    };
    const { store } = startTestApp([
      { provide: PushMessages, useValue: push },
      { provide: DevicesAdapterService, useValue: { registerInstallation } },
      {
        provide: DeviceInformation,
        useValue: {
          getDevice: () => ({ platform: 'android', operatingSystem: 'android', osVersion: '16', manufacturer: 'M', model: 'X' }),
        },
      },
    ]);
    // The stored values have to be in place before a token arrives: the service compares it with
    // the stored one and looks at the flag to decide whether to call the backend.
    store.dispatch([new SetDeviceId('d1'), new SetPushToken(token), new SetDeviceRegisteredWithBackend(registered)]);
    const service = TestBed.inject(PushNotificationService);
    return {
      store,
      push,
      calls,
      service,
      login: async () => {
        store.dispatch(new UserLoggedIn());
        await settle();
      },
      answer: async (call: number) => {
        // The index follows the order of the calls, and a call that was not made makes the test
        // fail here. The Subject emits once and is not completed.
        calls[call]!.answer.next(null);
        await settle();
      },
      fail: async (call: number) => {
        calls[call]!.answer.error({ status: 400 });
        await settle();
      },
      sentTokens: () => calls.map(({ installation }) => installation.pushToken),
      isRegistered: () => store.selectSnapshot(AppState.deviceRegisteredWithBackend),
      // Joins type and text, so that one string comparison checks both, as in 'EXCEPTION [REGISTER
      // DEVICE ERROR] - {"status":400}'.
      logTexts: () => store.selectSnapshot(LogsState.getLogs).map(({ type, text }) => `${type} ${text}`),
    };
  }

  /** Start-up has run and somebody has signed in. */
  async function startWithLogin(stored?: Parameters<typeof start>[0]) {
    const app = start(stored);
    // Start-up comes first, as in the app: it leaves a subscription behind that waits for the
    // login, and the login then triggers register().
    await app.service.initialize();
    await app.login();
    return app;
  }

  // The second round of logout, start-up and login must add nothing: initialize() returns the
  // promise it has kept, and the wait for a login ended with the first one.
  it('asks at start, and registers once: at the first login of the run, whatever the answer was', async () => {
    const { store, push, service, login, logTexts } = start();
    await service.initialize();
    expect(logTexts()).toEqual(['ADDITIONAL_INFO notificationPermissionResponse:{"receive":"denied"}']);
    // Permission and listeners belong to start-up, while register() waits until somebody is signed
    // in.
    expect(push.register).not.toHaveBeenCalled();
    // What waits for the owner of the phone has to be there before somebody else may sign in.
    expect(push.listeners).toHaveLength(1);
    await login();
    store.dispatch(new UserLoggedOut());
    await service.initialize();
    await login();
    // The first number counts the permission requests, the second the registrations.
    expect([push.requestPermission, push.register].map(each => each.mock.calls.length)).toEqual([1, 1]);
    expect(push.listeners).toHaveLength(1);
  });

  it('does nothing where there is no push service', async () => {
    const { push, service, login } = start();
    push.available = false;
    await service.initialize();
    await login();
    expect(push.requestPermission).not.toHaveBeenCalled();
    expect(push.listeners).toEqual([]);
  });

  // The login in between has no effect, because start-up failed before it began to wait for one.
  // The second run finds somebody signed in already and registers at once. There is still one set
  // of listeners, although start-up went through listen() twice.
  it('tells start-up that the permission could not be asked for, and tries again at its next run', async () => {
    const { push, service, login } = start();
    push.requestPermission.mockRejectedValueOnce(new Error('missing'));
    await expect(service.initialize()).rejects.toThrow('missing');
    await login();
    expect(push.register).not.toHaveBeenCalled();
    await service.initialize();
    await settle();
    expect([push.register.mock.calls.length, push.listeners.length]).toEqual([1, 1]);
  });

  // Two things decide: a token that is present and differs from the stored one is stored and
  // resets the flag, and a call follows whenever the flag is not set. So 'old' on a registered
  // device sends nothing, while 'old' without the flag is sent again. A missing token leaves the
  // stored one as it is, which is why the last case sends the initial value.
  it.each([
    { name: 'a first token', stored: {}, token: 'new', sent: ['new'], held: 'new' },
    { name: 'another token', stored: { token: 'old', registered: true }, token: 'new', sent: ['new'], held: 'new' },
    { name: 'the known token of a registered device', stored: { token: 'old', registered: true }, token: 'old', sent: [], held: 'old' },
    { name: 'the known token of a device that is not registered', stored: { token: 'old' }, token: 'old', sent: ['old'], held: 'old' },
    { name: 'no token', stored: { token: 'old', registered: true }, token: '', sent: [], held: 'old' },
    { name: 'no token for a device that never had one', stored: {}, token: undefined, sent: [''], held: '' },
  ])('sends $sent to the backend when it gets $name', async ({ stored, token, sent, held }) => {
    const { store, push, calls, answer, sentTokens, isRegistered } = await startWithLogin(stored);
    push.token(token);
    await settle();
    expect(sentTokens()).toEqual(sent);
    if (calls.length > 0) {
      // Holds for the case with registered: true as well, since the new token has reset the flag.
      // It is set again when the backend has answered.
      expect(isRegistered()).toBe(false);
      await answer(0);
    }
    expect(isRegistered()).toBe(true);
    expect(store.selectSnapshot(AppState.pushToken)).toBe(held);
  });

  // The device id goes out as deviceToken, apart from the token of the push service; manufacturer
  // and model are not passed on.
  it('sends the whole installation', async () => {
    const { push, calls } = await startWithLogin();
    push.token('t1');
    await settle();
    expect(calls[0]!.installation).toEqual({
      deviceToken: 'd1',
      pushToken: 't1',
      platform: 'android',
      operatingSystem: 'android',
      osVersion: '16',
      deviceType: 'android',
    });
  });

  // With 'first' under way, 'second' must wait for its end, whether that is an answer or an error.
  // The end of the first call leaves the device unregistered, because the backend does not know
  // the newer token yet; the answer to call 1 settles it.
  it.each(['answer', 'fail'] as const)('sends a token that came during the call after its end (%s)', async end => {
    const app = await startWithLogin();
    app.push.token('first');
    await settle();
    app.push.token('second');
    await settle();
    expect(app.sentTokens()).toEqual(['first']);
    await app[end](0);
    expect(app.sentTokens()).toEqual(['first', 'second']);
    expect(app.isRegistered()).toBe(false);
    await app.answer(1);
    expect(app.isRegistered()).toBe(true);
  });

  it('notes a refused installation and a failed registration, and stays unregistered', async () => {
    const { push, fail, isRegistered, logTexts } = await startWithLogin();
    push.token('t1');
    await settle();
    await fail(0);
    // Called on the listener directly: this is the platform's own report of a failure, which
    // involves no call to the backend.
    push.listeners[0]!.registrationError({ reason: 'offline' });
    expect(isRegistered()).toBe(false);
    // The first entry is the answer about the permission, which start-up has logged.
    expect(logTexts().slice(1)).toEqual([
      'EXCEPTION [REGISTER DEVICE ERROR] - {"status":400}',
      'EXCEPTION [PUSH REGISTRATION ERROR] - {"reason":"offline"}',
    ]);
  });

  describe('when another person signs in', () => {
    // Mara becomes the owner of the data before start-up, so that Jonas counts as a change of
    // person later on. Her token is sent, and call 0 is left open for the test to end.
    async function startWithMara() {
      const app = start();
      const dataOwner = TestBed.inject(DataOwnerService);
      await dataOwner.signedIn('mara@example.org');
      await app.service.initialize();
      await app.login();
      app.push.token('t1');
      await settle();
      // Changes the owner without logging in, so that a test can look at the time between the two
      // steps.
      const signInJonas = async () => {
        app.store.dispatch(new UserLoggedOut());
        await dataOwner.signedIn('jonas@example.org');
        await settle();
      };
      return { ...app, signInJonas };
    }

    it('registers the installation anew for that person', async () => {
      const { answer, signInJonas, login, sentTokens, isRegistered } = await startWithMara();
      await answer(0);
      await signInJonas();
      // The change alone takes the registration back, but nothing is sent before the login: still
      // one call.
      expect([sentTokens(), isRegistered()]).toEqual([['t1'], false]);
      await login();
      await answer(1);
      // The token is the same for both; it is sent a second time because the installation now
      // belongs to somebody else.
      expect([sentTokens(), isRegistered()]).toEqual([['t1', 't1'], true]);
    });

    // Call 0 is still open when the owner changes, and its answer comes after the login of Jonas.
    // Were it taken for his, the device would count as registered while the call for him has had
    // no answer.
    it("does not take the former person's late answer for the new one's", async () => {
      const { answer, signInJonas, login, sentTokens, isRegistered } = await startWithMara();
      await signInJonas();
      await login();
      await answer(0);
      expect([sentTokens(), isRegistered()]).toEqual([['t1', 't1'], false]);
    });
  });
});
