import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { IdmAdapterService } from '../../backend/gateway/idm-adapter.service';
import { LoginDto } from '../../backend/gateway/idm.model';
import { SetEMailAndUserClearName } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { SetPassword } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { AfterLoginHandlerService } from '../login/after-login-handler.service';
import { minutesLeft, validFromNow } from '../login/code-validity';
import { SetTanValidUntil, WebpostfachResetTanRequestState } from '../login/login-webpostfach-tan-request.actions';
import { LoginWebpostfachTanRequestState } from '../login/login-webpostfach-tan-request.state';
import { ResetLoginTanForm } from '../login/login.actions';
import { LoginState } from '../login/login.state';

/** The two steps into the web mailbox: the credentials in the login form, then the code that is e-mailed for them. */
@Injectable({ providedIn: 'root' })
export class WebpostfachLoginHandlerService {
  static readonly COMPONENT_NAME = 'WebpostfachLoginHandlerService';

  private readonly store = inject(Store);
  private readonly account = inject(AccountHandlerService);
  private readonly gateway = inject(IdmAdapterService);
  private readonly afterLogin = inject(AfterLoginHandlerService);
  private readonly tanValidity = inject(HELTRAVA_CONFIG).tanValidityConfig;

  checkAccountExists(): Promise<boolean> {
    return this.gateway.checkUsernameExists(this.credentials().benutzername);
  }

  /** Of the code that was e-mailed last; 0 when there is none that is valid. */
  minutesLeft(): number {
    return minutesLeft(this.store.selectSnapshot(LoginWebpostfachTanRequestState.tanValidUntil), this.tanValidity.minutes);
  }

  /** True when a valid code was e-mailed for just these credentials. Others must be checked by the gateway first. */
  isTanPending(): boolean {
    const { benutzername, passwort } = this.credentials();
    const isSamePerson = DataOwnerService.ownerOf(benutzername) === DataOwnerService.ownerOf(this.store.selectSnapshot(AppState.eMail));
    return isSamePerson && passwort === this.store.selectSnapshot(UserState.password) && this.minutesLeft() > 0;
  }

  /** Has a new code e-mailed. What is left of an earlier one goes. */
  loginUser(): Promise<void> {
    return this.login(this.credentials());
  }

  /** For somebody who has just agreed to the changed terms of use. */
  loginUserWithAcceptedConsent(): Promise<void> {
    return this.login({ ...this.credentials(), nutzungsbedingungenakzeptiert: 'true' });
  }

  private async login(login: LoginDto): Promise<void> {
    this.store.dispatch([
      new ResetLoginTanForm(),
      new WebpostfachResetTanRequestState(),
      new SetEMailAndUserClearName(login.benutzername),
      new SetPassword(login.passwort),
    ]);
    if (await this.account.loginUserWepostfach(login)) {
      this.store.dispatch(new SetTanValidUntil(validFromNow(this.tanValidity.minutes)));
    }
  }

  /** Signs in with the code in the form. */
  async redeemTan(): Promise<void> {
    await this.account.provideWebpostfachLoginTan();
    await this.afterLogin.execute();
  }

  private credentials() {
    return this.account.createLoginDto(this.store.selectSnapshot(LoginState.loginAccountDataFormModel));
  }
}
