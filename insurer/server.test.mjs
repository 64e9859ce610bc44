// @ts-check
import assert from 'node:assert/strict';
import { mkdir, mkdtemp, rm, symlink, writeFile } from 'node:fs/promises';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, beforeEach, describe, it } from 'node:test';
import { startInsurer } from './server.mjs';
import { Client } from './testing/client.mjs';

const MARA = 'mara.albrecht@example.org';

/**
 * The site is a folder inside the temporary one, so that a file can lie one step above it, out of
 * reach of requests.
 */
const folder = await mkdtemp(join(tmpdir(), 'insurer-'));
const site = join(folder, 'site');
await mkdir(join(site, 'assets'), { recursive: true });
// The script has 7 × 400 = 2800 bytes because the server packs only bodies of more than 1024.
await Promise.all([
  writeFile(join(site, 'index.html'), '<title>The app</title>'),
  writeFile(join(site, 'chunk-BN_Cm8SJ.js'), 'void 0;'.repeat(400)),
  writeFile(join(site, 'assets/icon-calendar.svg'), '<svg/>'),
  writeFile(join(folder, 'secret.txt'), 'outside'),
]);
// The link's own path stays inside the site, so looking for ".." in the address cannot catch it.
await symlink(join(folder, 'secret.txt'), join(site, 'link.txt'));

/**
 * Both sites serve the same folder on free ports and differ only in origin; world, request log and
 * changes are shared by all tests here.
 */
const insurer = await startInsurer({ sites: [{ folder: site }, { folder: site }] });
const [origin] = insurer.origins;
after(async () => {
  await insurer.stop();
  await rm(folder, { recursive: true });
});
// Without this, seeds, changes and logged requests of one test would reach the next, and lookups
// such as the first "POST auth" could find an older call.
beforeEach(() => insurer.reset());

/** Sends a path as it stands; fetch would put it in order first. @param {string} path @returns {Promise<{ status?: number, text: string }>} */
const rawGet = path =>
  new Promise((done, failed) => {
    // The path option replaces the path of the origin without being parsed.
    request(origin, { path }, async response => {
      let text = '';
      for await (const part of response) text += part;
      done({ status: response.statusCode, text });
    })
      .on('error', failed)
      .end();
  });

describe('the built app', () => {
  it('gets its start page for every route, but not for missing files and calls', async () => {
    assert.match(await (await fetch(`${origin}/tabs/home`)).text(), /The app/);
    // Each path takes another branch in the server: site files, backend and content service.
    for (const path of ['/missing.js', '/valdoria/heltrava/public/03/unknown', '/caas/unknown']) {
      assert.equal((await fetch(origin + path)).status, 404, path);
    }
  });

  it('gets hashed files to keep, compressed and with their type', async () => {
    // Node's fetch asks for gzip by itself and unpacks the body, but leaves the header to be
    // checked.
    const response = await fetch(`${origin}/chunk-BN_Cm8SJ.js`);
    assert.match(response.headers.get('cache-control') ?? '', /immutable/);
    // "calendar" has eight letters, as many characters as the hash "BN_Cm8SJ", yet this file must
    // not be kept as if its name changed with its content.
    assert.equal((await fetch(`${origin}/assets/icon-calendar.svg`)).headers.get('cache-control'), 'no-cache');
    assert.match(response.headers.get('content-type') ?? '', /^text\/javascript/);
    assert.equal(response.headers.get('content-encoding'), 'gzip');
    assert.equal(response.headers.get('x-content-type-options'), 'nosniff');
    // The inner fetch gets the start page's ETag, and the outer one sends it back to ask whether
    // the page has changed.
    const again = await fetch(origin, { headers: { 'If-None-Match': (await fetch(origin)).headers.get('etag') ?? '' } });
    assert.equal(again.status, 304);
  });

  it('gives nothing from outside its folder', async () => {
    // The first two are resolved by URL parsing to "/secret.txt", which the site lacks. Encoded
    // slashes survive that and show their ".." only after decoding, "/%00" decodes to a null
    // character, and "/%" cannot be decoded at all.
    for (const path of ['/../secret.txt', '/%2e%2e/secret.txt', '/..%2fsecret.txt', '/..%5csecret.txt', '/link.txt', '/%00', '/%']) {
      const { status = 0, text } = await rawGet(path);
      assert.ok(status >= 400 && !text.includes('outside'), `${path} gave ${status}`);
    }
  });
});

