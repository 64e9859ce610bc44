import { Page } from '@playwright/test';
import { Insurer, expect, expectAccessible, test } from './journey';
import { press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';

const HELGA = { eMail: 'helga.winter@example.org', name: 'Helga Winter' };

async function openPhone(open: (site: 'phone') => Promise<Page>, insurer: Insurer, owner = MARA): Promise<Page> {
  const page = await open('phone');
  await registerPhone(page, insurer, owner);
  return page;
}

/** The phone shows the message, and its owner taps it. */
async function tapMessage(page: Page, data: object): Promise<void> {
  await page.evaluate(`heltravaPreview.tap(${JSON.stringify({ body: 'Es gibt Neuigkeiten für Sie', data })})`);
}

const postbox = (page: Page) => page.getByRole('heading', { name: 'Postfach', exact: true });

test('a tapped message leads to the postbox, whatever lies above the page', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await signIn(page);
  await press(page, 'menü');
  const signOut = page.getByRole('button', { name: 'Abmelden' });
  await expect(signOut).toBeVisible();
  await tapMessage(page, { TARGET: 'DOCUMENT' });
  await expect(postbox(page)).toBeFocused();
  await expect(signOut).toBeHidden();

  await press(page, 'Startseite');
  await expect(page.getByRole('heading', { level: 1, name: MARA.name })).toBeVisible();
  await page.evaluate('heltravaPreview.back()');
  const question = page.getByText('Möchten Sie sich abmelden?');
  await expect(question).toBeVisible();
  await tapMessage(page, { TARGET: 'DOCUMENT' });
  await expect(postbox(page)).toBeVisible();
  await expect(question).toBeHidden();
});

test('a tapped message waits until its owner has left a form', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer, HELGA);
  await signIn(page);
  await press(page, 'Freischalten');
  const consent = page.getByRole('switch', { name: 'Digitalen Empfang jetzt aktivieren' });
  await consent.press('Space');
  await tapMessage(page, { TARGET: 'DOCUMENT' });
  await expect.poll(() => insurer.requests('GET customer-documents').length).toBeGreaterThan(1);
  await expect(consent).toBeChecked();
  await press(page, 'Abbrechen');
  await expect(postbox(page)).toBeVisible();
});

test('a tapped message keeps nobody from the app when the postbox cannot be read', async ({ open, insurer, page }) => {
  await page.clock.install();
  await openPhone(open, insurer);
  insurer.change('GET submissions', { hang: true });
  await tapMessage(page, { TARGET: 'SUBMISSION', SUBMISSION_ID: '1' });
  await signIn(page);
  // The login itself has come to its end, and forgets the password.
  await expect(page.locator('#passwordId')).toHaveValue('');
  await expect(page.getByText('Bitte warten')).toBeVisible();
  await expectAccessible(page);
  await page.clock.fastForward('00:15');
  await press(page, 'menü');
  await expect(page.getByRole('button', { name: 'Abmelden' })).toBeVisible();
});
