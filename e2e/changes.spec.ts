/*
 * Drives changes of address and name from the contract page to the confirmation, then compares
 * what the insurer received with what was typed. openChange leads to the form of one person, and
 * enter waits for the stored value before it replaces it. The address tests disturb single calls,
 * picked by person number, to see who is sent again and what a page opened meanwhile keeps. The
 * name test follows one change through form, summary and request.
 */
import { Locator, Page } from '@playwright/test';
import { FAILED_CALL, Insurer, expect, expectAccessible, expectMessage, test } from './journey';
import { press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';
import { entries, tab } from './timeline-page';

const KATHARINA = { eMail: 'katharina.sommer@example.org', name: 'Katharina Sommer' };
const SOFIA = { eMail: 'sofia.berg@example.org', name: 'Dr. Sofia von Berg' };

test.use({ provokedError: FAILED_CALL });

const field = (page: Page, name: string) => page.getByRole('textbox', { name });
const person = (page: Page, name: string) => page.getByRole('heading', { level: 2, name, exact: true });
/**
 * The pattern also catches calls with "validate" in the place of the star. They only check an
 * address, so they are left out of the count.
 */
const sentAddresses = (insurer: Insurer) =>
  insurer.requests('POST contracts/*/addresses').filter(({ path }) => !path.endsWith('/validate/addresses'));

/** Whose name or address the page is to change, from the home page on. */
async function openChange(page: Page, what: 'Adresse' | 'Namen', name: string): Promise<void> {
  await page.getByRole('navigation').getByRole('button', { name: 'Vertrag' }).click();
  await press(page, /^Persönliche Daten/);
  // Until the contracts have been read, the app asks for patience.
  await expect(async () => {
    // Each step gives up after a second, so an attempt that meets the request for patience fails
    // quickly and the block starts again with a new click.
    await page.getByRole('button', { name: what }).click({ timeout: 1000 });
    await expect(page.locator('app-change-partner-selection')).toBeVisible({ timeout: 1000 });
  }).toPass();
  await choosePerson(page, name);
}

async function choosePerson(page: Page, name: string): Promise<void> {
  // The name is searched for as part of the button's text, while the heading that follows must
  // match it exactly.
  await press(page, new RegExp(name));
  await expect(person(page, name)).toBeVisible();
}

/** Until the page knows what the insurer has, it takes no words. */
async function enter(field: Locator, former: string, text: string): Promise<void> {
  await expect(field).toHaveValue(former);
  await field.fill(text);
}

/** The policy holder has no number. */
const isForPerson =
  (personNumber?: string) =>
  ({ query }: { query: Record<string, unknown> }) =>
    query['personennummer'] === personNumber;

test('a family of five moves although two answers are lost, while its mother is busy with something else', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, KATHARINA);
  await signIn(page);
  await openChange(page, 'Adresse', KATHARINA.name);
  await expect(page.getByText('Die Adresse folgender Personen wird ebenfalls geändert:')).toContainText('Ida Sommer');
  await expectAccessible(page);
  // The delay keeps the family's calls under way long enough for the mother to go back and open
  // another person.
  insurer.change('POST contracts/*/addresses', { delay: 3000 });
  // undefined picks the mother's call, which carries no personennummer, and '2' that of one
  // relative. Each loses one answer.
  for (const personNumber of [undefined, '2']) {
    insurer.change('POST contracts/*/addresses', { drop: 'answer' }, { times: 1, when: isForPerson(personNumber) });
  }
  await enter(field(page, 'Straße und Hausnummer'), 'Waldstraße 15', 'Neuer Wall 1');
  await press(page, 'Weiter');
  await press(page, 'Adresse bestätigen');

  await press(page, 'zurück'); // as soon as the overlay lets her
  await choosePerson(page, 'Ella Sommer');
  // Fewer than five calls at this point prove that the move is still going on while Ella's form is
  // open. Otherwise the checks below would show nothing about working side by side.
  expect(sentAddresses(insurer).length).toBeLessThan(5);
  await enter(field(page, 'Straße und Hausnummer'), 'Waldstraße 15', 'Internat am See 3');
  // Five calls of 3 seconds take 15 if they run one after another, hence the longer limit.
  await expect(page.getByText('Adressänderung beauftragt')).toBeVisible({ timeout: 30_000 });
  const sent = sentAddresses(insurer);
  // Her relatives follow in the order in which their addresses have arrived.
  const [mother, ...relatives] = sent.map(({ query }) => query['personennummer']);
  // The mother must come first. The others are sorted before comparing, and the exact lists allow
  // one call per person.
  expect([mother, relatives.sort()]).toEqual([undefined, ['1', '2', '3', '4']]);
  const newHome = { strasse: 'Neuer Wall 1', adresszusatz: '', plz: '20095', ort: 'Hamburg', laenderkennzeichen: 'D' };
  // The expected list takes its length from the calls themselves, so this compares contents only:
  // what was typed for Ella meanwhile must not slip into the family's address.
  expect(sent.map(({ body }) => body)).toEqual(sent.map(() => newHome));
  await expect(person(page, 'Ella Sommer')).toBeVisible();
  await expect(field(page, 'Straße und Hausnummer')).toHaveValue('Internat am See 3');
});

