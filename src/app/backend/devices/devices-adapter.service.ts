/*
 * Registers an installation of the app with the backend, so that push messages can reach the
 * device; the request goes through callWithRetries, where the other adapters use call.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { DevicesClient } from './devices.client';
import { Installation } from './installation.model';

@Injectable({ providedIn: 'root' })
export class DevicesAdapterService extends RestAdapter<DevicesClient> {
  static readonly COMPONENT_NAME = 'DevicesAdapterService';

  constructor() {
    super(DevicesAdapterService.COMPONENT_NAME, DevicesClient, 'protected');
  }

  registerInstallation(installation: Installation): Observable<unknown> {
    return this.callWithRetries(
      'registerInstallationUsingPOST',
      tenant => this.client.registerInstallationUsingPOST(installation, tenant),
      [400],
    );
  }
}
