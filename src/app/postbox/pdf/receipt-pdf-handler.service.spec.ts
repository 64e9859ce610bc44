/*
 * Starts the app with a sent submission open, swaps only the opener, the share sheet and the
 * scanner for mocks, and lets the test decide when the insurer answers. The tests follow pages
 * from the insurer into files or memory, from there into a PDF, and on to the viewer, the share
 * sheet or a browser tab. A task has to be started first and answered afterwards, which `run`
 * takes care of. The clock is fake unless a test turns it back.
 */
import { TestBed } from '@angular/core/testing';
import { PDFDocument } from '@cantoo/pdf-lib';
import { submission } from '../../../testing/papers';
import { startWithSentPapers } from '../../../testing/sent-papers';
import { MessageState } from '../../core/messages/message.state';
import { LoadingService } from '../../core/overlay/loading.service';
import { UserLoggedOut } from '../../core/session-state/session.actions';
import { FileOpener } from '../../device/files/file-opener';
import { FileSystem } from '../../device/files/file-system';
import { ShareSheet } from '../../device/files/share-sheet';
import { ScanbotAdapterService } from '../../submission/scanner/scanbot-adapter.service';
import { PageImageHandlerService } from '../views/page-image-handler.service';
import { PaperViewsService } from '../views/paper-views.service';
import * as ViewBeans from '../views/submission-view-beans.actions';
import { SubmissionViewBeanState } from '../views/submission-view-beans.state';
import { ReceiptPdfHandlerService } from './receipt-pdf-handler.service';

const PNG = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAAAAAA6fptVAAAACklEQVR4nGNgAAAAAgABSK+kcQAAAABJRU5ErkJggg==';
const PAGES = 'S1/receipts/R1/pages';

/** A submission is open, and its first receipt is the current one. */
async function start(place: 'phone' | 'browser' = 'phone') {
  // Comes before the app is started, so that timers set during the start obey the fake clock too.
  vi.useFakeTimers();
  const open = vi.fn<FileOpener['open']>().mockResolvedValue();
  const share = vi.fn<ShareSheet['share']>().mockResolvedValue();
  const createPdf = vi.fn<ScanbotAdapterService['createPdf']>().mockResolvedValue({ pdfFileUri: 'file:///scanned.pdf' });
  const { store, insurer } = startWithSentPapers(place, [
    { provide: FileOpener, useValue: { open } },
    { provide: ShareSheet, useValue: { share } },
    { provide: ScanbotAdapterService, useValue: { createPdf } },
  ]);
  // One image for each of the two pages of R1. Tests that want a failure put another answer in its
  // place.
  insurer.answers[PAGES] = [PNG, PNG];
  // The task is already under way when it is handed in. Its requests are answered before it is
  // awaited, as it could not end without them; `calls` lists what was asked for.
  const run = async <T>(task: Promise<T>) => {
    const calls = await insurer.answerAll();
    return { calls, result: await task };
  };
  await run(TestBed.inject(PaperViewsService).getSubmissionViewbeanWithThumbnails(submission({ status: 'IM_FAILED' })));
  // The PDF and image services take no id of a receipt but work on the current one, so it has to
  // be set before they are used.
  store.dispatch(new ViewBeans.SetCurrentReceiptOfCurrentSubmissionViewBean('R1'));
  return {
    store,
    insurer,
    run,
    open,
    share,
    createPdf,
    images: TestBed.inject(PageImageHandlerService),
    pdfs: TestBed.inject(ReceiptPdfHandlerService),
    files: TestBed.inject(FileSystem),
    message: () => store.selectSnapshot(MessageState.messageData)?.messageText,
    isCovered: () => TestBed.inject(LoadingService).isShown(),
  };
}

afterEach(() => vi.useRealTimers());

