/*
 * Opens the legal texts from the menu of the web mailbox, first while the consent pages are held
 * back and then with them. At the end it follows the way back to the menu and checks focus and
 * page title.
 */
import { FAILED_CALL, expect, expectAccessible, test } from './journey';
import { signIn } from './mailbox-login';
import { openFromMenu } from './menu';
import { MARA } from './registered-phone';

test.use({ provokedError: FAILED_CALL }); // to the browser, the word that a code was sent is one

test('shows the terms of use at once, and the texts of the consents when they come', async ({ open, insurer }) => {
  insurer.world.account(MARA.eMail).consents.survey = true;
  const page = await open('mailbox');
  await signIn(page, insurer, MARA.eMail);
  await page.getByRole('button', { name: 'Ok', exact: true }).click();
  // Has to be in force before the page opens, since the first part relies on the consents not
  // being there.
  const content = insurer.change('GET *', { hang: true }, { when: ({ path }) => path.includes('consentpages') });
  await openFromMenu(page, 'Sonstiges', 'Rechtliche Informationen');
  const rows = page.locator('app-legal main').getByRole('button');
  // Waiting begins before the click, or the new window could open unnoticed. The click itself
  // needs exactly one row, which proves that the terms stand alone so far.
  const terms = page.waitForEvent('popup');
  await rows.click();
  await terms;

  content.lift();
  await expect(rows).toHaveText([
    'Kundenbefragungen (frühere Fassung)',
    'Informationen, Angebote und Kundenbefragungen',
    'Vertragsdokumente per E-Mail (frühere Fassung)',
    'Vertragsdokumente per E-Mail',
    'Rechtliche Informationen',
  ]);
  // Counting starts at zero, so this is the second row, the current text and not an earlier
  // version.
  await rows.nth(1).click();
  await expect(page.getByText('Ich möchte Informationen, Angebote und Einladungen')).toBeVisible();
  await expectAccessible(page);
  await expect(page).toHaveTitle('Rechtliche Informationen – Heltrava');
  await page.locator('app-legal').getByRole('button', { name: 'zurück' }).click();
  const menu = page.getByRole('dialog', { name: 'Menü' });
  await expect(menu.getByRole('button', { name: 'Rechtliche Informationen' })).toBeFocused();
  await expect(page).toHaveTitle('Startseite – Heltrava');
});
