/** The user reads the app's text about it; the reason is for the log. */
export const scanFailure = (reason: string) => new Error('errorScanningDocument', { cause: reason });
