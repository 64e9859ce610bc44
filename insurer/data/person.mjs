// @ts-check

/** @typedef {{ strasse: string, adresszusatz: string, plz: string, ort: string, laenderkennzeichen: string }} Address */
/**
 * @typedef {object} Person
 * @property {string} firstName
 * @property {string} lastName
 * @property {string} [nobleTitle]
 * @property {string} [academicTitle]
 * @property {string} dateOfBirth "DD.MM.YYYY"
 * @property {'M' | 'W'} sex
 * @property {Address} address
 */

/** @param {Person} who */
export function fullName(who) {
  return [who.academicTitle, who.firstName, who.nobleTitle, who.lastName].filter(Boolean).join(' ');
}
