/*
 * Checks what surrounds the single pages: tabs, the way back, signing out, the calls that keep a
 * session alive, the layout at many widths, contrast themes and a slow start. Most tests register
 * a phone and sign in through one helper that waits for the home page, and then act on the frame.
 * Where time matters, the browser's clock is replaced before the app is opened and moved by hand.
 * The layout is judged by a function that runs in the page and returns what is out of place, so an
 * empty list means success.
 */
import { Page } from '@playwright/test';
import { FAILED_CALL, Insurer, expect, expectAccessible, test } from './journey';
import { chooseMara, choosePdf, press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';

const tabs = (page: Page) => page.getByRole('navigation', { name: 'Bereiche' });
/** Alone: while one page gives way to the next, both are there. */
const expectPage = (page: Page, title: string) => expect(page.getByRole('heading', { level: 1 })).toHaveText([title]);
const question = (page: Page) => page.getByRole('dialog', { name: 'Achtung!' });
const pressBack = (page: Page) => page.evaluate('heltravaPreview.back()');

/**
 * Signs in on a phone that is already registered and waits until the home page stands alone, so
 * that the next press cannot hit the login page.
 */
async function enterApp(page: Page): Promise<void> {
  await signIn(page);
  await expectPage(page, 'Mara Albrecht,');
}

test('leads through the tabs and back, and signs out only when asked twice', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await enterApp(page);
  await expect(tabs(page).getByRole('button', { name: 'Startseite' })).toHaveAttribute('aria-current', 'page');
  await expectAccessible(page);

  await tabs(page).getByRole('button', { name: 'Vertrag' }).click();
  await page.getByRole('button', { name: 'Das 1x1 Ihrer Versicherung' }).click();
  await page.getByRole('button', { name: 'Wichtige Begriffe einfach erklärt' }).click();
  await expectPage(page, 'Ihre Versicherung im Überblick');
  // The button on the page and the one of the phone have to lead along the same path, so each is
  // used for one step.
  await page.getByRole('button', { name: 'zurück' }).click();
  await expectPage(page, 'Das 1x1 Ihrer Versicherung');
  await pressBack(page);
  await expectPage(page, 'Vertrag');

  // At the root of a tab there is no page to go back to, so the app asks. A second press of back
  // answers the question with no: it closes and the person stays signed in. Just the third press
  // with 'Ja' signs out.
  await pressBack(page);
  await expect(question(page)).toContainText('Möchten Sie sich abmelden?');
  await expectAccessible(page);
  await pressBack(page);
  await expect(question(page)).toHaveCount(0);
  await pressBack(page);
  await question(page).getByRole('button', { name: 'Ja' }).click();
  await page.getByRole('button', { name: 'Heltrava öffnen' }).click();
  // The address is kept over the sign-out, so the login needs no typing.
  await expect(page.getByRole('textbox', { name: 'E-Mail-Adresse' })).toHaveValue(MARA.eMail);
  await expect(page.locator('app-tabs')).toHaveCount(0);
});

test.describe('Without a network', () => {
  test.use({ provokedError: FAILED_CALL });

  test('signs out, and offers the login again when the network returns', async ({ open, insurer, context }) => {
    const page = await open('phone');
    await registerPhone(page, insurer, MARA);
    await enterApp(page);
    await page.getByRole('button', { name: 'menü' }).click();
    // Cut off with the menu already open, so that the sign-out itself is the step that has to do
    // without a network.
    await context.setOffline(true);
    await page.getByRole('button', { name: 'Abmelden' }).click();
    await question(page).getByRole('button', { name: 'Ja' }).click();
    await expectPage(page, 'Es besteht keine Verbindung zum Internet');
    // Nothing is pressed after this; the login has to come back by itself.
    await context.setOffline(false);
    await expect(page.getByRole('textbox', { name: 'E-Mail-Adresse' })).toHaveValue(MARA.eMail);
  });
});

