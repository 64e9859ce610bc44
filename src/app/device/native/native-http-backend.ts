/*
 * Connects Angular's HttpClient to the phone's HTTP client. handle() leaves addresses of the
 * page's own origin and those that are not HTTP to the web view and gives the others to send().
 * There optionsOf() translates the request, and successOf() or failureOf() translates the answer
 * into Angular's types. A request starts only on subscription, once for each subscriber, who gets
 * a Sent event and then a response or an error, without progress events. Unsubscribing aborts a
 * request that is still running.
 */
import {
  HttpBackend,
  HttpErrorResponse,
  HttpEvent,
  HttpEventType,
  HttpHeaders,
  HttpRequest,
  HttpResponse,
  HttpXhrBackend,
} from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { NativeHttpOptions, NativeHttpResponse, nativeHttpClient } from './native-http-client';

const CERTIFICATE_REFUSED = -2;

function headersOf(request: HttpRequest<unknown>): Record<string, string> {
  const headers: Record<string, string> = { Accept: 'application/json, text/plain, */*' };
  // Null without a body and for FormData, whose boundary is known only to whoever encodes it. No
  // Content-Type is set here then.
  const contentType = request.detectContentTypeHeader();
  if (contentType) {
    headers['Content-Type'] = contentType;
  }
  for (const name of request.headers.keys()) {
    // Names are compared without regard to case, so the caller's "accept" replaces the value of
    // "Accept" instead of adding a second entry.
    const ownName = Object.keys(headers).find(known => known.toLowerCase() === name.toLowerCase());
    headers[ownName ?? name] = (request.headers.getAll(name) ?? []).join(',');
  }
  return headers;
}

async function bodyOf(request: HttpRequest<unknown>): Promise<Pick<NativeHttpOptions, 'data' | 'serializer'>> {
  const body = request.serializeBody();
  if (body instanceof FormData) {
    return { data: body, serializer: 'multipart' };
  }
  if (body instanceof Blob) {
    // The raw serializer takes bytes, so a Blob must be read first; this alone makes bodyOf()
    // asynchronous.
    return { data: await body.arrayBuffer(), serializer: 'raw' };
  }
  if (body instanceof ArrayBuffer) {
    return { data: body, serializer: 'raw' };
  }
  // Records are JSON text by now, through serializeBody(). A missing body becomes an empty text.
  return { data: String(body ?? ''), serializer: 'utf8' };
}

async function optionsOf(request: HttpRequest<unknown>): Promise<NativeHttpOptions> {
  // Angular counts in milliseconds, the phone's client in seconds: 30000 becomes 30. Without a
  // timeout, or with 0, both limits are left out.
  const seconds = request.timeout && request.timeout / 1000;
  return {
    method: request.method.toLowerCase(),
    headers: headersOf(request),
    responseType: request.responseType === 'json' ? 'text' : request.responseType,
    ...(['POST', 'PUT', 'PATCH'].includes(request.method) ? await bodyOf(request) : {}),
    ...(seconds ? { connectTimeout: seconds, readTimeout: seconds } : {}),
  };
}

function parseJson(text: string): unknown {
  // JSON.parse would throw on an empty text, which is what an answer without content, such as a
  // 204, comes with.
  return text === '' ? null : JSON.parse(text);
}

/**
 * Where a server has answered, the status text must not be "Unknown Error": the app takes that for a transport
 * failure. The platform reports no status texts.
 */
function answerOf({ status, url, headers }: NativeHttpResponse) {
  return { status, statusText: 'OK', url, headers: new HttpHeaders(headers) };
}

function successOf(response: NativeHttpResponse, request: HttpRequest<unknown>): HttpResponse<unknown> {
  const answer = answerOf(response);
  if (request.responseType !== 'json') {
    return new HttpResponse({ ...answer, body: response.data ?? null });
  }
  const text = String(response.data ?? '');
  try {
    return new HttpResponse({ ...answer, body: parseJson(text) });
  } catch (error) {
    // Has the shape that Angular's own backend gives to unreadable JSON. send() catches it and
    // passes it to the observer as an error.
    throw new HttpErrorResponse({ ...answer, error: { error, text } });
  }
}

function failureOf(response: NativeHttpResponse, request: HttpRequest<unknown>): HttpErrorResponse {
  const text = response.error ?? '';
  // Above zero a server has answered, and its text is kept even if it is no JSON. Otherwise the
  // request failed on the way.
  if (response.status > 0) {
    let error: unknown = text;
    try {
      error = parseJson(text);
    } catch {
      // Not every server says what went wrong in the form of a record.
    }
    return new HttpErrorResponse({ ...answerOf(response), error });
  }
  // The phone words this in its user's language, while the app knows the failure by its beginning.
  const isUnknownWording = response.status === CERTIFICATE_REFUSED && !/^(The certificate|TLS connection)/.test(text);
  return new HttpErrorResponse({
    status: response.status,
    statusText: 'Unknown Error',
    url: response.url ?? request.urlWithParams,
    error: isUnknownWording ? `TLS connection could not be established: ${text}` : text,
  });
}

/** Sends requests through the phone's own HTTP client, which can check certificates more strictly than the web view. */
@Injectable()
export class NativeHttpBackend implements HttpBackend {
  private readonly webView = inject(HttpXhrBackend);

  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    // Relative addresses need the base: "./assets/a.json" gets the page's origin and so goes to
    // the web view.
    const url = new URL(request.urlWithParams, document.baseURI);
    // The app's own pages and files are known to the web view alone.
    return url.origin === location.origin || !url.protocol.startsWith('http') ? this.webView.handle(request) : this.send(url.href, request);
  }

  private send(url: string, request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    return new Observable(observer => {
      // Holds a number only while the phone works on the request, which tells the teardown whether
      // there is something to abort.
      let runningRequest: number | undefined;
      const succeed = (response: NativeHttpResponse) => {
        // Must come before complete(), which runs the teardown: that would abort a request that
        // has already ended.
        runningRequest = undefined;
        try {
          observer.next(successOf(response, request));
          observer.complete();
        } catch (failure) {
          observer.error(failure);
        }
      };
      const fail = (response: NativeHttpResponse) => {
        runningRequest = undefined;
        observer.error(failureOf(response, request));
      };
      const start = (options: NativeHttpOptions) => {
        // Reading a Blob may take a while. Whoever has unsubscribed meanwhile gets no request
        // sent.
        if (!observer.closed) {
          runningRequest = nativeHttpClient().sendRequest(url, options, succeed, fail);
        }
      };
      observer.next({ type: HttpEventType.Sent });
      // An error while preparing the options or calling the phone's client reaches the observer as
      // it is, not as an HttpErrorResponse.
      optionsOf(request)
        .then(start)
        .catch(error => observer.error(error));
      // Runs after completion and errors too, not only when the subscriber leaves early.
      return () => {
        if (runningRequest !== undefined) {
          nativeHttpClient().abort(runningRequest, ignore, ignore);
        }
      };
    });
  }
}

/**
 * Nobody waits for the outcome of an abort, as the subscriber has gone.
 */
function ignore(): void {}
