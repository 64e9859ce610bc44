/*
 * Follows the health tab for people with different insurance, on the phone and in the web mailbox.
 * The services and news shown depend on what the insurer tells about a person's health record, so
 * the tests change the person, delay that answer or change the site. Each absence is checked after
 * something that must be there has appeared, since an empty page would pass it as well.
 */
import { Page } from '@playwright/test';
import { FAILED_CALL, expect, expectAccessible, expectMessage, test } from './journey';
import { signIn as signInToMailbox } from './mailbox-login';
import { press } from './pdf-submission';
import { registerPhone, signIn } from './registered-phone';

const KATHARINA = { eMail: 'katharina.sommer@example.org', name: 'Katharina Sommer' };
const HELGA = { eMail: 'helga.winter@example.org', name: 'Helga Winter' };

/**
 * Exact, so that a title which merely contains the name is not taken for the page.
 */
const title = (page: Page, name: string) => page.getByRole('heading', { level: 1, name, exact: true });
const record = (page: Page) => page.getByRole('button', { name: 'Gesundheits- Akte' });
const healthPhone = (page: Page) => page.getByRole('button', { name: 'Valdoria Gesundheitstelefon' });
const news = (page: Page, text: string) => page.getByRole('button', { name: text });
const pressBack = (page: Page) => page.evaluate('heltravaPreview.back()');

test('shows on one phone what each person is insured for, and leads back from there', async ({ open, insurer }) => {
  const page = await open('phone');
  const deviceId = await registerPhone(page, insurer, KATHARINA);
  // The second account is tied to the same device, so its owner can sign in later without
  // registering the phone again. This needs the id that the first registration has returned.
  insurer.seed({ accounts: { [HELGA.eMail]: { devices: [deviceId] } } });
  await signIn(page);
  await press(page, 'Gesundheit');
  await expect(record(page)).toBeVisible();
  await expect(page.getByRole('button', { name: 'MELVARA' })).toBeVisible();
  await expectAccessible(page);

  await press(page, 'Medizinische Beratung');
  await expect(title(page, 'Medizinische Beratung')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Videosprechstunde' })).toBeVisible();
  await expectAccessible(page);
  await press(page, 'zurück');
  await press(page, 'Gesundheits- Programme');
  await expect(page.getByRole('link', { name: /^030/ })).toHaveAttribute('href', 'tel:030-23125-500');
  await expectAccessible(page);
  // The back button of the phone has to skip nothing and repeat nothing: one press leaves the
  // programmes for the health page, the next one asks about signing out.
  await pressBack(page);
  await expect(title(page, 'Immer an Ihrer Seite')).toBeVisible();
  await expect(title(page, 'Gesundheitsprogramme')).toHaveCount(0);

  await pressBack(page);
  await page.getByRole('dialog', { name: 'Achtung!' }).getByRole('button', { name: 'Ja' }).click();
  await press(page, 'Heltrava öffnen');
  const address = page.getByRole('textbox', { name: 'E-Mail-Adresse' });
  await address.click();
  // Fill replaces the whole content of the field, so an address kept from the first person does
  // not remain in front of the new one.
  await address.fill(HELGA.eMail);
  await signIn(page);
  await press(page, 'Gesundheit');
  await expect(healthPhone(page)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Fepo' })).toBeVisible();
  // Both locators are joined into one, so a count of zero says that neither service of the first
  // person is left for the second.
  await expect(record(page).or(page.getByRole('button', { name: 'MELVARA' }))).toHaveCount(0);
});

test('changes news and services when the coverage is told late', async ({ open, insurer }) => {
  // Held back from before the registration, so the app has to show the pages without knowing
  // whether there is a record.
  const status = insurer.change('GET customers/e-health-record-status', { hang: true });
  const page = await open('phone');
  await registerPhone(page, insurer, KATHARINA);
  await signIn(page);
  await expect(news(page, 'Raus ins Freie')).toBeVisible();
  await expect(news(page, 'Wenn das Kind krank ist')).toHaveCount(0);
  await press(page, 'Gesundheit');
  // As long as the answer is missing, the app offers what a person without the record gets.
  await expect(healthPhone(page)).toBeVisible();
  // From here on nothing is loaded again: the open page has to exchange the telephone for the
  // record, and the news on the home page have to follow.
  status.lift();
  await expect(record(page)).toBeVisible();
  await expect(healthPhone(page)).toHaveCount(0);
  await press(page, 'Startseite');
  // Counts one instead of asking for visibility, so it passes for news that are there but outside
  // the visible part, and fails if they are listed twice.
  await expect(news(page, 'Wenn das Kind krank ist')).toHaveCount(1);
});

test.describe('in the web mailbox', () => {
  // The browser reports the gateway's word that a code was sent as a failed call.
  test.use({ provokedError: FAILED_CALL });

  test('says at once that the health record opens on the phone', async ({ open, insurer }) => {
    const page = await open('mailbox');
    await signInToMailbox(page, insurer, KATHARINA.eMail);
    await press(page, 'Ok');
    await press(page, 'Gesundheit');
    await record(page).click();
    await expectMessage(page, 'öffnen Sie in der Heltrava auf Ihrem Smartphone');
    // The app has to decide by itself that the record does not open here, so no token may have
    // been asked for.
    expect(insurer.requests('POST createoauthidtoken')).toEqual([]);
    // The message must not block the app; the tabs still lead on.
    await press(page, 'Postfach');
    await expect(title(page, 'Postfach')).toBeVisible();
  });
});
