/*
 * Covers signing in to the web mailbox with a password and an e-mailed code, along with the ways
 * in which this can fail or end. The code is read from the simulated insurer in place of an
 * e-mail. Two clocks are involved: `page.clock` moves the time of the browser,
 * `insurer.world.forward` that of the insurer, and a test moves one or both to decide which side
 * notices first that something has expired. Where time matters, the browser's clock is installed
 * before the app is opened, since the app's timers would otherwise run in real time.
 */
import { readFileSync } from 'node:fs';
import { Page } from '@playwright/test';
import { readableTraces } from './browser-storage';
import { FAILED_CALL, expect, expectAccessible, expectMessage, test } from './journey';
import { PASSWORD, askForCode, code, enterCode, enterCredentials, finish, signIn, title } from './mailbox-login';
import { press, recordPdf } from './pdf-submission';

const MARA = 'mara.albrecht@example.org';
const TARIK = 'tarik.yilmaz@example.org';

const expectHome = (page: Page, name: string) => expect(title(page, name)).toBeVisible();

// Every refusal of the gateway, and even its word that a code was sent, is a failed call to the browser.
test.use({ provokedError: FAILED_CALL });

test('signs in with the password and the e-mailed code', async ({ open, insurer }) => {
  const page = await open('mailbox');
  await expect(page.getByRole('button', { name: 'Anmelden' })).toBeDisabled();
  await expectAccessible(page);
  // The button is disabled, but Enter still submits the form, and both empty fields have to
  // complain: hence two messages.
  await page.getByRole('textbox', { name: 'E-Mail-Adresse' }).press('Enter');
  await expect(page.getByText('Dieses Feld darf nicht leer sein')).toHaveCount(2);
  // The spaces around the address must be gone in the message that follows.
  await askForCode(page, ` ${MARA} `);
  await expect(page.getByText(`an ${MARA} gesendet. Bitte geben Sie den Code innerhalb von 30 Minuten ein.`)).toBeVisible();
  // Five digits are one too few, so the form cannot be finished yet.
  await code(page).fill('12345');
  await expect(finish(page)).toBeDisabled();
  await expectAccessible(page);
  const sentCode = insurer.world.codeFor(MARA)!;
  await enterCode(page, sentCode);
  await expectHome(page, 'Mara Albrecht');
  expect(new URL(page.url()).pathname).toBe('/tabs/home');
  const traces = await readableTraces(page);
  // Finding the address shows that the helper does see what the browser has kept; without it, the
  // two absences below would prove little.
  expect(traces).toContain(MARA);
  expect(traces).not.toContain(PASSWORD);
  expect(traces).not.toContain(sentCode);
});

test('says when nobody answers, and names the address that got the code when the answer is slow', async ({ open, insurer, page }) => {
  await page.clock.install();
  await open('mailbox');
  const sendUnanswered = async () => {
    const silence = insurer.change('POST auth', { hang: true });
    await enterCredentials(page, MARA);
    // The clock may jump only once the request is out. Otherwise the time would pass before the
    // app has begun to wait for an answer.
    await expect.poll(() => silence.used).toBe(1);
    return silence;
  };
  const silence = await sendUnanswered();
  // 31 seconds are too long for the app, while the 20 seconds of the second attempt are still
  // accepted.
  await page.clock.fastForward('00:31');
  await expect(page.getByRole('alert')).toContainText('Server antwortet nicht');
  silence.lift();

  const slowness = await sendUnanswered();
  await page.clock.fastForward('00:20');
  await page.getByRole('textbox', { name: 'E-Mail-Adresse' }).focus();
  // Changes the field while the answer is under way. The message has to name the address that was
  // sent, not what the field holds by now.
  await page.keyboard.type('paul');
  slowness.lift();
  await expectMessage(page, `an ${MARA} gesendet.`);
  await enterCode(page, insurer.world.codeFor(MARA)!);
  await expectHome(page, 'Mara Albrecht');
});

test('lets another person sign in when the first one has left', async ({ open, insurer, page }) => {
  insurer.seed({ accounts: { [TARIK]: { level: '0' } } });
  await page.clock.install();
  await open('mailbox');
  await signIn(page, insurer, MARA);
  const hint = page.getByRole('dialog', { name: 'Hinweis' });
  await expect(hint).toContainText('nicht die Browser-Schaltflächen');
  await hint.getByRole('button', { name: 'Ok' }).click();
  await expectHome(page, 'Mara Albrecht');

  // Nobody clicks on sign-out: after 16 minutes without activity the login has to be back by
  // itself, or the next `signIn` finds no form.
  await page.clock.fastForward('16:00');
  await signIn(page, insurer, TARIK);
  await hint.getByRole('button', { name: 'Ok' }).click();
  await expectHome(page, 'Tarik Yilmaz');
  // Ignores case, so that the name is found as well as the address: nothing of the first person
  // may remain for the second.
  expect(await readableTraces(page)).not.toMatch(/mara|albrecht/i);
  // Comparing the whole list also limits the number: two people have signed in, but only one such
  // request may have been made.
  expect(insurer.requests('POST reqauthlevel').map(({ body }) => body)).toEqual([{ erneut_anfordern: 'false', rolle: 'VPE' }]);
});

