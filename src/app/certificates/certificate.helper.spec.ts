/*
 * Checks which rows CertificateHelper offers for given permissions and which requests it makes of
 * the entries. The contracts are built by two small functions, so that each test shows only the
 * numbers, permissions and tariffs that matter to it. Every test starts the test app anew through
 * start, and those that depend on the current day set the clock before they call the helper.
 */
import { TestBed } from '@angular/core/testing';
import { startTestAppWithBackend } from '../../testing/test-backend';
import { HealthContract, InsuredParty, Tariff } from '../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../backend/contracts/health-contract-handler.service';
import { CertificateHelper } from './certificate.helper';

const FULL: Tariff = { name: 'Komfort', type: 'VV', label: 'Krankenvollversicherung' };
const DENTAL: Tariff = { name: 'Zahn Plus', type: 'ZS', label: 'Zahnschutz' };

/**
 * The ids become permissions of this person alone. The default date of birth makes parties of the
 * same name one person, unless a test passes another date.
 */
function party(personNumber: number, name: string, ids: string[], tariffList: Tariff[], dateOfBirth = '14.05.1984'): InsuredParty {
  return { personNumber, insuredPerson: { name, dateOfBirth, geschlecht: '2' }, permissions: ids.map(id => ({ id })), tariffList };
}

/**
 * These ids are permissions of the contract as a whole, which the helper reads apart from those of
 * its parties.
 */
function contract(contractNumber: string, insuredParties: InsuredParty[], ids: string[] = []): HealthContract {
  return { contractNumber, expired: false, insuredParties, permissions: ids.map(id => ({ id })) };
}

describe('CertificateHelper', () => {
  function start() {
    startTestAppWithBackend();
    return { helper: TestBed.inject(CertificateHelper), contracts: TestBed.inject(HealthContractHandlerService) };
  }

  it('lists each person once with the contracts that allow the certificate, and namesakes apart', () => {
    const { helper } = start();
    // Mara has no permission in contract A, so her row begins with B and she comes after Jonas.
    // The Jonas of contract C has another date of birth and stays a person of his own.
    const persons = helper.getPersonData(
      [
        contract('A', [party(0, 'Mara Berg', [], [FULL]), party(1, 'Jonas Berg', ['16'], [FULL])]),
        contract('B', [party(0, 'Mara Berg', ['16'], [DENTAL]), party(1, 'Jonas Berg', ['16'], [DENTAL, DENTAL])]),
        contract('C', [party(0, 'Jonas Berg', ['16'], [DENTAL], '01.01.1950')]),
      ],
      ['16'],
    );
    // Jonas has two tariffs in B, so the general name is shown although both have the same label.
    // Mara's single tariff there gives its own label.
    expect(
      persons.map(({ name, contracts }) => [name, ...contracts.map(row => `${row.contractNumber}/${row.personNumber} ${row.name}`)]),
    ).toEqual([
      ['Jonas Berg', 'A/1 Vollversicherung', 'B/1 Zusatzversicherung'],
      ['Mara Berg', 'B/0 Zahnschutz'],
      ['Jonas Berg', 'C/0 Zahnschutz'],
    ]);
  });

  it.each([
    { known: undefined, shown: 'Jonas Berg' },
    { known: '', shown: 'Jonas Berg' },
    { known: 'Dr. Jonas Berg', shown: 'Dr. Jonas Berg' },
  ])('calls a person "$shown" who is known as "$known"', ({ known, shown }) => {
    const { helper, contracts } = start();
    // Without a known name the real service stays in place, and the name in the contract is
    // expected.
    if (known !== undefined) {
      vi.spyOn(contracts, 'getPersonOfParty').mockReturnValue({ name: known, contractName: '', dateOfBirth: '', sex: '', contracts: [] });
    }
    const [person] = helper.getPersonData([contract('A', [party(1, 'Jonas Berg', ['20'], [FULL])])], ['20']);
    expect(person?.realName).toBe(shown);
  });

  it('lists contracts with their certificates in the wanted order', () => {
    // Contract B drops out because it has only 14, which is not asked for. In A the same 14 is
    // left out, and 19 comes before 18 as in the wanted ids, not as in the contract.
    const rows = start().helper.getContractData(
      [contract('A', [party(0, 'Mara', [], [DENTAL, FULL])], ['18', '19', '14']), contract('B', [], ['14']), contract('C', [], ['21'])],
      ['19', '18', '21'],
    );
    expect(
      rows.map(({ name, contractNumber, certificates }) => [name, contractNumber, certificates.map(({ permission }) => permission)]),
    ).toEqual([
      ['Vollversicherung', 'A', ['19', '18']],
      ['Zusatzversicherung', 'C', ['21']],
    ]);
  });

  describe('writes requests', () => {
    // The clock is global, so it is set back even when a test fails.
    afterEach(() => void vi.useRealTimers());

    // Months count from 0, so [2026, 11, 31] is 31 December 2026. The two cases of the policy
    // cover the month ends: from 31 January the date must be 1 February and not slip into March,
    // and from December it must move on to the next year.
    it.each([
      { permission: '16', today: [2026, 11, 31], date: '01.01.2026' },
      { permission: '20', today: [2027, 0, 1], date: '01.01.2027' },
      { permission: '14', today: [2026, 0, 31], date: '01.02.2026' },
      { permission: '14', today: [2026, 11, 15], date: '01.01.2027' },
      { permission: '22', entered: '2024', date: '01.01.2024' },
      { permission: '19', entered: '2024', date: '01.01.2024' },
      { permission: '18', entered: '05.03.2026', date: '05.03.2026' },
      { permission: '21', entered: '05.03.2026', date: '05.03.2026' },
    ])('of kind $permission for $date', ({ permission, today = [2026, 5, 1], entered, date }) => {
      // Only Date is faked, so timers and promises go on as usual.
      vi.useFakeTimers({ now: new Date(today[0]!, today[1]!, today[2]), toFake: ['Date'] });
      const request = start().helper.createServiceRequestForPermission({ permission, contractNumber: 'A', date: entered });
      expect(request).toEqual({ permissionId: permission, requestData: { date, contractId: 'A', personNumber: null, name: null } });
    });

    it('without a date for the member card, and with the number of everybody but the policy holder', () => {
      const { helper } = start();
      const requestData = (personNumber: number) =>
        helper.createServiceRequestForPermission({ permission: '999', contractNumber: 'A', personNumber, name: 'Jonas' }).requestData;
      // The strict comparison matters: toEqual would also accept a date that is present but
      // undefined, while here the key has to be absent.
      expect([requestData(3), requestData(0)]).toStrictEqual([
        { contractId: 'A', personNumber: '3', name: 'Jonas' },
        { contractId: 'A', personNumber: null, name: 'Jonas' },
      ]);
    });
  });
});
