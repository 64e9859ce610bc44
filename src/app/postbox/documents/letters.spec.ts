/*
 * Tests how letters are opened, saved, marked as read and named, with the documents handler
 * running against a test backend. `start` builds an app for one kind of place, replaces what
 * touches the device, the overlay and the window by mocks, and returns them with a few readers of
 * the store. A test usually calls the service without waiting, answers the request through
 * `call(...).flush`, and only then awaits the result. `URL.createObjectURL` and
 * `URL.revokeObjectURL` are replaced for each test by functions that work on `held`, so its size
 * tells how many PDFs have an address that was not revoked.
 */
import { TestBed } from '@angular/core/testing';
import { letter } from '../../../testing/papers';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { MessageState } from '../../core/messages/message.state';
import { LoadingService } from '../../core/overlay/loading.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SetIsBrowser, SetIsDesktop, UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { FileOpener } from '../../device/files/file-opener';
import { FileSystem } from '../../device/files/file-system';
import { AddDocuments } from '../lists/documents.actions';
import { getFileNameForMetadata } from '../views/file-names';
import { DocumentsHandlerService } from './documents-handler.service';

/**
 * Given to `flush` beside a body, it turns the answer into an HTTP error.
 */
const FAILURE = { status: 500, statusText: 'Answer' };
/**
 * What follows the `%PDF` tells the answers apart: `pdf('A')` reads `%PDFA`. The mark itself has
 * to be there, as an answer without it is refused.
 */
const pdf = (content = '') => new Blob([`%PDF${content}`]);

