import { Type } from '@angular/core';
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { tabPages } from '../../app.tab-pages';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { AppLauncher } from '../../device/other-apps/app-launcher';
import { WebBrowser } from '../../device/other-apps/web-browser';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { PartnerPage } from './partner-page';

/** A page in the web mailbox, with what it counts and opens. */
async function open(path: string) {
  const steps: string[] = [];
  const note = (step: string) => void steps.push(step);
  startTestApp([
    { provide: WebtrekkService, useValue: { trackPage: note, trackAction: note } },
    { provide: AppLauncher, useValue: {} }, // not to be asked in a browser
    { provide: WebBrowser, useValue: { openOutside: async (url: string) => note(url) } },
    { provide: RoutingHandlerService, useValue: { navigateBack: async () => note('back') } },
  ]);
  // Entries of the table are functions that load a page, so a path missing there fails here,
  // before anything is shown.
  const type = await tabPages[`health/${path}` as keyof typeof tabPages]!();
  const fixture = createComponent(type as Type<PartnerPage>, {});
  // Ionic calls this hook when its outlet brings a page in. Here the component is created
  // directly, so the page view has to be triggered by hand.
  fixture.componentInstance.ionViewWillEnter();
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  // Clicks bubble up to this element after the handlers further inside have run, so the count
  // comes before the address. `closest` also finds the link when an icon or text within it was
  // hit.
  page.addEventListener('click', event => {
    const link = event.target instanceof Element && event.target.closest('a');
    if (link) {
      event.preventDefault(); // no call from here
      note(link.href);
    }
  });
  const tap = async (selector: string) => {
    // Drops the page view and earlier taps, so that the result holds this tap alone.
    steps.length = 0;
    page.querySelector<HTMLElement>(selector)!.click();
    // Opening may happen some promises later than counting. Waiting for two entries makes a tap
    // that is counted but opens nothing fail instead of passing early.
    await vi.waitFor(() => expect(steps.length).toBeGreaterThan(1));
    // A copy, since the next tap empties the list.
    return [...steps];
  };
  return { page, steps, tap };
}

const KID = 'KidWithRedJacket';
const WOMAN = 'WomanWithRedScarfMakingVideoCallOutdoor';
const [slides, card, link, contact] = ['app-info-slider', 'app-info-card', 'app-external-link', 'app-contact'];

// Each row gives path, page name, photograph, title, name counted by the starter card, address and
// the blocks expected below it.
it.each([
  ['melvara', 'MelvaraPage', KID, 'Logo Melvara', 'Melvara', 'https://www.melvara.example/valdoria', [slides, contact]],
  ['qarn', 'QarnPage', KID, 'Logo Qarn', 'Qarn', 'https://www.qarn.example/valdoria', [slides, link]],
  ['terravine', 'TerravinePage', KID, 'Logo Terravine', 'Terravine', 'https://www.terravine.example/app', [slides, contact]],
  ['brimsola', 'BrimsolaPage', 'GirlOnMountain', 'Logo Valdoria Brimsola', 'Brimsola', 'https://www.brimsola.example/', [slides, contact]],
  ['tzor', 'TzorPage', 'ShotPut', 'Tzor', 'TZOR', 'https://www.valdoria.example/sponsoring/tzor', [slides]],
  ['fepo', 'FepoPage', 'DadAndSon', 'Logo #teamfepo', 'FEPO', 'https://www.valdoria.example/teamfepo', [slides]],
  ['drevon', 'DrevonPage', 'GirlWithRedJacket', 'Drevon', 'DrevonApp', 'https://www.valdoria.example/drevon', [slides, 'app-weblink']],
  ['lornaq', 'LornaqPage', WOMAN, 'Logo Lornaq', 'lornaq', 'https://www.lornaq.example/valdoria', [card, card, card, card, card]],
  ['kalvido', 'KalvidoPage', WOMAN, 'Kalvido', 'Kalvido', 'https://www.kalvido.example/', [card, card, card, card, link]],
  [
    'health-phone',
    'HealthPhonePage',
    'YoungManInRedJacketWalkingWithMobile',
    'Gesundheits\u00ADtelefon',
    'HealthPhone',
    'tel:030-23125-400',
    [slides, card],
  ],
])('%s: shows its partner and leads there, also from the web mailbox', async (path, name, photo, title, counted, address, blocks) => {
  const { page, steps, tap } = await open(path);
  const logo = page.querySelector<HTMLImageElement>('.partner img');
  // The result comes in document order, whatever the order of the selectors, so the comparison
  // covers kind, number and sequence. Steps count as cards: Kalvido has one info card and three
  // steps, hence four.
  const shown = [...page.querySelectorAll([slides, card, link, contact, 'app-weblink'].join())];
  // Exactly one entry: showing the page must count it once and open nothing.
  expect(steps).toEqual([name]);
  expect(page.querySelector('.photograph img')!.getAttribute('src')).toContain(`/${photo}.svg`);
  // Pages without a logo show their name as heading. The prefix `Logo ` keeps the two cases apart
  // in the table.
  expect(logo ? `Logo ${logo.alt}` : page.querySelector('h1')!.textContent).toBe(title);
  expect(shown.map(({ localName }) => localName)).toEqual(blocks);
  const [action, opened] = await tap('app-app-starter-card :is(button, a)');
  // Parsing brings both kinds of opening, by browser service and by link, to the same spelling; a
  // bare host, for instance, gains its final slash.
  expect([action, new URL(opened!).href]).toEqual([`AppStarterCardComponent.${counted}`, address]);
});

// The same label can take different paths: YouTube is number 3 in the base class, but the film on
// the Drevon page is number 1 and has its own action name.
it.each([
  ['brimsola', '[aria-label=Facebook]', 'BrimsolaPage.socialmedia.1', 'https://facebook.example/valdoria-brimsola'],
  ['brimsola', '[aria-label=Instagram]', 'BrimsolaPage.socialmedia.2', 'https://instagram.example/valdoria-brimsola'],
  ['brimsola', '[aria-label=YouTube]', 'BrimsolaPage.socialmedia.3', 'https://youtube.example/valdoria-brimsola'],
  ['drevon', '[aria-label=YouTube]', 'DrevonPage.DrevonVideo', 'https://videos.example/valdoria-drevon'],
  ['drevon', 'app-weblink img', 'DrevonPage.DrevonApp', 'https://www.valdoria.example/drevon'],
  ['qarn', 'app-external-link .texts + button', 'ExternalLinkComponent.QarnContact.mailClicked', 'mailto:hilfe@qarn.example?subject='],
])('%s: counts a tap on %s and opens what it stands for', async (path, selector, action, address) => {
  const { tap } = await open(path);
  expect(await tap(selector)).toEqual([action, address]);
});

it.each(['drevon', 'brimsola', 'fepo'])('%s: does nothing on a tap beside what can be opened', async path => {
  const { page, steps } = await open(path);
  steps.length = 0;
  // The last slide is left out, as are the buttons. A selector without a match, such as the web
  // link on the Brimsola page, simply adds no clicks.
  page.querySelectorAll<HTMLElement>('app-info-slide:not(:last-child), app-weblink .texts').forEach(element => element.click());
  // No waiting is needed, because slide and web link handlers count synchronously before they open
  // anything.
  expect(steps).toEqual([]);
});
