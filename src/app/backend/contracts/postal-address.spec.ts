/*
 * Checks the lines that createAddressHTMLString writes for whole, partial and missing addresses,
 * and the length, order and name lookup of the table of countries.
 */
import { countryCodes, getCountryNameForCode } from './countries';
import { createAddressHTMLString } from './postal-address';

const HOME = { strasse: 'Hauptstr. 1', plz: '12345', ort: 'Musterstadt', laenderkennzeichen: 'D' };

describe('createAddressHTMLString', () => {
  // Empty parts leave no line or space behind: with plz '' the place is 'Musterstadt' alone. The
  // code 'D' adds no country line, 'A' adds Österreich, and 'a' adds none because this lookup
  // compares keys exactly.
  it.each([
    { address: HOME, shown: 'Hauptstr. 1<br/>12345 Musterstadt' },
    { address: { ...HOME, laenderkennzeichen: 'A' }, shown: 'Hauptstr. 1<br/>12345 Musterstadt<br/>Österreich' },
    { address: { ...HOME, adresszusatz: 'bei Berg', plz: '', laenderkennzeichen: 'a' }, shown: 'Hauptstr. 1<br/>bei Berg<br/>Musterstadt' },
    { address: { plz: '12345', laenderkennzeichen: 'XX' }, shown: '12345' },
    { address: { strasse: '<img src=x>' }, shown: '&#60;img src=x&#62;' },
    { address: {}, shown: '' },
    { address: undefined, shown: '' },
  ])('writes "$shown"', ({ address, shown }) => {
    expect(createAddressHTMLString(address)).toBe(shown);
  });
});

describe('The countries', () => {
  it('are complete and keep their order', () => {
    expect(countryCodes).toHaveLength(238);
    // Indices 15 to 17: Österreich stands before Australien, so sorting the table by name would
    // fail here.
    expect(countryCodes.slice(15, 18).map(({ value }) => value)).toEqual(['Aserbaidschan', 'Österreich', 'Australien']);
  });

  // Unknown, empty and missing codes give '' rather than undefined.
  it.each([
    { code: 'usa', name: 'Vereinigte Staaten von Amerika' },
    { code: 'D', name: 'Deutschland' },
    { code: 'XX', name: '' },
    { code: '', name: '' },
    { code: undefined, name: '' },
  ])('give "$name" for the country code "$code"', ({ code, name }) => {
    expect(getCountryNameForCode(code)).toBe(name);
  });
});
