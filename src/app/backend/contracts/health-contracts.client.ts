import { RestClient } from '../frame/rest-client';
import { HealthContract, MonthlyPremium } from './contracts.model';

export class HealthContractsClient extends RestClient {
  /** Expired contracts always come with the others, whatever is asked for. */
  readonly getContracts = this.operation<[tenant: string, loadExpiredContracts?: boolean], HealthContract[]>({
    name: 'getContracts',
    method: 'GET',
    path: '{tenant}/health-contracts?loadExpiredContracts=true',
    parameters: ['tenant', 'loadExpiredContracts?'],
    isList: true,
  });

  readonly getContractDetails = this.operation<[tenant: string, contractId: string, persons: number[]], MonthlyPremium[]>({
    name: 'getContractDetails',
    method: 'GET',
    path: '{tenant}/health-contracts/{contractId}',
    parameters: ['tenant', 'contractId', 'persons'],
    query: ['persons'],
    isList: true,
  });
}
