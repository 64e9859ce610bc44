import { HttpBackend, HttpErrorResponse, HttpEvent, HttpRequest, HttpXhrBackend } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, throwError } from 'rxjs';

/** The screen stands still while a browser copies a text that it is to send. A blob it reads beside the main thread. */
const LONG_TEXT = 500_000;

@Injectable({ providedIn: 'root' })
export class BrowserHttpBackend implements HttpBackend {
  private readonly xhr = inject(HttpXhrBackend);

  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    const text = request.serializeBody();
    const isLong = typeof text === 'string' && text.length > LONG_TEXT;
    const type = request.detectContentTypeHeader() ?? '';
    const sent = this.xhr.handle(isLong ? request.clone({ body: new Blob([text], { type }) }) : request);
    return sent.pipe(
      catchError((failure: HttpErrorResponse) => (failure.error instanceof Blob ? readReason(failure) : throwError(() => failure))),
    );
  }
}

/** Where a file was asked for, a browser hands over as a file even the record that tells why there is none. */
async function readReason({ error, headers, status, statusText, url }: HttpErrorResponse): Promise<never> {
  const reason = parse(await error.text());
  throw new HttpErrorResponse({ error: reason, headers, status, statusText, url: url ?? undefined });
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
