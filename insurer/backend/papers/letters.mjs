// @ts-check
/** The letters in a customer's postbox. */
import { fullName } from '../../data/person.mjs';
import { TARIFFS } from '../../data/tariffs.mjs';
import { letterPdf } from '../../documents/index.mjs';
import { Answer, refuse } from '../../web/answers.mjs';

/** @typedef {import('../../world.mjs').Account} Account */
/** @typedef {import('../../world.mjs').Letter} Letter */
/** @typedef {Pick<import('../../documents/letter.mjs').Letter, 'kind' | 'items' | 'total'>} Content */

/** @type {import('../../router.mjs').SignedInRoutes} */
export const letterRoutes = {
  'GET private/customer-documents': ({ account }) => account.letters,

  'GET private/customer-documents/{id}': async call => {
    // The letter is marked as read only after printing has succeeded; if that fails, it stays
    // unread.
    const letter = letterOf(call);
    const body = await print(letter, call.account);
    letter.gelesen = true;
    return new Answer(200, { body, type: 'application/pdf' });
  },

  'GET private/customer-documents/{id}/silently': call => {
    letterOf(call).gelesen = true;
    return {};
  },
};

/** @param {import('../../router.mjs').SignedInCall} call */
function letterOf({ account, parameters }) {
  // Only the account's own letters are searched, so another customer's id gives the same 404 as an
  // unknown one.
  return account.letters.find(({ documentid }) => documentid === parameters.id) ?? refuse(404, '150', 'there is no such letter');
}

/** @param {Letter} letter @param {Account} account */
function print(letter, account) {
  const { person } = account;
  const { strasse, plz, ort } = person.address;
  // The PDF is made anew for each call, with the name and address that the account has at that
  // moment.
  return letterPdf({
    ...contentOf(letter, account),
    title: letter.betreff,
    date: letter.versanddatum.split('-')[0],
    reference: letter.ordnungsbegriff,
    contractNumber: letter.vnr,
    recipient: { name: fullName(person), street: strasse, city: `${plz} ${ort}` },
  });
}

/** @param {Letter} letter @param {Account} account @returns {Content} */
function contentOf({ betreff, vnr, abrechnungsdaten }, account) {
  // Settlement data decides before the subject is looked at. The total is the stored sum and is
  // not added up from the items.
  if (abrechnungsdaten) {
    const items = abrechnungsdaten.rechnungen.map(({ behandler, rechnungsdatum, erstattungsbetrag }) => ({
      label: `${behandler}, ${rechnungsdatum}`,
      amount: erstattungsbetrag,
    }));
    return { kind: 'settlement', items, total: abrechnungsdaten.summeErstattungsbetraege };
  }
  if (/Versicherungsschein|Beitragsanpassung/.test(betreff)) {
    // If the contract is not found, the letter is still printed, with no items and a total of 0.
    const parties = account.contracts.find(({ number }) => number === vnr)?.parties ?? [];
    // Each tariff of each person becomes one item: two persons with two tariffs and one tariff
    // give three.
    const items = parties.flatMap(({ person, tariffs = [] }) =>
      tariffs.map(name => ({ label: `${fullName(person)}: ${name}`, amount: TARIFFS[name].monthlyPremium })),
    );
    const total = items.reduce((sum, { amount }) => sum + amount, 0);
    return { kind: betreff.includes('Beitragsanpassung') ? 'premium-adjustment' : 'policy', items, total };
  }
  // Case is ignored because the word stands alone in "Bescheinigung Finanzamt" but ends a compound
  // in "Ihre Beitragsbescheinigung".
  return { kind: /bescheinigung/i.test(betreff) ? 'certificate' : 'letter' };
}
