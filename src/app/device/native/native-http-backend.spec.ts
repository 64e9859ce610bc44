/*
 * Tests the backend through Angular's HttpClient, with two mock functions in place of the phone's
 * client under the global cordova, where nativeHttpClient() looks for it. answer() sets what the
 * phone replies; the tests then compare the options that reached sendRequest with the response or
 * error that came out. Stopping a request and passing one on to the web view are tested by which
 * functions were called.
 */
import { HttpBackend, HttpClient, provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { NativeHttpBackend } from './native-http-backend';
import { NativeHttpClient, NativeHttpResponse } from './native-http-client';

const URL_OF_BACKEND = 'https://backend.example/valdoria';

describe('NativeHttpBackend', () => {
  const sendRequest = vi.fn<NativeHttpClient['sendRequest']>();
  const abort = vi.fn<NativeHttpClient['abort']>();
  let http: HttpClient;

  beforeEach(() => {
    // The mocks are shared by the tests, so the calls and the implementation left by an earlier
    // answer() must go.
    vi.resetAllMocks();
    vi.stubGlobal('cordova', { plugin: { http: { sendRequest, abort } } });
    // The later entry wins over the HttpBackend that provideHttpClient() brings along.
    TestBed.configureTestingModule({ providers: [provideHttpClient(), { provide: HttpBackend, useClass: NativeHttpBackend }] });
    http = TestBed.inject(HttpClient);
  });
  afterEach(() => vi.unstubAllGlobals());

  function answer(response: NativeHttpResponse) {
    sendRequest.mockImplementation((_url, _options, done, failed) => {
      // 200 to 299 go to done, others such as 500 or -4 to failed. The timeout lets sendRequest
      // return its number first; otherwise the backend would store the number of a request that
      // has already ended.
      setTimeout(() => (response.status >= 200 && response.status < 300 ? done : failed)(response));
      return 1;
    });
  }

  it('sends a record as JSON and reads the answer with its headers', async () => {
    answer({ status: 200, data: '{"code":"UP"}', headers: { 'x-csrf-token': 'abc' } });
    const request = http.post(
      URL_OF_BACKEND,
      { größe: 1 },
      { params: { key: 'a b' }, headers: { accept: 'text/plain' }, observe: 'response' },
    );
    const { body, headers } = await firstValueFrom(request);
    expect(body).toEqual({ code: 'UP' });
    expect(headers.get('X-CSRF-TOKEN')).toBe('abc');
    // The caller's "accept" has replaced the default value under the spelling "Accept", the
    // content type was detected from the body, and JSON is asked for as text because the backend
    // parses it itself.
    const options = {
      method: 'post',
      headers: { Accept: 'text/plain', 'Content-Type': 'application/json' },
      responseType: 'text',
      serializer: 'utf8',
      data: '{"größe":1}',
    };
    expect(sendRequest).toHaveBeenCalledExactlyOnceWith(`${URL_OF_BACKEND}?key=a%20b`, options, expect.anything(), expect.anything());
    // Completion runs the teardown as well, which must find nothing left to abort.
    expect(abort).not.toHaveBeenCalled();
  });

  // Positive statuses keep the server's answer, parsed where it is JSON and as text where it is
  // not. Negative ones become "Unknown Error", and only a certificate failure in unknown wording
  // gets the English beginning.
  it.each<{ response: NativeHttpResponse; status: number; statusText: string; error: unknown }>([
    { response: { status: 500, error: '{"ErrorCode":"918"}' }, status: 500, statusText: 'OK', error: { ErrorCode: '918' } },
    { response: { status: 502, error: '<html>' }, status: 502, statusText: 'OK', error: '<html>' },
    { response: { status: -4, error: 'Request timed out' }, status: -4, statusText: 'Unknown Error', error: 'Request timed out' },
    {
      response: { status: -2, error: 'The certificate for this server is invalid.' },
      status: -2,
      statusText: 'Unknown Error',
      error: 'The certificate for this server is invalid.',
    },
    {
      response: { status: -2, error: 'Das Zertifikat ist ungültig.' },
      status: -2,
      statusText: 'Unknown Error',
      error: 'TLS connection could not be established: Das Zertifikat ist ungültig.',
    },
  ])('tells the failure $response', async ({ response, ...expected }) => {
    answer(response);
    await expect(firstValueFrom(http.get(URL_OF_BACKEND))).rejects.toMatchObject(expected);
  });

  it('stops a request that nobody waits for any more', async () => {
    sendRequest.mockReturnValue(7);
    const subscription = http.get(URL_OF_BACKEND).subscribe();
    // The options are put together in a promise, so sendRequest is called only after subscribe()
    // has returned. Unsubscribing earlier would leave no number to abort.
    await vi.waitFor(() => expect(sendRequest).toHaveBeenCalled());
    subscription.unsubscribe();
    expect(abort).toHaveBeenCalledWith(7, expect.anything(), expect.anything());
  });

  it("leaves the app's own files to the web view", () => {
    // The relative address resolves to the page's own origin. The stub keeps a real request from
    // going out.
    const send = vi.spyOn(XMLHttpRequest.prototype, 'send').mockReturnValue();
    http.get('./assets/environment/environment.json').subscribe();
    expect(send).toHaveBeenCalled();
    expect(sendRequest).not.toHaveBeenCalled();
    send.mockRestore();
  });
});
