/*
 * Checks what the app shows while it starts, and what it shows when something prevents the start.
 * The cases that concern one kind of app come first, followed by a group that runs for the web
 * mailbox and the phone alike. Storage, network or insurer are usually prepared before the app is
 * opened, because the start itself already depends on them. Where the cause can pass, the test
 * removes it and expects the first page again.
 */
import { Page } from '@playwright/test';
import { openStates } from './browser-storage';
import { FAILED_CALL, Mode, expect, expectAccessible, test } from './journey';

const modes: Mode[] = ['mailbox', 'phone'];
/**
 * The constant type keeps "app" a literal instead of a general string. The maintenance test also
 * spreads this object to change the text alone.
 */
const maintenance = { type: 'app', headline: 'Wir arbeiten für Sie', text: 'Ab 18 Uhr sind wir wieder da.' } as const;

const title = (page: Page, name: string | RegExp) => page.getByRole('heading', { level: 1, name });
/** A new phone is welcomed, the web mailbox asks for the credentials at once. */
const expectFirstPage = (page: Page) => expect(title(page, /^(Willkommen|Anmeldung mit Ihren Benutzerdaten)/)).toBeVisible();

/** Damages what the app has stored, as a device does that is switched off while it writes. */
async function damageStoredEntry(page: Page, key: string): Promise<void> {
  const states = await openStates(page);
  // The text breaks off inside a string, so it cannot be parsed as JSON. The damage shows at the
  // next start, and the caller has to reload the page for that.
  await states.evaluate((states, key) => states.put(key, '{"deviceId":"0a'), key);
}

test('tells that the app cannot start when the browser gives it no storage', async ({ open, page }) => {
  // An init script runs before the scripts of the page, so even the first attempt to open a
  // database fails. It throws at once instead of reporting an error on a request, which is a path
  // of its own for the app.
  await page.addInitScript(() => {
    IDBFactory.prototype.open = () => {
      throw new DOMException('The operation is insecure.', 'SecurityError');
    };
  });
  await open('mailbox');
  // The alert is closed first, because the advice has to remain on the page behind it.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Schließen' }).click();
  await expect(page.getByRole('paragraph')).toContainText('Bitte starten Sie die App neu.');
});

test('runs the phone app as an iPhone too', async ({ open, insurer }) => {
  await expectFirstPage(await open('phone', '/?device=ios'));
  expect(insurer.requests('GET app-version-check')[0]!.query['os']).toBe('IOS');
});

test('shows by which icon the outdated app is found, as long as it is installed', async ({ open, page }) => {
  // Stored before the app loads, so that the old app already counts as installed when the start
  // looks for it.
  await page.addInitScript(() => localStorage.setItem('heltravaPreview', '{"apps":["example.corvane.app"]}'));
  await open('phone');
  await expect(page.getByText('Sie erkennen sie an diesem Icon')).toBeVisible();
  // The computed value holds the whole address of the picture, so a part of its name is compared.
  await expect(page.locator('.oldAppIconDiv')).toHaveCSS('background-image', /old-app-icon/);
});

test.describe('With a failure that nobody waits for', () => {
  // Pages that are loaded ahead may still be on their way when nothing can be fetched any more.
  test.use({ provokedError: new RegExp(`${FAILED_CALL.source}|Nobody waits`) });

  test('tells what has failed, also when nothing more can be fetched', async ({ open }) => {
    const page = await open('mailbox');
    await expectFirstPage(page);
    // Waits until every module announced for preloading has an entry among the loaded resources,
    // so that the block below does not hit them halfway. Without such links the condition holds at
    // once.
    await page.waitForFunction(() =>
      Array.from(document.querySelectorAll<HTMLLinkElement>('link[rel=modulepreload]')).every(
        ({ href }) => performance.getEntriesByName(href).length > 0,
      ),
    );
    // From now on no further script can be loaded, so the alert has to manage with the code that
    // is already there.
    await page.route('**/*.js', route => route.abort());
    // Without void, evaluate would wait for the promise, and the rejection would fail the test
    // instead of staying unhandled in the page.
    await page.evaluate(() => void Promise.reject(new Error('Nobody waits')));
    const alert = page.getByRole('alertdialog', { name: 'Unbekannter Fehler' });
    await expect(alert).toContainText('Nobody waits');
    await alert.getByRole('button', { name: 'OK' }).click();
    await expectFirstPage(page);
  });
});

