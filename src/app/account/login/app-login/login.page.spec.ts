/*
 * Drives the rendered login page against an NGXS store, with the login, account, biometric and
 * routing services replaced by recorders. A shared setup seeds one person, creates the page and
 * plays its view hooks. The replaced services push a word for what they were asked into one array,
 * so a single expectation covers both what happened and in which order. A mock overridden for one
 * call skips that recording unless the override does it itself, which is why some expected lists
 * are shorter than the flow they test. Input goes through the DOM, and the tests wait before they
 * look, as handlers and effects start work that nobody awaits.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle, startTestApp } from '../../../../testing/test-app';
import { AccountHandlerService } from '../../../backend/account/account-handler.service';
import { LoginHandlerService } from '../../../backend/account/login-handler.service';
import { SetDeepLinkRequested } from '../../../backend/push/deep-link.actions';
import {
  SetBiometricLoginPreset,
  SetDataOwner,
  SetEMailAndUserClearName,
  SetEMailPreset,
  SetUnlockCodeRequested,
} from '../../../core/app-state/app.actions';
import { AppState } from '../../../core/app-state/app.state';
import { LoadingService } from '../../../core/overlay/loading.service';
import { AppStateWrapperService } from '../../../core/platform/app-state-wrapper.service';
import { BiometricHandlerService } from '../../../core/secrets/biometric-handler.service';
import { SetShowBiometricDialog, UserLoggedIn, UserLoggedOut } from '../../../core/session-state/session.actions';
import { SetAuthLevel } from '../../../core/user-state/user.actions';
import { EyecatchersHandlerService } from '../../../notices/eyecatchers-handler.service';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { MaintenanceHandlerService } from '../../../shell/status-pages/maintenance-handler.service';
import { PasswordResetHandlerService } from '../../password-reset/password-reset-handler.service';
import { PreAllocateEmailInUsernameForm } from '../../password-reset/password-reset.actions';
import { PasswordResetState } from '../../password-reset/password-reset.state';
import { LoginState } from '../login.state';
import { LoginPage } from './login.page';

const MARA = 'mara@example.org';
/**
 * The page branches on the ErrorCode in the body, not on the status, which is 401 for each
 * refusal. Here '102' leads to the outdated biometric password and '105' to the locked account.
 */
const refusal = (ErrorCode: string) => new HttpErrorResponse({ status: 401, error: { ErrorCode } });

