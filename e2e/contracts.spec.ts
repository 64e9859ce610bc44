/*
 * Walks through the contract tab in a browser: from its start page over the choice of a person and
 * of a contract to the overview and the tariff details, and back. Each test first shapes the
 * insurer's data or answers, then enters the tab by one shared path that hands back the page
 * together with a locator for each step. From there the tests move by pressing a button inside one
 * step and waiting until that step has gone. The last tests look at the layout with oversized data
 * and at a page that fails while it is drawn.
 */
import { Locator, Page } from '@playwright/test';
import { Insurer, expect, expectAccessible, test } from './journey';
import { MARA, registerPhone, signIn } from './registered-phone';

const HELGA = { eMail: 'helga.winter@example.org', name: 'Helga Winter' };
const SOFIA = { eMail: 'sofia.berg@example.org', name: 'Sofia Berg' };

/** The pages of the contract tab. While one moves in, the former one is still beside it. */
function pagesOf(page: Page) {
  // Locators are looked up anew at each use, so they can be made here before the pages exist, and
  // they still fit after a page was left and entered again.
  return {
    start: page.locator('app-contract-dispatcher'),
    persons: page.locator('app-contract-person-selection'),
    contracts: page.locator('app-contract-contract-selection'),
    overview: page.locator('app-main-contract'),
    details: page.locator('app-tariff-details'),
  };
}

/**
 * Exact, because by default a name matches any heading that contains it. Searching within one area
 * keeps out the heading of a page that is still moving away.
 */
const heading = (area: Locator, name: string) => area.getByRole('heading', { name, exact: true });
/**
 * A string has to be the whole name, while a pattern may match a part of it: 'zurück' fits only a
 * button of just that name, /Details/ also one with more words around it.
 */
const button = (area: Locator, name: string | RegExp) => area.getByRole('button', { name, exact: typeof name === 'string' });

/**
 * Presses a button inside the area and returns once the area is out of the document. Without that
 * wait, the next step could still meet the page that is moving away.
 */
async function leave(area: Locator, by: string | RegExp): Promise<void> {
  // Playwright refuses to click when several elements match, as may happen with /Details/ when
  // more than one tariff is listed. The first in the order of the document is taken.
  await button(area, by).first().click();
  await expect(area).toHaveCount(0);
}

/**
 * Registers and signs in the owner, enters the tab and comes back when its start page has gone.
 * What follows depends on the account: a choice of persons, or at once the overview when there is
 * nothing to choose. Changes to the contracts belong before this call, since the app reads them on
 * the way.
 */
async function openContracts(open: (site: 'phone') => Promise<Page>, insurer: Insurer, owner: typeof MARA) {
  const page = await open('phone');
  await registerPhone(page, insurer, owner);
  await signIn(page);
  await page.getByRole('navigation').getByRole('button', { name: 'Vertrag' }).click();
  const pages = pagesOf(page);
  // Until the contracts have been read, the app asks for patience.
  await expect(async () => {
    // Both limits are short so that one attempt ends soon and toPass can start the next. When the
    // press only brings the request for patience, the start page stays, the second line fails
    // after a second, and the button is pressed again.
    await button(pages.start, /Verträge und Tarife einsehen/).click({ timeout: 1000 });
    await expect(pages.start).toHaveCount(0, { timeout: 1000 });
  }).toPass();
  return { page, ...pages };
}

test('whoever has one contract alone sees all benefits after two taps', async ({ open, insurer }) => {
  const [contract] = insurer.world.account(HELGA.eMail).contracts;
  // The account keeps just the first of its contracts, so neither a person nor a contract has to
  // be chosen.
  insurer.seed({ accounts: { [HELGA.eMail]: { contracts: [contract!] } } });
  const { page, start, overview, details } = await openContracts(open, insurer, HELGA);
  await expect(heading(overview, HELGA.name)).toBeVisible();
  await expect(overview.getByText('69,10 EUR')).toBeVisible();
  await expectAccessible(page);
  await leave(overview, /Details/);
  await expect(heading(details, 'Tarif Zahn Plus*')).toBeVisible();
  await leave(details, 'zurück');

  await button(overview, /Chefarzt/).click();
  await expect(page.getByRole('dialog', { name: /Chefarzt/ })).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Zu den Tarifleistungen' }).click();
  await expect(heading(details, 'Tarif Klinik Privat*')).toBeVisible();
  // The details were opened from the dialog and not through leave, so the wait for the overview to
  // go is written out here.
  await expect(overview).toHaveCount(0);
  await leave(details, 'zurück');
  await leave(overview, 'zurück');
  // With one contract there is no selection to return to; the way back from the overview ends at
  // the start page.
  await expect(start).toBeVisible();
});