test('signs out a person who has gone away, whatever was open', async ({ open, insurer, page }) => {
  // Installed before the app is opened, so that the timers it sets run on this clock.
  await page.clock.install();
  await open('phone');
  await registerPhone(page, insurer, MARA);
  await enterApp(page);
  await page.getByRole('button', { name: 'menü' }).click();
  await page.getByRole('button', { name: 'Sonstiges' }).click();
  await page.getByRole('button', { name: 'Versionsnummer' }).click();
  await expect(page.getByRole('dialog', { name: 'App Version' })).toBeVisible();
  // The movement of the mouse has to start the waiting anew. After it another 14:59 pass, 29:58 in
  // all, and the dialog is still there. The next two seconds make 15:01 since the movement, which
  // is too long.
  await page.clock.fastForward('14:59');
  await page.mouse.move(5, 5);
  await page.clock.fastForward('14:59');
  await expect(page.getByRole('dialog', { name: 'App Version' })).toBeVisible();
  await page.clock.fastForward('00:02');
  // A fast forward fires each due timer at most once, so a timer set during the first step needs a
  // second one to come due.
  await page.clock.fastForward('00:02');
  await expect(page.getByRole('textbox', { name: 'E-Mail-Adresse' })).toHaveValue(MARA.eMail);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('keeps the session alive with one call for each tick, also after three logins', async ({ open, insurer, page }) => {
  await page.clock.install();
  await open('phone');
  await registerPhone(page, insurer, MARA);
  // Counts all such calls since the start of the test, so the expected numbers below are totals.
  const calls = () => insurer.requests('GET session-keep-alive').length;
  // Two rounds of signing in and out come first; the third login follows below. A timer left
  // running by one of them would add calls of its own to each tick.
  for (const _login of [1, 2]) {
    await enterApp(page);
    await pressBack(page);
    await question(page).getByRole('button', { name: 'Ja' }).click();
    await page.getByRole('button', { name: 'Heltrava öffnen' }).click();
  }
  await enterApp(page);
  // Signing in three times has not caused a call by itself; the first one belongs to the tick.
  expect(calls()).toBe(0);
  await page.clock.fastForward('04:40');
  await expect.poll(calls).toBe(1);
  await page.clock.fastForward('04:40');
  await expect.poll(calls).toBe(2);
});

/** What reaches beyond the page, or stands beside its middle. Runs in the page. */
function findMisplaced(): string[] {
  // Sent to the browser as source text, so it must not refer to anything outside. The direct
  // children of a page and a few inner parts are measured.
  const parts = ':scope > *, app-page-validation-message .box, app-primary-button ion-button';
  const pages = Array.from(document.querySelectorAll('ion-content')).filter(page => page.checkVisibility());
  // The content scrolls inside the shadow root of ion-content, so its real width has to be read
  // there and not from the element itself.
  const areas = pages.map(page => page.shadowRoot!.querySelector('[part=scroll]')!);
  const tooWide = [...areas, ...document.querySelectorAll('app-tabs nav')].filter(area => area.scrollWidth > area.clientWidth);
  const misplaced = pages.flatMap(page => {
    const { left, right } = page.getBoundingClientRect();
    return Array.from(page.querySelectorAll(parts)).filter(part => {
      const box = part.getBoundingClientRect();
      // Compares the gap on the left with the one on the right. In a page from 0 to 390, a box
      // from 20 to 370 leaves 20 on both sides and passes; one from 20 to 374 leaves 20 and 16 and
      // is reported. Boxes without width are not shown and are skipped.
      return box.width > 0 && Math.abs(box.left - left - (right - box.right)) > 1;
    });
  });
  return [...misplaced.map(part => part.localName), ...tooWide.map(area => `${area.localName} too wide`)];
}

/**
 * Ends with the window at 320 px, so whatever a test does next happens at the smallest width.
 */
async function expectRoomAtEveryWidth(page: Page): Promise<void> {
  for (const width of [1920, 1280, 768, 640, 390, 320]) {
    await page.setViewportSize({ width, height: 800 });
    await expect.poll(() => page.evaluate(findMisplaced), `at ${width} px`).toEqual([]);
  }
}

/** Gives the child on Mara's contract another name. */
function renameChild(insurer: Insurer, lastName: string): void {
  const { contracts } = insurer.world.account(MARA.eMail);
  // The child is the second party of the first contract. Party and person are copied instead of
  // changed, and the account is seeded with this one contract, so it has to run before the app
  // reads the contracts.
  const parties = contracts[0]!.parties.map((party, i) => (i === 1 ? { ...party, person: { ...party.person, lastName } } : party));
  insurer.seed({ accounts: { [MARA.eMail]: { contracts: [{ ...contracts[0]!, parties }] } } });
}

test.describe('At every width of the window', () => {
  // Skipped in setups without touch: the test sets the window sizes itself, so repeating it there
  // would add nothing.
  test.skip(({ hasTouch }) => !hasTouch, 'once is enough');

  test('keeps each page in the middle, with room for its texts', async ({ open, insurer }) => {
    renameChild(insurer, 'Albrecht von Hohenstein-Waldenburg');
    const page = await open('phone');
    await registerPhone(page, insurer, MARA);
    await expect(page).toHaveTitle('Anmelden – Heltrava');
    await expectRoomAtEveryWidth(page);
    await enterApp(page);
    await expect(page).toHaveTitle('Startseite – Heltrava');
    // Of the tab bar and all headings, the first in the document has to be the bar, so that
    // keyboard and screen reader come to it before the page.
    await expect(tabs(page).or(page.getByRole('heading')).first()).toHaveRole('navigation');
    await expectRoomAtEveryWidth(page);
    await expect.poll(() => page.locator('.swiper-pagination-bullet').first().boundingBox()).toMatchObject({ width: 24, height: 24 });

    await press(page, 'Gesundheit');
    await expect(page).toHaveTitle('Gesundheit – Heltrava');
    await expectRoomAtEveryWidth(page);

    await press(page, 'Postfach');
    await expect(page).toHaveTitle('Postfach – Heltrava');
    await press(page, /Filtern nach/);
    await expectRoomAtEveryWidth(page);
    await page.getByRole('listitem').getByRole('button').first().click();
    await expectPage(page, 'Dokument');
    await expectRoomAtEveryWidth(page);

    await press(page, 'Senden');
    const child = page.getByText('Jonas Albrecht von Hohenstein-Waldenburg');
    await expect(child).toBeVisible();
    await expectRoomAtEveryWidth(page);
    // Measured at 320 px, where the widths above have ended, with the long name set at the start.
    expect(await child.boundingBox()).toMatchObject({ height: 48 });
    // Forced, so Playwright does not insist that the heading itself receives the click; what lies
    // over it may take it.
    await page.getByRole('heading', { name: 'Vollversicherung 412307856' }).click({ force: true });
    await expect(page.getByRole('button', { name: 'Mehr erfahren' })).toHaveAttribute('aria-expanded', 'true');
    await chooseMara(page);
    await expectRoomAtEveryWidth(page);
    await press(page, 'PDF');
    await choosePdf(page);
    await page.getByText('1. Dokument').click();
    await expectRoomAtEveryWidth(page);
  });
});

test('shows in a contrast theme what else only a background shows', async ({ open, insurer, page }) => {
  // With forced colours the browser replaces background colours, so a state shown by a background
  // alone would vanish. Borders and outlines remain, and these are measured below.
  await page.emulateMedia({ forcedColors: 'active' });
  await open('phone');
  await registerPhone(page, insurer, MARA);
  await enterApp(page);
  /** The widths of its border and of its outline. */
  const edges = (selector: string, part?: string) =>
    page
      .locator(selector)
      .first()
      .evaluate((element, part) => {
        const { borderTopWidth, borderLeftWidth, borderBottomWidth, outlineWidth, outlineStyle } = getComputedStyle(element, part);
        // An outline without a style is not drawn but may still report a width, so it is counted
        // as 0px.
        return [borderTopWidth, borderLeftWidth, borderBottomWidth, outlineStyle === 'none' ? '0px' : outlineWidth];
      }, part);
  // Any one of the four widths is enough. The first look at a page is polled while it is still
  // being drawn; the ones after it are read once.
  await expect.poll(() => edges('app-postbox-info')).toContain('1px');
  expect(await edges('nav .selected', '::before')).toContain('3px');
  await press(page, 'Postfach');
  await expect.poll(() => edges('app-timeline-entry .unread', '::before')).toContain('4px');
  expect(await edges('[role=tab][aria-selected=true]')).toContain('4px');
  expect(await edges('[role=tab] .unread', '::before')).toContain('4px');
});

test('shows after a while that a slow start goes on', async ({ open, page }) => {
  let answer = () => {};
  // The function given to a promise runs at once, so answer already releases the script when it is
  // called below.
  const answered = new Promise<void>(resolve => (answer = resolve));
  // Set up before the app is opened, or the main script could be loaded before it can be held
  // back.
  await page.route(/\/main-.*\.js$/, async route => {
    await answered;
    await route.continue();
  });
  // Not awaited here: opening may depend on the script that is held back, and then the test would
  // wait for itself.
  const opened = open('mailbox');
  const spinner = page.getByRole('img', { name: 'Bitte warten' });
  await expect(spinner).toBeVisible();
  answer();
  await opened;
  await expectPage(page, 'Anmeldung mit Ihren Benutzerdaten');
  await expect(spinner).toBeHidden();
});
