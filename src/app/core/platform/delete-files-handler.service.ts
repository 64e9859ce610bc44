import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { filter } from 'rxjs';
import { once } from '../common/once';
import { FileDirectory, FileSystem } from '../../device/files/file-system';
import { AddLogStatement } from '../logs/logs.actions';
import { SessionState } from '../session-state/session.state';
import { FilesystemWrapperService } from './filesystem-wrapper.service';

/** Page images, thumbnails and PDFs that the app keeps for a while and makes again when they are missing. */
const CACHED_FILES = ['.jpg', '.png', '.pdf'];

/** Deletes the files of former logins at each login. */
@Injectable({ providedIn: 'root' })
export class DeleteFilesHandlerService {
  static readonly COMPONENT_NAME = 'DeleteFilesHandlerService';

  private readonly store = inject(Store);
  private readonly device = inject(FileSystem);
  private readonly files = inject(FilesystemWrapperService);

  readonly initialize = once(async () => {
    this.store
      .select(SessionState.userLoggedIn)
      .pipe(filter(isLoggedIn => isLoggedIn))
      .subscribe(() => void this.triggerDeleteFiles());
  });

  async triggerDeleteFiles(): Promise<void> {
    if (!this.device.isAvailable()) {
      return;
    }
    // All are listed first: a document that the user opens in the meantime must not be deleted.
    const names: string[] = [];
    for (const extension of CACHED_FILES) {
      await this.attempt(async () => void names.push(...(await this.getFilesToDelete(extension))));
    }
    await this.deleteFiles(names);
  }

  async getFilesToDelete(extension: string, path = '', directory: FileDirectory = 'DATA'): Promise<string[]> {
    const { files } = await this.files.readdir({ path, directory });
    return files.map(({ name }) => name).filter(name => name.endsWith(extension));
  }

  async deleteFiles(names: string[], path = '', directory: FileDirectory = 'DATA'): Promise<void> {
    for (const name of names) {
      await this.attempt(() => this.files.deleteFile({ path: path ? `${path}/${name}` : name, directory }));
    }
  }

  /** A file that cannot be deleted now is tried again at the next login. */
  private async attempt(operation: () => Promise<void>): Promise<void> {
    try {
      await operation();
    } catch (error) {
      this.store.dispatch(new AddLogStatement('EXCEPTION', `Error while deleting cached files - ${error}`));
    }
  }
}
