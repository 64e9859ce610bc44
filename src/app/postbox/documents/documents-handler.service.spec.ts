/*
 * Runs the service against a real store and a test HTTP backend, while the file system, file
 * opener, overlay and browser are replaced by fakes. The tests deal with published documents: a
 * HEAD request asks whether the document exists, a GET request fetches it, then it is written to a
 * file and opened. `answer` plays the server one request at a time, so the order of its calls is
 * also the order that the service has to keep. Certificate pinning is read from the store between
 * those steps.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { HELTRAVA_CONFIG, levelConfig } from '../../core/config/level-config';
import { MessageState } from '../../core/messages/message.state';
import { LoadingService } from '../../core/overlay/loading.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SetNetworkIsAvailableError } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { FileOpener } from '../../device/files/file-opener';
import { FileSystem } from '../../device/files/file-system';
import { DocumentsHandlerService } from './documents-handler.service';

const DESCRIPTION = { type: 'T', filename: 'best.pdf' };
/**
 * What `getExternalUrl` makes of the description: the base address, the folder for type T and the
 * file name.
 */
const ADDRESS = 'https://documents.example/tariffs/tarifdruckstuecke/best.pdf';

describe('DocumentsHandlerService', () => {
  function start() {
    const openInExternalBrowser = vi.fn();
    // Returns an address made from the path, so the calls of `open` show which file was meant.
    const writeFile = vi.fn(async ({ path }: { path: string }) => ({ uri: `file:///${path}` }));
    const open = vi.fn(async () => {});
    const tariffDocument = {
      baseURL: 'https://documents.example/tariffs/',
      extraURL: 'https://documents.example/more/',
      companySchemeBrochure: 'bkv.pdf',
    };
    const { store, backend } = startTestAppWithBackend([
      { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tariffDocument } },
      { provide: FileOpener, useValue: { open } },
      { provide: FileSystem, useValue: { writeFile } },
      { provide: LoadingService, useValue: { presentLoading: async () => {}, dismissLoading: async () => {} } },
      { provide: UrlOpenerService, useValue: { openInExternalBrowser } },
    ]);
    return {
      store,
      backend,
      openInExternalBrowser,
      writeFile,
      open,
      service: TestBed.inject(DocumentsHandlerService),
      // Functions and not values, because the tests read the store again after each step.
      isPinned: () => store.selectSnapshot(SessionState.sSLPinningEnabled),
      message: () => store.selectSnapshot(MessageState.messageData),
    };
  }

  // The service sends its requests only after some asynchronous steps, so this retries until one
  // is there. `expectOne` also fails when two requests of the same method are open.
  async function answer(backend: HttpTestingController, method: string, body: string | Blob | null, status = 200) {
    const request = await vi.waitFor(() => backend.expectOne({ method }));
    request.flush(body, { status, statusText: 'Answer' });
    return request.request.url;
  }

  it.each([
    { type: 'T', address: 'tariffs/tarifdruckstuecke/a.pdf', name: 'Ausführliche Tarif&shy;beschreibung' },
    { type: 'L', address: 'tariffs/langleistungsbeschreibungen/a.pdf', name: 'Alle Leistungen im Detail' },
    { type: 'B', address: 'tariffs/betroffenheitbeitragsanpassung/a.pdf', name: 'Beitrags&shy;anpassung' },
    { type: 'X', address: 'more/informationen/a.pdf', name: 'Pflegereform 2022' },
    { type: 'BKVInfo', address: 'more/broschueren/bkv.pdf', name: 'bKV-Broschüre' },
  ])('knows documents of the type $type', async ({ type, address, name }) => {
    const { service, openInExternalBrowser, backend } = start();
    // With `true` the address goes straight to the browser. For BKVInfo the file name is ignored,
    // and the configured brochure `bkv.pdf` is used instead.
    await service.openExternalDocument({ type, filename: 'a.pdf' }, true);
    expect(openInExternalBrowser).toHaveBeenCalledWith(`https://documents.example/${address}`);
    expect(service.getDocumentName(type)).toBe(name);
    // Fails if a request is still open, so it shows that the service did not look for the document
    // itself.
    backend.verify();
  });

  it('does nothing for other types', async () => {
    const { service, openInExternalBrowser, message } = start();
    // Every plain object inherits a property called `constructor`. The lookup accepts own
    // properties only, so this type yields an empty address like any unknown one.
    await service.openExternalDocument({ type: 'constructor', filename: 'a.pdf' }, true);
    await service.openExternalDocument({ type: 'Z', filename: 'a.pdf' });
    expect([openInExternalBrowser.mock.calls, service.getDocumentName('Z'), message()]).toEqual([[], '', undefined]);
  });

  it('shows documents in the app one after the other, each once however often it was tapped', async () => {
    const { service, backend, writeFile, open, isPinned } = start();
    // All three calls start before anything is answered. The second finds the address of the first
    // among those on their way and waits for the same promise; the third has another address and
    // waits its turn.
    const opened = [DESCRIPTION, DESCRIPTION, { type: 'T', filename: 'next.pdf' }].map(document => service.openExternalDocument(document));
    expect(await answer(backend, 'HEAD', '')).toBe(ADDRESS);
    expect(isPinned()).toBe(false);
    expect(await answer(backend, 'GET', new Blob(['%PDF']))).toBe(ADDRESS);
    expect(await answer(backend, 'HEAD', '')).toBe(ADDRESS.replace('best', 'next'));
    // The end of the first document switched pinning on, and the second switched it off again for
    // itself. Had both run side by side, pinning would now be on during the second download.
    expect(isPinned()).toBe(false);
    await answer(backend, 'GET', new Blob(['%PDF']));
    await Promise.all(opened);
    // The path is the last part of the address, and the content is written as Base64.
    expect(writeFile.mock.calls[0]).toEqual([{ path: 'best.pdf', directory: 'DATA', data: btoa('%PDF') }]);
    // Three calls, but two files opened.
    expect(open.mock.calls).toEqual([
      ['file:///best.pdf', 'application/pdf'],
      ['file:///next.pdf', 'application/pdf'],
    ]);
    expect(isPinned()).toBe(true);
  });

  it.each([
    { isOffline: false, message: { messageText: 'Das Dokument konnte nicht gefunden werden!', toastType: 'Info' } },
    { isOffline: true, message: { messageText: 'Es besteht keine Verbindung zum Internet', toastType: 'Alert' } },
  ])('tells why there is no document (offline: $isOffline)', async expected => {
    const { service, store, backend, message, isPinned } = start();
    // Both cases get the same 404 below; this flag alone decides which message appears.
    store.dispatch(new SetNetworkIsAvailableError(expected.isOffline));
    const opened = service.openExternalDocument(DESCRIPTION);
    await answer(backend, 'HEAD', null, 404);
    await opened;
    expect(message()).toMatchObject(expected.message);
    // Pinning has to come back also when there was nothing to show.
    expect(isPinned()).toBe(true);
  });

  it('lets a document that hangs keep no other from opening, and shows none to somebody who has gone on', async () => {
    // Has to come before the first request, or the time limits would run on the real clock.
    vi.useFakeTimers();
    const { service, backend, message, open } = start();
    const page = new AbortController();
    const documents = [DESCRIPTION, { type: 'T', filename: 'next.pdf' }];
    const opened = documents.map(document => service.openExternalDocument(document, false, page.signal));
    // Long enough for the first HEAD request to be given up, which counts as not found. The second
    // document then gets its turn and sends its own.
    await vi.advanceTimersByTimeAsync(30_000);
    expect(message()).toMatchObject({ messageText: 'Das Dokument konnte nicht gefunden werden!' });
    // Only now, because after leaving the page the user would no longer be told about the first
    // document.
    page.abort();
    const [hanging, next] = backend.match({ method: 'HEAD' });
    // The time limit cancelled the first request. Leaving the page does not cancel the second,
    // whose answer is merely put to no use.
    expect([hanging?.cancelled, next?.cancelled]).toEqual([true, false]);
    // The document exists, but the signal is checked before the download, so no GET request
    // follows.
    next!.flush('');
    await vi.runAllTimersAsync();
    vi.useRealTimers();
    await Promise.all(opened);
    backend.expectNone({ method: 'GET' });
    expect(open).not.toHaveBeenCalled();
  });

  it('tells when a document cannot be shown, and keeps names from outside in its folder', async () => {
    const { service, backend, message, isPinned, open, writeFile } = start();
    open.mockRejectedValueOnce({ status: 9, message: 'Activity not found' });
    // The name holds a backslash and no slash, so cutting the address at its last slash leaves it
    // whole. The backslash has become an underscore by the time the file is written.
    const opened = service.openExternalDocument({ type: 'T', filename: '..\\best.pdf' });
    await answer(backend, 'HEAD', '');
    await answer(backend, 'GET', new Blob(['%PDF']));
    await opened;
    expect(writeFile).toHaveBeenCalledWith(expect.objectContaining({ path: '.._best.pdf' }));
    // Here the download and the writing succeeded and only the opening failed, hence an error and
    // not the note that the document is missing.
    expect(message()).toMatchObject({ messageText: expect.stringContaining('PDF'), toastType: 'Error' });
    expect(isPinned()).toBe(true);
  });
});
