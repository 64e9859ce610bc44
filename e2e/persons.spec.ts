/*
 * Checks what the contract tab and the menu show to different accounts: a family, one that is not
 * activated yet and one with an adviser. openContractTab brings a phone to the tab, and
 * openWithContracts opens an entry that works only once the contracts have been read. Many checks
 * are tied to the element of one page, because the page that leaves and the page that arrives
 * stand side by side for a while. Calls that fail or hang are set up with insurer.change and
 * partly lifted in the midst of a test.
 */
import { Locator, Page } from '@playwright/test';
import { FAILED_CALL, Insurer, expect, expectAccessible, test } from './journey';
import { signIn as signInToMailbox } from './mailbox-login';
import { registerPhone, signIn } from './registered-phone';

const KATHARINA = { eMail: 'katharina.sommer@example.org', name: 'Katharina Sommer' };
const SOFIA = { eMail: 'sofia.berg@example.org', name: 'Dr. Sofia von Berg' };
const LENA = { eMail: 'lena.hartwig@example.org', name: 'Lena Hartwig' };
/**
 * The order counts: compared with a list, the buttons have to contain these names in this
 * sequence.
 */
const FAMILY = ['Katharina', 'Florian', 'Ella', 'Theo', 'Ida'];

const button = (area: Page | Locator, name: string | RegExp) => area.getByRole('button', { name });

async function openContractTab(open: (site: 'phone') => Promise<Page>, insurer: Insurer, owner: typeof SOFIA): Promise<Page> {
  const page = await open('phone');
  await registerPhone(page, insurer, owner);
  await signIn(page);
  await button(page.getByRole('navigation'), 'Vertrag').click();
  // While it moves in, the former page is still beside it.
  await expect(page.locator('app-contract-dispatcher')).toBeVisible();
  await expect(page.locator('app-home-page')).toBeHidden();
  return page;
}

/** Until the contracts have been read, the app asks for patience. */
async function openWithContracts(page: Page, entry: RegExp | string, next: Locator): Promise<void> {
  // A click that comes too early does not lead on, so click and check are repeated together. The
  // short time limits keep one failed try from using up the whole test.
  await expect(async () => {
    await button(page, entry).click({ timeout: 1000 });
    await expect(next).toBeVisible({ timeout: 1000 });
  }).toPass();
}

// Each way back gets a test of its own, and both have to pass through the same pages.
for (const { how, goBack } of [
  { how: 'the icon', goBack: (page: Page) => button(page, 'zurück').click() },
  { how: "the phone's back button", goBack: (page: Page) => page.evaluate('heltravaPreview.back()') },
]) {
  test(`a family of five chooses whose contract it wants to see, and ${how} leads back`, async ({ open, insurer }) => {
    const page = await openContractTab(open, insurer, KATHARINA);
    const persons = page.locator('app-contract-person-selection');
    await openWithContracts(page, /Verträge und Tarife/, persons);
    await expect(persons.getByRole('button', { name: /Sommer/ })).toContainText(FAMILY);
    await expectAccessible(page);
    await button(persons, /Theo Sommer/).click();
    const overview = page.locator('app-main-contract');
    await expect(overview.getByRole('heading', { name: 'Theo Sommer' })).toBeVisible();
    await expect(persons).toHaveCount(0); // While the next page moves in, it is still beside it.
    await goBack(page);
    // The overview has to be gone before the next step back: the first leads to the choice of
    // persons, the second to the tab.
    await expect(overview).toHaveCount(0);
    await goBack(page);
    await expect(persons).toHaveCount(0);
    await expect(button(page, /Verträge und Tarife/)).toBeVisible();
  });
}

