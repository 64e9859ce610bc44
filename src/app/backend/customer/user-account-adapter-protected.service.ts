/*
 * Reads the user's account, marks it for deletion and checks an adviser's key, using the same
 * client class as UserAccountAdapterServicePublicService but giving super 'protected' instead of
 * 'public'.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { CustomerUser } from './customer.model';
import { UserAccountClient } from './user-account.client';
import { UserAccountChangeRequest } from './user-account.model';

/** The account of the person who is logged in. */
@Injectable({ providedIn: 'root' })
export class UserAccountAdapterServiceProtectedService extends RestAdapter<UserAccountClient> {
  static readonly COMPONENT_NAME = 'UserAccountAdapterServiceProtectedService';

  constructor() {
    super(UserAccountAdapterServiceProtectedService.COMPONENT_NAME, UserAccountClient, 'protected');
  }

  getUserForTennant(): Observable<CustomerUser> {
    return this.call('getUser', tenant => this.client.getUser(tenant));
  }

  /**
   * Also withdraws the mark, when markForDeletion in the request is false.
   */
  markUserAccountForDeletionForTennant(changeRequest: UserAccountChangeRequest): Observable<unknown> {
    return this.call('markUserAccountForDeletion', tenant => this.client.markUserAccountForDeletion(changeRequest, tenant));
  }

  /**
   * The outcome lies in the success or failure of the Observable; the emitted value says nothing
   * about the key.
   */
  checkInvestmentAdvisorKeyForTennant(key: string): Observable<unknown> {
    return this.call('checkInvestmentAdvisorKey', tenant => this.client.checkInvestmentAdvisorKey(tenant, key));
  }
}
