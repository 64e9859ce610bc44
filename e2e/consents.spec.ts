/*
 * Opens the digital postbox for a person who has received paper letters so far, using the keyboard
 * alone once the page is there. It starts from the offer on the home page and ends there with the
 * offer gone, then checks the one consent that reached the insurer.
 */
import { expect, expectAccessible, expectMessage, test } from './journey';
import { registerPhone, signIn } from './registered-phone';

const HELGA = { eMail: 'helga.winter@example.org', name: 'Helga Winter' };

test('opens the digital postbox for somebody who has got letters on paper until now', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, HELGA);
  await signIn(page);
  const offer = page.getByRole('button', { name: 'Freischalten' });
  await offer.click();

  const consent = page.getByRole('switch', { name: 'Digitalen Empfang jetzt aktivieren' });
  const confirm = page.getByRole('button', { name: 'Bestätigen' });
  await expect(page.getByRole('heading', { level: 1, name: 'Digitale Post empfangen' })).toBeFocused();
  await expect(confirm).toBeDisabled();
  await expectAccessible(page);
  await consent.press('Space');
  // Space turns the switch on, and Enter on the same switch has to send the form. The confirm
  // button is never clicked.
  await consent.press('Enter');

  await expectMessage(page, 'Ab sofort erhalten Sie Ihre Dokumente in das App-Postfach');
  await expect(page.getByRole('heading', { level: 1, name: HELGA.name })).toBeVisible();
  await expect(offer).toHaveCount(0);
  // The comparison is exact: a second request or an additional field would fail it.
  expect(insurer.requests('POST customer-consents/postfach').map(({ body }) => body)).toEqual([
    {
      email: HELGA.eMail,
      keeInputData: { consent: true, gebDat: '19.12.1947', name: 'Winter', vertriebsweg: 'B', vorname: 'Helga' },
    },
  ]);
});
