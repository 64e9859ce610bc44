import { Directive, inject } from '@angular/core';
import { REGISTER_DEVICE_ROUTE_URL } from '../../core/navigation/route-paths';
import { AccountPage } from '../../shell/form-pages/account-page';
import { DeviceRegistrationHandlerService, isRefusalOfAccountData } from './device-registration-handler.service';

/** What the pages of the device registration have in common. */
@Directive()
export abstract class DeviceRegistrationPage extends AccountPage {
  protected readonly deviceRegistration = inject(DeviceRegistrationHandlerService);

  /** The next page shows the message: this one would take it along when it goes. */
  protected async leaveWithFailure(route: string, failure: unknown): Promise<void> {
    await this.routingHandler.navigate([route], { replaceUrl: true });
    await this.showFailure(failure);
  }

  /** For the pages behind the account data, which can only be corrected where they were entered. */
  protected async showFailureOfCode(failure: unknown): Promise<void> {
    if (isRefusalOfAccountData(failure)) {
      await this.leaveWithFailure(REGISTER_DEVICE_ROUTE_URL, failure);
    } else {
      await this.showFailure(failure);
    }
  }
}
