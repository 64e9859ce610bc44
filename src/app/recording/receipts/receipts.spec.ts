/*
 * Checks the list of unsent documents, its rows and their content, the size texts, the large
 * button and the head of a submission. Most cases write a submission into the real store or hand
 * receipts in as inputs, wait until the fixture is stable and then read the rendered text. Device
 * services are replaced by stubs. The expected texts are German, as the user sees them.
 */
import { TestBed } from '@angular/core/testing';
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { barcodeReceipt, pdfReceipt, photoReceipt } from '../../../testing/unsent-receipts';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { FileSystem } from '../../device/files/file-system';
import { ScannerKit } from '../../device/scanner/scanner-kit';
import { ReceiptPdfHandlerService } from '../../postbox/pdf/receipt-pdf-handler.service';
import { UnsentReceipt } from '../../submission/unsent/unsent-submission.model';
import {
  AddPageToReceipt,
  DeleteReceiptFromSubmission,
  SetSizeOfCurrentSubmission,
} from '../../submission/unsent/unsent-submissions.actions';
import { LargeTertiaryButtonComponent } from './large-tertiary-button.component';
import { sizeText } from './size-text';
import { SubmissionInfoComponent } from './submission-info.component';
import { UnsentReceiptContentComponent } from './unsent-receipt-content.component';
import { UnsentReceiptHeaderComponent } from './unsent-receipt-header.component';
import { UnsentSubmissionComponent } from './unsent-submission.component';

/**
 * The empty stubs only satisfy injection; a case that really called one of their methods would
 * fail. FileSystem hands the uri back unchanged, so pictures need no device.
 */
const startApp = () =>
  startTestApp([
    { provide: FileSystem, useValue: { toLoadableUrl: (uri: string) => uri } },
    { provide: ScannerKit, useValue: {} },
    { provide: DeviceInfoWrapperService, useValue: {} },
    { provide: ReceiptPdfHandlerService, useValue: {} },
    provideIonic(),
  ]);

/**
 * In document order. The trim takes white space off the ends only, so a no-break space inside a
 * text has to be expected literally.
 */
const textsOf = (element: HTMLElement, selector: string) =>
  Array.from(element.querySelectorAll(selector), ({ textContent }) => textContent.trim());

describe('UnsentSubmissionComponent', () => {
  // Starts the list with the given documents, the last one being the current one, and returns what
  // the cases need to act on it.
  async function start(...receipts: UnsentReceipt[]) {
    const { store } = startApp();
    const unsentSubmission = {
      id: 'S:1',
      unsentReceipts: receipts,
      currentReceiptId: receipts.at(-1)?.id,
      picturesCount: 0,
      size: 0,
      tags: [],
    };
    // A reset replaces the whole state, so the other slices are copied from the snapshot. It comes
    // before the component is created, which makes this submission the first one the component
    // sees, and that one opens nothing.
    store.reset({ ...store.snapshot(), unsentSubmissions: { unsentSubmission } });
    const fixture = createComponent(UnsentSubmissionComponent, { addPagePossible: true });
    const element: HTMLElement = fixture.nativeElement;
    await fixture.whenStable();
    // Makes a change, lets the view settle and returns the titles of the rows that are open now.
    // An empty list means that all are closed.
    const after = async (change: () => unknown) => {
      change();
      await fixture.whenStable();
      return textsOf(element, '[aria-expanded=true]');
    };
    // Taken once and not live. The indexes stay those of the first rendering, even after a
    // document has been deleted.
    const headers = element.querySelectorAll<HTMLElement>('[aria-expanded]');
    const addPageButtons = element.querySelectorAll<HTMLElement>('app-tertiary-button button');
    // Copies the page, so that the store does not get the object of the fixture. This goes
    // straight to the store and does not set the component's keep-open flag; only a click on the
    // button does.
    const addPage = (receipt: UnsentReceipt) => store.dispatch(new AddPageToReceipt({ ...photoReceipt('new', 1).pages[0]! }, '', receipt));
    return { store, fixture, after, headers, addPageButtons, addPage };
  }
  // The cast promises three elements, as map only yields an array of unknown length.
  const [one, two, three] = ['1', '2', '3'].map(id => photoReceipt(id, 1)) as [UnsentReceipt, UnsentReceipt, UnsentReceipt];

  it('opens what the user taps, one document at a time', async () => {
    const { after, headers, fixture } = await start(one, two, three);
    const toggled = vi.fn();
    fixture.componentInstance.toggleReceiptCallbackEvent.subscribe(toggled);
    // Changes nothing, and so shows the state at the start.
    expect(await after(() => {})).toEqual([]);
    expect(await after(() => headers[0]!.click())).toEqual(['1. Dokument (1 Seite)']);
    expect(await after(() => headers[1]!.click())).toEqual(['2. Dokument (1 Seite)']);
    expect(await after(() => headers[1]!.click())).toEqual([]);
    // The second document is reported twice, as closing is reported like opening.
    expect(toggled.mock.calls).toEqual([['1'], ['2'], ['2']]);
  });

  it('opens the last document when one has come or gone, and the present one when it got a page', async () => {
    const { after, store, addPage, addPageButtons, fixture } = await start(one, two, three);
    const asked = vi.fn();
    fixture.componentInstance.addPageEvent.subscribe(asked);
    // Documents 1 and 2 are left and no page was touched, so the last one opens.
    expect(await after(() => store.dispatch(new DeleteReceiptFromSubmission('3')))).toEqual(['2. Dokument (1 Seite)']);
    // This click sets the keep-open flag. Without it the page added below would open document 2,
    // the last one, instead of document 1.
    addPageButtons[0]!.click();
    expect(asked).toHaveBeenCalledExactlyOnceWith({ receiptId: '1' });
    // The current document is the first one since the third has gone.
    expect(await after(() => addPage(one))).toEqual(['1. Dokument (2 Seiten)']);
  });

  it('opens the only document with its next page, and leaves it as it is when only its size was measured', async () => {
    const { after, store, headers, addPage } = await start(one);
    expect(await after(() => {})).toEqual([]);
    // With a single document the flag does not matter: it opens although no button was clicked.
    expect(await after(() => addPage(one))).toEqual(['1. Dokument (2 Seiten)']);
    expect(await after(() => headers[0]!.click())).toEqual([]);
    // The user has just closed the document. If a measured size counted as new content, it would
    // spring open again.
    expect(await after(() => store.dispatch(new SetSizeOfCurrentSubmission(90_000)))).toEqual([]);
  });
});

