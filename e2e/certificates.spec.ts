/*
 * Tests the certificates that need a year or a day, for the employer and for the tax office, on
 * the phone and in the web mailbox. The main question is what survives: typed words stay until a
 * request succeeds, while messages about an earlier try or an earlier person must not come back.
 * Refusals stay in force until they are lifted, so a test decides itself when the next try may
 * succeed. Tests that move time install the clock before they open the app.
 */
import { Locator, Page } from '@playwright/test';
import { expectInOutbox, heading, openKind, requests } from './certificate-menu';
import { FAILED_CALL, TIME_TO_READ, expect, expectAccessible, expectMessage, test } from './journey';
import { readPostboxNews, signIn as signInToMailbox } from './mailbox-login';
import { press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';

const CONTRACT = '412307856';
/**
 * Taken from the calendar, because only the last five years are accepted and a fixed year would
 * one day be too old.
 */
const THIS_YEAR = new Date().getFullYear();
const LAST_YEAR = String(THIS_YEAR - 1);

const year = (page: Page) => page.getByRole('textbox', { name: 'Bescheinigungsjahr' });
/** The fields of a certificate take words only when they have opened, for which a click waits. */
async function type(field: Locator, text: string): Promise<void> {
  await field.click();
  await field.pressSequentially(text);
}
/**
 * The request expected for a certificate of the contract as a whole, which names no person. The
 * date is a full day even where only a year was typed.
 */
const request = (permissionId: string, date: string) => ({
  permissionId,
  requestData: { date, contractId: CONTRACT, personNumber: null, name: null },
});

const KATHARINA = { eMail: 'katharina.sommer@example.org' };

test.use({ provokedError: FAILED_CALL });

test('right after the login two certificates for the employer are requested, the second time with success', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  await openKind(page, 'Arbeitgeber');
  await page.getByRole('checkbox', { name: 'Beitragsbescheinigung' }).click();
  await page.getByRole('checkbox', { name: 'Nachweis' }).click();
  await type(year(page), LAST_YEAR);
  // Eight digits typed in one go, beginning in the field for the day: "0102" and the year have to
  // arrive as 01.02. of that year.
  await type(page.getByRole('group', { name: 'Beitragsbescheinigung' }).getByRole('textbox', { name: 'Tag' }), `0102${THIS_YEAR}`);
  await expectAccessible(page);

  // Applies to both certificates of the first try, as it has no limit.
  const refusal = insurer.change('POST service-requests', { status: 400 });
  await press(page, 'Bescheinigung anfordern');
  await expect(page.getByText('ist ein Fehler aufgetreten')).toBeVisible();
  refusal.lift();
  await expect(year(page)).toHaveValue(LAST_YEAR);
  await press(page, 'Bescheinigung anfordern');
  await expectMessage(page, 'Die gewünschten Dokumente wurden angefordert');
  await expectInOutbox(page, 2);
  // The year alone becomes its first day, the typed day stays as it is. Both requests appear twice
  // because the refused ones reached the insurer too.
  const both = [request('19', `01.01.${LAST_YEAR}`), request('18', `01.02.${THIS_YEAR}`)];
  expect(requests(insurer)).toEqual([...both, ...both]);
});

