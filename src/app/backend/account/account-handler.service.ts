import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { Subscription, distinctUntilChanged, filter, firstValueFrom, map, takeWhile } from 'rxjs';
import { WebpostfachResetTanRequestState } from '../../account/login/login-webpostfach-tan-request.actions';
import { LoginAccountData } from '../../account/login/login.model';
import { LoginState } from '../../account/login/login.state';
import { SetUnlockCodeRequested, SetUserClearName, SetUserRegistered, SetUserRoles } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { formatDate } from '../../core/common/dates';
import { isSet } from '../../core/common/helpers';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { DataOwnerService, Visit } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { SessionState } from '../../core/session-state/session.state';
import {
  SetAuthLevel,
  SetDateOfAccountDeletion,
  SetDateOfBirth,
  SetDistributionChannel,
  SetNameOfUser,
  SetSalesSupportContracts,
  SetSex,
  SetUserIsVPE,
} from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { SetupState } from '../../menu/settings/setup.state';
import { HealthContract } from '../contracts/contracts.model';
import { PartnerHandlerService } from '../contracts/partner-handler.service';
import { CustomerUser } from '../customer/customer.model';
import { UserAccountAdapterServiceProtectedService } from '../customer/user-account-adapter-protected.service';
import { answerInTime } from '../frame/answer-in-time';
import { IdmAdapterService, gatewayCode, hasGatewayCode } from '../gateway/idm-adapter.service';
import { IdmAuthResponse, LoginDto } from '../gateway/idm.model';
import { CredentialsChangeService } from './credentials-change.service';

const LONGEST_LOGOUT_BEFORE_LOGIN = 5000;
/** So long the insurer keeps an account that is to be deleted. */
const DAYS_UNTIL_DELETION = 21;

function fullNameOf({ firstName, lastName }: CustomerUser): string {
  return `${firstName} ${lastName}`.trim();
}

/**
 * What several screens do with the user's account at the identity gateway and the backend. An answer that comes after
 * its person has signed out changes nothing any more.
 */
