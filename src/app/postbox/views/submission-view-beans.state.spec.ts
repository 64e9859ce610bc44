/*
 * Checks the submission view bean state through a real store: actions are dispatched, then
 * selectors are read. Small fixtures provide one submission with two receipts and two questions,
 * and a helper fills the store and returns functions that read it anew at each call. The cases
 * cover which bean is current, replacing a bean, handing picture addresses to pages, filling the
 * pages of questions, and the outdated flag, which is compared with that of the service requests.
 */
import { letter } from '../../../testing/papers';
import { startTestApp } from '../../../testing/test-app';
import { AddDocuments } from '../lists/documents.actions';
import { AddSentServiceRequests } from '../lists/sent-service-requests.actions';
import { AddSentSubmissions } from '../lists/sent-submissions.actions';
import { ServiceRequestViewBeanState } from './service-request-view-beans.state';
import * as ViewBeans from './submission-view-beans.actions';
import { SubmissionViewBeanState } from './submission-view-beans.state';
import { PageViewBean, ReceiptViewBean, SubmissionViewBean } from './view-beans.model';

/**
 * Both addresses start empty, so that any address found later must come from a merge.
 */
const page = (id: string): PageViewBean => ({ id, thumbnailImageFileUri: '', documentImageFileUri: '' });
const receipt = (id: string, ...pageIds: string[]): ReceiptViewBean => ({
  id,
  type: 'IMAGE',
  hasPages: true,
  pages: pageIds.map(page),
  pageCountPdf: 0,
});

/**
 * E1 names its pages against their order in the receipts, p3 before p1, and across both receipts;
 * E2 names none. Neither question has its pages yet, so tests can see when they are filled.
 * Through "more" a test can override single fields, for example to tell two beans with the same id
 * apart.
 */
function viewBean(id: string, more: Partial<SubmissionViewBean> = {}): SubmissionViewBean {
  return {
    id,
    receipts: [receipt('R1', 'p1', 'p2'), receipt('R2', 'p3')],
    currentReceiptViewBeanId: '',
    submissionDate: '05.03.2024-10:15:30',
    isUnsentSubmission: false,
    isRead: true,
    isReady: false,
    labels: [],
    submissionErrors: [
      { errorId: 'E1', errorType: 'PAGES_NOT_READABLE', incorrectPages: ['p3', 'p1'], errorTitle: '', errorDetail: '' },
      { errorId: 'E2', errorType: 'BARCODE_FAILED', incorrectPages: [], errorTitle: '', errorDetail: '' },
    ],
    ...more,
  };
}

