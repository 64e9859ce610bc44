import { Directive, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { isIncomplete } from '../../../core/forms/is-incomplete';
import { TAN_REDEEM_ROUTE_URL } from '../../../core/navigation/route-paths';
import { BiometricHandlerService } from '../../../core/secrets/biometric-handler.service';
import { LONGEST_STEP } from '../../login/account-page';
import { DeviceRegistrationPage } from '../device-registration.page';

/** Asks for the account that is to come to this device, and has its code sent. */
@Directive()
export abstract class AccountUserDataForm extends DeviceRegistrationPage {
  private readonly biometrics = inject(BiometricHandlerService);

  protected readonly accountUserDataForm = new FormGroup({
    eMail: new FormControl('', { nonNullable: true, validators: Validators.required }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly isIncomplete = isIncomplete(this.accountUserDataForm);

  protected async startDeviceRegistration(): Promise<void> {
    if (!this.isComplete(this.accountUserDataForm)) {
      return;
    }
    await this.runAction('RegisterUser', async () => {
      this.storeForm('deviceRegistration.accountUserDataForm', this.accountUserDataForm);
      void this.loading.presentLoading(LONGEST_STEP);
      try {
        if (await this.deviceRegistration.checkAccountExists()) {
          await this.requestTan();
        } else {
          await this.showFailure('716a');
        }
      } catch (error) {
        await this.showFailure(error);
      } finally {
        await this.loading.dismissLoading();
      }
    });
  }

  private async requestTan(): Promise<void> {
    // The page of the code stores a password for the finger, which stays when the code is never entered.
    await this.biometrics.switchOffBiometric();
    if (!this.deviceRegistration.isTanPending()) {
      await this.deviceRegistration.requestTan();
    }
    await this.navigateToTanRedeem();
  }

  private async navigateToTanRedeem(): Promise<void> {
    await this.routingHandler.navigate([TAN_REDEEM_ROUTE_URL], { replaceUrl: true });
  }
}
