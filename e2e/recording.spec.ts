/*
 * Records papers in the phone app and in the web mailbox, from the choice of the person to the
 * request that reaches the insurer. openPhone ends on the first step of a recording; from there a
 * test chooses a person, adds photographs, codes or a PDF, and hands over to send. The helper
 * received then reads the bodies that the insurer got, which are compared with what was entered.
 * Other tests break the way off: by a restart, a lost answer, an early tap or the end of the
 * session.
 */
import { Page } from '@playwright/test';
import { readableTraces, restart } from './browser-storage';
import { FAILED_CALL, Insurer, expect, expectAccessible, test } from './journey';
import { signIn as signInToMailbox } from './mailbox-login';
import { chooseMara, choosePdf, press } from './pdf-submission';
import { CODES, photographInvoice, takeAsPage } from './photographed-invoice';
import { MARA, registerPhone, signIn } from './registered-phone';

const SOFIA = { eMail: 'sofia.berg@example.org', name: 'Dr. Sofia von Berg' };

/** What the insurer has received, without the long texts of its files. */
async function received(insurer: Insurer, count = 1) {
  // Waits for exactly this number of uploads. An attempt whose answer was lost counts too, because
  // the insurer did get it.
  await expect.poll(() => insurer.requests('POST submissions').length).toBe(count);
  return insurer.requests('POST submissions').map(({ body }) => body as Record<string, unknown>);
}

/**
 * Seeds the insurer before the app is opened, so that the first data the app loads is already the
 * seeded one.
 */
async function openPhone(open: (site: 'phone') => Promise<Page>, insurer: Insurer, owner = MARA): Promise<Page> {
  insurer.seed({ announced: 'none' });
  const page = await open('phone');
  await registerPhone(page, insurer, owner);
  await signIn(page);
  await press(page, 'Senden');
  return page;
}

/**
 * The invoice carries two codes, so after the first photograph the app asks whether to use them.
 * Callers have to answer that question before anything else.
 */
async function photograph(page: Page): Promise<void> {
  await press(page, 'Foto / Barcode');
  await press(page, 'Jetzt fotografieren');
  await page.getByLabel('Bilddatei').setInputFiles(await photographInvoice(page));
}

async function send(page: Page): Promise<void> {
  await press(page, 'Dokumente absenden');
  await expect(page.getByText('Dokumente wurden gesendet')).toBeVisible();
  // The focus comes to the heading once the postbox has taken over, which says more than that it
  // is visible.
  await expect(page.getByRole('heading', { name: 'Postfach' })).toBeFocused();
}

async function enterDate(page: Page, label: string, date: string): Promise<void> {
  // The date has one text box for each part: '02.03.2026' becomes '02', '03' and '2026', filled
  // into boxes 0, 1 and 2.
  const parts = page.getByRole('group', { name: label }).getByRole('textbox');
  for (const [index, part] of date.split('.').entries()) await parts.nth(index).fill(part);
}

test('photographs an invoice of two pages, keeps it for later, and sends it after a restart', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await expectAccessible(page);
  await chooseMara(page);
  await photograph(page);
  await takeAsPage(page);
  await expect(page.getByRole('heading', { name: 'Ist alles gut erkennbar?' })).toBeVisible();
  await expectAccessible(page);
  await press(page, 'Ja');
  // The second page goes straight to cropping. The question about the codes is not expected again,
  // which is why takeAsPage is not used here.
  await page.getByLabel('Bilddatei').setInputFiles(await photographInvoice(page));
  await expect(page.getByRole('button', { name: 'Neu zuschneiden' })).toBeVisible();
  await press(page, 'Weiter');
  await expect(page.getByRole('button', { name: 'Seite 2 ansehen' })).toBeVisible();
  // "Ja" asked for the second page above; this time "Nein" closes the paper with two.
  await press(page, 'Nein');
  await expect(page.getByText('1. Dokument (2 Seiten)')).toBeVisible();
  await expectAccessible(page);
  await press(page, 'Dokumente zwischenspeichern');
  await expect(page.getByRole('heading', { name: 'Postfach' })).toBeVisible();

  // Everything from here on has to come from what the phone has stored, since the restart ends the
  // running app.
  await restart(page);
  await signIn(page);
  // The pattern asks only that the label ends in this word, so something may stand before it.
  await press(page, /Senden$/);
  await page.getByText('1. Dokument (2 Seiten)').click();
  const picture = page.getByRole('button', { name: 'Seite 1 ansehen' }).locator('img');
  // The natural width stays 0 until the browser has decoded the picture. A value above 0 proves
  // that the stored photograph can be read again, not just that its element exists.
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0);
  await send(page);
  // Compares the whole body, so an additional field fails the test as well. The patterns stand for
  // the two values that cannot be written down beforehand: the request id and the picture data.
  expect(await received(insurer)).toEqual([
    {
      clientRequestId: expect.stringMatching(/^S:[0-9a-f]{64}$/),
      contractNumber: '412307856',
      labels: ['Vollversicherung', 'Mara Albrecht', '412307856', 'Foto'].map(labelText => ({ labelText })),
      receipts: [{ type: 'IMAGE', numberOfPages: 2, additionalInfo: '\n\n', pagesTif: expect.stringMatching(/^SUkq|^TU0A/) }],
    },
  ]);
});

