// Finds a browser for the journeys, or installs one where that can be done.
import { execFileSync, execSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium } from '@playwright/test';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

function onPath() {
  const folders = (process.env['PATH'] ?? '').split(delimiter);
  return NAMES.flatMap(name => folders.map(folder => join(folder, name))).find(existsSync);
}

export function findBrowser() {
  const own = chromium.executablePath();
  return process.env['CHROME_BIN'] || onPath() || (existsSync(own) ? own : undefined);
}

function installers() {
  const playwright = 'npx playwright install chromium';
  const debian = 'apt-get update && apt-get install -y chromium';
  const isDebianRoot = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');
  return isDebianRoot ? [debian, playwright] : [playwright];
}

/** A browser without the system's libraries is there and yet of no use. */
function starts(browser) {
  try {
    execFileSync(browser, ['--version'], { stdio: 'ignore' });
    return true;
  } catch {
    return false;
  }
}

/** Makes sure that there is a browser. Without one the error names the command that installs it. */
export function ensureBrowser() {
  for (const command of [undefined, ...installers()]) {
    if (command) {
      console.log(`No working browser found for the journeys. Installing one: ${command}`);
      try {
        execSync(command, { stdio: 'inherit' });
      } catch {
        continue;
      }
    }
    const browser = findBrowser();
    if (browser && starts(browser)) {
      return;
    }
  }
  throw new Error(
    'The journeys need Chromium, and it could not be installed. Install it yourself, for example with ' +
      '"sudo apt-get install chromium" or "npx playwright install chromium", or name a browser in CHROME_BIN.',
  );
}
