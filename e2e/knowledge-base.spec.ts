/*
 * Follows a reader on the phone site through the knowledge articles, which are reached from the
 * Vertrag tab or out of the sending of documents. The tests sign in through openPhone, and those
 * that begin in the list itself go on with openBasics. Calls of the insurer are held back or
 * refused with insurer.change before the page needs them, and set free with lift, so that the page
 * can be examined in between. Where it matters how often something was fetched, insurer.requests
 * is counted afterwards.
 */
import { Page } from '@playwright/test';
import { article, collection } from '../insurer/content/nodes.mjs';
import { FAILED_CALL, Insurer, expect, expectAccessible, test } from './journey';
import { chooseMara, press, recordPdf } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';

const SOFIA = { eMail: 'sofia.berg@example.org', name: 'Dr. Sofia von Berg' };
const HELGA = { eMail: 'helga.winter@example.org', name: 'Helga Winter' };
const BASICS = 'Das 1x1 Ihrer Versicherung';

/** Alone: while one page gives way to the next, both are there. */
const expectPage = (page: Page, title: string) => expect(page.getByRole('heading', { level: 1 })).toHaveText([title]);
/**
 * Scoped to the overview element, so the count falls to zero when the list closes, whatever
 * headings the page beneath it has.
 */
const topics = (page: Page) => page.locator('app-overview-1x1').getByRole('heading', { level: 2 });
const chooseTab = (page: Page, name: string) => page.getByRole('navigation').getByRole('button', { name }).click();
/**
 * Goes through a global of the page instead of a visible button. As it is passed as a string,
 * TypeScript needs no declaration of that global.
 */
const pressBack = (page: Page) => page.evaluate('heltravaPreview.back()');

/**
 * Registration has to precede the sign-in. The last expectation waits for the home page, whose
 * heading is the name followed by a comma, so that callers can go on pressing at once.
 */
async function openPhone(open: (site: 'phone') => Promise<Page>, insurer: Insurer, who = MARA): Promise<Page> {
  const page = await open('phone');
  await registerPhone(page, insurer, who);
  await signIn(page);
  await expectPage(page, `${who.name},`);
  return page;
}

/**
 * Needs a page that shows the navigation, such as the home page or Postfach. It returns once the
 * title is the sole heading of level 1, that is, when the page before has gone.
 */
async function openBasics(page: Page): Promise<void> {
  await chooseTab(page, 'Vertrag');
  await press(page, new RegExp(BASICS));
  await expectPage(page, BASICS);
}

test('the article about the flat rate closes alone, and no later page leads back to the recording', async ({ open, insurer }) => {
  // The steps at the end press the button that activates the postbox, so this account starts
  // without one.
  insurer.seed({ accounts: { [SOFIA.eMail]: { postbox: false } } });
  const page = await openPhone(open, insurer, SOFIA);
  // On so small a page there is little room to spare, and a late button that took up space would
  // show as a shift of the one below.
  await page.setViewportSize({ width: 320, height: 640 });
  // The pattern covers every GET, but the condition holds back just the article about the flat
  // rate. The rest of the page loads as usual.
  const late = insurer.change('GET *', { hang: true }, { when: ({ path }) => path.endsWith('005vvpauschalleistungen') });
  await chooseTab(page, 'Postfach');
  await press(page, 'Senden');
  await page.getByRole('radio', { name: SOFIA.name }).first().click();
  await press(page, 'Weiter');
  await expect(page.getByRole('heading', { name: 'Sie haben einen Tarif mit Pauschalleistung' })).toBeVisible();
  // Without this wait, the missing button could simply mean that the article had not been asked
  // for yet.
  await expect.poll(() => late.used).toBe(1);
  await expect(page.getByRole('button', { name: 'hier' })).toHaveCount(0);
  const onward = page.getByRole('button', { name: 'Weiter' });
  // Measured while the article is still on its way. The same box is expected after its button has
  // appeared, so nobody who is about to press 'Weiter' hits something else.
  const place = await onward.boundingBox();
  late.lift();
  await expect(page.getByRole('button', { name: 'hier' })).toBeVisible();
  expect(await onward.boundingBox()).toEqual(place);
  await press(page, 'hier');
  const text = page.getByText('Maßgeblich ist das Jahr der Behandlung');
  await expect(text).toBeVisible();
  await expectAccessible(page);
  await pressBack(page);
  // Going back must close the article and nothing more: the page with the flat rate is still
  // there, and the focus is on the button that opened the article.
  await expect(text).toHaveCount(0);
  await expect(page.getByRole('heading', { name: 'Sie haben einen Tarif mit Pauschalleistung' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'hier' })).toBeFocused();
  await press(page, 'Abbrechen');
  await expectPage(page, 'Postfach');

  // A second task is begun from Postfach and cancelled. It has to end at Postfach again and not at
  // the recording that was left before.
  await press(page, 'Empfang jetzt aktivieren');
  await press(page, 'Abbrechen');
  await expectPage(page, 'Postfach');
});

