import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { LoginState } from '../../account/login/login.state';
import { SetEMailAndUserClearName } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { Logger } from '../../core/logging/logger';
import { AppStateWrapperService } from '../../core/platform/app-state-wrapper.service';
import {
  ClearClosedHints,
  LoadDocuments,
  LoadServiceRequests,
  LoadSubmissions,
  UserLoggedIn,
  UserLoggedOut,
  VersionNotSupportedError,
} from '../../core/session-state/session.actions';
import { SetPassword } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { AppVersionCheckAdapterService } from '../app-support/app-version-check-adapter.service';
import { LoginDto } from '../gateway/idm.model';
import { AccountHandlerService } from './account-handler.service';

/** A gateway that does not answer must not keep a person's papers on the screen. */
const LONGEST_WAIT_FOR_GATEWAY = 5000;

/** The ways into the phone app and out of it. */
@Injectable({ providedIn: 'root' })
export class LoginHandlerService {
  static readonly COMPONENT_NAME = 'LoginHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly account = inject(AccountHandlerService);
  private readonly appState = inject(AppStateWrapperService);
  private readonly versionCheck = inject(AppVersionCheckAdapterService);

  /** With what stands in the login form. */
  async loginUser(): Promise<void> {
    const { eMail, password } = this.store.selectSnapshot(LoginState.loginAccountDataFormModel);
    await this.loginWithCheck(eMail, password);
  }

  /** With the password that the device has given out after the biometric check. */
  async biometricLoginUser(eMail: string, password: string): Promise<void> {
    await this.loginWithCheck(eMail, password);
  }

  /** Silently, with the credentials of the last login. */
  async autoReloginUser(): Promise<void> {
    await this.relogin('false');
  }

  async autoReloginUserWithAcceptedConsent(): Promise<void> {
    await this.relogin('true');
  }

  /**
   * A version that is no longer supported may still log in; the next choice of the first page shows the hint. Without an
   * answer an announced maintenance still holds.
   */
  async checkVersionAndMaintenanceBeforeLogin(): Promise<void> {
    const result = await this.versionCheck.getVersionSupported();
    if (result && !result.supported) {
      this.logger.log(LoginHandlerService.COMPONENT_NAME, 'This version is not supported');
      this.store.dispatch(new VersionNotSupportedError());
    }
  }

  /** Never fails. The lists of the timeline are read afresh at the next login. */
  async logoutUser(): Promise<void> {
    await this.appState.changeSession(async () => {
      await this.account.logoutUser(LONGEST_WAIT_FOR_GATEWAY);
      await firstValueFrom(this.store.dispatch(new UserLoggedOut()));
    });
    this.store.dispatch([new LoadSubmissions(), new LoadDocuments(), new LoadServiceRequests()]);
  }

  getUserData(): Promise<void> {
    return this.account.getUserData();
  }

  private async loginWithCheck(eMail: string, password: string): Promise<void> {
    await this.checkVersionAndMaintenanceBeforeLogin();
    await this.login(this.createLoginDto(eMail, password, 'false'));
    this.store.dispatch(new ClearClosedHints());
  }

  private async relogin(termsAccepted: 'true' | 'false'): Promise<void> {
    const eMail = this.store.selectSnapshot(AppState.eMail);
    const password = this.store.selectSnapshot(UserState.password);
    await this.appState.changeSession(() => this.login(this.createLoginDto(eMail, password, termsAccepted)));
  }

  private async login(login: LoginDto): Promise<void> {
    await this.storeLoginDataInAppState(login);
    await this.account.loginUser(login);
    await firstValueFrom(this.store.dispatch(new UserLoggedIn()));
  }

  private createLoginDto(eMail: string, password: string, nutzungsbedingungenakzeptiert: 'true' | 'false'): LoginDto {
    const vendorId = this.store.selectSnapshot(AppState.deviceId).trim();
    return { ...this.account.createLoginDto({ eMail, password }), vendorId, nutzungsbedingungenakzeptiert };
  }

  /** Before the gateway is asked: after a failed login too, the address stands in the form next time. */
  private async storeLoginDataInAppState({ benutzername, passwort }: LoginDto): Promise<void> {
    await firstValueFrom(this.store.dispatch(new SetEMailAndUserClearName(benutzername)));
    await firstValueFrom(this.store.dispatch(new SetPassword(passwort)));
  }
}
