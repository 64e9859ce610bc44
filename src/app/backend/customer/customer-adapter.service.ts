/*
 * Fetches whether the user has an electronic health record and whether the insurance allows one;
 * call supplies the tenant that the client's single operation needs.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { ElectronicHealthRecordStatus } from './customer.model';
import { ElectronicHealthRecordStatusClient } from './electronic-health-record-status.client';

@Injectable({ providedIn: 'root' })
export class CustomerAdapterServiceProtectedService extends RestAdapter<ElectronicHealthRecordStatusClient> {
  static readonly COMPONENT_NAME = 'CustomerAdapterServiceProtectedService';

  constructor() {
    super(CustomerAdapterServiceProtectedService.COMPONENT_NAME, ElectronicHealthRecordStatusClient, 'protected');
  }

  getElectronicHealthRecordStatusForTennant(): Observable<ElectronicHealthRecordStatus> {
    // Both flags are optional, so a caller has to handle undefined as well as false.
    return this.call('getElectronicHealthRecordStatus', tenant => this.client.getElectronicHealthRecordStatus(tenant));
  }
}
