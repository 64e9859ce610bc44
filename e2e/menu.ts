import { Page } from '@playwright/test';

export type MenuGroup = 'Benutzerkonto' | 'Hilfe & Kontakt' | 'Sonstiges';

/** From a page with the menu button. A group that is still open from the last time stays so. */
export async function openFromMenu(page: Page, group: MenuGroup, entry: string): Promise<void> {
  await page.getByRole('button', { name: 'menü', exact: true }).click();
  const header = page.getByRole('button', { name: new RegExp(`^${group} (öffnen|schließen)$`) });
  if ((await header.getAttribute('aria-expanded')) === 'false') {
    await header.click();
  }
  await page.getByRole('button', { name: entry, exact: true }).click();
}