describe('UnsentReceiptHeaderComponent', () => {
  // Used in two rows below: the same receipt is a travel supplement or a plain document, depending
  // on the feature toggle.
  const supplement = pdfReceipt('R:1', 'RKV-Beiblatt-Mara.pdf', 2, ['TravelSupplement']);

  it.each([
    { receipt: photoReceipt('R:1', 3), title: '2. Dokument (3 Seiten)', icon: 'camera' },
    { receipt: barcodeReceipt('R:1', '4711'), title: '2. Dokument (Barcode)', icon: 'barcode' },
    { receipt: pdfReceipt('R:1', 'Rechnung.pdf', 1), title: '2. Dokument (1 Seite)', icon: 'file-pdf' },
    { receipt: supplement, title: '2. Reise-Beiblatt (2 Seiten)', icon: 'airplane-tilt' },
    { receipt: supplement, title: '2. Dokument (2 Seiten)', icon: 'file-pdf', travelSubmission: false },
  ])('reads "$title" beside the icon "$icon"', async ({ receipt, title, icon, travelSubmission = true }) => {
    startApp();
    // Set before the component exists, so that its first rendering already follows the toggle.
    // Rows that say nothing about it run with the feature enabled.
    TestBed.inject(FeatureToggleService)[travelSubmission ? 'enableRuntimeFeature' : 'disableRuntimeFeature']('travelSubmission');
    const fixture = createComponent(UnsentReceiptHeaderComponent, { receipt, receiptIndex: 2 });
    await fixture.whenStable();
    const row: HTMLElement = fixture.nativeElement;
    expect(textsOf(row, 'h2')).toEqual([title]);
    // The symbol is named behind the hash of the reference, so the path before it does not matter.
    expect(row.querySelector('use')?.getAttribute('href')).toContain(`#${icon}`);
    const deleted = vi.fn();
    fixture.componentInstance.deleteReceiptEvent.subscribe(deleted);
    // Found by its full label, which proves as well that the bin names the document it deletes.
    row.querySelector<HTMLElement>(`[aria-label="${title} löschen"]`)!.click();
    expect(deleted).toHaveBeenCalledExactlyOnceWith({ receiptId: 'R:1' });
  });
});