describe('the pages of a sent receipt', () => {
  it('are loaded when they are looked at, and again only when a file is missing', async () => {
    const { run, images, files } = await start();
    const look = () => run(images.getFileUrlsForCurrentReceiptOfCurrentSubmission());
    const first = await look();
    expect(first.calls).toEqual([PAGES]);
    expect(first.result).toEqual([expect.stringMatching(/S1_R1_P1Img\.png$/), expect.stringMatching(/S1_R1_P2Img\.png$/)]);
    // No calls: the second look is served from the files that the first one wrote.
    expect(await look()).toEqual({ calls: [], result: first.result });
    // One of the two files is enough. The pages are asked for again in a single request, and both
    // addresses are as before.
    await files.deleteFile({ path: first.result[1]! });
    expect(await look()).toEqual(first);
  });

  it('stay in the memory of a browser, those of questions do not', async () => {
    const { store, run, images } = await start('browser');
    const look = () => run(images.getSafeUrlsForCurrentReceiptOfCurrentSubmission());
    // Without a file system the result is the images themselves, not addresses of files.
    expect(await look()).toEqual({ calls: [PAGES], result: [PNG, PNG] });
    expect(await look()).toEqual({ calls: [], result: [PNG, PNG] });
    store.dispatch(new ViewBeans.SetErrorsOfCurrentSubmissionViewBean());
    const lookAtQuestion = () => run(images.getFileUrlsForErrorOfCurrentSubmission('E1'));
    const expected = { calls: ['S1/errors/E1/pages'], result: [btoa('large 2')] };
    // The second look starts when the first has ended, so its request shows that nothing was kept
    // in between.
    expect([await lookAtQuestion(), await lookAtQuestion()]).toEqual([expected, expected]);
  });

  it('of a question are files of their own on a phone', async () => {
    const { store, run, images } = await start();
    store.dispatch(new ViewBeans.SetErrorsOfCurrentSubmissionViewBean());
    const look = () => run(images.getSafeUrlsForErrorOfCurrentSubmission('E1'));
    const { calls, result } = await look();
    expect(calls).toEqual(['S1/errors/E1/pages']);
    expect(result).toEqual([expect.stringMatching(/^blob:/)]);
    // The same blob address comes back without a request, so the one made for the first look is
    // used again.
    expect(await look()).toEqual({ calls: [], result });
    // The file's address is noted at the page of the question, and its name holds submission,
    // question and page. So it cannot clash with the files of a receipt such as S1_R1_P1.
    expect(store.selectSnapshot(SubmissionViewBeanState.currentSubmissionViewBean)?.submissionErrors?.[0]?.pages).toEqual([
      expect.objectContaining({ id: 'P2', documentImageFileUri: expect.stringMatching(/S1_E1_P2Img\.png$/) }),
    ]);
  });

  it('never go to the receipt that was opened meanwhile', async () => {
    const { store, run, images } = await start();
    // Not awaited here: the request for R1 is still open when R3 becomes the current receipt, and
    // is answered only after that.
    const looking = images.getFileUrlsForCurrentReceiptOfCurrentSubmission();
    store.dispatch(new ViewBeans.SetCurrentReceiptOfCurrentSubmissionViewBean('R3'));
    await run(looking);
    const receipt = store.selectSnapshot(SubmissionViewBeanState.currentReceiptViewBeanOfCurrentSubmission);
    // R3 keeps its page without an image. Had the answer gone to whatever receipt is current, the
    // images of R1 would appear here.
    expect(receipt?.pages).toEqual([expect.objectContaining({ id: 'P3', documentImageFileUri: '' })]);
  });
});

