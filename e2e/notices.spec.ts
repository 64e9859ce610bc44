import { Page } from '@playwright/test';
import { restart } from './browser-storage';
import { expect, expectAccessible, test } from './journey';
import { MARA, registerPhone, signIn } from './registered-phone';

const notice = (page: Page, name: string) => page.getByRole('dialog', { name });

// The journey starts the app several times.
test.describe.configure({ timeout: 90_000 });

test('shows the notice of the insurer after the login until its reader has had enough of it', async ({ open, insurer }) => {
  insurer.seed({ announced: 'closable' });
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  const quickLogin = notice(page, 'Schneller angemeldet');
  await expect(quickLogin).toBeVisible();
  // A screen reader tells what has the focus.
  await expect(quickLogin).toBeFocused();
  await expectAccessible(page);
  await page.keyboard.press('Escape');
  await expect(quickLogin).toBeHidden();

  await restart(page);
  await signIn(page);
  await quickLogin.getByRole('checkbox', { name: 'Hinweis nicht mehr anzeigen' }).check();
  await quickLogin.getByRole('button', { name: 'Schließen', exact: true }).click();
  await expect(quickLogin).toBeHidden();

  await restart(page);
  insurer.seed({ announced: 'all' });
  await signIn(page);
  const disturbance = notice(page, 'Wir sind zurzeit schwer erreichbar');
  await expect(disturbance).toBeVisible();
  await expect(disturbance.getByRole('checkbox')).toHaveCount(0);
  await disturbance.getByRole('button', { name: 'Schließen', exact: true }).click();
  await expect(disturbance).toBeHidden();

  await restart(page);
  insurer.seed({ announced: 'closable' });
  await signIn(page);
  const isRead = () => insurer.requests().filter(({ path }) => path.includes('schnelle-anmeldung')).length;
  await expect.poll(isRead).toBe(3);
  await page.waitForTimeout(1500);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