describe('Letters', () => {
  // Taken while the suite is being set up, before a test replaces them. They are plain assignments
  // and not spies, so `vi.restoreAllMocks` would not bring them back; `afterEach` does it with
  // these two.
  const { createObjectURL, revokeObjectURL } = URL;
  /** PDFs that the browser holds, by their addresses. */
  const held = new Map<string, Blob>();

  beforeEach(() => {
    held.clear();
    // Starts again with each test, so the addresses can be foreseen: the first PDF gets `blob:1`,
    // the second `blob:2`.
    let count = 0;
    URL.createObjectURL = (pdf: Blob) => {
      const url = `blob:${++count}`;
      held.set(url, pdf);
      return url;
    };
    URL.revokeObjectURL = url => void held.delete(url);
  });
  // Puts the clock back here and not in the tests, so that one that fails halfway leaves no fake
  // timers to the next.
  afterEach(() => {
    vi.useRealTimers();
    Object.assign(URL, { createObjectURL, revokeObjectURL });
    vi.restoreAllMocks();
  });

  type Place = 'browser' | 'desktop' | 'phone';

  // On a phone both flags in the store are false. `isListAskedFor` and `message` read the store
  // when they are called, so they can be asked again after each step.
  function start(place: Place = 'browser') {
    // Has just what `PdfWindow` touches. `close` is a bare mock that leaves `closed` as it is: a
    // test that needs a closed window sets the flag itself.
    const pdfWindow = {
      document: document.implementation.createHTMLDocument(),
      location: { replace: vi.fn() },
      closed: false,
      close: vi.fn(),
    };
    const presentLoading = vi.fn(async () => {});
    const dismissLoading = vi.fn(async () => {});
    const openWindow = vi.spyOn(window, 'open').mockReturnValue(pdfWindow as unknown as Window);
    const openInExternalBrowser = vi.fn();
    const openFile = vi.fn(async () => {});
    // The address repeats the path, so the call of `openFile` shows under which name the file was
    // written.
    const writeFile = vi.fn(async ({ path }: { path: string }) => ({ uri: `file:///${path}` }));
    const { store, backend } = startTestAppWithBackend([
      { provide: FileOpener, useValue: { open: openFile } },
      { provide: FileSystem, useValue: { writeFile } },
      { provide: LoadingService, useValue: { presentLoading, dismissLoading } },
      { provide: UrlOpenerService, useValue: { openInExternalBrowser } },
    ]);
    // `openDocument` gets only an id. Whether the letter was unread has to come from this list.
    store.dispatch([
      new SetIsBrowser(place === 'browser'),
      new SetIsDesktop(place === 'desktop'),
      new AddDocuments([letter({ documentid: 'unread', gelesen: false }), letter({ documentid: 'read' })]),
    ]);
    return {
      store,
      pdfWindow,
      presentLoading,
      dismissLoading,
      openWindow,
      openInExternalBrowser,
      openFile,
      writeFile,
      service: TestBed.inject(DocumentsHandlerService),
      // `expectOne` fails unless exactly one request matches. As the tests ask right after the
      // call of the service, the request must have gone out before anything is awaited.
      call: (id: string) => backend.expectOne(({ url }) => url.endsWith(`/customer-documents/${id}`)),
      isListAskedFor: () => store.selectSnapshot(SessionState.loadDocuments),
      message: () => store.selectSnapshot(MessageState.messageData)?.messageText,
    };
  }

  it('opens its window in the click, fills it later, and has the list read again if the letter was unread', async () => {
    const { service, openWindow, pdfWindow, call, isListAskedFor } = start();
    // 'read' has to come first: nothing here takes back the flag that 'unread' sets.
    for (const id of ['read', 'unread']) {
      const opened = service.openDocument(id, 'Brief.pdf');
      // Counted before the answer comes. For 'read' one window is open and none filled: [1, 0].
      // For 'unread' the second is open while only the first has been filled: [2, 1].
      expect([openWindow, pdfWindow.location.replace].map(({ mock }) => mock.calls.length)).toEqual(id === 'read' ? [1, 0] : [2, 1]);
      call(id).flush(pdf(id));
      await opened;
      expect(isListAskedFor()).toBe(id === 'unread');
    }
    // The second PDF has taken the place of the first.
    expect(pdfWindow.location.replace.mock.calls).toEqual([['blob:1'], ['blob:2']]);
    // The answer had no type of its own, so the handler has set this one.
    expect([...held]).toEqual([['blob:2', expect.objectContaining({ type: 'application/pdf' })]]);
    // Its window can still save it when the page has been left.
    service.revokeDocument();
    expect(held.size).toBe(1);
    pdfWindow.closed = true;
    service.revokeDocument();
    expect(held.size).toBe(0);
  });

  it('closes the window again when the letter does not come', async () => {
    const { service, pdfWindow, call, isListAskedFor, message } = start();
    const opened = service.openDocument('unread', 'Brief.pdf');
    call('unread').flush(new Blob(), FAILURE);
    // Does not reject: a failure ends in a message, and the list is left alone although the letter
    // is unread.
    await opened;
    expect([pdfWindow.close.mock.calls.length, isListAskedFor(), message()]).toEqual([1, false, expect.any(String)]);
  });

  it.each<{ place: Place; how: string; read: (service: DocumentsHandlerService) => Promise<unknown> }>([
    ...(['browser', 'desktop', 'phone'] as const).map(place => {
      return { place, how: 'opened', read: (service: DocumentsHandlerService) => service.openDocument('read', 'Brief.pdf') };
    }),
    { place: 'browser', how: 'saved', read: service => service.getDocumentAsBlob('read') },
  ])('gives up after two minutes, as long as the overlay stays, when it is $how in a $place', async ({ place, read }) => {
    // Before `start` and `read`, so that every timer they set runs on the fake clock.
    vi.useFakeTimers();
    const { service, presentLoading, message } = start(place);
    const ended = read(service);
    expect(presentLoading).toHaveBeenCalledExactlyOnceWith(120_000);
    // No answer is ever given, so only the limit can end the wait. After 119,999 ms there is no
    // message yet; one more millisecond makes 120,000 and brings it. The async variant also lets
    // promises go on between the timers.
    await vi.advanceTimersByTimeAsync(119_999);
    expect(message()).toBeUndefined();
    await vi.advanceTimersByTimeAsync(1);
    await ended;
    expect(message()).toBeTruthy();
  });

  // An empty body and a Blob with the text `null` both arrive as successful answers. They have to
  // end like a failure: window closed, no address made, a message with an error code.
  it.each([{ answer: null }, { answer: new Blob(['null']) }])('takes for a PDF only what is one, not $answer', async ({ answer }) => {
    const { service, pdfWindow, call, message } = start();
    const opened = service.openDocument('read', 'Brief.pdf');
    call('read').flush(answer);
    await opened;
    expect([pdfWindow.close.mock.calls.length, held.size, message()]).toEqual([1, 0, expect.stringContaining('Fehlercode')]);
  });

  it('stops waiting with the user, who closes the window', async () => {
    vi.useFakeTimers();
    const { service, pdfWindow, call, message } = start();
    const opened = service.openDocument('read', 'Brief.pdf');
    pdfWindow.closed = true;
    // `PdfWindow` looks every 500 ms whether its window is closed. This brings exactly the first
    // look, which aborts the waiting.
    vi.advanceTimersByTime(500);
    vi.useRealTimers();
    // The answer still arrives, and is dropped without a message, as the user ended the wait.
    call('read').flush(pdf());
    await opened;
    expect([held.size, message()]).toEqual([0, undefined]);
  });

  it.each<Place>(['browser', 'desktop', 'phone'])('shows no letter to somebody who has left its page (%s)', async place => {
    const { service, pdfWindow, dismissLoading, openFile, openInExternalBrowser, call, message } = start(place);
    const left = new AbortController();
    const opened = service.openDocument('read', 'Brief.pdf', left.signal);
    left.abort();
    // Checked before the answer: the overlay goes at once and does not wait for the request to
    // end.
    expect(dismissLoading).toHaveBeenCalled();
    // Only a browser has a window opened in the click; on a desktop and a phone there is none to
    // close.
    expect(pdfWindow.close).toHaveBeenCalledTimes(place === 'browser' ? 1 : 0);
    call('read').flush(pdf());
    await opened;
    expect([held.size, openFile.mock.calls, openInExternalBrowser.mock.calls, message()]).toEqual([0, [], [], undefined]);
  });

  it('keeps the window with a letter when its reader leaves the page', async () => {
    const { service, pdfWindow, call } = start();
    const left = new AbortController();
    const opened = service.openDocument('read', 'Brief.pdf', left.signal);
    call('read').flush(pdf());
    await opened;
    // `PdfWindow.show` has taken its listener off the signal, so this late abort no longer reaches
    // the window.
    left.abort();
    expect([held.size, pdfWindow.close.mock.calls]).toEqual([1, []]);
  });

  it('says so where the browser allows no window', async () => {
    const { service, openWindow, call, isListAskedFor, message } = start();
    // `PdfWindow` then holds null, and its `isOpen` gives false.
    openWindow.mockReturnValue(null);
    const opened = service.openDocument('unread', 'Brief.pdf');
    call('unread').flush(pdf());
    await opened;
    // The letter has been fetched even though it could not be shown, so the list is read again all
    // the same.
    expect([isListAskedFor(), message()]).toEqual([true, expect.stringContaining('erlauben Sie Pop-up-Fenster')]);
  });

  it('shows a letter in the app of a phone, and in the browser of a desktop', async () => {
    const phone = start('phone');
    // Slash and backslash would divide the name into directories. Each becomes an underscore,
    // while spaces and dots stay: `1/2 ..\x` turns into `1_2 .._x`.
    const opened = phone.service.openDocument('read', '47_Antrag 1/2 ..\\x.pdf');
    phone.call('read').flush(pdf());
    await opened;
    expect(phone.writeFile).toHaveBeenCalledWith({ path: '47_Antrag 1_2 .._x.pdf', directory: 'DATA', data: btoa('%PDF') });
    expect(phone.openFile).toHaveBeenCalledWith('file:///47_Antrag 1_2 .._x.pdf', 'application/pdf');
    expect(phone.openWindow).not.toHaveBeenCalled();

    // `start` sets up the test module anew, which Angular refuses once something has been injected
    // from it.
    TestBed.resetTestingModule();
    const desktop = start('desktop');
    const shown = desktop.service.openDocument('read', 'Brief.pdf');
    desktop.call('read').flush(pdf());
    await shown;
    desktop.service.revokeDocument();
    // Had `revokeDocument` taken the address back, `held` would have no first key. The external
    // browser may still need it.
    expect(desktop.openInExternalBrowser).toHaveBeenCalledWith([...held.keys()][0]);
  });

  it('holds no letter any longer than its reader is signed in', async () => {
    const { store, service, pdfWindow, call } = start();
    const opened = service.openDocument('read', 'Brief.pdf');
    call('read').flush(pdf());
    await opened;
    expect(held.size).toBe(1);
    // The letter is already shown here, so leaving the page would not close its window any more. A
    // logout does, and revokes the address too.
    store.dispatch(new UserLoggedOut());
    expect([held.size, pdfWindow.close.mock.calls.length]).toEqual([0, 1]);
  });

  it.each(['browser', 'phone'] as const)('shows and keeps nothing after a logout (%s)', async place => {
    const { store, service, pdfWindow, writeFile, call, message } = start(place);
    const opened = service.openDocument('read', 'Brief.pdf');
    // Falls between request and answer. On a phone the letter must then not even reach the file
    // system.
    store.dispatch(new UserLoggedOut());
    call('read').flush(pdf());
    await opened;
    expect([held.size, writeFile.mock.calls, message()]).toEqual([0, [], undefined]);
    expect(pdfWindow.close).toHaveBeenCalledTimes(place === 'browser' ? 1 : 0);
  });

  it('gives everybody who saves an address that still holds their own PDF', async () => {
    const { service, call, message } = start();
    // Looks into `held` as soon as the address arrives, as somebody who saves would. Without an
    // address the result is undefined.
    const save = async (id: string) => held.get((await service.getDocumentAsBlob(id))!)?.text();
    // All three requests are out before the first answer, which comes for the last of them.
    const saved = ['A', 'B', 'C'].map(save);
    for (const [id, answer] of [
      ['C', {}],
      ['B', FAILURE],
      ['A', {}],
    ] as const) {
      call(id).flush(pdf(id), answer);
      // Lets each save run to its end before the next answer, so that a later one could do harm to
      // an address given earlier.
      await settle();
    }
    expect(await Promise.all(saved)).toEqual(['%PDFA', undefined, '%PDFC']);
    expect(message()).toBeDefined();
  });

  it('gives an address for a PDF that is there already', async () => {
    const { service, message } = start();
    const url = await service.getDocumentAsBlobFromSubmission(btoa('%PDF'));
    expect(await held.get(url!)?.text()).toBe('%PDF');
    // `!` does not occur in Base64. The handler catches the error, gives no address and leaves a
    // message.
    expect(await service.getDocumentAsBlobFromSubmission('no Base64!')).toBeUndefined();
    expect(message()).toBe('Das PDF konnte nicht erstellt werden (7a)');
  });

  it('marks only unread letters as read, and does not mind when that fails', async () => {
    const { service, call } = start();
    expect(await service.markDocumentAsReceived(undefined)).toBe(false);
    // `letter()` counts as read unless told otherwise, so like undefined it leaves nothing to
    // mark, and the result is false.
    expect(await service.markDocumentAsReceived(letter())).toBe(false);
    const marked = service.markDocumentAsReceived(letter({ gelesen: false }));
    call('D1/silently').flush(new Blob(), FAILURE);
    // True although the server has refused: the result tells that marking was tried.
    expect(await marked).toBe(true);
  });

  // Seconds are dropped: `10:15:30` ends as `10_15`. Four hexadecimal digits stand in for a
  // missing time, and in the last case for a date that does not exist, the 32nd of March; missing
  // parts before it leave no underscore behind.
  it.each([
    { more: { versanddatum: '05.03.2024-10:15:30' }, name: /^12345678_Ihre Leistungsabrechnung_2024_03_05_10_15\.pdf$/ },
    { more: { versandzeit: undefined }, name: /^12345678_Ihre Leistungsabrechnung_2024_03_05_[0-9a-f]{4}\.pdf$/ },
    { more: { vnr: undefined, betreff: undefined, versanddatum: '32.03.2024' }, name: /^[0-9a-f]{4}_10_15\.pdf$/ },
  ])('names the PDF of a letter with $more', ({ more, name }) => {
    expect(getFileNameForMetadata(letter(more))).toMatch(name);
  });
});
