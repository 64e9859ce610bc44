import { Injectable, inject } from '@angular/core';
import { FileLocation, FileSystem } from '../files/file-system';
import { KeyValueStore } from '../key-value-store';

const FOLDER: FileLocation = { path: 'state', directory: 'LIBRARY_NO_CLOUD' };

function fileOf(name: string): FileLocation {
  return { ...FOLDER, path: `${FOLDER.path}/${name}` };
}

/**
 * One file for each key. The web view's own storage may be cleared by the phone when space is short.
 * A value is written beside the former one and then takes its place: whenever the app is ended, one of the two
 * is whole.
 */
@Injectable()
export class NativeKeyValueStore extends KeyValueStore {
  private readonly files = inject(FileSystem);
  private opened?: Promise<Set<string>>;

  async ready(): Promise<void> {
    await this.names();
  }

  async get(key: string): Promise<string | undefined> {
    const names = await this.names();
    const name = [key, `${key}.new`].find(candidate => names.has(candidate));
    return name && (await this.files.readFile({ ...fileOf(name), encoding: 'utf8' })).data;
  }

  async set(key: string, text: string): Promise<void> {
    const names = await this.names();
    await this.files.writeFile({ ...fileOf(`${key}.new`), data: text, encoding: 'utf8' });
    names.add(`${key}.new`);
    await this.delete(key);
    await this.files.rename(fileOf(`${key}.new`), fileOf(key));
    names.add(key).delete(`${key}.new`);
  }

  async remove(key: string): Promise<void> {
    await this.delete(`${key}.new`);
    await this.delete(key);
  }

  private async delete(name: string): Promise<void> {
    const names = await this.names();
    if (names.has(name)) {
      await this.files.deleteFile(fileOf(name));
      names.delete(name);
    }
  }

  /** Known from the start: a file that cannot be read must not be taken for one that does not exist. */
  private names(): Promise<Set<string>> {
    return (this.opened ??= this.open().catch(error => {
      this.opened = undefined;
      throw error;
    }));
  }

  private async open(): Promise<Set<string>> {
    try {
      return await this.list();
    } catch {
      // At the first start of an installation there is no folder yet. It comes with its first file.
      await this.files.writeFile({ ...fileOf('created'), data: '', encoding: 'utf8' });
      return this.list();
    }
  }

  private async list(): Promise<Set<string>> {
    const { files } = await this.files.readdir(FOLDER);
    return new Set(files.map(({ name }) => name));
  }
}
