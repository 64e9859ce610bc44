/*
 * Drives `SubmissionOverviewPage` against a simulated insurer whose answers a test sets by the
 * name of the call. `start` prepares the services and `open` takes the way of the timeline: fill
 * the list, load the view bean, then create and enter the page. After that a test presses buttons
 * or dispatches actions and lets `rest` answer the calls and redraw. Page views, navigation,
 * questions and discards are logged in `steps` in the order in which they happen, so a test can
 * also prove that something did not occur.
 */
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { letter, submission } from '../../../testing/papers';
import { startWithSentPapers } from '../../../testing/sent-papers';
import { Submission } from '../../backend/submission/submission.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { MessageState } from '../../core/messages/message.state';
import { ToasterService } from '../../core/messages/toaster.service';
import { SUBMISSION_ERROR_INFORMATION_ROUTE_URL, SUBMISSION_OVERVIEW_ROUTE_URL } from '../../core/navigation/route-paths';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { LoadSubmissions, SetIsBrowser, UserLoggedIn } from '../../core/session-state/session.actions';
import { WebBrowser } from '../../device/other-apps/web-browser';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { ToBeSentSubmissionHandlerService } from '../../submission/queue/to-be-sent-submission-handler.service';
import { ToBeSentSubmission } from '../../submission/queue/to-be-sent-submission.model';
import { AddToBeSentSubmission, DeleteToBeSentSubmission, SwitchState } from '../../submission/queue/to-be-sent-submissions.actions';
import { ToBeSentSubmissionsState } from '../../submission/queue/to-be-sent-submissions.state';
import { TimelineHandlerService } from '../entries/timeline-handler.service';
import { AddDocuments } from '../lists/documents.actions';
import { AddSentSubmissions, SetUserInterventionOfSubmission } from '../lists/sent-submissions.actions';
import { SubmissionListService } from '../lists/submission-list.service';
import { PaperViewsService } from '../views/paper-views.service';
import { AddViewBean } from '../views/submission-view-beans.actions';
import { SubmissionOverviewPage } from './submission-overview.page';

const ASKED_BACK = submission({ status: 'IM_FAILED', labels: [{ labelText: '00412' }, { labelText: 'Mara Albrecht' }] });
const UNSENT = { unsentReceipts: [], tags: [], currentReceiptId: '', id: 'C1', picturesCount: 0, size: 0 };

