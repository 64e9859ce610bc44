// @ts-check
import assert from 'node:assert/strict';
import { after, beforeEach, describe, it } from 'node:test';
import { ADVISER_KEY } from '../data/accounts.mjs';
import { DAY, MINUTE } from '../dates.mjs';
import { startInsurer } from '../server.mjs';
import { Client } from '../testing/client.mjs';

/**
 * One server serves the whole run; its state goes back to the start before each test, so no test
 * depends on what another left behind.
 */
const insurer = await startInsurer();
const { world } = insurer;
after(() => insurer.stop());

const MARA = 'mara.albrecht@example.org';
const CONTRACT = '412307856';
/** @type {Client} */
let client;
// The order matters: the reset comes first, so that the sign-in belongs to the fresh world. The
// counts below build on that starting state, in which Mara has three submissions.
beforeEach(async () => {
  insurer.reset();
  client = new Client(insurer);
  await client.signIn(MARA);
});

/** A TIFF with so many empty pages. @param {number} pages */
function tiff(pages) {
  // The header takes 8 bytes and each page 6: a 2-byte count of entries, left at zero, and a
  // 4-byte offset of the next page. For two pages, bytes 4 to 7 hold 8, where the first page
  // starts, and bytes 10 to 13 hold 14, where the second starts. The zeros that alloc leaves in
  // the last offset end the chain.
  const file = Buffer.alloc(8 + pages * 6);
  file.write('II*\0', 'latin1');
  for (let page = 0; page < pages; page++) file.writeUInt32LE(8 + page * 6, page === 0 ? 4 : 4 + page * 6);
  return file.toString('base64');
}

/**
 * numberOfPages has to equal the pages counted in the TIFF, or readReceipt refuses the receipt.
 */
const photo = { type: 'IMAGE', pagesTif: tiff(2), numberOfPages: 2, additionalInfo: '' };
/**
 * readReceipt looks at the prefixes "eA" and "eP" of the codes and gives such a receipt no pages.
 */
const barcodes = { type: 'BARCODE', eACode: 'eA1', ePCode: 'eP2', additionalInfo: '' };

/** @param {object} [more] @param {string} [id] */
const papers = (more = {}, id = 'a') => ({
  clientRequestId: `S:${id.repeat(64)}`,
  contractNumber: CONTRACT,
  labels: [{ labelText: 'Vollversicherung' }, { labelText: 'Foto' }],
  receipts: [photo],
  ...more,
});

/** The submission that arrived last. */
const newest = async () => (await client.call('GET protected/submissions')).body.at(-1);

describe('who may call', () => {
  it('needs a session, its token for changes, and the device it was opened on', async () => {
    // A client that has not signed in is turned away with 401, while a wrong token in a valid
    // session gives 403.
    assert.equal((await new Client(insurer).call('GET protected/submissions')).status, 401);
    client.token = 'another';
    assert.equal((await client.call('POST protected/submissions', papers())).status, 403);
    // The refused call must leave nothing behind, so the count is still that of the starting
    // state.
    assert.equal(world.account(MARA).submissions.length, 3);

    const phone = new Client(insurer, { device: 'b'.repeat(64) });
    await phone.signInOnPhone(MARA);
    assert.equal((await phone.call('GET protected/submissions')).status, 200);
    // The session stays the same and only the device changes, which is enough to end access.
    phone.device = 'c'.repeat(64);
    assert.equal((await phone.call('GET protected/submissions')).status, 401);
  });

  it('keeps each person’s papers and contracts apart', async () => {
    // The ids are real ones of Mara's, so the 404 below comes from ownership and not from a
    // made-up id.
    const [submission] = (await client.call('GET protected/submissions')).body;
    const [letter] = (await client.call('GET private/customer-documents')).body;
    const stranger = new Client(insurer);
    await stranger.signIn('sofia.berg@example.org');
    for (const route of [
      `GET protected/submissions/${submission.submissionId}/receipts`,
      `GET private/customer-documents/${letter.documentid}`,
      `GET private/health-contracts/${CONTRACT}?persons=0`,
      `GET protected/customers/contracts/${CONTRACT}/names?rolle=VN`,
    ]) {
      // The answer is 404 rather than 403, so a stranger cannot tell another person's papers from
      // papers that do not exist. The route is the message, which shows the one that failed.
      assert.equal((await stranger.call(route)).status, 404, route);
    }
  });

  it('knows one tenant', async () => {
    // A plain fetch spells out the whole path, because the tenant is what is tested here:
    // answerBackend accepts "03" and refuses "04".
    const response = await fetch(`${insurer.origins[0]}/valdoria/heltrava/public/04/app-system-check`);
    assert.equal(response.status, 404);
  });
});

