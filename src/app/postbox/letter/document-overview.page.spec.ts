/*
 * Drives the page for one letter with stubbed services and checks marking as read, the choice of
 * view, opening and saving. The helper start puts the letter into the store, renders the page and
 * returns what a test needs to click and look. Ionic's view hooks do not run, as the page stands
 * outside a router outlet, so an empty stub is enough for navigation and no page view is tracked.
 */
import { TestBed } from '@angular/core/testing';
import { letter } from '../../../testing/papers';
import { startTestApp } from '../../../testing/test-app';
import { DocumentMetaData, SettlementInvoice } from '../../backend/documents/document.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { AppStoreHandlerService } from '../../core/platform/app-store-handler.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SetIsBrowser } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { DocumentsHandlerService } from '../documents/documents-handler.service';
import { SetCurrentMetadata } from '../views/document-view-bean.actions';
import { DocumentOverviewPage } from './document-overview.page';

describe('DocumentOverviewPage', () => {
  async function start(metaData: DocumentMetaData = letter(), isBrowser = true) {
    // Stands in for the backend: marking succeeds just for a letter that was unread, and the
    // blob's type admits undefined so that a test can let the download fail.
    const documentsHandler = {
      markDocumentAsReceived: vi.fn(async (read: DocumentMetaData) => !read.gelesen),
      openDocument: vi.fn(async () => {}),
      getDocumentAsBlob: vi.fn<() => Promise<string | undefined>>(async () => 'blob:1'),
      createAnchorAndClick: vi.fn(() => document.createElement('a')),
    };
    const trackAction = vi.fn();
    const { store } = startTestApp([
      { provide: AppStoreHandlerService, useValue: {} },
      { provide: UrlOpenerService, useValue: {} },
      { provide: DocumentsHandlerService, useValue: documentsHandler },
      { provide: RoutingHandlerService, useValue: {} },
      { provide: WebtrekkService, useValue: { trackAction } },
    ]);
    // Has to come before the page is created: the constructor of LetterPage reads the letter once
    // to mark it as received, and one set later would be left out.
    store.dispatch([new SetIsBrowser(isBrowser), new SetCurrentMetadata(metaData, 'Brief_1.pdf')]);
    const fixture = TestBed.createComponent(DocumentOverviewPage);
    await fixture.whenStable();
    const page: HTMLElement = fixture.nativeElement;
    // The label may sit on the button itself or on something inside it, such as an icon.
    const button = (name: string) => page.querySelector<HTMLElement>(`button[aria-label="${name}"], button:has([aria-label="${name}"])`);
    const press = async (name: string) => {
      button(name)!.click();
      await fixture.whenStable();
      // Taking the calls out of the mock leaves each press with its own, so earlier clicks do not
      // turn up again.
      return trackAction.mock.calls.splice(0).flat();
    };
    return { documentsHandler, store, fixture, page, button, press };
  }

  afterEach(() => vi.useRealTimers());

  it.each([{ gelesen: false }, { gelesen: true }])(
    'has the list read again when it has marked the letter as read: $gelesen',
    async more => {
      const { documentsHandler, store } = await start(letter(more));
      // A letter that has been read does not even reach the handler, and the list is then not
      // flagged for loading.
      expect(documentsHandler.markDocumentAsReceived.mock.calls).toEqual(more.gelesen ? [] : [[letter(more)]]);
      expect(store.selectSnapshot(SessionState.loadDocuments)).toBe(!more.gelesen);
    },
  );

  it('shows a settlement as such, and half a second later offers help', async () => {
    // Must be faked before start, as the wait begins when the page is created. Only setInterval is
    // replaced, so what Angular schedules by setTimeout goes on in real time.
    vi.useFakeTimers({ toFake: ['setInterval'] });
    // Even without a single invoice the settlement view is chosen, since the template asks only
    // whether abrechnungsdaten is there.
    const rechnungen: SettlementInvoice[] = [];
    const { page, fixture } = await start(letter({ abrechnungsdaten: { summeAbrechnung: 1, summeErstattungsbetraege: 1, rechnungen } }));
    const shown = () => ['app-documents', 'app-document-overview-entry', 'app-app-starter-card'].filter(name => page.querySelector(name));
    // Help is due at 500 ms: at 499 it must still be absent, and one more brings it.
    vi.advanceTimersByTime(499);
    await fixture.whenStable();
    expect(shown()).toEqual(['app-documents']);
    vi.advanceTimersByTime(1);
    await fixture.whenStable();
    expect(shown()).toEqual(['app-documents', 'app-app-starter-card']);
  });

  // A date that can be read loses its time, while text that is no date is shown as it stands.
  it.each([
    { versanddatum: '11.03.2026-10:15', shown: '11.03.2026' },
    { versanddatum: 'im März 2026', shown: 'im März 2026' },
  ])('shows of the date $versanddatum only what matters', async ({ versanddatum, shown }) => {
    const { page } = await start(letter({ versanddatum }));
    expect(page.querySelector('.date')?.textContent).toBe(shown);
  });

  it('opens and saves the letter', async () => {
    const { documentsHandler, press } = await start();
    expect(await press('Brief_1.pdf ansehen')).toEqual(['SubmissionOverview.DocumentOverviewPage.openDocument']);
    expect(documentsHandler.openDocument).toHaveBeenCalledWith('D1', 'Brief_1.pdf', expect.any(AbortSignal));
    expect(await press('save')).toEqual(['SubmissionOverview.DocumentOverviewPage.saveDocument']);
    await press('save');
    // The first save has no link to pass and sends undefined; the second passes the anchor that
    // the first got back, so it is used again.
    const link = documentsHandler.createAnchorAndClick.mock.results[0]!.value;
    const holder = expect.objectContaining({ id: 'hiddenDownloadLinkDiv' });
    expect(documentsHandler.createAnchorAndClick.mock.calls).toEqual([
      [undefined, 'Brief_1.pdf', 'blob:1', holder],
      [link, 'Brief_1.pdf', 'blob:1', holder],
    ]);
  });

  it('makes no link for a letter that did not come', async () => {
    const { documentsHandler, press } = await start();
    documentsHandler.getDocumentAsBlob.mockResolvedValue(undefined);
    // Nothing is tracked either: a save counts only once the blob has come.
    expect(await press('save')).toEqual([]);
    expect(documentsHandler.createAnchorAndClick).not.toHaveBeenCalled();
  });

  it('shows a letter of which hardly anything is known, on a phone without a button to save it', async () => {
    const { page, button } = await start({ documentid: 'D1', gelesen: true } as DocumentMetaData, false);
    // Without a subject or a date the file name is all that is left to show.
    expect(page.querySelector('app-document-overview-entry')?.textContent.trim()).toBe('Brief_1.pdf');
    expect([button('Brief_1.pdf ansehen'), button('save')]).toEqual([expect.anything(), null]);
  });
});
