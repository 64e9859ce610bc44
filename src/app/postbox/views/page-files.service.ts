import { Injectable, inject } from '@angular/core';
import { Logger } from '../../core/logging/logger';
import { FilesystemWrapperService } from '../../core/platform/filesystem-wrapper.service';
import { FileStatus, FileSystem } from '../../device/files/file-system';

/** What a picture belongs to: the submission, its receipt or question, and the page. */
export interface PicturePlace {
  submissionId: string;
  /** Of a receipt or of a question. */
  ownerId: string;
  pageId: string;
  kind: 'Thumb' | 'Img';
}

/**
 * Pictures of pages. A phone keeps them as files until the next login, and the view beans hold their addresses. A
 * browser has no files: there the view beans hold the pictures themselves.
 */
@Injectable({ providedIn: 'root' })
export class PageFilesService {
  static readonly COMPONENT_NAME = 'PageFilesService';

  private readonly logger = inject(Logger);
  private readonly device = inject(FileSystem);
  private readonly files = inject(FilesystemWrapperService);

  /** Gives what the view bean holds of the picture: nothing as long as the insurer has none of the page. */
  async keep(data: string | undefined, { submissionId, ownerId, pageId, kind }: PicturePlace): Promise<string> {
    return data && this.device.isAvailable() ? this.writeDataToFilesystem(data, submissionId, ownerId, pageId + kind) : (data ?? '');
  }

  async areAllKept(pictures: string[]): Promise<boolean> {
    return this.device.isAvailable() ? this.doAllExist(pictures) : pictures.every(picture => picture !== '');
  }

  async doAllExist(uris: string[]): Promise<boolean> {
    for (const uri of uris) {
      if (!(await this.checkFileExists(uri))) {
        return false;
      }
    }
    return true;
  }

  /**
   * Gives the file's address. The ids come from outside; of characters that an address would write in another way
   * none is left, so that the file is found again by the end of its address.
   */
  writeDataToFilesystem(data: string, submissionId: string, ownerId: string, name: string, extension = '.png'): Promise<string> {
    const fileName = [submissionId, ownerId, name].join('_').replace(/[^\w-]/g, '_') + extension;
    return this.files.writeBase64EncodedFileToFilesystem({ fileName, content: data });
  }

  async checkFileExists(uri: string, separator = '/'): Promise<boolean> {
    return (await this.getFileStats(uri, separator)) !== null;
  }

  async getFileStats(uri: string, separator = '/'): Promise<FileStatus | null> {
    if (!uri) {
      return null;
    }
    try {
      return await this.files.stat({ path: lastPart(uri, separator), directory: 'DATA' });
    } catch (error) {
      this.logger.log(PageFilesService.COMPONENT_NAME, 'There is no such file', uri, error);
      return null;
    }
  }

  /** Base64, in the order of the addresses. */
  async readFilesFromFilesystem(uris: string[]): Promise<string[]> {
    const contents: string[] = [];
    for (const uri of uris) {
      contents.push(await this.readImageFromFilesystem(uri));
    }
    return contents;
  }

  readImageFromFilesystem(uri: string): Promise<string> {
    return this.files.readFile({ path: this.determineFileNameFromFile(uri), directory: 'DATA' });
  }

  determineFileNameFromFile(uri: string): string {
    return lastPart(uri, '/');
  }
}

function lastPart(uri: string, separator: string): string {
  return uri.split(separator).at(-1) ?? '';
}
