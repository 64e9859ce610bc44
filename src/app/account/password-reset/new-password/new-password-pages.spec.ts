import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle, startTestApp } from '../../../../testing/test-app';
import {
  SetBiometricLoginPreset,
  SetDataOwner,
  SetEMailAndUserClearName,
  SetUnlockCodeRequested,
  SetUserRegistered,
} from '../../../core/app-state/app.actions';
import { AppState } from '../../../core/app-state/app.state';
import { LoadingService } from '../../../core/overlay/loading.service';
import { BiometricHandlerService } from '../../../core/secrets/biometric-handler.service';
import { ContactHandlerService } from '../../../menu/support/contact-handler.service';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { DeviceRegistrationState } from '../../device-registration/device-registration.state';
import { SetPasswordInLoginForm } from '../../login/login.actions';
import { LoginState } from '../../login/login.state';
import { PasswordResetHandlerService, PasswordResetOutcome } from '../password-reset-handler.service';
import { PreAllocateEmailInUsernameForm } from '../password-reset.actions';
import { PasswordResetState } from '../password-reset.state';
import { SetNewPasswordPage } from './set-new-password.page';
import { UnlockCodeRedeemPage } from './unlock-code-redeem.page';

const MARA = 'mara@example.org';
const CODE_PAGE = '/password-reset/unlock-code-redeem';

/** `steps` tells in order what the page has asked of others. */
function start({ isRegistered = true, eMail = MARA, outcome = 'CONTINUE_TO_NEXT_PAGE' as PasswordResetOutcome } = {}) {
  const steps: string[] = [];
  const { store } = startTestApp([
    withNgxsFormPlugin(),
    { provide: LoadingService, useValue: {} },
    { provide: RoutingHandlerService, useValue: { navigate: async ([route]: string[]) => steps.push(route!) } },
    {
      provide: BiometricHandlerService,
      useValue: {
        getLabelsForBiometricDialog: () => ({}),
        replacePassword: async (password: string) => steps.push(`finger for ${password}`),
      },
    },
    {
      provide: ContactHandlerService,
      useValue: { readOfficeHoursFromCms: () => new Promise(() => {}), fillContactComponentTexts: () => new Promise(() => {}) },
    },
  ]);
  // Only the two methods that ask the gateway are replaced. getAccount stays real, so the pages
  // find the address in the state dispatched below.
  const passwordReset = TestBed.inject(PasswordResetHandlerService);
  // The comma expression notes the call first and then gives the outcome, which the page has to
  // act upon.
  vi.spyOn(passwordReset, 'setNewPassword').mockImplementation(async () => (steps.push('password'), outcome));
  vi.spyOn(passwordReset, 'requestUnlockCode').mockImplementation(async () => (steps.push('new code'), false));
  // The address is both that of the current user and that of the owner of the phone. The flag
  // starts as true so that a test can see whether the page has cleared it.
  store.dispatch([new SetEMailAndUserClearName(eMail), new SetDataOwner(eMail, eMail), new SetUnlockCodeRequested(true)]);
  // Decides where the pages lead: to the login on a registered phone, otherwise to the
  // registration of the device.
  if (isRegistered) {
    store.dispatch(new SetUserRegistered());
  }
  const open = async (component: Type<unknown>) => {
    const fixture = TestBed.createComponent(component);
    await fixture.whenStable();
    const page: HTMLElement = fixture.nativeElement;
    // Setting the value from code fires no event. The input event reports the text to the form,
    // and blur reports that the field was left.
    const type = (field: string, text: string) => {
      const input = page.querySelector<HTMLInputElement>(`#${field}Id`)!;
      input.value = text;
      input.dispatchEvent(new Event('input'));
      input.dispatchEvent(new Event('blur'));
    };
    // Sends the event to the form itself rather than pressing the button. It waits for the work
    // that the handler has begun, then for the view.
    const submit = async () => {
      page.querySelector('form')!.dispatchEvent(new Event('submit'));
      await settle();
      await fixture.whenStable();
    };
    return { page, type, submit, stable: () => fixture.whenStable() };
  };
  return { store, steps, open };
}

