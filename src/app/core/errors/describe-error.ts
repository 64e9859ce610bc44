import { HttpErrorResponse } from '@angular/common/http';

const secretName =
  /pass(wor[dt]|code)|^tan$|token|secret|authorization|cookie|(access|advisor)key|(activation|aktivierungs|unlock|entsperr)code/i;

/**
 * An error value as JSON text for a log statement, which a user may send to the support. Of an HTTP error it holds
 * the status, the address without its query and the body; never headers, passwords, codes or tokens.
 */
export function describeError(error: unknown): string {
  try {
    return JSON.stringify(readable(error, [])) ?? String(error);
  } catch {
    return Object.prototype.toString.call(error);
  }
}

function readable(value: unknown, around: object[]): unknown {
  if (typeof value === 'bigint') {
    return String(value);
  }
  if (typeof value !== 'object' || value === null || value instanceof Date) {
    return value;
  }
  if (around.includes(value)) {
    return '[circular]';
  }
  const inside = [...around, value];
  if (Array.isArray(value)) {
    return value.map(entry => readable(entry, inside));
  }
  return Object.fromEntries(fieldsOf(value).map(([name, field]) => [name, secretName.test(name) ? '***' : readable(field, inside)]));
}

function fieldsOf(value: object): [string, unknown][] {
  if (value instanceof HttpErrorResponse) {
    const { status, statusText, url, error } = value;
    return Object.entries({ status, statusText, url: url?.replace(/[?#].*/, ''), error });
  }
  const fields = Object.entries(value).filter(([name]) => name !== 'headers');
  if (value instanceof Error) {
    const { name, message, cause } = value;
    return [...Object.entries({ name, message, cause }), ...fields];
  }
  return fields;
}
