/*
 * Tests both headers from outside, by the buttons and classes they draw and the calls and events
 * that clicks lead to. The cases for `TextHeaderComponent` go through `start`, which sets up
 * tenant, menu and inputs and returns helpers that read the page. `ClosableHeaderComponent` needs
 * none of these and is created directly.
 */
import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { startTestApp } from '../../../testing/test-app';
import { HELTRAVA_CONFIG, Tenant, levelConfig } from '../../core/config/level-config';
import { SetMenuIsOpen } from '../../core/session-state/session.actions';
import { ClosableHeaderComponent } from './closable-header.component';
import { TextHeaderComponent } from './text-header.component';

describe('TextHeaderComponent', () => {
  async function start(inputs: Record<string, unknown>, { tenant = 'VALDORIA' as Tenant, isMenuOpen = false } = {}) {
    // This fake menu keeps giving its first answer: `setMenuOpen` below changes the store alone.
    const menu = { isOpen: async () => isMenuOpen, open: vi.fn(), close: vi.fn() };
    const { store } = startTestApp([
      { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } },
      { provide: MenuController, useValue: menu },
    ]);
    // Has to come before the component is created, which reads once, while it is built, whether it
    // was opened above the menu.
    store.dispatch(new SetMenuIsOpen(isMenuOpen));
    const fixture = TestBed.createComponent(TextHeaderComponent);
    // `inputs` is spread last, so a case can replace the default title.
    Object.entries({ pageTitle: 'Vertrag', ...inputs }).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    await fixture.whenStable();
    await fixture.whenStable(); // the menu's answer
    const page: HTMLElement = fixture.nativeElement;
    return {
      menu,
      page,
      // These are functions, so that each call reads the page as it is then, also after the menu
      // has changed.
      buttons: () => [...page.querySelectorAll('button')].map(button => button.ariaLabel),
      isTransparent: () => page.querySelector('header')!.classList.contains('transparent'),
      setMenuOpen: async (isOpen: boolean) => {
        store.dispatch(new SetMenuIsOpen(isOpen));
        await fixture.whenStable();
      },
    };
  }

  // Gives the real `innerWidth` back, so that a stubbed width does not reach the next test.
  afterEach(() => vi.unstubAllGlobals());

  // The last two cases differ in the menu alone. For OSTRELA a back arrow makes the close button
  // needless, so only "zurück" is left; opened above the menu, the page keeps both.
  it.each<{ inputs: Record<string, unknown>; app?: { tenant?: Tenant; isMenuOpen?: boolean }; buttons: string[] }>([
    { inputs: {}, buttons: ['menü'] },
    { inputs: { backButtonType: 'MANUAL_BACK', headerType: 'CLOSABLE_HEADER' }, buttons: ['zurück', 'schliessen'] },
    { inputs: { headerType: 'NO_BUTTON_HEADER' }, buttons: [] },
    { inputs: { menuIcon: false }, buttons: [] },
    { inputs: { visible: false }, buttons: [] },
    { inputs: {}, app: { tenant: 'OSTRELA' }, buttons: [] },
    { inputs: { headerType: 'CLOSABLE_HEADER' }, app: { tenant: 'OSTRELA' }, buttons: ['schliessen'] },
    { inputs: { backButtonType: 'MANUAL_BACK', headerType: 'CLOSABLE_HEADER' }, app: { tenant: 'OSTRELA' }, buttons: ['zurück'] },
    {
      inputs: { backButtonType: 'MANUAL_BACK', headerType: 'CLOSABLE_HEADER' },
      app: { tenant: 'OSTRELA', isMenuOpen: true },
      buttons: ['zurück', 'schliessen'],
    },
  ])('shows the buttons $buttons for $inputs $app', async ({ inputs, app, buttons }) => {
    const header = await start(inputs, app);
    expect(header.buttons()).toEqual(buttons);
  });

  // For VALDORIA an open menu takes the transparency away and closing it brings it back, hence
  // true, false, true.
  it.each<{ tenant: Tenant; transparent: boolean[] }>([
    { tenant: 'VALDORIA', transparent: [true, false, true] },
    { tenant: 'OSTRELA', transparent: [true, true, true] }, // opens its menu from the tab bar
  ])('is transparent: $transparent, before, while and after the menu is open, for $tenant', async ({ tenant, transparent }) => {
    const header = await start({ transparent: true }, { tenant });
    const seen = [header.isTransparent()];
    for (const isOpen of [true, false]) {
      await header.setMenuOpen(isOpen);
      seen.push(header.isTransparent());
    }
    expect(seen).toEqual(transparent);
  });

  // The two widths lie on either side of the limit: 360 still counts as small, 361 no longer does.
  it.each([
    [360, 'globalFontRegular_17'],
    [361, 'globalFontMedium_20'],
  ])('fits its title to a window %i px wide', async (width, font) => {
    // Stubbed before `start`, since the component chooses its title font once, while it is built.
    vi.stubGlobal('innerWidth', width);
    const { page } = await start({ pageTitle: 'Auslands<b>aufenthalt</b>', pageId: 'titleAbroadPageId' });
    const title = page.querySelector('#titleAbroadPageId')!;
    expect([title.innerHTML, title.classList.contains(font)]).toEqual(['Auslands<b>aufenthalt</b>', true]);
  });

  it.each([
    { isMenuOpen: false, call: 'open' as const },
    { isMenuOpen: true, call: 'close' as const },
  ])('answers its menu button with "$call" and takes the marks off the menu first', async ({ isMenuOpen, call }) => {
    const { menu, page } = await start({}, { isMenuOpen });
    // Stands in the body, outside the component, as a marked entry of the side menu would.
    const entry = document.body.appendChild(document.createElement('div'));
    entry.className = 'selectedMenuItem';
    let wasMarked: boolean | undefined;
    // Notes whether the mark is still there at the very moment of the call. A look afterwards
    // could not tell which of the two came first.
    menu[call].mockImplementation(() => (wasMarked = entry.classList.contains('selectedMenuItem')));
    page.querySelector<HTMLElement>('#menubtn')!.click();
    // The click handler waits for the menu's answer before it calls `open` or `close`, so the test
    // has to wait as well. If the expected call never comes, this times out and the test fails.
    await vi.waitUntil(() => wasMarked !== undefined);
    entry.remove();
    // One call in both mocks together means that the opposite one was not made.
    expect([wasMarked, menu.open.mock.calls.length + menu.close.mock.calls.length]).toEqual([false, 1]);
  });
});

describe('ClosableHeaderComponent', () => {
  // Without a back button type there is no arrow, so "close" is all that can be reported.
  it.each([
    { backButtonType: undefined, helpStyle: true, reported: ['close'] },
    { backButtonType: 'MANUAL_BACK', helpStyle: false, reported: ['back', 'close'] },
  ])('reports $reported', async ({ backButtonType, helpStyle, reported }) => {
    startTestApp();
    const fixture = TestBed.createComponent(ClosableHeaderComponent);
    Object.entries({ title: 'Hilfe', backButtonType, helpStyle }).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    const events: string[] = [];
    fixture.componentInstance.manualBackButtonClickedEvent.subscribe(() => events.push('back'));
    fixture.componentInstance.closeButtonClickedEvent.subscribe(() => events.push('close'));
    await fixture.whenStable();
    const page: HTMLElement = fixture.nativeElement;
    // Clicks every button in page order, which puts "back" before "close". A button that reported
    // twice or to the wrong output would change the list.
    page.querySelectorAll('button').forEach(button => button.click());
    expect(events).toEqual(reported);
  });
});
