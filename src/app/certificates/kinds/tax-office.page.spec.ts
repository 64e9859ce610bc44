/*
 * Tests the tax office page through its rendered form: which contracts get a row, when the year is
 * complained about, and what is sent. Each test builds contracts with the contract helper and
 * opens the page through open, which adds two helpers for the year field to those of
 * openCertificatePage. The backend call is a mock, so the tests read the requests from its
 * recorded calls and give the answer themselves with answerWith.
 */
import { openCertificatePage } from '../../../testing/certificate-page';
import { HealthContract, TariffType } from '../../backend/contracts/contracts.model';
import { TaxOfficePage } from './tax-office.page';

/**
 * Taken from the clock because the accepted years move with it; a fixed year would fail some day.
 */
const LAST_YEAR = String(new Date().getFullYear() - 1);

/**
 * The id decides whether the page offers the contract: in these tests "22" gets a row and "14"
 * does not. The type matters for the hint on full coverage.
 */
const contract = (contractNumber: string, id: string, type: TariffType = 'ZV'): HealthContract => ({
  contractNumber,
  expired: false,
  permissions: [{ id }],
  insuredParties: [
    {
      personNumber: 0,
      insuredPerson: { name: 'Mara', dateOfBirth: '14.05.1984', geschlecht: '2' },
      tariffList: [{ name: 'Komfort', type }],
    },
  ],
});

describe('TaxOfficePage', () => {
  async function open(...contracts: HealthContract[]) {
    const page = await openCertificatePage(TaxOfficePage, contracts);
    return {
      ...page,
      // Setting value from code fires no event, so the input event is sent by hand for the form to
      // notice.
      enter: async (year: string) => {
        const field = page.element.querySelector<HTMLInputElement>('input[placeholder=Jahr]')!;
        field.value = year;
        field.dispatchEvent(new InputEvent('input'));
        await page.whenStable();
      },
      // An empty string means that the message element is there without text; undefined would mean
      // that it is not there.
      message: () => page.element.querySelector('app-request-input-date app-field-validation-message')?.textContent?.trim(),
    };
  }

  it.each([
    { how: 'missing', years: [], text: 'Dieses Feld darf nicht leer sein' },
    { how: 'pasted', years: ['1999'], text: 'Sie können diese Bescheinigung nur für die letzten 5 Jahre anfordern' },
  ])('lets the only contract be requested at once, and then tells of a year that is $how', async ({ years, text }) => {
    const page = await open(contract('A', '22'));
    for (const year of years) {
      await page.enter(year);
    }
    // The button is enabled although the year is missing or too old, and no message shows before
    // the first submit.
    expect([page.ticks(), page.canSubmit(), page.message()]).toEqual([[true], true, '']);
    page.submit();
    await page.whenStable();
    expect([page.message(), page.createAllServiceRequests.mock.calls]).toEqual([text, []]);
    // After the failed submit the message follows each input, without another submit.
    await page.enter('2');
    expect(page.message()).toBe('Bitte geben Sie das Jahr 4-stellig ein');
    await page.enter(LAST_YEAR);
    expect(page.message()).toBe('');
  });

  it('requests the year for each ticked contract, all of them as supplementary ones', async () => {
    const page = await open(contract('A', '22', 'VV'), contract('B', '22'), contract('C', '14'), contract('D', '22'));
    const names = [...page.element.querySelectorAll('label .text')].map(({ textContent }) => textContent);
    expect(names).toEqual(['ZusatzversicherungA', 'ZusatzversicherungB', 'ZusatzversicherungD']);
    expect(page.canSubmit()).toBe(false);
    await page.enter(LAST_YEAR);
    // The index counts rows, not contracts. C has no row, so 2 is D. D is ticked before A, yet the
    // requests come in the order of the rows.
    await page.tick(2);
    await page.tick(0);
    page.submit();
    const requests = ['A', 'D'].map(contractId => ({
      permissionId: '22',
      requestData: { contractId, date: `01.01.${LAST_YEAR}`, personNumber: null, name: null },
    }));
    expect(page.createAllServiceRequests.mock.lastCall?.[0]).toStrictEqual(requests);
    expect(page.trackAction).toHaveBeenCalledExactlyOnceWith('TaxOfficePage.CertificateTaxOffice.Request');
    await page.answerWith(true);
    expect(page.handleReturnValue).toHaveBeenCalledExactlyOnceWith(true, 'taxOffice', expect.anything(), expect.any(Array));
  });

  // The contract lacks the permission in both cases, which shows that the hint depends on the
  // tariff type alone.
  it.each<{ type: TariffType; hint: boolean }>([
    { type: 'VV', hint: true },
    { type: 'ZV', hint: false },
  ])('has no form without a contract that allows it, and for "$type" the hint: $hint', async ({ type, hint }) => {
    const { element } = await open(contract('A', '14', type));
    expect([!!element.querySelector('form'), element.textContent?.includes('Hinweise zur Vollversicherung')]).toEqual([false, hint]);
  });
});
