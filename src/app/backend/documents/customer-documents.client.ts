/*
 * Describes the requests for the letters in a customer's postbox and the shapes their list is read
 * with. A letter may hold a settlement, which in turn holds invoices. The documentid from the list
 * is what the other two operations need as documentId in their path.
 */
import { listOf, number, record, text } from '../frame/answer-shape';
import { RestClient } from '../frame/rest-client';
import { DocumentMetaData, SettlementData, SettlementInvoice } from './document.model';

/**
 * An amount that is missing or not a number stays undefined instead of turning into 0.
 */
const invoice = record<SettlementInvoice>(
  { rechnungsnummer: text, rechnungsdatum: text },
  { behandler: text, rechnungsbetrag: number, erstattungsbetrag: number },
);

const settlement = record<SettlementData>({ rechnungen: listOf(invoice) }, { summeAbrechnung: number, summeErstattungsbetraege: number });

/**
 * gelesen is not among these fields, so it passes through as it was sent, without conversion.
 */
const letter = record<DocumentMetaData>(
  { documentid: text, betreff: text, versanddatum: text, versandzeit: text, ordnungsbegriff: text, vnr: text },
  { abrechnungsdaten: settlement },
);

export class CustomerDocumentsClient extends RestClient {
  /**
   * With 'documentid' as its key, listOf drops entries that have none; they could not be opened or
   * marked.
   */
  readonly getCustomerDocuments = this.operation<[tenant: string], DocumentMetaData[]>({
    name: 'getCustomerDocuments',
    method: 'GET',
    path: '{tenant}/customer-documents',
    parameters: ['tenant'],
    isList: true,
    answer: listOf(letter, 'documentid'),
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