describe('LoginPage', () => {
  interface Options {
    /**
     * Giving this object at all presets the biometric login, so `{}` means preset but without a
     * stored password. `refusal` is the gateway code that a biometric login then fails with.
     */
    biometrics?: { password?: string; feature?: string; refusal?: string };
    eMailPreset?: boolean;
    moveToBackground?: boolean;
    maintenance?: boolean;
  }

  /** `steps` tells in order what the page has asked of others. */
  async function open({ biometrics, eMailPreset = true, moveToBackground, maintenance = false }: Options = {}) {
    const steps: string[] = [];
    // The name is pushed at the moment of the call, before the answer resolves, so `steps` shows
    // the order of calls and not of completions.
    const step = (name: string, answer?: unknown) => vi.fn(async (..._: unknown[]) => (steps.push(name), answer));
    // Reads the form model from the store at call time, since loginUser gets no credentials as
    // arguments. `store` is declared further down, which works because nothing calls this before
    // it is assigned.
    const typed = () => Object.values(store.selectSnapshot(LoginState.loginAccountDataFormModel)).join(' ');
    const login = {
      loginUser: vi.fn(async () => void steps.push(`login ${typed()}`)),
      biometricLoginUser: vi.fn(async (...credentials: string[]) => {
        steps.push(`login ${credentials.join(' ')}`);
        if (biometrics?.refusal) throw refusal(biometrics.refusal);
      }),
    };
    const account = { getUserData: step('user data'), requestActivationCode: step('letter') };
    // Notes the address that stands in the password reset form when the code is requested. An
    // address filled in too late, or not at all, would show up in `steps`.
    const passwordReset = { requestUnlockCode: vi.fn(async () => (steps.push(`code for ${username()}`), true)) };
    const username = () => store.selectSnapshot(PasswordResetState.usernameDataFormModel).username;
    const notices = { checkCMSEyecatchers: vi.fn(async () => {}) };
    const finger = {
      determineBiometric: async () => {},
      getBiometricFeature: () => biometrics?.feature ?? 'FINGER',
      getLabelsForBiometricDialog: () => ({}),
      hasPassword: async () => !!biometrics?.password,
      hasOldPassword: async () => false,
      getPasswordWithBiometricLogin: step('prompt', biometrics?.password),
      replacePassword: step('store password', true),
      switchOffBiometric: step('switch off'),
    };
    const { store } = startTestApp([
      withNgxsFormPlugin(),
      { provide: LoginHandlerService, useValue: login },
      { provide: AccountHandlerService, useValue: account },
      { provide: EyecatchersHandlerService, useValue: notices },
      { provide: PasswordResetHandlerService, useValue: passwordReset },
      { provide: BiometricHandlerService, useValue: finger },
      { provide: LoadingService, useValue: { isShown: () => false, presentLoading: async () => {}, dismissLoading: async () => {} } },
      { provide: AppStateWrapperService, useValue: { moveToBackground: step('to background') } },
      { provide: MaintenanceHandlerService, useValue: { checkAppMaintenanceError: async () => maintenance } },
      {
        provide: RoutingHandlerService,
        useValue: { getRoutingExtrasState: () => ({ moveToBackground }), navigate: async ([route]: string[]) => steps.push(route!) },
      },
    ]);
    // The seeding has to precede createComponent, as the page reads the stored address and the
    // biometric preset while it opens. Level '2' keeps the activation letter out of the tests that
    // are not about it.
    store.dispatch([
      new SetDataOwner(MARA),
      new SetEMailAndUserClearName(MARA, 'Mara <3'),
      new SetEMailPreset(eMailPreset),
      new SetBiometricLoginPreset(!!biometrics),
      new SetAuthLevel('2'),
    ]);

    const fixture = TestBed.createComponent(LoginPage);
    const page: HTMLElement = fixture.nativeElement;
    const field = (name: 'eMail' | 'password') => page.querySelector<HTMLInputElement>(`#${name}Id`)!;
    const type = (name: 'eMail' | 'password', text: string) => {
      field(name).value = text;
      field(name).dispatchEvent(new Event('input'));
    };
    const submit = () => page.querySelector('form')!.dispatchEvent(new Event('submit'));
    await show(fixture);
    return { store, steps, login, account, passwordReset, notices, finger, fixture, page, field, type, submit };
  }

  // Creating the component does not run Ionic's view hooks, so they are called by hand in their
  // usual order. The waiting afterwards covers a biometric login that the page's effect may have
  // started without anybody awaiting it.
  async function show(fixture: ComponentFixture<LoginPage>): Promise<void> {
    await fixture.whenStable();
    fixture.componentInstance.ionViewWillEnter();
    await fixture.componentInstance.ionViewDidEnter();
    await fixture.whenStable();
    await settle();
    await fixture.whenStable();
  }

  it.each([
    { eMailPreset: true, eMail: MARA },
    { eMailPreset: false, eMail: '' },
  ])('greets by name, and fills in the address if that is wanted: $eMailPreset', async ({ eMailPreset, eMail }) => {
    const { page, field } = await open({ eMailPreset });
    // The greeting word depends on the time of day, so the pattern leaves it open. The '<' in the
    // name has to arrive as a visible character and not as the start of a tag.
    expect(page.querySelector('h1')?.textContent).toMatch(/^Guten \w+, Mara <3!$/);
    expect(field('eMail').value).toBe(eMail);
  });

  it('logs in once with what was typed last, and orders the letter when it is known who gets it', async () => {
    const { store, steps, account, notices, submit, type, field } = await open();
    // Overrides the '2' from the setup, because the letter is requested for a user without the
    // first level.
    store.dispatch(new SetAuthLevel('0'));
    // The rejection replaces the recording mock for this call, so 'letter' is missing from `steps`
    // below. It also shows that a failed request does not keep the user from the home page.
    account.requestActivationCode.mockRejectedValueOnce(refusal('150'));
    // The password is still empty, so this first submit must not reach the login service.
    submit();
    expect(steps).toEqual([]);
    type('password', 'Sommer2026');
    submit();
    // A second submit while the first login is still running; the list below holds one login.
    submit();
    await vi.waitFor(() => expect(steps).toContain('/tabs/home'));
    expect(steps).toEqual([`login ${MARA} Sommer2026`, 'user data', '/tabs/home']);
    expect(account.getUserData).toHaveBeenCalledBefore(account.requestActivationCode);
    expect(notices.checkCMSEyecatchers).toHaveBeenCalledTimes(1);
    expect(field('password').value).toBe('');
  });

  it.each([
    { when: 'a tapped push message waits', event: new SetDeepLinkRequested(true), hidden: true },
    { when: 'the session has ended again', event: new UserLoggedOut(), hidden: false },
    { when: 'the app is under maintenance', event: new UserLoggedIn(), maintenance: true, hidden: true },
  ])('does not lead home when $when', async ({ event, maintenance, hidden }) => {
    const { store, steps, account, submit, type, page, fixture } = await open({ maintenance });
    // The event is dispatched in the middle of the login because the page clears a waiting deep
    // link when a login starts; set earlier, it would be lost. The override also explains why
    // 'user data' is not in the expected steps.
    account.getUserData.mockImplementationOnce(async () => store.dispatch(event));
    type('password', 'Sommer2026');
    submit();
    await settle();
    await fixture.whenStable();
    expect(steps).toEqual([`login ${MARA} Sommer2026`]);
    // enterApp answers whether the user is still signed in, and the controls stay hidden on yes.
    // They come back when the session has ended, as the user needs them again.
    expect(!!page.querySelector('.hidden')).toBe(hidden);
  });

  it('opens the biometric dialog by itself, but not again after the user has cancelled it', async () => {
    const { steps, finger, page, fixture } = await open({ biometrics: { password: 'Sommer2026' } });
    // Nobody clicked: the prompt opens once the page has found a stored password, and the password
    // it gives out goes straight into the login.
    expect(steps).toEqual(['prompt', `login ${MARA} Sommer2026`, 'user data', '/tabs/home']);

    steps.length = 0;
    // An undefined password is what a cancelled dialog answers. The one-time override does not
    // record 'prompt', so the empty list below means that no second prompt followed.
    finger.getPasswordWithBiometricLogin.mockResolvedValueOnce(undefined);
    const button = () => page.querySelector<HTMLElement>('[aria-label="Mit Fingerabdruck anmelden"]')!;
    fixture.componentInstance.ionViewWillEnter();
    button().click();
    await fixture.whenStable();
    expect(steps).toEqual([]);
    // The cancelled dialog has switched the flag off, so this click switches it on again and the
    // effect opens the prompt. The first click started it directly, as the flag was still on.
    button().click();
    await fixture.whenStable();
    expect(steps[0]).toBe('prompt');
  });

  // With no stored password the leftover preset is switched off. With feature 'NONE' the handling
  // ends before it looks for a password, so the preset stays and `steps` is empty.
  it.each([
    { case: 'no stored password', biometrics: {}, steps: ['switch off'] },
    { case: 'no finger known to the phone', biometrics: { password: 'Sommer2026', feature: 'NONE' }, steps: [] },
  ])('offers the password alone with $case', async ({ biometrics, steps: expected }) => {
    const { steps, page } = await open({ biometrics });
    expect(steps).toEqual(expected);
    expect(page.querySelector('[aria-label="Passwort anzeigen"]')).not.toBeNull();
  });

  it('sends the password of the finger with the address of its owner, whatever stands in the form', async () => {
    const { steps, type, page, finger, fixture } = await open({ biometrics: { password: 'Sommer2026' }, eMailPreset: false });
    // Types another address while the check is running, the latest moment at which the form could
    // still interfere. The login must carry the address of the data owner all the same.
    finger.getPasswordWithBiometricLogin.mockImplementationOnce(async () => (type('eMail', 'tarik@example.org'), 'Sommer2026'));
    steps.length = 0;
    fixture.componentInstance.ionViewWillEnter();
    page.querySelector<HTMLElement>('[aria-label="Mit Fingerabdruck anmelden"]')!.click();
    await fixture.whenStable();
    expect(steps[0]).toBe(`login ${MARA} Sommer2026`);
  });

  it.each([
    { who: 'the same person', stored: true },
    { who: 'somebody else, whose biometric login is off', stored: false },
  ])('keeps the password that $who types after an outdated one: $stored', async ({ stored }) => {
    // The login that starts by itself on opening is refused with '102', which marks the stored
    // password as outdated before the test types anything.
    const { store, steps, login, submit, type, page } = await open({ biometrics: { password: 'old', refusal: '102' } });
    expect(page.querySelector('[aria-label="Mit Fingerabdruck anmelden"]')).toBeNull();

    // Plays what a login does to the preset: it stays on for the same person and goes off for
    // another. The page looks at it after the login, so the new password is stored in the first
    // case alone.
    login.loginUser.mockImplementationOnce(async () => void store.dispatch(new SetBiometricLoginPreset(stored)));
    type('password', 'new');
    submit();
    await vi.waitFor(() => expect(steps).toContain('/tabs/home'));
    expect(steps.includes('store password')).toBe(stored);
  });

  it('has a code sent to the locked account, whatever address was named before', async () => {
    const { store, steps, login, passwordReset, type, submit } = await open();
    const lock = async () => {
      store.dispatch(new SetEMailAndUserClearName(MARA)); // as every login does before it asks
      throw refusal('105');
    };
    // Leaves a different address in the reset form, which the page has to overwrite before it
    // requests the code.
    store.dispatch(new PreAllocateEmailInUsernameForm('oskar@example.org'));
    // Stays in place for both submits, unlike the one-time overrides, as the second half of the
    // test needs the same refusal again.
    login.loginUser.mockImplementation(lock);
    type('password', 'Sommer2026');
    submit();
    await vi.waitFor(() => expect(steps).toEqual([`code for ${MARA}`, '/password-reset/unlock-code-redeem']));

    expect(store.selectSnapshot(AppState.unlockCodeEMail)).toBe(MARA);

    steps.length = 0;
    // Answers that no code was sent. The page then neither notes a request nor navigates, and the
    // typed password is still there for the second submit.
    passwordReset.requestUnlockCode.mockResolvedValueOnce(false);
    submit();
    await settle();
    expect(steps).toEqual([]);
  });

  it('leads nobody to the code of a locked account who has left the page before it was sent', async () => {
    const { steps, login, passwordReset, fixture, type, submit } = await open();
    login.loginUser.mockRejectedValue(refusal('105'));
    let answer = (_: boolean) => {};
    // Keeps the request open until the test calls `answer`, so that the page can be destroyed in
    // between.
    passwordReset.requestUnlockCode.mockReturnValueOnce(new Promise(resolve => (answer = resolve)));
    type('password', 'Sommer2026');
    submit();
    await vi.waitFor(() => expect(passwordReset.requestUnlockCode).toHaveBeenCalled());
    fixture.destroy();
    // The code counts as sent, yet the step was aborted with the page, so no route may follow.
    answer(true);
    await settle();
    expect(steps).toEqual([]);
  });

  // The first row differs from the typed address in upper and lower case and still counts as the
  // same person. An empty form, another address or no code at all leads to a fresh request.
  it.each([
    { codeFor: 'Mara@example.org', eMail: MARA, route: '/password-reset/unlock-code-redeem' },
    { codeFor: MARA, eMail: '', route: '/password-reset/confirm-reset-password-request' },
    { codeFor: MARA, eMail: 'tarik@example.org', route: '/password-reset/confirm-reset-password-request' },
    { codeFor: undefined, eMail: MARA, route: '/password-reset/confirm-reset-password-request' },
  ])('leads "$eMail" to $route when $codeFor has got a code, whoever was refused since', async ({ codeFor, eMail, route }) => {
    const { store, steps, type, page } = await open();
    store.dispatch([new SetUnlockCodeRequested(!!codeFor, codeFor), new SetEMailAndUserClearName('tarik@example.org')]);
    type('eMail', eMail);
    page.querySelector<HTMLElement>('#forgotPasswordId')!.click();
    await settle();
    expect(steps).toEqual([route]);
  });

  it.each([
    { eMail: '', password: '', message: 'Bitte geben Sie Ihre E-Mail-Adresse und Ihr Passwort ein.' },
    { eMail: '', password: 'Sommer2026', message: 'Bitte geben Sie Ihre E-Mail-Adresse ein.' },
    { eMail: MARA, password: '', message: 'Bitte geben Sie Ihr Passwort ein.' },
  ])('says what is missing: "$eMail", "$password"', async ({ eMail, password, message }) => {
    const { steps, submit, type, page, fixture } = await open();
    type('eMail', eMail);
    type('password', password);
    submit();
    await fixture.whenStable();
    expect(page.querySelector('[role=alert]')!.textContent.trim()).toBe(message);
    expect(steps).toEqual([]);
  });

  it('leaves the app once after the user has signed out', async () => {
    const { store, steps, fixture } = await open({ moveToBackground: true });
    store.dispatch(new SetShowBiometricDialog(false));
    // Enters the same page instance a second time; the request to leave the app was used up by the
    // first.
    await show(fixture);
    expect(steps).toEqual(['to background']);
  });
});