test('whoever has several contracts sees what each is about', async ({ open, insurer }) => {
  const { page, persons, contracts, overview, details } = await openContracts(open, insurer, SOFIA);
  await leave(persons, /Sofia von Berg/);
  await leave(contracts, /400100522/);
  await expect(heading(overview, 'Dr. Sofia von Berg')).toBeVisible();
  await expect(overview.getByText('790,80 EUR')).toBeVisible();
  await expect(overview.getByText('402,70 EUR')).toBeVisible();
  await expect(overview.getByRole('img', { name: 'Zelv' })).toBeVisible();
  await expectAccessible(page);

  // The way back ends at the list of contracts, from which the next one is opened without entering
  // the tab again.
  await leave(overview, 'zurück');
  await leave(contracts, /400100533/);
  await leave(overview, /Details/);
  await expect(details.getByText('56 Tage')).toBeVisible();
  await leave(details, 'zurück');

  await leave(overview, 'zurück');
  await leave(contracts, /700200644/);
  // This date is awaited before anything is counted as missing: on a page that is still empty, the
  // two checks for zero below would pass at once.
  await expect(overview.getByText('01.01.2025')).toBeVisible();
  // The text is matched as a part, so an amount such as '402,70 EUR' anywhere in the overview
  // would be found.
  await expect(overview.getByText('EUR')).toHaveCount(0);
  await expect(overview.getByRole('img', { name: 'Zelv' })).toHaveCount(0);
  await leave(overview, /Details/);
  await expect(heading(details, 'Tarif Gesundheitsbudget 600 €*')).toBeVisible();
  await expect(button(details, /bKV-Broschüre/)).toBeVisible();
});

test('a new name shows as soon as the insurer has carried it out', async ({ open, insurer }) => {
  insurer.seed({ accounts: { [MARA.eMail]: { papers: [{ request: '20002', daysAgo: 0, time: '00:00', status: 'BACKOFFICE' }] } } });
  const { person, serviceRequests } = insurer.world.account(MARA.eMail);
  const request = serviceRequests.at(-1)!;
  // The name changes in the insurer's own record of the person, and not before carryOut runs.
  // Until then the overview has to show the former name.
  request.carryOut = () => Object.assign(person, { lastName: 'Neumann' });
  const { page, persons, overview } = await openContracts(open, insurer, MARA);
  await leave(persons, /Mara Albrecht/);
  await expect(heading(overview, 'Mara Albrecht')).toBeVisible();

  insurer.world.moveServiceRequest(request.serviceRequestId, 'FINISHED');
  const message = { body: 'Ihr Name ist geändert', data: { TARGET: 'SERVICE_REQUEST', SERVICE_REQUEST_ID: request.serviceRequestId } };
  // The script is given as text, so the message is written into it as JSON, which reads as an
  // object literal there.
  await page.evaluate(`heltravaPreview.push(${JSON.stringify(message)})`);
  // Nothing is pressed or loaded again between the push and this check; the open overview has to
  // change by itself.
  await expect(heading(overview, 'Mara Neumann')).toBeVisible();
  await leave(overview, 'zurück');
  await expect(button(persons, /Mara Neumann/)).toBeVisible();
  // The other person of the contract keeps the former last name, so the change must not spread to
  // everybody insured.
  await expect(button(persons, /Jonas Albrecht/)).toBeVisible();
});

test('whoever does not want to wait for the premiums goes back', async ({ open, insurer }) => {
  // The request is left without an answer, which keeps the app waiting for as long as the test
  // needs.
  insurer.change('GET health-contracts/*', { hang: true });
  const { page, persons, overview } = await openContracts(open, insurer, MARA);
  await leave(persons, /Jonas Albrecht/);
  const waiting = page.getByText('Bitte warten');
  await expect(waiting).toBeVisible();
  // This is the back button of the phone, not one on the page, so leave does not fit and the
  // checks follow one by one.
  await page.evaluate('heltravaPreview.back()');
  await expect(overview).toHaveCount(0);
  await expect(waiting).toBeHidden();
  await expect(button(persons, /Jonas Albrecht/)).toBeVisible();
});

/** With long words, large amounts and so many benefits in four categories. */
function writeLargeTariff(benefitCount: number) {
  // One benefit stands for all of them; its long words and its amount are what strains the layout.
  const benefit = {
    description: 'Krankenhaustagegeldersatzleistung',
    value: '12.345,67 EUR für Heilpraktikerbehandlungen',
    information: 'Auch für Kinder.',
    imageDisplayType: 'pension',
  };
  // The count is spread over the four categories besides TOP: 60 gives 15 for each, and TOP shows
  // three more. A count that four does not divide is cut down, so 62 gives 15 as well.
  const benefits = Array.from({ length: benefitCount / 4 }, () => benefit);
  return {
    name: 'Krankheitskostenvollversicherung Komfort',
    label: 'Krankheitskostenvollversicherung',
    deductible: 12345.5,
    monthlyPremium: 12345.67,
    tariffDocuments: [{ type: 'T', filename: 'tarif.pdf' }],
    benefitCategories: ['TOP', 'DIGITAL', 'AMBULANT', 'DENTAL', 'HOSPITAL'].map(key => ({
      key,
      label: `Leistungsübersicht ${key}`,
      badge: 'Neu',
      benefits: key === 'TOP' ? benefits.slice(0, 3) : benefits,
    })),
  };
}

