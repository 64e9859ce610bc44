// @ts-check
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { readArticle, readCollection, readImage } from './index.mjs';

/** @typedef {import('./nodes.mjs').ContentNode} ContentNode */

const channels = ['broker', 'direct', 'exclusive'];
/**
 * Each entry ends in a hyphen because ARTICLES appends the channel to it. Ten beginnings times
 * three channels make 30 articles, such as `consentpages/consent-nps/consent-nps-broker`. The
 * group text is listed under both folders, so it has to exist twice.
 */
const byChannel = [
  ...['consent-nps-', 'consent-kee-nps-', 'consent-nps-teil1-', 'consent-nps-teil2-', 'valdoria-group-'].map(each => `consent-nps/${each}`),
  ...['consent-evk-', 'consent-kee-evk-', 'consent-evk-teil1-', 'consent-evk-teil2-', 'valdoria-group-'].map(each => `consent-evk/${each}`),
];
/**
 * These names must match the page names in TOPICS of faq/index.mjs letter for letter. COLLECTIONS
 * puts both FAQ folders in front of them, so seven names stand for 14 collections.
 */
const faqPages = [
  '001-start-faq',
  '002-einreichen-faq',
  '003-postfach-faq',
  '004-schutz-faq',
  '005-gesundheit-faq',
  '006-activation-faq',
  '006-bescheinigungen',
];

/** Everything that the app asks for by a fixed path. */
const ARTICLES = [
  ...byChannel.flatMap(start => channels.map(channel => `consentpages/${start}${channel}`)),
  ...['consent-nps/nps-widerruf', 'consent-evk/evk-widerruf', 'consent-dse/005dse'].map(each => `consentpages/${each}`),
  ...['ega-consent1', 'ega-consent2', 'stoerer-postfach-filter'].map(each => `stoerer/${each}`),
  ...['processingtimeforecast/text', 'processingtimeforecast/explanation', 'pauschalleistung/005vvpauschalleistungen'],
  ...['officehours-heltrava', 'officehours-ostrelaapp'],
];
const COLLECTIONS = [
  'all-news',
  '1x1/sammlungsinhalt',
  ...['faqsupport', 'faqsupportwebpostfach'].flatMap(folder => faqPages.map(page => `${folder}/${page}`)),
  ...['android', 'ios', 'browser'].map(platform => `stoerer/${platform}-schliessbare-stoerer`),
];

/** @param {string} path */
const toId = path => path.replaceAll('/', '--').replaceAll('.', '-');
/** @param {string} path @returns {ContentNode[]} */
const itemsOf = path => readCollection(toId(path))?.teasableItems ?? [];
/**
 * The segment of each topic is in turn the last part of a collection path, `1x1/<segment>`, which
 * is how allNodes reaches the articles below a topic.
 */
const topics = () => itemsOf('1x1/sammlungsinhalt');

/** All nodes that the app can come to. */
const allNodes = () =>
  [
    ...ARTICLES.map(path => readArticle(toId(path))),
    ...[...COLLECTIONS, ...topics().map(topic => `1x1/${topic.segment}`)].flatMap(itemsOf),
    readArticle('stoerer--stoerer-ios-all', 'all'),
    readArticle('stoerer--stoerer-ios-1-0-0', 'version'),
  ].filter(node => node !== null);

test('every path that the app reads has its content', () => {
  for (const path of ARTICLES) {
    const node = readArticle(toId(path));
    assert.ok(node?.type === 'CMArticle' && node.title && node.detailText, path);
  }
  for (const path of COLLECTIONS) {
    assert.equal(readCollection(toId(path))?.type, 'CMCollection', path);
    // itemsOf turns an unknown collection into an empty list, so the length has to be checked
    // here. Loops over topics() in the other tests would otherwise pass without having looked at
    // anything.
    assert.ok(itemsOf(path).length, path);
  }
  // Unknown ids have to give null and not throw. `consentpages` is only the first part of article
  // paths, so it is no collection either.
  assert.equal(readArticle('no--such-article'), null);
  assert.equal(readCollection('consentpages'), null);
});

test('texts are well-formed, hold nothing active and name only pictures that exist', () => {
  for (const { name, title, detailText, pictures } of allNodes()) {
    // The title is wrapped in a paragraph so that it goes through the same check as the text: a
    // bare `&` or `<` in a title fails too.
    checkMarkup(`<p>${title}</p>${detailText}`, name);
    // Takes the part of each picture address before the crop placeholder: `a/b/{cropName}` gives
    // `a/b`, which is what readImage expects. The pictures attached to a node carry their address
    // without a placeholder.
    const inline = [...detailText.matchAll(/data-uritemplate="([^"]+?)\/\{cropName/g)].map(([, uri = '']) => uri);
    for (const uri of [...inline, ...pictures.map(picture => picture.data.uri)]) {
      const image = readImage(uri);
      assert.equal(image?.type, 'image/svg+xml', `${name}: ${uri}`);
      // Refuses scripts, embedded HTML and handlers such as ` onload=` inside the SVG. `var(` is
      // refused as well, because an SVG loaded as an image cannot see the custom properties of the
      // page around it.
      assert.doesNotMatch(String(image?.body), /<script|<foreignObject|\son\w+=|var\(/);
    }
  }
  // A path that climbs out of the picture folder must give null, not the content of another file.
  assert.equal(readImage('/caas/v1/media/icons/../../package.json'), null);
});

