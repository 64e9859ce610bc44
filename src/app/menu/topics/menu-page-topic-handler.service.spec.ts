/*
 * Tests the handler with real Ionic modals and a real store, while the menu, the browser, tracking
 * and the device are stubs. The start function builds the app and returns helpers: open waits
 * until a new modal is on top, close dismisses the top one with a role, and marked lists the
 * highlighted entries. The page table keeps its real settings but loads one small component for
 * each page, so the tests see the reactions that the table really defines. Since that table is
 * shared by all tests, spies on it have to be restored.
 */
import { ChangeDetectionStrategy, Component, ErrorHandler, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { MenuController } from '@ionic/angular/menu-controller';
import { settle, startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetUserIsVB } from '../../core/app-state/app.actions';
import { LogsState } from '../../core/logs/logs.state';
import { ToastList } from '../../core/messages/toast-list';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SetFaqPageCalledFrom, SetIsBrowser, SetMenuIsOpen, SetMenuPageCalledFrom } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { SetDistributionChannel } from '../../core/user-state/user.actions';
import { WebBrowser } from '../../device/other-apps/web-browser';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { PageNavigator } from '../../shell/navigation/page-navigator';
import { markItemAsSelected } from '../../ui/side-menu/side-menu';
import { MenuPageTopicHandlerService } from './menu-page-topic-handler.service';
import { TOPIC_PAGES, TopicPage, topicPages } from './topic-pages';

/**
 * Stands in for each topic page and prints two of its inputs, so a test can read from the text
 * what the handler passed. An input that was not given prints as nothing.
 */
@Component({ template: '{{ calledFromMenu() }} {{ presetValue() }}', changeDetection: ChangeDetectionStrategy.OnPush })
class AnyPage {
  readonly calledFromMenu = input<boolean>();
  readonly presetValue = input<number>();
  /**
   * Not printed, but declared because the handler passes it to the last page of the deletion, and
   * Angular reports an input that a component does not have.
   */
  readonly previousPostboxActivationState = input<boolean>();
}

/**
 * Title, action, place of call and closing reactions stay as they are in the real table; just the
 * loading is replaced.
 */
const pages = Object.fromEntries(
  Object.entries<TopicPage>(topicPages).map(([name, page]) => [name, { ...page, load: async () => AnyPage }]),
);

type Opens = (topics: MenuPageTopicHandlerService) => void;

