/*
 * Tests both steps of the web login against a faked backend and a clock that the tests move by
 * hand. The first tests cover how remaining minutes are counted and when the login handler may use
 * a code again. Those of the code page open it with a chosen validity, submit codes through the
 * DOM, answer the requests to `/auth` and look at the navigation, the messages and the field. Most
 * state goes into the store directly, so the login page itself is not needed.
 */
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { Store } from '@ngxs/store';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { MessageState } from '../../core/messages/message.state';
import { ToasterService } from '../../core/messages/toaster.service';
import { LoadingService } from '../../core/overlay/loading.service';
import { ChangeAppActiveState, UserLoggedIn } from '../../core/session-state/session.actions';
import { Display } from '../../device/display';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { AfterLoginHandlerService } from '../login/after-login-handler.service';
import { minutesLeft } from '../login/code-validity';
import { SetTanValidUntil } from '../login/login-webpostfach-tan-request.actions';
import { PreAllocateEmailInLoginForm, SetPasswordInLoginForm } from '../login/login.actions';
import { LoginWebpostfachTanRedeemPage } from './login-webpostfach-tan-redeem.page';
import { WebpostfachLoginHandlerService } from './webpostfach-login-handler.service';

const MINUTE = 60_000;
const SECOND = 1000;

// Only the date and the intervals are faked. Timeouts stay real, so code that waits for one goes
// on by itself, while minutes pass only when a test says so.
beforeEach(() => vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] }));
afterEach(() => vi.useRealTimers());

// The minute that is running counts in full, so 30 seconds give 1, and 85 whole minutes give 86.
// No code, an expired one and one that ends right now all give 0.
it.each([
  [undefined, 0],
  [-1, 0],
  [0, 0],
  [30 * SECOND, 1],
  [30 * MINUTE - SECOND, 30],
  [85 * MINUTE, 86],
])('shows a code that is valid for %s ms more as one of %s minutes', (timeLeft, minutes) => {
  expect(minutesLeft(timeLeft === undefined ? undefined : Date.now() + timeLeft, 90)).toBe(minutes);
});

