import { Page, expect } from '@playwright/test';
import { Insurer } from './journey';

export const PASSWORD = 'Sommer2026';

export const title = (page: Page, name: string) => page.getByRole('heading', { level: 1, name });
export const code = (page: Page) => page.getByRole('textbox', { name: 'Bestätigungscode' });
export const finish = (page: Page) => page.getByRole('button', { name: 'Anmeldung abschließen' });

export async function enterCredentials(page: Page, eMail: string, password = PASSWORD): Promise<void> {
  const address = page.getByRole('textbox', { name: 'E-Mail-Adresse' });
  // A tap waits until nothing lies above the field any more.
  await address.click();
  await address.fill(eMail);
  await page.getByRole('textbox', { name: 'Passwort' }).fill(password);
  // With an installed clock the page is slower to notice the last letter than the next key follows.
  await expect(page.getByRole('button', { name: 'Anmelden' })).toBeEnabled();
  await page.keyboard.press('Enter');
}

export async function askForCode(page: Page, eMail: string): Promise<void> {
  await enterCredentials(page, eMail);
  // Once it has moved in, the page takes the focus for its title. A key that is pressed at that moment would be lost.
  await expect(title(page, 'Neue Anmeldung')).toBeFocused();
}

export async function enterCode(page: Page, text: string): Promise<void> {
  await code(page).fill(text);
  await expect(finish(page)).toBeEnabled();
  await code(page).press('Enter'); // the page may still be moving in, and take the focus for its title
}

export async function signIn(page: Page, insurer: Insurer, eMail: string): Promise<void> {
  await askForCode(page, eMail);
  await enterCode(page, insurer.world.codeFor(eMail)!);
}

/** Explains the timeline to everybody who has received an answer, at their first visit. */
export async function readPostboxNews(page: Page): Promise<void> {
  const news = page.getByRole('dialog', { name: 'Ihr Postfach wird jetzt noch übersichtlicher' });
  await news.getByRole('button', { name: 'schließen' }).click();
  await expect(news).toHaveCount(0);
}