test('whoever records documents reads what belongs to them, and comes back step by step', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await press(page, 'Senden');
  await chooseMara(page);
  // Holds back each collection, so that the waiting message stays long enough to be seen and left
  // with Escape.
  const late = insurer.change('GET collectionbypath/*', { hang: true });
  await press(page, 'Jetzt informieren');
  await expect(page.getByText('Bitte haben Sie einen Moment Geduld.')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('button', { name: 'Jetzt informieren' })).toBeFocused();
  // The first attempt was given up while its call was still open. Now the call is answered, and
  // pressing the button again must lead to the list.
  late.lift();
  await press(page, 'Jetzt informieren');
  // An array asks for exactly these headings in number and order: out of the recording, one topic
  // is offered and no other.
  await expect(topics(page)).toHaveText(['Richtig einreichen']);
  await expect(page.getByRole('button', { name: 'menü' })).toHaveCount(0);
  const row = page.getByRole('button', { name: 'Rezepte und Medikamente' });
  await row.click();
  const text = page.getByText('Der Kassenbon allein reicht nicht aus.');
  await expect(text).toBeVisible();
  await expect(page.getByRole('dialog', { name: 'Rezepte und Medikamente' })).toBeFocused();
  // Somebody who is already sending documents is not invited to start doing so. Opened from the
  // Vertrag tab, an article can have this button, as the next test shows.
  await expect(page.getByRole('button', { name: 'Jetzt einreichen' })).toHaveCount(0);

  await pressBack(page);
  await expect(text).toHaveCount(0);
  // Focus on the row proves that one step back led to the list and not past it to the recording.
  await expect(row).toBeFocused();
  await page.locator('app-overview-1x1').getByRole('button', { name: 'zurück' }).click();
  await expect(topics(page)).toHaveCount(0);
  await press(page, 'Abbrechen');
  await expectPage(page, 'Postfach');
  // The digit picks out the numbered topics: a path with '--1x1--003leistungen' counts, one with
  // '--1x1--sammlungsinhalt' does not. A length of one means that the opening given up with Escape
  // and the one after it needed a single call for the topic, and that no other topic was fetched.
  expect(insurer.requests('GET collectionbypath/*').filter(({ path }) => /--1x1--\d/.test(path))).toHaveLength(1);
});

test('an article leads back to its row, and on to the documents that wait to be sent', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  // A document is recorded and stored first, because the end of the test expects to find it again.
  await recordPdf(page);
  await press(page, 'Dokumente zwischenspeichern');
  await expectPage(page, 'Postfach');
  await openBasics(page);
  const row = page.getByRole('button', { name: 'Leben mit einer chronischen Krankheit' });
  await row.click();
  await expectPage(page, 'Gesund bleiben und gesund werden');
  await expectAccessible(page);
  await press(page, 'zurück');
  await expectPage(page, BASICS);
  // Focus alone would not tell whether the reader sees the row. Both together show that the list
  // came back at the place where it was left.
  await expect(row).toBeInViewport();
  await expect(row).toBeFocused();

  await page.getByRole('button', { name: 'Arztrechnungen' }).click();
  // Leads to the stored document with its two pages and not to an empty recording.
  await press(page, 'Jetzt einreichen');
  await expect(page.getByText('1. Dokument (2 Seiten)')).toBeVisible();
});

