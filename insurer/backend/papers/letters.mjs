// @ts-check
/** The letters in a customer's postbox. */
import { fullName } from '../../data/person.mjs';
import { letterPdf } from '../../neighbours.mjs';
import { Answer, refuse } from '../../web/answers.mjs';

/** @type {import('../../router.mjs').SignedInRoutes} */
export const letterRoutes = {
  'GET private/customer-documents': ({ account }) => account.letters,

  'GET private/customer-documents/{id}': async call => {
    const letter = letterOf(call);
    const { person } = call.account;
    const body = await letterPdf({ ...letter, empfaenger: { name: fullName(person), ...person.address } });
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
  return account.letters.find(({ documentid }) => documentid === parameters.id) ?? refuse(404, '150', 'there is no such letter');
}
