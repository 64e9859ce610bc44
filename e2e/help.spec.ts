/*
 * Walks through the help pages from the places that lead to them: the menu, the adviser, the
 * certificates, opened papers, a tariff. Pages are told apart by their elements, and a test goes
 * on only when the page left behind has gone from the document, since both exist for a moment
 * during a change. The main question is where each way out ends: one page back, or out of the
 * whole help. The last tests hold back the content service, and press links inside texts seeded
 * for the purpose.
 */
import { Locator, Page } from '@playwright/test';
import type { Paper } from '../insurer/data/papers.mjs';
import { article, collection } from '../insurer/content/nodes.mjs';
import { openCertificates } from './certificate-menu';
import { FAILED_CALL, Insurer, expect, expectAccessible, test } from './journey';
import { signIn as signInToMailbox } from './mailbox-login';
import { openFromMenu } from './menu';
import { press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';
import { entries, tab } from './timeline-page';

const SOFIA = { eMail: 'sofia.berg@example.org', name: 'Sofia Berg' };

/** The pages by their places. While one moves in, the former one is still beside it. */
const topics = (page: Page) => page.locator('app-topic-selection-app');
const answers = (page: Page) => page.locator('app-faq');
const help = (page: Page) => page.locator('app-help');
const contact = (page: Page) => page.locator('app-contact-page, app-contact-form');
/**
 * A string has to match the whole name, including upper and lower case, so 'zurück' does not find
 * a button that merely contains the word. A regular expression may match a part; Playwright
 * ignores `exact` for it.
 */
const button = (area: Page | Locator, name: string | RegExp) => area.getByRole('button', { name, exact: typeof name === 'string' });

const pressBack = (page: Page) => page.evaluate('heltravaPreview.back()');

/**
 * Returns only when the menu button is in sight, so callers can open the menu at once. Anything
 * seeded or changed at the insurer for the start of the app has to be in place before this call.
 */
async function openApp(open: (site: 'phone') => Promise<Page>, insurer: Insurer, owner = MARA): Promise<Page> {
  const page = await open('phone');
  await registerPhone(page, insurer, owner);
  await signIn(page);
  await expect(button(page, 'menü')).toBeVisible();
  return page;
}

test('answers to frequent questions open above the menu, and each way out leads back where it began', async ({ open, insurer }) => {
  const page = await openApp(open, insurer);
  await openFromMenu(page, 'Hilfe & Kontakt', 'FAQ');
  await expectAccessible(page);
  // The ways out are functions, so each runs only after the answers have been opened anew. Every
  // round starts from the topics, which also proves that the round before has led back to them.
  for (const goBack of [() => button(answers(page), 'zurück').click(), () => pressBack(page), () => page.keyboard.press('Escape')]) {
    await button(topics(page), /^Postfach/).click();
    await expect(button(answers(page), /Post digital/)).toBeVisible();
    await goBack();
    await expect(answers(page)).toHaveCount(0);
  }

  await page.setViewportSize({ width: 320, height: 568 });
  await button(topics(page), /^Postfach/).click();
  await button(answers(page), /Post digital/).click();
  await expect(answers(page).getByText('Jederzeit zurück')).toBeVisible();
  await expectAccessible(page);
  const next = button(answers(page), /Wie lange dauert/);
  // The row is scrolled to the upper edge of a small screen before it is pressed. When another
  // answer folds up to 0px, the rows may shift; ratio 1 demands that the whole pressed row is
  // still in view.
  await next.evaluate(row => row.scrollIntoView());
  await next.click();
  await expect(answers(page).locator('app-expandable').nth(1)).toHaveCSS('height', '0px');
  await expect(next).toBeInViewport({ ratio: 1 });

  await press(page, 'Kundenservice kontaktieren');
  await expect(contact(page)).toBeVisible();
  await button(contact(page), 'zurück').click();
  await expect(contact(page)).toHaveCount(0);
  // Coming back from the contact page must not fold up the answer that was being read.
  await expect(next).toHaveAttribute('aria-expanded', 'true');
  // Unlike 'zurück', which leads from the answers to the topics, this button leaves both pages at
  // once.
  await button(answers(page), 'schliessen').click();
  await expect(topics(page)).toHaveCount(0);
  await expect(button(page, 'menü')).toBeVisible();
});

test('help from the adviser is followed by help of the insurer, page by page', async ({ open, insurer }) => {
  const page = await openApp(open, insurer, SOFIA);
  await openFromMenu(page, 'Hilfe & Kontakt', 'Ihr Vermögensberater');
  const adviser = page.locator('app-distribution-partner-info');
  await expectAccessible(page);
  await button(adviser, /^FAQs zur Heltrava/).click();
  await button(topics(page), /^Allgemein/).click();
  await button(answers(page), 'Kundenservice kontaktieren').click();
  // The order is the reverse of the opening: contact lies on the answers, and the answers on the
  // topics. Each step back must remove just the uppermost page, otherwise the next area has no
  // button to press.
  for (const area of [contact(page), answers(page), topics(page)]) {
    await button(area, 'zurück').click();
    await expect(area).toHaveCount(0);
  }
  await button(adviser, /^FAQs zur Heltrava/).click();
  await button(topics(page), /^Allgemein/).click();
  await button(answers(page), 'schliessen').click();
  await expect(adviser).toHaveCount(0);
  await expect(button(page, 'menü')).toBeVisible();
});

test('who can request no certificate is told why, and comes back to the certificates', async ({ open, insurer }) => {
  // Contracts and their parties carry permissions of their own, so both lists are emptied. This
  // happens before the app starts and reads them.
  for (const contract of insurer.world.account(MARA.eMail).contracts) {
    contract.permissions = [];
    contract.parties.forEach(party => (party.permissions = []));
  }
  const page = await openApp(open, insurer);
  await openCertificates(page, 'Bescheinigungen und Formulare');
  await press(page, /Bescheinigung anfordern/);
  const certificates = page.locator('app-request-certificate');
  for (const goBack of [() => button(answers(page), 'schließen').click(), () => pressBack(page)]) {
    await button(certificates, /Hilfe|FAQ|mehr/i).click();
    // The certificates leave the document while the answers are open. The next round, and the
    // check after the loop, need them back, so each way out has to restore them.
    await expect(certificates).toHaveCount(0);
    await expect(button(answers(page), /Bescheinigung/).first()).toBeVisible();
    await expectAccessible(page);
    await goBack();
    await expect(answers(page)).toHaveCount(0);
  }
  await expect(certificates).toBeVisible();
});

const SENT: Paper = { sent: 'RECEIVED', barcodes: 1, daysAgo: 0, time: '00:00' };
const SETTLEMENT = { letter: 'Ihre Leistungsabrechnung', bills: [100], daysAgo: 0, time: '00:00' };
/**
 * Takes the box and the text now and the page later, so that the table of cases below can hold the
 * finished step as its `openPage`.
 */
const openPaper = (box: 'Eingang' | 'Ausgang', text: string) => async (page: Page) => {
  await page.getByRole('navigation').getByRole('button', { name: 'Postfach' }).click();
  await tab(page, box).click();
  await entries(page).filter({ hasText: text }).first().getByRole('button').first().click();
};
async function openTariff(page: Page): Promise<void> {
  await page.getByRole('navigation').getByRole('button', { name: 'Vertrag' }).click();
  const start = button(page, /Verträge und Tarife einsehen/);
  await start.click();
  const owner = button(page.locator('app-contract-person-selection'), /Mara Albrecht/);
  // Until the contracts have been read, the app asks for patience.
  await expect(async () => {
    // `isVisible` answers at once, without waiting. A repeated attempt therefore presses again
    // only if the start page is still there, and goes straight to the selection if an earlier
    // press has worked.
    if (await start.isVisible()) {
      await start.click({ timeout: 1000 });
    }
    // The short limit ends a vain attempt after a second, so that `toPass` can begin the next one.
    await expect(owner).toBeVisible({ timeout: 1000 });
  }).toPass();
  await owner.click();
  await button(page.locator('app-main-contract'), /Details/)
    .first()
    .click();
}

// Each entry becomes a test: `papers` are seeded, `openPage` leads to the page that `selector`
// finds, and `after` names the box that must be selected on the return. In the third entry, the
// settlement and the sent photo share the claim 004711; the app is then expected to show
// app-submission-document-overview, where the settlement alone gives app-document-overview.
for (const { from, papers = [], openPage, selector, after } of [
  {
    from: 'sent documents',
    papers: [SENT],
    openPage: openPaper('Ausgang', 'Ihre Dokumente'),
    selector: 'app-submission-overview',
    after: 'Ausgang',
  },
  {
    from: 'a settlement',
    papers: [SETTLEMENT],
    openPage: openPaper('Eingang', SETTLEMENT.letter),
    selector: 'app-document-overview',
    after: 'Eingang',
  },
  {
    from: 'a settlement and its documents',
    papers: [
      { ...SETTLEMENT, claim: '004711' },
      { sent: 'FINISHED_IM_SUCCESSFUL', claim: '004711', photos: [1], person: MARA.name, daysAgo: 3 },
    ],
    openPage: openPaper('Eingang', SETTLEMENT.letter),
    selector: 'app-submission-document-overview',
    after: 'Eingang',
  },
  {
    from: 'a certificate',
    papers: [{ request: '16', daysAgo: 0, time: '00:00', person: MARA.name, status: 'RECEIVED' }],
    openPage: openPaper('Ausgang', 'Ihre Anfrage'),
    selector: 'app-service-request-overview',
    after: 'Ausgang',
  },
  { from: 'a tariff', openPage: openTariff, selector: 'app-tariff-details', after: undefined },
] satisfies { from: string; papers?: Paper[]; openPage: (page: Page) => Promise<void>; selector: string; after?: string }[]) {
  test(`help with ${from} leads to answers and to a person, and back`, async ({ open, insurer }) => {
    insurer.seed({ accounts: { [MARA.eMail]: { papers } } });
    const page = await openApp(open, insurer);
    await openPage(page);
    const opened = page.locator(selector);
    // Many people double-click whatever they want to open.
    await button(opened, /^Wie können wir noch behilflich sein/).dblclick();
    await expect(opened).toHaveCount(0);
    await expectAccessible(page);

    await button(help(page), 'Hilfe zur App').dblclick();
    await expect(help(page)).toHaveCount(0);
    await button(answers(page), 'Kundenservice kontaktieren').dblclick();
    await expect(answers(page)).toHaveCount(0);
    // A single step back has to be enough. Had the double click opened the contact page twice, one
    // of them would remain and the count would not fall to 0.
    await pressBack(page);
    await expect(contact(page)).toHaveCount(0);
    await press(page, 'Kundenservice kontaktieren');
    await expect(answers(page)).toHaveCount(0);
    // Closing the contact page passes over the answers and ends at the help page, where the next
    // button is pressed. The step back above led to the answers instead.
    await press(page, 'schließen');
    await expect(contact(page)).toHaveCount(0);
    await press(page, 'Fragen zur Versicherung');
    await expect(help(page)).toHaveCount(0);
    await press(page, 'schließen');
    await expect(contact(page)).toHaveCount(0);

    await press(page, 'schließen');
    await expect(help(page)).toHaveCount(0);
    await expect(button(opened, /^Wie können wir noch behilflich sein/)).toBeVisible();
    await button(opened, 'zurück').click();
    await expect(opened).toHaveCount(0);
    // A tariff is not opened from a box of the postbox, so there is no tab to compare.
    if (after) {
      await expect(tab(page, after)).toHaveAttribute('aria-selected', 'true');
    }
  });
}

test('a content service that does not answer keeps nobody waiting', async ({ open, insurer, page }) => {
  await page.clock.install();
  await openApp(open, insurer);
  await openFromMenu(page, 'Hilfe & Kontakt', 'FAQ');
  // Set only now, so that the topics still load. Without `times`, the calls hang until `lift`.
  const silence = insurer.change('GET collectionbypath/*', { hang: true });
  const waiting = page.getByText('Bitte warten');
  await button(topics(page), /^Postfach/).click();
  await expect(waiting).toBeVisible();
  // Whoever goes back while the app is waiting must also be rid of the request for patience.
  await pressBack(page);
  await expect(answers(page)).toHaveCount(0);
  await expect(waiting).toBeHidden();

  await button(topics(page), /^Postfach/).click();
  await expect(waiting).toBeVisible();
  // The app's time moves on by 3 seconds, and the timers due in between fire. The request for
  // patience gives way to the page itself, which is still loading; 30 seconds more, and it reports
  // the failure.
  await page.clock.runFor(3000);
  await expect(waiting).toBeHidden();
  await expect(page.getByText('Inhalt wird geladen')).toBeVisible();
  await expectAccessible(page);
  await page.clock.runFor(30_000);
  const failure = page.getByText('konnte nicht gefunden werden');
  await expect(failure).toBeVisible();
  await expect(page.getByText('Inhalt wird geladen')).toBeHidden();
  await press(page, 'Kundenservice kontaktieren');
  await expect(contact(page)).toBeVisible();
  await expect(failure).toHaveCount(0);
  silence.lift();
});

test.describe('links in texts of the editors', () => {
  // The browser reports the gateway's word that a code was sent as a failed call.
  test.use({ provokedError: FAILED_CALL });

  for (const { mode, faq, platform } of [
    { mode: 'phone', faq: 'faqsupport', platform: 'android' },
    { mode: 'mailbox', faq: 'faqsupportwebpostfach', platform: 'browser' },
  ] as const) {
    test(`open beside the ${mode === 'phone' ? 'phone app' : 'web mailbox'}, which stays as it is`, async ({ open, insurer }) => {
      // The origins stand in the order of SITES: 0 is the mailbox, 1 the phone app. Each mode
      // links to the other's origin, so the phone app gets an address at origin 0, and the link
      // leads out of the running app.
      const address = `${insurer.origins[mode === 'phone' ? 0 : 1]}/insurer`;
      const linkTo = (topic: string) => `${address}?${topic}`;
      // The first link asks to replace the whole window, the second names a path without an
      // origin. Neither may move the app away from its page.
      const text = (topic: string) => `<p><a href="${linkTo(topic)}" target="_top">Mehr dazu</a> <a href="/tabs/home">Startseite</a></p>`;
      // The insurer fixture announces no notices, so this test has to ask for one.
      insurer.seed({
        announced: 'all',
        content: {
          [`stoerer--stoerer-${platform}-all`]: article({ name: 'notice', title: 'Neue Regeln', text: text('notice') }),
          'stoerer--stoerer-postfach-filter': null,
          'all-news': collection('all-news', 'News', [article({ name: 'aa-news', title: 'Gut zu wissen', text: text('news') })]),
          [`${faq}--003-postfach-faq`]: collection('faq', 'Postfach', [article({ name: 'faq-1', title: 'Was gilt?', text: text('faq') })]),
        },
      });
      // The link to the home page comes first: if it led away, the other link could no longer be
      // found in the area. Waiting for the popup begins before the press, so that the event is not
      // missed. The new page is closed before counting, which leaves 1. `page` is declared further
      // down, so this may be called only after that.
      const expectOutside = async (area: Locator, topic: string) => {
        await area.getByRole('link', { name: 'Startseite' }).click();
        const opened = page.waitForEvent('popup');
        await area.getByRole('link', { name: 'Mehr dazu' }).click();
        const outside = await opened;
        await expect(outside).toHaveURL(linkTo(topic));
        await outside.close();
        expect(page.context().pages()).toHaveLength(1);
      };

      const page = await open(mode);
      if (mode === 'phone') {
        await registerPhone(page, insurer, MARA);
        await signIn(page);
      } else {
        await signInToMailbox(page, insurer, MARA.eMail);
        await press(page, 'Ok');
      }
      const notice = page.getByRole('dialog', { name: 'Neue Regeln' });
      await expectOutside(notice, 'notice');
      // The notice lies above the home page and has to go before the news can be pressed.
      await notice.getByRole('button', { name: 'Schließen', exact: true }).click();
      await button(page, /Gut zu wissen/).click();
      const news = page.locator('app-news');
      await expectOutside(news, 'news');
      await press(page, 'zurück');
      await expect(news).toHaveCount(0);
      await openFromMenu(page, 'Hilfe & Kontakt', 'FAQ');
      await button(topics(page), /^Postfach/).click();
      await press(page, /^Was gilt/);
      await expectOutside(answers(page), 'faq');
    });
  }
});
