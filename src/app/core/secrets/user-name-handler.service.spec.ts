/*
 * These tests follow the user's name from the secure store into the app's state and back. `start`
 * fills the store, starts its opening and then initializes the handler, and `names` reads the two
 * places in the state that receive the name. Writes happen in the background, so `settle` has to
 * run before they are counted.
 */
import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { AppState } from '../app-state/app.state';
import { DeviceInfoWrapperService } from '../platform/device-info-wrapper.service';
import { SetNameOfUser } from '../user-state/user.actions';
import { UserState } from '../user-state/user.state';
import { SecureStorageHandlerService } from './secure-storage-handler.service';
import { UserNameHandlerService } from './user-name-handler.service';

describe('UserNameHandlerService', () => {
  async function start(storedName?: string) {
    const app = startTestApp([{ provide: DeviceInfoWrapperService, useValue: { isBrowser: async () => false } }]);
    const { store, secureStorage } = app;
    if (storedName) {
      // Has to be there before the handler starts, which reads the name while initializing.
      secureStorage.entries.set('username', storedName);
    }
    // As start-up does: nobody waits for the store to be open.
    void TestBed.inject(SecureStorageHandlerService).initialize();
    // Its read is queued behind the opening, so it finds the store open although nobody awaited
    // that.
    const handler = TestBed.inject(UserNameHandlerService);
    await handler.initialize();
    const names = () => [store.selectSnapshot(UserState.nameOfUser), store.selectSnapshot(AppState.userClearName)];
    return { ...app, handler, names };
  }

  it('greets by the name that was stored last', async () => {
    expect((await start('Al')).names()).toEqual(['Al', 'Al']);
    // The second start needs new services and an empty state, or the first name would still be
    // there.
    TestBed.resetTestingModule();
    expect((await start('A')).names()).toEqual([undefined, '']);
  });

  it('stores every new name, but none twice, however often start-up runs', async () => {
    const { store, secureStorage, handler } = await start('Mara Albrecht');
    const set = vi.spyOn(secureStorage, 'set');
    await handler.initialize();
    await settle();
    expect(set).not.toHaveBeenCalled();

    // "M" is too short and is skipped. The last name is written again because the stored one
    // differs by then.
    for (const name of ['Dr. Mara Albrecht', 'M', 'Mara Albrecht']) {
      store.dispatch(new SetNameOfUser(name));
    }
    await settle();
    expect(set.mock.calls).toEqual([
      ['username', 'Dr. Mara Albrecht'],
      ['username', 'Mara Albrecht'],
    ]);
  });
});