test('who forgets the number of the house chooses it, and asks again for those whom the insurer has refused', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  await openChange(page, 'Adresse', MARA.name);
  await enter(field(page, 'Adresszusatz'), '', 'Hinterhaus');
  await field(page, 'Straße und Hausnummer').fill('Lindenweg');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Alternative Adressvorschläge (3)')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('radio', { name: 'Lindenweg 2' }).check();
  // Only the relative with number 1 is refused, and only once, so the second round can succeed.
  insurer.change('POST contracts/*/addresses', { status: 500, code: '150' }, { times: 1, when: isForPerson('1') });
  await press(page, 'Adresse bestätigen');
  await expect(page.getByRole('alert')).toContainText('Fehlercode 150');
  await expect(field(page, 'Straße und Hausnummer')).toHaveValue('Lindenweg 2');

  await press(page, 'Weiter');
  await press(page, 'Adresse bestätigen');
  await expectMessage(page, 'Adressänderung beauftragt');
  await expect(tab(page, 'Ausgang')).toHaveAttribute('aria-selected', 'true');
  await expect(entries(page).filter({ hasText: 'Adressänderung' }).first()).toBeVisible();
  // Mara appears once and Jonas twice, refused and then accepted. The second round must leave out
  // whoever already has the new address, and both rounds must carry the chosen house number.
  expect(sentAddresses(insurer).map(({ query, body }) => [query['name'], body.strasse, body.adresszusatz])).toEqual(
    [MARA.name, 'Jonas Albrecht', 'Jonas Albrecht'].map(name => [name, 'Lindenweg 2', 'Hinterhaus']),
  );
});

test('a woman who marries gives up her title', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, SOFIA);
  await signIn(page);
  await openChange(page, 'Namen', SOFIA.name);
  const title = page.getByRole('combobox', { name: 'Adelstitel' });
  await expect(title).toHaveValue('von');
  await expectAccessible(page);
  await title.click();
  await page.getByRole('option', { name: 'Keine Auswahl' }).click();
  await field(page, 'Nachname').fill('Lindgren');
  await press(page, 'Weiter');
  // The summary shows the former name, then the new one. "von" goes, but "Dr." stays, as it is a
  // separate field.
  await expect(page.getByRole('definition')).toHaveText([SOFIA.name, 'Dr. Sofia Lindgren']);
  await expectAccessible(page);
  await press(page, 'Namen bestätigen');
  await expectMessage(page, 'Namensänderung beauftragt');
  await expect(entries(page).filter({ hasText: 'Namensänderung' }).first()).toBeVisible();
  // "Keine Auswahl" has to arrive as an empty adelstitel. Comparing with a list of one also rules
  // out a second request.
  expect(insurer.requests('POST contracts/*/names')).toMatchObject([
    { query: { rolle: 'VN' }, body: { adelstitel: '', doktortitel: 'Dr.', vorname: 'Sofia', nachname: 'Lindgren' } },
  ]);
});
