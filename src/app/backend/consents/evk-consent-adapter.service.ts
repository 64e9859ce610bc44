/*
 * Confirms and revokes the e-mail delivery of contract documents and reads the agreements stored
 * for it and for the postbox. The tenant comes from call, while the caller supplies the customer
 * data for a confirmation.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { AgreementResult, CustomerConsent } from './consent.model';
import { CustomerConsentClient } from './customer-consent.client';

/** Delivery of contract documents by e-mail, and the read of all consents around the postbox. */
@Injectable({ providedIn: 'root' })
export class EvkConsentAdapterServicePrivate extends RestAdapter<CustomerConsentClient> {
  static readonly COMPONENT_NAME = 'EvkConsentAdapterServicePrivate';

  constructor() {
    super(EvkConsentAdapterServicePrivate.COMPONENT_NAME, CustomerConsentClient, 'private');
  }

  setEvkAgreement(consent: CustomerConsent): Observable<unknown> {
    return this.call('confirmCustomerConsentEvk', tenant => this.client.confirmCustomerConsentEvk(consent, tenant));
  }

  deleteEvkAgreement(): Observable<unknown> {
    return this.call('revokeCustomerEvk', tenant => this.client.revokeCustomerEvk(tenant));
  }

  checkEvkAndPostboxAgreement(): Observable<AgreementResult> {
    // The answer mixes several kinds of agreement, so a caller has to pick by category and type
    // and then check revocation. The list itself may be absent.
    return this.call('readCustomerConsentEvk', tenant => this.client.readCustomerConsentEvk(tenant));
  }
}
