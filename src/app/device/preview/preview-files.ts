/*
 * Gives the preview a file system, a file viewer and a share sheet. Contents are kept twice: in
 * the store, which outlasts a reload, and as blobs in a map, from which reads and listings are
 * answered. Both are keyed by the file's full address, the store's keys with a prefix. Whatever
 * reads or changes files first waits for the map to be filled; only toLoadableUrl() cannot wait
 * and needs ready() to have finished.
 */
import { Injectable, inject } from '@angular/core';
import { toBase64 } from '../files/base64';
import { FileOpener } from '../files/file-opener';
import { FileLocation, FileReadOptions, FileStatus, FileSystem, FileWriteOptions } from '../files/file-system';
import { ShareSheet, SharedFile } from '../files/share-sheet';
import { PreviewPhone } from './preview-phone';
import { PreviewStore } from './preview-store';

const ROOT = 'file:///heltrava/';
const KEY_PREFIX = 'file:';
const TYPES: Record<string, string> = { jpg: 'image/jpeg', png: 'image/png', pdf: 'application/pdf', tif: 'image/tiff' };

/** Every four characters stand for three bytes, so a multiple of four can be decoded by itself. */
const CHARACTERS_AT_ONCE = 1 << 20;

/**
 * atob gives one character for each byte, with codes from 0 to 255, so each code is the byte
 * itself.
 */
function bytesOfBase64(text: string): Uint8Array<ArrayBuffer> {
  const characters = atob(text);
  const bytes = new Uint8Array(characters.length);
  for (let i = 0; i < bytes.length; i++) {
    bytes[i] = characters.charCodeAt(i);
  }
  return bytes;
}

/** A submission's pages are megabytes, and the screen must not stand still. */
async function decode(base64: string): Promise<Uint8Array<ArrayBuffer>[]> {
  // The first part is decoded without a pause, so a short text is done in one go. Three million
  // characters make three parts with two pauses between them.
  const parts = [bytesOfBase64(base64.slice(0, CHARACTERS_AT_ONCE))];
  for (let start = CHARACTERS_AT_ONCE; start < base64.length; start += CHARACTERS_AT_ONCE) {
    // A timer, not just a resolved promise, lets the browser draw and handle input before the next
    // part.
    await new Promise(resolve => setTimeout(resolve));
    parts.push(bytesOfBase64(base64.slice(start, start + CHARACTERS_AT_ONCE)));
  }
  return parts;
}

function addressOf({ path, directory }: FileLocation): string {
  // Without a directory the path is taken as a full address, which is how the opener and the share
  // sheet pass theirs. The closing slash goes when the path is empty, so that readdir() can add
  // exactly one.
  return directory ? `${ROOT}${directory}/${path}`.replace(/\/$/, '') : path;
}

/**
 * Files in the browser's database. All of them are known from the start, as a page asks for a file's loadable
 * address without waiting; their contents stay in the database until they are used.
 */
@Injectable()
export class PreviewFileSystem extends FileSystem {
  private readonly phone = inject(PreviewPhone);
  private readonly store = inject(PreviewStore);
  private readonly files = new Map<string, Blob>();
  private readonly loadableUrls = new Map<string, string>();
  private opened?: Promise<void>;

  ready(): Promise<void> {
    return (this.opened ??= this.open());
  }

  isAvailable(): boolean {
    return true;
  }

  async readFile(options: FileReadOptions): Promise<{ data: string }> {
    const content = await this.find(addressOf(options));
    // With an encoding the content is returned as text, without one as base64; writeFile() makes
    // the same distinction.
    return { data: options.encoding ? await content.text() : await toBase64(content) };
  }

  async writeFile(options: FileWriteOptions): Promise<{ uri: string }> {
    const { data, encoding } = options;
    const uri = addressOf(options);
    // The type comes from the ending: "scan.pdf" gives application/pdf. The browser needs it to
    // show the file when its address is opened.
    const type = TYPES[uri.split('.').at(-1) ?? ''] ?? '';
    await this.put(uri, new Blob(encoding ? [data] : await decode(data), { type }));
    return { uri };
  }

