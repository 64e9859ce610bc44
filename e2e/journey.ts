import { readFileSync } from 'node:fs';
import { Page, test as base, expect } from '@playwright/test';
import type { AxeResults } from 'axe-core';
import { startInsurer } from '../insurer/server.mjs';

export type Insurer = Awaited<ReturnType<typeof startInsurer>>;

/** How a person uses the app: the web mailbox in a desktop browser, or the phone app. */
export type Mode = 'mailbox' | 'phone';

/** The catalogue is the phone app with samples of its components. */
const SITES: Record<Mode | 'catalogue', string> = {
  mailbox: 'dist/web/browser',
  phone: 'dist/preview/browser',
  catalogue: 'dist/catalogue/browser',
};

interface Fixtures {
  /** The insurer with its demo data. */
  insurer: Insurer;
  /** What the journey provokes; the app or the browser writes it to the console. */
  provokedError: RegExp | undefined;
  /** Opens the app. Any other error in the console fails the journey, as does a serious accessibility fault. */
  open: (site: keyof typeof SITES, path?: string) => Promise<Page>;
}

/** What is fading in has no contrast yet. A spinner never ends. */
async function waitForMovements(): Promise<void> {
  const movements = document.getAnimations().filter(({ effect }) => effect?.getComputedTiming().endTime !== Infinity);
  await Promise.allSettled(movements.map(({ finished }) => finished));
}

const ACCESSIBILITY_CHECK = readFileSync('node_modules/axe-core/axe.min.js', 'utf8');

async function findSeriousFaults(page: Page): Promise<string[]> {
  await page.evaluate(waitForMovements);
  // To read the program takes the browser as long as to run it.
  if (!(await page.evaluate(`'axe' in window`))) {
    await page.evaluate(ACCESSIBILITY_CHECK);
  }
  const { violations } = await page.evaluate<AxeResults>(`axe.run({ resultTypes: ['violations'] })`);
  const serious = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');
  return serious.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join(', ')}`);
}

/** To be called for every page that a journey comes to; the last one is checked by itself. */
export async function expectAccessible(page: Page): Promise<void> {
  // Something may begin to fade in while the page is being examined. A real fault is still there a moment later.
  await expect.poll(() => findSeriousFaults(page)).toEqual([]);
}

/** For a message that comes with a page change: the page that leaves may still show it, too. */
export async function expectMessage(page: Page, text: string): Promise<void> {
  await expect(page.getByText(text).first()).toBeVisible();
}

/** So long a notice has to be in sight before it counts as read, and goes with its page. For `clock.fastForward`. */
export const TIME_TO_READ = 1000;

export const FAILED_CALL = /^Failed to load resource/;

export const test = base.extend<Fixtures, { runningInsurer: Insurer }>({
  runningInsurer: [
    // eslint-disable-next-line no-empty-pattern
    async ({}, use) => {
      const insurer = await startInsurer({ sites: Object.values(SITES).map(folder => ({ folder })) });
      await use(insurer);
      await insurer.stop();
    },
    { scope: 'worker' },
  ],
  insurer: async ({ runningInsurer }, use) => {
    runningInsurer.reset();
    // Notices would open above home page and timeline in the middle of a journey. Only those about notices want one.
    runningInsurer.seed({ announced: 'none', content: { 'stoerer--stoerer-postfach-filter': null } });
    await use(runningInsurer);
  },
  provokedError: [undefined, { option: true }],
  open: async ({ page, insurer, provokedError }, use) => {
    const errors: string[] = [];
    page.on('pageerror', error => errors.push(String(error)));
    page.on('console', message => {
      if (message.type() === 'error' && !provokedError?.test(message.text())) {
        errors.push(`${message.text()} ${message.location().url}`);
      }
    });
    await use(async (site, path = '/') => {
      await page.goto(`${insurer.origins[Object.keys(SITES).indexOf(site)]}${path}`);
      return page;
    });
    await expectAccessible(page);
    expect(errors).toEqual([]);
  },
});

export { expect };
