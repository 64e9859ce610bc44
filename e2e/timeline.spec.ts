/*
 * Checks the postbox timeline on the phone and in the web mailbox: sending, reading, filtering,
 * refreshing and failing. A test first seeds accounts or changes how routes answer, then signs in,
 * because the app begins to read the papers at that point. A changed route stays changed until it
 * is lifted or has been used the given number of times, which lets a test look at a state that
 * would otherwise pass too quickly. Entries are found through the helpers shared with the timeline
 * page, since the list does not hold everything at once.
 */
import { Page } from '@playwright/test';
import { restart } from './browser-storage';
import { FAILED_CALL, Insurer, expect, expectAccessible, test } from './journey';
import { readPostboxNews, signIn as signInToMailbox } from './mailbox-login';
import { chooseMara, choosePdf, press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';
import { entries, scrollTo, tab } from './timeline-page';

const KATHARINA = { eMail: 'katharina.sommer@example.org', name: 'Katharina Sommer' };
const LENA = { eMail: 'lena.hartwig@example.org', name: 'Lena Hartwig' };
const NINA = { eMail: 'nina.berger@example.org', name: 'Nina Berger' };

/** While the home page's card has nothing to tell, it bears the same name. */
const openTimeline = (page: Page) => page.getByRole('navigation').getByRole('button', { name: 'Postfach' }).click();

/**
 * Whatever should affect the first reading of the papers has to be seeded or changed before this
 * call, as the home page already shows the result.
 */
async function openPhone(open: (site: 'phone') => Promise<Page>, insurer: Insurer, owner = MARA): Promise<Page> {
  const page = await open('phone');
  await registerPhone(page, insurer, owner);
  await signIn(page);
  return page;
}

/** Down from the top of the page, as far as it needs to be read anew. */
async function pullDown(page: Page): Promise<{ letGo: () => Promise<unknown> }> {
  // Playwright's mouse cannot stand in for a finger here, so the touches go through the DevTools
  // protocol, which only Chromium-based browsers offer.
  const devTools = await page.context().newCDPSession(page);
  // Without heights the list of touch points is empty, which is what the protocol demands for
  // `touchEnd`; start and move need at least one point.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...heights: number[]) =>
    devTools.send('Input.dispatchTouchEvent', { type, touchPoints: heights.map(y => ({ x: 300, y })) });
  await touch('touchStart', 200);
  // Several small moves make it a drag: from 200 to 290 the finger travels 90 pixels. It stays
  // down until the caller lets go, so the half-way state can be examined.
  for (const y of [210, 230, 250, 270, 290]) {
    await touch('touchMove', y);
  }
  return { letGo: () => touch('touchEnd') };
}

/** What is pulled down would cover the tab bar if it could be seen beyond the lower edge of its page. */
function reachesBeyondPage(page: Page): Promise<boolean> {
  return page.locator('app-timeline ion-content').evaluate(async (content: HTMLElement & { getScrollElement(): Promise<Element> }) => {
    const area = await content.getScrollElement();
    // The observer reports once as soon as it starts to observe, and its intersection is already
    // clipped by the surrounding boxes. The plain bounds of the area would also count what is
    // hidden.
    const seen = await new Promise<IntersectionObserverEntry>(resolve => {
      new IntersectionObserver(([entry]) => resolve(entry!)).observe(area);
    });
    // If the page ends at 640, a visible part down to 700 gives true, while one that is cut off at
    // 640 gives false.
    return seen.intersectionRect.bottom > content.getBoundingClientRect().bottom;
  });
}

async function filterUnread(page: Page): Promise<void> {
  await press(page, /Filtern nach/);
  await press(page, 'Status');
  await press(page, 'ungelesen');
  await press(page, 'SPEICHERN');
}

/**
 * Returns right after the last press, without waiting for the insurer, so that callers can watch
 * the sending itself.
 */
async function sendPdf(page: Page): Promise<void> {
  await press(page, 'Senden');
  await chooseMara(page);
  await press(page, 'PDF');
  await choosePdf(page);
  await press(page, 'Dokumente absenden');
}

test('shows documents while they are being sent, and then that they have arrived', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  // Without the held answer, the entry could change to its final text before the test has seen the
  // sending.
  const answer = insurer.change('POST submissions', { hang: true });
  await sendPdf(page);
  await expect(tab(page, 'Ausgang')).toHaveAttribute('aria-selected', 'true');
  await expect(entries(page).first()).toContainText('Dokumente werden gesendet');
  await expectAccessible(page);
  answer.lift();
  await expect(entries(page).first()).toContainText('Wir haben Ihr Anliegen erhalten');
});

