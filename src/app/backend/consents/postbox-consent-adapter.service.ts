/*
 * Confirms and revokes the consent to the postbox, with the tenant supplied by call. It has no
 * read of its own: EvkConsentAdapterServicePrivate fetches the postbox agreement along with that
 * for e-mail delivery.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { CustomerConsent } from './consent.model';
import { CustomerConsentClient } from './customer-consent.client';

/** Letters that arrive in the app instead of on paper. */
@Injectable({ providedIn: 'root' })
export class PostboxConsentAdapterServicePrivate extends RestAdapter<CustomerConsentClient> {
  static readonly COMPONENT_NAME = 'PostboxConsentAdapterServicePrivate';

  constructor() {
    super(PostboxConsentAdapterServicePrivate.COMPONENT_NAME, CustomerConsentClient, 'private');
  }

  setPostboxAgreement(consent: CustomerConsent): Observable<unknown> {
    return this.call('confirmCustomerConsentMailBox', tenant => this.client.confirmCustomerConsentMailBox(consent, tenant));
  }

  deletePostboxAgreement(): Observable<unknown> {
    // Revoking needs no customer data, unlike confirming, because the request carries nothing but
    // the tenant.
    return this.call('revokeCustomerMailbox', tenant => this.client.revokeCustomerMailbox(tenant));
  }
}