describe('UnlockCodeRedeemPage', () => {
  // Blanks around the code are ignored by the check but stay in the store, where the code is
  // expected as typed. A single digit passes, since no length is checked here. '1234 5678' fails
  // because of the blank inside, and a code of blanks only counts as empty.
  it.each([
    { code: ' 12345678 ', error: undefined },
    { code: '1', error: undefined },
    { code: '1234 5678', error: 'Bitte geben Sie nur Ziffern ein' },
    { code: '1234567a', error: 'Bitte geben Sie nur Ziffern ein' },
    { code: '  ', error: 'Dieses Feld darf nicht leer sein' },
  ])('takes the code "$code", or says: $error', async ({ code, error }) => {
    const { store, steps, open } = start();
    const { page, type, submit } = await open(UnlockCodeRedeemPage);
    type('unlockCode', code);
    await submit();
    // With an error the list has to stay empty: the page neither navigates nor asks anything of
    // others.
    expect(steps).toEqual(error ? [] : ['/password-reset/set-new-password']);
    if (error) {
      expect(page.textContent).toContain(error);
    } else {
      expect(store.selectSnapshot(PasswordResetState.unlockCodeDataFormModel).unlockCode).toBe(code);
    }
  });

  // The account named in the reset form goes before the address of the app state, which the second
  // row falls back to. In the first row the tags have to be readable as text: if they were not
  // escaped, they would become an element and be missing from textContent. The blank at the end of
  // the address is dropped.
  it.each([
    { username: '<b>mara</b>@example.org ', hint: 'an Ihre E-Mail-Adresse <b>mara</b>@example.org gesendet.' },
    { username: '', hint: 'an Ihre E-Mail-Adresse mara@example.org gesendet.' },
  ])('begins empty, and tells where the code has gone: "$username"', async ({ username, hint }) => {
    const { store, open } = start();
    // Leaves a code from an earlier visit in the store, which the page has to remove when it is
    // made.
    store.dispatch([
      new PreAllocateEmailInUsernameForm(username),
      new UpdateFormValue({ path: 'passwordReset.unlockCodeDataForm', value: { unlockCode: '87654321' } }),
    ]);
    const { page } = await open(UnlockCodeRedeemPage);
    expect(page.textContent).toContain(hint);
    expect(page.querySelector('input')!.value).toBe('');
  });

  // Without any address the constructor leads away, so opening the page is enough and nothing is
  // submitted.
  it.each([
    { isRegistered: true, first: '/password-reset/confirm-reset-password-request' },
    { isRegistered: false, first: '/password-reset/reset-password-new-device' },
  ])('leads somebody who has named no account to $first', async ({ isRegistered, first }) => {
    const { steps, open } = start({ isRegistered, eMail: '' });
    await open(UnlockCodeRedeemPage);
    expect(steps).toEqual([first]);
  });
});