/** Texts that reach out of their place, and amounts and dates on more than one line. Runs in the page. */
function findBroken(): string[] {
  // The function is sent to the browser as source text, so it can use nothing from outside its own
  // body. Hidden elements are left out, because they have no layout to judge.
  const shown = (selector: string) => Array.from(document.querySelectorAll<HTMLElement>(selector)).filter(each => each.checkVisibility());
  const parts = shown('ion-content :is(h2, h3, p, dt, dd, span, .value)');
  const isBroken = (part: HTMLElement) => {
    // A range around the content yields a rectangle for each piece of a line. Tops are rounded
    // before they are compared: 120.2 and 120.4 count as one line, 120 and 144 as two, and then
    // the figure is reported as wrapped.
    const lines = document.createRange();
    lines.selectNodeContents(part);
    return part.matches('dd.figures') && new Set(Array.from(lines.getClientRects(), ({ top }) => Math.round(top))).size > 1;
  };
  // One pixel of excess is allowed for rounding: with a width of 200, content of 201 passes and
  // 202 is reported. Inline elements have a client width of 0 and would otherwise be reported
  // whenever they hold text.
  return parts
    .filter(part => part.scrollWidth > part.clientWidth + 1 && part.clientWidth > 0)
    .concat(parts.filter(isBroken))
    .map(part => part.textContent);
}

test('a tariff with long words and many benefits has room in every window', async ({ open, insurer }) => {
  const insuredPerson = { name: MARA.name, dateOfBirth: '14.05.1984', geschlecht: '2', beginPerson: '01.04.2015' };
  const insuredParties = [{ personNumber: 0, insuredPerson, tariffList: [writeLargeTariff(60)] }];
  insurer.change('GET health-contracts', {
    json: [{ contractNumber: '412307856', expired: false, bkvContract: false, monthlyPremiumTotal: 12345.67, insuredParties }],
  });
  const { page, overview, details } = await openContracts(open, insurer, MARA);
  const expectRoom = async () => {
    for (const width of [1920, 768, 640, 390, 320]) {
      await page.setViewportSize({ width, height: 800 });
      // Polled, since the layout may need a moment after the change of size. A failure lists the
      // texts that do not fit and the width.
      await expect.poll(() => page.evaluate(findBroken), `at ${width} px`).toEqual([]);
    }
  };
  await expect(heading(overview, MARA.name)).toBeVisible();
  await expectRoom();
  await leave(overview, /Details/);
  const lastCard = button(details, /HOSPITAL/);
  await lastCard.click();
  await expect(details.locator('app-benefit').last()).toBeVisible();
  await expectRoom();
  // Closed and opened once more, so that the position checked below comes from opening the card
  // and not from the checks of the layout before.
  await lastCard.click();
  await lastCard.click();
  // Below the header of the page
  await expect.poll(async () => (await lastCard.boundingBox())?.y).toBeCloseTo(91, 0);
});

test.describe('when the contract cannot be drawn', () => {
  test.use({ provokedError: /Not drawn/ });

  test('the app says so once, and back and tabs lead away', async ({ open, insurer }) => {
    const { page, persons, overview } = await openContracts(open, insurer, MARA);
    // Replaced in the running page, after the contracts were entered, so everything up to the
    // choice of a person is drawn as usual. Loading the page anew would undo it.
    await page.evaluate(() => {
      const { createElement } = document;
      document.createElement = (name: string) => {
        if (name === 'app-contract-dashboard') throw new Error('Not drawn');
        // Taken off the document, the function has lost its receiver and would throw for every
        // element, hence the call with document.
        return createElement.call(document, name);
      };
    });
    const alert = page.getByRole('alertdialog', { name: 'Unbekannter Fehler' });
    // The order counts: back returns to the persons, where the second round starts, while the tab
    // leaves them for the home page.
    for (const wayOut of [button(overview, 'zurück'), button(page.getByRole('navigation'), 'Startseite')]) {
      await button(persons, /Mara Albrecht/).click();
      await button(alert, 'OK').click();
      await wayOut.click();
      await expect(overview).toHaveCount(0);
    }
    await expect(heading(page.locator('app-home-page'), `${MARA.name},`)).toBeVisible();
    // Each round has closed one alert. Another one left over here would mean that the failure was
    // told twice.
    await expect(alert).toHaveCount(0);
  });
});
