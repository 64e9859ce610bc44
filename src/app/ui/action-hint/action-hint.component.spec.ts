/*
 * Checks which buttons a hint still shows after a click, and what it reports, remembers and
 * counts. Each test starts the test app and then opens hints, getting back the names of the
 * visible buttons and a way to click one by name. Hints of one test share a store, so what one of
 * them dispatches decides what the next one shows.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { RemoveHiddenHint } from '../../core/app-state/app.actions';
import { ClearClosedHints } from '../../core/session-state/session.actions';
import { ActionHintComponent } from './action-hint.component';

describe('ActionHintComponent', () => {
  const trackAction = vi.fn();
  // The mock is shared by all tests here, so calls of an earlier test would otherwise be counted
  // too.
  beforeEach(() => trackAction.mockClear());

  async function open(inputs: Record<string, unknown> = {}) {
    const fixture = TestBed.createComponent(ActionHintComponent);
    const texts = { message: 'Bitte <b>freischalten</b>', actionButtonText: 'Tun', hideButtonText: 'Verbergen' };
    // Later spreads win, so a test can replace the id or a text. All inputs are set before the
    // first rendering, as the hint looks up its id just once, in `ngOnInit`.
    Object.entries({ id: 'postbox', ...texts, ...inputs }).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    const reported: string[] = [];
    fixture.componentInstance.actionButtonCallbackEvent.subscribe(() => reported.push('action'));
    fixture.componentInstance.hideButtonCallbackEvent.subscribe(() => reported.push('hide'));
    fixture.componentInstance.closeButtonCallbackEvent.subscribe(() => reported.push('close'));
    await fixture.whenStable();
    // Looked up anew at each call, since buttons come and go with the clicks.
    const buttons = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
    const nameOf = (button: HTMLButtonElement) => button.ariaLabel ?? button.textContent.trim();
    return {
      reported,
      shown: () => buttons().map(nameOf),
      click: async (name: string) => {
        buttons()
          .find(button => nameOf(button) === name)!
          .click();
        await fixture.whenStable();
      },
    };
  }

  const start = () => startTestApp([{ provide: WebtrekkService, useValue: { trackAction } }]);

  const all = ['schließen', 'Tun', 'Verbergen'];

  it.each([
    { type: 'normal', left: [], atNextVisit: [] },
    { type: 'closeToButton', left: ['Tun'], atNextVisit: ['Tun'] },
    { type: 'dontRememberCloseOrHide', left: all, atNextVisit: all },
  ])('leaves $left when a hint of the type "$type" is hidden or closed', async ({ type, left, atNextVisit }) => {
    const { store } = start();
    // Has the same id as the hints below, but is never clicked itself.
    const onOtherPage = await open();
    for (const [name, event, undo] of [
      ['Verbergen', 'hide', new RemoveHiddenHint('postbox')],
      ['schließen', 'close', new ClearClosedHints()],
    ] as const) {
      const hint = await open({ type });
      expect(hint.shown()).toEqual(all);
      await hint.click(name);
      expect([hint.shown(), hint.reported]).toEqual([left, [event]]);
      expect((await open({ type })).shown()).toEqual(atNextVisit);
      // Forgets the id again; otherwise the second round would begin with a hint that is already
      // gone or reduced.
      store.dispatch(undo);
    }
    // It looked up its id before anything was remembered, and does not follow the store
    // afterwards.
    expect(onOtherPage.shown()).toEqual(all);
  });

  it('hides for good and closes for this run', async () => {
    const { store, storage } = start();
    await (await open({ id: 'closed' })).click('schließen');
    await (await open({ id: 'hidden' })).click('Verbergen');
    // Empties the list of closed hints alone, so "closed" returns with three buttons while
    // "hidden" stays away.
    store.dispatch(new ClearClosedHints());
    expect((await open({ id: 'closed' })).shown()).toEqual(all);
    expect((await open({ id: 'hidden' })).shown()).toEqual([]);
    // Tried repeatedly, as the storage may be written later than the store changes.
    await vi.waitFor(() => expect(JSON.stringify([...storage.entries.values()])).toContain('hidden'));
  });

  it('stays when its action is chosen, and counts what is chosen under the name of the page', async () => {
    start();
    // This type keeps its buttons, so one hint can take three clicks in a row; a normal one would
    // be gone after "Verbergen".
    const hint = await open({ webtrekkCaller: 'HomePage', type: 'dontRememberCloseOrHide' });
    for (const name of ['Tun', 'Verbergen', 'schließen']) {
      await hint.click(name);
    }
    expect(hint.reported).toEqual(['action', 'hide', 'close']);
    expect(trackAction.mock.calls.flat()).toEqual(['Open', 'Hide', 'Close'].map(action => `HomePage.ActionHintComponent.${action}`));
  });

  // The second row shows that `showHideButtonTop` only moves the hide button: with
  // `showHideButton` off there is none to move.
  it.each([
    { inputs: { showHideButtonTop: true }, shown: ['schließen', 'Verbergen', 'Tun'] },
    { inputs: { showHideButtonTop: true, showHideButton: false, showCloseButton: false }, shown: ['Tun'] },
    { inputs: { showActionButton: false }, shown: ['schließen', 'Verbergen'] },
  ])('offers $shown with $inputs', async ({ inputs, shown }) => {
    start();
    expect((await open(inputs)).shown()).toEqual(shown);
  });
});
