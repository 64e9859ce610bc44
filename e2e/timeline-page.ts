import { Locator, Page, expect } from '@playwright/test';

export const entries = (page: Page) => page.getByRole('listitem').filter({ has: page.locator('app-timeline-entry') });
export const tab = (page: Page, name: string) => page.getByRole('tab', { name });

/** Half a screenful further down. A busy page may pass an entry before it is seen, so the end leads back to the top. */
async function scrollOn(page: Page): Promise<void> {
  await page.locator('app-timeline ion-content').evaluate(async (content: HTMLElement & { getScrollElement(): Promise<Element> }) => {
    const area = await content.getScrollElement();
    const isAtEnd = area.scrollTop + area.clientHeight >= area.scrollHeight - 1;
    area.scrollTop = isAtEnd ? 0 : area.scrollTop + area.clientHeight / 2;
  });
}

/** The list holds only what is near the screen. */
export async function scrollTo(page: Page, entry: Locator): Promise<void> {
  await expect(async () => {
    await scrollOn(page);
    await expect(entry).toBeInViewport({ timeout: 200 });
  }).toPass({ intervals: [0] });
  await entry.scrollIntoViewIfNeeded();
}
