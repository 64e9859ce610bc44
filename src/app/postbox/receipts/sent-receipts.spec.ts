/*
 * Tests the list of sent documents from the row titles down to the saved PDF. The start() helper
 * draws submission S1 from a store that also holds S2, and plays the page by making S1 current
 * when useReceiptEvent fires. On the phone the PDF handler is a stub whose calls are checked; in
 * the browser the real one runs against an insurer whose answers the tests release themselves.
 * Clicks take effect in the DOM only after waiting, hence the after() helper.
 */
import { TestBed } from '@angular/core/testing';
import { createComponent } from '../../../testing/create-component';
import { startWithSentPapers } from '../../../testing/sent-papers';
import { sentBarcode, sentPdf, sentPhotos } from '../../../testing/sent-receipts';
import { startTestApp } from '../../../testing/test-app';
import { pdfReceipt } from '../../../testing/unsent-receipts';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { MessageState } from '../../core/messages/message.state';
import { LoadingService } from '../../core/overlay/loading.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SetIsBrowser, UserLoggedOut } from '../../core/session-state/session.actions';
import { ImageModalHandlerService } from '../../ui/page-previews/image-modal/image-modal-handler.service';
import { DocumentsHandlerService } from '../documents/documents-handler.service';
import { ReceiptPdfHandlerService } from '../pdf/receipt-pdf-handler.service';
import { AddViewBean, SetCurrentSubmissionViewBean } from '../views/submission-view-beans.actions';
import { SubmissionViewBeanState } from '../views/submission-view-beans.state';
import { ReceiptViewBean, SubmissionViewBean } from '../views/view-beans.model';
import { SentReceiptHeaderComponent } from './sent-receipt-header.component';
import { SentSubmissionComponent } from './sent-submission.component';

/**
 * The page image with which the insurer answers when a PDF is made in the browser.
 */
const PNG = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAAAAAA6fptVAAAACklEQVR4nGNgAAAAAgABSK+kcQAAAABJRU5ErkJggg==';
/**
 * Given to S1 only. It comes back in the heading, the shared text and the name of the saved file.
 */
const SENT_AT = '05.03.2024-10:15:30';

/**
 * Texts of nested elements are joined without a space, which is why a heading is expected as
 * "Gesendetes Dokument05.03.2024".
 */
const textsOf = (element: HTMLElement, selector: string) =>
  Array.from(element.querySelectorAll(selector), ({ textContent }) => textContent.trim());

/** A page shows a submission, while another one is the current one. */
async function start(receipts: ReceiptViewBean[], inputs: Record<string, unknown> = {}, place: 'phone' | 'browser' = 'phone') {
  // Used on the phone only. In the browser these stubs are not provided, so expectations on them
  // would see no calls there.
  const pdfs = {
    save: vi.fn<ReceiptPdfHandlerService['save']>().mockResolvedValue(),
    share: vi.fn<ReceiptPdfHandlerService['share']>().mockResolvedValue(),
    openUploadedPdf: vi.fn<ReceiptPdfHandlerService['openUploadedPdf']>().mockResolvedValue(),
  };
  const trackAction = vi.fn();
  const tracking = { provide: WebtrekkService, useValue: { trackAction } };
  const { store, insurer } = startWithSentPapers(place, [
    tracking,
    { provide: ImageModalHandlerService, useValue: {} },
    { provide: UrlOpenerService, useValue: {} },
    ...(place === 'phone'
      ? [
          { provide: ReceiptPdfHandlerService, useValue: pdfs },
          { provide: DocumentsHandlerService, useValue: {} },
        ]
      : []),
  ]);
  // Has to come before a document is opened, because its content reads the platform only once.
  store.dispatch(new SetIsBrowser(place === 'browser'));
  // Both submissions hold the same receipts, so only the id and the date tell which one was used.
  // No receipt is current at first, which shows whether the component sets one.
  const viewBean = (id: string): SubmissionViewBean => ({
    id,
    receipts,
    currentReceiptViewBeanId: '',
    submissionDate: id === 'S1' ? SENT_AT : '',
    isUnsentSubmission: false,
    isRead: true,
    isReady: true,
    labels: [],
  });
  store.dispatch([new AddViewBean(viewBean('S1')), new AddViewBean(viewBean('S2'))]);
  const fixture = createComponent(SentSubmissionComponent, {
    currentReceiptViewBeans: receipts,
    submissionDate: SENT_AT,
    submissionId: 'S1',
    ...inputs,
  });
  const events: string[] = [];
  // Does what the real page does, and synchronously: the component relies on S1 being current as
  // soon as emit() returns.
  fixture.componentInstance.useReceiptEvent.subscribe(() => {
    events.push('use');
    store.dispatch(new SetCurrentSubmissionViewBean(viewBean('S1')));
  });
  fixture.componentInstance.refreshEvent.subscribe(() => events.push('refresh'));
  const element: HTMLElement = fixture.nativeElement;
  const rows = () => Array.from(element.querySelectorAll<HTMLElement>('[aria-expanded]'));
  // Waits until Angular has drawn the change, so that the next expectation sees the new DOM.
  const after = async (change: () => unknown) => {
    change();
    await fixture.whenStable();
  };
  await after(() => {});
  return {
    store,
    insurer,
    fixture,
    element,
    pdfs,
    trackAction,
    events,
    after,
    rows,
    open: () => textsOf(element, '[aria-expanded=true]'),
    // Null when the tool is not offered. Tests that expect it use "!", the one that covers both
    // cases uses "?.".
    tool: (name: string) => element.querySelector<HTMLElement>(`button[aria-label="${name}"]`),
    toolNames: () => Array.from(element.querySelectorAll('app-receipt-tool button'), tool => tool.ariaLabel),
    current: () => {
      const { id, currentReceiptViewBeanId } = store.selectSnapshot(SubmissionViewBeanState.currentSubmissionViewBean)!;
      return [id, currentReceiptViewBeanId];
    },
    message: () => store.selectSnapshot(MessageState.messageData)?.messageText,
  };
}

