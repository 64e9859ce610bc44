/*
 * Offers the account calls that need no login: checking and creating an account, reading the sales
 * support of a contract and requesting a new password. The methods pass their argument to
 * UserAccountClient together with the tenant that call supplies. The protected adapter uses the
 * same client class, and the 'public' given to super sets the two apart.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { UserContractSalesSupport } from './customer.model';
import { UserAccountClient } from './user-account.client';
import { NewPasswordRequest, UserAccountCreationCheckRequest, UserAccountCreationRequest } from './user-account.model';

/** What can be done for an account without a login. */
@Injectable({ providedIn: 'root' })
export class UserAccountAdapterServicePublicService extends RestAdapter<UserAccountClient> {
  static readonly COMPONENT_NAME = 'UserAccountAdapterServicePublicService';

  constructor() {
    super(UserAccountAdapterServicePublicService.COMPONENT_NAME, UserAccountClient, 'public');
  }

  /**
   * Takes the four personal fields that createUserAccountForTennant requires as well; success
   * alone means that creation is possible.
   */
  checkUserAccountCreationPossibleForTennant(request: UserAccountCreationCheckRequest): Observable<unknown> {
    return this.call('checkUserAccountCreationPossible', tenant => this.client.checkUserAccountCreationPossible(request, tenant));
  }

  createUserAccountForTennant(request: UserAccountCreationRequest): Observable<unknown> {
    return this.call('createUserAccount', tenant => this.client.createUserAccount(request, tenant));
  }

  readUserContractSalesSupportForTennant(contractNumber: string): Observable<UserContractSalesSupport> {
    // Tenant and contractNumber are both strings, so a swap here would still compile.
    return this.call('readUserContractSalesSupport', tenant => this.client.readUserContractSalesSupport(tenant, contractNumber));
  }

  requestNewPasswordForUserAccountForTennant(request: NewPasswordRequest): Observable<unknown> {
    return this.call('requestNewPasswordForUserAccount', tenant => this.client.requestNewPasswordForUserAccount(request, tenant));
  }
}
