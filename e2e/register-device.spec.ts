/*
 * Covers the first login on a phone: address and password, the e-mailed code, and the ways in
 * which either can fail or be late. enterAccount orders a code, enterSentCode waits for the notice
 * and redeems the code, and expectHome or expectWelcome looks at where the user ends up. The code
 * is read from the insurer's world instead of a mailbox, so it must have been sent before a test
 * asks for it.
 */
import { Page } from '@playwright/test';
import { readableTraces, restart } from './browser-storage';
import { FAILED_CALL, Insurer, expect, expectAccessible, expectMessage, test } from './journey';
import { answerPrompt } from './registered-phone';

const MARA = 'mara.albrecht@example.org';
const PAUL = 'paul.neumann@example.org';

// Every refusal of the gateway, and even its word that a code was sent, is a failed call to the browser.
test.use({ provokedError: FAILED_CALL });

/**
 * Can be called again on a form that is already filled in, because fill replaces what is there.
 */
async function enterAccount(page: Page, eMail = MARA, password = 'Sommer2026') {
  await page.getByLabel('E-Mail-Adresse').fill(eMail);
  await page.getByLabel('Passwort', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Anmelden' }).click();
}

async function enterCode(page: Page, code: string | undefined) {
  await page.getByLabel('Bestätigungscode').fill(code!);
  await page.getByLabel('Bestätigungscode').press('Enter');
}

/**
 * The order matters: the code is read after the notice has named the address. Read earlier, it
 * could be missing or be one that has been replaced meanwhile.
 */
async function enterSentCode(page: Page, insurer: Insurer, eMail = MARA) {
  await expectMessage(page, `an ${eMail} gesendet.`);
  await enterCode(page, insurer.world.codeFor(eMail));
}

/**
 * The comma belongs to the greeting. The address is checked too, because the name alone does not
 * say which page is open.
 */
async function expectHome(page: Page, name: string) {
  await expect(page.getByRole('heading', { name: `${name},` })).toBeVisible();
  await expect(page).toHaveURL(/\/tabs\/home$/);
}

/** Somebody new to the app is led through it. */
async function expectWelcome(page: Page, name: string) {
  await expectHome(page, name);
  await page
    .getByRole('dialog', { name: `${name},` })
    .getByRole('button', { name: 'Tour schließen' })
    .click();
  // Waits until the tour has really gone, so that it does not lie over what a test does next.
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

test('registers a new phone with the e-mailed code, and signs in with the finger from then on', async ({ open, insurer }) => {
  const page = await open('phone');
  await expectAccessible(page);
  // An address without an account leads to the registration; "Abbrechen" returns to the login,
  // where the next attempt starts.
  await enterAccount(page, 'nobody@example.org');
  await expect(page.getByRole('heading', { name: 'Ihre Daten' })).toBeVisible();
  await expect(page.getByText('Sie haben noch kein Benutzerkonto.')).toBeVisible();
  await page.getByRole('button', { name: 'Abbrechen' }).click();
  await enterAccount(page);
  await expect(page.getByText(`an ${MARA} gesendet. Bitte geben Sie den Code innerhalb von 30 Minuten ein.`)).toBeVisible();
  await expectAccessible(page);
  // The finger is set up while the code is still awaited, so it has to last through the rest of
  // the login.
  await page.getByRole('switch', { name: 'Anmeldung mit Fingerabdruck' }).click();
  await answerPrompt(page, 'Finger erkannt');
  const code = insurer.world.codeFor(MARA)!;
  await enterCode(page, code);
  await expectWelcome(page, 'Mara Albrecht');
  const traces = await readableTraces(page);
  // Compares both answers at once, so that a failure shows which of the two, password or code, was
  // left readable on the phone.
  expect([traces.includes('Sommer2026'), traces.includes(code)]).toEqual([false, false]);

  // No password is entered after the restart; the finger alone has to lead home.
  await restart(page);
  await answerPrompt(page, 'Finger erkannt');
  await expectHome(page, 'Mara Albrecht');
});

test('waits for a slow answer, and names the address that got the code', async ({ open, insurer, page }) => {
  await page.clock.install();
  await open('phone');
  const slowness = insurer.change('POST regnewdev', { hang: true }, { times: 1 });
  await enterAccount(page);
  // The clock may jump only once the request is under way; otherwise the 20 seconds would pass
  // before the wait that is to be tested.
  await expect.poll(() => slowness.used).toBe(1);
  await page.clock.fastForward('00:20');
  // Types another address while the answer is pending. enterSentCode then expects the notice for
  // Mara, so the app has to name the address of the request and not what the field holds now.
  await page.getByLabel('E-Mail-Adresse').focus();
  await page.keyboard.type('paul');
  slowness.lift();
  await enterSentCode(page, insurer);
  await expectWelcome(page, 'Mara Albrecht');
});

test('tells why the first login fails, on the page where the next one is tried', async ({ open, insurer }) => {
  const page = await open('phone');
  // Only the login is refused. The code is accepted first, so the error comes after the page has
  // been left and has to be shown back on the login, with the address kept.
  insurer.change('POST auth', { status: 401, code: '105' });
  await enterAccount(page);
  await enterSentCode(page, insurer);
  await expectMessage(page, 'Ihr Benutzerkonto ist gesperrt.');
  await expect(page.getByLabel('E-Mail-Adresse')).toHaveValue(MARA);
  await expect(page).toHaveURL(/\/login$/);
});

test('replaces a code that was entered wrongly too often, and takes the new one although its answer is lost', async ({ open, insurer }) => {
  const page = await open('phone');
  await enterAccount(page);
  await expect(page.getByLabel('Bestätigungscode')).toBeVisible();
  const firstCode = insurer.world.codeFor(MARA)!;
  // Raises the first digit by one and turns 9 into 0, so '4711' would become '5711' and '9711'
  // become '0711'. The result has the right length and surely differs from the real code.
  const wrongCode = firstCode.replace(/^./, digit => `${(Number(digit) + 1) % 10}`);
  // The same wrong code is entered three times, and each attempt has its own answer: wrong, one
  // attempt left, new code. Waiting for the text keeps the attempts apart.
  for (const answer of [
    'Bestätigungscode ist falsch.',
    'Sie haben noch einen Versuch',
    'einen neuen Bestätigungscode an Ihre E-Mail-Adresse',
  ]) {
    await enterCode(page, wrongCode);
    await expect(page.getByText(answer)).toBeVisible();
  }
  await expect(page.getByText(`Wir haben einen neuen Bestätigungscode an ${MARA} gesendet.`)).toBeVisible();
  // The app finds out by itself that the right one has arrived.
  insurer.change('POST regnewdev', { drop: 'answer' });
  // Reads the code afresh; firstCode is no longer the one that counts.
  await enterSentCode(page, insurer);
  await expectWelcome(page, 'Mara Albrecht');
});

test('offers another code when the time of the first has run out', async ({ open, insurer, page }) => {
  await page.clock.install();
  await open('phone');
  await enterAccount(page);
  await expect(page.getByLabel('Bestätigungscode')).toBeVisible();
  // Jumps exactly the 30 minutes that the notice grants.
  await page.clock.fastForward('30:00');
  await expectMessage(page, 'Ihr Bestätigungscode für die neue Anmeldung ist abgelaufen.');
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Neu anfordern' }).click();
  await enterSentCode(page, insurer);
  await expectWelcome(page, 'Mara Albrecht');
});

test('still takes the code after a restart, and sends another person one of their own', async ({ open, insurer }) => {
  const page = await open('phone');
  await enterAccount(page);
  await expect(page.getByLabel('Bestätigungscode')).toBeVisible();
  await restart(page);
  // Another password with the code from before the restart: the code is accepted, and the failure
  // that follows is about the password.
  await enterAccount(page, MARA, 'Winter2026');
  await enterSentCode(page, insurer);
  await expectMessage(page, 'Ihr Passwort sind falsch.');
  // A request without a tan orders a code, one with a tan redeems it. A single order shows that
  // the second login used the code already sent.
  expect(insurer.requests('POST regnewdev').filter(({ body }) => !body.tan)).toHaveLength(1);

  // A code belongs to one address, so Paul has to get his own, although one was just sent to this
  // phone.
  await enterAccount(page, PAUL);
  await enterSentCode(page, insurer, PAUL);
  await expectWelcome(page, 'Paul Neumann');
  expect(insurer.requests('POST reqauthlevel')).toHaveLength(1); // the letter that activates his account
});
