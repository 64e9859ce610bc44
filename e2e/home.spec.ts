/*
 * Looks at the home page of the phone app as different customers meet it: one with post, questions
 * and unread news, and one whose registration is not finished. It also drags the news with the
 * mouse, to see that moving a card is not taken for pressing it.
 */
import { Page } from '@playwright/test';
import { expect, expectAccessible, test } from './journey';
import { MARA, registerPhone, signIn } from './registered-phone';

const newsCard = (page: Page) => page.getByRole('button', { name: 'Raus ins Freie' });

test('tells what has happened in the postbox, and which news are still to be read', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  await expect(page.getByRole('button', { name: /^Postfach Es gibt (eine )?Neuigkeit/ })).toBeVisible();
  // The number must be at least 1 and have no leading zero: "1 Rückfrage zu Dokumenten" and "12
  // Rückfragen zu Dokumenten" match, "0 Rückfragen zu Dokumenten" does not.
  await expect(page.getByRole('button', { name: /^[1-9]\d* Rückfragen? zu Dokumenten$/ })).toBeVisible();
  await expectAccessible(page);

  await expect(newsCard(page)).toContainText('Neu');
  await newsCard(page).click();
  await expect(page.getByRole('heading', { name: 'Raus ins Freie' })).toBeVisible();
  await expect(page.getByText('Lesedauer 1 Minute')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'zurück' }).click();
  // The card has to be back first; only then does the missing 'Neu' say that the news counts as
  // read.
  await expect(newsCard(page)).toBeVisible();
  await expect(newsCard(page)).not.toContainText('Neu');
});

for (const reducedMotion of ['no-preference', 'reduce'] as const) {
  test(`news moved with the mouse stay closed (reduced motion: ${reducedMotion})`, async ({ open, insurer, page: window }) => {
    await window.emulateMedia({ reducedMotion });
    await window.setViewportSize({ width: 390, height: 844 });
    const page = await open('phone');
    await registerPhone(page, insurer, MARA);
    await signIn(page);
    const [first, second] = [0, 1].map(index => page.locator('app-news-slide').nth(index));
    const title = (await second!.locator('.title').textContent())!;
    await first!.scrollIntoViewIfNeeded();
    const { x, y, width, height } = (await first!.boundingBox())!;
    const belowItsText = y + height - 4;
    // Drags from 4 pixels inside the right edge to 30 pixels inside the left one. For a card at x
    // = 20 that is 300 wide, this means from 316 to 50. The five steps give the page movements in
    // between, as a hand would.
    await page.mouse.move(x + width - 4, belowItsText);
    await page.mouse.down();
    await page.mouse.move(x + 30, belowItsText, { steps: 5 });
    await page.mouse.up();
    await expect(first!).not.toBeInViewport();
    await second!.click();
    // The heading must be that of the second card. If the drag had opened the first news, another
    // title would be in sight.
    await expect(page.getByRole('heading', { name: title })).toBeInViewport();
  });
}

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
