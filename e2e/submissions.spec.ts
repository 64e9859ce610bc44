/*
 * Walks through what a person can do with documents already sent, in a browser against a simulated
 * insurer. Each test seeds its papers, lets openOutbox register the phone, sign in and switch to
 * the outbox, and then finds its entry by the date shown on it. The insurer object plays two
 * parts: it holds back or refuses answers while a test looks at the page, and it keeps the
 * requests that arrived, so that they can be counted.
 */
import { Page } from '@playwright/test';
import type { Paper } from '../insurer/data/papers.mjs';
import { Insurer, expect, expectAccessible, test } from './journey';
import { press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';

const ASKED_BACK = { sent: 'IM_FAILED', photos: [1], unread: true };

async function openOutbox(open: (site: 'phone') => Promise<Page>, insurer: Insurer, ...papers: Paper[]): Promise<Page> {
  insurer.seed({ accounts: { [MARA.eMail]: { papers } } });
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  await press(page, 'Postfach');
  await page.getByRole('tab', { name: 'Ausgang' }).click();
  return page;
}

/**
 * An entry is found by its day alone, and `first()` settles for the topmost button, so papers that
 * a test tells apart need different values of daysAgo.
 */
const card = (page: Page, day: string) => page.locator('app-timeline-entry').filter({ hasText: day }).getByRole('button').first();
const paper = (page: Page) => page.locator('app-submission-overview');

/**
 * `setDate` rolls over the start of a month: on the 1st, one day back sets day 0, which is the
 * last day of the month before.
 */
function dayBefore(days: number): string {
  const day = new Date();
  day.setDate(day.getDate() - days);
  return day.toLocaleDateString('de-DE', { day: '2-digit', month: '2-digit', year: 'numeric' });
}

test.describe('when the insurer asks back', () => {
  test.use({ provokedError: /^Failed to load resource|The decision was not stored/ });

  test('a person closes the questions about the documents in sight, and sees whether that was accepted', async ({
    open,
    insurer,
    page,
  }) => {
    await page.clock.install();
    await openOutbox(
      open,
      insurer,
      { ...ASKED_BACK, person: 'Mara Albrecht', daysAgo: 1 },
      { ...ASKED_BACK, person: 'Tom Albrecht', daysAgo: 0 },
    );
    // Relies on the seeded papers standing last in the account, in the order in which they were
    // passed.
    const [maras, toms] = insurer.world
      .account(MARA.eMail)
      .submissions.slice(-2)
      .map(({ submissionId }) => submissionId);

    // What is new about the first documents is still on its way when the second ones are opened.
    const list = insurer.change('GET submissions', { hang: true });
    await card(page, dayBefore(1)).click();
    await expect(paper(page).getByText('Mara Albrecht')).toBeVisible();
    const receipts = insurer.change('GET submissions/*/receipts', { hang: true }, { when: ({ path }) => path.includes(`/${maras}/`) });
    list.lift();
    const countReceipts = () => insurer.requests(`GET submissions/${maras}/receipts`).length;
    // Opening the documents asked once, and the released list makes the app ask again. Waiting for
    // the second request ensures that an answer is still pending when the page is left.
    await expect.poll(countReceipts).toBe(2);
    await press(page, 'zurück');
    await card(page, dayBefore(0)).click();
    await expect(paper(page).getByText('Tom Albrecht')).toBeVisible();
    receipts.lift();

    const refusal = insurer.change('PUT submissions/*', { status: 500 });
    await press(page, 'Rückfragen schließen');
    await press(page, 'Ja');
    const decisions = () => insurer.requests('PUT submissions/*').length;
    // The app repeats a failed decision by itself: request 1 comes at once, request 2 within 5
    // more seconds, request 3 within another 10, and the message is expected after a last 15.
    for (const [attempt, pause] of [5, 10, 15].entries()) {
      await expect.poll(decisions).toBe(attempt + 1);
      await page.clock.runFor(pause * 1000);
    }
    await expect(page.getByText('Bitte versuchen Sie es nochmal.')).toBeVisible();
    await expectAccessible(page);
    refusal.lift();

    await press(page, 'Rückfragen schließen');
    await press(page, 'Ja');
    await expect(page.getByRole('heading', { name: 'Beendet' })).toBeVisible();
    await expect(paper(page).getByText('Tom Albrecht')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Rückfragen nochmal anzeigen' })).toBeVisible();
    // Refused attempts count here as well. One decision about the first documents, caused by their
    // late receipts, would add a second id to the set.
    expect(new Set(insurer.requests('PUT submissions/*').map(({ body }) => body.submissionId))).toEqual(new Set([toms]));
  });
});

test('documents that wait for too long can be marked as done', async ({ open, insurer }) => {
  const page = await openOutbox(open, insurer, { sent: 'RECEIVED', barcodes: 1, daysAgo: 40 });
  await page.locator('app-timeline-entry').getByText(dayBefore(40)).click();
  await press(page, /Als "erledigt" markieren/);
  await expect(page.getByRole('heading', { name: 'Als "erledigt" markiert' })).toBeVisible();
  await expect(page.getByRole('button', { name: /Als "erledigt" markieren/ })).toHaveCount(0);
  await press(page, 'zurück');
  await expect(page.getByRole('tab', { name: 'Ausgang' })).toHaveAttribute('aria-selected', 'true');
  await expect(card(page, dayBefore(40))).toContainText('erledigt');
});

test('the last of thirty pages opens at full size with the first tap', async ({ open, insurer }) => {
  const page = await openOutbox(open, insurer, { sent: 'IM_SUCCESSFUL', photos: [30], daysAgo: 0 });
  await card(page, dayBefore(0)).click();
  await press(page, '1. Dokument (30 Seiten)');
  await page.getByRole('button', { name: /Seite 30/ }).press('Enter');
  await expect(page.getByRole('img', { name: 'Seite 30' })).toBeVisible();
  // Goes back through a global object of the page. This has to close the viewer alone, so the
  // document beneath is still expanded.
  await page.evaluate('heltravaPreview.back()');
  await expect(page.getByRole('dialog', { name: 'Seiten ansehen' })).toHaveCount(0);
  await expect(page.getByRole('button', { name: '1. Dokument (30 Seiten)' })).toHaveAttribute('aria-expanded', 'true');
});
