/**
 * Start-up runs again in the same process, after a logout in the browser and after a maintenance. Watchers,
 * listeners and timers must not double then: what starts them is wrapped in this. Later calls get the first result.
 */
export function once<T>(start: () => T): () => T {
  let started: { result: T } | undefined;
  return () => (started ??= { result: start() }).result;
}
