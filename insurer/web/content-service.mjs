// @ts-check
/** The editors' articles, collections and pictures, and the insurer's published documents. */
import { readArticle, readCollection, readImage } from '../content/index.mjs';
import { TARIFFS } from '../data/tariffs.mjs';
import { tariffPdf } from '../documents/index.mjs';
import { Answer } from './answers.mjs';

/** @typedef {import('../router.mjs').Call} Call */

const NODE = /^\/caas\/v1\/(article|collection)bypath\/plivendo-zyv-startpage--content-valdoria--([^/]+)$/;
/**
 * The last path segment is captured as the file name. A match alone is not enough: the name must
 * also be in TARIFF_DOCUMENTS.
 */
const DOCUMENT =
  /^\/documents\/(?:tariffs\/(?:tarifdruckstuecke|langleistungsbeschreibungen|betroffenheitbeitragsanpassung)|more\/informationen)\/([^/]+)$/;
const BROCHURE = /^\/documents\/more\/broschueren\/([^/]+\.pdf)$/;

/**
 * Built once at load from every tariff's list, so a lookup needs no search through the tariffs.
 */
const TARIFF_DOCUMENTS = new Set(Object.values(TARIFFS).flatMap(({ tariffDocuments }) => tariffDocuments.map(({ filename }) => filename)));

const nothingThere = () => new Answer(404, { body: 'Not found' });

/** @param {Call} call */
export function answerContent({ world, path }) {
  // Without a match `exec` gives null, the empty array stands in, and `kind` stays undefined: the
  // path is then tried as a picture.
  const [, kind, id] = NODE.exec(path) ?? [];
  if (!kind) {
    const image = readImage(path);
    return image ? new Answer(200, image) : nothingThere();
  }
  const { content, announced } = world.settings;
  const read = kind === 'article' ? readArticle : readCollection;
  // An own key in the settings wins even when its value is null, so a test can make an existing
  // node vanish.
  const node = Object.hasOwn(content, id) ? content[id] : read(id, announced);
  const field = kind === 'article' ? 'inetArticleByPath' : 'inetCollectionByPath';
  // A missing node is no 404: the field is null and `errors` names the id.
  return {
    data: { content: { [field]: node ?? null } },
    errors: node ? [] : [{ message: `Nothing at the path ${id}`, path: ['content', field], extensions: {} }],
  };
}

/** @param {Call} call */
export async function answerPublishedDocument({ path }) {
  const file = DOCUMENT.exec(path)?.[1];
  // A name outside the set falls through to BROCHURE, which cannot match a DOCUMENT path, so it
  // ends as 404.
  const name = file && TARIFF_DOCUMENTS.has(file) ? file : BROCHURE.exec(path)?.[1];
  return name ? new Answer(200, { body: await tariffPdf(name.replace(/\.pdf$/, '')), type: 'application/pdf' }) : nothingThere();
}
