/*
 * Checks the marks with fake timers, and the closing of the menu with a controller whose opening
 * the test completes by hand.
 */
import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { settle } from '../../../testing/test-app';
import { markItemAsSelected } from './side-menu';
import { SideMenuService } from './side-menu.service';

it('marks one entry at a time, for a moment if wanted', () => {
  vi.useFakeTimers();
  document.body.innerHTML = '<i id="bank"></i><i id="address"></i>';
  const marked = () => Array.from(document.querySelectorAll('.selectedMenuItem'), ({ id }) => id);
  markItemAsSelected('#address');
  markItemAsSelected('#bank', true);
  // Leaves both the mark and the running timer alone, so "bank" is still marked after 499 ms and
  // no longer after 500.
  markItemAsSelected(undefined);
  vi.advanceTimersByTime(499);
  expect(marked()).toEqual(['bank']);
  vi.advanceTimersByTime(1);
  expect(marked()).toEqual([]);
  vi.useRealTimers();
});

it('closes a menu that is still sliding in, which the toolkit would leave open', async () => {
  let slideIn = (_: boolean) => {};
  const close = vi.fn(async () => true);
  // Keeps the resolve function, so that the test decides when the menu has slid in.
  const controller = { open: () => new Promise<boolean>(resolve => (slideIn = resolve)), close };
  TestBed.configureTestingModule({ providers: [{ provide: MenuController, useValue: controller }] });
  const menu = TestBed.inject(SideMenuService);
  void menu.open();
  const closing = menu.close();
  // Gives a premature call the time to happen, else its absence would prove little.
  await settle();
  expect(close).not.toHaveBeenCalled();
  slideIn(true);
  await expect(closing).resolves.toBe(true);
});
