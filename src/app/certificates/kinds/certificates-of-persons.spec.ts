/*
 * Runs the three pages that ask for certificates for persons against the same small family. Rows
 * are ticked by their index, the page is submitted, and the requests that reached the mock are
 * compared. This brings out how the pages differ: one contract for each person abroad, a person
 * and not a contract for the university, and any number of contracts on the third page.
 */
import { openCertificatePage } from '../../../testing/certificate-page';
import { HealthContract, InsuredParty } from '../../backend/contracts/contracts.model';
import { AbroadPage } from './abroad.page';
import { UniversityPage } from './university.page';
import { ValdoriaCardPage } from './valdoria-card.page';

/**
 * Allows the kinds of all three pages at once, so each page finds its own among them.
 */
const party = (personNumber: number, name: string): InsuredParty => ({
  personNumber,
  insuredPerson: { name, dateOfBirth: '14.05.1984', geschlecht: '2' },
  permissions: ['16', '20', '999'].map(id => ({ id })),
});
const contract = (contractNumber: string, ...insuredParties: InsuredParty[]): HealthContract => ({
  contractNumber,
  expired: false,
  insuredParties,
});

/** Mara has the first two rows. */
const FAMILY = [contract('A', party(0, 'Mara'), party(1, 'Tom <3'), party(2, 'Ida')), contract('B', party(0, 'Mara'))];

/**
 * The abroad and university requests are dated the first of January of the current year.
 */
const YEAR = { date: `01.01.${new Date().getFullYear()}` };
/**
 * Person number 0 is sent as null, while Tom's 1 goes out as the string '1'.
 */
const mara = (contractId: string) => ({ contractId, personNumber: null, name: 'Mara' });
/**
 * The character < in the name would expose a page that treats names as markup.
 */
const tom = { contractId: 'A', personNumber: '1', name: 'Tom <3' };

it.each([
  {
    page: AbroadPage,
    kind: '16',
    rule: 'one contract for each person',
    data: [
      { ...YEAR, ...mara('B') },
      { ...YEAR, ...tom },
    ],
  },
  { page: ValdoriaCardPage, kind: '999', rule: 'any contracts', data: [mara('A'), mara('B'), tom] },
])('requests "$kind" for $rule', async ({ page, kind, data }) => {
  const { tick, submit, element, createAllServiceRequests } = await openCertificatePage(page, FAMILY);
  const names = [...element.querySelectorAll('app-request-subtitle')].map(({ textContent }) => textContent?.trim());
  // Mara appears once although two contracts list her.
  expect(names).toEqual(['Mara', 'Tom <3', 'Ida']);
  // Rows 0 and 1 are Mara's contracts A and B, 2 is Tom and 3 is Ida. Ida is ticked and unticked
  // again. Ticking 1 after 0 moves Mara from A to B on the abroad page, but adds B on the other.
  for (const row of [3, 3, 0, 2, 1]) {
    await tick(row);
  }
  submit();
  // Requests follow the order of the rows, not that of the ticks: Tom was ticked before Mara's B
  // and still comes last.
  expect(createAllServiceRequests.mock.lastCall?.[0]).toStrictEqual(data.map(requestData => ({ permissionId: kind, requestData })));
});

it('requests a certificate for the university for the first contract of each ticked person', async () => {
  const { tick, ticks, submit, createAllServiceRequests, element } = await openCertificatePage(UniversityPage, FAMILY);
  // Three checkboxes and not four, since this page has one row for each person.
  expect([ticks(), element.textContent]).toEqual([[false, false, false], expect.stringContaining('Tom <3')]);
  await tick(1);
  await tick(0);
  submit();
  // Tom was ticked first but comes second, and of Mara's contracts A and B only A is used.
  const requests = [mara('A'), tom].map(data => ({ permissionId: '20', requestData: { ...YEAR, ...data } }));
  expect(createAllServiceRequests.mock.lastCall?.[0]).toStrictEqual(requests);
});

it.each([
  { page: AbroadPage, missing: 'Bitte treffen Sie eine Auswahl', form: 'abroad', tracked: 'AbroadPage.CertificateAbroad.Request' },
  {
    page: UniversityPage,
    missing: 'Bitte wählen Sie eine Person',
    form: 'university',
    tracked: 'UniversityPage.CertificateUniversity.Request',
  },
  {
    page: ValdoriaCardPage,
    missing: 'Bitte wählen Sie eine Versicherung',
    form: 'valdoriaCard',
    tracked: 'ValdoriaCardPage.CertificateValdoriaCard.Request',
  },
])(
  'has the only row of the form "$form" ticked, and complains only when the user has unticked it',
  async ({ page, missing, form, tracked }) => {
    const shown = await openCertificatePage(page, [contract('A', party(0, 'Mara'))]);
    const state = () => [shown.canSubmit(), shown.element.textContent?.includes(missing)];
    expect(state()).toEqual([true, false]);
    // Unticks the row that was ticked in advance, which leaves no choice at all.
    await shown.tick(0);
    expect(state()).toEqual([false, true]);
    shown.submit();
    // A submission without a choice ends before anything is tracked.
    expect(shown.trackAction).not.toHaveBeenCalled();
    await shown.tick(0);
    shown.submit();
    await shown.answerWith(null);
    expect(shown.trackAction).toHaveBeenCalledExactlyOnceWith(tracked);
    // The answer null is handed on as it is, together with the name of the form.
    expect(shown.handleReturnValue).toHaveBeenCalledExactlyOnceWith(null, form, expect.anything(), expect.any(Array));
  },
);
