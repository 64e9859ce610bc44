/*
 * Checks which dialogs and messages stand before a reader, in which order they come and what ends
 * them. Each test seeds what the insurer announces, if anything, before the login that has to show
 * it, and then goes on as the reader would. The phone journeys register a person before signing
 * in, while the mailbox journey uses the login with a code, which is imported under another name
 * because both are called signIn. Where a dialog must not come, most checks wait a fixed time
 * first, since a late one would otherwise go unnoticed.
 */
import { Page } from '@playwright/test';
import { restart } from './browser-storage';
import { FAILED_CALL, expect, expectAccessible, test } from './journey';
import { readPostboxNews, signIn as signInToMailbox } from './mailbox-login';
import { choosePdf, press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';

/**
 * A string matches any part of the accessible name, regardless of case, so the beginning of a
 * longer title is enough.
 */
const notice = (page: Page, name: string) => page.getByRole('dialog', { name });

test('shows the notice of the insurer after the login until its reader has had enough of it', async ({ open, insurer }) => {
  insurer.seed({ announced: 'closable' });
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  const quickLogin = notice(page, 'Schneller angemeldet');
  await expect(quickLogin).toBeVisible();
  // A screen reader tells what has the focus. On a slow machine that is a button of the notice.
  await expect.poll(() => quickLogin.evaluate(dialog => dialog.contains(document.activeElement))).toBe(true);
  await expectAccessible(page);
  // Closing with the key leaves the checkbox unticked, so the notice has to come back after the
  // restart below.
  await page.keyboard.press('Escape');
  await expect(quickLogin).toBeHidden();

  await restart(page);
  await signIn(page);
  // This tick is what the last part of the test relies on: the same notice is announced again
  // there and must stay away.
  await quickLogin.getByRole('checkbox', { name: 'Hinweis nicht mehr anzeigen' }).check();
  await quickLogin.getByRole('button', { name: 'Schließen', exact: true }).click();
  await expect(quickLogin).toBeHidden();

  await restart(page);
  insurer.seed({ announced: 'all' });
  await signIn(page);
  const disturbance = notice(page, 'Wir sind zurzeit schwer erreichbar');
  await expect(disturbance).toBeVisible();
  // This notice offers no way to silence it, unlike the closable one.
  await expect(disturbance.getByRole('checkbox')).toHaveCount(0);
  await disturbance.getByRole('button', { name: 'Schließen', exact: true }).click();
  await expect(disturbance).toBeHidden();

  await restart(page);
  insurer.seed({ announced: 'closable' });
  await signIn(page);
  // Counts over the whole test. The first, second and fourth login happen while the closable
  // notice is announced, the third does not, which makes 3. Waiting for that number ensures that
  // the notice has been asked for again before its absence is checked.
  const isRead = () => insurer.requests().filter(({ path }) => path.includes('schnelle-anmeldung')).length;
  await expect.poll(isRead).toBe(3);
  // An expected count of 0 is met at once if no dialog is open yet, so a late one needs time to
  // appear first.
  await page.waitForTimeout(1500);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('explains where answers of the insurer are found, and shows the first one', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, { ...MARA, isNewToAnswers: true });
  await signIn(page);
  await press(page, 'Postfach');
  // The same dialog that readPostboxNews closes. Here its other button is taken, which has to lead
  // to the settlement itself.
  await notice(page, 'Ihr Postfach wird jetzt noch übersichtlicher').getByRole('button', { name: 'Abrechnung anzeigen' }).click();
  await expect(page.getByRole('heading', { name: 'Ihre Einreichung' })).toBeVisible();
  await expect(page.locator('app-settlement-overview-entry')).toBeVisible();
});

test('answers a tap at once while a message stays in sight, which is there again afterwards', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  await page.getByRole('button', { name: 'Startseite' }).waitFor();
  const message = page.getByText('Wir haben eine Rückfrage zu Ihren Dokumenten.');
  // As a string the call is evaluated in the page, where the global exists, and the type checker
  // has no need to know it.
  await page.evaluate(`heltravaPreview.push({ body: 'Wir haben eine Rückfrage zu Ihren Dokumenten.', data: {} })`);
  await expect(message).toBeVisible();
  await press(page, 'menü');
  await press(page, 'Abmelden');
  await expect(notice(page, 'Achtung!')).toBeVisible();
  // The message gives way while the question is open. Answering with no brings it back, without a
  // second push.
  await expect(message).toBeHidden();
  await expectAccessible(page);
  await press(page, 'Nein');
  await expect(message).toBeVisible();
});

