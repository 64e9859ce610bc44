/*
 * Checks PersistenceService against the storage that `startTestApp` sets up, so that the tests can
 * compare the stored text itself as well as what the service returns. Entries get there through
 * the service or as raw text put straight into `storage.entries`, which is how the damaged ones
 * arise. A full storage is played by a spy that makes `storage.set` reject. A read waits for the
 * writes started before it, even when nobody has awaited them.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { PersistenceService } from './persistence.service';

describe('PersistenceService', () => {
  function start() {
    const { storage } = startTestApp();
    return { storage, persistence: TestBed.inject(PersistenceService) };
  }

  it('tells a stored empty text from a missing entry', async () => {
    const { storage, persistence } = start();
    // As JSON the empty text becomes two quote characters, which count as an entry; the raw empty
    // text set below does not.
    await persistence.setItem('key', '');
    expect([await persistence.hasItem('key'), await persistence.getItem('key')]).toEqual([true, '']);
    storage.entries.set('key', '');
    expect([await persistence.hasItem('key'), await persistence.getItem('key')]).toEqual([false, undefined]);
  });

  it('writes in the order of the changes, and reads what was written before', async () => {
    const { storage, persistence } = start();
    // Taken before the spy replaces the method, so that the delayed write still reaches the
    // storage.
    const write = storage.set.bind(storage);
    // Only the first write is slow. Without the queue the second would overtake it, and step 1
    // would be left in the end.
    vi.spyOn(storage, 'set').mockImplementationOnce(async (key, text) => {
      await new Promise(resolve => setTimeout(resolve, 5));
      return write(key, text);
    });
    const changing = { step: 1 };
    void persistence.setItem('key', changing);
    changing.step = 2;
    void persistence.setItem('key', changing);
    expect(await persistence.getItem('key')).toEqual({ step: 2 });
  });

  describe('while the storage is full', () => {
    beforeEach(() => void vi.useFakeTimers());
    afterEach(() => void vi.useRealTimers());

    it('tells so, and tries the newest state again until there is room', async () => {
      const { storage, persistence } = start();
      const full = vi.spyOn(storage, 'set').mockRejectedValue(new Error('full'));
      expect(await persistence.saveState('key', { step: 1 }, 'TestState')).toBe(false);
      await vi.advanceTimersByTimeAsync(5000);
      expect(await persistence.saveState('key', { step: 2 }, 'TestState')).toBe(false);
      // Runs from 5 s to 17 s. The repetition due at 10 s finds a newer refused text and does
      // nothing; the one at 15 s fails and sets the next for 25 s, when there is room again.
      await vi.advanceTimersByTimeAsync(12_000);
      full.mockRestore();
      await vi.advanceTimersByTimeAsync(20_000);
      expect(storage.entries.get('key')).toBe('{"step":2}');
    });

    it.each([
      {
        change: 'a later save',
        make: (persistence: PersistenceService) => persistence.saveState('key', { step: 2 }, 'TestState'),
        left: '{"step":2}',
      },
      { change: 'a removal', make: (persistence: PersistenceService) => persistence.removeItem('key'), left: undefined },
    ])('never brings back what $change has replaced', async ({ make, left }) => {
      const { storage, persistence } = start();
      vi.spyOn(storage, 'set').mockRejectedValueOnce(new Error('full'));
      await persistence.saveState('key', { step: 1 }, 'TestState');
      await make(persistence);
      // Well past the pause of 10 s: the repetition comes due, but the successful change has
      // deleted the refused text, so nothing is written.
      await vi.advanceTimersByTimeAsync(60_000);
      expect(storage.entries.get('key')).toBe(left);
    });
  });

  it('goes on writing after a write that failed', async () => {
    const { storage, persistence } = start();
    vi.spyOn(storage, 'set').mockRejectedValueOnce(new Error('full'));
    void persistence.saveState('key', { step: 1 }, 'TestState');
    // `JSON.stringify` throws on a BigInt, so this save fails before it reaches the queue.
    void persistence.saveState('key', { unwritable: 1n }, 'TestState');
    void persistence.saveState('key', { step: 2 }, 'TestState');
    expect(await persistence.getItem('key')).toEqual({ step: 2 });
  });

  // The first text cannot be parsed; the others are valid JSON, but no object with keys.
  it.each(['{"logs": [', '[]', 'null', '"text"'])('puts the damaged entry %s aside, so that the next start is a clean one', async text => {
    const { storage, persistence } = start();
    storage.entries.set('app', text);
    expect(await persistence.loadState('app', 'AppState')).toBeUndefined();
    expect([...storage.entries]).toEqual([['app.damaged', text]]);
    expect(persistence.takeDamagedKeys()).toEqual(['app']);

    // The key is empty by now, so the second load has nothing to report.
    expect(await persistence.loadState('app', 'AppState')).toBeUndefined();
    expect(persistence.takeDamagedKeys()).toEqual([]);
  });

  it('keeps the parts that are whole, and puts the others beside what lies there from earlier', async () => {
    const { storage, persistence } = start();
    storage.entries.set('key.damaged', '{"half');
    storage.entries.set('key', '{"papers":[1,null,3]}');
    const sort = ({ papers }: { papers: (number | null)[] }) => ({ intact: { papers: papers.filter(Boolean) }, damaged: [null] });
    expect(await persistence.loadState('key', 'TestState', sort)).toEqual({ papers: [1, 3] });
    expect([...storage.entries]).toEqual([
      ['key.damaged', '{"half\n[null]'],
      ['key', '{"papers":[1,3]}'],
    ]);
    expect(persistence.takeDamagedKeys()).toEqual(['key']);
  });

  it('starts with defaults also when there is no room to put an entry aside', async () => {
    const { storage, persistence } = start();
    storage.entries.set('app', 'damaged');
    // Hits the copy to `app.damaged`. The removal would follow it and is skipped, so the entry
    // stays where it was.
    vi.spyOn(storage, 'set').mockRejectedValueOnce(new Error('full'));
    expect(await persistence.loadState('app', 'AppState')).toBeUndefined();
    expect(storage.entries.get('app')).toBe('damaged');
    expect(persistence.takeDamagedKeys()).toEqual(['app']);
  });
});
