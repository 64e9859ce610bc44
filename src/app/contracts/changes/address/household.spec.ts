/*
 * Checks who moves along with the policy holder of the contract "family". Each row of the table
 * gives one person and the key expected for him or her; a row without a key expects that nobody is
 * found.
 */
import { PartnerAddress, ReducedPerson } from '../../../backend/contracts/contracts.model';
import { completeAddress, findRelativesAtAddress } from './household';

const HOME: PartnerAddress = { strasse: 'Waldstr. 5', plz: '20095', ort: 'Hamburg', laenderkennzeichen: 'D' };

/** Insured by these contracts: "family/2" is the person with the number 2 in the contract "family". */
function person(insurances: string[], address: PartnerAddress | undefined = HOME): ReducedPerson {
  const contracts = insurances.map(insurance => {
    // "family/2" becomes contract number "family" and person number 2, while the number 0 marks
    // the policy holder.
    const [contractNumber = '', personNumber] = insurance.split('/');
    return { contractNumber, personNumber: Number(personNumber) };
  });
  // Passing undefined as the address would bring in the default HOME, so the row with an unknown
  // address overwrites the property afterwards.
  return { name: 'Ella', contractName: 'Ella', dateOfBirth: '', sex: '2', contracts, address };
}

describe('Household', () => {
  it.each([
    { who: 'a relative', relative: person(['own/0', 'family/2']), key: { contractId: 'family', role: 'VPE', personNumber: '2' } },
    { who: 'one with another contract', relative: person(['company/0', 'own/0']), key: { contractId: 'own', role: 'VN' } },
    { who: 'one with an empty extension', relative: person(['family/1'], { ...HOME, adresszusatz: '' }), key: expect.anything() },
    { who: 'nobody known by a company scheme alone', relative: person(['company/1']) },
    { who: 'nobody from elsewhere', relative: person(['family/1'], { ...HOME, strasse: 'Waldstr. 5 ' }) },
    { who: 'nobody whose address is not known', relative: { ...person(['family/1']), address: undefined } },
    { who: 'no policy holder a second time', relative: person(['own/1', 'family/0']) },
  ])('takes along $who', ({ relative, key }) => {
    // Stands in for the search for an ordinary contract: "own" counts as one, "company" does not.
    // It matters only for a person who is not in "family".
    const findOwnContract = ({ contracts }: ReducedPerson) => contracts.find(({ contractNumber }) => contractNumber === 'own');
    // HOME has no extension, and completeAddress adds it as ''. Missing and empty extensions
    // therefore have to count as equal, whereas a trailing space in the street makes another
    // address.
    const relatives = findRelativesAtAddress(completeAddress(HOME), 'family', [relative], findOwnContract);
    expect(relatives).toEqual(key ? [{ name: 'Ella', key }] : []);
  });
});
