/*
 * Takes the ways to customer service and app support: a call, a message with logs, a message whose
 * answer is lost, and one sent after several secrets have been typed. enterApp signs somebody in
 * and waits for the greeting, and send fills in and submits the contact form. What arrived is read
 * from the insurer's side through messages, so the tests judge the stored message and not just
 * what the page says. Tests that depend on the time set the clock before the app is opened.
 */
import { Page } from '@playwright/test';
import { adviserSwitch, enterAdviserCode, openAdviserSettings } from './adviser-mode';
import { goOnWithoutMails } from './contract-mails';
import { FAILED_CALL, Insurer, Mode, expect, expectAccessible, test } from './journey';
import { signIn as signInToMailbox } from './mailbox-login';
import { openFromMenu } from './menu';
import { press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';

const HELGA = { eMail: 'helga.winter@example.org', name: 'Helga Winter' };
const LENA = { eMail: 'lena.hartwig@example.org', name: 'Lena Hartwig' };
const HELP = 'Hilfe & Kontakt';
const MONDAY_MORNING = '2027-03-01T10:00+01:00';
const SUNDAY = '2027-03-07T10:00+01:00';

test.use({ provokedError: FAILED_CALL });

const concern = (page: Page) => page.getByRole('textbox', { name: 'Ihr Anliegen' });
const logs = (page: Page) => page.getByRole('checkbox', { name: /Logdatei/ });
const messages = (insurer: Insurer) => insurer.world.supportRequests.map(({ body }) => body);
const closeToast = (page: Page) => page.locator('app-toast-outlet').getByRole('button', { name: 'schließen' }).click();
/** Alone: while one page gives way to the next, both are there. */
const expectPage = (page: Page, title: string) => expect(page.getByRole('heading', { level: 1 })).toHaveText([title]);

async function enterApp(page: Page, insurer: Insurer, mode: Mode, owner: typeof MARA): Promise<void> {
  if (mode === 'phone') {
    await registerPhone(page, insurer, owner);
    await signIn(page);
  } else {
    await signInToMailbox(page, insurer, owner.eMail);
    await press(page, 'Ok');
  }
  await expectPage(page, `${owner.name},`);
}

async function send(page: Page, text: string): Promise<void> {
  await concern(page).click();
  await concern(page).fill(text);
  await press(page, 'Absenden');
}

test('a question about the contract dials the number of the insurance while the content service is silent', async ({
  open,
  insurer,
  page,
}) => {
  // open loads the app into this same page, so the clock has to be installed first for the app to
  // start on that Monday.
  await page.clock.install({ time: MONDAY_MORNING });
  insurer.change('GET articlebypath/*', { hang: true });
  await open('phone');
  await enterApp(page, insurer, 'phone', MARA);
  await press(page, 'Vertrag');
  await press(page, 'Fragen zu Ihrer Versicherung');
  await expectPage(page, 'Vertrag');
  // A desktop browser has nothing to dial with.
  const dialled = page.evaluate(
    () =>
      new Promise(resolve => {
        // Listening in the capture phase sees the click before handlers further down can stop it.
        // Clicks on anything but a link are passed over, so the promise waits for the link with
        // the number.
        document.addEventListener('click', ({ target }) => target instanceof HTMLAnchorElement && resolve(target.href), true);
      }),
  );
  await page.getByRole('group', { name: 'So erreichen Sie uns', exact: true }).getByRole('button', { name: 'Anruf' }).click();
  // The promise settles only with the click above. Awaiting it where it was created would have
  // blocked the test.
  expect(await dialled).toBe('tel:030-23125-200');
});

for (const mode of ['phone', 'mailbox'] as const) {
  test(`a question about the postbox is sent with the logs, then the form is empty and the way is forgotten (${mode})`, async ({
    open,
    insurer,
  }) => {
    const page = await open(mode);
    await enterApp(page, insurer, mode, HELGA);
    await press(page, 'Postfach');
    // The home page can still be there for a moment after the change, so the menu is opened only
    // once it has gone.
    await expect(page.locator('app-home-page')).toBeHidden();
    await openFromMenu(page, HELP, 'FAQ');
    await page.locator('app-topic-selection-app').getByRole('button', { name: 'Postfach' }).click();
    await press(page, 'Kundenservice kontaktieren');
    await logs(page).check();
    await send(page, 'Wo ist mein Brief?');
    await expect(page.getByRole('status').getByText('Ihre Nachricht wurde gesendet.')).toBeVisible();
    await expectAccessible(page);
    // The app puts the address and the contract numbers in front of the typed question. The log
    // entry of the FAQ page shows that the logs cover the way to the form.
    expect(messages(insurer)).toEqual([
      expect.objectContaining({
        topic: 'Postfach',
        text: expect.stringMatching(/^E-Mail: helga\.winter@example\.org\nVertragsnummer\(n\): \d+\nWo ist mein Brief\?$/),
        logs: expect.arrayContaining([expect.stringContaining('[VISITED_PAGE] - FaqPage')]),
      }),
    ]);

    await press(page, 'Zurück');
    await press(page, 'Kundenservice kontaktieren');
    await expect(concern(page)).toHaveValue('');
    await expect(logs(page)).not.toBeChecked();
    await page.locator('app-contact-form').getByRole('button', { name: 'schliessen' }).click();

    // Closing the form leads back to the postbox, where the user came from, and not to the FAQ in
    // between. Cancelling another page afterwards ends there too, so nothing of the detour is
    // left.
    await expect(page).toHaveURL(/\/tabs\/timeline$/);
    await press(page, 'Empfang jetzt aktivieren');
    await expectPage(page, 'Digitale Post empfangen');
    await press(page, 'Abbrechen');
    await expect(page).toHaveURL(/\/tabs\/timeline$/);
  });

  test(`a message that may be lost is not sent twice, and waits until the user gives it up (${mode})`, async ({ open, insurer, page }) => {
    await page.clock.install({ time: SUNDAY });
    await open(mode);
    await enterApp(page, insurer, mode, HELGA);
    await press(page, 'Vertrag');
    const openForm = async () => {
      await press(page, 'Fragen zu Ihrer Versicherung');
      await press(page, 'E-Mail');
      await page.getByRole('dialog', { name: 'Wozu haben Sie eine Frage?' }).getByRole('button', { name: 'Vertrag' }).click();
    };
    await openForm();
    await expectAccessible(page);
    // The message reaches the insurer, but no answer to it comes back.
    insurer.change('POST app-support-requests', { drop: 'answer' });
    await send(page, 'Was zahlen Sie?');
    await closeToast(page);
    // The toast has been closed by now, so the app has given its verdict. One stored message means
    // that it did not try again by itself.
    expect(messages(insurer)).toHaveLength(1);

    await press(page, 'zurück');
    await expectPage(page, 'Vertrag');
    await openForm();
    // Going back keeps the text, because the user cannot know whether it arrived. Only closing the
    // form and confirming with "Verlassen" discards it.
    await expect(concern(page)).toHaveValue('Was zahlen Sie?');
    await page.locator('app-contact-form').getByRole('button', { name: 'schließen' }).click();
    await press(page, 'Verlassen');
    await expectPage(page, 'Vertrag');
    await openForm();
    await expect(concern(page)).toHaveValue('');
  });
}

test('no secret of the user goes along with the logs', async ({ open, insurer }) => {
  const page = await open('phone');
  const deviceId = await registerPhone(page, insurer, LENA);
  // A wrong password comes first, because a failed attempt might leave its input in the logs.
  await signIn(page, 'Winter2020');
  await expect(page.getByText('Ihr Passwort sind falsch').first()).toBeVisible();
  await signIn(page);
  insurer.change('GET submissions', { status: 503, code: '150' }, { times: 1 });
  await press(page, 'Registrierung abschließen');
  const code = insurer.world.codeFor(LENA.eMail)!;
  // The wrong code is refused and the right one accepted, so both have passed through the app
  // before the logs are sent.
  for (const typed of ['87654321', code]) {
    await page.getByRole('textbox', { name: 'Freischaltcode' }).fill(typed);
    await press(page, 'Freischalten');
    await expect(page.getByText(typed === code ? 'Freischalten erfolgreich.' : 'Der Freischaltcode ist falsch.')).toBeVisible();
  }
  await goOnWithoutMails(page);
  await expectPage(page, `${LENA.name},`);
  await closeToast(page);
  await openAdviserSettings(page);
  // The first key is refused and leaves the switch off, the second turns it on. The last four
  // digits of both are searched for below.
  for (const [key, isOn] of [
    ['VB+2026/4711', false],
    ['VB+2026/0815', true],
  ] as const) {
    await adviserSwitch(page).click();
    await enterAdviserCode(page, key);
    await expect(adviserSwitch(page)).toBeChecked({ checked: isOn });
  }
  await page.locator('app-setup').getByRole('button', { name: 'schliessen' }).click();

  await openFromMenu(page, HELP, 'App-Support');
  await page.getByRole('dialog', { name: 'Wozu haben Sie eine Frage?' }).getByRole('button', { name: 'App' }).click();
  await page.getByRole('combobox', { name: 'App-Bereich' }).click();
  await page.getByRole('option', { name: 'Sonstiges' }).click();
  await logs(page).check();
  await send(page, 'Was ist das?');
  await expect(page.getByText('Ihre Nachricht wurde gesendet.')).toBeVisible();

  const [message] = messages(insurer);
  // This proves that the logs were sent and reach back to the failed activation. With empty logs
  // the searches below would pass without showing anything.
  expect(message.logs.join()).toContain('Der Freischaltcode ist falsch.');
  // The whole message is searched as one string, not just its logs. "4711" is found in
  // "VB+2026/4711", since a slash stands before it, but not inside a longer number such as 47110.
  const arrived = JSON.stringify(message);
  // The figures alone: the number of a port may contain them.
  expect(arrived).not.toMatch(new RegExp(`Winter2020|Sommer2026|(?<!\\d)(87654321|${code}|4711|0815)(?!\\d)`));
  // A token here is a run of at least 24 letters, digits or the signs _ + = - with a digit in it.
  // Long words without a digit are left out by the lookahead.
  const tokens = /(?=[\w+=-]*\d)[\w+=-]{24,}/g;
  // The device's id must be there exactly once, and nothing else of that shape. Without any match
  // the result is null, which fails as well.
  expect(arrived.match(tokens)).toEqual([deviceId]);
});
