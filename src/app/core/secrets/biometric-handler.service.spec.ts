import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { BiometricFailure, BiometricSecretStore } from '../../device/biometric-secret-store';
import { LogsState } from '../logs/logs.state';
import { DeviceInfoWrapperService } from '../platform/device-info-wrapper.service';
import { BiometricHandlerService } from './biometric-handler.service';

describe('BiometricHandlerService', () => {
  function start({ browser = false } = {}) {
    const device = { getAvailableKind: vi.fn(async () => 'face') };
    const app = startTestApp([
      { provide: DeviceInfoWrapperService, useValue: { isBrowser: async () => browser } },
      { provide: BiometricSecretStore, useValue: device },
    ]);
    const logs = () => app.store.selectSnapshot(LogsState.getLogs).map(({ text }) => text);
    return { ...app, device, logs, handler: TestBed.inject(BiometricHandlerService) };
  }

  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('knows what the device offers at present', async () => {
    const { handler, device, logs } = start();
    expect(handler.getBiometricFeature()).toBe('NONE');
    await handler.initialize();
    expect(handler.getBiometricFeature()).toBe('FACE');

    device.getAvailableKind.mockRejectedValueOnce(new BiometricFailure(-106));
    await handler.retryInitialization();
    expect(handler.getBiometricFeature()).toBe('NONE');
    await vi.runAllTimersAsync();
    expect(logs()).toEqual([]);

    device.getAvailableKind.mockRejectedValueOnce(new BiometricFailure(-104));
    await handler.determineBiometric();
    await vi.runAllTimersAsync();
    expect(logs()).toContainEqual(expect.stringMatching(/^determineBiometrics: .*\(-104\)/));
  });

  it('does not ask a browser', async () => {
    const { handler, device } = start({ browser: true });
    await handler.initialize();
    expect(device.getAvailableKind).not.toHaveBeenCalled();
    expect(handler.getBiometricFeature()).toBe('NONE');
  });
});
