// @ts-check
/** Signing in and out. A phone signs in with its registered device, the web mailbox with an e-mailed code. */
import { refuse } from '../web/answers.mjs';
import { signIn, signOut } from '../web/sessions.mjs';
import { checkCode, issueCode } from './codes.mjs';
import { checkPassword } from './passwords.mjs';

/** @typedef {import('../router.mjs').Call} Call */
/** @typedef {import('../world.mjs').World} World */
/** @typedef {import('../world.mjs').Account} Account */

/** @type {import('../router.mjs').OpenRoutes} */
export const loginRoutes = {
  'POST auth': login,
  'GET auth': call => {
    if (!call.query.has('logout')) refuse(400, '150');
    signOut(call);
    return {};
  },
  'POST queryusername': ({ world, body }) => (world.find(body?.benutzername) ? {} : refuse(401, '716')),
};

/** @param {Call} call */
function login(call) {
  const { world, body = {} } = call;
  const account = checkPassword(world.find(body.benutzername), body.passwort, 1);
  if (!account.termsAccepted && body.nutzungsbedingungenakzeptiert !== 'true') refuse(401, '107');
  account.termsAccepted = true;
  if (body.vendorId) {
    if (!world.isPhoneOf(account, body.vendorId)) refuse(401, '103', 'this phone is not registered for this account');
  } else {
    checkLoginCode(world, account, body.tan);
  }
  signIn(call, account, body.vendorId);
  return { status: account.level };
}

/** @param {World} world @param {Account} account @param {unknown} code */
function checkLoginCode(world, account, code) {
  if (code === undefined) {
    issueCode(world, account, 'webLogin');
    refuse(401, '108');
  }
  const wasVoid = !account.codes.webLogin?.triesLeft;
  const verdict = checkCode(world, account, 'webLogin', code);
  if (verdict === 'wrong') refuse(401, '318');
  if (verdict === 'last try') refuse(401, '319');
  if (verdict === 'too often') refuse(401, wasVoid ? '110' : '320');
  if (verdict === 'expired') refuse(401, '321');
}
