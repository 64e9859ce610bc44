import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle, startTestApp } from '../../../../testing/test-app';
import { BiometricHandlerService } from '../../../core/secrets/biometric-handler.service';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { DeviceRegistrationHandlerService } from '../device-registration-handler.service';
import { AccountUserDataBasePage } from './account-user-data-base.page';

describe('AccountUserDataBasePage', () => {
  /** `steps` tells in order what the page has asked of others. */
  async function open({ isTanPending = false, withNewPassword = '' }) {
    const steps: string[] = [];
    const { store } = startTestApp([
      withNgxsFormPlugin(),
      { provide: RoutingHandlerService, useValue: { navigate: async ([route]: string[]) => steps.push(route!) } },
      { provide: BiometricHandlerService, useValue: { switchOffBiometric: async () => steps.push('no finger') } },
      {
        provide: DeviceRegistrationHandlerService,
        useValue: { checkAccountExists: async () => true, isTanPending: () => isTanPending, requestTan: async () => steps.push('code') },
      },
    ]);
    if (withNewPassword) {
      store.dispatch(new UpdateFormValue({ path: 'passwordReset.resetPasswordNewDeviceDataForm', value: { eMail: withNewPassword } }));
    }
    const fixture = TestBed.createComponent(AccountUserDataBasePage);
    await fixture.whenStable();
    fixture.componentInstance.ionViewWillEnter();
    await fixture.whenStable();
    return { steps, page: fixture.nativeElement as HTMLElement };
  }

  it.each(['mara@example.org', ''])('knows the address of somebody who has just set a new password: "%s"', async withNewPassword => {
    const { page } = await open({ withNewPassword });
    expect(page.querySelector<HTMLInputElement>('#eMailId')!.value).toBe(withNewPassword);
  });

  it.each([
    { isTanPending: true, expected: ['no finger', '/tan-redeem'] },
    { isTanPending: false, expected: ['no finger', 'code', '/tan-redeem'] },
  ])('forgets the finger of whoever has not entered the code, and has one sent if need be', async ({ isTanPending, expected }) => {
    const { steps, page } = await open({ isTanPending });
    page.querySelectorAll('input').forEach(field => {
      field.value = 'Sommer2026';
      field.dispatchEvent(new Event('input'));
    });
    page.querySelector('form')!.dispatchEvent(new Event('submit'));
    await settle();
    expect(steps).toEqual(expected);
  });
});
