/*
 * Follows the way to the health record: from the health tab to the page about it, on to the terms
 * and into the record, with the cases in which this way ends early. Three helpers build on each
 * other: one signs in on the phone or in the mailbox, one goes to the page about the record, one
 * goes on to the terms. Tests set a failure or a delay once the steps that must succeed are done,
 * and read the insurer's list of requests to see what was really called. One test needs no browser
 * page and checks the policy for loading films.
 */
import { Page } from '@playwright/test';
import settings from '../deployments/local.json' with { type: 'json' };
import { openPolicy } from '../scripts/build.mjs';
import { goOnWithoutMails } from './contract-mails';
import { FAILED_CALL, Insurer, Mode, TIME_TO_READ, expect, expectAccessible, expectMessage, test } from './journey';
import { signIn as signInToMailbox } from './mailbox-login';
import { press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';

test.use({ provokedError: FAILED_CALL });

const LENA = { eMail: 'lena.hartwig@example.org', name: 'Lena Hartwig' };

const accept = (page: Page) => page.getByRole('switch', { name: 'Ich akzeptiere die Nutzungsbedingungen' });
const next = (page: Page) => page.getByRole('button', { name: 'Weiter' });
const film = (page: Page) => page.locator('video');

/** Alone: while one page gives way to the next, both are there. */
const expectPage = (page: Page, title: string) => expect(page.getByRole('heading', { level: 1 })).toHaveText([title]);

/** From any page with the tab bar to what tells about the record. */
async function readAboutRecord(page: Page): Promise<void> {
  // Looked up inside the tab bar, because the name is matched as a part and buttons such as
  // 'Gesundheitstelefon' on the page would fit as well.
  await page.getByRole('navigation').getByRole('button', { name: 'Gesundheit' }).click();
  // The pattern accepts the name with and without a space after the hyphen.
  await press(page, /Gesundheits-\s*Akte/);
  await expectPage(page, 'Gesundheitsakte');
}

/**
 * Needs a person who is offered the registration and whose account is activated; otherwise another
 * page comes in place of the terms.
 */
async function openTerms(page: Page): Promise<void> {
  await readAboutRecord(page);
  await press(page, 'Jetzt registrieren');
  await expectPage(page, 'Nutzungsbedingungen');
}

/**
 * Ends on the home page in both modes. The phone has to be registered before the sign-in, while
 * the mailbox has its own login and a message to confirm.
 */
async function enter(open: (site: Mode) => Promise<Page>, insurer: Insurer, mode: Mode = 'phone'): Promise<Page> {
  const page = await open(mode);
  if (mode === 'phone') {
    await registerPhone(page, insurer, MARA);
    await signIn(page);
  } else {
    await signInToMailbox(page, insurer, MARA.eMail);
    await press(page, 'Ok');
  }
  await expectPage(page, 'Mara Albrecht,');
  return page;
}

test('Mara accepts the terms, opens her record and comes back from it', async ({ open, insurer }) => {
  const page = await enter(open, insurer);
  await openTerms(page);
  await expect(next(page)).toBeDisabled();
  await accept(page).check();
  await next(page).click();
  await press(page, 'Akte verlassen');
  await expectPage(page, 'Immer an Ihrer Seite');
  expect(insurer.requests('POST oauth')).toHaveLength(1);
  // Polled, because the second call may still be on its way when the page is already shown.
  await expect.poll(() => insurer.requests('POST auth').length).toBe(2);
});

test('whoever is led away from the terms because the record does not open reads so there, and nowhere else', async ({
  open,
  insurer,
  page,
}) => {
  // Installed before the app starts, so that the time for which the message is shown can be
  // skipped below.
  await page.clock.install();
  await enter(open, insurer);
  await openTerms(page);
  // Set when the terms are already open, so the failure strikes just the opening of the record.
  insurer.change('POST createoauthidtoken', { status: 500 });
  await accept(page).check();
  await next(page).click();
  await expectPage(page, 'Immer an Ihrer Seite');
  const failure = page.getByText('Die Gesundheitsakte konnte nicht geöffnet werden.');
  await expect(failure).toBeVisible();
  // Lets the time to read the message pass first. After that it must not follow the person to
  // another tab.
  await page.clock.fastForward(TIME_TO_READ);
  await page.getByRole('navigation').getByRole('button', { name: 'Vertrag' }).click();
  await expect(failure).toHaveCount(0);
});

test('whoever learns on the way that there is no record for them is led to what there is', async ({ open, insurer }) => {
  const page = await enter(open, insurer);
  await openTerms(page);
  insurer.world.account(MARA.eMail).healthRecord.allowed = false;
  // The new answer is held back, so after the reload the app still leads to the terms, as it does
  // not know yet that the record is no longer allowed.
  const status = insurer.change('GET customers/e-health-record-status', { hang: true });
  await page.reload();
  await signIn(page);
  await openTerms(page);
  // Awaited from before the answer is released; started afterwards, it could miss the response and
  // wait in vain.
  const answer = page.waitForResponse(/e-health-record-status/);
  status.lift();
  await answer;
  await page.getByRole('button', { name: 'zurück' }).click();
  // The page about the record would be the usual step back, but it no longer applies, so the way
  // leads to the health page.
  await expectPage(page, 'Immer an Ihrer Seite');
  await expect(page.getByRole('button', { name: 'Gesundheitstelefon' })).toBeVisible();
});

test('in the web mailbox, "Jetzt registrieren" tells where the record opens', async ({ open, insurer }) => {
  const page = await enter(open, insurer, 'mailbox');
  await readAboutRecord(page);
  await press(page, 'Jetzt registrieren');
  await expect(page.getByText('Die Gesundheitsakte öffnen Sie in der Heltrava auf Ihrem Smartphone.')).toBeVisible();
  await expectPage(page, 'Gesundheitsakte');
});

test('a phone without the record tells so before the terms, and whoever accepts them there stays signed in', async ({ open, insurer }) => {
  const page = await enter(open, insurer);
  // Changing the device loads the page anew. The wait for that load is set up in the same step, so
  // that a quick one is not missed, and the sign-in follows because the session is gone.
  await Promise.all([page.waitForEvent('load'), page.evaluate('heltravaPreview.device({ healthRecord: false })')]);
  await signIn(page);
  await readAboutRecord(page);
  await press(page, 'Jetzt registrieren');
  await expectMessage(page, 'Bitte installieren Sie das neueste Update');
  await expectPage(page, 'Gesundheitsakte');

  // Nothing on the page leads there.
  await page.evaluate(() => {
    // Changing the address this way raises no event of its own, so the one that tells the router
    // about it is sent by hand.
    history.pushState({}, '', '/tabs/health/ega-consent');
    dispatchEvent(new PopStateEvent('popstate', { state: {} }));
  });
  await accept(page).check();
  await next(page).click();
  await expectPage(page, 'Immer an Ihrer Seite');
  await expectMessage(page, 'Bitte installieren Sie das neueste Update');
  // The menu with 'Abmelden' proves that the failed way into the record has not ended the session.
  await press(page, 'menü');
  await expect(page.getByRole('button', { name: 'Abmelden' })).toBeVisible();
  // Neither kind of request may have gone out: the phone's lack of the record is known before any
  // token is needed.
  expect([...insurer.requests('POST createoauthidtoken'), ...insurer.requests('POST oauth')]).toEqual([]);
});

test('Lena is led over the activation to terms that the person before her has accepted, and finds them open', async ({ open, insurer }) => {
  const page = await enter(open, insurer);
  await openTerms(page);
  await accept(page).check();
  await press(page, 'zurück');
  await expectPage(page, 'Gesundheitsakte');
  await press(page, 'Jetzt registrieren');
  // The acceptance outlives leaving the terms for the same person, whether by going back or by
  // closing. This makes the unchecked switch at the end mean something.
  await expect(accept(page)).toBeChecked();
  await press(page, 'schliessen');
  await expectPage(page, 'Gesundheitsakte');
  await press(page, 'menü');
  await press(page, 'Abmelden');
  await press(page, 'Ja');
  await press(page, 'Heltrava öffnen');

  // The devices of the first account are given to the second, so that its owner can sign in on
  // this phone without registering it.
  insurer.seed({ accounts: { [LENA.eMail]: { devices: insurer.world.account(MARA.eMail).devices } } });
  const address = page.getByRole('textbox', { name: 'E-Mail-Adresse' });
  await address.click();
  await address.fill(LENA.eMail);
  await signIn(page);
  await expectPage(page, 'Lena Hartwig,');
  await readAboutRecord(page);
  await press(page, 'Jetzt registrieren');
  await expect(page.getByRole('heading', { name: 'Abschluss der Registrierung notwendig' })).toBeVisible();
  await expectAccessible(page);
  await press(page, 'Registrierung abschließen');
  // The code is read from the insurer's data, as it would otherwise reach the person outside the
  // app.
  await page.getByRole('textbox', { name: 'Freischaltcode' }).fill(insurer.world.account(LENA.eMail).codes.activation!.value);
  await press(page, 'Freischalten');
  await goOnWithoutMails(page);
  // After the activation the app goes on to the terms that were asked for before it, not to the
  // home page.
  await expectPage(page, 'Nutzungsbedingungen');
  await expect(page.getByText('Die Akte gehört Ihnen.')).toBeVisible();
  // The acceptance belonged to the person who has signed out and must not pass to the next one on
  // the same phone.
  await expect(accept(page)).not.toBeChecked();
});

test('the film about the record plays', async ({ open, insurer }) => {
  const page = await enter(open, insurer);
  await readAboutRecord(page);
  await film(page).evaluate((video: HTMLVideoElement) => video.play());
  // A position beyond 0 shows that the film really runs and was not just asked to.
  await expect.poll(() => film(page).evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0);
});

test('the page may load films from their host, and nothing else', () => {
  const egaOnboarding = { ...settings.texts.egaOnboarding, teaserVideoURL: 'https://filme.example/akte.mp4' };
  const policy = openPolicy("img-src 'self'; media-src 'self'", { ...settings, texts: { ...settings.texts, egaOnboarding } });
  expect(policy).toBe("img-src 'self'; media-src 'self' https://filme.example");
});

test('terms that cannot be read cannot be accepted, and are read again', async ({ open, insurer }) => {
  const page = await enter(open, insurer);
  // Narrowed by path, so that the other articles are still delivered and just the terms are lost.
  const loss = insurer.change('GET articlebypath/*', { status: 503 }, { when: ({ path }) => path.endsWith('ega-consent1') });
  await openTerms(page);
  await expect(page.getByText('Die Nutzungsbedingungen konnten nicht geladen werden.')).toBeVisible();
  await expect(accept(page)).toBeDisabled();
  await expect(next(page)).toBeDisabled();
  await expectAccessible(page);

  // Lifting the failure alone changes nothing on the page; the terms are read again when the
  // person asks for it.
  loss.lift();
  await press(page, 'Erneut versuchen');
  await expect(page.getByText('Die Akte gehört Ihnen.')).toBeVisible();
  await accept(page).check();
  await expect(next(page)).toBeEnabled();
});

test('without its film, the page says so and leads on', async ({ open, insurer }) => {
  const page = await enter(open, insurer);
  // Set after the sign-in and before the page with the film is opened. That the terms are still
  // reached shows that the missing film does not block the way.
  insurer.change('GET films/*', { status: 404 });
  await openTerms(page);
  await press(page, 'zurück');
  await expect(page.getByText('Das Video kann gerade nicht abgespielt werden.')).toBeVisible();
});
