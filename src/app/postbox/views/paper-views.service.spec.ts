/*
 * Checks how submissions and service requests become view beans, with a simulated insurer, the
 * real store and fake timers. A test starts the app, sets or removes answers of the insurer, opens
 * papers, and then compares the backend calls, the current view bean, the message and the overlay.
 * The calls matter as much as the result, since they show whether something came from the cache.
 * The first group opens submissions, the second refreshes one in sight, and the rest covers pages
 * of several submissions, unsent ones and service requests.
 */
import { TestBed } from '@angular/core/testing';
import { letter, serviceRequest, submission } from '../../../testing/papers';
import { startWithSentPapers } from '../../../testing/sent-papers';
import { Submission } from '../../backend/submission/submission.model';
import { MessageState } from '../../core/messages/message.state';
import { LoadingService } from '../../core/overlay/loading.service';
import { UserLoggedOut } from '../../core/session-state/session.actions';
import { FileSystem } from '../../device/files/file-system';
import { ReplaceDocumentsInTimeline } from '../entries/timeline-entries.actions';
import { AddSentSubmissions } from '../lists/sent-submissions.actions';
import { PaperViewsService } from './paper-views.service';
import { ServiceRequestViewBeanState } from './service-request-view-beans.state';
import { AddViewBean, ClearSubmissionViewBeanCache, MarkSubmissionViewBeanCacheAsDirty } from './submission-view-beans.actions';
import { SubmissionViewBeanState } from './submission-view-beans.state';

/**
 * The three calls of a complete reading, in the order in which they are started. The same texts
 * are the keys under which the insurer's answers can be replaced, deleted or held back.
 */
const DETAILS = ['S1/receipts', 'S1/errors', 'S1/events'];
/**
 * This status has questions to ask for and lets a known view bean be used again. So the first
 * opening makes all three calls and a second one can do without them.
 */
const ASKED_BACK = submission({ status: 'IM_FAILED' });
/**
 * The least that an unsent submission consists of. It serves to make some other view bean the
 * current one.
 */
const UNSENT = { unsentReceipts: [], tags: [], currentReceiptId: '', id: '', picturesCount: 0, size: 0 };