test.describe('with a topic that cannot be read', () => {
  // The 503 below makes the browser report a failed call. The option is set for this block, so
  // elsewhere in these tests such a report is not expected.
  test.use({ provokedError: FAILED_CALL });

  test('the others are there, the next visit reads it, and the next person finds none of it', async ({ open, insurer }) => {
    const isTopic = ({ path }: { path: string }) => path.endsWith('--1x1--003leistungen');
    // One topic is refused while the others are answered, so a single failure must not take the
    // whole list with it.
    const failure = insurer.change('GET collectionbypath/*', { status: 503 }, { when: isTopic });
    const page = await openPhone(open, insurer);
    await openBasics(page);
    const ofFullCoverage = page.getByRole('button', { name: 'So funktioniert Ihre Vollversicherung' });
    await expect(ofFullCoverage).toBeVisible();
    // The failure is shown once, in the place of the topic that is missing, and not in a toast as
    // well.
    await expect(page.getByRole('button', { name: 'Erneut versuchen' })).toHaveCount(1);
    await expect(page.locator('app-plain-toast')).toHaveCount(0);
    await expectAccessible(page);

    await press(page, 'zurück');
    await expectPage(page, 'Vertrag');
    // Lifted while the list is closed, so it is the next visit that has to ask again.
    failure.lift();
    await press(page, new RegExp(BASICS));
    await expect(page.getByRole('button', { name: 'Beim Arzt: Wie Rechnungen entstehen' })).toBeVisible();
    // Keeps what follows the marker, so a path ending in '--1x1--003leistungen' becomes
    // '003leistungen'. Two calls are expected for the refused topic, the failed one and the
    // repeated one, but one for '001ueberblick', which was kept from the first visit.
    const read = insurer.requests('GET collectionbypath/*').map(({ path }) => path.split('--1x1--')[1]);
    expect(read.filter(path => path === '003leistungen')).toHaveLength(2);
    expect(read.filter(path => path === '001ueberblick')).toHaveLength(1);

    await expectPage(page, BASICS);
    await press(page, 'menü');
    await press(page, 'Abmelden');
    await press(page, 'Ja');
    await press(page, 'Heltrava öffnen');
    // Helga is given the devices of Mara, so that the insurer knows this phone as hers too and
    // lets her sign in on it.
    insurer.seed({ accounts: { [HELGA.eMail]: { devices: insurer.world.account(MARA.eMail).devices } } });
    const address = page.getByRole('textbox', { name: 'E-Mail-Adresse' });
    await address.click();
    await address.fill(HELGA.eMail);
    await signIn(page);
    await expectPage(page, 'Helga Winter,');
    await openBasics(page);
    await expect(page.getByRole('button', { name: 'So ergänzt Ihre Zusatzversicherung die Krankenkasse' })).toBeVisible();
    // The topic was on the page for Mara in the same running app. If it were still here, what was
    // kept for one person would have reached the next.
    await expect(ofFullCoverage).toHaveCount(0);
    await press(page, /Leben mit einer chronischen Krankheit/);
    await press(page, 'Zum Bereich Gesundheit');
    await expect(page.getByRole('button', { name: /Gesundheitstelefon/ })).toBeVisible();
  });
});

const isFirstTopic = ({ path }: { path: string }) => path.endsWith('001ueberblick');

test('the list begins at its top, also when its first topic comes last', async ({ open, insurer }) => {
  // Set before the phone opens, because the topic could otherwise arrive before the list is looked
  // at.
  const firstTopic = insurer.change('GET collectionbypath/*', { hang: true }, { when: isFirstTopic });
  const page = await openPhone(open, insurer);
  await openBasics(page);
  // One placeholder stands for the topic that is held back; the others have already taken their
  // places.
  await expect(page.getByText('Der Inhalt wird geladen.')).toHaveCount(1);
  firstTopic.lift();
  await expect(page.getByRole('button', { name: 'Wichtige Begriffe' })).toBeInViewport();
  // The late topic is inserted above what is already shown. A view that held on to the old rows
  // would leave this heading out of sight.
  await expect(topics(page).first()).toBeInViewport();
});

