/*
 * Describes the HTTP operations on user accounts, which the public and the protected adapter
 * share, and the shapes that answers are read with. The shapes build on one another: adviser is
 * part of salesSupport, which is part of user. They must be declared in this order, as record runs
 * when the module loads.
 */
import { listOf, record, text } from '../frame/answer-shape';
import { RestClient } from '../frame/rest-client';
import { CustomerUser, DistributionPartner, UserContractSalesSupport } from './customer.model';
import {
  NewPasswordRequest,
  UserAccountChangeRequest,
  UserAccountCreationCheckRequest,
  UserAccountCreationRequest,
} from './user-account.model';

/**
 * No field is required, so an adviser without a title or phone number has undefined there rather
 * than ''.
 */
const adviser = record<DistributionPartner>(
  {},
  {
    titelAdel: text,
    titelAkademisch: text,
    vorname: text,
    nachname: text,
    kommunikation: record({}, { telefonFestnetz: text, telefonMobil: text, email: text }),
  },
);

/**
 * contractSalesSupport is required here but optional in user: when missing, it is read as '' in a
 * contract and stays undefined in the user.
 */
const salesSupport = record<UserContractSalesSupport>({ contractNumber: text, contractSalesSupport: text }, { betreuerDaten: adviser });

/**
 * dateOfAccountDeletion belongs to the optional group, since a missing one means that no deletion
 * is pending and must not turn into ''.
 */
const user = record<CustomerUser>(
  { firstName: text, lastName: text, dateOfBirth: text, geschlecht: text, userRoles: listOf(text) },
  { contractSalesSupport: text, salesSupportContracts: listOf(salesSupport), dateOfAccountDeletion: text },
);

export class UserAccountClient extends RestClient {
  /** Success means that the adviser's key is valid. */
  readonly checkInvestmentAdvisorKey = this.operation<[tenant: string, key: string]>({
    name: 'checkInvestmentAdvisorKey',
    method: 'GET',
    path: '{tenant}/customers/investment-advisor',
    parameters: ['tenant', 'key'],
    query: ['key'],
  });

  /** Success means that an account may be created. */
  readonly checkUserAccountCreationPossible = this.operation<[body: UserAccountCreationCheckRequest, tenant: string]>({
    name: 'checkUserAccountCreationPossible',
    method: 'POST',
    path: '{tenant}/customers/user-account-creation-checks',
    parameters: ['body', 'tenant'],
    body: 'body',
  });

  readonly createUserAccount = this.operation<[body: UserAccountCreationRequest, tenant: string]>({
    name: 'createUserAccount',
    method: 'POST',
    path: '{tenant}/customers/user-accounts',
    parameters: ['body', 'tenant'],
    body: 'body',
  });

  readonly getUser = this.operation<[tenant: string], CustomerUser>({
    name: 'getUser',
    method: 'GET',
    path: '{tenant}/customers/users',
    parameters: ['tenant'],
    answer: user,
  });

  /**
   * PUT on the path that createUserAccount posts to; markForDeletion in the body decides between
   * setting and withdrawing the mark.
   */
  readonly markUserAccountForDeletion = this.operation<[body: UserAccountChangeRequest, tenant: string]>({
    name: 'markUserAccountForDeletion',
    method: 'PUT',
    path: '{tenant}/customers/user-accounts',
    parameters: ['body', 'tenant'],
    body: 'body',
    answerTypes: [],
  });

  /**
   * Reads a single contract's entry with the same shape that getUser applies to the items of
   * salesSupportContracts.
   */
  readonly readUserContractSalesSupport = this.operation<[tenant: string, contractNumber: string], UserContractSalesSupport>({
    name: 'readUserContractSalesSupport',
    method: 'GET',
    path: '{tenant}/customers/user-contract-sales-support',
    parameters: ['tenant', 'contractNumber'],
    query: ['contractNumber'],
    answer: salesSupport,
  });

  readonly requestNewPasswordForUserAccount = this.operation<[body: NewPasswordRequest, tenant: string]>({
    name: 'requestNewPasswordForUserAccount',
    method: 'POST',
    path: '{tenant}/customers/user-accounts/request-new-passwords',
    parameters: ['body', 'tenant'],
    body: 'body',
  });
}
