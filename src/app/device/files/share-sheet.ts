export interface SharedFile {
  message: string;
  subject: string;
  uri: string;
}

export abstract class ShareSheet {
  /** Closing the sheet without a choice is no failure. */
  abstract share(file: SharedFile): Promise<void>;
}
