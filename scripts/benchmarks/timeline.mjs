// How long the timeline keeps the browser busy with postboxes of different sizes: node scripts/benchmarks/timeline.mjs
import { chromium } from '@playwright/test';
import { startInsurer } from '../../insurer/server.mjs';
import { SITES, build, isBuilt } from '../build.mjs';
import { findBrowser } from '../browser.mjs';

/**
 * Entries in the seeded account, one table row for each size.
 */
const SIZES = [300, 1000, 3000];
/**
 * Odd, so that sorting the times leaves one in the middle.
 */
const ROUNDS = 5;
const FRAMES = 300;
const PIXELS_PER_FRAME = 60;
/** By then a step has ended, whatever waits included. */
const TIME_TO_REST = 1000;

const press = (page, name) => page.getByRole('button', { name, exact: true }).click();
/**
 * The first column is 8 characters wide and the others 22, for the heading and for the figures
 * alike.
 */
const print = columns => console.log(columns.map((text, place) => String(text).padStart(place ? 22 : 8)).join(''));

async function signIn(page, address, { world }, { email, password }) {
  await page.goto(address);
  await page.getByRole('textbox', { name: 'E-Mail-Adresse' }).fill(email);
  await page.getByRole('textbox', { name: 'Passwort' }).fill(password);
  await press(page, 'Anmelden');
  const code = page.getByRole('textbox', { name: 'Bestätigungscode' });
  await code.waitFor();
  await code.fill(world.codeFor(email));
  await press(page, 'Anmeldung abschließen');
  // The mailbox greets with a word about its session.
  await press(page, 'Ok');
  // Three seconds, so that work left over from the sign-in does not run into the first figures.
  await page.waitForTimeout(3 * TIME_TO_REST);
}

/** Milliseconds of script that a step takes as a rule. `prepare` does not count. */
async function measure(page, step, prepare = async () => {}) {
  const client = await page.context().newCDPSession(page);
  await client.send('Performance.enable');
  // The browser reports a running total in seconds, so a step's share is the difference between
  // two readings.
  const scriptTime = async () => (await client.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'ScriptDuration').value;
  const times = [];
  for (let round = 0; round < ROUNDS; round++) {
    await prepare();
    await page.waitForTimeout(TIME_TO_REST);
    const before = await scriptTime();
    await step();
    // Work that the step sets off after its click still counts. The waiting itself adds nothing,
    // as only script time is read.
    await page.waitForTimeout(TIME_TO_REST);
    times.push((await scriptTime()) - before);
  }
  // The median, which a single slow round cannot move: of five sorted times the one at index 2. A
  // difference of 0.0423 seconds becomes "42 ms".
  return `${(1000 * times.sort((a, b) => a - b)[Math.floor(ROUNDS / 2)]).toFixed(0)} ms`;
}

async function selectReadEntries(page) {
  await press(page, 'Filtern nach Filter');
  await press(page, 'Status');
  await press(page, 'gelesen');
  await press(page, 'SPEICHERN');
}

/** Scrolls faster than a finger does. Runs in the page. */
async function countLateFrames({ frames, pixels }) {
  // The element that scrolls lies inside the Ionic component, which hands it out through a
  // promise.
  const area = await globalThis.document.querySelector('app-timeline ion-content').getScrollElement();
  const nextFrame = () => new Promise(globalThis.requestAnimationFrame);
  let late = 0;
  let last = await nextFrame();
  for (let frame = 0; frame < frames; frame++) {
    area.scrollTop += pixels;
    const now = await nextFrame();
    // Counts the frames of a 60 Hz display that were missed: a gap of 16.7 ms adds 0, one of 50 ms
    // adds 3 - 1 = 2.
    late += Math.round((now - last) / (1000 / 60)) - 1;
    last = now;
  }
  return late;
}

if (!isBuilt('web')) build('web');
const insurer = await startInsurer({ sites: [{ folder: SITES.web }] });
const browser = await chromium.launch({ executablePath: findBrowser() });
print(['entries', 'open', 'filter', 'new lists', `late of ${FRAMES} frames`]);
for (const size of SIZES) {
  insurer.reset();
  insurer.seed({ announced: 'none', content: { 'stoerer--stoerer-postfach-filter': null } });
  const page = await browser.newPage({ viewport: { width: 1280, height: 800 }, locale: 'de-DE' });
  await signIn(page, insurer.origins[0], insurer, insurer.world.addLargeAccount(size));
  const openTimeline = () => press(page, 'Postfach');
  const leaveTimeline = () => press(page, 'Startseite');
  // The postbox explains itself at the first visit.
  await openTimeline();
  await press(page, 'schließen');
  await leaveTimeline();
  // Going back to the home page is the preparation, so each round times an opening alone. The last
  // round leaves the timeline open, which the reload and the scrolling below rely on.
  const open = await measure(page, openTimeline, leaveTimeline);
  const reload = () => page.locator('ion-refresher').dispatchEvent('ionRefresh');
  const newLists = await measure(page, reload);
  // Playwright sends the function to the page as text, where this module's constants do not exist.
  // They travel as its argument.
  const late = await page.evaluate(countLateFrames, { frames: FRAMES, pixels: PIXELS_PER_FRAME });
  // Comes after the other figures, so that those are taken before the filter is set.
  await selectReadEntries(page);
  const filter = await measure(page, () => press(page, 'Filtern nach Filter'));
  // In the order of the headings, which is not the order of measuring.
  print([size, open, filter, newLists, late]);
  await page.close();
}
await browser.close();
await insurer.stop();
