/*
 * Runs three pages of the registration in a test app with a real store and faked services around
 * it. The helper fills the stored forms first, creates the page and returns handles to type,
 * submit, leave and read the message. The fakes for navigation and fingerprint write into one
 * shared list, so a test can check what happened and in which order. The registration service is
 * replaced per test by just the calls that its page needs.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle, startTestApp } from '../../../../testing/test-app';
import { ContentCardReaderService } from '../../../backend/content/content-card-reader.service';
import { SetUserRegistered } from '../../../core/app-state/app.actions';
import { AppState } from '../../../core/app-state/app.state';
import { LoadingService } from '../../../core/overlay/loading.service';
import { provideIonic } from '../../../core/overlay/provide-ionic';
import { BiometricHandlerService } from '../../../core/secrets/biometric-handler.service';
import { UserLoggedIn } from '../../../core/session-state/session.actions';
import { TEXTS } from '../../../core/texts/text-table';
import { SetAuthLevel } from '../../../core/user-state/user.actions';
import { UserState } from '../../../core/user-state/user.state';
import { WebBrowser } from '../../../device/other-apps/web-browser';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { UserRegistrationHandlerService } from '../user-registration-handler.service';
import { SetBiometricLoginPresetForAccountData } from '../user-registration.actions';
import { UserRegistrationState } from '../user-registration.state';
import { AccountDataPage } from './account-data.page';
import { ConsentNpsPage } from './consent-nps.page';
import { UserDataPage } from './user-data.page';

/**
 * The blank before the first name is intended: the stored form keeps it as typed, while the name
 * made from it has to come out as 'Ida Falk'.
 */
const IDA = { firstName: ' Ida', lastName: 'Falk', dateOfBirth: '17.05.1980', insuranceNumber: '123/12345678' };
const [eMail, password] = ['ida@example.org', 'Sommer2026'];
/**
 * Imitates the backend's way of refusing: status 400 with an ErrorCode in the body, from which the
 * pages choose their message.
 */
const refusal = (ErrorCode: string) => new HttpErrorResponse({ status: 400, error: { ErrorCode } });

