/*
 * Follows a paper from the camera to the insurer when it answers questions or is refused. The
 * helpers build on each other: openPhone signs in, openOutbox and openQuestions walk to the entry
 * in the postbox, and photographNewPaper leads into photographAndSend, which also serves for
 * answers to questions. What the tests prove in the end comes from the requests that the insurer
 * has recorded, not from the screen alone.
 */
import { Page } from '@playwright/test';
import { readableTraces, restart } from './browser-storage';
import { FAILED_CALL, Insurer, expect, expectAccessible, expectMessage, test } from './journey';
import { chooseMara, press, recordPdf } from './pdf-submission';
import { photographInvoice, takeAsPage } from './photographed-invoice';
import { MARA, registerPhone, signIn } from './registered-phone';

const closeNotice = (page: Page) => page.getByText('(Fehlercode 999)').click();
/**
 * A list item has to contain a timeline entry and the text as well. The locator is evaluated anew
 * at each use, so the same constant can count 1, then 2, then 0 entries as the list changes.
 */
const entries = (page: Page, hasText: string) => page.getByRole('listitem').filter({ has: page.locator('app-timeline-entry'), hasText });

async function openPhone(open: (site: 'phone') => Promise<Page>, insurer: Insurer): Promise<Page> {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  return page;
}

/**
 * Looks for the button inside the navigation, since the word also appears elsewhere, for example
 * as a heading.
 */
async function openOutbox(page: Page): Promise<void> {
  await page.getByRole('navigation').getByRole('button', { name: 'Postfach' }).click();
  await page.getByRole('tab', { name: 'Ausgang' }).click();
}

/**
 * Needs exactly one entry with this text and one button in it; with more, the click fails because
 * Playwright does not choose between several matches. The heading at the end makes sure that the
 * questions are there before the caller goes on.
 */
async function openQuestions(page: Page): Promise<void> {
  await openOutbox(page);
  await entries(page, 'Wir haben noch Rückfragen').getByRole('button').click();
  await press(page, 'Rückfragen jetzt beantworten');
  await expect(page.getByRole('heading', { name: 'Seite nicht lesbar' })).toBeVisible();
}

/** One page. The camera is open already. */
async function photographAndSend(page: Page): Promise<void> {
  await page.getByLabel('Bilddatei').setInputFiles(await photographInvoice(page));
  await takeAsPage(page);
  await expect(page.getByRole('heading', { name: 'Ist alles gut erkennbar?' })).toBeVisible();
  // This ends the paper with a single page; "Ja" at this place would ask for another photograph.
  await press(page, 'Nein');
  await press(page, 'Dokumente absenden');
}

/**
 * Starts from the tabs and not from the questions, so the paper has no tie to an earlier
 * submission.
 */
async function photographNewPaper(page: Page): Promise<void> {
  await press(page, 'Senden');
  await chooseMara(page);
  await press(page, 'Foto / Barcode');
  await press(page, 'Jetzt fotografieren');
  await photographAndSend(page);
}

