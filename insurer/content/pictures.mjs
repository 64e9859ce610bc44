// @ts-check
import { readFileSync } from 'node:fs';

/** @typedef {import('./nodes.mjs').Picture} Picture */

const ASSETS = new URL('../../src/assets/', import.meta.url);
const BASE = '/caas/v1/media/';

/** Photographs and illustrations of the brand that articles show. */
const FILES = new Map(
  [
    'photos/Boot',
    'photos/DadAndSon',
    'photos/GirlOnMountain',
    'photos/GirlWithRedJacket',
    'photos/GuyWithKid',
    'photos/KidWithRedJacket',
    'photos/WomanWithRedScarfMakingVideoCallOutdoor',
    'photos/YoungManInRedJacketWalkingWithMobile',
    'illustrations/add-document',
    'illustrations/barcode-both',
    'illustrations/inbox',
    'illustrations/lock',
    'illustrations/mail-positive',
  ].map(name => [`${BASE}${name}.svg`, new URL(`pictures/valdoria/${name}.svg`, ASSETS)]),
);

/** The address under which the app asks for a photograph or illustration. @param {string} name for example "photos/Boot" */
export function pictureUri(name) {
  const uri = `${BASE}${name}.svg`;
  if (!FILES.has(uri)) throw new Error(`No picture ${name}`);
  return uri;
}

/** @param {string} name one of the app's two-tone icons @returns {Picture} */
export const icon = name => ({ name: `icon-${name}`, title: 'icon', alt: '', data: { uri: `${BASE}icons/${name}.svg` } });

/** A picture inside a text; the service leaves its cropping to the reader. @param {string} name @param {string} alt */
export const inlinePicture = (name, alt) => `<p><img data-uritemplate="${pictureUri(name)}/{cropName}/{width}" alt="${alt}" /></p>`;

/** @param {string} uri @returns {{ type: string, body: Buffer } | null} */
export function readPicture(uri) {
  const file = FILES.get(uri);
  const body = file ? readFileSync(file) : drawIcon(uri);
  return body && { type: 'image/svg+xml', body };
}

/** Icons come from the app's own set, so that articles and screens look alike. @param {string} uri */
function drawIcon(uri) {
  const name = uri.match(/\/icons\/([a-z-]+)\.svg$/)?.[1];
  const symbol =
    name && readFileSync(new URL('icons.svg', ASSETS), 'utf8').match(new RegExp(`<symbol id="${name}-duotone"(.*?)</symbol>`, 's'))?.[1];
  if (!symbol) return null;
  const svg = `<svg xmlns="http://www.w3.org/2000/svg"${symbol}</svg>`;
  return Buffer.from(svg.replaceAll('var(--app-icon-tone, currentColor)', '#e8795f').replaceAll('currentColor', '#2b3247'));
}
