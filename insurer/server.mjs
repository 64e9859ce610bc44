// @ts-check
/**
 * The local insurer: backend, identity gateway, content service and published documents on the same origin as the
 * built app, for developing and testing. `README.md` says how to use it.
 */
import { createServer } from 'node:http';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import { answerBackend } from './backend/index.mjs';
import { answerGateway } from './gateway/index.mjs';
import { Answer, Refusal, refuse } from './web/answers.mjs';
import { Changes, Cut } from './web/changes.mjs';
import { answerContent, answerPublishedDocument } from './web/content-service.mjs';
import { answerFilm } from './web/films.mjs';
import { overviewPage } from './web/overview-page.mjs';
import { RequestLog } from './web/requests.mjs';
import { findSession, sessionHeaders } from './web/sessions.mjs';
import { siteFiles } from './web/site-files.mjs';
import { World } from './world.mjs';

/** @typedef {import('node:http').IncomingMessage} IncomingMessage */
/** @typedef {import('node:http').ServerResponse} ServerResponse */
/** @typedef {import('./router.mjs').Call} Call */
/** @typedef {{ port?: number, folder?: string }} Site port 0 takes a free one; without a folder there are no pages */
/**
 * @typedef {object} Options
 * @property {Site[]} [sites] one origin each, all in the same world
 * @property {() => number} [now] the clock, in milliseconds since 1970
 * @property {(line: string) => void} [announce] gets the codes that are e-mailed or posted, and why calls were refused
 * @property {boolean} [trustsEveryPhone] the right password is enough on any phone, registered or not
 */

const API = '/valdoria/heltrava/';
const LARGEST_BODY = 20 * 1024 * 1024;
const SAFE_HEADERS = {
  'X-Content-Type-Options': 'nosniff',
  'Referrer-Policy': 'no-referrer',
  'Content-Security-Policy': "frame-ancestors 'none'",
  'Cross-Origin-Resource-Policy': 'same-origin',
};
const compress = promisify(gzip);

/** Files of the site are packed once, not for every browser that a test opens. @type {Map<string, Promise<Buffer>>} */
const packedFiles = new Map();

/** @param {Options} [options] */
export async function startInsurer({ sites = [{}], announce = () => {}, ...options } = {}) {
  const world = new World({ ...options, announce });
  const changes = new Changes();
  const log = new RequestLog();
  const servers = await startAll(sites, { world, changes, log, announce });

  return {
    world,
    /** One address for each site, in their order. */
    origins: servers.map(({ origin }) => origin),
    /** Every request that arrived, or those whose path ends like "POST submissions". @param {string} [route] */
    requests: route => log.find(route),
    /** Puts something in the way of calls: see `web/changes.mjs`. @param {string} route @param {import('./web/changes.mjs').Change} change @param {import('./web/changes.mjs').Limits} [limits] */
    change: (route, change, limits = {}) => changes.add(route, change, limits),
    /** Changes the demo data. @param {import('./world.mjs').Seed} changed */
    seed: changed => world.seed(changed),
    /** Back to the demo data; changes are lifted and requests forgotten. */
    reset() {
      changes.liftAll();
      log.clear();
      world.reset();
    },
    async stop() {
      await Promise.all(servers.map(({ stop }) => stop()));
      changes.liftAll();
    },
  };
}

/** @typedef {{ world: World, changes: Changes, log: RequestLog, announce: (line: string) => void }} Parts */

/** All sites or, when a port is taken, none. @param {Site[]} sites @param {Parts} parts */
async function startAll(sites, parts) {
  const results = await Promise.allSettled(sites.map(site => startSite(site, parts)));
  const started = results.flatMap(result => (result.status === 'fulfilled' ? [result.value] : []));
  const failed = results.find(result => result.status === 'rejected');
  if (!failed) return started;
  await Promise.all(started.map(({ stop }) => stop()));
  throw failed.reason;
}

