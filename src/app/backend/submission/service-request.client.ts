import { RestClient } from '../frame/rest-client';
import { NewServiceRequest, ServiceRequest } from './service-request.model';

export class ServiceRequestClient extends RestClient {
  readonly createServiceRequest = this.operation<[body: NewServiceRequest, tenant: string]>({
    name: 'createServiceRequest',
    method: 'POST',
    path: '{tenant}/service-requests',
    parameters: ['body', 'tenant'],
    body: 'body',
    answerTypes: [],
  });

  readonly readServiceRequests = this.operation<[tenant: string], ServiceRequest[]>({
    name: 'readServiceRequests',
    method: 'GET',
    path: '{tenant}/service-requests',
    parameters: ['tenant'],
    isList: true,
  });

  readonly updateServiceRequestReadFlag = this.operation<[tenant: string, serviceRequestId: string]>({
    name: 'updateServiceRequestReadFlag',
    method: 'PUT',
    path: '{tenant}/service-requests/{serviceRequestId}/read',
    parameters: ['tenant', 'serviceRequestId'],
    answerTypes: [],
  });

  readonly updateServiceRequestStatus = this.operation<[tenant: string, serviceRequestId: string, serviceRequestStatus: string]>({
    name: 'updateServiceRequestStatus',
    method: 'PUT',
    path: '{tenant}/service-requests/{serviceRequestId}',
    parameters: ['tenant', 'serviceRequestId', 'serviceRequestStatus'],
    query: ['serviceRequestStatus'],
    answerTypes: [],
  });
}
