/*
 * Checks the home page against a real store, with routing, tracking and the tenant replaced. Each
 * test calls a common start function, which fills the store, renders the page and hands back
 * helpers for reading and tapping it. State is then changed by dispatching actions, and the
 * expectations look at the rendered text, the recorded calls or the store.
 */
import { TestBed } from '@angular/core/testing';
import { startTestAppWithBackend } from '../../testing/test-backend';
import { WebtrekkService } from '../core/analytics/webtrekk.service';
import { SetElectronicHealthRecordStatus } from '../core/app-state/app.actions';
import { HELTRAVA_CONFIG, Tenant, levelConfig } from '../core/config/level-config';
import { AddClosedHint, ClearClosedHints, SetContentForNewsCard, UserLoggedIn } from '../core/session-state/session.actions';
import { SessionState } from '../core/session-state/session.state';
import { SetAuthLevel, SetDateOfAccountDeletion, SetDistributionChannel, SetNameOfUser } from '../core/user-state/user.actions';
import { MenuPageTopicHandlerService } from '../menu/topics/menu-page-topic-handler.service';
import { RoutingHandlerService } from '../shell/navigation/routing-handler.service';
import { SetSubmissionsLoadedAtStartup } from '../postbox/entries/timeline-entries.actions';
import { TimelineViewModelState } from '../postbox/entries/timeline-view-model.state';
import { HomePage } from './home.page';

