/*
 * Drives the notices through the store as the app does: actions go in, and selectors, the raw
 * snapshot and the storage entries show what came of them. Each test calls `start` for an app of
 * its own. State changes can be read straight after `dispatch`, whereas storage and a change of
 * person work asynchronously and have to be awaited first.
 */
import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../testing/test-app';
import { DataOwnerService } from '../core/data-owner/data-owner.service';
import * as Eyecatchers from './eyecatchers.actions';
import { idFirstTimeTakePictureInfoRead } from './eyecatchers.model';
import { EyecatchersState } from './eyecatchers.state';

/**
 * The title falls back to the id, so lists of titles can be read as lists of ids.
 */
const notice = (id: string, { title = id, hideable = true } = {}) =>
  new Eyecatchers.AddEyecatcher(id, title, 'Text', '1. Januar 2026', '', 'OK', hideable, false);

describe('EyecatchersState', () => {
  function start() {
    const app = startTestApp();
    // Gives titles and not ids, so that a notice can be told from an earlier one with the same id.
    const shown = () => app.store.selectSnapshot(EyecatchersState.getEyecatchers).map(({ title }) => title);
    const hidden = () => app.store.snapshot().eyecatchers.hiddenEyecatchers;
    const stored = () => app.storage.entries.get('eyecatchers');
    return { ...app, shown, hidden, stored };
  }

  it('keeps one notice for each id, the latest one last', () => {
    const { store, shown } = start();
    // The second `a` removes the first and goes to the end: a, b becomes b, "a again".
    store.dispatch([notice('a'), notice('b'), notice('a', { title: 'a again' })]);
    expect(shown()).toEqual(['b', 'a again']);
    store.dispatch(new Eyecatchers.DeleteEyecatcher('b'));
    expect(shown()).toEqual(['a again']);
  });

  it('keeps hidden what the user has hidden, also when it comes again', () => {
    const { store, shown, hidden } = start();
    // The second `a` may be hidden, so its id stays in the hidden list. `b` is hidden without ever
    // having been a notice, which leaves a, b.
    store.dispatch([notice('a'), new Eyecatchers.HideEyecatcher('a'), notice('a'), new Eyecatchers.HideEyecatcher('b')]);
    expect(store.selectSnapshot(EyecatchersState.showEyecatchers)).toBe(false);
    // Hiding once more moves the id to the end and makes no duplicate: a, b becomes b, a.
    store.dispatch(new Eyecatchers.HideEyecatcher('a'));
    expect(hidden()).toEqual(['b', 'a']);
    store.dispatch([notice('c'), new Eyecatchers.UnHideEyecatcher('b')]);
    expect([shown(), hidden()]).toEqual([['c'], ['a']]);
  });

  it('shows what cannot be hidden, and counts it as unread again', () => {
    const { store, shown } = start();
    const isRead = () => store.selectSnapshot(EyecatchersState.isFirstTimeTakePictureInfoRead);
    store.dispatch(new Eyecatchers.HideEyecatcher(idFirstTimeTakePictureInfoRead));
    expect(isRead()).toBe(true);
    store.dispatch(notice(idFirstTimeTakePictureInfoRead, { hideable: false }));
    expect(isRead()).toBe(false);
    // The id is recorded as hidden, so the hint counts as read, yet the notice stays visible
    // because its `canHide` is false.
    store.dispatch(new Eyecatchers.HideEyecatcher(idFirstTimeTakePictureInfoRead));
    expect([isRead(), shown()]).toEqual([true, [idFirstTimeTakePictureInfoRead]]);
  });

  it('tells only the notice that was meant how it was closed', () => {
    const { store } = start();
    const closed = () => store.selectSnapshot(EyecatchersState.getEyecatcherClosed);
    store.dispatch([new Eyecatchers.EyecatcherClosed('a', true), new Eyecatchers.ClearEyecatcherClosed('b')]);
    expect(closed()).toEqual({ id: 'a', buttonClicked: true });
    store.dispatch(new Eyecatchers.ClearEyecatcherClosed('a'));
    expect(closed()).toBeUndefined();
  });

  it('outlasts a restart, but for the way in which a notice was closed', async () => {
    const { store, stored, storage } = start();
    // Closing alone saves nothing. It reaches the storage here because the two actions after it
    // save the whole state.
    store.dispatch([new Eyecatchers.EyecatcherClosed('a', true), notice('a'), new Eyecatchers.HideEyecatcher('b')]);
    await settle();
    const text = stored()!;
    // Compared as text, so the order of the fields counts too: it is the order in which `add`
    // builds a notice.
    expect(text).toBe(
      '{"eyecatchers":[{"id":"a","timestamp":"1. Januar 2026","title":"a","text":"Text","image":"","closeButtonTitle":"OK",' +
        '"canHide":true,"hideAllways":false}],"hiddenEyecatchers":["b"],"eyecatcherClosed":{"id":"a","buttonClicked":true}}',
    );
    // A reset runs no action and so saves nothing. What is there after loading can then come only
    // from the stored text.
    store.reset({ ...store.snapshot(), eyecatchers: { eyecatchers: [], hiddenEyecatchers: [] } });
    storage.entries.set('eyecatchers', text);
    store.dispatch(new Eyecatchers.LoadEyecatchersState());
    await settle();
    expect(store.snapshot().eyecatchers).toEqual({ ...JSON.parse(text), eyecatcherClosed: undefined });
  });

  it('belongs to one person', async () => {
    const { store, shown, hidden, stored } = start();
    const dataOwner = TestBed.inject(DataOwnerService);
    await dataOwner.signedIn('mara@example.org');
    store.dispatch([notice('ktHint_2026'), new Eyecatchers.HideEyecatcher(idFirstTimeTakePictureInfoRead)]);
    // Signing in again as the same person must keep everything; only the other person below finds
    // the state and the storage empty.
    await dataOwner.signedIn('mara@example.org');
    expect([shown(), hidden()]).toEqual([['ktHint_2026'], [idFirstTimeTakePictureInfoRead]]);
    await dataOwner.signedIn('jonas@example.org');
    await settle();
    expect([shown(), hidden(), stored()]).toEqual([[], [], undefined]);
  });
});
