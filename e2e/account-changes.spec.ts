/*
 * Plays the changes that owners make to their own account: deletion and its withdrawal, a new
 * password, a new e-mail address. Each test opens the phone app or the web mailbox, signs in, goes
 * through the menu to a form and follows it to its message. What the page says is often compared
 * with the insurer of the test, whose answers can be altered by `change` and whose accounts are
 * read through `world`. On the phone the registration has to come before the sign-in, and a
 * restart shows which changes outlive the page.
 */
import { Page } from '@playwright/test';
import { readableTraces, restart } from './browser-storage';
import { FAILED_CALL, expect, expectAccessible, expectMessage, test } from './journey';
import { PASSWORD, signIn as signInToMailbox, title } from './mailbox-login';
import { openFromMenu as openEntry } from './menu';
import { MARA, answerPrompt, registerPhone, signIn } from './registered-phone';

/**
 * Exact, because Playwright otherwise takes a name as a part of a longer one: "Neues Passwort"
 * would also find "Neues Passwort wiederholen", and an action on two matches fails.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const expectHome = (page: Page) => expect(page.getByRole('heading', { level: 1, name: 'Mara Albrecht,' })).toBeInViewport();

const openFromMenu = (page: Page, entry: string) => openEntry(page, 'Benutzerkonto', entry);

/**
 * Relies on the label of the second field being that of the first plus "wiederholen", as in "Neues
 * Passwort" and "Neues Passwort wiederholen". Where the two entries should differ, the fields are
 * filled one by one.
 */
async function enterTwice(page: Page, name: string, text: string): Promise<void> {
  await field(page, name).fill(text);
  await field(page, `${name} wiederholen`).fill(text);
}

// To the browser each refusal of the gateway is a failed call.
test.use({ provokedError: FAILED_CALL });

test('marks the account for deletion although the postbox cannot be closed, and keeps it after a restart', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  await openFromMenu(page, 'Benutzerkonto löschen');
  await expect(title(page, 'Benutzerkonto löschen')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Ja, löschen').click();
  // A wrong password comes first, so that the form has to stay open and take a second try.
  await field(page, 'Passwort').fill('Winter2026');
  await field(page, 'Passwort').press('Enter');
  await expect(page.getByText('Passwort fehlerhaft')).toBeVisible();
  await expectAccessible(page);

  // Only the call that closes the postbox fails; the deletion of the account itself is answered as
  // usual. The code 150 given here is the one that the message has to show further down.
  const refusal = insurer.change('DELETE customer-consents/postfach', { status: 500, code: '150' });
  await field(page, 'Passwort').fill(PASSWORD);
  await button(page, 'Jetzt löschen').click({ delay: 200 }); // a slow hand: the message above goes meanwhile
  await expect(page.getByText('Ihr Benutzerkonto wird gelöscht')).toBeVisible();
  // The postbox was not closed, so the promise of letters on paper must not appear.
  await expect(page.getByText('Ihre Dokumente erhalten Sie ab sofort wieder per Briefpost')).toHaveCount(0);
  await expectMessage(page, 'Fehlercode 150');
  // The refusal stays in force without a limit, so a count of 1 shows that the app did not repeat
  // the call.
  expect(refusal.used).toBe(1);
  await expectAccessible(page);
  await button(page, 'Zur Startseite').click();
  await expectHome(page);
  await expect(page.getByText(/^Ihr Benutzerkonto wird in 21 Tagen am/)).toBeVisible();

  // The reload takes away what the page held in memory. The offer to stop the deletion must
  // therefore come from what was stored or from the insurer.
  await restart(page);
  await signIn(page);
  await button(page, 'Löschen abbrechen').click();
  await expect(title(page, 'Löschen abbrechen')).toBeVisible();
  await expectAccessible(page);
  // Going back must not reactivate anything: the menu has to offer the entry for it still.
  await button(page, 'zurück').click();
  await openFromMenu(page, 'Benutzerkonto reaktivieren');
  await field(page, 'Passwort').fill(PASSWORD);
  await field(page, 'Passwort').press('Enter');
  await expectMessage(page, 'Ihr Benutzerkonto ist wieder aktiv.');
  await expectHome(page);
  await expect(button(page, 'Löschen abbrechen')).toHaveCount(0);
  // The message and the missing button show only the app's view; this is the account as the
  // insurer keeps it.
  expect(insurer.world.account(MARA.eMail).deletionAt).toBeNull();
});

