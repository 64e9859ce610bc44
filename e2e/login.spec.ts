/*
 * Signs in on the phone with password and fingerprint, and takes the login through refusals,
 * silence and expired sessions. registerPhone prepares the device, with a stored password if the
 * finger is to be used, and restart shows what outlasts the running app. What the page shows is
 * compared with the calls that reached the insurer, and in two tests with the traces left in the
 * browser's storage.
 */
import { Page } from '@playwright/test';
import { FAILED_CALL, expect, expectAccessible, test } from './journey';
import { readableTraces, restart } from './browser-storage';
import { press, recordPdf } from './pdf-submission';
import { MARA, answerPrompt, registerPhone, signIn } from './registered-phone';

const PASSWORD = 'Sommer2026';
const TARIK = { eMail: 'tarik.yilmaz@example.org', name: 'Tarik Yilmaz' };
/**
 * The greeting depends on the time of day, so each of the three forms is accepted.
 */
const GREETING = /^Guten (Morgen|Tag|Abend), Mara Albrecht!$/;

const email = (page: Page) => page.getByRole('textbox', { name: 'E-Mail-Adresse' });
const password = (page: Page) => page.getByRole('textbox', { name: 'Passwort' });
/**
 * The name must match exactly: as a part, and regardless of case, it would also be found in 'Mit
 * Fingerabdruck anmelden'.
 */
const submit = (page: Page) => page.getByRole('button', { name: 'Anmelden', exact: true });
const biometricButton = (page: Page) => page.getByRole('button', { name: 'Mit Fingerabdruck anmelden' });
const prompt = (page: Page) => page.getByRole('dialog', { name: 'Valdoria Heltrava' });
const expectHome = (page: Page, name = MARA.name) => expect(page.getByRole('heading', { level: 1, name: `${name},` })).toBeVisible();

test('greets the owner of a registered phone and signs in with the password', async ({ open, insurer }) => {
  const page = await open('phone');
  const deviceId = await registerPhone(page, insurer, MARA);
  await expect(page.getByRole('heading', { level: 1, name: GREETING })).toBeVisible();
  await expect(email(page)).toHaveValue(MARA.eMail);
  await expect(submit(page)).toBeDisabled();
  await expectAccessible(page);

  // The spaces around the password are meant. The body compared below has it without them.
  await signIn(page, ` ${PASSWORD} `);
  await expectHome(page);
  expect(insurer.requests('POST auth').map(({ body }) => body)).toEqual([
    { benutzername: MARA.eMail, passwort: PASSWORD, vendorId: deviceId, nutzungsbedingungenakzeptiert: 'false' },
  ]);
  // Neither as a value nor within a longer entry may the password turn up in what the browser
  // keeps.
  expect(await readableTraces(page)).not.toContain(PASSWORD);
});

