import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { startTestApp } from '../../../../testing/test-app';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { DeviceRegistrationHandlerService } from '../device-registration-handler.service';
import { AccountUserDataBasePage } from './account-user-data-base.page';

it.each([
  { withNewPassword: 'mara@example.org', shown: 'mara@example.org' },
  { withNewPassword: undefined, shown: '' },
])(
  'AccountUserDataBasePage knows the address of somebody who has just set a new password: $withNewPassword',
  async ({ withNewPassword, shown }) => {
    const { store } = startTestApp([
      withNgxsFormPlugin(),
      { provide: RoutingHandlerService, useValue: {} },
      { provide: DeviceRegistrationHandlerService, useValue: {} },
    ]);
    if (withNewPassword) {
      store.dispatch(new UpdateFormValue({ path: 'passwordReset.resetPasswordNewDeviceDataForm', value: { eMail: withNewPassword } }));
    }
    const fixture = TestBed.createComponent(AccountUserDataBasePage);
    await fixture.whenStable();
    fixture.componentInstance.ionViewWillEnter();
    await fixture.whenStable();
    expect(fixture.nativeElement.querySelector('#eMailId').value).toBe(shown);
  },
);
