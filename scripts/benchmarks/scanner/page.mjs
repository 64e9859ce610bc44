/* global Worker, PerformanceObserver, FileReader, window */
// The benchmark's page: holds the kit as the app would, and lets the script drive it.
import { Injector } from '@angular/core';
import { scannerKitConfig } from '../../../src/app/core/config/scanner-kit-config';
import { BrowserKeyValueStore } from '../../../src/app/device/browser/browser-key-value-store';
import { PreviewFileSystem } from '../../../src/app/device/preview/preview-files';
import { PreviewPhone } from '../../../src/app/device/preview/preview-phone';
import { IndexedDbPreviewStore, PreviewStore } from '../../../src/app/device/preview/preview-store';
import { OwnScannerKit } from '../../../src/app/device/scanner/own-scanner-kit';
import { BrowserPageStore } from '../../../src/app/device/scanner/page-store';
import { ScanWorkerClient } from '../../../src/app/device/scanner/scan-worker-client';
import { ScannedPages } from '../../../src/app/device/scanner/scanned-pages';

/**
 * The injector runs these factories in an injection context, where `inject` can be used, and gives
 * out a single instance of each. `PreviewStore` is the token under which the IndexedDB store is
 * found.
 */
const files = Injector.create({
  providers: [
    { provide: PreviewFileSystem, useFactory: () => new PreviewFileSystem() },
    { provide: PreviewPhone, useFactory: () => new PreviewPhone() },
    { provide: PreviewStore, useFactory: () => new IndexedDbPreviewStore() },
  ],
}).get(PreviewFileSystem);
const states = new BrowserKeyValueStore();
/**
 * The kit gets this same instance. Codes, corners and pictures are asked of it directly, and it
 * has to know the pages that the kit works on.
 */
const pages = new ScannedPages(new ScanWorkerClient(), new BrowserPageStore());
const kit = new OwnScannerKit(pages, files);

// Only what happens while the kit is at work counts, not the benchmark's own doings.
const blocks = [];
/**
 * Start and end of each piece of work since the last call of `longestBlock`, on the same clock as
 * the observer's entries.
 */
const times = [];
new PerformanceObserver(list => blocks.push(...list.getEntries())).observe({ type: 'longtask' });
const longestBlock = () => {
  // A block belongs to the work during which it began, and counts in full. For work from 1000 to
  // 1400, a block of 80 ms that starts at 1390 counts as 80, one that starts at 1400 not at all.
  const during = blocks.filter(({ startTime }) => times.some(([start, end]) => startTime >= start && startTime < end));
  return Math.max(0, ...during.map(({ duration }) => duration));
};

/**
 * `running` is the end of a worker's queue: the promise of the last photograph asked of it.
 */
const photographers = Array.from({ length: 4 }, () => ({ worker: new Worker('/photographer.js'), running: Promise.resolve() }));
let turn = 0;

const photograph = settings => {
  // In turns: of eight photographs asked for at once, the first and the fifth go to the same
  // worker.
  const photographer = photographers[turn++ % photographers.length];
  // Waits for the worker's previous photograph, because the handlers below are replaced for each
  // one and an answer does not say which photograph it belongs to. After a failure, the later
  // photographs of this worker fail too.
  const photo = photographer.running.then(
    () =>
      new Promise((resolve, reject) => {
        photographer.worker.onmessage = ({ data }) => resolve(data);
        photographer.worker.onerror = ({ message }) => reject(new Error(message));
        photographer.worker.postMessage(settings);
      }),
  );
  // Set before anything is awaited, so that the next call queues up behind this photograph.
  photographer.running = photo;
  return photo;
};

const timed = async work => {
  const start = performance.now();
  const result = await work();
  const end = performance.now();
  // Work that throws leaves no span behind.
  times.push([start, end]);
  return { result, time: end - start };
};

const toBase64 = async blob => {
  const reader = new FileReader();
  const read = new Promise((resolve, reject) => Object.assign(reader, { onload: resolve, onerror: reject }));
  reader.readAsDataURL(blob);
  await read;
  // A data URL reads `data:image/jpeg;base64,` and then the content. Base64 has no comma, so the
  // second part is all of it.
  return reader.result.split(',')[1];
};

/**
 * Blobs by the seed of their settings. They stay in the page until `forgetPhoto`, and the script
 * gets only what it asks for.
 */
const photos = new Map();
/**
 * Filtered pages in the order of scanning. The list only grows; `page`, `body` and `pdf` find
 * pages by their place in it.
 */
const scanned = [];

window.benchmark = {
  prepare: () => kit.initialize(scannerKitConfig),

  takePhoto: async settings => {
    const { photo, corners } = await photograph(settings);
    photos.set(settings.seed, photo);
    return corners;
  },

  readCodes: async seed => {
    const { result, time } = await timed(() => pages.readCodes(photos.get(seed)));
    return { texts: result.map(({ text }) => text), time };
  },

  scanPage: async seed => {
    const photo = photos.get(seed);
    // The time covers both taking in the photograph and the filter. The corners are asked for
    // after the clock has stopped.
    const { result: page, time } = await timed(async () => kit.applyImageFilter(await pages.add(photo), 'LOW_LIGHT_BINARIZATION_2'));
    scanned.push(page);
    return { corners: await pages.cornersOf(page), detectionResult: page.detectionResult, time };
  },

  body: async count => {
    // Starts over when more pages are wanted than were scanned: with 30 scanned, the 31st would be
    // the first again. Needs at least one scanned page.
    const uris = Array.from({ length: count }, (_, i) => scanned[i % scanned.length].documentImageFileUri);
    // From the kept pages to the body that lies in the send queue, as the app does it
    const { result: file, time } = await timed(async () => {
      const { tiffFileUri } = await kit.createTiff(uris);
      const { data } = await files.readFile({ path: tiffFileUri });
      // Part of the measured time, as the body counts as ready only when it is stored. The size is
      // looked up outside of it.
      await states.set('toBeSentSubmissions', JSON.stringify([{ receipts: [{ pagesTif: data }] }]));
      return tiffFileUri;
    });
    return { file, bytes: (await files.stat({ path: file })).size, time };
  },

  pdf: async count => {
    const uris = Array.from({ length: count }, (_, i) => scanned[i % scanned.length].documentImageFileUri);
    const { result, time } = await timed(() => kit.createPdf(uris, 'FIXED_A4'));
    return { file: result.pdfFileUri, bytes: (await files.stat({ path: result.pdfFileUri })).size, time };
  },

  file: async uri => (await files.readFile({ path: uri })).data,
  photo: seed => toBase64(photos.get(seed)),
  page: async index => toBase64(await pages.picture(scanned[index].documentImageFileUri)),
  forgetPhoto: seed => photos.delete(seed),
  longestBlock: async () => {
    await new Promise(resolve => setTimeout(resolve, 100)); // the browser tells of a block a moment later
    const longest = longestBlock();
    // Empties the list, so the next answer covers only work that comes after this one. Old blocks
    // may stay in `blocks`, as they no longer fall into a span.
    times.length = 0;
    return longest;
  },
};
