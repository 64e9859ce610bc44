/*
 * Tests the preview's files, secrets, biometric check and push messages against a store in memory.
 * A restart is played by building a new injector over the same store, so whatever survives must
 * have gone through PreviewStore and not through a field of a service. Dialogs are never drawn:
 * the tests prepare an answer on the phone before the call that will ask for it.
 */
import { TestBed } from '@angular/core/testing';
import { MemoryPreviewStore } from '../../../testing/memory-preview-store';
import { BiometricPromptTexts } from '../biometric-secret-store';
import { PushListeners } from '../push-messages';
import { PreviewFileSystem } from './preview-files';
import { PreviewPhone } from './preview-phone';
import { PreviewPushMessages } from './preview-push-messages';
import { PreviewBiometricSecretStore, PreviewSecrets, PreviewSecureStore } from './preview-secrets';
import { PreviewStore } from './preview-store';

const services = [PreviewBiometricSecretStore, PreviewFileSystem, PreviewPhone, PreviewPushMessages, PreviewSecrets, PreviewSecureStore];

describe("the preview's phone", () => {
  let store: MemoryPreviewStore;

  /** Starts the app, or starts it again on what the former run has left. */
  function start() {
    // The reset drops every service instance, while the store object is handed on as it is.
    TestBed.resetTestingModule().configureTestingModule({ providers: [...services, { provide: PreviewStore, useValue: store }] });
  }

  beforeEach(() => {
    // Has to precede start, which passes on the store that the variable holds at that moment.
    store = new MemoryPreviewStore();
    start();
  });

  describe('files', () => {
    const picture = { path: 'seite.png', directory: 'DATA' } as const;

    it('keeps bytes and texts over a restart', async () => {
      // All 256 byte values, 4000 times over, make 1,024,000 bytes. Bytes that are not valid text
      // would be damaged if they were ever treated as such, and the repetition happens after the
      // spread, which stays at 256 arguments.
      const bytes = btoa(String.fromCharCode(...Array.from({ length: 256 }, (_, byte) => byte)).repeat(4000));
      await TestBed.inject(PreviewFileSystem).writeFile({ ...picture, data: bytes });
      await TestBed.inject(PreviewFileSystem).writeFile({ path: 'state/app', directory: 'DATA', data: 'Größe', encoding: 'utf8' });
      start();
      const files = TestBed.inject(PreviewFileSystem);
      const { uri } = await files.getUri(picture);
      expect((await files.readFile({ path: uri })).data).toBe(bytes);
      // The size counts the decoded bytes, not the longer base64 text.
      expect(await files.stat(picture)).toEqual({ type: 'file', size: 256 * 4000, uri });
      expect((await files.readFile({ path: 'state/app', directory: 'DATA', encoding: 'utf8' })).data).toBe('Größe');
      // Nobody created 'state'; it is listed because a file was written below it.
      expect(await files.readdir({ path: '', directory: 'DATA' })).toEqual({ files: [{ name: 'seite.png' }, { name: 'state' }] });
    });

    it('refuses what is not there, as a phone does', async () => {
      const files = TestBed.inject(PreviewFileSystem);
      await expect(files.readFile(picture)).rejects.toThrow();
      await expect(files.deleteFile(picture)).rejects.toThrow();
      await expect(files.readdir({ path: 'state', directory: 'DATA' })).rejects.toThrow();
      // The root differs from other directories: it can be read while still empty.
      expect(await files.readdir({ path: '', directory: 'DATA' })).toEqual({ files: [] });
    });
  });

  it('keeps secrets over a restart, and none of them readable in the database', async () => {
    await TestBed.inject(PreviewSecureStore).set('username', 'Mara Albrecht');
    // Reads the raw entries past the services, under the prefixed names that they write.
    const [key, secret] = ['secretKey', 'secret:entry.username'].map(name => store.entries.get(name));
    expect((key as CryptoKey).extractable).toBe(false);
    const { cipher } = secret as { cipher: ArrayBuffer };
    expect(new TextDecoder().decode(cipher)).not.toContain('Mara');
    start();
    expect(await TestBed.inject(PreviewSecureStore).get('username')).toBe('Mara Albrecht');
    await TestBed.inject(PreviewSecureStore).remove('username');
    expect(await TestBed.inject(PreviewSecureStore).get('username')).toBeUndefined();
  });

  it('gives out the biometric secret only after the check', async () => {
    const texts = { title: '', description: '', cancelButtonTitle: 'Abbrechen' } as BiometricPromptTexts;
    const biometrics = TestBed.inject(PreviewBiometricSecretStore);
    const phone = TestBed.inject(PreviewPhone);
    // Nothing is registered yet, so this fails before a question is asked and needs no prepared
    // answer.
    await expect(biometrics.load(texts)).rejects.toEqual({ code: -113 });
    // No question is open, so the phone keeps this for the next one. It serves a single question,
    // which is why each call below gets its own.
    phone.answer('ok');
    await biometrics.register('key', texts);

    phone.answer('wrong');
    await expect(biometrics.load(texts)).rejects.toEqual({ code: -102 });
    phone.answer('cancel');
    await expect(biometrics.load(texts)).rejects.toEqual({ code: -108 });
    // Still finds the secret, as the two refused attempts did not remove it.
    phone.answer('ok');
    expect(await biometrics.load(texts)).toBe('key');
  });

  describe('push messages', () => {
    const message = { body: 'Ihre Abrechnung ist da', data: { TARGET: 'DOCUMENT' } };

    async function listen() {
      const listeners = { token: vi.fn(), received: vi.fn(), tapped: vi.fn() };
      // Registering alone reports no token, as there is no listener yet; listen then reports it
      // once.
      await TestBed.inject(PreviewPushMessages).register();
      await TestBed.inject(PreviewPushMessages).listen(listeners as unknown as PushListeners);
      return listeners;
    }

    it('reach the open app at once, under a token that stays the same', async () => {
      const { token, received } = await listen();
      await TestBed.inject(PreviewPushMessages).push(message);
      expect(received.mock.calls).toEqual([[message]]);
      start();
      // The token is random but stored, so the second run must report the very same one.
      expect((await listen()).token.mock.calls).toEqual(token.mock.calls);
    });

    it('wait as notifications in the background, and the tap waits for its listener, both over a restart', async () => {
      TestBed.inject(PreviewPhone).leaveApp();
      await TestBed.inject(PreviewPushMessages).push(message);
      // The new phone starts with the app in front, so only the notification has outlived the
      // restart.
      start();
      // Takes the latest notification and, with no listener there, leaves the tap in the stored
      // queue.
      await TestBed.inject(PreviewPushMessages).tap();
      expect(TestBed.inject(PreviewPhone).notifications()).toEqual([]);
      start();
      const { received, tapped } = await listen();
      expect(tapped.mock.calls).toEqual([[{ notification: message }]]);
      // The message arrived in the background, so it reaches the app as a tap alone.
      expect(received).not.toHaveBeenCalled();
      start();
      // The delivery stored an emptied queue, so a further start does not repeat the tap.
      expect((await listen()).tapped).not.toHaveBeenCalled();
    });
  });
});