test('signs out from the menu, and has one call for each tick although every logout has started the app anew', async ({
  open,
  insurer,
  page,
}) => {
  await page.clock.install();
  await open('mailbox');
  const calls = () => insurer.requests('GET session-keep-alive').length;
  await signIn(page, insurer, MARA);
  await page.getByRole('dialog', { name: 'Hinweis' }).getByRole('button', { name: 'Ok' }).click();
  // With the first login this makes three. A timer that outlived its logout would add calls of its
  // own to every later tick.
  for (const _visit of [2, 3]) {
    await page.getByRole('button', { name: 'menü' }).click();
    await page.getByRole('button', { name: 'Abmelden' }).click();
    await page.getByRole('dialog', { name: 'Achtung!' }).getByRole('button', { name: 'Ja' }).click();
    await expect(title(page, 'Anmeldung mit Ihren Benutzerdaten')).toBeVisible();
    await signIn(page, insurer, MARA);
    await expectHome(page, 'Mara Albrecht');
  }
  // Counted from here, as the earlier logins may have made calls already. Each jump of 4:40 then
  // has to add exactly one.
  const callsAtLogin = calls();
  await page.clock.fastForward('04:40');
  await expect.poll(calls).toBe(callsAtLogin + 1);
  await page.clock.fastForward('04:40');
  await expect.poll(calls).toBe(callsAtLogin + 2);
});

test('asks for a new login when the session has ended at the insurer, and keeps what is being recorded', async ({
  open,
  insurer,
  page,
}) => {
  await page.clock.install();
  await open('mailbox');
  await signIn(page, insurer, MARA);
  await press(page, 'Ok');
  await recordPdf(page);
  // Only the insurer's clock moves by 16 minutes. The browser advances by just 4:40, enough for
  // the next keep-alive call, so the app learns from the answer that its session is over.
  insurer.world.forward(16 * 60_000);
  await page.clock.fastForward('04:40');
  await signIn(page, insurer, MARA);
  await expectHome(page, 'Mara Albrecht');
  await press(page, /Senden$/);
  // The two recorded pages have to survive the forced login, unlike the traces of a person who
  // makes way for another.
  await expect(page.getByText('1. Dokument (2 Seiten)')).toBeVisible();
});

test('tells how wrong a code is, and sends a new one after the last try', async ({ open, insurer }) => {
  const page = await open('mailbox');
  await askForCode(page, MARA);
  const firstCode = insurer.world.codeFor(MARA)!;
  // The real code could happen to be all zeros, in which case another one has to serve as the
  // wrong one.
  const wrongCode = firstCode === '000000' ? '000001' : '000000';
  const error = page.locator('app-login-webpostfach-tan-redeem app-field-validation-message');
  await enterCode(page, wrongCode);
  await expect(error).toHaveText('Der eingegebene Bestätigungscode ist falsch.');
  await enterCode(page, wrongCode);
  await expect(error).toContainText('Sie haben noch einen Versuch');
  await expectAccessible(page);

  // The new code cannot be sent at first.
  const change = insurer.change('POST auth', { status: 503, code: '150' }, { when: ({ body }) => !body.tan });
  // This is the third wrong try, after which a new code is due. The same route checks codes and
  // sends them, so the condition on `tan` lets the check pass and fails only the sending.
  await enterCode(page, wrongCode);
  // The app must report the failure, but may not promise a code that was never sent.
  await expect(page.getByRole('alert')).not.toContainText('neuen Bestätigungscode');
  await expect(page.getByRole('alert')).not.toBeEmpty();
  change.lift();
  await enterCode(page, wrongCode);
  await expect(page.getByRole('alert')).toContainText('Wir haben einen neuen Bestätigungscode an Ihre E-Mail-Adresse verschickt.');
  // The old input and its error belong to the void code and would be misleading beside the new
  // one.
  await expect(code(page)).toHaveValue('');
  await expect(error).toHaveText('');

  // Used by a try whose answer was lost, the right one is void, too, but not called wrong.
  const lostAnswer = insurer.change('POST auth', { drop: 'answer' });
  // Read before it is used, because the second attempt has to repeat this very code. The insurer
  // does process the first one; only its answer gets lost.
  const usedCode = insurer.world.codeFor(MARA)!;
  await enterCode(page, usedCode);
  await expect(page.getByRole('alert')).toContainText('(Fehlercode 998)');
  lostAnswer.lift();
  await enterCode(page, usedCode);
  await expect(page.getByText(`Wir haben einen neuen Bestätigungscode an ${MARA} gesendet.`)).toBeVisible();
  await expect(page.getByText('zu oft falsch')).toHaveCount(0);
  // Asks for the code once more, since the one in `usedCode` has been replaced.
  await enterCode(page, insurer.world.codeFor(MARA)!);
  await expectHome(page, 'Mara Albrecht');
});

