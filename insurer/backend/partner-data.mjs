// @ts-check
/** Addresses and names of the persons on a contract. A change becomes a service request first. */
import { KNOWN_TOWNS, LARGE_CUSTOMER_POSTCODES } from '../data/towns.mjs';
import { refuse } from '../web/answers.mjs';
import { contractOf } from './contracts.mjs';
import { addServiceRequest } from './papers/request-life.mjs';

/** @typedef {import('../router.mjs').SignedInCall} SignedInCall */
/** @typedef {import('../data/person.mjs').Address} Address */

const ADDRESS_FIELDS = ['strasse', 'plz', 'ort', 'laenderkennzeichen', 'adresszusatz'];
const NAME_FIELDS = ['adelstitel', 'doktortitel', 'vorname', 'nachname'];

/** @type {import('../router.mjs').SignedInRoutes} */
export const partnerDataRoutes = {
  'POST protected/customers/contracts/validate/addresses': ({ body }) => checkAddress(texts(body, ADDRESS_FIELDS)),

  'GET protected/customers/contracts/{id}/addresses': call => personOf(call).address,

  'POST protected/customers/contracts/{id}/addresses': call => {
    const person = personOf(call);
    const address = /** @type {Address} */ (texts(call.body, ADDRESS_FIELDS));
    requestChange(call, '20001', address, () => Object.assign(person, { address }));
    return {};
  },

  'GET protected/customers/contracts/{id}/names': call => {
    const { nobleTitle, academicTitle, firstName, lastName, dateOfBirth, sex } = personOf(call);
    return {
      adelstitel: nobleTitle ?? '',
      doktortitel: academicTitle ?? '',
      vorname: firstName,
      nachname: lastName,
      geburtsdatum: dateOfBirth,
      geschlecht: sex,
    };
  },

  'POST protected/customers/contracts/{id}/names': call => {
    const person = personOf(call);
    const name = texts(call.body, NAME_FIELDS);
    if (!name.nachname) refuse(400, '150', 'nachname is empty');
    requestChange(call, '20002', name, () =>
      Object.assign(person, {
        nobleTitle: name.adelstitel,
        academicTitle: name.doktortitel,
        firstName: name.vorname,
        lastName: name.nachname,
      }),
    );
    return {};
  },
};

/** The policy holder ("VN") is asked for without a number, an insured person ("VPE") by it. @param {SignedInCall} call */
function personOf({ account, parameters, query }) {
  const { parties } = contractOf(account, parameters.id);
  const role = query.get('rolle');
  if (role !== 'VN' && role !== 'VPE') refuse(400, '150', 'rolle is neither VN nor VPE');
  const number = query.get('personennummer');
  if (role === 'VPE' && number === null) refuse(400, '150', 'personennummer is missing');
  return (parties[Number(number ?? 0)] ?? refuse(404, '150', `the contract has no person ${number}`)).person;
}

/** @param {SignedInCall} call @param {string} permissionId @param {Record<string, string>} contractData @param {() => void} carryOut */
function requestChange({ world, account, parameters, query }, permissionId, contractData, carryOut) {
  addServiceRequest(world, account, {
    permissionId,
    requestData: { contractId: parameters.id, personNumber: query.get('personennummer'), name: query.get('name'), contractData },
    movesByTime: world.settings.papersMove,
    carryOut,
  });
}

/** Exactly these fields, each a text. @param {any} body @param {string[]} fields @returns {Record<string, string>} */
function texts(body, fields) {
  const unknown = Object.keys(body ?? {}).filter(field => !fields.includes(field));
  if (unknown.length > 0) refuse(400, '150', `unknown fields: ${unknown.join(', ')}`);
  return Object.fromEntries(fields.map(field => [field, String(body?.[field] ?? '')]));
}

/** An empty code means that the address is good. @param {Record<string, string>} address */
function checkAddress(address) {
  const { strasse, plz, ort, laenderkennzeichen } = address;
  if (laenderkennzeichen !== 'D') return { vorschlaege: [], errorCode: 'ADRESSE_999' };
  if (!strasse.trim()) return { vorschlaege: [], errorCode: 'ADRESSE_001' };
  if (!ort.trim()) return { vorschlaege: [], errorCode: 'ADRESSE_003' };
  if (LARGE_CUSTOMER_POSTCODES.includes(plz)) return { vorschlaege: [], errorCode: 'ADRESSE_002' };
  const town = KNOWN_TOWNS[/** @type {keyof typeof KNOWN_TOWNS} */ (plz)];
  if (!/^\d{5}$/.test(plz) || (town && town !== ort)) {
    return { vorschlaege: town ? [{ ...address, ort: town }] : [], errorCode: 'ADRESSE_003' };
  }
  if (!/\d/.test(strasse)) {
    return {
      vorschlaege: ['1', '2', '3'].map(number => ({ ...address, strasse: `${strasse} ${number}` })),
      errorCode: 'ADRESSE_001',
    };
  }
  return { vorschlaege: [], errorCode: '' };
}