describe('SentReceiptHeaderComponent', () => {
  // Its name begins with the file name of the travel supplement, which is all that sets it apart
  // from another PDF.
  const supplement = sentPdf('R', 'RKV-Beiblatt-Mara.pdf', 1);

  // Covers the edges of title and icon: 0 pages drop the count, 1 page takes the singular, and a
  // PDF without a name or with the feature switched off is an ordinary document. The type EMAIL
  // stands for one that the app does not know; it gets the fallback icon and is counted by its
  // pages.
  it.each([
    { receipt: sentPhotos('R', 3), title: '2. Dokument (3 Seiten)', icon: 'camera' },
    { receipt: sentBarcode('R'), title: '2. Dokument (Barcode)', icon: 'barcode' },
    { receipt: sentPdf('R', 'Rechnung.pdf', 0), title: '2. Dokument', icon: 'file-pdf' },
    { receipt: { ...supplement, filenamePdf: undefined }, title: '2. Dokument (1 Seite)', icon: 'file-pdf' },
    { receipt: supplement, title: '2. Reise-Beiblatt (1 Seite)', icon: 'airplane-tilt' },
    { receipt: supplement, title: '2. Dokument (1 Seite)', icon: 'file-pdf', travelSubmission: false },
    { receipt: { ...sentPhotos('R', 2), type: 'EMAIL' as 'IMAGE' }, title: '2. Dokument (2 Seiten)', icon: 'file-text-duotone' },
  ])('reads "$title" beside the icon "$icon"', async ({ receipt, title, icon, travelSubmission = true }) => {
    startTestApp();
    // Set in both directions, so that no case depends on the default of the toggle.
    TestBed.inject(FeatureToggleService)[travelSubmission ? 'enableRuntimeFeature' : 'disableRuntimeFeature']('travelSubmission');
    const fixture = createComponent(SentReceiptHeaderComponent, { receiptViewBean: receipt, receiptIndex: 2 });
    await fixture.whenStable();
    const row: HTMLElement = fixture.nativeElement;
    expect(textsOf(row, 'h2')).toEqual([title]);
    expect(row.querySelector('use')?.getAttribute('href')).toContain(`#${icon}`);
  });
});

