/*
 * Checks the menu header before and after the person is known, using the real store. Name and
 * address contain mark-up characters that have to appear on screen exactly as typed.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../../testing/test-app';
import { SetEMailAndUserClearName } from '../../../core/app-state/app.actions';
import { SetNameOfUser, SetSex } from '../../../core/user-state/user.actions';
import { MenuHeaderComponent } from './menu-header.component';

it('shows whose menu it is, and takes nothing in a name or address for mark-up', async () => {
  const { store } = startTestApp();
  const fixture = TestBed.createComponent(MenuHeaderComponent);
  const page: HTMLElement = fixture.nativeElement;
  await fixture.whenStable();
  // Nobody is signed in yet, so there is no picture to choose.
  expect(page.querySelector('img')).toBeNull();

  store.dispatch([new SetNameOfUser('Mara & <b>Co</b>'), new SetSex('W'), new SetEMailAndUserClearName('"<i>"@example.org')]);
  await fixture.whenStable();
  expect(page.querySelector('img')?.src).toContain('woman');
  // Reading textContent shows that "<b>" arrived as characters and not as an element.
  expect(page.querySelector('#sideMenuPageHeaderId')?.textContent).toContain('Mara & <b>Co</b>');
  expect(page.textContent).toContain('"<i>"@example.org');
});
