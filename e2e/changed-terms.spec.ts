/*
 * Plays the sign-in of a person who has to accept changed terms of use, against an insurer whose
 * answers each test controls. acceptTerms and enterSentCode hold the two steps that the tests put
 * in different orders: behind a new phone's code the terms come second, in the web mailbox they
 * come first. A phone already registered needs no code, so that test has room for a refusal of the
 * consent.
 */
import { Page } from '@playwright/test';
import { FAILED_CALL, expect, expectAccessible, test } from './journey';
import { registerPhone, signIn } from './registered-phone';

const NINA = 'nina.berger@example.org';

const title = (page: Page, name: string) => page.getByRole('heading', { name });
const expectHome = (page: Page) => expect(title(page, 'Nina Berger,')).toBeVisible();
const consent = (page: Page) => page.getByRole('switch', { name: 'Ich akzeptiere die' });
const agree = (page: Page) => page.getByRole('button', { name: 'Zustimmen' });

async function acceptTerms(page: Page): Promise<void> {
  await expect(title(page, 'Änderung der Nutzungsbedingungen')).toBeVisible();
  await expect(agree(page)).toBeDisabled();
  await consent(page).click();
  await agree(page).click();
}

/**
 * The code comes as a function because it is read only after the field has been clicked, when the
 * page already asks for it.
 */
async function enterSentCode(page: Page, code: () => string | undefined): Promise<void> {
  await page.getByLabel('Bestätigungscode').click();
  await page.getByLabel('Bestätigungscode').fill(code()!);
  await page.getByRole('button', { name: 'Anmeldung abschließen' }).click();
}

// Every refusal of the gateway, and even its word that a code was sent, is a failed call to the browser.
test.use({ provokedError: FAILED_CALL });

test('asks a registered person for the consent, and signs in with it', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, { eMail: NINA, name: 'Nina Berger' });
  await signIn(page);
  await expect(title(page, 'Änderung der Nutzungsbedingungen')).toBeVisible();
  await expectAccessible(page);
  await consent(page).click();
  // The second click takes the consent back, which brings up the reminder. It also leaves the
  // switch off, as acceptTerms expects.
  await consent(page).click();
  await expect(page.getByText('Bitte bestätigen Sie die aktuellen Nutzungsbedingungen')).toBeVisible();

  const change = insurer.change('POST auth', { status: 401, code: '107' });
  await acceptTerms(page);
  await expect(page.getByRole('alert').filter({ hasText: 'Bitte stimmen Sie den Nutzungsbedingungen zu.' })).toBeVisible();
  change.lift();
  // The switch is not touched again: the consent has to survive the refusal, or this button would
  // stay disabled.
  await agree(page).click();
  await expectHome(page);
  expect(insurer.requests('POST auth').at(-1)?.body).toMatchObject({ benutzername: NINA, nutzungsbedingungenakzeptiert: 'true' });
});

test('asks for the consent behind the code of a new phone', async ({ open, insurer }) => {
  const page = await open('phone');
  await page.getByLabel('E-Mail-Adresse').fill(NINA);
  await signIn(page);
  await enterSentCode(page, () => insurer.world.codeFor(NINA));
  await acceptTerms(page);
  await expectHome(page);
});

test('asks for the consent before the code of the web mailbox', async ({ open, insurer }) => {
  const page = await open('mailbox');
  await page.getByLabel('E-Mail-Adresse').fill(NINA);
  await signIn(page);
  await acceptTerms(page);
  await expectAccessible(page);
  await enterSentCode(page, () => insurer.world.codeFor(NINA));
  await expectHome(page);
});
