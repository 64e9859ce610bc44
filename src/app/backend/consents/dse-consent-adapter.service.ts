/*
 * Sets, deletes and reads the consent to the data-protection statement through
 * CustomerConsentClient. Each method hands a callback to call, which supplies the tenant, and the
 * client operation adds the path and HTTP method.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { DseConsentResult } from './consent.model';
import { CustomerConsentClient } from './customer-consent.client';

/** The company scheme's data-protection statement. Despite its name it calls the protected address. */
@Injectable({ providedIn: 'root' })
export class DseConsentAdapterServicePrivate extends RestAdapter<CustomerConsentClient> {
  static readonly COMPONENT_NAME = 'DseConsentAdapterServicePrivate';

  constructor() {
    super(DseConsentAdapterServicePrivate.COMPONENT_NAME, CustomerConsentClient, 'protected');
  }

  setDseAgreement(): Observable<unknown> {
    // No consent data goes along: the POST carries the tenant in its path and has no body.
    return this.call('setDseAgreement', tenant => this.client.confirmCustomerConsentDse(tenant));
  }

  deleteDseAgreement(): Observable<unknown> {
    return this.call('deleteDseAgreement', tenant => this.client.deleteCustomerConsentDse(tenant));
  }

  getDseAgreement(): Observable<DseConsentResult> {
    // The answer holds a single flag, consentDseNeeded, which is true while acceptance is still
    // outstanding.
    return this.call('getDseAgreement', tenant => this.client.readCustomerConsentDse(tenant));
  }
}
