// @ts-check
/** One-time codes: sent by e-mail or post, valid for a while, and void after three wrong tries. */
import { randomInt } from 'node:crypto';
import { DAY, MINUTE } from '../dates.mjs';

/** @typedef {import('../world.mjs').World} World */
/** @typedef {import('../world.mjs').Account} Account */
/** @typedef {keyof typeof KINDS} CodePurpose */
/** @typedef {{ value: string, validUntil: number, triesLeft: number, device?: string }} Code */
/** @typedef {'right' | 'wrong' | 'last try' | 'too often' | 'expired'} Verdict */

const TRIES = 3;

const KINDS = {
  webLogin: { digits: 6, valid: 30 * MINUTE, by: 'e-mail', subject: 'Ihr Bestätigungscode für das Webpostfach' },
  device: { digits: 6, valid: 30 * MINUTE, by: 'e-mail', subject: 'Ihr Bestätigungscode für das neue Gerät' },
  unlock: { digits: 8, valid: DAY, by: 'e-mail', subject: 'Ihr Sicherheitscode für ein neues Passwort' },
  activation: { digits: 8, valid: 60 * DAY, by: 'post', subject: 'Ihr Freischaltcode' },
};

/** Sends a new code; an earlier one for the same purpose is void. @param {World} world @param {Account} account @param {CodePurpose} purpose @param {string} [device] */
export function issueCode(world, account, purpose, device) {
  const { digits, valid, by, subject } = KINDS[purpose];
  const value = String(randomInt(10 ** digits)).padStart(digits, '0');
  account.codes[purpose] = { value, validUntil: world.now() + valid, triesLeft: TRIES, device };
  world.sendCode({ to: account.email, by: /** @type {'e-mail' | 'post'} */ (by), subject, code: value });
}

/** @param {World} world @param {Account} account @param {CodePurpose} purpose */
export function codeIsOnItsWay(world, account, purpose) {
  const code = account.codes[purpose];
  return !!code && code.triesLeft > 0 && world.now() <= code.validUntil;
}

/**
 * Checks an entered code and counts the try. A right code is used up unless `keep` is set.
 * @param {World} world @param {Account} account @param {CodePurpose} purpose @param {unknown} entered
 * @param {{ device?: string, keep?: boolean }} [more] @returns {Verdict}
 */
export function checkCode(world, account, purpose, entered, { device, keep = false } = {}) {
  const code = account.codes[purpose];
  if (!code || code.triesLeft === 0) return 'too often';
  if (world.now() > code.validUntil) return 'expired';
  if (code.value === entered && code.device === device) {
    if (!keep) delete account.codes[purpose];
    return 'right';
  }
  code.triesLeft -= 1;
  return code.triesLeft === 0 ? 'too often' : code.triesLeft === 1 ? 'last try' : 'wrong';
}