describe('PaperViewsService', () => {
  function start(place: 'phone' | 'browser' = 'phone') {
    // The clock has to be replaced before anything is started, so that the time limits of the
    // service run on the fake one.
    vi.useFakeTimers();
    const { store, insurer } = startWithSentPapers(place);
    const service = TestBed.inject(PaperViewsService);
    return {
      store,
      insurer,
      service,
      files: TestBed.inject(FileSystem),
      current: () => store.selectSnapshot(SubmissionViewBeanState.currentSubmissionViewBean),
      // One list for each receipt, with one address for each page. For a receipt without pages
      // there is undefined in its place, so `[2][0]` is the first page of the third receipt.
      thumbnails: () =>
        store
          .selectSnapshot(SubmissionViewBeanState.currentSubmissionViewBean)
          ?.receipts.map(({ pages }) => pages?.map(({ thumbnailImageFileUri }) => thumbnailImageFileUri)),
      message: () => store.selectSnapshot(MessageState.messageData)?.messageText,
      isCovered: () => TestBed.inject(LoadingService).isShown(),
      /** The user taps the card; tells what the backend was asked for and whether the page may open. */
      open: async (papers: Submission) => {
        // Not awaited yet: the service waits for answers that the next line gives. Awaiting it
        // here would block the test.
        const opened = service.getSubmissionViewbeanWithThumbnails(papers);
        const calls = await insurer.answerAll();
        return { calls, opened: await opened };
      },
    };
  }

  // Fake timers would otherwise reach into the tests that follow.
  afterEach(() => vi.useRealTimers());

  describe('a submission that is opened', () => {
    it('is put together from all that the backend knows', async () => {
      const { store, open, current, isCovered } = start('browser');
      // The letter's '0077' has to be found by the claim '77': leading zeros do not count, and the
      // view bean holds the letter with the shortened number. The other two letters must not turn
      // up.
      const answer = letter({ ordnungsbegriff: '0077' });
      store.dispatch(new ReplaceDocumentsInTimeline([letter(), answer, letter({ ordnungsbegriff: '' })], [], []));
      const papers = submission({ status: 'IM_FAILED', read: undefined, claimIds: ['', '77'], labels: [{ labelText: 'Mara Berg' }] });
      expect(await open(papers)).toEqual({ calls: DETAILS, opened: true });
      expect(isCovered()).toBe(false);
      // In a browser the view bean holds the Base64 text itself instead of an address. The
      // full-size picture is empty until somebody looks at the page.
      const page = (id: string, thumbnail: string) => ({ id, thumbnailImageFileUri: btoa(thumbnail), documentImageFileUri: '' });
      expect(current()).toEqual({
        id: 'S1',
        receipts: [
          { id: 'R1', type: 'IMAGE', hasPages: true, pages: [page('P1', 'small 1'), page('P2', 'small 2')], pageCountPdf: 0 },
          {
            id: 'R2',
            type: 'BARCODE',
            hasPages: false,
            barcode: { invoiceNumber: 'I1', invoiceDate: '01.03.2024-00:00:00', invoiceAmount: 12.5 },
            pageCountPdf: 0,
          },
          { id: 'R3', type: 'PDF', hasPages: true, pages: [page('P3', 'small 3')], filenamePdf: 'Rechnung.pdf', pageCountPdf: 1 },
        ],
        documents: [{ metaData: { ...answer, ordnungsbegriff: '77' }, fileName: '12345678_Ihre Leistungsabrechnung_2024_03_05_10_15.pdf' }],
        currentReceiptViewBeanId: '',
        submissionDate: papers.submissionDate,
        isUnsentSubmission: false,
        status: 'IM_FAILED',
        submissionErrors: [expect.objectContaining({ errorId: 'E1', incorrectPages: ['P2'] })],
        submissionEvents: [expect.objectContaining({ event: 'RECEIVED' }), expect.objectContaining({ event: 'IM_FAILED' })],
        isRead: true,
        isReady: false,
        labels: [{ labelText: 'Mara Berg' }],
        claimIds: ['', '77'],
      });
    });

    // With these two statuses the service answers with an empty list of questions by itself, so
    // two calls remain of the three.
    it.each(['IM_SUCCESSFUL', 'INBOUND_SUCCESSFUL'] as const)('has no questions to ask for with %s', async status => {
      const { open, current } = start();
      expect((await open(submission({ status }))).calls).toEqual(['S1/receipts', 'S1/events']);
      expect(current()?.submissionErrors).toEqual([]);
    });

    it('keeps its thumbnails as files on a phone, under safe names', async () => {
      const { open, files, thumbnails, insurer } = start();
      // The ids contain characters that would lead to another folder. Each one that is no letter,
      // digit, underscore or hyphen becomes an underscore: '../../R' turns into six of them and an
      // R, and 'P/1' into P_1.
      const receipt = { receiptId: '../../R', type: 'IMAGE', pages: [{ pageId: 'P/1', thumbnail: btoa('small') }] };
      insurer.answers['S1/receipts'] = [receipt];
      await open(ASKED_BACK);
      const location = { path: 'S1_______R_P_1Thumb.png', directory: 'DATA' } as const;
      expect(thumbnails()).toEqual([[(await files.getUri(location)).uri]]);
      // The file holds the decoded picture of 5 bytes and not its Base64 text, which has 8
      // characters.
      expect((await files.stat(location)).size).toBe('small'.length);
    });

    // A known view bean is used again unless its papers are still in reception or the cache is
    // stale. In both of these cases all three calls are made a second time.
    it.each([
      { what: 'a known one', papers: ASKED_BACK, calls: [] },
      { what: 'one in reception', papers: submission(), calls: DETAILS },
      { what: 'one of a stale cache', papers: ASKED_BACK, isStale: true, calls: DETAILS },
    ])('asks anew for $calls the second time with $what', async ({ papers, isStale, calls }) => {
      const { store, open, current } = start();
      await open(papers);
      // In the cases that are not stale another view bean becomes current, so the second opening
      // has to bring S1 back and cannot pass by doing nothing.
      store.dispatch(isStale ? new MarkSubmissionViewBeanCacheAsDirty() : new AddViewBean({ ...current()!, id: 'another' }));
      expect(await open(papers)).toEqual({ calls, opened: true });
      expect(current()?.id).toBe('S1');
      // Reading anew has to replace the old view bean. Without the removal before the adding there
      // would be two with the id S1.
      expect(store.selectSnapshot(SubmissionViewBeanState.allSubmissionViewBeans).filter(({ id }) => id === 'S1')).toHaveLength(1);
    });

    it('gets its thumbnails again when a login has deleted one of them', async () => {
      const { open, files, thumbnails } = start();
      await open(ASKED_BACK);
      const before = thumbnails();
      // The file of the third receipt is deleted while its address stays in the view bean, as
      // happens when the store outlives the files.
      await files.deleteFile({ path: before![2]![0]! });
      // The view bean is known, so questions and events are not read again; the thumbnails come
      // with the receipts.
      expect(await open(ASKED_BACK)).toEqual({ calls: ['S1/receipts'], opened: true });
      // The address is made of the ids of submission, receipt and page. A file that is written
      // again therefore gets the same one.
      expect(thumbnails()).toEqual(before);
      expect((await files.stat({ path: before![2]![0]! })).size).toBeGreaterThan(0);
    });

    it.each(['phone', 'browser'] as const)('has no thumbnail on a %s of pages that the insurer has not drawn yet', async place => {
      const { open, thumbnails, insurer } = start(place);
      // One page comes without the field and one with an empty text. Both have to end as an empty
      // address and not as an empty file.
      const pages = [{ pageId: 'P1' }, { pageId: 'P2', thumbnail: '' }];
      insurer.answers['S1/receipts'] = [{ receiptId: 'R1', type: 'IMAGE', pages }];
      expect(await open(ASKED_BACK)).toEqual({ calls: DETAILS, opened: true });
      expect(thumbnails()).toEqual([['', '']]);
      // Empty addresses count as incomplete, so each opening asks for the receipts again until the
      // insurer has drawn the pages.
      expect((await open(ASKED_BACK)).calls).toEqual(['S1/receipts']);
    });

    // The three answers are needed together. When one call fails nothing is stored, not even the
    // parts that did arrive.
    it.each(DETAILS)('does not open without %s, and says so', async missing => {
      const { open, insurer, current, message, isCovered } = start();
      delete insurer.answers[missing];
      expect((await open(ASKED_BACK)).opened).toBe(false);
      expect([current(), isCovered()]).toEqual([undefined, false]);
      expect(message()).toBeTruthy();
    });

    it.each(DETAILS)('is given up when %s has not come for as long as the overlay stays', async missing => {
      const { service, insurer, current, message, isCovered } = start();
      // This call neither answers nor fails, so the time limit alone can end the waiting.
      insurer.unanswered.add(missing);
      const opened = service.getSubmissionViewbeanWithThumbnails(ASKED_BACK);
      await insurer.answerAll();
      // The two steps enclose the limit: after 48 seconds the overlay still covers the page and
      // there is no message, one second later the opening has been given up.
      await vi.advanceTimersByTimeAsync(48_000);
      expect([isCovered(), message()]).toEqual([true, '']);
      await vi.advanceTimersByTimeAsync(1000);
      expect([await opened, current(), isCovered()]).toEqual([false, undefined, false]);
      expect(message()).toBeTruthy();
    });

    it('reaches nobody after a logout', async () => {
      const { store, service, insurer, files, current, message, isCovered } = start();
      const opened = service.getSubmissionViewbeanWithThumbnails(ASKED_BACK);
      // Lets the promises that are due run, so that the calls are under way when the logout comes.
      await vi.advanceTimersByTimeAsync(0);
      store.dispatch(new UserLoggedOut());
      await insurer.answerAll();
      expect(await opened).toBe(false);
      // The late answers must leave no view bean and no error message, since the user who asked is
      // gone.
      expect([current(), message(), isCovered()]).toEqual([undefined, '', false]);
      // Thumbnails of the former user must not be written after the logout either.
      expect((await files.readdir({ path: '', directory: 'DATA' })).files).toEqual([]);
    });
  });

  describe('a submission that a page shows already', () => {
    // Opens S1 as IM_FAILED, then puts its newer status into the list of sent submissions and
    // starts the refresh. `change` runs while the calls are still unanswered, and `before` is the
    // status that the page shows during that time.
    async function refresh(change: (app: ReturnType<typeof start>, leave: () => void) => void) {
      const app = start();
      await app.open(ASKED_BACK);
      app.store.dispatch(new AddSentSubmissions([submission({ status: 'FINISHED_IM_SUCCESSFUL' })]));
      const page = new AbortController();
      const refreshed = app.service.refreshSubmissionViewBean(app.current()!, { signal: page.signal });
      const before = app.current()?.status;
      change(app, () => page.abort());
      await app.insurer.answerAll();
      await refreshed;
      return { ...app, before };
    }

    it('stays in sight until all is known of its new state', async () => {
      const { before, current, message } = await refresh(() => {});
      expect([before, current()?.status, message()]).toEqual(['IM_FAILED', 'FINISHED_IM_SUCCESSFUL', '']);
    });

    it('stays as it was when its new state does not come, and the user is told', async () => {
      // The receipts and questions still arrive, but without the events the old view bean has to
      // stay whole instead of being mixed with new parts.
      const { current, message, isCovered } = await refresh(({ insurer }) => delete insurer.answers['S1/events']);
      expect([current()?.status, isCovered()]).toEqual(['IM_FAILED', false]);
      expect(message()).toBeTruthy();
    });

    it('concerns nobody any more when its page was left, nor does what is under way for the next page', async () => {
      const { current, message, isCovered } = await refresh(({ insurer }, leave) => {
        delete insurer.answers['S1/events'];
        leave();
        // This overlay belongs to the next page. The end of the abandoned refresh must not take it
        // away, which is why isCovered is expected to be true below.
        void TestBed.inject(LoadingService).presentLoading(50_000);
      });
      expect([current()?.status, message(), isCovered()]).toEqual(['IM_FAILED', '', true]);
    });

    it('can be used again after it was forgotten', async () => {
      const { store, service, open, current } = start();
      await open(ASKED_BACK);
      const shown = current()!;
      store.dispatch(new ClearSubmissionViewBeanCache());
      service.makeCurrentAgain(shown);
      // The very same object has to come back from the page, with no call to the backend.
      expect(current()).toBe(shown);
    });
  });

  it.each([
    { what: 'one that is known', papers: ASKED_BACK, isKnown: true, calls: [] },
    { what: 'one that is new', papers: ASKED_BACK, isKnown: false, calls: DETAILS },
    { what: 'one in reception', papers: submission(), isKnown: true, calls: DETAILS },
  ])('adds $what to a page of several submissions, whichever is current', async ({ papers, isKnown, calls }) => {
    const { store, service, insurer, open, current } = start();
    // For a submission that is not known this awaits `false`, which does nothing.
    await (isKnown && open(papers));
    // Adding makes this view bean current. The reading that follows must give S1 and still leave
    // 'another' in its place.
    store.dispatch(new AddViewBean(service.createViewBeanForUnsentSubmissionWithThumbnails(UNSENT, '', 'another')));
    const read = service.readSubmissionViewBean(papers, new AbortController().signal);
    expect(await insurer.answerAll()).toEqual(calls);
    expect([(await read)?.id, current()?.id]).toEqual(['S1', 'another']);
  });

  it('shows a submission that could not be sent from what lies on the device', () => {
    const { service } = start();
    const scanned = {
      pageId: 'P1',
      originalImageFileUri: '',
      documentImageFileUri: 'file:///page.jpg?t=1',
      documentPreviewImageFileUri: 'file:///preview.jpg',
      detectionResult: 'OK',
    } as const;
    const receipt = { pages: [], additionalPageInfo: [], size: 0 };
    // The name from the user contains mark-up. The view bean is expected to take the receipt's
    // `secureFilename` 'a.pdf' instead.
    const pdf = { content: '', fileName: '<b>a</b>.pdf', numberOfPages: 3 };
    const unsent = {
      unsentReceipts: [
        { ...receipt, id: 'R:1', type: 'IMAGE' as const, pages: [scanned] },
        { ...receipt, id: 'R:2', type: 'PDF' as const, pdf, secureFilename: 'a.pdf' },
        { ...receipt, id: 'R:3', type: 'BARCODE' as const, eACode: 'eA1', ePCode: 'eP1' },
      ],
      tags: [{ key: 'insuredPersonName' as const, value: '' }],
      ...{ currentReceiptId: 'R:1', id: 'S:1', picturesCount: 4, size: 0 },
    };
    const page = { id: 'P1', thumbnailImageFileUri: 'file:///preview.jpg', documentImageFileUri: 'file:///page.jpg' };
    // The id is that of the place in the queue, 'queue', and not the submission's own 'S:1'. Since
    // `hasPages` goes by the list of pages, the PDF has none although it counts 3 pages.
    expect(service.createViewBeanForUnsentSubmissionWithThumbnails(unsent, '05.03.2024-10:15:30', 'queue')).toEqual({
      id: 'queue',
      referenceSubmissionId: '',
      receipts: [
        { id: 'R:1', type: 'IMAGE', hasPages: true, pages: [page], filenamePdf: '', pageCountPdf: 0 },
        { id: 'R:2', type: 'PDF', hasPages: false, pages: [], filenamePdf: 'a.pdf', pageCountPdf: 3 },
        { id: 'R:3', type: 'BARCODE', hasPages: false, pages: [], filenamePdf: '', pageCountPdf: 0 },
      ],
      currentReceiptViewBeanId: '',
      submissionDate: '05.03.2024-10:15:30',
      isUnsentSubmission: true,
      isRead: true,
      isReady: false,
      labels: [{ labelText: '' }],
    });
  });

  // The history is derived from the request and not read. RECEIVED gives one event, a later status
  // adds a second one, and the permission decides whether that one starts with SERVICEREQUEST or
  // CHANGEREQUEST.
  it.each([
    { status: 'RECEIVED', permissionId: '14', events: ['SERVICEREQUEST_RECEIVED'] },
    { status: 'BACKOFFICE', permissionId: '14', events: ['SERVICEREQUEST_RECEIVED', 'SERVICEREQUEST_BACKOFFICE'] },
    { status: 'BACKOFFICE', permissionId: '20002', events: ['SERVICEREQUEST_RECEIVED', 'CHANGEREQUEST_BACKOFFICE'] },
    { status: 'FINISHED', permissionId: '20001', events: ['SERVICEREQUEST_RECEIVED', 'CHANGEREQUEST_FINISHED'] },
  ] as const)('opens a service request in $status with $events', async ({ status, permissionId, events }) => {
    const { store, service, insurer } = start();
    // The first letter belongs to request 42 in spite of its leading zeros, the second one does
    // not; hence one document at the end.
    store.dispatch(new ReplaceDocumentsInTimeline([letter({ ordnungsbegriff: '0042' }), letter()], [], []));
    const opened = service.getServiceRequestViewbeanWithThumbnails(serviceRequest({ serviceRequestId: '42', status, permissionId }));
    // All that a service request shows comes from the request and the store, so the backend is not
    // asked.
    expect(await insurer.answerAll()).toEqual([]);
    expect(await opened).toBe(true);
    const viewBean = store.selectSnapshot(ServiceRequestViewBeanState.currentServiceRequestViewBean);
    expect(viewBean?.serviceRequestEvents.map(({ event }) => event)).toEqual(events);
    expect(viewBean?.documents).toHaveLength(1);
  });
});
