import { Page } from '@playwright/test';
import { FAILED_CALL, expect, expectAccessible, test } from './journey';
import { MARA, registerPhone, signIn } from './registered-phone';

const tabs = (page: Page) => page.getByRole('navigation', { name: 'Bereiche' });
/** Alone: while one page gives way to the next, both are there. */
const expectPage = (page: Page, title: string) => expect(page.getByRole('heading', { level: 1 })).toHaveText([title]);
const question = (page: Page) => page.getByRole('dialog', { name: 'Achtung!' });
const pressBack = (page: Page) => page.evaluate('heltravaPreview.back()');

async function enterApp(page: Page): Promise<void> {
  await signIn(page);
  await expectPage(page, 'Mara Albrecht,');
}

test('leads through the tabs and back, and signs out only when asked twice', async ({ open, insurer }) => {
  const page = await open('catalogue');
  await registerPhone(page, insurer, MARA);
  await enterApp(page);
  await expect(tabs(page).getByRole('button', { name: 'Startseite' })).toHaveAttribute('aria-current', 'page');
  await expectAccessible(page);

  await tabs(page).getByRole('button', { name: 'Vertrag' }).click();
  for (const next of ['contract/overview-1x1', 'contract/detail-1x1']) {
    await page.getByRole('button', { name: next }).click();
    await expectPage(page, next);
  }
  await page.getByRole('button', { name: 'zurück' }).click();
  await expectPage(page, 'contract/overview-1x1');
  await pressBack(page);
  await expectPage(page, 'contract');

  await pressBack(page);
  await expect(question(page)).toContainText('Möchten Sie sich abmelden?');
  await expectAccessible(page);
  await pressBack(page);
  await expect(question(page)).toHaveCount(0);
  await pressBack(page);
  await question(page).getByRole('button', { name: 'Ja' }).click();
  await page.getByRole('button', { name: 'Heltrava öffnen' }).click();
  await expect(page.getByRole('textbox', { name: 'E-Mail-Adresse' })).toHaveValue(MARA.eMail);
  await expect(page.locator('app-tabs')).toHaveCount(0);
});

test.describe('Without a network', () => {
  test.use({ provokedError: FAILED_CALL });

  test('signs out, and offers the login again when the network returns', async ({ open, insurer, context }) => {
    const page = await open('phone');
    await registerPhone(page, insurer, MARA);
    await enterApp(page);
    await page.getByRole('button', { name: 'menü' }).click();
    await context.setOffline(true);
    await page.getByRole('button', { name: 'Abmelden' }).click();
    await question(page).getByRole('button', { name: 'Ja' }).click();
    await expectPage(page, 'Es besteht keine Verbindung zum Internet');
    await context.setOffline(false);
    await expect(page.getByRole('textbox', { name: 'E-Mail-Adresse' })).toHaveValue(MARA.eMail);
  });
});

test('signs out a person who has gone away, whatever was open', async ({ open, insurer, page }) => {
  await page.clock.install();
  await open('phone');
  await registerPhone(page, insurer, MARA);
  await enterApp(page);
  await page.getByRole('button', { name: 'menü' }).click();
  await page.getByRole('button', { name: 'Sonstiges' }).click();
  await page.getByRole('button', { name: 'Versionsnummer' }).click();
  await expect(page.getByRole('dialog', { name: 'App Version' })).toBeVisible();
  await page.clock.fastForward('14:59');
  await page.mouse.move(5, 5);
  await page.clock.fastForward('14:59');
  await expect(page.getByRole('dialog', { name: 'App Version' })).toBeVisible();
  await page.clock.fastForward('00:02');
  await page.clock.fastForward('00:02');
  await expect(page.getByRole('textbox', { name: 'E-Mail-Adresse' })).toHaveValue(MARA.eMail);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('keeps the session alive with one call for each tick, also after three logins', async ({ open, insurer, page }) => {
  await page.clock.install();
  await open('phone');
  await registerPhone(page, insurer, MARA);
  const calls = () => insurer.requests('GET session-keep-alive').length;
  for (const _login of [1, 2]) {
    await enterApp(page);
    await pressBack(page);
    await question(page).getByRole('button', { name: 'Ja' }).click();
    await page.getByRole('button', { name: 'Heltrava öffnen' }).click();
  }
  await enterApp(page);
  expect(calls()).toBe(0);
  await page.clock.fastForward('04:40');
  await expect.poll(calls).toBe(1);
  await page.clock.fastForward('04:40');
  await expect.poll(calls).toBe(2);
});