it('keeps the sessions of two sites apart, in one world', async () => {
  const [web, phone] = [new Client(insurer, { site: 0 }), new Client(insurer, { site: 1 })];
  await web.signIn(MARA);
  // Cookies do not distinguish ports, so a browser would send this one to both sites on localhost;
  // the second must still refuse it.
  phone.cookie = web.cookie;
  assert.equal((await phone.call('GET protected/submissions')).status, 401);
  await phone.signIn(MARA);
  // Withdrawn on one site and read on the other: sessions are separate, but the account is the
  // same.
  await phone.call('DELETE private/customer-consents/postfach');
  assert.equal((await web.call('GET private/customer-consents/evk-postfach')).body.agreementResult[0].revocation, true);
});

describe('what tests can do to calls', () => {
  /** @type {Client} */
  let client;
  beforeEach(async () => {
    client = new Client(insurer);
    await client.signIn(MARA);
  });

  it('lets them fail so many times, or until lifted', async () => {
    // Routes fit by the end of the path, so this one matches although the client sends
    // "protected/03/submissions". After one failure the second call reaches the real handler.
    insurer.change('GET submissions', { status: 503, code: '150', headers: { 'Retry-After': '5' } }, { times: 1 });
    const answers = [await client.call('GET protected/submissions'), await client.call('GET protected/submissions')];
    assert.deepEqual([answers[0].status, answers[0].code, answers[1].status], [503, '150', 200]);
    assert.equal(answers[0].headers.get('retry-after'), '5');

    // Without a method the route fits any, and without limits the change lasts until it is lifted.
    const change = insurer.change('customers/users', { json: { firstName: 'Anna' } });
    assert.equal((await client.call('GET protected/customers/users')).body.firstName, 'Anna');
    change.lift();
    assert.equal((await client.call('GET protected/customers/users')).body.firstName, 'Mara');
  });

  it('cuts the connection before or after the work is done', async () => {
    // To the client both cuts look alike, a rejected call, so the world has to tell them apart:
    // the consent still stands when the request is lost and is gone when only the answer is.
    insurer.change('DELETE postfach', { drop: 'request' }, { times: 1 });
    await assert.rejects(client.call('DELETE private/customer-consents/postfach'));
    assert.equal(insurer.world.account(MARA).consents.postbox, true);
    insurer.change('DELETE postfach', { drop: 'answer' }, { times: 1 });
    await assert.rejects(client.call('DELETE private/customer-consents/postfach'));
    assert.equal(insurer.world.account(MARA).consents.postbox, false);
  });

  it('lets a call hang and then go its way', async () => {
    const change = insurer.change('session-keep-alive', { hang: true });
    let answered = false;
    // Not awaited here, since it cannot settle before the change is lifted; the flag records when
    // it does.
    const call = client.call('GET protected/session-keep-alive').then(reply => ((answered = true), reply));
    // A full round trip of another call gives the hanging one time to answer wrongly, and shows
    // that it blocks nobody else.
    await client.call('GET protected/submissions');
    assert.equal(answered, false);
    change.lift();
    assert.equal((await call).status, 200);
  });

  it('shows every request with its body', async () => {
    // "%2B" must arrive as a plus sign; a bare "+" in a query would be read as a space.
    await client.call('GET protected/customers/investment-advisor?key=a%2Bb');
    const [{ query, headers, status }] = insurer.requests('GET investment-advisor');
    assert.deepEqual([query, status], [{ key: 'a+b' }, 404]);
    assert.ok(headers.cookie);
    // Signing in made two such calls, one refused for want of a code and one with it; both carry
    // the user name.
    assert.equal(insurer.requests('POST auth')[0].body.benutzername, MARA);
  });
});

