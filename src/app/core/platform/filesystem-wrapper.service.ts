import { Injectable, inject } from '@angular/core';
import { FileLocation, FileReadOptions, FileStatus, FileSystem, FileWriteOptions } from '../../device/files/file-system';

/** Separators and control characters would lead to another place, or to none. */
function toFileName(name: string): string {
  // eslint-disable-next-line no-control-regex
  return name.replace(/[/\\\u0000-\u001f]/g, '_').replace(/^\.*$/, '_');
}

/** The app's files. Every failure is the caller's to deal with. */
@Injectable({ providedIn: 'root' })
export class FilesystemWrapperService {
  static readonly COMPONENT_NAME = 'FilesystemWrapperService';

  readonly MINIMUM_FREE_DISK_SPACE = 100_000_000;

  private readonly files = inject(FileSystem);

  async readFile(options: FileReadOptions): Promise<string> {
    return (await this.files.readFile(options)).data;
  }

  writeFile(options: FileWriteOptions): Promise<{ uri: string }> {
    return this.files.writeFile(options);
  }

  deleteFile(options: FileLocation): Promise<void> {
    return this.files.deleteFile(options);
  }

  async getUri(options: FileLocation): Promise<string> {
    return (await this.files.getUri(options)).uri;
  }

  stat(options: FileLocation): Promise<FileStatus> {
    return this.files.stat(options);
  }

  async size(options: FileLocation): Promise<number> {
    return (await this.stat(options)).size;
  }

  readdir(options: FileLocation): Promise<{ files: { name: string }[] }> {
    return this.files.readdir(options);
  }

  /** The name may come from outside: whatever it is, the file lies in the data directory itself. */
  async writeBase64EncodedFileToFilesystem({ fileName, content }: { fileName: string; content: string }): Promise<string> {
    return (await this.writeFile({ path: toFileName(fileName), directory: 'DATA', data: content })).uri;
  }

  /** The address under which the screen shows a picture file. */
  toLoadableUrl(uri: string): string {
    return this.files.toLoadableUrl(uri);
  }

  async isSufficientDiskSpaceAvailable(): Promise<boolean> {
    const { free } = await this.files.getDiskSpace(1);
    return free > this.MINIMUM_FREE_DISK_SPACE;
  }
}
