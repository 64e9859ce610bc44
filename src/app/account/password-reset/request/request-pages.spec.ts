/*
 * Runs the two pages that request an unlock code with their real templates and store, while
 * navigation, loading overlay and backend are replaced. start builds that surrounding, open
 * renders a page and returns the means to submit, cancel or leave it, and answer.give ends the
 * pending request. Because the test decides when the answer comes, it can look at the page while a
 * request is running, or leave it before the answer is there.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle, startTestApp } from '../../../../testing/test-app';
import { IdmAdapterService } from '../../../backend/gateway/idm-adapter.service';
import { SetEMailAndUserClearName, SetEMailPreset } from '../../../core/app-state/app.actions';
import { AppState } from '../../../core/app-state/app.state';
import { MessageState } from '../../../core/messages/message.state';
import { LoadingService } from '../../../core/overlay/loading.service';
import { DeviceInfoWrapperService } from '../../../core/platform/device-info-wrapper.service';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { PreAllocateEmailInLoginForm } from '../../login/login.actions';
import { UserRegistrationHandlerService } from '../../registration/user-registration-handler.service';
import { PasswordResetHandlerService } from '../password-reset-handler.service';
import { PreAllocateEmailInUsernameForm } from '../password-reset.actions';
import { PasswordResetState } from '../password-reset.state';
import { ConfirmResetPasswordRequestPage } from './confirm-reset-password-request.page';
import { ResetPasswordNewDevicePage } from './reset-password-new-device.page';

const CODE_PAGE = '/password-reset/unlock-code-redeem';
const MARA = {
  firstName: 'Mara',
  lastName: 'Albrecht',
  dateOfBirth: '07.03.1984',
  insuranceNumber: '123456789',
  eMail: 'mara@example.org',
};
/**
 * The handler goes by the ErrorCode in the body, here 403, and not by the HTTP status 400.
 */
const notHers = new HttpErrorResponse({ status: 400, error: { ErrorCode: '403' } });

/** An answer of the insurer that the test gives when it wants to. */
function openAnswer() {
  // The promise runs its callback at once, so give is set before openAnswer returns. The
  // exclamation mark tells the compiler so.
  let give!: (failure?: unknown) => void;
  const answer = new Promise<true>((resolve, reject) => (give = failure => (failure ? reject(failure) : resolve(true))));
  // Every call gets the same promise: one give answers them all, and a second give changes
  // nothing.
  return { give, request: vi.fn(() => answer) };
}

function start() {
  // The same mock stands behind both services that can request a code, so a test need not know
  // which of them its page uses.
  const answer = openAnswer();
  const routes: string[] = [];
  const isOverlayOpen = { value: false };
  const { store } = startTestApp([
    withNgxsFormPlugin(),
    {
      provide: RoutingHandlerService,
      useValue: { navigate: async ([route]: string[]) => routes.push(route!), navigateBack: async () => routes.push('back') },
    },
    {
      provide: LoadingService,
      useValue: {
        isShown: () => isOverlayOpen.value,
        presentLoading: async () => (isOverlayOpen.value = true),
        dismissLoading: async () => (isOverlayOpen.value = false),
      },
    },
    { provide: DeviceInfoWrapperService, useValue: { isIos: async () => false } },
    { provide: IdmAdapterService, useValue: { requestNewPassword: answer.request } },
    { provide: UserRegistrationHandlerService, useValue: { requestNewPasswordForUserAccount: answer.request } },
  ]);
  const messages: string[] = [];
  // Collects the texts in the order in which they are shown. A state without a message adds
  // nothing, so an empty list means that the user was told nothing.
  store.select(MessageState.messageData).subscribe(message => message?.messageText && messages.push(message.messageText));

  const open = async (component: Type<unknown>) => {
    const fixture = TestBed.createComponent(component);
    const page: HTMLElement = fixture.nativeElement;
    // Normally the router outlet of Ionic sets this class on a page. There is none here, so the
    // test does it.
    page.classList.add('ion-page');
    await fixture.whenStable();
    // First lets pending work finish, then waits until the view has been rendered with its result.
    const stable = async () => {
      await settle();
      await fixture.whenStable();
    };
    return {
      page,
      stable,
      submit: async () => {
        page.querySelector('form')!.dispatchEvent(new Event('submit'));
        await stable();
      },
      cancel: async () => {
        page.querySelector<HTMLElement>('#abortButtonId')!.click();
        await stable();
      },
      // Without an outlet nobody sends this lifecycle event, so it is sent by hand.
      leave: () => page.dispatchEvent(new Event('ionViewWillLeave')),
    };
  };
  return { store, answer, routes, messages, isOverlayOpen, open };
}

