/*
 * Checks how the app answers the back button, closes what lies above a page and signs out. The
 * services around the routing are replaced by fakes that write what they are asked to do into one
 * shared list, so the tests can compare both the steps and their order. A second list names what
 * is open at the moment; closing something takes it out of there and notes a step. The store is a
 * real one, and its actions put the app into the state a test needs.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { settle, startTestApp } from '../../../testing/test-app';
import { PresetUsernameForAccountUserData } from '../../account/device-registration/device-registration.actions';
import { DeviceRegistrationState } from '../../account/device-registration/device-registration.state';
import { SetTanValidUntil } from '../../account/login/login-webpostfach-tan-request.actions';
import { LoginWebpostfachTanRequestState } from '../../account/login/login-webpostfach-tan-request.state';
import { LoginHandlerService } from '../../backend/account/login-handler.service';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { ToasterService } from '../../core/messages/toaster.service';
import { LoadingService } from '../../core/overlay/loading.service';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { AlertController, ModalController, PopoverController } from '../../core/overlay/overlay-controllers';
import { AppStateWrapperService } from '../../core/platform/app-state-wrapper.service';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { DisableRouting, SetIsBrowser, SetRequestNewLogin, UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { AppInitializationHandlerService } from '../../core/start-up/app-initialization-handler.service';
import { AppActivity } from '../../device/app-activity';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { GuidedTourService } from '../../ui/tour/guided-tour.service';
import { BackNavigation } from './back-navigation';
import { KnowledgeOverlayService } from './knowledge-overlay.service';
import { RoutingHandlerService } from './routing-handler.service';

describe('RoutingHandlerService', () => {
  /** `open` names what lies on top of the page. */
  async function start(route = '/tabs/home', open: string[] = []) {
    const steps: string[] = [];
    // Makes a fake method that notes its step when it is called and then resolves with the answer,
    // by way of the comma operator.
    const note = (step: string, answer?: unknown) => async () => (steps.push(step), answer);
    // Closes a thing if it is open and tells whether it was. Nothing is noted for a thing that is
    // not open, so a needless attempt to close it leaves no trace in the steps.
    const take = (thing: string) => {
      const isOpen = open.includes(thing);
      // The list is changed in place, because the fakes and the calling test hold the same array.
      // The filtered copy is made before splice empties the list.
      open.splice(0, open.length, ...open.filter(other => other !== thing));
      // push returns the new length, which is at least 1 here, so the comparison only turns it
      // into true.
      return isOpen && steps.push(`close ${thing}`) > 0;
    };
    // Keeps each listener that is registered, so that one registered twice would also be called
    // twice.
    const pressBack = { listeners: [] as (() => void)[] };
    // Notes the role after the closing, which shows with what result the menu page was dismissed.
    const menuPage = { dismiss: async (_: unknown, role: string) => take('menu page') && steps.push(role) };
    // Like the overlay controllers, it yields an overlay only while one is open; the list is asked
    // anew at each call.
    const topmost = (thing: string) => ({ getTop: async () => (open.includes(thing) ? { dismiss: async () => take(thing) } : undefined) });
    const { store } = startTestApp([
      { provide: BackNavigation, useValue: { stepBack: note('back'), isLeaving: () => open.includes('page that leaves') } },
      { provide: AppActivity, useValue: { onBackButton: async (listener: () => void) => pressBack.listeners.push(listener) } },
      { provide: AppStateWrapperService, useValue: { moveToBackground: note('to background') } },
      { provide: DeviceInfoWrapperService, useValue: { isAndroid: async () => true } },
      { provide: EventEmitterService, useValue: { emitBackButtonClicked: () => steps.push('tell the page') } },
      {
        provide: ToasterService,
        useValue: {
          noteUserAction: () => {},
          abortActiveToastWithButtons: () => take('question'),
          closeActiveToastWithYesNoButtons: () => take('question'),
          // Leaves the question open, so that the next press of the back button finds it on top,
          // and keeps the callback for "Ja" until a test calls it. The first argument is skipped,
          // as no test looks at it.
          presentToastWithYesNoButtons: (...[, text, id, yes]: any[]) => (
            steps.push(`${id}: ${text}`),
            open.push('question'),
            (answerYes = yes)
          ),
        },
      },
      { provide: ModalHandlerService, useValue: { closeTopmostModal: () => take('modal'), closeAllModals: () => take('modal') } },
      { provide: ModalController, useValue: { getTop: async () => (open.includes('menu page') ? menuPage : undefined) } },
      { provide: AlertController, useValue: topmost('error') },
      { provide: PopoverController, useValue: topmost('notice') },
      { provide: SideMenuService, useValue: { isOpen: async () => open.includes('menu'), close: async () => take('menu') } },
      { provide: GuidedTourService, useValue: { close: () => take('tour') } },
      { provide: KnowledgeOverlayService, useValue: { closeTopmost: () => take('article') } },
      { provide: LoginHandlerService, useValue: { logoutUser: note('sign out') } },
      {
        provide: AppInitializationHandlerService,
        useValue: { resetState: note('reset'), initializeApp: note('start up'), generateDeviceIdIfNecessary: note('new device id') },
      },
      {
        provide: NavController,
        useValue: {
          // The state is written into the step as well, which lets the tests tell a logout that
          // moves the app to the background from one that does not.
          navigateForward: async ([page]: string[], { state }: any) => steps.push(`${page} ${JSON.stringify(state)}`),
          navigateBack: async ([page]: string[]) => steps.push(`back to ${page}`),
        },
      },
    ]);
    // Each test begins signed in; one that needs the opposite signs out later.
    store.dispatch(new UserLoggedIn());
    // The fake toaster assigns this variable although it stands further up. That works because a
    // question is presented only after this line has run.
    let answerYes = () => {};
    const routing = TestBed.inject(RoutingHandlerService);
    // The route is fixed for the whole test, since no real navigation takes place behind the
    // fakes.
    vi.spyOn(routing, 'getCurrentRoute').mockResolvedValue(route);
    await routing.initialize();
    // The second call must not register another listener: otherwise a single press would be
    // answered twice and the steps would appear double.
    await routing.initialize();
    const press = async () => {
      pressBack.listeners.forEach(listener => listener());
      await settle();
      // Hands out the steps and empties the list, so that each press shows only what it caused
      // itself. Tests that do not press read the list directly and find all steps since the start.
      return steps.splice(0);
    };
    // Wrapped in a function so that the callback present at the time of the call is used, and not
    // the empty one from the beginning.
    return { store, routing, steps, press, answerYes: () => answerYes() };
  }

  const question = 'RoutingHandlerService.Logout: Möchten Sie sich abmelden?';

  // One press closes one layer at most, and the rows with two layers fix which goes first: the
  // tour before the question, the question before the menu, the menu before a modal, and a page of
  // the menu before the menu itself. With nothing open the route decides: '/tabs/timeline' asks
  // about signing out, '/tabs/contract/abroad' goes back and '/register-user' does nothing. On
  // '/record-submission' a modal is left to the page, while a question, a notice or an article is
  // still closed.
  it.each([
    ['/tabs/timeline', [], [question]],
    ['/tabs/timeline', ['modal'], ['close modal']],
    ['/tabs/contract', ['page that leaves'], []],
    ['/tabs/home', ['tour', 'question'], ['close tour']],
    ['/tabs/timeline', ['question', 'menu'], ['close question']],
    ['/tabs/home', ['error', 'notice'], ['close error']],
    ['/tabs/home', ['menu', 'modal'], ['close menu']],
    ['/tabs/home', ['menu', 'menu page'], ['close menu page', 'backToMenu']],
    ['/tabs/contract/abroad', ['modal'], ['close modal']],
    ['/tabs/contract/abroad', [], ['back']],
    ['/tabs/contract/request-certificate', ['menu'], ['close menu']],
    ['/record-submission', ['question'], ['close question']],
    ['/record-submission', ['notice', 'modal'], ['close notice']],
    ['/record-submission', ['modal'], ['tell the page']],
    ['/record-submission', ['article', 'modal'], ['close article']],
    ['/register-user', [], []],
    ['/register-user', ['modal'], ['close modal']],
    ['/login', [], ['to background', 'back']],
  ])('answers the back button on %s with %j on top', async (route, open, expected) => {
    // The list is copied because closing removes entries from it, which would otherwise change the
    // row of the table.
    expect(await (await start(route, [...open])).press()).toEqual(expected);
  });

  it.each(['/tabs/health', '/tabs/health/ignore-loginstate'])(
    'asks on %s too, but leads to the login whoever is signed out',
    async route => {
      const { store, press } = await start(route);
      expect(await press()).toEqual([question]);
      // The question from the first press is still open, so the second press closes it instead of
      // asking again.
      expect(await press()).toEqual(['close question']);
      void TestBed.inject(LoadingService).presentLoading();
      // While the loading overlay is up the press is passed on to the page, and neither a question
      // nor a navigation follows.
      expect(await press()).toEqual(['tell the page']);
      await TestBed.inject(LoadingService).dismissLoading(true);
      store.dispatch(new UserLoggedOut());
      // Without a user there is nothing to sign out from, so the login is opened without a
      // question.
      expect(await press()).toEqual(['back to /login']);
    },
  );

  it('closes all that lies above the page before the app leads elsewhere', async () => {
    const open = ['tour', 'question', 'modal', 'menu'];
    const { routing, steps } = await start('/tabs/home', open);
    await routing.closeOverlays();
    // The array passed to start is the one the fakes empty, so it shows what is left. Four things
    // were open and four steps are expected; their order is not fixed here.
    expect([open, steps.length]).toEqual([[], 4]);
  });

  // A changed form holds the user on the page. '/record-submission' does so even with an untouched
  // form.
  it.each([
    { route: '/tabs/home', form: 'ng-pristine', may: true },
    { route: '/tabs/home', form: 'ng-dirty', may: false },
    { route: '/record-submission', form: 'ng-pristine', may: false },
  ])('lets the app lead away from $route with the form "$form": $may', async ({ route, form, may }) => {
    const { routing } = await start(route);
    const element = document.createElement('form');
    element.className = form;
    // An element has no boxes where the DOM is run without layout; the one box given here makes
    // the form count as displayed.
    element.getClientRects = () => [{}] as unknown as DOMRectList;
    document.body.append(element);
    expect(await routing.mayLeavePage()).toBe(may);
    element.remove();
  });

  it('ignores the back button after an insecure connection', async () => {
    const { store, press } = await start('/startup-error', ['question']);
    store.dispatch(new DisableRouting());
    // Even the open question stays, although a press would close it on other pages.
    expect(await press()).toEqual([]);
  });

  it('signs out on "Ja", closes what is open and puts the app into the background', async () => {
    const { routing, steps, answerYes } = await start('/tabs/home', ['modal']);
    // This only asks. The sign-out itself waits for the callback that the next line calls in place
    // of a tap on "Ja".
    await routing.logoutUser();
    answerYes();
    await settle();
    // The sign-out comes before the closing, and the login page comes last, when nothing lies
    // above it any more.
    expect(steps).toEqual([question, 'sign out', 'close question', 'close modal', '/login {"moveToBackground":true}']);
  });

  it('runs the steps of a logout once for all who ask', async () => {
    const { store, routing, steps } = await start();
    store.dispatch(new SetRequestNewLogin(true));
    // Both calls are made before either has finished, and they share one run: one sign-out and one
    // way to the login instead of two of each.
    await Promise.all([routing.executeLogoutUserSteps(), routing.executeLogoutUserSteps(true)]);
    expect(steps).toEqual(['sign out', '/login {"moveToBackground":false}']);
    await routing.executeLogoutUserSteps();
    // Sharing ends with the run. The later call goes through both steps again, which makes 2 + 2 =
    // 4.
    expect(steps.length).toBe(4);
  });

  it('asks nothing more while it signs out', async () => {
    const { routing, press } = await start('/tabs/home');
    // Not awaited, so that the press falls into the running logout. The steps that appear are
    // those of the logout alone, without a question.
    void routing.executeLogoutUserSteps();
    expect(await press()).toEqual(['sign out', '/login {"moveToBackground":false}']);
  });

  it('signs out behind the page about an insecure connection, which stays', async () => {
    const { store, routing, steps } = await start('/startup-error');
    store.dispatch(new DisableRouting());
    await routing.executeLogoutUserSteps();
    // The sign-out still takes place, but no step to the login follows, since routing has been
    // disabled.
    expect(steps).toEqual(['sign out']);
  });

  it('starts afresh in a browser', async () => {
    const { store, routing, steps } = await start();
    // Leaves an e-mail address and a time limit in the store, so that the checks below can show
    // both are gone after the logout.
    store.dispatch([new SetIsBrowser(true), new PresetUsernameForAccountUserData('mara@example.de'), new SetTanValidUntil(1)]);
    await routing.executeLogoutUserSteps();
    expect(store.selectSnapshot(DeviceRegistrationState.accountUserDataFormModel).eMail).toBe('');
    expect(store.selectSnapshot(LoginWebpostfachTanRequestState.tanValidUntil)).toBeUndefined();
    // The app is reset and started again before the login opens. As the reset is only a fake that
    // notes its step, the values checked above must have been cleared by something else.
    expect(steps).toEqual(['sign out', 'reset', 'start up', 'new device id', '/login {"moveToBackground":false}']);
  });
});
