import { Injectable, inject } from '@angular/core';
import { Logger } from '../../../core/logging/logger';
import { toBase64 } from '../../../device/files/base64';
import { FileSelector, FileSelectorError } from '../../../device/files/file-selector';
import { MAX_SIZE_WARNING } from '../../../submission/unsent/submission-limits';
import { PdfFile } from '../../../submission/unsent/unsent-submission.model';

/** Lets the user choose a PDF and finds out what has to be known before it can be sent. */
@Injectable({ providedIn: 'root' })
export class ChooseFileHandlerService {
  static readonly COMPONENT_NAME = 'ChooseFileHandlerService';

  private readonly logger = inject(Logger);
  private readonly fileSelector = inject(FileSelector);

  /** Nothing for a file that is no readable PDF. Rejects with a `FileSelectorError`, also when the user cancels. */
  async selectFile(): Promise<PdfFile | undefined> {
    const { name, url } = await this.fileSelector.choose(MAX_SIZE_WARNING);
    try {
      return await this.convertBlobToBase64EncodedFile(await this.read(url), name);
    } finally {
      // The browser keeps the file in memory for as long as it has this address.
      if (url.startsWith('blob:')) {
        URL.revokeObjectURL(url);
      }
    }
  }

  async convertBlobToBase64EncodedFile(file: Blob, fileName: string): Promise<PdfFile | undefined> {
    const bytes = await file.arrayBuffer();
    const pages = await this.getNumberOfPagesFromPdfBuffer(bytes);
    return pages && { content: await this.getBase64ContentStringFromPdfBuffer(bytes), fileName, ...pages };
  }

  getBase64ContentStringFromPdfBuffer(bytes: ArrayBuffer): Promise<string> {
    return toBase64(new Blob([bytes]));
  }

  /** The reader works in small steps, so the screen does not stand still. */
  async getNumberOfPagesFromPdfBuffer(bytes: ArrayBuffer): Promise<Pick<PdfFile, 'numberOfPages' | 'encrypted'> | undefined> {
    const { PDFDocument } = await import('@cantoo/pdf-lib');
    try {
      const start = Date.now();
      const document = await PDFDocument.load(new Uint8Array(bytes), { ignoreEncryption: true, updateMetadata: false });
      this.logger.log(ChooseFileHandlerService.COMPONENT_NAME, 'Milliseconds to open the PDF', Date.now() - start);
      return { numberOfPages: document.getPageCount(), encrypted: document.isEncrypted };
    } catch (error) {
      this.logger.error(ChooseFileHandlerService.COMPONENT_NAME, 'convertBlobToBase64EncodedFile() count pages failed', error);
      return undefined;
    }
  }

  private async read(url: string): Promise<Blob> {
    const answer = await fetch(url).catch(() => undefined);
    if (!answer?.ok) {
      throw new FileSelectorError('file_not_found_in_directory');
    }
    return answer.blob();
  }
}