describe('ConfirmResetPasswordRequestPage', () => {
  it.each([
    { isPreset: true, stored: 'stored@example.org', shown: 'stored@example.org' },
    { isPreset: true, stored: '', shown: 'typed@example.org' },
    { isPreset: false, stored: 'stored@example.org', shown: 'typed@example.org' },
    { isPreset: false, stored: 'stored@example.org', shown: '' },
  ])('names the account "$shown" when "$stored" is stored and preset: $isPreset', async ({ isPreset, stored, shown }) => {
    const { store, open } = start();
    store.dispatch([
      new SetEMailPreset(isPreset),
      new SetEMailAndUserClearName(stored),
      new PreAllocateEmailInLoginForm(shown && 'typed@example.org'),
      new PreAllocateEmailInUsernameForm('another@example.org'),
    ]);
    const { page } = await open(ConfirmResetPasswordRequestPage);
    expect(page.querySelector('input')!.value).toBe(shown);
  });

  it('asks once for the code of the address that stands there, and leads on', async () => {
    const { answer, routes, isOverlayOpen, open } = start();
    const { page, stable, submit } = await open(ConfirmResetPasswordRequestPage);
    // Nothing is stored or typed yet, so the form is incomplete and no request may go out.
    await submit();
    expect(answer.request).not.toHaveBeenCalled();

    const field = page.querySelector('input')!;
    field.value = 'oskar@example.org';
    // Setting the value alone goes unnoticed by the form control, which listens for this event.
    field.dispatchEvent(new Event('input'));
    await submit();
    // Sent while the first request is still open. It must not lead to a second one.
    await submit();
    expect(answer.request.mock.calls).toEqual([[expect.objectContaining({ benutzername: 'oskar@example.org' })]]);
    // Before the answer the page stays where it is, under the overlay.
    expect([routes, isOverlayOpen.value]).toEqual([[], true]);
    answer.give();
    await stable();
    expect([routes, isOverlayOpen.value]).toEqual([[CODE_PAGE], false]);
  });

  it('tells of a failure that nobody expects', async () => {
    const { store, routes, messages, open } = start();
    store.dispatch(new PreAllocateEmailInLoginForm(MARA.eMail));
    // requestUnlockCode turns refusals of the gateway into false, so only a mock can make it
    // reject. The page gets this same instance, as the service is provided in root.
    vi.spyOn(TestBed.inject(PasswordResetHandlerService), 'requestUnlockCode').mockRejectedValue(new TypeError('x is undefined'));
    await (await open(ConfirmResetPasswordRequestPage)).submit();
    expect([routes, messages]).toEqual([[], [expect.stringContaining('(Fehlercode 950)')]]);
  });

  it('goes back to the login', async () => {
    const { routes, open } = start();
    await (await open(ConfirmResetPasswordRequestPage)).cancel();
    expect(routes).toEqual(['back']);
  });
});

describe('ResetPasswordNewDevicePage', () => {
  const startFilledIn = async () => {
    const app = start();
    // Written before the page is created, so that it opens with its fields filled in.
    app.store.dispatch(new UpdateFormValue({ path: 'passwordReset.resetPasswordNewDeviceDataForm', value: MARA }));
    const page = await app.open(ResetPasswordNewDevicePage);
    const remembered = () => [app.store.selectSnapshot(AppState.eMail), app.store.selectSnapshot(AppState.unlockCodeRequested)];
    return { ...app, ...page, remembered };
  };

  it('remembers who has been sent a code', async () => {
    const { answer, routes, stable, submit, remembered } = await startFilledIn();
    await submit();
    answer.give();
    await stable();
    expect([routes, remembered()]).toEqual([[CODE_PAGE], [MARA.eMail, true]]);
  });

  it('says why there is no code, and keeps the entries', async () => {
    const { store, answer, routes, messages, stable, submit, remembered } = await startFilledIn();
    await submit();
    answer.give(notHers);
    await stable();
    expect(messages).toEqual(['Die E-Mail-Adresse gehört nicht zu diesem Benutzerkonto.']);
    // After a refusal neither the address nor a requested code is remembered.
    expect([routes, remembered()]).toEqual([[], ['', false]]);
    expect(store.selectSnapshot(PasswordResetState.resetPasswordNewDeviceDataFormModel)).toEqual(MARA);
  });

  it('forgets the entries of whoever cancels, even the one that is just being typed', async () => {
    // The form plugin writes typed values to the store with a delay. The timers are replaced
    // before the page opens, so that this delay runs on the fake clock. Promises are not affected.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
    const { store, routes, page, cancel } = await startFilledIn();
    const field = page.querySelector<HTMLInputElement>('#firstNameId')!;
    field.value = 'Maria';
    field.dispatchEvent(new Event('input'));
    await cancel();
    // Far longer than the delay of the form plugin: a late write of 'Maria' would have brought the
    // form back by now.
    vi.advanceTimersByTime(1000);
    vi.useRealTimers();
    expect(store.selectSnapshot(PasswordResetState.resetPasswordNewDeviceDataFormModel)).toBeUndefined();
    expect(routes).toEqual(['/register-device']);
  });

  it('says what is missing, the date included', async () => {
    const { answer, open } = start();
    const { page, submit } = await open(ResetPasswordNewDevicePage);
    await submit();
    // One message for each of the five entries of ResetPasswordNewDeviceData.
    expect(page.textContent.match(/Dieses Feld darf nicht leer sein/g)).toHaveLength(5);
    expect(answer.request).not.toHaveBeenCalled();
  });
});

it.each([
  { component: ConfirmResetPasswordRequestPage, failure: undefined },
  { component: ConfirmResetPasswordRequestPage, failure: notHers },
  { component: ResetPasswordNewDevicePage, failure: undefined },
  { component: ResetPasswordNewDevicePage, failure: notHers },
])('leads nobody anywhere who has left $component.name meanwhile, and says nothing: $failure.error', async ({ component, failure }) => {
  const { store, answer, routes, messages, isOverlayOpen, open } = start();
  // Fills the forms of both pages, so that either one can be submitted at once.
  store.dispatch([
    new PreAllocateEmailInLoginForm(MARA.eMail),
    new UpdateFormValue({ path: 'passwordReset.resetPasswordNewDeviceDataForm', value: MARA }),
  ]);
  const { stable, submit, leave } = await open(component);
  await submit();
  expect(answer.request).toHaveBeenCalledTimes(1);
  leave();
  // Checked without waiting: the overlay has to go with the page and not only when the answer
  // arrives.
  expect(isOverlayOpen.value).toBe(false);
  // The answer comes after the user has left. Neither a success nor a refusal may navigate or show
  // a message now.
  answer.give(failure);
  await stable();
  expect([routes, messages]).toEqual([[], []]);
});
