/*
 * Runs the slider together with the real viewer and its modal, and replaces only file access,
 * tracking and the deletion itself. Each test builds its app through start(), taps cards by their
 * labels and looks at the topmost modal. The question before a deletion is answered through the
 * event emitter, as no toast is pressed here.
 */
import { TestBed } from '@angular/core/testing';
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { FileSystem } from '../../device/files/file-system';
import { ScannerPage } from '../../device/scanner/scanner-kit';
import { SubmissionHandlerService } from '../../submission/request/submission-handler.service';
import { UnsentReceipt } from '../../submission/unsent/unsent-submission.model';
import { PagePreviewSliderComponent } from './page-preview-slider.component';

/**
 * Page ids and file names follow from the index: the third page has the id "2", the picture
 * "2.png" and the preview "2-small.png". Two receipts of different length therefore share the ids
 * of their first pages.
 */
const receiptWithPages = (count: number): UnsentReceipt => {
  const pages = Array.from({ length: count }, (_, index) => ({
    pageId: `${index}`,
    documentImageFileUri: `${index}.png`,
    documentPreviewImageFileUri: `${index}-small.png`,
  }));
  return { id: 'R:1', type: 'IMAGE', pages: pages as ScannerPage[], additionalPageInfo: [], size: 0 };
};

describe('previews of photographed pages', () => {
  async function start(pageCount: number) {
    const deletePageFromReceipt = vi.fn().mockResolvedValue(undefined);
    // The prefix "blob:" shows in the expectations that an address went through toLoadableUrl.
    startTestApp([
      provideIonic({ animated: false, useSetInputAPI: true }),
      { provide: FileSystem, useValue: { toLoadableUrl: (uri: string) => `blob:${uri}` } },
      { provide: SubmissionHandlerService, useValue: { deletePageFromReceipt } },
      { provide: WebtrekkService, useValue: { trackAction: () => {}, trackPage: () => {} } },
    ]);
    const receipt = receiptWithPages(pageCount);
    const fixture = createComponent(PagePreviewSliderComponent, { selectedReceipt: receipt });
    await fixture.whenStable();
    const deleted = vi.fn();
    fixture.componentInstance.deletePageEvent.subscribe(deleted);

    // Takes the root as a parameter because the cards lie in the fixture, but the viewer's buttons
    // in the modal.
    const button = (root: ParentNode, name: string) => root.querySelector<HTMLElement>(`[aria-label="${name}"]`);
    const tapCard = (pageNumber: number) => button(fixture.nativeElement, `Seite ${pageNumber} ansehen`)!.click();
    const top = () => TestBed.inject(ModalController).getTop();
    const open = async (pageNumber: number) => {
      tapCard(pageNumber);
      // The modal opens asynchronously and may exist before its content, so the wait is for a
      // picture in it.
      await vi.waitFor(async () => expect((await top())?.querySelector('img')).toBeTruthy());
      return (await top())!;
    };
    return { fixture, receipt, deletePageFromReceipt, deleted, button, tapCard, top, open };
  }

  // A viewer that a test leaves open lies outside the fixture and would otherwise meet the next
  // test.
  afterEach(() => {
    document.body.innerHTML = '';
  });

  it.each([
    { pages: 1, opened: 1, arrows: [] },
    { pages: 4, opened: 1, arrows: ['Nächste Seite'] },
    { pages: 4, opened: 3, arrows: ['Vorherige Seite', 'Nächste Seite'] },
    { pages: 4, opened: 4, arrows: ['Vorherige Seite'] },
  ])('offer $arrows on page $opened of $pages', async ({ pages, opened, arrows }) => {
    const { open, button } = await start(pages);
    const modal = await open(opened);
    expect(['Vorherige Seite', 'Nächste Seite'].filter(name => button(modal, name))).toEqual(arrows);
    // The viewer gets all pages in their order, whichever was tapped, and the full pictures
    // instead of the small ones.
    expect(Array.from(modal.querySelectorAll('img'), ({ src }) => src)).toEqual(Array.from({ length: pages }, (_, i) => `blob:${i}.png`));
  });

  it('open once, whatever else is tapped meanwhile, and again after they were closed', async () => {
    const { open, tapCard, button, top, deletePageFromReceipt } = await start(2);
    const pushed = vi.spyOn(TestBed.inject(ModalHandlerService), 'pushModal');
    // Not awaited, so that the tap on the second card comes while the first is still being
    // handled.
    tapCard(1);
    const modal = await open(2);
    expect(pushed).toHaveBeenCalledOnce();
    button(modal, 'Fertig')!.click();
    await vi.waitFor(async () => expect(await top()).toBeUndefined());
    // False means that no modal is registered any more. A leftover entry would catch a later
    // request to close.
    expect(TestBed.inject(ModalHandlerService).closeTopmostModal()).toBe(false);
    await open(2);
    expect(pushed).toHaveBeenCalledTimes(2);
    expect(deletePageFromReceipt).not.toHaveBeenCalled();
  });

  it('delete the page that is in sight, once the user has confirmed it', async () => {
    const { open, button, receipt, deletePageFromReceipt, deleted } = await start(4);
    const answers = TestBed.inject(EventEmitterService);
    const modal = await open(2);
    // The first question is refused, and the viewer stays open at page 2. After one step forward
    // the second question concerns page 3, hence pages[2] below.
    button(modal, 'Seite löschen')!.click();
    answers.emitYesNoToastCancel();
    button(modal, 'Nächste Seite')!.click();
    button(modal, 'Seite löschen')!.click();
    // Checked between press and answer: the press alone must not delete.
    expect(deletePageFromReceipt).not.toHaveBeenCalled();
    answers.emitYesNoToastOk();
    await vi.waitFor(() => expect(deletePageFromReceipt).toHaveBeenCalledExactlyOnceWith(receipt.pages[2], receipt, true));
    expect(deleted).toHaveBeenCalledOnce();
  });

  it('stand still as soon as all have room', async () => {
    const { fixture } = await start(12);
    const isSwiping = () => fixture.nativeElement.querySelector('.swiping') !== null;
    expect(isSwiping()).toBe(true);
    // The width stays the same and only the number of pages falls. In a window of 1024 px, for
    // instance, 4.3 cards fit: too few for 12 pages, enough for 4.
    fixture.componentRef.setInput('selectedReceipt', receiptWithPages(4));
    await fixture.whenStable();
    expect(isSwiping()).toBe(false);
  });
});
