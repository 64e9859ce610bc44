/*
 * Lists the letters in the postbox and, by the documentid found there, fetches one as a PDF or
 * marks it as read.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { CustomerDocumentsClient } from './customer-documents.client';
import { DocumentMetaData } from './document.model';

/** The letters in the person's postbox. */
@Injectable({ providedIn: 'root' })
export class DocumentAdapterPrivateService extends RestAdapter<CustomerDocumentsClient> {
  static readonly COMPONENT_NAME = 'DocumentAdapterPrivateService';

  constructor() {
    super(DocumentAdapterPrivateService.COMPONENT_NAME, CustomerDocumentsClient, 'private');
  }

  readCustomerDocuments(): Observable<DocumentMetaData[]> {
    // The name given to call is a string of its own and differs here from the client's method, so
    // renaming the one does not change the other.
    return this.call('getCustomerDocumentsUsingGET', tenant => this.client.getCustomerDocuments(tenant));
  }

  /** The PDF. Whoever reads it has read the letter. */
  readCustomerDocument(documentId: string): Observable<Blob> {
    return this.call('getCustomerDocument', tenant => this.client.getCustomerDocument(tenant, documentId));
  }

  /**
   * Not needed after readCustomerDocument, which already makes the letter count as read.
   */
  markCustomerDocumentAsReceived(documentId: string): Observable<unknown> {
    return this.call('getCustomerDocumentSilently', tenant => this.client.getCustomerDocumentSilently(tenant, documentId));
  }
}
