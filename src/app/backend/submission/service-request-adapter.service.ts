import { HttpErrorResponse, HttpResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { Observable, map, tap } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { ServiceRequestClient } from './service-request.client';
import { NewServiceRequest, ServiceRequest } from './service-request.model';

@Injectable({ providedIn: 'root' })
export class ServiceRequestAdapterService extends RestAdapter<ServiceRequestClient> {
  static readonly COMPONENT_NAME = 'ServiceRequestAdapterService';

  constructor() {
    super(ServiceRequestAdapterService.COMPONENT_NAME, ServiceRequestClient, 'protected');
  }

  /**
   * The status tells what happened: 200 means that the same request exists already, any other success that it is new.
   * When an attempt gets no answer it may have been the one that has created the request.
   */
  createServiceRequestForTenant(request: NewServiceRequest): Observable<HttpResponse<unknown>> {
    let isAnswerLost = false;
    const attempt = (tenant: string) =>
      this.client.createServiceRequest(request, tenant, 'response').pipe(
        tap({ error: failure => (isAnswerLost ||= failure instanceof HttpErrorResponse && failure.status === 0) }),
        map(response => (isAnswerLost && response.status === 200 ? response.clone({ status: 201 }) : response)),
      );
    return this.callWithRetries('createServiceRequest', attempt, [400]);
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
