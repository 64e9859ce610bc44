/*
 * Asks the backend for the list of contracts and for the monthly premiums of given persons; both
 * requests go through the inherited `call`, which supplies the tenant.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { HealthContract, MonthlyPremium } from './contracts.model';
import { HealthContractsClient } from './health-contracts.client';

@Injectable({ providedIn: 'root' })
export class HealthContractAdapterPrivateService extends RestAdapter<HealthContractsClient> {
  static readonly COMPONENT_NAME = 'HealthContractAdapterPrivateService';

  constructor() {
    super(HealthContractAdapterPrivateService.COMPONENT_NAME, HealthContractsClient, 'private');
  }

  getAllContracts(): Observable<HealthContract[]> {
    // The `true` asks for expired contracts too; the spec recognises this request by
    // `loadExpiredContracts=true`.
    return this.call('getContracts', tenant => this.client.getContracts(tenant, true));
  }

  getAllContractDetails(contractNumber: string, personNumbers: number[]): Observable<MonthlyPremium[]> {
    return this.call('getContractDetails', tenant => this.client.getContractDetails(tenant, contractNumber, personNumbers));
  }
}
