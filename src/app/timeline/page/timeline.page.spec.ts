/*
 * Tests the timeline page as a whole, with the real store and list, and fakes for routing,
 * tracking, sending and notices. `open` fills the store as described by `Circumstances`, creates
 * the page and returns helpers to read the texts on it. What the fakes are asked to do goes into
 * one shared array, `steps`, so that tests can check its order, too. Time is faked: after each
 * change a test has to call `rest`, or the page has not caught up yet.
 */
import { TestBed } from '@angular/core/testing';
import { Actions, ofActionDispatched } from '@ngxs/store';
import { letter, submission } from '../../../testing/papers';
import { settle, startTestApp } from '../../../testing/test-app';
import { tabPages } from '../../app.tab-pages';
import { DeepLinkHandlerService } from '../../backend/push/deep-link-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { LoadSubmissions, ScrollPageToTop, StopLoadSubmissions, UserLoggedIn } from '../../core/session-state/session.actions';
import { SetAuthLevel, SetPostboxActivated } from '../../core/user-state/user.actions';
import { EyecatchersHandlerService } from '../../notices/eyecatchers-handler.service';
import { EyecatcherClosed, HideEyecatcher } from '../../notices/eyecatchers.actions';
import { idFirstTimeDocumentMergeInfoRead } from '../../notices/eyecatchers.model';
import { MenuPageTopicHandlerService } from '../../menu/topics/menu-page-topic-handler.service';
import { AddDocuments } from '../../postbox/lists/documents.actions';
import { AddSentSubmissions } from '../../postbox/lists/sent-submissions.actions';
import { PaperViewsService } from '../../postbox/views/paper-views.service';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { ToBeSentSubmissionHandlerService } from '../../submission/queue/to-be-sent-submission-handler.service';
import { SelectFilterEntries, SetFilterActive } from '../filter/timeline-filter.actions';
import { TimelineFilterService } from '../filter/timeline-filter.service';
import { ProcessingTimeHandlerService } from '../forecast/processing-time-handler.service';
import * as Timeline from '../../postbox/entries/timeline-entries.actions';
import { TimelineHandlerService } from '../../postbox/entries/timeline-handler.service';
import { TimelineViewModelState } from '../../postbox/entries/timeline-view-model.state';
import { PaperList, PostboxInfoAction } from '../../postbox/entries/timeline-view.model';
import { TimelinePage } from './timeline.page';

/**
 * What holds when the page opens. The defaults in `open` describe a user with one letter and one
 * submission whose lists have all been read.
 */
interface Circumstances {
  action?: PostboxInfoAction;
  /** Null before the consents have been read. */
  receivesLetters?: boolean | null;
  /**
   * Each text serves as both id and subject, so a card can be recognised by its title.
   */
  letters?: string[];
  submissions?: string[];
  /** Has not been told yet that answers stand with what they answer. */
  isNewToAnswers?: boolean;
  authLevel?: string;
  /** Lists that are still to come, or could not be read. */
  missing?: PaperList[];
  /**
   * A failed list also counts as not read, unless `missing` says otherwise.
   */
  failed?: PaperList[];
  /** Shows nothing but what is unread. */
  isFiltered?: boolean;
  /** While a page below the same tab was in sight. */
  isTabTapped?: boolean;
}

const ALL_LISTS: PaperList[] = ['submissions', 'serviceRequests', 'documents'];
const READ = {
  submissions: Timeline.SetSubmissionsLoadedAtStartup,
  serviceRequests: Timeline.SetServiceRequestsLoadedAtStartup,
  documents: Timeline.SetDocumentsLoadedAtStartup,
};

