/*
 * Tests both credential pages against a real store, with the gateway, the menu, the logout and the
 * biometric check replaced by fakes. The fakes write what they are asked to do into one list, so a
 * test can compare the order of sending, keeping, closing and logging out. What the user is told
 * is read from the message state and from the alert on the page. The later tests hold the
 * gateway's answer back, and leave the page or change the session before it arrives.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { Subject, firstValueFrom } from 'rxjs';
import { createComponent } from '../../../testing/create-component';
import { openModalPage } from '../../../testing/modal-page';
import { settle } from '../../../testing/test-app';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { SetBiometricLoginPreset, SetEMailAndUserClearName } from '../../core/app-state/app.actions';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { MessageState } from '../../core/messages/message.state';
import { BiometricHandlerService } from '../../core/secrets/biometric-handler.service';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { SetNameOfUser, SetPassword } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { SetupState } from '../../menu/settings/setup.state';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { ChangePasswordPage } from './change-password.page';
import { ChangeUsernamePage } from './change-username.page';

const MARA = 'mara@example.org';
/**
 * The shared form as it has to look after the reset, with the fields of both pages.
 */
const NOTHING = { newEMail: '', newEMailRepeat: '', newPassword: '', newPasswordRepeat: '', currentPassword: '' };
/**
 * The default for the present password is the one that `open` puts into the user state, so the two
 * have to change together.
 */
const newPassword = (text: string, current = 'Sommer2026') => ({ newPassword: text, newPasswordRepeat: text, currentPassword: current });
const newEMail = (text: string, current = 'Sommer2026') => ({ newEMail: text, newEMailRepeat: text, currentPassword: current });
/**
 * The code sits in the body, where the page looks for the reason; the status is the same for each
 * refusal.
 */
const refusal = (ErrorCode: string) => new HttpErrorResponse({ status: 401, error: { ErrorCode } });

