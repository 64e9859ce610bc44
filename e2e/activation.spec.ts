/*
 * Follows somebody who is registered but not yet activated to the page for the code from the
 * letter, on the phone and in the web mailbox. The way there starts at the contracts, the
 * certificates, the postbox or the home page, and after success the app should lead on to what was
 * wanted. The tests read the right code from the insurer of the test and also change its state
 * directly: a raised level stands for an activation on another device, and held answers let a
 * person act while a call is still open.
 */
import { Page } from '@playwright/test';
import { goOnWithoutMails } from './contract-mails';
import { FAILED_CALL, Insurer, expect, expectAccessible, test } from './journey';
import { signIn as signInToMailbox } from './mailbox-login';
import { press } from './pdf-submission';
import { registerPhone, signIn } from './registered-phone';

const LENA = { eMail: 'lena.hartwig@example.org', name: 'Lena Hartwig' };
const SUCCESS = 'Freischalten erfolgreich. Sie können jetzt alle Bereiche der App nutzen.';

// The browser reports every refusal of the gateway as a failed call.
test.use({ provokedError: FAILED_CALL });

const field = (page: Page) => page.getByRole('textbox', { name: 'Freischaltcode' });
/** Alone: while one page gives way to the next, both are there. */
const expectPage = (page: Page, title: string) => expect(page.getByRole('heading', { level: 1 })).toHaveText([title]);
const openTab = (page: Page, name: string) => page.getByRole('navigation').getByRole('button', { name }).click();

/**
 * Ends on the home page, with the person signed in but the registration still unfinished.
 */
async function openPhone(open: (site: 'phone') => Promise<Page>, insurer: Insurer): Promise<Page> {
  const page = await open('phone');
  await registerPhone(page, insurer, LENA);
  await signIn(page);
  await expectPage(page, 'Lena Hartwig,');
  return page;
}

async function finishRegistration(page: Page): Promise<void> {
  await press(page, 'Registrierung abschließen');
  await expectPage(page, 'Freischaltcode eingeben');
}

async function enterCode(page: Page, code: string): Promise<void> {
  await field(page).fill(code);
  await press(page, 'Freischalten');
}

/**
 * Asks the insurer anew at each call, so after a replacement it gives the code of the new letter.
 * The `!` only calms the compiler and checks nothing when the test runs.
 */
const letterTo = (insurer: Insurer) => insurer.world.codeFor(LENA.eMail)!;
/**
 * Raises the first digit by one and lets 9 become 0: "12345678" turns into "22345678", "91234567"
 * into "01234567". The result keeps its length and always differs from the code, as long as that
 * starts with a digit.
 */
const withOtherDigit = (code: string) => code.replace(/^./, digit => `${(Number(digit) + 1) % 10}`);

async function expectSuccess(page: Page): Promise<void> {
  // The outlet is found by the text inside it. Once the message is closed the filter finds
  // nothing, which is what the count of 0 waits for.
  const message = page.locator('app-toast-outlet').filter({ hasText: SUCCESS });
  await message.getByRole('button', { name: 'schließen' }).click();
  await expect(message).toHaveCount(0);
}

/** Until the contract has been read, the app asks for patience. */
async function expectContract(page: Page): Promise<void> {
  // Both steps are repeated together, since a click made too early does not open the contract.
  // Their short limits matter: a step that waited long for its element would leave no time for
  // another round.
  await expect(async () => {
    await page.getByRole('button', { name: /Verträge und Tarife/ }).click({ timeout: 1000 });
    await expect(page.locator('app-main-contract').getByText('Komfort 300')).toBeVisible({ timeout: 1000 });
  }).toPass();
}

test('the code from the letter opens the contracts, and leads back to their tab', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await openTab(page, 'Vertrag');
  await press(page, /Verträge und Tarife/);
  await finishRegistration(page);
  await expectAccessible(page);
  await enterCode(page, withOtherDigit(letterTo(insurer)));
  await expect(page.getByText('Der Freischaltcode ist falsch.')).toBeVisible();

  // Held back before the right code is entered, as the notice about loading could otherwise be
  // gone before it is looked for.
  const contracts = insurer.change('GET health-contracts', { hang: true });
  await enterCode(page, `${letterTo(insurer)} `); // pasted
  await goOnWithoutMails(page);
  await expect(page.getByText('Wir laden Ihren Vertrag.')).toBeVisible();
  await expectSuccess(page);
  await expectAccessible(page);
  // The message of success was closed while the contracts were still loading. Only their arrival
  // ends the waiting page and leads to the tab where the way began.
  contracts.lift();
  await expectPage(page, 'Vertrag');
  await expect(page).toHaveURL(/\/tabs\/contract$/);
  await expectContract(page);
});

test('who wanted a certificate is led on to the certificates', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await openTab(page, 'Vertrag');
  await press(page, /Bescheinigungen und Formulare/);
  await finishRegistration(page);
  await enterCode(page, letterTo(insurer));
  await goOnWithoutMails(page);
  await expect(page).toHaveURL(/\/tabs\/contract\/request-certificate$/);
});

test('who wanted the letters in the app is asked for the consent next', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await openTab(page, 'Postfach');
  // Leads straight to the page for the code, without the button that finishes the registration
  // elsewhere.
  await press(page, 'Empfang jetzt aktivieren');
  await expectPage(page, 'Freischaltcode eingeben');
  await enterCode(page, letterTo(insurer));
  await goOnWithoutMails(page);
  await expectPage(page, 'Digitale Post empfangen');
  // Going back from the consent must lead to the postbox, not to the code that has already been
  // used.
  await page.evaluate('heltravaPreview.back()');
  await expectPage(page, 'Postfach');
});

