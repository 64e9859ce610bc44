/*
 * Opens the warning page as a modal with stubbed content and documents, and checks its answers,
 * the opening of the tariff document and the link to the article. The article is stubbed at the
 * CMS adapter, so the reading and error handling above it really run. Dismissals and tracked
 * actions are collected by the modal helper.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable, of, throwError } from 'rxjs';
import { openModalPage } from '../../../testing/modal-page';
import { settle } from '../../../testing/test-app';
import { CmsReaderAdapterService } from '../../backend/content/cms-reader-adapter.service';
import { CmsReaderService } from '../../backend/content/cms-reader.service';
import { CmsArticleResponse } from '../../backend/content/content.model';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { SetIsBrowser } from '../../core/session-state/session.actions';
import { DocumentsHandlerService } from '../../postbox/documents/documents-handler.service';
import { TAB_PAGES } from '../../shell/tabs/tab-pages';
import { SelectFlatrateBenefitOrNotModalPage } from './select-flatrate-benefit-or-not-modal.page';

/**
 * Takes the place of the article's detail page, so that the overlay has something to load under
 * its path.
 */
@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class KnowledgePage {}

const ARTICLE: CmsArticleResponse = {
  data: { content: { inetArticleByPath: { id: 7, type: 'CMArticle', title: 'Pauschalleistung', detailText: '<p>Text</p>' } } },
};

describe('SelectFlatrateBenefitOrNotModalPage', () => {
  // Without arguments the article can be read and the app does not run in a browser; each test
  // replaces just what it is about.
  async function open({ getContent = (): Observable<CmsArticleResponse> => of(ARTICLE), isBrowser = false } = {}) {
    const openExternalDocument = vi.fn();
    const modal = await openModalPage(SelectFlatrateBenefitOrNotModalPage, {
      inputs: {
        tariff: {
          name: 'Best',
          tariffDocuments: [
            { type: 'L', filename: 'l.pdf' },
            { type: 'T', filename: 't.pdf' },
          ],
        },
      },
      providers: [
        { provide: TAB_PAGES, useValue: { 'contract/detail-1x1': async () => KnowledgePage } },
        { provide: CmsReaderAdapterService, useValue: { getContent } },
        { provide: CmsReaderService, useValue: { cmsHostName: '' } },
        {
          provide: DocumentsHandlerService,
          useValue: { openExternalDocument, getDocumentName: () => 'Ausführliche Tarif&shy;beschreibung' },
        },
      ],
      // Set before the page opens.
      before: store => store.dispatch(new SetIsBrowser(isBrowser)),
    });
    // The page reads the article asynchronously in ngOnInit, so the link can be judged only after
    // this has settled.
    await settle();
    await modal.fixture.whenStable();
    return { ...modal, openExternalDocument };
  }

  // Both ways of cancelling must give the same role and selection; going on differs in both.
  it.each([
    { way: 'Weiter', role: 'onStartProcessClicked', selection: true },
    { way: 'Abbrechen', role: 'closeProcess', selection: false },
    { way: 'schliessen', role: 'closeProcess', selection: false },
  ])('tells with "$way" whether it may come again this year', async ({ way, role, selection }) => {
    const { element, press, dismissals } = await open();
    const box = element.querySelector<HTMLInputElement>('input[type=checkbox]')!;
    await press(way);
    box.click();
    await press(way);
    // A click on the text of the label must switch the box as well, here from checked back to
    // unchecked.
    element.querySelector<HTMLElement>('label .text')!.click();
    await press(way);
    // One dismissal for each press: box untouched, checked, then unchecked again. The answer thus
    // has the box as it is at the press, not as it was at the start.
    expect(dismissals).toEqual([false, true, false].map(userSelectedHide => [{ selection, userSelectedHide }, role]));
  });

  it.each([true, false])('opens the description of the tariff, outside in a browser: %s', async isBrowser => {
    const { press, openExternalDocument, tracked } = await open({ isBrowser });
    // The document name holds the entity for a soft hyphen, which the page has to render as the
    // character U+00AD for this text to match.
    await press('Ausführliche Tarif\u00ADbeschreibung');
    // Of the two documents of the tariff, the one of type T is opened; the flag is passed on as it
    // is.
    expect(openExternalDocument.mock.calls).toEqual([[{ type: 'T', filename: 't.pdf' }, isBrowser]]);
    expect(tracked).toContain('SelectFlatrateBenefitOrNotModalPage.openDocument.T');
  });

  it('leads to the article in the knowledge base and stays open', async () => {
    const { element, press, store, dismissals, tracked } = await open();
    expect(element.querySelector<HTMLElement>('app-new-subtitle-link')!.style.visibility).toBe('');
    const present = vi.fn(async () => {});
    const create = vi.fn(async (_options: object) => ({ present, onDidDismiss: async () => ({}) }));
    // Replaces create on the injected instance after the page is open, so the calls recorded are
    // those of the article overlay.
    Object.assign(TestBed.inject(ModalController), { create });
    await press('hier');
    // The click handler does not wait for the overlay, so its appearance has to be awaited here.
    await vi.waitFor(() => expect(present).toHaveBeenCalledOnce());
    expect(create).toHaveBeenCalledWith(expect.objectContaining({ component: KnowledgePage }));
    expect(store.snapshot().session).toMatchObject({ selectedContentFor1x1: { title: 'Pauschalleistung' } });
    expect(tracked).toContain('RecordSubmission.SelectFlatrateBenefitOrNotModalPage.1x1');
    // No dismissal means that the warning still lies below the article.
    expect(dismissals).toEqual([]);
  });

  // An empty answer and a failing request must look the same to the user.
  it.each([
    { why: 'the article is missing', circumstances: { getContent: () => of({ data: { content: { inetArticleByPath: null } } }) } },
    { why: 'the article cannot be read', circumstances: { getContent: () => throwError(() => new Error('offline')) } },
  ])('offers no article when $why', async ({ circumstances }) => {
    const { element } = await open(circumstances);
    // The link is hidden by its visibility and remains in the DOM, which is why the element can be
    // queried here.
    expect(element.querySelector<HTMLElement>('app-new-subtitle-link')!.style.visibility).toBe('hidden');
  });
});
