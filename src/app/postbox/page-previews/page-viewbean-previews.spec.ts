/*
 * Tests the slider of sent pages from the tap to the opening of the modal, and the modal for
 * base64 pictures by itself. `start()` builds a submission with its thumbnails through the real
 * view services against a simulated insurer, then renders the slider for its receipt or its
 * question. The modal handler is replaced by a mock, so the tests look at what it is called with.
 * As calls are answered only in `answerAll()`, a test can do something between a tap and its
 * answer.
 */
import { TestBed } from '@angular/core/testing';
import { createComponent } from '../../../testing/create-component';
import { submission } from '../../../testing/papers';
import { startWithSentPapers } from '../../../testing/sent-papers';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { MessageState } from '../../core/messages/message.state';
import { LoadingService } from '../../core/overlay/loading.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { SetIsBrowser, UserLoggedOut } from '../../core/session-state/session.actions';
import { BytearrayImageModalPage } from '../../ui/page-previews/image-modal/bytearray-image-modal.page';
import { FilesystemImageModalPage } from '../../ui/page-previews/image-modal/filesystem-image-modal.page';
import { ImageModalHandlerService } from '../../ui/page-previews/image-modal/image-modal-handler.service';
import { PaperViewsService } from '../views/paper-views.service';
import { AddViewBean, SetCurrentSubmissionViewBean, SetErrorsOfCurrentSubmissionViewBean } from '../views/submission-view-beans.actions';
import { SubmissionViewBeanState } from '../views/submission-view-beans.state';
import { PageViewbeanPreviewSliderComponent } from './page-viewbean-preview-slider.component';

/**
 * The name under which the simulated insurer knows this call, used both to set its answer and to
 * check that it was made.
 */
const PAGES_OF_RECEIPT = 'S1/receipts/R1/pages';

