import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { Injector, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { Observable, catchError, defer, of, switchMap, throwError } from 'rxjs';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { AppStateWrapperService } from '../../core/platform/app-state-wrapper.service';
import { SetLastCalledService } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { RestClient } from './rest-client';
import { retryWithLinearBackoff } from './retry-with-linear-backoff';

type AccessSegment = 'public' | 'protected' | 'private';

/** What all adapters do with their client: address, tenant, log line, the name for the error log, retries. */
export abstract class RestAdapter<Client extends RestClient> {
  protected readonly client: Client;
  protected readonly store = inject(Store);
  protected readonly logger = inject(Logger);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly injector = inject(Injector);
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
    return this.callAsItIs(operation, tenant => this.noticeVoidSession(request(tenant)));
  }

  /** For operations that may be repeated. A request that could not even be built is not tried again. */
  protected callWithRetries<Answer>(
    operation: string,
    request: (tenant: string) => Observable<Answer>,
    excludedStatuses: readonly number[] = [],
  ): Observable<Answer> {
    const visit = this.dataOwner.startVisit();
    return this.callAsItIs(operation, tenant =>
      this.noticeVoidSession(request(tenant)).pipe(retryWithLinearBackoff(this.store, visit, excludedStatuses)),
    );
  }

  /** Only for the question whether the session is void. The arguments are not logged: there are passwords and keys among them. */
  protected callAsItIs<Answer>(operation: string, request: (tenant: string) => Observable<Answer>): Observable<Answer> {
    this.logger.log(this.componentName, operation);
    this.store.dispatch(new SetLastCalledService(operation));
    return defer(() => request(this.restConfig.mandant));
  }

  /**
   * When the backend refuses a call because the session has ended there, it ends here, too, before the caller hears of
   * the refusal. As single calls may be refused for reasons of their own, the backend is asked for the session first.
   */
  private noticeVoidSession<Answer>(attempt: Observable<Answer>): Observable<Answer> {
    const visit = this.dataOwner.startVisit();
    return attempt.pipe(
      catchError(failure => {
        const isRefused = failure instanceof HttpErrorResponse && failure.status === 401;
        const isLoggedIn = this.store.selectSnapshot(SessionState.userLoggedIn) && visit.isCurrent();
        return (isRefused && isLoggedIn ? this.checkSession() : of(undefined)).pipe(switchMap(() => throwError(() => failure)));
      }),
    );
  }

  /** Its service is asked for late: it needs one of these adapters. */
  private checkSession(): Observable<void> {
    return defer(() => this.injector.get(AppStateWrapperService).logoutIfSessionIsVoid());
  }
}
