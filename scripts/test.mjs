// Everything that must be green: lint, types, the production builds, the fast tests and the journeys in the
// browser. Steps run side by side where they can; each prints its output when it has ended.
import { spawn } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { ensureBrowser } from './browser.mjs';

const run = (name, ...args) => ({ name, command: process.execPath, args });
const bin = (name, path, ...args) => run(name, `node_modules/${path}`, ...args);

/** Reads from a runner's closing lines how many of its tests passed and failed. */
const COUNTERS = {
  vitest: { passed: /^\s*Tests\s.*?(\d+) passed/m, failed: /^\s*Tests\s.*?(\d+) failed/m },
  node: { passed: /^# pass (\d+)/m, failed: /^# fail (\d+)/m },
  playwright: { passed: /^\s*(\d+) passed \(/m, failed: /^\s*(\d+) failed$/m, flaky: /^\s*(\d+) flaky$/m },
};

const checks = [
  bin('Lint', 'eslint/bin/eslint.js', '.'),
  bin('Layout of the code', 'prettier/bin/prettier.cjs', '--check', '.'),
  bin('Imports', 'dependency-cruiser/bin/dependency-cruise.mjs', 'src', '--progress', 'none'),
  bin('Unused files and packages', 'knip/bin/knip.js', '--include', 'files,dependencies,unlisted'),
  run('Names in the documents', 'scripts/check-documents.mjs'),
  bin('Types of tests and tools', 'typescript/bin/tsc', '--noEmit', '-p', 'tsconfig.tools.json'),
];
const builds = [
  run('Build of the web mailbox', 'scripts/build.mjs', 'web'),
  run('Build of the phone preview', 'scripts/build.mjs', 'preview'),
  run('Build of the catalogue', 'scripts/build.mjs', 'catalogue'),
];
/** By name, because the versions of Node.js differ in what they make of a folder. */
const insurerTests = readdirSync('insurer', { recursive: true })
  .filter(file => file.endsWith('.test.mjs'))
  .map(file => `insurer/${file}`);
const fastTests = [
  { ...bin('Tests of the app', '@angular/cli/bin/ng.js', 'test', '--no-watch', '--no-progress'), counter: COUNTERS.vitest },
  { ...run('Tests of the local insurer', '--test', '--test-reporter=tap', ...insurerTests), counter: COUNTERS.node },
];
const journeys = { ...bin('Journeys in the browser', '@playwright/test/cli.js', 'test'), counter: COUNTERS.playwright };

function count(output, pattern) {
  return Number(pattern.exec(output)?.[1] ?? 0);
}

function result(step, code, output) {
  const passed = step.counter ? count(output, step.counter.passed) : 0;
  const failed = step.counter ? count(output, step.counter.failed) : 0;
  const flaky = step.counter?.flaky ? count(output, step.counter.flaky) : 0;
  // A step that failed without a failing test counts as one, and so does a runner that found no test.
  const isBroken = (code !== 0 && failed === 0) || (step.counter && passed + failed === 0);
  return { passed: passed + flaky, failed: isBroken ? failed + 1 : failed, flaky };
}

/** Told again at the very end: what a red step has printed may stand thousands of lines above. */
const red = [];

function execute(step) {
  return new Promise(resolve => {
    const started = Date.now();
    const env = { ...process.env, NO_COLOR: '1', FORCE_COLOR: '0', CI: '1' };
    const child = spawn(step.command, step.args, { env, stdio: ['ignore', 'pipe', 'pipe'] });
    const chunks = [];
    child.stdout.on('data', chunk => chunks.push(chunk));
    child.stderr.on('data', chunk => chunks.push(chunk));
    child.on('close', code => {
      const output = Buffer.concat(chunks).toString();
      const seconds = Math.round((Date.now() - started) / 1000);
      console.log(`\n── ${step.name}: ${code === 0 ? 'green' : 'RED'} (${seconds} s)\n${output.trimEnd()}`);
      if (code !== 0) {
        red.push(`── ${step.name}, the end of what it printed:\n${output.trimEnd().split('\n').slice(-60).join('\n')}`);
      }
      resolve(result(step, code, output));
    });
  });
}

async function runJourneys() {
  try {
    ensureBrowser();
    return await execute(journeys);
  } catch (error) {
    console.error(`\n── ${journeys.name}: RED\n${error.message}`);
    return { passed: 0, failed: 1, flaky: 0 };
  }
}

const built = Promise.all(builds.map(step => execute(step)));
const others = Promise.all([...checks, ...fastTests].map(step => execute(step)));
const results = [...(await built), ...(await others)];
results.push(await runJourneys());

for (const report of red) {
  console.log(`\n${report}`);
}

const total = key => results.reduce((sum, each) => sum + each[key], 0);
const flaky = total('flaky');
if (flaky > 0) {
  console.log(`\n${flaky} passed only at the second try: look for the reason`);
}
console.log(`\n${total('passed')} passed, ${total('failed')} failed`);
process.exit(total('failed') === 0 ? 0 : 1);