test('markers have the form that the app looks for, and buttons lead somewhere', () => {
  const destinations = ['VERSICHERUNGSSCHUTZ', 'BESCHEINIGUNGEN', 'GESUNDHEIT', 'GESUNDHEITSPROGRAMME', 'EINREICHEN'];
  // Finds paragraphs that begin with `!!!` or with an escaped `<<<`. The dot does not match a line
  // break, so a marker has to stand on one line to be found.
  const markers = allNodes().flatMap(({ detailText }) => detailText.match(/<p>(!!!|&lt;&lt;&lt;).*?<\/p>/g) ?? []);
  // Without this lower bound, the loop below would pass on an empty list if the beginning of the
  // markers ever changed.
  assert.ok(markers.length > 40);
  for (const marker of markers) {
    const destination = marker.match(/^<p>&lt;&lt;&lt;[^|<>]+\|([A-Z]+)&gt;&gt;&gt;<\/p>$/)?.[1];
    // `<<<Label|GESUNDHEIT>>>`, in its escaped form, yields a destination that must be in the
    // list. Whatever yields none has to be a box of the form `!!!title|text!!!`, so a button with
    // a misspelt form, such as a target in small letters, fails here.
    assert.ok(destination ? destinations.includes(destination) : /^<p>!!![^|<>]+\|[^|<>\\]+!!!<\/p>$/.test(marker), marker);
  }
});

test('customers of every channel and cover find news and articles made for them', () => {
  for (const channel of 'dbea') {
    for (const cover of 'fs') {
      // The first letter of a news name stands for the channel and the second for the cover, with
      // `a` fitting every one. For `d` and `f` the accepted beginnings are `df`, `af`, `da` and
      // `aa`.
      const audiences = [channel + cover, `a${cover}`, `${channel}a`, 'aa'];
      const news = itemsOf('all-news').filter(({ name }) => audiences.includes(name.slice(0, 2)));
      assert.ok(news.length >= 3, channel + cover);
    }
  }
  for (const foreign of ['vv', 'zv']) {
    for (const { segment } of topics()) {
      // Characters 3 and 4 of a segment say whom it is for. With the foreign ones left out, at
      // least two articles per topic must remain, and no topic may itself be marked as foreign.
      const articles = itemsOf(`1x1/${segment}`).filter(article => article.segment.slice(3, 5) !== foreign);
      assert.ok(segment.slice(3, 5) !== foreign && articles.length >= 2, `${segment} without ${foreign}`);
    }
  }
});

test('the office hours are a list of days with times that can be compared as text', () => {
  // The article holds JSON inside markup, so the tags are removed before parsing. A missing
  // article becomes an empty string, on which JSON.parse throws, and the test fails.
  const days = JSON.parse(readArticle('officehours-heltrava')?.detailText.replace(/<[^>]*>/g, '') ?? '');
  // A day may come without a time. The default only lets such a day pass the pattern below.
  for (const { date, time = '08:00-12:00', text } of days) {
    // The leading zeros matter: as text, `08:00` sorts before `12:00`, but `8:00` would sort after
    // it.
    assert.match(`${date} ${time}`, /^\d\d\.\d\d\.\d{4} \d\d:\d\d-\d\d:\d\d$/);
    assert.ok(text);
  }
  // `06.04.2026` becomes `2026-04-06`, which Date reads as midnight UTC. Hence getUTCDay: the
  // local day would be Sunday in time zones west of Greenwich.
  const mondays = days.filter(
    (/** @type {{ date: string }} */ { date }) => new Date(date.split('.').reverse().join('-')).getUTCDay() === 1,
  );
  assert.ok(mondays.length >= 4, 'Easter Monday and Whit Monday of two years');
});

test('a notice that cannot be hidden appears only while it is announced', () => {
  const ids = ['stoerer--stoerer-browser-all', 'stoerer--stoerer-android-4-1-0'];
  /** @param {import('./notices.mjs').Announced} [announced] */
  const shown = announced => ids.map(id => readArticle(id, announced) !== null);
  // Each row holds the browser notice for all versions, then the Android notice for one version.
  // Either announcement brings up its own kind only.
  assert.deepEqual(
    [shown(), shown('all'), shown('version')],
    [
      [false, false],
      [true, false],
      [false, true],
    ],
  );

  const [first] = itemsOf('stoerer/ios-schliessbare-stoerer');
  assert.equal(readArticle(`stoerer--${first?.name}`)?.id, first?.id);
  // With `none` the collection itself still exists and only its list is empty, so the result is
  // not null.
  assert.deepEqual(readCollection('stoerer--ios-schliessbare-stoerer', 'none')?.teasableItems, []);
});

/** Every tag is one that the app shows, and is closed in its place. @param {string} html @param {string} name */
function checkMarkup(html, name) {
  /** @type {string[]} */
  const open = [];
  // The groups are the slash of a closing tag, the element name and the raw attributes, including
  // the space before them.
  for (const [tag, closing, element = '', attributes = ''] of html.matchAll(/<(\/?)([\w-]+)([^>]*)>/g)) {
    assert.match(element, /^(p|b|h3|ul|ol|li|table|tr|th|td|img)$/, `${name}: ${tag}`);
    // Only these two attributes in double quotes pass, so links, styles and handlers fail along
    // with unquoted values.
    assert.match(attributes, /^( (data-uritemplate|alt)="[^"<]*")*( \/)?$/, `${name}: ${tag}`);
    // A closing tag must match the tag opened last: `<b><p></b>` takes `p` from the stack and
    // fails. `img` has no closing tag and is never put on it.
    if (closing) assert.equal(open.pop(), element, `${name}: ${tag}`);
    else if (element !== 'img') open.push(element);
  }
  assert.deepEqual(open, [], name);
  // With the tags gone, any angle bracket left over belongs to a broken tag, and every `&` must
  // begin one of the six listed entities.
  assert.doesNotMatch(html.replace(/<[^>]*>/g, ''), /[<>]|&(?!(amp|lt|gt|shy|nbsp|rarr);)/, name);
}
