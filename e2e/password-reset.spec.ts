/*
 * Follows somebody who has forgotten a password: asking for a code, entering it, setting a new
 * password and signing in with it. A wrong code is not refused by enterCode, which merely leads on
 * to the password page; the refusal comes after setPassword. The third refusal brings a new code,
 * so the tests ask insurer.world for the current one when they need it. The web mailbox only tells
 * where the change can be made.
 */
import { Page } from '@playwright/test';
import { readableTraces, restart } from './browser-storage';
import { FAILED_CALL, Insurer, expect, expectAccessible, expectMessage, test } from './journey';
import { MARA, answerPrompt, registerPhone, signIn } from './registered-phone';

const OSKAR = { eMail: 'oskar.lindner@example.org', name: 'Oskar Lindner' };
const NEW_PASSWORD = 'Winter2027';

// Every refusal of the gateway is a failed call to the browser.
test.use({ provokedError: FAILED_CALL });

/**
 * Exact, because the label of the first password field is also the beginning of the label of the
 * second.
 */
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const forgotten = (page: Page) => button(page, 'Passwort vergessen?');
/**
 * The greeting is the name followed by a comma. Only a part has to match, so more text may follow.
 */
const expectHome = (page: Page, name: string) => expect(page.getByRole('heading', { level: 1, name: `${name},` })).toBeVisible();

/** The page before may have a field of the same name, until it has moved out. */
async function fill(page: Page, name: string, text: string) {
  await expect(field(page, name)).toHaveCount(1);
  await field(page, name).click();
  await field(page, name).fill(text);
}

async function enterCode(page: Page, code: string) {
  await fill(page, 'Sicherheitscode', code);
  await button(page, 'Weiter').click();
  // setPassword may follow directly, as the password page is there by then.
  await expect(field(page, 'Neues Passwort')).toBeVisible();
}

async function setPassword(page: Page, password = NEW_PASSWORD) {
  await fill(page, 'Neues Passwort', password);
  await fill(page, 'Neues Passwort wiederholen', password);
  await button(page, 'Passwort bestätigen').click();
}

/** What somebody reads in the last e-mail, and the blank that comes along with it. */
const copyCode = (insurer: Insurer, { eMail }: { eMail: string }) => `${insurer.world.codeFor(eMail)} `;

test('unlocks an account with the newest code, which goes to the address of the refused login', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, OSKAR);
  await forgotten(page).click();
  await expect(button(page, 'Anmelden')).toHaveCount(0);
  // The address comes along from the login page, so nobody has to type it twice.
  await expect(field(page, 'E-Mail-Adresse')).toHaveValue(OSKAR.eMail);
  await expectAccessible(page);
  // Another person's address is refused on the spot, and cancelling leads back to the login.
  await fill(page, 'E-Mail-Adresse', MARA.eMail);
  await button(page, 'Passwort zurücksetzen').click();
  await expect(page.getByRole('alert')).toHaveText('Die E-Mail-Adresse gehört nicht zu diesem Benutzerkonto.');
  await button(page, 'Abbrechen').click();

  // Here the login itself leads to the message that a code was sent, with no press on the button
  // for forgotten passwords.
  await signIn(page);
  await expectMessage(page, `an Ihre E-Mail-Adresse ${OSKAR.eMail} gesendet.`);
  await expectAccessible(page);

  // Whoever tries to sign in meanwhile is not told of his code, and does not take it from him.
  await restart(page);
  await fill(page, 'E-Mail-Adresse', MARA.eMail);
  await signIn(page);
  await expect(page.getByRole('alert')).toContainText('mit anderen Benutzerdaten auf diesem Gerät registriert');
  await forgotten(page).click();
  await button(page, 'Abbrechen').click();
  // With the registered address back in the field, the same button leads to the message about the
  // code again.
  await fill(page, 'E-Mail-Adresse', OSKAR.eMail);
  await forgotten(page).click();
  await expectMessage(page, `an Ihre E-Mail-Adresse ${OSKAR.eMail} gesendet.`);
  const firstCode = insurer.world.codeFor(OSKAR.eMail)!;
  // Raises the first digit by one and turns 9 into 0: 4711 would become 5711, and 9711 would
  // become 0711. The result has the same length and is certain to differ.
  const wrongCode = firstCode.replace(/^./, digit => `${(Number(digit) + 1) % 10}`);
  // Each refusal has its own text. The third announces a new code, so firstCode is out of date
  // after the loop and copyCode asks again.
  for (const answer of ['Der Sicherheitscode ist falsch.', 'Sie haben noch einen Versuch', 'Wir haben einen neuen Sicherheitscode']) {
    await enterCode(page, wrongCode);
    await expectAccessible(page);
    // The password is typed with a blank behind it. Further down one login succeeds with that
    // blank and, after a restart, another without it.
    await setPassword(page, `${NEW_PASSWORD} `);
    await expectMessage(page, answer);
    await expect(field(page, 'Sicherheitscode')).toHaveValue('');
  }
  await enterCode(page, copyCode(insurer, OSKAR));
  // A refusal empties the field of the code but keeps the password, so confirming is enough now.
  await expect(field(page, 'Neues Passwort')).toHaveValue(`${NEW_PASSWORD} `);
  await button(page, 'Passwort bestätigen').click();
  await expect(page.getByText('Ihr Passwort wurde erfolgreich geändert')).toBeVisible();

  await expect(field(page, 'Neues Passwort')).toHaveCount(0);
  await signIn(page, `${NEW_PASSWORD} `);
  await expectHome(page, OSKAR.name);
  const traces = await readableTraces(page);
  // Filtering makes a failure show which of the three was found. The last one is the code that
  // finally worked.
  expect([NEW_PASSWORD, firstCode, insurer.world.codeFor(OSKAR.eMail)!].filter(secret => traces.includes(secret))).toEqual([]);
  await restart(page);
  await signIn(page, NEW_PASSWORD);
  await expectHome(page, OSKAR.name);
});

