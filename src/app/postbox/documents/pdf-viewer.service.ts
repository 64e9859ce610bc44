/*
 * Loads a PDF, writes it to a file as Base64 and has another app open that file, all as one step
 * of `LoadingStepService`, which gets the signal and the time limit.
 */
import { Injectable, inject } from '@angular/core';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { FilesystemWrapperService } from '../../core/platform/filesystem-wrapper.service';
import { toBase64 } from '../../device/files/base64';
import { FileOpener } from '../../device/files/file-opener';
import { LONGEST_DOWNLOAD } from './longest-download';

export const PDF = 'application/pdf';

/** Shows PDFs on a phone: in an app of its own, which takes them from a file. */
@Injectable({ providedIn: 'root' })
export class PdfViewerService {
  private readonly step = inject(LoadingStepService);
  private readonly files = inject(FilesystemWrapperService);
  private readonly fileOpener = inject(FileOpener);

  loadAndShow(errorSuffix: string, read: () => Promise<Blob>, fileName: string, signal?: AbortSignal): Promise<boolean> {
    // Part of loading, not of showing: a failure in `read`, in the conversion or in writing
    // rejects the same promise, and `open` gets only the address of a written file.
    const write = async (pdf: Blob) => this.files.writeBase64EncodedFileToFilesystem({ fileName, content: await toBase64(pdf) });
    return this.step.loadAndShow(
      errorSuffix,
      async () => write(await read()),
      uri => this.fileOpener.open(uri, PDF),
      { signal, longestTime: LONGEST_DOWNLOAD },
    );
  }
}
