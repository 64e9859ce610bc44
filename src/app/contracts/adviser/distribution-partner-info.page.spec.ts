/*
 * Renders the adviser page in a test app and checks its links, its adviser name and its help
 * cards. The `open` helper replaces the services around the page with small fakes, puts the
 * adviser into the real store and returns the rendered parts. Tracking and navigation write into
 * one shared `calls` array, so an assertion on it covers both what happened and in which order.
 * `ionViewWillEnter` is not run by creating the component, which is why the tracking fake gets by
 * with `trackAction`.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { DistributionPartner } from '../../backend/customer/customer.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { AppStoreHandlerService } from '../../core/platform/app-store-handler.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SessionState } from '../../core/session-state/session.state';
import { SetSalesSupportContracts } from '../../core/user-state/user.actions';
import { MenuPageTopicHandlerService } from '../../menu/topics/menu-page-topic-handler.service';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { DistributionPartnerInfoPage } from './distribution-partner-info.page';

/**
 * The empty mobile number must yield no link, and the angle brackets in the surname must come out
 * as plain text.
 */
const CARLA: DistributionPartner = {
  titelAkademisch: 'Dr.',
  vorname: 'Carla',
  nachname: 'Mendel <Zelv>',
  kommunikation: { telefonFestnetz: '0221 5550 140', telefonMobil: '', email: 'carla@zelv.example' },
};

describe('DistributionPartnerInfoPage', () => {
  async function open({ adviser }: { adviser?: DistributionPartner }) {
    const calls: string[] = [];
    // Returns a function that records the name when called; `void` drops the new length that
    // `push` returns.
    const note = (name: string) => () => void calls.push(name);
    const { store } = startTestApp([
      provideIonic(),
      { provide: WebtrekkService, useValue: { trackAction: (name: string) => calls.push(name) } },
      { provide: SideMenuService, useValue: { prepare: () => {} } },
      { provide: MenuHelper, useValue: {} },
      { provide: AppStoreHandlerService, useValue: {} },
      { provide: UrlOpenerService, useValue: {} },
      { provide: RoutingHandlerService, useValue: { setHelpPageCalledFromRoute: async () => {} } },
      {
        provide: MenuPageTopicHandlerService,
        useValue: {
          openTopicSelectionAppPage: note('topics'),
          // Reads the topic at the moment of the call, so the entry holds the right id only if the
          // topic was set before the contact page was opened.
          openContactPage: () => calls.push(`contact ${store.selectSnapshot(SessionState.selectedSupportTopic)?.id}`),
          openAppSupportPage: note('app support'),
        },
      },
    ]);
    // Goes in before the component is created, so the first rendering already finds the adviser.
    // Without an adviser the contract is still there, just with `betreuerDaten` undefined.
    store.dispatch(new SetSalesSupportContracts([{ contractNumber: 'A', contractSalesSupport: 'E', betreuerDaten: adviser }]));
    const fixture = TestBed.createComponent(DistributionPartnerInfoPage);
    const element: HTMLElement = fixture.nativeElement;
    element.addEventListener('click', event => event.preventDefault()); // no call from here
    await fixture.whenStable();
    return {
      calls,
      name: element.querySelector('h2')!.textContent,
      links: [...element.querySelectorAll('a')],
      help: element.querySelector('app-help-cards')!,
    };
  }

  it('shows how the adviser can be reached, and counts each use once', async () => {
    const { name, links, calls } = await open({ adviser: CARLA });
    expect(name).toBe('Dr. Carla Mendel <Zelv>');
    expect(links.map(link => link.getAttribute('href'))).toEqual(['tel:0221 5550 140', 'mailto:carla@zelv.example']);
    // Clicks the icon inside the link, since a user may hit that too: the event has to bubble up
    // to the link and be counted one time. An SVG element has no `click()` method, hence the event
    // made by hand.
    links[0]!.querySelector('svg')!.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }));
    links[1]!.click();
    expect(calls).toEqual(['ZelvPartnerComponent.telefonFestnetz', 'ZelvPartnerComponent.email']);
  });

  it('does without an adviser who is not known', async () => {
    const { name, links } = await open({});
    // With no adviser the heading stays in the page but is empty, and no link is drawn.
    expect([name, links]).toEqual(['', []]);
  });

  it('offers other help', async () => {
    const { help, calls } = await open({ adviser: CARLA });
    help.querySelectorAll('button').forEach(button => button.click());
    expect(calls).toEqual(['topics', 'contact contractDontAsk', 'app support']);
  });
});
