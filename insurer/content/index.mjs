// @ts-check
import * as consents from './consents.mjs';
import * as faq from './faq/index.mjs';
import * as healthRecord from './health-record.mjs';
import * as knowledgeBase from './knowledge-base/index.mjs';
import * as news from './news.mjs';
import * as notices from './notices.mjs';
import { readPicture } from './pictures.mjs';
import * as serviceTimes from './service-times.mjs';

/**
 * @typedef {import('./nodes.mjs').ContentNode} ContentNode
 * @typedef {import('./notices.mjs').Announced} Announced
 */

const articles = byId(consents.articles, healthRecord.articles, knowledgeBase.articles, notices.articles, serviceTimes.articles);
const collections = byId(faq.collections, knowledgeBase.collections, news.collections, notices.collections);

/**
 * An article as the content service delivers it, or null when there is none.
 * @param {string} id as it stands in the address after the content prefix and "--"
 * @param {Announced} [announced] which notice pops up after a login
 * @returns {ContentNode | null}
 */
export function readArticle(id, announced = 'closable') {
  const announcement = notices.readAnnouncement(id, announced);
  return announcement === undefined ? (articles.get(id) ?? null) : announcement;
}

/**
 * A collection with its articles, or null when there is none.
 * @param {string} id @param {Announced} [announced] @returns {ContentNode | null}
 */
export function readCollection(id, announced = 'closable') {
  const node = collections.get(id) ?? null;
  const hidden = announced === 'none' && id.endsWith('-schliessbare-stoerer');
  return node && hidden ? { ...node, teasableItems: [] } : node;
}

/** @param {string} path the `uri` of a picture @returns {{ type: string, body: Buffer } | null} */
export const readImage = path => readPicture(path);

/** The service's addresses have no slashes and points. @param {Record<string, ContentNode>[]} areas */
function byId(...areas) {
  const entries = areas.flatMap(area => Object.entries(area));
  return new Map(entries.map(([path, node]) => [path.replaceAll('/', '--').replaceAll('.', '-'), node]));
}
