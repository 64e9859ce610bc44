/*
 * Passes requests to the browser's backend unless the preview's phone is offline, and rewrites
 * failures that brought no answer. These have status 0 in a browser and become negative numbers
 * with a message here; a server's own errors, such as 404, pass unchanged.
 */
import { HttpBackend, HttpErrorResponse, HttpEvent, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, defer, throwError } from 'rxjs';
import { BrowserHttpBackend } from '../browser/browser-http-backend';
import { PreviewPhone } from './preview-phone';

/** Sends requests through the browser, but reports what goes wrong on the way as a phone does. */
@Injectable()
export class PreviewHttpBackend implements HttpBackend {
  private readonly browser = inject(BrowserHttpBackend);
  private readonly phone = inject(PreviewPhone);

  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    // Deferred, so the network is checked at each subscription and a repeated request sees the
    // current state.
    const sent = defer(() =>
      this.phone.isOnline() ? this.browser.handle(request) : throwError(() => new HttpErrorResponse({ status: 0 })),
    );
    return sent.pipe(
      catchError((error: HttpErrorResponse) =>
        throwError(() => (error.status === 0 ? this.transportFailure(error, request.urlWithParams) : error)),
      ),
    );
  }

  private transportFailure({ error }: HttpErrorResponse, url: string): HttpErrorResponse {
    const failure = (status: number, message: string) =>
      new HttpErrorResponse({ status, statusText: 'Unknown Error', url, error: message });
    // Checked again at the failure: a network switched off during the request also gives -6, ahead
    // of a timeout's -4.
    if (!this.phone.isOnline()) {
      return failure(-6, 'The Internet connection appears to be offline.');
    }
    return error?.name === 'TimeoutError' ? failure(-4, 'Request timed out') : failure(-1, `Failed to connect to ${url}`);
  }
}
