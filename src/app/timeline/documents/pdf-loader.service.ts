import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { LoadingService } from '../../core/overlay/loading.service';
import { FilesystemWrapperService } from '../../core/platform/filesystem-wrapper.service';
import { toBase64 } from '../../device/files/base64';
import { FileOpener } from '../../device/files/file-opener';

export const PDF = 'application/pdf';
const LONGEST_DOWNLOAD = 50_000;

/** The way from "open" to the PDF: the overlay while it comes, and a message when it does not. */
@Injectable({ providedIn: 'root' })
export class PdfLoaderService {
  static readonly COMPONENT_NAME = 'PdfLoaderService';

  private readonly store = inject(Store);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly loading = inject(LoadingService);
  private readonly files = inject(FilesystemWrapperService);
  private readonly fileOpener = inject(FileOpener);
  private readonly errorMessages = inject(ErrorMessageMapperService);

  /**
   * Loads under the overlay, and shows when that has gone. False when something has failed, which the user is told, or
   * when the person has signed out meanwhile.
   */
  async loadAndShow<T>(errorSuffix: string, load: () => Promise<T>, show: (loaded: T) => unknown): Promise<boolean> {
    const visit = this.dataOwner.startVisit();
    void this.loading.presentLoading(LONGEST_DOWNLOAD);
    try {
      const loaded = await load();
      await this.loading.dismissLoading(true);
      if (visit.isCurrent()) {
        await show(loaded);
      }
      return visit.isCurrent();
    } catch (error) {
      await this.loading.dismissLoading();
      if (visit.isCurrent()) {
        this.showError(error, errorSuffix);
      }
      return false;
    }
  }

  /** A phone shows a PDF in an app of its own, which takes it from a file. */
  loadAndShowInViewer(errorSuffix: string, read: () => Promise<Blob>, fileName: string): Promise<boolean> {
    const write = async (pdf: Blob) => this.files.writeBase64EncodedFileToFilesystem({ fileName, content: await toBase64(pdf) });
    return this.loadAndShow(
      errorSuffix,
      async () => write(await read()),
      uri => this.fileOpener.open(uri, PDF),
    );
  }

  showError(error: unknown, suffix: string): void {
    this.store.dispatch(new ShowMessageAsToast(this.errorMessages.getErrorMessageFor(error, suffix), 'Error'));
  }
}