for (const mode of modes) {
  test.describe(`Starting the ${mode}`, () => {
    test('shows the first page, and asks as itself whether its version may be used', async ({ open, insurer }) => {
      const page = await open(mode);
      await expectFirstPage(page);
      // The first recorded call is the one made by the start. It has to name the kind of app that
      // sent it.
      const { query, headers } = insurer.requests('GET app-version-check')[0]!;
      expect(query['os']).toBe(mode === 'mailbox' ? 'BROWSER' : 'ANDROID');
      // 64 hexadecimal digits are 32 bytes; capital letters would not match.
      expect(headers['devicetoken']).toMatch(/^[0-9a-f]{64}$/);
    });

    test('asks for an update when the version is too old, also after a reload', async ({ open, insurer }) => {
      // Seeded before opening, since the version is checked during the start.
      insurer.seed({ supported: false });
      const page = await open(mode);
      await expect(title(page, 'Update erforderlich!')).toBeVisible();
      await page.reload();
      await expect(title(page, 'Update erforderlich!')).toBeVisible();
      // Takes back the seeded refusal, so the next reload has to ask again and must not rely on
      // the earlier answer.
      insurer.reset();
      await page.reload();
      await expectFirstPage(page);
    });

    test('begins with the first page whatever address it is opened with', async ({ open }) => {
      // With nothing wrong at the insurer, even an address that sounds like an error page has to
      // lead to the first page.
      for (const path of ['/gibt-es-nicht', '/startup-error', '/maintenance']) {
        await expectFirstPage(await open(mode, path));
      }
    });

    test('tells of a maintenance, and goes on when it is over', async ({ open, insurer }) => {
      insurer.seed({ maintenance });
      const page = await open(mode);
      await expect(title(page, maintenance.headline)).toBeVisible();
      await expect(page.getByText(maintenance.text)).toBeVisible();
      await expectAccessible(page);

      // The maintenance goes on with another text. Seeing the new text proves that the button asks
      // the insurer again and does not just draw the same page once more.
      insurer.seed({ maintenance: { ...maintenance, text: 'Es dauert bis 20 Uhr.' } });
      await page.getByRole('button', { name: 'Erneut versuchen' }).click();
      await expect(page.getByText('Es dauert bis 20 Uhr.')).toBeVisible();
      insurer.reset();
      await page.getByRole('button', { name: 'Erneut versuchen' }).click();
      await expectFirstPage(page);
    });

    test.describe('with a damaged entry in its storage', () => {
      test.use({ provokedError: /stored entry is damaged/ });

      test('says so once and goes on', async ({ open }) => {
        const page = await open(mode);
        await expectFirstPage(page);
        // The app has to be running before its entry is damaged, so that the reload is the first
        // start to meet the damage.
        await damageStoredEntry(page, 'app');
        await page.reload();
        const alert = page.getByRole('alertdialog');
        await expect(alert).toContainText('Bitte starten Sie die App neu.');
        await alert.getByRole('button', { name: 'Schließen' }).click();
        await expectFirstPage(page);
        // The second reload shows that the damage is dealt with for good and not reported at every
        // start.
        await page.reload();
        await expectFirstPage(page);
        // Checked after the first page is visible, because an empty page has no alert either.
        await expect(alert).toHaveCount(0);
      });
    });

    test.describe('without help from outside', () => {
      test.use({ provokedError: FAILED_CALL });

      test('tells that the insurer cannot be reached', async ({ open, insurer }) => {
        insurer.change('GET app-version-check', { status: 503 });
        // The second address answers late but does answer. That sets this case apart from the next
        // one, where neither address can be reached and the app blames the connection.
        insurer.change('GET collectionbypath/*', { delay: 500 });
        const page = await open(mode);
        await expect(title(page, 'Unsere Systeme stehen auf Grund von Wartungsarbeiten gerade nicht zur Verfügung')).toBeVisible();
        await expect(page.getByText('so schnell wie möglich wieder zur Verfügung. (1)')).toBeVisible();
      });

      test('points to a firewall when nothing at all can be reached', async ({ open, insurer }) => {
        // A dropped request gets no answer at all, whereas the status 503 above is still an answer
        // from the other side.
        insurer.change('GET app-version-check', { drop: 'request' });
        insurer.change('GET collectionbypath/*', { drop: 'request' });
        const page = await open(mode);
        await expect(title(page, 'Die App hat keine Verbindung zu unseren Systemen.')).toBeVisible();
      });

      test('says when the network is lost, and goes on when it returns', async ({ open, insurer, context }) => {
        // Keeps the start waiting, so that the network is lost in the middle of it and not before
        // or after.
        const check = insurer.change('GET app-version-check', { hang: true });
        const page = await open(mode);
        await expect.poll(() => insurer.requests('GET app-version-check').length).toBe(1);
        // The phone covers it with its splash screen at first.
        await expect(page.getByRole('img', { name: 'Bitte warten' })).toBeVisible();
        // An element counts as visible even when another one covers it, so the check above does
        // not prove that the splash screen has gone.
        await expect(page.getByRole('img', { name: 'Valdoria Heltrava' })).toHaveCount(0);
        await context.setOffline(true);
        await expect(title(page, 'Es besteht keine Verbindung zum Internet')).toBeVisible();
        // A picture that failed to load has a natural width of 0. Here it has to appear although
        // the network is already gone.
        await expect(page.locator('app-startup-error img')).not.toHaveJSProperty('naturalWidth', 0);
        await expectAccessible(page);
        // Lifted while the phone is still offline, so that a check sent as soon as the network
        // returns is not held back too.
        check.lift();
        await context.setOffline(false);
        await expectFirstPage(page);
      });
    });
  });
}
