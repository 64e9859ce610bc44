// @ts-check
import { crc32 } from 'node:zlib';

/**
 * @typedef {{ name: string, title: string, alt: string, data: { uri: string } }} Picture
 *
 * @typedef {object} ContentNode
 * @property {string} id
 * @property {string} name
 * @property {'CMArticle' | 'CMCollection'} type
 * @property {string} title
 * @property {string} teaserText
 * @property {string} detailText
 * @property {string} segment
 * @property {string} modificationDate "YYYY-MM-DD"
 * @property {Picture[]} pictures
 * @property {ContentNode[]} [teasableItems] the nodes of a collection
 *
 * @typedef {object} Words what an editor fills in
 * @property {string} name
 * @property {string} title may hold "&shy;"
 * @property {string} text HTML
 * @property {string} [teaser]
 * @property {string} [segment] sorts the knowledge base and limits an article to some customers
 * @property {number} [age] days since the last change
 * @property {Picture[]} [pictures]
 */

/** @param {Words} words @returns {ContentNode} */
export function article({ name, title, text, teaser = '', segment = '', age = 30, pictures = [] }) {
  return {
    id: nodeId(name),
    name,
    type: 'CMArticle',
    title,
    teaserText: teaser,
    detailText: deliver(text),
    segment,
    modificationDate: daysAgo(age),
    pictures,
  };
}

/**
 * A collection carries its title in the detail text; that is where the app reads it.
 * @param {string} name @param {string} title @param {ContentNode[]} items @returns {ContentNode}
 */
export function collection(name, title, items) {
  return { ...article({ name, title, text: title }), type: 'CMCollection', teasableItems: items };
}

/** An info box. Editors write it as a paragraph of its own. @param {string} title @param {string} text */
export const infoBox = (title, text) => `<p>!!!${title}|${text}!!!</p>`;

/** A button that leads to another part of the app. @param {string} label @param {string} destination */
export const jumpButton = (label, destination) => `<p><<<${label}|${destination}>>></p>`;

/**
 * The service hands out what its editor saved: the angle brackets of markers and the signs for soft hyphens, fixed
 * blanks and arrows arrive escaped. Line breaks of our templates are not part of the text.
 * @param {string} html
 */
function deliver(html) {
  return html
    .trim()
    .replace(/>\s*\n\s*</g, '><')
    .replace(/\s*\n\s*/g, ' ')
    .replaceAll('<<<', '&lt;&lt;&lt;')
    .replaceAll('>>>', '&gt;&gt;&gt;')
    .replace(/&(shy|nbsp|rarr);/g, '&amp;$1;');
}

/** The same name keeps its id over restarts: the app remembers which news have been read. @param {string} name */
const nodeId = name => String(crc32(name));

/** News look fresh whenever the insurer is started. @param {number} days */
function daysAgo(days) {
  return new Date(Date.now() - days * 86_400_000).toISOString().slice(0, 10);
}