describe('sent papers', () => {
  it('are received once, however often they arrive', async () => {
    const statuses = [];
    // Each call to papers() yields the same clientRequestId, "S:" and 64 times "a", by which the
    // repeats are recognised. The first call creates the submission with 201; the others answer
    // 200 and add nothing, so three submissions become four.
    for (let i = 0; i < 3; i++) statuses.push((await client.call('POST protected/submissions', papers())).status);
    assert.deepEqual(statuses, [201, 200, 200]);
    assert.equal(world.account(MARA).submissions.length, 4);
  });

  // Each body differs from a valid one in a single point, so the refusal can only come from that
  // point. The TIFF has two pages where numberOfPages claims 3, "AAAA" decodes to three zero
  // bytes, and a missing ePCode does not start with "eP".
  for (const [fault, body] of /** @type {[string, object][]} */ ([
    ['an id of another form', papers({ clientRequestId: '17' })],
    ['no receipts', papers({ receipts: [] })],
    ['a wrong number of pages', papers({ receipts: [{ ...photo, numberOfPages: 3 }] })],
    ['a photo that is no TIFF', papers({ receipts: [{ ...photo, pagesTif: 'AAAA' }] })],
    ['half a pair of codes', papers({ receipts: [{ ...barcodes, ePCode: undefined }] })],
    ['another person’s submission as the corrected one', papers({ referenceSubmissionId: '1' })],
  ])) {
    it(`are refused with ${fault}`, async () => {
      assert.equal((await client.call('POST protected/submissions', body)).status, 400);
      assert.equal(world.account(MARA).submissions.length, 3);
    });
  }

  it('can be read back with pages, thumbnails and the figures of the codes', async () => {
    await client.call('POST protected/submissions', papers({ receipts: [photo, barcodes] }));
    // The photo counts two pages and the pair of codes none, so the submission has 2 in total.
    const { submissionId, numberOfPages } = await newest();
    // The receipts come back in the order in which they were sent, which the destructuring relies
    // on.
    const [image, codes] = (await client.call(`GET protected/submissions/${submissionId}/receipts`)).body;
    assert.equal(numberOfPages, 2);
    assert.equal(image.pages.length, 2);
    // receiptOf derives the amount from the receipt's id and never goes below 45.35. The exact
    // figure depends on how many ids were given out before, so the test asks only for a positive
    // one.
    assert.ok(codes.invoiceAmount > 0);
    const pages = (await client.call(`GET protected/submissions/${submissionId}/receipts/${image.receiptId}/pages`)).body;
    // A PNG starts with a byte that is no letter, followed by "PNG" in bytes 1 to 3.
    assert.ok(pages.every((/** @type {string} */ page) => Buffer.from(page, 'base64').subarray(1, 4).equals(Buffer.from('PNG'))));
  });

  it('move on with time up to the settlement letter, which is unread until it is opened', async () => {
    await client.call('POST protected/submissions', papers());
    // The clock moves only when told to. answerBackend catches the account up before it runs a
    // signed-in handler, so the next read shows every step due by then.
    world.forward(2 * MINUTE);
    assert.equal((await newest()).status, 'INBOUND_SUCCESSFUL');
    world.forward(12 * MINUTE);
    // The second jump adds to the first, which puts the submission 14 minutes after its arrival.
    const { status, read, claimIds, submissionId } = await newest();
    assert.deepEqual([status, read], ['FINISHED_SETTLEMENT_SUCCESSFUL', false]);
    // The letter carries the claim's id as its reference. This is a function because the letter is
    // fetched twice, before and after it is opened.
    const findLetter = async () =>
      (await client.call('GET private/customer-documents')).body.find(
        (/** @type {any} */ letter) => letter.ordnungsbegriff === claimIds[0],
      );
    const letter = await findLetter();
    assert.ok(!letter.gelesen && letter.abrechnungsdaten.summeAbrechnung > 0);
    // Fetching the PDF is what marks the letter as read; listing the letters does not.
    const pdf = await client.call(`GET private/customer-documents/${letter.documentid}`);
    assert.equal(pdf.body.subarray(0, 5).toString(), '%PDF-');
    assert.ok((await findLetter()).gelesen);
    const events = (await client.call(`GET protected/submissions/${submissionId}/events`)).body;
    assert.equal(events.length, 4);
  });

  it('raise questions that end when the papers are sent anew or the questions are closed', async () => {
    // In the starting state the newest submission has already failed and carries a question, so no
    // time has to pass.
    const { submissionId, ...rest } = await newest();
    assert.equal(rest.status, 'IM_FAILED');
    const [question] = (await client.call(`GET protected/submissions/${submissionId}/errors`)).body;
    assert.equal((await client.call(`GET protected/submissions/${submissionId}/errors/${question.errorId}/pages`)).body.length, 1);
    // Naming the failed submission as the reference closes its question. Its intervention is then
    // "RESUBMITTED_" followed by the status it had.
    await client.call('POST protected/submissions', papers({ referenceSubmissionId: submissionId }));
    const answered = (await client.call(`GET protected/submissions/${submissionId}`)).body;
    assert.equal(answered.userIntervention, 'RESUBMITTED_IM_FAILED');
    assert.ok(answered.userInterventionDate);

    const fresh = await newest();
    // The status is set directly, without moving the clock, so no timed step adds an event to the
    // list checked below.
    world.moveSubmission(fresh.submissionId, 'INBOUND_FAILED', { question: 'PAGES_MISSING' });
    // The record is read again after the move, so that it goes back with the failed status and
    // only the intervention changed.
    const record = { ...(await newest()), userIntervention: 'ACCEPTED' };
    // Sending the same record twice succeeds both times, yet the events below list the acceptance
    // once.
    for (let i = 0; i < 2; i++) assert.equal((await client.call(`PUT protected/submissions/${fresh.submissionId}`, record)).status, 200);
    const events = (await client.call(`GET protected/submissions/${fresh.submissionId}/events`)).body;
    assert.deepEqual(
      events.map((/** @type {any} */ { event }) => event),
      ['RECEIVED', 'INBOUND_FAILED', 'ACCEPTED_INBOUND_FAILED'],
    );
  });
});