describe('UnsentReceiptContentComponent', () => {
  const hint = 'Hinweis: Für Dokumente mit Barcode gibt es keine Vorschauansicht.';

  // An empty invoice number drops its line and leaves the hint. For the PDF, 10 * 1536 / 1024 is
  // 15, which gives 1.5, and a no-break space holds number and unit together.
  it.each([
    { receipt: barcodeReceipt('R:1', '4711'), lines: ['Rechnungsnummer: ***4711', hint] },
    { receipt: barcodeReceipt('R:1', ''), lines: [hint] },
    { receipt: { ...pdfReceipt('R:1', 'Rechnung.pdf', 1), size: 1_536 }, lines: ['Rechnung.pdf (1.5\u00a0KB)'] },
  ])('tells $lines', async ({ receipt, lines }) => {
    startApp();
    const fixture = createComponent(UnsentReceiptContentComponent, { receipt });
    await fixture.whenStable();
    expect(textsOf(fixture.nativeElement, 'p')).toEqual(lines);
  });

  // The limits count as reached at 30 pages or 5,000,000 bytes exactly; one page and one byte less
  // still offer the button. The last row is below both limits, but there the parent does not allow
  // it.
  it.each([
    { picturesCount: 29, size: 4_999_999, addPagePossible: true, isOffered: true },
    { picturesCount: 30, size: 0, addPagePossible: true, isOffered: false },
    { picturesCount: 1, size: 5_000_000, addPagePossible: true, isOffered: false },
    { picturesCount: 1, size: 0, addPagePossible: false, isOffered: false },
  ])(
    'offers a further page with $picturesCount pages of $size bytes: $isOffered',
    async ({ picturesCount, size, addPagePossible, isOffered }) => {
      const { store } = startApp();
      // The counts belong to the whole submission. The receipt shown has a single page in each
      // row, so only the store can hide the button.
      store.reset({ ...store.snapshot(), unsentSubmissions: { unsentSubmission: { unsentReceipts: [], picturesCount, size } } });
      const fixture = createComponent(UnsentReceiptContentComponent, { receipt: photoReceipt('R:1', 1), addPagePossible });
      await fixture.whenStable();
      expect(textsOf(fixture.nativeElement, 'app-tertiary-button')).toEqual(isOffered ? ['Weitere Seite hinzufügen?'] : []);
    },
  );
});

// 1,024 bytes already count as KB. 4,771,021 bytes lie just above 4.55 MB: ten times the size
// divided by 1,048,576 is slightly more than 45.5, rounds to 46 and reads 4.6.
it.each([
  [800, ' (800 Byte)'],
  [1_024, ' (1 KB)'],
  [1_536, ' (1.5 KB)'],
  [2_097_152, ' (2 MB)'],
  [4_771_021, ' (4.6 MB)'],
])('tells %d bytes as "%s"', (size, text) => {
  expect(sizeText(size)).toBe(text);
});

// The second click, after enabling, has to arrive. It shows that the first one was held back by
// the disabled state and not by a missing subscription.
it('a large button that is disabled reports nothing', async () => {
  const fixture = createComponent(LargeTertiaryButtonComponent, { label: 'Mehr', disabled: true });
  const clicked = vi.fn();
  fixture.componentInstance.onClickEvent.subscribe(clicked);
  await fixture.whenStable();
  const button: HTMLElement = fixture.nativeElement.querySelector('button');
  button.click();
  fixture.componentRef.setInput('disabled', false);
  // The new input has to reach the native button before it is clicked.
  await fixture.whenStable();
  button.click();
  expect(clicked).toHaveBeenCalledOnce();
});

// The angle brackets have to come back as text. Unescaped, they would be parsed as an element and
// the surname would be lost. Without an insurance there is no line break, and without both no
// paragraph.
it.each([
  { person: 'Mara <Albrecht>', insurance: 'Vollversicherung (4)', lines: ['Mara <Albrecht>', 'Vollversicherung (4)'] },
  { person: 'Mara Albrecht', insurance: '', lines: ['Mara Albrecht'] },
  { person: '', insurance: '', lines: [] },
])('the head of a submission names $lines', async ({ person, insurance, lines }) => {
  startApp();
  const fixture = createComponent(SubmissionInfoComponent, { title: 'Titel', person, insurance });
  await fixture.whenStable();
  const subtitle: HTMLElement | null = fixture.nativeElement.querySelector('p');
  // Reads the lines as the text nodes between the breaks; a missing paragraph yields an empty
  // list.
  expect(Array.from(subtitle?.childNodes ?? []).flatMap(({ nodeName, textContent }) => (nodeName === 'BR' ? [] : [textContent]))).toEqual(
    lines,
  );
});
