// Takes the picture at the top of the README: the home page in both modes, side by side. node scripts/picture.mjs
import { chromium } from '@playwright/test';
import { DEMO_PASSWORD } from '../insurer/data/accounts.mjs';
import { startInsurer } from '../insurer/server.mjs';
import { findBrowser } from './browser.mjs';
import { SITES, build, isBuilt } from './build.mjs';

const PICTURE = 'docs/heltrava.png';
const ACCOUNT = 'mara.albrecht@example.org';
/** In each mode a dialog greets somebody new. */
const MAILBOX = { viewport: { width: 1280, height: 720 }, closeGreeting: 'Ok' };
const PHONE = { viewport: { width: 390, height: 844 }, closeGreeting: 'Tour schließen' };
/** By then everything on the page has moved in. */
const REST = 2000;

async function signIn(page, { world }, closeGreeting) {
  const press = name => page.getByRole('button', { name, exact: true }).click();
  await page.getByRole('textbox', { name: 'E-Mail-Adresse' }).fill(ACCOUNT);
  await page.getByRole('textbox', { name: 'Passwort' }).fill(DEMO_PASSWORD);
  await press('Anmelden');
  const code = page.getByRole('textbox', { name: 'Bestätigungscode' });
  await code.waitFor();
  await code.fill(world.codeFor(ACCOUNT));
  await code.press('Enter');
  await press(closeGreeting);
}

/** The home page as the address of a picture. */
async function showHome(browser, insurer, address, { viewport, closeGreeting }) {
  const page = await browser.newPage({ viewport, locale: 'de-DE', timezoneId: 'Europe/Berlin', deviceScaleFactor: 2 });
  await page.goto(address);
  await signIn(page, insurer, closeGreeting);
  await page.locator('app-news-slide').first().waitFor();
  await page.mouse.move(0, 0);
  await page.waitForTimeout(REST);
  return `data:image/png;base64,${(await page.screenshot()).toString('base64')}`;
}

/** The background stays transparent, for readers with a light and with a dark screen. */
const sideBySide = (mailbox, phone) => `
  <style>
    body { margin: 0 }
    main { display: inline-flex; align-items: center; gap: 24px; padding: 2px }
    img { border-radius: 10px; outline: 1px solid #b9bfcc }
  </style>
  <main><img src="${mailbox}" height="370"><img src="${phone}" height="480"></main>`;

for (const site of Object.keys(SITES)) {
  if (!isBuilt(site)) build(site);
}
const insurer = await startInsurer({ sites: [{ folder: SITES.web }, { folder: SITES.preview }], trustsEveryPhone: true });
insurer.seed({ announced: 'none' });
const browser = await chromium.launch({ executablePath: findBrowser() });

const [mailbox, phone] = insurer.origins;
const pictures = [await showHome(browser, insurer, mailbox, MAILBOX), await showHome(browser, insurer, phone, PHONE)];
const page = await browser.newPage({ deviceScaleFactor: 1.5 });
await page.setContent(sideBySide(...pictures));
await page.locator('main').screenshot({ path: PICTURE, omitBackground: true });
await browser.close();
await insurer.stop();