@Injectable({ providedIn: 'root' })
export class AccountHandlerService {
  static readonly COMPONENT_NAME = 'AccountHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly gateway = inject(IdmAdapterService);
  private readonly userAccount = inject(UserAccountAdapterServiceProtectedService);
  private readonly partners = inject(PartnerHandlerService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly credentialsChange = inject(CredentialsChangeService);
  /** This version of the gateway knows who is signed in, and tells no new auth level after an activation code. */
  private readonly isV4 = inject(HELTRAVA_CONFIG).restConfig.nevisUrlVersion === 'v4';
  private contractWatch?: Subscription;

  /** A session that may still be open is ended first. Were that answered after the login, the new one would end, too. */
  async loginUser(login: LoginDto): Promise<IdmAuthResponse> {
    const visit = this.dataOwner.startVisit();
    await this.gateway.logoutUser(LONGEST_LOGOUT_BEFORE_LOGIN);
    const answer = await this.gateway.loginUser(login);
    await this.signIn(login.benutzername, answer, visit);
    return answer;
  }

  /** The first half of the login to the web mailbox: true when the gateway has e-mailed the code for the second. */
  loginUserWepostfach(login: LoginDto): Promise<boolean> {
    return this.gateway.loginUserWebpostfach(login);
  }

  createLoginDto({ eMail, password }: LoginAccountData): LoginDto {
    return { benutzername: eMail.trim(), passwort: password.trim() };
  }

  /** The second half, with the code in the form. */
  async provideWebpostfachLoginTan(): Promise<boolean> {
    const visit = this.dataOwner.startVisit();
    const login = this.createLoginDto(this.store.selectSnapshot(LoginState.loginAccountDataFormModel));
    const tan = this.store.selectSnapshot(LoginState.loginTanDataFormModel).tan.trim();
    const answer = await this.gateway.provideWebpostfachLoginTan({ ...login, tan });
    await this.signIn(login.benutzername, answer, visit);
    this.store.dispatch([new SetUserRegistered(), new WebpostfachResetTanRequestState()]);
    return true;
  }

  logoutUser(longestWait?: number): Promise<unknown> {
    return this.gateway.logoutUser(longestWait);
  }

  /** Never fails. What could be read is kept. */
  async getUserData(): Promise<void> {
    const visit = this.dataOwner.startVisit();
    try {
      const user = await answerInTime(this.userAccount.getUserForTennant());
      if (visit.isCurrent()) {
        this.setNameOfUser(user);
        this.storeUserData(user);
        // With a gap somebody could pass for another person, and would get what that one has recorded.
        const person = [user.firstName, user.lastName, user.dateOfBirth];
        if (person.every(Boolean)) {
          void this.dataOwner.identify(...person);
        }
      }
    } catch (error) {
      this.log('Error while reading the user data', error);
      if (visit.isCurrent()) {
        this.store.dispatch(new SetDateOfAccountDeletion(null));
      }
    }
  }

  /**
   * Activated users are called as their contract calls them, with their titles. Until the contracts have arrived, and
   * for everybody else, the name is that of the account.
   */
  setNameOfUser(user: CustomerUser): void {
    this.contractWatch?.unsubscribe();
    const isActivated = this.store.selectSnapshot(UserState.authLevel2);
    const contract = this.store.selectSnapshot(UserState.selectedHealthContractData);
    if (isActivated && contract) {
      void this.setNameOfUserFromContract(contract, user);
    } else {
      this.setNameOfUserFromUser(user);
      this.contractWatch = isActivated ? this.watchFirstContract(user) : undefined;
    }
    this.store.dispatch(new SetUserClearName(fullNameOf(user)));
  }

  /**
   * With `requestAgain`, a new code is sent although one is on its way. After a failed try another one may follow. False
   * when the account is activated already and no code will come.
   */
  async requestActivationCode(requestAgain = false, onFailedTry?: (failure: unknown) => void): Promise<boolean> {
    const visit = this.dataOwner.startVisit();
    const rolle = this.store.selectSnapshot(UserState.userIsVPE) ? 'VPE' : 'VN';
    try {
      const erneut_anfordern = requestAgain ? 'true' : 'false';
      await this.gateway.requestActivationCode({ ...this.credentials(), erneut_anfordern, rolle }, onFailedTry);
      this.raiseAuthLevel('1', visit);
      return true;
    } catch (error) {
      this.throwUnless(gatewayCode.alreadyActivated, error);
      this.takeOverActivation(visit);
      return false;
    }
  }

  /** Afterwards the account is activated. Where the auth level does not show that yet, the next login brings it. */
  async enterActivationCode(aktivierungscode: string): Promise<void> {
    const visit = this.dataOwner.startVisit();
    try {
      await this.gateway.enterActivationCode({ ...this.credentials(), aktivierungscode: aktivierungscode.replace(/\s/g, '') });
      this.raiseAuthLevel('2', visit);
    } catch (error) {
      this.throwUnless(gatewayCode.activationCodeNotNeeded, error);
      this.takeOverActivation(visit);
    }
  }

  /** To the address in the settings' form. `onMade` runs once it holds, which a later change may find out. */
  async changeUsername(onMade: () => Promise<unknown> = async () => {}): Promise<void> {
    const eMail = this.store.selectSnapshot(SetupState.changeUsernamePasswordDataFormNewUsername).trim();
    await this.credentialsChange.make('eMail', eMail, this.currentPasswordInForm(), onMade);
  }

  /** To the password in the settings' form. */
  async changePassword(onMade: () => Promise<unknown> = async () => {}): Promise<void> {
    const password = this.store.selectSnapshot(SetupState.changeUsernamePasswordDataFormNewPassword).trim();
    await this.credentialsChange.make('password', password, this.currentPasswordInForm(), onMade);
  }

  /** Compares with the password of the last login, which was sent without blanks around it. The gateway is not asked. */
  checkPassword(password: string): boolean {
    return password.trim() === this.store.selectSnapshot(UserState.password);
  }

  /** False when it failed. */
  markAccountForDeletion(): Promise<boolean> {
    return this.changeDeletionMark(true);
  }

  /** False when it failed. */
  withdrawAccountDeletion(): Promise<boolean> {
    return this.changeDeletionMark(false);
  }

  private async signIn(eMail: string, answer: IdmAuthResponse, visit: Visit): Promise<void> {
    if (answer?.errorcode) {
      throw new Error(`login fehlgeschlagen ${answer.errorcode}`);
    }
    if (!visit.isCurrent()) {
      // The user, or the idle time, has signed out meanwhile: the new session must not outlive that.
      await this.gateway.logoutUser();
      throw new Error('login fehlgeschlagen');
    }
    // Data of a former person are forgotten before the first value of this one is stored.
    await this.dataOwner.signedIn(eMail);
    // Whoever has signed in knows the password, and needs no code to unlock the account.
    await firstValueFrom(this.store.dispatch([new SetAuthLevel(String(answer?.status ?? '0')), new SetUnlockCodeRequested(false)]));
  }

  private storeUserData(user: CustomerUser): void {
    this.store.dispatch([
      new SetDateOfBirth(user.dateOfBirth),
      new SetSex(user.geschlecht),
      new SetUserRoles(user.userRoles),
      new SetDistributionChannel(user.contractSalesSupport),
      new SetSalesSupportContracts(user.salesSupportContracts),
      new SetDateOfAccountDeletion(user.dateOfAccountDeletion ?? null),
    ]);
    this.store.dispatch(new SetUserIsVPE(this.store.selectSnapshot(AppState.isUserBKV)));
  }

  /** There is one such watch; it ends with the visit. */
  private watchFirstContract(user: CustomerUser): Subscription {
    const visit = this.dataOwner.startVisit();
    return this.store
      .select(UserState.allHealthContractsData)
      .pipe(
        takeWhile(() => visit.isCurrent()),
        map(contracts => contracts?.[0]),
        filter(isSet),
        // The list changes with every premium that arrives for it.
        distinctUntilChanged((former, contract) => former.contractNumber === contract.contractNumber),
      )
      .subscribe(contract => this.setNameOfUserFromContract(contract, user));
  }

  private setNameOfUserFromUser(user: CustomerUser): void {
    this.store.dispatch(new SetNameOfUser(user.firstName, user.lastName, fullNameOf(user)));
  }

  /** Nobody waits for it. When the name cannot be read, the present one stays. */
  private async setNameOfUserFromContract({ bkvContract, contractNumber }: HealthContract, user: CustomerUser): Promise<void> {
    if (bkvContract) {
      this.setNameOfUserFromUser(user);
      return;
    }
    const visit = this.dataOwner.startVisit();
    try {
      const name = await this.partners.getName({ contractId: contractNumber, role: 'VN' });
      if (visit.isCurrent()) {
        this.store.dispatch(new SetNameOfUser(name.vorname, name.nachname, this.partners.createNameString(name)));
      }
    } catch (error) {
      this.log('Error while reading the name of the policy holder', error);
    }
  }

  /** Version "v4" takes them from the session. */
  private credentials() {
    return this.isV4
      ? {}
      : {
          benutzername: this.store.selectSnapshot(AppState.eMail),
          passwort: this.store.selectSnapshot(UserState.password),
          vendorId: this.store.selectSnapshot(AppState.deviceId),
        };
  }

  /** With other versions the next login tells the level. A late answer takes none back that was reached meanwhile. */
  private raiseAuthLevel(authLevel: string, visit: Visit): void {
    if (this.isV4 && visit.isCurrent() && authLevel > this.store.selectSnapshot(UserState.authLevel)) {
      this.store.dispatch(new SetAuthLevel(authLevel));
    }
  }

  /** The account was activated on another device. The web mailbox cannot log in silently, so there the level is set. */
  private takeOverActivation(visit: Visit): void {
    if (this.store.selectSnapshot(SessionState.isBrowser)) {
      this.raiseAuthLevel('2', visit);
    }
  }

  private throwUnless(code: string, error: unknown): void {
    if (!hasGatewayCode(error, code)) {
      throw error;
    }
  }

  private currentPasswordInForm(): string {
    return this.store.selectSnapshot(SetupState.changeUsernamePasswordDataFormCurrentPassword).trim();
  }

  /** Whoever signs out meanwhile hears at the next login what holds. */
  private async changeDeletionMark(markForDeletion: boolean): Promise<boolean> {
    const wish = this.dataOwner.startWish('Mark for deletion');
    try {
      const email = this.store.selectSnapshot(AppState.eMail);
      const change = this.userAccount.markUserAccountForDeletionForTennant({ markForDeletion, email });
      await answerInTime(change);
    } catch (error) {
      this.log('Error while changing the deletion of the account', error);
      if (!(await wish.isCurrent()) || (await this.isMarkedForDeletion()) !== markForDeletion) {
        return false;
      }
    }
    if (await wish.isCurrent()) {
      await this.getUserData();
      if (markForDeletion && (await wish.isCurrent())) {
        this.ensureDateOfDeletion();
      }
    }
    return true;
  }

  /** When the answer to a change was lost, only the insurer knows what holds. Nothing when that cannot be read either. */
  private async isMarkedForDeletion(): Promise<boolean | undefined> {
    try {
      return !!(await answerInTime(this.userAccount.getUserForTennant())).dateOfAccountDeletion;
    } catch {
      return undefined;
    }
  }

  /** Without a date nobody could take the deletion back. The next login reads the insurer's own. */
  private ensureDateOfDeletion(): void {
    if (!this.store.selectSnapshot(UserState.dateOfAccountDeletion)) {
      const date = new Date();
      date.setDate(date.getDate() + DAYS_UNTIL_DELETION);
      this.store.dispatch(new SetDateOfAccountDeletion(formatDate(date, 'DD.MM.YYYY')));
    }
  }

  private log(...values: unknown[]): void {
    this.logger.log(AccountHandlerService.COMPONENT_NAME, ...values);
  }
}
