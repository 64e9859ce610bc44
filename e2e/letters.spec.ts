/*
 * Reads a settlement letter in the web mailbox, together with the submissions it answers, and
 * saves both as PDF. openSettlement seeds the papers, signs in and opens the letter, and savePdf
 * reads back what the browser has stored. Letter and submissions belong together through the claim
 * number in CLAIM, which is spread into each of them.
 */
import { readFile } from 'node:fs/promises';
import { PDFDocument } from '@cantoo/pdf-lib';
import { Page } from '@playwright/test';
import { FAILED_CALL, Insurer, expect, expectAccessible, test } from './journey';
import { readPostboxNews, signIn } from './mailbox-login';
import { press } from './pdf-submission';
import { MARA } from './registered-phone';

// The browser reports the gateway's word that a code was sent as a failed call.
test.use({ provokedError: FAILED_CALL });

/**
 * Taken from the parameter of seed, so it follows that signature. Accounts and papers are optional
 * there, and NonNullable removes the undefined before the next step into the type.
 */
type Papers = NonNullable<NonNullable<Parameters<Insurer['seed']>[0]['accounts']>[string]['papers']>;

const CLAIM = { claim: '004711' };
/**
 * A submission that is already settled under the shared claim. The list of photos has one entry,
 * so a value of 3 means one document with three pages, not three documents.
 */
const settled = (person: string, daysAgo: number, pages: number): Papers[number] => {
  return { ...CLAIM, sent: 'FINISHED_IM_SUCCESSFUL', person, photos: [pages], daysAgo };
};

/**
 * The card is looked up anew at each use, so the same locator serves before the letter is read and
 * after the return to the list.
 */
const letterCard = (page: Page) => page.getByRole('listitem').filter({ hasText: 'Ihre Leistungsabrechnung' }).first();

/** Mara reads her latest letter in the web mailbox, a settlement. */
async function openSettlement(open: (site: 'mailbox') => Promise<Page>, insurer: Insurer, bills: number[], answered: Papers = []) {
  // Sent today at midnight, and so later than the submissions, which lie days back. It starts
  // unread, which lets the first test see the mark disappear.
  const letter = { ...CLAIM, letter: 'Ihre Leistungsabrechnung', bills, daysAgo: 0, time: '00:00', unread: true };
  insurer.seed({ accounts: { [MARA.eMail]: { papers: [letter, ...answered] } } });
  const page = await open('mailbox');
  await signIn(page, insurer, MARA.eMail);
  await press(page, 'Ok');
  await page.getByRole('navigation').getByRole('button', { name: 'Postfach' }).click();
  await readPostboxNews(page);
  await expect(letterCard(page)).toContainText('ungelesen');
  await letterCard(page).getByRole('button').click();
  return page;
}

/** Presses a button that has the browser save a PDF. */
async function savePdf(page: Page, name: string) {
  // The download is awaited from before the press, as a quick one could otherwise be over before
  // anybody listens.
  const download = page.waitForEvent('download');
  await press(page, name);
  const file = await download;
  // The stored file is parsed, so a damaged or empty one fails here and the page count comes from
  // the PDF itself.
  const pdf = await PDFDocument.load(await readFile(await file.path()));
  return { name: file.suggestedFilename(), pages: pdf.getPageCount() };
}

