/*
 * Checks that a contract's name and its tariff summary follow from the tariffs of its insured
 * parties. Short tuples of type and name pass through one builder into parties, so a test row
 * holds just what decides the result. Names are compared as they come; the summary's mark-up is
 * first checked and then cut into its lines.
 */
import { InsuredParty, Tariff, TariffType } from '../../backend/contracts/contracts.model';
import { getContractName, getContractNameForParty, getContractTariffInfo } from './contract-names';

type TariffNames = [type: TariffType | undefined, name: string][];

/** One insured person for each list of tariffs; without a list the person's cover has ended. */
function parties(...tariffLists: (TariffNames | undefined)[]): InsuredParty[] {
  // The position of a list becomes the person number. An undefined list stays undefined, which
  // differs from an empty one: the first makes an ended contract, the second a supplementary one.
  return tariffLists.map((tariffs, personNumber) => ({
    personNumber,
    insuredPerson: { name: 'Mara Albrecht', dateOfBirth: '01.02.1980', geschlecht: '2' },
    tariffList: tariffs?.map(([type, name]): Tariff => ({ type, name })),
  }));
}

const FULL: TariffNames = [['VV', 'BEST']];
const TEETH: TariffNames = [['ZS', 'Zahn Plus']];
const SICK_PAY: TariffNames = [['KT', 'KT43']];

describe('names of contracts', () => {
  // An ended party beside one with dental cover gives two different names, so neither is used and
  // the supplementary name stands in.
  it.each([
    { of: 'one kind of cover', lists: [TEETH], name: 'Zahnschutz' },
    { of: 'the same cover for everybody', lists: [TEETH, TEETH], name: 'Zahnschutz' },
    { of: 'different covers', lists: [TEETH, SICK_PAY], name: 'Zusatzversicherung' },
    { of: 'full cover for one of them', lists: [[...TEETH, ...SICK_PAY], FULL], name: 'Vollversicherung' },
    { of: 'full cover among other tariffs', lists: [[...TEETH, ...FULL]], name: 'Vollversicherung' },
    { of: 'nothing any more', lists: [undefined], name: 'Beendeter Vertrag' },
    { of: 'nothing any more for one of them', lists: [undefined, TEETH], name: 'Zusatzversicherung' },
    { of: 'no tariffs', lists: [[]], name: 'Zusatzversicherung' },
    { of: 'no persons', lists: [], name: 'Zusatzversicherung' },
    { of: 'an "ST" tariff without type', lists: [[[undefined, 'ST 100']]], name: 'Vollversicherung' },
    { of: 'another tariff without type', lists: [[[undefined, 'Kur']]], name: 'Zusatzversicherung' },
  ] satisfies { of: string; lists: (TariffNames | undefined)[]; name: string }[])('call a contract with $of $name', ({ lists, name }) => {
    expect(getContractName(parties(...lists))).toBe(name);
  });

  it('name a contract for one of its persons', () => {
    const contract = { contractNumber: '12345678', insuredParties: parties(FULL, TEETH) };
    // The person has a number per contract. Taking the first entry would give person 0 and full
    // cover; matching the contract number gives person 1, who has TEETH.
    const contracts = [
      { contractNumber: '87654321', personNumber: 0 },
      { contractNumber: '12345678', personNumber: 1 },
    ];
    const person = { name: 'Jonas Albrecht', contractName: 'Jonas Albrecht', dateOfBirth: '', sex: '1', contracts };
    expect(getContractNameForParty(contract, person)).toBe('Zahnschutz');
  });

  function summary(...lists: (TariffNames | undefined)[]): string[] {
    // The wrapper must match before it is cut off, since the slicing relies on its exact start and
    // end.
    const html = getContractTariffInfo(parties(...lists));
    expect(html).toMatch(/^<b>In diesem Vertrag enthalten:<\/b><ul class="ulNoIndent"><li>.*<\/li><\/ul>$/);
    return html.slice(html.indexOf('<li>') + 4, -'</li></ul>'.length).split('</li><li>');
  }

  it('list each tariff of a contract once, with at most five lines', () => {
    const five: TariffNames = [...FULL, ...TEETH, ['KHT', 'KHT1'], ['RS', 'Reise'], ['PT', 'PVN']];
    const fiveLines = ['Vollversicherung BEST', 'Zahnschutz Zahn Plus', 'Krankenhaustagegeld KHT1', 'Reiseschutz Reise', 'Pflegetarif PVN'];
    // Five different lines still fit, because the second TEETH is a duplicate and the undefined
    // list adds nothing. A sixth line leaves the first four and the dots, again five in all.
    expect(summary(five, undefined, TEETH)).toEqual(fiveLines);
    expect(summary(five, SICK_PAY)).toEqual([...fiveLines.slice(0, 4), ' ...']);
  });

  it('describe tariffs without type, and show names as they are written', () => {
    expect(
      summary([
        [undefined, 'ST 100'],
        [undefined, 'Kur & <b>mehr</b>'],
      ]),
    ).toEqual(['Vollversicherung ST 100', 'Kur &#38; &#60;b&#62;mehr&#60;/b&#62;']);
  });
});
