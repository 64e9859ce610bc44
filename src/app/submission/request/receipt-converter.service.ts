/*
 * Converts one recorded receipt into the object that a submission request carries. The receipt's
 * type decides which of three builders runs; a barcode or PDF is only rearranged in memory, while
 * pictures go through the scanner, which writes a TIFF file that is read as text and then deleted.
 * A failing conversion is logged here and thrown on, so the caller gets either a complete receipt
 * or an error.
 */
import { Injectable, inject } from '@angular/core';
import { NewBarcodeReceipt, NewImageReceipt, NewPdfReceipt, NewReceipt } from '../../backend/submission/submission.model';
import { Logger } from '../../core/logging/logger';
import { FilesystemWrapperService } from '../../core/platform/filesystem-wrapper.service';
import { ScannerPage } from '../../device/scanner/scanner-kit';
import { ScanbotAdapterService } from '../scanner/scanbot-adapter.service';
import { UnsentReceipt } from '../unsent/unsent-submission.model';

/** Turns what was recorded into what the insurer gets. */
@Injectable({ providedIn: 'root' })
export class ReceiptConverterService {
  static readonly COMPONENT_NAME = 'ReceiptConverterService';

  private readonly logger = inject(Logger);
  private readonly scanner = inject(ScanbotAdapterService);
  private readonly files = inject(FilesystemWrapperService);

  async createReceipt(receipt: UnsentReceipt): Promise<NewReceipt> {
    try {
      switch (receipt.type) {
        case 'IMAGE':
          // Without this await a rejected promise would leave the try block unnoticed and skip the
          // log entry. The two other builders are synchronous and throw straight into the catch.
          return await this.createImageReceipt(receipt);
        case 'BARCODE':
          return this.createBarcodeReceipt(receipt);
        case 'PDF':
          return this.createPdfReceipt(receipt);
        default:
          throw new Error('unknown Receipt Type');
      }
    } catch (error) {
      this.logger.error(ReceiptConverterService.COMPONENT_NAME, 'Error while converting a receipt', receipt.type, error);
      throw error;
    }
  }

  async createImageReceipt({ pages, additionalPageInfo }: UnsentReceipt): Promise<NewImageReceipt> {
    // Each info gets a line break in front: ['a', 'b'] becomes '\na\nb', and an empty list becomes
    // ''.
    return {
      pagesTif: await this.encodeAsTiff(pages),
      numberOfPages: pages.length,
      type: 'IMAGE',
      additionalInfo: additionalPageInfo.map(info => `\n${info}`).join(''),
    };
  }

  createBarcodeReceipt({ eACode = '', ePCode = '' }: UnsentReceipt): NewBarcodeReceipt {
    return { eACode, ePCode, type: 'BARCODE', additionalInfo: '' };
  }

  createPdfReceipt({ pdf, secureFilename = '' }: UnsentReceipt): NewPdfReceipt {
    if (!pdf) {
      throw new Error('The PDF is missing');
    }
    return { type: 'PDF', filenamePdf: secureFilename, pagesPdf: pdf.content, numberOfPages: pdf.numberOfPages, additionalInfo: '' };
  }

  /** One black-and-white TIFF with all pages, as Base64 text. */
  async encodeAsTiff(pages: ScannerPage[]): Promise<string> {
    const { tiffFileUri } = await this.scanner.createTiff(pages);
    // The text must be read before the file goes. Line feeds are taken out so that the Base64
    // content is one unbroken string.
    const content = (await this.files.readFile({ path: tiffFileUri })).replaceAll('\n', '');
    await this.deleteTiff(tiffFileUri);
    return content;
  }

  /** A file that stays behind must not keep the documents from being sent. */
  private async deleteTiff(path: string): Promise<void> {
    try {
      await this.files.deleteFile({ path });
    } catch (error) {
      this.logger.error(ReceiptConverterService.COMPONENT_NAME, 'Error while deleting a TIFF that has been read', error);
    }
  }
}
