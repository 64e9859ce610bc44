/*
 * Renders the home page in the test app and checks that the name's place is held until the store
 * knows the name, and that markup inside a name is shown as plain characters.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { SetNameOfUser } from '../../core/user-state/user.actions';
import { HomePage } from './home.page';

describe('HomePage', () => {
  it('greets with the name exactly as it is written, once it is known', async () => {
    const { store } = startTestApp();
    const fixture = TestBed.createComponent(HomePage);
    await fixture.whenStable();
    const page: HTMLElement = fixture.nativeElement;
    expect([page.querySelector('h1'), !!page.querySelector('.placeholder')]).toEqual([null, true]);
    store.dispatch(new SetNameOfUser('Mara', 'Albrecht', 'Mara <b>Albrecht</b>'));
    await fixture.whenStable();
    // Had the bold tags been parsed as markup, textContent would have dropped them. Finding them
    // here shows that the name was escaped. The comma is added by the page.
    expect(page.querySelector('h1')?.textContent).toBe('Mara <b>Albrecht</b>,');
  });
});
