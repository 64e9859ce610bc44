/*
 * Drives the timeline's state through its actions alone and checks the list of cards and the
 * selectors that read it. The three insurer's lists are filled together, in the order submissions,
 * service requests, documents, because that order decides which kind stands first within one
 * second. The send queue is filled by an action of its own, so the tests can change either side
 * and see that the other stays.
 */
import { letter, serviceRequest, submission } from '../../../testing/papers';
import { startTestApp } from '../../../testing/test-app';
import { DocumentMetaData } from '../../backend/documents/document.model';
import { ServiceRequest } from '../../backend/submission/service-request.model';
import { Submission } from '../../backend/submission/submission.model';
import { SentState, ToBeSentSubmission } from '../../submission/queue/to-be-sent-submission.model';
import * as Timeline from './timeline-entries.actions';
import { TimelineViewModelState } from './timeline-view-model.state';

/** Those of another state have no card. */
const queued = (id: string, sentState: SentState): ToBeSentSubmission => ({
  id,
  sentState,
  sentDate: '01.01.2020-00:00:00',
  submission: { clientRequestId: id, contractNumber: '1', labels: [{ labelText: 'Mara Berg' }], receipts: [] },
  transmissionFailedCount: 2,
  transmissionFailedReason: '',
  unsentSubmission: { id, unsentReceipts: [], currentReceiptId: '', picturesCount: 0, size: 0, tags: [] },
});

