// @ts-check
export { letterPdf } from './letter.mjs';
export { pageImage, thumbnail } from './scan/page-image.mjs';
export { tariffPdf } from './tariff.mjs';
