// @ts-check
/** The sign-in for the electronic health record: a token, then a consent form the first time, then a code. */
import { randomUUID } from 'node:crypto';
import { refuse } from '../web/answers.mjs';
import { signedIn } from '../web/sessions.mjs';
import { checkPassword } from './passwords.mjs';

/** @typedef {import('../router.mjs').Call} Call */
/** @typedef {import('../world.mjs').Account} Account */

const ACCEPT = 'Zustimmen';

/** @type {import('../router.mjs').OpenRoutes} */
export const healthRecordRoutes = {
  'POST createoauthidtoken': call => {
    const { world, account, body = {} } = signedIn(call);
    checkPassword(world.find(body.benutzername) === account ? account : undefined, body.passwort, 1);
    return { oauth_id_token: issue(call, account) };
  },
  'GET oauth': authorise,
  'POST oauth': consent,
};

/** @param {Call} call */
function authorise(call) {
  const { query, headers } = call;
  const account = call.world.recordTokens.get(headers.authorization ?? '');
  if (!account) return refuse(401, '150', 'the id token is missing or unknown');
  const missing = ['response_type', 'client_id', 'redirect_uri', 'scope'].filter(name => !query.get(name));
  if (missing.length > 0) refuse(400, '150', `missing: ${missing.join(', ')}`);
  if (!account.healthRecord.allowed) refuse(403, '150', 'the insurance does not cover the health record');
  if (account.healthRecord.exists) return { code: randomUUID() };
  return {
    elements: [
      { name: 'consentInformation', value: `${issue(call, account)} & Einwilligung zur Gesundheitsakte`, label: 'Einwilligung' },
      { name: 'accept', value: 'accept', label: ACCEPT },
    ],
  };
}

/** The body is the encoded consent information without a key, then the label of the accept button. @param {Call} call */
function consent({ world, body }) {
  const [information, accepted] = String(body ?? '').split('&accept=');
  const form = /^([\w-]+) & Einwilligung/.exec(decodeText(information))?.[1];
  const account = world.recordTokens.get(form ?? '');
  if (!account || accepted !== ACCEPT) return refuse(400, '150', 'this is not the answer to a consent form');
  account.healthRecord.exists = true;
  return { code: randomUUID() };
}

/** @param {Call} call @param {Account} account */
function issue({ world }, account) {
  const token = randomUUID();
  world.recordTokens.set(token, account);
  return token;
}

/** @param {string} text */
function decodeText(text) {
  try {
    return decodeURIComponent(text);
  } catch {
    return '';
  }
}
