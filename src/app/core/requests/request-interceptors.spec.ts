/*
 * Sends requests through the app's HttpClient to a test backend and looks at what the interceptors
 * did to them on the way out and to the answers on the way back. A shared start function sets
 * configuration, device and store values; its helpers send one request and return the pending
 * call, or just its headers. The anti-forgery cases build on the order in which calls are sent and
 * answered.
 */
import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { SetDeviceId } from '../app-state/app.actions';
import { HELTRAVA_CONFIG, levelConfig } from '../config/level-config';
import { DeviceInfoWrapperService } from '../platform/device-info-wrapper.service';
import { SetAppId, SetAppVersion, UserLoggedOut } from '../session-state/session.actions';

const BACKEND = 'https://backend.example/';
/**
 * The three stand for the backend, the content service and the page's own place; the last is
 * relative and becomes absolute through the document's base address.
 */
const OWN = [`${BACKEND}valdoria/heltrava/v4/login`, 'https://content.example/caas/v1/x', './assets/environment.json'];
/**
 * Each comes close to an own address in one way: a path with /devices on another host, a host that
 * merely begins with the backend's name, and the right host under another scheme.
 */
const FOREIGN = ['https://partner.example/devices', 'https://backend.example.evil.example/devices', 'http://backend.example/x'];

/**
 * Without arguments this is an iOS device outside a stage, the setting in which device headers are
 * added.
 */
function start({ useStageConfig = false, android = false } = {}) {
  const config = {
    ...levelConfig,
    useStageConfig,
    restConfig: { ...levelConfig.restConfig, host: BACKEND },
    cmsServiceConfig: { ...levelConfig.cmsServiceConfig, hostname: 'https://content.example' },
    pushConfig: { authorizationAndroid: 'Basic android', authorizationIOS: 'Basic ios' },
  };
  const app = startTestAppWithBackend([
    { provide: HELTRAVA_CONFIG, useValue: config },
    { provide: DeviceInfoWrapperService, useValue: { getDeviceModel: () => 'Model', isAndroid: async () => android } },
  ]);
  app.store.dispatch([new SetDeviceId('abc'), new SetAppId('example.app'), new SetAppVersion('7.2.0')]);

  // Returns the call unanswered, so a test decides itself when the answer comes and can let calls
  // overlap.
  const send = async (address: string) => {
    // The empty error handler is needed for tests that answer with a failure; without it RxJS
    // would report an unhandled error.
    TestBed.inject(HttpClient)
      .get(address)
      .subscribe({ error: () => {} });
    // The push authorization is fetched through a promise, so such a request reaches the backend
    // later than the subscription.
    await settle();
    return app.backend.expectOne(address);
  };
  const headersTo = async (address: string) => {
    const { headers } = (await send(address)).request;
    // Turns the headers into a plain object, which lets toEqual also notice a header that should
    // not be there.
    return Object.fromEntries(headers.keys().map(name => [name, headers.get(name)]));
  };
  return { store: app.store, send, headersTo };
}

describe('HttpHeaderInterceptor', () => {
  const common = { deviceToken: 'abc', appInfo: 'example.app-7.2.0', deviceInfo: 'Model' };

  it.each(OWN)('tells device and app to %s', async address => {
    expect(await start().headersTo(address)).toEqual(common);
  });

  // The address contains /devices on an own host, so both conditions for the additional header are
  // met.
  it.each([
    [true, 'Basic android'],
    [false, 'Basic ios'],
  ])('adds the push authorization for a device (Android: %s)', async (android, authorization) => {
    const headers = await start({ android }).headersTo(`${BACKEND}valdoria/heltrava/protected/03/devices`);
    expect(headers).toEqual({ ...common, 'authorization-push': authorization });
  });

  it('adds nothing on a stage', async () => {
    expect(await start({ useStageConfig: true }).headersTo(`${BACKEND}devices`)).toEqual({});
  });

  it.each(FOREIGN)('adds nothing for %s', async address => {
    expect(await start().headersTo(address)).toEqual({});
  });
});

describe('XsrfTokenInterceptor', () => {
  it('sends back the token of the last answer that had one, failures included', async () => {
    // The stage setting switches the device headers off, while the token interceptor does not look
    // at it and works as usual.
    const { send } = start({ useStageConfig: true });
    // Returns the token that the request carried, not the one in its answer. Each expectation
    // below therefore shows what the answers before it have left behind.
    const sentToken = async (answer: { headers?: Record<string, string>; status?: number; statusText?: string }) => {
      const call = await send(BACKEND);
      call.flush(null, answer);
      return call.request.headers.get('X-CSRF-TOKEN');
    };
    expect(await sentToken({ headers: { 'x-csrf-token': 'one' } })).toBeNull();
    expect(await sentToken({})).toBe('one');
    // This request still carries one, since the answer without a token changed nothing. Its own
    // failed answer brings two, which the next request sends.
    expect(await sentToken({ headers: { 'X-CSRF-TOKEN': 'two' }, status: 500, statusText: 'Failed' })).toBe('one');
    // The empty token replaces two in the state, and an empty token is not sent, so the last
    // request has no header.
    expect(await sentToken({ headers: { 'X-CSRF-TOKEN': '' } })).toBe('two');
    expect(await sentToken({})).toBeNull();
  });

  it('takes no token from an answer that belongs to a former login', async () => {
    const { store, send } = start({ useStageConfig: true });
    // This call starts before the logout and is answered after it, when the new login already has
    // its token. Its visit is no longer current, so old must not overwrite new.
    const late = await send(BACKEND);
    store.dispatch(new UserLoggedOut());
    (await send(BACKEND)).flush(null, { headers: { 'X-CSRF-TOKEN': 'new' } });
    late.flush(null, { headers: { 'X-CSRF-TOKEN': 'old' } });
    expect((await send(BACKEND)).request.headers.get('X-CSRF-TOKEN')).toBe('new');
  });

  it('neither gives the token to a foreign host nor takes one from there', async () => {
    const { send } = start({ useStageConfig: true });
    (await send(BACKEND)).flush(null, { headers: { 'X-CSRF-TOKEN': 'ours' } });
    const foreign = await send('https://partner.example/x');
    expect(foreign.request.headers.has('X-CSRF-TOKEN')).toBe(false);
    // If this token were kept, the next request to the backend would carry theirs.
    foreign.flush(null, { headers: { 'X-CSRF-TOKEN': 'theirs' } });
    expect((await send(BACKEND)).request.headers.get('X-CSRF-TOKEN')).toBe('ours');
  });
});

describe('NullAsMissingInterceptor', () => {
  // The first case goes through nested objects and a list: a, c and e vanish, and so does the null
  // in the list, because that list holds no text. Zero, false and the empty text are values and
  // stay.
  it.each([
    { answer: { a: null, b: { c: null, d: [{ e: null, f: 0 }, null] }, g: '' }, received: { b: { d: [{ f: 0 }] }, g: '' } },
    { answer: [null, { a: false }], received: [{ a: false }] },
    // The second picture belongs to the second page.
    { answer: [null, 'picture'], received: [null, 'picture'] },
    { answer: null, received: null },
  ])('hands on $answer as $received', async ({ answer, received }) => {
    const { backend } = startTestAppWithBackend();
    const body = firstValueFrom(TestBed.inject(HttpClient).get(BACKEND));
    backend.expectOne(BACKEND).flush(answer);
    expect(await body).toEqual(received);
  });
});
