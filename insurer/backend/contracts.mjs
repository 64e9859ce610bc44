// @ts-check
/** Health contracts with their persons, tariffs and benefits. */
import { fullName } from '../data/person.mjs';
import { TARIFFS } from '../data/tariffs.mjs';
import { refuse } from '../web/answers.mjs';

/** @typedef {import('../world.mjs').Account} Account */
/** @typedef {import('../data/accounts.mjs').Contract} Contract */

/** @type {import('../router.mjs').SignedInRoutes} */
export const contractRoutes = {
  'GET private/health-contracts': ({ account, query }) =>
    account.contracts
      .filter(({ ended }) => !ended || query.get('loadExpiredContracts') === 'true')
      .map(contract => healthContract(contract, account.consents)),

  // The premium of each person comes with the details only.
  'GET private/health-contracts/{id}': ({ account, parameters, query }) => {
    const { parties } = contractOf(account, parameters.id);
    return query.getAll('persons').map(number => {
      const party = parties[Number(number)] ?? refuse(400, '150', `the contract has no person ${number}`);
      return { personNumber: Number(number), beitragVpMonatlich: party.premium ?? 0 };
    });
  },
};

/** The account's own contract; what belongs to others does not exist for it. @param {Account} account @param {string} number */
export function contractOf(account, number) {
  return (
    account.contracts.find(contract => contract.number === number) ??
    refuse(404, '150', `contract ${number} does not belong to this account`)
  );
}

/** The company scheme's contract asks for its consent until that is given. */
const CONSENT_TO_STATEMENT = '23';

/** @param {Contract} contract @param {Account['consents']} consents */
function healthContract({ number, parties, companyScheme = false, ended = false, permissions = [] }, consents) {
  return {
    contractNumber: number,
    expired: ended,
    bkvContract: companyScheme,
    permissions: permissions.filter(id => id !== CONSENT_TO_STATEMENT || !consents.companyScheme).map(id => ({ id })),
    monthlyPremiumTotal: Math.round(parties.reduce((sum, { premium = 0 }) => sum + premium, 0) * 100) / 100,
    insuredParties: parties.map(({ person, since, tariffs, permissions: own = [] }, personNumber) => ({
      personNumber,
      insuredPerson: {
        name: fullName(person),
        dateOfBirth: person.dateOfBirth,
        geschlecht: person.sex === 'M' ? '1' : '2',
        beginPerson: since,
      },
      permissions: own.map(id => ({ id })),
      ...(tariffs && { tariffList: tariffs.map(name => TARIFFS[name]) }),
    })),
  };
}