test('takes the two codes of an invoice from a photograph', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await chooseMara(page);
  await photograph(page);
  await expect(page.getByText('Barcodes erkannt!')).toBeVisible();
  await expectAccessible(page);
  await press(page, 'Ja');
  await expect(page.getByText('1. Dokument (Barcode)')).toBeVisible();
  await send(page);
  // The order in CODES matters: the first belongs to eACode, the second to ePCode.
  const [eACode, ePCode] = CODES;
  expect(await received(insurer)).toMatchObject([{ receipts: [{ type: 'BARCODE', eACode, ePCode, additionalInfo: '' }] }]);

  // The photograph itself is not needed any more.
  const isPhotographKept = async () => (await readableTraces(page)).includes('detectionResult');
  // Directly after sending, the photograph is still stored; it has to be gone only after the next
  // start and login. The poll leaves the app time for that.
  expect(await isPhotographKept()).toBe(true);
  await restart(page);
  await signIn(page);
  await expect.poll(isPhotographKept).toBe(false);
});

test.describe('when the network fails', () => {
  test.use({ provokedError: FAILED_CALL });

  test('sends a PDF once, although the answer to it was lost', async ({ open, insurer }) => {
    const page = await openPhone(open, insurer);
    await chooseMara(page);
    await press(page, 'PDF');
    await expectAccessible(page);
    await choosePdf(page);
    await expect(page.getByText('1. Dokument (2 Seiten)')).toBeVisible();
    // The insurer takes in the first upload, but the app never hears of it. Limited to one time,
    // so that the repetition gets its answer and the sending can succeed.
    insurer.change('POST submissions', { drop: 'answer' }, { times: 1 });
    await send(page);
    const bodies = await received(insurer, 2);
    expect(bodies[0]).toMatchObject({
      receipts: [{ type: 'PDF', filenamePdf: 'Rechnung Dr. Sommerfeld.pdf', numberOfPages: 2, pagesPdf: expect.stringMatching(/^JVBERi/) }],
    });
    // The repetition has to equal the first attempt in every field, including its request id. A
    // new id would make the same paper look like a second one.
    expect(bodies[1]).toEqual(bodies[0]);
  });
});

test('sends an invoice from abroad with the facts of the journey', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer, SOFIA);
  // The second contract covers journeys only.
  await page.getByRole('radio', { name: 'Dr. Sofia von Berg' }).nth(1).click();
  // The choice of this contract brings a page of questions about the journey before the documents;
  // the other tests go on without it.
  await press(page, 'Weiter');
  await expect(page.getByRole('heading', { name: 'Zu Ihrem Anliegen benötigen wir einige Informationen' })).toBeVisible();
  await expectAccessible(page);
  // Both dates and the name come back in the file name of the sheet that the app adds, where the
  // name has lost its spaces.
  await enterDate(page, 'Von', '02.03.2026');
  await enterDate(page, 'Bis', '09.03.2026');
  await page.getByRole('textbox', { name: /Welche Diagnose/ }).fill('Fieber, ärztlich behandelt in Čakovec');
  await press(page, 'Weiter');
  await press(page, 'PDF');
  await choosePdf(page);
  // The sheet about the journey is put in front, so the chosen PDF becomes number 2, also in the
  // receipts that are sent.
  await expect(page.getByText('1. Reise-Beiblatt (1 Seite)')).toBeVisible();
  await expect(page.getByText('2. Dokument (2 Seiten)')).toBeVisible();
  await expectAccessible(page);
  await send(page);
  const [body] = await received(insurer);
  // A partial comparison: the second receipt is checked for its number of pages alone.
  expect(body).toMatchObject({
    contractNumber: '400100533',
    labels: ['Dr. Sofia von Berg', 'travelReceipt', '400100533', 'Pdf'].map(labelText => ({ labelText })),
    receipts: [
      { filenamePdf: 'RKV-Beiblatt-Dr.SofiavonBerg-02.03.2026-09.03.2026.pdf', numberOfPages: 1, additionalInfo: '' },
      { numberOfPages: 2 },
    ],
  });
});

