/*
 * Describes the HTTP operations for reading, checking and changing the address and name of a
 * person on a contract, and the shapes their answers are read with. In an operation, parameters
 * repeats the argument tuple in the same order, with a question mark for optional ones. Path, body
 * and query refer to these names, so a renamed parameter has to be changed there too.
 */
import { PartnerAddress } from '../contracts/contracts.model';
import { listOf, record, text } from '../frame/answer-shape';
import { RestClient } from '../frame/rest-client';
import { AddressCheckResult, NewPartnerName, PartnerName, PartnerRole } from './partner.model';

/**
 * The first group is required: a missing plz is read as ''. The second is optional, and a missing
 * adresszusatz stays undefined.
 */
const address = record<PartnerAddress>({ strasse: text, plz: text, ort: text, laenderkennzeichen: text }, { adresszusatz: text });

const name = record<PartnerName>(
  { vorname: text, nachname: text },
  { adelstitel: text, doktortitel: text, geburtsdatum: text, geschlecht: text },
);

/**
 * Both reads list their parameters in this order.
 */
type ReadParameters = [tenant: string, contractId: string, rolle: PartnerRole, personennummer?: string];

export class ContractDataClient extends RestClient {
  /**
   * The address travels as the body, while rolle, personennummer and name go into the query;
   * getAddressForContract uses the same path with GET.
   */
  readonly changeAddressForContract = this.operation<
    [body: PartnerAddress, rolle: PartnerRole, tenant: string, contractId: string, personennummer?: string, name?: string]
  >({
    name: 'changeAddressForContract',
    method: 'POST',
    path: '{tenant}/customers/contracts/{contractId}/addresses',
    parameters: ['body', 'rolle', 'tenant', 'contractId', 'personennummer?', 'name?'],
    body: 'body',
    query: ['rolle', 'personennummer', 'name'],
  });

  readonly changeNamesForContract = this.operation<
    [body: NewPartnerName, rolle: PartnerRole, tenant: string, contractId: string, personennummer?: string]
  >({
    name: 'changeNamesForContract',
    method: 'POST',
    path: '{tenant}/customers/contracts/{contractId}/names',
    parameters: ['body', 'rolle', 'tenant', 'contractId', 'personennummer?'],
    body: 'body',
    query: ['rolle', 'personennummer'],
  });

  /**
   * The path names no contract, so an address is checked by itself. A missing errorCode is read as
   * '', the value that stands for a good address.
   */
  readonly checkAddress = this.operation<[body: PartnerAddress, tenant: string], AddressCheckResult>({
    name: 'checkAddress',
    method: 'POST',
    path: '{tenant}/customers/contracts/validate/addresses',
    parameters: ['body', 'tenant'],
    body: 'body',
    answer: record<AddressCheckResult>({ vorschlaege: listOf(address), errorCode: text }),
  });

  readonly getAddressForContract = this.operation<ReadParameters, PartnerAddress>({
    name: 'getAddressForContract',
    method: 'GET',
    path: '{tenant}/customers/contracts/{contractId}/addresses',
    parameters: ['tenant', 'contractId', 'rolle', 'personennummer?'],
    query: ['rolle', 'personennummer'],
    answer: address,
  });

  readonly getNamesForContract = this.operation<ReadParameters, PartnerName>({
    name: 'getNamesForContract',
    method: 'GET',
    path: '{tenant}/customers/contracts/{contractId}/names',
    parameters: ['tenant', 'contractId', 'rolle', 'personennummer?'],
    query: ['rolle', 'personennummer'],
    answer: name,
  });
}
