import { Page } from '@playwright/test';
import { FAILED_CALL, expect, expectAccessible, test } from './journey';

const MARA = 'mara.albrecht@example.org';

// Every refusal of the gateway, and even its word that a code was sent, is a failed call to the browser.
test.use({ provokedError: FAILED_CALL });

async function enterAccount(page: Page, eMail = MARA, password = 'Sommer2026') {
  await page.getByLabel('E-Mail-Adresse').fill(eMail);
  await page.getByLabel('Passwort', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Anmelden' }).click();
}

async function enterCode(page: Page, code: string) {
  await page.getByLabel('Bestätigungscode').fill(code);
  await page.getByRole('button', { name: 'Anmeldung abschließen' }).click();
}

test('registers a new phone with the e-mailed code and opens the home page', async ({ open, insurer }) => {
  const page = await open('phone');
  await expectAccessible(page);
  await enterAccount(page);
  await expect(page.getByText(`an ${MARA} gesendet. Bitte geben Sie den Code innerhalb von 30 Minuten ein.`)).toBeVisible();
  await expectAccessible(page);
  await enterCode(page, insurer.world.codeFor(MARA)!);
  await expect(page.getByRole('heading', { name: 'Mara Albrecht' })).toBeVisible();
  expect(new URL(page.url()).pathname).toBe('/tabs/home');
});