describe('The login to the web mailbox', () => {
  // Starts the app with a backend that waits for the test to answer. What would move pages, show
  // toasts or follow a login is replaced.
  function start() {
    const navigate = vi.fn(async () => true);
    // Calls its fourth argument at once, as if the user had accepted the toast the moment it
    // appeared.
    const presentToastWithAcceptButton = vi.fn((...[, , , accept]: Parameters<ToasterService['presentToastWithAcceptButton']>) => accept());
    const app = startTestAppWithBackend([
      { provide: Display, useValue: {} },
      { provide: MenuHelper, useValue: {} },
      { provide: RoutingHandlerService, useValue: { navigate } },
      { provide: ToasterService, useValue: { presentToastWithAcceptButton, withdrawToast: () => {} } },
      {
        provide: AfterLoginHandlerService,
        // Of all that follows a login only the action remains. The store is looked up when
        // `execute` runs, not while the providers are still being put together.
        useFactory: () => ({ execute: async () => TestBed.inject(Store).dispatch(new UserLoggedIn()) }),
      },
      withNgxsFormPlugin(),
    ]);
    // Puts the credentials where the login handler reads them, as typing into the login form
    // would.
    const fillIn = (eMail: string, password: string) =>
      app.store.dispatch([new PreAllocateEmailInLoginForm(eMail), new SetPasswordInLoginForm(password)]);
    return { ...app, navigate, presentToastWithAcceptButton, fillIn, webLogin: TestBed.inject(WebpostfachLoginHandlerService) };
  }

  // The first row differs from the stored login by spaces and a capital letter and still counts as
  // the same. The last one is at the very end of the 30 minutes, when nothing is left; after 29
  // minutes the code can still be used.
  it.each([
    ['the same credentials', ' Mara@example.org ', 'Sommer2026 ', 29, true],
    ['another person', 'paul@example.org', 'Sommer2026', 29, false],
    ['another password, which may be wrong', 'mara@example.org', 'Winter2026', 29, false],
    ['a code that has expired', 'mara@example.org', 'Sommer2026', 30, false],
  ])('uses a code again, or not, for %s', async (_, eMail, password, minutesLater, isPending) => {
    const { backend, fillIn, webLogin } = start();
    fillIn('mara@example.org', 'Sommer2026');
    // Not awaited yet: the promise settles only after the request below has its answer.
    const login = webLogin.loginUser();
    // The backend reports a sent code as a 401 with the code 108. For the login handler this is a
    // success, so the promise resolves and the validity is stored.
    backend.expectOne(({ url }) => url.endsWith('/auth')).flush({ ErrorCode: '108' }, { status: 401, statusText: 'Code sent' });
    await login;
    // The full 30 and not 31, although a running minute counts in full.
    expect(webLogin.minutesLeft()).toBe(30);
    vi.advanceTimersByTime(minutesLater * MINUTE);
    fillIn(eMail, password);
    expect(webLogin.isTanPending()).toBe(isPending);
  });

  it('remembers no code when none was sent', async () => {
    const { store, backend, fillIn, webLogin } = start();
    // An earlier code that is still valid. The 0 at the end shows that a refused login has removed
    // it, too.
    store.dispatch(new SetTanValidUntil(Date.now() + MINUTE));
    fillIn('mara@example.org', 'Winter2026');
    // The expectation is attached before the answer comes, so that the rejection never goes
    // unhandled.
    const outcome = expect(webLogin.loginUser()).rejects.toMatchObject({ error: { ErrorCode: '102' } });
    backend.expectOne(({ url }) => url.endsWith('/auth')).flush({ ErrorCode: '102' }, { status: 401, statusText: 'Refused' });
    await outcome;
    expect(webLogin.minutesLeft()).toBe(0);
  });

  describe('on the page of the code', () => {
    const backToLogin = [['/loginWebpostfach'], { replaceUrl: true, state: { reason: 'webpostfachTanExpired' } }];

    // Opens the page as if a code had been sent that is valid for so many minutes more. With 0 it
    // ends at this moment and counts as expired.
    async function openPage(minutes: number) {
      const app = start();
      app.fillIn('mara@example.org', 'Sommer2026');
      app.store.dispatch(new SetTanValidUntil(Date.now() + minutes * MINUTE));
      const fixture = TestBed.createComponent(LoginWebpostfachTanRedeemPage);
      await fixture.whenStable();
      const page: HTMLElement = fixture.nativeElement;
      const submit = async (tan: string) => {
        const field = page.querySelector('input')!;
        field.value = tan;
        // Angular's forms take over a value on the `input` event; setting it on the element alone
        // would change nothing.
        field.dispatchEvent(new Event('input'));
        page.querySelector('form')!.dispatchEvent(new Event('submit'));
        await settle();
      };
      return { ...app, fixture, page, submit };
    }

    it('leads back when there is no valid code, as soon as the user looks at it', async () => {
      const { navigate } = await openPage(0);
      expect(navigate.mock.calls).toEqual([backToLogin]);
    });

    it('counts the minutes, also while the computer sleeps', async () => {
      const { store, fixture, page, navigate } = await openPage(10);
      // Of 10 minutes 8 are left, which the text shows as 9.
      vi.advanceTimersByTime(2 * MINUTE);
      await fixture.whenStable();
      expect(page.textContent).toContain('an mara@example.org gesendet. Bitte geben Sie den Code  innerhalb von 9\u00a0Minuten ein.');
      // Moves the clock without letting an interval fire, as sleep does. The code ended a minute
      // ago, but the page learns of it only when the app becomes active again.
      vi.setSystemTime(Date.now() + 9 * MINUTE);
      expect(navigate).not.toHaveBeenCalled();
      store.dispatch([new ChangeAppActiveState(false), new ChangeAppActiveState(true)]);
      expect(navigate.mock.calls).toEqual([backToLogin]);
    });

    it('stays while the code is being checked, and after it was accepted', async () => {
      const { store, backend, navigate, submit } = await openPage(1);
      // Five digits are not a complete code, so no request may go out.
      await submit('12345');
      backend.expectNone(() => true);
      vi.advanceTimersByTime(50 * SECOND);
      await submit('123456');
      // A second submit while the first is being checked. `expectOne` fails if it caused another
      // request.
      await submit('123456');
      const call = backend.expectOne(({ url }) => url.endsWith('/auth'));
      expect(call.request.body).toEqual({ benutzername: 'mara@example.org', passwort: 'Sommer2026', tan: '123456' });
      // 70 seconds have passed since the page was opened with a code for 60, but a check that is
      // running must not be cut off.
      vi.advanceTimersByTime(20 * SECOND);
      expect(navigate).not.toHaveBeenCalled();

      call.flush({}, { status: 503, statusText: 'Busy' });
      // The failed check lets the expiry count again. Each try moves the clock on, because the
      // page notices it only at a tick after the answer was handled.
      await vi.waitFor(() => {
        vi.advanceTimersByTime(MINUTE);
        expect(navigate).toHaveBeenCalledWith(...backToLogin);
      });
      navigate.mockClear();
      // Once the user is logged in, the expired code no longer leads back to the login.
      store.dispatch(new UserLoggedIn());
      vi.advanceTimersByTime(MINUTE);
      expect(navigate).not.toHaveBeenCalled();
    });

    // Each answer belongs to one submit; the empty one stands for a 504 without an error code. The
    // code is called wrong too often only where 319 comes right before 110. With an unanswered try
    // in between, or without 319, the user gets the neutral notice.
    it.each([
      { answers: ['', '110'], isTooOften: false },
      { answers: ['110'], isTooOften: false }, // browsers repeat by themselves what was not answered
      { answers: ['319', '', '110'], isTooOften: false },
      { answers: ['319', '110'], isTooOften: true },
    ])('replaces a void code after $answers, and calls it wrong: $isTooOften', async ({ answers, isTooOften }) => {
      const { store, backend, fixture, page, submit } = await openPage(30);
      const loading = TestBed.inject(LoadingService);
      vi.spyOn(loading, 'presentLoading').mockResolvedValue();
      vi.spyOn(loading, 'dismissLoading').mockResolvedValue();
      const answer = async (ErrorCode: string) => {
        const status = ErrorCode ? 401 : 504;
        backend.expectOne(({ url }) => url.endsWith('/auth')).flush({ ErrorCode }, { status, statusText: 'Answer' });
        await settle();
      };
      for (const code of answers) {
        await submit('123456');
        await answer(code);
      }
      // Nobody submits here: after 110 the page requests a new code by itself, and 108 reports
      // that it was sent.
      await answer('108');
      const notice = 'Wir haben einen neuen Bestätigungscode an mara@example.org gesendet.';
      await fixture.whenStable();
      expect(page.textContent.includes('zu oft falsch')).toBe(isTooOften);
      expect(store.selectSnapshot(MessageState.messageData)?.messageText).toBe(isTooOften ? undefined : notice);
      expect(page.querySelector('input')!.value).toBe('');
    });

    it('opens the home page, with the hint to the buttons of the browser at every second login', async () => {
      const { backend, navigate, presentToastWithAcceptButton, submit } = await openPage(30);
      const hints: number[] = [];
      for (const login of [1, 2, 3]) {
        await submit('123456');
        backend.expectOne(({ url }) => url.endsWith('/auth')).flush({ status: '2' });
        await vi.waitFor(() => expect(navigate).toHaveBeenCalledTimes(login));
        // Counts all hints so far: the first login shows one, the second none, the third another,
        // hence 1, 1, 2.
        hints.push(presentToastWithAcceptButton.mock.calls.length);
      }
      expect(hints).toEqual([1, 1, 2]);
      expect(navigate).toHaveBeenLastCalledWith(['/tabs/home'], { replaceUrl: true });
    });
  });
});