// Two ways in which an open page can learn of an activation made elsewhere; both must end in the
// same success.
for (const { how, finish } of [
  { how: 'the used code is entered', finish: (page: Page) => enterCode(page, '12345678') },
  { how: 'another one is asked for', finish: (page: Page) => press(page, 'Ich habe keinen Freischaltcode') },
]) {
  test(`the web mailbox notices that the phone was faster when ${how}`, async ({ open, insurer }) => {
    const page = await open('mailbox');
    await signInToMailbox(page, insurer, LENA.eMail);
    await press(page, 'Ok');
    await finishRegistration(page);
    // Raised while the page for the code is already open, so the page cannot know of it until its
    // next call.
    insurer.world.account(LENA.eMail).level = '2';
    await finish(page);
    await expectSuccess(page);
    await goOnWithoutMails(page);
    await expectPage(page, 'Lena Hartwig,');
    await openTab(page, 'Vertrag');
    await expectContract(page);
  });
}

test('the phone signs in anew when the mailbox was faster, and nobody notices', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await finishRegistration(page);
  insurer.world.account(LENA.eMail).level = '2';
  // Holds the new login that the app makes by itself when it finds the account already activated.
  // The code typed next is not taken from the letter, and still nobody may see a refusal.
  const login = insurer.change('POST auth', { hang: true });
  await enterCode(page, '12345678');
  await expect.poll(() => login.used).toBe(1);
  // Returning to the app, it asks whether the session still lives.
  await page.evaluate('heltravaPreview.pause()');
  // The login is still held at this moment, so the app returns in the middle of it and must reach
  // success nevertheless.
  await page.evaluate('heltravaPreview.resume()');
  login.lift();
  await expectSuccess(page);
  await goOnWithoutMails(page);
  await expectPage(page, 'Lena Hartwig,');
  await openTab(page, 'Vertrag');
  await expectContract(page);
});

test('a lost letter is replaced, and the old code is not taken any more', async ({ open, insurer, page }) => {
  // Installed before the app is opened, so that its timers follow the clock which is moved forward
  // later. The steps go on with this `page` and not with the one that `openPhone` returns, so both
  // have to be the same.
  await page.clock.install();
  await openPhone(open, insurer);
  await finishRegistration(page);
  await press(page, 'Ich habe keinen Freischaltcode');
  // The code sent before is still valid. Whoever waits for it in vain learns whom to ask.
  await expect(page.getByText('noch keinen Freischaltcode erhalten? Dann wenden Sie sich')).toBeVisible();
  await expectPage(page, 'Kontakt');
  await expectAccessible(page);
  await press(page, 'schließen');
  await expectPage(page, 'Freischaltcode eingeben');

  insurer.world.account(LENA.eMail).codes = {}; // the insurer has given it up
  // Fails once only, so the try that the app makes by itself finds a normal answer.
  insurer.change('POST reqauthlevel', { status: 503, code: '850' }, { times: 1 });
  await press(page, 'Ich habe keinen Freischaltcode');
  const failure = page.getByText('(Fehlercode 850)');
  await expect(failure).toBeVisible();
  await page.clock.fastForward('00:05'); // then the app tries again by itself
  await expect(page.getByText('Der Freischaltcode ist unterwegs.')).toBeInViewport();
  await expect(failure).toHaveCount(0);
  await expectAccessible(page);
  await field(page).fill(letterTo(insurer));
  // Even the right code leaves the button disabled here. The page has to be left and opened again
  // before the code can be sent, as the next steps do.
  await expect(page.getByRole('button', { name: 'Freischalten', exact: true })).toBeDisabled();

  await page.evaluate('heltravaPreview.back()');
  await expectPage(page, 'Lena Hartwig,');
  await finishRegistration(page);
  await expect(field(page)).toHaveValue('');
  await enterCode(page, letterTo(insurer));
  await expectSuccess(page);
});

test('who leaves after the third wrong code learns that a new letter comes', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await finishRegistration(page);
  // With one try left, the next wrong code is the last, and the two before it need not be entered.
  insurer.world.account(LENA.eMail).codes.activation!.triesLeft = 1;
  const answer = insurer.change('POST confirmauthlevel', { hang: true });
  await enterCode(page, withOtherDigit(letterTo(insurer)));
  // The code must have reached the insurer before the person leaves, for the answer has to come
  // when the page is already gone.
  await expect.poll(() => answer.used).toBe(1);
  await page.evaluate('heltravaPreview.back()');
  await expectPage(page, 'Lena Hartwig,');
  answer.lift();
  await expect(page.getByText('Ein neuer Freischaltcode ist per Post an Sie unterwegs.')).toBeVisible();
});

test('too many wrong codes are answered with a new letter', async ({ open, insurer }) => {
  const page = await openPhone(open, insurer);
  await finishRegistration(page);
  const firstCode = letterTo(insurer);
  // The same wrong code three times, each with its own answer: simply wrong, one try left, new
  // letter. It is made from the first code, which was read before any replacement.
  for (const answer of ['Der Freischaltcode ist falsch.', 'Sie haben noch einen Versuch', 'Ein neuer Freischaltcode ist per Post']) {
    await enterCode(page, withOtherDigit(firstCode));
    await expect(page.getByText(answer)).toBeVisible();
  }
  await expect(page.getByText('Der Freischaltcode ist unterwegs.')).toBeVisible();
  await expect(page.getByRole('alert').filter({ hasText: 'zu oft falsch eingegeben' })).toBeVisible();
  // One letter was asked for in the whole test, and as a repeated one; the insurer receives the
  // flag as a text, not as a boolean.
  expect(insurer.requests('POST reqauthlevel').map(({ body }) => body.erneut_anfordern)).toEqual(['true']);
  await press(page, 'schließen');
  await expectPage(page, 'Lena Hartwig,');
});