it('answers the version check, content and tracking as it was told', async () => {
  const check = async () =>
    (await new Client(insurer).call('GET public/app-version-check?appId=WebPostfach&os=BROWSER&version=1.0.0')).body;
  assert.deepEqual([(await check()).supported, (await check()).maintenance], [true, undefined]);
  const maintenance = /** @type {const} */ ({ type: 'app', headline: 'Wartung', text: 'Bis 18 Uhr' });
  // Toggles are seeded as an object but answered as a list of names and values. The content key is
  // the last part of the article's address, and null makes that article missing.
  insurer.seed({ supported: false, maintenance, featureToggles: { forms: false }, content: { 'stoerer--test': null } });
  const answer = await check();
  assert.deepEqual([answer.supported, answer.maintenance, answer.featureToggles], [false, maintenance, [{ name: 'forms', toggle: false }]]);

  const content = `${origin}/caas/v1/articlebypath/plivendo-zyv-startpage--content-valdoria--`;
  const read = async (/** @type {string} */ id) => (await (await fetch(content + id)).json()).data.content.inetArticleByPath;
  assert.equal((await read('processingtimeforecast--text')).type, 'CMArticle');
  assert.equal(await read('stoerer--test'), null);
  assert.equal(
    (await fetch(`${origin}/documents/tariffs/tarifdruckstuecke/komfort-300-t.pdf`)).headers.get('content-type'),
    'application/pdf',
  );
  assert.equal((await fetch(`${origin}/documents/tariffs/tarifdruckstuecke/another.pdf`)).status, 404);
  // Tracking is answered before the server turns away methods other than GET and HEAD, so a POST
  // gets 204 and not 405.
  assert.equal((await fetch(`${origin}/tracking/page?contentId=x`, { method: 'POST' })).status, 204);
  assert.equal(insurer.requests('POST tracking/page')[0].query.contentId, 'x');
});

it('gives a film in the parts that a browser asks for', async () => {
  /** @param {string} [range] */
  const read = async range => {
    const response = await fetch(`${origin}/films/health-record.mp4`, { headers: range ? { Range: range } : {} });
    return { status: response.status, range: response.headers.get('content-range'), bytes: Buffer.from(await response.arrayBuffer()) };
  };
  const { status, bytes: film } = await read();
  assert.equal(status, 200);
  const { length } = film;
  // The ends here are exclusive, as subarray wants them, while the header counts the last byte:
  // "bytes=4-7" is subarray(4, 8), four bytes. An end beyond the film is cut to its length, and
  // "bytes=-10" means the last ten bytes.
  for (const [range, start, end] of /** @type {const} */ ([
    ['bytes=0-', 0, length],
    ['bytes=4-7', 4, 8],
    [`bytes=${length - 2}-${length + 5}`, length - 2, length],
    ['bytes=-10', length - 10, length],
  ])) {
    const expected = { status: 206, range: `bytes ${start}-${end - 1}/${length}`, bytes: film.subarray(start, end) };
    assert.deepEqual(await read(range), expected, range);
  }
  // Bytes count from 0, so a start equal to the length is already past the last one and nothing
  // can be sent.
  assert.equal((await read(`bytes=${length}-`)).status, 416);
});

it('shows developers the codes, and what people typed only as text', async () => {
  const client = new Client(insurer);
  await client.signIn('lena.hartwig@example.org');
  // Put into the page unescaped, this label would become an element in the developer's browser.
  const labels = [{ labelText: '<img src=x>' }];
  const receipts = [{ type: 'BARCODE', eACode: 'eA1', ePCode: 'eP2', additionalInfo: '' }];
  await client.call('POST protected/submissions', { clientRequestId: `S:${'0'.repeat(64)}`, labels, receipts });
  const page = await (await fetch(`${origin}/insurer`)).text();
  assert.ok(page.includes(insurer.world.codeFor('lena.hartwig@example.org')));
  assert.ok(!page.includes('<img'));
});
