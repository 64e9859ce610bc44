// @ts-check
/** Serves a built folder of the app: its files, and the start page for the app's own routes. */
import { createHash } from 'node:crypto';
import { readFile, realpath, stat } from 'node:fs/promises';
import { extname, join, resolve, sep } from 'node:path';
import { Answer } from './answers.mjs';

const TYPES = /** @type {Record<string, string>} */ ({
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.webmanifest': 'application/manifest+json',
  '.map': 'application/json; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
  '.pdf': 'application/pdf',
  '.mp4': 'video/mp4',
});

/** The build puts a hash of the content into such names: "chunk-BN_Cm8SJ.js". Only the assets keep their own. */
const HASHED = /^(?!\/assets\/).*-[\w-]{8}\.\w+$/;

/** @param {string} folder */
export function siteFiles(folder) {
  const root = resolve(folder);
  /** @param {string} path @param {string | undefined} knownTag */
  return async (path, knownTag) => {
    const isRoute = extname(path) === '';
    const file = await fileInside(root, isRoute ? 'index.html' : path);
    if (!file) {
      return isRoute ? new Answer(503, { body: 'This site has not been built yet.' }) : new Answer(404, { body: 'Not found' });
    }
    const body = await readFile(file);
    const tag = `"${createHash('sha1').update(body).digest('base64url')}"`;
    const headers = { ETag: tag, 'Cache-Control': HASHED.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache' };
    if (tag === knownTag) return new Answer(304, { headers });
    return new Answer(200, { body, type: TYPES[extname(file).toLowerCase()] ?? 'application/octet-stream', headers });
  };
}

/** The file's real place, if that lies inside the folder. @param {string} root @param {string} path */
async function fileInside(root, path) {
  try {
    const [folder, file] = await Promise.all([realpath(root), realpath(join(root, path))]);
    return file.startsWith(folder + sep) && (await stat(file)).isFile() ? file : undefined;
  } catch {
    return undefined;
  }
}
