/*
 * Tests that the ids behind an entry show up after enough taps on its title, and not in a browser.
 * `start()` renders the head with the given ids, and `tap()` clicks and returns the lines of ids
 * then visible.
 */
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { SetIsBrowser } from '../../core/session-state/session.actions';
import { DocumentTitleComponent } from './document-title.component';

describe('DocumentTitleComponent', () => {
  async function start(ids: Record<string, unknown>, isBrowser = false) {
    // Set before the component is created, as it reads the platform only once.
    startTestApp().store.dispatch(new SetIsBrowser(isBrowser));
    const fixture = createComponent(DocumentTitleComponent, { title: 'Ihre Versi&shy;cherung', date: '05.03.2024-10:15', ...ids });
    await fixture.whenStable();
    const component: HTMLElement = fixture.nativeElement;
    const tap = async (times: number, element = 'h2') => {
      for (; times > 0; times--) {
        component.querySelector<HTMLElement>(element)!.click();
      }
      await fixture.whenStable();
      return [...component.querySelectorAll('.ids div')].map(line => line.textContent);
    };
    return { component, tap };
  }

  it.each([
    { ids: { id1: 'D1' }, lines: [' id: D1'] },
    { ids: { id1: 'D1', id2: '47', idList: undefined }, lines: [' id: D1', 'claimId: 47'] },
    { ids: { id1: 'S1', idList: ['47', '11'] }, lines: [' id: S1', 'claimIds: 47,11'] },
  ])('tells $lines from the fifth tap on the title on', async ({ ids, lines }) => {
    const { component, tap } = await start(ids);
    // The title is mark-up, so `&shy;` arrives as the character U+00AD.
    expect(component.textContent).toBe('Ihre Versi\u00ADcherung05.03.2024-10:15');
    expect(await tap(4)).toEqual([]);
    // Taps on the date do not count: four and three would be past the limit of five, yet nothing
    // shows until the next tap on the title.
    expect(await tap(3, '.date')).toEqual([]);
    expect(await tap(1)).toEqual(lines);
    expect(await tap(1)).toEqual(lines);
  });

  it('tells no ids in the web mailbox', async () => {
    // Six taps, one more than the app needs.
    expect(await (await start({ id1: 'D1' }, true)).tap(6)).toEqual([]);
  });
});