test('takes a new password with a blank at its end, and signs in with it by hand and by finger', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, { ...MARA, biometricPassword: PASSWORD });
  await answerPrompt(page, 'Finger erkannt');
  await openFromMenu(page, 'Passwort ändern');
  await expect(title(page, 'Passwort ändern')).toBeVisible();
  await expectAccessible(page);
  // Here the finger does not sign in but fills in the old password, which the field must then
  // show.
  await button(page, 'Mit Fingerabdruck anmelden').click();
  await answerPrompt(page, 'Finger erkannt');
  await expect(field(page, 'Altes Passwort')).toHaveValue(PASSWORD);
  // The blank stands only in the first of the two fields, and still they have to count as equal.
  // The logins at the end of the test show that the password is used without it.
  await field(page, 'Neues Passwort').fill('Winter2027 ');
  await field(page, 'Neues Passwort wiederholen').fill('Winter2027');
  await button(page, 'Änderung bestätigen').click();
  // The change asks for the finger once more. After that the finger has to lead to the new
  // password, which the first restart puts to the test.
  await answerPrompt(page, 'Finger erkannt');
  await expectMessage(page, 'Ihr Passwort wurde erfolgreich geändert');
  await expectHome(page);
  // Neither the old nor the new password may be readable in the address, the cookies or the stores
  // of the browser.
  expect(await readableTraces(page)).not.toMatch(/Winter2027|Sommer2026/);

  await restart(page);
  await answerPrompt(page, 'Finger erkannt');
  await expectHome(page);
  await restart(page);
  // Declining the prompt leads to the login by hand, where the blank is typed again.
  await answerPrompt(page, 'Abbrechen');
  await signIn(page, 'Winter2027 ');
  await expectHome(page);
  // Three logins in their order: the first with the old password, then one by finger and one by
  // hand with the new one. The blank typed by hand is not sent, and filling in the old password by
  // finger caused no login of its own.
  expect(insurer.requests('POST auth').map(({ body }) => body.passwort)).toEqual([PASSWORD, 'Winter2027', 'Winter2027']);
});

test('takes a new e-mail address in the web mailbox, and lets its owner in with it', async ({ open, insurer }) => {
  const newEMail = 'mara.neu@example.org';
  const page = await open('mailbox');
  await signInToMailbox(page, insurer, MARA.eMail);
  await button(page, 'Ok').click();
  await openFromMenu(page, 'E-Mail-Adresse ändern');
  await expect(title(page, 'E-Mail-Adresse ändern')).toBeVisible();
  await expectAccessible(page);
  await enterTwice(page, 'Neue E-Mail-Adresse', newEMail);
  await field(page, 'Passwort').fill(PASSWORD);
  await button(page, 'Änderung bestätigen').click();
  await expectMessage(page, 'Ihre E-Mail-Adresse wurde erfolgreich geändert');
  await expectHome(page);

  await button(page, 'menü').click();
  await expect(page.getByText(newEMail)).toBeVisible();
  await button(page, 'Abmelden').click();
  await button(page, 'Ja').click();
  await expect(title(page, 'Anmeldung mit Ihren Benutzerdaten')).toBeVisible();
  // The login with the new address is the proof that the insurer has taken it, not only the page.
  await signInToMailbox(page, insurer, newEMail);
  await expectHome(page);
});

