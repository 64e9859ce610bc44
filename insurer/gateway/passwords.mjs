// @ts-check
import { refuse } from '../web/answers.mjs';

/** @typedef {import('../world.mjs').Account} Account */

const TRIES = 5;

/**
 * Checks a password, counts wrong ones and locks the account. Each of the gateway's operations has its own hundred of
 * codes: x02 wrong, x04 wrong with one try left, x05 locked.
 * @param {Account | undefined} account @param {unknown} password @param {1 | 3 | 6} hundred @returns {Account}
 */
export function checkPassword(account, password, hundred) {
  if (!account) return refuse(401, `${hundred}02`);
  if (account.locked) refuse(401, `${hundred}05`);
  if (account.password !== password) {
    account.wrongPasswords += 1;
    account.locked = account.wrongPasswords >= TRIES;
    refuse(401, `${hundred}0${account.locked ? 5 : account.wrongPasswords === TRIES - 1 ? 4 : 2}`);
  }
  account.wrongPasswords = 0;
  return account;
}

/** @param {unknown} password */
export function isSafePassword(password) {
  return (
    typeof password === 'string' &&
    password.length >= 8 &&
    /\d/.test(password) &&
    /\p{Ll}/u.test(password) &&
    /\p{Lu}/u.test(password) &&
    !/(.)\1{4}/u.test(password)
  );
}

/** Sets a new password: x11 not safe enough, x15 used before. @param {Account} account @param {unknown} password @param {5 | 6} hundred */
export function changePassword(account, password, hundred) {
  if (!isSafePassword(password)) refuse(401, `${hundred}11`);
  const wanted = String(password);
  if (wanted === account.password || account.formerPasswords.includes(wanted)) refuse(401, `${hundred}15`);
  account.formerPasswords.push(account.password);
  account.password = wanted;
}
