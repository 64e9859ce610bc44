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
    await persistence.setItem('key', '');
    expect([await persistence.hasItem('key'), await persistence.getItem('key')]).toEqual([true, '']);
    storage.entries.set('key', '');
    expect([await persistence.hasItem('key'), await persistence.getItem('key')]).toEqual([false, undefined]);
  });

  it('writes in the order of the changes, and reads what was written before', async () => {
    const { storage, persistence } = start();
    const write = storage.set.bind(storage);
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

  it('goes on writing after a write that failed', async () => {
    const { storage, persistence } = start();
    vi.spyOn(storage, 'set').mockRejectedValueOnce(new Error('full'));
    persistence.saveState('key', { step: 1 }, 'TestState');
    persistence.saveState('key', { unwritable: 1n }, 'TestState');
    persistence.saveState('key', { step: 2 }, 'TestState');
    expect(await persistence.getItem('key')).toEqual({ step: 2 });
  });

  it.each(['{"logs": [', '[]', 'null', '"text"'])('puts the damaged entry %s aside, so that the next start is a clean one', async text => {
    const { storage, persistence } = start();
    storage.entries.set('app', text);
    expect(await persistence.loadState('app', 'AppState')).toBeUndefined();
    expect([...storage.entries]).toEqual([['app.damaged', text]]);
    expect(persistence.takeDamagedKeys()).toEqual(['app']);

    expect(await persistence.loadState('app', 'AppState')).toBeUndefined();
    expect(persistence.takeDamagedKeys()).toEqual([]);
  });

  it('starts with defaults also when there is no room to put an entry aside', async () => {
    const { storage, persistence } = start();
    storage.entries.set('app', 'damaged');
    vi.spyOn(storage, 'set').mockRejectedValueOnce(new Error('full'));
    expect(await persistence.loadState('app', 'AppState')).toBeUndefined();
    expect(storage.entries.get('app')).toBe('damaged');
    expect(persistence.takeDamagedKeys()).toEqual(['app']);
  });
});
