import { HttpBackend, HttpEvent, HttpRequest, HttpXhrBackend } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';

/** The screen stands still while a browser copies a text that it is to send. A blob it reads beside the main thread. */
const LONG_TEXT = 500_000;

@Injectable({ providedIn: 'root' })
export class BrowserHttpBackend implements HttpBackend {
  private readonly xhr = inject(HttpXhrBackend);

  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    const text = request.serializeBody();
    const isLong = typeof text === 'string' && text.length > LONG_TEXT;
    const type = request.detectContentTypeHeader() ?? '';
    return this.xhr.handle(isLong ? request.clone({ body: new Blob([text], { type }) }) : request);
  }
}
