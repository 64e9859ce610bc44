/*
 * Exercises biometric login from detecting the sensor to storing, reading, replacing and removing
 * the password. The device's secret store is a stub that remembers one secret, while the handler
 * works with the test app's store and secure storage. Most cases first store a password, then let
 * one device or storage call fail, and compare the returned value with the message, the log, the
 * preset and the stored entries. What a failure leads to depends on its code.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { SetBiometricLoginPresetForTanRedeem } from '../../account/device-registration/device-registration.actions';
import { SetBiometricLoginPresetForAccountData } from '../../account/registration/user-registration.actions';
import { BiometricFailure, BiometricSecretStore } from '../../device/biometric-secret-store';
import { SetBiometricLoginPresetForSetup } from '../../menu/settings/setup.actions';
import { SetBiometricLoginPreset } from '../app-state/app.actions';
import { AppState } from '../app-state/app.state';
import { LogsState } from '../logs/logs.state';
import { MessageState } from '../messages/message.state';
import { DeviceInfoWrapperService } from '../platform/device-info-wrapper.service';
import { BiometricHandlerService } from './biometric-handler.service';
import { SecureStorageHandlerService } from './secure-storage-handler.service';

/**
 * Letters beyond ASCII show that the text survives encryption and decryption unharmed.
 */
const PASSWORD = 'Sömmer-2026-€';
const LOGIN_TEXTS = { title: 'T', subtitle: 'S', description: 'D', fallbackButtonTitle: 'F', cancelButtonTitle: 'C' };