describe('SentSubmissionComponent', () => {
  // Only exactly one document takes the singular, so an empty list reads like several. The column
  // is narrow up to two pages: the PDF with 3 makes it wide.
  it.each([
    { receipts: [], title: 'Gesendete Dokumente', isNarrow: true },
    { receipts: [sentPhotos('A', 2)], title: 'Gesendetes Dokument', isNarrow: true },
    { receipts: [sentBarcode('A'), sentPdf('B', 'B.pdf', 3)], title: 'Gesendete Dokumente', isNarrow: false },
  ])('is called "$title" and narrow: $isNarrow', async ({ receipts, title, isNarrow }) => {
    const { element } = await start(receipts);
    expect(textsOf(element, 'app-document-title')).toEqual([`${title}05.03.2024`]);
    expect(element.classList.contains('narrow')).toBe(isNarrow);
  });

  it('opens one document at a time, and draws none before', async () => {
    const { element, rows, open, after } = await start([sentPhotos('A', 1), sentPhotos('B', 1)]);
    const drawn = () => element.querySelectorAll('img').length;
    // The rows are there, but no page image is drawn until its document is opened.
    expect([open(), drawn()]).toEqual([[], 0]);
    await after(() => rows()[0]!.click());
    expect([open(), drawn()]).toEqual([['1. Dokument (1 Seite)'], 1]);
    await after(() => rows()[1]!.click());
    // Two images although one document is open: the first one is closed but stays in the DOM once
    // it was drawn.
    expect([open(), drawn()]).toEqual([['2. Dokument (1 Seite)'], 2]);
    await after(() => rows()[1]!.click());
    expect(open()).toEqual([]);
  });

  // After the update A has moved from first to second place and has three pages. It stays open
  // because the open document is remembered by id and not by position.
  it('follows what the insurer knows by now, and leaves open what is open', async () => {
    const { element, rows, open, after, fixture, toolNames } = await start([sentPhotos('A', 1, 1)]);
    await after(() => rows()[0]!.click());
    expect(toolNames()).toEqual(['Erneut laden']);
    const content = element.querySelector('app-sent-receipt-content-component');
    await after(() => fixture.componentRef.setInput('currentReceiptViewBeans', [sentBarcode('B'), sentPhotos('A', 3)]));
    expect(open()).toEqual(['2. Dokument (3 Seiten)']);
    expect(toolNames()).toEqual(['Speichern', 'Teilen']);
    // The very same element, not an equal one: rows are tracked by id, so Angular moves the
    // content instead of building it again.
    expect(element.querySelector('app-sent-receipt-content-component')).toBe(content);
    expect(element.classList.contains('narrow')).toBe(false);
  });
});

