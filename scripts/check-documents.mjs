// Finds files and folders that the documents name although they are gone. A file is written with its ending, a folder with
// a slash behind it; the end of a path is enough.
import { readFileSync, readdirSync, statSync } from 'node:fs';

const DOCUMENTS = ['README.md', 'insurer/README.md', ...readdirSync('docs').map(file => `docs/${file}`)].filter(file =>
  file.endsWith('.md'),
);
const NAME = /^\.?\w[\w./-]*(\.(ts|mjs|cjs|json|html|css|md|png)|\/)$/;

const made = readFileSync('.gitignore', 'utf8').split('\n');
const isOurs = name => name !== '.git' && !made.includes(name) && !made.includes(`${name}/`);
const inside = path => (statSync(path).isDirectory() ? readdirSync(path, { recursive: true }).map(name => `${path}/${name}`) : []);
const paths = readdirSync('.')
  .filter(isOurs)
  .flatMap(path => [path, ...inside(path)]);

const exists = name => paths.some(path => `/${path}`.endsWith(`/${name.replace(/\/$/, '')}`));
const namesIn = document =>
  readFileSync(document, 'utf8')
    .split(/[\s`'"()[\]|,;]+/)
    .map(word => word.replace(/^(\.\.?\/)+/, ''))
    .filter(word => NAME.test(word));

const gone = DOCUMENTS.flatMap(document => namesIn(document).map(name => ({ document, name }))).filter(({ name }) => !exists(name));
gone.forEach(({ document, name }) => console.error(`${document} names ${name}, which is gone`));
process.exit(gone.length ? 1 : 0);
