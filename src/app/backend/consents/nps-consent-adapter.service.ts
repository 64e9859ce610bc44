/*
 * Stores the consent to surveys and advertising and reads the agreements that belong to it, both
 * at the same path. The tenant is supplied by call.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { AgreementResult, CustomerConsent } from './consent.model';
import { CustomerConsentClient } from './customer-consent.client';

/** Surveys and advertising. */
@Injectable({ providedIn: 'root' })
export class NpsConsentAdapterServiceProtected extends RestAdapter<CustomerConsentClient> {
  static readonly COMPONENT_NAME = 'NpsConsentAdapterServiceProtected';

  constructor() {
    super(NpsConsentAdapterServiceProtected.COMPONENT_NAME, CustomerConsentClient, 'protected');
  }

  setNps(consent: CustomerConsent): Observable<unknown> {
    return this.call('confirmCustomerConsentNps', tenant => this.client.confirmCustomerConsentNps(consent, tenant));
  }

  checkNpsAgreement(): Observable<AgreementResult> {
    // One answer covers surveys and advertising together; agreementType tells them apart, and
    // agreementResult may be missing altogether.
    return this.call('readCustomerConsentNps', tenant => this.client.readCustomerConsentNps(tenant));
  }
}