describe('The change of the credentials', () => {
  // Opens a page for a signed-in user. `finger` switches the biometric login on, which brings its
  // button and lets a new password be kept behind it.
  async function open(type: Type<unknown>, { finger = false } = {}) {
    const steps: string[] = [];
    const note = (step: string) => async () => void steps.push(step);
    // Uses `store` before its declaration further down, which works because it is called only
    // after the page has been opened.
    const sent = () => store.selectSnapshot(SetupState.changeUsernamePasswordDataFormModel);
    /** The gateway, which takes every change. */
    const change = vi.fn(async (onMade: () => Promise<void>): Promise<void> => {
      // Logs what the store form holds, not an argument, so blanks around a password show up here.
      steps.push(`send ${sent().newEMail || sent().newPassword}`);
      // Awaited as the page expects it: 'finger' is thus logged before the page goes on to
      // 'close'.
      await onMade();
    });
    // Compares with the password of the present session, so a test decides the answer by what it
    // puts into the user state.
    const checkPassword = (password: string) => password === store.selectSnapshot(UserState.password);
    const askForFinger = vi.fn(async (): Promise<string | undefined> => 'Sommer2026');
    const page = await openModalPage(type, {
      providers: [
        withNgxsFormPlugin(),
        { provide: AccountHandlerService, useValue: { changePassword: change, changeUsername: change, checkPassword } },
        { provide: RoutingHandlerService, useValue: { executeLogoutUserSteps: note('logout') } },
        {
          provide: MenuHelper,
          useValue: { onManualBackButtonClickedEvent: note('back'), onCloseButtonClickedEvent: note('close') },
        },
        {
          provide: BiometricHandlerService,
          useValue: {
            // Anything but 'NONE' will do; whether the button appears then depends on the preset
            // alone.
            getBiometricFeature: () => 'FINGER',
            getLabelsForBiometricDialog: () => ({}),
            getPasswordWithBiometricLogin: askForFinger,
            replacePassword: async (password: string) => void steps.push(`finger ${password}`),
          },
        },
      ],
      before: store =>
        store.dispatch([
          new UserLoggedIn(),
          new SetEMailAndUserClearName(MARA),
          new SetNameOfUser('Mara', 'Albrecht', 'Dr. Mara Albrecht'),
          new SetPassword('Sommer2026'),
          new SetBiometricLoginPreset(finger),
        ]),
    });
    const { store, fixture, element } = page;
    // The host can be passed because one test has a second page open beside the first.
    const field = (name: string, host = element) => host.querySelector<HTMLInputElement>(`#${name}Id`)!;
    const typeTexts = (texts: Record<string, string>, host = element) =>
      Object.entries(texts).forEach(([name, text]) => {
        field(name, host).value = text;
        // Setting the value alone does not reach Angular's form; the input event does.
        field(name, host).dispatchEvent(new Event('input'));
      });
    const submit = async () => {
      // Sends the event straight to the form, so a submit also gets through where the button would
      // not allow it.
      element.querySelector('form')!.dispatchEvent(new Event('submit'));
      await settle();
      await fixture.whenStable();
    };
    return {
      ...page,
      steps,
      change,
      askForFinger,
      field,
      submit,
      type: typeTexts,
      // Undefined as long as there is no message, which the tests use to prove that nothing was
      // told.
      toast: () => store.selectSnapshot(MessageState.messageData)?.messageText,
      message: () => element.querySelector('[role=alert]')?.textContent.trim(),
    };
  }

  it('sends a new password once, and keeps it behind the finger without the blanks around it', async () => {
    const { store, type, submit, steps, tracked, toast } = await open(ChangePasswordPage, { finger: true });
    type(newPassword(' Winter2027 '));
    // Both submits start before the first is through, yet a single 'send' may appear.
    await Promise.all([submit(), submit()]);
    // The two blanks after 'send' are the one of the log and the one typed before the password.
    // What is kept behind the finger has been trimmed.
    expect(steps).toEqual(['send  Winter2027 ', 'finger Winter2027', 'close']);
    expect(toast()).toBe('Ihr Passwort wurde erfolgreich geändert');
    expect(store.selectSnapshot(SessionState.appRatingDialogRequested)).toBe(true);
    // The exit is tracked as well, because the page closes the menu through its own `closeMenu`.
    expect(tracked).toEqual(['ChangePasswordPage.changePassword', 'ChangePasswordPage.exit']);
  });

  it('sends a new e-mail address', async () => {
    const { type, submit, steps, toast } = await open(ChangeUsernamePage);
    type(newEMail('mara.neu@example.org'));
    await submit();
    expect(steps).toEqual(['send mara.neu@example.org', 'close']);
    expect(toast()).toBe('Ihre E-Mail-Adresse wurde erfolgreich geändert');
  });

  // The first two rows pass the validators and meet the objection, since blanks at the end and
  // capitals in the address make no difference. The last two are stopped by the incomplete form
  // before that, so the alert stays empty.
  it.each([
    {
      page: ChangePasswordPage,
      texts: newPassword('Sommer2026 '),
      message: /^Bitte verwenden Sie ein anderes Password als Ihr aktuelles$/,
    },
    { page: ChangeUsernamePage, texts: newEMail('Mara@Example.org'), message: /^Bitte verwenden Sie eine andere E-Mail-Adresse/ },
    { page: ChangePasswordPage, texts: { ...newPassword('Winter2027'), newPasswordRepeat: '' }, message: /^$/ },
    { page: ChangeUsernamePage, texts: newEMail('mara.neu@example.org', 'sommerblume'), message: /^$/ },
  ])('sends nothing with $texts', async ({ page, texts, message: expected }) => {
    const { type, submit, steps, message } = await open(page);
    type(texts);
    await submit();
    expect(steps).toEqual([]);
    expect(message()).toMatch(expected);
  });

  it.each([
    { page: ChangePasswordPage, first: 'newPassword', text: 'Winter2027', message: 'Die Passwörter sind nicht gleich' },
    { page: ChangeUsernamePage, first: 'newEMail', text: 'mara.neu@example.org', message: 'Die E-Mail-Adressen sind nicht gleich' },
  ])('says that $first is not repeated as soon as that is so, and no longer', async ({ page, first, text, message }) => {
    const { type, field, fixture, element } = await open(page);
    // The blur marks the field as touched, as it would be when the user moves on.
    const isTold = async (name: string, typed: string) => {
      type({ [name]: typed });
      field(name).dispatchEvent(new Event('blur'));
      await fixture.whenStable();
      return element.textContent.includes(message);
    };
    // After the first field alone nothing is said, although the repetition is still empty; after
    // the second both are equal.
    expect([await isTold(first, text), await isTold(`${first}Repeat`, text)]).toEqual([false, false]);
    // Changing the first field to 'aWinter2027' breaks the match from the other side, and
    // restoring it has to take the message away.
    expect([await isTold(first, `a${text}`), await isTold(first, text)]).toEqual([true, false]);
  });

  // Code 602 leaves the user on the page with a message there. Code 605 is told twice, on the page
  // and as a toast, because the logout takes the page away.
  it.each([
    { code: '602', message: 'Das Passwort ist falsch', toast: undefined, steps: [] },
    { code: '605', message: 'Ihr Benutzerkonto ist gesperrt.', toast: 'Ihr Benutzerkonto ist gesperrt.', steps: ['logout'] },
  ])(
    'says why it is refused, and ends the session of a locked account: $code',
    async ({ code, message: text, toast: notice, steps: left }) => {
      const { store, type, submit, steps, message, toast, change, field } = await open(ChangePasswordPage, { finger: true });
      // Replaces the fake for one call, so no 'send' is logged and `onMade` does not run.
      change.mockRejectedValueOnce(refusal(code));
      type(newPassword('Winter2027', 'Herbst2026'));
      await submit();
      expect([message(), toast(), steps]).toEqual([text, notice, left]);
      // A refusal must change neither the password of the session nor what was typed.
      expect([store.selectSnapshot(UserState.password), field('newPassword').value]).toEqual(['Sommer2026', 'Winter2027']);
    },
  );

  it('takes its message along, which the page below the menu has shown, too', async () => {
    const { fixture, type, submit, message, change } = await open(ChangePasswordPage);
    // A second component reading the same message state, as a stand for the page under the menu.
    const below = createComponent(PageValidationMessageComponent, {});
    await below.whenStable();
    change.mockRejectedValueOnce(refusal('602'));
    type(newPassword('Winter2027', 'Herbst2026'));
    await submit();
    expect([message(), below.componentInstance.messageText()]).toEqual(Array(2).fill('Das Passwort ist falsch'));
    // Destroying the page hides the message in the store, so it disappears below, too.
    fixture.destroy();
    expect(below.componentInstance.messageText()).toBe('');
  });

  const SUCCESS = 'Ihr Passwort wurde erfolgreich geändert';
  // Once the page is gone the message comes as a toast, headed by the title of what was tried.
  const WRONG = '<b>Passwort ändern</b><br/>Das Passwort ist falsch';
  // The dot in `<.b>` stands for the slash, which would need escaping here.
  const LOST = /^<b>Passwort ändern<.b>.*Server antwortet nicht/;
  // Carries no gateway code, so it leaves open whether the change was made.
  const lost = new Error('TIMEOUT');
  // A row without `answer` is a success, and one without `told` expects silence. The new password
  // goes behind the finger only if the visit still lasts when the answer comes, hence the missing
  // 'finger' after a new login. A locked account is not reported after that either. With a lost
  // answer, the password used for the new login decides between success and failure.
  it.each<{ meanwhile: string; answer?: unknown; told?: unknown; steps?: string[] }>([
    { meanwhile: 'left the page', told: SUCCESS, steps: ['finger Winter2027'] },
    { meanwhile: 'left the page', answer: refusal('602'), told: WRONG },
    { meanwhile: 'left the page', answer: refusal('605'), told: 'Ihr Benutzerkonto ist gesperrt.', steps: ['logout'] },
    { meanwhile: 'signed out and in again', told: SUCCESS },
    { meanwhile: 'signed out and in again', answer: refusal('1'), told: expect.stringMatching(/^<b>Passwort ändern<.b>.*Fehlercode 1/) },
    { meanwhile: 'signed out and in again', answer: refusal('605') }, // it is open by now
    { meanwhile: 'signed out and in again', answer: lost, told: expect.stringMatching(LOST) },
    { meanwhile: 'signed out and in again with the new password', answer: lost, told: SUCCESS },
    { meanwhile: 'given way to somebody else' },
    { meanwhile: 'given way to somebody else', answer: refusal('602') },
  ])('tells whoever has $meanwhile: $told', async ({ meanwhile, answer, told, steps: expected = [] }) => {
    const { store, fixture, type, submit, steps, toast, change } = await open(ChangePasswordPage, { finger: true });
    const gateway = new Subject<void>();
    // Holds the answer back until the test lets the subject emit or fail, so that the user can
    // leave first.
    change.mockImplementationOnce(async onMade => {
      await firstValueFrom(gateway);
      await onMade();
    });
    const dataOwner = TestBed.inject(DataOwnerService);
    // Makes the data owner service know whose wish this is, so that the later login can be
    // recognised as the same or another person's.
    await dataOwner.signedIn(MARA);
    type(newPassword('Winter2027'));
    await submit();
    // Leaving the page aborts the step and empties the form, while the change that was sent runs
    // on.
    fixture.destroy();
    if (meanwhile !== 'left the page') {
      store.dispatch(new UserLoggedOut());
    }
    if (answer) {
      // Rejects the waiting promise, so the page takes the way of a refusal and `onMade` is not
      // called.
      gateway.error(answer);
    } else {
      gateway.next();
    }
    await settle();
    if (meanwhile !== 'left the page') {
      // Between the sessions nothing may be told or done: the outcome waits for a login.
      expect([toast(), steps]).toEqual([undefined, []]);
    }
    if (meanwhile.includes('in again')) {
      // 'Winter2027' here makes `checkPassword` true for the new password, which turns the lost
      // answer into a success.
      store.dispatch([new SetPassword(meanwhile.endsWith('new password') ? 'Winter2027' : 'Sommer2026'), new UserLoggedIn()]);
    } else if (meanwhile === 'given way to somebody else') {
      // Another owner must not learn of the first person's change, whether it was made or refused.
      await dataOwner.signedIn('jonas@example.org');
      store.dispatch(new UserLoggedIn());
    }
    await settle();
    // 'close' appears in no row, because an aborted step no longer closes the menu.
    expect([toast(), steps]).toEqual([told, expected]);
  });

  // Both tries have the same title, so the later wish replaces the earlier one. A refusal of the
  // first is therefore silent, while its success is still told. A refusal of the second shows on
  // its open page and not as a toast, which leaves the last list empty.
  it.each([
    { first: 'is made', later: 'is refused', told: [SUCCESS] },
    { first: 'is refused', later: 'is made', told: [SUCCESS] },
    { first: 'is refused', later: 'is refused', told: [] },
  ])('tells what holds when the first change $first and the one after it $later', async ({ first, later, told }) => {
    const { store, fixture, type, submit, change } = await open(ChangePasswordPage);
    const notices: string[] = [];
    // Collects the toasts as they come, since the state would give only the latest message.
    store.select(MessageState.messageData).subscribe(message => message?.showAsToast && notices.push(message.messageText));
    const answers: (() => void)[] = [];
    change.mockImplementation(async onMade => {
      // The list is still empty when the first call gets here, because its entry is added in the
      // next line.
      const isMade = (answers.length === 0 ? first : later) === 'is made';
      await new Promise<void>((accept, refuse) => answers.push(isMade ? accept : () => refuse(refusal('602'))));
      await onMade();
    });
    type(newPassword('Winter2027'));
    await submit();
    fixture.destroy();
    // A second page opened while the first change is unanswered. `element` still belongs to the
    // destroyed one, so this page is reached through its own element.
    const next = createComponent(ChangePasswordPage, {});
    await next.whenStable();
    type(newPassword('Herbst2027'), next.nativeElement);
    next.nativeElement.querySelector('form').dispatchEvent(new Event('submit'));
    await settle();
    // Answers in the order of sending, and lets each outcome settle before the next.
    for (const answer of answers) {
      answer();
      await settle();
    }
    // The count proves that the second change was sent although the first had no answer yet.
    expect([answers.length, notices]).toEqual([2, told]);
  });

  // The password page enters what the check brought, or an empty text. The e-mail page enters the
  // password of the session, and leaves the typed one if the check brought nothing.
  it.each([
    { page: ChangePasswordPage, stored: 'Winter2025', filled: 'Winter2025' },
    { page: ChangePasswordPage, stored: undefined, filled: '' },
    { page: ChangeUsernamePage, stored: 'Winter2025', filled: 'Sommer2026' },
    { page: ChangeUsernamePage, stored: undefined, filled: 'getippt' },
  ])('takes the password from the finger ($stored), and leaves nothing of it behind', async ({ page, stored, filled }) => {
    const { store, fixture, type, press, field, askForFinger } = await open(page, { finger: true });
    askForFinger.mockResolvedValue(stored);
    const first = page === ChangePasswordPage ? 'newPassword' : 'newEMail';
    type({ [first]: 'neu', currentPassword: 'getippt' });
    await press('Mit Fingerabdruck anmelden');
    expect([field(first).value, field('currentPassword').value]).toEqual(['neu', filled]);

    // Not awaited, so the page goes while the check is still running. Its password must not reach
    // the form after the reset, or it would outlive the page.
    void press('Mit Fingerabdruck anmelden');
    fixture.destroy();
    await settle();
    expect(store.selectSnapshot(SetupState.changeUsernamePasswordDataFormModel)).toEqual(NOTHING);
  });

  it('shows and hides the three passwords together', async () => {
    const { press, field } = await open(ChangePasswordPage);
    // Reads the fields anew at each call, as their type changes with the button.
    const types = () => ['newPassword', 'newPasswordRepeat', 'currentPassword'].map(name => field(name).type);
    await press('Passwort anzeigen');
    expect(types()).toEqual(['text', 'text', 'text']);
    await press('Passwort verbergen');
    expect(types()).toEqual(['password', 'password', 'password']);
  });

  it('tells a password manager whose password is changed, and under which address it will be known', async () => {
    const { element, fixture, type } = await open(ChangeUsernamePage);
    // Lists the inputs in document order, so the third entry is the hidden user name.
    const known = () => Array.from(element.querySelectorAll('input'), ({ autocomplete, value }) => `${autocomplete} ${value}`);
    expect(known()).toEqual(['email ', 'email ', `username ${MARA}`, 'current-password ']);
    // The new address in the first field is enough to change the user name; the repetition is
    // still empty.
    type({ newEMail: 'mara.neu@example.org' });
    await fixture.whenStable();
    expect(known()[2]).toBe('username mara.neu@example.org');
  });
});
