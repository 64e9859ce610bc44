// @ts-check
/** Registered phones, the activation code that comes by post, and changed or forgotten credentials. */
import { refuse } from '../web/answers.mjs';
import { signedIn } from '../web/sessions.mjs';
import { checkCode, codeIsOnItsWay, issueCode } from './codes.mjs';
import { changePassword, checkPassword } from './passwords.mjs';

/** @typedef {import('../router.mjs').Call} Call */

/** @type {import('../router.mjs').OpenRoutes} */
export const accountRoutes = {
  'POST regnewdev': registerDevice,
  'POST reqauthlevel': requestActivationCode,
  'POST confirmauthlevel': confirmActivationCode,
  'POST chguser': changeCredentials,
  'POST reqnewpw': requestUnlockCode,
  'POST setnewpw': setForgottenPassword,
};

/** Without a code this e-mails one, with the code it registers the phone. @param {Call} call */
function registerDevice({ world, body = {} }) {
  const { vendorId: device, tan } = body;
  if (!device) refuse(400, '350', 'vendorId is missing');
  const account = checkPassword(world.find(body.benutzername), body.passwort, 3);
  if (tan === undefined) {
    issueCode(world, account, 'device', device);
    refuse(401, '317');
  }
  const verdict = checkCode(world, account, 'device', tan, { device });
  if (verdict === 'wrong') refuse(401, '318');
  if (verdict === 'last try') refuse(401, '319');
  if (verdict === 'too often') refuse(401, '320');
  if (verdict === 'expired') refuse(401, '321');
  if (!account.devices.includes(device)) account.devices.push(device);
  return {};
}

/** @param {Call} call */
function requestActivationCode(call) {
  const { world, account, body = {} } = signedIn(call);
  if (account.level === '2') refuse(401, '822');
  const role = account.roles.includes('PKV') ? 'VN' : 'VPE';
  if (body.rolle !== role) refuse(401, '813', `rolle is "${body.rolle}", this person is ${role}`);
  if (codeIsOnItsWay(world, account, 'activation') && body.erneut_anfordern !== 'true') refuse(401, '823');
  issueCode(world, account, 'activation');
  account.level = '1';
  return {};
}

/** A code that is void or too old is replaced by a new letter at once. @param {Call} call */
function confirmActivationCode(call) {
  const { world, account, body = {} } = signedIn(call);
  if (account.level === '2') refuse(401, '922');
  const verdict = checkCode(world, account, 'activation', body.aktivierungscode);
  if (verdict === 'wrong') refuse(401, '918');
  if (verdict === 'last try') refuse(401, '919');
  if (verdict !== 'right') {
    issueCode(world, account, 'activation');
    refuse(401, verdict === 'expired' ? '921' : '920');
  }
  account.level = '2';
  return {};
}

/** Changes the e-mail address or the password, as the fields say. @param {Call} call */
function changeCredentials(call) {
  const { world, account, body = {} } = signedIn(call);
  checkPassword(account, body.passwort, 6);
  if (body.benutzernameneu !== undefined) {
    const email = String(body.benutzernameneu).trim();
    if (!/^[^@\s]+@[^@\s]+$/.test(email)) refuse(400, '603', 'benutzernameneu is no e-mail address');
    if (world.find(email)) refuse(401, '609');
    world.renameAccount(account, email);
  }
  if (body.passwortneu !== undefined) {
    if (world.find(body.benutzername) !== account) refuse(401, '602');
    changePassword(account, body.passwortneu, 6);
  }
  return {};
}

/** @param {Call} call */
function requestUnlockCode({ world, body = {} }) {
  const account = world.find(body.benutzername);
  if (!account || !world.isPhoneOf(account, body.vendorId)) return refuse(401, '403');
  if (codeIsOnItsWay(world, account, 'unlock') && body.erneut_anfordern !== 'true') refuse(401, '423');
  issueCode(world, account, 'unlock');
  return {};
}

/** As with the activation code, a new one replaces a code that is void or too old. @param {Call} call */
function setForgottenPassword({ world, body = {} }) {
  const account = world.find(body.benutzername);
  if (!account) return refuse(401, '502');
  const verdict = checkCode(world, account, 'unlock', body.entsperrcode, { keep: true });
  if (verdict === 'wrong') refuse(401, '502');
  if (verdict === 'last try') refuse(401, '504');
  if (verdict !== 'right') {
    issueCode(world, account, 'unlock');
    refuse(401, '505');
  }
  changePassword(account, body.passwort, 5);
  delete account.codes.unlock;
  Object.assign(account, { locked: false, wrongPasswords: 0 });
  return {};
}
