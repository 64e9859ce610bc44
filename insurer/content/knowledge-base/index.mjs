// @ts-check
import { article, collection } from '../nodes.mjs';
import { icon } from '../pictures.mjs';
import { benefits } from './benefits.mjs';
import { changes } from './changes.mjs';
import { flatRateBenefit } from './flat-rate-benefit.mjs';
import { overview } from './overview.mjs';
import { premium } from './premium.mjs';
import { stayingHealthy } from './staying-healthy.mjs';
import { submitting } from './submitting.mjs';

/**
 * The fourth and fifth letter of an article's segment limit it to full ("vv") or supplementary ("zv") cover. Topics are
 * for everyone, as a topic without articles would stand there as a bare title.
 * @typedef {{ segment: string, title: string, icon: string, text: string }} Entry
 * @typedef {{ segment: string, title: string, articles: Entry[] }} Topic
 */

/** @type {Topic[]} */
const TOPICS = [overview, submitting, benefits, premium, changes, stayingHealthy];

/** @param {Entry} entry */
const toArticle = ({ icon: name, ...entry }) => article({ ...entry, name: entry.segment, pictures: [icon(name)] });

export const articles = { 'pauschalleistung/005vvpauschalleistungen': toArticle(flatRateBenefit) };

export const collections = {
  '1x1/sammlungsinhalt': collection(
    'sammlungsinhalt',
    'Das 1x1 Ihrer Versicherung',
    TOPICS.map(({ segment, title }) => article({ name: segment, segment, title, text: `<p>${title}</p>` })),
  ),
  ...Object.fromEntries(
    TOPICS.map(topic => [`1x1/${topic.segment}`, collection(topic.segment, topic.title, topic.articles.map(toArticle))]),
  ),
};
