/*
 * Walks through the pages on which partners present their offers, on the phone and in the web
 * mailbox. openHealthTab signs in as the mode requires and ends on the first list. From there
 * visit opens one partner, runs the check it was given and returns to the same list, so that the
 * next visit can start. A second test follows the ways out of the mailbox into a new window.
 */
import { Page } from '@playwright/test';
import { FAILED_CALL, Insurer, Mode, expect, expectAccessible, test } from './journey';
import { signIn as signInToMailbox } from './mailbox-login';
import { press } from './pdf-submission';
import { registerPhone, signIn } from './registered-phone';

/** Everything is offered to her. */
const SOFIA = { eMail: 'sofia.berg@example.org', name: 'Dr. Sofia Berg' };

/** The titles of the pages that offer the partners */
const HUB = 'Immer an Ihrer Seite';
const CONSULTATION = 'Medizinische Beratung';

/**
 * Exact, because the title of another page could contain the name that is looked for.
 */
const title = (page: Page, name: string) => page.getByRole('heading', { level: 1, name, exact: true });

async function openHealthTab(page: Page, insurer: Insurer, mode: Mode): Promise<void> {
  if (mode === 'phone') {
    await registerPhone(page, insurer, SOFIA);
    await signIn(page);
  } else {
    // In the mailbox a dialog follows the login and has to be confirmed before the tab can be
    // pressed.
    await signInToMailbox(page, insurer, SOFIA.eMail);
    await press(page, 'Ok');
  }
  await press(page, 'Gesundheit');
  await expect(title(page, HUB)).toBeVisible();
}

/** Pictures that did not come, icons that do not exist, and texts that were never written or filled in. */
function findGaps(): string[] {
  // The browser receives only the source of this function, so nothing outside its body can be used
  // here. A picture that is still loading counts as a gap too, which is why the caller polls until
  // the list is empty.
  const pictures = [...document.images].filter(({ complete, naturalWidth }) => !complete || !naturalWidth).map(({ src }) => src);
  // An icon whose target is missing draws nothing, so its box has no width. Hidden icons have none
  // either and are sorted out first.
  const icons = [...document.querySelectorAll('use')].filter(icon => icon.checkVisibility() && !icon.getBBox().width);
  // A line such as "Hallo undefined" adds the entry "undefined". Without any hit, match returns
  // null, hence the empty list.
  const texts = document.body.innerText.match(/__\w+|undefined|null|\{\{|&\w+;|<\/?\w+>/g) ?? [];
  return [...pictures, ...icons.map(icon => icon.getAttribute('href')!), ...texts];
}

/** What a journey does on the page of a partner, between opening it and going back to where it was offered. */
async function visit(page: Page, offer: RegExp, partner: string, parent: string, look: () => Promise<void>): Promise<void> {
  await page.getByRole('button', { name: offer }).click();
  await expect(title(page, partner)).toBeVisible();
  // Both pages can stand side by side during the move, and look would then judge the two together.
  await expect(title(page, parent)).toBeHidden();
  await look();
  await press(page, 'zurück');
  await expect(title(page, parent)).toBeVisible();
  await expect(title(page, partner)).toBeHidden();
}

// The browser reports the gateway's word that a code was sent as a failed call.
test.use({ provokedError: FAILED_CALL });

for (const mode of ['phone', 'mailbox'] as const) {
  test(`${mode}: presents every partner, and leads back to where it was offered`, async ({ open, insurer }) => {
    const page = await open(mode);
    // Takes the partner now and returns the check, which visit runs once the page is open.
    const inspect = (partner: string) => async () => {
      await expect(page).toHaveTitle(`${partner} – Heltrava`);
      await expect.poll(() => page.evaluate(findGaps)).toEqual([]);
      await expectAccessible(page);
    };
    await openHealthTab(page, insurer, mode);
    // Each pair holds how the button's name begins and the full title of the page behind it. The
    // two can differ.
    for (const [offer, partner] of [
      [/^Qarn/, 'Qarn'],
      [/^Valdoria Brimsola/, 'Valdoria Brimsola'],
      [/^terravine/, 'Terravine'],
      [/^Valdoria Drevon/, 'Drevon'],
      [/^MELVARA/, 'Melvara'],
      [/^Lornaq/, 'Lornaq'],
      [/^Tzor/, 'Tzor'],
      [/^Fepo/, '#teamfepo'],
    ] as const) {
      await visit(page, offer, partner, HUB, inspect(partner));
    }
    await press(page, CONSULTATION);
    await visit(page, /^Videosprechstunde/, 'Kalvido', CONSULTATION, inspect('Kalvido'));
    await visit(page, /^Gesundheitstelefon/, 'Gesundheitstelefon', CONSULTATION, inspect('Gesundheitstelefon'));
  });
}

test('opens on the web what cannot start in the web mailbox', async ({ open, insurer }) => {
  const page = await open('mailbox');
  // Set on the context because a route of the page would not cover the first request of a new
  // window. Every partner address is answered here, so the test needs no network for them.
  await page.context().route('https://*.example/**', route => route.fulfill({ body: 'A partner' }));
  const expectOutside = async (address: string, act: () => Promise<void>) => {
    // Listening starts before the action, or a window that opens quickly would be missed.
    const opened = page.waitForEvent('popup');
    await act();
    const outside = await opened;
    await expect(outside).toHaveURL(address);
    await outside.close();
  };
  await openHealthTab(page, insurer, 'mailbox');
  await visit(page, /^Valdoria Drevon/, 'Drevon', HUB, () =>
    expectOutside('https://www.valdoria.example/drevon', () => press(page, 'Drevon')),
  );
  await visit(page, /^Lornaq/, 'Lornaq', HUB, () =>
    expectOutside('https://www.valdoria.example/lornaq-gutschein', () => page.getByRole('link', { name: 'Gutscheincode' }).click()),
  );
  await press(page, CONSULTATION);
  await visit(page, /^Videosprechstunde/, 'Kalvido', CONSULTATION, async () => {
    // The focus has to rest on the title first, since a single Tab from there must reach the link
    // that Enter opens.
    await expect(title(page, 'Kalvido')).toBeFocused();
    await page.keyboard.press('Tab');
    await expectOutside('https://www.kalvido.example/', () => page.keyboard.press('Enter'));
  });
});
