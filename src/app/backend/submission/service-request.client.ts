/*
 * Describes the HTTP calls for service requests and the shapes that their answers are read by. The
 * shapes build on each other from the inside out: changed data lies in the request data, which
 * lies in the service request. They are constants that are evaluated on loading, so each has to
 * stand above the one that uses it.
 */
import { listOf, record, text } from '../frame/answer-shape';
import { RestClient } from '../frame/rest-client';
import { ChangedData, NewServiceRequest, ServiceRequest, ServiceRequestData } from './service-request.model';

/**
 * The first group is empty because every field is optional here: a change of name need not carry
 * an address, nor the reverse.
 */
const changedData = record<ChangedData>(
  {},
  {
    adelstitel: text,
    doktortitel: text,
    vorname: text,
    nachname: text,
    strasse: text,
    plz: text,
    ort: text,
    laenderkennzeichen: text,
    adresszusatz: text,
  },
);

const requestData = record<ServiceRequestData>(
  { contractId: text },
  { date: text, personNumber: text, name: text, contractData: changedData },
);

const serviceRequest = record<ServiceRequest>({ serviceRequestId: text, permissionId: text, requestDate: text, status: text, requestData });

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
    answer: listOf(serviceRequest, 'serviceRequestId'),
  });

  readonly updateServiceRequestReadFlag = this.operation<[tenant: string, serviceRequestId: string]>({
    name: 'updateServiceRequestReadFlag',
    method: 'PUT',
    path: '{tenant}/service-requests/{serviceRequestId}/read',
    parameters: ['tenant', 'serviceRequestId'],
    answerTypes: [],
  });

  /**
   * The status has no placeholder in the path and travels as a query parameter instead. It is
   * typed as a plain string, so the compiler does not hold callers to the values of
   * ServiceRequestStatusEnum.
   */
  readonly updateServiceRequestStatus = this.operation<[tenant: string, serviceRequestId: string, serviceRequestStatus: string]>({
    name: 'updateServiceRequestStatus',
    method: 'PUT',
    path: '{tenant}/service-requests/{serviceRequestId}',
    parameters: ['tenant', 'serviceRequestId', 'serviceRequestStatus'],
    query: ['serviceRequestStatus'],
    answerTypes: [],
  });
}
