/*
 * Walks through the four steps of opening an account: person, login data, terms and consents.
 * There is one helper for each of the first three, and they have to be called in this order, as
 * each begins by waiting for the heading of its step. The tests lose answers, restart or step back
 * on the way, and check that the account is still opened properly, that nothing is left from an
 * abandoned attempt, and that people with an account reach the login.
 */
import { Page, Route } from '@playwright/test';
import { readableTraces, restart } from './browser-storage';
import { FAILED_CALL, Insurer, expect, expectAccessible, expectMessage, test } from './journey';
import { answerPrompt, signIn } from './registered-phone';

const IDA = 'ida.falk@example.org';
const PASSWORD = 'Sommer2026';
/** She has an account. */
const MARA = { firstName: 'Mara', lastName: 'Albrecht', born: '14051984', contract: '412307856' };

/**
 * The name may be a part of the heading, so '2 von 4' is enough.
 */
const step = (page: Page, name: string) => page.getByRole('heading', { name: `Schritt ${name}` });
const next = (page: Page) => page.getByRole('button', { name: 'Weiter' });
const finish = (page: Page) => page.getByRole('button', { name: 'Registrierung abschließen' });
const finger = (page: Page) => page.getByRole('switch', { name: 'Anmeldung mit Fingerabdruck' });
const prompt = (page: Page) => page.getByRole('dialog', { name: 'Valdoria Heltrava' });

// Whatever the insurer refuses is a failed call to the browser.
test.use({ provokedError: FAILED_CALL });

/**
 * Each field has its own default, so a caller can replace one of them or, as with MARA, all four.
 */
async function enterPerson(page: Page, { firstName = 'Ida', lastName = 'Falk', born = '17051980', contract = '123456789' } = {}) {
  await page.getByText('Jetzt registrieren').click();
  await expect(step(page, '1 von 4: Ihre Daten')).toBeFocused();
  await page.getByLabel('Vorname').fill(firstName);
  await page.getByLabel('Nachname').fill(lastName);
  await page.getByLabel('Tag').click();
  // Types the eight digits in one go: 17, 05 and 1980 have to find their boxes as the focus moves
  // on by itself. It ends in the contract number, so the next digits are typed without a click.
  await page.keyboard.type(born);
  await expect(page.getByLabel('Versicherungsnummer')).toBeFocused();
  await page.keyboard.type(contract);
  await next(page).click();
}

/**
 * Leaves "Weiter" to the caller, because the finger can still be switched on at this step.
 */
async function enterAccount(page: Page, password = PASSWORD) {
  await expect(step(page, '2 von 4: Anmeldedaten')).toBeFocused();
  // Needs exact, because the label of the repetition begins with the same word.
  await page.getByLabel('E-Mail-Adresse', { exact: true }).fill(IDA);
  await page.getByLabel('E-Mail-Adresse wiederholen').fill(IDA);
  await page.getByLabel('Passwort', { exact: true }).fill(password);
  await page.getByLabel('Passwort wiederholen').fill(password);
}

/**
 * Ends on the last step without finishing, so that consents can be given first.
 */
async function acceptTerms(page: Page) {
  await expect(step(page, '3 von 4: Nutzungsbedingungen')).toBeFocused();
  await page.getByRole('switch', { name: 'Ich akzeptiere die' }).click();
  await next(page).click();
  await expect(step(page, '4 von 4: Einwilligungen')).toBeFocused();
}

/** Somebody new to the app is led through it. */
async function expectWelcome(page: Page) {
  await expect(page).toHaveURL(/\/tabs\/home$/);
  await expect(page.getByRole('dialog', { name: 'Ida Falk,' })).toBeVisible();
}

/** The account is opened, but the app does not hear of it. */
async function loseAnswer(page: Page): Promise<void> {
  // The request really goes to the insurer, and only then is the answer thrown away. Aborting
  // without the fetch would test something else: an account that was never opened.
  const loseOnce = async (route: Route) => {
    await route.fetch();
    await route.abort();
  };
  // Limited to one time, so that the second tap gets its answer.
  await page.route('**/customers/user-accounts', loseOnce, { times: 1 });
}

// The two cases fail at different points: the consent is refused with 503 after the account is
// there, or the account is opened and the answer is lost. They also close the final notice
// differently, by its button or by going back.
for (const { lost, lose, closeNotice } of [
  {
    lost: 'the consent',
    lose: async (_: Page, insurer: Insurer) => insurer.change('POST nps-werbung', { status: 503, code: '850' }, { times: 1 }),
    closeNotice: (page: Page) => page.getByRole('button', { name: 'Ok' }).click(),
  },
  { lost: 'the answer about it', lose: loseAnswer, closeNotice: (page: Page) => page.evaluate('heltravaPreview.back()') },
]) {
  test(`opens an account with the second tap when ${lost} gets lost`, async ({ open, insurer }) => {
    const page = await open('phone');
    // Has to be prepared before the form is sent; the helpers in between do not touch these calls.
    await lose(page, insurer);
    await enterPerson(page);
    await enterAccount(page);
    await next(page).click();
    await acceptTerms(page);
    await page.getByRole('checkbox', { name: 'Ja, ich möchte' }).check();
    await expectAccessible(page);
    await finish(page).click();
    // Any text will do, as the wording differs between the cases. Waiting for it makes sure that
    // the first tap has failed before the second follows.
    await expect(page.getByRole('alert')).toHaveText(/./);
    await finish(page).click();
    await expect(page.getByRole('dialog', { name: 'Bestätigung Ihrer E-Mail-Adresse' })).toContainText(IDA);
    await closeNotice(page);
    await expectWelcome(page);
    // Looks at the last request, because in the first case an earlier one with status 503 is
    // recorded as well.
    expect(insurer.requests('POST nps-werbung').at(-1)).toMatchObject({
      status: 200,
      body: { email: IDA, keeInputData: { consent: true } },
    });
    expect(await readableTraces(page)).not.toContain(PASSWORD);

    await restart(page);
    await expect(page).toHaveURL(/\/login$/);
    // The address is remembered for the login, although the password must not be readable on the
    // phone.
    await expect(page.getByLabel('E-Mail-Adresse')).toHaveValue(IDA);
  });
}

