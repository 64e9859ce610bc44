/*
 * Checks that recorded documents outlast whatever comes between recording and sending: a second
 * window, a new e-mail address, a full device, damaged storage. The tests record the same PDF of
 * two pages, except the one about a hanging window, and then look for it in the app or in the
 * submission that reaches the insurer. Some replace functions of the browser or write into its
 * storage to bring the trouble about.
 */
import { openStates, restart } from './browser-storage';
import { FAILED_CALL, expect, expectAccessible, expectMessage, test } from './journey';
import { readPostboxNews, signIn as signInToMailbox, title } from './mailbox-login';
import { press, recordPdf } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';

const OPEN_ELSEWHERE = 'Heltrava ist in einem anderen Fenster geöffnet.';
const SOFIA = { eMail: 'sofia.berg@example.org', name: 'Dr. Sofia von Berg' };

test.describe('in the web mailbox', () => {
  // The browser reports the gateway's word that a code was sent as a failed call.
  test.use({ provokedError: FAILED_CALL });

  test('only the window opened last works, so nothing is sent in the name of somebody else', async ({ open, insurer, context }) => {
    const ofMara = await open('mailbox');
    await signInToMailbox(ofMara, insurer, MARA.eMail);
    await press(ofMara, 'Ok');
    await recordPdf(ofMara);

    // A page of the same context shares its storage with the first one, as a second window of one
    // browser does. `open` would only load the first page again.
    const ofSofia = await context.newPage();
    await ofSofia.goto(new URL(ofMara.url()).origin);
    await expect(title(ofMara, OPEN_ELSEWHERE)).toBeVisible();
    await expectAccessible(ofMara);
    await signInToMailbox(ofSofia, insurer, SOFIA.eMail);
    await press(ofSofia, 'Ok');
    await expect(title(ofSofia, SOFIA.name)).toBeVisible();

    await ofMara.getByRole('link', { name: 'Hier weiterarbeiten' }).click();
    await expect(title(ofSofia, OPEN_ELSEWHERE)).toBeVisible();
    // Taking the work back needs a new login, as the other window was used by somebody else. The
    // document recorded before must still be there for its owner.
    await signInToMailbox(ofMara, insurer, MARA.eMail);
    await press(ofMara, 'Ok');
    await press(ofMara, /Senden$/);
    await press(ofMara, 'Dokumente absenden');
    await expectMessage(ofMara, 'Dokumente wurden gesendet');
    await readPostboxNews(ofMara);
    // The list has to match in length, too: exactly one submission, under this contract.
    expect(insurer.requests('POST submissions')).toMatchObject([{ body: { contractNumber: '412307856' } }]);
  });
});

test('a window of the web mailbox that hangs keeps nobody from the login', async ({ open, context }) => {
  const hanging = await context.newPage();
  // It hears of no other window.
  await hanging.addInitScript(() => Object.defineProperty(BroadcastChannel.prototype, 'onmessage', { set: () => {} }));
  const page = await open('mailbox');
  // Opened second, this window takes the work from the first. The first must be able to take it
  // back without an answer from here.
  await hanging.goto(page.url());
  await expect(title(page, OPEN_ELSEWHERE)).toBeVisible();
  await page.getByRole('link', { name: 'Hier weiterarbeiten' }).click();
  await expect(title(page, 'Anmeldung mit Ihren Benutzerdaten')).toBeVisible();
  await expect(title(hanging, OPEN_ELSEWHERE)).toBeVisible();
});

test('who has taken another e-mail address elsewhere finds the recorded documents again', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  await recordPdf(page);
  await press(page, 'Dokumente zwischenspeichern');
  await expect(page.getByRole('heading', { name: 'Postfach', exact: true })).toBeVisible();
  // The address changes at the insurer while the app still knows the old one. After the restart,
  // the documents saved before have to appear under the new address.
  insurer.world.renameAccount(insurer.world.account(MARA.eMail), 'mara.neu@example.org');
  await restart(page);
  await page.getByLabel('E-Mail-Adresse').fill('mara.neu@example.org');
  await signIn(page);
  await press(page, /Senden$/);
  await expect(page.getByText('1. Dokument (2 Seiten)')).toBeVisible();
});

test('nobody leaves documents behind that the full device has not stored, without having read so', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  await signIn(page);
  await page.evaluate(() => {
    const { put } = IDBObjectStore.prototype;
    // From here on, each attempt to store fails as on a full device. The original `put` is kept
    // and comes back with the event 'room', so the same page can first fail and then succeed
    // without a reload.
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('The storage is full', 'QuotaExceededError');
    };
    addEventListener('room', () => (IDBObjectStore.prototype.put = put));
  });
  await recordPdf(page);
  await press(page, 'Dokumente zwischenspeichern');
  await expectMessage(page, 'Ihr Gerät konnte die Dokumente nicht speichern.');
  await expect(page.getByText('1. Dokument (2 Seiten)')).toBeVisible();
  await expectAccessible(page);

  await page.evaluate(() => dispatchEvent(new Event('room')));
  await press(page, 'Dokumente zwischenspeichern');
  await expect(page.getByRole('heading', { name: 'Postfach', exact: true })).toBeVisible();
  // Only a restart shows that the documents are on the device and not merely in the memory of the
  // page.
  await restart(page);
  await signIn(page);
  await press(page, /Senden$/);
  await expect(page.getByText('1. Dokument (2 Seiten)')).toBeVisible();
});

test.describe('when a stored paper is damaged', () => {
  test.use({ provokedError: /damaged/ });

  test('its owner sends the others all the same', async ({ open, insurer }) => {
    const page = await open('phone');
    await registerPhone(page, insurer, MARA);
    await signIn(page);
    await recordPdf(page);
    await press(page, 'Dokumente zwischenspeichern');
    await expect(page.getByRole('heading', { name: 'Postfach', exact: true })).toBeVisible();

    const { origin } = new URL(page.url());
    // Storage belongs to the origin, so another path reaches the same data. Leaving the app's page
    // first keeps it from writing its own state over the changes.
    await page.goto(`${origin}/insurer`);
    const states = await openStates(page);
    await states.evaluate(async states => {
      const recorded = JSON.parse((await states.get<string>('unsentSubmissions'))!);
      // The incomplete receipt goes in front of the intact PDF, so whoever reads the list in order
      // meets the damage first and must still get to the rest.
      recorded.unsentSubmission.unsentReceipts.unshift({ id: 'R:1', type: 'IMAGE' });
      await states.put('unsentSubmissions', JSON.stringify(recorded));
      // The second list gets an entry that is null and one with hardly any fields.
      await states.put('toBeSentSubmissions', JSON.stringify({ submissions: [null, { id: '1', sentState: 'UNSENT' }] }));
    });
    await page.goto(origin);
    await page.getByRole('alertdialog').getByRole('button', { name: 'Schließen' }).first().click();
    await signIn(page);
    await press(page, /Senden$/);
    await press(page, 'Dokumente absenden');
    await expectMessage(page, 'Dokumente wurden gesendet');
    expect(insurer.requests('POST submissions')).toMatchObject([{ body: { receipts: [{ type: 'PDF', numberOfPages: 2 }] } }]);
    // What could not be read is not thrown away: it is kept under a key of its own, while the
    // submission above carries only the PDF.
    const keptAside = await (await openStates(page)).evaluate(states => states.get('unsentSubmissions.damaged'));
    expect(keptAside).toBe('[{"id":"R:1","type":"IMAGE"}]');
  });
});
