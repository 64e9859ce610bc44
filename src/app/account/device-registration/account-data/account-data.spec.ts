/*
 * Runs the two account pages against a real store, with the router, the system check, the
 * biometrics and the device registration replaced by stubs. The stubs write into one shared list,
 * so a test can compare both what was asked for and in which order. The function open builds the
 * page, enters it as Ionic would and returns a submit helper. The cases cover the preset address,
 * the order of the steps, leaving in the middle of a request, the forgotten password and a missing
 * account.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle, startTestApp } from '../../../../testing/test-app';
import { AppSystemCheckAdapterService } from '../../../backend/app-support/app-system-check-adapter.service';
import { SetEMailAndUserClearName, SetUnlockCodeRequested } from '../../../core/app-state/app.actions';
import { LoadingService } from '../../../core/overlay/loading.service';
import { BiometricHandlerService } from '../../../core/secrets/biometric-handler.service';
import { BackendIsNotAvailableError, SetIsBrowser } from '../../../core/session-state/session.actions';
import { SessionState } from '../../../core/session-state/session.state';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { DeviceRegistrationHandlerService } from '../device-registration-handler.service';
import { AccountUserDataBasePage } from './account-user-data-base.page';
import { AccountUserDataForm } from './account-user-data-form';
import { AccountUserDataPage } from './account-user-data.page';

describe('The pages for the account of a new phone', () => {
  /** `steps` tells in order what the page has asked of others. */
  async function open(
    { isTanPending = false, withNewPassword = '', hasAccount = true, systemCode = 'UP', leavesDuring = '' },
    component: Type<AccountUserDataForm> = AccountUserDataBasePage,
  ) {
    // Routes and the markers "no finger" and "code" share this list, so one comparison proves the
    // order across services.
    const steps: string[] = [];
    // Uses page before its declaration, which works only because the stubs call this after page
    // has been assigned. The default '' matches neither "check" nor "order", so nobody leaves
    // unless a case says so.
    const leaveDuring = (call: string) => call === leavesDuring && page.dispatchEvent(new Event('ionViewWillLeave'));
    const { store } = startTestApp([
      withNgxsFormPlugin(),
      {
        provide: RoutingHandlerService,
        useValue: { navigate: async ([route]: string[]) => steps.push(route!), getCurrentRoute: async () => steps.at(-1) },
      },
      { provide: AppSystemCheckAdapterService, useValue: { performSystemCheck: async () => ({ code: systemCode }) } },
      { provide: BiometricHandlerService, useValue: { switchOffBiometric: async () => steps.push('no finger') } },
      {
        provide: DeviceRegistrationHandlerService,
        useValue: {
          // Leaves before the answer is given, so the form finds its signal aborted when it goes
          // on.
          checkAccountExists: async () => {
            leaveDuring('check');
            return hasAccount;
          },
          isTanPending: () => isTanPending,
          // The page is left first and the code noted afterwards, as with a request that is
          // already on its way and cannot be called back.
          requestTan: async () => {
            leaveDuring('order');
            steps.push('code');
          },
        },
      },
    ]);
    // Has to be in the store before the page is entered, since the page reads the address in
    // ionViewWillEnter.
    if (withNewPassword) {
      store.dispatch(new UpdateFormValue({ path: 'passwordReset.resetPasswordNewDeviceDataForm', value: { eMail: withNewPassword } }));
    }
    const fixture = TestBed.createComponent(component);
    const page: HTMLElement = fixture.nativeElement;
    // There is no Ionic outlet here to give the element this class.
    page.classList.add('ion-page');
    await fixture.whenStable();
    // Called by hand for the same reason: without an outlet nobody triggers the hooks of Ionic.
    fixture.componentInstance.ionViewWillEnter();
    await fixture.whenStable();
    const submit = async () => {
      // Fills each field with the same value, also the one for the address, which is enough
      // because the form only demands that they are not empty. Angular takes over the value on the
      // input event, not on the assignment.
      page.querySelectorAll('input').forEach(field => {
        field.value = 'Sommer2026';
        field.dispatchEvent(new Event('input'));
      });
      page.querySelector('form')!.dispatchEvent(new Event('submit'));
      await settle();
    };
    return { store, steps, page, submit };
  }

  // With '' nothing is put into the store and the page presets nothing, so the field has to stay
  // empty.
  it.each(['mara@example.org', ''])('knows the address of somebody who has just set a new password: "%s"', async withNewPassword => {
    const { page } = await open({ withNewPassword });
    expect(page.querySelector<HTMLInputElement>('#accountEMailId')!.value).toBe(withNewPassword);
  });

  // A pending code is not ordered again, therefore "code" is missing in the first case. The
  // biometric login is switched off in both, and before anything else.
  it.each([
    { isTanPending: true, expected: ['no finger', '/tan-redeem'] },
    { isTanPending: false, expected: ['no finger', 'code', '/tan-redeem'] },
  ])('forgets the finger of whoever has not entered the code, and has one sent if need be', async ({ isTanPending, expected }) => {
    const { steps, submit } = await open({ isTanPending });
    await submit();
    await vi.waitFor(() => expect(steps).toEqual(expected));
  });

  // Leaving during the check stops everything after it, so the list stays empty. Leaving during
  // the order comes too late for "no finger" and "code", but the route to the code page must not
  // follow.
  it.each([
    { leavesDuring: 'check', expected: [] },
    { leavesDuring: 'order', expected: ['no finger', 'code'] },
  ])(
    'neither covers the next page of whoever leaves during the $leavesDuring, nor leads away from it',
    async ({ leavesDuring, expected }) => {
      const { steps, submit } = await open({ leavesDuring });
      await submit();
      // Waits until the overlay has gone, so that the list is compared after the action has ended
      // and not while it is still running.
      await vi.waitFor(() => expect(TestBed.inject(LoadingService).isShown()).toBe(false));
      expect(steps).toEqual(expected);
    },
  );

  // An empty field counts as the owner of the code, and "Mara" with a capital letter is the same
  // owner as "mara". Only sofia, another owner, is led to the reset of the password.
  it.each([
    { eMail: '', route: '/password-reset/unlock-code-redeem' },
    { eMail: 'Mara@example.org', route: '/password-reset/unlock-code-redeem' },
    { eMail: 'sofia@example.org', route: '/password-reset/reset-password-new-device' },
  ])('knows of a code for mara@example.org, whoever was refused since, and leads "$eMail" to $route', async ({ eMail, route }) => {
    const { store, steps, page } = await open({}, AccountUserDataPage);
    // The second action stores another address after the code was requested; the address that
    // belongs to the code must survive it.
    store.dispatch([new SetUnlockCodeRequested(true, 'mara@example.org'), new SetEMailAndUserClearName('sofia@example.org')]);
    const field = page.querySelector<HTMLInputElement>('#eMailId')!;
    field.value = eMail;
    field.dispatchEvent(new Event('input'));
    page.querySelector<HTMLElement>('#forgotPasswordId')!.click();
    // Needs no waiting: the click handler reaches navigate without an await before it, and the
    // stub notes the route at once.
    expect(steps).toEqual([route]);
  });

  // The browser gets the message but no route. In the app the route follows whether the system is
  // up or down, and only the stored error differs.
  it.each([
    { isBrowser: true, systemCode: 'UP', expected: [], isDown: false },
    { isBrowser: false, systemCode: 'UP', expected: ['/register-user'], isDown: false },
    { isBrowser: false, systemCode: 'DOWN', expected: ['/register-user'], isDown: true },
  ])('lets who has no account open one, in the app alone: $expected', async ({ isBrowser, systemCode, expected, isDown }) => {
    const { store, steps, page, submit } = await open({ hasAccount: false, systemCode });
    // Starts with an error in the store, so that its removal can be seen: UP clears it, DOWN sets
    // it anew, and the browser runs no check and leaves it as it was.
    store.dispatch([new SetIsBrowser(isBrowser), new BackendIsNotAvailableError(1)]);
    await submit();
    await vi.waitFor(() => expect(page.textContent).toContain('Sie haben noch kein Benutzerkonto.'));
    await vi.waitFor(() => expect(steps).toEqual(expected));
    expect(store.selectSnapshot(SessionState.backendIsNotAvailableError)).toBe(isDown || isBrowser);
  });
});
