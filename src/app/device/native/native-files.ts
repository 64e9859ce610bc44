/*
 * Serves the app's file services on a phone: its own files, the choice of a PDF, and opening or
 * sharing a file through other apps. Plugin modules are loaded at the call, except for the disk
 * space plugin, which is registered at once. The selector, the opener and the share sheet tell
 * apart the plugins' failures by the text of their messages and turn them into what their abstract
 * classes promise. The selector gives out an address that the web view can load, while the opener
 * and the share sheet pass on the uri they get.
 */
import { Injectable } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';
import type { Directory, Encoding } from '@capacitor/filesystem';
import type { PickedFile } from '@capawesome/capacitor-file-picker';
import { FileOpener, NO_APP_FOR_FILE } from '../files/file-opener';
import { FileSelector, FileSelectorError, SelectedFile } from '../files/file-selector';
import { FileLocation, FileReadOptions, FileStatus, FileSystem, FileWriteOptions } from '../files/file-system';
import { ShareSheet, SharedFile } from '../files/share-sheet';

/** The app's own plugin. */
const diskSpace = registerPlugin<{ getInfo(options: { location: number }): Promise<{ free: number }> }>('DiskSpacePlugin');

/** The plugin's names of directories and encodings are the same texts, in types of their own. */
function forPlugin<T extends FileReadOptions>(options: T): T & { directory?: Directory; encoding?: Encoding } {
  // A cast alone: the same object goes on, without a copy or a check at run time.
  return options as T & { directory?: Directory; encoding?: Encoding };
}

@Injectable()
export class NativeFileSystem extends FileSystem {
  isAvailable(): boolean {
    return true;
  }
  async readFile(options: FileReadOptions): Promise<{ data: string }> {
    const { Filesystem } = await import('@capacitor/filesystem');
    // Only in a browser does the plugin answer with a blob.
    return (await Filesystem.readFile(forPlugin(options))) as { data: string };
  }
  async writeFile(options: FileWriteOptions): Promise<{ uri: string }> {
    const { Filesystem } = await import('@capacitor/filesystem');
    // The recursive option makes missing parent folders. The spread leaves the caller's object
    // unchanged.
    return Filesystem.writeFile({ ...forPlugin(options), recursive: true });
  }
  async deleteFile(options: FileLocation): Promise<void> {
    const { Filesystem } = await import('@capacitor/filesystem');
    await Filesystem.deleteFile(forPlugin(options));
  }
  async rename(from: FileLocation, to: FileLocation): Promise<void> {
    const { Filesystem } = await import('@capacitor/filesystem');
    const { directory } = forPlugin(from);
    // Without a toDirectory the plugin takes the source's directory for the target too.
    await Filesystem.rename({ from: from.path, directory, to: to.path, toDirectory: forPlugin(to).directory });
  }
  async getUri(options: FileLocation): Promise<{ uri: string }> {
    const { Filesystem, Directory: directories } = await import('@capacitor/filesystem');
    // Without a directory the path counts as relative to the data directory: { path: 'a.pdf' }
    // asks for a.pdf in DATA.
    const { path, directory = directories.Data } = forPlugin(options);
    return Filesystem.getUri({ path, directory });
  }
  async stat(options: FileLocation): Promise<FileStatus> {
    const { Filesystem } = await import('@capacitor/filesystem');
    return Filesystem.stat(forPlugin(options));
  }
  async readdir(options: FileLocation): Promise<{ files: { name: string }[] }> {
    const { Filesystem } = await import('@capacitor/filesystem');
    return Filesystem.readdir(forPlugin(options));
  }
  getDiskSpace(location: number): Promise<{ free: number }> {
    return diskSpace.getInfo({ location });
  }
  toLoadableUrl(uri: string): string {
    return Capacitor.convertFileSrc(uri);
  }
}

@Injectable()
export class NativeFileSelector extends FileSelector {
  async choose(maximumSize: number): Promise<SelectedFile> {
    const file = await this.pick();
    if (!file) {
      throw new FileSelectorError('cancelled');
    }
    const { name, path, size } = file;
    // A file of exactly maximumSize passes. The size comes before the path, so a file that fails
    // both checks is reported as too large.
    if (size > maximumSize) {
      throw new FileSelectorError('file_too_large');
    }
    // The plugin's type leaves the path optional, and without one there is nothing to make an
    // address of.
    if (!path) {
      throw new FileSelectorError('file_not_found_in_directory');
    }
    return { name, url: Capacitor.convertFileSrc(path) };
  }

  private async pick(): Promise<PickedFile | undefined> {
    const { FilePicker } = await import('@capawesome/capacitor-file-picker');
    try {
      // With readData false the content does not come along as Base64 in memory; name, path and
      // size are enough for choose().
      const { files } = await FilePicker.pickFiles({ types: ['application/pdf'], limit: 1, readData: false });
      // An empty list gives undefined, which choose() reports as "cancelled", just like a
      // rejection that says so.
      return files[0];
    } catch (error) {
      // Matches both spellings, "canceled" and "cancelled", in capitals or not.
      const isCancelled = /cancel/i.test((error as Error).message);
      throw new FileSelectorError(isCancelled ? 'cancelled' : 'unknown_error');
    }
  }
}

@Injectable()
export class NativeFileOpener extends FileOpener {
  async open(uri: string, contentType: string): Promise<void> {
    const { FileOpener: opener } = await import('@capacitor-community/file-opener');
    try {
      await opener.open({ filePath: uri, contentType, openWithDefault: true });
    } catch (error) {
      // Callers get the shared constant itself and can compare with it; other errors pass through
      // unchanged.
      throw /^Activity not found/.test((error as Error).message) ? NO_APP_FOR_FILE : error;
    }
  }
}

@Injectable()
export class NativeShareSheet extends ShareSheet {
  /** On Android the project's file_paths.xml must name the data directory, or the plugin refuses its files. */
  async share({ message, subject, uri }: SharedFile): Promise<void> {
    const { Share } = await import('@capacitor/share');
    try {
      await Share.share({ text: message, title: subject, files: [uri] });
    } catch (error) {
      // A sheet closed without a choice rejects with such a message. It is swallowed here, so
      // share() completes normally.
      if (!/cancel/i.test((error as Error).message)) {
        throw error;
      }
    }
  }
}
