import { Page, expect } from '@playwright/test';
import { openPhoneStore, openStates } from './browser-storage';
import { Insurer } from './journey';

interface Owner {
  eMail: string;
  name: string;
  /** With it, the owner has switched on the biometric login in an older version of the app. */
  biometricPassword?: string;
  /** The app has not been explained on this phone yet. */
  isNew?: boolean;
  /** The timeline still has to explain where answers are found. */
  isNewToAnswers?: boolean;
}

/** What the timeline explains to everybody who has received an answer. */
const KNOWN_NOTICES = ['idFirstTimeDocumentMergeInfoRead'];

export const MARA = { eMail: 'mara.albrecht@example.org', name: 'Mara Albrecht' };

export async function signIn(page: Page, password = 'Sommer2026'): Promise<void> {
  const field = page.getByRole('textbox', { name: 'Passwort' });
  // A tap waits until nothing lies above the field any more.
  await field.click();
  await field.fill(password);
  await page.getByRole('button', { name: 'Anmelden', exact: true }).click();
}

/** Answers the phone when it asks for the finger. Until its question has gone, it takes the keys. */
export async function answerPrompt(page: Page, answer: string): Promise<void> {
  const button = page.getByRole('dialog').getByRole('button', { name: answer });
  await button.click();
  await expect(button).toHaveCount(0);
}

/** Makes the phone that the page shows one that is registered for its owner, and starts the app again. */
export async function registerPhone(
  page: Page,
  insurer: Insurer,
  { eMail, name, biometricPassword, isNew, isNewToAnswers }: Owner,
): Promise<string> {
  const readAppState = async () => (await openStates(page)).evaluate(states => states.get<string>('app'));
  await expect.poll(readAppState).toBeDefined();
  await openPhoneStore(page);
  // Where no running app writes its state once more
  const { origin } = new URL(page.url());
  await page.goto(`${origin}/insurer`);
  const state = JSON.parse((await readAppState())!);
  insurer.seed({ accounts: { [eMail]: { devices: [state.deviceId] } } });
  const biometricLoginPreset = !!biometricPassword;
  const owned = { userRegisteredWithBackend: true, eMail, dataOwner: eMail, userClearName: name, biometricLoginPreset };
  const registered = { ...state, ...owned, ...(isNew ? { showHowTo: true } : {}) };
  const states = await openStates(page);
  await states.evaluate((states, text) => states.put('app', text), JSON.stringify(registered));
  const notices = isNewToAnswers ? [] : KNOWN_NOTICES;
  await states.evaluate((states, text) => states.put('eyecatchers', text), JSON.stringify({ hiddenEyecatchers: notices }));
  if (biometricPassword) {
    await leavePasswordOfOlderVersion(page, biometricPassword);
  }
  await page.goto(origin);
  return state.deviceId;
}

/** Older versions kept the password as it is in the phone's secure storage, which the preview encrypts with a key of its own. */
async function leavePasswordOfOlderVersion(page: Page, password: string): Promise<void> {
  const phone = await openPhoneStore(page);
  await phone.evaluate(async (phone, password) => {
    const madeKey = () => crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
    const key = (await phone.get<CryptoKey>('secretKey')) ?? (await madeKey());
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const cipher = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, new TextEncoder().encode(password));
    await phone.put('secretKey', key);
    await phone.put('secret:entry.password', { iv, cipher });
  }, password);
}