test.describe('what cannot be read', () => {
  test.use({ provokedError: FAILED_CALL });

  test('addresses keep only those waiting with whom somebody may move along', async ({ open, insurer }) => {
    const addresses = 'GET customers/contracts/*/addresses';
    // The numbers follow FAMILY counted from 0: 2 is the third name, whose address fails, and 3 is
    // the fourth, whose address stays open until it is lifted.
    insurer.change(addresses, { status: 503 }, { when: ({ query }) => query['personennummer'] === '2' });
    const theo = insurer.change(addresses, { hang: true }, { when: ({ query }) => query['personennummer'] === '3' });
    const page = await openContractTab(open, insurer, KATHARINA);
    const persons = page.locator('app-change-partner-selection');
    const form = page.locator('app-change-address');
    await button(page, /Persönliche Daten ändern/).click();
    await openWithContracts(page, 'Adresse', persons);
    await expect(button(persons, /Ida Sommer.*Waldstraße 15/)).toBeVisible();
    await expectAccessible(page);

    // Nobody else's address matters for this person, so the form opens although one call is still
    // hanging.
    await button(persons, /Ida Sommer/).click();
    await expect(form.getByRole('heading', { name: 'Ida Sommer' })).toBeVisible();
    await expect(persons).toHaveCount(0);
    await button(form, 'zurück').click();
    await expect(form).toHaveCount(0);

    // For the policyholder the form also lists who moves along, so it has to wait for the hanging
    // address.
    await button(persons, /Katharina Sommer/).click();
    await expect(persons.getByRole('status')).toHaveText('Bitte warten');
    theo.lift();
    await expect(form.getByText('Die Adresse folgender Personen wird ebenfalls geändert')).toContainText('Theo Sommer');
    // The person whose address could not be read is left out, and the form opens all the same.
    await expect(form).not.toContainText('Ella Sommer');
  });

  test('names that cannot be read anew are those known before', async ({ open, insurer }) => {
    const page = await open('mailbox');
    await signInToMailbox(page, insurer, KATHARINA.eMail);
    await button(page, 'Ok').click();
    await button(page.getByRole('navigation'), 'Vertrag').click();
    const persons = page.locator('app-change-partner-selection');
    // Opening the contracts makes sure that they, and the names in them, have been read before the
    // name changes below.
    await openWithContracts(page, /Verträge und Tarife/, page.locator('app-contract-person-selection'));
    await button(page, 'zurück').click();
    await button(page, /Persönliche Daten ändern/).click();

    // Changes the second person of the contract at the insurer, behind the app's back. From here
    // on the old surname on the page means known before, and the new one means read anew.
    Object.assign(insurer.world.account(KATHARINA.eMail).contracts[0]!.parties[1]!.person, { lastName: 'Winter' });
    const names = insurer.change('GET customers/contracts/*/names', { status: 503 });
    await button(page, 'Namen').click();
    await expect(button(persons, /Florian Sommer/)).toBeVisible();
    names.lift();
    // Leaving the page and opening it again is what makes the app read the names once more.
    await button(persons, 'zurück').click();
    await expect(persons).toHaveCount(0);
    await button(page, 'Namen').click();
    await expect(button(persons, /Florian Winter/)).toBeVisible();
  });
});

test('an account that is not activated yet sees why it has no contracts and certificates', async ({ open, insurer }) => {
  const page = await openContractTab(open, insurer, LENA);
  // The same page explains both entries, and only the reason differs.
  for (const { entry, reason } of [
    { entry: /Verträge und Tarife/, reason: 'Um Ihren Vertrag zu sehen' },
    { entry: /Bescheinigungen/, reason: 'Um Bescheinigungen zu Ihrem Vertrag anzufordern' },
  ]) {
    await button(page, entry).click();
    await expect(page.getByRole('heading', { name: 'Abschluss der Registrierung notwendig' })).toBeVisible();
    await expect(page.getByText(reason)).toBeVisible();
    await expectAccessible(page);
    await button(page, 'zurück').click();
    // The explanation must have moved out before the next entry is pressed.
    await expect(page.getByText(reason)).toHaveCount(0);
  }
});

test('customers of the exclusive channel find their adviser in the menu', async ({ open, insurer }) => {
  const page = await openContractTab(open, insurer, SOFIA);
  const adviser = page.locator('app-distribution-partner-info');
  // Used twice, because the page is left in two ways: going back returns to the menu, where the
  // entry can be pressed again, while closing ends at the contract tab.
  const openAdviser = () => button(page, 'Ihr Vermögensberater').click();
  await button(page, 'menü').click();
  await button(page, 'Hilfe & Kontakt').click();
  await openAdviser();
  await expect(adviser.getByRole('heading', { name: 'Dr. Carla Mendel' })).toBeVisible();
  // A list demands exactly three links in this order. The dots in the patterns stand for any
  // character, so the separators in the numbers are left open.
  await expect(adviser.getByRole('link')).toHaveText([/0221.5550.140/, /0151.5550.1400/, 'carla.mendel@zelv.example']);
  await expectAccessible(page);
  await button(adviser, 'zurück').click();
  await expect(adviser).toHaveCount(0);
  await openAdviser();
  await button(adviser, 'schliessen').click();
  await expect(adviser).toHaveCount(0);
  // Being visible would not be enough here: the entry has to lie within the visible part of the
  // window.
  await expect(button(page, /Verträge und Tarife/)).toBeInViewport();
});
