/*
 * Tests the log state through a test app's store and its fake storage: statements are added by
 * action, and both the held and the stored list are compared. The main concern is the order of
 * adding, loading and resetting, since no order may lose, double or overwrite statements. The rest
 * covers the bounds on text length and list length, and the written form.
 */
import { StateResetAll } from 'ngxs-reset-plugin';
import { firstValueFrom } from 'rxjs';
import { settle, startTestApp } from '../../../testing/test-app';
import { AddLogStatement, LoadLogsState } from './logs.actions';
import { LogStatement } from './logs.model';
import { LogsState } from './logs.state';

describe('LogsState', () => {
  function start(stored: string[] = []) {
    const { store, storage } = startTestApp();
    if (stored.length > 0) {
      const logs = stored.map(text => ({ timestamp: '01.12.2026-10:00:00.000', type: 'ADDITIONAL_INFO', text }));
      // Put into storage only; the store learns of these statements when a test calls load.
      storage.entries.set('logs', JSON.stringify({ logs }));
    }
    return {
      store,
      add: (text: string) => store.dispatch(new AddLogStatement('VISITED_PAGE', text)),
      load: () => firstValueFrom(store.dispatch(new LoadLogsState())),
      held: () => store.selectSnapshot(LogsState.getLogs).map(({ text }) => text),
      stored: async () => {
        // Storage is read after pending work has settled, because saving need not be finished when
        // the dispatch returns.
        await settle();
        return JSON.parse(storage.entries.get('logs') ?? '{"logs":[]}').logs.map(({ text }: LogStatement) => text);
      },
    };
  }

  afterEach(() => vi.useRealTimers());

  it('writes a statement as support reads it', () => {
    vi.useFakeTimers({ now: new Date(2026, 11, 20, 9, 5, 7, 123), toFake: ['Date'] });
    const { store, add } = start();
    add('[/tabs/home]');
    expect(store.selectSnapshot(LogsState.getLogStatements)).toEqual(['[20.12.2026-09:05:07.123] - [VISITED_PAGE] - [/tabs/home]']);
  });

  it('keeps the beginning of a long text', () => {
    const { add, held } = start();
    add(`Failed: ${'x'.repeat(200_000)}`);
    // "Failed: " has 8 characters, so with 1992 of the x the text is cut at 2000.
    expect(held()).toEqual([`Failed: ${'x'.repeat(1992)}`]);
  });

  it('holds 501 statements at most, the latest ones', async () => {
    const { add, load, held, stored } = start(Array.from({ length: 500 }, (_, index) => `${index}`));
    await load();
    add('500');
    // 500 loaded and one added make 501, which still fits. The next one pushes out '0', so the
    // list then runs from '1' to '501'.
    expect([held().length, held().at(0)]).toEqual([501, '0']);
    add('501');
    expect([held().length, held().at(0), held().at(-1)]).toEqual([501, '1', '501']);
    expect(await stored()).toEqual(held());
  });

  it('keeps the stored statements when some are added before they have been read', async () => {
    const { add, load, held, stored } = start(['stored']);
    add('early');
    // Until the load, an added statement stays in the store alone; writing the list now would
    // replace the stored statements with just this one.
    expect(await stored()).toEqual(['stored']);
    await load();
    expect(held()).toEqual(['stored', 'early']);
    add('late');
    expect(await stored()).toEqual(['stored', 'early', 'late']);
  });

  it('does not grow beyond its bound by early statements', async () => {
    const { add, load, held } = start(Array.from({ length: 501 }, (_, index) => `${index}`));
    add('early');
    await load();
    // 501 stored and one early statement make 502, so the merge on loading has to drop the oldest,
    // '0'.
    expect([held().length, held().at(0), held().at(-1)]).toEqual([501, '1', 'early']);
  });

  it('holds each statement once when start-up runs again on the phone, where the store keeps its values', async () => {
    const { add, load, held } = start(['stored']);
    await load();
    add('before the retry');
    // The store still holds both statements here, and the storage may too, so loading must not
    // simply join the two lists.
    await load();
    expect(held()).toEqual(['stored', 'before the retry']);
  });

  it('survives the logout of the web mailbox, which empties the store and loads again', async () => {
    const { store, add, load, stored } = start(['stored']);
    await load();
    add('before the logout');
    // The reset empties the store but not the storage. The earlier statements must therefore come
    // back from there, with the one added after the reset placed behind them.
    store.dispatch(new StateResetAll());
    add('after the logout');
    await load();
    add('next login');
    expect(await stored()).toEqual(['stored', 'before the logout', 'after the logout', 'next login']);
  });
});
