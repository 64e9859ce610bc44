/** "pinned" accepts only the certificates shipped with the app, "default" all that the device trusts. */
export type ServerTrustMode = 'pinned' | 'default';

/** Certificate checks of the native HTTP client. A browser decides about them itself. */
export abstract class ServerTrust {
  abstract setMode(mode: ServerTrustMode): Promise<void>;
}
