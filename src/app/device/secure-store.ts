/** The object in the device's secure storage that keeps the user's credentials. */
export const SECURE_STORAGE_NAME = 'valdoriaHeltravaUserPassword';

/** The device's encrypted store for secrets. A browser has none: there every operation rejects. */
export abstract class SecureStore {
  abstract isAvailable(): Promise<boolean>;
  abstract get(key: string): Promise<string | undefined>;
  abstract set(key: string, secret: string): Promise<void>;
  abstract remove(key: string): Promise<void>;
}