  async deleteFile(options: FileLocation): Promise<void> {
    const uri = addressOf(options);
    // Only for its error: deleting a file that does not exist fails instead of passing silently.
    await this.find(uri);
    await this.store.remove(KEY_PREFIX + uri);
    this.files.delete(uri);
    this.forgetLoadableUrl(uri);
  }

  async rename(from: FileLocation, to: FileLocation): Promise<void> {
    // The source is looked up before anything is written, and the copy is stored before the source
    // is deleted. A failure in between leaves two files rather than none. An existing target is
    // replaced.
    await this.put(addressOf(to), await this.find(addressOf(from)));
    await this.deleteFile(from);
  }

  async getUri(options: FileLocation): Promise<{ uri: string }> {
    return { uri: addressOf(options) };
  }

  async stat(options: FileLocation): Promise<FileStatus> {
    const uri = addressOf(options);
    return { type: 'file', size: (await this.find(uri)).size, uri };
  }

  async readdir(options: FileLocation): Promise<{ files: { name: string }[] }> {
    await this.ready();
    const folder = `${addressOf(options)}/`;
    // Folders exist only as beginnings of addresses. With "state/a" and "state/sub/b", listing
    // "state" leaves "a" and "sub/b" here, and the names "a" and "sub" below.
    const paths = [...this.files.keys()].filter(uri => uri.startsWith(folder)).map(uri => uri.slice(folder.length));
    // A folder without files cannot be told from a missing one, so both fail. The top of a
    // directory, with an empty path, gives an empty list.
    if (paths.length === 0 && options.path) {
      throw new Error(`Folder does not exist: ${options.path}`);
    }
    const names = new Set(paths.map(path => path.replace(/\/.*/, '')));
    return { files: [...names].map(name => ({ name })) };
  }

  async getDiskSpace(): Promise<{ free: number }> {
    return { free: this.phone.settings.freeDiskSpace };
  }

  toLoadableUrl(uri: string): string {
    // An address that is no known file comes back unchanged.
    const content = this.files.get(uri);
    if (!content) {
      return uri;
    }
    // One object URL per file is reused, as each new one would hold its content in memory until
    // revoked.
    const url = this.loadableUrls.get(uri) ?? URL.createObjectURL(content);
    this.loadableUrls.set(uri, url);
    return url;
  }

  private async open(): Promise<void> {
    const keys = (await this.store.keys()).filter(key => key.startsWith(KEY_PREFIX));
    const contents = await Promise.all(keys.map(key => this.store.get<Blob>(key)));
    keys.forEach((key, index) => this.files.set(key.slice(KEY_PREFIX.length), contents[index] as Blob));
  }

  private async put(uri: string, content: Blob): Promise<void> {
    await this.ready();
    // The store goes first: if it fails, the map still shows the former content.
    await this.store.set(KEY_PREFIX + uri, content);
    this.files.set(uri, content);
    // An object URL stays bound to the blob it was made for, so the old one would go on showing
    // the former content.
    this.forgetLoadableUrl(uri);
  }

  private async find(uri: string): Promise<Blob> {
    await this.ready();
    const content = this.files.get(uri);
    if (!content) {
      throw new Error(`File does not exist: ${uri}`);
    }
    return content;
  }

  private forgetLoadableUrl(uri: string): void {
    URL.revokeObjectURL(this.loadableUrls.get(uri) ?? '');
    this.loadableUrls.delete(uri);
  }
}

function download(url: string, uri: string): void {
  const link = document.createElement('a');
  link.href = url;
  link.download = decodeURIComponent(uri.split('/').at(-1) ?? '');
  link.click();
}

/** Shows the file in a tab, or downloads it where the browser lets no tab open. */
@Injectable()
export class PreviewFileOpener extends FileOpener {
  private readonly files = inject(FileSystem);

  async open(uri: string): Promise<void> {
    // Rejects for an unknown file before a tab is opened.
    await this.files.stat({ path: uri });
    const url = this.files.toLoadableUrl(uri);
    // A blocked tab is reported as null, and the download takes over.
    if (!window.open(url)) {
      download(url, uri);
    }
  }
}

@Injectable()
export class PreviewShareSheet extends ShareSheet {
  private readonly files = inject(FileSystem);

  async share({ uri }: SharedFile): Promise<void> {
    await this.files.stat({ path: uri });
    download(this.files.toLoadableUrl(uri), uri);
  }
}