describe('a receipt as PDF', () => {
  it('opens on a phone, named after the day of sending', async () => {
    const { run, pdfs, open, files, isCovered } = await start();
    await run(pdfs.save());
    const uri = (await files.getUri({ path: 'Belege_vom_05_03_2024.pdf', directory: 'DATA' })).uri;
    expect(open).toHaveBeenCalledExactlyOnceWith(uri, 'application/pdf');
    // Begun but not awaited at once, since under the fake clock a read that waits for a timer
    // would never end. The clock is moved on while it is under way.
    const reading = files.readFile({ path: uri });
    await vi.advanceTimersByTimeAsync(100);
    expect((await PDFDocument.load((await reading).data)).getPageCount()).toBe(2);
    expect(isCovered()).toBe(false);
  });

  it('is handed to the share sheet, which the user may leave open', async () => {
    const { run, pdfs, share, message } = await start();
    let fail: (error: Error) => void = () => {};
    // Stays open until `fail` is called, like a share sheet the user has not closed. That `run`
    // ends all the same shows that sharing does not wait for the user.
    share.mockReturnValue(new Promise((_, reject) => (fail = reject)));
    await run(pdfs.share('Meine Dokumente', 'Betreff'));
    expect(share).toHaveBeenCalledExactlyOnceWith({
      message: 'Meine Dokumente',
      subject: 'Betreff',
      uri: expect.stringMatching(/Belege_vom_05_03_2024\.pdf$/),
    });
    expect(message()).toBe('');
    fail(new Error('no app'));
    // The error comes after `share` has completed, so no promise is left to await and the message
    // has to be waited for.
    await vi.waitFor(() => expect(message()).toBe('Das PDF konnte nicht geteilt werden'));
  });

  it('is the content itself in a browser, with a name for the download', async () => {
    const { run, pdfs } = await start('browser');
    const { result } = await run(pdfs.createPfdFromCurrentSubmission());
    expect((await PDFDocument.load(result)).getPageCount()).toBe(2);
    // This name takes the date as it stands, with its time, whereas the file on a phone is named
    // only after the day.
    expect(pdfs.createPdfFileNameFromCurrentSubmission()).toBe('Dokumente_05.03.2024-10:15:30.pdf');
  });

  it('comes from the scanner while the submission waits to be sent', async () => {
    const { store, run, pdfs, open, createPdf } = await start();
    const sent = store.selectSnapshot(SubmissionViewBeanState.currentSubmissionViewBean)!;
    const page = { id: 'P1', thumbnailImageFileUri: 'small', documentImageFileUri: 'file:///page.jpg' };
    const receipt = { ...sent.receipts[0]!, pages: [page] };
    // `isUnsentSubmission` is what leads to the scanner instead of the insurer. The current
    // receipt is set right here, as no action chooses it afterwards.
    const unsent = { ...sent, id: 'queue', isUnsentSubmission: true, currentReceiptViewBeanId: 'R1', receipts: [receipt] };
    store.dispatch(new ViewBeans.AddViewBean(unsent));
    // No request goes out, because the page already has the file of its image.
    expect((await run(pdfs.save())).calls).toEqual([]);
    expect(createPdf).toHaveBeenCalledExactlyOnceWith(['file:///page.jpg']);
    expect(open).toHaveBeenCalledExactlyOnceWith('file:///scanned.pdf', 'application/pdf');
  });

  it.each([
    { what: 'no answer', answer: undefined },
    { what: 'no image', answer: [] },
    { what: 'an image less than there are pages', answer: [PNG] },
    { what: 'a page without an image', answer: [null, PNG] },
  ])('that cannot be made for $what is told and goes no further, until there is one', async ({ answer }) => {
    // All four answers end the same way: a PDF is made only when each page has its image, so
    // neither an empty list nor a single gap gets as far as the viewer or the share sheet.
    const { run, pdfs, insurer, open, share, message, isCovered } = await start();
    insurer.answers[PAGES] = answer;
    const failure = 'Das PDF konnte nicht erstellt werden';
    await run(pdfs.save());
    expect([message(), isCovered()]).toEqual([failure, false]);
    await run(pdfs.share('', ''));
    expect([message(), isCovered()]).toEqual([failure, false]);
    expect([open.mock.calls, share.mock.calls]).toEqual([[], []]);
    // The failure is not remembered. The next try asks again, and the old message is gone because
    // each try hides it first.
    insurer.answers[PAGES] = [PNG, PNG];
    await run(pdfs.save());
    expect([message(), open.mock.calls.length]).toEqual(['', 1]);
  });

  it('stays behind the overlay until its pages have come', async () => {
    const { pdfs, insurer, message, isCovered } = await start();
    insurer.unanswered.add(PAGES);
    const saved = pdfs.save();
    await insurer.answerAll();
    // After 118 seconds it still waits, and one second later it has given up. The limit is that of
    // a long download, and the overlay must last as long.
    await vi.advanceTimersByTimeAsync(118_000);
    expect(isCovered()).toBe(true);
    await vi.advanceTimersByTimeAsync(1000);
    await saved;
    expect([message(), isCovered()]).toEqual(['Das PDF konnte nicht erstellt werden', false]);
  });

  it('that no app can open is told too', async () => {
    const { run, pdfs, open, message } = await start();
    // The PDF itself was made here. Opening it happens in the same `try`, so the user reads the
    // same message as when making it fails.
    open.mockRejectedValue(new Error('no app'));
    await run(pdfs.save());
    expect(message()).toBe('Das PDF konnte nicht erstellt werden');
  });

  it.each(['a logout', 'the page was left'])('opens for nobody after %s', async what => {
    const { store, run, pdfs, open, message, isCovered } = await start();
    const page = new AbortController();
    // Started before the logout or the leaving, while its pages are still to come. Checking only
    // at the start would therefore not be enough.
    const saving = pdfs.save(page.signal);
    if (what === 'a logout') {
      store.dispatch(new UserLoggedOut());
    } else {
      page.abort();
    }
    await run(saving);
    // No message either, as it would turn up on a page that has nothing to do with the receipt.
    // The overlay has to go in any case.
    expect([open.mock.calls, message(), isCovered()]).toEqual([[], '', false]);
  });
});

