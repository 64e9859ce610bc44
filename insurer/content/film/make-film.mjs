// @ts-check
/* global document, FontFace, Image, MediaRecorder -- record runs in the browser */
/** Draws the film about the health record anew: `node insurer/content/film/make-film.mjs`, which takes as long as the film. */
import { readFileSync, writeFileSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { findBrowser } from '../../../scripts/browser.mjs';

const SCENES = [
  { picture: 'illustrations/health-record', lines: ['Ihre Gesundheitsakte:', 'alles an einem Ort'] },
  { picture: 'illustrations/certificate', lines: ['Befunde, Impfungen', 'und Medikamente'] },
  { picture: 'illustrations/lock', lines: ['Nur Sie entscheiden,', 'wer was sieht'] },
];

/** @param {string} path */
const read = path => readFileSync(new URL(`../../../${path}`, import.meta.url), 'base64');
const font = read('node_modules/@fontsource-variable/schibsted-grotesk/files/schibsted-grotesk-latin-wght-normal.woff2');
const scenes = SCENES.map(({ picture, lines }) => ({ lines, svg: read(`src/assets/pictures/valdoria/${picture}.svg`) }));

/** Runs in the browser. VP9 is played by every Chromium, H.264 is not. @param {{ scenes: { lines: string[], svg: string }[], font: string }} options */
async function record({ scenes, font }) {
  const secondsPerScene = 2;
  const face = await new FontFace('Film', `url(data:font/woff2;base64,${font})`, { weight: '500' }).load();
  document.fonts.add(face);
  const pictures = scenes.map(({ svg }) => Object.assign(new Image(250, 250), { src: `data:image/svg+xml;base64,${svg}` }));
  await Promise.all(pictures.map(picture => picture.decode()));

  const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 360 });
  const context = /** @type {CanvasRenderingContext2D} */ (canvas.getContext('2d'));
  /** @param {number} time in seconds */
  const draw = time => {
    const scene = Math.min(Math.floor(time / secondsPerScene), scenes.length - 1);
    context.fillStyle = '#dfe2ea';
    context.fillRect(0, 0, 640, 360);
    // Each scene comes in from the right, but the first: it is seen before the film plays.
    context.globalAlpha = scene ? Math.min(1, (time - scene * secondsPerScene) * 3) : 1;
    context.drawImage(pictures[scene], 30 + 40 * (1 - context.globalAlpha), 55, 250, 250);
    context.fillStyle = '#1c2130';
    context.font = '500 28px Film';
    scenes[scene].lines.forEach((line, index) => context.fillText(line, 305, 172 + 40 * index));
    context.globalAlpha = 1;
  };

  draw(0);
  const recorder = new MediaRecorder(canvas.captureStream(15), { mimeType: 'video/mp4;codecs=vp9', videoBitsPerSecond: 250_000 });
  /** @type {Promise<Blob>} */
  const recorded = new Promise(resolve => recorder.addEventListener('dataavailable', ({ data }) => resolve(data)));
  recorder.start();
  const start = performance.now();
  for (let time = 0; time < scenes.length * secondsPerScene; time = (performance.now() - start) / 1000) {
    draw(time);
    await new Promise(resolve => setTimeout(resolve, 66));
  }
  recorder.stop();
  return [...new Uint8Array(await (await recorded).arrayBuffer())];
}

const browser = await chromium.launch({ executablePath: findBrowser() });
const page = await browser.newPage();
writeFileSync(new URL('health-record.mp4', import.meta.url), Buffer.from(await page.evaluate(record, { scenes, font })));
await browser.close();
