// @ts-check
import assert from 'node:assert/strict';
import { after, beforeEach, describe, it } from 'node:test';
import { DAY, MINUTE } from '../dates.mjs';
import { startInsurer } from '../server.mjs';
import { Client } from '../testing/client.mjs';

/**
 * One server serves all tests in this file. They keep this one world object to read sent codes and
 * to move the clock, so a reset has to restore that object in place rather than put another in its
 * stead.
 */
const insurer = await startInsurer();
const { world } = insurer;
after(() => insurer.stop());
// Tests lock accounts, change passwords and move the clock by up to 61 days, so each one needs the
// starting state back.
beforeEach(() => insurer.reset());

const MARA = 'mara.albrecht@example.org';
const PHONE = 'a'.repeat(64);
const credentials = { benutzername: MARA, passwort: 'Sommer2026' };

/** Another code than the one that was sent. @param {string} email */
const wrongCode = email => String((Number(world.codeFor(email)) + 1) % 100_000).padStart(6, '0');

describe('signing in', () => {
  it('counts wrong passwords, warns before the last one and locks the account', async () => {
    const client = new Client(insurer);
    const codes = [];
    // The first three tries get the plain refusal, the fourth the warning, and the fifth locks the
    // account. The sign-in after the loop shows that the lock outlasts the try that caused it.
    for (let i = 0; i < 5; i++) codes.push((await client.call('POST v4/auth', { ...credentials, passwort: 'Falsch123' })).code);
    assert.deepEqual(codes, ['102', '102', '102', '104', '105']);
    assert.equal((await client.signIn(MARA)).code, '105');
  });

  it('lets the web mailbox in with the e-mailed code, once', async () => {
    const client = new Client(insurer);
    // A call without tan is refused with 108 but sends the code, so it has to come before codeFor.
    assert.equal((await client.call('POST v4/auth', credentials)).code, '108');
    const code = { ...credentials, tan: world.codeFor(MARA) };
    assert.deepEqual((await client.call('POST v4/auth', code)).body, { status: '2' });
    assert.equal((await client.call('GET protected/customers/users')).body.firstName, 'Mara');
    // checkCode deletes a right code as it accepts it, so the same request from a second client
    // must fail.
    assert.notEqual((await new Client(insurer).call('POST v4/auth', code)).status, 200);
  });

  it('refuses wrong, exhausted and expired codes each in its own way', async () => {
    const client = new Client(insurer);
    await client.call('POST v4/auth', credentials);
    const wrong = { ...credentials, tan: wrongCode(MARA) };
    const codes = [];
    // A code starts with three tries: the first wrong one leaves 2, the second leaves 1 and is
    // answered as the last try, the third leaves 0 and voids the code. The fourth meets a code
    // that is already void and gets an answer of its own.
    for (let i = 0; i < 4; i++) codes.push((await client.call('POST v4/auth', wrong)).code);
    assert.deepEqual(codes, ['318', '319', '320', '110']);

    // The old code is void, so a new one is needed to see expiry by itself. It is valid for 30
    // minutes, and after 31 even the right digits get 321, because checkCode looks at the age
    // before it compares the value.
    await client.call('POST v4/auth', credentials);
    world.forward(31 * MINUTE);
    assert.equal((await client.call('POST v4/auth', { ...credentials, tan: world.codeFor(MARA) })).code, '321');
  });

  it('lets a phone in once it is registered, and only for its people', async () => {
    const phone = new Client(insurer, { device: PHONE });
    const login = { ...credentials, vendorId: PHONE };
    assert.equal((await phone.call('POST v4/auth', login)).code, '103');
    // Registering takes two calls: without tan the code is e-mailed and the answer is 317, with it
    // the phone is added to the account. The wrong code in between costs one of three tries, so
    // the right one still works.
    assert.equal((await phone.call('POST v4/regnewdev', login)).code, '317');
    assert.equal((await phone.call('POST v4/regnewdev', { ...login, tan: wrongCode(MARA) })).code, '318');
    assert.equal((await phone.call('POST v4/regnewdev', { ...login, tan: world.codeFor(MARA) })).status, 200);
    assert.equal((await phone.call('POST v4/auth', login)).status, 200);
    // Phones are kept in a list on the account, so one that Mara registered is as unknown to
    // Sofia's account as a new phone.
    assert.equal((await phone.call('POST v4/auth', { ...login, benutzername: 'sofia.berg@example.org' })).code, '103');
  });

  it('asks for changed terms of use until they are accepted', async () => {
    const client = new Client(insurer);
    const nina = { ...credentials, benutzername: 'nina.berger@example.org' };
    assert.equal((await client.call('POST v4/auth', nina)).code, '107');
    assert.equal((await client.call('POST v4/auth', { ...nina, nutzungsbedingungenakzeptiert: 'true' })).code, '108');
    // The flag is left out this time: 108 instead of 107 shows that the acceptance was stored with
    // the account.
    assert.equal((await client.call('POST v4/auth', nina)).code, '108');
  });

  it('ends a session by logout and after a quarter of an hour without a call', async () => {
    const client = new Client(insurer);
    await client.signIn(MARA);
    world.forward(14 * MINUTE);
    assert.equal((await client.call('GET protected/session-keep-alive')).status, 200);
    // The limit runs from the last call, so 14 minutes are within it and another 16 after the
    // keep-alive are beyond it.
    world.forward(16 * MINUTE);
    assert.equal((await client.call('GET protected/session-keep-alive')).status, 401);
    await client.signIn(MARA);
    // The cookie is kept from before the logout and sent again by hand, which shows that the
    // server itself has ended the session, whatever the client does with its cookie.
    const { cookie } = client;
    await client.call('GET v4/auth?logout');
    assert.equal((await client.call('GET protected/session-keep-alive', undefined, { cookie: cookie ?? '' })).status, 401);
  });
});

