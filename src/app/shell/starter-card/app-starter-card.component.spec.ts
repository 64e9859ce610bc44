/*
 * Clicks a starter card once for each type and compares the complete list of calls to the
 * surrounding services, in their order. The services are replaced by recorders that write into one
 * shared array, so a call too many, a missing one or a changed order fails the test. Address,
 * arrow and visible text are checked on the same card.
 */
import { createComponent } from '../../../testing/create-component';
import { settle, startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { AppStoreHandlerService } from '../../core/platform/app-store-handler.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SessionState } from '../../core/session-state/session.state';
import { StarterCardTexts } from '../../core/texts/text-records.model';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { AppStarterCardComponent } from './app-starter-card.component';

/**
 * `appName` and `trekkingId` differ in their first letter, so the expected calls show which of the
 * two was used. The text holds an HTML entity that must appear as an apostrophe on the card.
 */
const TEXTS: StarterCardTexts = {
  text: 'Hier geht&#39;s los',
  icon: 'iconHelp',
  appName: 'qarn',
  trekkingId: 'Qarn',
  webLinkUrl: 'https://qarn.example',
  phoneNumber: '0800123',
  phoneNumberFormatted: '0800 123',
  helpButtons: ['faqPostbox'],
};

describe('AppStarterCardComponent', () => {
  async function start(type?: string) {
    const calls: unknown[][] = [];
    // Makes a recorder that notes its name and then the arguments it was given.
    const note =
      (name: string) =>
      async (...values: unknown[]) =>
        void calls.push([name, ...values]);
    const { store } = startTestApp([
      { provide: WebtrekkService, useValue: { trackAction: note('track') } },
      {
        provide: AppStoreHandlerService,
        useValue: { startAppOrGotoAppStore: note('app or store'), startAppOrOpenUrl: note('app or web') },
      },
      { provide: UrlOpenerService, useValue: { openInExternalBrowser: note('web') } },
      {
        provide: RoutingHandlerService,
        useValue: {
          // Reads the help buttons from the store at the moment of the call. The expected
          // ['faqPostbox'] therefore proves that they were stored before the return route was
          // remembered.
          setHelpPageCalledFromRoute: async () => calls.push(['return here', store.selectSnapshot(SessionState.helpPageButtons)]),
          navigate: note('navigate'),
        },
      },
    ]);
    // Without a type the input is left out altogether, so the first row tests the component's own
    // default, which acts as app or web page.
    const fixture = createComponent(AppStarterCardComponent, { texts: TEXTS, ...(type && { type }) });
    // Noted in the same array, so the rows without 'page' also prove that the event stays silent
    // there.
    fixture.componentInstance.onClickEvent.subscribe(() => calls.push(['page']));
    await fixture.whenStable();
    const host: HTMLElement = fixture.nativeElement;
    // The click bubbles to the host after the card's own handlers have run, so they still act
    // while the browser does not follow the `tel:` link.
    host.addEventListener('click', event => event.preventDefault()); // no call from here
    return { host, calls, card: host.querySelector<HTMLElement>('button, a') };
  }

  // The label joins the component's name and the `trekkingId`. The three types that only report to
  // the page expect no tracking.
  const tracked = ['track', 'AppStarterCardComponent.Qarn'];

  // An unknown type gets the telephone link as well, but keeps the arrow and does not show the
  // number.
  it.each([
    { type: undefined, calls: [tracked, ['app or web', 'qarn', 'https://qarn.example']] },
    { type: 'AppOrAppStore', calls: [tracked, ['app or store', 'qarn', 'https://qarn.example']] },
    { type: 'BrowserOnly', calls: [tracked, ['web', 'https://qarn.example']] },
    { type: 'PageNavigation', calls: [['page']] },
    { type: 'PageNavigationTop', calls: [['page']] },
    { type: 'MenuTopic', calls: [['page']] },
    { type: 'Help', calls: [tracked, ['return here', ['faqPostbox']], ['navigate', ['/support/help'], { replaceUrl: true }]] },
    { type: 'HelpSmall', calls: [tracked, ['return here', ['faqPostbox']], ['navigate', ['/support/help'], { replaceUrl: true }]] },
    { type: 'Telephone', calls: [tracked], address: 'tel:0800123', hasArrow: false },
    { type: 'Another word', calls: [tracked], address: 'tel:0800123' },
  ])('does with the type $type $calls', async ({ type, calls: expected, address = null, hasArrow = true }) => {
    const { host, card, calls } = await start(type);
    card!.click();
    await settle();
    expect(calls).toEqual(expected);
    // Null means that there is no `href` at all, which is expected for each type without an
    // address.
    expect(card!.getAttribute('href')).toBe(address);
    expect(!!host.querySelector('.arrow')).toBe(hasArrow);
    // The number follows the text directly, and its plain space has become a non-breaking one, so
    // it cannot wrap in the middle.
    expect(card!.textContent.trim()).toBe(hasArrow ? "Hier geht's los" : "Hier geht's los0800\u00A0123");
  });
});
