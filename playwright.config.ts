import { defineConfig } from '@playwright/test';
import { findBrowser } from './scripts/browser.mjs';

/** Journeys of a user against the built app and the local insurer, in the size of a phone and of a desktop. */
export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  // A browser keeps two cores busy.
  workers: '50%',
  // A busy machine may spoil one run. What passes only then is listed as flaky, and counted at the end.
  retries: process.env['CI'] ? 1 : 0,
  // Far more than a journey takes: on a busy machine each step may last ten times as long, and is no fault.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  reporter: 'list',
  forbidOnly: !!process.env['CI'],
  use: {
    locale: 'de-DE',
    timezoneId: 'Europe/Berlin',
    launchOptions: { executablePath: findBrowser() },
    trace: 'on-first-retry',
  },
  projects: [
    { name: 'phone', use: { viewport: { width: 390, height: 844 }, hasTouch: true, deviceScaleFactor: 2 } },
    { name: 'desktop', use: { viewport: { width: 1280, height: 800 } } },
  ],
});
