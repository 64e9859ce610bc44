/*
 * Describes the one GET request for the health record status; it declares no answer shape, unlike
 * getUser in UserAccountClient.
 */
import { RestClient } from '../frame/rest-client';
import { ElectronicHealthRecordStatus } from './customer.model';

export class ElectronicHealthRecordStatusClient extends RestClient {
  readonly getElectronicHealthRecordStatus = this.operation<[tenant: string], ElectronicHealthRecordStatus>({
    name: 'getElectronicHealthRecordStatus',
    method: 'GET',
    path: '{tenant}/customers/e-health-record-status',
    parameters: ['tenant'],
  });
}
