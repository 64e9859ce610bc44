/*
 * Keeps what the app stores in plain maps, one for ordinary values and one for secrets, behind the
 * same asynchronous methods as the abstract stores. A key that was never set reads as undefined,
 * and removing one does no harm.
 */
import { KeyValueStore } from '../app/device/key-value-store';
import { SecureStore } from '../app/device/secure-store';

/** The app's storage in memory. `entries` shows and prepares what is stored. */
export class MemoryKeyValueStore extends KeyValueStore {
  readonly entries = new Map<string, string>();

  /**
   * There is nothing to open, so the store is ready at once.
   */
  async ready(): Promise<void> {}
  async get(key: string): Promise<string | undefined> {
    return this.entries.get(key);
  }
  async set(key: string, text: string): Promise<void> {
    this.entries.set(key, text);
  }
  async remove(key: string): Promise<void> {
    this.entries.delete(key);
  }
}

export class MemorySecureStore extends SecureStore {
  readonly entries = new Map<string, string>();
  /**
   * A test may switch this off at any time. It changes only the answer of `isAvailable`; reading
   * and writing go on working.
   */
  available = true;

  async isAvailable(): Promise<boolean> {
    return this.available;
  }
  async get(key: string): Promise<string | undefined> {
    return this.entries.get(key);
  }
  async set(key: string, secret: string): Promise<void> {
    this.entries.set(key, secret);
  }
  async remove(key: string): Promise<void> {
    this.entries.delete(key);
  }
}
