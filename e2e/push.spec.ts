/*
 * Checks where a tap on a push message leads while the app is in different states: under an open
 * menu or question, on another paper, in a half-filled form and before the login. Each test brings
 * the phone into its state, calls tapMessage with a target, and then looks at what is on screen.
 * The insurer fixture plays the server; a hanging answer holds a moment still that would otherwise
 * pass too quickly to check.
 */
import { Page } from '@playwright/test';
import { Insurer, expect, expectAccessible, test } from './journey';
import { press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';

const HELGA = { eMail: 'helga.winter@example.org', name: 'Helga Winter' };

/**
 * Registers the phone but leaves the login to the caller, because one test taps its message before
 * anybody has signed in.
 */
async function openPhone(open: (site: 'phone') => Promise<Page>, insurer: Insurer, owner = MARA): Promise<Page> {
  const page = await open('phone');
  await registerPhone(page, insurer, owner);
  return page;
}

/** The phone shows the message, and its owner taps it. */
async function tapMessage(page: Page, data: object): Promise<void> {
  // The script is handed over as text, so the payload has to be written into it as a literal;
  // JSON.stringify also quotes ids and keys.
  await page.evaluate(`heltravaPreview.tap(${JSON.stringify({ body: 'Es gibt Neuigkeiten für Sie', data })})`);
}

/**
 * Without exact, a heading that merely contains the word would match as well.
 */
const postbox = (page: Page) => page.getByRole('heading', { name: 'Postfach', exact: true });

test('a tapped message leads to the postbox, whatever lies above the page', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await signIn(page);
  await press(page, 'menü');
  const signOut = page.getByRole('button', { name: 'Abmelden' });
  await expect(signOut).toBeVisible();
  await tapMessage(page, { TARGET: 'DOCUMENT' });
  await expect(postbox(page)).toBeFocused();
  await expect(signOut).toBeHidden();

  await press(page, 'Startseite');
  await expect(page.getByRole('heading', { level: 1, name: MARA.name })).toBeVisible();
  await page.evaluate('heltravaPreview.back()');
  const question = page.getByText('Möchten Sie sich abmelden?');
  await expect(question).toBeVisible();
  await tapMessage(page, { TARGET: 'DOCUMENT' });
  await expect(postbox(page)).toBeVisible();
  await expect(question).toBeHidden();
});

test('a tapped message leads from one paper to another, which is seen only when all of it is there', async ({ open, insurer }) => {
  // The two papers differ in the person alone, so the name on the page tells which of them is
  // shown.
  const papers = ['Mara Albrecht', 'Tom Albrecht'].map(person => ({ sent: 'IM_SUCCESSFUL', person, photos: [1], daysAgo: 0 }));
  insurer.seed({ accounts: { [MARA.eMail]: { papers } } });
  const page = await openPhone(open, insurer);
  await signIn(page);
  await press(page, 'Postfach');
  // The ids are known only after seeding. The last two submissions are taken in the order of the
  // names above: Mara first, then Tom.
  const [marasId, tomsId] = insurer.world
    .account(MARA.eMail)!
    .submissions.slice(-2)
    .map(({ submissionId }) => submissionId);
  const paper = page.locator('app-submission-overview');
  await tapMessage(page, { TARGET: 'SUBMISSION', SUBMISSION_ID: marasId });
  await expect(paper.getByText('Mara Albrecht')).toBeVisible();
  // Opens the document of the first paper, so that the check for a closed one further down proves
  // that this state does not pass over to the second paper.
  await press(page, '1. Dokument (1 Seite)');

  // Has to hang before the tap. The poll then shows that Tom's receipts have been asked for, while
  // Mara's paper must still be visible.
  const silence = insurer.change('GET submissions/*/receipts', { hang: true });
  await tapMessage(page, { TARGET: 'SUBMISSION', SUBMISSION_ID: tomsId });
  await expect.poll(() => insurer.requests(`GET submissions/${tomsId}/receipts`).length).toBe(1);
  await expect(paper.getByText('Mara Albrecht')).toBeVisible();
  silence.lift();
  await expect(paper.getByText('Tom Albrecht')).toBeVisible();
  await expect(page.getByRole('button', { name: '1. Dokument (1 Seite)' })).toHaveAttribute('aria-expanded', 'false');
  await press(page, 'zurück');
  await expect(postbox(page)).toBeVisible();
});

test('a tapped message waits until its owner has left a form', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer, HELGA);
  await signIn(page);
  await press(page, 'Freischalten');
  const consent = page.getByRole('switch', { name: 'Digitalen Empfang jetzt aktivieren' });
  await consent.press('Space');
  await tapMessage(page, { TARGET: 'DOCUMENT' });
  // Waits for a second request, a sign that the app has begun to act on the message. Checked
  // earlier, the untouched switch would prove nothing.
  await expect.poll(() => insurer.requests('GET customer-documents').length).toBeGreaterThan(1);
  await expect(consent).toBeChecked();
  await press(page, 'Abbrechen');
  await expect(postbox(page)).toBeVisible();
});

test('a tapped message keeps nobody from the app when the postbox cannot be read', async ({ open, insurer, page }) => {
  // The fake clock comes before the app is opened, so that the timers of the app run on it.
  await page.clock.install();
  await openPhone(open, insurer);
  // This is never lifted. The app itself has to give up waiting once the clock has jumped 15
  // seconds ahead.
  insurer.change('GET submissions', { hang: true });
  await tapMessage(page, { TARGET: 'SUBMISSION', SUBMISSION_ID: '1' });
  await signIn(page);
  // The login itself has come to its end, and forgets the password.
  await expect(page.locator('#passwordId')).toHaveValue('');
  await expect(page.getByText('Bitte warten')).toBeVisible();
  await expectAccessible(page);
  await page.clock.fastForward('00:15');
  await press(page, 'menü');
  await expect(page.getByRole('button', { name: 'Abmelden' })).toBeVisible();
});