describe('The registration', () => {
  interface Options {
    registration?: Partial<UserRegistrationHandlerService>;
    isFingerOn?: boolean;
    acceptsFinger?: boolean;
    hasConsentText?: boolean;
  }

  /** `steps` tells in order what the page has asked of others. */
  async function open<Page>(
    page: Type<Page>,
    { registration, isFingerOn = false, acceptsFinger = true, hasConsentText = true }: Options = {},
  ) {
    // Shared by the fakes below and handed to the test, which may empty it with splice(0) between
    // two submits to see only what is new.
    const steps: string[] = [];
    // The store is also used inside the fake for the fingerprint. That works although the fake is
    // written within this very call, because its methods run only later.
    const { store } = startTestApp([
      withNgxsFormPlugin(),
      provideIonic({}),
      { provide: WebBrowser, useValue: {} },
      { provide: LoadingService, useValue: { isShown: () => false, presentLoading: async () => {}, dismissLoading: async () => {} } },
      { provide: UserRegistrationHandlerService, useValue: { getDistributionChannel: async () => 'E', ...registration } },
      {
        provide: RoutingHandlerService,
        useValue: { navigate: async ([route]: string[]) => steps.push(route!), getCurrentRoute: async () => steps.at(-1) },
      },
      {
        provide: BiometricHandlerService,
        useValue: {
          getBiometricFeature: () => 'FINGER',
          getLabelsForBiometricDialog: () => TEXTS.biometric.authenticateFinger,
          // The comma expression notes the call first and then returns the prepared answer, so a
          // refused finger appears in the list as well.
          setPassword: async (typed: string) => (steps.push(`finger for ${typed}`), acceptsFinger),
          switchOffBiometric: async () => {
            steps.push('no finger');
            // The fake has to reset the stored preset, because the test expects the switch on the
            // page to be off after a refusal.
            store.dispatch(new SetBiometricLoginPresetForAccountData(false));
          },
        },
      },
      {
        provide: ContentCardReaderService,
        useValue: {
          readCard: async (path: string) => {
            // Refuses only the card whose path contains 'teil1'. The other texts stay readable, so
            // a test sees what the lack of this one does.
            if (path.includes('teil1') && !hasConsentText) throw refusal('850');
            return { title: 'Titel', text: path, suppressable: true };
          },
        },
      },
    ]);
    const accountData = { eMail, eMailRepeat: eMail, password, passwordRepeat: password, biometricLoginPreset: isFingerOn };
    // The forms are filled before the page exists, so that it finds them in the store when it
    // starts, as after an earlier visit.
    store.dispatch([
      new UpdateFormValue({ path: 'userRegistration.userDataForm', value: IDA }),
      new UpdateFormValue({ path: 'userRegistration.accountDataForm', value: accountData }),
      new UpdateFormValue({ path: 'userRegistration.consentNpsForm', value: { consentNpsAccepted: true } }),
    ]);
    const fixture = TestBed.createComponent(page);
    const element: HTMLElement = fixture.nativeElement;
    // Ionic's outlet gives this class to a page element. The test creates the page without an
    // outlet and therefore sets it by hand.
    element.classList.add('ion-page');
    await fixture.whenStable();
    return {
      store,
      steps,
      element,
      page: fixture.componentInstance,
      stable: () => fixture.whenStable(),
      // Plays the event that Ionic sends when a page is about to leave. It does not destroy the
      // component, so its message can still be read afterwards.
      leave: () => element.dispatchEvent(new Event('ionViewWillLeave')),
      type: (field: string, text: string) => {
        const input = element.querySelector<HTMLInputElement>(`#${field}`)!;
        // Setting the value by script fires no event, so the form learns of the text only through
        // the input event on the next line.
        input.value = text;
        input.dispatchEvent(new Event('input'));
      },
      // Sends the submit event directly to the form, then waits for the pending promises and for
      // the page to be drawn again. An answer that the test holds back stays open after this.
      submit: async () => {
        element.querySelector('form')!.dispatchEvent(new Event('submit'));
        await settle();
        await fixture.whenStable();
      },
      message: () => element.querySelector('app-page-validation-message')!.textContent.trim(),
    };
  }

  it('goes on with somebody who has no account yet, and leads others to the login', async () => {
    const checkUserAccountCreationPossible = vi.fn(async () => true);
    const { store, steps, submit, message } = await open(UserDataPage, { registration: { checkUserAccountCreationPossible } });
    await submit();
    // splice(0) returns the steps so far and empties the list, so the check after the second
    // navigation sees that one alone.
    expect(steps.splice(0)).toEqual(['account-data']);
    expect([UserState.nameOfUser, UserState.distributionChannel].map(value => store.selectSnapshot<unknown>(value))).toEqual([
      'Ida Falk',
      'E',
    ]);

    // Holds for the next call only. After it the mock falls back to answering true, until the next
    // line of this kind.
    checkUserAccountCreationPossible.mockRejectedValueOnce(refusal('CUSTOMER_008'));
    await submit();
    expect(message()).toContain('Der angegebene Vertrag ist beendet.');

    checkUserAccountCreationPossible.mockResolvedValueOnce(false);
    await submit();
    expect(steps).toEqual(['/register-device/account-user-data2']);
    // The hint appears some time after the navigation, so the test polls for it instead of reading
    // it once.
    await vi.waitFor(() => expect(message()).toContain('Sie haben schon ein Benutzerkonto.'));
  });

  it('forgets the password and the name when it is cancelled, and keeps what saves typing', async () => {
    const { store, steps, element, submit } = await open(UserDataPage, {
      registration: { checkUserAccountCreationPossible: async () => true },
    });
    await submit();
    element.querySelector<HTMLElement>('#abortButtonId')!.click();
    expect(steps).toEqual(['account-data', '/register-device']);
    expect(store.selectSnapshot(AppState.userClearName)).toBe('');
    const { eMail, password, passwordRepeat } = store.selectSnapshot(UserRegistrationState.accountDataFormModel);
    // The address is compared only by its '@', while both password fields have to be empty.
    expect([eMail, password, passwordRepeat]).toEqual([expect.stringContaining('@'), '', '']);
    expect(store.selectSnapshot(UserRegistrationState.userDataFormModel).firstName).toBe(IDA.firstName);
  });

  it.each([
    { name: 'answer', answer: true },
    { name: 'refusal', answer: refusal('CUSTOMER_008') },
  ])('takes no $name after the page was left', async ({ answer }) => {
    // Gets its real content when the page asks: the promise below stores here the function that
    // answers it. Until then a call does nothing.
    let reply = () => {};
    const checkUserAccountCreationPossible = () =>
      new Promise<boolean>((resolve, reject) => (reply = () => (answer === true ? resolve(true) : reject(answer))));
    const { steps, submit, leave, message } = await open(UserDataPage, { registration: { checkUserAccountCreationPossible } });
    await submit();
    // The order makes the case: the question is still open when the page leaves, and the answer
    // arrives afterwards. Neither a navigation nor a message may follow, whether it is a yes or a
    // refusal.
    leave();
    reply();
    await settle();
    expect([steps, message()]).toEqual([[], '']);
  });

  // In the last row the refused finger is switched off and the page stays, so 'consent-app' is
  // missing. In the first row the switch is off, and the stored finger is removed before the page
  // goes on.
  it.each([
    { now: 'is off', isFingerOn: false, acceptsFinger: true, steps: ['no finger', 'consent-app'] },
    { now: 'has been on before', isFingerOn: true, acceptsFinger: true, steps: ['finger for Sommer2026', 'consent-app'] },
    { now: 'is refused', isFingerOn: true, acceptsFinger: false, steps: ['finger for Sommer2026', 'no finger'] },
  ])('keeps for the finger what its switch says, which $now', async ({ isFingerOn, acceptsFinger, steps: expected }) => {
    const registration = { checkAccountCreatable: async () => true };
    const { steps, submit, element } = await open(AccountDataPage, { registration, isFingerOn, acceptsFinger });
    await submit();
    expect(steps).toEqual(expected);
    // The switch ends up on only if it was on and the finger was accepted, which is true for the
    // second row alone.
    expect(element.querySelector<HTMLInputElement>('[role=switch]')!.checked).toBe(isFingerOn && acceptsFinger);
  });

  it('asks for the finger again only when the password has changed since', async () => {
    const { steps, submit, element, type } = await open(AccountDataPage, { registration: { checkAccountCreatable: async () => true } });
    element.querySelector<HTMLElement>('[role=switch]')!.click();
    await submit();
    expect(steps.splice(0)).toEqual(['finger for Sommer2026', 'consent-app']);
    // Both fields must change, as a password that differs from its repetition would not get
    // through. The switch is left on, so the second request for the finger comes from the new
    // password.
    type('passwordId', 'Winter2026');
    type('passwordRepeatId', 'Winter2026');
    await submit();
    expect(steps).toEqual(['finger for Winter2026', 'consent-app']);
  });

  it.each([
    { field: 'eMailId', text: eMail, message: 'Die E-Mail-Adressen sind nicht gleich' },
    { field: 'passwordId', text: password, message: 'Die Passwörter sind nicht gleich' },
  ])('says that $field is not repeated as soon as that is so, and no longer', async ({ field, text, message }) => {
    const { element, type, stable } = await open(AccountDataPage);
    // Types, leaves the field and waits until the page is drawn, then tells whether the message is
    // there.
    const isTold = async (typed: string) => {
      type(field, typed);
      element.querySelector(`#${field}`)!.dispatchEvent(new Event('blur'));
      await stable();
      return element.textContent.includes(message);
    };
    expect([await isTold(`a${text}`), await isTold(text)]).toEqual([true, false]);
  });

  it('stays with an address that somebody else has', async () => {
    const { steps, submit, message } = await open(AccountDataPage, { registration: { checkAccountCreatable: async () => false } });
    await submit();
    expect([steps, message()]).toEqual([[], 'Die eingegebene E-Mail-Adresse gehört zu einem anderen Benutzerkonto']);
  });

  it('sends no consent whose text cannot be read, and forgets the entries when the page has gone', async () => {
    const acceptNPS = vi.fn(async () => true as const);
    // Sets what a sign-in leaves behind, including level '2', so the test can see that preparing
    // the first visit does not lower it. The store is declared further down, which is fine because
    // this runs only on submit.
    const createAccount = async () => {
      store.dispatch([new UserLoggedIn(), new SetUserRegistered(), new SetAuthLevel('2')]);
      return true as const;
    };
    const { store, steps, submit, element, page } = await open(ConsentNpsPage, {
      registration: { createAccount, acceptNPS },
      hasConsentText: false,
    });
    const passwordInStore = () => store.selectSnapshot(UserRegistrationState.accountDataFormModel).password;
    // A second stored form that has to survive the clearing at the end, which shows that the reset
    // does not empty everything.
    store.dispatch(new UpdateFormValue({ path: 'userRegistration.consentEvkForm', value: { consentEvkAccepted: true } }));
    // Without its text the box is not drawn at all, although the stored form still says that it
    // was ticked.
    expect(element.querySelector('input')).toBeNull();
    // Nobody is registered at this point, so leaving must keep the entries. The password is still
    // found in the store after the submit.
    page.ionViewDidLeave(); // to the step before
    await submit();
    expect([steps, store.selectSnapshot(UserState.authLevel), passwordInStore()]).toEqual([['/tabs/home'], '2', password]);
    expect(acceptNPS).not.toHaveBeenCalled();
    page.ionViewDidLeave();
    expect([passwordInStore(), store.selectSnapshot(UserRegistrationState.consentEvkFormModel)]).toEqual([
      '',
      { consentEvkAccepted: true },
    ]);
  });

  it('prepares the first visit although the consent fails, and says so', async () => {
    const acceptNPS = () => Promise.reject(refusal('CUSTOMER_008'));
    // This createAccount signs nobody in, so the level '1' expected at the end can only come from
    // the page itself.
    const { store, steps, submit, message } = await open(ConsentNpsPage, { registration: { createAccount: async () => true, acceptNPS } });
    await submit();
    expect(message()).toContain('Der angegebene Vertrag ist beendet.');
    // An empty list means that the page has not gone home by itself, and the consent flag was
    // never written.
    expect([steps, store.selectSnapshot(UserState.npsConsented)]).toEqual([[], undefined]);
    expect([store.selectSnapshot(AppState.isEMailPreset), store.selectSnapshot(UserState.authLevel)]).toEqual([true, '1']);
  });
});
