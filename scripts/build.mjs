// Builds the app: `node scripts/build.mjs web` for the web mailbox, `preview` for the phone app in a desktop
// browser, `catalogue` for the phone app with samples of all components. With the settings file of a deployment behind
// it, `web` builds what is deployed.
import { spawnSync } from 'node:child_process';
import { copyFileSync, existsSync, mkdirSync, readFileSync, readdirSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';

const DEPLOYED = 'dist/deployment/browser';
export const SITES = { web: 'dist/web/browser', preview: 'dist/preview/browser' };
const BUILDS = {
  web: { folder: SITES.web, configurations: ['production'] },
  preview: { folder: SITES.preview, configurations: ['production', 'preview'] },
  catalogue: { folder: 'dist/catalogue/browser', configurations: ['production', 'preview', 'catalogue'] },
};

/** Those of other hosts; the local settings have none. */
const originsOf = addresses => addresses.filter(address => /^https?:/.test(address)).map(address => new URL(address).origin);

/** Opens the content security policy for the hosts that the page must reach, each for what it delivers. */
export function openPolicy(html, settings) {
  const tracking = settings.trackingDomain.startsWith('/') ? [] : [`https://${settings.trackingDomain}`];
  const hosts = originsOf([
    settings.backendHost,
    settings.contentHost,
    settings.contentImageHost,
    settings.tariffDocumentBaseUrl,
    settings.tariffDocumentExtraUrl,
  ]);
  const films = originsOf([settings.texts.egaOnboarding.teaserVideoURL]);
  return html.replace(/(connect|img|media)-src 'self'/g, (directive, kind) =>
    [directive, ...new Set([...hosts, ...tracking, ...(kind === 'media' ? films : [])])].join(' '),
  );
}

/** What a visitor of the web mailbox sees first, and what starts behind it. */
const FIRST_PAGE = 'src/app/account/web-login/login-webpostfach.page.ts';
const BEHIND_FIRST_PAGE = 'src/app/app.feature-services.ts';
/** Also where `node_modules` is a link to another folder. */
const FRAMEWORK = /(^|\/)node_modules\/@ionic\/core\//;

/**
 * The app would ask for these files only once it runs. They come beside it instead: those of the first page at once, and
 * after them what starts behind it and the small files of the component framework. When the network is lost a moment
 * later, the absence of those would be reported as a failure of the app.
 */
function preloads(folder) {
  const { outputs } = JSON.parse(readFileSync(join(folder, '../stats.json'), 'utf8'));
  const scripts = Object.keys(outputs).filter(file => file.endsWith('.js'));
  const sourcesOf = file => Object.keys(outputs[file].inputs);

  /** The file with this source, and all that it cannot do without. */
  const filesFor = source => {
    const files = new Set(scripts.filter(file => sourcesOf(file).includes(source)));
    if (files.size === 0) {
      throw new Error(`${source} is not in the build`);
    }
    for (const file of files) {
      const imports = outputs[file].imports.filter(({ kind }) => kind === 'import-statement');
      imports.forEach(({ path }) => outputs[path].entryPoint || files.add(path));
    }
    return [...files];
  };
  // Some of them have no source of their own: they only hand on what lies in another file.
  const ofFramework = scripts.filter(file => sourcesOf(file).every(source => FRAMEWORK.test(source)));
  if (ofFramework.every(file => sourcesOf(file).length === 0)) {
    throw new Error('The files of the component framework are not in the build');
  }

  const firstPage = filesFor(FIRST_PAGE);
  const all = new Set([...firstPage, ...filesFor(BEHIND_FIRST_PAGE), ...ofFramework]);
  const priority = file => (firstPage.includes(file) ? 'high' : 'low');
  return [...all].map(file => `<link rel="modulepreload" href="${file}" fetchpriority="${priority(file)}">`).join('');
}

/** Gives the built page the brand and the hosts of the deployment. */
function finishPage(folder, settings) {
  const page = join(folder, 'index.html');
  const html = openPolicy(readFileSync(page, 'utf8'), settings)
    .replaceAll('assets/pictures/valdoria/', `assets/pictures/${settings.tenant.toLowerCase()}/`)
    .replace('</body>', `${preloads(folder)}</body>`);
  writeFileSync(page, html);
}

export function build(site, settingsFile) {
  const configurations = [...BUILDS[site].configurations];
  if (settingsFile) {
    mkdirSync('.deployment', { recursive: true });
    copyFileSync(settingsFile, '.deployment/settings.json');
    configurations.push('deployment');
  }
  const ng = ['node_modules/@angular/cli/bin/ng.js', 'build', '--configuration', configurations.join(',')];
  // Some twenty files that are always needed together become one, which compresses to a sixth less.
  const env = { ...process.env, NG_BUILD_OPTIMIZE_CHUNKS: '1' };
  const { status } = spawnSync(process.execPath, ng, { stdio: 'inherit', env });
  if (status === 0) {
    finishPage(settingsFile ? DEPLOYED : BUILDS[site].folder, JSON.parse(readFileSync(settingsFile ?? 'deployments/local.json', 'utf8')));
  }
  return status ?? 1;
}

function newestChange(path) {
  const { mtimeMs } = statSync(path);
  const inside = statSync(path).isDirectory() ? readdirSync(path).map(name => newestChange(join(path, name))) : [];
  return Math.max(mtimeMs, ...inside);
}

/** True when nothing has changed since the last build of the site. */
export function isBuilt(site) {
  const page = join(SITES[site], 'index.html');
  const sources = ['src', 'deployments', 'scripts/build.mjs', 'angular.json', 'package-lock.json', 'tsconfig.json', 'tsconfig.app.json'];
  return existsSync(page) && sources.every(source => newestChange(source) < statSync(page).mtimeMs);
}

if (import.meta.url === pathToFileURL(process.argv[1]).href) {
  const [site, settingsFile] = process.argv.slice(2);
  if (!(site in BUILDS)) {
    console.error('Say what to build: node scripts/build.mjs web|preview|catalogue [settings file]');
    process.exit(2);
  }
  process.exit(build(site, settingsFile));
}