test.describe('With a refusal', () => {
  test.use({ provokedError: FAILED_CALL });

  test('says that the password is wrong, and takes the right one', async ({ open, insurer }) => {
    const page = await open('phone');
    await registerPhone(page, insurer, MARA);
    const refusal = 'Ihre E-Mail-Adresse und/oder Ihr Passwort sind falsch';
    await signIn(page, 'Winter2026');
    await expect(page.getByRole('alert')).toHaveText(refusal);
    // After a press on the button the focus stays there. After Enter in the field, further down,
    // it goes back to the field, and in both cases the message has to remain.
    await expect(submit(page)).toBeFocused();
    await expectAccessible(page);

    // The field that gets the focus back leaves the message.
    await password(page).fill('Herbst2026');
    await password(page).press('Enter');
    await expect(password(page)).toBeFocused();
    await expect(page.getByRole('alert')).toHaveText(refusal);
    await signIn(page, PASSWORD);
    await expectHome(page);
  });

  test('keeps somebody out whose account is locked and who cannot be sent a code, until it is unlocked', async ({ open, insurer }) => {
    const page = await open('phone');
    const eMail = 'oskar.lindner@example.org';
    await registerPhone(page, insurer, { eMail, name: '' });
    // Held as well as refused, so the page can be seen in two states: first with the account
    // locked, then with the error code of the code that could not be sent.
    const refusal = insurer.change('POST reqnewpw', { hang: true, status: 503, code: '850' });
    await signIn(page, PASSWORD);
    await expect(page.getByRole('alert')).toHaveText('Ihr Benutzerkonto ist gesperrt.');
    await expect.poll(() => refusal.used).toBe(1);
    refusal.lift();
    await expect(page.getByRole('alert')).toContainText('(Fehlercode 850)');
    // Nothing about the customer may be fetched while the login has not succeeded.
    expect(insurer.requests('GET customers/users')).toEqual([]);
    insurer.seed({ accounts: { [eMail]: { locked: false } } });
    await signIn(page, PASSWORD);
    await expectHome(page, 'Oskar Lindner');
  });

  test('takes the finger of the owner although somebody else was refused last', async ({ open, insurer }) => {
    const page = await open('phone');
    await registerPhone(page, insurer, { ...MARA, biometricPassword: PASSWORD });
    // With a stored password the prompt comes up by itself, and has to be dismissed before the
    // form can be used.
    await answerPrompt(page, 'Abbrechen');
    await email(page).fill(TARIK.eMail);
    await signIn(page, PASSWORD);
    await expect(page.getByRole('alert')).toContainText('mit anderen Benutzerdaten auf diesem Gerät registriert');

    await restart(page);
    // The address of the last attempt survives the restart although it was refused. The finger
    // still has to sign in the owner, so the two calls name Tarik first and then Mara.
    await expect(email(page)).toHaveValue(TARIK.eMail);
    await answerPrompt(page, 'Finger erkannt');
    await expectHome(page);
    expect(insurer.requests('POST auth').map(({ body }) => body.benutzername)).toEqual([TARIK.eMail, MARA.eMail]);
  });

  test('asks for the new password when it was changed elsewhere, and signs in with the finger again', async ({ open, insurer }) => {
    const page = await open('phone');
    // Differs from the password the insurer knows, as if it had been changed elsewhere after the
    // finger was set up.
    await registerPhone(page, insurer, { ...MARA, biometricPassword: 'Winter2025' });
    await answerPrompt(page, 'Finger erkannt');
    const notice = page.getByRole('dialog', { name: 'Fehler' });
    await expect(notice).toContainText('auf einem anderen Gerät');
    await notice.getByRole('button', { name: 'schließen' }).click();
    // With the stored password refused, the finger has nothing left to sign in with, so it is no
    // longer offered.
    await expect(biometricButton(page)).toHaveCount(0);

    await signIn(page, PASSWORD);
    // The finger is asked for once more after the password was accepted, and the stored password
    // is replaced. The restart below proves that the new one is in use.
    await answerPrompt(page, 'Finger erkannt');
    await expect(page.getByText('Ihre Anmeldedaten wurden aktualisiert.')).toBeVisible();
    await expectHome(page);

    await restart(page);
    await answerPrompt(page, 'Finger erkannt');
    await expectHome(page);
  });
});

