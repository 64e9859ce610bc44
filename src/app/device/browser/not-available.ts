/** The answer of every service that a browser does not have. */
export function notAvailable(): Promise<never> {
  return Promise.reject(new Error('NOT_AVAILABLE'));
}
