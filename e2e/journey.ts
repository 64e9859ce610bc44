import AxeBuilder from '@axe-core/playwright';
import { Page, test as base, expect } from '@playwright/test';
import { startInsurer } from '../insurer/server.mjs';

type Insurer = Awaited<ReturnType<typeof startInsurer>>;

/** Where a person uses the app: in a desktop browser or on a phone. */
export type Mode = 'mailbox' | 'phone';

interface Fixtures {
  insurer: Insurer;
  /** Opens the app. Errors in the console and serious accessibility faults fail the journey. */
  open: (mode: Mode, path?: string) => Promise<Page>;
}

async function expectAccessible(page: Page): Promise<void> {
  const { violations } = await new AxeBuilder({ page }).analyze();
  const serious = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');
  expect(serious.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join(', ')}`)).toEqual([]);
}

export const test = base.extend<Fixtures, { runningInsurer: Insurer }>({
  runningInsurer: [
    // eslint-disable-next-line no-empty-pattern
    async ({}, use) => {
      const sites = ['dist/web/browser', 'dist/preview/browser'].map(folder => ({ folder }));
      const insurer = await startInsurer({ sites });
      await use(insurer);
      await insurer.stop();
    },
    { scope: 'worker' },
  ],
  insurer: async ({ runningInsurer }, use) => {
    runningInsurer.reset();
    await use(runningInsurer);
  },
  open: async ({ page, insurer }, use) => {
    const errors: string[] = [];
    page.on('console', message => {
      if (message.type() === 'error') {
        errors.push(`${message.text()} ${message.location().url}`);
      }
    });
    page.on('pageerror', error => errors.push(String(error)));
    await use(async (mode, path = '/') => {
      await page.goto(insurer.origins[mode === 'mailbox' ? 0 : 1] + path);
      return page;
    });
    await expectAccessible(page);
    expect(errors).toEqual([]);
  },
});

export { expect };