test('explains the app only on its first page, and tells everything else afterwards, but not what a page has to say', async ({
  open,
  insurer,
}) => {
  insurer.seed({ announced: 'all' });
  const page = await open('phone');
  await registerPhone(page, insurer, { ...MARA, isNew: true });
  await signIn(page);
  // As soon as the button is there: a second later the tour would begin.
  await page.waitForFunction(() => {
    // Looking and clicking happen in one step inside the page, with no round trip between them.
    // The function is repeated until it returns true: as long as the button is missing or the app
    // is inert it returns false, and the first time it finds the button it clicks and ends the
    // wait, so there is just one click.
    const plus = document.querySelector<HTMLElement>('ion-app:not([inert]) button[aria-label=Senden]');
    plus?.click();
    return plus !== null;
  });
  await page.getByRole('radio', { name: 'Mara Albrecht' }).click();
  await press(page, 'Weiter');
  await press(page, 'Foto / Barcode');
  await press(page, 'schließen');
  await press(page, 'Abbrechen');
  await expect(page.getByRole('heading', { name: 'Postfach' })).toBeVisible();
  // Both the tour and the announced notice are still due, and neither may open on this page.
  await page.waitForTimeout(1500);
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await press(page, 'Startseite');
  await expect(notice(page, 'Mara Albrecht,')).toBeVisible();
  await page.waitForTimeout(1000);
  // The tour stands alone: the notice has to wait until the tour has been closed.
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await press(page, 'Tour schließen');
  await expect(notice(page, 'Wir sind zurzeit schwer erreichbar')).toBeVisible();
});

test('has nothing in the way of a question, and nothing to say about papers that are gone', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, { eMail: 'tarik.yilmaz@example.org', name: 'Tarik Yilmaz' });
  await signIn(page);
  await press(page, 'Senden');
  await press(page, 'Dokument einreichen');
  await press(page, 'Einwilligung erteilen');
  await expect(notice(page, 'Datenschutzerklärung')).toContainText('Ihre Einwilligung wurde übermittelt.');
  await press(page, 'Ok');

  await press(page, 'PDF');
  // 25 pages bring up the hint that 5 more fit, so the limit here is 30.
  await choosePdf(page, 25);
  const limit = page.getByText('Sie können noch 5 Seiten aufnehmen.');
  await expect(limit).toBeVisible();
  // Sending leaves the recording, and the hint about its pages must not follow to the next page.
  await press(page, 'Dokumente absenden');
  await expect(page.getByRole('heading', { name: 'Postfach' })).toBeVisible();
  await expect(limit).toBeHidden();
});

test.describe('in the web mailbox', () => {
  // The browser reports the gateway's word that a code was sent as a failed call.
  test.use({ provokedError: FAILED_CALL });

  test('says one thing after the other, and hides the letters as soon as their reader signs out', async ({ open, insurer }) => {
    insurer.seed({ announced: 'all' });
    const page = await open('mailbox');
    await signInToMailbox(page, insurer, MARA.eMail);
    await expect(notice(page, 'Hinweis')).toBeVisible();
    const isRead = () => insurer.requests().some(({ path }) => path.includes('stoerer-browser-all'));
    // Only when the second notice has been asked for does a count of one dialog show that it is
    // held back, not merely late.
    await expect.poll(isRead).toBe(true);
    await page.waitForTimeout(1000);
    await expect(page.getByRole('dialog')).toHaveCount(1);
    await press(page, 'Ok');
    await expect(notice(page, 'Wir sind zurzeit schwer erreichbar')).toBeVisible();
    await press(page, 'Schließen');

    await press(page, 'Postfach');
    await readPostboxNews(page);
    // Several letters may carry this text, and a check on more than one match would fail.
    const letter = page.getByText('Ihre Leistungsabrechnung').first();
    await expect(letter).toBeVisible();
    // With this call left unanswered, the letter has to vanish without waiting for it. No text
    // field may be there either, and the login page is expected only after the call is let go.
    const silence = insurer.change('GET app-version-check', { hang: true });
    await press(page, 'menü');
    await press(page, 'Abmelden');
    await press(page, 'Ja');
    await expect(letter).toBeHidden();
    await expect(page.getByRole('textbox')).toHaveCount(0);
    silence.lift();
    await expect(page.getByRole('heading', { name: 'Anmeldung mit Ihren Benutzerdaten' })).toBeVisible();
  });
});
