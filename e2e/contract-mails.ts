import { Page, expect } from '@playwright/test';

/** Asked after every activation: whether contract documents may come by e-mail. */
export async function expectQuestionAboutMails(page: Page): Promise<void> {
  // Alone: while one page gives way to the next, both are there.
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(['Einwilligung in elektronische Vertragskommunikation']);
}

export async function goOnWithoutMails(page: Page): Promise<void> {
  await expectQuestionAboutMails(page);
  await page.getByRole('button', { name: 'Abschließen' }).click();
}
