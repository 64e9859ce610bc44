// @ts-check
/**
 * Finds the handler of a request. Routes are written as "GET customers/{id}/names": `{name}` takes one step of the
 * path under that name, `*` takes any one step. The first route that fits wins.
 */

/** @typedef {import('./world.mjs').World} World */
/** @typedef {import('./world.mjs').Account} Account */
/** @typedef {import('./world.mjs').Session} Session */
/**
 * @typedef {object} Call one request on its way through the insurer
 * @property {World} world
 * @property {string} method
 * @property {string} path
 * @property {URLSearchParams} query
 * @property {import('node:http').IncomingHttpHeaders} headers
 * @property {any} body parsed JSON, the text of a form, or undefined
 * @property {Record<string, string>} parameters
 * @property {Session} [session] handlers that sign somebody in or out change it
 */
/** @typedef {Call & { session: Session, account: Account }} SignedInCall */
/** @typedef {Record<string, (call: Call) => unknown>} OpenRoutes */
/** @typedef {Record<string, (call: SignedInCall) => unknown>} SignedInRoutes */

/**
 * Reads "GET a/{b}" or, for any method, "a/{b}". With `end` the path may have more in front.
 * @param {string} route @param {{ end?: boolean }} [options]
 * @returns {(method: string, path: string) => Record<string, string> | undefined} the named steps when it fits
 */
export function pattern(route, { end = false } = {}) {
  const [, wantedMethod, wantedPath] = /^(?:([A-Z]+|\*) +)?\/?(.*)$/.exec(route) ?? [];
  const steps = wantedPath.split('/').map(step => {
    const name = /^\{(\w+)\}$/.exec(step)?.[1];
    if (name) return `(?<${name}>[^/]+)`;
    return step === '*' ? '[^/]+' : step.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
  });
  const expression = new RegExp(`${end ? '(?:^|/)' : '^/?'}${steps.join('/')}$`);
  return (method, path) => {
    if (wantedMethod && wantedMethod !== '*' && wantedMethod !== method) return undefined;
    const found = expression.exec(path);
    return found ? { ...found.groups } : undefined;
  };
}

/** @template {OpenRoutes | SignedInRoutes} R @param {R} routes */
export function createRouter(routes) {
  const compiled = Object.entries(routes).map(([route, handler]) => ({ fits: pattern(route), handler }));
  /** @param {string} method @param {string} path @returns {{ handler: R[string], parameters: Record<string, string> } | undefined} */
  return (method, path) => {
    for (const { fits, handler } of compiled) {
      const parameters = fits(method, path);
      if (parameters) {
        const decoded = Object.entries(parameters).map(([name, value]) => [name, decodeURIComponent(value)]);
        return { handler: /** @type {R[string]} */ (handler), parameters: Object.fromEntries(decoded) };
      }
    }
    return undefined;
  };
}
