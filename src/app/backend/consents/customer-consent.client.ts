/*
 * Turns consent calls below {tenant}/customer-consents/ into operations for the adapters to invoke
 * with a tenant. Three private builders each cover one kind of request: with a body, without one,
 * and reading an answer. The fields call them with an operation name and the last path segment, so
 * confirming, revoking and reading the same consent can share an address and differ in the HTTP
 * method.
 */
import { Shape, listOf, record, text } from '../frame/answer-shape';
import { RestClient } from '../frame/rest-client';
import { Agreement, AgreementResult, CustomerConsent, DseConsentResult } from './consent.model';

/**
 * Names the two fields that Agreement requires; the optional revocation is not part of this shape.
 */
const agreement = record<Agreement>({ agreementCategory: text, agreementType: text });
const agreements = record<AgreementResult>({}, { agreementResult: listOf(agreement) });

/**
 * The fields are built while the instance is constructed, after the RestClient constructor. The
 * builders must therefore stay methods: as arrow-function fields declared further down they would
 * still be undefined here.
 */
export class CustomerConsentClient extends RestClient {
  readonly confirmCustomerConsentDse = this.withoutBody('confirmCustomerConsentDse', 'POST', 'dse');
  readonly confirmCustomerConsentEvk = this.confirm('confirmCustomerConsentEvk', 'evk');
  readonly confirmCustomerConsentMailBox = this.confirm('confirmCustomerConsentMailBox', 'postfach');
  readonly confirmCustomerConsentNps = this.confirm('confirmCustomerConsentNps', 'nps-werbung');

  readonly deleteCustomerConsentDse = this.withoutBody('deleteCustomerConsentDse', 'DELETE', 'dse');
  readonly revokeCustomerConsentNps = this.withoutBody('revokeCustomerConsentNps', 'DELETE', 'nps-werbung');
  readonly revokeCustomerEvk = this.withoutBody('revokeCustomerEvk', 'DELETE', 'evk');
  readonly revokeCustomerMailbox = this.withoutBody('revokeCustomerMailbox', 'DELETE', 'postfach');

  readonly readCustomerConsentDse = this.read<DseConsentResult>('readCustomerConsentDse', 'dse');
  /**
   * Reads from evk-postfach, a path of its own, while confirming and revoking use evk and postfach
   * separately.
   */
  readonly readCustomerConsentEvk = this.read<AgreementResult>('readCustomerConsentEvk', 'evk-postfach', agreements);
  readonly readCustomerConsentNps = this.read<AgreementResult>('readCustomerConsentNps', 'nps-werbung', agreements);

  private confirm(name: string, consent: string) {
    // The tuple and the parameters list must keep the same order, body before tenant.
    return this.operation<[body: CustomerConsent, tenant: string]>({
      name,
      method: 'POST',
      path: `{tenant}/customer-consents/${consent}`,
      parameters: ['body', 'tenant'],
      body: 'body',
      answerTypes: [],
    });
  }

  private withoutBody(name: string, method: 'POST' | 'DELETE', consent: string) {
    return this.operation<[tenant: string]>({
      name,
      method,
      path: `{tenant}/customer-consents/${consent}`,
      parameters: ['tenant'],
      answerTypes: [],
    });
  }

  private read<Answer>(name: string, consent: string, answer?: Shape<Answer>) {
    return this.operation<[tenant: string], Answer>({
      name,
      method: 'GET',
      path: `{tenant}/customer-consents/${consent}`,
      parameters: ['tenant'],
      answer,
    });
  }
}