test('the year for the tax office comes back until it is requested, but not what was said about it', async ({ open, insurer, page }) => {
  await page.clock.install();
  await open('mailbox');
  await signInToMailbox(page, insurer, MARA.eMail);
  await press(page, 'Ok');
  await openKind(page, 'Finanzamt');
  // Too old to be accepted, but the form says so only when the certificate is requested.
  await year(page).pressSequentially('1999');
  await press(page, 'zurück');
  await expect(heading(page, 'Finanzamt')).toHaveCount(0);
  await press(page, /Finanzamt/);
  await expect(year(page)).toHaveValue('1999');
  const mistake = page.getByText('nur für die letzten 5 Jahre');
  // The old year has come back, but it must not be called wrong before it is requested again.
  await expect(mistake).toHaveCount(0);
  await press(page, 'Bescheinigung anfordern');
  await expect(mistake).toBeVisible();
  await expectAccessible(page);

  await year(page).fill(LAST_YEAR);
  const refusal = insurer.change('POST service-requests', { status: 400 });
  await press(page, 'Bescheinigung anfordern');
  const failure = page.getByText('ist ein Fehler aufgetreten');
  await expect(failure).toBeVisible();
  // Gives the failure the time it needs to be read, before the form is left.
  await page.clock.fastForward(TIME_TO_READ);
  await press(page, 'zurück');
  await expect(heading(page, 'Finanzamt')).toHaveCount(0);
  await expect(failure).toHaveCount(0);
  refusal.lift();

  await press(page, /Finanzamt/);
  // A success whose answer is empty. The app then confirms it in a dialog, and the outbox gets no
  // entry.
  insurer.change('POST service-requests', { status: 200, json: {} });
  await year(page).press('Enter');
  await page.getByRole('dialog', { name: 'Ihre Anforderung' }).getByRole('button', { name: 'Ok' }).click();
  await readPostboxNews(page);
  await expectInOutbox(page, 0);
  const wish = request('22', `01.01.${LAST_YEAR}`);
  // The refused try and the successful one. The year 1999 was stopped in the form and never sent.
  expect(requests(insurer)).toEqual([wish, wish]);
  await openKind(page, 'Finanzamt');
  // After a success the form starts empty, unlike after the refusal.
  await expect(year(page)).toHaveValue('');
});

test('the outcome of the next try is told at once, and afterwards what nobody has read yet', async ({ open, insurer, page }) => {
  await page.clock.install();
  await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  await openKind(page, 'Finanzamt');
  await type(year(page), LAST_YEAR);
  const message = page.getByText('Wir haben eine Rückfrage zu Ihren Dokumenten.');
  await page.evaluate(`heltravaPreview.push({ body: 'Wir haben eine Rückfrage zu Ihren Dokumenten.', data: {} })`);
  await expect(message).toBeVisible();

  // The message pushed before is still unread at this point, so the failure has to take its place.
  const refusal = insurer.change('POST service-requests', { status: 400 });
  await press(page, 'Bescheinigung anfordern');
  const failure = page.getByText('ist ein Fehler aufgetreten');
  await expect(failure).toBeVisible();
  await expect(message).toHaveCount(0);
  refusal.lift();
  await press(page, 'Bescheinigung anfordern');
  await expectMessage(page, 'Die gewünschten Dokumente wurden angefordert');
  // Enough time for the message of success to go; the one that was pushed aside must then return.
  await page.clock.fastForward(5000);
  await expect(message).toBeVisible();
  await message.dblclick();
  await expect(message).toHaveCount(0);
  // The success has made the failure outdated, so it must not follow once the last message is
  // closed.
  await expect(failure).toHaveCount(0);
});

test('whoever signs in next is told of the own certificate, and not of the one that the person before could not get', async ({
  open,
  insurer,
  page,
}) => {
  // Used for both persons, so their requests differ only in who is signed in.
  const order = async () => {
    await openKind(page, 'Finanzamt');
    await type(year(page), LAST_YEAR);
    await press(page, 'Bescheinigung anfordern');
  };
  await page.clock.install();
  await open('mailbox');
  await signInToMailbox(page, insurer, MARA.eMail);
  await press(page, 'Ok');
  // Holds only the first person's request and refuses it in the end; the second person's gets a
  // normal answer.
  const silence = insurer.change('POST service-requests', { hang: true, status: 400 }, { times: 1 });
  await order();
  // The request has to be on its way before its owner signs out.
  await expect.poll(() => silence.used).toBe(1);
  await page.clock.fastForward('00:31'); // the overlay goes
  await press(page, 'menü');
  await press(page, 'Abmelden');
  await press(page, 'Ja');
  await signInToMailbox(page, insurer, KATHARINA.eMail);
  await press(page, 'Ok');
  await order();
  await expectMessage(page, 'Die gewünschten Dokumente wurden angefordert');
  // The waiting starts before the answer is let go, as a response that came earlier would be
  // missed.
  const refusal = page.waitForResponse(response => response.url().endsWith('service-requests') && response.status() === 400);
  silence.lift();
  await refusal;
  // Leaves a late message the time to show itself: the first person's failure must not wait behind
  // the second one's success.
  await page.clock.fastForward(5000);
  await expect(page.getByText('Die gewünschten Dokumente wurden angefordert')).toHaveCount(0);
  await expect(page.getByText('ist ein Fehler aufgetreten')).toHaveCount(0);
});
