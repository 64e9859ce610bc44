import { RestClient } from '../frame/rest-client';
import { DocumentMetaData } from './document.model';

export class CustomerDocumentsClient extends RestClient {
  readonly getCustomerDocuments = this.operation<[tenant: string], DocumentMetaData[]>({
    name: 'getCustomerDocuments',
    method: 'GET',
    path: '{tenant}/customer-documents',
    parameters: ['tenant'],
    isList: true,
  });

  /** Its PDF. */
  readonly getCustomerDocument = this.operation<[tenant: string, documentId: string], Blob>({
    name: 'getCustomerDocument',
    method: 'GET',
    path: '{tenant}/customer-documents/{documentId}',
    parameters: ['tenant', 'documentId'],
    answerTypes: [],
    responseType: 'blob',
  });

  /** Marks it as read. */
  readonly getCustomerDocumentSilently = this.operation<[tenant: string, documentId: string]>({
    name: 'getCustomerDocumentSilently',
    method: 'GET',
    path: '{tenant}/customer-documents/{documentId}/silently',
    parameters: ['tenant', 'documentId'],
    answerTypes: [],
    responseType: 'blob',
  });
}