// Three attempts follow each other: one for the questions that is broken off, one new paper that
// has nothing to do with them, and one real answer. Only the last may settle the questions.
test('counts as an answer to the insurer’s questions only what was photographed for them', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await openQuestions(page);
  await expectAccessible(page);
  await press(page, 'Fotografieren und neu senden');
  await chooseMara(page);
  await press(page, 'Abbrechen');
  // Breaking off leads back to the questions, not to the postbox.
  await expect(page.getByRole('heading', { name: 'Seite nicht lesbar' })).toBeVisible();
  await press(page, 'Schließen und später bearbeiten');
  await press(page, 'zurück');

  await photographNewPaper(page);
  await expectMessage(page, 'Dokumente wurden gesendet');
  await openQuestions(page);
  await press(page, 'Fotografieren und neu senden');
  await chooseMara(page);
  // Set after the first paper has arrived, so that this upload alone stays under way. Set earlier,
  // it would hold back the new paper too, and the message above would never come.
  const upload = insurer.change('POST submissions', { hang: true });
  await photographAndSend(page);

  // Until that has arrived, nobody can send it once more, or close the questions.
  await openQuestions(page);
  const refusal = page.getByText('Sie haben noch nicht gesendete Dokumente.');
  await press(page, 'Fotografieren und neu senden');
  // The click waits for the first refusal and deals with it, so that the check after "Rückfragen
  // schließen" looks at the second one.
  await refusal.click();
  await press(page, 'Schließen und später bearbeiten');
  await press(page, 'Rückfragen schließen');
  await expect(refusal).toBeVisible();
  // With the upload done, the refusal goes away and the questions count as settled, without the
  // person tapping again.
  upload.lift();
  await expectMessage(page, 'Dokumente wurden gesendet');
  await expect(refusal).toHaveCount(0);
  await press(page, 'Rückfragen nochmal anzeigen');
  await expect(page.getByRole('button', { name: 'Dokument (1 Seite)', exact: true })).toHaveAttribute('aria-expanded', 'false');
  await press(page, 'Details schließen');
  await press(page, 'zurück');
  await expect(entries(page, 'Sie haben unsere Rückfragen erledigt')).toBeVisible();
  // The account holds several submissions by now; the one with questions is the one that the
  // answer must refer to.
  const { submissionId } = insurer.world.account(MARA.eMail).submissions.find(({ questions }) => questions.length > 0)!;
  // Lists the reference of each upload in the order of sending. The new paper has none and gives
  // undefined, the answer carries the id of the questioned submission, hence [undefined,
  // submissionId].
  const sent = insurer.requests('POST submissions').map(({ body }) => (body as { referenceSubmissionId?: string }).referenceSubmissionId);
  expect(sent).toEqual([undefined, submissionId]);
});

test.describe('when the insurer refuses documents', () => {
  test.use({ provokedError: FAILED_CALL });

  test('a person discards some and sends the others', async ({ open, insurer }) => {
    // Without answers in the postbox nothing has to be explained in the middle of the journey.
    insurer.seed({ accounts: { [MARA.eMail]: { letters: [] } } });
    const page = await openPhone(open, insurer);
    // Set without a limit, so both the photograph and the PDF are refused until it is lifted.
    const refusal = insurer.change('POST submissions', { status: 400 });
    const failed = entries(page, 'Versandversuch');
    await photographNewPaper(page);
    await expect(failed).toHaveCount(1);
    // The notice has to go before the next paper is recorded, and again before the list is used.
    await closeNotice(page);
    await recordPdf(page);
    await press(page, 'Dokumente absenden');
    await expect(failed).toHaveCount(2);
    await closeNotice(page);

    // The photograph was sent first but stands last, as its single page shows; the PDF above it
    // has two.
    await failed.last().getByRole('button').first().click();
    await expect(page.getByText('1. Dokument (1 Seite)')).toBeVisible();
    await expectAccessible(page);
    // Searches what the app has stored for a word that goes along with a kept photograph. It must
    // be found before the discarding, or its absence afterwards would mean nothing.
    const isPhotographKept = async () => (await readableTraces(page)).includes('detectionResult');
    expect(await isPhotographKept()).toBe(true);
    await press(page, 'Einreichung verwerfen');
    await press(page, 'Ja');
    await expect(failed).toHaveCount(1);
    // Polled, because the stored data may disappear a little later than the entry in the list.
    await expect.poll(isPhotographKept).toBe(false);

    // Lifted before the second attempt; otherwise "Erneut senden" would meet the same 400.
    refusal.lift();
    await failed.getByRole('button').first().click();
    await expect(page.getByText('1. Dokument (2 Seiten)')).toBeVisible();
    await press(page, 'Erneut senden');
    await expect(entries(page, 'Wir haben Ihr Anliegen erhalten')).toBeVisible();
    // After a restart the list can no longer come from memory. The PDF must still count as
    // received, and no failed attempt may return.
    await restart(page);
    await signIn(page);
    await openOutbox(page);
    await expect(entries(page, 'Wir haben Ihr Anliegen erhalten')).toBeVisible();
    await expect(failed).toHaveCount(0);
    // Leaves out the refused attempts. The expected array has one element, so the test also fails
    // if the discarded photograph was sent after all or the PDF arrived twice.
    const received = insurer.requests('POST submissions').filter(({ status }) => status !== 400);
    expect(received).toMatchObject([{ body: { receipts: [{ type: 'PDF' }] } }]);
  });
});
