/*
 * Sends feedback on the app from the two places where its form opens: the menu and the end of the
 * deletion of an account. The tests fill in the form through shared locators and one helper, then
 * compare what the app shows with what has reached the simulated insurer. Hanging and failing
 * answers are set up just before the form is sent, so that the steps before it run undisturbed.
 */
import { Page } from '@playwright/test';
import { FAILED_CALL, expect, expectAccessible, expectMessage, test } from './journey';
import { PASSWORD, signIn as signInToMailbox, title } from './mailbox-login';
import { openFromMenu } from './menu';
import { MARA, registerPhone, signIn } from './registered-phone';

/**
 * Exact, because 'Kundenfeedback' and 'Feedback senden' would otherwise also be found by a shorter
 * name such as 'Feedback'.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const form = (page: Page) => page.getByRole('dialog', { name: 'Ihre Meinung zur App' });
const score = (page: Page) => page.getByRole('slider', { name: 'Wie zufrieden sind Sie mit der Heltrava?' });

/**
 * Fills in the area and the text but leaves the score alone, so each test decides whether the
 * slider is moved. The form has to be open.
 */
async function write(page: Page, text: string): Promise<void> {
  await page.getByRole('combobox', { name: 'App-Bereich' }).click();
  await page.getByRole('option', { name: 'Postfach' }).click();
  await page.getByRole('textbox', { name: 'Ihr Feedback' }).fill(text);
}

test.use({ provokedError: FAILED_CALL });

test('sends anonymous feedback from the menu, and leads back there', async ({ open, insurer }) => {
  const page = await open('phone');
  const deviceId = await registerPhone(page, insurer, MARA);
  await signIn(page);
  await openFromMenu(page, 'Hilfe & Kontakt', 'Kundenfeedback');
  await expect(title(page, 'Kundenfeedback')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Zum Feedbackformular').click();
  // Moves the score before the form is closed with the back button. When it opens again the slider
  // has to stand at 10, which shows that the abandoned entry was dropped.
  await score(page).press('ArrowLeft');
  await page.evaluate('heltravaPreview.back()');
  await expect(form(page)).toHaveCount(0);
  await button(page, 'Zum Feedbackformular').click();
  await expect(score(page)).toHaveValue('10');
  // Nothing has been written yet, so the form must not be sendable.
  await expect(button(page, 'Feedback senden')).toBeDisabled();
  await score(page).press('ArrowLeft');
  await write(page, 'Eine Suche im Postfach wäre schön.');
  await expectAccessible(page);

  // The answer is held back so that the waiting notice can be observed; lift lets the request go
  // on.
  const sending = insurer.change('POST app-feedbacks', { hang: true });
  await button(page, 'Feedback senden').click();
  await expect(page.getByText('Bitte warten')).toBeAttached();
  sending.lift();
  await expectMessage(page, 'Vielen Dank für Ihr Feedback!');
  await expect(form(page)).toHaveCount(0);
  await expect(button(page, 'Kundenfeedback')).toBeVisible();
  // One step to the left of 10 arrives as '09', with a leading zero. Without consent, the contact
  // data stay empty.
  expect(insurer.world.feedbacks).toMatchObject([
    { body: { feedbackScore: '09', feedbackScope: 'Postfach', feedbackText: 'Eine Suche im Postfach wäre schön.', contactData: '' } },
  ]);
  // The whole body is searched as text, so the device's id would be found in any field of it.
  expect(JSON.stringify(insurer.world.feedbacks[0]!.body)).not.toContain(deviceId);
});

test('keeps what was written when it cannot be sent, and leaves the next attempt to the user', async ({ open, insurer }) => {
  const page = await open('mailbox');
  await signInToMailbox(page, insurer, MARA.eMail);
  await button(page, 'Ok').click();
  await openFromMenu(page, 'Hilfe & Kontakt', 'Kundenfeedback');
  await button(page, 'Zum Feedbackformular').click();
  await write(page, 'Bitte rufen Sie mich an.');
  await page.getByRole('switch', { name: 'Ihre Zustimmung' }).click();
  // Just the first attempt fails; the second press below reaches the insurer as usual.
  insurer.change('POST app-feedbacks', { status: 503 }, { times: 1 });
  await button(page, 'Feedback senden').click();
  await expect(page.locator('app-plain-toast')).toBeVisible();
  await expect(page.getByRole('textbox', { name: 'Ihr Feedback' })).toHaveValue('Bitte rufen Sie mich an.');
  await expectAccessible(page);
  // Counted before the second press: a repetition by the app itself would show as two requests.
  expect(insurer.requests('POST app-feedbacks')).toHaveLength(1);
  await button(page, 'Feedback senden').click();
  await expectMessage(page, 'Vielen Dank für Ihr Feedback!');
  // With the consent switched on, address and contract numbers go along, unlike in the anonymous
  // test above.
  expect(insurer.world.feedbacks.at(-1)!.body.contactData).toContain(`E-Mail: ${MARA.eMail}\nVertragsnummer(n): `);
});

/**
 * Each entry has to close the form from its opened state. The key becomes part of the test's
 * title.
 */
const waysOut: Record<string, (page: Page) => Promise<unknown>> = {
  'its icon': page => button(page, 'schliessen').click(),
  "the phone's back button": page => page.evaluate('heltravaPreview.back()'),
  'the Escape key': page => page.keyboard.press('Escape'),
  'sending it': async page => {
    await write(page, 'Ich nutze die App nicht mehr.');
    await button(page, 'Feedback senden').click();
    await expectMessage(page, 'Vielen Dank für Ihr Feedback!');
  },
};

// One test for each way, because the account is deleted on the way to the form and every run needs
// a new one.
for (const [way, leave] of Object.entries(waysOut)) {
  test(`leads home from the form after the deletion of the account by ${way}`, async ({ open, insurer }) => {
    const page = await open('phone');
    await registerPhone(page, insurer, MARA);
    await signIn(page);
    await openFromMenu(page, 'Benutzerkonto', 'Benutzerkonto löschen');
    await button(page, 'Ja, löschen').click();
    await page.getByRole('textbox', { name: 'Passwort', exact: true }).fill(PASSWORD);
    await button(page, 'Jetzt löschen').click();
    await page.getByRole('button', { name: 'Feedback' }).click();
    // Opened after a deletion, the slider starts at 5, while from the menu it starts at 10.
    await expect(score(page)).toHaveValue('5');
    await expect(button(page, 'zurück')).toHaveCount(0);
    await leave(page);
    await expect(form(page)).toHaveCount(0);
    // It must be within the visible part of the window, not merely somewhere in the document
    // behind the form.
    await expect(page.getByRole('heading', { level: 1, name: 'Mara Albrecht,' })).toBeInViewport();
    await expect(button(page, 'menü')).toBeEnabled();
  });
}
