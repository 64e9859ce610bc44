import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { AppSupportRequestClient } from './app-support.clients';
import { AppSupportRequest } from './app-support.model';

@Injectable({ providedIn: 'root' })
export class AppSupportRequestAdapterService extends RestAdapter<AppSupportRequestClient> {
  static readonly COMPONENT_NAME = 'AppSupportRequestAdapterService';

  constructor() {
    super(AppSupportRequestAdapterService.COMPONENT_NAME, AppSupportRequestClient, 'protected');
  }

  createAppSupportRequest(request: AppSupportRequest): Observable<unknown> {
    return this.call('createAppSupportRequestUsingPOST', tenant => this.client.createAppSupportRequestUsingPOST(request, tenant));
  }
}