test.describe('with mouse and finger', () => {
  // Playwright refuses tap in a context without touch.
  test.use({ hasTouch: true });

  // The word is also the name of the locator's method, so next(page)[press]() clicks or taps.
  for (const press of ['click', 'tap'] as const) {
    test(`a ${press} on "Weiter" ends what was being corrected, also while the button is disabled`, async ({ open }) => {
      const page = await open('phone');
      await page.getByText('Jetzt registrieren').click();
      await expect(step(page, '1 von 4: Ihre Daten')).toBeFocused();
      await page.getByLabel('Vorname').fill('Ida');
      await page.getByLabel('Tag').click();
      await page.keyboard.type('13051980');
      await expect(page.getByLabel('Versicherungsnummer')).toBeFocused();
      await page.keyboard.type('123456789');
      await page.getByLabel('Nachname').fill('');
      // force skips the wait for an enabled button. An ordinary click would hang here, since the
      // empty name has disabled it.
      await next(page)[press]({ force: true });
      await expect(page.getByText('Dieses Feld darf nicht leer sein')).toBeVisible();

      await page.getByLabel('Nachname').fill('Falk');
      await expect(next(page)).toBeEnabled();
      // A single digit is not a finished day, so the button is disabled. Pressing it all the same
      // ends the input, '3' becomes '03', and the next press goes through without force.
      await page.getByLabel('Tag').fill('3');
      await expect(next(page)).toBeDisabled();
      await next(page)[press]({ force: true });
      await expect(page.getByLabel('Tag')).toHaveValue('03');
      await next(page)[press]();
      await expect(page.getByText('können wir keinen Vertrag finden')).toBeVisible(); // of somebody born on that day
    });
  }
});

// The first attempt sets up a finger and is dropped by a restart; the second opens the account
// with another password and no finger.
test('keeps no finger of an abandoned registration', async ({ open }) => {
  const page = await open('phone');
  await enterPerson(page);
  await enterAccount(page);
  await finger(page).click();
  await answerPrompt(page, 'Finger erkannt');
  await expect(finger(page)).toBeChecked();

  await restart(page);
  await enterPerson(page);
  await enterAccount(page, 'Winter2026');
  // The switch must not remember the finger that was given in the abandoned attempt.
  await expect(finger(page)).not.toBeChecked();
  await next(page).click();
  await acceptTerms(page);
  await finish(page).click();
  await expectWelcome(page);

  await restart(page);
  // The password of the second attempt has to be the one that counts.
  await signIn(page, 'Winter2026');
  await expectWelcome(page);
  // Comes after the welcome, when a question for the finger would have had time to appear.
  await expect(prompt(page)).toHaveCount(0);
});

test('leads somebody who has an account to the login', async ({ open }) => {
  const page = await open('phone');
  await enterPerson(page, MARA);
  await expectMessage(page, 'Sie haben schon ein Benutzerkonto.');
  // The person is recognised after the first step, so the remaining three are skipped.
  await expect(page).toHaveURL(/\/register-device\/account-user-data2$/);
  await expect(page.getByRole('status').filter({ hasText: 'Sie haben schon' })).toBeVisible();
  await page.getByLabel('E-Mail-Adresse').fill('mara.albrecht@example.org');
  await signIn(page);
  await expectMessage(page, 'an mara.albrecht@example.org gesendet.');
});

test('does not follow whoever steps back while the code is asked for', async ({ open, insurer }) => {
  const page = await open('phone');
  await enterPerson(page, MARA);
  await expect(page).toHaveURL(/\/register-device\/account-user-data2$/);
  const order = insurer.change('POST regnewdev', { hang: true }, { times: 1 });
  await page.getByLabel('E-Mail-Adresse').fill('mara.albrecht@example.org');
  await signIn(page);
  // Stepping back counts only once the code has been ordered; before that there would be no late
  // answer to ignore.
  await expect.poll(() => order.used).toBe(1);
  await page.evaluate('heltravaPreview.back()');
  await expect(page).toHaveURL(/\/register-device$/);
  // Starts listening before the answer is released; afterwards it could already have passed, and
  // the wait would never end.
  const answer = page.waitForResponse(/regnewdev/);
  order.lift();
  await answer;
  // The link is still there and works. An app that followed the late answer would have moved on to
  // the entry of the code.
  await page.getByText('Jetzt registrieren').click();
  await expect(step(page, '1 von 4: Ihre Daten')).toBeFocused();
});

test('comes back from a registration that is not possible at the moment', async ({ open, insurer }) => {
  const page = await open('phone');
  // Set after the app has opened, so the obstacle is met when the registration begins and not at
  // the start.
  insurer.seed({ systemCode: 'DOWN' });
  await page.getByText('Jetzt registrieren').click();
  await expect(page.getByText('Die Registrierung ist momentan nicht möglich.')).toBeVisible();
  await expectAccessible(page);
  // The insurer has to be available again before the second attempt, or it would end at the same
  // notice.
  insurer.reset();
  await page.getByRole('button', { name: 'Erneut versuchen' }).click();
  await enterPerson(page);
  await expect(step(page, '2 von 4')).toBeVisible();
});
