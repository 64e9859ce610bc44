/** What the opener rejects with when no app on the device shows files of the type. */
export const NO_APP_FOR_FILE = { status: 9, message: 'Activity not found' };

/** Shows a file in another app of the device. */
export abstract class FileOpener {
  abstract open(uri: string, contentType: string): Promise<void>;
}
