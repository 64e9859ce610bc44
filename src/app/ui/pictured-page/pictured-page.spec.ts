/*
 * Renders the two components for a chosen tenant and checks the DOM that results. A shared helper
 * starts the test app, sets the inputs and waits until the view is stable, so the tests read a
 * finished page. The scroll test repeats that wait after each event it sends.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { HELTRAVA_CONFIG, Tenant, levelConfig } from '../../core/config/level-config';
import { PicturedBackgroundHeaderPageComponent } from './pictured-background-header-page.component';
import { UserWelcomeComponent } from './user-welcome.component';

async function show(component: Type<unknown>, inputs: Record<string, unknown>, tenant: Tenant = 'VALDORIA') {
  // The tenant must be provided before the component is created, because the header page reads it
  // once, while its fields are set.
  startTestApp([{ provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } }]);
  const fixture = TestBed.createComponent(component);
  Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  await fixture.whenStable();
  return { fixture, page: fixture.nativeElement as HTMLElement };
}

describe('PicturedBackgroundHeaderPageComponent', () => {
  it.each<{ page: string; inputs: Record<string, unknown>; tenant?: Tenant; solid: boolean[]; titleHidden: boolean[] }>([
    {
      page: 'a page with a title in its header',
      inputs: { pageTitle: 'Tzor' },
      solid: [false, true, true, false],
      titleHidden: [false, true, true, false],
    },
    {
      page: 'a page without one',
      inputs: { logo: true },
      solid: [false, true, true, false],
      titleHidden: [false, false, false, false],
    },
    {
      page: 'a page with the logo of OSTRELA',
      inputs: { logo: true },
      tenant: 'OSTRELA',
      solid: [false, false, false, false],
      titleHidden: [false, false, false, false],
    },
  ])('turns the header solid from 5 px on, on $page', async ({ inputs, tenant, solid, titleHidden }) => {
    // Where a case names no tenant, undefined makes show use its default, VALDORIA.
    const { fixture, page } = await show(PicturedBackgroundHeaderPageComponent, { ...inputs, titleOnPicture: 'Tzor' }, tenant);
    const seen: boolean[][] = [];
    // The header is solid from 5 on, so 4 and 5 lie on either side of the change. The second 5
    // shows that a repeated position alters nothing, the last 4 that scrolling back undoes the
    // change.
    for (const scrollTop of [4, 5, 5, 4]) {
      page.querySelector('ion-content')!.dispatchEvent(new CustomEvent('ionScroll', { detail: { scrollTop } }));
      await fixture.whenStable();
      seen.push([!page.querySelector('header.transparent'), !!page.querySelector('h1.in-header')]);
    }
    // Joins the two expected lists by position. For the page with a title in its header this gives
    // [false, false], [true, true], [true, true], [false, false].
    expect(seen).toEqual(solid.map((isSolid, index) => [isSolid, titleHidden[index]]));
    expect(!!page.querySelector('ion-content header')).toBe(tenant === 'OSTRELA'); // a logo without background leaves with the photograph
  });

  it.each([
    { titleOnPicture: undefined, shown: { title: null, placeholder: true } },
    { titleOnPicture: '', shown: { title: null, placeholder: false } },
    { titleOnPicture: 'Mara', shown: { title: 'Mara', placeholder: false } },
  ])('tells a title that is still to come from none: $titleOnPicture', async ({ titleOnPicture, shown }) => {
    const { page } = await show(PicturedBackgroundHeaderPageComponent, { titleOnPicture });
    // A missing h1 would give undefined, which toEqual does not accept for the expected null.
    expect({ title: page.querySelector('h1')?.textContent ?? null, placeholder: !!page.querySelector('.placeholder') }).toEqual(shown);
  });
});

it.each([
  { inputs: { preTitle: 'Guten Morgen, ', title: 'Mara', postTitle: '!' }, icon: true, text: 'Guten Morgen, Mara!' },
  { inputs: { preTitle: 'Willkommen!', showIcon: false }, icon: false, text: '' },
])('greets with "$text"', async ({ inputs, icon, text }) => {
  // The second case sets no title, so no h1 is rendered and its preTitle does not appear either.
  const { page } = await show(UserWelcomeComponent, inputs);
  expect([!!page.querySelector('img'), page.textContent.trim()]).toEqual([icon, text]);
});
