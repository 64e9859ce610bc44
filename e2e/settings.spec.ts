/*
 * Checks that the settings are kept and that they take effect elsewhere in the app. The first test
 * changes the preferences of a phone and looks for the results over two restarts, at the login and
 * while a document is sent. The others switch on the mode for advisers, on the phone and partly in
 * the web mailbox too, and compare the code with what the insurer receives. Small helpers open and
 * close the settings and answer the questions that lie above them.
 */
import { Page } from '@playwright/test';
import { adviserSwitch, enterAdviserCode, openAdviserSettings } from './adviser-mode';
import { restart } from './browser-storage';
import { FAILED_CALL, Insurer, Mode, expect, expectAccessible, expectMessage, test } from './journey';
import { signIn as signInToMailbox } from './mailbox-login';
import { openFromMenu } from './menu';
import { chooseMara, choosePdf, press } from './pdf-submission';
import { MARA, answerPrompt, registerPhone, signIn } from './registered-phone';

/**
 * These labels are the accessible names by which the switches are found, and also the keys of the
 * expected states after the restart.
 */
const E_MAIL = 'E-Mail für Anmeldung speichern';
const FINGER = 'Anmeldung mit Fingerabdruck';
const BARCODES = 'Automatische Barcodeerkennung';
const SNAPPING = 'Automatisches Auslösen';

test.use({ provokedError: FAILED_CALL }); // the first step of a login to the web mailbox is one

const preset = (page: Page, name: string) => page.getByRole('switch', { name, exact: true });

const settings = (page: Page) => page.locator('app-setup');

async function openSettings(page: Page): Promise<void> {
  await openFromMenu(page, 'Benutzerkonto', 'Weitere Einstellungen');
  await expect(settings(page)).toBeVisible();
}

async function closeSettings(page: Page): Promise<void> {
  // Searched within the settings only, because the page beneath can have a button of the same
  // name. The test of the late refusal presses one after the settings have gone.
  await settings(page).getByRole('button', { name: 'schliessen' }).click();
  await expect(settings(page)).toHaveCount(0);
}

/** In the dialog that lies above the settings. */
async function answerQuestion(page: Page, answer: string): Promise<void> {
  // Recognised by its "Nein" button, so that no other open dialog is taken for the question. An
  // answer matches as part of a button's name, regardless of case.
  const dialog = page.getByRole('dialog').filter({ has: page.getByRole('button', { name: 'Nein' }) });
  await dialog.getByRole('button', { name: answer }).click();
  await expect(dialog).toBeHidden();
}

test('keeps the preferences over a restart, and each of them holds', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  await openSettings(page);
  await expectAccessible(page);
  await preset(page, E_MAIL).uncheck();
  await preset(page, FINGER).check();
  await answerPrompt(page, 'Finger erkannt');
  // A plain click, because uncheck() fails if the switch is still on afterwards, and this one
  // stays on until the question is answered. Dismissing the question keeps it on; only the second
  // round, with "Ja", turns it off.
  await preset(page, BARCODES).click();
  await answerQuestion(page, 'schließen');
  await expect(preset(page, BARCODES)).toBeChecked();
  await preset(page, BARCODES).click();
  await answerQuestion(page, 'Ja');
  await preset(page, SNAPPING).check();

  await restart(page);
  // The finger replaces the password here, so there is no sign-in after this restart.
  await answerPrompt(page, 'Finger erkannt');
  await openSettings(page);
  for (const [name, checked] of Object.entries({ [E_MAIL]: false, [FINGER]: true, [BARCODES]: false, [SNAPPING]: true })) {
    await expect(preset(page, name)).toBeChecked({ checked });
  }
  // With the finger switched off, the next start has to show the login form. Only there can be
  // seen that the e-mail address was not kept.
  await preset(page, FINGER).uncheck();
  await closeSettings(page);

  await restart(page);
  const address = page.getByRole('textbox', { name: 'E-Mail-Adresse' });
  await expect(address).toBeVisible();
  await expect(address).toHaveValue('');
  await address.fill(MARA.eMail);
  await signIn(page);
  await press(page, 'Senden');
  await chooseMara(page);
  // From here on the effects count and not the switches: the barcode has a button of its own, and
  // the camera starts with its self-timer on.
  await expect(page.getByRole('button', { name: 'Barcode', exact: true })).toBeVisible();
  await press(page, 'Foto');
  await press(page, 'Jetzt fotografieren');
  await expect(page.getByRole('switch', { name: 'Selbstauslöser' })).toBeChecked();
});