/** @param {Site} site @param {Parts} parts */
async function startSite({ port = 0, folder }, parts) {
  const readFile = folder === undefined ? async () => new Answer(404, { body: 'Not found' }) : siteFiles(folder);
  const server = createServer((request, response) => void answer(request, response));
  await /** @type {Promise<void>} */ (
    new Promise((started, failed) => server.once('error', failed).listen(port, 'localhost', () => started()))
  );
  const taken = /** @type {import('node:net').AddressInfo} */ (server.address()).port;
  const origin = `http://localhost:${taken}`;

  /** @param {IncomingMessage} request @param {ServerResponse} response */
  async function answer(request, response) {
    try {
      await send(request, response, await handle(request));
    } catch (error) {
      if (error instanceof Cut) return cut(request, response);
      // Unless the client has left in the middle of its request
      if (!request.socket.destroyed) parts.announce(`The insurer failed: ${describe(error)}`);
      request.socket.destroy();
    }
  }

  /**
   * In the middle of an answer: when a connection ends without a word that had served before, browsers send the call anew by
   * themselves, and a lost answer would not be one.
   * @param {IncomingMessage} request @param {ServerResponse} response
   */
  function cut(request, response) {
    response.writeHead(200, { 'Content-Length': 2 });
    response.write('{', () => request.socket.destroy());
  }

  /** @param {IncomingMessage} request @returns {Promise<Answer>} */
  async function handle(request) {
    const { world, changes, log, announce } = parts;
    const method = request.method ?? 'GET';
    const url = readUrl(request.url, origin);
    const raw = await readBody(request);
    if (!url || !raw) return new Answer(url ? 413 : 400, { json: { ErrorCode: url ? '413' : '150' } });

    const { path, query } = url;
    const { headers } = request;
    const body = readContent(raw, headers['content-type']);
    /** @type {import('./web/requests.mjs').SeenRequest} */
    const seen = { method, path, query: Object.fromEntries(query), headers, body, origin, at: world.now() };
    log.add(seen, raw.length);

    const usual = async () => {
      const session = findSession(world, headers.cookie, taken);
      /** @type {Call} */
      const call = { world, method, path, query, headers, body, parameters: {}, session };
      const result = await answerOf(call, readFile).catch(error => {
        const refusal = error instanceof Refusal ? error : new Refusal(500, '150', `the insurer failed: ${describe(error)}`);
        seen.reason = refusal.message;
        if (refusal.message) announce(`Refused ${method} ${path}: ${refusal.message}`);
        return refusal.answer();
      });
      Object.assign(result.headers, path.startsWith(API) && sessionHeaders(session, call.session, taken));
      return result;
    };
    const result = await changes.apply(seen, usual);
    seen.status = result.status;
    return result;
  }

  return {
    origin,
    stop: () =>
      new Promise(stopped => {
        server.close(stopped);
        server.closeAllConnections();
      }),
  };
}

/** @param {Call} call @param {ReturnType<typeof siteFiles> | (() => Promise<Answer>)} readFile @returns {Promise<Answer>} */
async function answerOf(call, readFile) {
  const { method, headers, world } = call;
  if (call.path.startsWith(API)) return Answer.of(await answerApi(call));
  const path = (call.path = decodeURIComponent(call.path));
  if (path.startsWith('/tracking')) return new Answer(204);
  if (method !== 'GET' && method !== 'HEAD') return new Answer(405, { body: 'Not allowed', headers: { Allow: 'GET, HEAD' } });
  if (path.startsWith('/caas/')) return Answer.of(answerContent(call));
  if (path.startsWith('/documents/')) return answerPublishedDocument(call);
  if (path.startsWith('/films/')) return answerFilm(call);
  if (path === '/insurer') return overviewPage(world);
  return readFile(path, headers['if-none-match']);
}

/** Handlers see the path without what they all have in front. @param {Call} call */
function answerApi(call) {
  call.path = call.path.slice(API.length);
  if (call.path.startsWith('v4/')) {
    call.path = call.path.slice('v4/'.length);
    return answerGateway(call);
  }
  return /^(public|protected|private)\//.test(call.path) ? answerBackend(call) : refuse(404, '150', 'there is no such address');
}

/** @param {IncomingMessage} request @param {ServerResponse} response @param {Answer} answer */
async function send({ headers, method }, response, { status, body, type, headers: own }) {
  const empty = status === 204 || status === 304;
  const packs =
    !empty && body.length > 1024 && /^text|json|javascript|svg|wasm/.test(type) && /\bgzip\b/.test(String(headers['accept-encoding']));
  const content = packs ? await pack(body, own.ETag) : Buffer.from(body);
  response.writeHead(status, {
    ...SAFE_HEADERS,
    'Cache-Control': 'no-store',
    ...(!empty && { 'Content-Type': type, 'Content-Length': content.length, Vary: 'Accept-Encoding' }),
    ...(packs && { 'Content-Encoding': 'gzip' }),
    ...own,
  });
  response.end(empty || method === 'HEAD' ? undefined : content);
}

/** @param {Buffer | string} body @param {string | undefined} tag */
function pack(body, tag) {
  if (!tag) return compress(body);
  const packed = packedFiles.get(tag) ?? compress(body);
  packedFiles.set(tag, packed);
  return packed;
}

/** Nothing for an address that cannot be read or tries to climb out of the site. @param {string | undefined} url @param {string} origin */
function readUrl(url, origin) {
  try {
    const { pathname, searchParams } = new URL(url ?? '/', origin);
    const steps = decodeURIComponent(pathname).split(/[/\\]/);
    return steps.some(step => step === '..' || step.includes('\0')) ? undefined : { path: pathname, query: searchParams };
  } catch {
    return undefined;
  }
}

/** @param {unknown} error */
const describe = error => (error instanceof Error ? error.stack : String(error));

/** @param {IncomingMessage} request @returns {Promise<Buffer | undefined>} nothing when it is too large */
async function readBody(request) {
  const parts = [];
  let size = 0;
  for await (const part of request) {
    size += part.length;
    if (size <= LARGEST_BODY) parts.push(part);
  }
  return size > LARGEST_BODY ? undefined : Buffer.concat(parts);
}

/** @param {Buffer} raw @param {string | undefined} type */
function readContent(raw, type) {
  if (raw.length === 0) return undefined;
  const text = raw.toString('utf8');
  if (!type?.includes('json')) return text;
  try {
    return JSON.parse(text) ?? undefined;
  } catch {
    return text;
  }
}
