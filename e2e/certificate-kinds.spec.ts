/*
 * Requests certificates of several kinds on the phone and compares three things: the message, what
 * the insurer received and what stands in the outbox. Kinds that differ only in their boxes and
 * data share one test, fed from a table. Further tests cover a request repeated too soon, names
 * that are being read again, a switched-off part of the menu and a refusal. Accounts and features
 * are seeded before the phone is opened, so the app meets them from its start.
 */
import { Page } from '@playwright/test';
import { expectInOutbox, heading, openCertificates, openKind, requests } from './certificate-menu';
import { FAILED_CALL, Insurer, expect, expectAccessible, expectMessage, test } from './journey';
import { press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';

const CONTRACT = '412307856';
const REQUESTED = 'Die gewünschten Dokumente wurden angefordert';

/** The boxes below the name of a person, or all of them. */
const boxes = (page: Page, person?: string) => (person ? page.getByRole('group', { name: person }) : page).getByRole('checkbox');

async function openPhone(open: (site: 'phone') => Promise<Page>, insurer: Insurer, owner = MARA): Promise<Page> {
  const page = await open('phone');
  await registerPhone(page, insurer, owner);
  await signIn(page);
  return page;
}

/**
 * The app sets these dates itself, so only their form is checked and the tests do not age.
 * "01.01.2027" fits the first pattern; "01.07.2027" fits only the second.
 */
const FIRST_OF_YEAR = expect.stringMatching(/^01\.01\.\d{4}$/);
const FIRST_OF_MONTH = expect.stringMatching(/^01\.\d\d\.\d{4}$/);

// One row for each kind. `ticks` is a function because the page exists only once the test runs,
// and `requestData` holds one entry for each request expected, in the order of sending.
for (const { kind, ticks, permissionId, requestData } of [
  {
    kind: 'Hochschule / Universität',
    ticks: (page: Page) => [page.getByRole('checkbox', { name: 'Jonas Albrecht' })],
    permissionId: '20',
    requestData: [{ date: FIRST_OF_YEAR, contractId: CONTRACT, personNumber: '1', name: 'Jonas Albrecht' }],
  },
  {
    kind: 'Auslandsaufenthalt',
    ticks: (page: Page) => [boxes(page, 'Mara Albrecht')],
    permissionId: '16',
    requestData: [{ date: FIRST_OF_YEAR, contractId: CONTRACT, personNumber: null, name: 'Mara Albrecht' }],
  },
  {
    kind: 'Versicherungsschein',
    ticks: () => [], // The only contract is ticked already.
    permissionId: '14',
    requestData: [{ date: FIRST_OF_MONTH, contractId: CONTRACT, personNumber: null, name: 'Vollversicherung' }],
  },
  {
    kind: 'Valdoria Karte',
    // The child is ticked before the parent, yet the parent's request is expected first: the order
    // of the clicks does not decide the order of sending.
    ticks: (page: Page) => [boxes(page, 'Jonas Albrecht'), boxes(page, 'Mara Albrecht')],
    permissionId: '999',
    requestData: [
      { contractId: CONTRACT, personNumber: null, name: 'Mara Albrecht' },
      { contractId: CONTRACT, personNumber: '1', name: 'Jonas Albrecht' },
    ],
  },
]) {
  test(`right after the login "${kind}" is requested, and stands in the outbox`, async ({ open, insurer }) => {
    const page = await openPhone(open, insurer);
    await openKind(page, kind);
    for (const box of ticks(page)) {
      await box.click();
    }
    await expectAccessible(page);
    await press(page, 'Bescheinigung anfordern');
    await expectMessage(page, REQUESTED);
    // What is ticked is sent one by one, not as a list: two persons for the card give two requests
    // with the same permission, and then two entries in the outbox. A missing, additional or
    // misplaced request fails here.
    expect(requests(insurer)).toEqual(requestData.map(data => ({ permissionId, requestData: data })));
    await expectInOutbox(page, requestData.length);
  });
}

test('who asks again too soon is told so, and finds the first request in the outbox', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  // The same certificate is requested in both rounds; only the answer differs.
  for (const answer of [REQUESTED, 'Sie haben diese Bescheinigung erst vor Kurzem angefordert.']) {
    await openKind(page, 'Versicherungsschein');
    await press(page, 'Bescheinigung anfordern');
    await expectMessage(page, answer);
  }
  await expectAccessible(page);
  await press(page, 'Ok');
  // The second try must not have added an entry of its own.
  await expectInOutbox(page, 1);
});

