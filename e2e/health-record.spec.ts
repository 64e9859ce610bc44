/*
 * Follows a person into the health record on a phone and out again, and checks whether they are
 * still signed in afterwards. The tests share one way in: register a phone, sign in, open the
 * health page, press the card of the record. Held answers, a cut network or a moved clock decide
 * what the app meets on the way. The insurer's counted requests tell a test when the app has come
 * far enough for the next step.
 */
import { Page } from '@playwright/test';
import { FAILED_CALL, expect, expectMessage, test } from './journey';
import { registerPhone, signIn } from './registered-phone';

const KATHARINA = { eMail: 'katharina.sommer@example.org', name: 'Katharina Sommer' };

const tab = (page: Page, name: string) => page.getByRole('navigation', { name: 'Bereiche' }).getByRole('button', { name });
const recordCard = (page: Page) => page.getByRole('button', { name: 'Gesundheits- Akte' });
const record = (page: Page) => page.getByRole('dialog', { name: 'Gesundheitsakte' });

async function openHealthPage(page: Page): Promise<void> {
  await signIn(page);
  await tab(page, 'Gesundheit').click();
  await expect(recordCard(page)).toBeVisible();
}

async function leaveRecord(page: Page, way: string): Promise<void> {
  await record(page).getByRole('button', { name: way }).click();
  await expect(record(page)).toHaveCount(0);
}

/** The insurer tells only somebody who is signed in what they have sent. */
async function expectSignedIn(page: Page): Promise<void> {
  await tab(page, 'Postfach').click();
  await expect(page.getByRole('heading', { name: 'Postfach' })).toBeVisible();
}

test.describe('whoever has been in the health record', () => {
  test.use({ provokedError: FAILED_CALL });

  test('is signed in again, even when the insurer hears of the logout only later', async ({ open, insurer }) => {
    const page = await open('phone');
    await registerPhone(page, insurer, KATHARINA);
    await openHealthPage(page);
    const logout = insurer.change('GET auth', { hang: true }, { times: 1 });
    await recordCard(page).click();
    await leaveRecord(page, 'Mit einem Fehler enden');
    // Requests are counted over the whole test, so the earlier sign-in is included. The second one
    // has to arrive while the logout is still held; lifting the logout before this line would
    // prove nothing.
    await expect.poll(() => insurer.requests('POST auth').length).toBe(2);
    logout.lift();
    await expectSignedIn(page);
  });

  test('stays where they are when they press back before the record is there', async ({ open, insurer }) => {
    const page = await open('phone');
    await registerPhone(page, insurer, KATHARINA);
    await openHealthPage(page);
    const gateway = insurer.change('GET oauth', { hang: true }, { times: 1 });
    await recordCard(page).click();
    await expect.poll(() => insurer.requests('GET oauth').length).toBe(1);
    await page.evaluate('heltravaPreview.back()');
    // Only one gateway call hangs, so this second attempt gets through. The late answer to the
    // first is let go while the record is open, and must not leave another dialog behind.
    await recordCard(page).click();
    await expect(record(page)).toBeVisible();
    gateway.lift();
    await leaveRecord(page, 'Akte verlassen');
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expectSignedIn(page);
  });

  test('meets the login page without a network, and after a long stay', async ({ open, insurer, page }) => {
    // The clock has to be replaced before the app loads, or its timers would run on real time.
    await page.clock.install();
    await open('phone');
    await registerPhone(page, insurer, KATHARINA);
    const loginPage = page.getByRole('textbox', { name: 'E-Mail-Adresse' });
    const isSignedOut = () => insurer.requests('GET auth').length;

    await openHealthPage(page);
    await recordCard(page).click();
    await expect.poll(isSignedOut).toBe(2);
    await page.evaluate('heltravaPreview.network(false)');
    await leaveRecord(page, 'Akte verlassen');
    await expect(page.getByText('Es besteht keine Verbindung zum Internet')).toBeVisible();
    await page.evaluate('heltravaPreview.network(true)');
    await expect(loginPage).toHaveValue(KATHARINA.eMail);

    await openHealthPage(page);
    await recordCard(page).click();
    // The count goes on from the first round: 2 calls there and 2 here make 4.
    await expect.poll(isSignedOut).toBe(4);
    await page.clock.fastForward('15:01');
    await leaveRecord(page, 'Akte verlassen');
    await expect(loginPage).toHaveValue(KATHARINA.eMail);
  });
});

test('whoever cannot open the health record on this phone learns what to do, before the insurer is asked', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, KATHARINA);
  // The device call makes the page load anew. Waiting starts before the call, because a load that
  // is already over would not be noticed.
  await Promise.all([page.waitForEvent('load'), page.evaluate('heltravaPreview.device({ healthRecord: false })')]);
  await openHealthPage(page);
  await recordCard(page).click();
  await expectMessage(page, 'Bitte installieren Sie das neueste Update');
  await expectSignedIn(page);
  expect([...insurer.requests('POST createoauthidtoken'), ...insurer.requests('GET oauth')]).toEqual([]);
});
