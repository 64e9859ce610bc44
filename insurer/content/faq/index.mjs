// @ts-check
import { article, collection } from '../nodes.mjs';
import * as activation from './activation.mjs';
import * as certificates from './certificates.mjs';
import * as cover from './cover.mjs';
import * as general from './general.mjs';
import * as health from './health.mjs';
import * as postbox from './postbox.mjs';
import * as submitting from './submitting.mjs';

/** @typedef {{ question: string, answer: string }} Answer */

/** @type {[page: string, title: string, answers: { app: Answer[], web: Answer[] }][]} */
const TOPICS = [
  ['001-start-faq', 'Allgemein', general],
  ['002-einreichen-faq', 'Dokumente senden', submitting],
  ['003-postfach-faq', 'Postfach', postbox],
  ['004-schutz-faq', 'Vertragsbereich', cover],
  ['005-gesundheit-faq', 'Gesundheitsbereich', health],
  ['006-activation-faq', 'Aktivierung', activation],
  ['006-bescheinigungen', 'Bescheinigungen', certificates],
];

/** @param {string} path @param {string} title @param {Answer[]} answers */
const page = (path, title, answers) =>
  collection(
    path,
    title,
    answers.map(({ question, answer }, index) => article({ name: `${path}-${index + 1}`, title: question, text: answer })),
  );

/**
 * Each topic gives two entries, so seven topics make 14 collections. The key and the path handed
 * to page are the same string, and the article names start with it too. Answers shared by app and
 * web thus become separate articles with names of their own. Object.fromEntries keeps the last of
 * two equal keys, so a page name used twice in TOPICS would silently drop the earlier page.
 */
export const collections = Object.fromEntries(
  TOPICS.flatMap(([name, title, { app, web }]) => [
    [`faqsupport/${name}`, page(`faqsupport/${name}`, title, app)],
    [`faqsupportwebpostfach/${name}`, page(`faqsupportwebpostfach/${name}`, title, web)],
  ]),
);
