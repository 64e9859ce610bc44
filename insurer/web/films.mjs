// @ts-check
/** Films, in the parts that a browser asks for: some play nothing that comes only as a whole. */
import { readFileSync } from 'node:fs';
import { Answer } from './answers.mjs';

/** @type {ReadonlyMap<string, URL>} */
const FILMS = new Map([['/films/health-record.mp4', new URL('../content/film/health-record.mp4', import.meta.url)]]);

/** @param {{ path: string, headers: import('node:http').IncomingHttpHeaders }} call */
export function answerFilm({ path, headers }) {
  const file = FILMS.get(path);
  if (!file) return new Answer(404, { body: 'Not found' });

  const film = readFileSync(file);
  const type = 'video/mp4';
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(headers.range ?? '') ?? [];
  if (!first && !last) return new Answer(200, { body: film, type, headers: { 'Accept-Ranges': 'bytes' } });

  // "-500" asks for the last 500 bytes.
  const start = first ? Number(first) : Math.max(0, film.length - Number(last));
  const end = first && last ? Math.min(Number(last), film.length - 1) : film.length - 1;
  if (start > end) return new Answer(416, { headers: { 'Content-Range': `bytes */${film.length}` } });
  return new Answer(206, {
    body: film.subarray(start, end + 1),
    type,
    headers: { 'Content-Range': `bytes ${start}-${end}/${film.length}` },
  });
}
