// How long a person with a usual connection and a slow computer waits for the web mailbox: for its first page, and
// after a tap on a tab. node scripts/benchmarks/first-page.mjs
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import { chromium } from '@playwright/test';
import { startInsurer } from '../../insurer/server.mjs';
import { SITES, build, isBuilt } from '../build.mjs';
import { findBrowser } from '../browser.mjs';

const ROUNDS = 7;
const MEGABIT = 1e6 / 8;
const CONNECTION = { offline: false, latency: 100, downloadThroughput: 9 * MEGABIT, uploadThroughput: 3 * MEGABIT };
const SLOWED_DOWN = 4;
/** By then everything that follows a page has come to rest. */
const REST = 1500;

/** Its mailbox holds 160 papers. */
const ACCOUNT = 'katharina.sommer@example.org';
const TABS = [
  { name: 'Postfach', content: 'app-timeline-entry' },
  { name: 'Startseite', content: 'app-postbox-info' },
];

const middle = values => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];
const print = (what, value) => console.log(what.padEnd(48) + value);
const milliseconds = values => `${middle(values).toFixed(0)} ms`;

/** As the build prints it: what comes before any page, packed. */
function sizeOfFirstLoad(folder) {
  const files = readFileSync(join(folder, 'index.html'), 'utf8').match(/(main|styles)-\w+\.(js|css)/g);
  return files.reduce((sum, file) => sum + brotliCompressSync(readFileSync(join(folder, file))).length, 0);
}

/** Slow as long as the session is attached. */
async function slowDown(page) {
  const client = await page.context().newCDPSession(page);
  await client.send('Network.enable');
  await client.send('Network.emulateNetworkConditions', CONNECTION);
  await client.send('Emulation.setCPUThrottlingRate', { rate: SLOWED_DOWN });
}

/** Until the largest text or picture of the page is in sight. Runs in the page. */
function timeOfMainContent() {
  return new Promise(resolve => {
    new globalThis.PerformanceObserver(list => resolve(list.getEntries().at(-1).startTime)).observe({
      type: 'largest-contentful-paint',
      buffered: true,
    });
  });
}

async function openLogin(browser, address) {
  const context = await browser.newContext({ viewport: { width: 1280, height: 800 }, locale: 'de-DE' });
  const page = await context.newPage();
  await slowDown(page);
  await page.goto(address);
  await page.getByRole('textbox', { name: 'Passwort' }).waitFor();
  await page.waitForTimeout(REST);
  return page;
}

async function signIn(page, { world }) {
  const press = name => page.getByRole('button', { name, exact: true }).click();
  await page.getByRole('textbox', { name: 'E-Mail-Adresse' }).fill(ACCOUNT);
  await page.getByRole('textbox', { name: 'Passwort' }).fill('Sommer2026');
  await press('Anmelden');
  const code = page.getByRole('textbox', { name: 'Bestätigungscode' });
  await code.waitFor();
  await code.fill(world.codeFor(ACCOUNT));
  await press('Anmeldung abschließen');
  // The mailbox greets with a word about its session.
  await press('Ok');
  // The postbox explains itself at the first visit.
  await page.getByRole('navigation', { name: 'Bereiche' }).getByRole('button', { name: 'Postfach', exact: true }).click();
  await press('schließen');
  await press('Startseite');
  await page.waitForTimeout(2 * REST);
}

/** From the tap to the pictures in which the tab is marked and in which its page is there. Runs in the page. */
function watchNextTap({ name, content }) {
  const { document } = globalThis;
  const isMarked = () => document.querySelector('app-tabs [aria-current]')?.textContent.trim() === name;
  const isThere = () =>
    [...document.querySelectorAll(content)].some(element => element.checkVisibility({ visibilityProperty: true, opacityProperty: true }));
  // This priority comes right behind the drawing, before the app goes on.
  const drawn = () => globalThis.scheduler.postTask(() => performance.now(), { priority: 'user-blocking' });
  const inSight = async condition => {
    let time;
    do {
      await new Promise(globalThis.requestAnimationFrame);
      time = await drawn();
    } while (!condition());
    return time;
  };
  globalThis.tap = new Promise(resolve => {
    document.addEventListener(
      'click',
      async ({ timeStamp }) => {
        const times = await Promise.all([inSight(isMarked), inSight(isThere)]);
        resolve(times.map(time => time - timeStamp));
      },
      { capture: true, once: true },
    );
  });
}

async function tap(page, tab) {
  await page.evaluate(watchNextTap, tab);
  await page.getByRole('navigation', { name: 'Bereiche' }).getByRole('button', { name: tab.name, exact: true }).click();
  const times = await page.evaluate(() => globalThis.tap);
  await page.waitForTimeout(REST);
  return times;
}

if (!isBuilt('web')) build('web');
const insurer = await startInsurer({ sites: [{ folder: SITES.web }] });
insurer.seed({ announced: 'none', content: { 'stoerer--stoerer-postfach-filter': null } });
const browser = await chromium.launch({ executablePath: findBrowser() });

print('First load, packed', `${(sizeOfFirstLoad(SITES.web) / 1000).toFixed(0)} kB`);
const firstPages = [];
let page;
for (let round = 0; round < ROUNDS; round++) {
  await page?.context().close();
  page = await openLogin(browser, insurer.origins[0]);
  firstPages.push(await page.evaluate(timeOfMainContent));
}
print('Login page, until its main content', milliseconds(firstPages));

await signIn(page, insurer);
const taps = new Map(TABS.map(({ name }) => [name, []]));
for (let round = 0; round < ROUNDS; round++) {
  for (const tab of TABS) taps.get(tab.name).push(await tap(page, tab));
}
for (const [name, times] of taps) {
  print(`Tap on "${name}", until something changes`, milliseconds(times.map(([marked]) => marked)));
  print(`Tap on "${name}", until its content`, milliseconds(times.map(([, content]) => content)));
}
await browser.close();
await insurer.stop();
