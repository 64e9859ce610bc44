import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { DeviceInformation } from '../../device/device-information';
import { Keyboard } from '../../device/keyboard';
import { NetworkStatus } from '../../device/network-status';
import { ChangeAppActiveState, StartHideKeyboard } from '../session-state/session.actions';
import { SessionState } from '../session-state/session.state';
import { KeyboardWrapperService } from './keyboard-wrapper.service';

describe('KeyboardWrapperService', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  async function start({ system = 'android', isNative = true } = {}) {
    const failing = () => vi.fn(() => Promise.reject(new Error('refused')));
    const keyboard = { hide: failing(), setAccessoryBarVisible: failing(), setLightStyle: failing(), setScrollingEnabled: failing() };
    const device = { isNative: () => isNative, getDevice: () => ({ platform: system }) };
    const { store } = startTestApp([
      { provide: DeviceInformation, useValue: device },
      { provide: NetworkStatus, useValue: {} },
      { provide: Keyboard, useValue: keyboard },
    ]);
    const service = TestBed.inject(KeyboardWrapperService);
    await service.initialize();
    return { store, service, keyboard };
  }

  it('hides the keyboard 2 s after the start, then at each request and each change between front and background', async () => {
    const { store, service, keyboard } = await start();
    await service.initialize();
    expect(keyboard.setLightStyle).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1999);
    expect(keyboard.hide).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(keyboard.hide).toHaveBeenCalledTimes(1);
    store.dispatch(new StartHideKeyboard());
    expect(keyboard.hide).toHaveBeenCalledTimes(2);
    store.dispatch(new ChangeAppActiveState(false));
    expect(keyboard.hide).toHaveBeenCalledTimes(3);
    expect(store.selectSnapshot(SessionState.hideKeyboard)).toBe(false);
  });

  it('goes on with the set-up on iOS when one step of it fails', async () => {
    const { keyboard } = await start({ system: 'ios' });
    expect(keyboard.setAccessoryBarVisible).toHaveBeenCalledWith(true);
    expect(keyboard.setLightStyle).toHaveBeenCalled();
    expect(keyboard.setScrollingEnabled).toHaveBeenCalledWith(true);
  });

  it('does nothing in a browser', async () => {
    const { keyboard } = await start({ isNative: false });
    await vi.advanceTimersByTimeAsync(3000);
    expect(keyboard.hide).not.toHaveBeenCalled();
  });
});