describe('MenuPageTopicHandlerService', () => {
  // To be awaited first in each test, as it creates the menu entries and the handler.
  async function start() {
    // One mock serves both the menu controller and the menu helper, so its calls count the closing
    // of the menu by either way.
    const closeMenu = vi.fn(async () => true);
    const trackAction = vi.fn();
    const { store } = startTestApp([
      provideIonic({ animated: false, useSetInputAPI: true }),
      provideRouter([{ path: '**', component: AnyPage }]),
      { provide: TOPIC_PAGES, useValue: pages },
      { provide: MenuController, useValue: { close: closeMenu } },
      { provide: PageNavigator, useValue: { getCurrentRoute: async () => '/tabs/home' } },
      { provide: MenuHelper, useValue: { onCloseButtonClickedEvent: closeMenu } },
      { provide: WebtrekkService, useValue: { trackAction, trackPage: () => {} } },
      { provide: WebBrowser, useValue: { addListener: async () => ({ remove: async () => {} }), openInside: async () => {} } },
      {
        provide: DeviceInfoWrapperService,
        useValue: { getAppName: async () => 'Heltrava', getAppVersion: async () => '2.1.0', getVersionCode: async () => '42' },
      },
    ]);
    // Two plain buttons play the menu entries that the selectors '#one' and '#other' name.
    document.body.innerHTML = '<button id="one"></button><button id="other"></button>';
    const topics = TestBed.inject(MenuPageTopicHandlerService);
    const top = () => TestBed.inject(ModalController).getTop();
    const marked = () => Array.from(document.querySelectorAll('.selectedMenuItem'), ({ id }) => id);
    // The openers return nothing to wait for, so this compares the topmost modal before and after.
    const open = async (openPage: () => void) => {
      const before = await top();
      openPage();
      // A missing modal counts as unchanged: while nothing is on top, the comparison is of before
      // with itself, fails, and is tried again.
      await vi.waitFor(async () => expect((await top()) ?? before).not.toBe(before));
      return (await top())!;
    };
    // Returns once the page is no longer on top. What its closing sets off in the pages below may
    // still be under way.
    const close = async (role?: string) => {
      const page = (await top())!;
      await page.dismiss(undefined, role);
      await vi.waitFor(async () => expect(await top()).not.toBe(page));
    };
    return { store, topics, top, marked, open, close, closeMenu, trackAction };
  }

  // Runs after a failed test too, so that neither a faked clock nor leftover entries and modals
  // reach the next one.
  afterEach(() => {
    vi.useRealTimers();
    document.body.innerHTML = '';
  });

  it('opens a page once, with a name, a note of the visit and a place on the stack of pages', async () => {
    const { store, topics, marked, open, top, trackAction } = await start();
    // Both taps come before the page has loaded, so the handler does not yet know of a page moving
    // in. The second wish replaces the first, whose modal is removed without being shown, tracked
    // or logged.
    const page = await open(() => {
      topics.openSetupPage('#one');
      topics.openSetupPage('#one');
    });
    expect(marked()).toEqual(['one']);
    expect(trackAction).toHaveBeenCalledExactlyOnceWith('MenuPageTopicHandlerService.Setup');
    expect(page.shadowRoot?.querySelector('[role=dialog]')?.ariaLabel).toBe('Weitere Einstellungen');
    expect(store.selectSnapshot(LogsState.getLogStatements)).toEqual([expect.stringContaining('[VISITED_PAGE] - SetupPage')]);
    // The answer tells whether there was a page to close. That it is false further down shows that
    // the closed page has left the stack.
    expect(TestBed.inject(ModalHandlerService).closeTopmostModal()).toBe(true);
    await vi.waitFor(async () => expect(await top()).toBeUndefined());
    expect(TestBed.inject(ModalHandlerService).closeTopmostModal()).toBe(false);
  });

  // The taps follow a first tap on the settings while that page is still loading; opened names the
  // pages that may be logged after it.
  it.each<{ meanwhile: string; taps: Opens[]; opened: string[] }>([
    { meanwhile: 'nothing', taps: [], opened: ['SetupPage'] },
    { meanwhile: 'the menu was closed', taps: [topics => topics.closeMenuOverlay()], opened: [] },
    { meanwhile: 'another page was chosen', taps: [topics => topics.openLegalPage('#other')], opened: ['LegalPage'] },
    {
      meanwhile: 'another page was chosen and then the first one again',
      taps: [topics => topics.openLegalPage('#other'), topics => topics.openSetupPage('#one')],
      opened: ['SetupPage'],
    },
  ])('opens a page that has loaded slowly if it is still wanted: $meanwhile', async ({ taps, opened }) => {
    const { store, topics, open, close } = await start();
    // This visit is logged too, which is why the expected list begins with 'FaqPage'.
    await open(() => topics.openFAQPage());
    await close();
    // Holds back the loading of the settings until all taps are done, so the order of events does
    // not depend on timing.
    let arrive = () => {};
    const arrived = new Promise<void>(resolve => (arrive = resolve));
    const load = vi.spyOn(TestBed.inject(TOPIC_PAGES).SetupPage, 'load').mockImplementation(() => arrived.then(() => AnyPage));
    const create = vi.spyOn(TestBed.inject(ModalController), 'create');
    [(topics: MenuPageTopicHandlerService) => topics.openSetupPage('#one'), ...taps].forEach(tap => tap(topics));
    arrive();
    // The order matters: a modal is created after its page has loaded, so the results of create
    // are complete only when those of load have been awaited and the follow-up work has settled.
    for (const calls of [load, create]) {
      await Promise.all(calls.mock.results.map(({ value }) => value));
      await settle();
    }
    // A visit is logged when a page is shown, not when it is loaded, so a page that was dropped
    // leaves no trace here.
    const visits = store.selectSnapshot(LogsState.getLogs).map(({ text }) => text);
    expect(visits).toEqual(['FaqPage', ...opened]);
    // Without this the next tests would get the held-back loader from the shared page table.
    vi.restoreAllMocks();
  });

  it('leaves no entry marked whose page cannot be loaded, and tells why', async () => {
    const { topics, marked } = await start();
    const failure = new Error('offline');
    // Silenced, because the error is expected here and is checked by the call.
    const handleError = vi.spyOn(TestBed.inject(ErrorHandler), 'handleError').mockImplementation(() => {});
    vi.spyOn(TestBed.inject(TOPIC_PAGES).SetupPage, 'load').mockRejectedValue(failure);
    topics.openSetupPage('#one');
    // The mark is set at the tap, before the loading fails. Without this check the empty list at
    // the end would prove nothing.
    expect(marked()).toEqual(['one']);
    await vi.waitFor(() => expect(handleError).toHaveBeenCalledExactlyOnceWith(failure));
    // Needs no waiting of its own, since the handler takes the mark off before it reports the
    // error.
    expect(marked()).toEqual([]);
    vi.restoreAllMocks();
  });

  // Each row opens a page and closes it with a role, or with none; marked is what must be left. An
  // opener without a selector leaves the mark on '#other' alone, and a backdrop must act like the
  // way back to the menu. Where the menu closes with the page, no entry stays marked, not even
  // '#other'.
  it.each<{ page: string; opens: (topics: MenuPageTopicHandlerService) => void; role?: string; marked: string[]; closesMenu?: boolean }>([
    { page: 'settings', opens: topics => topics.openSetupPage('#one'), role: 'backToMenu', marked: [] },
    { page: 'settings', opens: topics => topics.openSetupPage('#one'), role: 'backdrop', marked: [] },
    { page: 'settings', opens: topics => topics.openSetupPage('#one'), role: 'closeMenu', marked: [], closesMenu: true },
    { page: 'settings', opens: topics => topics.openSetupPage('#one'), marked: ['one'] },
    { page: 'questions', opens: topics => topics.openFAQPage(), role: 'backToMenu', marked: ['other'] },
    { page: 'contact form', opens: topics => topics.openContactFormPage('#one'), marked: [] },
    { page: 'reactivation', opens: topics => topics.openUndeleteAccountPage('#one'), role: 'closeMenu', marked: [], closesMenu: true },
    { page: 'reactivation from home', opens: topics => topics.openUndeleteAccountPage(), role: 'closeMenu', marked: ['other'] },
    { page: 'deletion', opens: topics => topics.openDeleteAccountConfirmPage(), role: 'backToMenu', marked: ['other'] },
    { page: 'deletion', opens: topics => topics.openDeleteAccountSuccessPage(true), role: 'closeMenu', marked: [], closesMenu: true },
  ])('leaves $marked marked when the $page closes with $role', async ({ opens, role, marked: left, closesMenu = false }) => {
    const { topics, marked, open, close, closeMenu } = await start();
    // Set before the opening, so that the rows without a selector show whether the handler touches
    // a mark that is not its own.
    markItemAsSelected('#other');
    await open(() => opens(topics));
    await close(role);
    // Compared as one pair: for the settings closed with 'closeMenu' it is no mark and one call,
    // for the reactivation from home it is '#other' and no call.
    expect([marked(), closeMenu.mock.calls.length]).toEqual([left, closesMenu ? 1 : 0]);
  });

  // The pages are opened on top of each other in the order of the list, and the role closes the
  // last one.
  it.each<{ from: string; role: string; opens: Opens[] }>([
    {
      from: 'contact page',
      role: 'closeMenu',
      opens: [topics => topics.openFeedbackDispatcherPage('#one'), topics => topics.openContactPage()],
    },
    {
      from: 'last page of the deletion',
      role: 'backToMenu',
      opens: [
        topics => topics.openDeleteAccountInfoPage('#one'),
        topics => topics.openDeleteAccountConfirmPage(),
        topics => topics.openDeleteAccountSuccessPage(),
      ],
    },
  ])('closes the menu from the $from through the pages below', async ({ role, opens }) => {
    const { topics, top, open, close, closeMenu } = await start();
    // One after the other, because a page that is chosen while another is loading would replace it
    // instead of lying above it.
    for (const openPage of opens) {
      await open(() => openPage(topics));
    }
    await close(role);
    // The pages below are dismissed one by one after the top one has gone, so this has to be
    // waited for. Exactly one call shows that just the lowest page closes the menu.
    await vi.waitFor(() => expect(closeMenu).toHaveBeenCalledOnce());
    expect(await top()).toBeUndefined();
  });

  it('lets only the topmost page be used, and gives the window its title', async () => {
    const { topics, open, close } = await start();
    // With no page open the title comes from the current route, so there has to be one.
    await TestBed.inject(Router).navigateByUrl('/tabs/home');
    // Plays the menu that lies below the pages, and whose entries must be out of reach while one
    // of them is open.
    document.body.insertAdjacentHTML('beforeend', '<app-menu-page><button id="entry"></button></app-menu-page>');
    const entry = document.getElementById('entry')!;
    // The inert attribute works on everything inside an element, so it may sit on any ancestor.
    const isShutOff = (element: Element) => element.closest('[inert]') !== null;
    // Gives the title first and then one flag for each element, true where it is shut off.
    const state = (...elements: Element[]) => [document.title, ...elements.map(isShutOff)];
    // Gives the focus a place to return to, which the last line of the test checks.
    entry.focus();
    const feedback = (await open(() => topics.openFeedbackDispatcherPage('#one'))).querySelector('.ion-page')!;
    expect(state(entry, feedback)).toEqual(['Kundenfeedback – Heltrava', true, false]);
    const contact = (await open(() => topics.openContactPage())).querySelector('.ion-page')!;
    expect(state(entry, feedback, contact)).toEqual(['Valdoria Service-Hotline – Heltrava', true, true, false]);
    await close('backToMenu');
    // Closing the upper page frees just the one beneath it; the menu stays shut off as long as a
    // page is open.
    expect(state(entry, feedback)).toEqual(['Kundenfeedback – Heltrava', true, false]);
    await close('backToMenu');
    // The last page has gone: the route's title is back and the menu can be used again.
    expect(state(entry)).toEqual(['Heltrava', false]);
    expect(document.activeElement).toBe(entry);
  });

  it('keeps a page with something typed open when somebody clicks beside it', async () => {
    const { topics, open, top } = await start();
    const page = await open(() => topics.openFeedbackPage('none'));
    // Carries the class that Angular gives a changed control, so no real form is needed.
    page.insertAdjacentHTML('beforeend', '<textarea class="ng-dirty"></textarea>');
    // Ionic answers false when the modal refuses to close. The same page must then still be on
    // top.
    expect(await page.dismiss(undefined, 'backdrop')).toBe(false);
    expect(await top()).toBe(page);
    // The typed text holds the page against a click beside it, not against leaving it on purpose.
    expect(await page.dismiss(undefined, 'backToMenu')).toBe(true);
  });

  it('tells the feedback form where it was opened', async () => {
    const { topics, open, marked, closeMenu } = await start();
    // 'none' matches no element, but it is a selector all the same, so the form is told that it
    // comes from the menu while no entry gets marked.
    expect((await open(() => topics.openFeedbackPage('none'))).textContent?.trim()).toBe('true');
    expect(marked()).toEqual([]);
    // This way passes no selector, so the form gets false, and with it the preset value 5.
    const afterDeletion = await open(() => topics.closeOpenPopUpsAndOpenFeedbackPage());
    // One call with true shows that the menu was told to close; the text shows both inputs.
    expect([closeMenu.mock.calls, afterDeletion.textContent?.trim()]).toEqual([[[true]], 'false 5']);
  });

  describe('the place where a support page was called', () => {
    it('is kept while a page of its kind is open, and forgotten with the last one', async () => {
      const { store, topics, open, close } = await start();
      // Reads both places together, the contact page's first.
      const places = () => [SessionState.contactPageCalledFrom, SessionState.faqPageCalledFrom].map(place => store.selectSnapshot(place));
      // Set by hand, because the handler itself notes the place for the contact pages but not for
      // the questions.
      store.dispatch(new SetFaqPageCalledFrom('/tabs/home'));
      await open(() => topics.openFAQPage());
      await open(() => topics.openContactPage());
      await open(() => topics.openAppSupportPage());
      expect(store.selectSnapshot(SessionState.selectedSupportTopic)).toEqual({ id: 'general' });
      // Closes the contact form. The contact page below it is of the same kind, so its place is
      // kept.
      await close('backToMenu');
      expect(places()).toEqual(['/tabs/home', '/tabs/home']);
      // Now the last contact page goes and its place with it, while that of the questions stays
      // until their own page closes.
      await close('backToMenu');
      expect(places()).toEqual(['', '/tabs/home']);
      await close('backToMenu');
      expect(places()).toEqual(['', '']);
    });

    it('is forgotten when the user leaves the support pages by any road, and the menu its own when it closes', async () => {
      const { store, topics } = await start();
      const place = () => store.selectSnapshot(SessionState.menuPageCalledFrom);
      const goTo = (route: string) => TestBed.inject(Router).navigateByUrl(route);
      // Sets up the watching of menu and route; without it nothing would be forgotten on a
      // navigation.
      await topics.initialize();
      store.dispatch(new SetMenuPageCalledFrom('/support/help'));
      await goTo('/support/help');
      // From one support page to another, so the place has to survive.
      await goTo('/support/faq');
      expect(place()).toBe('/support/help');
      await goTo('/tabs/timeline');
      expect(place()).toBe('');

      // The place is set before the menu opens, as it would be in use. Opening must not clear it,
      // only closing.
      store.dispatch([new SetMenuPageCalledFrom('/tabs/timeline'), new SetMenuIsOpen(true)]);
      expect(place()).toBe('/tabs/timeline');
      store.dispatch(new SetMenuIsOpen(false));
      expect(place()).toBe('');
    });
  });

  it('takes the mark off the imprint although the browser tells nothing', async () => {
    const { topics, marked } = await start();
    // The clock is faked before the imprint is opened, so that the handler's waiting runs on it.
    vi.useFakeTimers();
    // Not awaited: the promise settles after a second on the faked clock, which moves only in the
    // lines below.
    void topics.openImprint('#one');
    // The stubbed browser never calls its listeners, so just the time limit can take the mark off,
    // and not a millisecond early.
    await vi.advanceTimersByTimeAsync(999);
    expect(marked()).toEqual(['one']);
    await vi.advanceTimersByTimeAsync(1);
    expect(marked()).toEqual([]);
  });

  // In the browser the name is fixed and the app's version is left out. A missing channel shows as
  // a question mark, and an advisor gets an additional text after a line break.
  it.each([
    { isBrowser: true, channel: 'B', isAdvisor: false, version: 'Webpostfach - B' },
    { isBrowser: true, channel: undefined, isAdvisor: false, version: 'Webpostfach - ?' },
    { isBrowser: false, channel: 'E', isAdvisor: true, version: /^Heltrava - 2\.1\.0 \(42\) - E<br\/>.*als Vermögensberater angemeldet/ },
  ])('shows the version "$version"', async ({ isBrowser, channel, isAdvisor, version }) => {
    const { store, topics } = await start();
    store.dispatch([new SetIsBrowser(isBrowser), new SetDistributionChannel(channel), new SetUserIsVB(isAdvisor)]);
    await topics.openVersionPopUp('#one');
    expect(TestBed.inject(ToastList).current()).toMatchObject({ title: 'App Version', message: expect.stringMatching(version) });
  });
});
