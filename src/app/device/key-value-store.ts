/** The app's own storage of texts by key, which survives restarts. */
export abstract class KeyValueStore {
  /** Completes when the storage can be used. */
  abstract ready(): Promise<void>;
  abstract get(key: string): Promise<string | undefined>;
  /** Completes when the storage has taken the text. */
  abstract set(key: string, text: string): Promise<void>;
  abstract remove(key: string): Promise<void>;
}
