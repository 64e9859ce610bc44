/*
 * Follows the consents through the pages that ask for them: contract documents by e-mail after an
 * activation, and the company scheme's statement and the digital postbox in the menu. enter brings
 * a person into the app on a phone or in the web mailbox, and activate goes on from there to the
 * question about e-mails. The tests then hold back, refuse or lose single calls and check that the
 * pages claim only what is known. Most changes have to be in place before the step whose call they
 * are to meet, so their position in a test matters.
 */
import { Page } from '@playwright/test';
import { expectQuestionAboutMails } from './contract-mails';
import { FAILED_CALL, Insurer, Mode, expect, expectAccessible, expectMessage, test } from './journey';
import { signIn as signInToMailbox } from './mailbox-login';
import { openFromMenu } from './menu';
import { press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';
import { entries } from './timeline-page';

const PAUL = { eMail: 'paul.neumann@example.org', name: 'Paul Neumann' };
const LENA = { eMail: 'lena.hartwig@example.org', name: 'Lena Hartwig' };
const TARIK = { eMail: 'tarik.yilmaz@example.org', name: 'Tarik Yilmaz' };
/**
 * registerPhone gets this plain name, while the home page greets her as "Dr. Sofia von Berg,".
 */
const SOFIA = { eMail: 'sofia.berg@example.org', name: 'Sofia Berg' };

/** Alone: while one page gives way to the next, both are there. */
const expectPage = (page: Page, title: string) => expect(page.getByRole('heading', { level: 1 })).toHaveText([title]);

async function enter(open: (site: Mode) => Promise<Page>, insurer: Insurer, mode: Mode, who: typeof PAUL): Promise<Page> {
  const page = await open(mode);
  if (mode === 'phone') {
    await registerPhone(page, insurer, who);
    await signIn(page);
  } else {
    await signInToMailbox(page, insurer, who.eMail);
    await press(page, 'Ok');
  }
  return page;
}

/** Until the question about contract documents by e-mail. */
async function activate(page: Page, insurer: Insurer, { eMail }: typeof PAUL): Promise<void> {
  await press(page, 'Registrierung abschließen');
  await expectPage(page, 'Freischaltcode eingeben');
  // The code is looked up only after the page has asked for it, since the account must have one by
  // then.
  await page.getByRole('textbox', { name: 'Freischaltcode' }).fill(insurer.world.account(eMail).codes.activation!.value);
  await press(page, 'Freischalten');
  await expectQuestionAboutMails(page);
}

/** The certificates wait for the contracts, which do not come before they are lifted. */
async function activateForCertificate(open: (site: Mode) => Promise<Page>, insurer: Insurer) {
  const page = await enter(open, insurer, 'phone', LENA);
  await page.getByRole('navigation').getByRole('button', { name: 'Vertrag' }).click();
  await press(page, /Bescheinigungen und Formulare/);
  // This has to stand before the activation, so that no contracts can arrive while the question
  // about e-mails is open. The caller gets the handle to lift it.
  const contracts = insurer.change('GET health-contracts', { hang: true });
  await activate(page, insurer, LENA);
  return { page, contracts };
}

test('nobody finds the box for contract documents by e-mail ticked by the person before', async ({ open, insurer }) => {
  const page = await enter(open, insurer, 'phone', PAUL);
  await activate(page, insurer, PAUL);
  await expectAccessible(page);
  await page.getByRole('checkbox').check();
  await press(page, 'Abschließen');
  await expectPage(page, 'Paul Neumann,');
  await press(page, 'menü');
  await press(page, 'Abmelden');
  await press(page, 'Ja');
  await press(page, 'Heltrava öffnen');

  // Lena gets Paul's devices, so she can sign in on the same phone without registering it. Only
  // then could anything be left over from him.
  insurer.seed({ accounts: { [LENA.eMail]: { devices: insurer.world.account(PAUL.eMail).devices } } });
  // With the content service silent, the text of the consent has to appear without its answer. The
  // check of silence.used further down proves that the service was really asked.
  const silence = insurer.change('GET articlebypath/*', { hang: true });
  const address = page.getByRole('textbox', { name: 'E-Mail-Adresse' });
  await address.click();
  await address.fill(LENA.eMail);
  await signIn(page);
  await activate(page, insurer, LENA);
  await expect(page.getByText('Mit dieser Einwilligung nutze ich das Angebot der Valdoria')).toBeVisible();
  await expect(page.locator('app-consent-evk').getByText(LENA.eMail)).toBeVisible();
  await expect(page.getByRole('checkbox')).not.toBeChecked();
  await press(page, 'Abschließen');
  await expectPage(page, 'Lena Hartwig,');
  expect(silence.used).toBeGreaterThan(0);
  // Only Paul ticked the box, so only his address may arrive. Lena's "Abschließen" with an empty
  // box sends no consent.
  expect(insurer.requests('POST customer-consents/evk').map(({ body }) => body.email)).toEqual([PAUL.eMail]);
});

test('a double tap on the X skips the question, but not the wait for the certificates', async ({ open, insurer }) => {
  const { page, contracts } = await activateForCertificate(open, insurer);
  const title = page.getByRole('heading', { level: 1 });
  const message = page.locator('app-plain-toast');
  await expect(message).toBeVisible();
  // The message must not cover the title: if it starts at 50 and is 60 high, the title may begin
  // at 110 at the earliest. The block repeats while the layout moves, and also when an element has
  // no box yet, because reading null throws.
  await expect(async () => {
    const { y, height } = (await message.boundingBox())!;
    expect((await title.boundingBox())!.y).toBeGreaterThanOrEqual(y + height);
  }).toPass();

  // The second click may hit whatever follows the question. It must not end the wait, which is why
  // the message is expected before the contracts are lifted.
  await page.locator('app-consent-evk').getByRole('button', { name: 'schließen', exact: true }).dblclick();
  await expectMessage(page, 'Wir laden Ihren Vertrag.');
  contracts.lift();
  await expect(page).toHaveURL(/\/tabs\/contract\/request-certificate$/);
});

test('the keyboard goes on at the title when the form has gone', async ({ open, insurer }) => {
  const { page } = await activateForCertificate(open, insurer);
  // The pressed button disappears together with its form, so the focus needs a new place. The
  // contracts stay held back here, which keeps the waiting page in view.
  await page.getByRole('button', { name: 'Abschließen' }).press('Enter');
  await expectMessage(page, 'Wir laden Ihren Vertrag.');
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused();
});

test.describe('Consents in the menu', () => {
  // Only the tests in this block make calls fail. Those above merely leave some unanswered.
  test.use({ provokedError: FAILED_CALL });
  const consent = (page: Page) => page.getByRole('switch', { name: /^Einwilligung/ });

  for (const mode of ['phone', 'mailbox'] as const) {
    test(`the company scheme's statement is accepted once the insurer has said so (${mode})`, async ({ open, insurer }) => {
      const page = await enter(open, insurer, mode, TARIK);
      await openFromMenu(page, 'Benutzerkonto', 'Einwilligungen verwalten');
      await expect(consent(page)).not.toBeChecked();
      await expectAccessible(page);
      // Set after the page has read the consent once, so the refusal meets the reading that
      // follows the grant. It is never lifted: when the page is opened again below, the switch is
      // on although this reading cannot have succeeded.
      const failure = insurer.change('GET customer-consents/dse', { status: 503, code: '150' });
      await consent(page).click();
      await press(page, 'Einwilligung erteilen');

      const closeMessage = () => page.locator('app-toast-outlet').getByRole('button', { name: 'schließen' }).click();
      await expectMessage(page, 'Ihre Einwilligung wurde übermittelt.');
      // The second message is looked for only after the first has been closed.
      await closeMessage();
      await expectMessage(page, 'Ab sofort können Sie Dokumente für Ihre BKV-Verträge einreichen');
      await expect.poll(() => failure.used).toBe(1);
      await expect(consent(page)).toHaveCount(0);

      await openFromMenu(page, 'Benutzerkonto', 'Einwilligungen verwalten');
      await consent(page).click();
      const question = page.getByRole('dialog', { name: 'Einwilligung widerrufen?' });
      await expect(question).toBeVisible();
      // A phone goes back through the preview's own function, the mailbox through Escape. Either
      // way the question must close as a "no": the switch stays on and no DELETE is sent.
      await (mode === 'phone' ? page.evaluate('heltravaPreview.back()') : page.keyboard.press('Escape'));
      await expect(question).toBeHidden();
      await expect(consent(page)).toBeChecked();
      expect(insurer.requests('DELETE customer-consents/dse')).toEqual([]);
    });
  }

  test('nobody is told that the postbox is missing before that is known', async ({ open, insurer }) => {
    insurer.world.account(MARA.eMail).consents.postbox = false;
    // Both this and the missing consent have to be set before the login, which already reads the
    // postbox consent.
    const reading = insurer.change('GET customer-consents/evk-postfach', { hang: true });
    const page = await enter(open, insurer, 'phone', MARA);
    const offer = page.getByRole('button', { name: 'Freischalten' });
    await expect(page.getByRole('button', { name: /^Postfach Es gibt/ })).toBeVisible();
    // A count of zero also holds on a page that is still empty, so the tile of the postbox is
    // awaited first. The list of entries serves the same purpose for the hint below.
    await expect(offer).toHaveCount(0);
    const tab = (name: string) => page.getByRole('navigation').getByRole('button', { name });
    const hint = page.getByText('Wussten Sie schon, dass Sie auch Post');
    await tab('Postfach').click();
    await expect(entries(page).first()).toBeVisible();
    await expect(hint).toHaveCount(0);
    reading.lift();
    await expect(hint).toBeVisible();
    await tab('Startseite').click();
    await expect(offer).toBeVisible();
  });

  test('the postbox page reads what the login could not, and whoever leaves it can use the menu', async ({ open, insurer }) => {
    const failure = insurer.change('GET customer-consents/evk-postfach', { status: 503, code: '150' });
    const page = await enter(open, insurer, 'phone', MARA);
    await expect(page.locator('app-toast-outlet')).toContainText('(1)');
    // The number of attempts during the login is not fixed, so it is remembered and the page only
    // has to add to it.
    const readAtLogin = failure.used;
    await openFromMenu(page, 'Benutzerkonto', 'Einwilligungen verwalten');
    await expect(page.getByRole('heading', { name: 'Einwilligung digitales Postfach' })).toBeVisible();
    await expect.poll(() => failure.used).toBeGreaterThan(readAtLogin);
    // The renewed failure must not raise the figure. Without an answer the page shows no switch at
    // all, rather than one that is off.
    await expect(page.locator('app-toast-outlet')).toContainText('(1)');
    await expect(consent(page)).toHaveCount(0);
    await page.evaluate('heltravaPreview.back()');
    failure.lift();
    await press(page, 'Einwilligungen verwalten');
    await expect(consent(page)).toBeChecked();
    // Whether somebody has read it or not
    await expect(page.locator('app-plain-toast')).toHaveCount(0);

    const revoking = insurer.change('DELETE customer-consents/postfach', { hang: true });
    await consent(page).click();
    await press(page, 'Widerrufen');
    // The revocation must be on its way before the page is left, or going back might prevent it
    // instead of overtaking it.
    await expect.poll(() => revoking.used).toBe(1);
    await page.evaluate('heltravaPreview.back()');
    await press(page, 'Weitere Einstellungen');
    revoking.lift();
    await expectMessage(page, 'Ab sofort erhalten Sie Ihre Dokumente wieder per Post');
    // The late answer brings its message to the page where the user is now, and must not take her
    // away from it.
    await expect(page.getByRole('heading', { name: 'Voreinstellungen ändern' })).toBeVisible();
  });

  test('who has two kinds of contracts chooses, and finds the way back', async ({ open, insurer }) => {
    const page = await enter(open, insurer, 'phone', SOFIA);
    await openFromMenu(page, 'Benutzerkonto', 'Einwilligungen verwalten');
    await expectAccessible(page);
    await press(page, /Datenschutzerklärung/);
    await expect(consent(page)).not.toBeChecked();
    await page.getByRole('button', { name: 'zurück' }).last().click();
    // Back at the choice between the two consents there is no switch, so the one found next
    // belongs to the postbox.
    await expect(consent(page)).toHaveCount(0);

    await press(page, /digitales Postfach/);
    await expect(consent(page)).toBeChecked();
    await consent(page).press('Space');
    await press(page, 'Widerrufen');
    await expectMessage(page, 'Ab sofort erhalten Sie Ihre Dokumente wieder per Post');
    await expectPage(page, 'Dr. Sofia von Berg,');
    expect(insurer.requests('DELETE customer-consents/postfach')).toHaveLength(1);
  });

  test('who never gets the answer is told all the same where the letters arrive from now on', async ({ open, insurer }) => {
    const page = await enter(open, insurer, 'phone', MARA);
    await openFromMenu(page, 'Benutzerkonto', 'Einwilligungen verwalten');
    // No limit is given, so each answer to the revocation is lost and the message has to come
    // without one.
    const revoking = insurer.change('DELETE customer-consents/postfach', { drop: 'answer' });
    await consent(page).click();
    await press(page, 'Widerrufen');
    await expectMessage(page, 'Ab sofort erhalten Sie Ihre Dokumente wieder per Post');
    expect(revoking.used).toBeGreaterThan(0);
    await openFromMenu(page, 'Benutzerkonto', 'Einwilligungen verwalten');
    await expect(consent(page)).not.toBeChecked();
    // The insurer did carry out the revocation; only its answer was lost. So what the user was
    // told is true.
    expect(insurer.world.account(MARA.eMail).consents.postbox).toBe(false);
  });
});
