import { Injectable, inject } from '@angular/core';
import { Logger } from '../../core/logging/logger';
import { FilesystemWrapperService } from '../../core/platform/filesystem-wrapper.service';
import { TextProviderService } from '../../core/texts/text-provider.service';
import { ScannerPage } from '../../device/scanner/scanner-kit';
import { ScanbotAdapterService } from '../scanner/scanbot-adapter.service';
import { MAX_SIZE_REACHED_TEXT, getLimitNotice } from './submission-limits';

/** A TIFF is sent as Base64 text. */
const GROWTH_IN_BASE64 = 1.33;

/** How large photographed pages are when they are sent, and what the user is told when a submission becomes too large. */
@Injectable({ providedIn: 'root' })
export class SubmissionSizeService {
  static readonly COMPONENT_NAME = 'SubmissionSizeService';

  private readonly logger = inject(Logger);
  private readonly scanner = inject(ScanbotAdapterService);
  private readonly files = inject(FilesystemWrapperService);
  private readonly texts = inject(TextProviderService);

  /** In bytes. Nothing when the pages cannot be measured. */
  async measure(pages: ScannerPage[]): Promise<number | undefined> {
    try {
      return pages.length ? GROWTH_IN_BASE64 * (await this.sizeOfTiff(pages)) : 0;
    } catch (error) {
      this.logger.error(SubmissionSizeService.COMPONENT_NAME, 'Error while measuring the pages', error);
      return undefined;
    }
  }

  /** Nothing while there is room for more. */
  findNotice(size: number, pageCount: number): { text: string; endsCapture: boolean } | undefined {
    const notice = getLimitNotice(size, pageCount);
    const text = notice && this.texts.getText(notice.textKey, { maxSize: MAX_SIZE_REACHED_TEXT });
    return notice && { text: text ?? '', endsCapture: notice.endsCapture };
  }

  private async sizeOfTiff(pages: ScannerPage[]): Promise<number> {
    const { tiffFileUri } = await this.scanner.createTiff(pages);
    if (!tiffFileUri) {
      return 0;
    }
    try {
      return await this.files.size({ path: tiffFileUri });
    } finally {
      this.files
        .deleteFile({ path: tiffFileUri })
        .catch(error => this.logger.error(SubmissionSizeService.COMPONENT_NAME, 'Error while deleting a measured TIFF', error));
    }
  }
}