test.describe('when the insurer refuses documents', () => {
  test.use({ provokedError: FAILED_CALL });

  test('keeps them in sight until they are sent again', async ({ open, insurer }) => {
    const page = await openPhone(open, insurer);
    // Only the first attempt is refused, so the repetition further down succeeds without anything
    // being lifted.
    insurer.change('POST submissions', { status: 400 }, { times: 1 });
    await sendPdf(page);
    const failed = entries(page).filter({ hasText: '1. Versandversuch' });
    await expect(failed).toBeVisible();
    // The other tab and the filter for unread entries both hide the failed documents. The hint has
    // to lead to them all the same, and to put the focus there for people who use the keyboard or
    // a screen reader.
    await tab(page, 'Eingang').click();
    await page.getByText('(Fehlercode 999)').click();
    await filterUnread(page);
    await press(page, /Dokumente, die nicht gesendet werden konnten/);
    await expect(page.getByRole('heading', { name: 'Dokumente nicht gesendet' })).toBeInViewport();
    await expect(failed).toBeFocused();
    await expectAccessible(page);
    await press(page, 'Senden wiederholen');
    await expect(entries(page).first()).toContainText('Wir haben Ihr Anliegen erhalten');
    // The repetition has to replace the failed entry; if it stayed, the same documents would be
    // listed twice.
    await expect(failed).toHaveCount(0);
    expect(insurer.requests('POST submissions')).toHaveLength(2);
  });
});

test('shows a letter as read once it was opened, at the place where the reader left', async ({ open, insurer }) => {
  // An age of 300 days puts the letter far down the list, so returning to the top would be
  // noticed.
  insurer.seed({ accounts: { [KATHARINA.eMail]: { papers: [{ letter: 'Ihr Versicherungsschein', daysAgo: 300, unread: true }] } } });
  const page = await openPhone(open, insurer, KATHARINA);
  await press(page, 'Postfach');
  await expect(tab(page, 'Eingang')).toContainText('ungelesen');
  const letter = entries(page).filter({ hasText: 'Ihr Versicherungsschein' });
  await scrollTo(page, letter);
  await expect(letter).toContainText('ungelesen');
  // The box is measured against the visible window, so any change of the scroll position alters
  // it. It is read only once, without retries, which is why the later comparison first waits for
  // the letter to be shown as read.
  const place = await letter.boundingBox();
  await letter.getByRole('button').click();
  await expect(page.getByRole('button', { name: 'zurück' })).toBeVisible();
  await expectAccessible(page);
  await press(page, 'zurück');
  await expect(letter).not.toContainText('ungelesen');
  expect(await letter.boundingBox()).toEqual(place);
  await expect(tab(page, 'Eingang')).not.toContainText('ungelesen');
});

test('leads from the home page to a question, also when the timeline was left at another place', async ({ open, insurer }) => {
  insurer.seed({ accounts: { [KATHARINA.eMail]: { papers: [{ sent: 'IM_FAILED', daysAgo: 300, question: 'PAGES_NOT_READABLE' }] } } });
  const page = await openPhone(open, insurer, KATHARINA);
  await press(page, 'Postfach');
  // Leaves the timeline with an entry opened, so the link on the home page has to overrule where
  // the reader was.
  await entries(page).getByRole('button').first().click();
  await press(page, 'Startseite');
  await press(page, /zu Dokumenten/);
  await expect(tab(page, 'Ausgang')).toHaveAttribute('aria-selected', 'true');
  // The test does not scroll here: the app itself has to bring the entry of 300 days ago into
  // view.
  await expect(entries(page).filter({ hasText: 'Wir haben noch Rückfragen' })).toBeInViewport();
});

test('keeps the filter over a restart', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await press(page, 'Postfach');
  await filterUnread(page);
  const unread = ['Ihre Leistungsabrechnung', 'Bescheinigung Finanzamt'];
  // Given a list, `toContainText` asks for these texts in this order but tolerates further
  // entries. The number on the tab is therefore checked as well.
  await expect(entries(page)).toContainText(unread);
  await expect(tab(page, 'Eingang')).toContainText('(2)');
  await restart(page);
  await signIn(page);
  await press(page, 'Postfach');
  await expect(entries(page)).toContainText(unread);
});

/**
 * The timeline is put together from these three answers, so tests fail or delay them as one.
 */
const LISTS = ['GET submissions', 'GET service-requests', 'GET customer-documents'];

