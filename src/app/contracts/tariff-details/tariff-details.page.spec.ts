/*
 * Tests the tariff details page together with its header, cards and benefits as they are rendered.
 * The helper open puts one contract with one tariff into the store, selects it, creates the page
 * and returns functions for finding, reading and pressing elements. Tracking, navigation, the side
 * menu and the opening of links and documents are replaced by fakes, some of which record their
 * calls. The tests then compare visible texts, tracked names and opened targets.
 */
import { registerLocaleData } from '@angular/common';
import localeDe from '@angular/common/locales/de';
import { LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { Benefit, HealthContract, Tariff } from '../../backend/contracts/contracts.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { HELTRAVA_CONFIG, levelConfig } from '../../core/config/level-config';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SetIsBrowser } from '../../core/session-state/session.actions';
import * as User from '../../core/user-state/user.actions';
import { missingServices } from '../../device/browser/missing-services';
import { DocumentsHandlerService } from '../../postbox/documents/documents-handler.service';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { TariffDetailsPage } from './tariff-details.page';

/** Words of different parts stand apart. */
function textOf({ children, textContent }: Element): string {
  // Goes down only where there are several child elements, and puts a space between their texts,
  // which textContent alone would run together. Text standing directly beside such children is
  // left out. Soft hyphens are dropped, and any white space, no-break spaces included, becomes a
  // single blank, so the expectations can be typed plainly.
  return (children.length > 1 ? Array.from(children, textOf).join(' ') : textContent)
    .replace(/\u00AD/g, '')
    .replace(/\s+/g, ' ')
    .trim();
}

describe('TariffDetailsPage', () => {
  // Angular formats numbers for the locale de only after its data has been registered; otherwise
  // the currency pipe throws.
  registerLocaleData(localeDe);

  async function open(tariff: Partial<Tariff>, { bkvContract = false, isBrowser = false } = {}) {
    // New records for each call of open, so no test sees the entries of another.
    const tracked: string[] = [];
    const opened: unknown[] = [];
    const navigate = vi.fn();
    // Within a list of providers the last one for a token wins, so the fakes here follow the
    // general replacements.
    const { store } = startTestAppWithBackend([
      ...missingServices,
      provideIonic({ useSetInputAPI: true }),
      { provide: LOCALE_ID, useValue: 'de' },
      { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, travelTariffNames: ['Reise Welt'] } },
      { provide: WebtrekkService, useValue: { trackAction: (name: string) => tracked.push(name), trackPage: () => {} } },
      { provide: RoutingHandlerService, useValue: { navigate } },
      { provide: SideMenuService, useValue: { prepare: () => {} } },
      { provide: UrlOpenerService, useValue: { openInInternalBrowser: async (url: string) => opened.push(url) } },
    ]);
    // Only this method is replaced, so the names of the documents still come from the real
    // service. Each call is recorded as one array of its arguments.
    vi.spyOn(TestBed.inject(DocumentsHandlerService), 'openExternalDocument').mockImplementation(
      async (...values) => void opened.push(values),
    );
    const insuredPerson = { name: 'Mara Berg', dateOfBirth: '01.02.1980', geschlecht: '2' };
    // A name given by the test overrides the default, because it is spread after it.
    const tariffList = [{ name: 'Komfort', ...tariff }];
    const contract: HealthContract = { contractNumber: 'A', bkvContract, insuredParties: [{ personNumber: 0, insuredPerson, tariffList }] };
    // The store is filled before the page is created. The selection must match the contract above:
    // number A, the first insured party and the name of the only tariff.
    store.dispatch([
      new SetIsBrowser(isBrowser),
      new User.SetHealthContractsData([contract]),
      new User.SetSelectedHealthContractNumber('A'),
      new User.SetSelectedInsuredPartyIndex(0),
      new User.SetSelectedTariffName(tariffList[0]!.name),
    ]);
    const fixture = TestBed.createComponent(TariffDetailsPage);
    const element: HTMLElement = fixture.nativeElement;
    await fixture.whenStable();
    const scrollToPoint = vi.fn();
    // The element exists only after the first rendering. The mock is set on this very instance and
    // takes the place of any scrollToPoint it would inherit.
    Object.assign(element.querySelector('ion-content')!, { scrollToPoint });
    // Searches the page anew at each call; an array from an earlier call keeps its old elements.
    const find = (selector: string) => Array.from(element.querySelectorAll<HTMLElement>(selector));
    return {
      fixture,
      tracked,
      opened,
      navigate,
      scrollToPoint,
      find,
      textsOf: (selector: string) => find(selector).map(textOf),
      press: async (name: string) => {
        // An aria label takes precedence over the text. The first button whose name starts this
        // way is pressed, and a name that matches none makes the test fail with an error.
        find('button')
          .find(button => (button.ariaLabel ?? textOf(button)).startsWith(name))!
          .click();
        await fixture.whenStable();
      },
    };
  }

  // The German format of 1234.5: a point for the thousands, a comma and two decimals.
  const monthly = 'monatl. Beitrag 1.234,50 EUR';

  // The rows tell 0 from missing: premiums of 0 yield a yearly premium of 0,00 EUR, an empty
  // tariff yields nothing. A name that differs only in case does not count as a travel tariff and
  // gets euros instead of days.
  it.each<{ what: string; tariff: Partial<Tariff>; bkvContract?: boolean; facts: string[] }>([
    {
      what: 'all there is',
      tariff: { deductible: 300, monthlyPremium: 1234.5, payment: 110 },
      facts: ['Selbstbeteiligung 300,00 EUR', monthly, 'Versicherungsleistung 110,00 EUR'],
    },
    {
      what: 'the premium of a year',
      tariff: { deductible: 0, monthlyPremium: 0, yearlyPremium: 0, payment: 0 },
      facts: ['jährl. Beitrag 0,00 EUR'],
    },
    { what: 'nothing that the insurer does not say', tariff: {}, facts: [] },
    { what: 'the days of a journey', tariff: { name: 'Reise Welt', payment: 56 }, facts: ['Versicherungsdauer 56 Tage'] },
    {
      what: 'a reduced premium',
      tariff: { name: 'Reise Welt', payment: 56, paymentActive: true },
      facts: ['Beitragsreduktion aktiv 56 Tage'],
    },
    { what: 'euros for a similar name', tariff: { name: 'Reise welt', payment: 56 }, facts: ['Versicherungsleistung 56,00 EUR'] },
    { what: 'no premium that the employer pays', tariff: { monthlyPremium: 10 }, bkvContract: true, facts: ['Download bKV-Broschüre'] },
  ])('tells $what', async ({ tariff, bkvContract, facts }) => {
    const { textsOf } = await open(tariff, { bkvContract });
    // Compares the whole list in its order, so a surplus entry fails as well. The brochure of a
    // BKV contract stands in the same list as the figures.
    expect(textsOf('dl > div')).toEqual(facts);
  });

  it.each([{ isBrowser: true }, { isBrowser: false }])(
    'opens what the insurer has published (in a browser: $isBrowser)',
    async ({ isBrowser }) => {
      const tariffDocuments = [{ type: 'X', filename: 'x.pdf' }];
      const { press, opened, tracked } = await open({ alternativeName: 'Budget', tariffDocuments }, { isBrowser, bkvContract: true });
      await press('Pflegereform 2022');
      await press('bKV-Broschüre');
      // Neither signal is aborted after both taps, so opening the second document has not called
      // off the first.
      expect(opened).toEqual([
        [tariffDocuments[0], isBrowser, expect.objectContaining({ aborted: false })],
        [{ type: 'BKVInfo', filename: '' }, isBrowser, expect.objectContaining({ aborted: false })],
      ]);
      expect(tracked).toEqual(['X', 'BKVInfo'].map(type => `TariffDetailsHeaderComponent.openDocument.${type}`));
    },
  );

  // The later spread lets a test add to or replace the default value.
  const benefit = (description: string, more: Partial<Benefit> = {}): Benefit => ({ description, value: '100 %', ...more });
  // The label contains the key, so press can find a card by it.
  const category = (key: string, ...benefits: Benefit[]) => ({ key, label: `Bereich ${key}`, benefits });

  it('has one card open at most, at first that of the digital services, and brings it into view', async () => {
    const benefitCategories = ['TOP', 'A', 'DIGITAL'].map(key => category(key, benefit(`Leistung ${key}`)));
    const { textsOf, press, scrollToPoint, tracked, fixture } = await open({ benefitCategories });
    // Limited to cards whose header says they are open: a card once opened keeps its benefits in
    // the page, and a plain search would find those too.
    const openCards = () => textsOf('app-benefit-category:has([aria-expanded=true]) app-benefit');
    expect(textsOf('h3')).toEqual(['Bereich A', 'Bereich DIGITAL']);
    expect(openCards()).toEqual(['Leistung DIGITAL 100 %']);
    await press('Bereich A');
    expect(openCards()).toEqual(['Leistung A 100 %']);
    // Opening scrolls only after a short pause, hence the waiting. The arguments are x, y and the
    // duration in milliseconds.
    await vi.waitFor(() => expect(scrollToPoint).toHaveBeenCalledExactlyOnceWith(0, 0, 500));
    await press('Bereich A');
    expect(openCards()).toEqual([]);
    // Closing scrolls without a pause, so the second call can be expected at once.
    expect(scrollToPoint).toHaveBeenCalledTimes(2);
    // One entry after two taps: closing is not tracked.
    expect(tracked).toEqual(['BenefitCategoryListComponent.openAkkordeon.A']);
    await press('Bereich A');
    // The pause ends when the list is already gone. An Angular output throws if it emits after its
    // component has been destroyed, so the list must notice this and stay silent.
    fixture.destroy(); // while the card still opens
  });

  it('explains one benefit at a time, until its card is closed', async () => {
    const benefits = ['A', 'B'].map(name => benefit(name, { information: `Zu ${name}` }));
    // The third benefit has no information and therefore no button, which leaves two.
    const { find, textsOf, press, fixture, tracked } = await open({ benefitCategories: [category('DIGITAL', ...benefits, benefit('C'))] });
    const buttons = find('app-info-button button');
    expect(buttons).toHaveLength(2);
    // The second is opened without closing the first, and still a single bubble remains.
    for (const button of buttons) {
      button.click();
      await fixture.whenStable();
    }
    expect(textsOf('.bubble')).toEqual(['Zu B']);
    // Closes the card and opens it again; the information must not come back with it.
    await press('Bereich DIGITAL');
    await press('Bereich DIGITAL');
    expect(textsOf('.bubble')).toEqual([]);
    // The button found earlier still works, because closing the card did not remove its list.
    buttons[0]!.click();
    await fixture.whenStable();
    // The bubble closes itself by a tap, too. As closing is not tracked, the names below are A, B
    // and A.
    find('.bubble')[0]!.click();
    await fixture.whenStable();
    expect(textsOf('.bubble')).toEqual([]);
    expect(tracked.filter(name => name.startsWith('BenefitComponent'))).toEqual(
      ['A', 'B', 'A'].map(name => `BenefitComponent.openInfo.${name}`),
    );
  });

  it('shows a benefit of which the insurer says only a part', async () => {
    // Parts that are missing have to show as nothing, not as the word undefined; the last benefit
    // has neither part.
    const benefits = [{ description: 'Zahnersatz' }, { value: '80 %' }, {}];
    const { textsOf } = await open({ benefitCategories: [category('DIGITAL', ...benefits)] });
    expect(textsOf('app-benefit')).toEqual(['Zahnersatz', '80 %', '']);
  });

  it('opens the links of benefits, with or without their scheme', async () => {
    const links = ['www.kalvido.example', 'HTTPS://kalvido.example'];
    // Each title contains its target, so the two buttons can be told apart.
    const benefits = links.map(linkTarget => benefit('Videosprechstunde', { linkTarget, linkTitel: `Zu ${linkTarget}` }));
    const { press, opened } = await open({ benefitCategories: [category('DIGITAL', ...benefits)] });
    for (const link of links) {
      await press(`Zu ${link}`);
    }
    // The first gets a scheme, the second keeps its own, capitals included.
    expect(opened).toEqual(['http://www.kalvido.example', 'HTTPS://kalvido.example']);
  });
});
