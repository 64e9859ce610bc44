// Finds what the documents name although it is gone: files, folders (written with a slash behind them), and names of the
// code. A file without its folder is one that lies beside another.
import { existsSync, readFileSync, readdirSync } from 'node:fs';
import { basename } from 'node:path';

const FOLDERS = ['deployments', 'docs', 'e2e', 'insurer', 'scripts', 'src'];
const BEGINNINGS = ['', 'src/app/', 'insurer/'];
const FILE = /^\.?\w[\w./-]*(\.(ts|mjs|cjs|json|html|css|svg|md|png)|\/)$/;
const CODE = /\.(ts|mjs|json|html)$/;

const read = path => readFileSync(path, 'utf8');
const files = [
  'README.md',
  'angular.json',
  ...FOLDERS.flatMap(folder => readdirSync(folder, { recursive: true }).map(file => `${folder}/${file}`)),
];
const fileNames = new Set(files.map(file => basename(file)));
const words = new Set(files.filter(file => CODE.test(file)).flatMap(file => read(file).match(/\w+/g)));

const filesIn = text =>
  text
    .split(/[\s`'"()[\]|,;]+/)
    .map(word => word.replace(/^(\.\.?\/)+/, ''))
    .filter(word => FILE.test(word));
const isFile = name => fileNames.has(name) || BEGINNINGS.some(beginning => existsSync(beginning + name));
/** Names with a capital inside: others may be words of any language. */
const codeIn = text => [...text.matchAll(/`[^`\s]+`/g)].flatMap(([code]) => code.match(/\w*[a-z][A-Z]\w*/g) ?? []);

const gone = files
  .filter(file => file.endsWith('.md'))
  .flatMap(file => {
    const text = read(file);
    const names = [...filesIn(text).filter(name => !isFile(name)), ...codeIn(text).filter(name => !words.has(name))];
    return names.map(name => `${file} names ${name}, which is gone`);
  });
gone.forEach(line => console.error(line));
process.exit(gone.length ? 1 : 0);
