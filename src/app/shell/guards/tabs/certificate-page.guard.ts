/*
 * Opens the certificate page to activated accounts with contract data, once the inherited checks
 * of login, feature and activation have passed.
 */
import { Injectable } from '@angular/core';
import { HOME_ROUTE_URL, WRONG_AUTH_LEVEL_CERTIFICATE_ROUTE_URL } from '../../../core/navigation/route-paths';
import { Access, ActivatedAccountPageGuard } from './activated-account-page.guard';

@Injectable({ providedIn: 'root' })
export class CertificatePageGuard extends ActivatedAccountPageGuard {
  static readonly COMPONENT_NAME = 'CertificatePageGuard';

  protected readonly access: Access = {
    feature: 'requestCertificate',
    withoutFeature: HOME_ROUTE_URL,
    hintPage: WRONG_AUTH_LEVEL_CERTIFICATE_ROUTE_URL,
  };

  protected override decideForActivatedAccount(): boolean {
    // False comes with a toast, so the user learns why the page stays closed.
    return this.hasContractData();
  }
}
