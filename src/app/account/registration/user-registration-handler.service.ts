import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { CustomerConsent } from '../../backend/consents/consent.model';
import { NpsConsentAdapterServiceProtected } from '../../backend/consents/nps-consent-adapter.service';
import { UserAccountAdapterServiceProtectedService } from '../../backend/customer/user-account-adapter-protected.service';
import { UserAccountAdapterServicePublicService } from '../../backend/customer/user-account-adapter-public.service';
import { UserAccountCreationRequest } from '../../backend/customer/user-account.model';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { IdmAdapterService, gatewayCode, hasGatewayCode } from '../../backend/gateway/idm-adapter.service';
import { LoginDto } from '../../backend/gateway/idm.model';
import { SetEMailAndUserClearName, SetUserRegistered } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { Logger } from '../../core/logging/logger';
import { SetPassword } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { AfterLoginHandlerService } from '../login/after-login-handler.service';
import { PasswordResetState } from '../password-reset/password-reset.state';
import { createIdentity, formatInsuranceNumber, actionsForTypedName } from './customer-identity';
import { UserRegistrationState } from './user-registration.state';

const HAS_ACCOUNT = 'CUSTOMER_002';

function hasAccountAlready(failure: unknown): boolean {
  const { errorCode } = failure as { errorCode?: string };
  return errorCode === HAS_ACCOUNT || (failure instanceof HttpErrorResponse && failure.error?.ErrorCode === HAS_ACCOUNT);
}

/** Opens accounts, with what the customer has entered in the steps before. Failures reach the pages as they are. */
@Injectable({ providedIn: 'root' })
export class UserRegistrationHandlerService {
  static readonly COMPONENT_NAME = 'UserRegistrationHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly gateway = inject(IdmAdapterService);
  private readonly accountHandler = inject(AccountHandlerService);
  private readonly afterLogin = inject(AfterLoginHandlerService);
  private readonly npsConsent = inject(NpsConsentAdapterServiceProtected);
  private readonly publicAccount = inject(UserAccountAdapterServicePublicService);
  private readonly protectedAccount = inject(UserAccountAdapterServiceProtectedService);

  /**
   * The account that this run has asked for. Whoever goes back to check the entries because its answer was lost must come
   * here again, although there is such an account by now.
   */
  private requestedAccount?: Pick<UserAccountCreationRequest, 'contractNumber' | 'userName'>;

  /** False when the person has an account. */
  async checkUserAccountCreationPossible(): Promise<boolean> {
    const identity = createIdentity(this.userData());
    try {
      await answerInTime(this.publicAccount.checkUserAccountCreationPossibleForTennant(identity));
      return true;
    } catch (error) {
      if (hasAccountAlready(error)) {
        return this.requestedAccount?.contractNumber === identity.contractNumber;
      }
      throw error;
    }
  }

  /** Of the contract. Nothing when it cannot be read. */
  async getDistributionChannel(): Promise<string | undefined> {
    try {
      const contractNumber = formatInsuranceNumber(this.userData().insuranceNumber);
      return (await answerInTime(this.publicAccount.readUserContractSalesSupportForTennant(contractNumber)))?.contractSalesSupport;
    } catch (error) {
      this.logger.log(UserRegistrationHandlerService.COMPONENT_NAME, 'The distribution channel could not be read', error);
      return undefined;
    }
  }

  /** True while nobody has the chosen e-mail address as user name. */
  async checkAccountCreatable(): Promise<boolean> {
    const { eMail } = this.accountData();
    return this.requestedAccount?.userName === eMail.trim() || !(await this.gateway.checkUsernameExists(eMail));
  }

  /** Signs the customer in, too. After a failure it can be called again: what has been reached stays. */
  async createAccount(): Promise<true> {
    const refusal = await this.requestAccount();
    const login = this.createLoginDto();
    await firstValueFrom(this.store.dispatch([new SetEMailAndUserClearName(login.benutzername), new SetPassword(login.passwort)]));
    try {
      await this.accountHandler.loginUser(login);
    } catch (error) {
      const isOfOther = refusal && hasGatewayCode(error, gatewayCode.wrongCredentials);
      this.requestedAccount = isOfOther ? undefined : this.requestedAccount;
      throw isOfOther ? refusal : error;
    }
    // The login has forgotten the name, which could have been that of somebody else.
    this.store.dispatch([new SetUserRegistered(), ...actionsForTypedName(this.userData())]);
    await this.afterLogin.execute();
    return true;
  }

  /** Consents to surveys and advertising. */
  async acceptNPS(): Promise<true> {
    await answerInTime(this.npsConsent.setNps(this.createCustomerConsentNpsFromLoginData()));
    return true;
  }

  /** Has an unlock code sent to somebody whose phone is not registered. */
  async requestNewPasswordForUserAccount(): Promise<true> {
    const data = this.store.selectSnapshot(PasswordResetState.resetPasswordNewDeviceDataFormModel)!;
    const request = { ...createIdentity(data), email: data.eMail };
    await answerInTime(this.publicAccount.requestNewPasswordForUserAccountForTennant(request));
    return true;
  }

  /** False when the insurer refuses the key. Fails when it could not be checked, as in a session that has ended there. */
  async checkInvestmentAdvisorKey(accessKey: string): Promise<boolean> {
    try {
      await answerInTime(this.protectedAccount.checkInvestmentAdvisorKeyForTennant(accessKey));
      return true;
    } catch (error) {
      const isRefused = error instanceof HttpErrorResponse && error.status >= 400 && error.status < 500 && error.status !== 401;
      if (isRefused) {
        return false;
      }
      throw error;
    }
  }

  createUserAccountRequest(): UserAccountCreationRequest {
    const { benutzername, passwort, vendorId } = this.createLoginDto();
    return { ...createIdentity(this.userData()), userName: benutzername, password: passwort, deviceId: vendorId };
  }

  /** The terms of use have been accepted in one of the steps. */
  createLoginDto() {
    const { eMail, password } = this.accountData();
    return {
      benutzername: eMail.trim(),
      passwort: password.trim(),
      vendorId: this.store.selectSnapshot(AppState.deviceId).trim(),
      nutzungsbedingungenakzeptiert: 'true',
    } satisfies LoginDto;
  }

  createCustomerConsentNpsFromLoginData(): CustomerConsent {
    const { contractNumber, dateOfBirth, firstName, lastName } = createIdentity(this.userData());
    return {
      email: this.store.selectSnapshot(AppState.eMail),
      keeInputData: {
        consent: this.store.selectSnapshot(UserRegistrationState.consentNpsFormModel).consentNpsAccepted,
        gebDat: dateOfBirth,
        name: lastName,
        vertriebsweg: this.store.selectSnapshot(UserState.distributionChannel),
        vnr: contractNumber,
        vorname: firstName,
      },
    };
  }

  /**
   * Gives the refusal when there is an account already. It may be the customer's own: a request whose answer was lost has
   * opened it all the same, and browsers repeat such a request by themselves. Whether it is, the login shows.
   */
  private async requestAccount(): Promise<unknown> {
    const request = this.createUserAccountRequest();
    this.requestedAccount = { contractNumber: request.contractNumber, userName: request.userName };
    try {
      await answerInTime(this.publicAccount.createUserAccountForTennant(request));
      return undefined;
    } catch (error) {
      if (hasAccountAlready(error)) {
        return error;
      }
      throw error;
    }
  }

  private userData() {
    return this.store.selectSnapshot(UserRegistrationState.userDataFormModel);
  }

  private accountData() {
    return this.store.selectSnapshot(UserRegistrationState.accountDataFormModel);
  }
}
