/*
 * Drives the letter page in a test app where the reads of submissions stay open until a test
 * answers them, so that each test decides when an answer comes and whether a submission can be
 * read. start() puts an unread letter and its submissions into the store, enters the page and
 * hands back helpers that act on it or look at it. The tests compare which ids were asked for,
 * which are shown, whose name stands there and whether the list of submissions is asked for again.
 * The page reads one submission after the other, so "new" has to be answered before "old" can be.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { letter, submission } from '../../../testing/papers';
import { sentPhotos } from '../../../testing/sent-receipts';
import { settle, startTestApp } from '../../../testing/test-app';
import { Submission } from '../../backend/submission/submission.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { AppStoreHandlerService } from '../../core/platform/app-store-handler.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { StopLoadSubmissions } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { ReplaceSentSubmissionsInTimeline } from '../entries/timeline-entries.actions';
import { DocumentsHandlerService } from '../documents/documents-handler.service';
import { SentSubmissionComponent } from '../receipts/sent-submission.component';
import { SetCurrentMetadata } from '../views/document-view-bean.actions';
import { PaperViewsService } from '../views/paper-views.service';
import { AddViewBean, ClearSubmissionViewBeanCache, ReplaceViewBean } from '../views/submission-view-beans.actions';
import { SubmissionViewBean } from '../views/view-beans.model';
import { SubmissionDocumentOverviewPage } from './submission-document-overview.page';

const WAITING = 'wird in Kürze angezeigt';

/**
 * By default the submission belongs to the letter: it is finished, and its claim 0077 matches the
 * letter's 77 in spite of the leading zeros. What is given in more is spread last and wins, which
 * is how "open" gets another status and "other" the claim 78.
 */
function answered(submissionId: string, person: string, more: Partial<Submission> = {}): Submission {
  const labels = ['Zusatzversicherung', '000123', person].map(labelText => ({ labelText }));
  return submission({ submissionId, status: 'FINISHED_IM_SUCCESSFUL', claimIds: ['0077'], labels, ...more });
}

/** The letter answers two submissions; the older one is Emil's. Nothing else belongs to it. */
const SUBMISSIONS = [
  answered('new', 'Mara Berg', { submissionDate: '09.03.2024-10:00:00' }),
  answered('old', 'Emil Berg', { submissionDate: '07.03.2024-10:00:00' }),
  answered('open', 'Ida Berg', { status: 'IM_SUCCESSFUL' }),
  answered('other', 'Ida Berg', { claimIds: ['78'] }),
];

/**
 * Only "old" differs, in its second receipt. Since more is spread last, an empty list of receipts
 * given there replaces the two made here.
 */
function viewBean(id: string, more: Partial<SubmissionViewBean> = {}): SubmissionViewBean {
  const receipts = [sentPhotos(`${id}-1`, 1), sentPhotos(`${id}-2`, id === 'old' ? 3 : 1)];
  const facts = { currentReceiptViewBeanId: '', submissionDate: '', isUnsentSubmission: false, isRead: true, isReady: true, labels: [] };
  return { id, receipts, ...facts, ...more };
}

