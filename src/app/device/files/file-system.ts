/** "DATA" is the app's data directory, "LIBRARY_NO_CLOUD" one that no backup copies to another place. */
export type FileDirectory = 'DATA' | 'LIBRARY_NO_CLOUD';

export interface FileLocation {
  /** Relative to the directory; without a directory, the file's address. */
  path: string;
  directory?: FileDirectory;
}

export interface FileReadOptions extends FileLocation {
  /** Base64 unless an encoding is given. */
  encoding?: 'utf8';
}

export interface FileWriteOptions extends FileReadOptions {
  data: string;
}

export interface FileStatus {
  type: 'file' | 'directory';
  size: number;
  uri: string;
}

/** The app's own files. A browser has none: there every operation rejects. */
export abstract class FileSystem {
  abstract isAvailable(): boolean;
  abstract readFile(options: FileReadOptions): Promise<{ data: string }>;
  /** Makes missing folders and replaces a file of that name. */
  abstract writeFile(options: FileWriteOptions): Promise<{ uri: string }>;
  abstract deleteFile(options: FileLocation): Promise<void>;
  abstract rename(from: FileLocation, to: FileLocation): Promise<void>;
  abstract getUri(options: FileLocation): Promise<{ uri: string }>;
  abstract stat(options: FileLocation): Promise<FileStatus>;
  abstract readdir(options: FileLocation): Promise<{ files: { name: string }[] }>;
  /** Location 1 is the storage that holds the app's data. */
  abstract getDiskSpace(location: number): Promise<{ free: number }>;
  /** The address under which a page can show the file. Other addresses come back unchanged. */
  abstract toLoadableUrl(uri: string): string;
}