test('replaces a password on a new phone, which knows the address afterwards', async ({ open, insurer }) => {
  const page = await open('phone');
  const { person, contracts } = insurer.world.account(MARA.eMail);
  await forgotten(page).click();
  // Cancelling is tried from a form that somebody has already begun with, and has to work at the
  // first press.
  await field(page, 'Vorname').click();
  await button(page, 'Abbrechen').click({ delay: 200 }); // as long as a finger rests on it
  await expect(field(page, 'Vorname')).toHaveCount(0);
  await forgotten(page).click();
  await fill(page, 'Vorname', person.firstName);
  await fill(page, 'Nachname (ohne Vorsatz, z.B. "von")', person.lastName);
  await fill(page, 'Registrierte E-Mail-Adresse', MARA.eMail);
  // The whole date is typed in one go from the day on. The focus has to move through the date and
  // reach the insurance number by itself, and the check below waits for that because the next keys
  // go wherever the focus is.
  await field(page, 'Tag').click();
  await page.keyboard.type(person.dateOfBirth);
  await expect(field(page, 'Versicherungsnummer')).toBeFocused();
  await page.keyboard.type(contracts[0]!.number);
  await page.getByRole('button', { name: 'Mehr erfahren' }).first().click();
  await page.getByRole('dialog', { name: 'Versicherungsnummer' }).getByRole('button', { name: 'schließen' }).click();
  await expectAccessible(page);
  await button(page, 'Weiter').click();

  // The e-mail is read in another app, and the phone may end this one meanwhile.
  await expectMessage(page, `an Ihre E-Mail-Adresse ${MARA.eMail} gesendet.`);
  await restart(page);
  // After the restart this leads directly to the code; the personal data are not asked for again.
  await forgotten(page).click();
  // A single digit is enough to get to the password page, and it is refused there like any other
  // wrong code.
  const wrongCode = '0';
  for (const answer of ['Der Sicherheitscode ist falsch.', 'Sie haben noch einen Versuch', 'Wir haben einen neuen Sicherheitscode']) {
    await enterCode(page, wrongCode);
    await setPassword(page);
    await expectMessage(page, answer);
  }
  await expect(field(page, 'Neues Passwort')).toHaveCount(0);
  await expect(page.getByRole('alert')).toHaveText('');
  await enterCode(page, copyCode(insurer, MARA));
  // The password from the refused attempts is still filled in, as in the journey above.
  await button(page, 'Passwort bestätigen').click();

  await expect(field(page, 'Neues Passwort')).toHaveCount(0);
  await expect(field(page, 'E-Mail-Adresse')).toHaveValue(MARA.eMail);
  await signIn(page, NEW_PASSWORD);
  // The wait has to come first: the code in the next line is read before fill starts to wait, and
  // could still be the one from the reset.
  await expect(field(page, 'Bestätigungscode')).toBeVisible();
  await fill(page, 'Bestätigungscode', insurer.world.codeFor(MARA.eMail)!);
  await button(page, 'Anmeldung abschließen').click();
  await expect(page).toHaveURL(/\/tabs\/home$/);
});

test('signs in with the finger and the new password, whose answer was lost', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, { ...MARA, biometricPassword: 'Sommer2026' });
  // The app asks for the finger at the start, and the prompt has to be dismissed before the page
  // can be used.
  await answerPrompt(page, 'Abbrechen');
  await forgotten(page).click();
  await button(page, 'Passwort zurücksetzen').click();
  await expect(field(page, 'Sicherheitscode')).toBeVisible(); // then there is one
  await enterCode(page, copyCode(insurer, MARA));
  // The answer to the change gets lost, so the app cannot know whether the password was set. Once
  // the line is back, confirming again with the same code and password has to succeed.
  const lostAnswer = insurer.change('POST setnewpw', { drop: 'answer' });
  await setPassword(page);
  await expectMessage(page, 'Ihre Internetverbindung ist gerade nicht stabil.');
  lostAnswer.lift();
  await button(page, 'Passwort bestätigen').click();
  await answerPrompt(page, 'Finger erkannt');
  await expect(page).toHaveURL(/\/login$/);
  await page.getByRole('button', { name: 'Mit Fingerabdruck anmelden' }).click();
  await answerPrompt(page, 'Finger erkannt');
  await expectHome(page, MARA.name);
  // Just two logins reached the insurer, both with the new password, so the finger no longer
  // stands for the one it was registered with.
  expect(insurer.requests('POST auth').map(({ body }) => body.passwort)).toEqual([NEW_PASSWORD, NEW_PASSWORD]);
});

test('tells a visitor of the web mailbox where it can be done, and leads back', async ({ open }) => {
  const page = await open('mailbox');
  // Functions, so that each way back is taken only when its turn comes.
  const ways = [() => page.goBack(), () => button(page, 'Zurück').click()];
  for (const goBack of ways) {
    await forgotten(page).click();
    await expect(page.getByText('Bitte nutzen Sie dafür die Heltrava.')).toBeVisible();
    await expectAccessible(page);
    await goBack();
    await expect(page.getByRole('heading', { name: 'Anmeldung mit Ihren Benutzerdaten' })).toBeVisible();
  }
});
