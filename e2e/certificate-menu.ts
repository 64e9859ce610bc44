/*
 * Leads from the contract tab to the form for one kind of certificate, and reads afterwards what
 * was received by the insurer and what the outbox lists.
 */
import { Page } from '@playwright/test';
import { Insurer, expect } from './journey';
import { press } from './pdf-submission';
import { entries, tab } from './timeline-page';

export const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
/** What the insurer has received. */
export const requests = (insurer: Insurer) => insurer.requests('POST service-requests').map(({ body }) => body);

export async function expectInOutbox(page: Page, count: number): Promise<void> {
  // Waits for the right tab first; otherwise a count of 0 would also pass on a page that has no
  // entries at all.
  await expect(tab(page, 'Ausgang')).toHaveAttribute('aria-selected', 'true');
  await expect(entries(page).filter({ hasText: /Ihre Anfrage.*Wir haben Ihr Anliegen erhalten/ })).toHaveCount(count);
}

/** Until the contracts are there, the tab says so and stays. */
export async function openCertificates(page: Page, firstPage: string): Promise<void> {
  await press(page, 'Vertrag');
  await expect(async () => {
    // Short limits let a click that came too early be repeated.
    await page.getByRole('button', { name: /Bescheinigungen/ }).click({ timeout: 1000 });
    await expect(heading(page, firstPage)).toBeVisible({ timeout: 1000 });
  }).toPass();
}

export async function openKind(page: Page, kind: string): Promise<void> {
  await openCertificates(page, 'Bescheinigungen und Formulare');
  await press(page, /Bescheinigung anfordern/);
  // The name is read as a pattern, so signs such as brackets would need escaping.
  await press(page, new RegExp(kind));
  // The list must be gone before the caller looks for fields of the form.
  await expect(heading(page, 'Bescheinigungen anfordern')).toHaveCount(0);
}
