import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { Observable, catchError, defer, switchMap, throwError } from 'rxjs';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ErrorKey } from '../../core/errors/error-keys';
import { AppStateWrapperService } from '../../core/platform/app-state-wrapper.service';
import { SessionState } from '../../core/session-state/session.state';

const SESSION_ENDED: ErrorKey = 'SESSION_ENDED';

/** Notices when the session has ended at the insurer. */
@Injectable({ providedIn: 'root' })
export class VoidSessionService {
  private readonly store = inject(Store);
  private readonly injector = inject(Injector);
  private readonly dataOwner = inject(DataOwnerService);

  /**
   * When a call is refused because the session has ended there, it ends here, too, before the caller hears of the refusal.
   * As single calls may be refused for reasons of their own, the backend is asked for the session first.
   */
  notice<Answer>(attempt: Observable<Answer>, mayMeanSession: (refusal: HttpErrorResponse) => boolean = () => true): Observable<Answer> {
    const visit = this.dataOwner.startVisit();
    return attempt.pipe(
      catchError(failure => {
        const isRefused = failure instanceof HttpErrorResponse && failure.status === 401 && mayMeanSession(failure);
        const isLoggedIn = this.store.selectSnapshot(SessionState.userLoggedIn) && visit.isCurrent();
        if (!isRefused || !isLoggedIn) {
          return throwError(() => failure);
        }
        // What the insurer says of a void session does not help: after the next login, one more try is enough.
        return this.checkSession().pipe(switchMap(() => throwError(() => (visit.isCurrent() ? failure : new Error(SESSION_ENDED)))));
      }),
    );
  }

  /** Its service is asked for late: it needs an adapter, which needs this one. */
  private checkSession(): Observable<void> {
    return defer(() => this.injector.get(AppStateWrapperService).logoutIfSessionIsVoid());
  }
}
