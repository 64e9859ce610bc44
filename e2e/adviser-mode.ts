/*
 * Brings out the adviser switch, which the settings page does not show at first, and enters an
 * adviser's code where its field is open.
 */
import { Page, expect } from '@playwright/test';
import { openFromMenu } from './menu';

export const adviserSwitch = (page: Page) => page.getByRole('switch', { name: 'Fremdeinreichung', exact: true });
export const adviserCode = (page: Page) => page.getByRole('textbox', { name: 'VB-Code' });

/** Advisers know how to find their switch. */
export async function openAdviserSettings(page: Page): Promise<void> {
  await openFromMenu(page, 'Benutzerkonto', 'Weitere Einstellungen');
  const headline = page.getByRole('heading', { name: 'Voreinstellungen ändern' });
  await expect(headline).toBeVisible();
  await expect(adviserSwitch(page)).toHaveCount(0);
  // Nothing is awaited after the taps: if they had no effect, the next use of the switch would
  // fail instead.
  for (let tap = 0; tap < 5; tap++) {
    await headline.click();
  }
}

export async function enterAdviserCode(page: Page, code: string): Promise<void> {
  await adviserCode(page).fill(code);
  await adviserCode(page).press('Enter');
  await expect(adviserCode(page)).toHaveCount(0);
}
