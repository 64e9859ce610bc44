/*
 * Carries the anti-forgery token between answers and later requests, with the session state as the
 * place where it is kept. Requests to foreign hosts bypass both directions. For own hosts the
 * current token is added before sending, and a token in the answer is stored if the login has not
 * changed in the meantime.
 */
import { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest, HttpResponseBase } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { Observable, tap } from 'rxjs';
import { DataOwnerService } from '../data-owner/data-owner.service';
import { SetXsrfToken } from '../session-state/session.actions';
import { SessionState } from '../session-state/session.state';
import { OwnHostsService } from './own-hosts.service';

const TOKEN_HEADER = 'X-CSRF-TOKEN';

/** Sends back the anti-forgery token of the last answer that carried one, error answers included. Each login has its own. */
@Injectable({ providedIn: 'root' })
export class XsrfTokenInterceptor implements HttpInterceptor {
  private readonly store = inject(Store);
  private readonly ownHosts = inject(OwnHostsService);
  private readonly dataOwner = inject(DataOwnerService);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (!this.ownHosts.isOwn(request.url)) {
      return next.handle(request);
    }
    // Taken before the request is sent, so it marks the login that the request belongs to; taken
    // on the answer, it would tell nothing about a change in between.
    const visit = this.dataOwner.startVisit();
    const keepToken = (answer: unknown) => visit.isCurrent() && this.keepToken(answer);
    // An HttpErrorResponse arrives through the error channel, so both callbacks are needed; tap
    // passes the failure on unchanged.
    return next.handle(this.addToken(request)).pipe(tap<HttpEvent<unknown>>({ next: keepToken, error: keepToken }));
  }

  private addToken(request: HttpRequest<unknown>): HttpRequest<unknown> {
    const token = this.store.selectSnapshot(SessionState.xsrfToken);
    // An empty token is falsy and is handled like a missing one: the request leaves without the
    // header.
    return token ? request.clone({ headers: request.headers.append(TOKEN_HEADER, token) }) : request;
  }

  private keepToken(answer: unknown): void {
    // The event stream also holds events that are no response, such as the one for sending; these
    // give null and leave the stored token alone.
    const token = answer instanceof HttpResponseBase ? answer.headers.get(TOKEN_HEADER) : null;
    // An empty one counts too: the backend takes its token back.
    if (token !== null) {
      this.store.dispatch(new SetXsrfToken(token));
    }
  }
}
