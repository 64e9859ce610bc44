// How long a person waits for the first page, with an empty cache and at the second visit.
// node scripts/benchmarks/first-page.mjs
import { chromium } from '@playwright/test';
import { startInsurer } from '../../insurer/server.mjs';
import { SITES } from '../build.mjs';
import { findBrowser } from '../browser.mjs';

const ROUNDS = 10;
const middle = values => values.sort((a, b) => a - b)[Math.floor(values.length / 2)];

async function timeToFirstPage(page, address) {
  const started = performance.now();
  await page.goto(address, { waitUntil: 'commit' });
  await page.getByRole('heading', { level: 1 }).waitFor();
  return performance.now() - started;
}

const insurer = await startInsurer({ sites: Object.values(SITES).map(folder => ({ folder })) });
const browser = await chromium.launch({ executablePath: findBrowser() });
for (const [index, site] of Object.keys(SITES).entries()) {
  const first = [];
  const second = [];
  for (let round = 0; round < ROUNDS; round++) {
    const context = await browser.newContext();
    const page = await context.newPage();
    first.push(await timeToFirstPage(page, insurer.origins[index]));
    second.push(await timeToFirstPage(page, insurer.origins[index]));
    await context.close();
  }
  console.log(`${site}: first visit ${middle(first).toFixed(0)} ms, later ${middle(second).toFixed(0)} ms (middle of ${ROUNDS})`);
}
await browser.close();
await insurer.stop();
