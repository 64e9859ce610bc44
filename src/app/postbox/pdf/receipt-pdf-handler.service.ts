import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { oneAtATime } from '../../core/common/one-at-a-time';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { HidePageValidationMessage, ShowMessageAsPageValidation } from '../../core/messages/message.actions';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { FilesystemWrapperService } from '../../core/platform/filesystem-wrapper.service';
import { fromBase64 } from '../../device/files/base64';
import { FileOpener } from '../../device/files/file-opener';
import { FileSystem } from '../../device/files/file-system';
import { ShareSheet } from '../../device/files/share-sheet';
import { ScanbotAdapterService } from '../../submission/scanner/scanbot-adapter.service';
import { PdfFile } from '../../submission/unsent/unsent-submission.model';
import { LONGEST_DOWNLOAD } from '../documents/longest-download';
import { PdfWindow } from '../documents/pdf-window';
import { PageFilesService } from '../views/page-files.service';
import { PageImageHandlerService } from '../views/page-image-handler.service';
import { SubmissionViewBeanState } from '../views/submission-view-beans.state';
import { PdfHandlerService } from './pdf-handler.service';

const PDF = 'application/pdf';

/**
 * Receipts as PDF, to be saved, shared or looked at. Whoever wants one of a submission first makes its receipt the
 * current one.
 */
@Injectable({ providedIn: 'root' })
export class ReceiptPdfHandlerService {
  static readonly COMPONENT_NAME = 'ReceiptPdfHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly step = inject(LoadingStepService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly device = inject(FileSystem);
  private readonly files = inject(FilesystemWrapperService);
  private readonly fileOpener = inject(FileOpener);
  private readonly shareSheet = inject(ShareSheet);
  private readonly scanner = inject(ScanbotAdapterService);
  private readonly pageFiles = inject(PageFilesService);
  private readonly pageImages = inject(PageImageHandlerService);
  private readonly pdfs = inject(PdfHandlerService);
  private readonly oneAtATime = oneAtATime();

  /** Shows the PDF in the device's own viewer, which can keep it. Never fails. */
  async save(signal?: AbortSignal): Promise<void> {
    await this.withPdf(false, uri => this.fileOpener.open(uri, PDF), signal);
  }

  /** Never fails. Completes as soon as the share sheet was asked for; what the user does there takes its time. */
  async share(message: string, subject: string, signal?: AbortSignal): Promise<void> {
    const share = async (uri: string) => {
      this.shareSheet.share({ message, subject, uri }).catch(error => this.showError('errorWhileSharingPdf', error));
    };
    await this.withPdf(true, share, signal);
  }

  /** For a tap on a PDF that was not sent yet. Tells the user when there is nothing to show. Never fails. */
  async openUploadedPdf(pdf: Pick<PdfFile, 'content' | 'fileName'> | undefined): Promise<void> {
    await this.oneAtATime(async () => {
      this.store.dispatch(new HidePageValidationMessage());
      try {
        await (pdf ? this.shareUploadedPdf('', '', pdf) : Promise.reject(new Error('There is no PDF')));
      } catch (error) {
        this.showError('errorWhileCreatingPdf', error);
      }
    });
  }

  /** Shows a PDF that the user has chosen and not sent yet. A browser shows it in a tab of its own. */
  async shareUploadedPdf(_message: string, _subject: string, pdf: Pick<PdfFile, 'content' | 'fileName'>): Promise<void> {
    if (this.device.isAvailable()) {
      await this.fileOpener.open(await this.files.writeBase64EncodedFileToFilesystem(pdf), PDF);
    } else {
      await this.showInTab(pdf);
    }
  }

  private async showInTab({ content, fileName }: Pick<PdfFile, 'content' | 'fileName'>): Promise<void> {
    const tab = new PdfWindow(fileName);
    try {
      tab.show(URL.createObjectURL(await fromBase64(content, PDF)));
    } catch (error) {
      tab.close();
      throw error;
    }
  }

  /** The address of the PDF's file; in a browser the PDF itself as Base64. */
  createPfdFromCurrentSubmission(): Promise<string> {
    return this.currentSubmission()?.isUnsentSubmission ? this.createScanbotPdf() : this.getPdfForCurrentReceiptOfCurrentSubmission();
  }

  async getPdfForCurrentReceiptOfCurrentSubmission(): Promise<string> {
    const submissionDate = this.currentSubmission()?.submissionDate ?? '';
    const images = await this.getImagesOfAllPages();
    if (!this.device.isAvailable()) {
      return (await this.pdfs.createPdf(images, submissionDate)).content;
    }
    const pdf = await this.pdfs.createPdf(await this.pageFiles.readFilesFromFilesystem(images), submissionDate);
    return this.files.writeBase64EncodedFileToFilesystem(pdf);
  }

  /** Pages that were not sent are still with the scanner. */
  async createScanbotPdf(): Promise<string> {
    const images = await this.getImagesOfAllPages();
    return (await this.scanner.createPdf(images)).pdfFileUri;
  }

  /** Nobody would notice that a page is missing in a PDF that is kept. */
  private async getImagesOfAllPages(): Promise<string[]> {
    const images = await this.pageImages.getFileUrlsForCurrentReceiptOfCurrentSubmission();
    if (images.length === 0 || images.includes('')) {
      throw new Error('There are pages without an image');
    }
    return images;
  }

  /** The name under which a browser saves the PDF. */
  createPdfFileNameFromCurrentSubmission(): string {
    return `Dokumente_${this.currentSubmission()?.submissionDate ?? ''}.pdf`;
  }

  private currentSubmission() {
    return this.store.selectSnapshot(SubmissionViewBeanState.currentSubmissionViewBean);
  }

  private async withPdf(waitForOverlay: boolean, use: (uri: string) => Promise<void>, signal?: AbortSignal): Promise<void> {
    const visit = this.dataOwner.startVisit();
    const isAwaited = () => visit.isCurrent() && !signal?.aborted;
    this.store.dispatch(new HidePageValidationMessage());
    const endOverlay = this.step.showOverlay(signal, LONGEST_DOWNLOAD);
    try {
      const uri = await this.createPfdFromCurrentSubmission();
      await endOverlay(waitForOverlay);
      if (isAwaited()) {
        await use(uri);
      }
    } catch (error) {
      await endOverlay();
      if (isAwaited()) {
        this.showError('errorWhileCreatingPdf', error);
      }
    }
  }

  private showError(key: 'errorWhileCreatingPdf' | 'errorWhileSharingPdf', error: unknown): void {
    this.logger.error(ReceiptPdfHandlerService.COMPONENT_NAME, key, error);
    this.store.dispatch(new ShowMessageAsPageValidation(key, true));
  }
}