/**
 * Brings either kind of app to the point where the menu can be used, so that the tests after it
 * need not know the mode.
 */
async function enter(mode: Mode, page: Page, insurer: Insurer): Promise<void> {
  if (mode === 'phone') {
    await registerPhone(page, insurer, MARA);
    await signIn(page);
  } else {
    await signInToMailbox(page, insurer, MARA.eMail);
    await press(page, 'Ok'); // Mara is asked something
  }
}

for (const mode of ['phone', 'mailbox'] as const) {
  test(`lets an adviser send documents for customers, with the code as it was typed (${mode})`, async ({ open, insurer }) => {
    const page = await open(mode);
    await enter(mode, page, insurer);
    await openAdviserSettings(page);
    await adviserSwitch(page).click();
    await press(page, 'Weiter');
    // The text may stand on the page more than once, and an assertion on several matches would
    // fail.
    await expect(page.getByText('Bitte treffen Sie eine Auswahl').last()).toBeVisible();
    await expectAccessible(page);
    await enterAdviserCode(page, 'VB+2026/0815');
    await expect(adviserSwitch(page)).toBeChecked();
    // A plus that is not encoded in a query is read as a space, so the code would arrive as "VB
    // 2026/0815". The single entry also shows that the attempt without a code sent no call.
    expect(insurer.requests('GET customers/investment-advisor').map(({ query }) => query['key'])).toEqual(['VB+2026/0815']);

    await adviserSwitch(page).click();
    await expectAccessible(page);
    await answerQuestion(page, 'schließen');
    await expect(adviserSwitch(page)).toBeChecked();
    await closeSettings(page);

    await press(page, 'Senden');
    await expect(page.getByRole('radio', { name: /Kund/ })).toBeVisible();
    await chooseMara(page);
    await press(page, 'PDF');
    await choosePdf(page);
    await press(page, 'Dokumente absenden');
    await expectMessage(page, 'Dokumente wurden gesendet');
    // The body of the submission has to carry the code just as unchanged as the query did.
    await expect.poll(() => insurer.requests('POST submissions').map(({ body }) => body.investmentAdvisorKey)).toEqual(['VB+2026/0815']);
  });
}

test('the late refusal of a mistyped code leaves the mode for advisers on', async ({ open, insurer, page }) => {
  await page.clock.install();
  await open('phone');
  await enter('phone', page, insurer);
  await openAdviserSettings(page);
  await adviserSwitch(page).click();
  // Only the first call hangs. The one for the correct code, later in this test, is answered
  // normally.
  const silence = insurer.change('GET customers/investment-advisor', { hang: true }, { times: 1 });
  await enterAdviserCode(page, 'VB+2026/0851');
  // The held call has to be the one with the wrong code. Going back before it is sent could leave
  // the hold for the correct code instead.
  await expect.poll(() => silence.used).toBe(1);
  await page.evaluate('heltravaPreview.back()');
  await expect(settings(page)).toHaveCount(0);
  await press(page, 'schliessen');

  await openAdviserSettings(page);
  await adviserSwitch(page).click();
  await enterAdviserCode(page, 'VB+2026/0815');
  await expect(adviserSwitch(page)).toBeChecked();
  // The codes differ in their last two digits, so "0851" picks the held answer and not the one for
  // "0815". The wait starts before the hold is lifted, or the answer could slip past it.
  const refusal = page.waitForResponse(response => response.url().includes('0851'));
  silence.lift();
  await refusal;
  await closeSettings(page);
  await press(page, 'Senden');
  // The choice of a customer is offered only while the mode is on, so it shows that the refusal
  // came too late to change anything.
  await expect(page.getByRole('radio', { name: /Kund/ })).toBeVisible();
});
