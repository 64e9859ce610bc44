/*
 * Describes two operations that send an installation to the same path, one with POST and one with
 * PUT.
 */
import { RestClient } from '../frame/rest-client';
import { Installation } from './installation.model';

export class DevicesClient extends RestClient {
  /**
   * The body entry must be one of the names in parameters, which here is 'installation' and not
   * 'body' as in other clients.
   */
  readonly registerInstallationUsingPOST = this.operation<[installation: Installation, mandant: string]>({
    name: 'registerInstallationUsingPOST',
    method: 'POST',
    path: '{mandant}/devices',
    parameters: ['installation', 'mandant'],
    body: 'installation',
  });

  readonly registerInstallationUsingPUT = this.operation<[installation: Installation, mandant: string]>({
    name: 'registerInstallationUsingPUT',
    method: 'PUT',
    path: '{mandant}/devices',
    parameters: ['installation', 'mandant'],
    body: 'installation',
  });
}