describe('certificates and changes', () => {
  it('makes a certificate once in a while and sends it to the postbox', async () => {
    const request = { permissionId: '22', requestData: { contractId: CONTRACT, personNumber: null, name: null, date: '01.01.2025' } };
    const ask = async () => (await client.call('POST protected/service-requests', request)).status;
    // The array awaits its elements in order: the first request creates a certificate and the
    // second finds it already asked for.
    assert.deepEqual([await ask(), await ask()], [201, 200]);
    // A request is finished after 3 minutes, so 5 are enough.
    world.forward(5 * MINUTE);
    const { serviceRequestId, status } = (await client.call('GET protected/service-requests')).body.at(-1);
    assert.equal(status, 'FINISHED');
    const letters = (await client.call('GET private/customer-documents')).body;
    assert.ok(
      letters.some(
        (/** @type {any} */ letter) => letter.ordnungsbegriff === serviceRequestId && letter.betreff === 'Bescheinigung Finanzamt',
      ),
    );
    world.forward(7 * DAY);
    await client.signIn(MARA);
    assert.equal(await ask(), 201);
    // Permission 23 stands for the company scheme's consent and has no letter in the table of
    // certificates, so it cannot be requested.
    assert.equal((await client.call('POST protected/service-requests', { ...request, permissionId: '23' })).status, 400);
  });

  it('records a change of address and carries it out later', async () => {
    const address = { strasse: 'Uferweg 1', plz: '50667', ort: 'Köln', laenderkennzeichen: 'D', adresszusatz: '' };
    const route = `protected/customers/contracts/${CONTRACT}/addresses`;
    await client.call(`POST ${route}?rolle=VPE&personennummer=1&name=Jonas%20Albrecht`, address);
    // The change is kept as a service request first. The address itself stays at Berlin until that
    // request finishes and its carryOut runs.
    assert.equal((await client.call('GET protected/service-requests')).body.at(-1).permissionId, '20001');
    assert.equal((await client.call(`GET ${route}?rolle=VPE&personennummer=1`)).body.ort, 'Berlin');
    world.forward(5 * MINUTE);
    assert.equal((await client.call(`GET ${route}?rolle=VPE&personennummer=1`)).body.ort, 'Köln');
    // The change was made for person 1 in the role VPE; the address under the role VN must not
    // follow it.
    assert.equal((await client.call(`GET ${route}?rolle=VN`)).body.ort, 'Berlin');
  });

  it('checks an address', async () => {
    const good = { strasse: 'Uferweg 1', plz: '50667', ort: 'Köln', laenderkennzeichen: 'D', adresszusatz: '' };
    const check = async (/** @type {object} */ change) =>
      (await client.call('POST protected/customers/contracts/validate/addresses', { ...good, ...change })).body;
    assert.equal((await check({})).errorCode, '');
    // The postcode decides: 50667 with Bonn brings back the same address with Köln as the only
    // suggestion.
    assert.deepEqual(await check({ ort: 'Bonn' }), { errorCode: 'ADRESSE_003', vorschlaege: [good] });
    assert.equal((await check({ strasse: 'Uferweg' })).vorschlaege.length, 3);
    // A missing street is reported ahead of the wrong town, and without suggestions.
    assert.deepEqual(await check({ strasse: '', ort: 'Bonn' }), { errorCode: 'ADRESSE_001', vorschlaege: [] });
    assert.deepEqual(await check({ plz: '99999', ort: ' ' }), { errorCode: 'ADRESSE_003', vorschlaege: [] });
  });
});

