// @ts-check
/** What handlers answer with. A plain value is sent as JSON; nothing at all is an empty success. */

export class Answer {
  /** @param {number} status @param {{ json?: unknown, body?: Buffer | string, type?: string, headers?: Record<string, string> }} [content] */
  constructor(status, { json, body, type, headers = {} } = {}) {
    this.status = status;
    this.body = json === undefined ? (body ?? '') : JSON.stringify(json);
    this.type = json === undefined ? (type ?? 'text/plain; charset=utf-8') : 'application/json; charset=utf-8';
    this.headers = headers;
  }

  /** @param {unknown} value */
  static of(value) {
    if (value instanceof Answer) return value;
    return value === undefined ? new Answer(204) : new Answer(200, { json: value });
  }
}

/** A refusal with one of the insurer's codes. The reason is for the developer's eyes and never leaves the server. */
export class Refusal extends Error {
  /** @param {number} status @param {string} code @param {string} [reason] */
  constructor(status, code, reason = '') {
    super(reason);
    this.status = status;
    this.code = code;
  }

  answer() {
    return new Answer(this.status, { json: { ErrorCode: this.code } });
  }
}

/** @param {number} status @param {string} code @param {string} [reason] @returns {never} */
export function refuse(status, code, reason) {
  throw new Refusal(status, code, reason);
}
