import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { ServerTrust } from '../../device/server-trust';
import { HELTRAVA_CONFIG, levelConfig } from '../config/level-config';
import { DisableSSLPinning, EnableSSLPinning } from '../session-state/session.actions';
import { HttpWrapperService } from './http-wrapper.service';

describe('HttpWrapperService', () => {
  async function start(enabled: boolean, setMode = vi.fn(async () => {})) {
    const { store } = startTestApp([
      { provide: ServerTrust, useValue: { setMode } },
      { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, sSLPinning: { enabled } } },
    ]);
    await TestBed.inject(HttpWrapperService).initialize();
    store.dispatch(new DisableSSLPinning());
    await TestBed.inject(HttpWrapperService).initialize();
    store.dispatch(new EnableSSLPinning());
    await settle();
    return setMode.mock.calls.flat();
  }

  it('switches pinning as asked, also when one change fails', async () => {
    const setMode = vi.fn(async () => {}).mockRejectedValueOnce(new Error('refused'));
    expect(await start(true, setMode)).toEqual(['pinned', 'default', 'pinned']);
  });

  it('never switches pinning on against the configuration', async () => {
    expect(new Set(await start(false))).toEqual(new Set(['default']));
  });

  it('lets the later of two quick changes win', async () => {
    let present = '';
    const durations = [20, 0, 0];
    const slowAtFirst = vi.fn(
      (mode: string) => new Promise<void>(done => setTimeout(() => done(void (present = mode)), durations.shift())),
    );
    await start(true, slowAtFirst as never);
    await vi.waitFor(() => expect(slowAtFirst).toHaveBeenCalledTimes(3));
    await vi.waitFor(() => expect(present).toBe('pinned'));
  });
});
