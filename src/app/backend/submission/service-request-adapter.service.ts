import { HttpResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { ServiceRequestClient } from './service-request.client';
import { NewServiceRequest, ServiceRequest } from './service-request.model';

@Injectable({ providedIn: 'root' })
export class ServiceRequestAdapterService extends RestAdapter<ServiceRequestClient> {
  static readonly COMPONENT_NAME = 'ServiceRequestAdapterService';

  constructor() {
    super(ServiceRequestAdapterService.COMPONENT_NAME, ServiceRequestClient, 'protected');
  }

  /** The status tells what happened: 200 means that the same request exists already, any other success that it is new. */
  createServiceRequestForTenant(request: NewServiceRequest): Observable<HttpResponse<unknown>> {
    return this.callWithRetries('createServiceRequest', tenant => this.client.createServiceRequest(request, tenant, 'response'), [400]);
  }

  readServiceRequestsForTenant(): Observable<ServiceRequest[]> {
    return this.call('readServiceRequests', tenant => this.client.readServiceRequests(tenant));
  }

  setServiceRequestToReadForTenant(serviceRequestId: string): Observable<unknown> {
    return this.callWithRetries('updateServiceRequestReadFlag', tenant =>
      this.client.updateServiceRequestReadFlag(tenant, serviceRequestId),
    );
  }
}