test('the list of certificates is open while names are read anew: the child keeps its own', async ({ open, insurer }) => {
  // Gives the account a request from before, which the push message below can point to.
  insurer.seed({ accounts: { [MARA.eMail]: { papers: [{ request: '20002', daysAgo: 0, status: 'FINISHED' }] } } });
  const page = await openPhone(open, insurer);
  await openCertificates(page, 'Bescheinigungen und Formulare');
  await press(page, /Bescheinigung anfordern/);
  // Counted before the message is sent, so that a later call can be told from those made while the
  // app started.
  const known = insurer.requests('GET names').length;
  // Never lifted: the names stay unread until the end, and the app has to manage with those it
  // already knows.
  insurer.change('GET names', { hang: true });
  const { serviceRequestId } = insurer.world.account(MARA.eMail).serviceRequests.at(-1)!;
  const data = { TARGET: 'SERVICE_REQUEST', SERVICE_REQUEST_ID: serviceRequestId };
  // The message makes the app read the names again. `JSON.stringify` turns it into a literal that
  // can stand inside the script run in the page.
  await page.evaluate(`heltravaPreview.push(${JSON.stringify({ body: 'Es gibt Neuigkeiten für Sie', data })})`);
  // Going on earlier would test nothing, as the names might not be read anew yet.
  await expect.poll(() => insurer.requests('GET names').length).toBeGreaterThan(known);
  await press(page, /Hochschule/);
  await page.getByRole('checkbox', { name: 'Jonas Albrecht' }).click();
  await press(page, 'Bescheinigung anfordern');
  await expectMessage(page, REQUESTED);
  // The name has to be in the request as well, not only beside the box.
  expect(requests(insurer)).toEqual([expect.objectContaining({ requestData: expect.objectContaining({ name: 'Jonas Albrecht' }) })]);
});

for (const { owner, firstPage } of [
  { owner: MARA, firstPage: 'Bescheinigungen anfordern' },
  { owner: { eMail: 'lena.hartwig@example.org', name: 'Lena Hartwig' }, firstPage: 'Abschluss der Registrierung notwendig' },
]) {
  test(`without forms to find, the contract tab leads ${owner.name} straight to "${firstPage}", and back`, async ({ open, insurer }) => {
    // Without forms the page that offers both has nothing to choose from, so the tab must skip it.
    // Where it leads instead depends on whether the registration is finished.
    insurer.seed({ featureToggles: { forms: false } });
    const page = await openPhone(open, insurer, owner);
    await openCertificates(page, firstPage);
    await expectAccessible(page);
    await press(page, 'zurück');
    await expect(heading(page, 'Vertrag')).toBeVisible();
  });
}

test.describe('refused by the insurer', () => {
  // Set within this group only, so a failed call in the tests above still counts as an error.
  test.use({ provokedError: FAILED_CALL });

  test('a request keeps its ticks for the next try', async ({ open, insurer }) => {
    const page = await openPhone(open, insurer);
    await openKind(page, 'Auslandsaufenthalt');
    await boxes(page, 'Jonas Albrecht').click();
    insurer.change('POST service-requests', { status: 400, code: '150' }, { times: 1 });
    await press(page, 'Bescheinigung anfordern');
    await expectMessage(page, 'Bei der Anforderung der gewünschten Dokumente ist ein Fehler aufgetreten.');
    // Nothing is ticked again before the second try, so it can succeed only with what the form has
    // kept.
    await expect(boxes(page, 'Jonas Albrecht')).toBeChecked();
    await press(page, 'Bescheinigung anfordern');
    await expectMessage(page, REQUESTED);
    await expectInOutbox(page, 1);
  });
});
