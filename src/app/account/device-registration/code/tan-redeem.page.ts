/*
 * Redeems the e-mailed code and opens the app with it. submitTan has the code confirmed at the
 * gateway; enterApp then logs in and goes home, while handleRefusal chooses between a message at
 * the field, a new code and another page. The code is not passed on from here: the handler reads
 * it from the store. isDone links these paths with the hint and is set before the page leads on,
 * so that the hint can tell a page that is leaving.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { WRONG_CODES, gatewayCode, hasGatewayCode } from '../../../backend/gateway/idm-adapter.service';
import { SetBiometricLoginPreset, SetEMailPreset, SetInsurance1x1MarkerState, SetShowHowTo } from '../../../core/app-state/app.actions';
import { FeatureToggleService } from '../../../core/config/feature-toggle.service';
import { ErrorMessageMapperService } from '../../../core/errors/error-message-mapper.service';
import { isIncomplete } from '../../../core/forms/is-incomplete';
import { ValidationService } from '../../../core/forms/validation.service';
import { HOME_ROUTE_URL, LOGIN_ROUTE_URL, TAN_EXPIRED_ROUTE_URL } from '../../../core/navigation/route-paths';
import { BiometricHandlerService } from '../../../core/secrets/biometric-handler.service';
import { RequestAppRatingDialog } from '../../../core/session-state/session.actions';
import { SessionState } from '../../../core/session-state/session.state';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { ToggleInputItem } from '../../../ui/choices/toggle-input-item.component';
import { InputItemComponent } from '../../../ui/fields/input-item.component';
import { ImageHeaderComponent } from '../../../ui/headers/image-header.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../../ui/text-blocks/new-pagetitle.component';
import { NewSubtitleComponent } from '../../../ui/text-blocks/new-subtitle.component';
import { LONGEST_STEP } from '../../../shell/form-pages/account-page';
import { AfterLoginHandlerService } from '../../login/after-login-handler.service';
import { CodeHint } from '../../login/code-hint';
import { DeviceRegistrationPage } from '../device-registration.page';
import { DeviceRegistrationState } from '../device-registration.state';
import { ResetTanRequestState } from '../tan-request.actions';

/** Takes the e-mailed code, and signs in for the first time on this device. */
@Component({
  selector: 'app-tan-redeem',
  imports: [
    ImageHeaderComponent,
    InputItemComponent,
    IonContent,
    NewPagetitleComponent,
    NewSubtitleComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    TenantPictureComponent,
    ToggleInputItem,
    TranslatePipe,
  ],
  templateUrl: './tan-redeem.page.html',
  styleUrl: '../../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TanRedeemPage extends DeviceRegistrationPage {
  protected override readonly pageName = 'TanRedeemPage';

  private readonly errorMessageMapper = inject(ErrorMessageMapperService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly biometrics = inject(BiometricHandlerService);
  private readonly afterLogin = inject(AfterLoginHandlerService);

  protected readonly hasBiometrics = this.biometrics.getBiometricFeature() !== 'NONE';
  protected readonly labels = this.biometrics.getLabelsForBiometricDialog(false);
  protected readonly tanDataForm = new FormGroup({
    tan: new FormControl('', {
      nonNullable: true,
      validators: Validators.required,
      asyncValidators: inject(ValidationService).validateTan,
    }),
    biometricLoginPreset: new FormControl(false, { nonNullable: true }),
  });
  protected readonly isIncomplete = isIncomplete(this.tanDataForm);

  /**
   * The first input item of the template. Reading it before the view has been rendered throws, so
   * only the handling of a refusal touches it.
   */
  private readonly tanField = viewChild.required(InputItemComponent);
  /**
   * Taken once, when the page is created, and before the hint, which needs the address. Later
   * changes in the store do not get here.
   */
  private readonly accountData = this.store.selectSnapshot(DeviceRegistrationState.accountUserDataFormModel);
  protected readonly hint = new CodeHint({
    eMail: this.accountData.eMail,
    minutesLeft: () => this.deviceRegistration.getPeriodOfValidityOfTan(),
    // A running action counts as decided, too, since the gateway may be accepting the code just
    // then.
    isDecided: () => this.actionInProgress() || this.isDone,
    leaveForNewCode: () => this.leaveForNewTan(),
  });

  /** The page leads on, whatever the clock says. */
  private isDone = false;

  constructor() {
    super();
    this.hint.follow();
  }

  /** Each change of the switch. */
  protected async presetBiometricLogin(): Promise<void> {
    const isOn = this.tanDataForm.controls.biometricLoginPreset.value;
    this.webtrekk.trackAction(`${this.pageName}.Biometric.${isOn ? 'On' : 'Off'}`);
    // The switch alone is not enough: the preset is stored only when setPassword succeeds as well.
    // Otherwise biometrics are switched off, as with the switch off, though On has already been
    // tracked.
    if (isOn && (await this.biometrics.setPassword(this.accountData.password, this.labels))) {
      this.store.dispatch(new SetBiometricLoginPreset(true));
    } else {
      await this.biometrics.switchOffBiometric();
    }
  }

  protected async submitTan(): Promise<void> {
    if (!this.isComplete(this.tanDataForm)) {
      return;
    }
    await this.runAction('Next', async () => {
      // Not awaited, so the request does not wait for the overlay to appear.
      void this.loading.presentLoading(LONGEST_STEP);
      try {
        if (await this.deviceRegistration.provideTan()) {
          // provideTan has just reset the validity, so no minutes are left. Without this the hint
          // could take the redeemed code for an expired one and lead away.
          this.isDone = true;
          await this.enterApp();
        }
      } catch (error) {
        await this.handleRefusal(error);
      } finally {
        // For the ways that leave the overlay standing, such as an expired code; others have
        // dismissed it before.
        await this.loading.dismissLoading();
      }
    });
    // While the action ran, isDecided was true. If the page stays, the time may have run out
    // meanwhile, so the hint looks again.
    this.hint.check();
  }

  private async enterApp(): Promise<void> {
    this.store.dispatch([new SetEMailPreset(true), new SetInsurance1x1MarkerState(true)]);
    // Before the login, which may have to be repeated on another page
    if (this.featureToggles.featureEnabled('newCustomerInfo')) {
      this.store.dispatch(new SetShowHowTo(true));
    }
    // False means that loginUser has already led elsewhere or that the session is gone, so going
    // home would cross that navigation.
    if (!(await this.loginUser())) {
      return;
    }
    await this.loading.dismissLoading(true);
    if (this.featureToggles.featureEnabled('appRating')) {
      this.store.dispatch(new RequestAppRatingDialog(true));
    }
    await this.routingHandler.navigate([HOME_ROUTE_URL], { replaceUrl: true });
  }

  /** When it fails, the user goes on at the login page: the device is registered, and the code is used up. */
  private async loginUser(): Promise<boolean> {
    try {
      await this.deviceRegistration.loginUser();
      await this.afterLogin.execute();
      // Whoever has been signed out again meanwhile is on the way to the login page.
      return this.store.selectSnapshot(SessionState.userLoggedIn);
    } catch (error) {
      // A failure that leaveForConsent has taken on needs nothing more; any other is shown at the
      // login page.
      if (!(await this.leaveForConsent(error))) {
        await this.leaveWithFailure(LOGIN_ROUTE_URL, error);
      }
      return false;
    }
  }

  /**
   * Tells the refusals apart in this order: an expired code leads to the page for a new one; what
   * is not about a wrong code goes to showFailureOfCode, which returns to the account data if
   * those were refused; a wrong code is marked at the field. After too many wrong ones a new code
   * is sent first, and the field gets its message only if that worked.
   */
  private async handleRefusal(refusal: unknown): Promise<void> {
    const isCode = (code: string) => hasGatewayCode(refusal, code);
    if (isCode(gatewayCode.codeExpired)) {
      await this.leaveForNewTan();
    } else if (!WRONG_CODES.some(isCode)) {
      await this.showFailureOfCode(refusal);
    } else if (!isCode(gatewayCode.wrongCodeTooOften) || (await this.resendTan())) {
      // The overlay returns the focus to the field, which takes its former message away.
      await this.loading.dismissLoading(true);
      this.tanField().setError(this.errorMessageMapper.getErrorMessageFor(refusal));
      this.tanDataForm.markAsUntouched(); // a field that the page has emptied is no mistake of the user
    }
  }

  /** The void code has been replaced. When that fails, the user can ask for one on the next page. */
  private async resendTan(): Promise<boolean> {
    try {
      await this.deviceRegistration.requestTan(true);
      this.clearTan();
      return true;
    } catch (error) {
      await this.leaveForNewTan();
      await this.showFailure(error);
      return false;
    }
  }

  protected override leaveWithFailure(route: string, failure: unknown): Promise<void> {
    // Overridden for this line: showFailureOfCode in the base class leaves through here, too.
    this.isDone = true;
    return super.leaveWithFailure(route, failure);
  }

  private async leaveForNewTan(): Promise<void> {
    // Set first: the reset below leaves no minutes, and the hint, which can call this method
    // itself, could otherwise start it again.
    this.isDone = true;
    this.clearTan();
    this.store.dispatch(new ResetTanRequestState());
    await this.routingHandler.navigate([TAN_EXPIRED_ROUTE_URL], { replaceUrl: true });
  }

  /** Nobody should have to delete a code that is void. */
  private clearTan(): void {
    // The control is non-nullable, so this puts back its initial value instead of null, and marks
    // it pristine and untouched.
    this.tanDataForm.controls.tan.reset();
  }
}