describe('SubmissionOverviewPage', () => {
  // The clock is faked because failed decisions are repeated after pauses of several seconds,
  // which a test skips with `advanceTimersByTimeAsync`.
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  // `isDeepLink` has to be fixed before the page is created, since the page asks for it once in
  // its constructor.
  async function start({ isDeepLink = false, discard = async () => true } = {}) {
    const steps: string[] = [];
    const { store, insurer } = startWithSentPapers('browser', [
      provideIonic(),
      { provide: WebBrowser, useValue: {} },
      {
        provide: RoutingHandlerService,
        useValue: {
          getRoutingExtrasState: () => (isDeepLink ? { deepLink: true } : undefined),
          navigateBack: async () => steps.push('back'),
          navigate: async ([url]: string[]) => steps.push(url!),
        },
      },
      { provide: WebtrekkService, useValue: { trackPage: (name: string) => steps.push(name), trackAction: () => {} } },
      {
        provide: ToasterService,
        useValue: {
          closeActiveToastWithYesNoButtons: () => false,
          withdrawToast: () => {},
          // The user is taken to answer yes at once: the callback runs while the question is being
          // presented, after its title was logged.
          presentToastWithYesNoButtons: (title: string, _text: string, _id: string, yes: () => void) => (steps.push(title), yes()),
        },
      },
      { provide: ToBeSentSubmissionHandlerService, useValue: { discard: (id: string) => (steps.push(`discard ${id}`), discard()) } },
    ]);
    await TestBed.inject(TimelineHandlerService).initialize();
    await TestBed.inject(SubmissionListService).initialize();
    // The array forces an order and still returns the calls: first the insurer answers, then the
    // page is redrawn, and `[0]` picks the answers' list. `fixture` may still be undefined,
    // because some tests let things settle before there is a page.
    const rest = async () => [await insurer.answerAll(), fixture?.detectChanges()][0] as string[];
    let fixture: ReturnType<typeof TestBed.createComponent<SubmissionOverviewPage>> | undefined;
    // No router outlet is at work here, so the two hooks are called by hand in the order in which
    // Ionic calls them.
    const show = async () => {
      fixture = TestBed.createComponent(SubmissionOverviewPage);
      fixture.componentInstance.ionViewWillEnter();
      fixture.componentInstance.ionViewDidEnter();
      return rest();
    };
    const element = () => fixture!.nativeElement as HTMLElement;
    return {
      ...{ store, insurer, steps, rest, show },
      /** What the timeline does with the card of a sent submission. */
      open: async (papers: Submission) => {
        // The insurer must know the same papers as the store, or the first refresh would replace
        // what the test has opened.
        insurer.answers['submissions'] = [papers];
        store.dispatch([new AddSentSubmissions([papers]), new UserLoggedIn()]);
        await insurer.answerAll();
        // Not awaited yet, because the thumbnails need answers from the insurer. Awaiting the
        // promise before `answerAll` would wait for something that the next statement delivers.
        const opened = TestBed.inject(PaperViewsService).getSubmissionViewbeanWithThumbnails(papers);
        await insurer.answerAll();
        expect(await opened).toBe(true);
        // The earlier calls have been answered by now, so the returned list holds just those that
        // the page itself has caused by being entered.
        return show();
      },
      leave: () => fixture!.componentInstance.ionViewWillLeave(),
      texts: (selector: string) => [...element().querySelectorAll(selector)].map(({ textContent }) => textContent.trim()),
      // Finds the button by its exact trimmed text and throws if there is none. The result is the
      // list of calls that the press has led to.
      press: async (name: string) => {
        [...element().querySelectorAll<HTMLElement>('button, ion-button')].find(({ textContent }) => textContent.trim() === name)!.click();
        return rest();
      },
      message: () => store.selectSnapshot(MessageState.messageData)?.messageText,
    };
  }

  // Open questions are dated with the day of sending, settled ones with the day of the user's
  // intervention. Without such a date the sentence drops 'am …' instead of showing a gap. In the
  // last case the status is no error, so nothing is asked although an intervention is recorded.
  it.each<{ papers: Submission; hint: string[] }>([
    {
      papers: ASKED_BACK,
      hint: [
        'Achtung! Zu Ihren Dokumenten vom 05.03.2024 haben wir Rückfragen. Bitte beantworten Sie unsere Rückfragen. Wir können Ihr Anliegen sonst nicht weiter bearbeiten.',
        'Rückfragen jetzt beantworten',
        'Rückfragen schließen',
      ],
    },
    {
      papers: { ...ASKED_BACK, userIntervention: 'RESUBMITTED_IM_FAILED', userInterventionDate: '07.03.2024-09:00:00' },
      hint: ['Wir hatten Rückfragen zu Ihren Dokumenten. Diese haben Sie am 07.03.2024 erledigt!', 'Rückfragen nochmal anzeigen'],
    },
    {
      papers: { ...ASKED_BACK, userIntervention: 'ACCEPTED_IM_FAILED' },
      hint: ['Wir hatten Rückfragen zu Ihren Dokumenten. Diese haben Sie erledigt!', 'Rückfragen nochmal anzeigen'],
    },
    { papers: { ...ASKED_BACK, status: 'IM_SUCCESSFUL', userIntervention: 'ACCEPTED' }, hint: [] },
  ])('tells whose documents they are, and what the insurer asks: $papers.status $papers.userIntervention', async ({ papers, hint }) => {
    const { open, texts } = await start();
    await open(papers);
    // The owner comes from the labels '00412' and 'Mara Albrecht': the name is put first and the
    // number loses its leading zeros.
    expect(texts('app-submission-info')).toEqual(['Mara Albrecht412']);
    expect(texts('app-action-hint .message, app-action-hint button:not(.close)')).toEqual(hint);
  });

  it('refuses to close questions in the web mailbox', async () => {
    const { store, insurer, open, press, message, steps } = await start();
    store.dispatch(new SetIsBrowser(true));
    await open(ASKED_BACK);
    // An empty list means that the insurer was not called.
    expect(await press('Rückfragen schließen')).toEqual([]);
    expect(message()).toContain('im Webpostfach leider keine Einreichungen bearbeiten');
    // In the second round the device is no longer the obstacle but the feature is switched off.
    // The refusal has to come again, this time without mentioning the web mailbox.
    TestBed.inject(FeatureToggleService).disableRuntimeFeature('submissionEnabled');
    store.dispatch(new SetIsBrowser(false));
    expect(await press('Rückfragen schließen')).toEqual([]);
    // `steps` still holds the page view alone, so in neither round was the user asked to confirm.
    expect([message()?.includes('Webpostfach'), steps, insurer.answers['S1']]).toEqual([false, ['SubmissionOverviewPage'], undefined]);
  });

  it('closes no questions that are being answered, and shows at once that the answer has arrived', async () => {
    const { store, open, press, rest, message, steps, texts } = await start();
    await open(ASKED_BACK);
    // The reference to 'S1' marks the queued item as a correction of the opened submission, which
    // is what blocks the decision.
    const correction = { submission: { referenceSubmissionId: 'S1' }, unsentSubmission: UNSENT } as unknown as ToBeSentSubmission;
    store.dispatch(new AddToBeSentSubmission(correction));
    await rest();
    expect(await press('Rückfragen schließen')).toEqual([]);
    expect([message(), steps]).toEqual([expect.stringContaining('noch nicht gesendete Dokumente'), ['SubmissionOverviewPage']]);
    // Only the store is changed here, without a new list from the insurer. The hint must follow
    // the view bean straight away and keep just the button that shows the questions again.
    store.dispatch(new SetUserInterventionOfSubmission('S1', 'RESUBMITTED', '07.03.2024-09:00:00'));
    await rest();
    expect(texts('app-action-hint button')).toEqual(['Rückfragen nochmal anzeigen']);
  });

  it('shows what the insurer has made of a decision', async () => {
    const { insurer, open, press, texts } = await start();
    await open(ASKED_BACK);
    // With an answer for 'S1' the decision succeeds. The list that is loaded afterwards already
    // carries the new intervention.
    insurer.answers['S1'] = {};
    insurer.answers['submissions'] = [{ ...ASKED_BACK, userIntervention: 'ACCEPTED_IM_FAILED' }];
    const calls = await press('Rückfragen schließen');
    // The order matters: the decision goes out first, then the list is read again, and the
    // finished list makes the page fetch the details of the submission. Read earlier, they could
    // still show the state before the decision.
    expect(calls).toEqual(['S1', 'submissions', 'S1/receipts', 'S1/errors', 'S1/events']);
    expect(texts('app-action-hint button')).toEqual(['Rückfragen nochmal anzeigen']);
  });

  it('takes a decision once more when the first attempt has failed for good', async () => {
    const { insurer, open, press, rest, message } = await start();
    await open(ASKED_BACK);
    // No answer is set for 'S1', so this decision fails.
    const calls = await press('Rückfragen schließen');
    // The pauses grow from 5 to 10 to 15 seconds. With the first attempt that makes four calls of
    // 'S1' within 30 seconds, followed by one reading of the list. `rest` is needed after each
    // pause to answer the call that has just become due.
    for (const seconds of [5, 10, 15]) {
      await vi.advanceTimersByTimeAsync(seconds * 1000);
      calls.push(...(await rest()));
    }
    // Leaves out the details such as 'S1/receipts' but keeps 'S1' itself, as the prefix includes
    // the slash.
    const decisions = calls.filter(call => !call.startsWith('S1/'));
    expect([decisions, message()]).toEqual([
      ['S1', 'S1', 'S1', 'S1', 'submissions'],
      'Es ist ein Fehler aufgetreten. Bitte versuchen Sie es nochmal.',
    ]);
    // A failed decision must not leave the page locked: the next press has to reach the insurer
    // again.
    insurer.answers['S1'] = {};
    expect(await press('Rückfragen schließen')).toContain('S1');
  });

  // The view bean from the timeline was loaded just before, so opening it causes no call. After a
  // push message the page fetches the details at once.
  it.each([
    { how: 'from the timeline', isDeepLink: false, calls: [] },
    { how: 'by a push message', isDeepLink: true, calls: ['S1/receipts', 'S1/errors', 'S1/events'] },
  ])('follows the list of what was sent, when it was opened $how', async ({ isDeepLink, calls }) => {
    const { store, insurer, open, rest, texts } = await start({ isDeepLink });
    expect(await open(ASKED_BACK)).toEqual(calls);
    // Whichever way the page was opened, a list that is loaded later must reach it. The new status
    // is no error any more, so the hint disappears.
    insurer.answers['submissions'] = [{ ...ASKED_BACK, status: 'FINISHED_IM_SUCCESSFUL' }];
    store.dispatch(new LoadSubmissions());
    await rest();
    expect(texts('app-action-hint')).toEqual([]);
  });

  it('asks for the list once when the documents are unread', async () => {
    const { open } = await start();
    // The insurer's list keeps reporting the papers as unread. Were the page to check again after
    // its refresh, it would ask for the list without end; one call shows that it checks on
    // entering alone.
    const papers = { ...ASKED_BACK, read: false };
    expect((await open(papers)).filter(call => call === 'submissions')).toHaveLength(1);
  });

  it('shows an answer as soon as it is there, and marks it as read', async () => {
    const { store, open, rest, texts } = await start();
    await open({ ...ASKED_BACK, status: 'FINISHED_SETTLEMENT_SUCCESSFUL', claimIds: ['77'] });
    expect(texts('app-settlement-overview-entry')).toEqual([]);
    // The claim id '77' and the letter's '0077' belong together, so leading zeros must not count
    // in the comparison.
    store.dispatch(new AddDocuments([letter({ ordnungsbegriff: '0077', gelesen: false })]));
    await rest();
    // A second `rest` is needed: the first one answers calls before it redraws, and it is the
    // redrawing that runs the effect which marks the letter as read. Its call can therefore be
    // answered one round later.
    expect(await rest()).toContainEqual(expect.stringContaining('D1/silently'));
    expect(texts('app-settlement-overview-entry h2')).toEqual(['Ihre Leistungsabrechnung']);
  });

  it('begins anew with other documents that a push message leads to', async () => {
    const { store, open, rest, press, texts, steps } = await start();
    await open(ASKED_BACK);
    await press('1. Dokument (2 Seiten)');
    expect(texts('button[aria-expanded=true]')).toHaveLength(1);
    // The factory builds view beans for unsent documents. The copy is turned into sent, unread
    // ones by overriding the flags, and its id 'S2' is what tells the page that the documents have
    // changed.
    const other = { ...TestBed.inject(PaperViewsService).createViewBeanForUnsentSubmissionWithThumbnails(UNSENT, '', 'S2') };
    store.dispatch(new AddViewBean({ ...other, isUnsentSubmission: false, isRead: false, receipts: [] }));
    expect(await rest()).toContain('submissions');
    // No document is unfolded any more, and the page view is counted a second time, as if the page
    // had been newly opened.
    expect([texts('button[aria-expanded=true]'), steps]).toEqual([[], ['SubmissionOverviewPage', 'SubmissionOverviewPage']]);
  });

  it('is entered again when somebody returns from the questions, also with other documents', async () => {
    const { store, open, leave, steps } = await start();
    await open(ASKED_BACK);
    // The router's events are really a `Subject`, so the test can announce a navigation without
    // carrying one out.
    const events = TestBed.inject(Router).events as Subject<unknown>;
    const goTo = (url: string) => events.next(new NavigationEnd(1, url, url));
    const countViews = () => steps.filter(step => step === 'SubmissionOverviewPage').length;
    goTo(SUBMISSION_OVERVIEW_ROUTE_URL);
    // The questions now cover the page. Being covered is not an entry, hence still one view; the
    // return below makes it two.
    goTo(SUBMISSION_ERROR_INFORMATION_ROUTE_URL);
    expect(countViews()).toBe(1);
    goTo(SUBMISSION_OVERVIEW_ROUTE_URL);
    expect(countViews()).toBe(2);
    goTo(SUBMISSION_ERROR_INFORMATION_ROUTE_URL);
    // The documents change while the page is covered. This alone must not count as an entry, since
    // the return follows: the result is 3 views, not 4.
    store.dispatch(new AddViewBean(TestBed.inject(PaperViewsService).createViewBeanForUnsentSubmissionWithThumbnails(UNSENT, '', 'S2')));
    goTo(SUBMISSION_OVERVIEW_ROUTE_URL);
    expect(countViews()).toBe(3);
    // After leaving, the page is no longer in front. The way over the home tab must not count as a
    // return from the questions, because then Ionic itself calls the hooks.
    leave();
    goTo('/tabs/home');
    goTo(SUBMISSION_OVERVIEW_ROUTE_URL);
    expect(countViews()).toBe(3);
  });

  describe('with documents that could not be sent', () => {
    const item = { submission: { clientRequestId: 'C1' }, unsentSubmission: UNSENT } as unknown as ToBeSentSubmission;

    // Brings the page up with an item whose transmission has failed. The item has to be in the
    // queue before the page is shown, or the page would take it for finished and go back.
    async function openFailed(options?: Parameters<typeof start>[0]) {
      const app = await start(options);
      app.store.dispatch(new AddToBeSentSubmission(item));
      await app.rest();
      // The id is read from the store after the item was added, and the view bean is then created
      // with it. The page finds its queue item by this id; with another one the two would not
      // meet.
      const { id } = app.store.selectSnapshot(ToBeSentSubmissionsState.toBeSentSubmissions)[0]!;
      app.store.dispatch(new SwitchState(id, 'TRANSMISSION_FAILED'));
      app.store.dispatch(
        new AddViewBean(
          TestBed.inject(PaperViewsService).createViewBeanForUnsentSubmissionWithThumbnails(UNSENT, '05.03.2024-10:15:30', id),
        ),
      );
      await app.show();
      return { ...app, id };
    }

    it('sends them again and goes back', async () => {
      const { store, press, steps } = await openFailed();
      await press('Erneut senden');
      // Sending again puts the item back to 'UNSENT' in the queue. The page does not wait for the
      // transmission, it goes back right away.
      expect(store.selectSnapshot(ToBeSentSubmissionsState.toBeSentSubmissions)).toMatchObject([{ sentState: 'UNSENT' }]);
      expect(steps.at(-1)).toBe('back');
    });

    it('offers nothing while they are being sent after all, and goes back when they have arrived', async () => {
      const { store, id, rest, texts, steps } = await openFailed();
      expect(texts('ion-button')).toEqual(['Erneut senden', 'Einreichung verwerfen']);
      // The queue has taken the item up again by itself. Both buttons must go, because sending or
      // discarding now would interfere with a running transmission, but the page stays open.
      store.dispatch(new SwitchState(id, 'IN_TRANSMISSION'));
      await rest();
      expect([texts('ion-button'), texts('[role=status]').includes('Dokumente werden gesendet'), steps]).toEqual([
        [],
        true,
        ['SubmissionOverviewPage'],
      ]);
      // An unsent submission without its queue item is done with, whether sent or discarded, so
      // the page leaves.
      store.dispatch(new DeleteToBeSentSubmission(id));
      await rest();
      expect(steps.at(-1)).toBe('back');
    });

    it.each([
      { outcome: 'nothing, when it has succeeded', discard: async () => true, said: '' },
      { outcome: 'that it is too late', discard: async () => false, said: 'Dokumente werden gesendet' },
      {
        outcome: 'that it has failed',
        // A function, so that the promise is not rejected before the page calls it and can catch
        // the error.
        discard: () => Promise.reject(new Error('The storage is full')),
        said: 'Es ist ein Fehler aufgetreten. Bitte versuchen Sie es nochmal.',
      },
    ])('discards them when the user wants that, and says $outcome', async ({ discard, said }) => {
      const { id, press, steps, message } = await openFailed({ discard });
      await press('Einreichung verwerfen');
      // `slice(1)` drops the page view of the entry. What remains shows that the question comes
      // before the discarding, and that the id is that of the queue item.
      expect(steps.slice(1)).toEqual(['Einreichung verwerfen', `discard ${id}`]);
      // Without a message the text is undefined, which is compared as ''.
      expect(message() ?? '').toBe(said);
    });
  });
});
