/** The password as it lies in the secure store: JSON text of Base64 texts. It opens only with the key that the biometric check gives out. */
interface EncryptedPasswordRecord {
  cipher: string;
  iv: string;
}

const ALGORITHM = 'AES-CBC';

/** 256 bits as Base64 text. */
export function createPasswordKey(): string {
  return bytesToBase64(crypto.getRandomValues(new Uint8Array(32)));
}

export async function encryptPassword(password: string, key: string): Promise<string> {
  const iv = crypto.getRandomValues(new Uint8Array(16));
  const cipher = await crypto.subtle.encrypt({ name: ALGORITHM, iv }, await importKey(key), new TextEncoder().encode(password));
  return JSON.stringify({ cipher: bytesToBase64(new Uint8Array(cipher)), iv: bytesToBase64(iv) } satisfies EncryptedPasswordRecord);
}

/** Fails when the record is damaged or belongs to another key. */
export async function decryptPassword(record: string, key: string): Promise<string> {
  const { cipher, iv }: EncryptedPasswordRecord = JSON.parse(record);
  const password = await crypto.subtle.decrypt({ name: ALGORITHM, iv: base64ToBytes(iv) }, await importKey(key), base64ToBytes(cipher));
  return new TextDecoder('utf-8', { fatal: true }).decode(password);
}

function importKey(key: string): Promise<CryptoKey> {
  return crypto.subtle.importKey('raw', base64ToBytes(key), ALGORITHM, false, ['encrypt', 'decrypt']);
}

function bytesToBase64(bytes: Uint8Array): string {
  return btoa(String.fromCharCode(...bytes));
}

function base64ToBytes(text: string): Uint8Array<ArrayBuffer> {
  return Uint8Array.from(atob(text), character => character.charCodeAt(0));
}
