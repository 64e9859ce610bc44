/*
 * Opens and closes the side menu with real Ionic overlays and checks focus, inertness of the page
 * behind it, tracking and the state in the store. Animations are off, and the menu's contents are
 * stubbed down to empty groups.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SessionState } from '../../core/session-state/session.state';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { MenuPageTopicHandlerService } from '../topics/menu-page-topic-handler.service';
import { MenuHandlerService } from './menu-handler.service';
import { SideMenuComponent } from './side-menu.component';

/**
 * The smallest app around the menu: a page with the id main-content and a button to return the
 * focus to.
 */
@Component({
  imports: [SideMenuComponent],
  template: `
    <app-side-menu />
    <main id="main-content">
      <button id="opener"><i></i></button>
    </main>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class AnyApp {}

it('takes the focus into the menu and gives it back to the button that opened it', async () => {
  const trackPage = vi.fn();
  const { store } = startTestApp([
    provideIonic({ animated: false }),
    { provide: DeviceInfoWrapperService, useValue: { getDeviceModel: () => '' } },
    { provide: MenuHandlerService, useValue: { groups: () => [], isPartnerShown: () => false } },
    { provide: MenuPageTopicHandlerService, useValue: {} },
    { provide: WebtrekkService, useValue: { trackPage } },
  ]);
  const fixture = TestBed.createComponent(AnyApp);
  const app: HTMLElement = fixture.nativeElement;
  await fixture.whenStable();
  const menu = TestBed.inject(SideMenuService);
  const page = app.querySelector<HTMLElement>('#main-content')!;

  let isInertBefore = false;
  // Listens in the capture phase, to note whether the page was already inert before ordinary
  // listeners on the menu run.
  app.querySelector('ion-menu')!.addEventListener('ionDidOpen', () => (isInertBefore = page.inert), { capture: true });
  // The click lands on the icon inside the button, yet the focus is later expected on the button
  // itself.
  app.querySelector('i')!.click();
  await menu.open();
  expect(isInertBefore).toBe(true);
  expect(trackPage).toHaveBeenCalledExactlyOnceWith('MenuPage');
  // The focus is inside the dialog, and the page behind cannot be reached.
  expect([document.activeElement?.role, page.inert]).toEqual(['dialog', true]);
  expect(store.selectSnapshot(SessionState.isMenuOpen)).toBe(true);

  // A choice that is still pending when the menu closes.
  const isPageWanted = menu.choose();
  // Goes past SideMenuService, so the clean-up has to follow from the closing itself.
  await TestBed.inject(MenuController).close(); // as the Escape key does
  expect(isPageWanted()).toBe(false);
  expect([document.activeElement?.id, page.inert]).toEqual(['opener', false]);
  expect(store.selectSnapshot(SessionState.isMenuOpen)).toBe(false);
});
