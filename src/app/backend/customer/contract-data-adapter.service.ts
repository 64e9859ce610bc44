/*
 * Passes requests about a person's address and name on to ContractDataClient. The methods hand
 * call the operation's name and a callback, which receives the tenant and puts it where the client
 * expects it. Reads and the address check return typed data, whereas the changes return an unknown
 * value, as their operations declare no answer.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { PartnerAddress } from '../contracts/contracts.model';
import { RestAdapter } from '../frame/rest-adapter';
import { ContractDataClient } from './contract-data.client';
import { AddressCheckResult, NewPartnerName, PartnerName, PartnerRole } from './partner.model';

/** Reads, checks and changes address and name of a person on a contract. Despite its name it calls the protected address. */
@Injectable({ providedIn: 'root' })
export class ContractDataAdapterServicePrivateService extends RestAdapter<ContractDataClient> {
  /**
   * Static, because the arguments of super are evaluated before this exists.
   */
  static readonly COMPONENT_NAME = 'ContractDataAdapterServicePrivateService';

  constructor() {
    super(ContractDataAdapterServicePrivateService.COMPONENT_NAME, ContractDataClient, 'protected');
  }

  getAddressForContractForTennant(contractId: string, role: PartnerRole, personNumber?: string): Observable<PartnerAddress> {
    // Tenant and contractId are both plain strings, so the compiler would not notice if they were
    // swapped.
    return this.call('getAddressForContract', tenant => this.client.getAddressForContract(tenant, contractId, role, personNumber));
  }

  checkAddressForTennant(address: PartnerAddress): Observable<AddressCheckResult> {
    return this.call('checkAddress', tenant => this.client.checkAddress(address, tenant));
  }

  /**
   * personNumber and name are both optional strings: to send a name without a person number, pass
   * undefined in between.
   */
  changeAddressForContractForTennant(
    address: PartnerAddress,
    role: PartnerRole,
    contractId: string,
    personNumber?: string,
    name?: string,
  ): Observable<unknown> {
    return this.call('changeAddressForContract', tenant =>
      this.client.changeAddressForContract(address, role, tenant, contractId, personNumber, name),
    );
  }

  getNamesForContractForTennant(contractId: string, role: PartnerRole, personNumber?: string): Observable<PartnerName> {
    return this.call('getNamesForContract', tenant => this.client.getNamesForContract(tenant, contractId, role, personNumber));
  }

  changeNamesForContractForTennant(
    name: NewPartnerName,
    role: PartnerRole,
    contractId: string,
    personNumber?: string,
  ): Observable<unknown> {
    // Here name is the request body, not a query value as in the address change.
    return this.call('changeNamesForContract', tenant => this.client.changeNamesForContract(name, role, tenant, contractId, personNumber));
  }
}
