export interface SelectedFile {
  /** With its extension. */
  name: string;
  /** An address from which the app can fetch the content. */
  url: string;
}

export type FileSelectorMessage = 'file_too_large' | 'file_not_found_in_directory' | 'unknown_error' | 'cancelled';

export class FileSelectorError extends Error {
  constructor(override readonly message: FileSelectorMessage) {
    super(message);
  }
}

/** Lets the user choose a PDF file. */
export abstract class FileSelector {
  /** Rejects with a `FileSelectorError`, also when the user cancels. */
  abstract choose(maximumSize: number): Promise<SelectedFile>;
}