test('what comes late moves nothing away, and nobody reads of a coverage that is not theirs', async ({ open, insurer }) => {
  // Two answers are held separately, so that the effect of each on the position of the row can be
  // seen by itself.
  const coverage = insurer.change('GET e-health-record-status', { hang: true });
  const firstTopic = insurer.change('GET collectionbypath/*', { hang: true }, { when: isFirstTopic });
  const page = await openPhone(open, insurer);
  await openBasics(page);
  const row = page.getByRole('button', { name: 'Rezepte und Medikamente' });
  await row.focus();
  await page.keyboard.press('Shift'); // Whoever has not touched anything sees the list from its top.
  // The reference for both later comparisons, taken while the first topic and the coverage are
  // still unknown.
  const place = await row.boundingBox();
  await expect(page.getByText('Der Inhalt wird geladen.')).toHaveCount(1);

  firstTopic.lift();
  await expect(page.getByRole('button', { name: 'Wichtige Begriffe' })).toHaveCount(1);
  // Matches the article of either coverage. As long as the status is open, neither may appear, not
  // even for a moment as a guess.
  const ofOneCoverage = page.getByRole('button', { name: /Vollversicherung|Zusatzversicherung/ });
  await expect(ofOneCoverage).toHaveCount(0);
  // Polled, because the page may need a moment to make up for what was inserted above the row.
  await expect.poll(() => row.boundingBox()).toEqual(place);

  coverage.lift();
  await expect(ofOneCoverage).toHaveText(['So funktioniert Ihre Vollversicherung']);
  await expect.poll(() => row.boundingBox()).toEqual(place);
  await expect(row).toBeFocused();
});

test('a large knowledge base is read side by side, and waits for none of its icons', async ({ open, insurer }) => {
  // Yields '100thema' to '111thema'. The common ending is what the condition further down looks
  // for, and it leaves the table of contents alone.
  const segments = Array.from({ length: 12 }, (_, index) => `${100 + index}thema`);
  const articles = Array.from({ length: 30 }, (_, index) => `Artikel ${index + 1}`);
  const pictures = [{ name: 'icon', title: 'icon', alt: '', data: { uri: '/caas/v1/media/icons/heart.svg' } }];
  // The segment goes into the name because the titles repeat from topic to topic: '100themaArtikel
  // 1' differs from '101themaArtikel 1'.
  const toArticles = (segment: string) => articles.map(title => article({ name: segment + title, title, text: '<p>Text</p>', pictures }));
  // The table of contents names the segments, and each segment has a collection under the matching
  // key, such as '1x1--100thema'. The two have to agree, or a topic would be listed without its
  // articles.
  insurer.seed({
    content: {
      '1x1--sammlungsinhalt': collection(
        'alles',
        BASICS,
        segments.map(segment => article({ name: segment, segment, title: segment, text: '' })),
      ),
      ...Object.fromEntries(segments.map(segment => [`1x1--${segment}`, collection(segment, segment, toArticles(segment))])),
    },
  });
  // Stays in force until the rows have been counted, so they have to appear without a single icon.
  const icons = insurer.change('GET icons/*', { hang: true });
  const collections = insurer.change('GET collectionbypath/*', { hang: true }, { when: ({ path }) => path.endsWith('thema') });
  const page = await openPhone(open, insurer);
  await openBasics(page);
  // The browser itself sends no more than six requests at a time.
  await expect.poll(() => collections.used).toBe(6);
  // Six open calls show that the topics are asked for together; one after the other, the count
  // would stop at one. Once these are answered, the remaining six can follow.
  collections.lift();
  // The name matches as a part, so each row counts: 12 topics with 30 articles make 360.
  await expect(page.getByRole('button', { name: 'Artikel' })).toHaveCount(360);
  icons.lift();
});
