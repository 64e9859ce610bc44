import { HttpErrorResponse } from '@angular/common/http';

/** What a log statement may hold of a failed request: no headers, which carry tokens, and no query. */
function withoutSecrets(_key: string, value: unknown): unknown {
  if (!(value instanceof HttpErrorResponse)) {
    return value;
  }
  const { status, statusText, url, error } = value;
  return { status, statusText, url: url?.split('?')[0], error };
}

/** A failure as JSON text, in the form in which log statements hold it. */
export function failureText(failure: unknown): string {
  try {
    return JSON.stringify(failure, withoutSecrets) ?? String(failure);
  } catch {
    return String(failure);
  }
}
