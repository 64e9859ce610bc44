import { HttpClient } from '@angular/common/http';
import { inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { Observable, defer } from 'rxjs';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { SetLastCalledService } from '../../core/session-state/session.actions';
import { RestClient } from './rest-client';
import { retryWithLinearBackoff } from './retry-with-linear-backoff';
import { VoidSessionService } from './void-session.service';

type AccessSegment = 'public' | 'protected' | 'private';

/** What all adapters do with their client: address, tenant, log line, the name for the error log, retries. */
export abstract class RestAdapter<Client extends RestClient> {
  protected readonly client: Client;
  protected readonly store = inject(Store);
  protected readonly logger = inject(Logger);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly voidSession = inject(VoidSessionService);
  private readonly restConfig = inject(HELTRAVA_CONFIG).restConfig;

  constructor(
    private readonly componentName: string,
    clientType: new (httpClient: HttpClient, basePath: string) => Client,
    accessSegment: AccessSegment,
  ) {
    const { host, domain } = this.restConfig;
    this.client = new clientType(inject(HttpClient), `${host}${domain}${accessSegment}`);
  }

  /** Makes one attempt. */
  protected call<Answer>(operation: string, request: (tenant: string) => Observable<Answer>): Observable<Answer> {
    return this.callAsItIs(operation, tenant => this.voidSession.notice(request(tenant)));
  }

  /** For operations that may be repeated. A request that could not even be built is not tried again. */
  protected callWithRetries<Answer>(
    operation: string,
    request: (tenant: string) => Observable<Answer>,
    excludedStatuses: readonly number[] = [],
  ): Observable<Answer> {
    const visit = this.dataOwner.startVisit();
    return this.callAsItIs(operation, tenant =>
      this.voidSession.notice(request(tenant)).pipe(retryWithLinearBackoff(this.store, visit, excludedStatuses)),
    );
  }

  /** Only for the question whether the session is void. The arguments are not logged: there are passwords and keys among them. */
  protected callAsItIs<Answer>(operation: string, request: (tenant: string) => Observable<Answer>): Observable<Answer> {
    this.logger.log(this.componentName, operation);
    this.store.dispatch(new SetLastCalledService(operation));
    return defer(() => request(this.restConfig.mandant));
  }
}