it('keeps consents, and letters go by post where the postbox is closed', async () => {
  const consent = {
    email: MARA,
    keeInputData: { consent: true, gebDat: '14.05.1984', name: 'Albrecht', vorname: 'Mara', vertriebsweg: 'D' },
  };
  // The postbox is the first agreement in the result, and revocation is the opposite of the
  // consent, so false means that the postbox is open.
  const postbox = async () =>
    (await client.call('GET private/customer-consents/evk-postfach')).body.agreementResult[0].revocation === false;
  assert.equal(await postbox(), true);
  await client.call('DELETE private/customer-consents/postfach');
  assert.equal(await postbox(), false);
  // Finishing a settlement normally adds a letter. With the postbox closed the number has to stay
  // the same.
  const before = world.account(MARA).letters.length;
  const [{ submissionId }] = (await client.call('GET protected/submissions')).body;
  world.moveSubmission(submissionId, 'FINISHED_SETTLEMENT_SUCCESSFUL');
  assert.equal(world.account(MARA).letters.length, before);
  // The first name does not match the account's person, so give() refuses the consent before it
  // changes anything.
  const another = { ...consent, keeInputData: { ...consent.keeInputData, vorname: 'Sofia' } };
  assert.equal((await client.call('POST private/customer-consents/postfach', another)).status, 400);
  await client.call('POST private/customer-consents/postfach', consent);
  assert.equal(await postbox(), true);
});

