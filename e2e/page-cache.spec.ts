/*
 * Checks that a mailbox page kept by the browser shows nothing of the person when somebody returns
 * to it. The test signs in, leaves for another origin, steps back and has to find the login page.
 */
import { findBrowser } from '../scripts/browser.mjs';
import { FAILED_CALL, expect, test } from './journey';
import { signIn, title } from './mailbox-login';
import { press } from './pdf-submission';
import { MARA } from './registered-phone';

// Browsers keep a page that was left, for whoever steps back. In journeys they usually don't.
test.use({
  provokedError: FAILED_CALL,
  launchOptions: { executablePath: findBrowser(), ignoreDefaultArgs: ['--disable-back-forward-cache'] },
});

test('who steps back from another site finds the login page, and sees nothing of the person before', async ({ open, insurer }) => {
  const page = await open('mailbox');
  await signIn(page, insurer, MARA.eMail);
  await press(page, 'Ok');
  await expect(title(page, MARA.name)).toBeVisible();
  // The event fires when the kept page is shown again. Session storage holds the answer even if
  // the page then loads anew; had the page not been kept, the listener would be gone and the value
  // null.
  await page.evaluate(() =>
    addEventListener('pageshow', () => sessionStorage.setItem('showsPerson', String(document.body.checkVisibility()))),
  );
  await page.goto(`${insurer.origins[1]}/insurer`);
  await page.goBack({ waitUntil: 'commit' });
  await expect(title(page, 'Anmeldung mit Ihren Benutzerdaten')).toBeVisible();
  expect(await page.evaluate(() => sessionStorage.getItem('showsPerson'))).toBe('false');
});
