/*
 * Checks how the mapper turns a raw failure into the text shown to users, what it writes to the
 * log, and when it leaves for the error page. The tests set up an app through start, with a
 * stubbed navigator and a chosen platform and tenant, and hand their failures to
 * getErrorMessageFor. The text comes back synchronously, but the log entry is dispatched only once
 * the current route has been awaited. Tests of the log therefore read it through logged, which
 * waits first.
 */
import { XhrFactory } from '@angular/common';
import { HttpClient, HttpErrorResponse, provideHttpClient } from '@angular/common/http';
import { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { settle, startTestApp } from '../../../testing/test-app';
import { HELTRAVA_CONFIG, Tenant, levelConfig } from '../config/level-config';
import { LogsState } from '../logs/logs.state';
import { AppNavigator } from '../navigation/app-navigator';
import { SetIsAndroid, SetIsBrowser, SetIsIos, SetLastCalledService } from '../session-state/session.actions';
import { SessionState } from '../session-state/session.state';
import { TEXTS } from '../texts/text-table';
import { ErrorMessageMapperService } from './error-message-mapper.service';

type Platform = 'android' | 'ios' | 'browser';

/**
 * Written out here and not taken from the mapper, so a change to the wording there fails the
 * hotline test.
 */
const support = 'Sollte der Fehler weiterhin auftreten, wenden Sie sich bitte an unseren Support - ';
/**
 * Has a space before the equals sign, unlike the text for an unmapped backend code, which ends in
 * "Code=". The two come from different branches of the mapper.
 */
const unknownValue = 'Es ist ein unbekannter Fehler aufgetreten! Code =';

/**
 * Has to contain "dynamically imported module", since isPartNotLoaded recognises such an error by
 * its message alone.
 */
const NOT_LOADED = 'Failed to fetch dynamically imported module: https://insurer.example/chunk.js';

/**
 * The query in the url is there on purpose: the descriptions expected below show only /auth, so it
 * must not reach the log or the user.
 */
function backendError(ErrorCode: string) {
  return new HttpErrorResponse({ status: 400, statusText: 'Bad Request', url: '/auth?logout', error: { ErrorCode } });
}
/**
 * The status text "Unknown Error" is what makes the mapper look at the status at all. With any
 * other text, and no ErrorCode in the body, it would end at the catch-all key.
 */
function connectionError(status: number, error: unknown = '') {
  return new HttpErrorResponse({ status, statusText: 'Unknown Error', error });
}

describe('ErrorMessageMapperService', () => {
  function start(platform: Platform = 'android', tenant: Tenant = 'VALDORIA', providers: Provider[] = []) {
    // The return type admits undefined so that a test can also play an app without a route.
    const navigator = { navigate: vi.fn(async () => true), getCurrentRoute: vi.fn(async (): Promise<string | undefined> => '/tabs/home') };
    const { store } = startTestApp([
      provideHttpClient(),
      { provide: AppNavigator, useValue: navigator },
      { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } },
      ...providers,
    ]);
    // Sets all three flags, of which exactly one is true. The mapper reads them from the store on
    // each call, whereas it takes the tenant from the configuration once, when it is created.
    store.dispatch([new SetIsAndroid(platform === 'android'), new SetIsIos(platform === 'ios'), new SetIsBrowser(platform === 'browser')]);
    const mapper = TestBed.inject(ErrorMessageMapperService);
    // Without the wait the list could still be empty, because addLogStatement dispatches after an
    // await that getErrorMessageFor does not wait for.
    const logged = async () => {
      await settle();
      return store.selectSnapshot(LogsState.getLogs).map(({ type, text }) => `${type} ${text}`);
    };
    return { store, navigator, mapper, logged };
  }

  // Several rows fix the order of the checks. Status -3 with ErrorCode 105 gives the text of 105,
  // not the one for a missing network, because the body is read first. The name "constructor"
  // stays unknown because only own properties of the key table count. Status "9" as a string still
  // means that no PDF app exists, while 8 with the same message falls through to 999.
  it.each<[string, unknown, string]>([
    ['a backend code', backendError('918'), 'Der Freischaltcode ist falsch.'],
    ['a backend code before the state of the connection', connectionError(-3, { ErrorCode: '105' }), 'Ihr Benutzerkonto ist gesperrt.'],
    ['no network', connectionError(-3), 'Es besteht keine Verbindung zum Internet. '],
    ['an unreachable host', connectionError(-6), 'Es besteht keine Verbindung zum Internet. '],
    ['no answer in time', connectionError(-4), 'Es ist ein technisches Problem aufgetreten (Server antwortet nicht).'],
    ['an unstable connection', connectionError(-1, 'Failed to connect to /10.0.0.1'), 'Ihre Internetverbindung ist gerade nicht stabil.'],
    ['another failure of the connection', connectionError(-1), 'Es ist ein technisches Problem aufgetreten (Fehlercode 998).'],
    ['a refused certificate without a reason', connectionError(-2, {}), 'Es ist ein technisches Problem aufgetreten (Fehlercode 998).'],
    ['a part of the app that cannot be loaded', new TypeError(NOT_LOADED), 'Ihre Internetverbindung ist gerade nicht stabil.'],
    ['an exception', new Error('x < y'), 'x &#60; y'],
    ['an exception with a key', new Error('noActiveContract'), 'Sie haben keinen aktiven Vertrag.'],
    ['a key', 'required', 'Dieses Feld darf nicht leer sein'],
    ['an unknown text', '<b>', `${unknownValue}&#60;b&#62;`],
    ['a name that every object has', 'constructor', `${unknownValue}constructor`],
    ['a number', -106, 'Keine biometrischen Anmeldedaten hinterlegt.'],
    ['an unknown number', -102, `${unknownValue}-102`],
    ['a code of a device service', { code: -108 }, 'Die biometrische Anmeldung wurde abgebrochen.'],
    ['an unknown code', { code: 'E7' }, `${unknownValue}E7`],
    ['no app for PDF files', { status: '9', message: 'Activity not found: x' }, 'Das Dokument konnte nicht geöffnet werden.'],
    ['another failure of that kind', { status: 8, message: 'Activity not found: x' }, 'Es ist ein Fehler aufgetreten. (Fehlercode 999)'],
    ['nothing', undefined, 'Es ist ein Fehler aufgetreten. (Fehlercode 999) Bitte melden Sie sich über "Hilfe zur App"'],
  ])('has a text for %s', (_, error, text) => {
    // Compares the beginning only, since a hotline sentence with the number of the platform may
    // follow.
    expect(start().mapper.getErrorMessageFor(error).startsWith(text)).toBe(true);
  });

  it.each<[Platform, string]>([
    ['android', TEXTS.contact.phoneNumberAndroid],
    ['ios', TEXTS.contact.phoneNumberIos],
    ['browser', TEXTS.contact.phoneNumberBrowser],
  ])('names the hotline for %s', (platform, phoneNumber) => {
    // The hotline replaces a placeholder inside the text of code 150, and the mark is appended
    // after that, so it ends up behind the phone number.
    const text = start(platform).mapper.getErrorMessageFor(backendError('150'), ' (3)');
    expect(text).toBe(`Es ist ein Fehler aufgetreten. (Fehlercode 150) ${support}${phoneNumber} (3)`);
  });

  it('asks for the page to be loaded again when a new release has taken the files of the open one', () => {
    // The same error gives the text for an unstable connection on Android. This one needs both the
    // browser flag and the global navigator.onLine, which is not the stub from start.
    expect(start('browser').mapper.getErrorMessageFor(new TypeError(NOT_LOADED))).toContain('laden Sie die Seite bitte neu');
  });

  // Code 918 drops the mark although one is passed. For cmsArticleNotFound the same parameter
  // completes the sentence with the path of the article.
  it('puts the mark of the call behind plain texts and code 150 alone', () => {
    const { mapper } = start();
    expect(mapper.getErrorMessageFor(backendError('918'), ' (3)')).toBe('Der Freischaltcode ist falsch.');
    expect(mapper.getErrorMessageFor('new', ' (9)')).toBe(`${unknownValue}new (9)`);
    expect(mapper.getErrorMessageFor('cmsArticleNotFound', 'faq/a')).toBe('Der folgende CMS-Eintrag konnte nicht gefunden werden: faq/a');
  });

  it('shows the whole answer with a backend code that has no text, as plain text', () => {
    // The code has no entry, so the description of the whole response takes the place of a text.
    // The expected value is written as readable JSON and then escaped character by character: a
    // quotation mark, for instance, has character code 34 and becomes a numeric reference with
    // that number.
    expect(start().mapper.getErrorMessageFor(backendError('<i>'))).toBe(
      'Es ist ein unbekannter Fehler aufgetreten! Code=' +
        '{"status":400,"statusText":"Bad Request","url":"/auth","error":{"ErrorCode":"<i>"}}'.replace(
          /[<>"]/g,
          c => `&#${c.charCodeAt(0)};`,
        ),
    );
  });

  it.each<[Tenant, string, string, string]>([
    ['VALDORIA', '105', ' Bitte ändern Sie Ihr Passwort in der Heltrava.', 'Hilfe zum Webpostfach'],
    ['OSTRELA', '105', ' Bitte ändern Sie Ihr Passwort in der OstrelaApp.', 'Hilfe zum Webportal'],
    ['VALDORIA', '605', '', 'Hilfe zum Webpostfach'],
    ['VALDORIA', '716a', ' Bitte verwenden Sie die Heltrava, um sich zu registrieren.', 'Hilfe zum Webpostfach'],
  ])('sends users of the web mailbox of %s to the app after %s', (tenant, key, sentence, help) => {
    // Serves as the base text, so that the comparison shows exactly what the browser adds. Key 605
    // is on neither list of keys and gains nothing.
    const onPhone = start('ios', tenant).mapper.getErrorMessageFor(key);
    // A TestBed that has already handed out services cannot be configured again, and the second
    // start needs another platform.
    TestBed.resetTestingModule();
    const { mapper } = start('browser', tenant);
    expect(mapper.getErrorMessageFor(key)).toBe(onPhone + sentence);
    // null has no code, status or message, so it reaches the catch-all key, which in the browser
    // depends on the tenant.
    expect(mapper.getErrorMessageFor(null)).toContain(help);
  });

  it('leaves the app for the error page when the connection is not safe', async () => {
    const { mapper, navigator, store, logged } = start();
    // Status -2 is not enough: the body must be a string that begins with "The certificate" or
    // "TLS connection". With an empty object, as in the table above, the result is 998 and the app
    // stays where it is.
    const text = mapper.getErrorMessageFor(connectionError(-2, 'The certificate is not trusted'));
    expect(text).toBe(TEXTS.startupErrorPage.sslPinningError);
    expect(navigator.navigate).toHaveBeenCalledExactlyOnceWith(['/startup-error'], { replaceUrl: true, state: { sslPinningError: true } });
    expect(store.selectSnapshot(SessionState.routingDisabled)).toBe(true);
    expect(await logged()).toHaveLength(1);
  });

  it('records failures in their order, HTTP errors with the operation called last', async () => {
    const { mapper, store, logged } = start();
    // The operation is read before the first await in addLogStatement. The first entry therefore
    // still names logoutUser, although readSubmissions is set before either entry is written. The
    // second failure is a plain string and names no operation.
    store.dispatch(new SetLastCalledService('logoutUser'));
    mapper.getErrorMessageFor(backendError('102'));
    store.dispatch(new SetLastCalledService('readSubmissions'));
    mapper.getErrorMessageFor('<b>');
    expect(await logged()).toEqual([
      'EXCEPTION [/tabs/home] - Ihre E-Mail-Adresse und/oder Ihr Passwort sind falsch - ' +
        '{"status":400,"statusText":"Bad Request","url":"/auth","error":{"ErrorCode":"102"}} - Last called service: logoutUser',
      `EXCEPTION [/tabs/home] - ${unknownValue}<b> - "<b>"`,
    ]);
  });

  it('records nothing that users put right alone', async () => {
    const { mapper, logged } = start();
    // The first three keys are on the list of unlogged ones. The fourth is not, which shows that
    // the list decides and not the kind of value.
    ['required', 'validateActivationCode', 'pattern', 'MissingSelection'].forEach(key => mapper.getErrorMessageFor(key));
    expect(await logged()).toEqual(['EXCEPTION [/tabs/home] - Bitte treffen Sie eine Auswahl - "MissingSelection"']);
  });

  it('records a failure also when there is no route yet', async () => {
    const { mapper, navigator, logged } = start();
    // The first call gets no route and the second a rejection. Both must end in empty brackets, as
    // a rejection that is not caught would lose the entry.
    navigator.getCurrentRoute.mockResolvedValueOnce(undefined).mockRejectedValueOnce(new Error('no router'));
    mapper.getErrorMessageFor('errorStartingApp');
    mapper.getErrorMessageFor('errorStartingApp');
    expect((await logged()).map(text => text.slice(0, 12))).toEqual(['EXCEPTION []', 'EXCEPTION []']);
  });

  it.each([
    ['a lost connection', 'error', 0, 'Fehlercode 998'],
    ['a failing server, though HTTP/2 has no status texts', 'load', 500, 'Fehlercode 999'],
  ])('recognises %s in the browser', async (_, event, status, text) => {
    // Stands in for the browser's request, so that Angular itself builds the failure. The mapper
    // depends on the status text that Angular fills in for an empty one: "Unknown Error" after an
    // error event, but a different one after a load event with status 500.
    const request = Object.assign(new EventTarget(), {
      status,
      statusText: '',
      response: '',
      open() {},
      setRequestHeader() {},
      getAllResponseHeaders: () => '',
      abort() {},
      // Fires after send has returned, as a real request would.
      send: () => setTimeout(() => request.dispatchEvent(new Event(event))),
    });
    const { mapper } = start('browser', 'VALDORIA', [{ provide: XhrFactory, useValue: { build: () => request } }]);
    const failure = await firstValueFrom(TestBed.inject(HttpClient).get('/news')).catch(error => error);
    expect(mapper.getErrorMessageFor(failure)).toContain(text);
  });
});
