// @ts-check
/* global document -- drawGlyphs runs in the browser */
// Draws scan-font.json anew: node insurer/documents/scan/make-font.mjs (needs CHROME_BIN)
import { readFileSync, writeFileSync } from 'node:fs';
import { deflateSync } from 'node:zlib';
import { chromium } from '@playwright/test';

/**
 * A character's position here is its index in widths, so the order ties the drawn strip to the
 * saved metrics. Codes 32 to 126 come first, then the extra letters and signs.
 */
const CHARS = [...Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i)), ...'ÄÖÜäöüßéèáàâçñ€§°·–„“”‚‘’…×½'].join('');
const STYLES = { text: { weight: 400, size: 32 }, title: { weight: 700, size: 56 } };

const file = new URL(
  '../../../node_modules/@fontsource-variable/schibsted-grotesk/files/schibsted-grotesk-latin-wght-normal.woff2',
  import.meta.url,
);
const browser = await chromium.launch({ executablePath: process.env['CHROME_BIN'] });
const page = await browser.newPage();
await page.setContent(
  `<style>@font-face { font-family: Scan; font-weight: 400 900; src: url(data:font/woff2;base64,${readFileSync(file).toString('base64')}) }</style>`,
);

/** @type {Record<string, object>} */
const font = {};
for (const [name, style] of Object.entries(STYLES)) {
  const { widths, height, pixels } = await page.evaluate(drawGlyphs, { ...style, chars: CHARS });
  font[name] = { height, chars: CHARS, widths, pixels: deflateSync(Buffer.from(pixels), { level: 9 }).toString('base64') };
}
await browser.close();
writeFileSync(new URL('scan-font.json', import.meta.url), `${JSON.stringify(font)}\n`);

/** Runs in the browser: all glyphs side by side, one byte for eight pixels. @param {{ weight: number, size: number, chars: string }} style */
async function drawGlyphs({ weight, size, chars }) {
  const css = `${weight} ${size}px Scan`;
  // A canvas does not wait for a font: without this, measuring and drawing could use a fallback
  // face.
  await document.fonts.load(css);
  const context = /** @type {CanvasRenderingContext2D} */ (document.createElement('canvas').getContext('2d'));
  context.font = css;
  const widths = [...chars].map(char => Math.round(context.measureText(char).width));
  const height = Math.round(size * 1.3);
  // Rounded up to whole bytes so that every row starts at a fresh byte: widths adding up to 1001
  // give a strip of 1008 pixels.
  const width = Math.ceil(widths.reduce((sum, each) => sum + each, 0) / 8) * 8;
  context.canvas.width = width;
  context.canvas.height = height;
  // Setting the canvas size resets the context, font included.
  context.font = css;
  let x = 0;
  [...chars].forEach((char, index) => {
    // The baseline lies size pixels down: at size 32 the strip is 42 high, which leaves 10 rows
    // for descenders.
    context.fillText(char, x, size);
    x += widths[index] ?? 0;
  });
  const { data } = context.getImageData(0, 0, width, height);
  const pixels = new Array((width * height) / 8).fill(0);
  // The canvas starts out transparent, so alpha tells ink from ground. The leftmost pixel takes
  // the highest bit: pixel 10 sets 32 in byte 1.
  for (let i = 0; i < width * height; i++) if ((data[i * 4 + 3] ?? 0) > 110) pixels[i >> 3] |= 128 >> (i & 7);
  return { widths, height, pixels };
}