describe('previews of sent pages', () => {
  /** A submission is open; `shown` is its photographed receipt or the question about one of its pages. */
  async function start(shown: 'receipt' | 'question', place: 'phone' | 'browser' = 'phone') {
    vi.useFakeTimers();
    // Resolves at once, as if the user had closed the modal straight away, so that a later tap in
    // the same test is not held back.
    const open = vi.fn<ImageModalHandlerService['open']>().mockResolvedValue({ role: 'close' });
    const { store, insurer } = startWithSentPapers(place, [
      { provide: ImageModalHandlerService, useValue: { open } },
      { provide: WebtrekkService, useValue: { trackAction: () => {} } },
    ]);
    // Has to be set before the component is created, which reads the platform only once.
    store.dispatch(new SetIsBrowser(place === 'browser'));
    // Not awaited, because the thumbnails arrive only when `answerAll()` below has the calls
    // answered; waiting here would never end.
    void TestBed.inject(PaperViewsService).getSubmissionViewbeanWithThumbnails(submission({ status: 'IM_FAILED' }));
    await insurer.answerAll();
    // Comes after the answers and before the snapshot, as the questions have to be part of the
    // view bean that is read next.
    store.dispatch(new SetErrorsOfCurrentSubmissionViewBean());
    const viewBean = store.selectSnapshot(SubmissionViewBeanState.currentSubmissionViewBean)!;
    const fixture = createComponent(
      PageViewbeanPreviewSliderComponent,
      shown === 'receipt' ? { selectedReceipt: viewBean.receipts[0] } : { submissionErrorViewBean: viewBean.submissionErrors![0] },
    );
    fixture.detectChanges();
    const host: HTMLElement = fixture.nativeElement;
    return {
      store,
      insurer,
      open,
      fixture,
      host,
      // Queried anew at each call, so that cards rendered after a change of the inputs are found
      // too.
      cards: () => Array.from(host.querySelectorAll('button')),
      pictures: () => Array.from(host.querySelectorAll('img'), ({ src }) => src),
      message: () => store.selectSnapshot(MessageState.messageData)?.messageText,
    };
  }

  afterEach(() => vi.useRealTimers());

  // The receipt has two pages, the question concerns one of them, hence two images or one.
  it.each([
    { shown: 'receipt', place: 'phone', calls: [PAGES_OF_RECEIPT], page: FilesystemImageModalPage, images: 2 },
    { shown: 'question', place: 'phone', calls: ['S1/errors/E1/pages'], page: FilesystemImageModalPage, images: 1 },
    { shown: 'receipt', place: 'browser', calls: [PAGES_OF_RECEIPT], page: BytearrayImageModalPage, images: 2 },
    { shown: 'question', place: 'browser', calls: ['S1/errors/E1/pages'], page: BytearrayImageModalPage, images: 1 },
  ] as const)('show the pages of a $shown in a $place', async ({ shown, place, calls, page, images }) => {
    const { insurer, open, cards, pictures } = await start(shown, place);
    const isBase64 = place === 'browser';
    expect(pictures()).toEqual(Array(images).fill(expect.stringMatching(isBase64 ? /^data:image\/gif;base64,/ : /^blob:/)));
    // The second tap comes while the first is still loading and is ignored: one call is made, and
    // the modal starts at the last page. With a single page both taps hit the same card.
    cards().at(-1)!.click();
    cards()[0]!.click();
    expect(await insurer.answerAll()).toEqual(calls);
    // In a browser the modal gets bare base64 text, without the "data:" prefix that the thumbnails
    // have; it adds that itself.
    const params = { images: Array(images).fill(expect.stringMatching(isBase64 ? /^\w+=*$/ : /^blob:/)), numberOfSlides: images };
    expect(open).toHaveBeenCalledExactlyOnceWith(page, { ...params, startIndex: images - 1 });
  });

  it('say why there is nothing yet, and show a page without a picture as such', async () => {
    const { fixture, host, cards, pictures } = await start('receipt');
    const page = (id: string, thumbnailImageFileUri: string) => ({ id, thumbnailImageFileUri, documentImageFileUri: '' });
    const showPages = (...pages: object[]) => {
      fixture.componentRef.setInput('selectedReceipt', { id: 'R1', pages });
      fixture.detectChanges();
    };
    showPages();
    expect(host.textContent).toContain('Das Dokument wird in Kürze angezeigt.');
    // The second page has a picture, but the first has none, and that one decides: no cards at
    // all.
    showPages(page('1', ''), page('2', 'file:///2.png'));
    expect(cards()).toEqual([]);
    // The other way round both cards appear, the second without an `img`.
    showPages(page('1', 'file:///1.png'), page('2', ''));
    expect([cards().length, pictures().length]).toEqual([2, 1]);
  });

  it('have their submission made the current one before anything is loaded', async () => {
    const { store, insurer, open, cards, fixture } = await start('receipt');
    const shown = store.selectSnapshot(SubmissionViewBeanState.currentSubmissionViewBean)!;
    // Another submission without receipts comes into the store. The subscriber below makes the
    // shown one current again during the tap, in time for the pages of R1 to be requested.
    store.dispatch(new AddViewBean({ ...shown, id: 'another', receipts: [] }));
    fixture.componentInstance.useReceiptEvent.subscribe(() => store.dispatch(new SetCurrentSubmissionViewBean(shown)));
    cards()[0]!.click();
    expect(await insurer.answerAll()).toEqual([PAGES_OF_RECEIPT]);
    expect(open).toHaveBeenCalledOnce();
  });

  it('of which the tapped one has not come yet say so, the others open', async () => {
    const { insurer, open, cards, message } = await start('receipt');
    // One large picture for two pages: index 1 has none, index 0 has.
    insurer.answers[PAGES_OF_RECEIPT] = [btoa('large 1')];
    cards()[1]!.click();
    await insurer.answerAll();
    expect([open.mock.calls, message()]).toEqual([[], 'Das Dokument wird in Kürze angezeigt. Bitte haben Sie noch etwas Geduld.']);
    cards()[0]!.click();
    await insurer.answerAll();
    expect(open).toHaveBeenCalledOnce();
  });

  it('tell when the pages cannot be loaded, and try again at the next tap', async () => {
    const { insurer, open, cards, message } = await start('receipt');
    // The answer is kept so that it can be put back for the second tap; without one the call
    // fails.
    const pages = insurer.answers[PAGES_OF_RECEIPT];
    delete insurer.answers[PAGES_OF_RECEIPT];
    cards()[0]!.click();
    await insurer.answerAll();
    expect(message()).toBeTruthy();
    // The overlay must be gone after the failure, or it would swallow the next tap.
    expect([open.mock.calls.length, TestBed.inject(LoadingService).isShown()]).toEqual([0, false]);
    insurer.answers[PAGES_OF_RECEIPT] = pages;
    cards()[0]!.click();
    await insurer.answerAll();
    expect(open).toHaveBeenCalledOnce();
  });

  it('are given up after two minutes, as long as the overlay stays', async () => {
    const { insurer, open, cards, message } = await start('receipt');
    const isCovered = () => TestBed.inject(LoadingService).isShown();
    // Leaves this call open while `answerAll()` settles the rest, so that only the time limit can
    // end it.
    insurer.unanswered.add(PAGES_OF_RECEIPT);
    cards()[0]!.click();
    await insurer.answerAll();
    // Counted from the return of `answerAll()`, the overlay still stands after 118 seconds without
    // a message, and is gone one second later.
    await vi.advanceTimersByTimeAsync(118_000);
    expect([isCovered(), message()]).toEqual([true, '']);
    await vi.advanceTimersByTimeAsync(1000);
    expect([isCovered(), open.mock.calls]).toEqual([false, []]);
    expect(message()).toBeTruthy();
  });

  it.each(['signed out', 'left the page'])('open for nobody who has %s meanwhile', async what => {
    const { store, insurer, open, cards, fixture, message } = await start('receipt');
    // The tap comes first and the user leaves before the answer, so the pages arrive when nobody
    // waits for them any more.
    cards()[0]!.click();
    if (what === 'signed out') {
      store.dispatch(new UserLoggedOut());
    } else {
      fixture.destroy();
    }
    await insurer.answerAll();
    // An empty message shows that leaving is not reported as a failure either.
    expect([open.mock.calls, message()]).toEqual([[], '']);
    expect(TestBed.inject(LoadingService).isShown()).toBe(false);
  });
});

describe('BytearrayImageModalPage', () => {
  it('shows pictures that are no files, and says which are still to come', () => {
    // Comes first, as TestBed takes no further providers once something has been injected.
    TestBed.configureTestingModule({ providers: [provideIonic()] });
    startWithSentPapers('browser');
    // The gap is in the middle: the second of three slides has no picture but the waiting text,
    // and the third keeps its place.
    const fixture = createComponent(BytearrayImageModalPage, { images: ['QQ==', '', 'Qg=='], numberOfSlides: 3 });
    fixture.detectChanges();
    const page: HTMLElement = fixture.nativeElement;
    const pictures = Array.from(page.querySelectorAll('img'), ({ src }) => src);
    expect(pictures).toEqual(['data:image/gif;base64,QQ==', 'data:image/gif;base64,Qg==']);
    expect(page.querySelectorAll('.swiper-slide')[1]?.textContent).toContain('Das Dokument wird in Kürze angezeigt.');
  });
});
