// @ts-check
/** Remembers every request that arrived, for tests. Nothing of it is printed or written anywhere. */
import { pattern } from '../router.mjs';

/**
 * @typedef {object} SeenRequest
 * @property {string} method
 * @property {string} path
 * @property {Record<string, string>} query
 * @property {import('node:http').IncomingHttpHeaders} headers
 * @property {any} body parsed JSON, text, or undefined
 * @property {string} origin the site that it was sent to
 * @property {number} at
 * @property {number} [status] of the answer, once there is one
 * @property {string} [reason] why the insurer refused it
 */

/** A developer's server runs for days: beyond so many bytes the oldest requests are forgotten. */
const LIMIT = 256 * 1024 * 1024;
const OVERHEAD = 2048;

export class RequestLog {
  /** @type {{ request: SeenRequest, size: number }[]} */
  #seen = [];
  #size = 0;

  /** @param {SeenRequest} request @param {number} bodySize */
  add(request, bodySize) {
    const size = bodySize + OVERHEAD;
    this.#seen.push({ request, size });
    this.#size += size;
    while (this.#size > LIMIT && this.#seen.length > 1) this.#size -= this.#seen.shift()?.size ?? 0;
  }

  clear() {
    this.#seen = [];
    this.#size = 0;
  }

  /** The requests whose path ends like the route, oldest first. @param {string} [route] "POST submissions"; all without it */
  find(route) {
    const requests = this.#seen.map(({ request }) => request);
    if (!route) return requests;
    const fits = pattern(route, { end: true });
    return requests.filter(({ method, path }) => fits(method, path));
  }
}
