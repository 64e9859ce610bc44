import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { withTimeLimit } from '../frame/with-time-limit';
import { SessionKeepAliveClient } from './app-support.clients';

@Injectable({ providedIn: 'root' })
export class SessionKeepAliveAdapterService extends RestAdapter<SessionKeepAliveClient> {
  static readonly COMPONENT_NAME = 'SessionKeepAliveAdapterService';

  constructor() {
    super(SessionKeepAliveAdapterService.COMPONENT_NAME, SessionKeepAliveClient, 'protected');
  }

  sessionKeepAlive(): Observable<unknown> {
    return this.callWithRetries('sessionKeepAliveUsingGET', tenant => this.client.sessionKeepAliveUsingGET(tenant));
  }

  /** One attempt: tells at once whether the session still lives. */
  sessionKeepAliveOnce(): Observable<unknown> {
    return this.callAsItIs('sessionKeepAliveUsingGET', tenant => this.client.sessionKeepAliveUsingGET(tenant).pipe(withTimeLimit()));
  }
}
