/*
 * Drives the page with requests that the tests answer by hand, and looks at the three places where
 * the user can learn of the outcome: the status text on the page, the current toast and the
 * recorded routes. A test calls start, opens a page, orders a letter or enters a code, and then
 * answers the open request. As the timers are faked, what waits for one goes on only when pass
 * moves the clock. Leaving is a mere event here, so the work of a left page runs on and its late
 * news can be observed.
 */
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ShowMessageService } from '../../core/messages/show-message.service';
import { ToastList } from '../../core/messages/toast-list';
import { LoadingService } from '../../core/overlay/loading.service';
import { AppStateWrapperService } from '../../core/platform/app-state-wrapper.service';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SetAuthLevel } from '../../core/user-state/user.actions';
import { Display } from '../../device/display';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { EnterActivationCodePage } from './enter-activation-code.page';

const ON_ITS_WAY = 'Der Freischaltcode ist unterwegs.';
/**
 * Milliseconds after an unanswered order at which the tests expect the app's second request to be
 * open.
 */
const UNTIL_NEXT_TRY = 5000;

/** Mara is on the page where she can enter the code, or order the letter with it. */
describe('The letter with the activation code', () => {
  // Just these four are faked. Date, microtasks and animation frames stay real.
  beforeEach(() => vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] }));
  afterEach(() => vi.useRealTimers());

  async function start() {
    const routes: string[] = [];
    const { store, backend } = startTestAppWithBackend([
      withNgxsFormPlugin(),
      { provide: LoadingService, useValue: { isShown: () => false, presentLoading: async () => {}, dismissLoading: async () => {} } },
      { provide: Display, useValue: {} },
      { provide: AppStateWrapperService, useValue: { changeSession: (action: () => unknown) => action() } },
      {
        provide: RoutingHandlerService,
        useValue: {
          getRoutingExtrasState: () => undefined,
          setContactPageCalledFromRoute: async () => {},
          // Keeps the path alone, so a test in which nobody is led anywhere compares with an empty
          // list.
          navigate: async ([route]: string[]) => routes.push(route!),
        },
      },
    ]);
    TestBed.inject(ShowMessageService).initialize();
    // The async variant also lets promises settle between the timers. Without that, a chain of
    // answer, next request and toast would stop halfway.
    const pass = (time = 1000) => vi.advanceTimersByTimeAsync(time);
    const signIn = async (eMail: string) => {
      await TestBed.inject(DataOwnerService).signedIn(eMail);
      store.dispatch([new SetAuthLevel('1'), new UserLoggedIn()]);
    };
    await signIn('mara@example.org');
    const open = async () => {
      const fixture = TestBed.createComponent(EnterActivationCodePage);
      const page: HTMLElement = fixture.nativeElement;
      // Ionic's outlet gives this class to its pages. The component is created without an outlet
      // here, so it is added by hand.
      page.classList.add('ion-page');
      await pass();
      return {
        // The component is not destroyed, so its pending promises still continue and have to
        // notice by themselves that the page was left.
        leave: () => page.dispatchEvent(new Event('ionViewWillLeave')),
        order: async () => {
          page.querySelector<HTMLElement>('#requestActivationCodeId')!.click();
          await pass();
        },
        enter: async (code: string) => {
          const field = page.querySelector<HTMLInputElement>('#activationCodeId')!;
          field.value = code;
          field.dispatchEvent(new Event('input'));
          await pass();
          page.querySelector('form')!.dispatchEvent(new Event('submit'));
          await pass();
        },
        news: () => page.querySelector('ion-content > [role=status]')!.textContent.trim(),
      };
    };
    return {
      ...{ store, backend, routes, pass, signIn, open },
      /** The code "" is no answer of the gateway: what was asked for may have been done. */
      answer: async (end: string, code?: string) => {
        // '823' becomes a 401 with that ErrorCode in its body, no code at all a 200 with an empty
        // body, and "" a 504 with an empty body.
        const status = code ? 401 : code === '' ? 504 : 200;
        // expectOne throws unless exactly one open request matches, so an answer also proves that
        // nothing was sent twice.
        backend.expectOne(({ url }) => url.endsWith(end)).flush(code ? { ErrorCode: code } : {}, { status, statusText: 'Answer' });
        // Far shorter than UNTIL_NEXT_TRY, so the first failure can be looked at before the second
        // try starts.
        await pass(100);
      },
      notice: () => {
        const toast = TestBed.inject(ToastList).current();
        return toast?.kind === 'plain' ? toast.message : '';
      },
    };
  }

  // News on the page and a toast exclude each other in these rows: the letter is told of in one
  // place, never in both.
  it.each([
    { name: 'orders it', isLeft: false, code: undefined, news: ON_ITS_WAY, notice: '' },
    { name: 'orders it after the page was left', isLeft: true, code: undefined, news: '', notice: ON_ITS_WAY },
    { name: 'finds it ordered', isLeft: false, code: '823', news: '', notice: ON_ITS_WAY },
    { name: 'fails, too', isLeft: false, code: '850', news: '', notice: 'Fehlercode' },
  ])("takes the place of the failure when the app's second try $name", async ({ isLeft, code, news, notice }) => {
    const app = await start();
    const page = await app.open();
    await page.order();
    await app.answer('/reqauthlevel', '');
    expect(app.notice()).toContain('Fehlercode');
    if (isLeft) {
      page.leave();
    }
    await app.pass(UNTIL_NEXT_TRY);
    await app.answer('/reqauthlevel', code);
    await app.pass();
    expect(page.news()).toContain(news);
    expect(app.notice()).toContain(notice);
    // toContain('') holds for any text, so the checks above prove nothing for an empty
    // expectation. This one compares whether the texts are empty.
    expect([!page.news(), !app.notice()]).toEqual([!news, !notice]);
  });

  it('is ordered once when somebody leaves before the answer, comes back, and asks for it again', async () => {
    const app = await start();
    const former = await app.open();
    await former.order();
    former.leave();
    const page = await app.open();
    await page.order();
    // Both pages have asked by now, yet a single request may be open. Its success shows on the
    // present page and brings no toast from the former one.
    await app.answer('/reqauthlevel');
    expect([page.news(), app.notice(), app.routes]).toEqual([expect.stringContaining(ON_ITS_WAY), '', []]);
    await page.order(); // another one
    // The user asks although a letter is on its way (823), and is therefore led to the contact
    // page.
    await app.answer('/reqauthlevel', '823');
    expect(app.routes).toEqual(['/support/contact']);
  });

  // The third wrong code needs two answers: 920 refuses it, and the order that follows by itself
  // succeeds. The text for 950 does not say what has failed, so its toast carries the page's
  // title.
  it.each([
    {
      name: 'the third wrong code',
      answers: [['/confirmauthlevel', '920'], ['/reqauthlevel']],
      notice: 'Ein neuer Freischaltcode ist per Post',
    },
    { name: 'a wrong code', answers: [['/confirmauthlevel', '918']], notice: 'Der Freischaltcode ist falsch.' },
    { name: 'a code that cannot be checked', answers: [['/confirmauthlevel', '950']], notice: '<b>Freischaltcode eingeben</b>' },
    { name: 'the right code', answers: [['/confirmauthlevel']], notice: 'Freischalten erfolgreich.' },
  ])('tells whoever has left the page after $name what has become of it', async ({ answers, notice }) => {
    const app = await start();
    const page = await app.open();
    await page.enter('12345678');
    page.leave();
    // One after the other, as the order for a new letter is sent only once the refusal has
    // arrived.
    for (const [end, code] of answers) {
      await app.answer(end!, code);
    }
    await app.pass();
    expect([app.notice(), app.routes]).toEqual([expect.stringContaining(notice), []]);
  });

  it.each([
    { next: 'paul@example.org', notice: '' },
    { next: 'mara@example.org', notice: 'Freischalten erfolgreich.' },
  ])('signs nobody in again who has signed out before the answer, and tells $next: "$notice"', async ({ next, notice }) => {
    const app = await start();
    const page = await app.open();
    await page.enter('12345678');
    // Signing out comes while the code is still being checked, so the success arrives when the
    // visit that began the check is over.
    app.store.dispatch(new UserLoggedOut());
    page.leave();
    await app.answer('/confirmauthlevel');
    // Fails if a request is still open, which a login started after the sign-out would be.
    app.backend.verify();
    // The news belongs to Mara: it waits for her next login, and Paul does not get to see it.
    await app.signIn(next);
    await app.pass();
    expect(app.notice()).toContain(notice);
    expect(!app.notice()).toBe(!notice);
  });
});