describe('HomePage', () => {
  interface Circumstances {
    tenant?: Tenant;
    listsAreRead?: boolean;
  }

  // The position becomes the id: newsFor('ea', 'bs') gives id 0 with the title "Für ea" and id 1
  // with "Für bs".
  const newsFor = (...names: string[]) => names.map((name, id) => ({ id, name, type: 'CMArticle', title: `Für ${name}` }));

  // Without arguments the tenant is VALDORIA and the postbox lists count as read. The providers
  // have to be set before the page is created, as it injects them while it is constructed.
  async function start({ tenant = 'VALDORIA', listsAreRead = true }: Circumstances = {}) {
    const navigate = vi.fn();
    const trackAction = vi.fn();
    const { store } = startTestAppWithBackend([
      { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } },
      { provide: RoutingHandlerService, useValue: { navigate } },
      { provide: MenuPageTopicHandlerService, useValue: {} },
      { provide: WebtrekkService, useValue: { trackAction } },
    ]);
    // Dispatched before the page exists, so that its first rendering already sees the channel, the
    // level and the news.
    store.dispatch([
      new SetDistributionChannel('E'),
      new SetAuthLevel('1'),
      ...(listsAreRead ? [new SetSubmissionsLoadedAtStartup()] : []),
      new SetContentForNewsCard(newsFor('ea', 'bs')),
    ]);
    const fixture = TestBed.createComponent(HomePage);
    const page: HTMLElement = fixture.nativeElement;
    await fixture.whenStable();
    // Queried anew on each call, since buttons come and go as the state changes.
    const buttons = () => [...page.querySelectorAll('button')];
    return {
      page,
      store,
      navigate,
      trackAction,
      // Waits until the page has been rendered again, so that an expectation can follow at once.
      dispatch: async (...actions: object[]) => {
        store.dispatch(actions);
        await fixture.whenStable();
      },
      // Takes the first button whose text contains the name. If there is none, the call throws and
      // the test fails.
      tap: (name: string) =>
        buttons()
          .find(({ textContent }) => textContent.includes(name))!
          .click(),
      titles: () => [...page.querySelectorAll('app-news-slide .title')].map(({ textContent }) => textContent),
      asksForRegistration: () => page.textContent.includes('Bitte schließen Sie Ihre Registrierung ab.'),
      // Compares the whole text or label, not a part of it. Otherwise "schließen" would also be
      // found in "Registrierung abschließen", and a missing close button would go unnoticed.
      offers: (name: string) => buttons().some(button => [button.textContent.trim(), button.ariaLabel].includes(name)),
    };
  }

  it('greets with the name exactly as it is written, and without one when it could not be read', async () => {
    const { page, dispatch } = await start();
    expect(page.querySelector('h1, .photo .placeholder')).toBeNull();
    await dispatch(new SetNameOfUser('Mara', 'Albrecht', 'Mara <b>Albrecht</b>'));
    // The tags have to appear as text. Were they read as markup, textContent would be "Mara
    // Albrecht," without them.
    expect(page.querySelector('h1')?.textContent).toBe('Mara <b>Albrecht</b>,');
  });

  // Each row pairs an action that hides the request with one that brings it back, which shows that
  // the page follows the state in both directions.
  it.each([
    { reason: 'the account is activated', action: new SetAuthLevel('2'), undo: new SetAuthLevel('1') },
    { reason: 'the account will be deleted', action: new SetDateOfAccountDeletion('01.01.2030'), undo: new SetDateOfAccountDeletion(null) },
    { reason: 'it was closed, until the next login', action: new AddClosedHint('authlevelHomepage'), undo: new ClearClosedHints() },
    { reason: 'it was closed on a protected page', action: new AddClosedHint('authlevel'), undo: new ClearClosedHints() },
  ])('asks to finish the registration, except when $reason', async ({ action, undo }) => {
    const { dispatch, asksForRegistration } = await start();
    // Checked first, so that the absence further down can only come from the action.
    expect(asksForRegistration()).toBe(true);
    await dispatch(action);
    expect(asksForRegistration()).toBe(false);
    await dispatch(undo);
    expect(asksForRegistration()).toBe(true);
  });

  // The two flags stand for the button that opens the registration and the one that closes the
  // hint. The first row names no tenant and so gets the default of the start function.
  it.each<{ tenant?: Tenant; offered: boolean[]; news: string[] }>([
    { offered: [true, true], news: ['Für ea'] },
    { tenant: 'OSTRELA', offered: [true, false], news: ['Für ea', 'Für bs'] },
  ])('offers what the brand allows: %j', async ({ offered, news, ...settings }) => {
    const { titles, offers } = await start(settings);
    expect(['Registrierung abschließen', 'schließen'].map(offers)).toEqual(offered);
    expect(titles()).toEqual(news);
  });

  it('shows no news before the postbox has found its height, which would push them down', async () => {
    // The news are in the store here as well; only the action for the lists is left out, so the
    // slider can be missing for no other reason.
    const { page, dispatch } = await start({ listsAreRead: false });
    expect(page.querySelector('app-news-slider')).toBeNull();
    await dispatch(new SetSubmissionsLoadedAtStartup());
    expect(page.querySelector('app-news-slider')).not.toBeNull();
  });

  it('waits a moment for the coverage, and then shows the news for it, also when it comes late', async () => {
    // Has to come before the page is created, so that timeouts set during its construction are
    // already under the control of the test. Other timers stay real.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    try {
      const { titles, dispatch } = await start();
      await dispatch(new UserLoggedIn(), new SetContentForNewsCard(newsFor('ea', 'ef', 'es')));
      // Nothing is shown while the coverage is still open, not even the item that needs none.
      expect(titles()).toEqual([]);
      vi.advanceTimersByTime(3000);
      // Brings the page up to date at once after the timeouts have fired, without waiting for a
      // scheduled rendering.
      TestBed.tick();
      expect(titles()).toEqual(['Für ea']);
      // The late answer replaces the provisional choice: permission adds "ef" to "ea", and its
      // refusal swaps "ef" for "es".
      await dispatch(new SetElectronicHealthRecordStatus({ electronicHealthPermission: true }));
      expect(titles()).toEqual(['Für ea', 'Für ef']);
      await dispatch(new SetElectronicHealthRecordStatus({ electronicHealthPermission: false }));
      expect(titles()).toEqual(['Für ea', 'Für es']);
    } finally {
      // Runs after a failed expectation too, so that the fake timeouts do not leak into later
      // tests.
      vi.useRealTimers();
    }
  });

  it('leads to the timeline, the activation code and the news', async () => {
    const { store, tap, navigate, trackAction } = await start();
    tap('Postfach');
    tap('Registrierung abschließen');
    tap('Für ea');
    // The last call also carries a state of undefined, which toEqual ignores.
    expect(navigate.mock.calls).toEqual([
      [['/tabs/timeline'], { replaceUrl: true }, false],
      [['/enter-activation-code'], { replaceUrl: true, state: { continueToEvkConsent: true, continueToDocumentConsent: false } }],
      [['/news'], { replaceUrl: true }],
    ]);
    expect(trackAction.mock.calls.flat()).toEqual(['HomePage.Dashboard.general', 'HomePage.ActionHintComponent.Open', 'HomePage.News']);
    // The second argument of map keeps the store as "this" inside selectSnapshot.
    expect([TimelineViewModelState.postboxInfoActionAtStartup, SessionState.selectedTabPage].map(store.selectSnapshot, store)).toEqual([
      'general',
      '/tabs/timeline',
    ]);
    expect(store.selectSnapshot(SessionState.getContentForCurrentNewsCardIndex)?.title).toBe('Für ea');
  });
});
