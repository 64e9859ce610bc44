// @ts-check
/** What tests put in the way of calls: failures, lost answers, waiting, other answers. */
import { pattern } from '../router.mjs';
import { Answer } from './answers.mjs';

/** @typedef {import('./requests.mjs').SeenRequest} SeenRequest */
/**
 * @typedef {object} Change what happens in place of the usual answer; the first of these that is set
 * @property {number} [status] with `code`, `json` or `headers`
 * @property {string} [code] the insurer's ErrorCode
 * @property {unknown} [json] another answer
 * @property {Record<string, string>} [headers]
 * @property {'request' | 'answer'} [drop] cuts the connection before the call is handled, or after it
 * @property {boolean} [hang] the call waits until the change is lifted, then goes its usual way
 * @property {number} [delay] milliseconds to wait first
 */
/** @typedef {{ times?: number, when?: (request: SeenRequest) => boolean }} Limits */
/** @typedef {{ lift: () => void, readonly used: number }} LiveChange */

/** The connection is to be cut. */
export class Cut extends Error {}

export class Changes {
  /** @type {{ change: Change, applies: (request: SeenRequest) => boolean, lifted: Promise<void>, lift: () => void, used: number }[]} */
  #live = [];

  /** @param {string} route "POST submissions", fits the end of the path @param {Change} change @param {Limits} limits @returns {LiveChange} */
  add(route, change, { times = Infinity, when = () => true }) {
    const fits = pattern(route, { end: true });
    let lift = () => {};
    const lifted = /** @type {Promise<void>} */ (new Promise(done => (lift = done)));
    const entry = {
      change,
      used: 0,
      lifted,
      applies: (/** @type {SeenRequest} */ request) => entry.used < times && !!fits(request.method, request.path) && when(request),
      lift: () => {
        this.#live = this.#live.filter(other => other !== entry);
        lift();
      },
    };
    // The newest change goes first, so that a test can refine an earlier one.
    this.#live.unshift(entry);
    return entry;
  }

  liftAll() {
    [...this.#live].forEach(({ lift }) => lift());
  }

  /** @param {SeenRequest} request @param {() => Promise<Answer>} usual @returns {Promise<Answer>} */
  async apply(request, usual) {
    const entry = this.#live.find(({ applies }) => applies(request));
    if (!entry) return usual();
    entry.used += 1;
    const { delay, hang, drop, status, code, headers, json = code && { ErrorCode: code } } = entry.change;
    if (delay) await new Promise(done => setTimeout(done, delay));
    if (hang) await entry.lifted;
    if (drop === 'answer') await usual();
    if (drop) throw new Cut();
    if (status === undefined && json === undefined) return usual();
    return new Answer(status ?? (code ? 401 : 200), { json, headers });
  }
}