describe('TimelineViewModelState', () => {
  interface Lists {
    submissions?: Submission[];
    requests?: ServiceRequest[];
    documents?: DocumentMetaData[];
  }

  function start() {
    const { store } = startTestApp();
    const entries = () => store.selectSnapshot(TimelineViewModelState.entries);
    return {
      store,
      entries,
      // Reads the store at each call, so a test can compare the order before and after an action.
      ids: () => entries().map(({ entryId }) => entryId),
      queue: (...items: ToBeSentSubmission[]) => store.dispatch(new Timeline.ReplaceToBeSentSubmissionsInTimeline(items)),
      /** As after every change of one of the three lists. */
      fill: ({ submissions = [], requests = [], documents = [] }: Lists) =>
        store.dispatch([
          new Timeline.ReplaceSentSubmissionsInTimeline(submissions, documents),
          new Timeline.ReplaceSentServiceRequestsInTimeline(requests, documents),
          new Timeline.ReplaceDocumentsInTimeline(documents, submissions, requests),
        ]),
    };
  }

  it('shows the send queue first, failed ones on top, whatever else is newer', () => {
    const { queue, fill, ids, entries } = start();
    fill({ submissions: [submission()] });
    // All queued items are dated 2020, so their place above S1 comes from their kind and not from
    // their date.
    queue(queued('A', 'UNSENT'), queued('B', 'TRANSMISSION_FAILED'), queued('C', 'TRANSMISSION_FAILED'), queued('D', 'IN_TRANSMISSION'));
    // Failed items move to the front with the later one first, C before B; A and D keep the order
    // of the queue.
    expect(ids()).toEqual(['C', 'B', 'A', 'D', 'S1']);
    // The gap below a card is 15 here: 168 + 15 = 183 for a failed one, 99 + 15 = 114 for a single
    // line. The waiting A has no gap and stays at 99.
    expect(entries().map(({ height }) => height)).toEqual([183, 183, 99, 114, 114]);
    expect(entries()[0]).toMatchObject({ transmissionFailedCount: 2, filterData: { personNames: ['Mara Berg'] } });
    // Emptying the insurer's lists removes S1 alone; the cards of the queue are carried over.
    fill({});
    expect(ids()).toEqual(['C', 'B', 'A', 'D']);
    queue();
    expect(ids()).toEqual([]);
  });

  it('sorts the rest newest first, to the second, and by kind within one second', () => {
    const { fill, ids } = start();
    const second = '05.03.2024-10:15:00';
    // The dates are chosen against shortcuts: 01.04. is newer than 05.03. although its text sorts
    // lower, 10:14:59 is one second short of the tie, and 'gestern' is no date at all.
    fill({
      submissions: [
        submission({ submissionId: 'later', submissionDate: '05.03.2024-10:15:30' }),
        submission({ submissionId: 'unreadable', submissionDate: 'gestern' }),
        submission({ submissionId: 'same', submissionDate: second }),
        submission({ submissionId: 'earlier', submissionDate: '05.03.2024-10:14:59' }),
        submission({ submissionId: 'next month', submissionDate: '01.04.2024-00:00:00' }),
      ],
      requests: [serviceRequest({ serviceRequestId: 'request', requestDate: second })],
      documents: [letter({ documentid: 'letter' }), letter({ documentid: 'midnight', versanddatum: '05.03.2024' })],
    });
    // Within the shared second the request stands above the submission and the letter below both.
    // A date without a time counts as the start of its day, so 'midnight' falls behind 'earlier'.
    expect(ids()).toEqual(['next month', 'later', 'request', 'same', 'letter', 'earlier', 'midnight', 'unreadable']);
  });

  it('keeps of a letter its reference without leading zeros, and connects it with what it answers', () => {
    const { store, fill, entries } = start();
    const papers = submission({ claimIds: ['123'], status: 'FINISHED_SETTLEMENT_SUCCESSFUL' });
    fill({ submissions: [papers], documents: [letter({ gelesen: false })] });
    // The stored document is a changed copy: its reference reads '123', the form in which the
    // submission's claim is written.
    expect(store.selectSnapshot(TimelineViewModelState.documentEntries)).toEqual([letter({ gelesen: false, ordnungsbegriff: '123' })]);
    expect(entries()[0]?.submissionTimelineGuiData).toMatchObject({
      submissionContainsClaims: true,
      isUnread: true,
      stateIconClass: 'Pdf',
    });
    // The link works in both directions: the submission above knows of the claim, and the letter
    // knows of its submission.
    expect(entries()[1]).toMatchObject({ state: 'UNGELESEN', documentTimelineGuiData: { hasConnectedSubmission: true } });
  });

  it('shows a change of data in other words than a request for a document', () => {
    const { fill, entries } = start();
    const texts = (permissionId: string) => {
      // The cast lets in 'LOST', which stands for any status without a text of its own.
      const statuses = ['RECEIVED', 'BACKOFFICE', 'FINISHED', 'LOST'] as ServiceRequest['status'][];
      // All four requests share one date, so sorting leaves them in the order of the statuses and
      // the rows below can be compared by position.
      fill({ requests: statuses.map(status => serviceRequest({ permissionId, status })) });
      return entries().map(({ type, serviceRequestTimelineGuiData: data }) => [
        type.replace('SentServiceRequest', ''),
        data?.stateText,
        data?.stateIconClass,
      ]);
    };
    // An unknown status stays open, gets no icon and shows its raw name in the text, whatever the
    // permission.
    const lost = ['Open', 'Ungemappter Status der Bestätigung LOST', ''];
    expect(texts('14')).toEqual([
      ['Open', 'Wir haben Ihr Anliegen erhalten', ''],
      ['Completed', 'Ihr Dokument wird erstellt', 'Success'],
      ['Completed', 'Ihr Dokument wurde erstellt', 'Success'],
      lost,
    ]);
    expect(texts('20002')).toEqual([
      ['Open', 'Wir haben Ihr Anliegen erhalten', ''],
      ['Completed', 'Ihr Auftrag wird bearbeitet', 'Success'],
      ['Completed', 'Ihr Änderungsauftrag wurde ausgeführt', 'Success'],
      lost,
    ]);
  });

  it('counts each paper once: questions before other news', () => {
    const { store, queue, fill } = start();
    // A failed item of the queue adds to none of the four numbers.
    queue(queued('A', 'TRANSMISSION_FAILED'));
    // The unread IM_FAILED counts as a question only, and the accepted one no longer counts. One
    // submission and one request remain as unread changes. Papers whose flag is undefined are not
    // unread, which leaves one letter: 1 + 2 + 1 = 4.
    fill({
      submissions: [
        submission({ status: 'IM_FAILED', read: false }),
        submission({ read: false }),
        submission({ status: 'IM_FAILED', userIntervention: 'ACCEPTED' }),
      ],
      requests: [serviceRequest({ read: false }), serviceRequest({ read: undefined })],
      documents: [letter({ gelesen: false }), letter(), letter({ gelesen: undefined as unknown as boolean })],
    });
    expect(store.selectSnapshot(TimelineViewModelState.getNumberOfErrorsAndUnreadDocuments)).toEqual([1, 2, 1, 4]);
  });

  it('measures the cards that are built from then on with the lengths of that moment', () => {
    const { store, fill, entries } = start();
    // The title has 24 characters, one more than the default of 23. The two state texts fit into
    // 36 characters but not into 32.
    const papers = {
      submissions: [submission({ status: 'IM_FAILED', userIntervention: 'ACCEPTED' })],
      requests: [serviceRequest({ permissionId: '20001', status: 'FINISHED' })],
      documents: [letter({ betreff: 'x'.repeat(24) })],
    };
    const heights = () => entries().map(({ height }) => height);
    fill(papers);
    // Only the letter needs a second line: 125 + 15 = 140.
    expect(heights()).toEqual([114, 114, 140]);
    store.dispatch([new Timeline.SetLineLengthTitle(24), new Timeline.SetLineLengthState(32)]);
    // New lengths alone leave the finished cards as they are; their heights change with the next
    // filling.
    expect(heights()).toEqual([114, 114, 140]);
    fill(papers);
    // Now both states wrap, 117 + 15 = 132, while the title of 24 just fits and the letter shrinks
    // to 114.
    expect(heights()).toEqual([132, 132, 114]);
  });

  it('knows nothing of its entries while a list is being read', () => {
    const { store, fill } = start();
    const hasEntries = () => store.selectSnapshot(TimelineViewModelState.hasEntries);
    expect(hasEntries()).toBe(false);
    store.dispatch(new Timeline.SetLoadingInProgress(true));
    fill({ submissions: [submission()] });
    // The entry is already in the list, yet the answer stays open until loading ends.
    expect(hasEntries()).toBeUndefined();
    store.dispatch(new Timeline.SetLoadingInProgress(false));
    expect(hasEntries()).toBe(true);
  });

  it('opens in its general view unless somebody has asked for another', () => {
    const { store } = start();
    const view = () => store.selectSnapshot(TimelineViewModelState.postboxInfoActionAtStartup);
    expect(view()).toBe('general');
    store.dispatch(new Timeline.SetPostboxInfoActionAtStartup('outbox'));
    expect(view()).toBe('outbox');
    // Without an argument the action stores undefined, which takes the earlier 'outbox' back.
    store.dispatch(new Timeline.SetPostboxInfoActionAtStartup());
    expect(view()).toBe('general');
  });
});
