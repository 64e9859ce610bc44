// @ts-check
/** What a customer has agreed to: the postbox, contract documents by e-mail, advertising, the company scheme's statement. */
import { refuse } from '../web/answers.mjs';

/** @typedef {import('../router.mjs').SignedInCall} SignedInCall */
/** @typedef {import('../world.mjs').Account['consents']} Consents */

const AGREEMENTS = {
  postbox: { agreementCategory: 'OUTPUT', agreementType: 'ELEKTRONISCHES_POSTFACH' },
  contractMail: { agreementCategory: 'ELEKTRONISCH', agreementType: 'VERTRAG' },
  advertising: { agreementCategory: 'ELEKTRONISCH', agreementType: 'WERBUNG' },
  survey: { agreementCategory: 'ELEKTRONISCH', agreementType: 'KUNDENBEFRAGUNG' },
};

/** @type {import('../router.mjs').SignedInRoutes} */
export const consentRoutes = {
  'GET protected/customer-consents/dse': ({ account }) => ({
    consentDseNeeded:
      !account.consents.companyScheme &&
      account.contracts.some(({ companyScheme, permissions }) => companyScheme && permissions?.includes('23')),
  }),
  'POST protected/customer-consents/dse': set({ companyScheme: true }),
  'DELETE protected/customer-consents/dse': set({ companyScheme: false }),

  'GET protected/customer-consents/nps-werbung': ({ account }) => result(account.consents, ['advertising', 'survey']),
  'POST protected/customer-consents/nps-werbung': give({ advertising: true, survey: true }),
  'DELETE protected/customer-consents/nps-werbung': set({ advertising: false, survey: false }),

  'GET private/customer-consents/evk-postfach': ({ account }) => result(account.consents, ['postbox', 'contractMail', 'advertising']),
  'POST private/customer-consents/evk': give({ contractMail: true }),
  'DELETE private/customer-consents/evk': set({ contractMail: false }),
  'POST private/customer-consents/postfach': give({ postbox: true }),
  'DELETE private/customer-consents/postfach': set({ postbox: false }),
};

/** @param {Partial<Consents>} change @returns {(call: SignedInCall) => unknown} */
function set(change) {
  return ({ account }) => {
    Object.assign(account.consents, change);
    return {};
  };
}

/** A consent that names the person who gives it. @param {Partial<Consents>} change @returns {(call: SignedInCall) => unknown} */
function give(change) {
  return call => {
    const { world, account, body } = call;
    const { consent, name, vorname, gebDat, vertriebsweg } = body?.keeInputData ?? {};
    const { firstName, lastName, dateOfBirth } = account.person;
    if (world.find(body?.email) !== account) refuse(400, '150', 'email is not the address of the account');
    if (consent !== true || name !== lastName || vorname !== firstName || gebDat !== dateOfBirth)
      refuse(400, '150', 'this is not the consent of the signed-in person');
    if (vertriebsweg !== undefined && !['D', 'B', 'E'].includes(vertriebsweg)) refuse(400, '150', 'vertriebsweg is unknown');
    return set(change)(call);
  };
}

/** @param {Consents} consents @param {(keyof typeof AGREEMENTS)[]} kinds */
function result(consents, kinds) {
  return { agreementResult: kinds.map(kind => ({ ...AGREEMENTS[kind], revocation: !consents[kind] })) };
}
