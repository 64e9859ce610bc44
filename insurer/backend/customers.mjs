// @ts-check
/** The signed-in customer: name, roles, adviser, a pending deletion of the account, the health record. */
import { ADVISER, ADVISER_KEY } from '../data/accounts.mjs';
import { DAY, day } from '../dates.mjs';
import { refuse } from '../web/answers.mjs';

/** @typedef {import('../world.mjs').Account} Account */
/** @typedef {import('../data/accounts.mjs').Contract} Contract */

const DELETED_AFTER = 21 * DAY;

/** @type {import('../router.mjs').SignedInRoutes} */
export const customerRoutes = {
  'GET protected/customers/users': ({ account }) => ({
    firstName: account.person.firstName,
    lastName: account.person.lastName,
    dateOfBirth: account.person.dateOfBirth,
    geschlecht: account.person.sex,
    userRoles: account.roles,
    contractSalesSupport: account.channel,
    salesSupportContracts: account.contracts.map(contract => salesSupportOf(account, contract)),
    dateOfAccountDeletion: account.deletionAt === null ? null : day(account.deletionAt),
  }),

  'PUT protected/customers/user-accounts': ({ world, account, body }) => {
    // Only a real boolean passes. The text "false" would count as true further down and mark the
    // account for deletion.
    if (typeof body?.markForDeletion !== 'boolean') refuse(400, '150', 'markForDeletion is missing');
    // The address has to lead to the very account that is signed in, so it serves as a
    // confirmation.
    if (world.find(body.email) !== account) refuse(400, '403', 'this is not the address of the account');
    // Marking an account again keeps the first date: marked on day 0 and again on day 5, it is
    // still due on day 21. Unmarking clears the date, and a later mark starts a new 21 days.
    account.deletionAt = body.markForDeletion ? (account.deletionAt ?? world.now() + DELETED_AFTER) : null;
    return {};
  },

  'GET protected/customers/investment-advisor': ({ query }) =>
    query.get('key') === ADVISER_KEY ? {} : refuse(404, '150', 'unknown adviser key'),

  'GET protected/customers/e-health-record-status': ({ account: { healthRecord } }) => ({
    electronicHealthRecord: healthRecord.exists,
    electronicHealthPermission: healthRecord.allowed,
  }),
};

/** @param {Pick<Account, 'channel'>} owner @param {Contract} contract */
export function salesSupportOf(owner, contract) {
  // A contract's own channel goes before that of the account. Only channel "E" brings the
  // adviser's data; for others the spread of false adds no betreuerDaten at all.
  const contractSalesSupport = contract.channel ?? owner.channel;
  return { contractNumber: contract.number, contractSalesSupport, ...(contractSalesSupport === 'E' && { betreuerDaten: ADVISER }) };
}