describe('a PDF that was chosen and not sent yet', () => {
  const pdf = { content: btoa('%PDF-1.7'), fileName: 'Rechnung.pdf' };

  it('opens in the viewer of a phone', async () => {
    const { pdfs, open, files } = await start();
    // Files are written and read here without `run` or a moved clock, so timers have to go by
    // themselves.
    vi.useRealTimers();
    await pdfs.shareUploadedPdf('', '', pdf);
    const { uri } = await files.getUri({ path: 'Rechnung.pdf', directory: 'DATA' });
    expect(open).toHaveBeenCalledExactlyOnceWith(uri, 'application/pdf');
    expect((await files.readFile({ path: uri })).data).toBe(pdf.content);
  });

  describe('in a browser', () => {
    // Has just what is needed of a window: a body to write to, an address to replace and a way to
    // close it.
    const tab = { document: { body: {} }, closed: false, location: { replace: vi.fn() }, close: vi.fn() };
    const openTab = vi.fn(() => tab);
    beforeEach(() => void vi.stubGlobal('open', openTab));
    afterEach(() => {
      vi.unstubAllGlobals();
      vi.restoreAllMocks();
    });

    it('opens in a tab, which has to be there within the tap', async () => {
      const { pdfs } = await start('browser');
      vi.useRealTimers();
      const createAddress = vi.spyOn(URL, 'createObjectURL').mockReturnValue('blob:pdf');
      const opened = pdfs.shareUploadedPdf('', '', pdf);
      // Checked before anything is awaited. A browser lets a page open a window only during the
      // tap, so the tab comes first and gets its address once the content is decoded.
      expect(openTab).toHaveBeenCalledOnce();
      await opened;
      expect(tab.location.replace).toHaveBeenCalledExactlyOnceWith('blob:pdf');
      // The address is made up, so the file behind it is taken from the call that asked for one.
      const [file] = createAddress.mock.calls[0] as [Blob];
      expect([file.type, await file.text()]).toEqual(['application/pdf', '%PDF-1.7']);
    });

    it('leaves no empty tab when it is no PDF', async () => {
      const { pdfs, message } = await start('browser');
      vi.useRealTimers();
      // "ä" does not occur in Base64, so decoding fails when the tab is already open. It goes
      // through `openUploadedPdf`, since `shareUploadedPdf` would only throw and leave the user
      // without a message.
      await pdfs.openUploadedPdf({ ...pdf, content: 'ä' });
      expect(tab.close).toHaveBeenCalledOnce();
      expect(message()).toBe('Das PDF konnte nicht erstellt werden');
    });
  });
});
