/*
 * Renders the hub's pages and its how-to card, taps what they offer and checks what follows. The
 * open helper fakes tracking, the browser and routing so that they write into one shared list,
 * steps. Comparing that list checks the order as well as the content: the tracked name first, then
 * the target.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetElectronicHealthRecordStatus } from '../../core/app-state/app.actions';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { TEXTS } from '../../core/texts/text-table';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { HealthConsultationPage } from './health-consultation.page';
import { HealthProgramsPage } from './health-programs.page';
import { HowtoCardComponent } from './howto-card.component';

async function open(component: Type<unknown>, inputs = {}) {
  const steps: string[] = [];
  // The fakes have only the methods that these tests reach. There is no trackPage, because
  // ionViewWillEnter is not run for a component that is created directly instead of by Ionic's
  // navigation.
  const { store } = startTestApp([
    provideIonic(),
    { provide: WebtrekkService, useValue: { trackAction: (name: string) => steps.push(name) } },
    { provide: UrlOpenerService, useValue: { openInExternalBrowser: async (url: string) => steps.push(url) } },
    { provide: RoutingHandlerService, useValue: { navigate: async ([route]: string[]) => steps.push(route!) } },
    { provide: SideMenuService, useValue: { prepare: () => {} } },
  ]);
  const fixture = createComponent(component, inputs);
  await fixture.whenStable();
  return { store, steps, page: fixture.nativeElement as HTMLElement };
}

/** What is tapped: the whole card, or its link alone. */
const offers = (page: HTMLElement) => [...page.querySelectorAll<HTMLElement>('app-image-navigation-item')];

it('answers medical questions in more ways with full coverage, which may be told late', async () => {
  const { store, steps, page } = await open(HealthConsultationPage);
  expect(offers(page)).toHaveLength(1);
  store.dispatch(new SetElectronicHealthRecordStatus({ electronicHealthPermission: true }));
  // Runs change detection at once, so that the second offer is in the DOM before the items are
  // queried again and tapped.
  TestBed.tick();
  offers(page).forEach(offer => offer.click());
  // Taking the entries out with splice empties the list, so the comparison further down sees the
  // link taps alone.
  expect(steps.splice(0)).toEqual([
    'HealthConsultationPage.StartHealthPhonePage',
    '/tabs/health/health-phone',
    'HealthConsultationPage.StartKalvidoPage',
    '/tabs/health/kalvido',
  ]);
  page.querySelectorAll<HTMLElement>('.link button').forEach(link => link.click());
  const { teaserSpecialistsLink, teaserDrugsLink } = TEXTS.healthConsultation;
  expect(steps).toEqual(['HealthConsultationPage.Sundrelo', teaserSpecialistsLink, 'HealthConsultationPage.Velkaro', teaserDrugsLink]);
});

it('leads from each health programme to its own page', async () => {
  const { steps, page } = await open(HealthProgramsPage);
  page.querySelectorAll<HTMLElement>('.link button').forEach(link => link.click());
  // Each programme adds two entries, its tracked name and its link, in the order of the text
  // table.
  expect(steps).toEqual(TEXTS.healthPrograms.programsList.flatMap(({ trekk, link }) => [`HealthProgramsPage${trekk}`, link]));
  // One name written out in full pins the format that the line above only derives: trekk brings
  // its own dot.
  expect(steps[0]).toBe('HealthProgramsPage.StrongBack');
});

it('explains steps with a call, a web page or nothing to tap', async () => {
  const [call, portal] = TEXTS.healthPrograms.howtoList;
  // The third entry copies the second but has a link type that the card does not know. It still
  // becomes a list item, three in all, yet gets no button, so only one pair of steps is recorded.
  const { steps, page } = await open(HowtoCardComponent, { textList: [call, portal, { ...portal, linkType: 'fax' }] });
  expect(page.querySelector('a')?.getAttribute('href')).toBe('tel:030-23125-500');
  page.querySelectorAll('button').forEach(link => link.click());
  expect(steps).toEqual(['HowtoCardComponent.Exit1', portal!.linkUrl]);
  expect(page.querySelectorAll('li')).toHaveLength(3);
});