test.describe('With a silent or a forgetful insurer', () => {
  test.use({ provokedError: FAILED_CALL });

  test('gives the form back when a login is never answered, and lets nobody in later', async ({ open, insurer, page }) => {
    // The clock has to be replaced before the site is opened, so that its timers run on the one
    // that is moved forward below.
    await page.clock.install();
    await open('phone');
    await registerPhone(page, insurer, MARA);
    const silence = insurer.change('POST auth', { hang: true });
    await signIn(page, PASSWORD);
    // Without this wait the clock could jump before the call is out, and the time limit would only
    // begin to run afterwards.
    await expect.poll(() => silence.used).toBe(1);
    // Jumps 31 seconds ahead, by which time the app must have given up waiting.
    await page.clock.fastForward('00:31');
    await expect(page.getByRole('alert')).toContainText('Server antwortet nicht');
    await expectAccessible(page);
    silence.lift();
    // The insurer does grant the abandoned login in the end, with 200. The form must stay
    // nevertheless, and a new login is needed to get in.
    await expect.poll(() => insurer.requests('POST auth')[0]!.status).toBe(200);
    await expect(submit(page)).toBeEnabled();
    await signIn(page, PASSWORD);
    await expectHome(page);
  });

  test('does not keep a new customer waiting while the letter with the activation code cannot be ordered', async ({ open, insurer }) => {
    const page = await open('phone');
    const eMail = 'paul.neumann@example.org';
    await registerPhone(page, insurer, { eMail, name: 'Paul Neumann' });
    // Concerns the order of the letter and not the login, which has to succeed in spite of it.
    const refusals = insurer.change('POST reqauthlevel', { status: 503, code: '850' });
    await signIn(page, PASSWORD);
    await expectHome(page, 'Paul Neumann');
    expect(refusals.used).toBe(1);
    refusals.lift();
    // Nothing is pressed between the lift and this line, so the app has to repeat the order on its
    // own.
    await expect.poll(() => insurer.world.account(eMail).level).toBe('1');
  });

  test('asks for a new login when the session has ended at the insurer, and sends then what was under way', async ({ open, insurer }) => {
    const page = await open('phone');
    await registerPhone(page, insurer, MARA);
    await signIn(page, PASSWORD);
    await recordPdf(page);
    // Sixteen minutes in milliseconds, 960,000. It is the insurer's time that moves on, so the app
    // learns of the ended session from the answer to its next call.
    insurer.world.forward(16 * 60_000);
    await press(page, 'Dokumente absenden');
    await expect(page.getByRole('heading', { level: 1, name: GREETING })).toBeVisible();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    // Nothing has arrived yet. After the new login the documents go out without another press on
    // the button, and exactly once.
    expect(insurer.requests('POST submissions')).toEqual([]);
    await signIn(page, PASSWORD);
    await expect(page.getByText('Dokumente wurden gesendet')).toBeVisible();
    expect(insurer.requests('POST submissions')).toHaveLength(1);
  });
});

test('signs in with the finger, and asks for it again only when the user wants it', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, { ...MARA, biometricPassword: PASSWORD });
  await answerPrompt(page, 'Finger erkannt');
  await expectHome(page);

  await restart(page);
  await answerPrompt(page, 'Abbrechen');
  // A dismissed prompt does not come back by itself; it takes this button to call it up again.
  await biometricButton(page).click();
  await answerPrompt(page, 'Finger erkannt');
  await expectHome(page);

  // Who signs out leaves the app, and is not asked to come back.
  await page.evaluate('heltravaPreview.back()');
  await page.getByRole('button', { name: 'Ja', exact: true }).click();
  await page.getByRole('button', { name: 'Heltrava öffnen' }).click();
  await expect(email(page)).toHaveValue(MARA.eMail);
  // The password is still stored, as the button for the finger shows, but the prompt has to wait
  // until it is asked for.
  await expect(prompt(page)).toHaveCount(0);
  await expect(biometricButton(page)).toBeVisible();
});

test('forgets the owner of the phone when somebody else signs in', async ({ open, insurer }) => {
  const page = await open('phone');
  const deviceId = await registerPhone(page, insurer, { ...MARA, biometricPassword: PASSWORD });
  await answerPrompt(page, 'Abbrechen');
  // With the device on his account, Tarik is accepted here. Without it he would be refused, as in
  // the test above.
  insurer.seed({ accounts: { [TARIK.eMail]: { devices: [deviceId] } } });
  await email(page).fill(TARIK.eMail);
  await signIn(page, PASSWORD);
  await expectHome(page, TARIK.name);
  // Regardless of case, neither part of the former owner's name may be left in the storage.
  expect(await readableTraces(page)).not.toMatch(/mara|albrecht/i);

  await restart(page);
  // Shows that the login form has been drawn. Before that, a missing prompt would prove nothing.
  await expect(page.getByRole('button', { name: 'Passwort anzeigen' })).toBeVisible();
  await expect(prompt(page)).toHaveCount(0);
});
