// @ts-check
/**
 * Stands in for `content/` and `documents/` until they are there.
 * @typedef {{ title: string, lines?: string[], page?: number, pages?: number }} Page
 */
const PIXEL = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAAAAAA6fptVAAAACklEQVR4nGP4DwABAQEAG7buVgAAAABJRU5ErkJggg==', 'base64');

/** @param {string} id @param {string} [_announced] @returns {object | null} */
export const readArticle = (id, _announced) => ({
  id,
  name: id,
  type: 'CMArticle',
  title: 'OK',
  detailText: '<p>Inhalt</p>',
  pictures: [],
});
/** @param {string} id @param {string} [_announced] @returns {object | null} */
export const readCollection = (id, _announced) => ({ id, name: id, type: 'CMCollection', title: id, detailText: id, teasableItems: [] });
/** @param {string} _path @returns {{ type: string, body: Buffer } | null} */
export const readImage = _path => null;
/** @param {object} letter @returns {Buffer | Promise<Buffer>} */
export const letterPdf = letter => Buffer.from(`%PDF-1.4\n% ${JSON.stringify(letter)}\n%%EOF`);
/** @param {string} name @returns {Buffer | Promise<Buffer>} */
export const tariffPdf = name => Buffer.from(`%PDF-1.4\n% ${name}\n%%EOF`);
/** @param {Page} _page @returns {Buffer | Promise<Buffer>} */
export const pageImage = _page => PIXEL;
export const thumbnail = pageImage;
