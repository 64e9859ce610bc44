/**
 * Lets whoever registered a listener take it off again, asynchronously.
 */
export interface ListenerHandle {
  remove: () => Promise<void>;
}