describe('SubmissionViewBeanState', () => {
  function start(...viewBeans: SubmissionViewBean[]) {
    const { store } = startTestApp();
    // Each adding makes its bean current, so the last one given is current when a test begins,
    // unless an older one has the same id.
    viewBeans.forEach(each => store.dispatch(new ViewBeans.AddViewBean(each)));
    // A function instead of a value: each call takes a new snapshot, so it can be used before and
    // after a dispatch.
    const current = () => store.selectSnapshot(SubmissionViewBeanState.currentSubmissionViewBean);
    const pages = (index: number) => current()?.receipts[index]?.pages ?? [];
    return { store, current, pages, errorPages: () => current()?.submissionErrors?.map(error => error.pages) };
  }

  it('makes what was added last current, and the older one of two with the same id', () => {
    const { current } = start(viewBean('A'), viewBean('B'), viewBean('A', { isReady: true }));
    // The list is A, B, A and the current id is A. The lookup stops at the first A, whose isReady
    // is false.
    expect(current()).toMatchObject({ id: 'A', isReady: false });
  });

  // Removing from the cache clears the current id only if it matches, but deleting from the send
  // queue clears it in either case, so B is no longer shown although it is still in the list. An
  // unknown id is stored as current and then matches no bean.
  it.each([
    { what: 'removing another', action: new ViewBeans.RemoveSubmissionViewBeanFromCache('A'), current: 'B' },
    { what: 'removing the current', action: new ViewBeans.RemoveSubmissionViewBeanFromCache('B'), current: undefined },
    { what: 'deleting another of the send queue', action: new ViewBeans.DeleteToBeSentViewBean('A'), current: undefined },
    { what: 'choosing an unknown one', action: new ViewBeans.SetCurrentSubmissionViewBean(viewBean('C')), current: undefined },
  ])('shows $current after $what', ({ action, current: expected }) => {
    const { store, current } = start(viewBean('A'), viewBean('B'));
    store.dispatch(action);
    expect(current()?.id).toBe(expected);
  });

  // The replacement itself comes with no open receipt. For B, the R1 opened just before must
  // therefore have been taken over from the former bean. C is not in the list and is appended,
  // without becoming current.
  it.each([
    { what: 'the current one', replaced: 'B', expected: { id: 'B', isReady: true, currentReceiptViewBeanId: 'R1' } },
    { what: 'another one', replaced: 'A', expected: { id: 'B', isReady: false } },
    { what: 'one that was forgotten', replaced: 'C', expected: { id: 'B', isReady: false } },
  ])('replaces $what in one step, with the pages of its questions', ({ replaced, expected }) => {
    const { store, current } = start(viewBean('A'), viewBean('B'));
    const seen: unknown[] = [];
    // Collects what a subscribed page would be shown. Removing B and adding it again would let
    // undefined appear in between, which the set below would reveal.
    store.select(SubmissionViewBeanState.currentSubmissionViewBean).subscribe(shown => seen.push(shown?.id));
    store.dispatch([
      new ViewBeans.SetCurrentReceiptOfCurrentSubmissionViewBean('R1'),
      new ViewBeans.ReplaceViewBean(viewBean(replaced, { isReady: true })),
    ]);
    expect(current()).toMatchObject(expected);
    expect(new Set(seen)).toEqual(new Set(['B']));
    const one = store.selectSnapshot(SubmissionViewBeanState.submissionViewBeanWithId(replaced));
    // E1 lists p3 before p1, yet its pages come in the order of the receipts. E2 gets an empty
    // list, not undefined.
    expect(one?.submissionErrors?.map(({ pages }) => pages?.map(({ id }) => id))).toEqual([['p1', 'p3'], []]);
  });

  it('gives addresses of pictures to pages by their place', () => {
    const { store, pages } = start(viewBean('A'));
    // The first merge comes while no receipt is open and must change nothing. R1 has two pages but
    // gets one address, so p2 stays empty; R2 has one page but gets two, so the second is dropped.
    // R2 gets its thumbnails while R1 is the open one.
    store.dispatch([
      new ViewBeans.MergeImageFileURIsIntoPagesOfCurrentReceiptOfCurrentSubmissionViewBean(['nobody asked']),
      new ViewBeans.SetCurrentReceiptOfCurrentSubmissionViewBean('R1'),
      new ViewBeans.MergeImageFileURIsIntoPagesOfCurrentReceiptOfCurrentSubmissionViewBean(['one']),
      new ViewBeans.MergeThumbnailFileURIsIntoPagesOfReceiptOfCurrentSubmissionViewBean('R2', ['small', 'too many']),
    ]);
    expect(store.selectSnapshot(SubmissionViewBeanState.currentReceiptViewBeanOfCurrentSubmission)?.id).toBe('R1');
    expect(pages(0).map(({ documentImageFileUri }) => documentImageFileUri)).toEqual(['one', '']);
    expect(pages(1)).toEqual([{ ...page('p3'), thumbnailImageFileUri: 'small' }]);
  });

  it('gives questions copies of their pages once, in the order of the pages', () => {
    const { store, errorPages, pages } = start(viewBean('A'));
    // The second SetErrors must not fill the pages again, or the addresses merged in between would
    // be lost.
    store.dispatch([
      new ViewBeans.SetErrorsOfCurrentSubmissionViewBean(),
      new ViewBeans.MergeImageFileURIsIntoPagesOfErrorOfCurrentSubmissionViewBean('E1', ['one', 'two']),
      new ViewBeans.SetErrorsOfCurrentSubmissionViewBean(),
    ]);
    expect(errorPages()).toEqual([
      [
        { ...page('p1'), documentImageFileUri: 'one' },
        { ...page('p3'), documentImageFileUri: 'two' },
      ],
      [],
    ]);
    // The receipt shares its page p1 with the question, but merging pictures into the question
    // must not reach it.
    expect(pages(0)).toEqual([page('p1'), page('p2')]);
  });

  // The pairs in "stale" stand for submissions first and service requests second. Letters are part
  // of both kinds of view bean, so they make both outdated. Empty lists are enough, since the
  // handlers do not look at what was read.
  it.each([
    { read: 'submissions', action: new AddSentSubmissions([]), stale: [true, false] },
    { read: 'service requests', action: new AddSentServiceRequests([]), stale: [false, true] },
    { read: 'letters', action: new AddDocuments([letter()]), stale: [true, true] },
  ])('is stale once the $read have been read again, until it is cleared', ({ action, stale }) => {
    const { store, current } = start(viewBean('A'));
    const areStale = () => [
      store.selectSnapshot(SubmissionViewBeanState.isSubmissionViewBeanCacheDirty),
      store.selectSnapshot(ServiceRequestViewBeanState.isServiceRequestViewBeanCacheDirty),
    ];
    store.dispatch(action);
    expect(areStale()).toEqual(stale);
    // Being outdated does not take the bean away from a page that shows it.
    expect(current()?.id).toBe('A');
    store.dispatch(new ViewBeans.ClearSubmissionViewBeanCache());
    // Clearing the submissions resets their own flag only; that of the service requests stays as
    // it was.
    expect(areStale()).toEqual([false, stale[1]]);
    expect(current()).toBeUndefined();
  });
});