test('asks for the credentials again when the code has expired', async ({ open, insurer, page }) => {
  await page.clock.install();
  await open('mailbox');
  await askForCode(page, MARA);
  // Of the 30 minutes 29 are gone, which leaves the 1 in the text. Two more make 31, and the app
  // has to give up by itself, without a code being entered.
  await page.clock.fastForward('29:00');
  await expect(page.getByText('innerhalb von 1 Minuten')).toBeVisible();
  await page.clock.fastForward('02:00');
  insurer.world.forward(31 * 60_000);
  await expectMessage(page, 'Ihr Bestätigungscode ist abgelaufen. Bitte melden Sie sich erneut mit Ihren Benutzerdaten an.');
  await expectAccessible(page);

  // The clocks of the user and of the gateway need not agree.
  await askForCode(page, MARA);
  // This time the browser's clock stands still. The app still takes the code for valid and sends
  // it, so the message has to come from the insurer's refusal.
  insurer.world.forward(31 * 60_000);
  await enterCode(page, insurer.world.codeFor(MARA)!);
  await expectMessage(page, 'Ihr Bestätigungscode ist abgelaufen. Bitte melden Sie sich erneut mit Ihren Benutzerdaten an.');
  await signIn(page, insurer, MARA);
  await expectHome(page, 'Mara Albrecht');
});

// Each row becomes a test of its own. Address and text are part of its title, which keeps the
// titles distinct, as Playwright requires within a file.
for (const [eMail, password, text] of [
  ['niemand@example.org', PASSWORD, 'Sie haben noch kein Benutzerkonto. Bitte verwenden Sie die Heltrava, um sich zu registrieren.'],
  [MARA, 'Winter2026', 'Ihre E-Mail-Adresse und/oder Ihr Passwort sind falsch'],
  ['oskar.lindner@example.org', PASSWORD, 'Ihr Benutzerkonto ist gesperrt. Bitte ändern Sie Ihr Passwort in der Heltrava.'],
] as const) {
  test(`stays with the credentials of ${eMail}: ${text}`, async ({ open }) => {
    const page = await open('mailbox');
    await enterCredentials(page, eMail, password);
    await expect(page.getByRole('alert')).toHaveText(text);
    await expect(title(page, 'Anmeldung mit Ihren Benutzerdaten')).toBeVisible();
  });
}

test('says when a part of the app cannot be fetched, and goes on at the next try', async ({ open, insurer, page }) => {
  // Needs a finished web build, because the names of the built files are looked up in its
  // statistics.
  const { outputs } = JSON.parse(readFileSync('dist/web/stats.json', 'utf8'));
  const fileOf = (source: string) => `**/${Object.keys(outputs).find(file => source in outputs[file].inputs)}`;
  const services = fileOf('src/app/app.feature-services.ts');
  const timeline = fileOf('src/app/timeline/page/timeline.page.ts');
  // Both parts are blocked from the start and released one by one: the services are needed to sign
  // in, the timeline only when the postbox is opened.
  for (const file of [services, timeline]) await page.route(file, route => route.abort());
  await open('mailbox');
  await enterCredentials(page, MARA);
  await expectMessage(page, 'Ein Teil der Seite konnte nicht geladen werden.');
  await page.unroute(services);
  await signIn(page, insurer, MARA);
  await page.getByRole('button', { name: 'Ok', exact: true }).click();

  await page.getByRole('button', { name: 'Postfach', exact: true }).click();
  const alert = page.getByRole('alertdialog', { name: 'Fehler' });
  await expect(alert).toContainText('laden Sie die Seite bitte neu');
  await alert.getByRole('button', { name: 'Schließen' }).click();
  // The failed navigation has to leave the person on the home page, still signed in.
  await expectHome(page, 'Mara Albrecht');
  await page.unroute(timeline);
  // The page is not reloaded in between, so the app has to fetch the part again and not hold on to
  // the earlier failure.
  await page.getByRole('button', { name: 'Postfach', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Postfach', exact: true })).toBeVisible();
});
