/*
 * Pins down how free label texts, the data of a service request and the submissions behind a
 * settlement become contract number, contract type and names.
 */
import { letter, submission } from '../../../../testing/papers';
import { getFilterDataFromLabels, getFilterDataFromRequestData, getFilterDataFromSubmissionsForDocument } from './filter-data';

const labels = (...texts: string[]) => texts.map(labelText => ({ labelText }));

describe('what an entry can be found by', () => {
  // The first text of digits alone gives the number, so 77 wins and 88 is dropped instead of
  // becoming a name. 'VBEinreichung#123' holds more than digits and therefore stays among the
  // names.
  it.each([
    {
      texts: ['000123', 'Zusatzversicherung', 'Foto', 'Mara Berg'],
      found: { contractNumber: '123', contractType: 'Zusatzversicherung', personNames: ['Mara Berg'] },
    },
    { texts: ['77', '88', 'travelReceipt', 'Pdf', 'Bescheinigungen'], found: { contractNumber: '77', contractType: '', personNames: [] } },
    {
      texts: ['Fremdeinreichung', 'VBEinreichung#123', 'VBEinreichung_Jonas Berg'],
      found: { contractNumber: '', contractType: '', personNames: ['Fremdeinreichung', 'VBEinreichung#123', 'VBEinreichung_Jonas Berg'] },
    },
  ])('labels $texts', ({ texts, found }) => expect(getFilterDataFromLabels(labels(...texts))).toEqual(found));

  it('a service request by its contract and person', () => {
    const request = { contractId: '0012', personNumber: null, name: 'Mara Berg' };
    expect(getFilterDataFromRequestData(request)).toEqual({ contractNumber: '12', contractType: '', personNames: ['Mara Berg'] });
    expect(getFilterDataFromRequestData(undefined)).toEqual({ contractNumber: '', contractType: '', personNames: [] });
  });

  it('a settlement also by what its submissions name, each name once', () => {
    // The claims '0123' and '123' count as the same reference; the submission for claim 4 adds
    // nothing, so 'Somebody Else' is missing below.
    const submissions = [
      submission({ claimIds: ['0123'], labels: labels('999', 'Zahnschutz', 'Mara Berg') }),
      submission({ claimIds: ['5', '123'], labels: labels('Mara Berg', 'Jonas Berg') }),
      submission({ claimIds: ['4'], labels: labels('Somebody Else') }),
    ];
    // The label '999' loses against the letter's own vnr, which replaces whatever number the
    // labels gave.
    expect(getFilterDataFromSubmissionsForDocument(submissions, letter({ vnr: '012345678' }))).toEqual({
      contractNumber: '12345678',
      contractType: 'Zahnschutz',
      personNames: ['Mara Berg', 'Jonas Berg'],
    });
    // With this subject the letter is no settlement, so the submissions are left out and only its
    // own number remains.
    expect(getFilterDataFromSubmissionsForDocument(submissions, letter({ betreff: 'Ihr Vertrag' }))).toEqual({
      contractNumber: '12345678',
      contractType: '',
      personNames: [],
    });
  });
});