describe('SubmissionDocumentOverviewPage', () => {
  async function start() {
    // Holds for each submission the function that ends its latest read. A second read of the same
    // id replaces the first, so after entering again an answer reaches the new read.
    const answers = new Map<string, (viewBean?: SubmissionViewBean) => void>();
    const paperViews = {
      readSubmissionViewBean: vi.fn(
        ({ submissionId }: Submission) => new Promise<SubmissionViewBean | undefined>(resolve => answers.set(submissionId, resolve)),
      ),
      makeCurrentAgain: vi.fn(),
      refreshSubmissionViewBean: vi.fn(async ({ id }: SubmissionViewBean) => {
        // The refreshed bean has no receipts, so that a test can tell it from the one read before.
        // The store is declared further down, which works because this runs only after start() has
        // gone on.
        store.dispatch(new ReplaceViewBean(viewBean(id, { receipts: [] })));
      }),
    };
    const { store } = startTestApp([
      { provide: AppStoreHandlerService, useValue: {} },
      { provide: UrlOpenerService, useValue: {} },
      { provide: DocumentsHandlerService, useValue: { markDocumentAsReceived: () => new Promise(() => {}), revokeDocument: () => {} } },
      { provide: PaperViewsService, useValue: paperViews },
      { provide: RoutingHandlerService, useValue: {} },
      { provide: WebtrekkService, useValue: { trackPage: () => {} } },
    ]);
    const document = letter({ ordnungsbegriff: '77', gelesen: false });
    // Has to happen before the component is created, because the page looks up its letter's
    // submissions just once, while it is constructed.
    store.dispatch([new ReplaceSentSubmissionsInTimeline(SUBMISSIONS, [document]), new SetCurrentMetadata(document, 'Brief.pdf')]);
    const fixture = TestBed.createComponent(SubmissionDocumentOverviewPage);
    const page: HTMLElement = fixture.nativeElement;
    page.classList.add('ion-page');
    const enter = () => {
      fixture.componentInstance.ionViewWillEnter();
      // Not awaited: the promise ends only with the reads, and these wait for answers that the
      // test gives later.
      void fixture.componentInstance.ionViewDidEnter();
      return fixture.whenStable();
    };
    await enter();
    const components = () => fixture.debugElement.queryAll(By.directive(SentSubmissionComponent)).map(each => each.componentInstance);
    return {
      store,
      fixture,
      page,
      enter,
      paperViews,
      components: components as () => SentSubmissionComponent[],
      leave: () => page.dispatchEvent(new CustomEvent('ionViewWillLeave')),
      /** The answer about a submission, or that it cannot be read. */
      answer: async (id: string, found: SubmissionViewBean | undefined) => {
        // Fails when the page has not asked for this submission yet, so a wrong order of reads
        // shows up here.
        answers.get(id)!(found);
        await settle();
        await fixture.whenStable();
      },
      // Empties the record of calls as well, so each look tells only what was asked since the last
      // one.
      asked: () => paperViews.readSubmissionViewBean.mock.calls.splice(0).map(([{ submissionId }]) => submissionId),
      shown: () => components().map(({ submissionId }) => submissionId()),
      owner: () => page.querySelector('app-submission-info')?.textContent.trim(),
      isAsked: () => store.selectSnapshot(SessionState.loadSubmissions),
    };
  }

  it('shows what the letter answers, one after the other, and whom the oldest is about', async () => {
    const { page, answer, asked, shown, owner, isAsked } = await start();
    // Two submissions match, but only the first has been asked for: the second read waits for the
    // answer to the first.
    expect([asked(), shown(), page.textContent.includes(WAITING)]).toEqual([['new'], [], true]);
    await answer('new', viewBean('new'));
    expect([asked(), shown(), page.textContent.includes(WAITING)]).toEqual([['old'], ['new'], true]);
    await answer('old', viewBean('old'));
    expect([asked(), shown(), page.textContent.includes(WAITING)]).toEqual([[], ['new', 'old'], false]);
    // The name is that of "old", the last in the list, not Mara's from "new", and 000123 appears
    // as 123. All beans are read, so the list is not asked for.
    expect([owner(), isAsked()]).toEqual(['Emil BergZusatzversicherung (123)', false]);
  });

  it('leaves out what cannot be read', async () => {
    const { page, answer, shown, owner } = await start();
    await answer('new', viewBean('new'));
    await answer('old', undefined);
    // An unreadable submission still counts as dealt with, so the waiting text goes away. Emil
    // stays the owner because his name comes from the submission itself and not from its view
    // bean.
    expect([shown(), owner(), page.textContent.includes(WAITING)]).toEqual([['new'], 'Emil BergZusatzversicherung (123)', false]);
  });

  it('goes on when it is entered again, and has the list read again when anything was unread', async () => {
    const { store, enter, leave, answer, asked, shown, isAsked } = await start();
    await answer('new', viewBean('new', { isRead: false }));
    leave();
    // The page was left during this read, so the missing bean must not count as an answer.
    // Otherwise "old" would be skipped on the next entry.
    await answer('old', undefined); // nobody is told any more why
    // Although "new" is unread, the list is not asked for, since the reading did not get to its
    // end.
    expect([asked(), shown(), isAsked()]).toEqual([['new', 'old'], ['new'], false]);
    await enter();
    await answer('old', viewBean('old'));
    // Only "old" is asked for again; "new" was kept from the first visit.
    expect([asked(), shown(), isAsked()]).toEqual([['old'], ['new', 'old'], true]);
    store.dispatch(new StopLoadSubmissions());
    await enter();
    // Nothing is left to read, yet "new" is still unread, so this entry sets the flag again that
    // was taken back just before.
    expect([asked(), isAsked()]).toEqual([[], true]);
  });

  it('makes the submission current whose document is used, and follows its new state', async () => {
    const { store, fixture, components, answer, paperViews, owner } = await start();
    await answer('new', viewBean('new'));
    await answer('old', viewBean('old'));
    store.dispatch(new AddViewBean(viewBean('another')));
    const [shown] = components();
    shown!.useReceiptEvent.emit();
    // The bean added for "another" must not change which one is passed on: it is the one whose
    // component sent the event.
    expect(paperViews.makeCurrentAgain.mock.calls).toEqual([[viewBean('new')]]);
    shown!.refreshEvent.emit();
    await fixture.whenStable();
    expect(paperViews.refreshSubmissionViewBean.mock.calls[0]![0]).toEqual(viewBean('new'));
    store.dispatch(new ClearSubmissionViewBeanCache());
    await fixture.whenStable();
    // The store has forgotten its beans, but the page keeps the refreshed one with 0 receipts and
    // the untouched one with 2.
    expect(components().map(({ currentReceiptViewBeans }) => currentReceiptViewBeans().length)).toEqual([0, 2]);
    // The component is still the same instance, so a refresh updates it in place instead of
    // building it anew.
    expect([components()[0], owner()]).toEqual([shown, 'Emil BergZusatzversicherung (123)']);
  });
});
