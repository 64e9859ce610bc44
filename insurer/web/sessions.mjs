// @ts-check
/** Who is signed in, and what a signed-in call must bring along. */
import { randomUUID } from 'node:crypto';
import { MINUTE } from '../dates.mjs';
import { refuse } from './answers.mjs';

/** @typedef {import('../world.mjs').World} World */
/** @typedef {import('../world.mjs').Account} Account */
/** @typedef {import('../world.mjs').Session} Session */
/** @typedef {import('../router.mjs').Call} Call */
/** @typedef {import('../router.mjs').SignedInCall} SignedInCall */

const ENDS_UNUSED_AFTER = 15 * MINUTE;

/** Browsers share cookies between the ports of a host, so each site has its own. @param {number} port */
const cookieName = port => `heltrava-session-${port}`;

/** @param {World} world @param {string | undefined} cookies @param {number} port */
export function findSession(world, cookies, port) {
  const id = new RegExp(`(?:^|;\\s*)${cookieName(port)}=([\\w-]+)`).exec(cookies ?? '')?.[1];
  const session = world.sessions.get(id ?? '');
  if (!session || world.now() - session.usedAt > ENDS_UNUSED_AFTER) return undefined;
  session.usedAt = world.now();
  return session;
}

/** @param {Session | undefined} before @param {Session | undefined} after @param {number} port @returns {Record<string, string>} */
export function sessionHeaders(before, after, port) {
  /** @type {Record<string, string>} */
  const headers = after ? { 'X-CSRF-TOKEN': after.token } : {};
  if (before !== after) {
    headers['Set-Cookie'] = `${cookieName(port)}=${after?.id ?? ''}; Path=/; HttpOnly; SameSite=Strict${after ? '' : '; Max-Age=0'}`;
  }
  return headers;
}

/** @param {Call} call @param {Account} account @param {string} [device] the phone that the session is bound to */
export function signIn(call, account, device) {
  signOut(call);
  call.session = { id: randomUUID(), token: randomUUID(), account, device, usedAt: call.world.now() };
  call.world.sessions.set(call.session.id, call.session);
}

/** @param {Call} call */
export function signOut(call) {
  if (call.session) call.world.sessions.delete(call.session.id);
  call.session = undefined;
}

/** Lets only a signed-in call pass: with its session, from its phone, and with the token when it changes something. @param {Call} call @returns {SignedInCall} */
export function signedIn(call) {
  const { session, headers, method } = call;
  if (!session) return refuse(401, '1', 'nobody is signed in');
  if (session.device && headers['devicetoken'] !== session.device) refuse(401, '1', 'the call comes from another device');
  if (method !== 'GET' && method !== 'HEAD' && headers['x-csrf-token'] !== session.token)
    refuse(403, '1', 'X-CSRF-TOKEN is missing or wrong');
  return Object.assign(call, { session, account: session.account });
}