test('says why a password cannot be changed, and forgets what was typed when the page closes', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  await openFromMenu(page, 'Passwort ändern');
  const message = page.locator('app-change-password').getByRole('alert');
  // Differs from the current password only by the blank at its end, which must not make it count
  // as a new one.
  await enterTwice(page, 'Neues Passwort', 'Sommer2026 ');
  await field(page, 'Altes Passwort').fill(PASSWORD);
  await button(page, 'Änderung bestätigen').click();
  await expect(message).toHaveText('Bitte verwenden Sie ein anderes Password als Ihr aktuelles');
  // The app finds this out by itself: nothing was sent to the insurer.
  expect(insurer.requests('POST chguser')).toEqual([]);

  // Only the old password is replaced. The two new fields still hold their text, so Enter is
  // enough to send the form.
  await field(page, 'Altes Passwort').fill('Herbst2026');
  await field(page, 'Altes Passwort').press('Enter');
  await expect(message).toHaveText('Das Passwort ist falsch');
  await expectAccessible(page);
  await page.evaluate('heltravaPreview.back()');
  await button(page, 'Passwort ändern').click();
  // The form was left with all its fields filled, so empty ones show that the page kept nothing
  // for the next visit.
  await expect(field(page, 'Neues Passwort')).toHaveValue('');
  await expect(field(page, 'Altes Passwort')).toHaveValue('');
});

test('takes the last of two passwords from somebody who does not wait, also when an answer is lost', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  await openFromMenu(page, 'Passwort ändern');
  // The first change is held back and its answer gets lost, so the app cannot learn from it
  // whether the password was changed. With `times: 1` the second change is answered normally.
  const late = insurer.change('POST chguser', { hang: true, drop: 'answer' }, { times: 1 });
  await enterTwice(page, 'Neues Passwort', 'Winter2027');
  await field(page, 'Altes Passwort').fill(PASSWORD);
  await button(page, 'Änderung bestätigen').click();
  // Going back earlier could leave the page before the first change was sent at all.
  await expect.poll(() => late.used).toBe(1);
  await page.evaluate('heltravaPreview.back()');

  await button(page, 'Passwort ändern').click();
  await enterTwice(page, 'Neues Passwort', 'Herbst2027');
  await field(page, 'Altes Passwort').fill(PASSWORD);
  await button(page, 'Änderung bestätigen').click();
  // Lifted only after the second change has been confirmed, so that both are under way together.
  late.lift();
  await expectHome(page);
  await expectMessage(page, 'Ihr Passwort wurde erfolgreich geändert');
  // The later password must win, whatever became of the first. No wrong password may be counted
  // either, although the old one was typed for both changes.
  expect(insurer.world.account(MARA.eMail)).toMatchObject({ password: 'Herbst2027', wrongPasswords: 0 });
  await restart(page);
  await signIn(page, 'Herbst2027');
  await expectHome(page);
});

test('says after the next login what was not changed because the session had ended', async ({ open, insurer }) => {
  const page = await open('mailbox');
  await signInToMailbox(page, insurer, MARA.eMail);
  await button(page, 'Ok').click();
  await openFromMenu(page, 'Passwort ändern');
  await enterTwice(page, 'Neues Passwort', 'Winter2027');
  await field(page, 'Altes Passwort').fill(PASSWORD);
  // Twenty minutes pass at the insurer while the form stands open, so the session is over when the
  // change is sent.
  insurer.world.forward(20 * 60_000);
  await button(page, 'Änderung bestätigen').click();
  await expect(title(page, 'Anmeldung mit Ihren Benutzerdaten')).toBeVisible();
  await signInToMailbox(page, insurer, MARA.eMail);
  // The message has to survive the way through the login page and name the change that failed,
  // since the form is gone by then.
  await expect(page.locator('app-plain-toast')).toContainText(/Passwort ändern.*Ihre Anmeldung war abgelaufen/);
  expect(insurer.world.account(MARA.eMail).password).toBe(PASSWORD);
});