test('shows a settlement with all that it answers, and saves from each submission its own documents', async ({ open, insurer }) => {
  const page = await openSettlement(open, insurer, [1120, 248.6], [settled('Mara Albrecht', 3, 3), settled('Ben Albrecht', 5, 1)]);
  // The first match is skipped. The second is the submission with three pages, whose day and id
  // are compared below.
  const [, newer] = insurer.world.account(MARA.eMail).submissions.filter(({ claimIds }) => claimIds.includes(CLAIM.claim));
  await expect(page.getByRole('heading', { name: 'Gesendetes Dokument' })).toHaveCount(2);
  // The sum of both bills in German notation: 1120 + 248.6 = 1368.6.
  await expect(page.getByText('1.368,60 EUR')).toBeVisible();
  const owner = page.getByText('Ben AlbrechtVollversicherung (412307856)');
  await expect(owner).toBeVisible();

  await press(page, '1. Dokument (3 Seiten)');
  // Written as in the file name, with two digits each for day and month.
  const day = new Date(newer!.receivedAt).toLocaleDateString('de-DE', { day: '2-digit', month: '2-digit', year: 'numeric' });
  expect(await savePdf(page, 'Speichern')).toEqual({ name: expect.stringContaining(`Dokumente_${day}`), pages: 3 });
  // One entry for each call for pages, true if it went to the chosen submission. The result [true]
  // therefore rules out both a second call and one for the documents of Ben.
  const asked = insurer.requests('GET submissions/*/receipts/*/pages').map(({ path }) => path.includes(`/${newer!.submissionId}/`));
  expect(asked).toEqual([true]);
  await expect(owner).toBeVisible();
  await expectAccessible(page);

  await press(page, 'zurück');
  await expect(letterCard(page)).not.toContainText('ungelesen');
});

test('lets a long settlement be read while the documents behind it are still on their way', async ({ open, insurer }) => {
  // Held before the letter opens, so that everything up to the lift happens without the documents.
  const receipts = insurer.change('GET submissions/*/receipts', { hang: true });
  // Forty bills with the amounts 20 to 59, enough that most of them lie outside the view.
  const bills = Array.from({ length: 40 }, (_, place) => 20 + place);
  const page = await openSettlement(open, insurer, bills, [settled('Mara Albrecht', 3, 2)]);
  await expect(page.getByRole('status').filter({ hasText: 'in Kürze angezeigt' })).toBeVisible();
  const invoices = page.getByRole('group', { name: 'Rechnungen' });
  await expect(invoices.getByRole('heading')).toHaveCount(40);
  // Two presses lead from the first invoice to the third. A ratio of 1 asks for its heading to be
  // wholly in view.
  await invoices.press('ArrowRight');
  await invoices.press('ArrowRight');
  await expect(page.getByRole('heading', { name: 'Rechnung (3/40)' })).toBeInViewport({ ratio: 1 });
  await press(page, 'Mehr erfahren');
  await press(page, 'Ok');
  receipts.lift();
  await expect(page.getByRole('heading', { name: 'Gesendetes Dokument' })).toBeVisible();
  await press(page, 'zurück');
  await expect(letterCard(page)).toBeVisible();
});

test('saves a settlement, and says so when the insurer has no PDF of it', async ({ open, insurer }) => {
  const page = await openSettlement(open, insurer, [100]);
  // A function and not a number, because it is asked again after the successful attempt. It counts
  // the tracking calls whose query mentions saveDocument.
  const saved = () => insurer.requests('GET tracking').filter(({ query }) => JSON.stringify(query).includes('saveDocument')).length;
  const message = page.getByText('Es ist ein Fehler aufgetreten');
  const refused = insurer.change('GET customer-documents/*', { status: 500 });
  const window = page.waitForEvent('popup');
  await press(page, 'PDF Leistungsabrechnung');
  // The window opened for the PDF must close by itself when the insurer refuses. Otherwise an
  // empty one would be left behind.
  await expect.poll(async () => (await window).isClosed()).toBe(true);
  await press(page, 'schließen');
  // The message of the first attempt has to be gone, so that the next one can be put down to the
  // second button.
  await expect(message).toHaveCount(0);
  await press(page, 'Pdf herunterladen');
  await expect(message).toBeVisible();
  expect(saved()).toBe(0);
  refused.lift();
  expect(await savePdf(page, 'Pdf herunterladen')).toEqual({ name: expect.stringContaining('Ihre Leistungsabrechnung'), pages: 1 });
  // The tracking call may reach the insurer after the download is complete, hence the poll. The
  // two refused attempts were not counted as saved.
  await expect.poll(saved).toBe(1);
});
