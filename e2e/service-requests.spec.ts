/*
 * Follows service requests through the postbox of the phone app. Each test gives its papers to one
 * helper, which seeds the insurer, registers the phone, signs in and returns the page once the
 * postbox shows an entry. From there the tests open a request, move it on at the insurer or send
 * the phone a message, and check both the request's page and the list that the reader comes back
 * to.
 */
import { Page } from '@playwright/test';
import type { Paper } from '../insurer/data/papers.mjs';
import { Insurer, expect, expectAccessible, test } from './journey';
import { press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';
import { entries, scrollTo, tab } from './timeline-page';

const KATHARINA = { eMail: 'katharina.sommer@example.org', name: 'Katharina Sommer' };

const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
/**
 * Reads the account anew at each call and takes the last request in it, which for two seeded
 * papers is the second one. It knows only Mara's account, so it is of no use in a test with
 * another owner.
 */
const latestRequest = (insurer: Insurer) => insurer.world.account(MARA.eMail).serviceRequests.at(-1)!.serviceRequestId;

async function openPostbox(open: (site: 'phone') => Promise<Page>, insurer: Insurer, papers: Paper[], owner = MARA): Promise<Page> {
  const page = await open('phone');
  // The papers are there before the app signs in. Registering seeds the same account again with
  // its device, so this relies on a later seed adding to the account instead of replacing it.
  insurer.seed({ accounts: { [owner.eMail]: { papers } } });
  await registerPhone(page, insurer, owner);
  await signIn(page);
  await page.getByRole('navigation').getByRole('button', { name: 'Postfach' }).click();
  // The list loads after the tap, and tests that read it at once need at least one paper in it.
  await expect(entries(page).first()).toBeVisible();
  return page;
}

/** As the insurer tells phones that a request has got on. */
async function tell(page: Page, how: 'push' | 'tap', id: string): Promise<void> {
  // The message names the request but not its new status, so the page has to get that from the
  // insurer. It is written into the expression as JSON, which is also a valid argument in the
  // page.
  const message = { body: 'Es gibt Neuigkeiten für Sie', data: { TARGET: 'SERVICE_REQUEST', SERVICE_REQUEST_ID: id } };
  await page.evaluate(`heltravaPreview.${how}(${JSON.stringify(message)})`);
}

test('a certificate that is finished while its page is open appears there, and opens', async ({ open, insurer }) => {
  const page = await openPostbox(open, insurer, [{ request: '16', daysAgo: 0, time: '00:00', person: MARA.name, status: 'RECEIVED' }]);
  await tab(page, 'Ausgang').click();
  await entries(page).filter({ hasText: 'Ihre Anfrage' }).first().getByRole('button').click();
  await expect(heading(page, 'Eingegangen')).toBeVisible();
  await expectAccessible(page);

  // Holding the documents back separates two moments: the request is already finished, but its
  // letter has not arrived. Without this, the check that there is no button yet would depend on
  // timing.
  const letters = insurer.change('GET customer-documents', { hang: true });
  // The insurer has to move on before the phone hears of it, or the page could fetch the old
  // status.
  insurer.world.moveServiceRequest(latestRequest(insurer), 'FINISHED');
  await tell(page, 'push', latestRequest(insurer));
  await expect(heading(page, 'Fertig')).toBeVisible();
  const letter = page.getByRole('button', { name: /Bescheinigung Englisch.*ansehen/ });
  await expect(letter).toHaveCount(0);
  letters.lift();
  // The wait starts before the click, since a popup that opens earlier than the wait would be
  // missed.
  const opened = page.waitForEvent('popup');
  await letter.click();
  await opened;
});

// Both ways back have to restore the same place, so one test runs for each of them.
for (const { how, goBack } of [
  { how: 'the icon', goBack: (page: Page) => press(page, 'zurück') },
  { how: "the phone's back button", goBack: (page: Page) => page.evaluate('heltravaPreview.back()') },
]) {
  test(`${how} leads back to the place in the outbox where the reader left`, async ({ open, insurer }) => {
    const page = await openPostbox(open, insurer, [{ request: '20002', daysAgo: 300, status: 'FINISHED' }], KATHARINA);
    await tab(page, 'Ausgang').click();
    const request = entries(page).filter({ hasText: 'Namensänderung' });
    await scrollTo(page, request);
    // The box is measured against the visible part of the page, so the same box afterwards also
    // means the same scroll position.
    const place = await request.boundingBox();
    await request.getByRole('button').click();
    await expect(heading(page, 'Ihr Änderungsauftrag')).toBeVisible();
    await expect(request).toHaveCount(0); // While it moves in, the former page is still beside it.
    await goBack(page);
    await expect(tab(page, 'Ausgang')).toHaveAttribute('aria-selected', 'true');
    // Polled, because the list may still be moving in or scrolling when its tab is already
    // selected.
    await expect.poll(() => request.boundingBox()).toEqual(place);
  });
}

test('who opens a certificate from the inbox sees no history, and comes back to the inbox', async ({ open, insurer }) => {
  const page = await openPostbox(open, insurer, [{ request: '20', daysAgo: 1, person: MARA.name, status: 'FINISHED', unread: true }]);
  const letter = entries(page).filter({ hasText: 'Immatrikulationsbescheinigung' });
  await expect(letter).toContainText('ungelesen');
  await letter.getByRole('button').click();
  await expect(page.getByText('Bescheinigung für die Hochschule oder Universität')).toBeVisible();
  // An absent heading proves something only once the page is there, hence the check of the text
  // before it. The first test finds this heading on a request opened from the outbox.
  await expect(heading(page, 'Eingegangen')).toHaveCount(0);
  await press(page, 'zurück');
  await expect(tab(page, 'Eingang')).toHaveAttribute('aria-selected', 'true');
  await expect(letter).not.toContainText('ungelesen');
});

test('a tapped message shows its request in place of the one that is open', async ({ open, insurer }) => {
  const papers: Paper[] = [
    { request: '22', daysAgo: 2, status: 'RECEIVED' },
    { request: '20002', daysAgo: 1, status: 'BACKOFFICE', unread: true },
  ];
  const page = await openPostbox(open, insurer, papers);
  await tab(page, 'Ausgang').click();
  await entries(page).filter({ hasText: 'Ihre Anfrage' }).first().getByRole('button').click();
  await expect(heading(page, 'Ihre Bescheinigung')).toBeVisible();
  await tell(page, 'tap', latestRequest(insurer));
  await expect(heading(page, 'Ihr Änderungsauftrag')).toBeVisible();
  // The tapped request was seeded as unread. Exactly one call may mark it as read, and it has to
  // carry the id from the message.
  await expect.poll(() => insurer.requests(`PUT service-requests/${latestRequest(insurer)}/read`)).toHaveLength(1);
  // A single step back reaches the outbox, which shows that the first request was replaced and
  // does not wait underneath.
  await press(page, 'zurück');
  await expect(tab(page, 'Ausgang')).toHaveAttribute('aria-selected', 'true');
  await expect(entries(page).filter({ hasText: 'Namensänderung' })).not.toContainText('ungelesen');
});
