/*
 * Takes the employer's page through the rows it offers, their dates and the requests that result.
 * A local helper opens the page with given contracts and lets the tests address rows by index,
 * counted across all contracts. The tests follow the interplay of tick and date: a ticked row
 * opens and needs a valid date, an unticked one neither asks for a date nor blocks the others.
 */
import { openCertificatePage } from '../../../testing/certificate-page';
import { HealthContract } from '../../backend/contracts/contracts.model';
import { EmployerPage } from './employer.page';

/**
 * The rules for dates depend on today, so the years are computed and not fixed.
 */
const THIS_YEAR = new Date().getFullYear();
const LAST_YEAR = String(THIS_YEAR - 1);
const NEW_YEAR = `01.01.${THIS_YEAR}`;
const EMPTY = 'Dieses Feld darf nicht leer sein';

/**
 * Here the permissions belong to the contract itself and not to its insured parties.
 */
const contract = (contractNumber: string, ...ids: string[]): HealthContract => ({
  contractNumber,
  expired: false,
  permissions: ids.map(id => ({ id })),
});

describe('EmployerPage', () => {
  // The row elements are looked up once, after opening. They stay valid because the page tracks
  // its rows by index and does not rebuild them when values change.
  async function open(...contracts: HealthContract[]) {
    const page = await openCertificatePage(EmployerPage, contracts);
    const rows = [...page.element.querySelectorAll('app-request-employer')];
    return {
      ...page,
      texts: (selector: string) => [...page.element.querySelectorAll(selector)].map(({ textContent }) => textContent?.trim()),
      // A row counts as open when its expandable part is not inert.
      isOpen: () => rows.map(row => !row.querySelector('app-expandable')!.hasAttribute('inert')),
      messages: () => rows.map(row => row.querySelector('app-field-validation-message')!.textContent?.trim()),
      /** A year, or day, month and year. */
      enter: async (row: number, ...texts: string[]) => {
        // A row for a year has one such field and a row for a day has three. Fewer texts than
        // fields leave the date unfinished.
        const fields = rows[row]!.querySelectorAll<HTMLInputElement>('[appFieldControl]');
        texts.forEach((text, index) => {
          // Setting value from code fires no event, so focus, input and blur are played out as
          // they would be for a user.
          fields[index]!.focus();
          fields[index]!.value = text;
          fields[index]!.dispatchEvent(new InputEvent('input'));
          fields[index]!.dispatchEvent(new Event('blur'));
        });
        await page.whenStable();
      },
    };
  }

  it('offers what each contract allows, and sends every ticked certificate with its own date', async () => {
    // Of A's kinds, 14 does not belong to this page. B allows only 22 and disappears together with
    // its heading. The rows become 0 for A with 19, 1 for A with 18, 2 for A with 21 and 3 for C
    // with 19, in the page's order and not in that of the permissions.
    const page = await open(contract('A', '21', '14', '18', '19'), contract('B', '22'), contract('C', '19'));
    expect(page.texts('h2')).toEqual(['Zusatzversicherung A', 'Zusatzversicherung C']);
    expect(page.texts('app-request-insurance-selector')).toEqual([
      'Nachweis über gezahlte Beiträge',
      'Beitragsbescheinigung für Arbeitgeberzuschuss',
      'Vorläufige Bescheinigung begünstigter Beiträge',
      'Nachweis über gezahlte Beiträge',
    ]);
    expect([page.isOpen(), page.canSubmit()]).toEqual([[false, false, false, false], false]);

    // Row 1 stays unticked, so 18 must be missing from the requests.
    for (const row of [3, 0, 2]) {
      await page.tick(row);
    }
    expect([page.isOpen(), page.canSubmit()]).toEqual([[true, false, true, true], false]);
    // A year alone is sent as the first of January of that year.
    await page.enter(0, LAST_YEAR);
    await page.enter(2, '01', '01', String(THIS_YEAR));
    // Row 3 is ticked but still has no date, and one such row is enough to hold back the
    // submission.
    expect(page.canSubmit()).toBe(false);
    await page.enter(3, LAST_YEAR);
    expect(page.canSubmit()).toBe(true);
    page.submit();
    const request = (permissionId: string, contractId: string, date: string) => ({
      permissionId,
      requestData: { contractId, date, personNumber: null, name: null },
    });
    expect(page.createAllServiceRequests.mock.lastCall?.[0]).toStrictEqual([
      request('19', 'A', `01.01.${LAST_YEAR}`),
      request('21', 'A', NEW_YEAR),
      request('19', 'C', `01.01.${LAST_YEAR}`),
    ]);
    expect(page.trackAction).toHaveBeenCalledExactlyOnceWith('EmployerPage.CertificateEmployer.Request');
    await page.answerWith(true);
    expect(page.handleReturnValue).toHaveBeenCalledExactlyOnceWith(true, 'employer', expect.anything(), expect.any(Array));
  });

  it('has the only certificate ticked, and asks for a date only as long as it is', async () => {
    const page = await open(contract('A', '18'));
    // The row is open from the start, yet its empty date brings no message until the user tries to
    // submit.
    expect([page.isOpen(), page.canSubmit(), page.messages()]).toEqual([[true], false, ['']]);
    page.submit();
    await page.whenStable();
    expect([page.messages(), page.createAllServiceRequests.mock.calls]).toEqual([[EMPTY], []]);
    // Unticking takes the message about the date away, and the missing choice is reported in its
    // place.
    await page.tick(0);
    expect(page.element.textContent).toContain('Bitte wählen Sie eine Bescheinigung aus');
    page.submit();
    await page.whenStable();
    expect([page.messages(), page.createAllServiceRequests.mock.calls]).toEqual([[''], []]);
  });

  it('is not held up by the wrong date of a certificate that is no longer ticked', async () => {
    const page = await open(contract('A', '18', '19'));
    await page.tick(0);
    await page.tick(1);
    await page.enter(0, LAST_YEAR);
    await page.enter(1, '31', '12', String(THIS_YEAR + 1));
    // The date remains in the field of row 1, but without the tick no rule applies to it, so 19
    // alone is sent.
    await page.tick(1);
    expect(page.canSubmit()).toBe(true);
    page.submit();
    expect(page.createAllServiceRequests.mock.lastCall?.[0]).toEqual([expect.objectContaining({ permissionId: '19' })]);
  });

  it('calls an unfinished date empty only when the user has gone on, and tells at once of one too long ago', async () => {
    const page = await open(contract('A', '18'));
    // The day field has lost the focus here, which does not yet count as having left the date.
    await page.enter(0, '01');
    expect(page.messages()).toEqual(['']);
    // A click elsewhere on the page is what ends the entry.
    document.body.click();
    await page.whenStable();
    expect(page.messages()).toEqual([EMPTY]);
    await page.enter(0, '01', '01', LAST_YEAR);
    // No click outside is needed this time: a complete date is judged as soon as it is entered.
    expect(page.messages()).toEqual(['Sie können diese Bescheinigung nur rückwirkend für ein Jahr anfordern']);
    await page.enter(0, '01', '01', String(THIS_YEAR));
    expect([page.messages(), page.canSubmit()]).toEqual([[''], true]);
  });
});