test.describe('when the papers cannot be read', () => {
  test.use({ provokedError: new RegExp(`${FAILED_CALL.source}|DocumentListService`) });

  test('says so, never that there are none, and reads them when it is told to', async ({ open, insurer }) => {
    // Has to come before the sign-in, since the home page is expected to report the failure
    // already.
    const failures = LISTS.map(route => insurer.change(route, { status: 500 }));
    const page = await openPhone(open, insurer);
    await expect(page.getByText('Konnte nicht geladen werden')).toBeVisible();
    await expectAccessible(page);
    await openTimeline(page);
    await expect(page.getByText('Ihre Dokumente konnten nicht vollständig geladen werden.')).toBeVisible();
    // The page itself tells of the failure, so a toast must not say it a second time.
    await expect(page.locator('app-plain-toast')).toHaveCount(0);
    await expectAccessible(page);
    failures.forEach(failure => failure.lift());
    // The retry is held back before it is pressed; otherwise the loading message might be gone
    // before it is checked.
    const answers = LISTS.map(route => insurer.change(route, { hang: true }));
    await press(page, 'Erneut versuchen');
    await expect(page.getByText('Ihre Dokumente werden geladen')).toBeAttached();
    await expectAccessible(page);
    answers.forEach(answer => answer.lift());
    await expect(entries(page).first()).toContainText('Ihre Leistungsabrechnung');
  });
});

test('reads everything anew when a finger pulls it down, while a mouse may mark text', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await openTimeline(page);
  await expect(entries(page).first()).toBeVisible();
  // Kept to prove later that the entries stay as they are while the new answers are awaited.
  const list = await entries(page).allTextContents();
  const refreshing = page.locator('ion-refresher.refresher-active');

  // The mouse takes the same way as the finger below, from 200 to 290, so the kind of pointer is
  // all that differs.
  await page.mouse.move(300, 200);
  await page.mouse.down();
  await page.mouse.move(300, 290, { steps: 5 });
  await expect(refreshing).toHaveCount(0);
  await page.mouse.up();

  const answers = LISTS.map(route => insurer.change(route, { hang: true }));
  const finger = await pullDown(page);
  await expect(refreshing).toBeVisible();
  // Must be measured while the finger is still down, because the pulled area closes again
  // afterwards.
  expect(await reachesBeyondPage(page)).toBe(false);
  await finger.letGo();
  // The first request belongs to the sign-in, the second to the pull.
  await expect.poll(() => insurer.requests('GET customer-documents').length).toBe(2);
  // The answers are lifted only at the end: the indicator has to vanish and the list to remain
  // although nothing has arrived yet.
  await expect(refreshing).toHaveCount(0);
  expect(await entries(page).allTextContents()).toEqual(list);
  answers.forEach(answer => answer.lift());
});

test('tells somebody who has no papers yet what the postbox is good for', async ({ open, insurer }) => {
  insurer.seed({ accounts: { [NINA.eMail]: { termsChanged: false } } });
  const page = await openPhone(open, insurer, NINA);
  await press(page, 'Postfach');
  await expect(page.getByRole('heading', { name: 'Ohne Porto und Papier - Ihr digitales Postfach!' })).toBeVisible();
  await expect(page.getByRole('tab')).toHaveCount(0);
});

test('shows a person at the first level of sign-in what was sent, and that letters could come, too', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer, LENA);
  await press(page, 'Postfach');
  // The list form is needed even for one text, as a plain string would demand that there is
  // exactly one entry.
  await expect(entries(page)).toContainText(['Wir haben Ihr Anliegen erhalten']);
  await expect(page.getByText('Wussten Sie schon, dass Sie auch Post')).toBeVisible();
  await expect(page.getByRole('tab')).toHaveCount(0);
});

test.describe('in the web mailbox', () => {
  // The browser reports the gateway's word that a code was sent as a failed call.
  test.use({ provokedError: FAILED_CALL });

  test('shows the same, also to somebody who uses the keyboard', async ({ open, insurer }) => {
    const page = await open('mailbox');
    await signInToMailbox(page, insurer, MARA.eMail);
    await press(page, 'Ok');
    await press(page, 'Postfach');
    await readPostboxNews(page);
    await expect(entries(page).first()).toContainText('Ihre Leistungsabrechnung');
    // The arrow key alone has to move the focus and switch the list; no Enter follows.
    await tab(page, 'Eingang').press('ArrowRight');
    await expect(tab(page, 'Ausgang')).toBeFocused();
    await expect(entries(page).first()).toContainText('Wir haben noch Rückfragen');
    // Arrives while the app is running, so it can show up only after the refresh. Being from
    // today, it is expected above the older letters.
    insurer.seed({ accounts: { [MARA.eMail]: { papers: [{ letter: 'Ihr Versicherungsschein', daysAgo: 0 }] } } });
    await press(page, 'Aktualisieren');
    await tab(page, 'Eingang').click();
    await expect(entries(page).first()).toContainText('Ihr Versicherungsschein');
  });
});
