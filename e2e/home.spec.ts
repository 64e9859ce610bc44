import { Page } from '@playwright/test';
import { expect, expectAccessible, test } from './journey';
import { MARA, registerPhone, signIn } from './registered-phone';

const newsCard = (page: Page) => page.getByRole('button', { name: 'Raus ins Freie' });

test('tells what has happened in the postbox, and which news are still to be read', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  await expect(page.getByRole('button', { name: /^Postfach Es gibt (eine )?Neuigkeit/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /^[1-9]\d* Rückfragen? zu Dokumenten$/ })).toBeVisible();
  await expectAccessible(page);

  await expect(newsCard(page)).toContainText('Neu');
  await newsCard(page).click();
  await expect(page.getByRole('heading', { name: 'Raus ins Freie' })).toBeVisible();
  await expect(page.getByText('Lesedauer 1 Minute')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'zurück' }).click();
  await expect(newsCard(page)).toBeVisible();
  await expect(newsCard(page)).not.toContainText('Neu');
});

test('tells a new customer how to finish the registration', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, { eMail: 'lena.hartwig@example.org', name: 'Lena Hartwig' });
  await signIn(page);
  const hint = page.getByText('Hierzu erhalten Sie in Kürze einen Freischaltcode per Post.');
  await expect(hint).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'schließen', exact: true }).click();
  await expect(hint).toHaveCount(0);
});