describe('the activation code', () => {
  it('comes by post and opens level 2', async () => {
    const client = new Client(insurer);
    assert.deepEqual((await client.signIn('paul.neumann@example.org')).body, { status: '0' });
    // Paul's roles include PKV, so he has to order as VN. The wrong role is refused before a code
    // is issued, which is why the next request is not yet told that a letter is on its way.
    assert.equal((await client.call('POST v4/reqauthlevel', { erneut_anfordern: 'false', rolle: 'VPE' })).code, '813');
    assert.equal((await client.call('POST v4/reqauthlevel', { erneut_anfordern: 'false', rolle: 'VN' })).status, 200);
    assert.equal((await client.call('POST v4/reqauthlevel', { erneut_anfordern: 'false', rolle: 'VN' })).code, '823');
    // Ordering the letter raises the account to level 1, which is not enough for private routes.
    // Confirming the code makes it level 2, and from then on a further order gets 822.
    assert.equal((await client.call('GET private/health-contracts')).status, 403);
    await client.call('POST v4/confirmauthlevel', { aktivierungscode: world.codeFor('paul.neumann@example.org') });
    assert.equal((await client.call('GET private/health-contracts')).status, 200);
    assert.equal((await client.call('POST v4/reqauthlevel', { erneut_anfordern: 'false', rolle: 'VN' })).code, '822');
  });

  it('is replaced by a new letter when it is tried too often or too old', async () => {
    const client = new Client(insurer);
    await client.signIn('lena.hartwig@example.org');
    const codes = [];
    // No letter is ordered here: Lena starts with a code pending, or the first answer would be
    // 920. The third wrong try voids that code and sends a new letter at once.
    for (let i = 0; i < 3; i++) codes.push((await client.call('POST v4/confirmauthlevel', { aktivierungscode: 'x' })).code);
    assert.deepEqual(codes, ['918', '919', '920']);
    // The replacement letter is valid for 60 days, so after 61 it gets 921 and is replaced in
    // turn. The session has ended as well by then, hence the second sign-in.
    world.forward(61 * DAY);
    await client.signIn('lena.hartwig@example.org');
    assert.equal((await client.call('POST v4/confirmauthlevel', { aktivierungscode: 'x' })).code, '921');
    // Several letters have been sent by now, and the last one carries the code that counts.
    const code = world.messages.findLast(({ by }) => by === 'post')?.code;
    assert.equal((await client.call('POST v4/confirmauthlevel', { aktivierungscode: code })).status, 200);
  });

  it('is ordered by company-scheme customers as such', async () => {
    const TARIK = 'tarik.yilmaz@example.org';
    // At level 0 and with no code pending, neither 822 nor 823 can get in the way of the check of
    // the role.
    insurer.seed({ accounts: { [TARIK]: { level: '0', codes: {} } } });
    const client = new Client(insurer);
    await client.signIn(TARIK);
    assert.equal((await client.call('POST v4/reqauthlevel', { erneut_anfordern: 'false', rolle: 'VN' })).code, '813');
    assert.equal((await client.call('POST v4/reqauthlevel', { erneut_anfordern: 'false', rolle: 'VPE' })).status, 200);
  });
});

