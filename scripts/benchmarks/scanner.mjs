// Figures of the document scanner on made-up photographs: node scripts/benchmarks/scanner.mjs --help
import { execFileSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { fileURLToPath } from 'node:url';
import bwipjs from 'bwip-js';
import { chromium } from '@playwright/test';
import { findBrowser } from '../browser.mjs';
import { randomFrom } from './scanner/random.mjs';

/**
 * The trailing slash that `'.'` leaves on the URL makes this the folder of the script, so both
 * paths hold from whatever directory it is started.
 */
const here = fileURLToPath(new URL('.', import.meta.url));
const root = join(here, '../..');
const { values: options } = parseArgs({
  options: { photos: { type: 'string', default: '100' }, save: { type: 'string' }, help: { type: 'boolean' } },
});
if (options.help) {
  console.log(`Makes photographs of invoices on a table (turned, tilted, shadowed, slightly blurred) and tells
  - how many of their DataMatrix codes the scanner reads, and whether it reads any wrongly,
  - how large a submission of 30 photographed pages becomes, and how soon its body lies in the send queue,
  - for how long the main thread stood still at most.

--photos 100    number of photographs with codes
--save FOLDER   keeps photographs, pages, TIFF and PDF, to look at them`);
  process.exit();
}
/**
 * The option arrives as text. Each photograph gets a seed from 1 up to this number, so a larger
 * run repeats the photographs of a smaller one and adds to them.
 */
const photoCount = Number(options.photos);
const SUBMISSION_PAGES = 30;
/**
 * In decimal bytes, and compared with the size after base64, not with that of the TIFF itself.
 */
const SIZE_LIMIT = 6_000_000;
/**
 * The names are keys of `tables` in photographer.mjs. Both measurements pick one by `number % 4`,
 * so the four take turns.
 */
const tables = ['wood', 'dark', 'grey', 'white'];

/**
 * Has to exist before `bundle` runs, which writes its output here. `readPages` uses it too.
 */
const work = mkdtempSync(join(tmpdir(), 'scanner-benchmark-'));
/**
 * From here on the script runs at top level. The functions below are hoisted, but a constant they
 * read has to stand above this line, or it is not yet initialized when they are called.
 */
const server = await serve(await bundle());
const browser = await chromium.launch({ executablePath: findBrowser(), args: ['--no-sandbox'] });
try {
  const page = await browser.newPage();
  page.on('pageerror', error => console.error(error));
  page.on('console', message => message.type() === 'error' && console.error(message.text()));
  await page.goto(`http://localhost:${server.address().port}/`);
  // `evaluate` takes a single argument and serializes it, hence the array. Only plain data gets
  // across in either direction, which is why photographs and files come back as base64 text.
  const kit = (name, ...values) => page.evaluate(([name, values]) => globalThis.benchmark[name](...values), [name, values]);
  await kit('prepare');
  await measureCodes(kit);
  await measurePages(kit);
  // Has to follow `measurePages`: the TIFF and the PDF are made of the pages that it left in the
  // page's `scanned`.
  await measureFiles(kit);
} finally {
  // Runs after a failed measurement as well, so that neither the browser nor the port nor the
  // folder outlives the script.
  await browser.close();
  server.close();
  rmSync(work, { recursive: true });
}

async function measureCodes(kit) {
  const times = [];
  const figures = { both: 0, one: 0, none: 0, wrong: 0 };
  // The seed fixes the whole photograph, so one that was missed looks the same in the next run.
  // Tables change by fours and shadows by threes, so twelve photographs in a row show each table
  // once with a shadow and twice without.
  const photos = Array.from({ length: photoCount }, (_, number) => {
    const seed = number + 1;
    const random = randomFrom(seed);
    const texts = invoiceCodes(random);
    // The values are drawn in the order in which they stand. Another call of `random` in between
    // shifts those behind it, and so does the shadow, which draws only for every third photograph.
    const settings = {
      seed,
      table: tables[number % 4],
      turn: random() * 360,
      tilt: random() * 25,
      fill: 0.8 + random() * 0.18,
      shadow: number % 3 ? 0 : 0.3 + random() * 0.3,
      blur: 0.6 + random() * 0.8,
      noise: 2 + random() * 6,
      codes: texts.map(toModules),
    };
    return { settings, texts };
  });
  await forEachPhoto(kit, photos, async ({ settings, texts }) => {
    const answer = await kit('readCodes', settings.seed);
    times.push(answer.time);
    // Zero, one or two of the expected texts, which is the index into the names on the next line.
    const right = texts.filter(text => answer.texts.includes(text)).length;
    figures[['none', 'one', 'both'][right]]++;
    // Counts texts, not photographs. If the eA code is read rightly and the other comes out
    // garbled, the photograph counts under `one` and adds one here.
    figures.wrong += answer.texts.filter(text => !texts.includes(text)).length;
    if (right < 2) await save(`missed-${settings.seed}.jpg`, () => kit('photo', settings.seed));
  });
  print('Photographs with an eA and an eP code', photoCount);
  print('  both codes read', figures.both);
  print('  only one read / none read', `${figures.one} / ${figures.none}`);
  print('  codes read wrongly', figures.wrong);
  print('  time', spread(times, 'ms'));
  await printLongestBlock(kit);
}

async function measurePages(kit) {
  const times = [];
  const errors = [];
  const results = {};
  // Seeds from 1001 keep these photographs apart from the first thousand with codes. The turn
  // stays within 15 degrees to either side. Shadows fall on odd numbers, so on the dark and the
  // white table.
  const photos = Array.from({ length: SUBMISSION_PAGES }, (_, number) => {
    const seed = 1001 + number;
    const random = randomFrom(seed);
    const settings = {
      seed,
      table: tables[number % 4],
      turn: random() * 30 - 15,
      tilt: random() * 20,
      fill: 0.82 + random() * 0.15,
      shadow: number % 2 ? 0.3 + random() * 0.25 : 0,
      blur: 0.6 + random() * 0.6,
      noise: 2 + random() * 5,
    };
    return { settings };
  });
  await forEachPhoto(kit, photos, async ({ settings }, corners) => {
    const page = await kit('scanPage', settings.seed);
    times.push(page.time);
    results[page.detectionResult] = (results[page.detectionResult] ?? 0) + 1;
    // The scanner gives corners as shares of the photo, the photographer in dots, so 3024 and 4032
    // must equal `PHOTO` in photographer.mjs. A corner at 0.1 across is at 302.4; if the true one
    // is at 300 and as high, it is off by 2.4. Corners are paired by index: both lists must begin
    // at the same one, and the small turn keeps the paper's top left at the top left of the photo.
    errors.push(Math.max(...corners.map(([x, y], i) => Math.hypot(page.corners[i].x * 3024 - x, page.corners[i].y * 4032 - y))));
    await save(`photo-${errors.length}.jpg`, () => kit('photo', settings.seed));
    // Photographs are measured one after the other, and each adds one entry to `errors` here and
    // one to `scanned` in the page. The last index is therefore the same in both.
    await save(`page-${errors.length}.png`, () => kit('page', errors.length - 1));
  });
  print('Photographed pages', SUBMISSION_PAGES);
  print('  worst corner of each page off by', spread(errors, 'px of 12 megapixels'));
  print('  judged as', Object.entries(results).map(([name, count]) => `${count} ${name}`).join(', ')); // prettier-ignore
  print('  photo to black and white page', spread(times, 'ms'));
  await printLongestBlock(kit);
}

async function measureFiles(kit) {
  const body = await kit('body', SUBMISSION_PAGES);
  // Base64 turns 3 bytes into 4 characters. A TIFF of 4.5 MB counts as 5.985 MB and fits, one of
  // 4.6 MB counts as 6.118 MB and does not.
  const estimate = 1.33 * body.bytes;
  print(`TIFF of ${SUBMISSION_PAGES} pages`, `${(body.bytes / 1e6).toFixed(2)} MB`);
  print('  counted for the limit of 6 MB', `${(estimate / 1e6).toFixed(2)} MB, ${estimate < SIZE_LIMIT ? 'fits' : 'TOO LARGE'}`);
  print('  body ready after', `${Math.round(body.time)} ms`);
  await printLongestBlock(kit);
  print('  pages that tiffinfo reads', readPages(Buffer.from(await kit('file', body.file), 'base64')));
  await save('pages.tif', () => kit('file', body.file));
  const pdf = await kit('pdf', SUBMISSION_PAGES);
  print(`PDF of ${SUBMISSION_PAGES} pages`, `${(pdf.bytes / 1e6).toFixed(2)} MB after ${Math.round(pdf.time)} ms`);
  // Covers the PDF alone, since the call after the TIFF has emptied the list of timed spans.
  await printLongestBlock(kit);
  await save('pages.pdf', () => kit('file', pdf.file));
}

/** The texts of an invoice's two codes: the last six characters of the eP code are the invoice number in the eA code. */
function invoiceCodes(random) {
  const digits = count => Array.from({ length: count }, () => Math.floor(random() * 10)).join('');
  // The alphabet has 32 characters, without I, J, O and Q. Its length and the factor 32 have to
  // change together.
  const letters = count => Array.from({ length: count }, () => 'ABCDEFGHKLMNPRSTUVWXYZ0123456789'[Math.floor(random() * 32)]).join('');
  // Drawn once and put into both codes, which is what ties them together.
  const invoice = digits(6);
  // 84 characters for eA (3 + 3 + 6 + 72) and 89 for eP (4 + 3 + 76 + 6).
  return [`eA3${digits(3)}${invoice}${letters(72)}`, `eP42${digits(3)}${letters(76)}${invoice}`];
}

function toModules(text) {
  // `pixs` is one flat list, row after row. It is cut into rows so that `drawPaper` can go through
  // it by y and x, and becomes plain arrays that can be sent to the page.
  const [{ pixs, pixx, pixy }] = bwipjs.raw({ bcid: 'datamatrix', text });
  return Array.from({ length: pixy }, (_, y) => Array.from({ length: pixx }, (_, x) => pixs[y * pixx + x]));
}

/** Takes a few photographs at once and measures them when all are there, one after the other. */
async function forEachPhoto(kit, photos, measure) {
  for (let start = 0; start < photos.length; start += 8) {
    const group = photos.slice(start, start + 8);
    // Waiting for the whole group leaves the photographers idle while the scanner is timed. Groups
    // of eight also limit how many large photographs the page holds: 100 make twelve full groups
    // and one of four.
    const corners = await Promise.all(group.map(({ settings }) => kit('takePhoto', settings)));
    for (const [i, photo] of group.entries()) {
      await measure(photo, corners[i]);
      // Only after `measure`, which may still fetch the photograph to save it.
      await kit('forgetPhoto', photo.settings.seed);
    }
  }
}

async function printLongestBlock(kit) {
  // The browser reports tasks from 50 ms on, so a 0 from the page means that none was that long.
  print('  longest block of the main thread', `${Math.round(await kit('longestBlock')) || 'under 50'} ms`);
}

async function bundle() {
  const require = createRequire(import.meta.url);
  // Takes esbuild from where Angular's build package finds it, so the project need not list it as
  // a dependency of its own.
  const { build } = createRequire(require.resolve('@angular/build/package.json'))('esbuild');
  await build({
    absWorkingDir: root,
    entryPoints: {
      page: join(here, 'scanner/page.mjs'),
      photographer: join(here, 'scanner/photographer.mjs'),
      'scan.worker': 'src/app/device/scanner/scan.worker.ts',
    },
    outdir: work,
    bundle: true,
    minify: true,
    format: 'esm',
    target: 'es2022',
    external: ['module', 'fs', 'path', 'url'],
    logLevel: 'warning',
  });
  // Keys are compared with the request's whole path, so a query string would lead to a 404. The
  // names on disk come from the keys of `entryPoints`, with `.js` added.
  return {
    '/': [
      'text/html',
      '<!doctype html><title>Scanner</title><link rel="icon" href="data:,"><script type="module" src="/page.js"></script>',
    ],
    '/page.js': ['text/javascript', readFileSync(join(work, 'page.js'))],
    '/photographer.js': ['text/javascript', readFileSync(join(work, 'photographer.js'))],
    '/scan.worker': ['text/javascript', readFileSync(join(work, 'scan.worker.js'))],
    '/zxing_reader.wasm': ['application/wasm', readFileSync(require.resolve('zxing-wasm/reader/zxing_reader.wasm'))],
  };
}

/** Serves the page under the app's own security policy. */
function serve(files) {
  // Throws if index.html has no such tag in this spelling, so the benchmark does not run without a
  // policy.
  const policy = /Content-Security-Policy"\s+content="([^"]+)"/.exec(readFileSync(join(root, 'src/index.html'), 'utf8'))[1];
  const server = createServer((request, response) => {
    const [type, content] = files[request.url] ?? [];
    response.writeHead(type ? 200 : 404, { 'content-type': type ?? 'text/plain', 'content-security-policy': policy });
    response.end(content);
  });
  // Port 0 lets the system choose a free one. It can be asked for only once the server listens,
  // hence the promise.
  return new Promise(resolve => server.listen(0, () => resolve(server)));
}

/** An independent reader's word on the file. */
function readPages(tiff) {
  const file = join(work, 'pages.tif');
  writeFileSync(file, tiff);
  try {
    // Unpacking makes libtiff decode the picture data of the pages, where `tiffinfo` by itself
    // reads their directories. A failure throws and ends up in the message below.
    execFileSync('tiffcp', ['-c', 'none', file, join(work, 'unpacked.tif')], { stdio: ['ignore', 'ignore', 'inherit'] });
    // Each page's report starts with these words, so 30 pages split the text into 31 pieces.
    return execFileSync('tiffinfo', [file], { encoding: 'utf8' }).split('TIFF Directory at').length - 1;
  } catch (error) {
    return error.code === 'ENOENT' ? 'not checked: libtiff-tools is not installed' : `NOT READABLE: ${error.message}`;
  }
}

async function save(name, content) {
  // `content` is a function so that without `--save` nothing is encoded or carried over from the
  // page.
  if (!options.save) return;
  mkdirSync(options.save, { recursive: true });
  writeFileSync(join(options.save, name), Buffer.from(await content(), 'base64'));
}

function spread(values, unit) {
  // Sorts a copy, as the caller's list may be in the order of the pages. With an even count the
  // upper of the two middle values is taken: of 100 values the 51st. Needs at least one value.
  const sorted = [...values].sort((a, b) => a - b);
  return `${sorted[Math.floor(sorted.length / 2)].toFixed(0)} ${unit} as a rule, ${sorted.at(-1).toFixed(0)} at most`;
}

function print(name, figure) {
  console.log(`${name.padEnd(40)} ${figure}`);
}
