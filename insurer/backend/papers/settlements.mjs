// @ts-check
/** The figures of a settlement letter. Amounts follow from the papers, so that the same papers always give the same. */

/** @typedef {import('./submission-life.mjs').Submission} Submission */
/**
 * @typedef {object} SettlementInvoice
 * @property {string} rechnungsnummer
 * @property {string} rechnungsdatum
 * @property {string} [behandler]
 * @property {number} rechnungsbetrag
 * @property {number} erstattungsbetrag
 * @property {boolean} umfasstNichtErstattungsfaehigePositionen
 */
/** @typedef {{ summeAbrechnung: number, summeErstattungsbetraege: number, rechnungen: SettlementInvoice[] }} Settlement */

import { DAY, day } from '../../dates.mjs';

const PRACTITIONERS = ['Dr. Hanna Reuter', 'Praxis am Markt', 'Dr. Dr. Felix Moll', 'Zahnarztpraxis Ahorn', 'Apotheke zur Sonne'];

/** @param {number} euros */
const cents = euros => Math.round(euros * 100) / 100;

/** @param {{ amount: number, at: number, number?: string }[]} invoices @returns {Settlement} */
export function settlement(invoices) {
  const rechnungen = invoices.map(({ amount, at, number }, place) => {
    const notCovered = place % 3 === 1;
    return {
      rechnungsnummer: number ?? `R-${Math.round(amount * 100)}`,
      rechnungsdatum: day(at),
      behandler: PRACTITIONERS[Math.round(amount) % PRACTITIONERS.length],
      rechnungsbetrag: cents(amount),
      erstattungsbetrag: cents(notCovered ? amount * 0.8 : amount),
      umfasstNichtErstattungsfaehigePositionen: notCovered,
    };
  });
  return {
    summeAbrechnung: cents(rechnungen.reduce((sum, { rechnungsbetrag }) => sum + rechnungsbetrag, 0)),
    summeErstattungsbetraege: cents(rechnungen.reduce((sum, { erstattungsbetrag }) => sum + erstattungsbetrag, 0)),
    rechnungen,
  };
}

/** @param {Submission} submission @param {number[]} [amounts] in the order of the receipts @returns {Settlement} */
export function settlementOf({ receipts, receivedAt, submissionId }, amounts = []) {
  return settlement(
    receipts.map(({ invoice, numberOfPages }, place) => ({
      amount: amounts[place] ?? invoice?.amount ?? inventedAmount(submissionId, place, numberOfPages),
      at: invoice?.at ?? receivedAt - 9 * DAY,
      number: invoice?.number,
    })),
  );
}

/** @param {string} id @param {number} place @param {number} pages */
function inventedAmount(id, place, pages) {
  return 28.4 + ((Number(id) * 37 + place * 101) % 400) + pages * 3.15;
}