it('asks company-scheme customers for their consent until they give it', async () => {
  const tarik = new Client(insurer);
  await tarik.signIn('tarik.yilmaz@example.org');
  // Consent shows in two places, the flag of the dse resource and permission 23 on the contract,
  // and both have to change together.
  const needed = async () => [
    (await tarik.call('GET protected/customer-consents/dse')).body.consentDseNeeded,
    (await tarik.call('GET private/health-contracts')).body[0].permissions.some((/** @type {{ id: string }} */ { id }) => id === '23'),
  ];
  assert.deepEqual(await needed(), [true, true]);
  await tarik.call('POST protected/customer-consents/dse');
  assert.deepEqual(await needed(), [false, false]);
});

it('opens an account for a person with a contract, and for nobody else', async () => {
  const ida = { contractNumber: '123456789', firstName: 'Ida', lastName: 'Falk', dateOfBirth: '17.05.1980' };
  const guest = new Client(insurer, { device: 'd'.repeat(64) });
  // A successful check has no code, so undefined means that an account may be opened.
  const check = async (/** @type {object} */ change) =>
    (await guest.call('POST public/customers/user-account-creation-checks', { ...ida, ...change })).code;
  assert.deepEqual(
    [await check({}), await check({ contractNumber: '1' }), await check({ dateOfBirth: '01.01.1980' })],
    [undefined, 'CUSTOMER_001', 'CUSTOMER_004'],
  );
  const mara = { contractNumber: CONTRACT, firstName: 'Mara', lastName: 'Albrecht', dateOfBirth: '14.05.1984' };
  assert.equal(await check(mara), 'CUSTOMER_002');
  assert.equal(
    (await guest.call('GET public/customers/user-contract-sales-support?contractNumber=123456789')).body.contractSalesSupport,
    'B',
  );

  const account = { ...ida, userName: 'ida@example.org', password: 'Winter2027', deviceId: guest.device };
  // Ida's details are valid here; only the user name is taken, since it is Mara's.
  assert.equal((await guest.call('POST public/customers/user-accounts', { ...account, userName: MARA })).code, 'Account bereits vergeben');
  await guest.call('POST public/customers/user-accounts', account);
  const login = { benutzername: 'ida@example.org', passwort: 'Winter2027', vendorId: guest.device, nutzungsbedingungenakzeptiert: 'true' };
  assert.deepEqual((await guest.call('POST v4/auth', login)).body, { status: '0' });
  // The same check that passed at the start now fails, because the contract has its account.
  assert.equal(await check({}), 'CUSTOMER_002');
});

it('reads the adviser key with its plus sign', async () => {
  const status = async (/** @type {string} */ key) => (await client.call(`GET protected/customers/investment-advisor?key=${key}`)).status;
  // An unencoded plus sign in a query is read as a space, so the raw key does not match and gives
  // 404. Encoded as %2B it arrives intact.
  assert.deepEqual([await status(encodeURIComponent(ADVISER_KEY)), await status(ADVISER_KEY)], [200, 404]);
});

it('can hold a timeline of 3,000 entries', async () => {
  const { email } = world.addLargeAccount(3000);
  await client.signIn(email);
  const lists = ['GET protected/submissions', 'GET protected/service-requests', 'GET private/customer-documents'];
  // The lists are fetched at the same time, and Promise.all keeps their order. The 3,000 entries
  // are spread over all three, so only the sum is compared.
  const lengths = await Promise.all(lists.map(async route => (await client.call(route)).body.length));
  assert.equal(lengths[0] + lengths[1] + lengths[2], 3000);
});