describe('TimelinePage', () => {
  beforeEach(() => {
    // This observer does not call back, so no test may wait for a change of size.
    vi.stubGlobal('ResizeObserver', class { observe = () => {}; disconnect = () => {}; }); // prettier-ignore
    vi.useFakeTimers();
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  async function open(circumstances: Circumstances = {}) {
    const { action, receivesLetters = true, letters = ['Brief'], submissions = ['S1'], isNewToAnswers = false } = circumstances;
    // `failed` has to stand before `missing`, which takes it as its default.
    const { authLevel = '2', failed = [], missing = failed, isFiltered = false, isTabTapped = false } = circumstances;
    const steps: string[] = [];
    // The promise of the forecast never settles, so an opened page has to show its list without
    // it.
    const { store } = startTestApp([
      provideIonic(),
      { provide: WebtrekkService, useValue: { trackAction: (name: string) => steps.push(name), trackPage: () => {} } },
      { provide: RoutingHandlerService, useValue: { navigate: async () => true } },
      { provide: PaperViewsService, useValue: {} },
      { provide: ToBeSentSubmissionHandlerService, useValue: { startAutomaticRetryOfFailedSubmissions: async () => steps.push('retry') } },
      { provide: ProcessingTimeHandlerService, useValue: { initializeProcessingTimeForecast: () => new Promise(() => {}) } },
      { provide: MenuPageTopicHandlerService, useValue: {} },
      {
        provide: EyecatchersHandlerService,
        useValue: {
          // With no content found, the notice is made from text instead, and its id lands in
          // `steps`.
          getEyecatcherContentNode: async () => null,
          addEyecatcherFromCms: () => {},
          addEyecatcherFromText: (id: string) => steps.push(id),
        },
      },
      {
        provide: DeepLinkHandlerService,
        useValue: { navigateToPageOfSubmission: async (id: string) => steps.push(`open ${id}`) },
      },
    ]);
    await TestBed.inject(TimelineHandlerService).initialize();
    // The login stands here because the list ignores entries while nobody is logged in. All of
    // this happens before the page exists, so the tap on the tab and the requested view are things
    // it finds, not things it sees happen.
    store.dispatch([
      new UserLoggedIn(),
      new SetAuthLevel(authLevel),
      ...(receivesLetters === null ? [] : [new SetPostboxActivated(receivesLetters)]),
      new AddSentSubmissions(submissions.map(submissionId => submission({ submissionId, claimIds: ['123'] }))),
      new AddDocuments(letters.map(betreff => letter({ documentid: betreff, betreff }))),
      ...ALL_LISTS.filter(list => !missing.includes(list)).map(list => new READ[list]()),
      ...failed.map(list => new Timeline.SetListFailed(list, true)),
      new Timeline.SetPostboxInfoActionAtStartup(action),
      ...(isNewToAnswers ? [] : [new HideEyecatcher(idFirstTimeDocumentMergeInfoRead)]),
      new ScrollPageToTop(isTabTapped ? 'timeline' : ''),
    ]);
    const filterUnread = () => {
      store.dispatch(new SelectFilterEntries('EntryState', [{ type: 'EntryState', value: 'unread', active: true }]));
      store.dispatch(new SetFilterActive(true));
    };
    if (isFiltered) {
      // The filter offers what it has collected from the entries. An open page collects them
      // itself, but here there is none yet, so it must be done by hand before a choice is made.
      TestBed.inject(TimelineFilterService).collectAllFilterEntries(store.selectSnapshot(TimelineViewModelState.entries));
      filterUnread();
    }
    const fixture = TestBed.createComponent(TimelinePage);
    const page: HTMLElement = fixture.nativeElement;
    // A second of faked time lets timers and debounced changes run; after that the drawing is
    // waited for.
    const rest = async () => {
      await vi.advanceTimersByTimeAsync(1000);
      await fixture.whenStable();
    };
    await rest();
    const texts = (selector: string) => [...page.querySelectorAll(selector)].map(({ textContent }) => textContent!.trim());
    return { store, steps, page, rest, fixture, texts, filterUnread, cards: () => texts('app-timeline-entry .title') };
  }

  it.each(['timeline', 'timeline/timeline'] as const)('is found at /tabs/%s', async path => {
    expect(await tabPages[path]!()).toBe(TimelinePage);
  });

  // `shown` begins with the label of the selected tab, followed by the titles of the cards.
  // Without letters and without receiving any, no tab is drawn, so the card stands alone. With the
  // unread filter, 'general' keeps the filter and finds 0 letters, while 'inbox' and 'outbox' show
  // theirs in spite of it.
  it.each<Circumstances & { shown: string[] }>([
    { shown: ['Eingang', 'Brief'] },
    { action: 'inbox', shown: ['Eingang', 'Brief'] },
    { action: 'outbox', shown: ['Ausgang', 'Ihre Dokumente'] },
    { action: 'questions', shown: ['Ausgang', 'Ihre Dokumente'] },
    { action: 'general', receivesLetters: false, shown: ['Ausgang', 'Ihre Dokumente'] },
    { action: 'inbox', receivesLetters: false, shown: ['Eingang', 'Brief'] },
    // Without tabs nobody could leave the inbox again.
    { action: 'inbox', receivesLetters: false, letters: [], shown: ['Ihre Dokumente'] },
    // The user has hidden some papers, but not those to which the app leads.
    { action: 'general', isFiltered: true, shown: ['Eingang\u00A0(0)'] },
    { action: 'inbox', isFiltered: true, shown: ['Eingang', 'Brief'] },
    { action: 'outbox', isFiltered: true, shown: ['Ausgang', 'Ihre Dokumente'] },
  ])('opens with $shown: $action, $receivesLetters, $letters', async ({ shown, ...circumstances }) => {
    const { store, texts, cards } = await open(circumstances);
    expect([...texts('[role=tab][aria-selected=true]'), ...cards()]).toEqual(shown);
    // A request that has been served is put back to 'general', so the next visit does not repeat
    // it.
    expect(store.selectSnapshot(TimelineViewModelState.postboxInfoActionAtStartup)).toBe('general');
  });

  const loading = 'Ihre Dokumente werden geladen';
  const failure = 'Ihre Dokumente konnten nicht vollständig geladen werden.';
  const noLetters = 'Aktuell sind keine Dokumente im Eingang.';
  const invitation = 'Ohne Porto und Papier - Ihr digitales Postfach!';

  // What matters is the list behind the selected tab. If the documents are missing, the empty
  // inbox says it is loading; if only the service requests are missing, it may already say that
  // there are no letters. The invitation needs more: nothing may be left that could still bring
  // papers. At level 1 the documents are not waited for, but the submissions are.
  it.each<Circumstances & { says: string[] }>([
    { missing: ALL_LISTS, submissions: [], letters: [], says: [loading] },
    { missing: ['documents'], letters: [], says: [loading] },
    { missing: ['serviceRequests'], letters: [], says: [noLetters] },
    { missing: ['serviceRequests'], submissions: [], letters: [], receivesLetters: false, says: [loading] },
    { missing: ['documents'], submissions: [], letters: [], authLevel: '1', says: [invitation] },
    { missing: ['submissions'], submissions: [], letters: [], authLevel: '1', says: [loading] },
    { failed: ALL_LISTS, submissions: [], letters: [], says: [failure] },
    { failed: ['documents'], letters: [], says: [failure] },
    { failed: ['submissions'], letters: [], says: [noLetters] },
    { failed: ['serviceRequests'], action: 'outbox', says: [failure] },
    { submissions: [], letters: [], says: [invitation] },
    { says: [] },
  ])('claims nothing about lists that have not been read: %j', async ({ says, ...circumstances }) => {
    const { texts } = await open(circumstances);
    // The selector covers title, paragraphs and placeholders at once, so a second message next to
    // the expected one would fail the test.
    expect(texts('app-new-pagetitle h1, .entries p, app-card-placeholders [role=status]')).toEqual(says);
  });

  it('asks again for lists that have failed at each visit, and when it is told to', async () => {
    const { fixture, page, rest } = await open({ failed: ['documents'], letters: [] });
    const asked = vi.fn();
    // Subscribed after the page has opened, so the two calls expected are those of the visit and
    // the button below.
    TestBed.inject(Actions).pipe(ofActionDispatched(Timeline.ReadFailedListsAgain)).subscribe(asked);
    // The hooks of Ionic are called by hand here and further down, as the page stands in no outlet
    // that would do it.
    fixture.componentInstance.ionViewWillEnter();
    page.querySelector<HTMLElement>('app-secondary-button ion-button')!.click();
    await rest();
    expect(asked).toHaveBeenCalledTimes(2);
  });

  it('shows what it is asked for later, too, and otherwise stays as it was left', async () => {
    const { store, fixture, rest, texts } = await open();
    const ask = async (action: PostboxInfoAction) => {
      store.dispatch(new Timeline.SetPostboxInfoActionAtStartup(action));
      await rest();
      return texts('[role=tab][aria-selected=true]').join();
    };
    expect(await ask('questions')).toBe('Ausgang');
    // When the page first opens these two lead to the inbox. Later they ask for nothing in
    // particular, so the outbox stays.
    for (const action of ['general', 'inboxKeepPosition'] as const) expect(await ask(action)).toBe('Ausgang');
    const isAnswered = () => store.selectSnapshot(TimelineViewModelState.postboxInfoActionAtStartup) === 'general';
    expect([await ask('inbox'), isAnswered()]).toEqual(['Eingang', true]);
    expect([await ask('questions'), isAnswered()]).toEqual(['Ausgang', true]);

    // Behind another page it cannot scroll yet.
    fixture.componentInstance.ionViewDidLeave();
    // The tab changes at once, but the request stays open until the page is back in sight and can
    // scroll.
    expect([await ask('inbox'), isAnswered()]).toEqual(['Eingang', false]);
    fixture.componentInstance.ionViewWillEnter();
    expect(isAnswered()).toBe(true);
  });

  it('goes to its top when its tab is tapped, though not for a tap that has led to it', async () => {
    const tapTab = () => store.dispatch(new ScrollPageToTop('timeline'));
    const { store, page, rest } = await open({ isTabTapped: true });
    const scrollToTop = vi.fn(async () => {});
    // Replaced on the element itself, so that calls can be counted without any real scrolling.
    page.querySelector('ion-content')!.scrollToTop = scrollToTop;
    // The second round dispatches the same name again: each tap has to count, although its value
    // is no different from the one before.
    for (const times of [1, 2]) {
      tapTab();
      await rest();
      expect(scrollToTop).toHaveBeenCalledTimes(times);
    }
  });

  it('stays with what it was asked for later when the consents come late', async () => {
    const { store, rest, texts } = await open({ receivesLetters: null, action: 'general' });
    // Asked while the consents are unknown. When they arrive, the page must not fall back to
    // 'general', which would select the inbox.
    store.dispatch(new Timeline.SetPostboxInfoActionAtStartup('questions'));
    await rest();
    store.dispatch(new SetPostboxActivated(true));
    await rest();
    expect(texts('[role=tab][aria-selected=true]')).toEqual(['Ausgang']);
  });

  it('leaves its list alone for the one change that was announced, unless it has none yet', async () => {
    const { store, rest, cards } = await open({ letters: ['A'] });
    const receive = async (...subjects: string[]) => {
      store.dispatch(new AddDocuments(subjects.map(betreff => letter({ documentid: betreff, betreff }))));
      await rest();
      return cards();
    };
    store.dispatch(new Timeline.SetDoNotRefreshVirtualScrollForNextTick());
    // The announced change is skipped and the announcement used up, so B does not appear. The next
    // change builds the list as usual. `AddDocuments` replaces the letters, hence C alone and not
    // B and C.
    expect(await receive('B')).toEqual(['A']);
    expect(await receive('C')).toEqual(['C']);
    // `open` starts an app of its own, so the first has to go.
    TestBed.resetTestingModule();

    const empty = await open({ letters: [], submissions: [] });
    expect(empty.texts('h1')).toEqual(['Ohne Porto und Papier - Ihr digitales Postfach!']);
    // The same announcement, but an empty list has nothing worth keeping in sight, so it is built
    // at once.
    empty.store.dispatch([new Timeline.SetDoNotRefreshVirtualScrollForNextTick(), new AddDocuments([letter({ betreff: 'D' })])]);
    await empty.rest();
    expect(empty.cards()).toEqual(['D']);
  });

  it('no longer shows papers as being sent when the list of the insurer could not be read after it', async () => {
    const { store, rest, texts } = await open({ action: 'outbox' });
    // Writes the queue straight into the state and leaves the rest of it as it is, so nothing is
    // really sent.
    const queue = (...submissions: object[]) => store.reset({ ...store.snapshot(), toBeSentSubmissions: { submissions } });
    queue({ id: 'Q1', sentState: 'IN_TRANSMISSION', sentDate: '06.03.2024-10:00:00', transmissionFailedCount: 0 });
    await rest();
    store.dispatch(new Timeline.SetDoNotRefreshVirtualScrollForNextTick());
    queue();
    store.dispatch(new LoadSubmissions());
    await rest();
    // The paper has left the queue, but its change was announced, so the list keeps it next to S1.
    expect(texts('app-timeline-entry')).toHaveLength(2);
    // Ends the loading without new submissions. The entries do not change, so the end of the
    // loading itself has to make the outdated list build again.
    store.dispatch(new StopLoadSubmissions());
    await rest();
    expect(texts('app-timeline-entry')).toHaveLength(1);
  });

  it('shows its list as soon as that is drawn, and leaves none hidden when the page is left before', async () => {
    const { store, fixture } = await open();
    const isHidden = () => store.selectSnapshot(TimelineViewModelState.hideVirtualScroll);
    const change = async () => {
      store.dispatch(new AddDocuments([letter({ betreff: 'A' })]));
      // Not `rest`: the list has to be built but not drawn yet, because drawing would show it
      // again.
      await settle();
      expect(isHidden()).toBe(true);
    };
    await change();
    // Draws once, which is what the list waits for before it is shown.
    TestBed.tick();
    expect(isHidden()).toBe(false);
    await change();
    // Nothing has been drawn since the second change. The store outlives the page, so the list
    // would stay hidden for the next one if leaving did not show it.
    fixture.destroy();
    expect(isHidden()).toBe(false);
  });

  it('leads to documents that could not be sent, also past a filter, and sends them again', async () => {
    const { store, steps, page, rest, cards, filterUnread } = await open();
    const failed = { id: 'Q1', sentState: 'TRANSMISSION_FAILED', sentDate: '06.03.2024-10:00:00', transmissionFailedCount: 0 };
    store.reset({ ...store.snapshot(), toBeSentSubmissions: { submissions: [failed] } });
    // S1 is read and would be hidden by this. That its card is there after the click shows that
    // the filter has been lifted.
    filterUnread();
    await rest();
    page.querySelector<HTMLElement>('[role=alert] [role=button]')!.click();
    await rest();
    expect(cards()).toEqual(['1. Versandversuch', 'Ihre Dokumente']);
    page.querySelector<HTMLElement>('#resendButtonId')!.click();
    await rest();
    // Back in the queue with its count raised from 0 to 1.
    expect(store.snapshot().toBeSentSubmissions.submissions).toMatchObject([{ sentState: 'UNSENT', transmissionFailedCount: 1 }]);
    expect(steps.map(name => name.replace('TimelinePage.', ''))).toEqual(['scrollToUnsentSubmission', 'Filter', 'RetrySending']);
  });

  it.each<Circumstances & { how: string; refresh: (page: HTMLElement) => void; steps: string[] }>([
    {
      how: 'is pulled down, and closes the control at once',
      // Dispatched by hand in place of a real pull.
      refresh: page => page.querySelector('ion-refresher')!.dispatchEvent(new CustomEvent('ionRefresh')),
      steps: ['TimelinePage.ManualRefresh', 'retry', 'closed'],
    },
    {
      how: 'is told to by mouse or keyboard, also without papers',
      refresh: page => page.querySelector<HTMLElement>('app-refresh-button button')!.click(),
      steps: ['TimelinePage.ManualRefresh', 'retry'],
      ...{ letters: [], submissions: [] },
    },
  ])('asks for everything anew when it $how', async ({ refresh, steps: expected, ...circumstances }) => {
    const { store, steps, page, rest } = await open(circumstances);
    // Has to be in place before the refresh. It is replaced in both cases, so the button is also
    // shown not to close a control that was never opened.
    page.querySelector('ion-refresher')!.complete = async () => void steps.push('closed');
    refresh(page);
    await rest();
    expect(steps).toEqual(expected);
    // Nothing answers the requests in this test, so all three are still marked as loading.
    expect(store.snapshot().session).toMatchObject({ loadSubmissions: true, loadDocuments: true, loadServiceRequests: true });
  });

  it('has its filter from the start, and counts nothing before the first papers have come', async () => {
    const { store, texts, rest } = await open({ missing: ALL_LISTS, submissions: [], letters: [] });
    store.dispatch(new SetFilterActive(true));
    await rest();
    // The filter is active, yet the tabs carry no (0): before the lists have been read, a zero
    // would be a claim.
    expect(texts('app-filter, [role=tab]')).toEqual(['Filtern nach', 'Eingang', 'Ausgang']);
  });

  it('counts what the filter leaves in each tab', async () => {
    const { store, page, rest, texts } = await open({ letters: ['A', 'B'] });
    expect(texts('[role=tab]')).toEqual(['Eingang', 'Ausgang']);
    expect(page.querySelector('[role=tabpanel]')!.getAttribute('aria-label')).toBe('Eingang');
    store.dispatch(new SelectFilterEntries('EntryState', [{ type: 'EntryState', value: 'unread', active: true }]));
    // No `SetFilterActive` is dispatched here: after the choice it is the click on the header that
    // has to bring the counts about.
    page.querySelector<HTMLElement>('app-filter .header')!.click();
    await rest();
    // A, B and S1 have all been read, so nothing is left in either tab.
    expect(texts('[role=tab]')).toEqual(['Eingang\u00A0(0)', 'Ausgang\u00A0(0)']);
    expect(texts('[role=tabpanel] p')).toEqual(['Für den ausgewählten Filter gibt es kein Ergebnis.']);
  });

  it('tells that answers now stand with what they answer, and opens the first', async () => {
    const { store, steps, rest } = await open({ isNewToAnswers: true, action: 'outbox' });
    expect(steps).toEqual([idFirstTimeDocumentMergeInfoRead]);
    // Closing the notice this way is what leads on to S1; until then the notice is the one step
    // recorded.
    store.dispatch(new EyecatcherClosed(idFirstTimeDocumentMergeInfoRead, true));
    await rest();
    expect(steps.slice(1)).toEqual(['open S1']);
  });
});
