/*
 * Signs the user in from the typed form or with a password released by the biometric check, and
 * both ways meet in one login method. That method signs in, lets the follow-up service prepare the
 * account, and then enters the app; a failure brings the controls back and may lead on to consent
 * or to an unlock code. The biometric prompt is driven by state: an effect opens it when a
 * password is stored and the session's dialog flag is on. The store carries the addresses between
 * this page and the password reset pages.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import type { ViewDidEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { LoginHandlerService } from '../../../backend/account/login-handler.service';
import { gatewayCode, hasGatewayCode } from '../../../backend/gateway/idm-adapter.service';
import { SetDeepLinkRequested } from '../../../backend/push/deep-link.actions';
import { SetUnlockCodeRequested } from '../../../core/app-state/app.actions';
import { AppState } from '../../../core/app-state/app.state';
import { DataOwnerService } from '../../../core/data-owner/data-owner.service';
import { isIncomplete } from '../../../core/forms/is-incomplete';
import { HidePageValidationMessage } from '../../../core/messages/message.actions';
import { CONFIRM_RESET_PASSWORD_REQUEST_ROUTE_URL, UNLOCK_CODE_REDEEM_ROUTE_URL } from '../../../core/navigation/route-paths';
import { AppStateWrapperService } from '../../../core/platform/app-state-wrapper.service';
import { SetShowBiometricDialog } from '../../../core/session-state/session.actions';
import { SessionState } from '../../../core/session-state/session.state';
import { escapeMarkup } from '../../../core/texts/markup';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { ContactHandlerService } from '../../../menu/support/contact-handler.service';
import { LinkComponent } from '../../../ui/buttons/link.component';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { InputItemWithBackgroundComponent } from '../../../ui/fields/input-item-with-background.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { CompanyLogoComponent } from '../../../ui/pictured-page/company-logo.component';
import { PhotoBackgroundComponent } from '../../../ui/pictured-page/photo-background.component';
import { UserWelcomeComponent } from '../../../ui/pictured-page/user-welcome.component';
import { PasswordResetHandlerService } from '../../password-reset/password-reset-handler.service';
import { PreAllocateEmailInUsernameForm } from '../../password-reset/password-reset.actions';
import { AccountPage, LONGEST_STEP } from '../../../shell/form-pages/account-page';
import { AfterLoginHandlerService } from '../after-login-handler.service';
import { PreAllocateEmailInLoginForm } from '../login.actions';
import { BiometricLogin } from './biometric-login';

/** The first page of a registered phone: the user signs in with the password, or with finger or face. */
@Component({
  selector: 'app-login',
  imports: [
    CompanyLogoComponent,
    InputItemWithBackgroundComponent,
    IonContent,
    LinkComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PhotoBackgroundComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    TranslatePipe,
    UserWelcomeComponent,
  ],
  providers: [BiometricLogin],
  templateUrl: './login.page.html',
  styleUrl: './login.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginPage extends AccountPage implements ViewDidEnter {
  protected override readonly pageName = 'LoginPage';

  private readonly dataOwner = inject(DataOwnerService);
  private readonly loginHandler = inject(LoginHandlerService);
  private readonly afterLogin = inject(AfterLoginHandlerService);
  private readonly appState = inject(AppStateWrapperService);
  private readonly passwordReset = inject(PasswordResetHandlerService);
  protected readonly biometrics = inject(BiometricLogin);

  protected readonly loginAccountDataForm = new FormGroup({
    eMail: new FormControl('', { nonNullable: true, validators: Validators.required }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly isIncomplete = isIncomplete(this.loginAccountDataForm);
  protected readonly welcomeMessageTime = inject(ContactHandlerService).followWelcomeMessage();
  private readonly storedName = this.store.selectSignal(AppState.userClearName);
  /**
   * Escaped so that a name such as 'Mara <3' shows up as text in the greeting.
   */
  protected readonly userClearName = computed(() => escapeMarkup(this.storedName()));
  /** While a login runs. */
  protected readonly hideControls = signal(false);
  private readonly showBiometricDialog = this.store.selectSignal(SessionState.showBiometricDialog);

  /** Somebody who signs out on an Android phone leaves the app with it. */
  private pushToBackgroundRequested = !!this.routingHandler.getRoutingExtrasState<{ moveToBackground?: boolean }>()?.moveToBackground;

  constructor() {
    super();
    // Runs again when one of the two signals changes. The first is false until
    // initBiometricHandling has found a stored password, so the prompt cannot open before the view
    // has been entered.
    effect(() => {
      if (this.biometrics.biometricsSwitchedOn() && this.showBiometricDialog()) {
        // Signals read inside, up to the first await, would otherwise become dependencies of the
        // effect, and a change in them could open the prompt again.
        untracked(() => void this.startBiometricLogin());
      }
    });
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    // A successful login leaves the controls hidden, so a page that is entered again has to bring
    // them back.
    this.hideControls.set(false);
    this.initForm();
  }

  async ionViewDidEnter(): Promise<void> {
    await this.biometrics.initBiometricHandling();
    if (this.pushToBackgroundRequested) {
      // Cleared before the await, so that entering the page again does not send the app away a
      // second time.
      this.pushToBackgroundRequested = false;
      await this.appState.moveToBackground();
    }
  }

  private initForm(): void {
    const eMail = this.store.selectSnapshot(AppState.eMail);
    // Without the preset the address stays out of the form, although the store knows it.
    if (eMail && this.store.selectSnapshot(AppState.isEMailPreset)) {
      this.store.dispatch(new PreAllocateEmailInLoginForm(eMail));
    }
  }

  protected passwordHasFocus(): void {
    this.store.dispatch(new HidePageValidationMessage());
  }

  protected buttonBiometricClicked(): void {
    // When the flag is already on, setting it again changes no signal and the effect would not
    // run, so the login is started here. When it is off, switching it on is enough; doing both
    // would start two logins.
    if (this.showBiometricDialog()) {
      void this.startBiometricLogin();
    } else {
      this.store.dispatch(new SetShowBiometricDialog(true)); // which starts it
    }
  }

  private async startBiometricLogin(): Promise<void> {
    this.store.dispatch(new HidePageValidationMessage());
    try {
      const password = await this.biometrics.getPassword();
      // Undefined means that the check has failed or was cancelled, and no login is tried.
      if (password) {
        await this.login(password);
      } else {
        // Else the dialog would come back by itself.
        this.store.dispatch(new SetShowBiometricDialog(false));
      }
    } catch (error) {
      await this.showFailure(error);
    }
  }

  /** A code that has been requested is entered first, but not by another person than the one who has got it. */
  protected async onForgotPasswordClicked(): Promise<void> {
    this.webtrekk.trackAction(`${this.pageName}.ResetPassword`);
    const eMail = this.loginAccountDataForm.controls.eMail.value;
    const codeEMail = this.store.selectSnapshot(AppState.unlockCodeEMail);
    if (codeEMail && DataOwnerService.ownerOf(eMail) === DataOwnerService.ownerOf(codeEMail)) {
      this.store.dispatch(new PreAllocateEmailInUsernameForm(eMail));
      await this.routingHandler.navigate([UNLOCK_CODE_REDEEM_ROUTE_URL], { replaceUrl: true });
    } else {
      await this.routingHandler.navigate([CONFIRM_RESET_PASSWORD_REQUEST_ROUTE_URL], { replaceUrl: true });
    }
  }

  /** With what stands in the form, or with the password that the biometric check has given out. */
  protected async login(biometricPassword?: string): Promise<void> {
    // The form may be empty or half filled when the password comes from the biometric check, so it
    // is checked for typed logins only.
    if (!biometricPassword && !this.isComplete(this.loginAccountDataForm)) {
      return;
    }
    await this.runAction('Login', async () => {
      // Drops a deep link left from before. One that arrives while the login runs is set after
      // this line and still decides where enterApp leads.
      this.store.dispatch(new SetDeepLinkRequested(false));
      // Not awaited, so the login does not wait for the overlay to appear.
      void this.loading.presentLoading(LONGEST_STEP);
      this.hideControls.set(true);
      try {
        await this.signIn(biometricPassword);
        // Has to come after signIn, as it announces the login to the store, and before enterApp,
        // which refuses without that. It waits a limited time for the account data, so a slow
        // backend delays the entry but does not block it.
        await this.afterLogin.execute();
        await this.loading.dismissLoading(true);
        // True keeps the controls hidden while the next page opens. False means that the session
        // has ended meanwhile, and the user can sign in again here.
        this.hideControls.set(await this.afterLogin.enterApp());
      } catch (error) {
        this.hideControls.set(false);
        // When the consent page takes over, no error is shown and no code is requested.
        if (await this.leaveForConsent(error)) {
          return;
        }
        await this.showFailure(error);
        // The same code after a typed password is an ordinary typing mistake and ends with the
        // message shown above. After a biometric login it means that the stored password is
        // outdated. A locked account is handled alike for both ways.
        if (biometricPassword && hasGatewayCode(error, gatewayCode.wrongCredentials)) {
          this.biometrics.showPasswordChangedMessage();
        } else if (hasGatewayCode(error, gatewayCode.accountLocked)) {
          await this.requestUnlockCode();
        }
      }
    });
  }

  /**
   * For the address that was refused: another one may stand in the form by now. No overlay keeps the user from leaving the
   * page meanwhile, who may have got the code on the next one.
   */
  private async requestUnlockCode(): Promise<void> {
    const eMail = this.store.selectSnapshot(AppState.eMail);
    // Started before the request, so that leaving the page during it is noticed. The step is asked
    // twice: by the handler while it works, and here once the answer is in.
    const step = this.startStep();
    this.store.dispatch(new PreAllocateEmailInUsernameForm(eMail));
    if ((await this.passwordReset.requestUnlockCode(() => !step.aborted)) && !step.aborted) {
      // The address is stored with the request, because onForgotPasswordClicked later compares it
      // with the typed one before it leads to the code page.
      this.store.dispatch(new SetUnlockCodeRequested(true, eMail));
      await this.routingHandler.navigate([UNLOCK_CODE_REDEEM_ROUTE_URL], { replaceUrl: true });
    }
  }

  private async signIn(biometricPassword?: string): Promise<void> {
    if (biometricPassword) {
      // The stored password belongs to the owner of the data on this phone, so the address comes
      // from there and not from the form.
      await this.loginHandler.biometricLoginUser(this.dataOwner.ownerEMail(), biometricPassword);
      return;
    }
    await this.loginHandler.loginUser();
    // Reached after an accepted password only, and not awaited, so that storing it for the
    // biometric login does not hold up the way into the app. It does nothing unless an outdated
    // password was noticed before.
    void this.biometrics.updateBiometricLogin();
  }
}
