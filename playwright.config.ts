import { defineConfig } from '@playwright/test';
import { findBrowser } from './scripts/browser.mjs';

/** Long enough for a busy machine. The app itself gives up after 30 seconds, and no journey may pass by that. */
const PATIENCE = 20_000;

/** Journeys of a user against the built app and the local insurer, in the size of a phone and of a desktop. */
export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  // A browser keeps two cores busy.
  workers: '50%',
  // A busy machine may spoil one run. What passes only then is listed as flaky, and counted at the end.
  retries: process.env['CI'] ? 1 : 0,
  timeout: 90_000,
  expect: { timeout: PATIENCE },
  reporter: 'list',
  forbidOnly: !!process.env['CI'],
  use: {
    actionTimeout: PATIENCE,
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