test('is closed again in the first moment, and leaves nothing above the postbox', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  // Waits for a postbox with nothing left over from the page before. While two pages with tabs are
  // present, a press could land on the one that is leaving.
  const beginAgain = async () => {
    await expect(page.getByRole('heading', { name: 'Postfach', exact: true })).toBeVisible();
    await expect(page.locator('app-tabs')).toHaveCount(1); // The page from which the recording began may still be leaving.
    await press(page, 'Senden');
    await chooseMara(page);
  };
  // Sends the click directly to the element. An ordinary click would first wait until the button
  // stands still, and the moment to be tested would be over.
  await page.locator('app-record-submission app-text-header button').dispatchEvent('click');
  await beginAgain();
  // Both before the tips for good photographs come
  await page.getByRole('button', { name: 'Foto / Barcode' }).dispatchEvent('click');
  await page.locator('#abortButtonId').dispatchEvent('click');
  await beginAgain();
  // The choice is visible again, so the tips from the abandoned attempt have not come up late over
  // the new one.
  await expect(page.getByRole('button', { name: 'Foto / Barcode' })).toBeVisible();
});

test('shows nobody else what a person was photographing when the session ended', async ({ open, insurer, page }) => {
  // Installed before the app is opened, or the timers that end the session would run in real time.
  await page.clock.install();
  await openPhone(open, insurer);
  await chooseMara(page);
  await photograph(page);
  await expect(page.getByText('Barcodes statt Foto verwenden?')).toBeVisible();
  await press(page, 'Nein');
  await expect(page.getByRole('button', { name: 'Neu zuschneiden' })).toBeVisible();
  // Jumps 16 minutes ahead, which fires timers that are due at most once. The following 5 seconds
  // are run through step by step, so that timers started by the jump get their turn as well.
  await page.clock.fastForward('16:00');
  await page.clock.runFor(5000);
  await expect(page.getByRole('button', { name: 'Anmelden', exact: true })).toBeVisible();
  // The login being there is not enough: a page lying above it could still show the photograph.
  await expect(page.getByRole('button', { name: 'Neu zuschneiden' })).toBeHidden();
});

test.describe('in the web mailbox', () => {
  // The browser reports the gateway's word that a code was sent as a failed call.
  test.use({ provokedError: FAILED_CALL });

  test('a person reads why nothing can be photographed there, and sends a PDF', async ({ open, insurer }) => {
    insurer.seed({ announced: 'none' });
    const page = await open('mailbox');
    await signInToMailbox(page, insurer, MARA.eMail);
    // A notice comes after the login to the mailbox and has to be closed before the recording.
    await press(page, 'Ok');
    await press(page, 'Senden');
    await chooseMara(page);
    await press(page, 'Foto / Barcode');
    await expect(page.getByText('Bitte nutzen Sie dafür die App auf Ihrem Smartphone oder wählen Sie eine PDF-Datei aus.')).toBeVisible();
    await expectAccessible(page);
    await press(page, 'PDF');
    // Breaks the choice of the PDF off once, to show that the same button works a second time.
    await press(page, 'Abbrechen');
    await press(page, 'PDF');
    await choosePdf(page);
    await expect(page.getByText('1. Dokument (2 Seiten)')).toBeVisible();
    await press(page, 'Dokumente absenden');
    expect(await received(insurer)).toMatchObject([{ contractNumber: '412307856', receipts: [{ type: 'PDF', numberOfPages: 2 }] }]);
  });
});