describe('SetNewPasswordPage', () => {
  // The code has to be in the store before the page is made, because its constructor looks for it
  // and leads back to the code page if there is none.
  async function openWithCode(options: Parameters<typeof start>[0] = {}) {
    const app = start(options);
    app.store.dispatch(new UpdateFormValue({ path: 'passwordReset.unlockCodeDataForm', value: { unlockCode: '12345678' } }));
    const page = await app.open(SetNewPasswordPage);
    const submitPassword = async () => {
      page.type('newPassword', 'Winter2027');
      // The blank at the end must not count as a difference: the tests that submit this pair
      // expect the request to be made.
      page.type('newPasswordRepeat', 'Winter2027 ');
      await page.submit();
    };
    return { ...app, ...page, submitPassword };
  }

  // None of these outcomes ends the reset, so the password stays in the store and the code still
  // counts as requested. After REQUEST_NEW_UNLOCK_CODE the request has to come before the
  // navigation, which the order in the list shows.
  it.each<{ outcome: PasswordResetOutcome; steps: string[] }>([
    { outcome: 'STAY_ON_PAGE', steps: [] },
    { outcome: 'REENTER_UNLOCK_CODE', steps: [CODE_PAGE] },
    { outcome: 'REQUEST_NEW_UNLOCK_CODE', steps: ['new code', CODE_PAGE] },
  ])('keeps the password for another try after $outcome', async ({ outcome, steps: expected }) => {
    const { store, steps, submitPassword } = await openWithCode({ outcome });
    await submitPassword();
    expect(steps).toEqual(['password', ...expected]);
    expect(store.selectSnapshot(PasswordResetState.newPasswordDataFormModel).newPassword).toBe('Winter2027');
    expect(store.selectSnapshot(AppState.unlockCodeRequested)).toBe(true);
  });

  it('takes no other password while one is being set', async () => {
    const { page, submitPassword, stable } = await openWithCode();
    // True as soon as one field in the fieldset can be edited.
    const isOpen = () => [...page.querySelectorAll('fieldset input')].some(field => !(field as HTMLInputElement).readOnly);
    // Receives the resolve function of the promise below, whose executor runs at once. Thus the
    // test decides when the gateway answers, and can look at the page while the request is
    // pending.
    let answer = (_: PasswordResetOutcome) => {};
    vi.spyOn(TestBed.inject(PasswordResetHandlerService), 'setNewPassword').mockReturnValue(new Promise(resolve => (answer = resolve)));
    await submitPassword();
    expect(isOpen()).toBe(false);
    answer('STAY_ON_PAGE');
    await settle();
    await stable();
    expect(isOpen()).toBe(true);
  });

  it('leads to the login with the new password, and leaves none in the store', async () => {
    const { store, steps, submitPassword } = await openWithCode();
    // A password left in the login form. The page has to empty it, not replace it by the new one.
    store.dispatch(new SetPasswordInLoginForm('forgotten'));
    await submitPassword();
    // No step for the finger, as the biometric login was not preset here.
    expect(steps).toEqual(['password', '/login']);
    expect(store.selectSnapshot(PasswordResetState.newPasswordDataFormModel)).toEqual({ newPassword: '', newPasswordRepeat: '' });
    expect(store.selectSnapshot(LoginState.loginAccountDataFormModel).password).toBe('');
    expect(store.selectSnapshot(AppState.unlockCodeRequested)).toBe(false);
  });

  it('leads on a new phone to the login that registers it, with the address', async () => {
    const { store, steps, submitPassword } = await openWithCode({ isRegistered: false });
    await submitPassword();
    expect(steps).toEqual(['password', '/register-device/account-user-data2']);
    // The address goes into the form of the device registration, so that it need not be typed
    // again.
    expect(store.selectSnapshot(DeviceRegistrationState.accountUserDataFormModel).eMail).toBe(MARA);
  });

  it.each([
    { account: 'Mara@example.org', expected: ['finger for Winter2027'] },
    { account: 'tarik@example.org', expected: [] },
  ])("gives the finger of the phone's owner the new password of $account: $expected", async ({ account, expected }) => {
    const { store, steps, open } = start();
    store.dispatch([
      new SetBiometricLoginPreset(true),
      new PreAllocateEmailInUsernameForm(account),
      new UpdateFormValue({ path: 'passwordReset.unlockCodeDataForm', value: { unlockCode: '12345678' } }),
    ]);
    const { type, submit } = await open(SetNewPasswordPage);
    type('newPassword', 'Winter2027');
    type('newPasswordRepeat', 'Winter2027');
    await submit();
    // The finger gets its password before the page leads to the login.
    expect(steps).toEqual(['password', ...expected, '/login']);
  });

  it('sends nothing without a code, or while the passwords differ', async () => {
    const { steps, open } = start();
    await open(SetNewPasswordPage);
    expect(steps).toEqual([CODE_PAGE]);

    // TestBed takes no further providers once something was injected, so the second half needs a
    // fresh module.
    TestBed.resetTestingModule();
    const { steps: laterSteps, page, type, submit, stable } = await openWithCode();
    type('newPassword', 'Winter2027');
    type('newPasswordRepeat', 'Sommer2027');
    await submit();
    expect(page.textContent).toContain('Die Passwörter sind nicht gleich');
    expect(laterSteps).toEqual([]);
    // Correcting the first field has to remove the message too, although the repetition was typed
    // last.
    type('newPassword', 'Sommer2027');
    await stable();
    expect(page.textContent).not.toContain('Die Passwörter sind nicht gleich');
  });

  it('shows or hides both passwords together', async () => {
    const { page, stable } = await openWithCode();
    // Read anew at each call, as the type of the inputs changes with the button.
    const types = () => ['#newPasswordId', '#newPasswordRepeatId'].map(field => page.querySelector<HTMLInputElement>(field)!.type);
    const press = async (label: string) => {
      // Takes the first button with this label. One press has to change both fields.
      page.querySelector<HTMLElement>(`[aria-label="${label}"]`)!.click();
      await stable();
    };
    await press('Passwort anzeigen');
    expect(types()).toEqual(['text', 'text']);
    await press('Passwort verbergen');
    expect(types()).toEqual(['password', 'password']);
  });
});