describe('credentials', () => {
  it('unlocks an account with the e-mailed code and a new, safe password', async () => {
    const OSKAR = 'oskar.lindner@example.org';
    // A code for a forgotten password is sent at the request of a phone that belongs to the
    // account. The same phone asking for Mara is therefore refused with 403.
    insurer.seed({ accounts: { [OSKAR]: { devices: [PHONE] } } });
    const phone = new Client(insurer, { device: PHONE });
    const request = { benutzername: OSKAR, erneut_anfordern: 'false', rolle: 'VN', vendorId: PHONE };
    assert.equal((await phone.call('POST v4/reqnewpw', { ...request, benutzername: MARA })).code, '403');
    assert.equal((await phone.call('POST v4/reqnewpw', request)).status, 200);
    assert.equal((await phone.call('POST v4/reqnewpw', request)).code, '423');
    const change = { benutzername: OSKAR, vendorId: PHONE, entsperrcode: world.codeFor(OSKAR), passwort: 'Herbst2027' };
    assert.equal((await phone.call('POST v4/setnewpw', { ...change, entsperrcode: '0' })).code, '502');
    // The code is right here, but the password is refused. As checkCode is told to keep a right
    // code and takes no try for it, the same code serves again until a password is accepted.
    assert.equal((await phone.call('POST v4/setnewpw', { ...change, passwort: 'kurz' })).code, '511');
    assert.equal((await phone.call('POST v4/setnewpw', { ...change, passwort: 'Sommer2026' })).code, '515');
    assert.equal((await phone.call('POST v4/setnewpw', change)).status, 200);
    assert.equal((await phone.call('POST v4/auth', { benutzername: OSKAR, passwort: 'Herbst2027', vendorId: PHONE })).status, 200);
  });

  it('sends a new unlock code for one that was tried too often, also to a phone that is not registered', async () => {
    const client = new Client(insurer);
    const mara = { contractNumber: '412307856', firstName: 'Mara', lastName: 'Albrecht', dateOfBirth: '14.05.1984', email: MARA };
    assert.equal((await client.call('POST public/customers/user-accounts/request-new-passwords', mara)).status, 200);
    const change = { benutzername: MARA, passwort: 'Herbst2027' };
    const codes = [];
    // The third wrong try sends a new code by itself. codeFor is called after the loop, so it
    // finds the replacement and not the code that was asked for first.
    for (let i = 0; i < 3; i++) codes.push((await client.call('POST v4/setnewpw', { ...change, entsperrcode: '0' })).code);
    assert.deepEqual(codes, ['502', '504', '505']);
    assert.equal((await client.call('POST v4/setnewpw', { ...change, entsperrcode: world.codeFor(MARA) })).status, 200);
  });

  it('changes the e-mail address and the password of the signed-in person', async () => {
    const client = new Client(insurer);
    await client.signIn(MARA);
    assert.equal((await client.call('POST v4/chguser', { benutzernameneu: 'sofia.berg@example.org', passwort: 'Sommer2026' })).code, '609');
    assert.equal((await client.call('POST v4/chguser', { benutzernameneu: 'mara@example.org', passwort: 'falsch' })).code, '602');
    assert.equal((await client.call('POST v4/chguser', { benutzernameneu: 'mara@example.org', passwort: 'Sommer2026' })).status, 200);
    // The password change has to name the address the account has now. With the old one the lookup
    // would not find the signed-in account, and the answer would be 602.
    const change = { benutzername: 'mara@example.org', passwort: 'Sommer2026', passwortneu: 'Herbst2027' };
    assert.equal((await client.call('POST v4/chguser', change)).status, 200);
    assert.equal((await new Client(insurer).call('POST v4/queryusername', { benutzername: MARA })).code, '716');
    assert.equal((await new Client(insurer).signIn('mara@example.org', 'Herbst2027')).status, 200);
  });
});

it('signs in for the health record, with a consent form the first time', async () => {
  const client = new Client(insurer);
  await client.signIn(MARA);
  const { body } = await client.call('POST v4/createoauthidtoken', { ...credentials, vendorId: PHONE });
  // The route insists on these four parameters and answers 400 if one of them is empty or absent.
  const query = 'v4/oauth?response_type=code&client_id=local&redirect_uri=x&scope=e-health-record:reference-id:write';
  const { elements } = (await client.call(`GET ${query}`, undefined, { Authorization: body.oauth_id_token })).body;
  const [information, accept] = ['consentInformation', 'accept'].map(name =>
    elements.find((/** @type {any} */ element) => element.name === name),
  );
  // The information goes first and without a key, encoded because it contains an ampersand itself.
  // The button is answered with its label, not its value, since the label is what consent
  // compares.
  const form = `${encodeURIComponent(information.value)}&accept=${accept.label}`;
  const consented = await client.call('POST v4/oauth', form, { 'Content-Type': 'application/x-www-form-urlencoded' });
  assert.ok(consented.body.code);
  assert.equal((await client.call('GET protected/customers/e-health-record-status')).body.electronicHealthRecord, true);
  // The id token is not used up. Now that the record exists, the same request gets a code at once
  // instead of the form, while a call without the token is refused even in a signed-in session.
  assert.ok((await client.call(`GET ${query}`, undefined, { Authorization: body.oauth_id_token })).body.code);
  assert.equal((await client.call(`GET ${query}`)).status, 401);
});
