// @ts-check
/** Opening an account, and a forgotten password on a phone that is not registered. Nobody is signed in here. */
import { issueCode } from '../gateway/codes.mjs';
import { isSafePassword } from '../gateway/passwords.mjs';
import { Answer, refuse } from '../web/answers.mjs';
import { salesSupportOf } from './customers.mjs';

/** @typedef {import('../world.mjs').World} World */
/** @typedef {import('../world.mjs').Account} Account */

/** @type {import('../router.mjs').OpenRoutes} */
export const registrationRoutes = {
  'POST public/customers/user-account-creation-checks': ({ world, body }) => {
    findNewcomer(world, body);
    return {};
  },

  'POST public/customers/user-accounts': ({ world, body }) => {
    const newcomer = findNewcomer(world, body);
    const email = String(body.userName ?? '').trim();
    if (!/^[^@\s]+@[^@\s]+$/.test(email)) refuse(400, '150', 'userName is no e-mail address');
    if (world.find(email)) refuse(400, 'Account bereits vergeben');
    if (!isSafePassword(body.password)) refuse(400, '211');
    world.withoutAccount.splice(world.withoutAccount.indexOf(newcomer), 1);
    world.addAccount({
      ...newcomer,
      email,
      shows: 'Opened in the app',
      termsChanged: true,
      password: body.password,
      devices: body.deviceId ? [body.deviceId] : [],
    });
    return new Answer(201, { json: {} });
  },

  'GET public/customers/user-contract-sales-support': ({ world, query }) => {
    const number = query.get('contractNumber') ?? '';
    const owner = [...world.accounts.values(), ...world.withoutAccount].find(({ contracts }) =>
      contracts.some(contract => sameNumber(contract.number, number)),
    );
    const contract = owner?.contracts.find(candidate => sameNumber(candidate.number, number));
    return owner && contract ? salesSupportOf(owner, contract) : refuse(404, 'CUSTOMER_001');
  },

  'POST public/customers/user-accounts/request-new-passwords': ({ world, body }) => {
    const account = findByContract([...world.accounts.values()], body);
    if (
      account.email.toLowerCase() !==
      String(body.email ?? '')
        .trim()
        .toLowerCase()
    )
      refuse(400, '403');
    issueCode(world, account, 'unlock');
    return {};
  },
};

/** @param {World} world @param {any} body */
function findNewcomer(world, body) {
  const hasAccount = [...world.accounts.values()].some(({ contracts }) =>
    contracts.some(({ number }) => sameNumber(number, body?.contractNumber)),
  );
  if (hasAccount) {
    findByContract([...world.accounts.values()], body);
    refuse(400, 'CUSTOMER_002');
  }
  return findByContract(world.withoutAccount, body);
}

/**
 * The one whose contract, name and birth date these are. The code says what does not fit.
 * @template {Pick<Account, 'person' | 'contracts'>} T
 * @param {T[]} people @param {any} body @returns {T}
 */
function findByContract(people, body) {
  const found = people.find(({ contracts }) => contracts.some(({ number }) => sameNumber(number, body?.contractNumber)));
  if (!found) return refuse(400, 'CUSTOMER_001');
  const { firstName, lastName, dateOfBirth } = found.person;
  if (firstName !== body.firstName || lastName !== body.lastName) refuse(400, 'CUSTOMER_003');
  if (dateOfBirth !== body.dateOfBirth) refuse(400, 'CUSTOMER_004');
  if (found.contracts.every(({ ended }) => ended)) refuse(400, 'CUSTOMER_008');
  return found;
}

/** People may leave out the first of nine digits. @param {string} number @param {unknown} entered */
function sameNumber(number, entered) {
  return number === entered || number.slice(1) === entered;
}