describe('SentReceiptContentComponent', () => {
  const hint = 'Hinweis: Für Dokumente mit Barcode gibt es keine Vorschauansicht.';
  // Read back with its angle brackets, which shows that the value is put in as text. As mark-up it
  // would read "I1".
  const number = { label: 'Rechnungsnummer', value: '<b>I1</b>' };

  // An amount of 0 is still listed, while an amount without an invoice number gives no lines at
  // all. The date loses its time, and a non-breaking space stands before the euro sign.
  it.each([
    {
      barcode: { invoiceNumber: '<b>I1</b>', invoiceDate: '01.03.2024-00:00:00', invoiceAmount: 1234.5 },
      lines: [number, { label: 'Rechnungsdatum', value: '01.03.2024' }, { label: 'Rechnungsbetrag', value: '1.234,50\u00a0€' }],
    },
    { barcode: { invoiceNumber: '<b>I1</b>', invoiceAmount: 0 }, lines: [number, { label: 'Rechnungsbetrag', value: '0,00\u00a0€' }] },
    { barcode: { invoiceAmount: 12 }, lines: [] },
    { barcode: undefined, lines: [] },
  ])('tells of the codes $lines', async ({ barcode, lines }) => {
    const { element, after, rows, tool, events } = await start([sentBarcode('A', barcode)]);
    await after(() => rows()[0]!.click());
    expect(textsOf(element, 'dt')).toEqual(lines.map(({ label }) => label));
    expect(textsOf(element, 'dd')).toEqual(lines.map(({ value }) => value));
    expect(textsOf(element, 'app-barcode-data p')).toEqual([lines.length ? hint : 'Für diese Barcodes gibt es keine Informationen.']);
    // The tool is there only when the codes told nothing. The order matters: the submission is
    // made current before the refresh is asked for.
    tool('Erneut laden')?.click();
    expect(events).toEqual(lines.length ? [] : ['use', 'refresh']);
  });

  // The tools depend on state and place: a queued PDF has none, queued photos keep both, and the
  // browser offers no sharing. The name with "&" and "<i>" has to be readable unchanged although
  // it passes through mark-up.
  it.each([
    { receipt: sentPhotos('A', 2, 2), tools: ['Speichern', 'Teilen'], text: /^Seite 1Seite 2$/ },
    { receipt: sentPhotos('A', 2, 1), tools: ['Erneut laden'], text: /^Das Dokument wird in Kürze angezeigt\./ },
    { receipt: sentPdf('A', 'a&b_<i>.pdf', 1), tools: ['Speichern', 'Teilen'], text: /^a&b_<i>\.pdfSeite 1$/ },
    { receipt: sentPdf('A', 'A.pdf', 1, 1), tools: ['Erneut laden'], text: /^A\.pdfDie Vorschau wird in Kürze angezeigt\./ },
    { receipt: sentPdf('A', 'a&b_<i>.pdf', 1), isUnsentSubmission: true, tools: [], text: /^a&b_<i>\.pdf$/ },
    { receipt: sentPhotos('A', 1), isUnsentSubmission: true, tools: ['Speichern', 'Teilen'], text: /^Seite 1$/ },
    { receipt: sentPhotos('A', 1), place: 'browser' as const, tools: ['Speichern'], text: /^Seite 1$/ },
  ])('offers $tools below "$text"', async ({ receipt, isUnsentSubmission, place, tools, text }) => {
    // Most cases leave both values undefined: the input turns that into false, and the parameter
    // falls back to the phone.
    const { element, after, rows, toolNames } = await start([receipt], { isUnsentSubmission }, place);
    await after(() => rows()[0]!.click());
    expect(toolNames()).toEqual(tools);
    expect(textsOf(element, 'app-sent-receipt-content-component')).toEqual([expect.stringMatching(text)]);
  });

  it('saves and shares the document of its own submission', async () => {
    const { after, rows, tool, pdfs, trackAction, current } = await start([sentPhotos('A', 1), sentPhotos('B', 1)]);
    await after(() => rows()[1]!.click());
    const seen: unknown[] = [];
    // Reads the store at the moment of the call, which proves that submission and receipt were
    // made current before the handler was asked.
    pdfs.save.mockImplementation(async () => void seen.push(current()));
    pdfs.share.mockImplementation(async () => void seen.push(current()));
    // Both taps count, since the stubs show no overlay. Everything up to the handler call runs
    // synchronously, so nothing has to be awaited.
    tool('Speichern')!.click();
    tool('Teilen')!.click();
    expect(seen).toEqual(Array(2).fill(['S1', 'B']));
    const text = 'Dokumente vom 05.03.2024 10:15:30';
    expect(pdfs.share).toHaveBeenCalledExactlyOnceWith(text, text, expect.any(AbortSignal));
    expect(trackAction.mock.calls.flat()).toEqual(['SubmissionOverviewPage.Save', 'SubmissionOverviewPage.Share']);
  });

  it('opens a PDF that still waits in the send queue', async () => {
    const { store, element, after, rows, pdfs } = await start([sentPdf('A', 'A.pdf', 1)], { isUnsentSubmission: true });
    await after(() => rows()[0]!.click());
    const queued = pdfReceipt('A', 'A.pdf', 1);
    // The wanted receipt comes second, so taking the first one of the queue would fail.
    const submissions = [{ id: 'S1', unsentSubmission: { unsentReceipts: [pdfReceipt('B', 'B.pdf', 1), queued] } }];
    store.reset({ ...store.snapshot(), toBeSentSubmissions: { submissions } });
    element.querySelector<HTMLElement>('[aria-label="A.pdf ansehen"]')!.click();
    expect(pdfs.openUploadedPdf).toHaveBeenCalledExactlyOnceWith(queued.pdf);
  });

  describe('in the web mailbox', () => {
    // Kept to be put back by hand, because restoreAllMocks() does not know of a plain assignment.
    const { createObjectURL } = URL;
    const links: HTMLAnchorElement[] = [];
    beforeEach(() => {
      vi.useFakeTimers();
      links.length = 0;
      URL.createObjectURL = () => 'blob:pdf';
      // Records the link instead of following it. It has to be a function with its own "this",
      // which is the clicked link.
      vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
        links.push(this);
      });
    });
    afterEach(() => {
      vi.useRealTimers();
      vi.restoreAllMocks();
      URL.createObjectURL = createObjectURL;
    });

    async function startSaving() {
      const photos = sentPhotos('R1', 1);
      const receipt = { ...photos, pages: photos.pages!.map(page => ({ ...page, documentImageFileUri: '' })) };
      const started = await start([receipt], {}, 'browser');
      const { after, rows, tool, insurer, element, fixture } = started;
      // Answers are looked up when answerAll() runs, so a test can still replace this one after
      // the tap.
      insurer.answers['S1/receipts/R1/pages'] = [PNG];
      // The element plays the Ionic page, on which a later test fires ionViewWillLeave.
      element.classList.add('ion-page');
      await after(() => rows()[0]!.click());
      // The first tap brings up the overlay, so begin() turns the second one away.
      const save = () => {
        tool('Speichern')!.click();
        tool('Speichern')!.click(); // an impatient second tap
      };
      save();
      return { ...started, save, fixture, isCovered: () => TestBed.inject(LoadingService).isShown() };
    }

    it('has the browser save the PDF, each time with a new link', async () => {
      const { insurer, save, element, isCovered } = await startSaving();
      expect(isCovered()).toBe(true);
      // One request for two taps.
      expect(await insurer.answerAll()).toEqual(['S1/receipts/R1/pages']);
      // The PDF is made asynchronously; waitFor also moves the fake timers on while it polls.
      await vi.waitFor(() => expect(links).toHaveLength(1));
      expect([links[0]!.download, links[0]!.href]).toEqual([`Dokumente_${SENT_AT}.pdf`, 'blob:pdf']);
      expect(isCovered()).toBe(false);
      save();
      await insurer.answerAll();
      await vi.waitFor(() => expect(links).toHaveLength(2));
      // The second link has replaced the first, so links do not pile up in the page.
      expect(Array.from(element.querySelectorAll('#hiddenDownloadLinkDiv a'))).toEqual([links[1]]);
    });

    it('tells when the PDF cannot be made', async () => {
      const { insurer, message, isCovered } = await startSaving();
      // No page image comes back, so creating the PDF fails. The user gets a message, no link is
      // clicked and the overlay goes.
      insurer.answers['S1/receipts/R1/pages'] = [];
      await insurer.answerAll();
      expect([message(), links, isCovered()]).toEqual(['Das PDF konnte nicht erstellt werden', [], false]);
    });

    it('saves it once for somebody who has tried again when it did not come', async () => {
      // One entry for each PDF that was begun, so the test decides when each is finished.
      const finish: ((pdf: string) => void)[] = [];
      const create = () => new Promise<string>(resolve => finish.push(resolve));
      vi.spyOn(ReceiptPdfHandlerService.prototype, 'createPfdFromCurrentSubmission').mockImplementation(create);
      vi.spyOn(DocumentsHandlerService.prototype, 'getDocumentAsBlobFromSubmission').mockImplementation(async pdf => `blob:${pdf}`);
      const { save, isCovered } = await startSaving();
      // After two minutes the step has given up and its overlay is gone, which lets the next tap
      // through.
      await vi.advanceTimersByTimeAsync(120_000);
      expect(isCovered()).toBe(false);
      save();
      // Both PDFs arrive, the abandoned one as "0" and the new one as "1". Only "blob:1" may be
      // saved.
      finish.forEach((resolve, index) => resolve(`${index}`));
      await vi.advanceTimersByTimeAsync(1000);
      expect(links.map(({ href }) => href)).toEqual(['blob:1']);
    });

    it.each(['signed out', 'left the page', 'left it for good'])('saves nothing for somebody who has %s meanwhile', async what => {
      let finish: (pdf: string) => void = () => {};
      vi.spyOn(ReceiptPdfHandlerService.prototype, 'createPfdFromCurrentSubmission').mockReturnValue(
        new Promise(resolve => (finish = resolve)),
      );
      vi.spyOn(DocumentsHandlerService.prototype, 'getDocumentAsBlobFromSubmission').mockResolvedValue('blob:pdf');
      const { store, element, fixture, message, isCovered } = await startSaving();
      const leave: Record<string, () => unknown> = {
        'signed out': () => store.dispatch(new UserLoggedOut()),
        'left the page': () => element.dispatchEvent(new CustomEvent('ionViewWillLeave')),
        'left it for good': () => fixture.destroy(),
      };
      leave[what]!();
      // The PDF is finished only after the user has gone. It must neither be saved nor cause a
      // message, and no overlay may remain.
      finish('');
      await vi.advanceTimersByTimeAsync(1000);
      expect([links, message(), isCovered()]).toEqual([[], undefined, false]);
    });
  });
});