describe('BiometricHandlerService', () => {
  async function start({ browser = false } = {}) {
    // Shared by register and load, so the stub gives back the key that was registered last, as
    // long as a test does not override a call.
    let secret = '';
    const device = {
      getAvailableKind: vi.fn(async () => 'face'),
      register: vi.fn(async (newSecret: string, _texts: object) => void (secret = newSecret)),
      load: vi.fn(async (_texts: object) => secret),
    };
    const app = startTestApp([
      { provide: DeviceInfoWrapperService, useValue: { isBrowser: async () => browser } },
      { provide: BiometricSecretStore, useValue: device },
    ]);
    await TestBed.inject(SecureStorageHandlerService).initialize();
    // Biometric login is on from the beginning, so a test that finds the preset false knows that
    // the handler has switched it off.
    app.store.dispatch(new SetBiometricLoginPreset(true));
    const logs = () => app.store.selectSnapshot(LogsState.getLogs).map(({ text }) => text);
    const message = () => app.store.selectSnapshot(MessageState.messageData);
    return { ...app, device, logs, message, handler: TestBed.inject(BiometricHandlerService) };
  }

  /** Waits also for the browser's cryptography. */
  const background = () => new Promise(resolve => setTimeout(resolve, 5));

  // Restores real timers even when a test with fake ones fails halfway; the waiting helper above
  // relies on them.
  afterEach(() => vi.useRealTimers());

  it('knows what the device offers at present', async () => {
    vi.useFakeTimers();
    const { handler, device, logs } = await start();
    // Before initialization nothing is known about the device, so the feature is NONE and the
    // label speaks of biometrics in general.
    expect(handler.getBiometricFeature()).toBe('NONE');
    expect(handler.getLabelsForBiometricDialog(false).presetBiometriclabel).toBe('Anmeldung mit Biometrie');
    await handler.initialize();
    expect(handler.getBiometricFeature()).toBe('FACE');
    expect(handler.getLabelsForBiometricDialog().description).toBe('Bitte melden Sie sich mit der Gesichtserkennung an.');

    // The earlier answer FACE must not survive a failed retry. Nothing enrolled is an ordinary
    // condition of a device, so this code leaves no log entry, unlike -104 further down.
    device.getAvailableKind.mockRejectedValueOnce(new BiometricFailure(-106));
    await handler.retryInitialization();
    expect(handler.getBiometricFeature()).toBe('NONE');
    // Lets delayed work finish first; otherwise an empty log would prove nothing.
    await vi.runAllTimersAsync();
    expect(logs()).toEqual([]);

    device.getAvailableKind.mockRejectedValueOnce(new BiometricFailure(-104));
    await handler.determineBiometric();
    await vi.runAllTimersAsync();
    expect(logs()).toContainEqual(expect.stringMatching(/^determineBiometrics: .*\(-104\)/));
  });

  it('does not ask a browser', async () => {
    const { handler, device } = await start({ browser: true });
    await handler.initialize();
    expect(device.getAvailableKind).not.toHaveBeenCalled();
    expect(handler.getBiometricFeature()).toBe('NONE');
  });

  it('keeps the password only encrypted, with another key each time, and gives it out after the check', async () => {
    const { handler, device, secureStorage } = await start();
    const records = [];
    // The same password is stored twice, so any difference between the two records comes from the
    // key and the initialization vector, not from the content.
    for (let i = 0; i < 2; i++) {
      expect(await handler.setPassword(PASSWORD, LOGIN_TEXTS)).toBe(true);
      // Checked after both rounds: the second record replaces the first, and neither the key nor a
      // plain password lies beside it.
      expect([...secureStorage.entries.keys()]).toEqual(['encrypted_password']);
      records.push(secureStorage.entries.get('encrypted_password')!);
    }
    const [first, second] = records.map(record => JSON.parse(record));
    expect(Object.keys(first)).toEqual(['cipher', 'iv']);
    expect(first.iv).toHaveLength(24);
    expect(first.iv).not.toBe(second.iv);
    expect(first.cipher).not.toBe(second.cipher);
    const keys = device.register.mock.calls.map(([key]) => key);
    // 32 bytes in Base64 make 11 groups of 4 characters, which gives 44.
    expect(keys[0]).toHaveLength(44);
    // What is registered with the device is the key, not the password; the encrypted record is of
    // no use without it.
    expect(keys[0]).not.toBe(keys[1]);

    expect(await handler.getPasswordWithBiometricLogin(LOGIN_TEXTS)).toBe(PASSWORD);
    // Reading asks the device once, with the texts of the caller; the two storing calls before it
    // have loaded nothing.
    expect(device.load).toHaveBeenCalledExactlyOnceWith(LOGIN_TEXTS);
  });

  it('stores the password as the gateway knows it, without the blanks around it', async () => {
    const { handler } = await start();
    await handler.setPassword(` ${PASSWORD} `, LOGIN_TEXTS);
    expect(await handler.getPasswordWithBiometricLogin(LOGIN_TEXTS)).toBe(PASSWORD);
  });

  it('stores nothing when the check fails, and says so unless the user has cancelled it', async () => {
    const { handler, device, secureStorage, message, logs } = await start();
    // The code -108 is marked silent: the call answers false and the log has an entry, but no
    // message appears.
    device.register.mockRejectedValueOnce(new BiometricFailure(-108));
    expect(await handler.setPassword(PASSWORD, LOGIN_TEXTS)).toBe(false);
    expect(message()).toBeUndefined();
    expect(logs()).toContainEqual(expect.stringMatching(/^handleBiometricErrorCode\(silently\): .*abgebrochen/));

    // The code -111 is not silent, so the same result comes with a toast.
    device.register.mockRejectedValueOnce(new BiometricFailure(-111));
    expect(await handler.setPassword(PASSWORD, LOGIN_TEXTS)).toBe(false);
    expect(message()).toMatchObject({ showAsToast: true, messageText: expect.stringContaining('ist nicht möglich') });
    // Holds for both failures: nothing is written unless the device has accepted the key.
    expect(secureStorage.entries.size).toBe(0);
  });

  it('keeps no former password that the gateway would refuse, and count', async () => {
    const { store, handler, device } = await start();
    await handler.setPassword(PASSWORD, LOGIN_TEXTS);
    expect(await handler.replacePassword('Winter2027', LOGIN_TEXTS)).toBe(true);
    expect(await handler.getPasswordWithBiometricLogin(LOGIN_TEXTS)).toBe('Winter2027');
    // A cancelled replacement cannot leave Winter2027 in place, because that password is out of
    // date by now. So the record goes and the preset is switched off, although a cancelled check
    // elsewhere leaves both alone.
    device.register.mockRejectedValueOnce(new BiometricFailure(-108));
    expect(await handler.replacePassword('Herbst2028', LOGIN_TEXTS)).toBe(false);
    expect([await handler.hasPassword(), store.selectSnapshot(AppState.isBiometricLoginPreset)]).toEqual([false, false]);
  });

  it('empties the store when it does not take the password, and answers what became of it', async () => {
    const { handler, secureStorage, message } = await start();
    // Two entries with different fates: username is lost when the store is emptied, vBAccessKey
    // outlives it.
    secureStorage.entries.set('username', 'Mara Albrecht').set('vBAccessKey', '4711');
    // Only the first write fails. The handler empties the store and writes again, which succeeds,
    // so the answer is true.
    const set = vi.spyOn(secureStorage, 'set').mockRejectedValueOnce(new Error('full'));
    expect(await handler.setPassword(PASSWORD, LOGIN_TEXTS)).toBe(true);
    expect([...secureStorage.entries.keys()]).toEqual(['vBAccessKey', 'encrypted_password']);

    // From here on each write fails, the one after emptying too. The answer becomes false, and an
    // error without a biometric code is reported as -114.
    set.mockRejectedValue(new Error('full'));
    expect(await handler.setPassword(PASSWORD, LOGIN_TEXTS)).toBe(false);
    expect(message()).toMatchObject({ showAsToast: true, messageText: expect.stringContaining('(-114)') });
  });

  it('moves the password of an older version into the encrypted record, or leaves it where it is', async () => {
    const { handler, device, secureStorage } = await start();
    secureStorage.entries.set('password', PASSWORD);
    // The move needs the device's consent for the new key. When it is refused, no password is
    // given out, and the old entry stays for another attempt.
    device.register.mockRejectedValueOnce(new BiometricFailure(-108));
    expect(await handler.getPasswordWithBiometricLogin(LOGIN_TEXTS)).toBeUndefined();
    expect([...secureStorage.entries.keys()]).toEqual(['password']);

    expect(await handler.getPasswordWithBiometricLogin(LOGIN_TEXTS)).toBe(PASSWORD);
    expect(device.register).toHaveBeenLastCalledWith(expect.any(String), LOGIN_TEXTS);
    // The password was read from the old entry, so registering the key is the one check the user
    // has to pass.
    expect(device.load).not.toHaveBeenCalled();
    expect([...secureStorage.entries.keys()]).toEqual(['encrypted_password']);
  });

  it('gives out a new password, not the one that an older version has left', async () => {
    const { handler, secureStorage } = await start();
    // Both entries could exist side by side after an update; the one stored last has to win.
    secureStorage.entries.set('password', PASSWORD);
    await handler.setPassword('Winter2027', LOGIN_TEXTS);
    expect(await handler.getPasswordWithBiometricLogin(LOGIN_TEXTS)).toBe('Winter2027');
  });

  // The columns are the failure, a part of the expected message, and whether biometric login stays
  // on. Codes -113 and -110 end it, because the stored password can no longer be opened. The code
  // -999 is not in the table of reactions and an ordinary error has no code, so both are shown as
  // -114 and change nothing.
  it.each([
    ['cancelled', new BiometricFailure(-108), undefined, true],
    ['no secret', new BiometricFailure(-113), '(-113)', false],
    ['no screen lock', new BiometricFailure(-110), 'Sperrbildschirm', false],
    ['time-out', new BiometricFailure(3), 'ist nicht möglich', true],
    ['unknown code', new BiometricFailure(-999), '(-114)', true],
    ['no code', new Error('broken'), '(-114)', true],
  ])('reacts to a login that fails: %s', async (_, failure, text, staysOn) => {
    const { store, handler, device, secureStorage, message } = await start();
    await handler.setPassword(PASSWORD, LOGIN_TEXTS);
    // Only this one load fails; the password was stored properly before, so a missing record later
    // on is the handler's doing.
    device.load.mockRejectedValueOnce(failure);
    expect(await handler.getPasswordWithBiometricLogin(LOGIN_TEXTS)).toBeUndefined();
    // Removing the record may go on after the login has answered, so the test waits before it
    // looks.
    await background();
    // For the cancelled case text is undefined, and so is the whole expectation: no message at
    // all. The others show an error that is no toast, unlike failures while storing.
    expect(message()).toEqual(
      text && expect.objectContaining({ showAsToast: false, isError: true, messageText: expect.stringContaining(text) }),
    );
    expect(store.selectSnapshot(AppState.isBiometricLoginPreset)).toBe(staysOn);
    expect(secureStorage.entries.has('encrypted_password')).toBe(staysOn);
  });

  it('reports a password that it cannot open', async () => {
    const { handler, device, message } = await start();
    await handler.setPassword(PASSWORD, LOGIN_TEXTS);
    // A key of the right length but not the one used for encryption. The device check succeeds and
    // the decryption fails, which is reported with the code for unexpected errors.
    device.load.mockResolvedValueOnce(btoa('k'.repeat(32)));
    expect(await handler.getPasswordWithBiometricLogin(LOGIN_TEXTS)).toBeUndefined();
    expect(message()).toMatchObject({ messageText: expect.stringContaining('(-114)') });
  });

  it('switches biometric login off everywhere', async () => {
    const { store, handler, secureStorage } = await start();
    // Together with the preset set at the start, this turns on all four places that hold it, so
    // that each has something to lose.
    store.dispatch([
      new SetBiometricLoginPresetForSetup(true),
      new SetBiometricLoginPresetForTanRedeem(true),
      new SetBiometricLoginPresetForAccountData(true),
    ]);
    // Reads the store anew on each call. The app's preset lies directly in its state, the other
    // three in the model of a form.
    const presets = () => {
      const { app, setup, deviceRegistration, userRegistration } = store.snapshot();
      const forms = [setup.presetsForm, deviceRegistration.tanDataForm, userRegistration.accountDataForm];
      return [app, ...forms.map(({ model }) => model)].map(({ biometricLoginPreset }) => biometricLoginPreset);
    };
    expect(presets()).toEqual([true, true, true, true]);
    await handler.setPassword(PASSWORD, LOGIN_TEXTS);
    // An entry in the old format is added next to the encrypted one; switching off has to remove
    // both.
    secureStorage.entries.set('password', PASSWORD);
    await handler.switchOffBiometric();
    expect(presets()).toEqual([false, false, false, false]);
    expect(secureStorage.entries.size).toBe(0);
  });
});
