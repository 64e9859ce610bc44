/*
 * Leads the import of a PDF from the choice of the file to the end of the step. A readable file
 * without encryption becomes a new receipt and ends with `done`; other outcomes go through
 * `abort`, which tracks them, shows a text if there is one and ends with `importPdfAborted`. The
 * receipt is created after the file has been checked, so a refused file leaves none behind.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { ErrorMessageMapperService, isPartNotLoaded } from '../../../core/errors/error-message-mapper.service';
import { ShowMessageAsToast } from '../../../core/messages/message.actions';
import { TEXTS } from '../../../core/texts/text-table';
import { FileSelectorError } from '../../../device/files/file-selector';
import { PdfFile } from '../../../submission/unsent/unsent-submission.model';
import { CaptureLogService } from '../capture-log.service';
import { CaptureModalsService } from '../capture-modals.service';
import { CaptureRunService } from '../capture-run.service';
import { ChooseFileHandlerService } from './choose-file-handler.service';

/** By the reason of the failure. Whoever has cancelled the choice needs no message, so that reason has none. */
const TEXTS_OF_FAILURES: Partial<Record<string, string>> = {
  file_too_large: TEXTS.errorPdfTooLarge,
  file_not_found_in_directory: TEXTS.errorPdfNotReadableInDirectory,
  unknown_error: TEXTS.errorPdfUnknownError,
};

/** Takes over a PDF that the user has on the device. */
@Injectable({ providedIn: 'root' })
export class PdfCaptureService {
  static readonly COMPONENT_NAME = 'PdfCaptureService';

  private readonly store = inject(Store);
  private readonly run = inject(CaptureRunService);
  private readonly modals = inject(CaptureModalsService);
  private readonly captureLog = inject(CaptureLogService);
  private readonly chooseFileHandler = inject(ChooseFileHandlerService);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly errorMessages = inject(ErrorMessageMapperService);

  async importPdf(): Promise<void> {
    this.run.setIsInPictureProcess(true);
    this.run.setStep('importPdf');
    try {
      const file = await this.chooseFileHandler.selectFile();
      if (!file) {
        this.abort('Cancel', TEXTS.errorPdfUnknownError);
      } else if (file.encrypted) {
        this.abort('Encrypted', TEXTS.errorPdfEncrypted);
      } else {
        // Awaited inside the `try`, so a failure while storing also ends in `abort`.
        await this.addPdf(file);
      }
    } catch (error) {
      const reason = error instanceof FileSelectorError ? error.message : 'unknown_error';
      if (reason !== 'cancelled') {
        this.captureLog.record(error);
      }
      // The PDF library is loaded on demand, outside the file handler's own `try`, so a failed
      // load arrives here too. For `cancelled` the table gives undefined, and `abort` then stays
      // silent.
      this.abort('Cancel', isPartNotLoaded(error) ? this.errorMessages.getErrorMessageFor(error) : TEXTS_OF_FAILURES[reason]);
    }
  }

  private async addPdf(file: PdfFile): Promise<void> {
    // Must be finished first: `addPdfToCurrentReceipt` looks up the current receipt in the store
    // and does nothing without one.
    await this.run.addNewReceipt('PDF');
    this.modals.closeAll();
    await this.run.addPdfToCurrentReceipt(file);
    this.run.setStep('done');
  }

  /**
   * Without a text no toast appears, but the action is tracked and the step still ends.
   */
  private abort(reason: 'Encrypted' | 'Cancel', text: string | undefined): void {
    this.webtrekk.trackAction(`RecordSubmission.PdfSelection.${reason}`);
    this.modals.closeAll();
    if (text) {
      this.store.dispatch(new ShowMessageAsToast(text, 'Error'));
    }
    this.run.setStep('importPdfAborted');
  }
}
