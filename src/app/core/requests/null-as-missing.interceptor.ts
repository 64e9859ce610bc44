import { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest, HttpResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { Observable, map } from 'rxjs';
import { isSet } from '../common/helpers';

/**
 * Of every answer the fields that are `null` are left out, so that nobody behind it has to know two ways of saying that
 * something is missing. An answer that is `null` as a whole stays so.
 */
@Injectable({ providedIn: 'root' })
export class NullAsMissingInterceptor implements HttpInterceptor {
  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const isJson = request.responseType === 'json';
    return next
      .handle(request)
      .pipe(map(event => (isJson && event instanceof HttpResponse ? event.clone({ body: withoutNulls(event.body) }) : event)));
  }
}

function withoutNulls(value: unknown): unknown {
  if (Array.isArray(value)) {
    // In a list of texts a `null` stays in its place: they may be pictures, in the order of the pages.
    return value.some(item => typeof item === 'string') ? value : value.filter(isSet).map(withoutNulls);
  }
  if (typeof value !== 'object' || value === null) {
    return value;
  }
  return Object.fromEntries(
    Object.entries(value)
      .filter(([, field]) => isSet(field))
      .map(([name, field]) => [name, withoutNulls(field)]),
  );
}
